#pragma once
// Message boxes. Messages and captions are keys of the text table ("T-009") or the texts themselves.
#include "engine/text/label.h"
#include "support/property.h"
#include "support/single.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

class LMenu;

struct GButtonParameter {
  std::string name;
  eng::Call<void()> function{}; // runs before the alert closes
};

// What an alert lies over, and is asked for touches before.
struct AlertPlace {
  int z, priority;
};
inline constexpr AlertPlace overScreens{30, -1000}, overGuide{9999, -9999}, overAll{999999999, -999999999};

// A box with one to four buttons that claims every touch until one of them is tapped.
class GAlertView : public eng::Layer {
public:
  // Shows itself on the running scene.
  static eng::Ref<GAlertView> create(std::string_view message, std::vector<GButtonParameter> buttons,
                                     AlertPlace place = overScreens);
  void addComponent(eng::Ref<eng::Node> node, std::string_view caption); // stacked below the title
  void changeButtonSprite(int index, std::string_view normal, std::string_view pressed);
  static int open();                 // alerts on stage; every change posts the notice "alerts"
  static void countOpen(int change); // for boxes of other kinds

  GAlertView(std::string_view message, std::vector<GButtonParameter> buttons, int priority);
  ~GAlertView() override;
  void onEnter() override;
  void onExit() override;
  bool ccTouchBegan(const eng::Touch&) override { return true; }

private:
  void arrange();
  void press(int index);
  void unlock();
  std::vector<GButtonParameter> buttons_;
  eng::Node* box_ = nullptr;
  eng::Weak<eng::Node> block_; // of all touches, in its first moment
};

eng::Ref<eng::Label> alertTitle(); // the same word on all of them

// alert("A-025") tells something; ask("A-020", {this, &Screen::logOut}) asks for a yes or no.
eng::Ref<GAlertView> alert(std::string_view message, eng::Call<void()> then = {});
eng::Ref<GAlertView> ask(std::string_view message, eng::Call<void()> yes, eng::Call<void()> no = {});

// Whether the server has refused. The texts of its reasons stand in the order of their codes, from 1 on, null for none;
// of a missing answer the network tells.
bool refused(int code, std::initializer_list<const char*> reasons = {});

bool coinsSuffice(int64_t price); // else tells the player

// Alerts that do not pile up: one at a time for each key, above the busy overlay.
class LAlertViewController : public eng::Object {
public:
  static LAlertViewController* shareAlertViewController() { return Single<LAlertViewController>::share(); }
  void createAlertView(std::string_view message, int key);
  void removeKey(int key) { open_.erase(key); }
  void removeAllKeys() { open_.clear(); } // for scenes that go with their alerts
  PROP(bool, LockState, false)            // opens none

private:
  std::map<int, eng::Ref<eng::Object>> open_;
};
