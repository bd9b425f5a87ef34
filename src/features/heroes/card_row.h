#pragma once
#include "heroes/hero_choice.h"
#include "heroes/hero_row.h"

class NumberSlot;

// One of the player's heroes, with what counts for the choice.
class LHeroTableCell : public HeroRow {
public:
  LHeroTableCell(eng::Ref<KCardInfoModel> card, const HeroChoice& about);
  void show(); // the card as it is now
  // Says on a row that takes no taps what the player lacks: a picture, none for nothing.
  void setLack(std::string_view picture);

private:
  void setPitchOnEffect() override;
  void setNoPitchOnEffect() override;
  void setNoClickEffect() override { addVeil(veil_, true); }
  void setClickEffect() override { addVeil(veil_, false); }

  NumberSlot* addWorth(std::string_view mark, int worth);
  void addReady(std::string_view words);
  void addMark(std::string_view picture, float scale = 1);
  void addEquipAddValue();

  const HeroChoice& about_; // of the list
  eng::Node* marks_;        // hidden while he is chosen
  eng::Weak<eng::Sprite> veil_, chosen_, lock_;
};

// Another row: which skills he is lent.
eng::Ref<LTableViewCell> linkedSkillsRow(const KCardInfoModel& card);
