#include "player/lost_answers.h"

#include "player/card_requests.h"
#include "player/equipment_requests.h"

TEST_P(LostAnswers, OfThePlayersSystems) {
  ASSERT_TRUE(upToDate());
  server->control("set energy 3; 20");
  showsWhatIsTrue({
      {"energy is bought", [] { KVigorSystem::shareKVigorSystem()->buyEnergy(); }},
      {"room for heroes", [] { KCardConnectionServer::shareKCardConnectionServer()->protocol_62_cardPackExtend(); }},
      {"room in the bag",
       [] { KEquipConnectionServer::shareKEquipConnectionServer()->protocol_63_equipPackExtend({}); }},
      {"a pet is bought", [] { KCardConnectionServer::shareKCardConnectionServer()->protocol_195_buyPet("3002322"); }},
      {"a piece is melted",
       [] { KEquipConnectionServer::shareKEquipConnectionServer()->protocol_41_equipFusion({"equip-9"}, {}); }},
      {"a talent grows", [] { WTalentSystem::shareSystem()->requestTalentLevelup(101); }},
  });
}
