#pragma once
// A hero, wherever he is shown: as a full card or as a head, with rim and marks by his row and his breakthroughs.
#include "engine/draw/sprite.h"

class LHearCard : public eng::Sprite {
public:
  // None without a rim for the hero's quality. Whoever is shown counts as seen in the book of heroes.
  static eng::Ref<LHearCard> createCard(int hero, int breakthroughs = 0);
  static eng::Ref<LHearCard> createHead(int hero, int breakthroughs = 0);
  static eng::Ref<LHearCard> createHeadMem(int hero, int breakthroughs = 0); // without the mark of his kind
  static eng::Ref<LHearCard> createHeadCap(int hero, int breakthroughs = 0); // the leader of a team
  // Broken into the pieces that make this hero; part, from 1 to 8, tells which of them is meant.
  static eng::Ref<LHearCard> createHeadFragmentWithHeroId(int hero, int part = 0);
  static eng::Ref<LHearCard> createHeadFragmentWithFragmentId(int fragment);

  int getNumber() const { return hero_; }
  void setLevel(int level, bool showMax = false);          // below 1: none; showMax marks who cannot rise any more
  void setCardColor(eng::Color color) { setColor(color); } // with all parts, as for opacity

  void setMakeUp(); // a full card becomes a head, and a head a full card

  void addTurn();                           // swings into view
  eng::Action flopAnimation(float seconds); // turns it over, to be run on it: then its back shows
  void addRepTurn();                        // breathes until told to stop
  void stopRepTurn();
  void makeRay();      // rays burst out behind it
  void makeCincture(); // a second rim below its own
  void stopCincture();
  void makeCinctureAction(eng::Node* node); // sends what stands in a corner round the rim
  // For heads only.
  void makeGetMeRay(); // a glow that pulses
  void makeSnow();
  void makeBianPao();        // firecrackers for New Year's Day
  void makeChunjieBianPao(); // and for the Spring Festival

  // In battle, for full cards.
  void runStandAction();
  void runMoveAction(); // walks until told to stop
  void runStopAction(); // and stands as at first
  // Leans into an attack in two parts, of which the second takes a share of the time; holds it, and comes back.
  void runAttackAction(float seconds, float share, float hold, float back);
  // Waits, leans forward, and shakes so many times after a pause and before another one; then comes back.
  void runGoAction(float wait, float lean, float pause, float shake, float back, int times);
  // Shows another hero's figure, by a turn or by fading, and then the own one again.
  void changeAction(int otherHero);
  void restoreCard();
  void changeAction1(int otherHero);
  void restoreCard1();
  void burningAnimation();              // burns it away; the empty card stays
  static constexpr int stateTag = 9906; // of what marks its state in battle, and burns with it

private:
  enum Kind { Card, Head, MemberHead, LeaderHead };
  static eng::Ref<LHearCard> create(Kind kind, int hero, int breakthroughs);
  bool build(Kind kind, int hero, int breakthroughs);
  void buildCard(int quality, int breakthroughs);
  eng::Node* addKindIcon(const eng::Place& place);
  void decorate(std::string_view head, std::string_view leader, const eng::Place& place);

  eng::Vec figurePlace() const;
  eng::Vec iconPlace() const;
  eng::Node* addOtherFigure(int otherHero);

  Kind kind_ = Card;
  int hero_ = 0;
  eng::Node* figure_ = nullptr; // all of them are children
  eng::Node* icon_ = nullptr;   // the mark of his kind, on its shield
  eng::Weak<eng::Node> level_, otherFigure_;
  bool burning_ = false;
};
