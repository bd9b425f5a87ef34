// What the player's friends of the platform have done to the world boss earns him coins, so many times a day. Who has
// not fought yet can be invited.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "friends/player_menu.h"
#include "friends/vigour_gift.h"
#include "navigation/framed_screen.h"
#include "navigation/player_row.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/platform_service.h"
#include "player/friends.h"
#include "player/listed.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/labels.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }
static auto* platform() { return VJPlatformService::sharedVJPlatformService(); }
static std::string invitation() { return config::text("Config_of_Share_Boss_xk"); }

namespace {

// The order counts: the numbers come with the friend and pick the entry of looks in rowOf().
enum AwardState { Invite, Nothing, Ready, Taken };

// Data goes one way: ask() fetches the awards, show() sorts them into rows_, and the list draws
// each row through rowOf(). A claim or an invitation changes no row itself but calls ask() again
// once the server has agreed.
class KWorldFriendAwardLayer : public FramedScreen, public VJPlatformDelegate {
public:
  KWorldFriendAwardLayer() : FramedScreen("title_award.png") {
    list_ = addList(57, 229, 285);
    list_->setRows([this] { return int(rows_.size()); }, {this, &KWorldFriendAwardLayer::rowOf});
    list_->setTapped(
        {this, [this](LTableViewCell*, int row) { showPlayersHero(this, rows_[size_t(row)]->getUserId()); }});
    const int coins = config::num("Boss_Friend_Reward", "reward_num");
    put(this, fitted(fmt(config::text("Boss_FriendReward_Ruler"), coins), D(10), DS(270, 14)),
        {.at = {size().w / 2, D(30)}, .color = Color{166, 166, 166}});
    left_ = put(this, text("", D(10)), {.at = {size().w / 2, D(45)}});
    platform()->registerDelegate(this);
    // Awards are asked for only once the list of friends is there. If it is still not there after
    // a request that went well, show() draws what there is, so that the note for an empty list can
    // appear.
    if (friends()->getXKFriendListIsInit()) ask();
    else
      friends()->requestXKFriendList(true, {this, [this](int code) {
                                              if (code != 0) return;
                                              if (friends()->getXKFriendListIsInit()) ask();
                                              else show();
                                            }});
  }
  ~KWorldFriendAwardLayer() override {
    // The service may be gone before the screen, so it is only peeked at and not made anew. If it
    // still lives it must forget this screen, or it would call a destroyed one.
    if (auto* service = VJPlatformService::peekVJPlatformService()) service->unregisterDelegate(this);
  }

private:
  // After an error the rows stay as they were.
  void ask() {
    friends()->requestFriendAward({this, [this](int code) {
                                     if (code == 0) show();
                                   }});
  }

  // First those whose reward waits, then the others; the greatest damage first.
  void show() {
    left_->setText(words("A-151", friends()->getCanGetFriendAwardNum()));
    // The player is in the list of friends too and is taken out of these rows, as he cannot reward
    // himself.
    rows_ = friends()->getXKFriendList();
    std::erase_if(rows_, [](auto& player) { return isMe(player->getUserId()); });
    // Pairs compare the waiting reward first and the damage second, so a friend with 50 damage and
    // a reward stands above one with 900 and none. Equal friends keep the order of the list.
    std::ranges::stable_sort(rows_, std::ranges::greater(), [](auto& player) {
      return std::pair(player->getFriendAwardState() == Ready, player->getDamageTotal());
    });
    list_->setEmptyNote("B-389");
    list_->readData(false);
  }

  Ref<LTableViewCell> rowOf(int index) {
    static constexpr struct {
      const char *picture, *caption;
    } looks[] = {{"worldboss_friendInvite.png", "worldboss_title_investAll.png"},
                 {"worldboss_rank_reward_unselect.png", "worldboss_title_getAward_gray.png"},
                 {"worldboss_rank_reward.png", "worldboss_title_getAward.png"},
                 {"worldboss_rank_reward_unselect.png", "worldboss_title_hadGetted.png"}};
    // A counted reference, which the button's callback copies, so the friend lives on even if
    // show() replaces rows_ before the tap.
    const auto player = rows_[size_t(index)];
    int state = player->getFriendAwardState();
    // An unknown state counts as Invite, which also keeps the index into looks within its four
    // entries.
    if (state < Invite || state > Taken) state = Invite;
    auto entry = entryOf(*player);
    entry.score = player->getDamageTotal();
    // Only Ready and Invite can be enabled, so a tap that is not a claim is an invitation. Where
    // mayInvite() says no, the invitation is shown but cannot be tapped.
    entry.buttons = {{.picture = looks[state].picture,
                      .caption = looks[state].caption,
                      .tapped = {this, [=, this] { state == Ready ? claim(*player) : invite(player); }},
                      .enabled = state == Ready || (state == Invite && mayInvite()),
                      .darkens = state == Invite}};
    return make<PlayerRow>(entry);
  }

  void claim(const KFriendModel& player) {
    // With no claims left today the server is not asked at all.
    if (friends()->getCanGetFriendAwardNum() <= 0) return void(alert("A-080"));
    friends()->getFriendAwardByUid(player.getUserId(), {this, [this](int code) {
                                                          // Asking again brings the friend's new state and the
                                                          // number of claims left.
                                                          if (code == 0) ask();
                                                        }});
  }

  // Only this platform takes such a message, and tells later whether it went.
  static bool mayInvite() { return platform()->getLoginRet().platform == FacebookPlatform; }
  void invite(Ref<KFriendModel> player) {
    // The result comes later through OnShareCallback() and does not name the friend, so he is kept
    // here. A second invitation before that takes the place of the first.
    invited_ = player;
    constexpr uint64_t message = 2;
    platform()->shareViaServer(player->getOpenID(), invitation(), VJPlatformService::gamePicture, message);
  }
  void OnShareCallback(const ShareRet& result) override {
    // Cleared at once, whatever the result, so that the next thing shared is not taken for this
    // invitation.
    const auto player = std::exchange(invited_, nullptr);
    if (!player) return; // something else was shared
    if (result.flag != 0) return void(alert("Z-160"));
    constexpr int ofBoss = 3;
    // The message has gone out by now; this tells the game's own server, and only if that succeeds
    // too does the player see the letter and a fresh list.
    YNetManager::shareYNetManager()->ask(87, {player->getOpenID(), ofBoss, invitation()},
                                         {this, [this](bool failed, const Fields& answer) {
                                            if (answer.result(failed) != 0) return void(alert("Z-160"));
                                            showLetter(this);
                                            ask();
                                          }});
  }

  const Sheet sheet_{"worldboss.plist"};
  Friends rows_;
  Ref<KFriendModel> invited_;
  LTableView* list_;
  Label* left_;
  // Fetches the awards again when the screens are loaded anew, for as long as this screen lives.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};
// The class is hidden in this namespace, so other code opens the screen by this name alone.
const screens::Row row("KWorldFriendAwardLayer", [] { return make<KWorldFriendAwardLayer>(); });

} // namespace
