/*
 * Times the battle code and prints each figure beside its limit through within. Four benchmarks
 * run in turn on one Rig, and what they put on its stage stays there until a later one replaces
 * it. Effects, recorded battles and the live battle each run a little untimed first, so that
 * reading files does not count. Times are processor microseconds of this thread, so a limit of
 * 4000 is about a quarter of a frame at 60 a second.
 */
#include "battle/field/arena.h"
#include "battle/field/battlefield.h"
#include "battle/replay/record.h"
#include "battle/replay/scene.h"
#include "battle/simulation/entry.h"
#include "battle/skills/skill_effect.h"
#include "battle/view/battle_ui.h"
#include "compare.h"
#include "data/skills.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "places.h"
#include "support/layout.h"
#include "ui/sheets.h"

#include <numeric>
#include <span>

using namespace eng;
using A = Arena;

// The mean frame of the busiest second.
static double busiest(const std::vector<double>& frames) {
  // A window of 60 frames moves on by one frame at a time: 120 frames give 61 windows. With fewer
  // than 60 there is no window and the result stays 0.
  double worst = 0;
  for (auto first = frames.begin(); frames.end() - first >= 60; ++first)
    worst = std::max(worst, std::accumulate(first, first + 60, 0.) / 60);
  return worst;
}

// Each effect built, and the ten heaviest of them running side by side.
static void effects(Rig& rig) {
  const Vec from = DP(160, 130), to = DP(160, 330);
  std::vector<double> built;
  std::vector<std::pair<double, std::string_view>> weights;
  // Runs the named effects together under a host node of their own and gives the mean frame of
  // their busiest second.
  auto busiestOf = [&](std::span<const std::string_view> names) {
    auto* host = put(rig.scene(), make<Node>());
    for (auto name : names) {
      auto effect = YSkillEffectDefine::named(name);
      YParticleSequence::create({effect->getShowEffect(from, to), effect->getArriveEffect(from, to)})
          ->startActionIn(host);
    }
    std::vector<double> frames;
    for (int i = 0; i < 120; i++) {
      auto frame = [&] {
        rig.step(1. / 60);
        rig.drawn();
      };
      frames.push_back(timeOf(frame));
    }
    // Must go before the next measurement, or its frames would also carry the effects of this one.
    host->remove();
    return busiest(frames);
  };
  for (auto name : YSkillEffectDefine::names()) {
    auto effect = YSkillEffectDefine::named(name);
    auto build = [&] {
      effect->getShowEffect(from, to);
      effect->getArriveEffect(from, to);
    };
    build(); // its files are read before a battle
    built.push_back(timeOf(build));
    // The span covers just this one name and points at the loop's variable, which outlives the
    // call.
    weights.emplace_back(busiestOf({&name, 1}), name);
  }
  std::sort(built.begin(), built.end());
  // The middle one of the sorted times, so a single slow build does not decide the figure.
  within("both trees of an effect built", built[built.size() / 2], 100);
  // Sorting through reverse iterators puts the heaviest first; the name decides only between equal
  // weights.
  std::sort(weights.rbegin(), weights.rend());
  std::vector<std::string_view> heavy;
  // Counts on there being at least ten effects.
  for (int i = 0; i < 10; i++) heavy.push_back(weights[i].second);
  within("a frame of the ten heaviest effects at once", busiestOf(heavy), 4000);
}

