/*
 * Runs deeds whose answers get lost and compares what the game then shows with what a fresh login
 * is told. showsWhatIsTrue() takes a picture of everything as text with belongings(), does the
 * deeds, waits with rests() and takes another. At the end it clears the systems, logs in again and
 * expects the same text. Since lists are written in the order in which they are held, a different
 * order after the login counts as a difference too.
 */
#pragma once
// For all that costs or gives something: its answer is lost, with the line or on an open one, and then the game has to
// show what a new login tells.
//
//   TEST_P(LostAnswers, OfTheForge) {
//     showsWhatIsTrue({{"a piece is melted", [] { requests()->protocol_41_equipFusion({"sword-1"}); }}});
//   }
//
// What lies in no system of src/player is told by a second argument, such as [] { return guild()->getGuildLevel(); }.
#include "player/card_system.h"
#include "player/coins.h"
#include "player/combinations.h"
#include "player/equipment_system.h"
#include "player/fragments.h"
#include "player/levels.h"
#include "player/play.h"
#include "player/prepaid.h"
#include "player/talents.h"
#include "player/teams.h"
#include "player/user.h"
#include "player/vigor.h"

struct Deed {
  const char* name;
  std::function<void()> does;
};

enum class Lost { WithTheLine, OnAnOpenLine };

struct LostAnswers : Play, testing::WithParamInterface<Lost> {
  using Play::Play;

  void showsWhatIsTrue(
      const std::vector<Deed>& deeds, const std::function<std::string()>& also = [] { return ""; }) {
    // Requests still on their way would be counted by the server's "after" commands and move the
    // loss to the wrong answer.
    ASSERT_TRUE(rests());
    std::string before = belongings() + also();
    if (GetParam() == Lost::OnAnOpenLine) { // all at once, as this takes the time that the game waits
      server->control("silent on");
      // Six deeds, for example, give "after 7", so the server stays silent until the login has
      // come as well.
      server->control(eng::fmt("after %d silent off", int(deeds.size()) + 1)); // with the login that follows
      for (auto& deed : deeds) deed.does();
    }
    for (auto& deed : deeds) {
      if (GetParam() == Lost::WithTheLine) {
        // Has to come right before the deed, so that the one answer lost is this deed's.
        server->control("after 1 drop");
        deed.does();
      }
      EXPECT_TRUE(rests()) << deed.name;
      const std::string now = belongings() + also();
      // On an open line the deeds were all done before the first wait, so the later rounds find
      // nothing new and the check for a change cannot hold there. With a dropped line each deed
      // has to change something, or the test would prove nothing.
      EXPECT_TRUE(GetParam() == Lost::OnAnOpenLine || now != before) << deed.name << ": this does nothing";
      before = now;
    }
    // Clears what the game holds, so the second picture can come only from the server. The network
    // manager goes as well, and logIn() fetches it anew.
    YNetManager::cleanAllSystem();
    logIn();
    ASSERT_TRUE(rests());
    // Here before is the picture after the last deed, not the one from the start.
    EXPECT_EQ(before, belongings() + also());
  }

  // Also with what answers ask for in their turn.
  bool rests() {
    bool all = true;
    // An answer may cause a request whose answer causes another, so three rounds are waited. A
    // failed round does not end the loop, but makes the result false.
    for (int deep = 0; deep < 3; deep++) all &= upToDate() && soon([this] { return !net->awaits(); });
    return all;
  }

  // All that the systems of src/player hold, a line each.
  static std::string belongings() {
    std::string all;
    // Numbers and strings alike become text through Fields::Field, so a new line needs only a name
    // and its values.
    const auto tell = [&](const char* name, const auto&... values) {
      all += name;
      ((all += " " + eng::fmt("%s", Fields::Field(values).text)), ...);
      all += "\n";
    };
    // Takes what the system itself would save, so its saved fields need not be listed here.
    const auto tellSaved = [&](const char* name, const YGameDataModel& model) {
      auto saved = eng::make<eng::List>();
      model.encodeWithArray(*saved);
      all += name;
      for (int i = 0; i < saved->count(); i++) (all += " ") += saved->text(i);
      all += "\n";
    };
    auto* user = KUserInformationModel::shareKUserInformationModel();
    tell("level", KExpLevelSystem::shareKExpLevelSystem()->getLevel());
    tell("coins", KCoinSystem::shareKCoinSystem()->getCoin());
    tell("diamonds", KPrepaidSystem::shareKPrepaidSystem()->getPrepaid());
    auto* vigour = KVigorSystem::shareKVigorSystem();
    tell("vigour", vigour->getVigor(), vigour->getBuyVigorCount());
    tell("energy", vigour->getEnergy(), vigour->getBuyEnergyCount());
    tell("souls", user->getCardCore(), user->getCardCoreSingularity());
    tell("smelt points", user->getFusionPoints(), user->getFusionRarePoints());
    tell("honour", user->getMarking());
    tell("horns, tears, fruit, scrolls", user->getHornToHaveNumber(), user->getGoddessTear(), user->getBurningFruit(),
         user->getBurningVolume());
    auto* cards = KCardSystem::shareKCardSystem();
    tellSaved("heroes", *cards);
    tell("room for heroes", cards->getCardPackLimit());
    for (auto& pet : cards->getPetInfoModelList()) tell("pet", pet->getCardId());
    auto* bag = KEquipSystem::shareKEquipSystem();
    tellSaved("equipment", *bag);
    for (auto& piece : bag->getEquipInfoModelList())
      tell("piece", piece->getEquipId(), piece->getStrengthenLevel(), Fields(piece->getArrExtAttribute()).joined(0),
           Fields(piece->getArrExtAttValue()).joined(0), Fields(piece->getArrExtAttIsAct()).joined(0));
    tell("room in the bag", bag->getEquipPackLimit());
    for (auto& prop : bag->getRewardItemInfoModelList()) tell("prop", prop->getRewardItemId());
    auto* talents = WTalentSystem::shareSystem();
    for (auto* talent : talents->getTalentArrayByTalentKind(WTalentSystem::PowerTalents))
      tell("talent", talent->getTalentID(), talents->getCurLevel(talent->getTalentID()));
    auto* combinations = MCardsCombSystem::shareMCardsCombSystem();
    for (auto* row : combinations->getAllCardCombs())
      tell("combination", row->getMCardsCombInfoID(), combinations->getCardsCombLevel(row->getMCardsCombInfoID()));
    for (auto& fragment : KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelList())
      tell("fragments", fragment->getFragmentSerialNum(), fragment->getFragmentNum());
    return all;
  }
};

// As this stands in the header, a file that includes it gets both runs of its tests without more
// ado.
INSTANTIATE_TEST_SUITE_P(Ways, LostAnswers, testing::Values(Lost::WithTheLine, Lost::OnAnOpenLine),
                         [](auto& way) { return way.param == Lost::WithTheLine ? "WithTheLine" : "OnAnOpenLine"; });
