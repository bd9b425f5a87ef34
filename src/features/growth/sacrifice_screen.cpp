// Turns heroes, or fragments of heroes, into hero souls.
#include "data/texts.h"
#include "effects/light.h"
#include "growth/fragment_choice.h"
#include "heroes/card_list.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/fragments.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/rolling_numbers.h"

using namespace eng;
using namespace light;

// Lets the player choose up to 30 heroes or kinds of fragments, previews the souls they will give,
// and burns them on an altar. Chosen heroes are kept in the shared hub, chosen fragments in
// fragments_, and show() derives heads, yield and button from whichever applies. Control runs from
// choose() to send(), then, once the server has agreed, through burn() to finish(), which empties
// the choice. From burn() to finish() burning_ holds back show() and refresh(), so that news from
// the server does not disturb the animation.
enum immolationViewType { kImmolationViewHero, kImmolationViewFragment };

namespace {
constexpr int most = 30; // heroes or kinds of fragments

// The slots around the altar, and the beam that reaches it from each.
struct Slot {
  Vec at, beam;
  float length, turn;
};
// show() puts no more heads on the altar than there are entries here, which lets burn() use the
// index of a head for its slot.
const std::array<Slot, 6> slots{{{{66, 130}, {64, 130}, 1.2f, 68},
                                 {{58, 205}, {54, 210}, 1.4f, 114},
                                 {{117, 263}, {93, 263}, 1.2f, 140},
                                 {{203, 264}, {223, 264}, 1.2f, 219},
                                 {{264, 217}, {266, 211}, 1.4f, 250},
                                 {{254, 133}, {256, 133}, 1.4f, 300}}};
} // namespace

class ZHeroImmolationView : public FramedScreen, public KUserInformationNotification {
public:
  explicit ZHeroImmolationView(immolationViewType type)
      : FramedScreen(type == kImmolationViewHero ? "title_hero_sacrifice.png" : "title_fragment_immolation.png"),
        type_(type) {
    // The hub is shared, so heroes left over from an earlier choice must go before show() reads
    // them.
    hub()->choose(LHeroCardListController::Immolation, {});
    hub()->listPlaces.erase(HeroChoice::Immolation);
    content_ = put(this, make<Node>(), {.at = {0, size().h / 2 - D(189)}});
    addAltar();
    addSouls();
    put(content_,
        fitted(words(type == kImmolationViewHero ? "B-170" : "B-171"), D(10), DS(280, 14), {.color = {197, 214, 217}}),
        {.at = DP(162, 71)});
    button_ = put(content_, captioned("btn_confirm_-sacrifice.png", DS(109, 39), {this, &ZHeroImmolationView::send}),
                  {.at = DP(164, 44)});
    followBelongings(this, &ZHeroImmolationView::refresh);
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
    // Comes last, because it uses the button, the light and the labels made above.
    show(false);
  }
  void onExit() override {
    // The hub would keep the choice after this screen has gone. It is cleared only if there is a
    // hub.
    if (auto* hub = LHeroCardListController::peekHeroCardListController())
      hub->choose(LHeroCardListController::Immolation, {});
    FramedScreen::onExit();
  }

private:
  static LHeroCardListController* hub() { return LHeroCardListController::shareHeroCardListController(); }

  void addAltar() {
    put(content_, slice("other/upgrade_evolve_background.png", DS(297, 235)), {.at = DP(14, 75), .anchor = {0, 0}});
    put(content_, picture("sacrifice_line.png"), {.at = DP(162, 175)});
    shadow_ = put(content_, picture("sacrifice_yinying.png"), {.at = DP(162, 170), .z = 2, .scale = 2, .hidden = true});
    altar_ = put(content_, picture("sacrifice_center.png"), {.at = DP(162, 175), .z = 10});
    light_ = put(altar_, picture("sacrifice_light.png"), {.at = altar_->middle(), .scale = 2, .hidden = true});
    // Runs on while the light is hidden, so show() only has to switch its visibility.
    light_->run(forever(seq(fadeTo(3, 255), fadeTo(2, 127))));
    for (auto& slot : slots) {
      auto* button = put(content_, LButton::create("none_card_slot_small.png"), {.at = DP(slot.at.x, slot.at.y)});
      // The slots all open the same list; which of them was tapped makes no difference.
      button->setTarget(this, &ZHeroImmolationView::choose);
      put(button, LMarquee::create(), {.at = button->middle(), .scale = .6f});
    }
  }

  void addSouls() {
    auto* bar = put(content_, picture("yemei_equip_title_bg.png"), {.at = DP(162, 104)});
    put(bar, picture("card_ghost_icon.png"), {.at = DP(4, 7), .scale = .8f});
    souls_ = LNumber::create(bar, {});
    souls_->setScale(.65f);
    gain_ = put(bar, text("", D(10), {.font = "Helvetica-Bold", .color = {48, 255, 6}}), {.anchor = {0, .5f}});
    gain_->run(forever(seq(fadeIn(1.2f), fadeOut(.6f))));
  }

