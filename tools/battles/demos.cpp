// demos PACKAGE: stores the records of the battles that new players see before they have a team: the one that opens the
// story, the first one of each hero that they can choose, and the lesson on linked skills.
#include "battle/record/frames.h"
#include "shell/server/battle/fight.h"
#include "shell/server/battle/line_ups.h"
#include "shell/server/features/cards.h"

#include <algorithm>
#include <fstream>
#include <iostream>

using namespace server;

// Heroes with a lot of experience, or little; the first one can lean on the others that he is linked with.
static combat::LineUp team(const Fields& heroes, int experience, const Fields& links = {}) {
  Fields cards, ids, linked;
  for (auto* list : {&heroes, &links})
    for (auto& hero : *list) {
      Fields card(CardWidth, "0");
      card[CardId] = card[CardHero] = hero;
      card[CardExperience] = std::to_string(experience);
      const Row& row = *findRow("hero_info", hero);
      for (int i = 0; i < 4; i++) card[CardSkills + i] = row.text("skill" + std::to_string(i + 1));
      cards.insert(cards.end(), card.begin(), card.end());
      if (list == &heroes) ids.push_back(hero);
      else linked.insert(linked.end(), {hero, row.text("skill1")});
    }
  if (!links.empty()) {
    linked.insert(linked.begin(), heroes[0]);
    linked.resize(9, "0");
  }
  return combat::lineUp(Player("", {{"cards", cards},
                                    {"equipment", {}},
                                    {"pets", {}},
                                    {"combinations", {}},
                                    {"talents", {}},
                                    {"guild-skills", {}},
                                    {"skill-links", linked}}),
                        ids, {});
}

// How many turns of each kind the client will show, and their number in all.
static std::array<int, 5> turnsOf(const std::string& record) {
  std::array<int, 5> turns{};
  std::string_view rest = record;
  while (auto frame = battle::takeFrame(rest))
    if (auto event = frame->event(); auto* turn = dynamic_cast<battle::TurnEvent*>(event.get())) {
      turns[turn->kind()]++;
      turns[4]++;
    }
  return turns;
}

// Of many battles the first that is won and shows what it shall.
template <class Shows> static void store(const std::string& file, const combat::Setup& setup, Shows shows) {
  for (unsigned seed = 0; seed < 100000; seed++) {
    const auto result = combat::fight(setup, seed);
    if (!result.won || !shows(turnsOf(result.record))) continue;
    std::ofstream(file, std::ios::binary) << result.record;
    return;
  }
  std::cerr << "no battle is good enough for " << file << '\n';
  std::exit(1);
}

int main(int count, char** arguments) {
  if (count != 2) return 2;
  const std::string package = std::string(arguments[1]) + "/";
  std::filesystem::create_directories(package);
  enum { Plain, Converge, Combo, Link, All };

  auto last = combat::enemies("100508");
  last.back().cards.erase(last.back().cards.begin(), last.back().cards.begin() + 2); // a short fight
  store(package + "ftueBattle.dat",
        {.kind = combat::Opening,
         .stage = 100508,
         .red = team({"1035236", "1045215", "1046126", "1050136"}, 120000, {"1041236", "1040125"}),
         .blue = {last.back()}},
        [](const auto& turns) {
          return turns[Converge] && turns[Combo] && turns[Link] && turns[Link] <= 2 && turns[All] <= 10;
        });

  auto lesson = combat::enemies("100104");
  store(package + "skill_chain_battle.dat",
        {.kind = combat::Lesson,
         .stage = 100104,
         .red = team({"1006113", "1047123", "1038133"}, 2000, {"1002115", "1028125"}),
         .blue = {lesson.back()}},
        [](const auto& turns) { return turns[Link] >= 2 && turns[All] <= 8; });

  for (std::string hero : {"1006113", "1047123", "1038133"})
    store(package + "guanqia_" + hero + ".txt",
          {.stage = 100101, .red = team({hero, "1036111", "2001331"}, 300), .blue = combat::enemies("100101")},
          [](const auto& turns) { return turns[Combo] && turns[All] <= 12; });
}
