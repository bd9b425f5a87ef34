/*
 * Shows the combinations as cells of a table and leads from each to the screen that raises it.
 * MCardCombView fetches the rows once and builds a MCardCombDesc for whichever index the table
 * asks for. A cell keeps the id and looks the level and texts up anew in reload(), which runs on
 * the "combinations" notice and when the level screen reports a success.
 */
#include "heroes/combination_list.h"

#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "heroes/combination_level.h"
#include "heroes/combination_row.h"
#include "navigation/screens.h"
#include "player/combinations.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/table_view.h"

using namespace eng;

static const screens::Row row("MCardCombView", [] { return make<MCardCombView>(); });

namespace {
class MCardCombDesc : public LTableViewCell {
public:
  explicit MCardCombDesc(const MCardsCombInfo& combination) : id_(combination.getMCardsCombInfoID()) {
    setPicture("CardComb_bg.png");
    setTouchEnabled(false);
    // Name and effects sit under a node of their own, so reload() can replace them without
    // touching the heads, the shade or the button.
    texts_ = put(this, make<Node>());
    reload();
    notices::on(this, "combinations", &MCardCombDesc::reload);
    // The centres of the heads are 50 apart and start at 47: 47, 97, 147 and so on. x also moves
    // on when addHero() finds no head, which leaves a gap there.
    float x = D(22) + D(25);
    for (int hero : combination.heroes) {
      addHero(hero, {x, .6f * size().h});
      x += D(50);
    }
    // Whether the main team makes the combination up is decided once, when the cell is built;
    // reload() does not look again.
    if (!isOfMainTeam(combination)) put(this, shade(black, 128, DS(274, 182)), {.at = DP(3, 5)});
    put(this, captioned("CardCombLevelUp.png", DS(66, 32), {this, &MCardCombDesc::showCombLevelup}),
        {.at = {size().w / 2, D(22)}});
  }

private:
  void addHero(int hero, Vec at) {
    auto head = LHearCard::createHead(hero);
    if (!head) return;
    head->setScale(.9f);
    // The button gets the scaled size of the head, so that the touchable area matches the picture.
    auto* button = put(this, LMenu::create(head->size() * .9f), {.at = at});
    put(button, head, {.at = button->middle()});
    button->setTarget([hero] { overlayScreen(screen("GCardInforUI", hero)); });
  }

  void reload() {
    const auto* system = MCardsCombSystem::shareMCardsCombSystem();
    const auto* info = system->getCardsCombInfoById(id_);
    texts_->clear();
    if (!info) return;
    const Size line{.9f * size().w, D(18)};
    put(texts_, fitted(fmt("%s Lv.%d", info->getCardCombName(), system->getCardsCombLevel(id_)), D(12), line),
        {.at = {size().w / 2, .9f * size().h}, .color = Color{252, 196, 118}});
    put(texts_, fittedName(system->getCombsHeroDesc(id_), D(10), line.w),
        {.at = {size().w / 2, .785f * size().h}, .color = Color{248, 208, 69}});
    const Size room{.85f * size().w, D(42)};
    put(texts_, fitted(system->getCombsDescByID(id_), D(12), room, {.box = room, .align = Align::Left}),
        {.at = {size().w / 2, .32f * size().h}});
  }

  void showCombLevelup() {
    pushScreen(make<MCardCombLevelup>(id_, Call<void()>{this, &MCardCombDesc::reload}));
    guideDid({1124});
  }

  const int id_;
  Node* texts_;
};
} // namespace

MCardCombView::MCardCombView() : FramedScreen("CardComb_titletxt.png") {
  const auto rows = MCardsCombSystem::shareMCardsCombSystem()->getAllCardCombs();
  auto* list = put(ground, LTableView::create(.82f * ground->size().h), {.at = DP(20, 14)});
  // The closures hold the count and the rows by value, because the local list is gone by the time
  // the table asks for a cell.
  list->setRows([count = int(rows.size())] { return count; },
                [rows](int index) { return make<MCardCombDesc>(*rows[index]); });
}
