/*
 * Fights battles without a network and checks the records they yield. Line-ups and a seed go into
 * a fight, and its record is a row of framed events. Follower takes these in order and keeps its
 * own picture of both sides: who stands where, who is bound, who has fallen and who was hit. Each
 * event is checked against that picture before it changes it, so the order of the events matters.
 * Further tests compare seeds and count victories over many of them.
 */
#include "battle/record/frames.h"
#include "places.h"
#include "shell/server/battle/fight.h"
#include "shell/server/battle/line_ups.h"
#include "shell/server/features/cards.h"
#include "shell/server/server.h"

#include <algorithm>
#include <gmock/gmock.h>
#include <set>

using server::Fields;
using server::Player;

namespace {

// Follows a record as a client does, and says what could not be shown.
class Follower {
public:
  // What has come up: events, kinds of turns and effects.
  std::map<std::string, int> seen;
  bool won = false;
  int kind = -1;

  // Takes one frame after another until none is left. An ASSERT in a method called here only
  // leaves that method, so callers look at HasFailure to stop.
  void follow(std::string_view record) {
    while (auto frame = battle::takeFrame(record)) {
      auto event = frame->event();
      ASSERT_TRUE(event) << frame->name;
      ASSERT_TRUE(event->IsInitialized()) << event->InitializationErrorString();
      ASSERT_FALSE(over_) << "something follows the end";
      seen[std::string(frame->name)]++;
      if (auto* init = dynamic_cast<battle::InitEvent*>(event.get())) kind = init->kind();
      if (auto* round = dynamic_cast<battle::RoundEvent*>(event.get())) start(*round);
      if (auto* turn = dynamic_cast<battle::TurnEvent*>(event.get())) play(*turn);
      if (auto* change = dynamic_cast<battle::CampChangedEvent*>(event.get())) rearrange(*change);
      if (auto* end = dynamic_cast<battle::UnboundEvent*>(event.get())) unbind(*end);
      if (auto* end = dynamic_cast<battle::RetransformBody*>(event.get())) expect(end->color(), end->target_id());
      if (auto* end = dynamic_cast<battle::FinishedEvent*>(event.get())) finish(*end);
      // A wave ends with the next round or with the battle. By then every state must have been
      // lifted, else a client would go on showing it.
      const bool waveOver = over_ || dynamic_cast<battle::NextRoundEvent*>(event.get());
      EXPECT_TRUE(!waveOver || bound_.empty()) << "who was bound stays so";
      if (!dynamic_cast<battle::InitEvent*>(event.get()) && !over_) checkPlaces(event->DebugString());
    }
    // Also fails for an empty or shortened record, in which no end has come.
    EXPECT_TRUE(over_);
  }

private:
  using Side = std::map<std::string, int>; // places by id

  // Turns the soldiers of an event into places by id. An id that comes twice fails, and so does a
  // health rate of 0, as only the living are listed.
  template <class Soldiers> static Side sideOf(const Soldiers& soldiers) {
    Side side;
    for (auto& soldier : soldiers) {
      EXPECT_TRUE(side.emplace(soldier.id(), soldier.position()).second);
      EXPECT_GT(soldier.hp_rate(), 0);
      EXPECT_LE(soldier.hp_rate(), 1);
    }
    return side;
  }
  void expect(int side, const std::string& id) { EXPECT_TRUE(sides_[side].contains(id)) << side << " " << id; }

  void start(const battle::RoundEvent& round) {
    // Rates from the last wave are forgotten, since the new one may start with others.
    health_.clear();
    const Side red = sideOf(round.red_soldier());
    // The red side goes on from wave to wave with the same cards in the same places; only in the
    // first round is there nothing to compare. The blue side is replaced each time.
    EXPECT_TRUE(sides_[0].empty() || red == sides_[0]);
    sides_[0] = red;
    sides_[1] = sideOf(round.blue_soldier());
    // Linked cards may attack without having a place, so play does not look for them on a side.
    for (auto* chain : {&round.red_chain_soldier(), &round.blue_chain_soldier()})
      for (auto& soldier : *chain) links_.insert(soldier.id());
    seen["pet"] += round.red_pet_size();
  }

