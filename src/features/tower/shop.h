#pragma once
// The three bonuses that the tower offers. Between floors the player buys one of them, and the first is free; during a
// battle he chooses the one that is bought at every shop while the tower goes on by itself.
#include "engine/draw/sheet.h"
#include "tower/run.h"
#include "ui/touch_buttons.h"

class RPushTowerShopPop : public eng::Modal, public RInterfaceMenuEvent {
public:
  RPushTowerShopPop(const std::vector<ZPushTowerBuffInfo>& offers, bool sells);

private:
  void addWindow();
  void addOffers(const std::vector<ZPushTowerBuffInfo>& offers);
  void confirm();
  void close();
  void selectItem(int index) override { chosen_ = index; }
  void unSelectItem(int) override {}
  void FirstSelect(int index) override { chosen_ = index; }

  const eng::Sheet sheet_{"pushTowerShop.plist"};
  const bool sells_;
  eng::Node* box_;
  int chosen_ = 0;
};

eng::Ref<eng::Node> priceTag(const TowerPrice& price); // none for a currency that is unknown
