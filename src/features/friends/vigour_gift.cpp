/*
 * Sends vigour to a friend and shows a letter flying off when it has worked. giveVigour() makes
 * the request, showLetter() plays the animation, and only after that does sent() offer to tell the
 * friend through the platform.
 */
#include "friends/vigour_gift.h"

#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/scene/action.h"
#include "platform/platform_service.h"
#include "support/layout.h"
#include "tasks/presents.h"
#include "ui/no_click.h"

using namespace eng;

static void tellHim(const std::string& openId) {
  constexpr uint64_t message = 1;
  VJPlatformService::sharedVJPlatformService()->shareViaServer(openId, config::text("Share_for_GiveVigour", "summary"),
                                                               VJPlatformService::gamePicture, message);
}

// Offered only for a friend from the platform, and not when the player is logged in with
// PublisherPlatform.
static void sent(const KFriendModel& player) {
  constexpr int platformFriend = 1;
  const bool own = VJPlatformService::sharedVJPlatformService()->getLoginRet().platform == PublisherPlatform;
  if (player.getFriendshipType() != platformFriend || own) return;
  KPresentAlertFactory::addPresentVigorSuccessAlert([id = player.getOpenID()] { tellHim(id); });
}

void showLetter(Node* screen, Call<void()> then) {
  auto* letter =
      put(screen, picture("share/friend_envelope.png"), {.at = screen->middle() - DP(0, 50), .z = 20, .scale = .1f});
  // Ends the sequence below, so the letter is removed and then() called only once it has faded,
  // about a second after it appeared.
  const auto over = untouched(screen, {screen, [=] {
                                         letter->remove();
                                         then();
                                       }});
  letter->run(seq(scaleTo(.15f, .5f), call([=] {
                    auto burst = YParticleShow::create("A0068_01.plist", letter->at() + DP(0, 5), .5f);
                    if (burst->getParticle()) burst->getParticle()->setScale(.5f);
                    burst->startActionIn(screen);
                  }),
                  delay(.3f), all(moveBy(.5f, DP(0, 30)), fadeOut(.45f)), call(over)));
}

void giveVigour(Node* screen, Ref<KFriendModel> player) {
  if (!player) return;
  // A code above 0 brings an alert, one below 0 passes silently. The captured reference keeps the
  // player alive until the answer and the end of the animation.
  const auto told = [=](int code) {
    if (code == 0) showLetter(screen, [=] { sent(*player); });
    if (code > 0) KPresentAlertFactory::addCanNotPresentAlert();
  };
  KFriendConnectionServer::shareKFriendConnectionServer()->sendVigorToFriend(player->getUserId(), {screen, told});
}
