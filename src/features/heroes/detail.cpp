/*
 * Shows one hero on a page whose make-up depends on a style. The constructor builds the fixed
 * parts and the lower half, then show() draws the card's present state under hero_ and hands the
 * card on to the equipment and link pages, if there are any. A change of equipment or skills leads
 * back to show(), so the page follows the card without being rebuilt. The lower half is empty, a
 * story, or equipment that may share its place with links and combinations behind tabs.
 */
#include "heroes/detail.h"

#include "engine/io/notices.h"
#include "heroes/combination_page.h"
#include "heroes/enlarged_card.h"
#include "heroes/hero_equipment.h"
#include "heroes/hero_story.h"
#include "heroes/hero_values.h"
#include "heroes/skill_info.h"
#include "heroes/skill_links.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/levels.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/mark_row.h"
#include "ui/moving_label.h"
#include "ui/prompt.h"
#include "ui/skill_icon.h"
#include "ui/toggles.h"

using namespace eng;

// Takes either a list of card and style or a plain serial number, for which it makes a card with
// the id "0" and shows it as a preview.
static Ref<Node> open(const Value& about) {
  if (const List* own = about.list()) {
    auto* card = own->at(0).as<KCardInfoModel>();
    const int style = own->number(1);
    // The style comes in as a bare number and later indexes the table in style(), which does not
    // check it; hence the test against both ends of the enum here.
    if (!card || style < kShowStyleLottery || style > kShowStyleLadderOpponent) return nullptr;
    return make<GCardInforUI>(HeroDetail{.card = card, .style = tShowStyle(style)});
  }
  return make<GCardInforUI>(HeroDetail{.card = make<KCardInfoModel>("0", about.number()), .style = kShowStylePreview});
}
static const screens::Row row("GCardInforUI", open);

// What sets the styles apart, in their order.
struct GCardInforUI::Style {
  enum { Nothing, Story, Tabs } lowerHalf = Tabs;
  HeroEquipment::Use equipment = HeroEquipment::Shown;
  bool linksSkills = false, // else the links are only shown
      raises = false;       // his skills can be learnt better here, and he can be protected
};
// The table is indexed by tShowStyle, so its entries must keep the order of the enum:
// kShowStyleGrowth is 4 and gets the fifth entry, with framed equipment and links. A new style
// needs an entry at the same position.
const GCardInforUI::Style& GCardInforUI::style() const {
  static const Style styles[] = {
      {.lowerHalf = Style::Nothing, .raises = true},
      {.equipment = HeroEquipment::Changed, .linksSkills = true, .raises = true},
      {.lowerHalf = Style::Story},
      {.equipment = HeroEquipment::Changed},
      {.equipment = HeroEquipment::Framed, .linksSkills = true},
      {},
      {.equipment = HeroEquipment::Changed, .linksSkills = true},
      {},
      {},
  };
  return styles[about_.style];
}

GCardInforUI::GCardInforUI(HeroDetail about)
    : DetailPage({}, about.style != kShowStyleLottery), about_(std::move(about)) {
  card_ = about_.card;
  // This comes before show(), so that the values drawn there already lack what is taken out.
  leaveOutBonuses();
  auto* strip = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 254)});
  put(strip, picture("title_skills.png"), {.at = strip->middle()});
  hero_ = put(body, make<Node>());
  addButtons();
  // equipment_ and links_ are set in here and stay null in some styles. show() passes them the
  // card, so it has to run afterwards.
  addLowerHalf();
  show();
  for (const char* changed : {"zHeroEquipmentChanged", "zSkillUpdateChanged"})
    notices::on(this, changed, [this] { after("refresh", 0, {this, &GCardInforUI::show}); });
}

void GCardInforUI::leave() {
  guideDid({15});
  DetailPage::leave();
}

// What the player's own talents, guild and combinations add belongs to his own heroes.
void GCardInforUI::leaveOutBonuses() {
  if (card_.isOwn()) return;
  auto& card = *card_;
  // A preview loses all three additions, another player's card loses talents and guild, and a
  // ladder opponent's loses talents alone. If the card's id turns out to be the player's own, the
  // last two styles take nothing out; neither do the remaining styles.
  const bool preview = about_.style == kShowStylePreview;
  const bool others = !isMe(card.getCardId());
  const bool otherPlayer = others && about_.style == kShowStyleOtherPlayer;
  if (preview || otherPlayer || (others && about_.style == kShowStyleLadderOpponent)) card.setTakeOutTalentEffect(true);
  if (preview || otherPlayer) card.setTakeOutGuildEffect(true);
  if (preview) card.setTakeOutCardCombEffect(true);
}

void GCardInforUI::addButtons() {
  put(body, captioned("btn_card_atk_detail_normal.png", DS(90, 32), [] { overlayScreen(screen("LAttributeLayer")); }),
      {.at = DP(178, 281.5f)});
  put(body,
      captioned("btn_card_data_detail_normal.png", DS(90, 32),
                {this, [this] { put(this, attributePage(*card_), {.at = middle(), .z = 2}); }}),
      {.at = DP(266, 281.5f)});
}

// The hero himself.

