// Greets the player on the first visit of each day: he turns one of six cards, sees what the others would have brought,
// and what he has won.
#include "data/texts.h"
#include "engine/io/sound.h"
#include "engine/text/digits.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/rewards.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/modal_page.h"
#include "ui/reward_icon.h"

using namespace eng;

namespace {

constexpr int cards = 6, columns = 3;

// The limits belong to the smaller picture: 5000 coins still show the small heap, 5001 the big
// one. Other kinds of reward bring their own icon.
Ref<Node> pictureOf(const Ref<YDropNode>& reward) {
  const int count = reward->getDropThingCount();
  switch (reward->getDropType()) {
  case DropCoin: return picture(count > 5000 ? "reward_jin5.jpg" : "reward_jin2.jpg");
  case DropPrepaid: return picture(count > 50 ? "reward_zuan5.jpg" : "reward_zuan2.jpg");
  default: return TDropIcon::createWithInfo(reward);
  }
}

Ref<Node> faceOf(const Ref<YDropNode>& reward) {
  Ref<Node> face = picture("lottery_bg.png");
  put(face.get(), tryPicture(fmt("lottery_name_%d.png", int(reward->getDropType()))), {.at = DP(43, 113), .z = 2});
  put(face.get(), pictureOf(reward), {.at = DP(49, 72), .z = 1});
  put(face.get(), digits(fmt(":%d", reward->getDropThingCount()), "other/number_1.png", DS(11, 15)),
      {.at = DP(49, 32), .anchor = {.5f, .5f}, .z = 2, .scale = .8f});
  return face;
}

// Runs in one direction: choose sends the request, answered turns the won card and then the others
// by timer, and showReward replaces the table with the prize. The next button is also the
// permission to go, since mayLeave only asks whether it is visible. It therefore stays hidden
// until the prize is shown or the request is refused.
class WDailyLogRewardLayer : public ModalPage, public KUserInformationNotification {
public:
  WDailyLogRewardLayer() : ModalPage(-129, 150) {
    // Must come before addCards, which puts its table into the box made here.
    addWelcome();
    addCards();
    next_ = put(this, LMenu::create("button2_bg.png", "button2_bg_pressed.png"),
                {.at = CCPDefine::rbCCPointMake(5, 0), .anchor = {1, 0}, .z = 3, .hidden = true});
    next_->setSprite(picture("cell_next.png"));
    next_->setTarget(this, &WDailyLogRewardLayer::leave);
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
  }

  void onEnter() override {
    ModalPage::onEnter();
    // The guide is held back while this page is open; leave must be the way out, because it
    // resumes the guide.
    KPlayerGuideSystem::shareKPlayerGuideSystem()->park();
  }

private:
  void addWelcome() {
    auto* strip = put(this, picture("other/daily_login_rewards_background_box.png"),
                      {.at = {size().w / 2, size().h}, .anchor = {.5f, 1}, .z = 2});
    put(strip, picture("daily_introduction_icon.png"), {.at = DP(52, 44)});
    words_ = put(strip, make<Node>(), {.at = DP(200, 50)});
    say("A-004");
    box_ =
        put(this, picture("other/card_upgrade_evolve_background_box.png"), {.at = {size().w / 2, size().h - D(273)}});
    put(box_, picture("title_thanks_landing.png"), {.at = DP(158, 328)});
  }

  void say(std::string_view key) {
    words_->clear();
    auto* label = put(words_, fitted(words(key), D(12), DS(190, 50), {.box = {D(190), 0}, .align = Align::Left}));
    outline(label, D(1));
  }

  void addCards() {
    table_ = put(box_, make<Node>(), {.at = DP(13, 40)});
    for (int i = 0; i < cards; i++) {
      auto button = LMenu::create("card_hero/card_back.png");
      const Size card = button->size();
      // Whole division gives the row and the remainder the column. Card 4 is in column 1 and row
      // 1, so its middle is at 1.5 widths and 1.5 heights. The extra node is what turns later,
      // with the button as its child.
      auto* place =
          put(table_, make<Node>(), {.at = {card.w * (float(i % columns) + .5f), card.h * (float(i / columns) + .5f)}});
      place->setSize(card);
      place->setAnchor({.5f, .5f});
      places_[size_t(i)] = place;
      buttons_[size_t(i)] = put(place, button, {.at = place->middle()});
      button->setTarget(this, [this, i] { choose(i); });
    }
  }

