/*
 * Shows the chat in three views over one table: public, private, and public narrowed to the
 * system's messages. ChatMessages holds the record; listed_ is the part of it that fits the
 * present view, and the table builds its rows from that. setTableState changes the view and reads
 * the list anew, while chatNotification adds single messages as they come. Messages that arrive
 * while the window is hidden are caught up on by setShown. send takes its channel from the view
 * and its horn from the tick.
 */
#include "chat/window.h"

#include "chat/message_row.h"
#include "chat/recent_board.h"
#include "chat/sending.h"
#include "data/texts.h"
#include "engine/text/edit_box.h"
#include "friends/player_menu.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/table_view.h"

using namespace eng;

static auto* messages() { return ChatMessages::shareChatMessages(); }
static auto* user() { return KUserInformationModel::shareKUserInformationModel(); }

// Bounds both the table's pages and the rows that new messages may push into listed_.
static constexpr size_t mostRows = 50;

LBigHornChatNode::LBigHornChatNode() {
  setPicture("other/bg_chat_frame.png");
  put(this, picture("btn_chat_top.png"), {.at = {size().w - D(150), size().h - D(16)}});
  addField();
  addPublicNode();
  addPrivateNode();
  publicTab_ = addTab(kChatRoomPublic, 70, "left_quanmin_btn1.png", "right_quanmin_btn2.png");
  privateTab_ = addTab(kChatRoomPrivate, 210, "btn1_pravite_chat.png", "btn2_pravite_chat.png");
  news_ = put(privateTab_, picture("friend_n.png"), {.at = {privateTab_->size().w, privateTab_->size().h}, .z = 6});

  table_ = put(this, LTableView::create(D(280)), {.at = DP(10, 37)});
  table_->setMaxNumberOfPages(int(mostRows));
  table_->setCanSkip(false);
  table_->setRows([this] { return int(listed_.size()); },
                  [this](int index) {
                    const auto& message = listed_[size_t(index)];
                    // The closure holds a copy of the message, not a reference into listed_, which
                    // changes with new messages and with the view.
                    return make<LBigHornChatCell>(message, Call<void()>(this, [=, this] {
                                                    // The player himself and the system, whose user id
                                                    // equals the server's, have no menu.
                                                    if (message.userId != user()->getMyUserId() &&
                                                        message.userId != message.server)
                                                      showPlayerMenu(this, message.userId, message.nickName);
                                                  }));
                  });

  messages()->registerNotificationList(this);
  user()->registerNotificationList(this);
  // The first recent partner is set beforehand, so that the player can answer without choosing
  // anybody.
  if (auto& partners = messages()->getRecentPartners(); !partners.empty()) setPrivateChatPlayer(partners.front());
  // This comes last because it touches the tabs, the ticks, the table and the news mark, which
  // must exist by then.
  setTableState(kChatRoomPublic);
}

void LBigHornChatNode::addField() {
  const float y = size().h - D(96);
  field_ = put(this, make<EditBox>(DS(160, 24), nullptr, D(14)), {.at = {size().w - D(155), y}});
  field_->field().setPlaceholder(words("B-254"));
  field_->field().limit = 100;
  field_->field().bytes = 255;
  auto* button = put(this, LMenu::create("bg_chat_send.png"), {.at = {size().w - D(45), y}});
  button->setSprite(picture("btn_send.png"));
  button->setTarget(this, &LBigHornChatNode::send);
}

// The mark's visibility is the only record of whether the box is ticked; send and the tabs read it
// from there.
LBigHornChatNode::Tick LBigHornChatNode::addTick(Ref<LButton> button, Vec at, Vec box) {
  auto* shown = put(public_, button, {.at = at});
  put(shown, picture("center_duihao_box.png"), {.at = box});
  return {shown, put(shown, picture("box_duiHao.png"), {.at = box, .hidden = true})};
}

