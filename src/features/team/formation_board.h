#pragma once
// The places in which a team will fight, for the player to arrange by dragging: own heroes in front, and last the place
// of a hired one. It changes nothing but itself; the screen around it tells the server.
#include "player/teams.h"

#include "team/fighters.h"

class WMyTeamLayer : public eng::Layer {
public:
  WMyTeamLayer(eng::Vec origin, eng::Rect room, tGameMode mode); // heroes are dragged inside the room
  // A team that the screen keeps by itself, without a place for a hired hero; its pets strengthen who is shown in
  // detail.
  WMyTeamLayer(eng::Vec origin, eng::Rect room, const CardList& heroes, eng::Call<std::vector<PetPlace>()> pets)
      : WMyTeamLayer(origin, room, heroes, std::move(pets), false, false) {
    queue_->setTouchEffectInEmptyObject(true);
  }
  eng::Call<void()> emptyTapped; // a free place

  // Who stands in the six places of a battle: ids of cards, "0" for nobody. A hired hero has his owner's id.
  std::vector<std::string> getPlaces() const;
  bool isEmpty() const; // but for the last place
  int getLeaderShip() const;

  void addEmployHero(eng::Ref<KCardInfoModel> hero); // into the last place; none empties it
  void heroEffect();                                 // they have all come back to life, and burn for revenge

private:
  struct Member {
    eng::Ref<KCardInfoModel> card; // none in an empty place
    bool hired = false;            // or the place that waits for a hired hero
  };
  WMyTeamLayer(eng::Vec origin, eng::Rect room, const CardList& heroes, eng::Call<std::vector<PetPlace>()> pets,
               bool raised, bool hires);
  eng::Ref<eng::Sprite> portrait(const Member& member) const;
  Fighters fighting() const;
  void exchange(int from, int to);
  void showHero(int place);

  eng::Call<std::vector<PetPlace>()> petPlaces_;
  std::vector<Member> members_; // as they stand
  WChangeQueueLayer* queue_;
};