void GCardInforUI::show() {
  const auto& card = *card_;
  const auto& hero = *card.getCardInfo();
  // The upper half is thrown away and rebuilt each time. The pages below are kept and merely given
  // the card again, so the chosen tab survives a refresh.
  hero_->clear();
  // The top edge of ground, counted from the origin of body, so that the name hangs 30 below that
  // edge wherever body is placed.
  const float top = ground->size().h - body->at().y;
  put(hero_, fittedName(hero.getCardName(), D(21), D(166)), {.at = {D(160), top - D(30)}});
  put(hero_, eventBonus(hero.getCardSerialNum(), DS(220, 14)), {.at = DP(140, 426)});
  put(hero_, markRow("info_star.png", hero.getCardStarLevel(), D(20), .85f), {.at = DP(148, 403)});
  put(hero_, heroValues(card, {.whole = about_.isCombination, .bare = about_.style == kShowStyleGrowth}));

  auto art = LHearCard::createCard(hero.getCardSerialNum(), card.getCardStrengthLev());
  if (art) {
    auto* button = put(hero_, LMenu::create(art->size()), {.at = DP(20, 418), .anchor = {0, 1}});
    put(button, art, {.at = button->middle()});
    button->setTarget(this, [this](LMenu* art) {
      // The middle of the tapped art goes through world coordinates into those of this page, so
      // that the enlarged card starts exactly above it.
      put(this, make<GShowCard>(*card_, fromWorld(art->toWorld(art->middle()))), {.z = 1000});
    });
  }
  showSkills();
  if (equipment_) equipment_->show(card_);
  if (links_) links_->show(card_);
}

void GCardInforUI::showSkills() {
  const auto& card = *card_;
  for (int i = 0; i < 4; i++) {
    // Spreads the four slots evenly from 60 to 260, at about 60, 127, 193 and 260.
    const Vec at = DP(60 + 200 / 3.f * float(i), 212);
    put(hero_, picture("skill_equipment_slot.png"), {.at = at});
    auto skill = skillOf(card, i);
    if (!skill.serial) continue;
    const auto* row = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill.serial);
    // A skill is ready when it is learnt, is one of the first three and the hero's quality reaches
    // what it requires. The fourth can therefore never be ready here: it shows level 0 and, except
    // in a preview, is greyed.
    const bool ready = skill.learnt && i < 3 && card.getCardInfo()->getCardQuality() >= row->getSkillLearnRequire();
    auto icon = LSkillShow::create(skill.serial, true);
    icon->setSkillLevel(ready ? skill.level() : 0);
    if (!ready && about_.style != kShowStylePreview) icon->setColor({100, 100, 100});
    auto* button = put(hero_, LMenu::create(icon->size()), {.at = at});
    put(button, icon, {.at = button->middle()});
    button->setTarget(this, [this, i] { overlayScreen(make<GTechInfor>(card_, i, style().raises)); });
  }
}

// Below him.

void GCardInforUI::addLowerHalf() {
  if (style().lowerHalf == Style::Nothing) return;
  if (style().lowerHalf == Style::Story)
    return void(put(body, heroStory(*card_->getCardInfo(), about_.askBeforeVideo)));
  // For a friend who is a real player, Asked overrides whatever the style says. The same node also
  // becomes the first tab, which addTabs() needs.
  tabs_[Equipment] = equipment_ =
      put(body, make<HeroEquipment>(about_.isFriend && !about_.isRebot ? HeroEquipment::Asked : style().equipment,
                                    style().raises));
  addTabs();
}

// Good heroes also have links and combinations, unless they lend their own skills.
void GCardInforUI::addTabs() {
  const auto& card = card_;
  // Quality must be 4 or more, the hero must not be linked to another, and the feature has to be
  // open for the player.
  const bool more = card->getCardInfo()->getCardQuality() > 3 &&
                    card->getLinkedState() != KCardInfoModel::LinkedToOther && isOpenForPlayer("Config_of_Skill_Chain");
  // Without tabs the equipment simply stays visible under its title. The other two entries of
  // tabs_ remain null, which does no harm because showTab() is not connected then.
  if (!more) {
    auto* strip = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 172)});
    return void(put(strip, picture("title_equipment.png"), {.at = strip->middle()}));
  }
  // Links can be changed only if the style allows it and the card is the player's own.
  tabs_[Links] = links_ = put(body, make<SkillLinks>(card, style().linksSkills && card_.isOwn()));
  tabs_[Combinations] = put(body, make<CardCombforCardInfo>(*card));
  auto* tabs =
      put(body, WMenuToggle::createWithBackground("bg_title_second.png", DS(280, 23), -128), {.at = DP(160, 172)});
  tabs->addMenuItem(DP(52, 11), "s2_equip_unselected.png", "s2_equip_selected.png", Equipment);
  tabs->addMenuItem(DP(140, 11), "s2_skill_link_unselected.png", "s2_skill_link_selected.png", Links);
  tabs->addMenuItem(DP(228, 11), "cardComb_tabBar.png", "cardComb_tabBar_select.png", Combinations);
  tabs->lock(Links, "Config_of_HeroSkill");
  tabs->lock(Combinations, "Config_of_HeroTeam");
  // The target is set before the first tab is chosen, so that this choice can already reach
  // showTab().
  tabs->setTarget(this, [this](LButton* tab) { showTab(tab->tag()); });
  tabs->setSelectedMenuItemAndActive(about_.style == kShowStyleSkillLink ? Links : Equipment);
}

// The tag of a tab is its index in tabs_, so the values of Tab must run from 0 without gaps. All
// three pages must exist, as each is used without a test.
void GCardInforUI::showTab(int tab) {
  for (int i = 0; i < int(tabs_.size()); i++) tabs_[i]->setVisible(i == tab);
}
