/*
 * Shows what VIP levels bring, in a modal page above the running scene. The screen entry at the
 * end looks up the level, makes the page or reuses the one still on stage, and then either queues
 * a reached level or shows the player's progress with a board of all levels. Both views get their
 * list of benefits from the same function. Leaving a box brings up the next waiting level, and the
 * page goes when none is left.
 */
#include "shop/vip.h"

#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "engine/scene/stage.h"
#include "engine/text/label.h"
#include "engine/widgets/bar.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "shop/products.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/modal_page.h"
#include "ui/over_scene.h"
#include "ui/paging_scroll.h"
#include "ui/scroll_board.h"

#include <deque>
#include <set>

using namespace eng;

std::string nameOfVipLevel(int level) {
  constexpr int most = 10;
  // Levels 0 to 10 use the texts Z-230 to Z-240. A level outside that range gets the text of level
  // 0, so 3 gives Z-233 and 11 gives Z-230.
  return words(fmt("Z-%d", 230 + (level >= 0 && level <= most ? level : 0)));
}

// The benefits of a level, as the table has them.
static Ref<Node> benefitsOf(const WRechargeAwardInfo& row, float width) {
  auto page = make<Node>();
  auto heading = tryPicture(fmt("other/vip_content_%d.png", row.getRechargeLevel()));
  // A level without a heading of its own borrows that of level 2, so the height below can be
  // measured in either case.
  if (!heading) heading = picture("other/vip_content_2.png");
  const struct {
    const char* text;
    int value;
  } benefits[] = {{"Z-241", row.getRechargeNum()},    {"Z-242", row.getBattleSpeed()},
                  {"Z-243", row.getBuyVigorCount()},  {"Z-244", row.getVigorLimit()},
                  {"Z-245", row.getEquipPackLimit()}, {"Z-246", row.getCardPackLimit()},
                  {"Z-247", row.getBattleScoreAdd()}};
  constexpr float line = 17;
  // Room is kept for all seven lines, 12 + 17 * 7 = 131 units under the heading, even if some are
  // left out below.
  const float height = heading->size().h + D(12 + line * std::size(benefits));
  page->setSize({width, height});
  page->setAnchor({.5f, .5f});
  float y = height - D(4);
  // Places the heading by its top edge, then moves y down by its height and a small gap.
  y -= put(page.get(), heading, {.at = {width / 2, y}, .anchor = {.5f, 1}})->size().h + D(4);
  for (auto& [text, value] : benefits) {
    // A benefit of 0 is neither shown nor given a line, so the following ones move up.
    if (value)
      put(page.get(), fitted(words(text, value), D(10), {width - D(24), D(line)}),
          {.at = {D(12), y}, .anchor = {0, 1}, .color = Color{246, 226, 154}});
    if (value) y -= D(line);
  }
  return page;
}

