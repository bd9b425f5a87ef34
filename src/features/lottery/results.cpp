/*
 * Builds the pages that show what a draw has brought and the ring in which the player drags
 * through them. page makes one page for one prize, while the ring keeps at most three alive, Left,
 * Front and Right, and makes a new one only when it turns. Dragging moves the three directly;
 * letting go calls turn, which swaps their roles and lets arrange slide them into place. Two
 * subclasses differ only in their Look, and showLuckyHeroes adds pop-ups apart from the ring.
 */
#include "lottery/results.h"

#include "data/texts.h"
#include "heroes/drawn_hero.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "sharing/picture.h"
#include "support/layout.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/pop_up_queue.h"

using namespace eng;

// Pages.

namespace {

class GEquipUILottery : public DetailPage {
public:
  explicit GEquipUILottery(const KEquipInfoModel& equip) : DetailPage({}, false) {
    put(ground, fitted(equip.getEquipInfo()->getEquipName(), D(18), DS(170, 24)),
        {.at = {ground->size().w / 2, ground->size().h - D(30)}});
    put(body, LEquipShow::create(equip), {.at = DP(160, 382), .scale = 1.4f});
    auto* badge = put(body, picture("bandge_base.png"), {.at = DP(160, 320)});
    put(badge, picture("lottery_equipment_detail.png"), {.at = badge->middle()});
    auto* frame = put(body, slice("bg_words.png", DS(231, 95)), {.at = DP(160, 250)});
    put(frame, fitted(equip.getEquipDescription(), D(11), DS(210, 85), {.box = {D(210), 0}, .align = Align::Left}),
        {.at = {D(10), frame->size().h - D(6)}, .anchor = {0, 1}});
  }
  Node* foot() const { return body; }
};

// So many of a thing that nobody wears.
class GMixCard : public DetailPage {
public:
  explicit GMixCard(const Prize& prize) : DetailPage({}, false) {
    auto* window = put(body, picture("xuan.png"), {.at = DP(160, 300)});
    auto* icon = put(window, LEquipShow::create(prize.serial), {.at = window->middle()});
    put(window, text(fmt("x%d", prize.number), D(20)), {.at = icon->at() + DP(70, 0)});
  }
  Node* foot() const { return body; }
};

} // namespace

Ref<Node> equipmentPage(const KEquipInfoModel& equip, const Call<void()>& again, bool sharable) {
  auto page = make<GEquipUILottery>(equip);
  addDrawButtons(page->foot(), again);
  if (sharable)
    addShareButton(page->foot(), [serial = equip.getEquipInfo()->getEquipSerialNum()] {
      overlayScreen(KShareImgLayer::create(LEquipShow::create(serial).get(), ShareEquipment));
    });
  return page;
}

Ref<Node> ResultRing::page(int index) {
  const Prize& prize = about_.prizes[size_t(index)];
  if (prize.kind == Prize::Hero) {
    // The player's own copy of the card is preferred, looked up by prize.last; if he has none, the
    // model that came with the prize is shown.
    Ref<KCardInfoModel> own = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(prize.last);
    return make<DrawnHeroPage>(own ? own : prize.hero, DrawnHero{.ofTen = about_.prizes.size() > 1,
                                                                 .again = about_.again,
                                                                 .luck = about_.luck,
                                                                 .luckCrit = about_.crit});
  }
  constexpr int amount = 4; // a type of equipment
  // Any prize that is not a hero must carry its equip here. Type 4 gets the page with a number and
  // no share button, the other types the full equipment page.
  if (prize.equip->getEquipInfo()->getEquipType() != amount) return equipmentPage(*prize.equip, about_.again, true);
  auto page = make<GMixCard>(prize);
  addDrawButtons(page->foot(), about_.again);
  return page;
}

// The ring.

static constexpr int veilTag = 1;

namespace {
// Keeps touches from all pages, but not from the ring, wherever the front one does not show.
class Guard : public Layer {
public:
  explicit Guard(Call<bool(Vec)> showsFront) : showsFront_(std::move(showsFront)) {
    takeTouches({.priority = -200, .swallow = true, .sparesLists = true});
  }
  // Returning true claims the touch, so a page's buttons answer only where the front page is
  // really visible.
  bool ccTouchBegan(const Touch& touch) override { return !showsFront_(touch.at); }

private:
  const Call<bool(Vec)> showsFront_;
};
} // namespace

// Needs at least one prize. A single one gets just its page, without guard, arrows or neighbours,
// and later the missing Right tells ccTouchMoved not to drag. With two prizes Left and Right both
// show index 1, each with a page of its own.
ResultRing::ResultRing(DrawResult about, Look look) : Modal(-128), about_(std::move(about)), look_(look) {
  takeTouches({.priority = -128, .swallow = true, .list = true, .leads = true});
  put(this, shade(black, 255));
  const int count = int(about_.prizes.size());
  addPage(0, Front);
  if (count < 2) return;
  addPage(count - 1, Left);
  addPage(1, Right);
  // The right page lies over the front one, so a point that hits both belongs to the right page
  // and must not count as the front.
  put(this,
      make<Guard>(Call<bool(Vec)>{this, [this](Vec at) { return sides_[Front]->hit(at) && !sides_[Right]->hit(at); }}));
  for (bool right : {false, true}) {
    auto* arrow = put(this, picture("last_button_unselected.png"), {.z = 6, .scale = .8f});
    const float inside = D(20) + arrow->size().w / 2;
    arrow->setAt({right ? size().w - inside : inside, size().h / 2 - D(80)});
    arrow->flip(right, false);
    arrow->run(forever(seq(fadeIn(.5f), fadeOut(.5f))));
  }
}

