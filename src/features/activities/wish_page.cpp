// The player's wish in its shrine, and the buttons to choose one and to pray.
#include "activities/wish_choice.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/draw/sheet.h"
#include "engine/widgets/bar.h"
#include "navigation/content_page.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/moving_label.h"
#include "ui/reward_icon.h"

#include <algorithm>

using namespace eng;

namespace {

using Wishes = WPrayDesireConnectServer;
Wishes* wishes() { return Wishes::shareWPrayDesireConnectServer(); }

// Everything drawn here comes from now_, which show() replaces as a whole. The server's answers
// reach it through told() after a request of the page itself, through seen() after a reload, and
// through prayed() after a prayer.
class WPrayDesireLayer : public RMessageContentBaseLayer {
public:
  WPrayDesireLayer() {
    shrine_ = put(this, picture("praydesire_obj_selected_bg.png"), {.at = middle() + DP(0, 30)});
    put(shrine_, picture("praydesire_light_box.png"), {.at = niche(), .z = 1})
        ->run(forever(seq(fadeTo(.9f, 246), fadeTo(.9f, 0))));
    thing_ = put(shrine_, make<Node>(), {.at = niche(), .z = 2});
    name_ = put(shrine_, make<GLabelMoveable>("", D(13), Style{.color = {255, 205, 10}}), {.at = DP(127, 243), .z = 3});
    // The two labels meet at x 127, one ending and the other beginning there. So "3" and "/10"
    // read as one text in two colours and stay joined however many digits they have.
    prayed_ = put(shrine_, text("", D(13), {.color = {255, 60, 40}}), {.at = DP(127, 62), .anchor = {1, .5f}});
    needed_ = put(shrine_, text("", D(13)), {.at = DP(127, 62), .anchor = {0, .5f}});
    progress_ = put(shrine_, bar("praydesire_progress_in.png"), {.at = DP(127.5f, 31), .z = 1});
    progress_->origin = {0, 0};
    progress_->setPercent(0);

    const float foot = shrine_->box().y;
    choose_ =
        put(this, captioned("btn_title_select_obj.png", DS(90, 40)), {.at = {size().w / 2 - D(65), foot - D(22)}});
    choose_->setTarget(this, &WPrayDesireLayer::choose);
    pray_ = put(this, captioned("btn_title_praydesire.png", DS(90, 40)), {.at = {size().w / 2 + D(65), foot - D(22)}});
    pray_->setTarget(this, &WPrayDesireLayer::pray);
    hint_ = put(this, text("", D(11)), {.at = {size().w / 2, foot - D(50)}});
    // Draws the state without a wish, so that all texts, buttons and the niche are filled before
    // the first answer arrives.
    show({});
    choose_->setTouchEnabled(false); // until the server has told how it stands
    guideOnce(37, 1112);
  }

  void onEnter() override {
    RMessageContentBaseLayer::onEnter();
    // Asks each time the page enters, not just when it is built, so coming back to it brings the
    // present state.
    refresh();
  }

private:
  static Vec niche() { return DP(127, 147); }

  void refresh() { wishes()->requestPrayDesireInfo({this, &WPrayDesireLayer::told}); }

  void told(const Wishes::Present& now) {
    // Happens for every answer, even a failed one, or the button would stay dead after a single
    // lost request.
    choose_->setTouchEnabled(true);
    seen(now);
    if (now.code == Wishes::Present::Ended) alert("W-048", {this, &WPrayDesireLayer::openChoice});
    else refused(now.code, {"B-089"});
  }

  void seen(const Wishes::Present& now) {
    // A failed request says nothing about the wish, so the last known state remains. Other codes
    // are shown: with them exists is false, and the shrine becomes empty.
    if (now.code != Fields::failed) show(now);
  }

  void show(const Wishes::Present& now) {
    // Must be worked out before now_ is overwritten. While the icon is the same, the thing and its
    // running effects are left alone and only numbers, buttons and bar change.
    const bool sameThing = now_.exists && now.exists && now.wish.icon == now_.wish.icon;
    now_ = now;
    // Once prayers have been spent, the same button gives the wish up; choose() tells the two
    // cases apart by the same number.
    choose_->setSprite(picture(now.prayed > 0 ? "btn_title_cancel_praydesire.png" : "btn_title_select_obj.png"));
    pray_->setTouchEnabled(now.exists && now.mayPray);
    hint_->setText(now.exists ? words("B-504", now.wish.days) : words("B-503"));
    prayed_->setText(now.exists ? fmt("%d", now.prayed) : "");
    needed_->setText(now.exists ? fmt("/%d", now.wish.prayers) : "");
    // With 5 prayers of 10 the part is .5. A wish that needs 0 counts as full, which also avoids
    // dividing by zero, and more prayers than needed stop at 100 percent.
    const float part = now.wish.prayers > 0 ? float(now.prayed) / float(now.wish.prayers) : 1;
    const float percent = now.exists ? std::min(part, 1.f) * 100 : 0;
    // The time grows with the distance, so the bar moves at one speed: from 40 to 50 percent takes
    // 10 / 1000 = .01, from 0 to 50 takes .05.
    progress_->run(fillTo(std::abs(percent - progress_->percent()) / 1000, percent));
    if (!sameThing) showThing();
  }

