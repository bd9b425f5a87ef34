// One hero is drawn: a ball of fire brings his card, which is built piece by piece. Each piece lands with a blow.
#include "effects/light.h"
#include "lottery/draw_show.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/effects.h"

using namespace eng;
using light::scaled;
using light::together;

namespace {

// Control runs along a chain of timers: strike, for a rare hero gatherLight, then showCard, whose
// last timer starts unrollFlag. ended_ is called at the end of that chain, or by showCard at once
// if the card has no picture, so the page that waits for it can close in either case.
class WHero_Single_Animation : public Layer {
public:
  // The camp is read from the card data while the members are set up, so the serial must be one
  // that the card system knows. Both ways go on two seconds after the strike: serial 1237 ends in
  // 7 and takes the way through gatherLight, 1232 goes straight to showCard.
  WHero_Single_Animation(int hero, Call<void()> ended)
      : hero_(hero), camp_(KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardIngroup()),
        ended_(std::move(ended)) {
    strike(this, place_, true);
    after(2, isRare(hero) ? Call<void()>{this, &WHero_Single_Animation::gatherLight}
                          : Call<void()>{this, &WHero_Single_Animation::showCard});
  }

private:
  static constexpr float size = 1.4f;

  // Somebody special: the light draws together for a breath, and stays behind him once he shows himself.
  void gatherLight() {
    constexpr float breath = 1.3f;
    sound::effect("audio/jihuo.mp3");
    auto* whirl = put(this, picture("lottery_ui/swirl_1.png"),
                      {.at = place_, .z = 0, .scale = 2.5f, .opacity = 0, .color = Color{255, 214, 130}});
    whirl->run(forever(turnBy(4, 360)));
    // The whirl shrinks from 2.5 to 0.2 in exactly the breath after which the timer below fires,
    // so it springs open again to 1.9 in the moment the card appears.
    whirl->run(seq(all(fadeTo(.6f, 255), easeIn(2, scaleTo(breath, .2f))), backOut(scaleTo(.4f, 1.9f))));
    scaled(YParticleShow::create("A0051_01.plist", place_, 2.3f, 1), 1.4f)->startActionIn(this, 2);
    after(breath, [this] {
      sound::effect("audio/jinhua3.mp3");
      scaled(YParticleShow::create("faguang_white2.plist", place_, 2, 1), 3)->startActionIn(this, 2);
      shake(4);
      showCard();
    });
  }

  // All times count from here. The frame comes at 1.5 s, the icon's box at 1.625 s, the outer box
  // at 2.325 s, the icon at 2.375 s and the flag at 3.55 s. The flag needs another 0.24 s, so
  // ended_ is called after about 3.8 s. Moving one piece means checking the others, since nothing
  // but these numbers keeps their order.
  void showCard() {
    auto card = tryPicture(fmt("image_hero_card/card_%d.png", hero_));
    if (!card) return ended_();
    put(this, card, {.at = place_ + DP(0, 13), .z = 7, .scale = size})->run(orbit(.35f, {.turn = -90, .turnBy = 90}));
    after(1.5f, {this, &WHero_Single_Animation::showFrame});
    after(1.625f,
          [this] { drop("card_hero/card_icon_box.png", DP(46.2f, -37.8f), 9, 2 * size, seq(scaleTo(.1f, size)), 4); });
    after(2.325f, [this] {
      drop(fmt("card_hero/box_out_%d.png", hero_ % 10), {}, 1, .4f * size,
           seq(scaleTo(.3f, .62f * size), scaleTo(.075f, size)), 5);
    });
    after(2.375f, [this] {
      // The tens digit of the serial chooses the icon: 1237 gives 1237 % 100 / 10 = 3. Camps above
      // 3 use icon 4 whatever the serial is.
      drop(fmt("card_hero/card_icon_%d.png", camp_ > 3 ? 4 : hero_ % 100 / 10), DP(46.2f, -36.4f), 9, 3 * size,
           seq(scaleTo(.3f, 2 * size), scaleTo(.075f, size)), 4);
    });
    after(3.55f, {this, &WHero_Single_Animation::unrollFlag});
  }

  void showFrame() {
    auto* frame = put(this, picture("card_hero/card_box_in.png"), {.anchor = {.5f, 0}, .z = 3, .scale = size});
    // The anchor is at the bottom edge, so the frame is set lower by half its scaled height to
    // centre it on place_; one 300 high goes down by 300 * 1.4 / 2 = 210.
    frame->setAt(place_ - Vec{0, frame->size().h * size / 2});
    frame->run(orbit(.25f, {.turn = 90, .turnBy = -90, .axis = 90}));
    shake(1);
  }

  // Puts a picture at scale from, lets way bring it to its final size, and only then plays the
  // blow and shakes the layer. The sparks lie at z 8 at most: for a piece at z 9 that is beneath
  // it but above the card at 7.
  void drop(const std::string& name, Vec offset, int z, float from, Action way, int blows) {
    const Vec at = place_ + offset;
    put(this, picture(name), {.at = at, .z = z, .scale = from})->run(seq(way, [this, at, z, blows] {
      const int below = std::min(z, 8);
      together({YParticleShow::create("A0023_02.plist", at, .9f), YParticleShow::create("A0023_01.plist", at, .5f, .5f),
                YParticleShow::create("A0023_03.plist", at, 1), light::sound("audio/c01.mp3")})
          ->startActionIn(this, below);
      shake(blows);
    }));
  }
  void shake(int blows) { run(KCommonFunction::shakeAction(.5f, .01f, float(blows), .01f)); }

  // Downwards, with the emblem of his camp.
  void unrollFlag() {
    sound::effect("audio/c03.mp3");
    auto cloth = picture(fmt("card_hero/flag%d.png", hero_ % 10));
    const Size full = cloth->size();
    put(cloth.get(), picture(fmt("card_hero/camp_%d.png", camp_)), {.at = {full.w / 2, full.h * .7f}});
    auto* flag = put(this, make<Node>(), {.at = place_ - DP(-1, 40), .anchor = {.5f, 1}, .z = 5});
    flag->setClip(true);
    put(flag, cloth, {.anchor = {.5f, 1}});
    // The clipping node hangs from its top edge, so more height opens it downwards. Its own origin
    // is at the bottom, so the cloth must be moved up to the new top each time: with a cloth 100
    // high and part 0.4, the window is 40 high and the cloth's top sits at 40.
    const auto show = [=](float part) {
      flag->setSize({full.w, full.h * part});
      cloth->setAt({full.w / 2, flag->size().h});
    };
    show(0);
    // The parts are 0.2, 0.4, 0.6, 0.8 and 1; the sixth step would give 1.2 and is held at 1. The
    // cloth is fully open after 0.1 s, before the stretching below begins at 0.14 s.
    for (int step = 1; step <= 6; step++)
      flag->after(.02f * float(step), [=] { show(std::min(1.f, .2f * float(step))); });
    flag->run(seq(delay(.14f), scaleTo(.04f, size, 1.3f * size), scaleTo(.04f, size, .7f * size),
                  scaleTo(.02f, size, size), ended_));
  }

  const Vec place_ = CCPDefine::cCCPointMake(0, 10);
  const int hero_, camp_;
  const Call<void()> ended_;
};

} // namespace

Ref<Node> heroShow(int hero, Call<void()> ended) { return make<WHero_Single_Animation>(hero, std::move(ended)); }
