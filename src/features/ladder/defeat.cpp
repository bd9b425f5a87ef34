// How a fight on the ladder has been lost: the other one is stronger, perhaps, and this is what can be done about it.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/draw/sheet.h"
#include "ladder/fights.h"
#include "navigation/screens.h"
#include "player/listed.h"
#include "player/user.h"
#include "stages/defeat_tips.h"
#include "stages/duel_result.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/moving_label.h"

using namespace eng;

static auto* ladder() { return RHightLadderController::shareHightLadderController(); }

namespace {

// Shows a lost fight as two plates, the player's and the rival's. The rival's name and power come
// from the controller, which fight() or takeRevenge() filled before the battle, so one of them
// must have run.
class WPvpLadderAccountUI : public DuelResult {
public:
  WPvpLadderAccountUI() : DuelResult("failed_title.png") {
    put(box, picture("battleFail_vs.png"), {.at = DP(160, 335)});
    addSide(83, KUserInformationModel::shareKUserInformationModel()->getUserNickName(), myPower());
    addSide(237, ladder()->getNickName(), ladder()->getTeamPower());
    // The tips get a node of the box's own size, lowered by 46, so they are laid out as if in the
    // box itself.
    auto* tips = put(box, make<Node>(), {.at = DP(0, -46)});
    tips->setSize(box->size());
    addDefeatTips(tips);
    letLeave();
  }

private:
  void addSide(float x, const std::string& name, int power) {
    auto* plate = put(box, picture("battleFail_playerBack.png"), {.at = DP(x, 335)});
    put(plate, fittedName(name, D(13), D(118)), {.at = {plate->size().w / 2, D(29)}});
    put(plate, fitted(words("Z-786"), D(10), DS(42, 13)), {.at = DP(28, 11)});
    auto* slot = put(plate, picture("battleFail_playerScore_text.png"), {.at = DP(87, 11)});
    put(slot, text(fmt("%d", power), D(10)), {.at = slot->middle()});
  }
  // Closes first, because comeBack() goes on to other screens. ladder() is a free function, so
  // nothing of this object is needed after closeScreen().
  void leave() override {
    closeScreen(this);
    ladder()->comeBack();
  }
  const Sheet sheet_{"pvp_war.plist"};
};

// settled() opens the screen by this name after a defeat, so the two strings must agree.
const screens::Row row("WPvpLadderAccountUI", [] { return make<WPvpLadderAccountUI>(); });

} // namespace