namespace {

// How far the player is, above a board with a page for each level.
class WRechargeAlertViewForShop : public Node {
public:
  explicit WRechargeAlertViewForShop(Size size) {
    setSize(size);
    auto* user = KUserInformationModel::shareKUserInformationModel();
    // Keeps the level between 0 and the row count less one; an empty table gives 0 instead of an
    // upper limit of -1.
    const int levels = int(table_->rows().size()),
              level = std::clamp(user->getRechargeLevel(), 0, std::max(0, levels - 1));
    const auto* next = table_->find(level + 1);
    // Without a next row need equals have, which fills the bar, and the second line below is left
    // out.
    const int have = user->getRechargeNum(), need = next ? next->getRechargeNum() : have;

    const Vec bar{size.w / 2, size.h - D(85)};
    put(this, picture("other/shop_top_probg.png"), {.at = bar, .z = 2});
    auto* filled = put(this, eng::bar("other/shop_top_pro.png"), {.at = bar, .z = 3});
    filled->origin = {0, 0};
    // With 150 of 600 the bar fills to 25. More than needed stops at 100, and a need of 0 counts
    // as full, which also avoids a division by zero.
    const float percent = need > 0 ? std::min(100.f, float(have) * 100 / float(need)) : 100;
    filled->run(fillFromTo(percent / 100, 0, percent));
    put(this, text(fmt("%d/%d", have, need), D(10)), {.at = bar, .z = 4});

    addLine(words("A-300"), nameOfVipLevel(user->getRechargeLevel()), size.h - D(101));
    // What is missing is held at 0, as the player may already have more than the next row asks
    // for.
    if (next) addLine(words("A-301", std::max(0, need - have)), nameOfVipLevel(level + 1), size.h - D(114));

    auto* panel = put(this, slice("bg_layer.png", {size.w - D(52), D(152)}),
                      {.at = {size.w / 2 + D(1), size.h - D(124)}, .anchor = {.5f, 1}});
    const Size room = panel->size();
    board_ = put(panel, KScrollBoard::create(room), {.at = {}, .anchor = {}});
    for (auto& row : table_->rows()) {
      // Builds the page once only to measure it. The board gets the height now and a call that
      // builds the page anew; row and room are captured by value, so the call does not depend on
      // this loop.
      const float height = benefitsOf(*row, room.w)->size().h;
      board_->addPage(
          {room.w, height}, [] { return 1; }, [row, room] { return benefitsOf(*row, room.w); });
    }
    left_ = put(panel, picture("temple_arrow_down.png"), {.at = DP(-3, 84), .turn = 90});
    right_ = put(panel, picture("temple_arrow_down.png"), {.at = {room.w + D(5), D(84)}, .turn = -90});
    // Pages count from 0: level 3 opens page 2, while levels 0 and 1 both open the first.
    board_->reloadData(std::max(0, user->getRechargeLevel() - 1));
    // Set only after both arrows have been made, because showArrows uses them without a check.
    board_->setTurned({this, &WRechargeAlertViewForShop::showArrows});
  }

private:
  // The level's name starts where the measured text before it ends, so translations of any length
  // stay joined.
  void addLine(const std::string& about, const std::string& level, float y) {
    const auto* before =
        put(this, text(about, D(9)), {.at = {D(30), y}, .anchor = {0, .5f}, .color = Color{195, 195, 195}});
    put(this, text(level, D(10)),
        {.at = {D(30) + before->size().w, y}, .anchor = {0, .5f}, .color = Color{255, 255, 0}});
  }
  void showArrows() {
    const auto show = [](Sprite* arrow, bool leads) {
      arrow->setPicture(leads ? "temple_arrow_down.png" : "temple_arrow_disable.png");
    };
    // An arrow is shown as disabled when no page lies that way: of five pages, page 0 disables the
    // left one and page 4 the right one.
    show(left_, board_->getPage() > 0);
    show(right_, board_->getPage() + 1 < int(table_->rows().size()));
  }

  const Sheet sheet_{"worldboss.plist"};
  // Filled before the constructor's body runs, which already counts the rows, and kept because
  // showArrows counts them again.
  const Ref<WRechargeAwardDataModel> table_ = make<WRechargeAwardDataModel>();
  KScrollBoard* board_;
  Sprite *left_, *right_;
};

// Shows one box at a time. An empty box_ means that nothing is on show, which add and showAll both
// test before they make one.
class WRechargeAlertView : public ModalPage {
public:
  WRechargeAlertView() : ModalPage(over::news.priority, 155) {}

  void add(Ref<WRechargeAwardInfo> level, bool leadsToShop) {
    // A level is taken once in the life of the page. A repeat is dropped even if the first has
    // already been shown and left.
    if (!known_.insert(level->getRechargeLevel()).second) return;
    waiting_.push_back({level, leadsToShop});
    // If a box is open the level just waits, and leave fetches it later.
    if (!box_) showNext();
  }

  void showAll() {
    // A box that is already open stays; the overview does not replace or follow it.
    if (box_) return;
    auto* box = addBox("vip_levels_title.png");
    put(box, make<WRechargeAlertViewForShop>(box->size()), {.at = {}, .anchor = {}});
    addButtons(box, 22, true);
  }

private:
  Node* addBox(const char* title) {
    auto face = slice("other/award_alert_view.png");
    const float width = face->size().w;
    face->setStretch({0, D(113), width, D(1)});
    face->setSize({width, D(340)});
    auto* box = put(this, face, {.at = middle(), .scale = .8f});
    box->cascade(true, false);
    put(box, picture(title), {.at = {width / 2, D(340 - 45)}});
    // The last step of the pop-up lowers the flag. Until then mayLeave says no and rechargeAction
    // returns at once, so taps during the animation have no effect.
    box->run(seq(popUp(), Call<void()>{this, [this] { appearing_ = false; }}));
    appearing_ = true;
    box_ = box;
    return box;
  }

