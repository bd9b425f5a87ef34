#pragma once
// The one thing that the player has wished for. He prays for it once a day, until it comes true.
//
//   auto* wishes = WPrayDesireConnectServer::shareWPrayDesireConnectServer();
//   wishes->requestPrayDesireInfo({this, &WPrayDesireLayer::told}); // how it stands
//
// Whether he can pray today counts as newsOf("KWelfareLayer", "wishes").
#include "player/levels.h"
#include "player/rewards.h"
#include "support/single.h"

// A thing to wish for.
struct WPrayDesireInfo {
  enum Kind { Heroes = 1, Equipment, Things };
  int id = 0, kind = 0;
  int prayers = 0;    // until it comes true
  std::string icon{}; // a picture, or the serial of the thing
  int count = 1, days = 0;
  int type = 0; // as rewards are numbered

  bool hasPicture() const { return icon.find("png") != icon.npos || icon.find("jpg") != icon.npos; }
  eng::Ref<YDropNode> reward() const { return eng::make<YDropNode>(type, eng::toInt(icon), 1, count); }
};

class WPrayDesireConnectServer : public eng::Object, public KExpLevelSystemNotification {
public:
  SINGLETON(WPrayDesireConnectServer)
  bool init() override;
  static int opensAt(); // the level of the player; below 0 while the operator keeps it closed
  void askQuietly();    // whether he can pray, once it is open to him

  struct Present {
    enum { Closed = 1, Ended }; // for the player has not prayed often enough in time
    int code = 0;
    bool mayPray = false; // today
    int prayed = 0;
    bool exists = false;
    WPrayDesireInfo wish{};
  };
  void requestPrayDesireInfo(Answer<Present> told);

  struct Offers {
    int code = 0;
    std::vector<WPrayDesireInfo> wishes{};
  };
  void requestPrayDesireList(bool anew, Answer<Offers> told); // new ones take a candle
  void selectPrayDesireObject(int id, Answer<> told);         // 0 gives the present one up

  struct Prayer {
    int code = 0;
    bool goesOn = false; // else it has come true
    int prayed = 0, days = 0;
    std::vector<eng::Ref<YDropNode>> rewards{}; // the player has them already
  };
  void doPrayDesire(Answer<Prayer> told);

private:
  Present present(bool failed, const Fields& answer);
  Prayer prayed(bool failed, const Fields& answer);
  void levelNotification() override;
  void expPercentNotification() override {}
  bool isOpen_ = false;
};
