#include "player/equipment_requests.h"

#include "network/manager.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "support/systems.h"

static const systems::Hook clean(systems::Clean::EquipmentRequests,
                                 KEquipConnectionServer::cleanKEquipConnectionServer);

static constexpr int longLists = 15000; // milliseconds

bool KEquipConnectionServer::init() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(
      this, {{12, &KEquipConnectionServer::protocolCallback12}, {227, &KEquipConnectionServer::protocolCallback227}});
  return true;
}

void KEquipConnectionServer::protocol_12_equipList() {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(12, {}, longLists);
}
void KEquipConnectionServer::protocol_227_rewardItemList() {
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(227, {}, longLists);
}

void KEquipConnectionServer::protocolCallback12(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  auto* bag = KEquipSystem::shareKEquipSystem();
  bag->setIsRequesting(false);
  if (result == 0) {
    bag->setEquipPackLimit(answer.num(1));
    bag->addArrayToList(answer, 2);
  }
  listeners_.tell(&KEquipConnectionServerNotification::equipListNotification, result);
}

void KEquipConnectionServer::protocolCallback227(bool failed, const Fields& answer) {
  const int result = answer.result(failed);
  if (result == 0) {
    auto* bag = KEquipSystem::shareKEquipSystem();
    PropList props;
    for (auto& fields : answer.groups(1, 3)) {
      auto* row = bag->getRewardItemList()->getRewardItemInfoBySerialNum(fields.num(1));
      if (!row) continue;
      const int64_t end = fields.num64(2);
      auto prop = eng::make<KRewardItemInfoModel>();
      prop->setRewardItemId(fields.text(0));
      prop->setRewardItemInfo(row);
      prop->setRewardItemDeadLine(end < 1 ? -1
                                          : int(KUserInformationModel::shareKUserInformationModel()->toDevice(end)));
      props.push_back(std::move(prop));
    }
    bag->setRewardItemInfoModelList(std::move(props));
    bag->analyzeRewardItemInfoTimeOut();
  }
  listeners_.tell(&KEquipConnectionServerNotification::rewardItemListNotification, result);
}
