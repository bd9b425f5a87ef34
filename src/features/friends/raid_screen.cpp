/*
 * Lists the coins in the bottles of the player and his friends, and lets him collect his own or
 * set out to fight for another's. The ranking is shown at once, and askBottles() then fetches the
 * amounts, which show() stores before arrange() sorts the rows and redraws them. A tap on a bottle
 * goes to open(), which either collects or asks for that bottle again and leads through raid() to
 * the battle. friends_ keeps the order of the ranking, while rows_ is rebuilt from it for each
 * arrangement.
 */
#include "friends/raid_screen.h"

#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "friends/player_menu.h"
#include "navigation/news.h"
#include "navigation/player_row.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"
#include "team/pre_battle.h"
#include "team/special_starts.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }
static std::string ownId() { return KUserInformationModel::shareKUserInformationModel()->getMyUserId(); }
// The least that another's bottle must hold. If the two settings were 100 and 20, 120 coins would
// do and 119 would not.
static int worthRaiding() { return config::num("down_limit_of_friends") + config::num("grab_of_number"); }

HFriendStealView::HFriendStealView() : FramedScreen("friend_steal_title.png") {
  const float w = size().w, y = D(30);
  left_ = put(this, text("", D(14)), {.at = {w / 2, size().h - D(46)}, .color = Color{255, 215, 80}});
  list_ = addList(49, 217);
  list_->setRows({this, [this] { return int(rows_.size()); }}, {this, &HFriendStealView::rowOf});
  list_->setTapped({this, [this](LTableViewCell*, int index) {
                      auto& player = *rows_[size_t(index)];
                      showPlayerMenu(this, player.getUserId(), player.getNickName());
                    }});
  put(this, captioned("friend_sift.png", DS(100, 39), {this, &HFriendStealView::filter}), {.at = {D(67), y}});
  put(this, captioned("btn_title_refresh.png", DS(100, 39), {this, &HFriendStealView::refresh}),
      {.at = {w - D(67), y}});

  // The rows need friends_, and the label needs a number before the server has answered; show()
  // replaces this first one.
  friends_ = friends()->getRankListWithSort();
  bottles_.robsLeft = config::num("grab_of_number");
  arrange();
  askBottles();
}

void HFriendStealView::askBottles() {
  std::vector<std::string> ids;
  for (auto& player : friends_) ids.push_back(player->getUserId());
  friends()->requsetFriendCoin(ids, {this, &HFriendStealView::show});
}

// Whoever is not told of has gone.
void HFriendStealView::show(const FriendBottles& bottles) {
  // Refreshing is allowed again only a while after an answer, even a failed one, which limits how
  // often the button asks.
  after(5, [this] { refreshing_ = false; });
  if (bottles.code != 0) return;
  bottles_ = bottles;
  // What counts is being in the answer, not the amount: a friend with 0 coins stays. Those dropped
  // aren't asked about again, since askBottles() takes its ids from this list.
  std::erase_if(friends_, [&](auto& player) { return !bottles.coins.contains(player->getUserId()); });
  arrange();
}

// Puts the player first, then the preferred group, then the rest. By score all others form one
// group. With friends from the game first, a friend from the platform who is also one in the game
// still counts for the first group.
void HFriendStealView::arrange() {
  enum { Own, First, Second };
  const auto group = [this](const Ref<KFriendModel>& player) {
    if (player->getUserId() == ownId()) return Own;
    const bool fromPlatform = player->getFriendshipType() == 1;
    if (order_ == PlatformFirst) return fromPlatform ? First : Second;
    return order_ == ByScore || !fromPlatform || friends()->isMyFriend(player->getUserId()) ? First : Second;
  };
  rows_ = friends_;
  // The sort must be stable, as it compares groups alone and the ranking inside each has to
  // survive.
  std::ranges::stable_sort(rows_, {}, group);
  const auto second = std::ranges::find(rows_, Second, group);
  // The line belongs to the first row of the second group: after the player and three of the first
  // group that is row 4. Without a second group it is -1, which matches no row.
  line_ = order_ == ByScore || second == rows_.end() ? -1 : int(second - rows_.begin());
  left_->setText(words("A-217", bottles_.robsLeft));
  list_->readData(false);
}