// Wraps the page in a holder that is scaled and moved as a whole, with a veil above everything in
// it. The veil's tag and the entry in sides_ must be set before arrange, which looks up both.
void ResultRing::addPage(int index, Side side) {
  auto holder = make<Layer>();
  auto shown = page(index);
  shown->dropTouches(); // drags are for the ring
  if (about_.prizes.size() > 1) holder->setScale(look_.scale);
  put(holder.get(), shown);
  put(holder.get(), shade(black, 0), {.z = 1000, .tag = veilTag});
  put(this, holder);
  sides_[side] = holder;
  arrange(side, 0);
}

// Brings a page to the position, depth and darkness of its side; with 0 seconds it jumps there.
// Depth rises from left to right, and only a left page in a dark Look is veiled. Running actions
// are stopped first so that two moves never pull at the same page.
void ResultRing::arrange(Side side, float seconds) {
  auto& page = sides_[side];
  if (!page) return;
  const float x = side == Left ? look_.left : side == Right ? look_.right : 0;
  page->setZ(side == Left ? 1 : side == Front ? 2 : 3);
  page->child(veilTag)->setOpacity(side == Left && look_.dark ? 128 : 0);
  page->stopActions();
  if (seconds > 0) page->run(moveTo(seconds, {x, 0}));
  else page->setAt({x, 0});
}

void ResultRing::ccTouchMoved(const Touch& touch) {
  const float way = touch.at.x - touch.start.x;
  // A drag counts from D(5) on, which leaves small slips of a tap alone. Once begun it follows the
  // finger even back to the start, as moved_ stays set until the touch ends.
  if (!sides_[Right] || (!moved_ && std::abs(way) < D(5))) return;
  moved_ = true;
  for (auto& page : sides_) page->stopActions();
  sides_[Front]->setAt({way, 0});
  sides_[Right]->setAt({look_.right + way, 0});
  // The last one comes out from below only slowly, until the front one is off it.
  const float slow = look_.dark ? .08f * way : way;
  // With left -49, right 254 and a dark Look, a drag of 100 gives max(8, 100 - 205) = 8, so the
  // page sits at -41. At 250 it is max(20, 45) = 45, so -4, and at 254 it reaches 0 just as the
  // front one reaches the right place. In the other Look left and right cancel out and the page
  // simply follows.
  sides_[Left]->setAt({look_.left + (way < 0 ? way : std::max(slow, way - look_.right - look_.left)), 0});
}

void ResultRing::ccTouchEnded(const Touch& touch) {
  if (!std::exchange(moved_, false)) return;
  const float way = touch.at.x - touch.start.x;
  // With far at 80, a drag of -81 brings the next prize and 81 the one before; up to 80 either way
  // the pages slide back.
  turn(way < -look_.far ? 1 : way > look_.far ? -1 : 0);
}

// Adding count keeps the index from going below 0: with five prizes, going back from 0 gives (0 -
// 1 + 5) % 5 = 4, and the new left page is then 3.
void ResultRing::turn(int by) {
  const int count = int(about_.prizes.size());
  front_ = (front_ + by + count) % count;
  if (by != 0) {
    const Side gone = by > 0 ? Left : Right, made = by > 0 ? Right : Left;
    // The order matters: the page on the far side is removed, the front takes its role, the
    // neighbour becomes the front, and only then may addPage overwrite the slot that has become
    // free. By 0 skips this, and the loop below just returns all three to their places.
    sides_[gone]->remove();
    sides_[gone] = sides_[Front];
    sides_[Front] = sides_[made];
    addPage((front_ + by + count) % count, made);
  }
  for (Side side : {Left, Front, Right}) arrange(side, .3f);
}

static float width() { return CCPDefine::getWindowSize().w; }

// Neighbours wait a full window width to either side at full size, so only the front page shows at
// rest, and a sixth of the width is enough to turn.
GLotteryResultLayer::GLotteryResultLayer(DrawResult about)
    : ResultRing(std::move(about),
                 {.left = -width(), .right = width(), .scale = 1, .far = width() / 6, .dark = false}) {}
// The pages overlap like a pile at 0.8 of their size, with the neighbours peeping in at both
// edges; turning takes a quarter of the width.
JLotteryLayer::JLotteryLayer(DrawResult about)
    : ResultRing(std::move(about),
                 {.left = -D(49), .right = width() - D(66), .scale = .8f, .far = width() / 4, .dark = true}) {}

// Lucky heroes.

void showLuckyHeroes(const std::vector<int>& heroes) {
  static Weak<WPartentAlertView> view;
  for (int hero : heroes)
    popUps(view)->show([hero](Node* box) {
      put(box, LHearCard::createHead(hero), {.at = DP(56, 68)});
      auto* words = put(box, slice("bg_words.png", DS(141, 55)), {.at = DP(158, 68)});
      const float middle = words->middle().x;
      // The local node called words hides the text function of that name, hence the leading
      // colons.
      put(words, fitted(::words("A-052"), D(12), DS(132, 16)), {.at = {middle, D(40)}});
      const auto& name = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName();
      put(words, fitted(name, D(14), DS(132, 18)), {.at = {middle, D(20)}, .color = Color{255, 228, 0}});
    });
}
