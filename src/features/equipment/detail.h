#pragma once
// The pop-up that shows a piece of equipment or a material, with all that can be done with it. Pages lie over each
// other: what a piece is made of, and what it can become.
//
//   overlayScreen(screen("KEquipDetail", serial));            // only to look at
//   overlayScreen(screen("KEquipDetail", list({hero, piece}))); // as he wears it; with a 1 behind it, only to look at
//
// A piece with the id "0" is one that the hero lacks: it can be made and put on.
#include "player/card_system.h"
#include "player/equipment_requests.h"
#include "ui/modal_page.h"

// What a page offers.
enum tEquipContentTypeTag {
  EquipToView,
  EquipInBag,
  EquipToPutOn,
  EquipToMakeAndPutOn,
  EquipOnHero,
  EquipRecipe,
  EquipToRepair,
  EquipToTakeOff,
};

class KEquipContent;

class KEquipDetail : public ModalPage {
public:
  // The hero, if any, is the one whose equipment is looked at. The first page comes out of a point of the window.
  KEquipDetail(eng::Ref<KCardInfoModel> hero, eng::Ref<KEquipInfoModel> equip, eng::Vec from,
               tEquipContentTypeTag type);
  // Over the present page, out of a point of the window.
  void enter(eng::Ref<KCardInfoModel> hero, eng::Ref<KEquipInfoModel> equip, eng::Vec from, tEquipContentTypeTag type);
  void back(); // to the page below; from the first one, the pop-up closes

private:
  struct Page {
    KEquipContent* content;
    eng::Vec from;
  };
  void leave() override { back(); }
  void shrink(eng::Vec to, eng::Call<void()> then);
  std::vector<Page> pages_; // the last one shows
};