  // The references are weak, so buttons that are gone are passed over.
  void enable(bool on) {
    for (auto& button : buttons_)
      if (button) button->setTouchEnabled(on);
  }

  void choose(int card) {
    // Locked before the request goes out, so that a second card cannot be chosen while the answer
    // is awaited.
    enable(false);
    next_->setVisible(false);
    chosen_ = card;
    YNetManager::shareYNetManager()->ask(26, {}, {this, &WDailyLogRewardLayer::answered});
  }

  // Without an answer he can try again, and whoever is refused can also go on.
  void answered(bool failed, const Fields& answer) {
    const int code = answer.result(failed);
    if (code != 0) {
      enable(true);
      next_->setVisible(true);
      return void(refused(code, {"B-089"}));
    }
    KUserInformationModel::shareKUserInformationModel()->setIsLoginRewards(0);
    auto rewards = YDropNode::read(answer, 1);
    // Success without a reward has nothing to turn, and won_ would have no first entry to take.
    if (rewards.empty()) return leave(); // he has had it already
    won_ = rewards[0];
    won_->getAwardLogic();
    turn(chosen_, won_);
    // Raised above its neighbours, because it grows to 1.2 times its size again and again.
    places_[size_t(chosen_)]->setZ(10);
    places_[size_t(chosen_)]->run(seq(delay(.8f), forever(seq(scaleTo(.3f, 1.2f), scaleTo(.3f, 1)))));
    // The list is copied into the timer, as the local one ends with this method. With card 2
    // chosen, rewards 1 and 2 go to places 0 and 1, place 2 is skipped without using one up, and
    // reward 3 goes to place 3. If there are fewer rewards, the last cards stay unturned.
    after(.5f, [this, rewards] {
      for (size_t other = 1, place = 0; other < rewards.size() && place < cards; place++)
        if (int(place) != chosen_) turn(int(place), rewards[other++]);
    });
    after(3, [this] { showReward(); });
  }

  void turn(int card, const Ref<YDropNode>& reward) {
    auto* place = places_[size_t(card)];
    auto face = faceOf(reward);
    face->setAt(place->middle());
    face->setScaleX(-1); // it is seen from behind
    place->run(WFlopCardAnimation::createWithSprite(place, face));
  }

  void showReward() {
    // The places go with the table, so no card may be turned after this. The timer for the other
    // cards is shorter and has run by then.
    table_->remove();
    say("A-005");
    const Vec centre = box_->middle();
    outline(put(box_, text(words("Z-733"), D(12), {.color = {235, 228, 230}}), {.at = centre + DP(0, 113)}), D(1));
    put(box_, slice("bg_title_second.png", DS(190, 23)), {.at = centre + DP(0, 90)});
    auto icon = TDropIcon::createWithInfo(won_);
    if (icon) outline(put(box_, fitted(icon->getIconName(), D(16), DS(180, 22)), {.at = centre + DP(0, 90)}), D(1.5f));
    // A hero is shown as his full card, anything else with the same face that the turned card had.
    const bool hero = won_->getDropType() == DropCard;
    const Ref<Node> shown = hero ? Ref<Node>(LHearCard::createCard(won_->getDropThingNumber())) : faceOf(won_);
    put(box_, shown, {.at = centre + DP(0, 0)});
    put(box_, picture("tips_background.png"), {.at = centre - DP(0, 112)});
    put(box_, fitted(words("A-013"), D(10), DS(170, 40), {.box = {D(170), 0}, .color = {192, 163, 133}}),
        {.at = centre - DP(0, 112)});
    next_->setVisible(true);
  }

  // He has had it, though the answer was lost.
  void userStateNotification(int) override {
    // Once won_ is set the cleared flag is expected, and the page must stay open to show the
    // prize.
    if (!won_ && !KUserInformationModel::shareKUserInformationModel()->getIsLoginRewards()) leave();
  }

  bool mayLeave() const override { return next_->visible(); }
  void leave() override {
    closeScreen(this);
    KPlayerGuideSystem::shareKPlayerGuideSystem()->resume();
  }

  Node *words_, *box_, *table_;
  LMenu* next_;
  std::array<Node*, cards> places_{};
  std::array<Weak<LMenu>, cards> buttons_; // until their cards are turned
  int chosen_ = 0;
  Ref<YDropNode> won_;
};
const screens::Row row("WDailyLogRewardLayer", [] { return make<WDailyLogRewardLayer>(); });

} // namespace
