#pragma once
// A screen on which the smith uses up a tool on a piece of equipment. The player chooses the piece, sees what comes of
// it, and presses the button.
#include "effects/steps.h"
#include "equipment/equip_choice.h"
#include "forge/chosen_piece.h"
#include "navigation/framed_screen.h"
#include "player/follow.h"

class LButton;
class LMenu;

class ToolScreen : public FramedScreen {
protected:
  struct Trade {
    const char* title;
    EquipChoice::Kind lists; // pieces that it is for
    int tool;                // a serial
    const char *work, *note; // on the button, and below all
  };
  explicit ToolScreen(const Trade& trade);
  void show(eng::Ref<KEquipInfoModel> equip);                // none: he has to choose
  virtual void showResult(const KEquipInfoModel& equip) = 0; // what he gets, on the board
  virtual void work(const KEquipInfoModel& equip) = 0;       // the button was pressed, and the tool is there
  void refresh();                                            // shows the piece as it is now, if it is still there
  // While an answer is awaited, the piece stays as it was: news of it may come first, and the effect needs it.
  bool asked = false;

  void play(const std::vector<EffectStep>& steps, eng::Call<void()> then); // on the ground; nobody touches anything
  eng::Vec placeOf(const eng::Node* node) const;                           // its middle, on the ground
  struct Range {
    int from, to;
  };
  struct Area {
    Range x, y;
  };
  // A spark that strays on its way, by two points somewhere around its goal.
  static EffectStep stray(const char* file, eng::Vec from, eng::Vec to, Area first = {{100, 200}, {-10, 10}},
                          Area second = {{-200, 0}, {-10, 10}});

  eng::Node *board, *tool;
  ChosenPiece* piece = nullptr;

private:
  void choose();
  void press();
  void showTool();

  const Trade trade_;
  LMenu* button_;
  Followed<KEquipInfoModel> equip_{this, &ToolScreen::refresh};
  bool playing_ = false, hasTool_ = false;
};

// Such screens are the rows "TEquipDisassembly" with 0 and 1, or a list of that and a piece. This is the second one.
eng::Ref<eng::Node> purgeScreen(eng::Ref<KEquipInfoModel> equip);
