// What a fight in the arena has brought.
#include "battle/replay/results.h"
#include "arena/screens.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "stages/duel_result.h"

using namespace eng;

namespace {

// The constructor builds the page from the top down: the last number of the calls falls from 351
// for the first heading to 110 for the last rewards.
class WPvpIntegralAccountUI : public DuelResult {
public:
  explicit WPvpIntegralAccountUI(const WPvpIntegralResultInfo& result) : DuelResult("pvp_inte_balance_title.png") {
    addHeading("B-391", 351);
    addLine("B-392", fmt("+%d", result.getCurScore()), 322);
    addLine("B-393", fmt("+%d", result.getCurFriendScore()), 296);
    addHeading("B-394", 264);
    const auto honour = make<YDropNode>(DropMarking, 0, 0, result.getFearless());
    KUserInformationModel::shareKUserInformationModel()->requestUserInformation(false); // tells how much he has now
    // Without honour the list is empty, so no reward with a count of 0 is handed over.
    addRewards(result.getFearless() > 0 ? std::vector{honour} : std::vector<Ref<YDropNode>>(), 212);
    addHeading("B-395", 162);
    addRewards(result.getdropArr(), 110);
    letLeave();
  }

private:
  // Closes the result first and then goes back. returnToArena() is a free function and needs
  // nothing of this screen.
  void leave() override {
    closeScreen(this);
    returnToArena();
  }
};

const screens::Row row("WPvpIntegralAccountUI", [](const Value& about) -> Ref<Node> {
  // A value that holds something other than this result gives null, and then no screen is made.
  auto* result = about.as<WPvpIntegralResultInfo>();
  return result ? make<WPvpIntegralAccountUI>(*result) : nullptr;
});

} // namespace