  void play(const battle::TurnEvent& turn) {
    seen["turn " + std::to_string(turn.kind())]++;
    ASSERT_GT(turn.attack_size(), 0);
    if (turn.kind() == 1) expect(turn.gank_target_color(), turn.gank_target());
    // The dead are gathered for the whole turn and taken off only at its end: a card may still be
    // named as an attacker after its death, but must not be struck again.
    std::set<std::pair<int, std::string>> dead;
    for (auto& attack : turn.attack()) {
      if (!links_.contains(attack.attacker().id())) expect(attack.attacker().color(), attack.attacker().id());
      EXPECT_GT(attack.target_size(), 0) << turn.DebugString();
      for (auto& target : attack.target()) {
        expect(target.color(), target.id());
        const std::pair key(target.color(), target.id());
        EXPECT_FALSE(dead.contains(key)) << "struck after its death";
        // A death and a rate of 0 have to come together; either one alone is a fault.
        EXPECT_EQ(target.has_die(), target.hp_rate() == 0);
        if (target.has_die()) dead.insert(key);
        health_[key] = target.hp_rate();
        // Adds 0 or 1 for each sign, so one blow can count under several names, such as both
        // "critical" and "die".
        for (auto [name, present] : {std::pair{"die", target.has_die()},
                                     {"dodge", target.has_dodge()},
                                     {"critical", target.has_crit()},
                                     {"rebound", target.has_rebound()},
                                     {"transform", target.has_transform()},
                                     {"crazy", target.has_crazy()},
                                     {"jump", target.has_jump()},
                                     {"hurt", target.has_hurt()}})
          seen[name] += present;
        for (auto& attribute : target.attr()) seen[attribute.kind() == 1 ? "healing" : "buff"]++;
        for (auto& bound : target.bound()) {
          seen[bound.hit() ? "bound " + std::to_string(bound.kind()) : "resisted"]++;
          // Only a state that took hold is remembered, as one that was resisted needs no end.
          if (bound.hit()) bound_[key].insert(bound.kind());
        }
      }
      const auto& attacker = attack.attacker();
      // Only those hit in this wave have a known rate. After a hit that left 0.5, an attacker may
      // show 0.5 or 0.4 but not 0.6; for others the check passes.
      const auto known = health_.find({attacker.color(), attacker.id()});
      EXPECT_TRUE(known == health_.end() || attacker.hp_rate() <= known->second) << "healed by his own blow";
    }
    // Removes the dead from the picture, so that later events must not name them. Their ids stay
    // in fallen_, by which rearrange tells a revival from a reserve.
    for (auto& card : dead) {
      health_.erase(card);
      sides_[card.first].erase(card.second);
      bound_.erase(card);
    }
    fallen_.insert(dead.begin(), dead.end());
  }

  // Ice and sheep end by themselves, all other states at once.
  void unbind(const battle::UnboundEvent& end) {
    expect(end.color(), end.target_id());
    // Kinds 2 and 7 end one by one, the rest together. Of the states 1, 2 and 3, an end of kind 1
    // removes 1 and 3, while an end of kind 2 removes only 2.
    const auto hasOwnFigure = [](int kind) { return kind == 2 || kind == 7; };
    const auto card = bound_.find({end.color(), end.target_id()});
    if (card == bound_.end()) return;
    std::erase_if(card->second,
                  [&](int kind) { return hasOwnFigure(end.kind()) ? kind == end.kind() : !hasOwnFigure(kind); });
    // An empty set has to go as well, because follow takes any entry in bound_ for a card that is
    // still bound.
    if (card->second.empty()) bound_.erase(card);
  }

  void rearrange(const battle::CampChangedEvent& change) {
    for (int side : {0, 1}) {
      const Side now = sideOf(side == 0 ? change.red_soldier() : change.blue_soldier());
      // An empty list means that this side has not changed, not that it is gone.
      if (now.empty()) continue;
      // The dead were removed at the end of their turn, so whoever is still known must be in the
      // new list. Places may change and cards may join, but none may vanish.
      for (auto& [id, place] : sides_[side]) EXPECT_TRUE(now.contains(id));
      for (auto& [id, place] : now)
        if (!sides_[side].contains(id)) seen[fallen_.contains({side, id}) ? "revival" : "reserve"]++;
      sides_[side] = now;
    }
  }

  // The client has layouts for three to five cards.
  void checkPlaces(const std::string& event) {
    for (auto& side : sides_) {
      std::set<int> places;
      for (auto& [id, place] : side) {
        EXPECT_GE(place, 1);
        // Places up to 3 are allowed for small sides, beyond that up to the number of cards: with
        // four cards, place 5 is a gap. While a side is empty, nothing is held against the other.
        if (!sides_[0].empty() && !sides_[1].empty()) pending_ |= place > std::max<int>(3, int(side.size()));
        EXPECT_TRUE(places.insert(place).second) << event;
      }
    }
    // A turn may leave a gap, which the next event closes.
    EXPECT_FALSE(pending_ && wasPending_) << event;
    // Hands the gap of this event on to the next call and clears it, so that only gaps in two
    // events in a row fail.
    wasPending_ = std::exchange(pending_, false);
  }

  void finish(const battle::FinishedEvent& end) {
    over_ = true;
    won = end.result();
    seen[won ? "victory" : "defeat"]++;
    // A victory means that no blue card is left, and only a victory has stars. The records name
    // red cards that still stand.
    EXPECT_EQ(won, sides_[1].empty());
    for (auto& record : end.record()) expect(0, record.id());
    EXPECT_EQ(won, end.star() > 0);
  }