  void addButtons(Node* box, float foot, bool leadsToShop) {
    const Size size = DS(100, 39);
    const float w = box->size().w, y = D(foot) + size.h / 2;
    // With two buttons the centres are at 23 + 50 = 73 and 30 + 150 = 180 units, which leaves 7
    // between buttons 100 wide. A single one is centred.
    put(box, captioned("btn_confirm_normal.png", size, {this, &WRechargeAlertView::tryToLeave}),
        {.at = {leadsToShop ? D(23) + size.w / 2 : w / 2, y}});
    if (!leadsToShop) return;
    auto* shop = put(box, captioned("title_gotoRercharge.png", size, {this, &WRechargeAlertView::rechargeAction}),
                     {.at = {D(23 + 7) + size.w * 1.5f, y}});
    shop->setTex("bg_alert_1-1.png", "bg_alert_1-2.png");
  }

  void showNext() {
    // Needs a waiting level. The entry is copied, not referenced, because pop_front destroys the
    // original.
    const auto [level, leadsToShop] = waiting_.front();
    waiting_.pop_front();
    auto* box = addBox("alert_title.png");
    const float w = box->size().w, h = box->size().h;
    put(box, slice("bg_title_second.png", DS(167, 23)), {.at = {w / 2, h - D(85)}});
    auto title = tryPicture(fmt("other/recharge_award_title_%d.png", level->getRechargeLevel()));
    if (!title) title = picture("other/recharge_award_title_1.png");
    put(box, title, {.at = {w / 2, h - D(85)}});
    put(box, fitted(words("W-013"), D(10), DS(200, 14)),
        {.at = DP(30, 340 - 98), .anchor = {0, 1}, .color = Color{150, 210, 150}});
    auto* panel =
        put(box, slice("bg_layer.png", {w - D(52), D(160)}), {.at = {w / 2 + D(1), h - D(112)}, .anchor = {.5f, 1}});
    auto content = benefitsOf(*level, panel->size().w);
    content->setAnchor({}); // scrolled by its corner
    const Size room{panel->size().w, panel->size().h - D(3)};
    auto* scroll = put(panel, WScrollViewX::create(room, content), {.at = DP(0, 1), .anchor = {}});
    scroll->direction = Scroll::Vertical;
    scroll->setOffset(scroll->minOffset());
    addButtons(box, 30, leadsToShop);
  }

  bool mayLeave() const override { return !appearing_; }
  void leave() override {
    // The local reference keeps the box alive until its removal is done, even if the call came
    // from a button inside it.
    if (Ref<Node> box = box_.get()) box->remove();
    if (waiting_.empty()) remove();
    else showNext();
  }
  void rechargeAction() {
    if (appearing_) return;
    // Takes the whole page away, not just the box, so the shop does not open beneath it. No member
    // is touched afterwards.
    remove();
    openShop("Recharge_Alert");
  }

  struct Reached {
    Ref<WRechargeAwardInfo> level;
    bool leadsToShop;
  };
  std::deque<Reached> waiting_;
  std::set<int> known_; // levels
  // Weak, so it empties itself once the box is gone and no one else holds it.
  Weak<Node> box_;
  bool appearing_ = false;
};

// Does not keep the page alive; the next call makes a new one if it has gone.
Weak<WRechargeAlertView> view;

const screens::Row row("WRechargeAlertView", [](const Value& about) -> Ref<Node> {
  // Accepts a bare level or a list: 3 shows level 3, list({3, 1}) shows it with the shop button,
  // and no value at all shows the overview.
  const int number = about.list() ? about.list()->number(0) : about.number();
  Ref<WRechargeAwardInfo> level = make<WRechargeAwardDataModel>()->find(number);
  // A level that the table does not have, or the lack of a running scene, ends without a page.
  if ((about && !level) || !stage().running()) return nullptr;
  if (!view || !view->onStage()) view = put(stage().running(), make<WRechargeAlertView>(), {.z = over::news.z});
  if (about) view->add(level, about.list() && about.list()->number(1));
  else view->showAll();
  // Null because the page has been put on the scene here; the caller has nothing to place.
  return nullptr;
});

} // namespace
