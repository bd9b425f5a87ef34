/*
 * Shows the offers for bonuses in a window with two uses. When it sells, confirming buys the
 * chosen offer through the manager; otherwise it sets which offer the running tower battle takes
 * by itself, and its cross sets none. Each offer is a row with its effects and its price, and the
 * price tag can be used outside the window too.
 */
#include "tower/shop.h"

#include "battle/replay/tower.h"
#include "data/skills.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "tower/controller.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/price.h"

using namespace eng;

// Tells four cases apart: -1 gives a note in words, nothing to pay the picture for free, coins or
// diamonds a slot with the amount, and an unknown currency null, so callers have to test the
// result.
Ref<Node> priceTag(const TowerPrice& price) {
  constexpr int none = -1, coins = 1, diamonds = 2;
  const Color yellow{255, 240, 35};
  if (price.currency == none) {
    auto note = text(words("Z-281"), D(9));
    note->setColor(yellow);
    return note;
  }
  // Stands before the test for unknown currencies, which would turn 0 away. An amount of 0 in
  // coins or diamonds is free as well.
  if (price.currency == 0 || (price.amount == 0 && price.currency <= diamonds))
    return picture("hero_revive_free_lb.png");
  if (price.currency != coins && price.currency != diamonds) return nullptr;
  auto tag = priceSlot(price.currency, price.amount, 55);
  tag->setText(fmt("%d", price.amount), yellow);
  return tag;
}

// The box is made along with the members, and gets its size before the window, the offers and the
// button are put in, since their places are reckoned from it.
RPushTowerShopPop::RPushTowerShopPop(const std::vector<ZPushTowerBuffInfo>& offers, bool sells)
    : Modal(over::battleShop.priority), sells_(sells), box_(put(this, make<Node>())) {
  box_->setSize(DS(278, 349));
  box_->setAnchor({.5f, .5f});
  box_->setAt(middle() + DP(0, sells ? 19 : 8));
  addWindow();
  addOffers(offers);
  put(box_, captioned("btn_confirm_normal.png", DS(80, 40), {this, &RPushTowerShopPop::confirm}),
      {.at = {box_->middle().x, D(25)}});
  notices::on(this, "PTBattlePushTowerCloseAuto", [this] { remove(); });
}

void RPushTowerShopPop::addWindow() {
  const auto [w, h] = box_->size();
  put(box_, slice("push_tower_shop_bg_mid.png", DS(278, 280)), {.at = {w / 2, h / 2 + D(15)}});
  put(box_, picture("push_tower_shop_bg_down.png"), {.at = {w / 2, 0}, .anchor = {.5f, 0}});
  // The shop itself has a heading and no cross. Only the other window gets one, because closing it
  // has a meaning of its own.
  if (sells_) {
    put(box_, picture("push_tower_shop_bg_up.png"), {.at = {w / 2, h}, .anchor = {.5f, 1}});
    put(box_, picture("push_tower_felid_shop.png"), {.at = {w / 2, h - D(6)}, .anchor = {.5f, 1}});
    return;
  }
  auto* top = put(box_, picture("auto_power_bg_up.png"), {.at = {w / 2, h + D(55)}, .anchor = {.5f, 1}});
  put(top, fitted(words("A-233"), D(11), DS(240, 44), {.box = DS(240, 0)}),
      {.at = {top->size().w / 2, D(30)}, .color = Color{255, 255, 0}});
  put(box_, picture("title_auto_power.png"), {.at = {w / 2, h + D(37)}, .anchor = {.5f, 1}});
  auto cross = LButton::create("message_box_exit.png");
  cross->setTarget(this, &RPushTowerShopPop::close);
  put(top, cross, {.at = Vec{top->size().w - D(5), top->size().h - D(15)}, .anchor = {1, 1}});
}

// Each of the three tells one thing more than the one before it, as far as there is something to tell.
static std::vector<std::pair<std::string, Color>> linesOf(const ZPushTowerBuffInfo& offer, size_t most) {
  std::vector<std::pair<std::string, Color>> lines;
  // The first value that is missing ends the list, even if a later one is there: an offer that
  // heals 0 and adds 20 percent shows no line at all.
  if (offer.getBloodPercentage() <= 0) return lines;
  lines.emplace_back(words("B-518", offer.getBloodPercentage()), white);
  if (lines.size() == most || offer.getAtttributeAddCount() <= 0) return lines;
  lines.emplace_back(words("B-519", offer.getAtttributeAddCount()), Color{255, 211, 60});
  if (lines.size() == most || offer.getskllId() <= 0) return lines;
  if (auto* skill = KSkillSystem::shareKSkillSystem()->find(offer.getskllId()))
    lines.emplace_back(skill->getSkillDescription(), Color{0, 228, 255});
  return lines;
}

void RPushTowerShopPop::addOffers(const std::vector<ZPushTowerBuffInfo>& offers) {
  auto menu = make<RCCUIMenu>(RCCUIMenu::Column);
  menu->setSize(DS(268, 258));
  menu->setRInterfaceMenuEvent(this);
  for (int i = 0; auto& offer : offers) {
    // There are no more than three rows; offers beyond them are left out.
    if (i == 3) break;
    auto row = RCCUIMenuButton::create("push_tower_shop_item.png", "push_tower_shop_item_sel.png");
    row->setTouchPriority(-128);
    menu->addMenuButton(row);
    // The number goes up here, in the middle of the row, so the picture counts from 1 and
    // linesOf() below gets the new value as its limit: the second offer shows up to two lines.
    put(row.get(), picture(fmt("push_tower_shop_item_blood_%d.png", ++i)), {.at = DP(42, 43), .scale = .85f});
    const auto lines = linesOf(offer, size_t(i));
    std::vector<Ref<Label>> labels;
    float height = 0;
    for (auto& [line, color] : lines) {
      auto label = labels.emplace_back(
          fitted(line, labels.empty() ? D(12) : D(8.5f), DS(102, 36), {.box = DS(102, 0), .align = Align::Left}));
      label->setColor(color);
      height += label->size().h + D(2);
    }
    // Centres the lines on the height of 44.5. Each hangs from its top edge, so the first starts
    // half the sum above: lines of 14 and 10, with 2 after each, make 28 and start at 58.5 and
    // 42.5.
    float y = D(44.5f) + height / 2;
    for (auto& label : labels) {
      put(row.get(), label, {.at = {D(84), y}, .anchor = {0, 1}});
      y -= label->size().h + D(2);
    }
    // A price in an unknown currency leaves the row without a tag.
    if (auto tag = priceTag(offer.getPrice()))
      put(row.get(), tag, {.at = DP(213, 44), .anchor = {.5f, .5f}, .scale = .9f});
  }
  put(box_, menu, {.at = box_->middle() + DP(0, 2), .anchor = {.5f, .5f}});
}

void RPushTowerShopPop::confirm() {
  // The choice is kept from 0 on, while the purchase counts from 1. The tower battle below takes
  // it as it is, and only if one is running.
  if (sells_) return ZPushTowerManager::getInstance()->buyNewBuff(chosen_ + 1); // which closes it
  if (auto* floors = TowerMode::running()) floors->setAutoPower(chosen_);
  remove();
}

// -1 stands for no offer, so leaving by the cross also takes back a choice that was set earlier.
void RPushTowerShopPop::close() {
  if (auto* floors = TowerMode::running()) floors->setAutoPower(-1);
  remove();
}
