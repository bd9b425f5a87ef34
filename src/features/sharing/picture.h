#pragma once
// Shows a picture of a great moment, and lets the player share it.
//
//   auto shown = KShareImgLayer::create(card, ShareEvolution);                      // a picture made for it
//   auto photo = KShareImgLayer::create(screenshot, words("A-128", 3), ShareScore); // a photo of the screen, framed
#include "engine/draw/sheet.h"
#include "platform/delegates.h"
#include "sharing/share.h"
#include "ui/modal_page.h"

#include <string>

class KShareImgLayer : public ModalPage, public VJPlatformDelegate {
public:
  static eng::Ref<KShareImgLayer> create(eng::Node* card, ShareOccasion occasion); // as it stands
  static eng::Ref<KShareImgLayer> create(eng::Ref<eng::Canvas> photo, const std::string& title, ShareOccasion occasion);

  KShareImgLayer(eng::Ref<eng::Canvas> picture, ShareOccasion occasion);

private:
  void leave() override;
  void takePhoto();
  void dropFrame();
  void shake();
  eng::Ref<eng::Node> frame() const;
  void share();
  void OnShareNotify(const ShareRet& result) override;

  std::vector<eng::Sheet> sheets_;
  eng::Ref<eng::Canvas> picture_;
  ShareOccasion occasion_;
  std::string title_;
  bool framed_ = false, locked_ = false;
  eng::Node *content_, *shown_;
  LMenu* button_;
};
