#pragma once
// The player's cards as the screens of heroes show them, the main team as they change it, and what they have chosen.
#include "player/card_requests.h"
#include "player/card_system.h"
#include "player/teams.h"

#include <array>
#include <map>

enum tCardTypeTag { AllTypes, StrengthType, AgilityType, IntelligenceType };

class LHeroCardListController : public eng::Object, public KCardConnectionServerNotification {
public:
  static LHeroCardListController* shareHeroCardListController() { return Single<LHeroCardListController>::share(); }
  static LHeroCardListController* peekHeroCardListController() { return Single<LHeroCardListController>::peek(); }
  static void cleanController() { Single<LHeroCardListController>::clean(); }
  bool init() override;

  // The best first: by quality, then by combat rating, level, type and serial. Cards that are gone are not in them,
  // nor heroes of a newer version.
  const CardList& getAllCardArray() { return getCardArray(AllTypes); }
  const CardList& getCardArray(tCardTypeTag type);
  void readDateCardList(); // sorts anew, after changes that the cards do not tell of
  // Members of the main team and then those of other teams go before the rest. `last` is a place of the main team whose
  // card comes after its others.
  CardList filterRanks(const CardList& cards, int last = -1) const;

  KCardInfoModel* getRanks(int place) const; // of the main team, 0 is the captain; none when the place is free
  // Asks the server to put cards into a team: a new captain, or all other members, who keep their places.
  void sendRanks(const CardList& cards, bool captain);
  PROP(int, TempTeamId) // the team that is changed

  // The hero to be raised, and those that he devours.
  bool goUpHeroCard(const CardList& cards);
  KCardInfoModel* getGoUpHero() const;
  void setGoUpHero(const KCardInfoModel* card);
  void removeGoUpHero();
  void goUpHeroReady(Answer<> told = {}); // asks the server

  // Chosen in lists of cards; what is gone by now is not in them.
  enum Choice { Devour, Immolation, PushTower, MultiSwar };
  CardList getChosen(Choice choice) const;
  void choose(Choice choice, const CardList& cards);

  // Where the player has left each kind of list, by HeroChoice::Kind; a screen that begins anew forgets it.
  struct ListPlace {
    int tab = 0;
    std::array<eng::Vec, 4> at{}; // of each tab: the page, and how far that is scrolled
  };
  std::map<int, ListPlace> listPlaces;

  void sellHeroCard(const CardList& cards);
  void expandTavern() { KCardConnectionServer::shareKCardConnectionServer()->protocol_62_cardPackExtend(); }

private:
  using Ids = std::vector<std::string>;
  void cardListRefreshNotification(int) override { sorted_ = false; }
  void cardListNotification(int) override { sorted_ = false; }
  void cardSaleNotification(int) override { sorted_ = false; }
  void cardEvolutionNotification(int, int, int) override { sorted_ = false; }

  std::array<CardList, 4> cards_; // by type
  bool sorted_ = false;
  std::string goUpHero_;
  std::array<Ids, 4> chosen_;
};
