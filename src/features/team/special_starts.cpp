/*
 * Adapts the common start of a battle to boss, fairyland, friend, ladder, arena and guild.
 * request() lays out the fields to send, battleOf() reads the answer around its battle record, and
 * reasonOf() turns the server's code into the numbers that WStarGameLayer::refuse() and
 * tellRefusal() know. Where a reason has its own text, it is shown here and Fields::failed is
 * returned. Ladder and arena also check and deduct energy, while the guild ends without a scene.
 */
#include "team/special_starts.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/label.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "team/refusals.h"
#include "team/room_for_drops.h"
#include "ui/alerts.h"

#include <algorithm>
#include <map>

using namespace eng;

// World boss.

BossStart::BossStart(Ref<KStageInfo> stage, Revival revival)
    : BattleStart(BossMode, 164, {stage->getStageSerialNum()}), stage_(std::move(stage)), revival_(revival) {}

bool BossStart::mayStart() { return jugeBeforeToStart(*stage_); }

Fields BossStart::request(const BattleTeam& team) const {
  Fields fields = BattleStart::request(team);
  fields.add(int(revival_));
  return fields;
}

// The boss numbers differ from the common ones: 5 becomes TooHeavy (6) and 6 becomes
// TooFewDiamonds (7). Codes not listed, such as 3, pass unchanged.
int BossStart::reasonOf(int code, const Fields&) const {
  static const std::map<int, int> reasons = {{2, 15}, {5, 6}, {6, 7}, {7, 9}, {8, 16}};
  auto reason = reasons.find(code);
  return reason == reasons.end() ? code : reason->second;
}

// Fields 1 to 4 describe the boss; the record begins at 5.
Ref<BattleInitInfo> BossStart::battleOf(const Fields& answer) const {
  auto battle = BattleInitInfo::read(answer, 5);
  if (!battle) return nullptr;
  battle->setBossCount(answer.num(1));
  battle->setBossSeq(answer.num(2));
  battle->setbossHp(answer.real(3));
  battle->setAttackBossTimes(float(answer.num(4)));
  return battle;
}

// Fairyland.

FairylandStart::FairylandStart(Ref<KStageInfo> stage)
    : BattleStart(FairylandMode, 409, {stage->getStageSerialNum()}), stage_(std::move(stage)) {}

// Some stages want certain heroes, and say so.
void FairylandStart::dress(Node* board) {
  if (config::num("SecretPlace_Need_Team", stage_->getStageSerialNum()) <= 0) return;
  put(board, text(stage_->getBossSay(), D(10), {.box = DS(255, 40), .align = Align::Left, .valign = VAlign::Centre}),
      {.at = {board->size().w / 2, D(40)}, .color = Color{251, 198, 118}});
}

// Left as 11, it would be taken for a hired hero who is gone, and the hero removed.
int FairylandStart::reasonOf(int code, const Fields&) const { return code == 11 ? 14 : code; }

// Friends.

FriendStart::FriendStart(std::string userId, bool revenge)
    : BattleStart(FriendMode, 417, {std::move(userId)}), revenge_(revenge) {}

Fields FriendStart::request(const BattleTeam& team) const {
  BattleTeam own = team;
  // Drops the place of the hired hero, the last one; pop_back() needs a list that is not empty.
  own.heroes.pop_back();
  return BattleStart::request(own);
}

int FriendStart::reasonOf(int code, const Fields& answer) const {
  if (code == 1) alert(words("A-218", answer.num(1)));
  if (code == 2) alert("A-219");
  if (code == 3) alert("B-360");
  return Fields::failed;
}

// Three fields that nobody needs go before the record.
Ref<BattleInitInfo> FriendStart::battleOf(const Fields& answer) const {
  auto battle = BattleInitInfo::read(answer, 4);
  if (battle) battle->setIsAvenge(revenge_);
  return battle;
}

// Ladder and arena.

static void use(int energy) { KVigorSystem::shareKVigorSystem()->rectifyEnergy(-energy); }
static int refuseWith(const char* reason) {
  alert(reason);
  return Fields::failed;
}

bool DuelStart::mayStart() {
  // Exactly the cost is enough: at a cost of 5, energy 5 passes and 4 opens the offer.
  if (KVigorSystem::shareKVigorSystem()->getEnergy() >= config::num("Consume_of_Vigor_PVP")) return true;
  overlayScreen(screen("RBuyPower"));
  return false;
}

Fields LadderStart::request(const BattleTeam& team) const {
  // Built without BattleStart::request(), in an order of its own: the opponent and mode first, the
  // time and both ranks last.
  Fields fields{opponent_.userId, int(mode)};
  for (auto& hero : team.heroes) fields.add(hero);
  for (auto& pet : team.pets) fields.add(pet);
  fields.add(KUserInformationModel::deviceTime());
  fields.add(opponent_.rank);
  fields.add(opponent_.myRank);
  return fields;
}

