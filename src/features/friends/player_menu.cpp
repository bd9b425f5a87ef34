/*
 * Opens a small box of choices about another player and carries out the one chosen.
 * showPlayerMenu() works out which choices apply and hands them to showChoices(), which builds the
 * box for any list of them. The hero and the friend request need an answer from the server, and
 * their callbacks are tied to the screen that asked.
 */
#include "friends/player_menu.h"

#include "data/config.h"
#include "heroes/detail.h"
#include "navigation/chat_hooks.h"
#include "player/friends.h"
#include "player/levels.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/dialog.h"
#include "ui/moving_label.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }

void showChoices(Node* screen, std::string_view title, const std::vector<Choice>& choices, float width) {
  // The box grows with the choices, and the last button ends up at 55 however many there are.
  // Three give a height of 240 and buttons at 145, 100 and 55.
  const float height = 105 + 45 * float(choices.size());
  auto* box = put(screen, KBanlanceAlert::create(DS(220, height), true), {.at = screen->middle(), .z = 11});
  put(box, fittedName(title, D(25), D(150)), {.at = DP(100, height - 50), .color = Color{251, 233, 150}});
  addCross(box, {box, [box] { box->remove(); }}, Cross::Box);
  float y = height - 95;
  for (auto& choice : choices) {
    auto button = captioned(choice.caption, DS(width, 40), choice.chosen);
    button->setTouchEnabled(choice.enabled);
    box->addBtn(button, DP(110, y), true);
    y -= 45;
  }
}

static bool mayWrite() {
  const int level = KExpLevelSystem::shareKExpLevelSystem()->getLevel();
  return config::num("LoudSpeaker_Switch", {}, 1) != 0 && level >= config::num("LoudSpeaker_LevelLimit", {}, 0);
}

// Choices that don't apply are disabled rather than left out, so the box keeps its shape: for
// himself the player can only look at the hero. The callbacks copy the id and name, as the
// references may be gone by the time of a tap.
void showPlayerMenu(Node* screen, const std::string& userId, const std::string& name) {
  const bool other = !isMe(userId);
  const bool known = friends()->isMyFriend(userId);
  showChoices(screen, name,
              {{"chakan_information.png", {screen, [=] { showPlayersHero(screen, userId); }}},
               {"fasong_information.png", [=] { chatHooks.talkTo(userId, name); }, other && mayWrite()},
               {known ? "btn_already_friend_normal.png" : "push_friend.png",
                {screen, [=] { befriend(screen, userId); }},
                other && !known}});
}

// A card id below zero marks the hero as a robot's.
void showPlayersHero(Node* screen, const std::string& userId) {
  friends()->requestFriendCardInfoModel(
      userId, {screen, [](Ref<KCardInfoModel> card) {
                 overlayScreen(make<GCardInforUI>(HeroDetail{.card = card,
                                                             .style = kShowStyleOtherPlayer,
                                                             .isCombination = true,
                                                             .isFriend = true,
                                                             .isRebot = toInt64(card->getCardId()) < 0}));
               }});
}

// Codes 1 and 2 bring an alert. The caller's callback gets every code, those without an alert too.
void befriend(Node* screen, const std::string& userId, Answer<> told) {
  friends()->sendApplication(userId, {screen, [=](int code) {
                                        enum { FriendsNow = 1, NoRoom };
                                        if (code == FriendsNow) alert("G-006");
                                        if (code == NoRoom) alert("B-041");
                                        told(code);
                                      }});
}
