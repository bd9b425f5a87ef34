/*
 * Lays out the portraits of a team on the ground and keeps members_ in step with the places of the
 * drag queue, index for index. The constructor fills both; a drag comes back through exchange(), a
 * tap through showHero(), and addEmployHero() sets who stands in the last place. Whenever the
 * members change, the combinations are marked anew. The screen around reads the outcome with
 * getPlaces(), isEmpty() and getLeaderShip().
 */
#include "team/formation_board.h"

#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/effects.h"
#include "ui/guide_hooks.h"
#include "ui/hero_card.h"
#include "ui/labels.h"

#include <algorithm>

using namespace eng;

static constexpr float cardScale = .62f;

// Of three, four and five heroes: the lines on the ground, and the places, the last of which is for a hired one.
struct Formation {
  Vec lines;
  std::vector<Vec> places;
};
// The row is the number of heroes less 3: four heroes take row 1, which has five places. Each row
// needs one place more than heroes, in both tables.
static const Formation high[] = {{{160, 202}, {{58, 210}, {260, 210}, {163, 180}, {70, 132}}},
                                 {{160, 214}, {{160, 257}, {58, 210}, {260, 210}, {160, 170}, {70, 132}}},
                                 {{160, 216}, {{123, 257}, {195, 257}, {58, 210}, {260, 210}, {160, 175}, {70, 132}}}};
static const Formation low[] = {{{160, 182}, {{58, 190}, {260, 190}, {163, 160}, {70, 62}}},
                                {{160, 184}, {{160, 227}, {58, 180}, {260, 180}, {160, 140}, {70, 102}}},
                                {{160, 186}, {{123, 227}, {195, 227}, {58, 180}, {260, 180}, {160, 145}, {70, 102}}}};

static CardList heroesOf(tGameMode mode) {
  CardList heroes;
  for (auto& id : WHeroTeamManager::shareWHeroTeamManager()->getTeamHeroQueneWithoutEmployByGameModeId(mode))
    heroes.push_back(KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(id));
  return heroes;
}

WMyTeamLayer::WMyTeamLayer(Vec origin, Rect room, tGameMode mode)
    : WMyTeamLayer(
          origin, room, heroesOf(mode), [mode] { return TPetTeamController::getPetTeamModelWithGameMode(mode); },
          mode == StageMode || mode == FairylandMode, mode == StageMode) {}

WMyTeamLayer::WMyTeamLayer(Vec origin, Rect room, const CardList& own, Call<std::vector<PetPlace>()> pets, bool raised,
                           bool hires)
    : petPlaces_(std::move(pets)) {
  // The first three places are always there, the others only for heroes who stand in them.
  for (int i = 0; i < std::max(3, int(own.size())); i++) {
    const auto card = i < int(own.size()) ? own[i] : nullptr;
    // Empty places after the third are dropped and later heroes move up: A, none, B, none, C
    // becomes A, none, B, C, which counts as four heroes.
    if (card || i < 3) members_.push_back({card});
  }
  // Added even when nobody can be hired, and then only its slot is hidden. So exactly one member
  // has the flag, and the last place can be treated alike everywhere.
  members_.push_back({nullptr, true});

  // At least 3 by the loop above, and at most 5, as the tables have no further rows.
  const int heroes = int(members_.size()) - 1;
  const auto& [lines, places] = (raised ? high : low)[heroes - 3];
  put(this, picture(fmt("other/my_team_%d_line.png", heroes)), {.at = origin + DP(lines.x, lines.y)});

  const float margin = D(30.5f), marginY = D(38.5f); // half a card
  queue_ =
      put(this,
          make<WChangeQueueLayer>(Rect{room.x + margin, room.y + marginY, room.w - 2 * margin, room.h - 2 * marginY}));
  std::vector<WQueueObjectInfo> slots;
  for (auto& member : members_) {
    // The size before the push is the index of the member at hand, so slots, places and members
    // share one numbering.
    const Vec at = places[slots.size()];
    auto slot = picture("none_card_slot_small.png");
    slot->setScale(1.13f);
    slot->setVisible(!member.hired || hires);
    slots.push_back({.object = portrait(member),
                     .closed = member.hired,
                     .ground = slot,
                     .at = origin + DP(at.x, at.y),
                     .scale = cardScale});
  }
  queue_->setQueueObjects(std::move(slots));
  // Behind five others, who stands there joins in when one of them has fallen.
  if (hires && heroes == 5 && std::ranges::count(own, nullptr) == 0) {
    auto* note = put(this, fitted(words("L-142"), D(10), DS(70, 12)),
                     {.at = origin + DP(places.back().x, places.back().y - 45), .z = 5});
    outline(note, D(1));
  }
  queue_->exchanged = {this, &WMyTeamLayer::exchange};
  queue_->tapped = {this, &WMyTeamLayer::showHero};
  markCombinations(*queue_, fighting());
}

