#pragma once
// The shop: goods that the server offers and pets, on four tabs.
//
//   pushScreen(screen("LPeckGiftsLayer", 3)); // begins with the pets
#include "data/combinations.h"
#include "navigation/framed_screen.h"
#include "player/card_requests.h"
#include "player/vigor.h"
#include "shop/gift_packs.h"
#include "shop/rebate_card.h"
#include "ui/table_view.h"

class LPeckGiftsLayer : public FramedScreen,
                        public LTableViewDelegate,
                        public GiftPacksNotification,
                        public KCardConnectionServerNotification,
                        public KVigorSystemNotification,
                        public RebateCardNotification {
public:
  enum Tab { Hot, Discount, Items, Pets };
  explicit LPeckGiftsLayer(int tab = Hot);
  void onEnter() override;
  void onExit() override;

private:
  void showTabs();
  void setViewType(int tab, bool toTop = true);
  eng::Ref<LTableViewCell> row(int index) const;

  // Buying. Every question is asked before anything is sent.
  void tableCellTouched(LTableView* table, LTableViewCell* cell, unsigned index) override;
  void tableCellImageViewTouchUpInSide(LTableView* table, LTableViewCell* cell, unsigned index) override;
  void buy(const LPeckGiftsUserInfo& pack);
  void bought(const GiftPacks::Purchase& purchase);
  void buyPet(const YPetInfo& pet);
  void sharePet() const;

  void packsNotification() override;
  void packBoughtNotification(const LPeckGiftsUserInfo& pack) override;
  void petbuyNotification(int code, const std::string& pet) override;
  void buyVigorNotification(int code, RBuyType kind) override;
  void rebateCardNotification() override { refresh({RebateCardPack}); }
  void refresh(std::initializer_list<PackType> kinds); // their rows, where they are shown

  const eng::Ref<YPetInfoList> pets_ = eng::make<YPetInfoList>();
  GiftPacks::Packs shown_; // none on the tab of pets
  LTableView* list_;
  eng::Weak<eng::Node> tabs_;
  int tab_;
  int pet_ = 0;            // chosen last
  bool buyingPet_ = false; // here; there may be more than one mall
  bool petBought_ = false;
};
