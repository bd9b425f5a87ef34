#pragma once
// The list that drops down from the chat's button "Recent". It hangs below its place.
#include "player/chat.h"

#include "engine/draw/sprite.h"

class KRecentBoard : public eng::Node {
public:
  // Told which of them the player has chosen, -1 for a tap beside the list.
  KRecentBoard(const std::deque<KRecentChatPlayerInfo>& partners, eng::Call<void(int index)> chosen);
  bool ccTouchBegan(const eng::Touch& touch) override;

private:
  const eng::Call<void(int)> chosen_;
  eng::Node* ground_;
};
