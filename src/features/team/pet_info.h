#pragma once
// A pet in detail, with its price when that is set:
//
//   overlayScreen(screen("JCCPetInfo", serial));
//   overlayScreen(screen("JCCPetInfo", list({serial, currency, price})));
#include "data/heroes.h"
#include "navigation/detail_page.h"

class JCCPetInfo : public DetailPage {
public:
  explicit JCCPetInfo(const KCardInfo& pet);
};
