/*
 * Builds one row of the shop's list from a table row and the player's standing with it. The
 * constructor lays out everything once, calling addPrice and addLimits on the way, so changed
 * numbers show only after the list has made a new row. Counts below 0 mean not limited and must
 * not be mistaken for sold out. Vigour and energy take their price, and where needed their count,
 * from KVigorSystem.
 */
#include "shop/goods_cell.h"

#include "data/texts.h"
#include "player/levels.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/rich_text.h"

using namespace eng;

static constexpr Color ink{40, 10, 5};

// A text with coloured pieces that keeps to its room.
static void addLine(Node* row, const std::string& text, float size, Vec at) {
  auto* line = put(row, make<Node>(), {.at = at});
  const float width = FuctionSet::showRetSize(text, {}, line, size).w;
  // Text wider than D(106) is shrunk to fit and narrower text keeps its size: a width of D(212)
  // gives a scale of .5. The lower bound of 1 keeps an empty text from dividing by zero.
  line->setScale(std::min(1.f, D(106) / std::max(1.f, width)));
}

// Returns where the next text on the line can begin, a gap of D(3) behind the number; addLimits
// hangs its closing words there, since the number's width varies.
static float addNumber(Node* row, const std::string& caption, const std::string& number, Vec at, Color color) {
  const auto* before = put(row, text(caption, D(8.5f), {.color = ink}), {.at = at, .anchor = {0, .5f}});
  const float x = at.x + before->size().w + D(3);
  const auto* value = put(row, text(number, D(8.5f), {.font = "Helvetica-Bold", .color = color}),
                          {.at = {x, at.y}, .anchor = {0, .5f}});
  return x + value->size().w + D(3);
}

LPeckGiftsCell::LPeckGiftsCell(const LPeckGiftsInfo& goods, const LPeckGiftsUserInfo& state, bool sells) {
  setPicture("gift_list_bg.png");
  setTouchEnabled(false);
  const auto [w, h] = size();
  // Between picture and button.
  auto* ribbon = put(this, picture("gift_name_bar.png"), {.at = {D(132), h - D(20)}});
  ribbon->setScaleX(.78f);
  put(this, fitted(goods.getPeckName(), D(13), DS(76, 18)),
      {.at = ribbon->at() + DP(0, 1), .color = Color{246, 192, 16}});

  auto icon = tryPicture(fmt("shopicon/gift_%s_icon.png", goods.getPeckIcon()));
  if (!icon) icon = picture("shopicon/gift_pet_icon.png");
  const Size face = icon->size();
  setImageInvariability(put(this, icon, {.at = {face.w / 2 - D(9), h - face.h / 2 + D(12)}, .scale = .9f}));

  addLine(this, goods.getPeckIntr_1(), 11, {face.w - D(20), h / 2 + D(15)});
  addLine(this, goods.getPeckIntr_2(), 9, {face.w - D(20), h / 2});

  const auto* vigour = KVigorSystem::shareKVigorSystem();
  int left = state.getTodayResBuyTimes();
  // The count sent by the server goes first; KVigorSystem's is used only when that one is below 0.
  // buyVigorNotification in the mall counts on this and leaves such packs alone.
  if (left < 0 && goods.getPeckType() == VigourPack) left = vigour->getCanBuyVigorCount();
  if (left < 0 && goods.getPeckType() == EnergyPack) left = vigour->getCanBuyEnergyCount();
  addPrice(goods, state);
  addLimits(state, left);

  auto* buy = put(this, LMenu::create("button_bg_max.png", "button_bg_max_pressed.png"),
                  {.at = {w - D(50), h - D(25)}, .z = 2});
  buy->setSize(DS(80, 47));
  buy->setSprite(picture("btn_weird_buy.png"));
  buy->setTarget(this, &LPeckGiftsCell::setTouchPitchOn);
  put(this, fitted(words("B-666", state.getLimitLevel()), D(8), DS(42, 12), {.font = "Helvetica-Bold"}),
      {.at = DP(186, 38), .anchor = {1, .5f}, .color = Color{190, 30, 30}});
  const bool grown = KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= state.getLimitLevel();
  // The counts are tested for being 0, not for being above it, because -1 stands for no limit:
  // counts of -1, 5 and 8 leave the button on, -1, 5 and 0 turn it off.
  buy->setTouchEnabled(sells && grown && left != 0 && state.getResTodayNumber() != 0 &&
                       state.getResTotallNumber() != 0);
}

static Node* putPrice(Node* row, int currency, int price, Vec at) {
  auto* box = put(row, picture(fmt("price_%d_box.png", currency)), {.at = at});
  put(box, fitted(fmt("%d", price), D(12), DS(36, 14), {.font = "Helvetica-Bold"}), {.at = box->middle() + DP(10, 0)});
  return box;
}

void LPeckGiftsCell::addPrice(const LPeckGiftsInfo& goods, const LPeckGiftsUserInfo& state) {
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  const int currency = goods.getPeckPriceType(), price = goods.getPeckType() == VigourPack   ? vigour->getVigorPrice()
                                                         : goods.getPeckType() == EnergyPack ? vigour->getEnergyPrice()
                                                                                             : goods.getPeckPrice();
  const Vec at{size().w - D(54), D(54)};
  if (currency == ForMoney) {
    auto* box = put(this, slice("parameter_brown_min.png", DS(50, 16)), {.at = at});
    put(box, fitted(fmt("%d", price), D(12), DS(30, 14), {.font = "Helvetica-Bold"}), {.at = box->middle()});
    put(this, picture("rmb_icon.png"), {.at = at - DP(18, 0), .z = 2});
    return;
  }
  auto* box = putPrice(this, currency, price, at);
  if (!state.isDiscounted()) return;
  // The full price stays visible, greyed under the strip, with the reduced one below it: 200 at a
  // Discount of 80 is shown over 160.
  box->setColor({166, 166, 166});
  put(this, picture("discount_tiao.png"), {.at = at});
  putPrice(this, currency, state.priceOf(price), {at.x, D(35)});
}

void LPeckGiftsCell::addLimits(const LPeckGiftsUserInfo& state, int leftToday) {
  const auto count = [](int number) { return number < 0 ? words("B-183") : fmt("%d", number); };
  const int today = state.getResTodayNumber();
  addNumber(this, words("B-184"), count(state.getResTotallNumber()), DP(79, 38), {210, 2, 6});
  // Below 0 the caption changes together with the number, as count gives words in place of a
  // figure.
  addNumber(this, words(today < 0 ? "B-182" : "B-181"), count(today), DP(15, 19), {38, 12, 187});
  if (leftToday < 0) return;
  const float end = addNumber(this, words("L-132"), fmt("%d", leftToday), DP(138, 19), {200, 30, 0});
  put(this, text(words("L-133"), D(8.5f), {.color = ink}), {.at = {end, D(19)}, .anchor = {0, .5f}});
}
