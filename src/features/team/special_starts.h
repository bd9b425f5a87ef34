#pragma once
// Battles that other features than the campaign send the player into, and that the server fights in the same way.
#include "data/stages.h"
#include "team/battle_start.h"

class BossStart : public BattleStart {
public:
  enum Revival { None, Plain, Super }; // after a super one, the screen shows heroEffect()
  BossStart(eng::Ref<KStageInfo> stage, Revival revival);
  bool mayStart() override;

protected:
  Fields request(const BattleTeam& team) const override;
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;

private:
  eng::Ref<KStageInfo> stage_;
  Revival revival_;
};

class FairylandStart : public BattleStart {
public:
  explicit FairylandStart(eng::Ref<KStageInfo> stage);
  void dress(eng::Node* board) override;

protected:
  int reasonOf(int code, const Fields& answer) const override;

private:
  eng::Ref<KStageInfo> stage_;
};

// Against a friend's team, without hired heroes.
class FriendStart : public BattleStart {
public:
  explicit FriendStart(std::string userId, bool revenge = false);

protected:
  Fields request(const BattleTeam& team) const override;
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;

private:
  const bool revenge_;
};

// Those that cost energy. Who has too little is offered some.
class DuelStart : public BattleStart {
public:
  using BattleStart::BattleStart;
  bool mayStart() override;
};

struct LadderOpponent {
  int userId = 0, rank = 0;
  int myRank = 0;
  bool qualifying = false; // or from the list of all
  // The server refuses as the ranks have changed (6 to 9), or as this kind of fight is over (11).
  eng::Call<void(int code)> outdated{};
};
class LadderStart : public DuelStart {
public:
  explicit LadderStart(LadderOpponent opponent)
      : DuelStart(PvpMode, 246, {opponent.userId, int(PvpMode)}), opponent_(std::move(opponent)) {}

protected:
  Fields request(const BattleTeam& team) const override;
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;

private:
  const LadderOpponent opponent_;
};

// For a defeat on the ladder that a message in the mailbox tells of.
class LadderRevengeStart : public DuelStart {
public:
  explicit LadderRevengeStart(std::string messageId) : DuelStart(PvpMode, 362, {std::move(messageId)}) {}
  Look look() const override { return {.choosesTeam = false}; }

protected:
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;
};

class ArenaStart : public DuelStart {
public:
  ArenaStart(int opponentType, int userId) : DuelStart(PvpMode, 211, {opponentType, userId}) {}

protected:
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;
};

// Joins the guild's battle, which is fought later: nothing is shown.
class GuildStart : public BattleStart {
public:
  enum Status { Open, Joined, Running };
  explicit GuildStart(Status status) : BattleStart(GuildMode, 422, {}), status_(status) {}
  void joined(); // also when only the guild's news tell it
  Look look() const override;
  void start(const BattleTeam& team) override;

protected:
  Fields request(const BattleTeam& team) const override;
  int reasonOf(int code, const Fields& answer) const override;
  void begin(const Fields& answer) override;

private:
  Status status_;
};
