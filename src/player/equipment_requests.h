#pragma once
// What is said to the server and heard from it about the player's equipment and props.
#include "network/fields.h"
#include "player/equipment.h"
#include "support/notifier.h"
#include "support/single.h"

enum eCritType { NormalStroke = 1, LuckyStroke, PerfectStroke };
enum EquipOperation { TakeOff, PutOn, TakeAllOff };

// What the server has answered to who asked. A result is the server's own, 0 for success, or -99 without an answer;
// after a refusal all else is empty.
struct EquipStrengthened {
  int result = 0;
  std::string equipId{};
  int oldLevel = 0, newLevel = 0, smeltCost = 0, coinCost = 0;
  eCritType outcome = NormalStroke;
  TEquipStrenAttInfo gains;
  std::vector<std::string> extraAttributes;
};
struct EquipMelted {
  int result = 0, smelt = 0, rareSmelt = 0;
};
struct EquipRerolled {
  int result = 0;
  std::string equipId{};
  int place = 0, attribute = 0;
  bool rerolled = false; // or only unlocked
  std::vector<std::string> types{};
};
struct EquipTrained {
  int result = 0;
  std::string equipId{};
  int gain = 0, value = 0;
};
struct EquipDisassembled {
  int result = 0;
  Fields got{}; // pairs of a serial and a number
};
struct PropUsed {
  int result = 0;
  std::string propId{}, value{};
};

// Told whoever asked.
class KEquipConnectionServerNotification {
public:
  virtual ~KEquipConnectionServerNotification() = default;
  // Unasked: 0 pieces went, 1 came, 2 changed their wearer, 3 and 4 changed; 5 fragments; 6 props came, 7 went.
  virtual void equipListRefreshNotification(int /*kind*/) {}
  virtual void equipListNotification(int /*result*/) {}
  virtual void rewardItemListNotification(int /*result*/) {}
  virtual void equipPackExtendNotification(int /*result*/) {}
};

class KEquipConnectionServer : public eng::Object, public Notifier<KEquipConnectionServerNotification> {
public:
  SINGLETON(KEquipConnectionServer)
  bool init() override;

  using Ids = std::vector<std::string>;
  struct Placed {
    int slot; // 0 to 5
    std::string equipId;
  };
  void protocol_12_equipList();
  void protocol_32_equipSynthesize(int serial, const Ids& materials, Answer<> told);
  // False when nothing is sent, as a piece is not in the bag. To take all off, the slot is 0 and the id "0".
  bool protocol_36_equipInstallOrUninstall(const std::string& card, int slot, const std::string& equip, int operation,
                                           Answer<> told);
  bool protocol_36_equipInstallOrUninstallMore(const std::string& card, int operation,
                                               const std::vector<Placed>& pieces, Answer<> told);
  void protocol_39_equipSale(const Ids& equips, Answer<> told);
  void protocol_40_equipFix(const std::string& equip, const Ids& materials, Answer<> told);
  void protocol_41_equipFusion(const Ids& equips, Answer<EquipMelted> told);
  void protocol_42_equipStrengthen(const std::string& equip, int kind, int level, Answer<EquipStrengthened> told);
  void protocol_63_equipPackExtend(Answer<> told);
  void protocol_90_baptize(const std::string& equip, int attribute, Answer<EquipRerolled> told);
  void protocol_93_purge(const std::string& equip, Answer<> told);
  void protocol_94_disassembly(const std::string& equip, Answer<EquipDisassembled> told);
  void protocol_227_rewardItemList();
  void protocol_228_useRewardItem(const std::string& prop, Answer<PropUsed> told);
  void protocol_230_freeBaptize(Answer<> told); // how many rerolls are free, below 0 when that is unknown
  void protocol_236_baptizeConfrim(const std::string& equip, int attribute, int choice, Answer<EquipTrained> told);
  // None after a refusal.
  void protocol_367_friendEquip(const std::string& card, const std::string& slot,
                                Answer<eng::Ref<KEquipInfoModel>> told);

  void protocolCallback8(bool failed, const Fields& answer);
  int protocolCallback12(bool failed, const Fields& answer);
  int protocolCallback32(bool failed, const Fields& answer);
  int protocolCallback36(bool failed, const Fields& answer);
  int protocolCallback39(bool failed, const Fields& answer);
  int protocolCallback40(bool failed, const Fields& answer);
  EquipMelted protocolCallback41(bool failed, const Fields& answer);
  EquipStrengthened protocolCallback42(bool failed, const Fields& answer);
  int protocolCallback63(bool failed, const Fields& answer);
  EquipRerolled protocolCallback90(bool failed, const Fields& answer);
  int protocolCallback93(bool failed, const Fields& answer);
  EquipDisassembled protocolCallback94(bool failed, const Fields& answer);
  int protocolCallback227(bool failed, const Fields& answer);
  PropUsed protocolCallback228(bool failed, const Fields& answer);
  int protocolCallback230(bool failed, const Fields& answer);
  EquipTrained protocolCallback236(bool failed, const Fields& answer);
  eng::Ref<KEquipInfoModel> protocolCallback367(bool failed, const Fields& answer);
};
