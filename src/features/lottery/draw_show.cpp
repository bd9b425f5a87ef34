/*
 * Plays the animation that fits the prizes of a draw on a black page, then hands control back
 * through over_. The constructor picks a show, and whichever it is reports its end through one
 * callback, which makes the page closable and schedules leave. Touches go to tryToLeave, with
 * mayLeave answering from closable_. strike is the ball of fire with which both hero shows begin.
 */
#include "lottery/draw_show.h"

#include "effects/light.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/effects.h"

using namespace eng;
using light::later;
using light::scaled;
using light::together;

WLotteryAnimation::WLotteryAnimation(const std::vector<Prize>& prizes, Call<void()> over)
    : ModalPage(-138), over_(std::move(over)), oneHero_(prizes.size() == 1 && prizes[0].kind == Prize::Hero) {
  put(this, shade(black, 255));
  put(this, picture("other/lottery_animation_background.jpg"), {.at = middle()});
  // Runs when the show has ended. If no tap closes the page before, leave follows three seconds
  // later.
  const Call<void()> ended{this, [this] {
                             closable_ = true;
                             after(3, {this, &WLotteryAnimation::leave});
                           }};
  if (oneHero_) put(this, heroShow(prizes[0].serial, ended), {.z = 10});
  else if (prizes.size() == 1) put(this, chestShow(prizes[0].serial, ended));
  else {
    std::vector<int> heroes;
    for (auto& prize : prizes)
      if (prize.kind == Prize::Hero) heroes.push_back(prize.serial);
    // Several prizes without a hero have no show of their own, so the end is scheduled at once and
    // the page still closes by the usual way.
    if (heroes.empty()) after(0, ended);
    else put(this, heroesShow(heroes, ended), {.z = 10});
  }
  after(1, [this] { closable_ = true; }); // not by the tap that began the draw
}

void WLotteryAnimation::leave() {
  // Holds a reference across closeScreen, because oneHero_ and over_ are still read after the page
  // has been taken away.
  const Ref<Node> keep(this);
  closeScreen(this);
  if (oneHero_) guideOnce(GuideOpening, 6);
  over_();
}

void strike(Node* layer, Vec to, bool staysLit) {
  // The flight starts 110 to the left of the target and 230 above it; the tail and its sparks
  // follow the same line, shifted by beside.
  const Vec from = to + DP(-110, 230), beside{-10, 15};
  auto ball = YFramesMove::create("55_12.plist", "huoqiu_05.png", 1, 4, from, to, 1);
  if (auto* fire = ball->getFrames()) {
    fire->setScale(2);
    fire->run(forever(turnBy(.1f, 50)));
  }
  auto tail = YFramesMove::create("55_01.plist", "diyuzhiguang.png", 1, 1, from + beside, to + beside, 1);
  if (auto* glow = tail->getFrames()) {
    glow->setScale(5);
    glow->setTurn(KCommonFunction::getDoublePointRotation(from, to));
  }
  const auto burst = [&](const char* file, float seconds, float linger = 0) {
    return scaled(YParticleShow::create(file, to, seconds, linger), 2.2f);
  };
  together(
      {ball, YParticleMove::create("55_02.plist", from + beside, to + beside, 1), tail,
       later(.5f, together({light::sound("audio/c04.mp3"), burst("A0015_05.plist", 1), burst("A0015_01.plist", .5f, 1),
                            burst("A0015_02.plist", .5f), burst("A0015_03.plist", .3f, 1)}))})
      ->startActionIn(layer);
  // The lasting light is a second group on the same layer, timed from the same start: a glow after
  // 0.8 s, then a flash with its sound after 1.4 s.
  if (!staysLit) return;
  const Vec above = to + DP(0, 5);
  together({later(.8f, scaled(YParticleShow::create("A0015_04.plist", above, 1, 1), 2)),
            later(1.4f, together({light::sound("audio/c05.mp3"),
                                  scaled(YParticleShow::create("faguang_white2.plist", above, 2), 1.6f)}))})
      ->startActionIn(layer);
}
