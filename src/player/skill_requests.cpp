/*
 * Sends requests about skills and the links between cards, and turns the answers into changes of
 * the shared systems. Each request names its callback, which reduces the answer to a result,
 * applies it only when that is 0, then tells the listeners and returns what the asker is told. The
 * links themselves are kept in KSkillSystem: 248 replaces the whole list, 249 only the cards that
 * its answer names.
 */
#include "player/skill_requests.h"

#include "network/manager.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "support/systems.h"

#include <algorithm>

using Told = KSkillConnectionServerNotification;

static const systems::Hook clean(systems::Clean::SkillRequests, KSkillConnectionServer::cleanKSkillConnectionServer);
static const systems::Hook load(systems::Load::Skills, [] {
  KSkillConnectionServer::shareKSkillConnectionServer()->protocol_248_skillLinkList();
});

bool KSkillConnectionServer::init() { return true; }

static auto* net() { return YNetManager::shareYNetManager(); }

void KSkillConnectionServer::protocol_34_skillLevelUp(const std::string& card, int slot, Answer<SkillTaught> told) {
  net()->ask(34, {card, slot}, this, &KSkillConnectionServer::protocolCallback34, told);
}
void KSkillConnectionServer::protocol_248_skillLinkList() {
  // Without a connection nothing is sent and no listener hears of it.
  if (net()->isConnected()) net()->ask(248, {}, this, &KSkillConnectionServer::protocolCallback248);
}
void KSkillConnectionServer::protocol_249_openSkillLink(const Fields& links, Answer<> told) {
  net()->ask(249, links, this, &KSkillConnectionServer::protocolCallback249, told);
}
void KSkillConnectionServer::protocol_358_skillLevelDown(const std::string& card, int place, int serial,
                                                         Answer<> told) {
  net()->ask(358, {card, place, serial}, this, &KSkillConnectionServer::protocolCallback358, told);
}

// Gives the card's own id, then a lender and a place for each link. With changed = 2, card "7" and
// skill 1, the third pair becomes 7 and 1, and the others are rebuilt from the present links.
Fields KSkillConnectionServer::linkRequest(const KCardSkillLinkInfo& now, int changed, const std::string& card,
                                           int skill) {
  Fields fields{now.getCardId()};
  for (int place = 0; place < int(now.links.size()); place++) {
    const auto& [lenderId, serial] = now.links[place];
    const auto* lender = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(lenderId);
    const auto* lent = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(eng::toInt(serial));
    // A link holds the serial of a skill, but the request wants its place on the lender, so it is
    // searched for there. A lender who is not found, or the serial "0", gives -1.
    const int kept = lender && serial != "0" ? lender->getCardInfo()->getSkillIndexBySkillInfo(lent) : -1;
    fields.add(place == changed ? card : lenderId);
    fields.add(place == changed ? skill : kept);
  }
  return fields;
}

SkillTaught KSkillConnectionServer::protocolCallback34(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  // The price comes with the answer and is taken before the listeners are told.
  if (result == 0) KCoinSystem::shareKCoinSystem()->rectifyCoin(-answer.num64(1));
  const int serial = result == 0 ? answer.num(2) : 0;
  listeners_.tell(&Told::skillLevelUpNotification, result, serial);
  return {result, serial};
}

static std::vector<eng::Ref<KCardSkillLinkInfo>> readLinks(const Fields& answer) {
  std::vector<eng::Ref<KCardSkillLinkInfo>> links;
  // Nine fields for each card: its id, then four pairs of lender and serial. Place 3 reads fields
  // 7 and 8 of the group.
  for (auto& fields : answer.groups(1, 9)) {
    auto& card = links.emplace_back(eng::make<KCardSkillLinkInfo>());
    card->setCardId(fields.text(0));
    for (int place = 0; place < 4; place++)
      card->setCardSkillLink(fields.text(1 + 2 * place), fields.text(2 + 2 * place), place);
  }
  return links;
}

int KSkillConnectionServer::protocolCallback248(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) KSkillSystem::shareKSkillSystem()->getSkillLinkArr() = readLinks(answer);
  listeners_.tell(&Told::skillLinkListNotification, result);
  return result;
}

int KSkillConnectionServer::protocolCallback249(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  auto& links = KSkillSystem::shareKSkillSystem()->getSkillLinkArr();
  if (result == 0)
    for (auto& changed : readLinks(answer)) {
      // A card that is known keeps its position in the list and only its entry is exchanged; a new
      // one goes to the end.
      const auto known = std::ranges::find(links, changed->getCardId(), &KCardSkillLinkInfo::getCardId);
      if (known == links.end()) links.push_back(changed);
      else *known = changed;
    }
  listeners_.tell(&Told::openSkillLinkNotification, result);
  return result;
}

int KSkillConnectionServer::protocolCallback358(bool failed, const Fields& answer) {
  const int result = answer.result(failed, 2);
  const auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(answer.text(1));
  if (result == 0 && card && card->getLinkedState() == KCardInfoModel::LinkedToOther)
    protocol_248_skillLinkList(); // he may have lent it
  // After a failure the id is empty and the place 0, which is a valid place too, so listeners have
  // to look at the result first.
  listeners_.tell(&Told::skillLevelDownNotification, result, result == 0 ? answer.text(1) : "",
                  result == 0 ? answer.num(2) : 0);
  return result;
}
