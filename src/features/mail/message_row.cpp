/*
 * Draws a message as a row, and for battles adds the replay and revenge buttons. The state given
 * at construction fixes the layout: a browsing row has room for buttons, the others a slot whose
 * picture choose() switches. Replay goes to BattleMessages, revenge to the ladder controller, and
 * a raid first asks for the friend's coins before it starts a battle.
 */
#include "mail/message_row.h"

#include "data/config.h"
#include "ladder/fights.h"
#include "navigation/screens.h"
#include "player/friends.h"
#include "support/layout.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

MessageRow::MessageRow(std::string_view title, std::string_view message, State state) {
  auto ground = slice("table_cell_bg_base.png", DS(276, 75));
  setSize(ground->size());
  put(this, ground, {.anchor = {0, 0}});
  // The wider margin makes room for the slot. In units of D, a title in the 276 wide row gets 276
  // - 12 - 80 = 184 when browsing and 276 - 36 - 80 = 160 otherwise.
  const float left = D(state == Browsing ? 12 : 36);
  put(this, fitted(title, D(11), {size().w - left - D(80), D(14)}, {.color = {255, 226, 178}}),
      {.at = {left, size().h - D(14)}, .anchor = {0, .5f}});
  auto* box = put(this, slice("mailbox_video_des_bg.png"), {.at = {left, D(8)}, .anchor = {0, 0}});
  if (state != Browsing) box->setSize({std::min(box->size().w, size().w - left - D(8)), box->size().h});
  const Size room{box->size().w - D(10), box->size().h - D(6)};
  put(box, fitted(message, D(9.5f), room, {.box = room, .align = Align::Left}), {.at = box->middle()});
  if (state == Browsing) return;
  slot_ = put(this, picture("mailbox_video_slot.png"), {.at = {left / 2 + D(2), size().h / 2}});
  choose(state == Chosen);
}

// Only for rows built as Unchosen or Chosen; a browsing row has no slot_ and would dereference
// null.
void MessageRow::choose(bool chosen) {
  slot_->setPicture(chosen ? "mailbox_video_slot_sel.png" : "mailbox_video_slot.png");
}

LMenu* MessageRow::addButton(std::string_view caption, std::string_view ground, std::string_view pressed,
                             float height) {
  auto button = LMenu::create(ground, pressed);
  button->setSize(DS(65, 34));
  button->setSprite(picture(caption));
  return put(this, button, {.at = {size().w - D(36), size().h * height}, .scale = .85f});
}
LMenu* MessageRow::addButton(std::string_view caption, float height) {
  return addButton(caption, "button_bg.png", "button_bg_pressed.png", height);
}
// With lower at .27 the upper button sits at .73, so the pair is symmetric about the row's middle.
LMenu* MessageRow::addUpperButton(std::string_view caption) {
  return addButton(caption, "bg_alert_1-1.png", "bg_alert_1-2.png", 1 - lower);
}

// About battles.

KMailBoxMessageCell::KMailBoxMessageCell(KVideoMessageInfoModel message, State state)
    : MessageRow(message.title(), message.text(), state), message_(std::move(message)) {
  if (state == Browsing) addButtons();
}

void KMailBoxMessageCell::addButtons() {
  if (message_.battleType == WarPrediction) return;
  // The comparison relies on the enum's order: kinds 0 to 2 can be avenged, while from
  // WarQualifier (3) on canRevenge tells the side instead.
  const bool mayRevenge = message_.canRevenge && message_.battleType <= FriendRaid;
  addButton("btn_replay_normal.png", mayRevenge ? lower : .5f)->setTarget([message = message_] {
    BattleMessages::playVideo(message);
  });
  if (mayRevenge) addUpperButton("btn_revenge_normal.png")->setTarget(this, &KMailBoxMessageCell::revenge);
}

void KMailBoxMessageCell::revenge() {
  if (message_.battleType == FriendRaid) return raid();
  RHightLadderController::shareHightLadderController()->takeRevenge(message_.messageId, message_.nickName,
                                                                    message_.teamPower);
}

// Only a bottle with enough coins is worth it.
void KMailBoxMessageCell::raid() {
  const auto decide = [id = message_.userId](const FriendBottles& bottles) {
    if (bottles.code == Fields::failed) return;
    const auto coins = bottles.coins.find(id);
    // If the two settings were 100 and 50, a friend with 149 coins would be refused and one with
    // 150 raided. A friend missing from the answer counts as too poor.
    const int worthIt = config::num("down_limit_of_friends") + config::num("grab_of_number");
    if (bottles.code != 0 || bottles.robsLeft <= 0) alert("A-219");
    else if (coins == bottles.coins.end() || coins->second < worthIt) alert("B-782");
    else pushScreen(make<WStarGameLayer>(make<FriendStart>(id, true)));
  };
  KFriendConnectionServer::shareKFriendConnectionServer()->requsetFriendCoin({message_.userId}, {this, decide});
}
