#include "battle/field/arena.h"
#include "battle/field/battlefield.h"
#include "battle/view/battle_ui.h"
#include "compare.h"
#include "data/skills.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "places.h"
#include "support/layout.h"
#include "ui/sheets.h"

#include <numeric>

using namespace eng;
using A = Arena;

// Two full teams with pets on the map with the most lights; everybody attacks everybody with another skill.
int main() {
  Rig rig;
  files::setPackage(places::package);
  files::addPath("iphonehd");
  CCPDefine::unitIdentifier();
  keepSheets();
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
  for (bool enemy : {false, true}) arena->bring(enemy, soldiers, {}, {pet, pet})->cardAppearAction();
  rig.step(1. / 60, 400);

  auto& skills = KSkillSystem::shareKSkillSystem()->rows();
  std::vector<double> frames;
  for (size_t i = 0; i + 5 <= skills.size(); i += 5) {
    std::vector<battle::Attack> attacks;
    for (size_t k = 0; k < 5; k++)
      attacks.push_back(A::attack(int(i / 5 % 2), std::to_string(k), skills[i + k]->getSkillSerialNum(), blows));
    const int before = arena->turnsOver;
    arena->turn(A::Converge, attacks, "2");
    for (int frame = 0; frame < 900 && arena->turnsOver == before; frame++) {
      auto step = [&] {
        rig.step(1. / 60);
        rig.drawn();
      };
      frames.push_back(timeOf(step));
    }
  }
  double worst = 0;
  for (auto first = frames.begin(); frames.end() - first >= 60; ++first)
    worst = std::max(worst, std::accumulate(first, first + 60, 0.) / 60);
  std::printf("%-52s %10.1f us  (at most 4000)%s\n", "a frame of a battle's busiest second", worst,
              worst > 4000 ? "  TOO SLOW" : "");
}
