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
  explicit FriendStart(std::string userId);

protected:
  Fields request(const BattleTeam& team) const override;
  int reasonOf(int code, const Fields& answer) const override;
  eng::Ref<BattleInitInfo> battleOf(const Fields& answer) const override;
};
