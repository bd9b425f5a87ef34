#pragma once
// The chat's window: what everybody says, what has been said to the player alone, and the field to answer. It lies
// beside the main scene until the chat's handle draws it in.
#include "player/chat.h"
#include "player/user.h"

#include "engine/draw/sprite.h"

class GLabelMoveable;
class KRecentBoard;
class LButton;
class LTableView;
class TNumberIcon;
namespace eng {
class EditBox;
}

enum tChatRoomTypeTag { kChatRoomPublic, kChatRoomPrivate, kChatRoomSystem };

class LBigHornChatNode : public eng::Sprite, public ChatNotification, public KUserInformationNotification {
public:
  LBigHornChatNode();
  void setTableState(tChatRoomTypeTag view);
  tChatRoomTypeTag getTableState() const { return view_; }
  void setPrivateChatPlayer(KRecentChatPlayerInfo partner);
  void setShown(bool shown); // whether the player sees it

  void chatNotification(const LBigHornPlayer& message) override;
  void refreshHornToHaveNumberNotification() override;

private:
  struct Tick { // a box to tick
    LButton* button;
    eng::Node* mark;
  };
  void addField();
  void addPublicNode();
  void addPrivateNode();
  LButton* addTab(tChatRoomTypeTag view, float x, const char* normal, const char* selected);
  Tick addTick(eng::Ref<LButton> button, eng::Vec at, eng::Vec box);
  void addRecentBoard();
  void closeRecentBoard(int chosen);
  void readMessages();                               // anew
  bool belongs(const LBigHornPlayer& message) const; // to what is listed
  void showNews();
  void send();

  tChatRoomTypeTag view_ = kChatRoomPublic;
  std::deque<LBigHornPlayer> listed_; // the newest first
  std::optional<KRecentChatPlayerInfo> partner_;
  bool shown_ = false;
  eng::EditBox* field_;
  LTableView* table_;
  eng::Node *public_, *private_; // what only these views have
  LButton *publicTab_, *privateTab_;
  eng::Node* news_; // on the tab, when somebody has written to the player
  Tick horn_, system_;
  TNumberIcon* horns_;
  eng::Node* arrow_;   // of the recent partners
  GLabelMoveable* to_; // with whom he speaks
  eng::Weak<KRecentBoard> recent_;
};