Ref<LTableViewCell> HFriendStealView::rowOf(int index) {
  const KFriendModel& player = *rows_[size_t(index)];
  const std::string id = player.getUserId();
  // When friends from the game come first, the entry is taken from the game's own record if there
  // is one. Score and place still come from the ranking.
  const auto* inGame = order_ == GameFirst ? friends()->getFriendInfoModel(id) : nullptr;
  auto entry = entryOf(inGame ? *inGame : player);
  entry.place = index + 1;
  entry.score = player.getUserScore();

  // Looked up with find, since indexing would add an entry for everyone drawn. Before the first
  // answer nobody is found and all show 0.
  const auto bottle = bottles_.coins.find(id);
  const int coins = bottle == bottles_.coins.end() ? 0 : bottle->second;
  // The player's own bottle can be tapped even when empty, and open() then tells him so. Another's
  // with 50 coins where 120 are needed gets the disabled picture for a bottle with coins.
  const bool own = id == ownId(), open = own || coins >= worthRaiding();
  const char* picture = own         ? (coins > 0 ? "friend_coin_has.png" : "friend_coin_no.png")
                        : open      ? "friend_coin_has.png"
                        : coins > 0 ? "friend_coin_hasdiaable.png"
                                    : "friend_coin_nodisable.png";
  // The local variable open hides the method of that name, hence this-> in the callback.
  entry.buttons = {{.picture = picture,
                    .caption = std::to_string(coins),
                    .tapped = {this, [this, id] { this->open(id); }},
                    .enabled = open,
                    .darkens = false}};
  auto row = make<PlayerRow>(entry);
  if (index == line_)
    put(row.get(), eng::picture("friend_sift_line.png"), {.at = {row->size().w / 2, row->size().h}, .z = -1});
  return row;
}

void HFriendStealView::open(const std::string& userId) {
  if (userId != ownId()) {
    if (bottles_.robsLeft <= 0) return void(alert("A-219"));
    // The amount on screen may be old, so the bottle is asked for again and raid() decides by the
    // new answer.
    return friends()->requsetCoinInBottle(userId, {this, &HFriendStealView::raid});
  }
  if (bottles_.coins[userId] <= 0) return void(alert("A-268"));
  // A second tap before the answer sends nothing. collected() resets the flag before it looks at
  // the code, so a failure doesn't block the next try.
  if (!std::exchange(collecting_, true)) friends()->collectCoin({this, &HFriendStealView::collected});
}

void HFriendStealView::collected(const CollectedCoins& coins) {
  collecting_ = false;
  if (coins.code != 0) return;
  auto& own = bottles_.coins[ownId()];
  // Takes off what was collected instead of setting 0, so any remainder stays visible. If more
  // came than was shown, the result stops at 0.
  own = std::max(0, own - coins.amount);
  arrange();

  const Vec bottle{size().w - D(50), size().h / 2 + D(80)};
  const auto fly = [&](const char* file) { return YParticleMove::create(file, bottle, {D(180), size().h}, 1); };
  YParticleSpawn::create({fly("A0119_02.plist"), fly("A0119_03.plist")})->startActionIn(this);
  put(this, text(fmt("+%d", coins.amount), D(12)), {.at = bottle - DP(15, 0), .z = 20, .color = Color{0, 255, 0}})
      ->run(seq(moveBy(1, DP(0, 33)), removeSelf()));
}

void HFriendStealView::raid(const FriendBottle& bottle) {
  if (bottle.code != 0) return;
  // The bottle may have lost coins since the list was drawn, so the limit is tested again before
  // the battle is prepared.
  if (bottle.coins < worthRaiding()) return void(alert("B-782"));
  auto start = make<FriendStart>(bottle.userId);
  start->left = {this, &HFriendStealView::askBottles};
  pushScreen(make<WStarGameLayer>(start));
}

// The order is set before arranging, which reads it, and the list then goes back to its start
// position. Neither choice restores the order by score; a newly opened screen has it.
void HFriendStealView::filter() {
  const auto by = [this](Order order) {
    return Call<void()>{this, [this, order] {
                          order_ = order;
                          arrange();
                          list_->setNodePosY(0);
                        }};
  };
  showChoices(this, words("A-216"),
              {{"friend_sift_game.png", by(GameFirst)}, {"friend_sift_xk.png", by(PlatformFirst)}}, 150);
}

void HFriendStealView::refresh() {
  if (!std::exchange(refreshing_, true)) askBottles();
}

Ref<Node> raidButton() {
  auto button = LMenu::create("friend_qiang.png");
  // The level is read once, when the button is made, so one gained later counts only for a new
  // button.
  const int level = KExpLevelSystem::shareKExpLevelSystem()->getLevel();
  button->setTouchEnabled(level >= config::num("Config_of_LootFriends", "limit_grade"));
  button->setTarget([] { pushScreen(make<HFriendStealView>()); });
  put(button.get(), newsBadge("GFriendView"), {.at = {button->size().w - D(8), button->size().h - D(4)}, .z = 1});
  return button;
}
