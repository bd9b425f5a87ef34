/*
 * Stands between the SDK and the game's screens. Requests go straight down to the SDK; its results
 * come back through the observer methods and are posted to results_, from where the registered
 * delegates hear them. Each share first notes its kind, since the SDK's result does not carry it,
 * and reportShare() sends that note to the game server when the share succeeded. Purchases take
 * the same way back but end at VJPayService.
 */
#include "platform/platform_service.h"

#include "data/texts.h"
#include "engine/draw/canvas.h"
#include "engine/io/files.h"
#include "network/manager.h"
#include "platform/pay_service.h"
#include "ui/alerts.h"

namespace {
constexpr auto gameAddress = "http://herocards.example/";
constexpr uint64_t invitation = 1; // the message that friends get when a screen names no other

VJ::VJPlatform* sdk() { return VJ::VJPlatform::GetInstance(); }
} // namespace

// Peeks instead of sharing, so that a delegate which outlives the service does not create a new
// one just to leave it.
VJPlatformDelegate::~VJPlatformDelegate() {
  if (auto* service = VJPlatformService::peekVJPlatformService()) service->unregisterDelegate(this);
}

// A login or wake-up that the SDK has held arrives within this very call. That works because
// delegates_ and results_ are constructed before the body runs.
VJPlatformService::VJPlatformService() { sdk()->VJSetObserver(this); }
// The SDK's object lives on, so it must let go of this one. Logins and wake-ups that come
// afterwards are held for the next observer.
VJPlatformService::~VJPlatformService() { sdk()->VJSetObserver(nullptr); }

// When the SDK has no stored login the record keeps its defaults, so its platform is NoPlatform
// and logged() is false.
LoginRet VJPlatformService::getLoginRet() const {
  LoginRet record;
  sdk()->VJGetLoginRecord(record);
  return record;
}

bool VJPlatformService::logged() const { return getLoginRet().logged(); }
void VJPlatformService::login(int platform) { sdk()->VJLogin(platform, APPLICATION_KEY); }
void VJPlatformService::refreshToken() { sdk()->VJRefreshToken(); }
bool VJPlatformService::logout() { return sdk()->VJGetLogout(); }
void VJPlatformService::logoutToEntrance() {
  logout();
  YNetManager::logout();
}
bool VJPlatformService::isPlatformInstalled(int platform) const { return sdk()->VJIsPlatformInstalled(platform); }

// Platform 2, open id "abc" and a type 1 token "t" give "2&abc&t". Without such a token the text
// ends in "&"; of several, the last counts.
std::string VJPlatformService::getGUID() const {
  const LoginRet record = getLoginRet();
  std::string token;
  for (auto& each : record.tokens)
    if (each.type == 1) token = each.value;
  return std::to_string(record.platform) + "&" + record.openId + "&" + token;
}

void VJPlatformService::sharing(int kind, int purpose, int occasion) {
  shareKind_ = kind;
  communicateType_ = purpose;
  communicateSubType_ = occasion;
}

void VJPlatformService::shareNormal(const std::string& text, int purpose, int occasion) {
  sharing(1, purpose, occasion);
  if (!isPlatformInstalled(FacebookPlatform)) return;
  sdk()->VJSendGameToSession(words("A-145"), text, "tag",
                             java::Bytes(eng::files::read("share/share_icon.map").value_or("")));
}

void VJPlatformService::sharePhotoChat(const eng::Pixels& picture, int purpose, int occasion) {
  if (!isPlatformInstalled(FacebookPlatform)) return;
  sharing(0, purpose, occasion);
  sdk()->VJSendMediaToSession(0, getMeidaTag(purpose, occasion), java::Bytes(eng::encodePicture(picture, ".jpg")));
}

void VJPlatformService::sharePhotoMurmur(const eng::Pixels& picture, int purpose, int occasion) {
  if (!isPlatformInstalled(FacebookPlatform)) return;
  sharing(0, purpose, occasion);
  sdk()->VJSendMediaToSession(1, getMeidaTag(purpose, occasion), java::Bytes(eng::encodePicture(picture, ".jpg")));
}