  // Rebuilds the niche from now_, so show() has to store the new state first. A wish with a
  // picture gets a general name; a hero is drawn as a card and other things as an icon, each with
  // its own name.
  void showThing() {
    thing_->clear();
    if (!now_.exists) {
      name_->setText("");
      YParticleSpawn::create({glow("A0087_01.plist", DP(0, 0)), glow("A0087_02.plist", DP(0, 0))})
          ->startActionIn(thing_);
      return;
    }
    glow("A0088_01.plist", {})->startActionIn(thing_, 0);
    put(thing_, picture("praydesire_mask.png"));
    const auto reward = now_.wish.reward();
    if (now_.wish.hasPicture()) {
      put(thing_, picture(now_.wish.icon), {.z = 10, .scale = 1.3f});
      name_->setText(words("Z-600"));
    } else if (reward->getDropType() == DropCard) {
      const int hero = reward->getDropThingNumber();
      put(thing_, LHearCard::createCard(hero), {.z = 10, .scale = .9f});
      name_->setText(KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName());
    } else if (auto icon = TDropIcon::createWithInfo(reward)) {
      name_->setText(icon->getIconName());
      put(thing_, icon, {.z = 10, .scale = 1.3f});
    }
    name_->makeLabel(D(102));
  }

  static EffectStep glow(const char* file, Vec at) { return YParticleShow::create(file, at, -1, .4f); }

  // The button that chooses, or gives up what the player has prayed for.
  void choose() {
    // Nothing has been prayed yet and nothing can be lost, so the choice opens without a question.
    if (now_.prayed == 0) return openChoice();
    ask("A-214", {this, [this] {
                    // Id 0 gives up the present wish. Unless the request failed, the state is
                    // asked for again, and the shrine is redrawn by that answer and not by this
                    // one.
                    wishes()->selectPrayDesireObject(0, {this, [this](int code) {
                                                           if (code != Fields::failed) refresh();
                                                         }});
                  }});
  }
  // Hands over refresh, which the choice calls after it has closed, so the new wish appears here.
  void openChoice() { overlayScreen(make<WPrayDesireObjectsLayer>(Call<void()>{this, &WPrayDesireLayer::refresh})); }

  void pray() {
    const Call<void()> send{this, [this] { wishes()->doPrayDesire({this, &WPrayDesireLayer::prayed}); }};
    // Just the first prayer for a wish asks for consent. Later ones are sent at once.
    if (now_.prayed > 0) send();
    else ask("W-047", send);
  }

  void prayed(const Wishes::Prayer& prayer) {
    enum { Closed = 1, NoWish, PrayedToday, Ended };
    // Starts from a copy, since the answer to a prayer carries neither icon nor type. Keeping them
    // lets show() see the same thing and leave its picture in place.
    auto now = now_;
    if (prayer.code != 0) {
      if (prayer.code == Ended) alert("W-046", {this, &WPrayDesireLayer::openChoice});
      else refused(prayer.code, {"B-089", "W-049", "W-050"});
      // NoWish, PrayedToday and Ended show that the page was behind the server, so it asks again.
      // For Closed there is nothing new to learn.
      if (prayer.code > Closed) refresh();
      return;
    }
    now.mayPray = false;
    now.prayed = prayer.prayed;
    now.wish.days = prayer.days;
    now.exists = prayer.goesOn;
    // A wish that came true leaves no remains: the whole state is reset, and show() then empties
    // the niche and sets the bar back to 0.
    if (!now.exists) now = {};
    show(now);
    if (prayer.goesOn) {
      // Comes after show(), which may clear thing_ and would take the burst with it.
      auto burst = YParticleShow::create("A0071_06.plist", {}, .5f, 1);
      const bool hero = now.wish.type == DropCard;
      // The burst is stretched to what stands in the niche: wide and tall for a hero's card, flat
      // for an icon.
      if (auto* particles = burst->getParticle()) {
        particles->setScaleX(hero ? 1.4f : 1);
        particles->setScaleY(hero ? 1.5f : .85f);
      }
      burst->startActionIn(thing_, 20);
    }
    // Runs whether or not the wish goes on, for whatever the answer brought. A reward without an
    // icon is announced with an empty name.
    for (auto& reward : prayer.rewards) {
      const auto icon = TDropIcon::createWithInfo(reward);
      LAwardAlertView::shareAwardAlertView()->gainAlert(reward, words("B-505", icon ? icon->getIconName() : ""));
    }
  }

  const Sheet sheet_{"praydesire_ui.plist"};
  // The state last shown. choose() and pray() decide by it without asking the server.
  Wishes::Present now_;
  Node *shrine_, *thing_;
  GLabelMoveable* name_;
  Label *prayed_, *needed_, *hint_;
  Bar* progress_;
  LMenu *choose_, *pray_;
  // Uses seen() and not told(), so an update that the player didn't ask for brings no alerts.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] {
                                        wishes()->requestPrayDesireInfo({this, &WPrayDesireLayer::seen});
                                      }};
};
const screens::Row row("WPrayDesireLayer", [] { return make<WPrayDesireLayer>(); });

} // namespace
