#pragma once
// What can be wished for: heroes, equipment and things. Another candle brings other offers.
#include "activities/wishes.h"
#include "engine/draw/sheet.h"
#include "navigation/detail_page.h"
#include "support/systems.h"

class KScrollBoard;
namespace eng {
class Label;
}

class WPrayDesireObjectsLayer : public DetailPage {
public:
  explicit WPrayDesireObjectsLayer(eng::Call<void()> changed); // the player's wish

private:
  void addBoard();
  void addFoot();
  eng::Ref<eng::Node> cellOf(const WPrayDesireInfo& wish);
  void request(bool anew);
  void told(const WPrayDesireConnectServer::Offers& offers);
  void choose(int id);
  void askForOthers();
  void countCandles();

  const eng::Call<void()> changed_;
  const eng::Sheet sheet_{"praydesire_ui.plist"};
  std::array<std::vector<WPrayDesireInfo>, 3> wishes_; // by their kind
  KScrollBoard* board_;
  eng::Label* candles_;
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { request(false); }};
};
