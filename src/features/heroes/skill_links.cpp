/*
 * Shows the four lending places of a hero and lets the player fill them when changes are allowed.
 * Everything drawn is derived from the hero's link record and from the table row that may name a
 * lender and skill for each place. Taps lead to a list of heroes or to a layer of skills, and a
 * chosen hero is sent to the server as a link request. Nothing is altered on the screen at that
 * point: a successful notification rebuilds the board and tells other views. A place needs lenders
 * in all places before it.
 */
#include "heroes/skill_links.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/card_list.h"
#include "heroes/skill_choice.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/pictures.h"
#include "ui/skill_icon.h"

#include <algorithm>

using namespace eng;

static constexpr int places = 4;
static constexpr Color grey{166, 166, 166};

static auto* cards() { return KCardSystem::shareKCardSystem(); }
static auto* skills() { return KSkillSystem::shareKSkillSystem(); }
static auto* requests() { return KSkillConnectionServer::shareKSkillConnectionServer(); }
static bool isSet(const std::string& id) { return !id.empty() && id != "0"; }
// Null for a hero without a row in the link table, so callers have to check it.
static const KSkillLinkInfo* rowOf(const KCardInfoModel& card) {
  return skills()->getSkillLinkInfoList()->getSkillLinkInfoByCardSerialNum(card.getCardInfo()->getCardSerialNum());
}

// The board exists only if the first hero has a table row. Without one, show keeps the card and
// draws nothing.
SkillLinks::SkillLinks(Ref<KCardInfoModel> card, bool changes) : changes_(changes) {
  auto* frame = put(this, slice("bg_words.png", DS(280, 140)), {.at = DP(160, 87)});
  if (rowOf(*card)) board_ = put(frame, picture("skill_link_card_skill_bg.png"), {.at = frame->middle()});
  show(std::move(card));
  requests()->registerNotificationList(this);
}

void SkillLinks::show(Ref<KCardInfoModel> card) {
  card_ = std::move(card);
  if (!board_) return;
  board_->clear();
  // Arrows go in before the places, so that heroes and icons are drawn over them where they meet.
  for (int gap = 0; gap < places - 1; gap++) addArrow(gap);
  for (int place = 0; place < places; place++) addPlace(place);
}

// A hero without links gets a fresh record that holds his card id. It is not entered in the skill
// system here, so changes to it would be lost with the next call.
Ref<KCardSkillLinkInfo> SkillLinks::links() const {
  if (auto* known = skills()->getCardSkillLinkInfoByCardId(card_->getCardId())) return known;
  auto none = make<KCardSkillLinkInfo>();
  none->setCardId(card_->getCardId());
  return none;
}

SkillLinks::Wanted SkillLinks::wanted(int place) const {
  const auto* row = rowOf(*card_);
  if (!row) return {}; // he has evolved meanwhile
  const auto& heroes = row->getCardLinkSerialNumArr();
  const auto& kinds = row->getSkillLinkSerialNumTypeArr();
  // The two lists may differ in length, and a place beyond the shorter one asks for nothing in
  // particular.
  if (place >= int(std::min(heroes.size(), kinds.size()))) return {};
  // The table names a kind of skill without its level. Kind 12 becomes serial 121, whose info is
  // then matched against the hero's own skills to get an index; a negative index means no
  // particular skill.
  const auto* skill = skills()->getSkillInfoBySkillSerialNum(kinds[place] * 10 + 1);
  return {heroes[place], cards()->getCardInfoFromListByCardSerialNum(heroes[place])->getSkillIndexBySkillInfo(skill)};
}

static bool isOpen(const KCardSkillLinkInfo& links, int place) {
  // Place 0 is open at once, since no place comes before it. Place 2 needs lenders in 0 and 1, but
  // their skills need not be chosen.
  return std::all_of(links.links.begin(), links.links.begin() + place, [](auto& link) { return isSet(link.cardId); });
}

void SkillLinks::addPlace(int place) {
  const auto links = this->links();
  const auto& link = links->links[place];
  const bool lender = isSet(link.cardId), skill = isSet(link.skillSerialNum), open = isOpen(*links, place);
  const float x = 30 + 68 * float(place);
  const auto add = [&](Size size, float y, const char* hint, bool asks, auto tapped) {
    auto* button = put(board_, LMenu::create(size), {.at = DP(x, y)});
    // Without changes the buttons get no target and no hints, and serve only as frames for the
    // pictures.
    if (changes_) button->setTarget(this, [this, place, tapped] { (this->*tapped)(place); });
    if (changes_ && asks) put(button, picture(hint), {.at = button->middle(), .z = 2})->run(pulse(1, .8f));
    return button;
  };
  // At most one of the two hints pulses at a place: the hero's while an open place lacks a lender,
  // the skill's once a lender is there without a skill.
  auto* hero = add(DS(50, 60), 97, "skill_link_click_card.png", !lender && open, &SkillLinks::chooseLender);
  auto* spell = add(DS(50, 50), 31, "skill_link_click_skill.png", lender && !skill, &SkillLinks::chooseSkill);

  // Where the tables name the hero and his skill, both show before they are there.
  const auto [wantedHero, wantedSkill] = wanted(place);
  // The wishes of the table show only where links can be changed. A view of links alone leaves
  // unfilled places bare.
  int heroShown = changes_ ? wantedHero : 0, skillShown = 0;
  if (heroShown && wantedSkill >= 0)
    skillShown = cards()->getCardInfoFromListByCardSerialNum(wantedHero)->cardSkillSerialNums[wantedSkill];
  // A real lender's serial replaces the wanted one. If his card is not found, the wanted hero
  // stays in the picture.
  if (const auto* card = lender ? cards()->getCardInfoModelFromListByCardId(link.cardId) : nullptr)
    heroShown = card->getCardInfo()->getCardSerialNum();
  if (skill) skillShown = toInt(link.skillSerialNum);
  if (heroShown)
    if (auto* head = put(hero, LHearCard::createHead(heroShown), {.at = hero->middle(), .scale = .9f}); head && !lender)
      head->setCardColor(grey);
  if (skillShown) {
    auto* icon = put(spell, LSkillShow::create(skillShown, true), {.at = spell->middle(), .scale = .9f});
    // Grey marks a skill that is only wanted; a linked one keeps its colours.
    if (!skill) icon->setColor(grey);
  }
}

