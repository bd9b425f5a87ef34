/*
 * Shows hero details, combinations, a drawn hero and a skill, with texts long enough to strain the
 * layout. hero() raises the shared player level and makes a card from an altered copy of a table
 * row. The pages add their nodes to the scene directly, without a tab bar controller.
 */
#include "heroes/combination_page.h"
#include "heroes/drawn_hero.h"
#include "heroes/skill_info.h"
#include "page.h"
#include "player/card_system.h"
#include "player/levels.h"
#include "player/user.h"

using namespace eng;

namespace {

// A hero with the longest texts that tables may bring, at his highest level.
Ref<KCardInfoModel> hero(const char* name, const char* story) {
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(99);
  KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().clear();
  // Copied before its texts are changed, since the row in the card system is used by other pages
  // too.
  auto row = make<KCardInfo>(*KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(1028125));
  row->setCardName(name);
  row->setCardDetail(story);
  row->setVideoName("ตำนานแห่งแดนเหนือ");
  row->setVideoContent("北方的英雄在古老的森林中守護著最後的寶藏,直到黎明來臨。");
  auto card = make<KCardInfoModel>("nobody", row);
  card->setCardTotalExp(90000000);
  card->setCardStrengthLev(9);
  return card;
}

Page story("heroes 5 story", [](Scene* scene) {
  keepSheets();
  std::string words;
  // Twelve times the same sentence, so that the story is long and has many places to break a line.
  for (int i = 0; i < 12; i++) words += "ผู้พิทักษ์แห่งป่าโบราณไม่เคยพลาดเป้า ";
  scene->add(make<GCardInforUI>(HeroDetail{
      .card = hero("杜林·長弓·北方守護者", words.c_str()), .style = kShowStylePreview, .askBeforeVideo = true}));
});

Page combinations("heroes 6 combinations", [](Scene* scene) {
  keepSheets();
  // Kept in a variable because two nodes are made from the same hero: the detail screen, and the
  // combinations added after it and so above it.
  const auto card = hero("ผู้พิทักษ์แห่งป่าโบราณ", "");
  scene->add(make<GCardInforUI>(HeroDetail{.card = card, .style = kShowStyleLottery}));
  scene->add(make<CardCombforCardInfo>(*card));
});

Page drawn("heroes 7 drawn", [](Scene* scene) {
  keepSheets();
  // The button to draw again needs a function; this one does nothing.
  scene->add(make<DrawnHeroPage>(hero("Durin Longshot", ""), DrawnHero{.again = [] {}, .luck = 12, .luckCrit = 1}));
});

Page skill("heroes 8 skill", [](Scene* scene) {
  keepSheets();
  scene->add(make<GTechInfor>(100041));
});

} // namespace
