/*
 * Shows the lottery from the list through the draw to the results, with fixed prizes instead of a
 * server's answer. heroes() turns serials into prizes by way of the same reader that takes flat
 * fields, and result() wraps prizes for the result screens. The draw pages play the animation and
 * get several seconds, so that it has time to run before the picture.
 */
#include "lottery/board.h"
#include "lottery/draw_show.h"
#include "lottery/lucky_choice.h"
#include "lottery/results.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

// Five fields make one prize, so the ten serials become 50 fields, read from position 0 in steps
// of five.
static std::vector<Prize> heroes(const std::vector<int>& serials) {
  Fields answer;
  for (int serial : serials)
    for (int field : {int(Prize::Hero), serial, 1, 1, 0}) answer.add(field);
  return Prize::read(answer, 0, 5);
}
static const std::vector<int> ten{1031221, 1036111, 1044133, 1050136, 1032132,
                                  1048112, 1041236, 1037222, 1002114, 1042111};
// Luck is fixed at 30, and drawing again does nothing.
static DrawResult result(std::vector<Prize> prizes) {
  return {.prizes = std::move(prizes), .luck = 30, .again = [] {}};
}

static Page list(
    "lottery, list", [] { return screen("GLotteryList"); }, 1);
static Page choice(
    "lottery, lucky hero", [] { return make<WSelectLuckyHeroLayer>(0); }, 1);
static Page oneHero(
    "lottery, draw of a hero", [] { return make<WLotteryAnimation>(heroes({1031221}), Call<void()>()); }, 5);
static Page rareHero(
    "lottery, draw of a rare hero", [] { return make<WLotteryAnimation>(heroes({1050136}), Call<void()>()); }, 5);
// Ten heroes take longer to appear than one, hence 8 seconds instead of 5.
static Page tenHeroes(
    "lottery, draw of ten", [] { return make<WLotteryAnimation>(heroes(ten), Call<void()>()); }, 8);
static Page chest(
    "lottery, draw of equipment",
    [] {
      return make<WLotteryAnimation>(Prize::read({5, 130044, 1, 1, 0}, 0, 5), Call<void()>());
    },
    2);
static Page board("lottery, board", [] {
  const auto info = make<GLotteryNodeInfor>();
  info->setLotteryReward(2000);
  LotteryBoard board{.price = 5000, .seconds = 3600};
  // Nine cards with serials 130021 to 130029. The last field is 1 where i % 4 is 1, that is for i
  // = 1 and i = 5, and 0 for the rest. Each reading yields one prize, which [0] takes out.
  for (int i = 0; i < 9; i++) board.cards.push_back(Prize::read({5, 130021 + i, 1, 1, int(i % 4 == 1)}, 0, 5)[0]);
  return make<GEquipLottery>(
      GLotteryNodeInforModel{.info = info, .price = {LotteryCoins, 0}, .refresh = {LotteryDiamonds, 10}}, board);
});
static Page hero("lottery, one hero", [] { return make<GLotteryResultLayer>(result(heroes({1050136}))); });
static Page pile("lottery, ten heroes", [] { return make<JLotteryLayer>(result(heroes(ten))); });
static Page equipment("lottery, equipment", [] {
  return make<JLotteryLayer>(result(Prize::read({5, 130044, 1, 1, 0}, 0, 5)));
});
static Page lucky(
    "lottery, lucky heroes",
    [] {
      // The call shows the heroes by itself; the empty layer is there because a page has to return
      // a node.
      showLuckyHeroes({1050136});
      return make<Layer>();
    },
    1);