// From a place to the next: green when the next one has its skill, and it blinks where the way goes on.
void SkillLinks::addArrow(int gap) {
  const auto links = this->links();
  // With changes allowed, a skill counts only if its place is still open, so one behind a gap in
  // the lenders gets no green arrow.
  const auto linked = [&](int place) {
    return isSet(links->links[place].skillSerialNum) && (!changes_ || isOpen(*links, place));
  };
  const Place at{.at = DP(41 + 68 * float(gap), 63), .anchor = {0, .5f}};
  put(board_, picture("skill_link_arrow_gray.png"), at);
  // The coloured arrow lies over the grey one. With a skill at place 0 and none at 1, the first
  // arrow blinks; once place 1 has its skill, it turns green.
  if (linked(gap + 1)) put(board_, picture("skill_link_arrow_yellow.png"), at)->setColor({0, 255, 0});
  else if (changes_ && linked(gap)) put(board_, picture("skill_link_arrow_yellow.png"), at)->run(pulse(1, .8f));
}

// Who lends.

void SkillLinks::chooseLender(int place) {
  const auto links = this->links();
  if (!isOpen(*links, place)) return;
  const auto refuse = [](const std::string& reason) {
    alert(reason);
    // Step 1090 is reported as done only after the list has opened. A refusal never gets that far,
    // so the guide's state is changed here instead.
    if (guideHooks.getGuideSerialNum() == 1090) KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(-1095);
  };
  // One skill of the hero himself must be of the linking sort, or no lender is offered.
  if (std::ranges::none_of(card_->cardSkills, [](auto& skill) { return skill && skill->getIsSkillLink() == 1; }))
    return refuse(words("A-096", card_->getCardInfo()->getCardName()));
  const int hero = wanted(place).hero;
  HeroChoice choice{
      .kind = HeroChoice::LinkSub,
      .chosen = {this,
                 [this, place](const CardList& chosen) { link(place, chosen.empty() ? nullptr : chosen[0].get()); }},
      .master = card_->getCardId(),
      .linked = links->links[place].cardId,
      .serial = hero};
  // The check for an empty list applies only where the table names a hero. Otherwise the list
  // opens even with no rows.
  if (hero && choice.rows(AllTypes).empty())
    return refuse(words("A-095", cards()->getCardInfoFromListByCardSerialNum(hero)->getCardName()));
  pushScreen(make<LCardListShow>(std::move(choice)));
  guideDid({1090});
}

// A null lender, from an empty choice, is sent as card "0" with skill -1.
void SkillLinks::link(int place, const KCardInfoModel* lender) {
  int skill = wanted(place).skill;
  // The wanted skill goes along only if the lender has one with a serial in that slot. With -1 the
  // lender is sent without a skill, to be chosen later.
  if (!lender || skill < 0 || !lender->cardSkills[skill] || !lender->cardSkills[skill]->getSkillSerialNum()) skill = -1;
  requests()->protocol_249_openSkillLink(
      requests()->linkRequest(*links(), place, lender ? lender->getCardId() : "0", skill), [](int result) {
        // The callback captures nothing of this node, so it may run after the page has closed.
        // Redrawing is left to the notifications.
        if (result == 0) return guideDid({1092});
        KPlayerGuideSystem::shareKPlayerGuideSystem()->setGuideState(0);
        if (result != Fields::failed) alert("B-447");
      });
}

// Which of his skills.

void SkillLinks::chooseSkill(int place) {
  const auto links = this->links();
  if (!isSet(links->links[place].cardId)) return;
  // The record can name a lender whose card the player no longer has. The list of links is then
  // asked for again instead of opening the choice.
  if (!cards()->getCardInfoModelFromListByCardId(links->links[place].cardId))
    return void(alert("A-094", [] { requests()->protocol_248_skillLinkList(); }));
  overlayScreen(make<KSkillLinkLayer>(links, place, wanted(place).skill));
  guideDid({1093});
}

void SkillLinks::skillLinkListNotification(int result) {
  if (result == 0) changed();
}

// The board is rebuilt before others are told. The first notice carries the card id, so listeners
// can tell whose links changed.
void SkillLinks::changed() {
  show(card_);
  notices::post("K_Change_SkillLink_Notification", card_->getCardId());
  notices::post("SkillLinkFresh");
}
