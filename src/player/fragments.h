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

struct SoulsGained {
  int result = 0, rare = 0;
};

enum FragmentShop { SoulShop, DiamondShop }; // where fragments are exchanged for hero souls, or for diamonds

// Codes are the server's results; offers and exchanges are what follows them, as the requests below tell.
class KFragmentSystemNotification {
public:
  virtual ~KFragmentSystemNotification() = default;
  virtual void fragmentListNotification(int /*code*/) {}
  virtual void refreshfragmentListNotification(int /*removed*/) {}          // unasked; 1: nothing of a kind is left
  virtual void fragmentCompoundNotification(int /*code*/, int /*level*/) {} // a hero was made of fragments
  virtual void exchangeListNotification(int /*code*/, const Fields& /*offers*/) {}
  virtual void fragmentExchangeNotification(int /*code*/, const Fields& /*exchange*/) {}
  virtual void refreshExchangeListNotification(int /*code*/, const Fields& /*offers*/) {}
};

class KFragmentSystem : public eng::Object, public Notifier<KFragmentSystemNotification> {
public:
  SINGLETON(KFragmentSystem)
  bool init() override;

  void requestInitData();                      // the player's fragments
  bool getIsInited() const { return inited_; } // whether the server has told them
  const std::vector<eng::Ref<KFragmentInfoModel>>& getFragmentInfoModelList() const { return owned_; }
  void updataFragmentFromList(int serial, int count); // what the player has of it now
  // Never none: no pieces of a kind that the player does not have.
  eng::Ref<KFragmentInfoModel> getFragmentInfoModelByFragmentSerialNum(int serial) const;
  int countOf(int serial) const { return getFragmentInfoModelByFragmentSerialNum(serial)->getFragmentNum(); }
  ZCompoundFragmentInfo* getCompoundFragmentInfoByCardSerialNum(int hero) const; // none for heroes that come whole

  void protocol_131_compound(int hero); // uses up what his recipe says
  // Offers of a shop: the shop, whether one is free, seconds until others come, and pairs of a fragment and its price.
  void protocol_132_requestExchangeList(int shop);
  // An exchange: the shop, what was paid, the next price, the fragment, and whether it was paid for.
  void protocol_133_exchange(int shop, int fragment, bool paid);
  void protocol_136_refreshExchangeList(int shop); // other offers, for a fee: the shop, and the same pairs
  void protocol_134_cardFusion(const Fields& cards, Answer<SoulsGained> told = {});
  void protocol_135_cardStrength(const Fields& heroAndMaterial, Answer<> told = {}); // "0" for no material
  void protocol_137_fragmentFusion(const Fields& kindsAndNumbers, Answer<SoulsGained> told = {});

  void protocolCallback130(bool failed, const Fields& answer);
  void protocolCallback131(bool failed, const Fields& answer);
  void protocolCallback132(bool failed, const Fields& answer);
  void protocolCallback133(bool failed, const Fields& answer);
  SoulsGained protocolCallback134(bool failed, const Fields& answer);
  int protocolCallback135(bool failed, const Fields& answer);
  void protocolCallback136(bool failed, const Fields& answer);
  SoulsGained protocolCallback137(bool failed, const Fields& answer);

private:
  eng::Ref<KFragmentInfoList> fragments_;
  eng::Ref<ZCompoundFragmentInfoList> recipes_;
  std::vector<eng::Ref<KFragmentInfoModel>> owned_;
  int made_ = 0; // the hero that the server was last asked for
  bool inited_ = false;
};
