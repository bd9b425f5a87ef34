// Raises what a hero is worth by a step, for coins, hero souls and mostly another card of his kind.
#include "data/config.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/core/clock.h"
#include "growth/hero_panel.h"
#include "heroes/card_list.h"
#include "heroes/detail.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/fragments.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"

using namespace eng;
using namespace light;

namespace {
// The top step. show never previews past it, ask turns away a hero who has reached it, and tell
// ends the round there instead of flying the card back.
constexpr int highest = 9;

// What a step costs, by the level that it leads to.
struct Cost {
  // A level of 0 shows no demand on the screen. Of cards, only whether it is above 0 matters here,
  // since the slot takes a single card.
  int coins = 0, souls = 0, cards = 0, level = 0;
  // Splits a row such as "5000/20/1/30" into 5000 coins, 20 souls, 1 card and hero level 30. A row
  // with fewer than three parts gives no cost at all, which keeps the button off, while a row of
  // three is padded so that parts[3] can be read.
  static std::optional<Cost> of(int level) {
    auto parts = KCommonFunction::getArrformStringBySymbol(config::text("Hero_Breakup_Need", level), "/");
    if (parts.size() < 3) return std::nullopt;
    parts.resize(4); // not every step needs a level of the hero
    return Cost{toInt(parts[0]), toInt(parts[1]), toInt(parts[2]), toInt(parts[3])};
  }
};
} // namespace

// The state is hero_, the card next_ that he would become, the cost_ of that step and the
// material_ given for it. show sets the first three and ends by emptying the fourth through take,
// so a change of hero goes through show and a change of material through take.
class YCardBreakthrough : public FramedScreen, public KUserInformationNotification {
public:
  YCardBreakthrough() : FramedScreen("sacrifice_card_breaktrough.png") {
    // Both entries outlive a single screen, so they are dropped here and a new visit does not
    // inherit those of an earlier one.
    auto& places = LHeroCardListController::shareHeroCardListController()->listPlaces;
    places.erase(HeroChoice::Breakthrough);
    places.erase(HeroChoice::BreakthroughMaterial);
    addPanels();
    addCosts();
    addMaterial();
    button_ = put(ground, captioned("btn_breakthrough_normal.png", DS(100, 39), {this, &YCardBreakthrough::ask}),
                  {.at = DP(160, 45)});
    put(ground, fitted(words("Y-078"), D(9), DS(250, 12)), {.at = DP(160, 18)});
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
    // Comes last because show writes to the panels, labels, slot and button, which are plain
    // pointers without a value until the lines above have set them.
    show(nullptr);
  }

private:
  void addPanels() {
    auto* board = put(ground, picture("other/upgrade_evolve_background.png"),
                      {.at = {D(160), ground->size().h - D(35)}, .anchor = {.5f, 1}, .z = 1});
    // Measured before the board is squeezed, so the offsets below count from its unscaled middle.
    const Vec centre = board->box().middle();
    board->setScaleY(.96f);
    put(ground, picture("process_arrow.png"), {.at = centre + DP(1, 25), .z = 2});
    put(ground, picture("title_after_ sacrifice.png"), {.at = centre + DP(0, 28), .z = 3, .scale = .85f});
    now_ = put(ground, make<HeroPanel>(HeroPanel::Now, Call<void()>{this, &YCardBreakthrough::chooseHero}),
               {.at = centre + DP(-75, 0), .z = 2});
    then_ = put(ground, make<HeroPanel>(HeroPanel::Then, Call<void()>{this, &YCardBreakthrough::showDetail}),
                {.at = centre + DP(75, 0), .z = 2});
    level_ = put(ground, text("", D(9), {.box = DS(54, 0)}), {.at = centre + DP(0, -14), .z = 4});
    // Index 0 stands under the left panel for the hero as he is, index 1 under the right one for
    // the next step. show relies on this order.
    for (int i = 0; i < 2; i++) {
      const Vec at = centre + DP(i == 0 ? -75 : 75, -77);
      put(ground, picture("GAccount_leadership.png"), {.at = at - DP(18, 0), .z = 4, .scale = .7f});
      leadership_[i] = put(ground, text("0", D(10)), {.at = at + DP(8, 0), .z = 4});
    }
  }

  void addCosts() {
    coins_ = put(ground, make<NumberSlot>("coin_bg.png"), {.at = DP(160, 121)});
    coins_->setText("0", {255, 170, 60});
    souls_ = put(ground, make<NumberSlot>("card_ghost_icon.png", 62), {.at = DP(160, 101)});
    souls_->setText("0", {74, 201, 255});
    owned_ = put(ground, text("", D(12)), {.at = DP(160, 78)});
    // Fills the new label at once. The constructor joins the notification list only after this, so
    // no earlier call can find owned_ unset.
    refreshCardCoreNotification();
  }