// Unlike the messenger shares, which do nothing without the app, this one shows an alert that can
// lead to overGuide.
void VJPlatformService::shareFacebook(const eng::Pixels& picture, int purpose, int occasion) {
  if (!isPlatformInstalled(FacebookPlatform)) {
    GAlertView::create("Z-772", {{"T-009"}}, overGuide);
    return;
  }
  sharing(0, purpose, occasion);
  sdk()->VJSendMediaToFacebook(getMeidaTag(purpose, occasion), java::Bytes(eng::encodePicture(picture, ".jpg")));
}

void VJPlatformService::shareFacebookInvite(const std::string& text) {
  shareKind_ = 1;
  sdk()->VJSendRequestInvitationToFacebook(text, words("A-145"));
}

void VJPlatformService::shareViaServer(java::Text friendId, java::Text text, java::Text picture, uint64_t message) {
  shareKind_ = 1;
  // The picture itself is not sent; it only decides whether the message number counts. With a
  // picture, message 7 goes out as 7; without one, or with message 0, the invitation goes out.
  sdk()->VJSendToGameFriends(friendId, words("A-145"), text, picture && message ? message : invitation);
}

void VJPlatformService::shareLintoFacebook(java::Text name, java::Text description, java::Text link,
                                           java::Text picture) {
  shareKind_ = 0;
  // The game's picture steps in only when the link is missing too. A caller's link without a
  // picture goes out with null for the picture.
  if (!link && !picture) picture = gamePicture;
  sdk()->VJSendLinkToFacebook(name, words("A-145"), description, link ? link : gameAddress, picture);
}

// Purpose 1 picks by occasion, counted from 1: occasion 4 gives "MSG_SHARE_LEVEL_UP_TENS_DIGIT".
// Purposes 2 to 5 ignore the occasion: 3 gives "MSG_SHARE_FRESENT_VIGOR". Everything outside both
// tables, such as purpose 1 with occasion 12, falls back to "MSG_SHARE_BATTLE_SCORE".
std::string VJPlatformService::getMeidaTag(int purpose, int occasion) {
  static constexpr const char* occasions[] = {"EVOLVE_SUCCESS",      "BATTLE_SCORE",       "BALANCE_SPOIL",
                                              "LEVEL_UP_TENS_DIGIT", "PASS_SPECIAL_STAGE", "RAFFLE_SINGLE_CARD",
                                              "RAFFLE_TEN_CARD",     "BATTELE_LINEUP",     "RAFFLE_NINE_EQUIP",
                                              "BOSS_REPORT",         "BOSS_TOP10"};
  static constexpr const char* purposes[] = {"FRIEND_INVITE", "FRESENT_VIGOR", "GET_VIGOR", "EMPLOY"}; // from 2 on
  const char* name = "BATTLE_SCORE";
  if (purpose == 1 && occasion >= 1 && occasion <= int(std::size(occasions))) name = occasions[occasion - 1];
  if (purpose >= 2 && purpose - 2 < int(std::size(purposes))) name = purposes[purpose - 2];
  return std::string("MSG_SHARE_") + name;
}

void VJPlatformService::OnShareNotify(const ShareRet& result) {
  reportShare(result);
  hear(&VJPlatformDelegate::OnShareNotify, result);
}

void VJPlatformService::OnShareCallback(const ShareRet& result) {
  reportShare(result);
  hear(&VJPlatformDelegate::OnShareCallback, result);
}

// Runs before the result is posted to the delegates, so it reads the share fields as they stand
// when the SDK reports. Without a network manager the report is dropped.
void VJPlatformService::reportShare(const ShareRet& result) const {
  auto* net = YNetManager::peekYNetManager();
  if (result.flag == 0 && net)
    net->sendDataToGameConnectServer(151, {shareKind_, 1, communicateType_, communicateSubType_});
}

// The pay service is looked up when the posted work runs, not now, so one that has gone by then is
// simply passed over.
void VJPlatformService::OnPurchaseNotify(const PurchaseRet& result) {
  results_.post([=] {
    if (auto* payments = VJPayService::peekVJPayService()) payments->tell(result);
  });
}
