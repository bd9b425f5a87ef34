#include "player/skill_requests.h"

#include "data/skills.h"
#include "network/manager.h"
#include "support/systems.h"

static const systems::Hook clean(systems::Clean::SkillRequests, KSkillConnectionServer::cleanKSkillConnectionServer);
static const systems::Hook load(systems::Load::Skills, [] {
  KSkillConnectionServer::shareKSkillConnectionServer()->protocol_248_skillLinkList();
});

bool KSkillConnectionServer::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{248, &KSkillConnectionServer::protocolCallback248}});
  return true;
}

void KSkillConnectionServer::protocol_248_skillLinkList() {
  auto* net = YNetManager::peekYNetManager();
  if (net && net->isConnected()) net->sendDataAndTestTimeout(248);
}

void KSkillConnectionServer::protocolCallback248(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    auto& links = KSkillSystem::shareKSkillSystem()->getSkillLinkArr();
    links.clear();
    for (auto& fields : answer.groups(1, 9)) {
      auto& card = links.emplace_back(eng::make<KCardSkillLinkInfo>());
      card->setCardId(fields.text(0));
      for (int place = 0; place < 4; place++)
        card->setCardSkillLink(fields.text(1 + 2 * place), fields.text(2 + 2 * place), place);
    }
  }
  listeners_.tell(&KSkillConnectionServerNotification::skillLinkListNotification, result);
}
