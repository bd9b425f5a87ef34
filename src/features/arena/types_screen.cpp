// How strong the next rivals are to be, and what a fight with them brings.
#include "arena/screens.h"
#include "data/config.h"
#include "engine/core/text.h"
#include "engine/draw/sheet.h"
#include "engine/text/digits.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/buttons.h"

using namespace eng;

namespace {

// Offers the rival types as three buttons, with the two scores of a type on its button.
class RCCPvpFindOpp : public FramedScreen {
public:
  RCCPvpFindOpp() : FramedScreen("pvp_pipeizhanchang.png") {
    auto* frame = addFrame(18, 274);
    const Size room = frame->size();
    for (int type : {StrongRivals, EqualRivals, WeakRivals}) {
      // The frame's height is cut in thirds and a button sits in the middle of its own: type 0 at
      // 2.5/3 of the height, type 1 at 1.5/3, type 2 at .5/3. The picture numbers run one ahead.
      auto* button = put(frame, LButton::create(fmt("pvp_inte_findbattle%d.png", type + 1)),
                         {.at = {room.w / 2, room.h * (2.5f - float(type)) / 3}});
      // Captured by value, as the loop's variable is gone when the button is pressed.
      button->setTarget([type] { searchRivals(type); });
      addScore(button, 44, config::num("Score_Reward_of_PVP_SCORE_WIN", type));
      addScore(button, 106, config::num("Score_Reward_of_PVP_SCORE_FAIL", type));
    }
  }

private:
  static void addScore(Node* button, float x, int score) {
    put(button, digits(fmt("%d", score), "other/pvp_inte_findBattle_number.png", DS(7, 12)),
        {.at = DP(x, 19), .anchor = {.5f, .5f}});
  }
  const Sheet sheet_{"pvp_war.plist"};
};

} // namespace

Ref<Node> rivalTypes() { return make<RCCPvpFindOpp>(); }

void searchRivals(int type) {
  // With another code no screen is pushed from here.
  request208(type, [](const RCCPvpFindOpponent& rivals) {
    if (rivals.code == 0) pushScreen(rivalChoice(rivals));
  });
}
