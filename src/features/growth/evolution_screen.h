#pragma once
// Turns a hero into his next form, for equipment and coins.
#include "growth/hero_panel.h"
#include "navigation/framed_screen.h"
#include "player/follow.h"

class LMenu;
class NumberSlot;

class WEvoleHeroLayer : public FramedScreen {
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
  void findMaterials();
  void showMaterials();
  void showMaterial(const Material& material) const;
  eng::Ref<KCardInfoModel> evolved() const;

  void ask();
  void send();
  void answered(int code);

  void useUp();
  void lift();
  void finish();
  void share();

  Followed<KCardInfoModel> hero_{this, &WEvoleHeroLayer::refresh};
  eng::Ref<KCardInfoModel> then_;
  const KCardEvolutionInfo* rule_ = nullptr;
  std::array<Material, 6> materials_;
  HeroPanel *nowPanel_, *thenPanel_;
  eng::Weak<eng::Node> effects_;
  NumberSlot* cost_;
  LMenu *evolve_, *share_;
};
