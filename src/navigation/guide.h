#pragma once
// Leads the player through what is new to him, step by step, as the table "newbee_guide" tells. The screens report what
// he did with guideDid(), and each begins the guide of its own feature on his first visit with guideOnce().
// A step above 0 covers the screen; one below 0 only marks how far he has come.
#include "engine/core/call.h"
#include "support/property.h"
#include "support/single.h"
#include "ui/guide_hooks.h"

// Steps that send the player home. Who is there already goes on with the next one.
inline const std::vector<int> waysHome{51, 62, 78, 94, 1001, 1104, 1120, 1071, 115, 1115, 124, 1008};

class KGuideInfo;
class KGuideInfoList;
class KPlayerGuideView;

class KPlayerGuideNotification {
public:
  virtual ~KPlayerGuideNotification() = default;
  virtual void guideEndNotification(int next) = 0; // the step that is shown ends; the one that follows it in the table
};

// Kinds of guides whose state others than their own screens ask for; the others are numbers up to 38.
enum tKGuideSystemType { GuideFriends = 6, GuideOpening = 7, GuideLevels = 10 };

// What the guide needs from features, which fill it at the start of the game.
struct GuideNeeds {
  eng::Call<void()> firstStage;         // chooses it and opens the screen before its battle
  eng::Call<void()> linkedSkillsBattle; // shows how linked skills work
  eng::Call<void(int task)> taskReward; // claims it
};
inline GuideNeeds guideNeeds;

class KPlayerGuideSystem : public eng::Object {
public:
  SINGLETON(KPlayerGuideSystem)
  KPlayerGuideSystem();
  ~KPlayerGuideSystem() override;
  bool init() override;

  int getGuideSerialNum() const { return step_; }
  bool covers() const;                 // a step is on the screen
  void setGuideState(int step);        // 0 ends the guide
  void gotoNextStep(int step);         // if he stands there, and it waits for a screen's word
  void gotoLayerBySerialNum(int step); // what the player accepts by that step's confirm button
  // One at most; none to end.
  void setDelegate(eng::Listener<KPlayerGuideNotification> delegate) { delegate_.set(delegate); }

  // How far a kind of guide has come; 0: not begun. It belongs to the player's record on the server.
  float getGuideFinishState(int kind) const;
  void raiseGuideFinishState(int kind, float state); // never back
  void judgeIsFinish(int step);                      // records what reaching that step means

  // Begin what is due, when the main scene has opened, and when the list of stages opens.
  void judgeNewPlayer();
  void judgeIsInsertNeedGuide();
  PROP(int, InsertFail, 0)      // the kind, from 11 to 19, that a lost battle asks for
  PROP(int, InsertCondition, 0) // the kind that a screen asks for

  // For pop-ups that must not be covered: the guide goes away, and comes back to the same step.
  void park();
  void resume();
  void stop(); // and does not come back

private:
  void show(int step);
  int step_ = 0, parked_ = 0;
  eng::Ref<KGuideInfoList> table_;
  eng::Ref<KPlayerGuideView> view_;
  eng::Listeners<KPlayerGuideNotification, 1> delegate_;
};

// Goes to a step, unless another one is shown or that kind of guide is finished: guideOnce(23, 1067). Answers whether
// it did.
bool guideOnce(int kind, int step);