  Side sides_[2];
  std::set<std::string> links_;
  std::set<std::pair<int, std::string>> fallen_;
  std::map<std::pair<int, std::string>, float> health_; // of those who were hit in this wave
  std::map<std::pair<int, std::string>, std::set<int>> bound_;
  bool over_ = false, pending_ = false, wasPending_ = false;
};

Player somebody() { return Player("", server::firstValues(places::answers, server::Account::Veteran)); }

// Appends the heroes to the cards that the player has. A card gets seven fields, four skills and
// six zeros, 17 in all, with the experience at index 4. The id is made from the hero, so the same
// hero twice would give one id twice.
Fields addCards(Player& player, const Fields& heroes, const std::string& experience) {
  Fields ids, cards = player.list("cards");
  for (auto& hero : heroes) {
    const auto* row = server::findRow("hero_info", hero);
    ids.push_back("of-" + hero);
    cards.insert(cards.end(), {ids.back(), hero, "0", "2", experience, "0", "0"});
    // A hero may have fewer than four skills; "0" fills the gap and keeps the later fields in
    // place.
    for (auto skill : {"skill1", "skill2", "skill3", "skill4"})
      cards.push_back(row->text(skill).empty() ? "0" : row->text(skill));
    cards.resize(cards.size() + 6, "0");
  }
  player.set("cards", cards);
  return ids;
}

} // namespace

TEST(Battles, BringUpEverythingThatAClientShows) {
  Player player = somebody();
  player.set("pets", Fields{"3001321", "3005325"});
  // Six heroes: one waits until a place is free.
  const Fields heroes = addCards(player, {"1038133", "1019134", "1039114", "1041236", "1049225", "1006114"}, "30000");
  player.set("skill-links",
             Fields{heroes[0], "card-2009331", "100111", "card-2005331", "100381", heroes[1], "100111", "0", "0"});
  std::map<std::string, int> seen;
  // Counts on through all battles, so each one has a seed of its own and the whole run can still
  // be repeated exactly.
  unsigned seed = 0;
  for (auto& [stage, row] : server::table("stage_info")) {
    auto waves = server::combat::enemies(stage);
    if (waves.empty()) continue;
    const server::combat::Setup setup{.stage = std::stoi(stage),
                                      .red = server::combat::lineUp(player, heroes, {"3001321", "3005325"}),
                                      .blue = waves};
    for (int again = 0; again < 3; again++) {
      // A new one for each battle, since sides, states and the end belong to a single record.
      Follower client;
      client.follow(server::combat::fight(setup, ++seed).record);
      EXPECT_EQ(client.kind, 0) << "a battle of the campaign";
      // Stops at the first record that breaks a rule, and names the stage.
      ASSERT_FALSE(HasFailure()) << "stage " << stage;
      for (auto& [what, count] : client.seen) seen[what] += count;
    }
  }
  // Something that never came up reads as 0 from the map and fails by its name. The counts are
  // summed over all stages, as no single battle shows everything.
  for (auto what : {"victory",      "defeat",  "turn 0",  "turn 1",   "turn 2",        "turn 3",    "healing",
                    "buff",         "die",     "dodge",   "critical", "rebound",       "transform", "RetransformBody",
                    "crazy",        "jump",    "bound 1", "bound 2",  "bound 3",       "bound 7",   "resisted",
                    "UnboundEvent", "revival", "reserve", "pet",      "NextRoundEvent"})
    EXPECT_GT(seen[what], 0) << what;
}

TEST(Battles, AreNeverTwiceAlikeUnlessTheyShallBe) {
  Player player = somebody();
  const server::combat::Setup setup{.stage = 100104,
                                    .red = server::combat::lineUp(player, player.list("places-1"), {}),
                                    .blue = server::combat::enemies("100104")};
  const auto one = server::combat::fight(setup, 1).record;
  EXPECT_EQ(server::combat::fight(setup, 1).record, one);
  EXPECT_NE(server::combat::fight(setup, 2).record, one);
}

TEST(Battles, AskNewPlayersToRaiseTheirHeroes) {
  Player player("", server::firstValues(places::answers, server::Account::Newcomer));
  Fields heroes = player.list("places-1");
  heroes[4] = server::addCard(player, "1038133"); // the one that he has chosen first
  const auto victories = [&](const std::string& stage) {
    const server::combat::Setup setup{.stage = std::stoi(stage),
                                      .red = server::combat::lineUp(player, heroes, {}),
                                      .blue = server::combat::enemies(stage)};
    int won = 0;
    // Seeds 0 to 49 make the number of victories the same in every run, so the limits below do not
    // depend on luck.
    for (unsigned seed = 0; seed < 50; seed++) won += server::combat::fight(setup, seed).won;
    return won;
  };
  EXPECT_EQ(victories("100101"), 50);
  EXPECT_LT(victories("100202"), 5) << "the tenth stage";
  Fields cards = player.list("cards");
  // Steps from card to card and changes only the experience. The line-up is made anew for every
  // count, so the next call of victories fights with the raised cards.
  for (std::size_t i = server::CardExperience; i < cards.size(); i += server::CardWidth) cards[i] = "20000";
  player.set("cards", cards);
  EXPECT_GT(victories("100202"), 30);
}
