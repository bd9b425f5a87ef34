#pragma once
// The fragments of heroes that the player owns.
#include "data/fragments.h"
#include "network/fields.h"
#include "support/notifier.h"

// So many pieces of one kind.
class KFragmentInfoModel : public eng::Object {
public:
  KFragmentInfoModel(eng::Ref<KFragmentInfo> info, int count) : FragmentNum_(count), FragmentInfo_(std::move(info)) {}
  int getFragmentSerialNum() const { return FragmentInfo_->getFragmentSerialNum(); }
  PROP(int, FragmentNum)
  PROP(eng::Ref<KFragmentInfo>, FragmentInfo)
};

// Codes are the server's results.
class KFragmentSystemNotification {
public:
  virtual ~KFragmentSystemNotification() = default;
  virtual void fragmentListNotification(int /*code*/) {}
  virtual void refreshfragmentListNotification(int /*removed*/) {}            // unasked; 1: nothing of a kind is left
  virtual void cardFusionNotification(int /*code*/, int /*rareSouls*/) {}     // heroes, and below fragments, became
  virtual void fragmentFusionNotification(int /*code*/, int /*rareSouls*/) {} // souls; -99 without an answer
  virtual void fragmentCompoundNotification(int /*code*/, int /*level*/) {}   // a hero was made of fragments
  virtual void cardStrengthNotification(int /*code*/) {}                      // a breakthrough; -1 without an answer
};

class KFragmentSystem : public eng::Object, public Notifier<KFragmentSystemNotification> {
public:
  SINGLETON(KFragmentSystem)
  bool init() override;

  void requestInitData(); // the player's fragments
  const std::vector<eng::Ref<KFragmentInfoModel>>& getFragmentInfoModelList() const { return owned_; }
  void updataFragmentFromList(int serial, int count); // what the player has of it now
  // Never none: no pieces of a kind that the player does not have.
  eng::Ref<KFragmentInfoModel> getFragmentInfoModelByFragmentSerialNum(int serial) const;
  ZCompoundFragmentInfo* getCompoundFragmentInfoByCardSerialNum(int hero) const; // none for heroes that come whole

  void protocol_131_compound(int hero); // uses up what his recipe says
  void protocol_134_cardFusion(const Fields& cards);
  void protocol_135_cardStrength(const Fields& heroAndMaterial); // "0" for no material
  void protocol_137_fragmentFusion(const Fields& kindsAndNumbers);

  void protocolCallback130(bool failed, const Fields& answer);
  void protocolCallback131(bool failed, const Fields& answer);
  void protocolCallback134(bool failed, const Fields& answer);
  void protocolCallback135(bool failed, const Fields& answer);
  void protocolCallback137(bool failed, const Fields& answer);

private:
  eng::Ref<KFragmentInfoList> fragments_;
  eng::Ref<ZCompoundFragmentInfoList> recipes_;
  std::vector<eng::Ref<KFragmentInfoModel>> owned_;
  int made_ = 0; // the hero that the server is asked for
};
