#pragma once
// The look of overlays that fill the screen: a ground, as high as long windows are, with a title and a closing cross.
//
//   JCCPetInfo::JCCPetInfo(const KCardInfo& pet) : DetailPage("pet_name.png") {
//     put(body, YPetShow::create(pet.getCardSerialNum(), true), {.at = DP(69, 352)});
//   }
#include "ui/modal_page.h"

#include <string_view>

class DetailPage : public ModalPage {
public:
  explicit DetailPage(std::string_view title = {}, bool cross = true); // a picture

protected:
  void leave() override;
  eng::Node* ground;
  eng::Node* body; // 320 x 480 units in the middle of it
};
