/*
 * Checks how boards, icons and rows of rewards are built, scrolled, tapped and claimed. A tap on
 * an icon reaches the fixture through the global hook for item details, which writes down the
 * amount of the reward. The hook holds the fixture's address, so the destructor has to clear it
 * before another test can call it.
 */
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "ui/reward_board.h"
#include "ui/reward_cell.h"
#include "ui/reward_icon.h"
#include "ui/table_view.h"
#include "widgets.h"

#include <algorithm>

using namespace eng;

namespace {

// Tray of 188 x 58 with its lower left at 66, 211; a third of its strip is 53 wide.
struct RewardTest : Widgets {
  std::string told;
  RewardTest() {
    rig.pictureSize("rewards_background.png", {188, 58});
    rig.pictureSize("card_hero/smallRim1.png", {50, 50});
    rig.pictureSize("reward_jin4.jpg", {44, 44});
    rig.pictureSize("worldboss_rank_reward.png", {40, 60});
    for (auto arrow : {"arrow_selected.png", "arrow_unselected.png"}) rig.pictureSize(arrow, {12, 22});
    playerHooks.propDetail = [this](KRewardItemInfoModel& prop) { told += std::to_string(prop.getRewardItemNum()); };
  }
  ~RewardTest() override {
    playerHooks = {};
    KEquipSystem::cleanKEquipSystem();
  }
  RewardBoard* board(int rewards) {
    std::vector<Ref<YDropNode>> list{make<YDropNode>(17, 0, 0, 9)}; // nothing that could be shown
    // Amounts count from 1, so a report of 2 means the second icon shown.
    for (int i = 0; i < rewards; i++) list.push_back(make<YDropNode>(DropCoin, 0, 0, i + 1));
    return put(rig.scene(), make<RewardBoard>(list), {.at = {160, 240}});
  }
};

TEST_F(RewardTest, ATapDescribesARewardAndADragMovesTheStrip) {
  constexpr Vec first{107, 242}, second{160, 242}, third{213, 242};
  struct {
    int rewards;
    std::vector<Vec> way;
    const char* told;
    // The strip can move by 53 for each reward beyond three: five allow -106, which the way from
    // 213 to 107 uses up exactly. Three fit the tray and stay in place, yet a finger that moved by
    // 10 is no tap there either. The last touch lies left of the tray.
    float offset;
  } cases[]{
      {5, {second}, "2", 0},
      {5, {second, {150, 242}}, "", -10},
      {5, {third, {173, 242}, first}, "", -106},    // to the last one
      {5, {second, {158, 252}, {157, 262}}, "", 0}, // upright: for the list
      {3, {second, {150, 242}}, "", 0},
      {3, {{20, 242}}, "", 0},
  };
  for (auto& c : cases) {
    auto* board = this->board(c.rewards);
    auto* strip = as<Scroll>(board->childAt(0));
    rig.down(c.way[0]);
    for (size_t i = 1; i < c.way.size(); i++) rig.move(c.way[i]);
    // Read before the finger lifts, so that nothing a release may start enters the figure.
    EXPECT_NEAR(strip->offset().x, c.offset, 1);
    rig.up();
    EXPECT_EQ(std::exchange(told, ""), c.told);
    board->remove();
  }
}

TEST_F(RewardTest, AWideTrayHasRoomForFive) {
  for (int rewards : {5, 6}) {
    std::vector<Ref<YDropNode>> list;
    for (int i = 0; i < rewards; i++) list.push_back(make<YDropNode>(DropCoin, 0, 0, 0));
    auto board = make<RewardBoard>(list, 248, std::vector<std::string>{"many"});
    EXPECT_EQ(as<Scroll>(board->childAt(0))->draggable, rewards > 5);
    // The strip alone is one child; the two arrows make three.
    EXPECT_EQ(board->count(), rewards > 5 ? 3 : 1); // with arrows
  }
}

TEST_F(RewardTest, ARowTellsTapsOnIconsFromItsOwn) {
  rig.pictureSize("row.png", {270, 112});
  auto* list = put(rig.scene(), LTableView::create(300), {.at = {20, 100}}); // the row lies from 20, 288 up
  list->setRows([] { return 1; },
                [](int) {
                  return make<KRewardCell>(KRewardCellInfo{
                      .background = "row.png", .rewards = {make<YDropNode>(DropCoin, 0, 0, 7)}, .goal = 1});
                });
  list->setTapped([this](LTableViewCell* row, int) { told += as<KRewardCell>(row)->getIsIconClick() ? 'i' : 'r'; });
  list->readData(true);
  for (auto [x, expected] : {std::pair{72.f, "i7"}, {250.f, "r"}, {72.f, "i7"}, {150.f, "r"}}) {
    rig.tap({x, 331});
    // The row's callback and the icon's hook both write, and the test leaves their order open.
    // Sorted downwards, letters come before digits, which gives i7. An r after an icon tap shows
    // that the row has forgotten the icon.
    std::sort(told.begin(), told.end(), std::greater());
    EXPECT_EQ(std::exchange(told, ""), expected) << x;
    rig.step();
  }
}

TEST_F(RewardTest, OnlyWhatIsReachedCanBeClaimed) {
  rig.pictureSize("row.png", {270, 112});
  for (auto state : {"btn_may_recieve.png", "btn_not_recieve.png", "btn_have_recieved.png"})
    rig.pictureSize(state, {62, 30});
  // Current value and expected claims for a goal of 1: 0 falls short, 1 claims once, -1 claims
  // nothing either.
  for (auto [current, claims] : {std::pair{0, 0}, {1, 1}, {-1, 0}}) {
    int claimed = 0;
    auto* row = put(rig.scene(),
                    make<KRewardCell>(KRewardCellInfo{
                        .background = "row.png", .current = current, .goal = 1, .claim = [&] { claimed++; }}),
                    {.at = {155, 300}});
    rig.tap(row->toWorld({232, 60}));
    EXPECT_EQ(claimed, claims) << current;
    row->remove();
  }
}

TEST_F(RewardTest, ArrowsTellWhereThereAreMore) {
  EXPECT_EQ(board(3)->count(), 1);
  auto* board = this->board(5);
  auto* strip = as<Scroll>(board->childAt(0));
  const auto lit = findPicture("arrow_selected.png");
  auto arrows = [&] {
    std::string shown;
    // Child 0 is the strip, 1 and 2 are the left and the right arrow. An arrow counts as lit if it
    // draws the very texture of the selected picture.
    for (int i : {1, 2}) shown += as<Sprite>(board->childAt(i))->texture() == lit->texture ? '+' : '-';
    return shown;
  };
  for (auto [x, shown] : {std::pair{0.f, "-+"}, {-50.f, "++"}, {strip->minOffset().x, "+-"}, {0.f, "-+"}}) {
    strip->setOffset({x, 0});
    EXPECT_EQ(arrows(), shown) << x;
  }
}

TEST_F(RewardTest, IconsHaveTheSizeOfTheirRim) {
  // The coin takes the 50 x 50 of its rim, not the 44 x 44 of its own picture.
  EXPECT_EQ(TDropIcon::createWithInfo(make<YDropNode>(DropCoin, 0, 0, 1))->size(), (Size{50, 50}));
  EXPECT_EQ(TDropIcon::createWithInfo(make<YDropNode>(DropBossRank, 0, 0, 1))->size(), (Size{40, 60}));
  for (int type : {0, 17, 22, 103}) EXPECT_FALSE(TDropIcon::createWithInfo(make<YDropNode>(type, 0, 0, 1))) << type;
  EXPECT_FALSE(TDropIcon::createWithInfo(make<YDropNode>(DropProp, 12345, 0, 1)));
  EXPECT_EQ(RIconDropVisible::createWithInfo({.type = DropPet}, false)->count(), 0);
}

} // namespace
