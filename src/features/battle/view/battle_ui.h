#pragma once
// What lies over a battle: counters, clock, score and speed, the flashes of special attacks, and the banner of its end.
// It decides nothing: whoever runs the battle builds it, tells it what to show, and is its host.
//
//   auto hud = YBattleUI::create();
//   hud->setHost(this);
//   hud->hideScore = isExercise;
//   hud->initUI();
//   put(uiLayer, hud);
#include "engine/draw/sheet.h"
#include "ui/rolling_numbers.h"

class LButton;
class LHearCard;
class LMenu;
namespace eng {
class Digits;
}

// What the HUD asks of the battle below it. While all attack one target, it zooms a host that is a node.
class BattleHost {
public:
  virtual ~BattleHost() = default;
  virtual int getBattleType() const { return 0; }
  virtual void setBattleSpeed(int /*level*/) {} // 1 to 4
  virtual void halveSpeed(bool /*on*/) {}       // while a flash shows
  virtual void hurryOn() {}                     // a touch, which may do so at the end
  virtual void viewBeTouch() {}
  virtual void pvpJumpAction() {} // the button that skips the battle
  virtual void openAutoPushTower() {}
  virtual void concelAutoPushTower() {}
  // The banner of the end has come so far.
  virtual void addRateStar() {}
  virtual void addVipScore() {}
  virtual void sendBalanceData() {}
  virtual bool endsStreak(int /*kills*/) { return false; } // by losing in the arena
};

class YBattleUI : public eng::Layer, public LNumberAtlasDelegate {
public:
  static eng::Ref<YBattleUI> create() { return eng::make<YBattleUI>(); }
  YBattleUI();
  void setHost(eng::Listener<BattleHost> host) { host_.set(host); }

  // Set before initUI().
  bool hideCounters = false; // and the score: battles between players
  bool hideScore = false;
  bool speedLocked = false; // demo battles, which have no score either
  int maxSpeedLevel = 4;    // that the player may choose

  bool speedChangeAllowed = true;
  bool exitAlertOpen = false; // also set to keep the back key from opening it

  void initUI();
  void addJumpMenu(); // skips the battle
  void holdJumpButton();
  void setAutoPushTower(bool on);
  void addRecMenu(); // a sign that this is a record

  void addCardCount();
  void addEquipCount();
  void addGoldCount(int coins);
  void timeChange(int minutes, int seconds);
  void showScoreLabel(int points); // pops up once a burst of them is over
  void setScore(int score);        // rolls there
  void scoreAction(int score);     // the final one, in the middle
  eng::Node* getScoreAtlas() const { return score_; }

  // Heads that run along the time bar; progress is 0 to 1.
  LHearCard* initHero(int hero);
  void setHeroStep(LHearCard* head, float progress);
  enum HeroStep { Blink = 1, Hop };
  void addHeroStep(LHearCard* head, float progress, int step);

  // The end. A dark layer comes first. A mode from 0 on is the number of stars.
  enum Mode { NoStars = -1, WinningStreak = -2 };
  void addLayer();
  void balanceAnimation(bool win, int mode, int kills);
  void defenseAnimation(bool win); // as the defender sees it
  void askForTap(const char* why); // a line that blinks until the next touch
  void stopAsking();
  eng::Node* getDimLayer() const { return dim_.get(); }

  // Special attacks. Points are those of the window.
  void convergeAnimation(eng::Vec target);
  void skillLinkAnimation();
  void skillLinkComboStart();
  void skillLinkComboAdd();
  void skillLinkComboStop();
  void flame(eng::Vec at);
  void shake(); // of the whole scene

  void numberAtlasCurBit(int digits, float width) override;
  bool key(eng::Key key) override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void onExit() override;

protected:
  // For HUDs of special battles: hides all of the above that initUI() has built.
  void hideParts(bool alsoSpeed);
  virtual void showScoreLabelAction();
  BattleHost& host();
  static void soundEnd(bool win);
  // One to three medals drop in, one after another. Places are in units from the window's centre; the left medal
  // mirrors the right one. Answers when the last one lands.
  struct Medals {
    eng::Node* parent;
    int stars;
    float first; // lands after so many seconds
    eng::Vec side, middle;
    float scale;
    bool starsFly = true; // from there to the score, which is a point
    eng::Vec starSide, starMiddle, score;
    eng::Call<void()> counted; // for each
  };
  float dropMedals(const Medals& medals);
  eng::Weak<eng::Node> dim_; // the dark layer behind the banner

private:
  struct Counter {
    int total = 0;
    eng::Sprite* icon = nullptr;
    eng::Digits* label = nullptr;
    void add(int count);
  };
  void addCounters();
  void addSpeedButton();
  void addScore();
  void addSpeed();
  void askToLeave();
  void pauseGame(bool on);

  void emblem(bool win, float lift, const std::string& title);
  void showStarBase();
  void addVipScoreAnimation();

  struct Words;
  void flashWords(const Words& words);
  void zoom(eng::Vec target);
  void endConverge();
  void sweep();

  eng::Listeners<BattleHost, 1> host_;
  std::vector<eng::Sheet> sheets_;
  Counter cards_, equips_, coins_;
  eng::Digits* time_ = nullptr;
  eng::Node *timeIcon_ = nullptr, *armor_ = nullptr;
  eng::Sprite* speed_ = nullptr;
  LButton* speedButton_ = nullptr;
  eng::Node *badge_ = nullptr, *badgeGround_ = nullptr, *scoreNode_ = nullptr;
  LNumberAtlas* score_ = nullptr;
  eng::Weak<LButton> skip_, auto_;
  int speedLevel_, scoreStyle_ = 1, pendingScore_ = 0, scoreTotal_ = 0, links_ = 0;
  bool finalScore_ = false, paused_ = false;
  eng::Weak<eng::Node> flash_, combo_, hint_;
};
