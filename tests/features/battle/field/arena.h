/*
 * Holds both sides as a node and is at the same time the law that their cards report to. A test
 * brings in sides and hands an attack to a card by turn; the callbacks only count what is told or
 * collect damage, except that the end of a turn also starts the next step of the script. The first
 * step needs a call of goOn.
 */
#pragma once
// A battle without record and server: two sides, and turns that are given one by one.
#include "battle/field/formation.h"

#include <deque>
#include <functional>

struct Arena : eng::Node, BattleLaw {
  eng::Node* ground = add(eng::make<eng::Node>());
  eng::Node* army = add(eng::make<eng::Node>());
  eng::Node* sky = add(eng::make<eng::Node>());
  eng::Node* figures = add(eng::make<eng::Node>());
  BattleArrayNode *red = nullptr, *blue = nullptr;
  YBattleUI* hud = nullptr;
  int turnsOver = 0, changesOver = 0, redShown = 0, blueShown = 0, damage = 0;
  // Mutable because getUiShowLayer is const and counts its calls.
  mutable int figuresShown = 0;
  std::deque<std::function<void()>> script; // the next one begins when a turn is over

  YBattleUI* getBattleUI() const override { return hud; }
  Node* getUiShowLayer() const override {
    figuresShown++;
    return figures;
  }
  // Color 0 is red, any other blue; that side must have been brought before.
  BattleCardNode* getBattleCardNode(int color, const std::string& id) const override {
    return (color == 0 ? red : blue)->getCardNodeById(id);
  }
  void parseNextMessage() override {
    turnsOver++;
    goOn();
  }
  void changeFormationFinished() override { changesOver++; }
  // Coming in, revival and leaving share redShown, so a test sets it back between them.
  void selfShowFinishedNotify() override { redShown++; }
  void enemyShowFinishedNotify() override { blueShown++; }
  void selfReviveFinishedNotify() override { redShown++; }
  void gotoEmbattleFinishedNotify() override { redShown++; }
  void addDamageScore(int points) override { damage += points; }
  void addCardScore(int) override {}

  void goOn() {
    if (script.empty()) return;
    // The step is moved out before it is popped, and it runs a moment later, not within the
    // callback that ended the turn.
    after(.01f, std::move(script.front()));
    script.pop_front();
  }

  // Cards "0" to "4" of each side stand at places 1 to 5.
  static battle::Soldier soldier(int place, int hero, int boss = 0) {
    battle::Soldier one;
    one.set_id(std::to_string(place));
    one.set_no(hero);
    one.set_hp_rate(1);
    one.set_mp_rate(.3f);
    one.set_position(place + 1);
    one.set_distance(40 + 50 * place);
    if (boss) one.set_boss(boss);
    return one;
  }
  // Replaces the side if there is one; pointers to the cards of the old side should not be kept.
  BattleArrayNode* bring(bool enemy, const std::vector<battle::Soldier>& soldiers,
                         const std::vector<battle::Soldier>& chain = {}, const std::vector<battle::Pet>& pets = {}) {
    auto& side = enemy ? blue : red;
    if (side) side->remove();
    side =
        put(army, eng::make<BattleArrayNode>(BattleArrayInfo(enemy, enemy, {soldiers.begin(), soldiers.end()},
                                                             {chain.begin(), chain.end()}, {pets.begin(), pets.end()}),
                                             *this));
    side->createArray();
    return side;
  }

  // One card of a side strikes some of the other.
  struct Blow {
    std::string target;
    int damage = 100;
    float left = .5f;
    bool kills = false, critical = false;
  };
  // The targets get color 1 - color, so color has to be 0 or 1.
  static battle::Attack attack(int color, const std::string& attacker, int skill, const std::vector<Blow>& blows) {
    battle::Attack attack;
    attack.mutable_skill()->set_no(skill);
    auto* from = attack.mutable_attacker();
    from->set_id(attacker);
    from->set_color(color);
    from->set_hp_rate(.8f);
    from->set_mp_rate(.6f);
    for (auto& blow : blows) {
      auto* target = attack.add_target();
      target->set_id(blow.target);
      target->set_color(1 - color);
      target->set_hp_rate(blow.kills ? 0 : blow.left);
      target->set_mp_rate(.4f);
      target->mutable_hurt()->set_value(blow.damage);
      if (blow.kills) target->mutable_die()->set_result(true);
      if (blow.critical) target->mutable_crit()->set_result(true);
    }
    return attack;
  }
  enum Kind { Plain, Converge, Combo, Link };
  // Needs at least one attack, and returns false when the attacker has no card. The side or card
  // hears about the kind before the first attack starts; a combo gets the remaining attacks to
  // carry on with.
  bool turn(Kind kind, std::vector<battle::Attack> attacks, const std::string& target = "") {
    const int color = attacks[0].attacker().color();
    auto* card = getBattleCardNode(color, attacks[0].attacker().id());
    if (!card) return false;
    auto& side = card->side();
    if (kind == Converge) side.convergeNotify(attacks, getBattleCardNode(1 - color, target));
    if (kind == Link) side.skillLinkNotify(attacks, card);
    if (kind == Combo) card->setSkillComboInfo({attacks.begin() + 1, attacks.end()});
    card->attackAction(attacks[0]);
    return true;
  }
};