// Two full teams with pets on the map with the most lights; everybody attacks everybody with another skill.
static void fight(Rig& rig) {
  auto* arena = put(rig.scene(), make<Arena>());
  make<BattleFieldShow>()->showBattleScene(12, arena->ground, arena->sky, 3);
  auto hud = YBattleUI::create();
  hud->initUI();
  arena->hud = put(arena->figures, hud);

  battle::Pet pet;
  pet.set_id("pet");
  pet.set_no(3002322);
  std::vector<battle::Soldier> soldiers;
  std::vector<A::Blow> blows;
  for (int i = 0; i < 5; i++) {
    soldiers.push_back(A::soldier(i, 1006115));
    blows.push_back({std::to_string(i), 12345, .5f, false, i % 2 == 0});
  }
  // Both sides get the same five soldiers and two pets, so one list of blows fits whichever side
  // is attacked.
  for (bool enemy : {false, true}) arena->bring(enemy, soldiers, {}, {pet, pet})->cardAppearAction();
  // The entrance is stepped through here, untimed, so that the frames below belong to turns.
  rig.step(1. / 60, 400);

  auto& skills = KSkillSystem::shareKSkillSystem()->rows();
  std::vector<double> frames;
  // Takes the skills five at a time, one for each attacker, and leaves out a remainder: 23 skills
  // make 4 turns and 3 stay unused.
  for (size_t i = 0; i + 5 <= skills.size(); i += 5) {
    std::vector<battle::Attack> attacks;
    for (size_t k = 0; k < 5; k++)
      attacks.push_back(A::attack(int(i / 5 % 2), std::to_string(k), skills[i + k]->getSkillSerialNum(), blows));
    // Read before the turn begins, so that the loop below notices its end however soon it comes.
    const int before = arena->turnsOver;
    arena->turn(A::Converge, attacks, "2");
    // 900 frames are 15 seconds of the game; a turn that does not end by then is left, so the
    // benchmark cannot hang.
    for (int frame = 0; frame < 900 && arena->turnsOver == before; frame++) {
      auto step = [&] {
        rig.step(1. / 60);
        rig.drawn();
      };
      frames.push_back(timeOf(step));
    }
  }
  within("a frame of a battle's busiest second", busiest(frames), 4000);
}

// Battles from their records: how soon the scene stands, and thirty turns as fast as they can be shown.
static void records(Rig& rig) {
  BattleRecord record(0);
  record.wave();
  // The two fighters strike by turns: r1 hits b1 when i is even, b1 hits r1 when it is odd.
  for (int i = 0; i < 30; i++) record.add(turn(Plain, {attack(i % 2 ? "b1" : "r1", {{i % 2 ? "r1" : "b1"}})}));
  // Gives back a closure to be timed later. It copies step and seconds, which are gone by then,
  // and refers to the record and the rig, which are not.
  const auto play = [&](double step, double seconds) {
    return [&, step, seconds] {
      stage().replace(make<BattleScene>(make<BattleInitInfo>(record.bytes)));
      for (double time = 0; time < seconds; time += step) {
        // Set again before every step, so that a scene which changes its speed in one step does
        // not stretch the next.
        stage().timeScale = 1;
        rig.step(step);
      }
      rig.drawn();
    };
  };
  constexpr double seconds = 90;
  auto opening = play(1. / 60, .05), all = play(1. / 30, seconds);
  opening(); // its pictures are loaded before
  within("the first frame of a battle", timeOf(opening), 150000);
  // The limit is a hundredth of the 90 seconds shown, 900,000 microseconds.
  within("30 turns as fast as they can be shown", timeOf(all), seconds * 1e6 / 100);
}

// Two full teams whose battle this device computes: without a screen, and while it is shown.
static void computed(Rig& rig) {
  const auto setUp = YGameScene::getGameInfo();
  constexpr unsigned battles = 100;
  auto fight = [&] {
    // Every battle has a seed of its own, so the figure is a mean over a hundred courses of the
    // fight.
    for (unsigned seed = 0; seed < battles; seed++) make<YGameManager>(setUp, seed)->calculateBattleResult();
  };
  within("a battle of two full teams without a screen", timeOf(fight) / battles, 5000);

  stage().replace(make<BattleScene>(BattleShow::of(make<YGameManager>(setUp, 7))));
  std::vector<double> frames;
  // Ends with the battle, or after 3600 frames, a minute of the game. As the first 60 are not
  // timed, a battle must last 120 frames to fill one window of busiest.
  for (int i = 0; i < 60 * 60 && YGameScene::running(); i++) {
    auto frame = [&] {
      stage().timeScale = 1;
      rig.step(1. / 60);
      rig.drawn();
    };
    if (i < 60) frame(); // its pictures are loaded
    else frames.push_back(timeOf(frame));
  }
  within("a frame of the busiest second while it is shown", busiest(frames), 4000);
}

int main() {
  Rig rig;
  // The package and the search path come before the first benchmark, as all four load their data
  // and pictures through them.
  files::setPackage(places::package);
  files::addPath("iphonehd");
  CCPDefine::unitIdentifier();
  keepSheets();
  effects(rig);
  fight(rig);
  records(rig);
  computed(rig);
}
