/*
 * Shows the bosses as pages of a pager and brings the one who is present to life. The constructor
 * makes a page for each configured stage that has a boss, and reloadData() then applies each
 * event: health, number of players, whether the pages can be turned, and which one is shown. When
 * the present boss changes, setCardAnimation() starts an endless action on his card, and its steps
 * call bossSkillEffect() and fallEffect(). The position in pages_ is the common key for the pager,
 * the marks and current_, so the list must not change after construction.
 */
#include "boss/pages.h"

#include "battle/skills/skill_effect.h"
#include "battle/view/boss_bar.h"
#include "boss/amounts.h"
#include "data/config.h"
#include "data/monsters.h"
#include "effects/steps.h"
#include "engine/io/sound.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "heroes/stage_progress.h"
#include "player/card_system.h"
#include "player/rewards.h"
#include "support/layout.h"
#include "ui/hero_card.h"
#include "ui/labels.h"

#include <algorithm>
#include <map>

using namespace eng;

// The size at rest. The shake swings around it between .85 and .87, and each round of the
// animation comes back to it.
static constexpr float cardScale = .86f;

WWorldBossInfoLayer::WWorldBossInfoLayer() {
  setSize(DS(320, 303));
  auto* frame = put(this, picture("wb_boss_info_bg_out.png"), {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}});
  const float top = frame->size().h;
  auto* plate = put(frame, picture("wb_boss_bg.png"), {.at = {D(8), top - D(8)}, .anchor = {0, 1}});
  counter_ = put(plate, digits("1:1", "battle_ui/worldboss_labelAtlas_1.png", DS(16, 20)),
                 {.at = plate->middle(), .anchor = {.5f, .5f}, .scale = .63f});
  playersRow_ = put(frame, make<Node>(), {.at = {frame->size().w / 2, top - D(18)}, .anchor = {.5f, .5f}});
  auto* title = put(playersRow_, picture("worldboss_title_numberPlayers.png"), {.at = {0, 0}, .anchor = {0, .5f}});
  players_ = put(playersRow_, text("0", D(14), {.font = "Helvetica-Bold", .color = Color{234, 118, 47}}),
                 {.at = {title->size().w + D(5), 0}, .anchor = {0, .5f}});

  const Size page = picture("wb_boss_info_bg.png")->size();
  pager_ = put(frame, WScrollViewX::create(page), {.at = DP(17, 9)});
  pager_->setDelegate(this);
  // A stage without a boss gets no page, so a page's position can differ from its stage's place in
  // the config. That is why reloadData() searches by stage number.
  for (auto& stage : config::list("Boss_Monsters_Group"))
    if (const auto* boss = StageProgress::shareStageProgress()->getBossInfo(toInt(stage))) addPage(*boss);
  pager_->setAllPages(int(pages_.size()));
  marks_ = put(frame, make<Node>(), {.at = {frame->size().w / 2, D(16)}, .anchor = {.5f, .5f}, .z = 2});
  addPageMarks();
  // The index is the side: 0 is left, 1 is right. One picture serves both, turned a quarter one
  // way or the other.
  for (bool right : {false, true})
    arrows_[right] = put(frame, picture("temple_arrow_down.png"),
                         {.at = {right ? frame->size().w - D(7) : D(9), D(84)}, .z = 2, .turn = right ? -90.f : 90.f});
  // Their looks are made for the middle of the whole window.
  effects_ = put(this, make<Node>(), {.at = {0, -CCPDefine::extraHeight() / 2}, .z = 3});
  // This has to come last, as it writes to the counter, the mark and the arrows made above.
  showPage(0);
}

// Sounds are played by number, apart from the nodes, and would outlast the layer.
WWorldBossInfoLayer::~WWorldBossInfoLayer() { silence(); }

