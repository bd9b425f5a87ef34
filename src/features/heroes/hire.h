#pragma once
// Heroes of other players, one of whom may join a battle of the campaign for a fee.
#include "network/fields.h"
#include "player/cards.h"
#include "support/single.h"

#include <vector>

class LEmployHeroInfoModel : public eng::Object {
public:
  PROP(bool, IsFriend) // his owner is a friend of the player
  PROP(int, UID)       // of his owner, also the card's id
  PROP(std::string, NickName)
  PROP(int, PlayerLevel)
  PROP(int, Cost)
  PROP(eng::Ref<KCardInfoModel>, cardInfoModel)
};

// Posts the notice "heroes for hire" when others have come, or one has gone.
class HeroesForHire : public eng::Object {
public:
  SINGLETON(HeroesForHire)
  bool init() override;

  void askEmployHero();    // who can be hired now
  void reLoadEmployHero(); // others, for coins

  using Offers = std::vector<eng::Ref<LEmployHeroInfoModel>>;
  const Offers& getOffers() const { return offers_; }             // the strongest first
  Offers filterEmployHero(int type) const;                        // a tCardTypeTag
  eng::Ref<LEmployHeroInfoModel> take(const std::string& cardId); // he serves in one battle only; none when unknown

  void protocolCallback23(bool failed, const Fields& answer);

private:
  Offers offers_;
};
