/*
 * Shows one talent and takes it to its next level. The constructor places the fixed parts and some
 * empty nodes, which reload() clears and fills again from the current level. A tap on the button
 * goes through refusal(), which checks levels and prices on the device, and only then to the
 * server. The answer comes back through TalentUpdate(), which either alerts or starts the
 * animation that ends in a fresh reload().
 */
#include "talents/detail.h"

#include "data/skills.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/raising.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"
#include "ui/skill_icon.h"

using namespace eng;

static constexpr Color red{255, 90, 70}, blue{90, 150, 255}, grey{188, 197, 198}, gold{250, 198, 117};
// Used both for the layout and for the two ends of the flight in talentLevUp(), so the flight
// follows when the pictures are moved.
static Vec iconAt() { return DP(74, 367); }
static Vec honourAt() { return DP(113, 97); }

static int64_t coins() { return KCoinSystem::shareKCoinSystem()->getCoin(); }
static int honour() { return KUserInformationModel::shareKUserInformationModel()->getMarking(); }
static int cardCores() { return KUserInformationModel::shareKUserInformationModel()->getCardCoreSingularity(); }

MTalentDesc::MTalentDesc(int talent)
    : DetailPage("talent_desc.png"), talent_(talent),
      row_(*WTalentSystem::shareSystem()->getTalentInfoByTalentId(talent)) {
  icon_ = put(body, LSkillShow::create(row_.getTalentDescSkillIdByTalentLev(1) * 10, true), {.at = iconAt()});
  needs_ = put(body, make<Node>());
  // The heading goes on the body and not into the box, because describe() clears the box each
  // time.
  const auto addBox = [&](const char* heading, float headingAt, float at) {
    put(body, fitted(words(heading), D(11), DS(200, 16)), {.at = DP(160, headingAt), .color = gold});
    return put(body, slice("bg_words.png", DS(236, 76)), {.at = DP(160, at)});
  };
  now_ = addBox("A-165", 328, 283);
  next_ = addBox("A-166", 225, 178);
  put(body, fitted(words("A-167"), D(12.5f), DS(200, 18)), {.at = DP(160, 131), .color = Color{203, 184, 154}});
  price_ = put(body, make<Node>());
  put(body, captioned("talent_levelup.png", DS(100, 38), {this, &MTalentDesc::btnLevelupClicked}), {.at = DP(160, 48)});
  reload();
  WTalentSystem::shareSystem()->registerNotificationList(this);
  notices::on(this, "talents", &MTalentDesc::reload);
}

void MTalentDesc::reload() {
  icon_->setTalentLevel(level());
  showNeeds();
  describe(now_, level());
  describe(next_, level() + 1);
  showPrice();
}

// Its name, and the levels of the player and of other talents that the next level needs. The window has room for two
// of these.
void MTalentDesc::showNeeds() {
  const auto* talents = WTalentSystem::shareSystem();
  needs_->clear();
  put(needs_, fittedName(talents->getTalentNameByTalentId(talent_, level()), D(15), D(134)),
      {.at = DP(168, 385), .color = gold});
  const int needed = talents->getPlayerLevelNeeded(talent_);
  if (needed > 0) { // none above the highest level
    const bool grown = KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= needed;
    // Two labels, so that the number alone can turn red. The caption is anchored at its lower
    // left, so its place plus its width is where the number begins.
    auto* caption = put(needs_, text(words("B-407"), D(10)), {.at = DP(114, 360), .anchor = {0, 0}, .color = grey});
    put(needs_, text(words("B-420", needed), D(10)),
        {.at = caption->at() + Vec{caption->size().w, 0}, .anchor = {0, 0}, .color = grown ? grey : red});
  }
  float y = 348;
  // Rows are 12 apart: the first stands at 348, the second at 336, and a third would be at 324,
  // below the limit, so the loop stops there.
  for (auto& need : row_.getRequireMents()) {
    if (y < 336) break;
    put(needs_, fittedName(talents->getTalentNameByTalentId(need.talent, 1), D(10), D(92)),
        {.at = DP(114, y), .anchor = {0, 0}, .color = grey});
    put(needs_, text(words("B-420", need.level), D(10)),
        {.at = DP(209, y), .anchor = {0, 0}, .color = talents->isMet(need) ? blue : red});
    y -= 12;
  }
}