Ref<Sprite> WMyTeamLayer::portrait(const Member& member) const {
  if (!member.card) return nullptr;
  auto card = LHearCard::createCard(member.card->getCardInfo()->getCardSerialNum(), member.card->getCardStrengthLev());
  // The captain is the first hero of the campaign's team, whichever mode this board shows. A hired
  // hero gets his own icon instead, even if both would fit.
  const auto& main = WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode).heroes;
  const bool captain = !main.empty() && main[0] == member.card->getCardId();
  if (card && (member.hired || captain))
    put(card.get(), picture(member.hired ? "employ_icon.png" : "myself_icon.png"),
        {.at = {D(85), card->size().h * .9f}, .z = 5, .scale = 1.5f});
  return card;
}

// Who stands in the last place does not count for combinations.
Fighters WMyTeamLayer::fighting() const {
  Fighters fighters;
  // The last place gives an empty entry instead of none, so that indexes remain places, as
  // markCombinations() needs. Addresses are compared because the place decides, not the hired
  // flag.
  for (auto& member : members_) fighters.push_back(&member == &members_.back() ? nullptr : member.card.get());
  return fighters;
}

void WMyTeamLayer::exchange(int from, int to) {
  // The whole member moves, so the hired flag travels with its hero and may end up in any place.
  std::swap(members_[from], members_[to]);
  if (!members_.back().hired) guideDid({19}); // the hired hero has joined the others
  markCombinations(*queue_, fighting());
}

// An empty place of the player's own goes to emptyTapped, with a sound only if somebody listens.
// The empty place for a hired hero does nothing, and during steps 17 to 19 of the guide no details
// open.
void WMyTeamLayer::showHero(int place) {
  const auto& card = members_[place].card;
  const int step = guideHooks.getGuideSerialNum();
  if (!card && !members_[place].hired) {
    if (emptyTapped) sound::effect("audio/tap.mp3");
    return emptyTapped();
  }
  if (!card || (step >= 17 && step <= 19)) return;
  overlayScreen(fighterDetail(card, fighting(), petPlaces_()));
}

void WMyTeamLayer::addEmployHero(Ref<KCardInfoModel> hero) {
  const int last = int(members_.size()) - 1;
  // The hired place may have been dragged forward, and goes back to the end first. With A, hired,
  // B, C the place is 1 and the last 3, which gives A, C, B, hired; C keeps fighting in the place
  // that became free.
  const int place = int(std::ranges::find_if(members_, &Member::hired) - members_.begin());
  if (place != last) {
    std::swap(members_[place], members_[last]);
    queue_->exchangeQuenObject(place, last);
  }
  members_[last].card = std::move(hero);
  queue_->replaceQueueObjectAtIndex(last, portrait(members_[last]), !members_[last].card);
  markCombinations(*queue_, fighting());
}

std::vector<std::string> WMyTeamLayer::getPlaces() const {
  std::vector<std::string> ids(6, "0");
  // The last member goes to index 5 however many there are. With three heroes and a hired one,
  // indexes 0, 1, 2 and 5 are filled, while 3 and 4 stay "0".
  for (size_t i = 0; i < members_.size(); i++)
    if (members_[i].card) ids[i + 1 == members_.size() ? 5 : i] = members_[i].card->getCardId();
  return ids;
}

// A hired hero who was dragged to the front counts here, while an own hero alone in the last place
// leaves the team empty.
bool WMyTeamLayer::isEmpty() const { return std::ranges::none_of(fighting(), std::identity()); }

int WMyTeamLayer::getLeaderShip() const {
  int all = 0;
  // A hired hero costs no leadership, wherever he stands.
  for (auto& member : members_)
    if (member.card && !member.hired) all += member.card->getCardModelImperiumNeed();
  return all;
}

// The flames belong to the present portraits. addEmployHero() makes a new one without them, so it
// has to come first if the hired hero is to burn too.
void WMyTeamLayer::heroEffect() {
  constexpr float always = 1e8f;
  for (int i = 0; i < queue_->placeCount(); i++) {
    auto& card = queue_->getQueueObjectAtIndex(i).object;
    if (!card) continue;
    std::vector<EffectStep> flames;
    for (const char* file : {"A0016_04.plist", "A0016_05.plist"}) {
      auto flame = YParticleShow::create(file, card->middle() - DP(0, 40), always);
      if (auto* particles = flame->getParticle()) {
        particles->setScale(1.8f);
        particles->places = Places::Grouped;
      }
      flames.push_back(flame);
    }
    YParticleSpawn::create(flames)->startActionIn(card.get());
  }
}
