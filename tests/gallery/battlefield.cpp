/*
 * Stages battle scenes from made-up cards and attacks, one for each page. arena() puts up the
 * field, the battle interface and both sides; fight() builds on it by standing the cards on their
 * battle places and queuing turns in the arena's script. A turn names its attackers and targets by
 * card id, so the ids in the attacks must match those of the cards brought in. Timed steps hang on
 * the nodes themselves through after(), and so run once the page has been built. The tower page
 * uses the field alone, with no arena.
 */
#include "battle/field/battlefield.h"
#include "battle/field/arena.h"
#include "battle/view/battle_ui.h"
#include "page.h"

using namespace eng;

namespace {

constexpr int slam = 100011, bolt = 100024, wave = 100031;
using A = Arena;

// Returns the arena that the scene now holds, with the cards brought in but not yet placed:
// callers either play the entrance or set the positions themselves.
Arena* arena(Scene* scene, int map) {
  keepSheets();
  auto* arena = put(scene, make<Arena>());
  make<BattleFieldShow>()->showBattleScene(map, arena->ground, arena->sky, 3);
  auto hud = YBattleUI::create();
  hud->initUI();
  arena->hud = put(arena->figures, hud);
  // The same pet message is handed over twice below, so both pets share one id, one number and the
  // target "0".
  battle::Pet pet;
  pet.set_id("pet");
  pet.set_no(3002322);
  pet.add_target(std::to_string(0));
  // This id replaces the one soldier() gave, and the Link turn names the helper by it as an
  // attacker.
  auto helper = A::soldier(-2, 1034125);
  helper.set_id("link");
  arena->bring(false,
               {A::soldier(0, 1006115), A::soldier(1, 1019135), A::soldier(2, 1002115), A::soldier(3, 1021234),
                A::soldier(4, 1012214)},
               {helper}, {pet, pet});
  // Three cards stand here against five on the other side, so attacks from side 0 can aim only at
  // "0" to "2", while side 1 can also reach "3".
  arena->bring(true, {A::soldier(0, 1003214), A::soldier(1, 1005214), A::soldier(2, 1020134, 1)});
  return arena;
}

// Skips the entrance, queues the turns in the given order and lets goOn start half a second later.
// Callers may still change cards after this returns, before the first turn plays.
Arena* fight(Scene* scene, int map, std::deque<std::function<void(Arena&)>> turns) {
  auto* shown = arena(scene, map);
  for (auto* side : {shown->red, shown->blue})
    for (auto& card : side->getCardNodeList()) card->setAt(side->getCardNodeBattlePosition(*card));
  // Each turn is copied into its closure because the deque ends with this function; the arena is
  // captured as a bare pointer and must outlive the script.
  for (auto& turn : turns) shown->script.push_back([shown, turn] { turn(*shown); });
  shown->after(.5f, {shown, &Arena::goOn});
  return shown;
}

Page entrancePage(
    "battlefield 1 entrance",
    [](Scene* scene) {
      auto* shown = arena(scene, 1);
      shown->red->cardAppearAction();
      // The second side enters five seconds after the first, so a moment before that shows only
      // one side arriving.
      shown->after(5, {shown->blue, &BattleArrayNode::cardAppearAction});
    },
    1.6);

Page blowsPage(
    "battlefield 2 blows",
    [](Scene* scene) {
      fight(scene, 4,
            {[](A& a) {
               a.turn(A::Plain, {A::attack(0, "2", wave, {{"0", 450, .2f}, {"1", 4700, .3f}, {"2", 66, .8f}})});
             },
             [](A& a) {
               // The one turn here in which side 1 strikes; its target "3" exists only among the
               // five cards.
               a.turn(A::Plain, {A::attack(1, "1", bolt, {{"3", 12345, .1f, false, true}})});
             },
             [](A& a) {
               a.turn(A::Plain, {A::attack(0, "0", slam, {{"0", 9999, 0, true}})});
             },
             [](A& a) {
               // A combo is the same attacker listed twice against the same target, here with 100
               // and then 200.
               a.turn(A::Combo, {A::attack(0, "1", slam, {{"1", 100}}), A::attack(0, "1", slam, {{"1", 200}})});
             }});
    },
    2.4);

Page togetherPage(
    "battlefield 3 together",
    [](Scene* scene) {
      fight(scene, 10,
            {[](A& a) {
               // Three attackers strike one target, and its id is passed once more as the last
               // argument of the turn.
               a.turn(A::Converge,
                      {A::attack(0, "0", slam, {{"1", 100}}), A::attack(0, "1", slam, {{"1", 200}}),
                       A::attack(0, "2", slam, {{"1", 100, 0, true}})},
                      "1");
             },
             [](A& a) {
               a.turn(A::Link, {A::attack(0, "3", slam, {{"0", 100}}), A::attack(0, "link", slam, {{"0", 200}}),
                                A::attack(0, "4", slam, {{"0", 100, 0, true}})});
             }});
    },
    5);

// States, attributes, drops, another figure.
Page statesPage(
    "battlefield 4 states",
    [](Scene* scene) {
      auto* shown = fight(scene, 16, {[](A& a) {
                            // Targets "0" and "1" carry no number, so what happens to them comes
                            // from the entries added below. The helpers find a target by its index
                            // in this list, which must stay within 0 to 2.
                            auto attack = A::attack(0, "1", bolt, {{"0"}, {"1"}, {"2", 100, 0, true}});
                            const auto bind = [&](int target, int kind, bool hit) {
                              auto* state = attack.mutable_target(target)->add_bound();
                              state->set_kind(kind);
                              state->set_hit(hit);
                            };
                            const auto change = [&](int target, int kind, int value) {
                              // Inside this body the name means the new entry and hides the
                              // lambda. Entries are appended, so target 1 keeps both of its
                              // changes, -40 and 80.
                              auto* change = attack.mutable_target(target)->add_attr();
                              change->set_kind(kind);
                              change->set_value(value);
                              change->set_hit(true);
                            };
                            bind(0, 2, true);
                            bind(1, 1, true);
                            change(0, 8, -5);
                            change(1, 3, -40);
                            change(1, 1, 80);
                            a.turn(A::Plain, {attack});
                          }});
      // Set while the page is being built, half a second before the turns start, so the drops are
      // known before a blow can fell these cards.
      shown->blue->getCardNodeById("2")->getCardInfo().dropType = 6;
      shown->blue->getCardNodeById("0")->getCardInfo().dropType = 50;
    },
    2.6);

Page bannerPage(
    "battlefield 5 next wave",
    [](Scene* scene) {
      auto* shown = arena(scene, 7);
      for (auto& card : shown->red->getCardNodeList()) card->setAt(shown->red->getCardNodeBattlePosition(*card));
      shown->blue->remove();
      // The pointer is cleared together with the removal, so that nothing reaches the removed side
      // through the arena.
      shown->blue = nullptr;
      // arena() showed the field in ground, and this takes it back as the first child; putting
      // another node there earlier would break the cast.
      auto* field = as<BattleFieldShow>(shown->ground->childAt(0));
      // Set before the movement starts, so that the field already knows whom to tell to stop
      // walking.
      field->setDelegate({shown->red, &BattleArrayNode::cardStopAction});
      shown->red->cardMoveAction();
      field->moveAction(.4f, 2);
      field->moveAnimation(.4f, 2);
      shown->after(4, [=] { field->bossShowAnimation(.1f, 5); });
    },
    1);

Page towerPage(
    "battlefield 6 tower",
    [](Scene* scene) {
      keepSheets();
      auto* field = put(scene, make<BattleFieldShow>());
      field->showPushTowerBattleScene(false, 2);
      field->movePtBattle();
      field->after(2, {field, &BattleFieldShow::moveToBossPtBattle});
    },
    1);

} // namespace
