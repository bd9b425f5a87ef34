/*
 * Builds the bytes of a record frame by frame and helps a test to act as the player. A
 * BattleRecord starts with the opening; its methods append in the order of their calls and return
 * the record, so that they chain, and attack() and turn() make events for add(). While the battle
 * runs, blinks() lets time pass until a hint shows, and press() taps a button of the end menu.
 */
#pragma once
// Records of small battles: red r1 and r2 against blue b1 and b2.
#include "battle/record/frames.h"
#include "battle/view/balance_menu.h"
#include "data/texts.h"
#include "engine/app/rig.h"

#include <string>
#include <vector>

struct BattleRecord {
  std::string bytes;
  // Works on a copy, so the caller's event keeps its id.
  template <class Event> BattleRecord& add(Event event) {
    event.set_id(0);
    battle::addFrame(bytes, event);
    return *this;
  }

  explicit BattleRecord(int kind, int stage = 100101) {
    battle::InitEvent opening;
    opening.set_kind(kind);
    opening.set_stage_id(stage);
    add(opening);
  }
  static battle::Soldier soldier(const std::string& id, int place) {
    battle::Soldier result;
    result.set_id(id);
    result.set_no(1002114);
    result.set_hp_rate(1);
    result.set_mp_rate(.5f);
    result.set_position(place);
    // Place 1 stands at 100, place 2 at 200.
    result.set_distance(100 * place);
    return result;
  }
  BattleRecord& wave() {
    battle::RoundEvent wave;
    for (int place : {1, 2}) {
      *wave.add_red_soldier() = soldier("r" + std::to_string(place), place);
      *wave.add_blue_soldier() = soldier("b" + std::to_string(place), place);
    }
    return add(wave);
  }
  BattleRecord& nextWave() { return add(battle::NextRoundEvent()); }
  BattleRecord& finished(bool won, int stars = 3) {
    battle::FinishedEvent end;
    end.set_result(won);
    end.set_star(stars);
    end.set_star_score(900);
    end.set_total_score(1000);
    return add(end);
  }
};

// The side is told by the first letter of the id.
struct Hit {
  std::string target;
  bool dies = false;
};
// An id that begins with r gets colour 0 and any other gets 1, so even a missing b9 has a side. A
// deadly hit leaves a rate of 0, another one half.
inline battle::Attack attack(const std::string& by, const std::vector<Hit>& hits, int skill = 400001) {
  battle::Attack result;
  result.mutable_attacker()->set_id(by);
  result.mutable_attacker()->set_color(by[0] != 'r');
  result.mutable_attacker()->set_hp_rate(1);
  result.mutable_attacker()->set_mp_rate(1);
  result.mutable_skill()->set_no(skill);
  for (auto& hit : hits) {
    auto* target = result.add_target();
    target->set_id(hit.target);
    target->set_color(hit.target[0] != 'r');
    target->set_hp_rate(hit.dies ? 0 : .5f);
    target->set_mp_rate(1);
    target->mutable_hurt()->set_value(100);
    if (hit.dies) target->mutable_die()->set_result(true);
  }
  return result;
}

// The order counts: the values 0 to 3 go into the record as the kind of the turn.
enum TurnKind { Plain, Converge, Combo, Link };
inline battle::TurnEvent turn(TurnKind kind, const std::vector<battle::Attack>& attacks,
                              const std::string& aim = "b1") {
  battle::TurnEvent result;
  result.set_kind(kind);
  result.set_gank_target(aim);
  result.set_gank_target_color(1);
  for (auto& attack : attacks) *result.add_attack() = attack;
  return result;
}

// What the battle wants of the player.
inline bool blinks(eng::Rig& rig, const char* hint) {
  // Lets two seconds pass at most, and none if the hint is there already.
  for (int frames = 0; frames < 60 && !rig.shown(words(hint)); frames++) rig.step(1. / 30);
  return rig.shown(words(hint)).has_value();
}

// The end menu; false while it is not there.
inline bool press(eng::Rig& rig, tBalanceMenuBtnTag button) {
  auto* scene = rig.scene();
  // Looks among the direct children of the scene; the buttons hang under the menu's first child
  // and are found by their tag.
  for (int i = 0; i < scene->count(); i++)
    if (auto* menu = eng::as<KBalanceMenu>(scene->childAt(i)))
      if (auto* found = menu->childAt(0)->child(button)) return rig.tap(found), true;
  return false;
}
