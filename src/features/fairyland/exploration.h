#pragma once
// How far the player has come in the fairyland, and what waits for him there. The server also tells of changes by
// itself: each time, all maps that are open show themselves anew.
#include "engine/scene/stage.h"
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

#include <array>

enum TOLLGATETYPE { NormalGate = 1, EliteGate, BossGate, StageAdventure, TaskAdventure, TraderAdventure };
inline constexpr TOLLGATETYPE adventures[] = {StageAdventure, TaskAdventure, TraderAdventure};
enum CUR_STAGE_STATE { GateFought, GateOpen, GateCurrent, GateLocked }; // fought ones open again with a reset
enum FairylandBag { CopperBag = 1, GoldBag, SilverBag };

class FairylandNotification {
public:
  virtual ~FairylandNotification() = default;
  virtual void fairylandNotification() = 0;
};

class PFairylandConnectionServer : public eng::Object, public Notifier<FairylandNotification> {
public:
  SINGLETON(PFairylandConnectionServer)
  static constexpr int gates = 10;
  bool init() override;

  void explore(); // asks how everything stands

  CUR_STAGE_STATE stateOf(int gate) const;                   // counted from 1
  int takeOpenedGate() { return std::exchange(opened_, 0); } // that a victory has opened since this was asked last

  int getResets() const { return resets_; }
  int getResetPrice() const; // of the next one
  struct Reset {
    int code = 0;
    std::vector<int> gates{}; // that are open again
  };
  void resetGates(Answer<Reset> told);

  int getBags(FairylandBag bag) const { return bags_[size_t(bag - 1)]; }
  void openBag(FairylandBag bag); // gives and shows what lies in it

  struct Adventure {
    bool present = false;
    int64_t end = 0;  // when its time has run out, by this device's clock
    int64_t over = 0; // when it goes; sometimes that is earlier, and 0 while only the server knows
    int64_t left() const;
  };
  const Adventure& getAdventure(TOLLGATETYPE kind) const { return adventures_[size_t(kind - StageAdventure)]; }
  bool isTaskDone() const { return taskDone_; } // its reward is ready
  void setTaskDone();
  void endAdventure(TOLLGATETYPE kind);
  // These pay, and give what the answer brings, though the adventure may be over by then. They tell its code.
  void finishTask(Answer<int> told); // for diamonds
  void takeTaskReward(Answer<int> told);
  void buyGoods(int goods, Answer<int> told); // of the trader
  // The last battle has met it, and the player has not seen it yet.
  static bool isNew(TOLLGATETYPE kind);
  static void setSeen(TOLLGATETYPE kind);

private:
  void protocolCallback401(bool failed, const Fields& answer);
  bool read(bool failed, const Fields& answer);
  void protocolCallback412(bool failed, const Fields& answer);
  Reset reset(bool failed, const Fields& answer);
  void bagOpened(bool failed, const Fields& answer);
  int taskFinished(bool failed, const Fields& answer);
  int rewardTaken(bool failed, const Fields& answer);
  int goodsBought(bool failed, const Fields& answer);
  void endWhatIsOver();
  void tell() { listeners_.tell(&FairylandNotification::fairylandNotification); }

  bool explored_ = false, taskDone_ = false;
  int gate_ = 0, opened_ = 0, resets_ = 0;
  std::array<bool, gates> open_{};
  std::array<int, 3> bags_{};
  std::array<Adventure, 3> adventures_{};
  eng::Ticker clock_;
};

inline PFairylandConnectionServer* fairyland() { return PFairylandConnectionServer::sharePFairylandConnectionServer(); }
