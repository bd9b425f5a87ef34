#pragma once
// The root of the main scene, which the player sees between battles. It shows one root screen, screens that were pushed
// over it, and overlays on top of everything. Screens lie in the area between the bars: getWindowSize() is theirs.
#include "engine/draw/sheet.h"
#include "engine/draw/sprite.h"
#include "player/card_requests.h"
#include "player/user.h"

#include <vector>

class InfoBar;
class LTabBarLayer;

class LTabBarControllerDelegate {
public:
  virtual ~LTabBarControllerDelegate() = default;
  virtual void goBackLayer() {} // a pushed screen begins to go: for pages of the phone, which do not slide with it
};

class LTabBarController : public eng::Layer,
                          public KCardConnectionServerNotification,
                          public KUserInformationNotification {
public:
  static LTabBarController* shareLTabBarController(); // the latest; none outside the main scene
  static eng::Ref<eng::Scene> scene();                // after login: the home screen drops in
  // After a battle: what it brought lies over the main scene, whose first screen is chosen by whoever closes it. The
  // maker runs when the main scene stands.
  static eng::Ref<eng::Scene> goBackScene(eng::Call<eng::Ref<eng::Node>()> result = {});
  static eng::Ref<eng::Scene> goBackReplay(); // after a replay: back in the mailbox over the home screen
  static std::vector<eng::Sheet> sheets();    // that it shows; who knows that it comes can load them before

  // Puts a screen in place of the root screen and all that were pushed, which are gone when this returns. Refused while
  // another change runs, and when there is only the root screen, and of the same class.
  bool setLayer(eng::Ref<eng::Node> screen);
  void setLayerNoVisible(eng::Ref<eng::Node> screen); // at once, always
  void pushLayer(eng::Ref<eng::Node> screen);         // slides over the others
  void pushLayerNoVisible(eng::Ref<eng::Node> screen);
  void goBackLayer(); // to the screen below the last pushed one
  void gotoHomeMenuLayer();
  void setCurrentMenuPageAndShowMenu(int page, int tab); // of the tabs, for whoever opens the first screen
  eng::Node* getLayer(int index) const;                  // 0 is the root screen
  bool getReplaceRuning() const { return changing_; }

  // An offset is how far an overlay reaches beyond its right edge; it slides that much farther away from pushed
  // screens.
  void addLayer(eng::Ref<eng::Node> overlay, int z = 30, float offset = 0);
  void addLayerAndSetUnVisiable(eng::Ref<eng::Node> overlay, int z = 30, float offset = 0); // hides the others
  void closeShowLayer();                                                                    // the last one
  void closeShowLayerAndSetVisiable(); // and shows the others again
  void closeShowLayerToLayer(eng::Node* overlay);
  eng::Node* getShowLayer(int index) const;

  void close(eng::Node* node); // the screen or overlay that it belongs to; a node beside them all goes by itself

  InfoBar* getInfoBtn() const { return topBar_; } // the upper bar
  LTabBarLayer* getTabBar() const { return tabBar_; }
  eng::Size getWindowSize() const; // of the area for screens
  eng::Vec getOffPoint() const;    // its lower left corner

  void addWebLayerDelegate(eng::Listener<LTabBarControllerDelegate> delegate) { delegates_.add(delegate); }
  void removeWebLayerDelegate(LTabBarControllerDelegate* delegate) { delegates_.remove(delegate); }

  LTabBarController();
  void onEnter() override;
  void onExit() override;
  void update(float dt) override;
  bool key(eng::Key key) override;

private:
  struct Overlay {
    eng::Weak<eng::Node> node;
    float offset;
    size_t away = 0; // how many screens there were when it slid away from a pushed one; 0 in its place
  };
  bool pushable(const eng::Ref<eng::Node>& screen);
  void replaceAll(eng::Ref<eng::Node> screen);
  eng::Node* push(eng::Ref<eng::Node> screen);
  void slide(eng::Action way); // of the container
  void finishSlide();
  eng::Vec placeFor(eng::Node* screen) const; // of the container, to show that screen
  void addBackButton(eng::Node* screen, eng::Call<void()> tapped);
  void greet();
  void greetSoon();
  void userStateNotification(int code) override;
  void cardStrengthenNotification(int code, int totalExp) override;
  void cardPackExtendNotification(int code) override;
  void prune(); // what removed itself
  void blockTouches(bool all);

  const std::vector<eng::Sheet> sheets_ = sheets();
  InfoBar* topBar_;
  eng::Sprite* bottomBar_;
  eng::Node* container_;
  LTabBarLayer* tabBar_;
  eng::Weak<eng::Node> dailyReward_;
  bool giftAsked_ = false;                    // the server's, once: what it brings may be unreadable
  eng::Weak<eng::Node> chat_;                 // the handle of the chat, while there is no overlay
  std::vector<eng::Weak<eng::Node>> screens_; // children of the container; the first is the root screen
  std::vector<Overlay> overlays_;
  eng::Listeners<LTabBarControllerDelegate> delegates_;
  bool changing_ = false;
};