  // The choice.

  void choose() {
    if (type_ == kImmolationViewFragment) {
      // The list starts from fragments_ and returns a whole choice that replaces it. refresh()
      // then trims this to what is owned and draws it.
      const Call<void(const FragmentList&)> take{this, [this](const FragmentList& chosen) {
                                                   fragments_ = chosen;
                                                   refresh();
                                                 }};
      return pushScreen(screen("KFragmentLayer", make<FragmentChoice>(most, fragments_, take)));
    }
    // The chosen heroes stay in the hub, so the call has nothing to take over and only draws them.
    pushScreen(make<LCardListShow>(
        HeroChoice{.kind = HeroChoice::Immolation, .limit = most, .chosen = {this, [this] { show(false); }}}));
  }
  CardList heroes() const { return hub()->getChosen(LHeroCardListController::Immolation); }

  // The first six of them, what they will give, and what the player has.
  void show(bool animated) {
    // During the animation the heads must not come back, and finish() still needs yield_ as it is.
    if (burning_) return;
    clearHeads();
    int count = 0;
    yield_ = 0;
    // Counts the souls of everything chosen but shows only the first six: 8 heroes worth 10 souls
    // each give a yield of 80 and six heads.
    const auto add = [&](Ref<LHearCard> head, int souls) {
      yield_ += souls;
      if (count < int(slots.size()))
        if (auto* shown = put(content_, std::move(head), {.at = DP(slots[count].at.x, slots[count].at.y), .z = 9}))
          heads_.push_back(shown);
      count++;
    };
    // A hero gives his own souls, a kind of fragment its souls times the chosen number: 4 pieces
    // at 5 give 20.
    if (type_ == kImmolationViewHero)
      for (auto& hero : heroes())
        add(LHearCard::createHead(hero->getCardInfo()->getCardSerialNum(), hero->getCardStrengthLev()),
            hero->getCardCore());
    else
      for (auto& fragment : fragments_)
        add(LHearCard::createHeadFragmentWithFragmentId(fragment->getFragmentSerialNum()),
            fragment->getFragmentInfo()->getCardCore() * fragment->getFragmentNum());
    // With nothing chosen the button does not react and the light is out.
    button_->setTouchEnabled(count > 0);
    light_->setVisible(count > 0);
    showSouls(animated);
  }
  void clearHeads() {
    for (auto& head : heads_)
      if (head) head->remove();
    heads_.clear();
  }
  void showSouls(bool animated) {
    const int souls = KUserInformationModel::shareKUserInformationModel()->getCardCore();
    // The room grows with the number of digits: 4 digits give 15 + 24 = 39 units, and the gain
    // follows at 42.
    const float right = D(15 + 6 * float(std::to_string(souls).size()));
    souls_->setAt({right, D(7)});
    souls_->setString(souls, animated);
    gain_->setText(fmt("+%d", yield_));
    gain_->setVisible(yield_ != 0);
    gain_->setAt({right + D(3), D(8)});
  }

  // What the server tells meanwhile may have taken some of them away.
  void refresh() {
    // finish() empties the choice anyway, so nothing needs trimming while the altar burns.
    if (burning_) return;
    for (auto& chosen : fragments_) {
      // 5 chosen with 3 still owned become 3; with none left the number falls to 0 and the entry
      // is erased below.
      const int owned = KFragmentSystem::shareKFragmentSystem()->countOf(chosen->getFragmentSerialNum());
      chosen->setFragmentNum(std::min(chosen->getFragmentNum(), owned));
    }
    std::erase_if(fragments_, [](auto& chosen) { return chosen->getFragmentNum() <= 0; });
    show(false);
  }
  // Not held back by burning_, since it changes only the numbers and leaves heads and choice
  // alone.
  void refreshCardCoreNotification() override { showSouls(true); }

  // The request, and what comes of it.

  void send() {
    // Everything chosen is sent, not only the six that are shown: an id for a hero, or kind and
    // number as a pair for fragments.
    Fields fields;
    if (type_ == kImmolationViewHero)
      for (auto& hero : heroes()) fields.add(hero->getCardId());
    else
      for (auto& fragment : fragments_) {
        fields.add(fragment->getFragmentSerialNum());
        fields.add(fragment->getFragmentNum());
      }
    if (fields.count() == 0) return;
    auto* server = KFragmentSystem::shareKFragmentSystem();
    const Answer<SoulsGained> told{this, [this](const SoulsGained& gained) {
                                     if (gained.result == Fields::failed)
                                       fragments_.clear(); // he may have more of them
                                     if (!refused(gained.result, {type_ == kImmolationViewHero ? "B-174" : "B-175"}))
                                       burn(gained.rare);
                                   }};
    if (type_ == kImmolationViewHero) server->protocol_134_cardFusion(fields, told);
    else server->protocol_137_fragmentFusion(fields, told);
  }

