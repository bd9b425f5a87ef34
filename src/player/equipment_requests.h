#pragma once
// What is said to the server and heard from it about the player's equipment and props.
#include "network/fields.h"
#include "player/equipment.h"
#include "support/notifier.h"
#include "support/single.h"

enum eCritType { NormalStroke = 1, LuckyStroke, PerfectStroke };
enum EquipOperation { TakeOff, PutOn, TakeAllOff };

// What a stroke of the hammer has done. After a refusal, all of it is empty.
struct EquipStrengthened {
  std::string equipId;
  int oldLevel = 0, newLevel = 0, smeltCost = 0, coinCost = 0;
  eCritType outcome = NormalStroke;
  TEquipStrenAttInfo gains;
  std::vector<std::string> extraAttributes;
};

// Results are those of the server, -99 without an answer. The player hears of missing answers from the network itself:
// those marked with * are told only when there was one.
class KEquipConnectionServerNotification {
public:
  using Texts = std::vector<std::string>;
  virtual ~KEquipConnectionServerNotification() = default;
  // Unasked: 0 pieces went, 1 came, 2 changed their wearer, 3 and 4 changed; 5 fragments; 6 props came, 7 went.
  virtual void equipListRefreshNotification(int /*kind*/) {}
  virtual void equipListNotification(int /*result*/) {}
  virtual void equipSynthesizeNotification(int /*result*/) {}
  virtual void equipPackExtendNotification(int /*result*/) {}
  virtual void equipInstallOrUninstallNotification(int /*result*/, int /*operation*/) {}
  virtual void equipSaleNotification(int /*result*/) {}
  virtual void equipFixNotification(int /*result*/) {}
  virtual void equipFusionNotification(int /*result*/, int /*smeltGain*/, int /*rareSmeltGain*/) {}
  virtual void rewardItemListNotification(int /*result*/) {}
  virtual void useRewardItemNotification(int /*result*/, const std::string& /*propId*/, const std::string& /*value*/) {}
  virtual void equipStrengthenNotification(int /*result*/, const EquipStrengthened&) {} // *
  virtual void equipFreeBaptizeNotification(int /*result*/, int /*freeCount*/, const std::string& /*equipId*/,
                                            int /*a*/, int /*b*/) {} // *
  virtual void equipBaptizeNotification(int /*result*/, const std::string& /*equipId*/, int /*attributeIndex*/,
                                        int /*attributeNumber*/, bool /*baptized*/, const Texts& /*values*/) {} // *
  virtual void equipTrainingNotification(int /*result*/, const std::string& /*equipId*/, int /*a*/, int /*b*/,
                                         int /*c*/) {}                                      // *
  virtual void equipPurgeNotification(int /*result*/) {}                                    // *
  virtual void equipDisassemblyNotification(int /*result*/, const Fields& /*got*/) {}       // *
  virtual void friendEquipNotification(int /*result*/, const KEquipInfoModel* /*equip*/) {} // none after a refusal
};

class KEquipConnectionServer : public eng::Object, public Notifier<KEquipConnectionServerNotification> {
public:
  SINGLETON(KEquipConnectionServer)
  bool init() override;
  void registerProtocol(); // again before each request, so that the answer comes here

  using Ids = std::vector<std::string>;
  struct Placed {
    int slot; // 0 to 5
    std::string equipId;
  };
  void protocol_12_equipList();
  void protocol_32_equipSynthesize(int serial, const Ids& materials);
  // False when nothing is sent, as a piece is not in the bag. To take all off, the slot is 0 and the id "0".
  bool protocol_36_equipInstallOrUninstall(const std::string& card, int slot, const std::string& equip, int operation);
  bool protocol_36_equipInstallOrUninstallMore(const std::string& card, int operation,
                                               const std::vector<Placed>& pieces);
  void protocol_39_equipSale(const Ids& equips);
  void protocol_40_equipFix(const std::string& equip, const Ids& materials);
  void protocol_41_equipFusion(const Ids& equips);
  void protocol_42_equipStrengthen(const std::string& equip, int kind, int level);
  void protocol_63_equipPackExtend();
  void protocol_90_baptize(const std::string& equip, int attribute);
  void protocol_93_purge(const std::string& equip);
  void protocol_94_disassembly(const std::string& equip);
  void protocol_227_rewardItemList();
  void protocol_228_useRewardItem(const std::string& prop);
  void protocol_230_freeBaptize();
  void protocol_236_baptizeConfrim(const std::string& equip, int attribute, int choice);
  void protocol_367_friendEquip(const std::string& card, const std::string& slot);

  void protocolCallback8(bool failed, const Fields& answer);
  void protocolCallback12(bool failed, const Fields& answer);
  void protocolCallback32(bool failed, const Fields& answer);
  void protocolCallback36(bool failed, const Fields& answer);
  void protocolCallback39(bool failed, const Fields& answer);
  void protocolCallback40(bool failed, const Fields& answer);
  void protocolCallback41(bool failed, const Fields& answer);
  void protocolCallback42(bool failed, const Fields& answer);
  void protocolCallback63(bool failed, const Fields& answer);
  void protocolCallback90(bool failed, const Fields& answer);
  void protocolCallback93(bool failed, const Fields& answer);
  void protocolCallback94(bool failed, const Fields& answer);
  void protocolCallback227(bool failed, const Fields& answer);
  void protocolCallback228(bool failed, const Fields& answer);
  void protocolCallback230(bool failed, const Fields& answer);
  void protocolCallback236(bool failed, const Fields& answer);
  void protocolCallback367(bool failed, const Fields& answer);

private:
  void ask(int command, const Fields& fields = {}, int timeoutMs = -1);
};