void LBigHornChatNode::addPublicNode() {
  public_ = put(this, make<Node>());
  put(public_, fitted(words("B-686"), D(11), DS(250, 20)),
      {.at = DP(9, 356), .anchor = {0, .5f}, .color = Color{255, 218, 83}});

  auto horn = LButton::create(DS(56, 40));
  const Vec middle = horn->middle();
  put(horn.get(), picture("icon_horn.png"), {.at = middle - DP(12, 0)});
  horns_ = put(horn.get(), TNumberIcon::create(user()->getHornToHaveNumber()),
               {.at = middle + DP(0, 14), .z = 1, .scale = .8f});
  horn_ = addTick(horn, {size().w - D(256), size().h - D(97)}, middle + DP(14, 0));
  horn_.button->setTarget([this] { horn_.mark->setVisible(!horn_.mark->visible()); });

  auto system = LButton::create(DS(180, 24));
  put(system.get(), text(words("X-051"), D(11)), {.at = DP(28, 12), .anchor = {0, .5f}, .color = Color{255, 120, 83}});
  system_ = addTick(system, DP(100, 331), DP(12, 12));
  // A second tap goes back to the public view. The mark is not set here but by setTableState, so
  // that it follows the view however that was changed.
  system_.button->setTarget([this] { setTableState(view_ == kChatRoomSystem ? kChatRoomPublic : kChatRoomSystem); });
}

void LBigHornChatNode::addPrivateNode() {
  private_ = put(this, make<Node>());
  auto* recent = put(private_, LButton::create(DS(60, 34)), {.at = DP(34, 383)});
  put(recent, picture("recent.png"), {.at = recent->middle() - DP(10, 0)});
  put(recent, picture("center_duihao_box.png"), {.at = recent->middle() + DP(16, 0), .scale = .9f});
  arrow_ = put(recent, picture("xiala_sanjiao.png"), {.at = recent->middle() + DP(16, 0), .scale = .9f});
  recent->setTarget(this, &LBigHornChatNode::addRecentBoard);
  to_ = put(private_, make<GLabelMoveable>("", D(11)),
            {.at = DP(9, 356), .anchor = {0, .5f}, .color = Color{255, 218, 83}});
}

LButton* LBigHornChatNode::addTab(tChatRoomTypeTag view, float x, const char* normal, const char* selected) {
  auto* tab =
      put(this, LButton::create("bg_tab_btn_normal.png", "bg_tab_btn_selected.png"), {.at = DP(x, 421), .z = 5});
  tab->setBgTexture(Selected, "bg_tab_btn_selected.png");
  tab->setSprite(Normal, picture(normal));
  for (auto state : {Highlighted, Selected}) tab->setSprite(state, picture(selected));
  // The public tab stands for two views. If the system box was ticked before the player went to
  // the private view, tapping the public tab brings back the system view.
  tab->setTarget(
      [=, this] { setTableState(view == kChatRoomPublic && system_.mark->visible() ? kChatRoomSystem : view); });
  return tab;
}

// Private has a tab of its own, while public and system share the other. The view is stored first,
// because readMessages and showNews go by it.
void LBigHornChatNode::setTableState(tChatRoomTypeTag view) {
  view_ = view;
  const bool alone = view == kChatRoomPrivate;
  publicTab_->setTouchState(alone ? Normal : Selected);
  privateTab_->setTouchState(alone ? Selected : Normal);
  public_->setVisible(!alone);
  private_->setVisible(alone);
  // The private view leaves the mark alone, since the public tab needs it to find the way back.
  if (!alone) system_.mark->setVisible(view == kChatRoomSystem);
  table_->setSize({D(250), D(alone ? 310 : 280)});
  readMessages();
  showNews();
}

// Messages.

bool LBigHornChatNode::belongs(const LBigHornPlayer& message) const {
  // The player's own words count as the system's here, so what he says while the box is ticked
  // does not vanish from his list.
  const bool ofSystem = message.userId == message.server || message.userId == user()->getMyUserId();
  return (message.channel == PrivateChat) == (view_ == kChatRoomPrivate) && (view_ != kChatRoomSystem || ofSystem);
}

