// What chance gives for nothing: a card on the first visit of each day, and two draws with a clock each.
#include "shell/server/features/tasks.h"
#include "shell/server/tables.h"

namespace server {

// The card that the player has turned, and what the other five would have brought.
static Fields turnCard(Call& call) {
  if (!call.player->number("today-login-card")) return {"0"};
  call.player->set("today-login-card", 0);
  constexpr int cards = 6;
  Fields answer = {"0"};
  for (int card = 0; card < cards; card++) {
    const auto prize = drawPrize(*call.player, "card");
    if (card == 0) give(call, prize);
    append(answer, prize, false);
  }
  return answer;
}

static std::string secondsLeft(const Player& player, const std::string& draw) {
  return std::to_string(std::max(0LL, player.number(draw) - now()));
}

static Fields tellClocks(Call& call) {
  return {"0", secondsLeft(*call.player, "lucky-draw"), secondsLeft(*call.player, "grand-draw")};
}

static Fields drawFreely(Call& call) {
  const std::string notNow = "1", key = "Config_of_Time_Free_Bonus";
  const std::string pool = call.field(0) == "1" ? "lucky" : call.field(0) == "2" ? "grand" : "";
  Player& player = *call.player;
  if (pool.empty() || player.number("level") < configNumber(key, "limit_grade")) return {notNow};
  if (player.number(pool + "-draw") > now()) return {notNow};
  player.set(pool + "-draw", now() + configNumber(key, pool));
  Fields answer = tellClocks(call);
  const auto prizes = drawPrize(player, pool);
  give(call, prizes);
  answer.push_back(std::to_string(prizes.size()));
  append(answer, prizes, false);
  did(call, "raffle drawn");
  return answer;
}

extern const Commands raffleCommands = {{26, turnCard}, {365, tellClocks}, {366, drawFreely}};

} // namespace server