void WWorldBossInfoLayer::addPage(const LBossInfo& boss) {
  // The new page is not in pages_ yet, so the size is its index: the third page lies at twice the
  // pager's width.
  auto* page = put(pager_->content(), picture("wb_boss_info_bg.png"),
                   {.at = {float(pages_.size()) * pager_->size().w, 0}, .anchor = {0, 0}});
  const auto* monster =
      KMonsterSystem::shareKMonsterSystem()->getMonsterInfoFromListByMonsterSerialNum(boss.getBossID());
  // The number of the card's picture also finds the card whose description is shown further down.
  const int hero = monster->getMonsterCardPicSerialNum();
  auto* card = put(page, LHearCard::createCard(hero), {.at = DP(57, 80), .z = 5, .scale = cardScale});
  auto* plate = put(page, slice("wb_boss_bg.png", DS(135, 20)), {.at = DP(105, 120), .anchor = {0, .5f}});
  put(plate, fitted(monster->getMonsterName(), D(13), DS(129, 18)),
      {.at = plate->middle(), .color = Color{255, 95, 80}});
  auto* title = put(page, picture("worldboss_title_giftItem.png"), {.at = DP(105, 96), .anchor = {0, .5f}});
  // Marks are laid from left to right. A kind without a mark takes no room, and x moves on by the
  // width as drawn: from 155, a mark 20 wide puts the next one at 177.
  float x = title->at().x + title->size().w + D(5);
  for (int kind : boss.getDropType())
    if (auto* mark = put(page, rewardMark(kind), {.at = {x, D(98)}, .anchor = {0, .5f}, .scale = .7f}))
      x += mark->box().w + D(2);
  auto* ground = put(page, picture("wb_instruction_bg.png"), {.at = DP(105, 36), .anchor = {0, 0}});
  ground->setScaleY(1.1f);
  // size() leaves out the stretch, so the height is multiplied by hand: 50 becomes 55, and less 4
  // for the margins leaves 51. The text is put on the page and not on the ground, or it would be
  // stretched as well.
  const Size room{ground->size().w - D(6), ground->size().h * 1.1f - D(4)};
  put(page,
      fitted(KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardDetail(), D(10), room,
             {.box = room, .align = Align::Left}),
      {.at = DP(108, 38), .anchor = {0, 0}});
  auto* health = put(page, ZWorldbossHpBar::create(ZWorldbossHpBar::InfoPage),
                     {.at = {page->size().w / 2, D(20)}, .z = 6, .scale = .7f});
  health->setHPpercentage(0);
  pages_.push_back({boss.getTollSerialNum(), boss.getBossID(), card, health});
}

void WWorldBossInfoLayer::addPageMarks() {
  constexpr float distance = 15;
  // Four pages need three gaps, a width of 45. The distance of 15 also stands in
  // scrollViewDidScrollWithPages(), and the two must agree or the bright mark misses the others.
  marks_->setSize(DS(distance * float(pages_.size() - 1), 0));
  for (size_t page = 0; page < pages_.size(); page++)
    put(marks_, picture("scrollView_out.png"), {.at = DP(distance * float(page), 0)});
  mark_ = put(marks_, picture("scrollView_in.png"), {.z = 1, .scale = 1.3f});
}

// What the server tells.

void WWorldBossInfoLayer::reloadData(const BossEvent& event) {
  // The page is -1 when the event is closed and also when its stage has no page here.
  const auto there = event.open ? std::ranges::find(pages_, event.stage, &Page::stage) : pages_.end();
  const int page = there == pages_.end() ? -1 : int(there - pages_.begin());
  // The other bars are emptied too, so no health is left behind when another boss takes over. The
  // event gives a fraction: .35 fills 35 per cent.
  for (int i = 0; i < int(pages_.size()); i++)
    pages_[size_t(i)].health->setHPpercentage(i == page ? event.health * 100 : 0);
  players_->setText(fmt("%d", event.open ? event.players : 0));
  // The row is anchored at its middle, so its width must follow the number to keep title and
  // number centred together.
  playersRow_->setSize({players_->at().x + players_->size().w, 0});
  setScroll(!event.open);
  if (page >= 0 && page != pager_->getIndexPage()) showPage(page); // a finger may have turned them just now
  // News of the same boss ends here. Starting the animation anew each time could keep it from ever
  // reaching the skill, which comes after almost seven seconds.
  if (page == current_) return;
  current_ = page;
  setCardAnimation();
}