void LBigHornChatNode::readMessages() {
  listed_.clear();
  for (auto& message : messages()->getRecord(view_ == kChatRoomPrivate ? PrivateChat : PublicChat))
    if (belongs(message)) listed_.push_back(message);
  table_->readData(true);
}

// While nobody looks, nothing is built.
void LBigHornChatNode::chatNotification(const LBigHornPlayer& message) {
  // The mark for news is brought up to date before the checks below, so it appears also when the
  // window is hidden or another view is open.
  showNews();
  if (!shown_ || !belongs(message)) return;
  listed_.push_front(message);
  // The oldest stands at the back. With 50 rows listed, the 51st message pushes it out.
  if (listed_.size() > mostRows) listed_.pop_back();
  // The position is taken before the new row goes in. A node higher than the table's height means
  // that the player has scrolled to older messages: at 400 in a table of 280, a new row of 60
  // moves it to 460. His own message takes him to the newest instead.
  const float y = table_->getNode()->at().y, newest = table_->size().h;
  auto* row = table_->insertFirstTableCell();
  if (message.userId == user()->getMyUserId()) table_->setNodePosY(newest);
  else if (row && y > newest) table_->setNodePosY(y + row->size().h); // what he reads stays where it is
}

void LBigHornChatNode::setShown(bool shown) {
  // chatNotification lists nothing while hidden, so the list is read anew, but only on the change
  // from hidden to shown.
  if (shown && !shown_) readMessages();
  shown_ = shown;
  if (!shown) {
    field_->field().close();
    closeRecentBoard(-1); // it claims touches
  }
  // Follows the change of shown_, because unread private messages count as read only when the
  // window is seen.
  showNews();
}

void LBigHornChatNode::showNews() {
  // Both conditions are needed: with the private view open in a hidden window the messages remain
  // unread.
  if (shown_ && view_ == kChatRoomPrivate) messages()->setHasUnreadPrivate(false);
  news_->setVisible(messages()->getHasUnreadPrivate());
}

void LBigHornChatNode::refreshHornToHaveNumberNotification() { horns_->setNumber(user()->getHornToHaveNumber()); }

// Partners.

void LBigHornChatNode::setPrivateChatPlayer(KRecentChatPlayerInfo partner) {
  to_->setText(words("A-189", partner.nickName));
  to_->makeLabel(D(230));
  // The move stands after the label, which still needs the nickname.
  partner_ = std::move(partner);
}

void LBigHornChatNode::addRecentBoard() {
  // The negative scale turns the arrow over while the list is open; closeRecentBoard turns it
  // back.
  arrow_->setScaleY(-.9f);
  recent_ = put(
      this,
      make<KRecentBoard>(messages()->getRecentPartners(), Call<void(int)>(this, &LBigHornChatNode::closeRecentBoard)),
      {.at = DP(6, 368), .z = 6});
}

void LBigHornChatNode::closeRecentBoard(int chosen) {
  arrow_->setScaleY(.9f);
  // The call may come from the board's own touch handler, so a reference holds it while it is
  // removed. Without an open board, as when the window is hidden, this does nothing.
  if (Ref<KRecentBoard> board = recent_.get()) board->remove();
  const auto& partners = messages()->getRecentPartners();
  // -1 fails the range check and leaves the partner as he was.
  if (chosen >= 0 && chosen < int(partners.size())) setPrivateChatPlayer(partners[size_t(chosen)]);
}

// The field is emptied only after the checks, so a missing partner or horn does not cost the
// player his text. The horn's tick counts in the public and system views only.
void LBigHornChatNode::send() {
  field_->field().close();
  const std::string text = field_->text();
  if (text.empty()) return;
  const bool alone = view_ == kChatRoomPrivate, horn = !alone && horn_.mark->visible();
  if (alone && !partner_) return void(alert("B-687"));
  if (horn && !askForHorn()) return;
  field_->setText("");
  if (alone) sayTo(*partner_, text);
  else say(text, horn);
}
