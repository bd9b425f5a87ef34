#include "player/fragments.h"

#include "network/manager.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Fragments, KFragmentSystem::cleanKFragmentSystem);
static const systems::Hook load(systems::Load::Fragments,
                                [] { KFragmentSystem::shareKFragmentSystem()->requestInitData(); });

bool KFragmentSystem::init() {
  fragments_ = eng::make<KFragmentInfoList>();
  recipes_ = eng::make<ZCompoundFragmentInfoList>();
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{130, &KFragmentSystem::protocolCallback130}});
  return true;
}

void KFragmentSystem::requestInitData() { YNetManager::shareYNetManager()->sendDataAndTestTimeout(130); }

void KFragmentSystem::protocolCallback130(bool failed, const Fields& answer) {
  if (answer.result(failed) != 0) return;
  owned_.clear();
  for (auto& fields : answer.groups(1, 2))
    owned_.push_back(
        eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(fields.num(0)), fields.num(1)));
}

void KFragmentSystem::updataFragmentFromList(int serial, int count) {
  auto found = std::ranges::find(owned_, serial, [](auto& owned) { return owned->getFragmentSerialNum(); });
  if (count > 0 && found != owned_.end()) (*found)->setFragmentNum(count);
  else if (count > 0)
    owned_.push_back(eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(serial), count));
  else if (found != owned_.end()) owned_.erase(found);
}

eng::Ref<KFragmentInfoModel> KFragmentSystem::getFragmentInfoModelByFragmentSerialNum(int serial) const {
  auto found = std::ranges::find(owned_, serial, [](auto& owned) { return owned->getFragmentSerialNum(); });
  if (found != owned_.end()) return *found;
  return eng::make<KFragmentInfoModel>(fragments_->getFragmentInfoByFragmentSerialNum(serial), 0);
}

ZCompoundFragmentInfo* KFragmentSystem::getCompoundFragmentInfoByCardSerialNum(int hero) const {
  return recipes_->getCompoundFragmentInfoByHeroId(hero);
}
