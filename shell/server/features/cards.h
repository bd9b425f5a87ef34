#pragma once
#include "shell/server/commands.h"

namespace server {

constexpr int mostCards = 500; // for which the player can make room

// Gives the player a new card of a hero; the result is its id.
std::string addCard(Player& player, const std::string& hero);

// The value "cards" holds these fields for each card.
enum CardField {
  CardId,
  CardHero,
  CardOwner,
  CardBreakthroughs,
  CardExperience,
  CardProtected,
  CardPoints,
  CardSkills,
  CardItems = CardSkills + 4,
  CardWidth = CardItems + 6
};
Fields findCard(const Player& player, const std::string& id); // none when it is not his
Fields itemsOf(const Player& player, const Fields& card);     // what it wears in its six places, each with its level
// A card as others are shown it: hero, breakthroughs, experience, four skills, six pieces of equipment with the level
// of each, and 16 values that the client works out by itself.
Fields cardForOthers(const Player& player, const Fields& card);
// Changes fields of a card that he has, in place. Nothing else writes them.
void changeCard(Player& player, const std::string& id, const std::function<void(Fields::iterator card)>& change);
int cardLevel(const Fields& card);
int priceOf(const Player& player, const Fields& card); // when it is sold
inline bool isProtected(const Fields& card) { return card[CardProtected] == "1"; }
// The request's cards from one field on that the player has, each once.
std::vector<Fields> cardsOf(const Call& call, std::size_t from);
// Takes cards away with all that they wear, and tells the client.
void removeCards(Call& call, const std::vector<Fields>& removed);

enum CardChange { CardAdded = 1, CardChanged };
void tellCard(Call& call, CardChange change, const std::string& id);
void tellAgain(Call& call, const Fields& ids); // of these cards; the client may not have heard what became of them

} // namespace server
