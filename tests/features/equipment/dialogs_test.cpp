/*
 * Runs each equipment dialog from its question to the server's answer and compares what followed.
 * Callbacks, hooks and alerts add words to one string, so their order is checked as well as their
 * number. A dialog is put straight into the scene, and after its answer it must have left by
 * itself.
 */
#include "equipment/dialogs.h"

#include "equipment/bag_fixture.h"
#include "player/hooks.h"
#include "player/prepaid.h"

using namespace eng;

// What each answer leads to: a message, whoever asked being told, an offer of diamonds, or nothing.
TEST_F(Equipment, DialogsTellHowItWent) {
  add("a", ShortSword);
  hero("h");
  std::string happened;
  // The hooks are shared by the whole program and refer to a local string here, so they are
  // emptied before the test returns.
  playerHooks.recharge = [&](const char*) { happened += "recharge "; };
  playerHooks.homeMenu = [&] { happened += "resync "; };
  const Call<void()> done = [&] { happened += "done "; };
  // Each outcome pairs a result code with the expected words. The code -99 marks a lost answer and
  // turns on the last argument of answer.
  const struct {
    std::function<Ref<Node>()> dialog;
    int command;
    std::vector<std::pair<int, std::string>> outcomes;
  } cases[] = {
      {[&] { return make<KSellEquipment>(EquipDialog::Ids{"a"}, done); }, 39, {{0, "tells done "}, {3, ""}, {-99, ""}}},
      {[&] { return make<KFixEquipment>("a", EquipDialog::Ids{}, done); },
       40,
       {{0, "done "}, {1, "tells "}, {2, "tells resync "}, {5, "tells "}, {-99, ""}}},
      {[&] { return make<KFusionEquipment>(EquipDialog::Ids{"a"}, true, [&](int, int) { happened += "gained "; }); },
       41,
       {{0, "gained "}, {7, "tells "}, {-99, ""}}},
      {[&] { return make<KSynthesizeEquipment>(130032, EquipDialog::Ids{"a"}, false, done); },
       32,
       {{0, "done "}, {1, "tells "}, {2, "tells resync "}, {3, "tells "}, {-99, ""}}},
      {[&] { return make<WInstallEquiptment>("h", 0, "a", "B-017", done); },
       36,
       {{0, "tells done "}, {1, "recharge "}, {4, "tells resync "}, {9, ""}}},
      {[&] {
         return make<KInstallEquipment>("h", KInstallEquipment::Pieces{{0, "a"}}, done);
       },
       36,
       {{0, "tells done "}, {1, "tells "}, {3, "tells resync "}, {5, "tells "}, {-99, ""}}},
      {[&] { return make<KUninstallEquipment>("h", 0, "a", done); },
       36,
       {{0, "tells done "}, {1, "recharge "}, {2, "tells resync "}}},
      {[&] { return make<KExpandEquipPack>(done); },
       63,
       {{0, "done tells "}, {1, "recharge "}, {2, "tells "}, {-99, ""}}},
  };
  KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(1000);
  for (size_t i = 0; i < std::size(cases); i++)
    for (auto& [result, outcome] : cases[i].outcomes) {
      happened.clear();
      auto* dialog = put(rig.scene(), cases[i].dialog());
      // A strong reference would keep the dialog alive and spoil the check at the end of the
      // round.
      Weak<Node> alive = dialog;
      rig.settle();
      EXPECT_EQ(GAlertView::open(), 1) << i;
      tap("OK");
      answer(cases[i].command, {result, 0, 0, 0}, result == -99);
      rig.settle();
      if (GAlertView::open()) {
        // The word is added before OK is tapped. So "tells done" means that the callback waited
        // for the message to be closed, and "done tells" that it ran as soon as the answer came.
        happened += "tells ";
        tap("OK");
      }
      EXPECT_EQ(happened, outcome) << i << " " << result;
      EXPECT_FALSE(alive) << i << " " << result;
    }
  playerHooks = {};
}

TEST_F(Equipment, DialogsGoWithThePieceThatTheyAskAbout) {
  // No piece "gone" was added. The vector still holds the dialogs, so the test looks for a missing
  // parent, not for a dead node.
  for (auto& dialog : std::vector<Ref<Node>>{make<WInstallEquiptment>("h", 0, "gone", "B-017", Call<void()>{}),
                                             make<KUninstallEquipment>("h", 0, "gone", Call<void()>{})}) {
    put(rig.scene(), dialog);
    rig.settle();
    tap("OK");
    EXPECT_FALSE(dialog->parent());
  }
}
