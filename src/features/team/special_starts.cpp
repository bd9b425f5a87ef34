#include "team/special_starts.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "team/room_for_drops.h"
#include "ui/alerts.h"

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

int BossStart::reasonOf(int code, const Fields&) const {
  static const std::map<int, int> reasons = {{2, 15}, {5, 6}, {6, 7}, {7, 9}, {8, 16}};
  auto reason = reasons.find(code);
  return reason == reasons.end() ? code : reason->second;
}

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

int FairylandStart::reasonOf(int code, const Fields&) const { return code == 11 ? 14 : code; }

// Friends.

FriendStart::FriendStart(std::string userId) : BattleStart(FriendMode, 417, {std::move(userId)}) {}

Fields FriendStart::request(const BattleTeam& team) const {
  BattleTeam own = team;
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
Ref<BattleInitInfo> FriendStart::battleOf(const Fields& answer) const { return BattleInitInfo::read(answer, 4); }
