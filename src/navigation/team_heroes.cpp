#include "navigation/team_heroes.h"

#include "data/config.h"
#include "engine/scene/stage.h"
#include "player/teams.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/combination_marks.h"
#include "ui/hero_card.h"

#include <map>

using namespace eng;

static std::map<int, std::vector<std::string>> seenAtHome; // who stood in a team when it was shown last
static const systems::Hook clean(systems::Clean::HeroTeams, [] { seenAtHome.clear(); });

static void dressUp(LHearCard& head) {
  switch (config::num("Config_of_Snow")) {
  case 1: return head.makeSnow();
  case 2: return head.makeBianPao();
  case 3: return head.makeChunjieBianPao();
  }
}

// The whole card comes down from the middle of the screen, and turns into the head.
static void flyIn(LHearCard* head, float wait) {
  head->setVisible(false);
  head->after(wait, [head] {
    Node* scene = stage().running();
    auto* card = put(scene, LHearCard::createCard(head->getNumber()),
                     {.at = DP(160, 240), .anchor = {.5f, 1}, .z = 11, .scale = 2, .opacity = 0});
    if (card) {
      card->run(
          seq(fadeIn(.2f), moveTo(.2f, scene->fromWorld(head->toWorld(head->middle() + Vec{0, head->size().h / 2})))));
      card->run(seq(delay(.2f), scaleTo(.2f, .3f), removeSelf()));
      card->run(seq(delay(.2f), orbit(.2f, {.turn = -45, .turnBy = 45, .axis = -45, .axisBy = 45})));
    }
    head->after(.3f, [head] { head->setVisible(true); });
  });
}

WTeamHeroShow::WTeamHeroShow(int id, Look look, std::string_view emptySlot) {
  const auto* teams = WHeroTeamManager::shareWHeroTeamManager();
  const auto& team = teams->getTeamById(id);
  MCardsCombSystem::Groups together;
  if (look == AtHome && id == teams->getTeamId(StageMode))
    together = MCardsCombSystem::shareMCardsCombSystem()->getCardCombDICTByTeamCardID(teams->cardsOf(team));
  const auto seen = look == AtHome ? seenAtHome[id] : std::vector<std::string>();
  float wait = .4f;

  for (int place = 0; place < 5; place++) {
    const bool captain = place == 0;
    auto* slot =
        put(this, LButton::create(emptySlot),
            {.at = captain ? Vec() : DP(5 + 55 * float(place), 6.3f), .anchor = {0, 0}, .scale = captain ? 1.1f : 1.f});
    slot->setTarget(this, [this, place] { tapped(place); });
    if (size_t(place) >= team.heroes.size()) continue;
    const std::string& cardId = team.heroes[place];
    const auto* card = KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(cardId);
    if (!card) continue; // the player has him no more: the others keep their places
    const int hero = card->getCardInfo()->getCardSerialNum(), breakthroughs = card->getCardStrengthLev();
    auto head = captain ? LHearCard::createHeadCap(hero, breakthroughs) : LHearCard::createHeadMem(hero, breakthroughs);
    if (!head) continue;
    head->setLevel(card->getCardLevel(), true);
    head->setScale(1 / slot->scale()); // a captain's head is larger by itself
    slot->setSprite(Normal, head);
    if (look == Plain) continue;
    dressUp(*head);
    markCombinations(head.get(), *card, together, DP(5, 8), .7f);
    if (!seen.empty() && (size_t(place) >= seen.size() || seen[place] != cardId)) {
      flyIn(head.get(), wait);
      wait += .15f;
    }
  }
  if (look == AtHome) seenAtHome[id] = team.heroes;
}
