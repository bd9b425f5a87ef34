/*
 * Keeps a shop's goods in one list per tab and lets the player mark several before paying for all
 * at once. A derived shop calls showGoods() and setOwned(). Each tap on a box goes to
 * selectItem(), which moves its price between rest_ and the marked sum, and refresh() then redraws
 * every box and both sums from that state. rest_ is what the marked goods leave of owned_, so the
 * cost is always their difference. requestExchange() passes the marked ids and that cost to the
 * derived shop.
 */
#include "shop/exchange.h"

#include "data/texts.h"
#include "shop/gift_bag.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/number_slot.h"
#include "ui/scroll_board.h"
#include "ui/tab_strip.h"

#include <algorithm>

using namespace eng;

static constexpr int perPart = 20;

namespace {

// Both signs are made once and hidden, and show() only switches them, so a box need not be rebuilt
// when marks change.
class GoodsBox : public LButton {
public:
  GoodsBox(const ExchangeShop::Goods& goods, const ExchangeShop::Look& look) {
    const bool locked = !goods.lock.empty();
    setBgTexture(Normal, "euipment_box_a_unselected.png");
    setSize(getBackGround(Normal)->size());
    if (auto icon = RIconDropVisible::createWithInfo(goods.icon, locked); icon->size().w > 0) addIcon(goods, icon);
    put(this, fitted(goods.name, D(9.5f), DS(68, 24), {.box = DS(68, 0)}), {.at = DP(97, 49)});
    if (goods.count > 0) put(this, text(fmt("X%d", goods.count), D(9)), {.at = DP(97, 31)});
    if (locked) {
      put(this, fitted(goods.lock, D(12), DS(66, 16)), {.at = DP(97, 15), .color = Color{255, 125, 105}});
      // Locked goods take no tap, so they can't get into the marks.
      setTouchSpecially(false);
      setTouchEnabled(false);
    } else if (goods.price >= 0) {
      put(this, make<NumberSlot>(look.currency, 52, fmt("%d", goods.price), "parameter_black_min.png"),
          {.at = DP(97, 15)});
    }
    chosen_ = put(this, picture("world_yixuanze.png"), {.at = DP(31, 46), .z = 7, .hidden = true});
    tooDear_ = put(this, picture(look.tooDear), {.at = DP(33, 46), .z = 7, .scale = .88f, .hidden = true});
  }
  void show(bool chosen, bool tooDear) {
    chosen_->setVisible(chosen);
    tooDear_->setVisible(tooDear);
  }

private:
  // A tap on it tells what it is. Props that are in no bag only stand for themselves.
  void addIcon(const ExchangeShop::Goods& goods, Ref<RIconDropVisible> icon) {
    const Vec at{icon->size().w / 2 + D(7), icon->size().h / 2 + D(7.5f)};
    if (goods.icon.type == DropProp && !goods.bag) return void(put(this, icon, {.at = at, .z = 2}));
    auto* button = put(this, LMenu::create(icon->size()), {.at = at, .z = 2});
    button->setSprite(icon);
    button->setTouchDispatcher(true, -129); // before the box
    // The target holds copies of the bag's number and the reward, because it runs long after the
    // goods passed in may have gone.
    button->setTarget([bag = goods.bag, reward = make<YDropNode>(goods.icon.type, goods.icon.thing, 0, goods.count)] {
      bag ? showGiftBag(bag) : reward->addAwardDetail();
    });
  }
  Node *chosen_, *tooDear_;
};

} // namespace

// A shop without tabs still gets one list, which takes the goods whose tab is 0.
ExchangeShop::ExchangeShop(const Look& look)
    : FramedScreen(look.title), look_(look), tabs_(size_t(std::max(look.tabs, 1))) {
  auto* frame = addFrame(60, look.tabs ? 205 : 230, 282);
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(1), frame->size().h / 2}, .z = 11});
  slider->setSize({slider->size().w, frame->size().h - D(20)});
  board_ = put(frame, KScrollBoard::create({D(274), frame->size().h - D(4)}, slider), {.at = DP(2, 2)});
  // The board's callbacks hold references to these lists, so tabs_ must keep its size from here
  // on; only what is in the lists may change.
  for (auto& tab : tabs_)
    board_->addPage(DS(136, 69), {this, [&tab] { return int(tab.size()); }},
                    {this, [this, &tab](int index) { return box(tab[size_t(index)]); }}, perPart);

  const auto addSum = [&](const char* caption, float y, Color color) {
    put(this, fitted(words(caption), D(13.5f), DS(56, 17)), {.at = DP(52, y), .color = color});
    auto* slot = put(this, make<NumberSlot>(look.currency, 90, "0", "level_frame.png"), {.at = DP(135, y)});
    slot->setText("0", color);
    return slot;
  };
  cost_ = addSum(look.cost, 46, look.costInk);
  owns_ = addSum(look.owned, 23, look.ownedInk);
  put(this, captioned("pvp_shuaxinaza.png", DS(90, 40), {this, &ExchangeShop::requestExchange}),
      {.at = {size().w - D(70), D(33)}});
  if (look.tabs) addTabs();
  else board_->setTurned({this, &ExchangeShop::refresh});
}

