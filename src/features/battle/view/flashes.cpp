// The flashes of special attacks, and what they share with the banner of the end.
#include "battle/view/battle_ui.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/over_scene.h"

#include <algorithm>

using namespace eng;

// The two big flashes hang on the running stage at this height, and the dark layer of
// convergeAnimation() goes one below it, so it dims the battle but not the words.
static constexpr int top = over::flash.z;

// Pictures and distances for flashWords(). The distances are layout units that go through D()
// there, and they also decide where the words come to rest, because the words move by fixed
// amounts.
struct YBattleUI::Words {
  const char *icon, *front, *spark, *left, *right, *line;
  float leftFrom, rightFrom, lineFrom; // how far outside the window they start
};

// An emblem comes together, then words run in from three sides, and all leave again.
void YBattleUI::flashWords(const Words& words) {
  // All times hang on T, so the whole flash can be stretched here. With .3 the wait is .24 s, the
  // icon lands at .27, the front at .51, the words run in from .72 to .87 and everything is gone
  // at 1.2.
  constexpr float T = .3f, start = .8f * T;
  const Size window = CCPDefine::getWindowSize();
  const Vec c{window.w / 2, window.h / 2};
  // One node carries all the pictures, so that a single fade and a single removal end them
  // together. The fade starts at 1.17 s, just when the words begin to run out.
  auto* all_ = put(stage().running(), make<Node>(), {.z = top});
  all_->cascade(true, false);
  all_->run(seq(delay(start + 3.1f * T), fadeOut(.1f * T), removeSelf()));

  // Each emblem starts unseen at three times its size and some way above the middle, then drops
  // and shrinks onto it within .03 s and shakes from the blow. The front waits .24 s longer than
  // the icon and so strikes on top of it.
  const auto icon = [&](const char* name, float above, float wait) {
    put(all_, picture(name), {.at = c + DP(0, above), .scale = 3, .opacity = 0})
        ->run(seq(delay(start + wait), all(fadeIn(.05f * T), scaleTo(.1f * T, 1), moveTo(.1f * T, c)),
                  KCommonFunction::shakeAction(.5f, .02f, 5, .01f)));
  };
  icon(words.icon, 300, 0);
  icon(words.front, 100, .8f * T);
  put(all_, picture(words.spark), {.at = c + DP(0, 20), .scale = .01f, .opacity = 0})
      ->run(seq(delay(start + 1.8f * T), all(fadeIn(.01f * T), scaleTo(.2f * T, 1)), delay(T), fadeOut(.2f * T)));

  // The moves are relative, so a word stops short of the middle by its starting distance less the
  // extra in its move. With leftFrom and rightFrom at 70 the side words rest 65 units left and
  // right of the middle, and with lineFrom at 50 the line rests 30 units below it. Each then
  // leaves on the side it came from.
  const auto word = [&](const char* name, Vec from, Vec in, Vec out) {
    put(all_, picture(name), {.at = from})
        ->run(seq(delay(start + 1.6f * T), bounceOut(moveBy(.5f * T, in)), delay(T), moveBy(.1f * T, out)));
  };
  word(words.left, {-D(words.leftFrom), c.y + D(20)}, {c.x + D(5), 0}, {-c.x - 50, 0});
  word(words.right, {window.w + D(words.rightFrom), c.y + D(20)}, {-c.x - D(5), 0}, {c.x + 50, 0});
  word(words.line, {c.x, -D(words.lineFrom)}, {0, c.y + D(20)}, {0, -c.y - D(20)});
}

// Many attack one target

void YBattleUI::convergeAnimation(Vec target) {
  // The dark layer and the burst are put on the parent, so without one there is nothing to show.
  if (!parent()) return;
  // This must come before flash_ is set again, or the old dark layer would lose its owner; it also
  // gives back touch and speed before they are taken anew.
  endConverge(); // one that still runs
  // Touch and full speed come back only in endConverge(), so every way out of the flash has to
  // pass through it.
  setTouchEnabled(false);
  host().halveSpeed(true);
  sound::effect("audio/jihuo.mp3");
  auto dark = shade(black, 0);
  dark->run(fadeTo(.25f, 100));
  flash_ = put(parent(), dark, {.z = top - 1});

  const Size window = CCPDefine::getWindowSize();
  // The halo shrinks from ten times its size to a tenth in .3 s and is taken away at 1.17 s, as
  // the words start to leave.
  put(stage().running(), picture("converge_halo.png"),
      {.at = {window.w / 2, window.h / 2}, .z = top, .scale = 10, .opacity = 0})
      ->run(seq(all(fadeTo(.3f, 180), scaleTo(.3f, .1f)), delay(.87f), removeSelf()));
  flashWords({"converge_bg_icon1.png", "converge_bg_icon2.png", "converge_lizi.png", "converge1.png", "converge2.png",
              "converge3.png", 70, 70, 50});
  zoom(target);
}

