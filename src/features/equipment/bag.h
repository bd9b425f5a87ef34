#pragma once
// The bag: equipment, materials and props to look through and to sell, or to choose some for the screen that opens it.
//
//   pushScreen(make<KEquipPack>(EquipChoice{.kind = EquipChoice::Fuse, .chosen = {this, &KEquipFusion::take}}));
//
// As a row of the table of screens it takes nothing, "sell", or a list of a hero
// and a free place of his, from 0.
#include "equipment/equip_choice.h"
#include "navigation/framed_screen.h"
#include "player/equipment_requests.h"
#include "ui/quantity_selector.h"

class EquipCell;
class KScrollBoard;
class LMenu;
class TNumberIcon;
class WHeaderCardRecommd;

class KEquipPack : public FramedScreen,
                   public KEquipSystemNotification,
                   public KEquipConnectionServerNotification,
                   public LSelectDelegate {
public:
  explicit KEquipPack(EquipChoice about = {});
  void onEnter() override;
  void onExit() override;

private:
  void addBoard();
  void addButtons();
  eng::Ref<eng::Node> equipCell(int tab, int index);
  eng::Ref<eng::Node> propBox(int index);

  void readLists();
  void refresh();    // lists and board, once for all that a frame brings
  void showChoice(); // on the cells, and what it is worth
  void showCounts();

  void tapCell(const eng::Ref<KEquipInfoModel>& equip);
  void openDetail(const eng::Ref<KEquipInfoModel>& equip, eng::Vec from);
  const char* refusal(const KEquipInfoModel& equip) const;
  bool isChosen(const KEquipInfoModel& equip) const;
  void choose(const std::vector<std::string>& ids); // in place of what was chosen
  void relustNumber(int number) override;           // of a pile
  int worth() const;
  int mostForGuild() const; // in coins

  void confirm();
  void dress();
  void finish(EquipList chosen); // hands the choice over

  void equipListRefreshNotification(int kind) override;
  void equipListNotification(int) override { refresh(); }
  void equipPackExtendNotification(int) override { showCounts(); }
  void rewardItemListNotification(int result) override;
  void canSynthesizedNotification() override;
  void timeOutRewardItemInfoNotification(int count) override;

  const EquipChoice about_;
  std::vector<EquipList> tabs_;
  PropList props_; // under the last tab of those who look through the bag
  EquipList chosen_;
  std::vector<std::string> pile_; // whose number is asked
  KScrollBoard* board_;
  eng::Label *first_, *second_, *page_; // small lines below the board
  eng::Weak<TNumberIcon> expiring_;
  eng::Weak<WHeaderCardRecommd> hero_;
};
