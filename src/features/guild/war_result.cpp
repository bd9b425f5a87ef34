// What a guild's war has brought, after its battles were shown. A tap leads back to the letter that told of it.
#include "battle/replay/results.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/scene/action.h"
#include "engine/text/digits.h"
#include "navigation/controller.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

using namespace eng;

namespace {

class NGuildAccountUI : public Modal {
public:
  explicit NGuildAccountUI(const WPvpIntegralResultInfo* result) : Modal(-128, 140) {
    panel_ = put(this, slice("other/card_upgrade_evolve_background_box.png", DS(320, 402)), {.at = middle()});
    put(panel_, picture("pvp_inte_balance_title.png"), {.at = DP(160, 382)});
    addCaption("A-283", 330);
    auto* score = put(panel_, slice("recharge_pay_price_bar.png", DS(220, 30)), {.at = DP(160, 280)});
    outline(put(score, fitted(words("A-284"), D(12), DS(110, 20)), {.at = DP(75, 15)}), D(1));
    put(score, text(fmt("%d", result ? result->getCurScore() : 0), D(13)),
        {.at = DP(170, 15), .color = Color{255, 170, 30}});
    addCaption("A-285", 230);
    if (result) addRewards(result->getdropArr());
    after(.5f, {this, &NGuildAccountUI::mayGo});
  }

private:
  void addCaption(const char* key, float y) {
    auto* bar = put(panel_, slice("bg_title_second.png", DS(280, 30)), {.at = DP(160, y)});
    outline(put(bar, fitted(words(key), D(13), DS(240, 20)), {.at = bar->middle()}), D(1));
  }

  void addRewards(const std::vector<Ref<YDropNode>>& rewards) {
    const float step = D(60);
    float x = panel_->size().w / 2 - step * float(rewards.size() - 1) / 2;
    for (auto& reward : rewards) {
      auto* icon = put(panel_, TDropIcon::createWithInfo(reward), {.at = {x, D(165)}, .scale = .95f});
      x += step;
      if (icon && reward->getDropThingCount() > 1)
        put(icon, digits(fmt(":%d", reward->getDropThingCount()), "other/number_1.png", DS(11, 15)),
            {.at = {icon->size().w / 2, -D(8)}, .anchor = {.5f, .5f}, .scale = .8f});
    }
  }

  void mayGo() {
    mayGo_ = true;
    put(panel_, fitted(words("B-371"), D(12), DS(260, 20)), {.at = DP(160, 50), .opacity = 0})
        ->run(forever(seq(fadeTo(.8f, 180), fadeTo(.8f, 0))));
  }

  void ccTouchEnded(const Touch&) override {
    if (!std::exchange(mayGo_, false)) return;
    constexpr int guildLetters = 2;
    Ref<Node> keep(this);
    closeScreen(this);
    if (auto* main = LTabBarController::shareLTabBarController()) main->gotoHomeMenuLayer();
    KUserInformationModel::shareKUserInformationModel()->requestUserStateInformation(false);
    overlayScreen(screen("KMailBoxLayer", guildLetters));
  }

  Node* panel_;
  bool mayGo_ = false;
};

const screens::Row row("NGuildAccountUI",
                       [](const Value& result) { return make<NGuildAccountUI>(result.as<WPvpIntegralResultInfo>()); });

} // namespace
