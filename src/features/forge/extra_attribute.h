#pragma once
// An extra attribute in its place on a piece of equipment, as the player unlocks, trains and exchanges it.
#include "engine/text/label.h"
#include "player/equipment.h"
#include "ui/alert_views.h"

#include <vector>

struct TExtAttributeInfo {
  int place = 0, type = 0, value = 0, most = 0; // of the types of attributeName(); 0: there is none yet
  bool active = false;
};
// One for each place of a piece. Attributes that the table does not know are left out.
std::vector<TExtAttributeInfo> extraPlaces(const KEquipInfoModel& equip);
// One of the piece's lists with another number at a place.
std::vector<std::string> withPlace(std::vector<std::string> list, int place, int number);

// How much of the highest value is reached, in steps from 1 to 5 that depend on the quality; 0 outside of all.
int trainedStep(int value, int most, int quality);
eng::Color stepColor(int step);
eng::Color qualityColor(int quality);
// A text in such a colour, with a rim that keeps it legible on every ground.
eng::Label* putRimmed(eng::Node* ground, const std::string& text, float fontSize, eng::Place place);

// Offers to exchange what a strengthening has brought, or shows what a training has. Lies on the running scene.
class TEquipExtAttributeView : public TCommonAlertView {
public:
  static void createWhthInfo(const std::string& equip, int level, eng::Call<void()> accepted);
  static void createWhthTrainingInfo(const TExtAttributeInfo& before, int gain, int quality);

  explicit TEquipExtAttributeView(const char* title) : title_(title) {}

private:
  bool initView() override;
  void addButton(const char* caption, float x, eng::Call<void()> then = {});
  const char* title_;
  eng::Node *box_, *plate_;
};