void MTalentDesc::describe(Node* box, int level) {
  // At level 0 the box for the present level gets the first text, while the next one describes
  // level 1. With a highest level of 5, the next box is asked for 6 and gets the second text.
  // Returning early also keeps the skill lookup below to levels from 1 to the highest.
  const char* missing = level < 1 ? "B-408" : level > row_.getMaxLevel() ? "Z-480" : nullptr;
  box->clear();
  const Size room{box->size().w - D(20), box->size().h - D(14)};
  if (missing) return void(put(box, fitted(words(missing), D(10), room), {.at = box->middle()}));
  const auto* skill =
      KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(row_.getTalentDescSkillIdByTalentLev(level));
  put(box, fitted(skill->getSkillDescription(), D(10), room, {.box = room, .align = Align::Left}),
      {.at = box->middle()});
}

void MTalentDesc::showPrice() {
  const auto cost = row_.getLevelupCostInfo(level() + 1);
  price_->clear();
  put(price_, slice("normal_marking_icon.jpg", DS(46, 46)), {.at = honourAt()});
  auto* rim = put(price_, picture("card_hero/smallRim1.png"), {.at = honourAt()});
  put(rim, LMenu::create(rim->size()), {.at = rim->middle()})->setTarget([] {
    make<YDropNode>(DropMarking, 0, 0, honour())->addAwardDetail();
  });
  put(rim, text(fmt("%d", cost.honour), D(10)),
      {.at = {rim->size().w - D(5), D(3)}, .anchor = {1, 0}, .color = honour() < cost.honour ? red : white});
  const auto addSlot = [&](Ref<NumberSlot> slot, float y, int amount, int64_t owned) {
    // Red only marks what is short; it is refusal() that keeps the request from being sent.
    put(price_, slot, {.at = DP(203, y)})->setText(fmt("%d", amount), owned < amount ? red : white);
  };
  addSlot(make<NumberSlot>("coin_bg.png"), 108, cost.coins, coins());
  addSlot(make<NumberSlot>("cardCoreSingularity.png", 62), 84, cost.cardCores, cardCores());
}

void MTalentDesc::btnLevelupClicked() {
  if (const auto reason = refusal(); !reason.empty()) alert(reason);
  else WTalentSystem::shareSystem()->requestTalentLevelup(talent_);
}

std::string MTalentDesc::refusal() const {
  const auto* talents = WTalentSystem::shareSystem();
  if (KExpLevelSystem::shareKExpLevelSystem()->getLevel() < talents->getPlayerLevelNeeded(talent_))
    return words("B-622");
  if (level() >= row_.getMaxLevel()) return words("Z-797", talents->getTalentNameByTalentId(talent_, level()));
  // Each unmet talent overwrites the reason, so with two of them unmet the alert names the second.
  std::string reason;
  for (auto& need : row_.getRequireMents())
    if (!talents->isMet(need)) reason = words("A-168", talents->getTalentNameByTalentId(need.talent, 1));
  if (!reason.empty()) return reason;
  const auto cost = row_.getLevelupCostInfo(level() + 1);
  // The first shortage in this order is the one told: coins, card cores, honour. An empty string
  // means that the request may go out.
  return coins() < cost.coins           ? words("B-015")
         : cardCores() < cost.cardCores ? words("B-418")
         : honour() < cost.honour       ? words("B-419")
                                        : "";
}

void MTalentDesc::TalentUpdate(int result) {
  static constexpr const char* refusals[] = {"", "B-410", "B-411", "B-412", "B-413", "B-414", "B-415"};
  // The code is an index into the texts: 0 is success, 1 to 6 have a text of their own, and
  // others, such as 7 or a negative one, get the general text.
  if (result == 0) talentLevUp();
  else alert(result > 0 && result < int(std::size(refusals)) ? refusals[result] : "B-409");
}

// The honour flies to the talent. When it arrives the new texts are there, and light up one after the other.
void MTalentDesc::talentLevUp() {
  const auto done = untouched(this);
  flyInto(icon_->parent(), "A0018_01.plist", "A0018_02.plist", honourAt(), iconAt(),
          {this, [=, this] {
             // The boxes are refilled before they glow. reload() empties next_ and now_ but keeps
             // the nodes themselves, so both glows still have something to surround.
             reload();
             glowAround(next_, {this, [=, this] { glowAround(now_, done); }});
           }});
}
