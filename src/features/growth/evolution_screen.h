#pragma once
// Turns a hero into his next form, for equipment and coins.
#include "growth/hero_panel.h"
#include "navigation/framed_screen.h"
#include "player/card_requests.h"
#include "player/equipment_requests.h"

class LMenu;
class NumberSlot;

class WEvoleHeroLayer : public FramedScreen,
                        public KCardConnectionServerNotification,
                        public KEquipConnectionServerNotification {
public:
  WEvoleHeroLayer();
  void onExit() override;

private:
  // What the evolution uses up.
  struct Material {
    eng::Node* slot;
    int serial = 0;                    // of the equipment, 0 for none
    eng::Ref<KEquipInfoModel> piece{}; // that the player has, if any
    eng::Weak<eng::Node> icon{};
  };
  void addMaterials();
  void chooseHero();
  void show(eng::Ref<KCardInfoModel> hero);
  void refresh();
  void refreshSoon(); // once for all that a frame brings
  void findMaterials();
  void showMaterials();
  void showMaterial(const Material& material) const;
  eng::Ref<KCardInfoModel> evolved() const;

  void ask();
  void send();
  void cardEvolutionNotification(int code, int, int) override;
  void cardListRefreshNotification(int) override { refreshSoon(); }
  void equipListRefreshNotification(int) override { refreshSoon(); }

  void useUp();
  void lift();
  void finish();
  void share();

  eng::Ref<KCardInfoModel> hero_, then_;
  const KCardEvolutionInfo* rule_ = nullptr;
  std::array<Material, 6> materials_;
  HeroPanel *nowPanel_, *thenPanel_;
  eng::Weak<eng::Node> effects_;
  NumberSlot* cost_;
  LMenu *evolve_, *share_;
  bool asked_ = false;
};