  // The altar rises, beams reach it from the slots, and it sinks back in light.
  void burn(int rare) {
    // Set before the first step, so that a notification between the steps cannot redraw the heads
    // or reset yield_.
    burning_ = true;
    eng::sound::effect("audio/065_1.mp3");
    // Rises by 10 here and sinks by 10 later, with the scale back at 1, so that the altar ends
    // where it began and can rise again. The shadow moves the other way, by 40, and returns to its
    // scale of 2.
    altar_->run(sineOut(all(scaleTo(.5f, 1.1f), moveBy(.5f, DP(0, 10)))));
    shadow_->setVisible(true);
    shadow_->run(sineOut(all(scaleTo(.5f, 1.7f), moveBy(.5f, DP(0, -40)))));

    std::vector<EffectStep> beams;
    // At least one beam appears, even if no head could be shown. The beams are counted here
    // because clearHeads() empties heads_ before they are played.
    for (size_t i = 0; i < std::max<size_t>(1, heads_.size()); i++) {
      const auto& slot = slots[i];
      beams.push_back(scaled(YParticleShow::create("A0071_06.plist", DP(slot.at.x, slot.at.y), 2, .5f), .8f));
      beams.push_back(later(.6f, shaped(YParticleShow::create("A0024_07.plist", DP(slot.beam.x, slot.beam.y), 1.3f),
                                        .5f, slot.length, slot.turn)));
    }
    const auto flare = [](const char* file, float seconds, float linger) {
      return YParticleShow::create(file, DP(162, 185), seconds, linger);
    };
    const auto sinks = [this] {
      altar_->run(sineIn(all(scaleTo(.3f, 1), moveBy(.3f, DP(0, -10)))));
      shadow_->run(sineIn(all(scaleTo(.3f, 2), moveBy(.3f, DP(0, 40)))));
    };
    // The first delay lasts as long as the rise, .5 seconds; only then do the heads vanish and the
    // beams start. The altar sinks after the flares, and the delay of .3 seconds covers its way
    // down before the last light. finish() ends the chain and is the only place that resets
    // burning_, so a step added here must come to an end, or the screen stays without updates.
    inTurn({YParticleDelay::create(.5f), YParticleCallfunc::create({this, &ZHeroImmolationView::clearHeads}),
            together(beams),
            together({flare("A0071_01.plist", 1.5f, .5f), flare("A0071_02.plist", 3.3f, .4f),
                      later(2.1f, flare("A0071_03.plist", .5f, .4f)), later(2.3f, flare("A0071_05.plist", .2f, .4f))}),
            YParticleCallfunc::create({this, sinks}), YParticleDelay::create(.3f),
            YParticleShow::create("pugong_jinzhankanji_02.plist", DP(162, 175), 1, .4f),
            YParticleCallfunc::create(untouched(this, {this, [=, this] { finish(rare); }}))})
        ->startActionIn(content_);
  }

  void finish(int rare) {
    // Kept aside, because show() counts yield_ anew and an empty choice gives 0.
    const int gained = yield_;
    // Must be false before show(), which would otherwise return at once. The choice must be empty
    // by then too, or what was just burnt would lie on the altar again.
    burning_ = false;
    shadow_->setVisible(false);
    fragments_.clear();
    hub()->choose(LHeroCardListController::Immolation, {});
    hub()->listPlaces.erase(HeroChoice::Immolation);
    show(true);
    // This award is announced only if there is one, in addition to the souls.
    if (rare > 0)
      LAwardAlertView::shareAwardAlertView()->gainAlert(make<YDropNode>(DropSingularity, 0, 1, rare), words("B-172"));
    alert(words("B-173", gained));
  }

  // As a member it is set up before the constructor's body makes the pictures of the altar.
  const Sheet sheet_{"hero_sacrifice.plist"}; // of the altar
  const immolationViewType type_;
  Node *content_, *altar_, *shadow_, *light_;
  LNumber* souls_;
  Label* gain_;
  LMenu* button_;
  // Weak, so that clearHeads() can skip a head that is already gone.
  std::vector<Weak<Node>> heads_;
  FragmentList fragments_; // that the player has chosen; the hub keeps chosen heroes
  // Set by show() and read again in finish(), so it has to last through the animation.
  int yield_ = 0;
  bool burning_ = false;
};
// The number 1 opens the screen for fragments, any other for heroes.
static const screens::Row row("ZHeroImmolationView", [](const Value& about) {
  return make<ZHeroImmolationView>(about.number() == 1 ? kImmolationViewFragment : kImmolationViewHero);
});
