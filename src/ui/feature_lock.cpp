/*
 * Gives a button the behaviour of a feature that opens at some level. While it is closed, a touch
 * brings a prompt and a tap only rocks the button. Once open, the first tap on a chained button
 * breaks the chain and enters when the show is over; later taps enter at once. The chain marks
 * live in the user's model, so they outlast the button.
 */
#include "ui/feature_lock.h"

#include "effects/steps.h"
#include "player/levels.h"
#include "player/user.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/no_click.h"
#include "ui/prompt.h"

using namespace eng;

static auto& chained() { return KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic(); }

bool isChained(const std::string& key) { return chained().contains(key); }

void dropOldChain(const std::string& key) {
  // A feature that is still closed keeps its mark, and so its chain to be broken later.
  if (isOpenForPlayer(key)) chained().erase(key);
}

static void breakChain(Node* button, Vec at) {
  auto burst = [=](const char* file, float seconds, float linger, float turn = 0) {
    auto show = YParticleShow::create(file, at, seconds, linger);
    if (auto* particles = show->getParticle()) particles->setTurn(turn);
    return show;
  };
  // One burst at once, and three together after 0.9 s, while the chain is fading.
  burst("A0056_03.plist", 1.7f, 0)->startActionIn(button);
  YParticleSequence::create({YParticleDelay::create(.9f), YParticleSpawn::create({burst("A0056_01.plist", .5f, 0, 150),
                                                                                  burst("A0056_01.plist", .5f, 0, 35),
                                                                                  burst("A0056_04.plist", .5f, 1)})})
      ->startActionIn(button);
}

void lockFeature(LButton* button, const std::string& key, Call<void()> enter, Vec chainAt) {
  Weak<Node> chain;
  if (isChained(key) || !isOpenForPlayer(key)) button->setColor({128, 128, 128});
  if (isChained(key)) chain = put(button, picture("btn_chain.png"), {.at = chainAt, .z = 2});
  button->setTarget(
      [=] {
        // Asked at each touch, since the player may reach the level while the button stands there.
        const bool open = isOpenForPlayer(key);
        button->setCloseTapSound(!open);
        if (!open) LPromptBox::shareLPromptBox(levelOpenClass(key));
      },
      TouchBegin);
  button->setTarget([=]() mutable {
    if (!isOpenForPlayer(key)) return button->run(KCommonFunction::rock(3));
    button->setColor(white);
    if (!chain) return enter();
    // The chain is let go of below, so a second tap would enter at once; the layer keeps taps off
    // until the show is over.
    LNoClickLayer::shareLNoAllClickLayer(button);
    // Without its mark, the button gets no chain when it is next built.
    chained().erase(key);
    // 0.5 s of waiting and 1 s of fading end just when enter() is called.
    std::exchange(chain, nullptr)->run(seq(delay(.5f), fadeOut(1), removeSelf()));
    breakChain(button, chainAt);
    button->after(1.5f, [=] {
      Ref<Node> kept(button); // what enters may take its place
      enter();
      LNoClickLayer::RemoveNoClickLayer(button);
    });
  });
}
