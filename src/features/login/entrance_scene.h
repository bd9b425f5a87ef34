#pragma once
// The entrance of the game, where all of the login takes place. Its pages are children that know it, and ask it for the
// next one.
#include "engine/draw/sheet.h"
#include "engine/scene/node.h"

class KEntranceData;
class TBaseLayerMorvel;

enum tLoadResourceType { PicturePack = 1, DataPack = 2 };

class WGameEntranceScene : public eng::Layer {
public:
  static eng::Ref<eng::Scene> scene();     // drops in over the last picture of the opening movie
  static eng::Ref<eng::Scene> onlyScene(); // stands there at once
  static eng::Ref<eng::Scene> heroScene(); // begins with the first hero, after a new player's first battle
  static inline bool prologue = false;     // begins with the title card of the story

  WGameEntranceScene();
  ~WGameEntranceScene() override;
  void initElement(); // after the title card

  void addServerLayer(); // shows the chosen server
  void addNoticeLayer(const std::string& address);
  void closeNotice();
  void addAgreementLayer();
  void addResourceLayer(const std::string& version, const std::string& address, tLoadResourceType type);
  bool isResourceLoading() const { return bool(resources_); }
  void requestCompleted(bool ok); // the pack is there, or cannot be had
  void showUpdateAlert(const std::string& address);
  void showUpdateAlertUnforce(const std::string& version, const std::string& address);

  void gotoHeroLayer(); // a new player chooses a hero,
  void gotoNickLayer(); // then a name,
  void gotoMainLayer(); // and then everybody's data are loaded and the main scene opens

  TBaseLayerMorvel* getBaseLayer() const { return baseLayer_; } // none while a new player's page is shown
  KEntranceData* getEntranceData() const { return entranceData_.get(); }
  bool key(eng::Key key) override;
  void onExit() override;

private:
  void showPage(const char* name);
  void dataCallBackNotification(int code, eng::Ref<eng::Scene> battle);

  eng::Sheet sheet_{"login_default.plist"};
  std::vector<eng::Sheet> mainSheets_; // of the next scene, from when its data are loaded
  eng::Ref<KEntranceData> entranceData_;
  TBaseLayerMorvel* baseLayer_ = nullptr;
  eng::Weak<eng::Node> notice_, agreement_, resources_;
  tLoadResourceType resourceType_ = PicturePack;
};
