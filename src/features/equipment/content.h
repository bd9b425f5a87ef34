#pragma once
#include "effects/steps.h"
#include "equipment/detail.h"
#include "player/follow.h"
#include "ui/buttons.h"

#include <array>

// A page of the pop-up, as large as the background of 320 x 480 units.
class KEquipContent : public eng::Sprite {
public:
  KEquipContent(KEquipDetail& detail, eng::Ref<KCardInfoModel> hero, eng::Ref<KEquipInfoModel> equip,
                tEquipContentTypeTag type);
  void refresh(); // once for all that a frame brings

private:
  void show(); // the piece as it is now
  // Its head, attributes and buttons.
  void addHead();
  void addStrengthening();
  void addAttributes();
  void showAttributes(); // of the kind that the player has chosen
  void addButtons();
  eng::Node* addButton(const char* caption, float x, void (KEquipContent::*tapped)());
  void addGate(const char* caption, float x, const char* key, void (KEquipContent::*tapped)());
  void addPrice(eng::Vec at, int price);

  // Below them, one of three tabs.
  enum Tab { Information, Materials, Uses };
  void addTabs();
  void showTab(int tab);
  eng::Ref<eng::Node> information() const;
  eng::Ref<eng::Node> materials();
  eng::Ref<eng::Node> uses();
  eng::Ref<LButton> entry(int serial, std::string_view count, eng::Color color = eng::white);

  // Before a repair, the page looks different.
  void addRepair();
  void addDescription(const std::string& words, const char* caption, float y);
  struct {
    int serial = 0;
    std::string description;
  } broken_; // as the piece was, also when it has been repaired

  void install();
  void chooseHero();
  void installOn(const KCardInfoModel& hero, const std::string& equip);
  void uninstall();
  void synthesize();
  void gotoStrengthen();
  void gotoFix();
  void fix();
  void synthesized();
  void fixed();
  void play(std::vector<EffectStep> steps, const char* message);
  void leave() { detail_.back(); }

  const KEquipInfo& row() const { return *equip_->getEquipInfo(); }
  enum Lack { Nothing, Pieces, Coins };
  Lack lackToMake() const;
  Lack lackToRepair() const;

  KEquipDetail& detail_;                              // it lies there
  Followed<KCardInfoModel> hero_{this, [] {}, [] {}}; // the detail hears of changes
  eng::Ref<KEquipInfoModel> equip_;
  const tEquipContentTypeTag type_;
  eng::Ref<KEquipSynthesizeInfo> recipe_;
  int materialCount_ = 0;
  bool made_ = false;    // and can be put on now
  bool playing_ = false; // an effect, at whose end the page changes
  bool battleAttributes_ = false;
  int tab_ = Information;
  eng::Weak<eng::Node> face_; // everything on the background
  eng::Weak<eng::Node> attributes_;
  std::array<eng::Weak<eng::Node>, 3> pages_;
  std::array<LButton*, 3> tabs_{};
  std::vector<eng::Vec> materialPlaces_; // on this page, and the place of what they become
  eng::Vec productPlace_;
};
