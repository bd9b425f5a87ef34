/*
 * Shows the friend screens, the raid with its player menu and results, the owner of a hired hero,
 * and the presents. The result pages share one helper, which fills a data node and passes it to
 * the named screen. One page goes further and taps the result screen after a delay.
 */
#include "battle/replay/results.h"
#include "engine/scene/stage.h"
#include "friends/player_menu.h"
#include "friends/raid_screen.h"
#include "heroes/hire.h"
#include "navigation/screens.h"
#include "navigation/tab_hub.h"
#include "page.h"

using namespace eng;

static Page list("friends", [] { return screen("GFriendView"); });
static Page raid("friends raid", [] { return make<HFriendStealView>(); });
static Page menu("friends menu", [] {
  auto view = make<HFriendStealView>();
  // The menu gets a bare pointer, so the view is held here until it is returned.
  showPlayerMenu(view.get(), "2", "Alexandrina the Magnificent");
  return view;
});

static Page owner("friends owner of a hero", [] {
  auto hired = make<LEmployHeroInfoModel>();
  hired->setUID(9);
  hired->setNickName("Lady Thistle");
  hired->setcardInfoModel(make<KCardInfoModel>(1031223, 90000));
  return screen("GFriendCardDetail", hired);
});

static Ref<Node> result(bool won, const std::string& userId) {
  auto result = make<PFriendAccountBalanceDataNode>();
  result->setIsWin(won);
  result->setUserId(userId);
  result->setLootCion(2340);
  return screen("PFriendAccountUi", result);
}
// Takes the last friend for the loser, so the friend list mustn't be empty.
static Ref<Node> beatsFriend() {
  return result(true, KFriendConnectionServer::shareKFriendConnectionServer()->getXKFriendList().back()->getUserId());
}
static Page won("friends raid won", beatsFriend);
static Page message(
    "friends raid told",
    [] {
      auto shown = beatsFriend();
      // Waits half a second for the screen to stand, then sends a press and a release at one point
      // with the same finger, which together make a tap.
      shown->after(.5f, [] {
        for (auto phase : {Stage::Phase::Down, Stage::Phase::Up}) stage().touch(phase, 0, DP(104, 76));
      });
      return shown;
    },
    1);
static Page lost(
    "friends raid lost", [] { return result(false, ""); }, 2);

// A hub with a single tab, whose page is built by its function when the hub asks for it.
class PresentsHub : public TabHub {
public:
  PresentsHub() {
    addTabs({{.look = "message_box_menu_item_reward",
              .words = "mail_box_reward_words.png",
              .title = "mail_box_menu_title_reward.png",
              .page = [] { return screen("TPresertUI"); }}});
  }
};
static Page presents("friends presents", [] { return make<PresentsHub>(); });
