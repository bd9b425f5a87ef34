#pragma once
// One hero in detail, over whatever shows him:
//
//   overlayScreen(screen("GCardInforUI", serial)); // any hero; so do playerHooks.cardDetail and rewards
//   overlayScreen(screen("GCardInforUI", list({card, kShowStyleOwnView})));
//   overlayScreen(make<GCardInforUI>({.card = card, .style = kShowStyleOtherPlayer, .isFriend = true}));
#include "navigation/detail_page.h"
#include "navigation/screens.h"
#include "player/follow.h"

class HeroEquipment;
class SkillLinks;

enum tShowStyle {
  kShowStyleLottery, // just drawn: without lower half and cross, closed by whoever shows him
  kShowStyleOwnCard,
  kShowStylePreview, // a hero as such, with his story
  kShowStyleOwnSelect,
  kShowStyleGrowth,
  kShowStyleOtherPlayer,
  kShowStyleSkillLink, // begins with the skills that he is lent
  kShowStyleOwnView,
  kShowStyleLadderOpponent,
};

struct HeroDetail {
  eng::Ref<KCardInfoModel> card;
  tShowStyle style = kShowStyleOwnView;
  bool isCombination = false;  // values in one number with those of his equipment
  bool isFriend = false;       // his equipment is asked for piece by piece,
  bool isRebot = false;        // unless the game's server plays him
  bool askBeforeVideo = false; // the story has a button for his film
};

class GCardInforUI : public DetailPage {
public:
  explicit GCardInforUI(HeroDetail about);

protected:
  eng::Ref<KCardInfoModel> card() const { return card_; }

private:
  struct Style;
  const Style& style() const;
  void leaveOutBonuses();
  void addButtons();
  void addLowerHalf();
  void addTabs();
  void showTab(int tab);
  void leave() override;
  void show(); // the card as it is now
  void showSkills();

  const HeroDetail about_;
  Followed<KCardInfoModel> card_{this, &GCardInforUI::show, [this] { closeScreen(this); }};
  eng::Node* hero_;
  enum Tab { Equipment, Links, Combinations };
  std::array<eng::Node*, 3> tabs_{}; // what they show
  HeroEquipment* equipment_ = nullptr;
  SkillLinks* links_ = nullptr;
};
