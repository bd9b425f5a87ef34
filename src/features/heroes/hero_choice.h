#pragma once
// What a list of heroes is opened for: who stands in it and in what order, and how many of them may be chosen.
#include "player/card_system.h"

struct HeroChoice {
  enum Kind {
    Browse,
    Sell,
    Captain,
    Member,
    GoUp,
    Devour,
    Evolve,
    Skill,
    Equip,
    Immolation,
    Breakthrough,
    BreakthroughMaterial,
    PushTower,
    MultiSwar,
    LinkMaster,
    LinkSub,
    Contribute,
  };
  Kind kind = Browse;
  int limit = 1;
  // Hears the choice once the player has confirmed it. The list closes by itself, but for heroes that are given away;
  // for Equip when the piece is worn, and for LinkSub when the server has linked them.
  eng::Call<void(const CardList&)> chosen{};

  int team = 0, place = 0;           // Captain, Member: which team is changed, and the place that was tapped
  eng::Ref<KEquipInfoModel> equip{}; // Equip: what the hero is to wear
  eng::Ref<KCardInfoModel> hero{};   // BreakthroughMaterial: the hero whose like are offered
  eng::Ref<KCardInfoModel> now{};    // Evolve, Breakthrough, BreakthroughMaterial: who is chosen already
  std::string master{}, linked{};    // LinkSub: the card that is lent a skill, and who lends it now
  int serial = 0;                    // LinkSub: only this hero may, 0 for any
  float rate = 0;                    // Contribute: of a hero's price
  eng::Call<int()> allowance{};      // Contribute: how much more counts

  CardList rows(int type) const; // a tCardTypeTag
  CardList preselected() const;

  // About those who are chosen so far.
  bool isFull(const CardList& chosen) const;
  // What keeps another one from being chosen, too, as a picture; none when he may be.
  std::string_view lackFor(const KCardInfoModel& card, const CardList& chosen) const;
  int worth(const CardList& chosen) const; // in coins, or for the guild
  struct Counts {
    std::string first, second;
  };
  Counts counts(const CardList& chosen, int shown) const;
  const char* refusal(const CardList& chosen) const;                // why they do not suit; none when they do
  std::vector<const char*> questions(const CardList& chosen) const; // that come before anything of value goes
};

bool contains(const CardList& cards, const KCardInfoModel& card); // by its id
