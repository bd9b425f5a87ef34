#pragma once
// A row in the list of stages: a chapter or one of its stages.
#include "heroes/stage_progress.h"
#include "ui/table_cell.h"

enum kTollState { TollAhead, TollDone, TollOpen, TollClosed }; // the one where the player stands is ahead

class LTollGateCell : public LTableViewCell {
public:
  LTollGateCell(StageKind kind, std::string_view name);
  void setTollState(kTollState state);
  void setLevelNeeded(int level);              // of the player, while it is closed
  void setTollNumber(std::string_view number); // "3" for a chapter, "3-5" for a stage

  // Of stages.
  void setUseUpVigLabel(int vigour);
  void setStageBossType(); // there is a boss at its end
  void setRelustLevel(int stars);
  void setCountBackLabel(int tries, int price); // left today, and what the next one costs, 0 for nothing

  // Of chapters.
  void setTimeBackLabel(int seconds, bool open); // until it closes or opens
  enum Reward { Shown, Ready, Received };
  void setTollMaxStarNumber(int stars, int most, Reward reward); // with a button for the rewards that stars bring

private:
  eng::Node* icon_ = nullptr;
};
