#pragma once
// Boards that hang from the upper edge of the window, over the screen that the player works on, and tell about what he
// handles there. closeScreen(panel) or panel->remove() takes one away.
//
//   overlayScreen(screen("WHeaderDetailInfo", pet));                                // or a piece of equipment
//   overlayScreen(screen("WHeaderDetailInfo", list({hero, petIds, formation})));
#include "engine/draw/sprite.h"
#include "engine/text/label.h"
#include "player/card_system.h"

#include <array>

// As large as the window; the touches that begin on the board stay there.
class WheaderParent : public eng::Layer {
public:
  bool ccTouchBegan(const eng::Touch& touch) override { return board->hit(touch.at); }

protected:
  WheaderParent();
  void glint();
  void addName(std::string_view name, eng::Size size, eng::Vec at);
  // One of the four values in its box, by its place among them.
  eng::Label* addValue(int place, int value, eng::Vec at, float scale);
  eng::Label* addGain(int gain, eng::Vec at); // on a value
  eng::Sprite* const board;
};

// A hero as he stands in a formation: with what its pets add, and the combinations that he belongs to there. Nothing
// below takes touches until the player closes it.
class WHeaderCardDetail : public WheaderParent {
public:
  WHeaderCardDetail(const KCardInfoModel& hero, const std::vector<std::string>& pets,
                    const std::vector<KCardInfoModel*>& formation);
  void setRemainBlood(int blood); // in place of his full blood
  bool ccTouchBegan(const eng::Touch&) override { return true; }

private:
  void addValues(const KCardInfoModel& hero, const std::vector<std::string>& pets);
  void addSkills(const KCardInfoModel& hero);
  void addEquipment(const KCardInfoModel& hero);
  void addCombinations(std::vector<int> combinations);
  eng::Label* blood_ = nullptr;
};

// The hero for whom equipment is chosen, and what the choice would add.
class WHeaderCardRecommd : public WheaderParent {
public:
  explicit WHeaderCardRecommd(eng::Ref<KCardInfoModel> hero);
  void resetInfo(const KCardInfoModel& dressed); // the same hero with what is chosen

private:
  const eng::Ref<KCardInfoModel> hero_;
  std::array<eng::Label*, 4> gains_{};
  eng::Label* free_;
};

// The piece for which a hero is chosen.
class WHeaderEquipRecommd : public WheaderParent {
public:
  explicit WHeaderEquipRecommd(const KEquipInfoModel& piece);
};

class WHeaderPetDetail : public WheaderParent {
public:
  explicit WHeaderPetDetail(const KCardInfoModel& pet);
};
