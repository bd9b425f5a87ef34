/*
 * Shows a picture on a modal page, with a button that sends it to Facebook. The picture of a card
 * simply stands there, while a photo of the screen first runs through takePhoto() and dropFrame(),
 * with the button locked meanwhile. share() draws a new node from the same canvas instead of
 * capturing the page, and frame() serves both, so that they look alike. The result arrives in
 * OnShareNotify(), which frees the button after a failure and leaves it off after a success.
 */
#include "sharing/picture.h"

#include "engine/io/sound.h"
#include "navigation/screens.h"
#include "platform/platform_service.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/labels.h"

using namespace eng;

static constexpr float rim = 16; // of the frame around the photo, in units

Ref<KShareImgLayer> KShareImgLayer::create(Node* card, ShareOccasion occasion) {
  return make<KShareImgLayer>(pictureOf(card), occasion);
}

Ref<KShareImgLayer> KShareImgLayer::create(Ref<Canvas> photo, const std::string& title, ShareOccasion occasion) {
  auto layer = make<KShareImgLayer>(std::move(photo), occasion);
  layer->title_ = title;
  layer->takePhoto();
  return layer;
}

KShareImgLayer::KShareImgLayer(Ref<Canvas> picture, ShareOccasion occasion)
    : ModalPage(-128), picture_(std::move(picture)), occasion_(occasion) {
  for (auto name : {"words_default2.plist", "usually_3_default.plist", "usually_4_default.plist"})
    sheets_.emplace_back(name);
  content_ = put(this, make<Node>(), {.at = middle()});
  addCross(put(content_, eng::picture("other/card_detail_background_lottery.jpg")),
           {this, &KShareImgLayer::tryToLeave});
  put(content_, eng::picture("title_show_words.png"), {.at = {-D(8), size().h / 2 - D(30)}, .z = 10});
  shown_ = put(content_, picture_->picture(), {.at = DP(0, 30), .z = 11});

  button_ = put(content_, shareButton(), {.at = DP(0, -155)});
  button_->setTarget(this, &KShareImgLayer::share);
  VJPlatformService::sharedVJPlatformService()->registerDelegate(this);
}

void KShareImgLayer::leave() { closeScreen(this); }

// A flash, then the screen shrinks to a photo, and a frame drops around it.

static constexpr float shrinking = 7 / 30.f;
static Action shrinkTo(Vec at) { return all(scaleTo(shrinking, .5f), moveTo(shrinking, at)); }

void KShareImgLayer::takePhoto() {
  framed_ = locked_ = true;
  // The steps below take .4 + 7/30 + .2 + 7/30, about 1.07 s, so sharing opens just after the
  // frame has landed.
  after(1.1f, {this, [this] { locked_ = false; }});
  shown_->setAt({});
  put(this, shade({255, 255, 255}, 0))->run(seq(fadeIn(.2f), fadeOut(.2f), removeSelf()));
  // The delay is as long as the flash, .2 + .2 s, so the photo shrinks when the white has gone.
  shown_->run(seq(delay(.4f), shrinkTo(DP(0, 10)), Call<void()>{this, &KShareImgLayer::shake}, delay(.2f),
                  Call<void()>{this, &KShareImgLayer::dropFrame}));
}

void KShareImgLayer::dropFrame() {
  // The frame has 97 units more above the photo than below it, so its middle lies 48.5 higher, or
  // 24.25 at half size. With the photo at 10 and 1 unit more, it stops at 35.25.
  put(content_, frame(), {.z = 11})
      ->run(seq(shrinkTo(DP(0, 10 + 97 * .5f / 2 + 1)), Call<void()>{this, &KShareImgLayer::shake}));
}

void KShareImgLayer::shake() {
  sound::effect("audio/kapaizadi.mp3");
  run(KCommonFunction::shakeAction(1, .01f, 2, .015f));
}

Ref<Node> KShareImgLayer::frame() const {
  auto frame = slice("share/image_gframe_th.png", {}, CCPDefine::dCCRectMake(62, 125, 2, 5));
  frame->setSize({frame->size().w, size().h + D(2 * rim + 97)});
  const Size whole = frame->size();
  put(frame.get(), fitted(title_, D(14), DS(205, 20), {.color = {254, 211, 82}}),
      {.at = {whole.w / 2, whole.h - D(88)}});
  put(frame.get(), eng::picture("share/share_icon_90.png"), {.at = DP(25.5f, 18), .anchor = {0, 0}});
  return frame;
}

// Sharing

void KShareImgLayer::share() {
  if (locked_) return;
  auto* service = VJPlatformService::sharedVJPlatformService();
  auto card = make<Node>();
  Size whole = picture_->size();
  put(card.get(), picture_->picture(), {.at = framed_ ? DP(rim, rim) : Vec{}, .anchor = {0, 0}});
  if (framed_) {
    whole = put(card.get(), frame(), {.anchor = {0, 0}})->size();
    // Brings the framed picture to a height of D(480): a frame D(609) high gets about .79. Without
    // a frame the scale stays 1.
    card->setScale(D(480) / whole.h);
  }
  auto shared = snapshot(card.get(), whole * card->scale(), white, 255);
  // Once, unless it fails. Without the app the service tells so, and no result comes.
  button_->setTouchEnabled(!service->isPlatformInstalled(FacebookPlatform));
  // Comes after the button is switched off: a failure reported within this call can then switch it
  // on again for good.
  service->shareFacebook(shared->image(), 1, occasion_);
}

void KShareImgLayer::OnShareNotify(const ShareRet& result) {
  tellShared(result);
  if (result.flag != 0) button_->setTouchEnabled(true);
}