// Scales the battle about the target, yet so that it still covers the window.
void YBattleUI::zoom(Vec target) {
  constexpr float by = 1.5f;
  const Size window = CCPDefine::getWindowSize();
  const Vec c{window.w / 2, window.h / 2};
  // The limits keep the edges of the enlarged battle outside the window. In a window 480 wide p.x
  // stays between 160 and 320: with 160 the left edge lands at 240 - 1.5 * 160 = 0, and with 320
  // the right edge lands at 240 + 1.5 * 160 = 480.
  const Vec p{std::clamp(target.x, c.x / by, window.w - c.x / by), std::clamp(target.y, c.y / by, window.h - c.y / by)};
  auto* battle = as<Node>(&host());
  if (Node* holder = battle ? battle->parent() : nullptr) {
    holder->stopActions(); // of a flash that still zooms back
    holder->setScale(1);
    // Holder at p and battle at minus p cancel out, so nothing jumps, but scaling the holder now
    // grows the battle about p. The move by c - p brings that point to the middle, and the way
    // back ends at p with scale 1, where the battle again stands as before.
    holder->setAt(p);
    battle->setAt(Vec{} - p);
    holder->run(seq(all(easeOut(.3f, moveBy(.3f, c - p)), easeOut(.3f, scaleTo(.3f, by))), delay(1),
                    all(moveBy(.1f, p - c), scaleTo(.1f, 1))));
  }
  // The 1.4 s are the .3, 1 and .1 of the zoom, so touch and speed return when it is over. The
  // timer stands outside the branch above, because they must return even when there was no holder
  // to zoom.
  after("converge", 1.4f, [this] {
    endConverge();
    sweep();
  });

  auto burst = YParticleShow::create("jihuo_01.plist", target, 4, .5f);
  burst->getParticle()->places = Places::Grouped;
  YParticleSequence::create({YParticleDelay::create(.2f), burst})->startActionIn(parent(), top);
}

// Undoes what convergeAnimation() has set. Without a flash it leaves touch and speed alone, so it
// can be called at any time and does not switch on touches that something else has switched off.
void YBattleUI::endConverge() {
  if (!flash_) return;
  flash_->remove();
  setTouchEnabled(true);
  host().halveSpeed(false);
}

// Fire along the lower edge.
void YBattleUI::sweep() {
  sound::effect("audio/jihuohuoyan.mp3");
  const Size window = CCPDefine::getWindowSize();
  const Vec from{window.w / 2, D(3)}, to{window.w, 0};
  auto* battle = as<Node>(&host());
  // The steps follow one another: a fire in the middle, two that run together to the right edge,
  // and a last one where they arrive. They burn in the battle itself if the host is a node, else
  // in this HUD.
  YParticleSequence::create({YParticleShow::create("jihuo_03_03.plist", from, .3f),
                             YParticleSpawn::create({YParticleMove::create("jihuo_03_02.plist", from, to, .3f, .5f),
                                                     YParticleMove::create("jihuo_03_01.plist", from, to, .3f, .5f)}),
                             YParticleShow::create("jihuo_03_04.plist", {window.w - 10, 3}, 1, 1)})
      ->startActionIn(battle ? battle : this, top);
}

// Skills in a chain

void YBattleUI::skillLinkAnimation() {
  // Shares the words with convergeAnimation(), but neither darkens the battle nor slows it nor
  // stops touches, so nothing has to be undone afterwards.
  sound::effect("audio/088_5.mp3");
  sound::effect("audio/start_skill_link.mp3");
  flashWords({"battle_skill_link_bg_icon.png", "battle_skill_link_bg_fly.png", "battle_skill_link_bg_effect.png",
              "battle_skill_link_skill.png", "battle_skill_link_link.png", "battle_skill_link_skill_link.png", 50, 60,
              45});
  const Size window = CCPDefine::getWindowSize();
  // At .85 s the words, which set out at .72, have all but arrived, and the particles burst behind
  // their landing.
  YParticleSequence::create({YParticleDelay::create(.85f),
                             YParticleShow::create("A0091_01.plist", {window.w / 2, window.h / 2 + D(20)}, .5f)})
      ->startActionIn(stage().running(), top);
}

// A second start while the counter is up changes nothing and keeps the count. The first one counts
// at once, so the counter never stands empty.
void YBattleUI::skillLinkComboStart() {
  if (combo_) return;
  combo_ = put(stage().running(), make<Node>(), {.at = DP(160, 240), .z = top, .scale = .7f}); // between the sides
  skillLinkComboAdd();
}

// Draws the counter afresh with the next number. Past five links the picture stays at 5, but the
// counter still grows by a tenth with each call: .7 becomes .77 at the start, then .85, then .93.
void YBattleUI::skillLinkComboAdd() {
  if (!combo_) return;
  combo_->clear();
  links_ = std::min(links_ + 1, 5);
  put(combo_.get(), picture("battle_skill_link_combo.png"), {.at = DP(-50, 0)});
  put(combo_.get(), picture("battle_skill_link_combo_x.png"), {.at = DP(40, 0)});
  put(combo_.get(), picture(fmt("battle_skill_link_combo_%d.png", links_)), {.at = DP(80, 0)});
  combo_->run(scaleBy(.1f, 1.1f));
}

// Resets the count even if no counter is shown, so that the next chain starts again from 1.
void YBattleUI::skillLinkComboStop() {
  if (combo_) combo_->remove();
  combo_ = nullptr;
  links_ = 0;
}

// Flames and shakes

void YBattleUI::flame(Vec at) {
  // Makes one fire at the given point; the three below start together and differ only in picture,
  // times and size.
  const auto fire = [at](const char* file, float seconds, float linger, float scale) {
    auto step = YParticleShow::create(file, at, seconds, linger);
    step->setZorder(0);
    step->getParticle()->setScale(scale);
    return step;
  };
  YParticleSpawn::create(
      {fire("A0023_01.plist", .5f, .5f, .7f), fire("A0023_02.plist", .9f, 0, 1), fire("A0023_03.plist", 1, 0, .5f)})
      ->startActionIn(this);
}

void YBattleUI::shake() {
  // The whole running stage shakes, not just this HUD.
  stage().running()->run(KCommonFunction::shakeAction(1, .01f, 2, .02f));
  sound::effect("audio/c02.mp3");
}
