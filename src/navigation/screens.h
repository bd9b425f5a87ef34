#pragma once
// The main scene's screens, by the names of their classes. A feature fills its rows beside its own code, and every
// button that leads there works from then on:
//
//   static const screens::Row row("GLotteryList", [] { return make<GLotteryList>(); });
//   static const screens::Row team("LCardListShow", [](const Value& slot) { return make<LCardListShow>(slot); });
//
//   openScreen(screen("GLotteryList"));     // in place of all others, as the tabs do
//   pushScreen(screen("LCardListShow", 2)); // slides over the others, with a button that leads back
//   overlayScreen(make<KMailBoxLayer>());   // on top of everything; a screen of one's own needs no row
//
// The main scene itself shows LCharInterface (the chat's handle, which hears the notice "closeBigHornChat"),
// LActivityBtn and LBigHornShowController (in the upper bar) and WDailyLogRewardLayer (to a player who comes in), once
// they have rows.
#include "engine/core/call.h"
#include "engine/core/value.h"
#include "engine/scene/node.h"

#include <string>
#include <string_view>

namespace screens {

class Row {
public:
  using Maker = eng::Call<eng::Ref<eng::Node>(const eng::Value& about)>;
  Row(std::string_view name, Maker maker); // the first row of a name stays
  ~Row();
  Row(const Row&) = delete;

private:
  std::string name_;
  bool filled_;
};

bool filled(std::string_view name);

} // namespace screens

// A new screen. While its feature has not filled the row, the player is told that it is not open yet, and there is
// none; tryScreen() says nothing.
eng::Ref<eng::Node> screen(std::string_view name, const eng::Value& about = {});
eng::Ref<eng::Node> tryScreen(std::string_view name, const eng::Value& about = {});

// All three refuse none, and do nothing without a main scene. See LTabBarController for more.
bool openScreen(eng::Ref<eng::Node> screen);
void pushScreen(eng::Ref<eng::Node> screen);
void overlayScreen(eng::Ref<eng::Node> screen);

// Takes away the screen or overlay that a node belongs to, also from inside its own buttons; what lay below shows
// again:
//
//   addCross(panel, {this, [this] { closeScreen(this); }});
void closeScreen(eng::Node* node);

void openShop(const char* reason); // of diamonds; statistics count why the player goes there
