// What a guild's war has brought, after its battles were shown. A tap leads back to the letter that told of it.
#include "battle/replay/results.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "player/user.h"
#include "stages/duel_result.h"

using namespace eng;

namespace {

class NGuildAccountUI : public DuelResult {
public:
  explicit NGuildAccountUI(const WPvpIntegralResultInfo* result) : DuelResult("pvp_inte_balance_title.png") {
    addHeading("A-283", 330);
    addLine("A-284", fmt("%d", result ? result->getCurScore() : 0), 280);
    addHeading("A-285", 230);
    if (result && !result->getdropArr().empty()) addRewards(result->getdropArr(), 165);
    letLeave();
  }

private:
  void leave() override {
    closeScreen(this);
    KUserInformationModel::shareKUserInformationModel()->requestUserStateInformation(false);
    backToMail(2);
  }
};

const screens::Row row("NGuildAccountUI",
                       [](const Value& result) { return make<NGuildAccountUI>(result.as<WPvpIntegralResultInfo>()); });

} // namespace
