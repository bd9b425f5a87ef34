/*
 * Fills the shared chat with sample messages and shows the home menu, with the chat closed, open,
 * or in a private talk. The messages pass through the same callback that takes answers, and the
 * page then opens the chat by its hooks once the menu is up.
 */
#include "player/chat.h"
#include "navigation/chat_hooks.h"
#include "navigation/home_menu.h"
#include "page.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/systems.h"

using namespace eng;

static Ref<Node> home(bool alone) {
  systems::Hook<systems::Launch>::run(systems::Launch::Player, systems::Launch::Player);
  auto* chat = ChatMessages::shareChatMessages();
  const std::string me = KUserInformationModel::shareKUserInformationModel()->getMyUserId();
  // The second field of a message is its channel. With "2" the long message and the player's own
  // reply join Ada's in channel 2; otherwise both go to channel 1.
  const char* channel = alone ? "2" : "1";
  chat->protocolCallback111(false, {0, 1, 0, LBigHornPlayer::server, "Town crier", 0, "Good to see you!"});
  chat->protocolCallback111(false,
                            {0, 3, 0, LBigHornPlayer::server, "Town crier", 0, "The gates close in ten minutes."});
  chat->protocolCallback111(false, {0, 2, 0, 7, "Ada", 0, "Psst! Do you know what the smith said about you?"});
  chat->protocolCallback111(false, {0, channel, 0, 8, "Alexandrina the Magnificent of the Seven Northern Mountains", 0,
                                    "天地玄黄宇宙洪荒日月盈昃辰宿列张寒来暑往秋收冬藏"});
  chat->insertNewMessgae({channel, 0, me, "Ada", -1, "That sounds like a plan."});
  chat->protocolCallback111(false,
                            {0, 1, 1, 9, "Bo", 0, "Our guild looks for brave people, and for punctual ones, too!"});
  KExpLevelSystem::shareKExpLevelSystem()->setLevel(30);
  // These ids match the senders 8 and 7 above, and talkTo below uses "7" for Ada again.
  chat->insertNewRecenter({"8", "Alexandrina the Magnificent of the Seven Northern Mountains"});
  chat->insertNewRecenter({"7", "Ada"});
  return make<LHomeMenu>();
}

static Page closed(
    "chat 1 closed", [] { return home(false); }, 2);
static Page open(
    "chat 2 open",
    [](Scene* scene) {
      // The menu is put up first, so that the chat opens over a finished home screen.
      Page::show(scene, [] { return home(false); });
      chatHooks.open();
    },
    2);
static Page alone(
    "chat 3 private",
    [](Scene* scene) {
      Page::show(scene, [] { return home(true); });
      chatHooks.talkTo("7", "Ada");
    },
    2);
