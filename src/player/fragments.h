#pragma once
// The fragments of heroes that the player owns.
#include "data/fragments.h"
#include "network/fields.h"

// So many pieces of one kind.
class KFragmentInfoModel : public eng::Object {
public:
  KFragmentInfoModel(eng::Ref<KFragmentInfo> info, int count) : FragmentNum_(count), FragmentInfo_(std::move(info)) {}
  int getFragmentSerialNum() const { return FragmentInfo_->getFragmentSerialNum(); }
  PROP(int, FragmentNum)
  PROP(eng::Ref<KFragmentInfo>, FragmentInfo)
};

class KFragmentSystem : public eng::Object {
public:
  SINGLETON(KFragmentSystem)
  bool init() override;

  void requestInitData(); // the player's fragments
  const std::vector<eng::Ref<KFragmentInfoModel>>& getFragmentInfoModelList() const { return owned_; }
  void updataFragmentFromList(int serial, int count); // what the player has of it now
  // Never none: no pieces of a kind that the player does not have.
  eng::Ref<KFragmentInfoModel> getFragmentInfoModelByFragmentSerialNum(int serial) const;
  ZCompoundFragmentInfo* getCompoundFragmentInfoByCardSerialNum(int hero) const; // none for heroes that come whole

  void protocolCallback130(bool failed, const Fields& answer);

private:
  eng::Ref<KFragmentInfoList> fragments_;
  eng::Ref<ZCompoundFragmentInfoList> recipes_;
  std::vector<eng::Ref<KFragmentInfoModel>> owned_;
};