// The pager is moved and the counter, mark and arrows are brought into line in one go, so code
// that turns a page should come through here.
void WWorldBossInfoLayer::showPage(int page) {
  pager_->setIndexPage(page);
  scrollViewDidScrollWithPages(page);
}

void WWorldBossInfoLayer::scrollViewDidScrollWithPages(int page) {
  // Pages count from 0 but are shown from 1: page 2 of four reads 3:4.
  counter_->setText(fmt("%d:%d", page + 1, int(pages_.size())));
  mark_->setAt(DP(15 * float(page), 0));
  for (bool right : {false, true})
    arrows_[right]->setPicture(page == (right ? int(pages_.size()) - 1 : 0) ? "temple_arrow_disable.png"
                                                                            : "temple_arrow_down.png");
}

void WWorldBossInfoLayer::setScroll(bool scrolls) {
  pager_->setScrolled(scrolls);
  marks_->setVisible(scrolls);
  for (auto* arrow : arrows_) arrow->setVisible(scrolls);
}

// The boss shakes, shows his skill and strikes the ground, again and again.

void WWorldBossInfoLayer::setCardAnimation() {
  // Every card is put back, since one stopped in the middle of a shake would stay tilted and off
  // its size.
  for (auto& page : pages_) {
    if (!page.card) continue;
    page.card->stopActions();
    page.card->setTurn(0);
    page.card->setScale(cardScale);
  }
  silence();
  auto* card = current_ < 0 ? nullptr : pages_[size_t(current_)].card;
  if (!card) return;
  constexpr float step = .013f;
  // Eight steps of .013 make about a tenth of a second. The last ones return to upright and to
  // cardScale, so the seven repeats join without a drift.
  const Action shake = seq(turnTo(step, 5), scaleTo(step, .87f), turnTo(step, 0), scaleTo(step, cardScale),
                           turnTo(step, -5), scaleTo(step, .85f), turnTo(step, 0), scaleTo(step, cardScale));
  // One round takes about 15.2 seconds: the skill comes at 6.7, the blow at 10.2, then five
  // seconds of rest.
  card->run(forever(seq(delay(3), times(7, shake), delay(3), call({this, &WWorldBossInfoLayer::bossSkillEffect}),
                        delay(3), scaleTo(.4f, 1), delay(.1f), scaleTo(.02f, cardScale),
                        call({this, [this, card] { fallEffect(card); }}), delay(5))));
}

void WWorldBossInfoLayer::bossSkillEffect() {
  struct Show {
    const char *skill, *sound;
  };
  static const std::map<int, Show> shows = {{4000001, {"A0079", "audio/061_7.mp3"}},
                                            {4000002, {"A0078", "audio/063_2.mp3"}},
                                            {4000003, {"A0077", "audio/063_6.mp3"}},
                                            {4000004, {"A0080", "audio/061_8.mp3"}}};
  // current_ is a real page here: this runs from the card's action, which setCardAnimation() stops
  // as soon as the boss changes or goes. A boss not in the table shows no skill and makes no
  // sound.
  const auto show = shows.find(pages_[size_t(current_)].boss);
  if (show == shows.end()) return;
  if (auto skill = YSkillEffectDefine::named(show->second.skill))
    if (auto effect = skill->getShowEffect({}, {})) effect->startActionIn(effects_);
  if (isSeen()) skillSound_ = sound::effect(show->second.sound);
}

void WWorldBossInfoLayer::fallEffect(Node* card) {
  YParticleShow::create("pugong_jinzhankanji_02.plist", card->middle(), .5f)->startActionIn(card, -1);
  // Out of sight, the blow is mute and also cuts off a skill sound that began while the room was
  // still in view.
  if (isSeen()) slamSound_ = sound::effect("audio/bosszadi2.mp3");
  else silence();
}

// Other screens push the room away to the left.
bool WWorldBossInfoLayer::isSeen() const { return toWorld({0, 0}).x >= 0; }

void WWorldBossInfoLayer::silence() {
  // 0 means no sound. The number is cleared as it is handed over, so a second call stops nothing
  // twice.
  for (int* sound : {&skillSound_, &slamSound_})
    if (*sound) sound::stopEffect(std::exchange(*sound, 0));
}