int LadderStart::reasonOf(int code, const Fields&) const {
  enum { NotNow = 2, TooHeavyTeam = 5, FirstChange, Closed = 11 };
  static const std::map<int, const char*> reasons = {{NotNow, "B-356"}, {6, "B-353"}, {7, "B-354"},
                                                     {8, "B-355"},      {9, "B-355"}, {10, "B-352"}};
  // FirstChange is 6, one after TooHeavyTeam, so 6 to 9 and 11 call outdated() before their text
  // is shown; 10 only shows its text.
  if ((code >= FirstChange && code <= 9) || code == Closed) opponent_.outdated(code);
  if (code == Closed) return refuseWith(opponent_.qualifying ? "B-357" : "B-358");
  if (const auto reason = reasons.find(code); reason != reasons.end()) return refuseWith(reason->second);
  // 5 becomes TooHeavy (6), 12 and above become failed, and 3 stays 3.
  return code == TooHeavyTeam ? TooHeavy : code > Closed ? Fields::failed : code;
}

// What it costs stands before the record.
static Ref<BattleInitInfo> ladderBattle(const Fields& answer) {
  auto battle = BattleInitInfo::read(answer, 2);
  if (battle) use(answer.num(1));
  return battle;
}
Ref<BattleInitInfo> LadderStart::battleOf(const Fields& answer) const { return ladderBattle(answer); }

int LadderRevengeStart::reasonOf(int code, const Fields&) const {
  static const std::map<int, const char*> reasons = {{1, "B-346"}, {2, "B-356"},  {6, "B-347"},  {7, "B-348"},
                                                     {8, "B-349"}, {10, "B-350"}, {11, "B-348"}, {12, "B-351"}};
  // The map goes first, so 6 to 8 get their texts; of the rest, 9 becomes failed, 5 becomes 6 and
  // 3 stays.
  if (const auto reason = reasons.find(code); reason != reasons.end()) return refuseWith(reason->second);
  return code == 5 ? TooHeavy : code > 5 ? Fields::failed : code;
}
Ref<BattleInitInfo> LadderRevengeStart::battleOf(const Fields& answer) const {
  auto battle = ladderBattle(answer);
  if (battle) battle->setIsAvenge(true);
  return battle;
}

int ArenaStart::reasonOf(int code, const Fields&) const {
  return code == 2 ? refuseWith("B-221") : code == 5 ? TooHeavy : code;
}

// Rewards, which the server has given already, stand before the record.
Ref<BattleInitInfo> ArenaStart::battleOf(const Fields& answer) const {
  enum { Energy = 4, Kills, Rewards };
  constexpr int width = 4;
  // The count is held to what the answer can carry: with 12 fields, (12 - 6 - 1) / 4 leaves room
  // for 1 reward even if 3 are announced. Two rewards fill fields 7 to 14, and the record begins
  // at 15.
  const int count = std::clamp(answer.num(Rewards), 0, std::max(0, answer.count() - Rewards - 1) / width);
  const auto first = answer.texts().begin() + std::min(answer.count(), Rewards + 1);
  auto battle = BattleInitInfo::read(answer, Rewards + 1 + width * count);
  if (!battle) return nullptr;
  use(answer.num(Energy));
  battle->setKillCount(answer.num(Kills));
  battle->setDropArr(YDropNode::read(Fields({first, first + width * count}), 0));
  for (auto& reward : battle->getDropArr()) reward->getAwardLogic();
  return battle;
}

// The guild.

BattleStart::Look GuildStart::look() const {
  // Indexed by Status, so the order has to follow the enum.
  static constexpr const char* captions[] = {"guild_my_fighting_text.png", "guild_my_fighted_text.png",
                                             "guild_my_fighting_on_text.png"};
  return {.start = captions[status_], .open = status_ == Open, .hint = "A-295"};
}

void GuildStart::start(const BattleTeam& team) {
  // team is copied, as the reply may come after the caller's own has gone. Declining calls
  // refuse(), which puts the screen back to Ready; else it would stay in Waiting and ignore
  // further taps.
  ask("A-287", {this, [=, this] { BattleStart::start(team); }}, {this, [this] { refuse(Fields::failed); }});
}

// Five heroes and the pets, and nothing else.
Fields GuildStart::request(const BattleTeam& team) const {
  Fields fields;
  // i + 1 keeps an empty list from wrapping round, as size() - 1 would; six heroes give five.
  for (size_t i = 0; i + 1 < team.heroes.size(); i++) fields.add(team.heroes[i]);
  for (auto& pet : team.pets) fields.add(pet);
  return fields;
}

int GuildStart::reasonOf(int code, const Fields&) const {
  if (code != Fields::failed && (code < 0 || code > 6)) alert("A-278");
  else refused(code, {"B-221", "B-229", "B-223", "A-276", "A-277", "A-281"});
  return Fields::failed;
}

void GuildStart::joined() {
  // Both the guild's news and begin() may call this; only the step from Open calls enter(). The
  // status is set first, so the buttons drawn then show Joined.
  if (std::exchange(status_, Joined) == Open) enter(nullptr);
}

void GuildStart::begin(const Fields& answer) {
  joined();
  playerHooks.guildContribution(answer.num(1));
  notices::post("W_Request_Guild_Info_Notification");
  alert(words("A-286", answer.num(1)));
}
