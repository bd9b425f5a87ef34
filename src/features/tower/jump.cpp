/*
 * Provides the pages that lie over the floors screen during a jump: the confirmation, the rewards,
 * and the choice between two bonuses. They ask the server nothing themselves. Each takes a
 * callback from its caller, removes itself when the player is done, and then runs it, so the order
 * of the steps is up to the caller. Cancelling a box removes it without running the callback.
 */
#include "tower/jump.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "support/layout.h"
#include "tower/floors.h"
#include "tower/rewards.h"
#include "tower/shop.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/touch_buttons.h"

using namespace eng;

TowerJumpStep::TowerJumpStep() : ModalPage(over::page.priority, 128) {}

// A box in the middle of the window, with a title, an inset ground, and two buttons, of which both close it.
static Node* addBox(Node* page, const char* title, float ground, Call<void()> confirmed) {
  // The box is 250 by 200, and the fixed positions of ground and buttons below rely on that size.
  auto* box = put(page, slice("alertView_box.png", DS(250, 200)), {.at = page->middle()});
  put(box, picture(title), {.at = {box->middle().x, box->size().h - D(29)}});
  put(box, slice("alert_txt_bg.png", DS(205, ground)), {.at = DP(125, 110)});
  const Call<void()> close{page, [page] { page->remove(); }};
  const Call<void()> confirm{page, [=] {
                               auto go = confirmed; // which the page takes along
                               page->remove();
                               go();
                             }};
  put(box, captioned("btn_confirm_normal.png", DS(90, 40), confirm), {.at = DP(63, 40)});
  put(box, captioned("btn_cancel_normal.png", DS(90, 40), close), {.at = DP(187, 40)});
  return box;
}

RPushTowerJumpAlert::RPushTowerJumpAlert(int record, Call<void()> confirmed) {
  auto* box = addBox(this, "word_wenxinti.png", 80, confirmed);
  const Size line = DS(195, 16);
  put(box, fitted(words("B-515", record), D(11), line), {.at = DP(125, 124)});
  // Uses the function that also sets the target of the request, so the floor announced is the
  // floor asked for.
  put(box, fitted(words("B-516", YPushTowerStageInfoView::jumpTarget(record)), D(11), line), {.at = DP(125, 94)});
}

RPushTowerjumpRewardLayer::RPushTowerjumpRewardLayer(const std::vector<Ref<YDropNode>>& rewards, Call<void()> closed)
    : closed_(std::move(closed)) {
  rewards_ =
      put(this, make<TPushTowerAwardView>(rewards), {.at = {size().w / 2, size().h - D(45)}, .anchor = {.5f, 1}});
}

bool RPushTowerjumpRewardLayer::ccTouchBegan(const Touch& touch) {
  // A touch beside the rewards closes the page. One on them does not, but it is claimed all the
  // same by the return value.
  if (!rewards_->hit(touch.at)) leave();
  return true;
}

void RPushTowerjumpRewardLayer::leave() {
  // Copied first, because closed_ belongs to the page and may be gone with it after remove().
  auto closed = closed_;
  remove();
  closed();
}

// An offer has a single percentage, which is written beside all three icons.
static void addOffer(Node* row, const ZPushTowerBuffInfo& offer) {
  const std::pair<const char*, float> icons[] = {
      {"table_cell_attack.png", 54}, {"table_cell_blood.png", 141}, {"table_cell_mana.png", 228}};
  for (auto& [name, x] : icons) {
    auto* icon = put(row, picture(name), {.at = DP(x, 47), .scale = 1.3f});
    put(icon, text(fmt("+%d%%", offer.getAtttributeAddCount()), D(11)), {.at = icon->middle() + DP(8, 0)});
  }
  // Currency 0 has no price tag and is written as text. For the others priceTag() may return
  // nothing, and the row then stays without a price.
  if (offer.getPrice().currency == 0)
    put(row, text(words("B-517", offer.getPrice().amount), D(11)), {.at = {row->middle().x, D(20)}});
  else if (auto tag = priceTag(offer.getPrice())) put(row, tag, {.at = {row->middle().x, D(20)}, .anchor = {.5f, .5f}});
}

// Needs at least three offers, which the caller has to check: the rows show offers[1] and
// offers[2].
RPushTowerJumpSelectReward::RPushTowerJumpSelectReward(const std::vector<ZPushTowerBuffInfo>& offers,
                                                       Call<void(int)> bought) {
  auto* box = addBox(this, "word_xuanzejiacheng.png", 100, {this, [this, bought] { bought(chosen_); }});
  std::array<RCCUISelectButton*, 2> rows{};
  for (size_t i = 0; i < rows.size(); i++) {
    auto row = make<RCCUISelectButton>();
    row->initWithNormalAndSelect("table_cell_bg_no_click.png", "table_cell_bg_base.png");
    addOffer(row.get(), offers[i + 1]); // the first one only heals
    rows[i] = put(box, row, {.at = {box->middle().x, box->size().h - D(68 + 47 * float(i))}});
    // Narrowed by a further quarter, to .525 of the width against .7 of the height.
    rows[i]->setScaleX(.7f * .75f);
    rows[i]->setScaleY(.7f);
  }
  rows[0]->setSelectState(true);
  for (size_t i = 0; i < rows.size(); i++) {
    // Works for exactly two rows: 1 - i turns 0 into 1 and 1 into 0.
    auto* other = rows[1 - i];
    rows[i]->setSelectTargetAndFun({this, [=, this](RCCUISelectButton*) {
                                      // Offers are numbered from 1 when bought, and the first is
                                      // left out here, so row 0 stands for offer 2 and row 1 for
                                      // offer 3.
                                      chosen_ = int(i) + 2;
                                      other->setSelectState(false);
                                    }});
  }
}
