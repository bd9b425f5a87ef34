// How a battle for a friend's coins has ended. Friends of the platform can be told of a defeat.
#include "battle/replay/results.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/draw/sheet.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/text/label.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "network/manager.h"
#include "player/friends.h"
#include "stages/defeat_tips.h"
#include "stages/duel_result.h"
#include "support/layout.h"
#include "ui/alert_views.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/reward_icon.h"

using namespace eng;

namespace {

constexpr Color gold{254, 217, 67};

// Asks whether to send the friend a message.
class PFriendShareAlert : public TCommonAlertView {
public:
  explicit PFriendShareAlert(std::string friendId) : friend_(std::move(friendId)) {}

private:
  bool initView() override {
    auto* box = put(this, picture("other/friend_share_tell_other_bg.png"), {.at = middle()});
    put(box, picture("banlance_tell_TA_words.png"), {.at = DP(133, 133)});
    put(box, picture("share/share_icon_90.png"), {.at = DP(57, 93)});
    put(box, text(words("A-223"), D(10), {.box = DS(130, 44), .align = Align::Left}), {.at = DP(158, 88)});
    put(box, captioned("friend_tell_close.png", DS(70, 40), {this, &Node::remove}), {.at = DP(85, 45)});
    auto* send = put(box, LMenu::create("bg_alert_1-1.png", "bg_alert_1-2.png"), {.at = DP(179, 45)});
    send->setSize(DS(70, 40));
    send->setSprite(picture("btn_confirm_normal.png"));
    // The alert closes without waiting for an answer. Removing comes last, since the view may not
    // outlive it. The text sent is the one shown in the box.
    send->setTarget(this, [this] {
      YNetManager::shareYNetManager()->sendDataToGameConnectServer(87, {friend_, 1, words("A-223")});
      remove();
    });
    return true;
  }
  const std::string friend_; // his id on the platform
};

class PFriendAccountUi : public DuelResult {
public:
  // The title depends on the result and goes to the base class, so it is chosen before the body
  // runs. The body then fills the box with the loot or with advice after a defeat.
  explicit PFriendAccountUi(const PFriendAccountBalanceDataNode& result)
      : DuelResult(result.getIsWin() ? "win_title.png" : "failed_title.png"), revenge_(result.getIsFriendAvenge()) {
    if (result.getIsWin()) showLoot(result.getLootCion());
    else addDefeatTips(box);

    // The opponent is looked up among the friends of the platform, and isn't found if he is none.
    // The offer to tell him needs both a win and such a friend; in the other cases there is only
    // the way out.
    const auto* beaten = KFriendConnectionServer::getFriendInfoByUID(
        KFriendConnectionServer::shareKFriendConnectionServer()->getXKFriendList(), result.getUserId());
    if (result.getIsWin() && beaten) offerToTell(beaten->getOpenID());
    else letLeave();
  }

private:
  void showLoot(int coins) {
    const float x = box->size().w / 2;
    put(box, fitted(words("A-224", coins), D(16), DS(280, 20)), {.at = {x, D(340)}, .color = gold});
    put(box, TDropIcon::createWithInfo(make<YDropNode>(DropCoin, 0, 0, coins)), {.at = {x, D(285)}});
    // The same amount appears three times: in the sentence, with the icon and as a number, so 50
    // coins read "+50" here.
    put(box, text(fmt("+%d", coins), D(13)), {.at = {x, D(245)}, .color = gold});
  }

  void offerToTell(const std::string& friendId) {
    auto* tell = put(box, LMenu::create("bg_alert_1-1.png", "bg_alert_1-2.png"), {.at = DP(105, 85)});
    tell->setSize(DS(88, 39));
    tell->setSprite(picture("btn_tell_him_yellow.png"));
    // The alert goes on the running scene rather than in this box, at the height of dialogs. The
    // id is copied, as the reference ends with this call.
    tell->setTarget([friendId] { put(stage().running(), make<PFriendShareAlert>(friendId), {.z = over::dialog.z}); });
    put(box, captioned("btn_back_normal.png", DS(88, 39), {this, &PFriendAccountUi::leave}), {.at = DP(215, 85)});
  }

  // To the next raid, or to the mail that told of the friend's own one.
  void leave() override {
    // Closing may drop the last reference to this screen, and revenge_ is read after it. Without
    // this one the object could be destroyed in between.
    const Ref<Node> keep(this);
    closeScreen(this);
    // A revenge began in the mail and returns there. Otherwise the way leads to the friends' tab,
    // with a function to build the friends' screen.
    if (revenge_) backToMail(1);
    else backTo(friendsTab, [] { return screen("GFriendView", "after a raid"); });
  }

  const bool revenge_;
  // As members they are made before the constructor's body adds its pictures, and last as long as
  // the screen.
  const Sheet sheets_[2]{Sheet("words_default2.plist"), Sheet("pvp_war.plist")};
};

// The screen can't be shown without a result, so data of another type gives null. The result is
// read during construction and not kept.
const screens::Row row("PFriendAccountUi", [](const Value& about) -> Ref<Node> {
  auto* result = about.as<PFriendAccountBalanceDataNode>();
  return result ? make<PFriendAccountUi>(*result) : nullptr;
});

} // namespace