void ExchangeShop::addTabs() {
  std::vector<TabLook> tabs{{"pvp_yingxiongzia.png", "pvp_yingxiongzia1.png"},
                            {"word_zhuangbei1.png", "word_zhuangbei.png"},
                            {"s2_material_unselected.png", "s2_material_selected.png"},
                            {"word_qitazia.png", "word_qitazia1.png"}};
  // With 3 tabs the last look falls away. The order must stay that of Goods::tab, since a tab's
  // tag is used as the page number.
  tabs.resize(size_t(look_.tabs));
  auto* toggles = put(this, tabStrip(tabs), {.at = {size().w / 2, size().h - D(46)}, .z = 5});
  toggles->setTarget(this, [this](LButton* tab) { board_->gotoPage(tab->tag()); });
  board_->setTurned({this, [this, toggles] {
                       toggles->setSelectedMenuItem(board_->getPage());
                       refresh();
                     }});
}

void ExchangeShop::showGoods(const std::vector<Goods>& goods) {
  for (auto& tab : tabs_) tab.clear();
  // Goods with a tab that this shop does not have are left out.
  for (auto& one : goods)
    if (one.tab >= 0 && one.tab < int(tabs_.size())) tabs_[size_t(one.tab)].push_back(one);
  board_->reloadData(board_->getPage());
}

void ExchangeShop::setOwned(int amount) {
  // The same amount again keeps the marks, so a shop may call this after each answer. A new amount
  // starts afresh, with all of it left to spend.
  if (std::exchange(owned_, amount) != amount) {
    rest_ = amount;
    marked_.clear();
    tried_ = false;
  }
  refresh();
}

Ref<Node> ExchangeShop::box(const Goods& goods) {
  auto box = make<GoodsBox>(goods, look_);
  // Copies the goods, because showGoods() empties the lists that the reference points into.
  box->setTarget(this, [this, goods] { selectItem(goods); });
  return box;
}

bool ExchangeShop::isTooDear(const Goods& goods) const {
  // With 100 owned and 70 marked, 30 are left, so goods for 40 are too dear. Marked goods are
  // exempt, as their price is already taken off.
  return tried_ && goods.lock.empty() && !marked_.has(goods.id) && goods.price > rest_;
}

void ExchangeShop::selectItem(const Goods& goods) {
  // A negative price, for which the box shows no sum, counts as 0 and so can't raise rest_.
  const int price = std::max(0, goods.price);
  // Must come before the test, which finds nothing too dear until this is set; otherwise the first
  // tap could mark goods above the whole amount.
  tried_ = true;
  if (!isTooDear(goods)) {
    // Marking goods for 30 takes rest_ from 100 to 70, and a second tap brings it back to 100.
    rest_ += marked_.has(goods.id) ? price : -price;
    marked_.toggle(goods.id);
  }
  refresh();
}

void ExchangeShop::refresh() {
  for (int tab = 0; tab < int(tabs_.size()); tab++)
    for (int i = 0; i < int(tabs_[size_t(tab)].size()); i++)
      if (auto* box = as<GoodsBox>(board_->getItem(tab, i))) {
        const auto& goods = tabs_[size_t(tab)][size_t(i)];
        box->show(marked_.has(goods.id), isTooDear(goods));
      }
  cost_->setText(fmt("%d", owned_ - rest_));
  owns_->setText(fmt("%d", owned_));
}

void ExchangeShop::requestExchange() {
  if (marked_.ids().empty()) return void(alert(look_.nothingMarked));
  exchange(marked_.ids(), owned_ - rest_);
}
