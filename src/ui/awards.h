#pragma once
// Shows what the player has won, one thing after another; a tap brings the next one.
#include "engine/scene/node.h"
#include "network/fields.h"
#include "player/rewards.h"

#include <deque>
#include <string>

class LAwardAlertView : public eng::Modal {
public:
  static LAwardAlertView* shareAwardAlertView(); // made on the running scene when there is none
  static void cleanAll();                        // with everything that still waits; posts the notice "awards over"

  // The title says what it was won for, or what it is; "prefix;name" is possible for what the player got.
  void addAlert(eng::Ref<YDropNode> reward, std::string title = "");  // Reward: title
  void gainAlert(eng::Ref<YDropNode> reward, std::string title = ""); // You got: title

  // Rewards as the server lists them. With an id before them, they are the player's once the server has confirmed it.
  void initWithAlertList(const Fields& list, bool withId);
  static void initWithProtocol(int award); // claims one of the guide; the view opens when there is something to show

  LAwardAlertView();
  void ccTouchEnded(const eng::Touch&) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

private:
  struct Award {
    eng::Ref<YDropNode> reward;
    std::string title;
    bool gained;
  };
  void add(Award award);
  void showNext();

  std::deque<Award> waiting_;
  eng::Weak<eng::Node> box_;
  bool appearing_ = false;
};
