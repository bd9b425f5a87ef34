/*
 * Opens a dialog over the running scene whose button starts a share to Facebook, of a card's
 * picture or of the player's invitation. Each entry point wraps its own platform call in a
 * function, so the dialog itself needs to know nothing of what is shared. Failures come back as
 * notices, and closing the dialog posts one too.
 */
#include "sharing/box.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/over_scene.h"

using namespace eng;

static void open(Call<void()> share) {
  // Without a running scene nothing opens.
  if (auto* scene = stage().running())
    put(scene, make<LShareLayer>(share), {.at = scene->middle(), .z = over::dialog.z});
}

void LShareLayer::create(Node* card, ShareOccasion occasion) {
  // The picture is taken now, not at the tap, so the card may change or go meanwhile.
  open([image = pictureOf(card)->image(), occasion] {
    VJPlatformService::sharedVJPlatformService()->shareFacebook(image, 1, occasion);
  });
}

void LShareLayer::invite() {
  open([] {
    const std::string code = KUserInformationModel::shareKUserInformationModel()->getInvitationCode(),
                      page = config::text("app_page_URL");
    VJPlatformService::sharedVJPlatformService()->shareLintoFacebook(
        fmt(config::text("Config_of_invite_code", {}, words("Z-250")), code),
        config::text("Invite_Task_TXT", {}, words("Z-251")), page.empty() ? java::Text() : page,
        config::text("ICON_URL", {}, VJPlatformService::gamePicture));
  });
}

LShareLayer::LShareLayer(Call<void()> share) : KBanlanceAlert(DS(280, 155), true) {
  put(this, picture("share_title.png"), {.at = {size().w / 2, size().h - D(35)}});
  addCross(this, {this, &LShareLayer::leave}, Cross::Box);
  auto* button = put(this, shareButton(), {.at = middle() - DP(0, 6)});
  button->setTarget([=] {
    // Once, unless it fails. Without the app the service tells so, and no result comes.
    button->setTouchEnabled(!VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform));
    share();
  });
  // Either failure turns the button on again for another try.
  for (auto failed : {"shareBottonUp", "friendButtonUp"})
    notices::on(this, failed, [=] { button->setTouchEnabled(true); });
}

void LShareLayer::leave() {
  // Listeners hear of it only after the base class has done its leaving.
  KBanlanceAlert::leave();
  notices::post("share box closed");
}