  void addMaterial() {
    slot_ = put(ground, LButton::create("empty_card_slot.png"), {.at = DP(60, 84)});
    slot_->setTarget(this, &YCardBreakthrough::chooseMaterial);
    // A node of its own on the slot, so that take can clear the head or the text without touching
    // the button beneath.
    given_ = put(slot_, make<Node>(), {.at = slot_->middle(), .z = 5});
  }

  // The choice.

  void chooseHero() {
    // Only the first card of the list counts. Since show also empties the material, a card given
    // for one hero is not carried over to the next.
    const Call<void(const CardList&)> take{this, [this](const CardList& cards) {
                                             show(cards.at(0));
                                             then_->appear();
                                           }};
    pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::Breakthrough, .chosen = take, .now = hero_}));
  }
  void chooseMaterial() {
    if (!hero_) return;
    pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::BreakthroughMaterial,
                                              .chosen = {this, [this](const CardList& cards) { take(cards.at(0)); }},
                                              .hero = hero_,
                                              .now = material_}));
  }
  void showDetail() {
    // next_ is empty until a hero is chosen. After a step tell puts the grown hero back into it,
    // so his details can still be opened from the right panel.
    if (next_) overlayScreen(make<GCardInforUI>(HeroDetail{.card = next_, .style = kShowStyleGrowth}));
  }

  // Works on a copy, so the player's own card keeps its step. show uses it to look one step ahead,
  // tell to look one step back.
  static Ref<KCardInfoModel> withLevel(const KCardInfoModel& hero, int level) {
    auto copy = hero.copyWithZone();
    copy->setCardStrengthLev(level);
    return copy;
  }

  // Redraws the whole screen for a hero, or empties it for null. The old preview and cost go
  // first, so nothing of the former hero is left if there is no new one.
  void show(Ref<KCardInfoModel> hero) {
    hero_ = std::move(hero);
    next_ = nullptr;
    cost_ = {};
    if (hero_) {
      // A hero at 3 is previewed at 4 and pays by row 4. One at 9 is held at 9 by the minimum, so
      // he is shown beside himself with the cost of row 9.
      next_ = withLevel(*hero_, std::min(hero_->getCardStrengthLev() + 1, highest));
      cost_ = Cost::of(next_->getCardStrengthLev());
      now_->show(*hero_);
      then_->show(*next_, hero_.get());
    } else {
      for (auto* panel : {now_, then_}) panel->clear();
    }
    leadership_[0]->setText(fmt("%d", hero_ ? hero_->getCardModelImperiumNeed() : 0));
    leadership_[1]->setText(fmt("%d", next_ ? next_->getCardModelImperiumNeed() : 0));
    const Cost cost = cost_.value_or(Cost{});
    coins_->setText(fmt("%d", cost.coins));
    souls_->setText(fmt("%d", cost.souls));
    level_->setText(cost.level ? words("Y-020", cost.level) : "");
    // A hero alone is not enough: without a readable cost row there is nothing to ask for.
    button_->setTouchEnabled(hero_ && cost_);
    // Has to follow the new hero_ and cost_, since take reads both to decide what the slot shows.
    take(nullptr);
  }

  // The slot shows whom the step needs, and then who is given.
  void take(Ref<KCardInfoModel> material) {
    material_ = std::move(material);
    given_->clear();
    slot_->setTouchEnabled(needsMaterial());
    if (!hero_) return;
    // A step without a card gets a text in place of a head, and the slot has just been made
    // untouchable.
    if (!needsMaterial()) return void(put(given_, fitted(words("B-339"), D(9), DS(44, 50), {.box = DS(44, 0)})));
    // Until a card is given, the hero's own head stands in the slot, darkened and at step 0, as a
    // hint at the kind of card. A given card shows its own step in full colour.
    const auto& shown = material_ ? *material_ : *hero_;
    auto* head = put(given_, LHearCard::createHead(shown.getCardInfo()->getCardSerialNum(),
                                                   material_ ? material_->getCardStrengthLev() : 0));
    if (material_) return;
    if (head) head->setCardColor({110, 110, 110});
    put(given_, LMarquee::create())->setLessen();
  }
  bool needsMaterial() const { return cost_ && cost_->cards > 0; }

  void refresh() {
    // From grow until the round is over hero_ and next_ must stay as the effects and the closing
    // alert need them, so changes of the followed cards are passed over.
    if (growing_) return;
    // Kept aside because show ends with take(nullptr), which would lose the player's choice on
    // every refresh.
    const Ref<KCardInfoModel> material = material_;
    show(hero_);
    if (material) take(material);
  }
  void refreshCardCoreNotification() override {
    owned_->setText(words("B-337", KUserInformationModel::shareKUserInformationModel()->getCardCore()));
  }

  // The request, after all that speaks against it.

  void ask() {
    // The first objection ends the request, so the player sees one alert at a time. The button is
    // off without a hero or cost, and this guards the reads below as well.
    if (!hero_ || !cost_) return;
    // Needed although the button may be on: a hero at 9 still carries the cost of row 9, because
    // show holds the preview there.
    if (hero_->getCardStrengthLev() >= highest) return void(alert("Y-055"));
    if (!coinsSuffice(cost_->coins)) return;
    if (KUserInformationModel::shareKUserInformationModel()->getCardCore() < cost_->souls) return void(alert("Y-015"));
    if (hero_->getCardLevel() < cost_->level) return void(alert(words("Y-019", cost_->level)));
    const auto& row = *hero_->getCardInfo();
    if (needsMaterial() && !material_)
      return void(alert(row.getCardIngroup() == 8 && row.getCardQuality() == 8 ? "A-299" : "Y-016"));

    // Unlike the checks above, these are doubts that the player may overrule, so they are gathered
    // and put one after another.
    std::vector<std::string> questions;
    // The given card stands at a higher step than the hero who is to gain by it.
    if (material_ && material_->getCardStrengthLev() > hero_->getCardStrengthLev()) questions.push_back("Y-037");
    // How much more leadership the hero takes up after the step: from 12 to 14 gives 2 and a
    // question, no rise gives none.
    const int weight = next_->getCardModelImperiumNeed() - hero_->getCardModelImperiumNeed();
    if (weight > 0) questions.push_back(words("B-341", next_->getCardStrengthLev(), weight));
    if (material_ && material_->getEquipNumFromCardModel() > 0) questions.push_back("Y-036");
    askAll(questions);
  }
  // Puts the first question and hands the rest to its callback, which comes back here, so two
  // questions lead to two dialogs and then to send. An empty list sends at once. The first is
  // copied before the erase, which would overwrite it.
  void askAll(std::vector<std::string> questions) {
    if (questions.empty()) return send();
    const std::string first = questions.front();
    questions.erase(questions.begin());
    ::ask(first, {this, [=, this] { askAll(questions); }});
  }
  void send() {
    // Checked again, as the hero may have been cleared while the questions were open.
    if (!hero_) return;
    KFragmentSystem::shareKFragmentSystem()->protocol_135_cardStrength(
        {hero_->getCardId(), material_ ? material_->getCardId() : "0"}, {this, &YCardBreakthrough::answered});
  }

  void answered(int code) {
    if (code == 0) return grow();
    // Codes 1 to 10 pick Y-051 to Y-060, so 3 gives Y-053. Higher ones share B-342, and a negative
    // code shows nothing here.
    if (code > 0) alert(code <= 10 ? fmt("Y-0%d", 50 + code) : "B-342");
  }

  // Light gathers from what is used up into the hero, and passes into what he becomes.

  static Vec random(int x, int width, int y, int height) { return DP(float(x + rnd(width)), float(y + rnd(height))); }
  // Adds a curve to the step's particles on top of the step's own movement. A step may have no
  // particles, and is then handed back as it was.
  static EffectStep bent(EffectStep step, float seconds, Vec a, Vec b) {
    if (auto* particles = step->getParticle()) particles->run(curveTo(seconds, a, b, {}));
    return step;
  }
  static EffectStep gather(const char* glow, const char* spark, Vec from, Vec to) {
    // The glow starts at once. The spark waits .3 seconds, shows at the same place and then flies
    // to its goal on a random curve.
    return together({YParticleShow::create(glow, from, .5f, .5f),
                     inTurn({YParticleDelay::create(.3f), YParticleShow::create(spark, from, .3f),
                             bent(YParticleMove::create(spark, from, to, .7f, .5f), .3f, random(-200, 400, 10, 20),
                                  random(-100, 200, -30, 20))})});
  }
  static EffectStep pass(float wait, Vec from, Vec to, float size, Vec a, Vec b) {
    auto flight = scaled(YParticleMove::create("A0070_09.plist", from, to, 1, 1), .8f);
    // Swells for .25 seconds and is back at size 1 after .4, before the curve of .55 seconds ends.
    if (auto* particles = flight->getParticle()) particles->run(seq(scaleTo(.25f, size), scaleTo(.15f, 1)));
    return later(wait, bent(flight, .55f, a, b));
  }

  void grow() {
    // Set before anything plays, so that refresh cannot redraw the screen under the effects.
    growing_ = true;
    eng::sound::effect("audio/064_9.mp3");
    const Vec hero = now_->heroAt(), then = then_->heroAt();
    const auto shown = [](const char* file, Vec at, float seconds, float linger) {
      return YParticleShow::create(file, at, seconds, linger);
    };
    // The starts overlap on one clock: light leaves the coin and soul rows at 0, the hero glows
    // from .8, three flights cross over between 1.3 and 1.5, and the right side lights up from 2
    // on.
    std::vector<EffectStep> steps{
        gather("A0070_01.plist", "A0070_04.plist", DP(128, 121), hero),
        gather("A0070_02.plist", "A0070_05.plist", DP(128, 101), hero),
        later(.8f, scaled(shown("A0070_07.plist", hero, .5f, .5f), .7f)),
        later(1, scaled(shown("faguang_blue2.plist", hero, .5f, .5f), 1.3f)),
        pass(1.5f, hero - DP(0, 50), then, 2.5f, DP(50, -200), DP(100, 0)),
        pass(1.4f, hero, then, 3.3f, DP(50, 150), DP(70, 0)),
        pass(1.3f, hero, then, 4.5f, DP(50, 30), DP(50, 0)),
        later(2, shaped(shown("A0070_03.plist", then, 3, .5f), 1.35f, 1.4f)),
        later(3.5f, together({shown("A0070_10.plist", then, .5f, 2), shown("A0070_11.plist", then, .5f, 2)})),
        later(3.9f, shown("A0070_08.plist", then + DP(-30, 41), 1, .2f)),
    };
    // The third stream starts from the slot, and only if this step takes a card. cost_ is still
    // that of the step just made, as show has not run since.
    if (needsMaterial()) steps.push_back(gather("A0070_03.plist", "A0070_06.plist", slot_->at(), hero + DP(0, 60)));
    playThen(ground, together(steps), {this, &YCardBreakthrough::tell});
  }

  void tell() {
    // Saved first, because show(nullptr) clears next_ along with everything else.
    const Ref<KCardInfoModel> grown = next_;
    show(nullptr);
    next_ = grown;
    // The right panel gets him one step lower as the form to compare with. That copy is a
    // temporary which lasts until this call returns.
    then_->show(*grown, withLevel(*grown, grown->getCardStrengthLev() - 1).get());
    leadership_[1]->setText(fmt("%d", grown->getCardModelImperiumNeed()));
    const bool done = grown->getCardStrengthLev() >= highest;
    alert(done ? words("Y-035", grown->getCardInfo()->getCardName()) : words("Y-017"), {this, [=, this] {
                                                                                          // At the top he stays in the right panel and the
                                                                                          // left one stays empty. growing_ is held until the
                                                                                          // alert is answered, since a refresh without hero_
                                                                                          // would clear that panel.
                                                                                          if (done) growing_ = false;
                                                                                          else flyBack(grown);
                                                                                        }});
  }

  // What he has become takes his place, ready for the next step.
  void flyBack(const Ref<KCardInfoModel>& grown) {
    show(nullptr);
    // Halfway between the two panels and raised by 55, used for both bends so that the card flies
    // in an arch.
    const Vec to = now_->heroAt(), over = (to + then_->heroAt()) / 2 + DP(0, 55);
    auto* card =
        put(ground, LHearCard::createCard(grown->getCardInfo()->getCardSerialNum(), grown->getCardStrengthLev()),
            {.at = then_->heroAt(), .z = 99, .scale = .9f});
    // The wait of .2 and the flight of .4 seconds end at .6, just when the delayed call below
    // fills the left panel. That call does not depend on the card, so the round also ends if no
    // picture could be made.
    if (card)
      card->run(
          seq(delay(.2f), all(curveTo(.4f, over, over, to), seq(scaleTo(.2f, 1.4f), scaleTo(.2f, .9f))), removeSelf()));
    after(.6f,
          untouched(this,
                    {this, [=, this] {
                       growing_ = false;
                       // Fetched anew by its id, because grown is only the copy made for the
                       // preview. From here on the screen follows the player's real card.
                       show(KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(grown->getCardId()));
                       then_->appear();
                       scaled(YParticleShow::create("faguang_blue2.plist", to, .5f, .5f), 1.4f)->startActionIn(ground);
                     }}));
  }

  HeroPanel *now_, *then_;
  std::array<Label*, 2> leadership_;
  Label *level_, *owned_;
  NumberSlot *coins_, *souls_;
  LButton* slot_;
  Node* given_; // on the slot
  LMenu* button_;
  Followed<KCardInfoModel> hero_{this, &YCardBreakthrough::refresh}, material_{this, &YCardBreakthrough::refresh};
  // A copy one step ahead of hero_, or after a step the grown hero while hero_ is empty.
  Ref<KCardInfoModel> next_;
  // Empty without a hero, or if the row for his next step cannot be read.
  std::optional<Cost> cost_;
  bool growing_ = false;
};
static const screens::Row row("YCardBreakthrough", [] { return make<YCardBreakthrough>(); });
