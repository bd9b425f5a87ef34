#pragma once
#include "engine/draw/sprite.h"
#include "engine/widgets/bar.h"

#include <array>

class YParticleAction;
namespace eng {
class Label;
}

// The health of a world boss in four layers of a quarter each, the last one red.
class ZWorldbossHpBar : public eng::Sprite {
public:
  enum Type { InfoPage, InBattle }; // in battle the plate at its end hangs down once only the last layer is left
  static eng::Ref<ZWorldbossHpBar> create(Type type) { return eng::make<ZWorldbossHpBar>(type); }
  explicit ZWorldbossHpBar(Type type);
  void setHPpercentage(float percent);

private:
  const Type type_;
  const eng::Sheet sheet_{"battle_ui/worldBossHPBar.plist"};
  std::array<eng::Bar*, 4> layers_;
  eng::Ref<YParticleAction> glint_;
  eng::Sprite *front_, *plate_;
  eng::Label* count_;
};
