#pragma once
// Shows what the player has won, one thing after another; a tap brings the next one.
#include "network/fields.h"
#include "player/rewards.h"
#include "ui/pop_up_queue.h"

#include <string>

class LAwardAlertView : public WPartentAlertView {
public:
  static LAwardAlertView* shareAwardAlertView(); // made on the running scene when there is none
  static void cleanAll();                        // with everything that still waits; posts the notice "awards over"

  // The title says what it was won for, or what it is; "prefix;name" is possible for what the player got.
  void addAlert(eng::Ref<YDropNode> reward, std::string title = "");                // Reward: title
  void addAlerts(std::vector<eng::Ref<YDropNode>> rewards, std::string title = ""); // all in one box
  void gainAlert(eng::Ref<YDropNode> reward, std::string title = "");               // You got: title

  // Rewards as the server lists them. With an id before them, they are the player's once the server has confirmed it.
  void initWithAlertList(const Fields& list, bool withId);
  static void initWithProtocol(int award); // claims one of the guide; the view opens when there is something to show

private:
  void over() override { cleanAll(); }
};
