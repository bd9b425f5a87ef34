/*
 * Asks a guest to link a real account and keeps pairs of new and old open ids in a file. binding()
 * shows a question whose first button opens the chooser, of which one exists at a time. The
 * server's answer arrives in protocolCallback250(), where success strikes out the present
 * account's pair before a message leads back to the start. The list is read anew for each use and
 * written back whole after a change, so there is no copy in memory to keep in step.
 */
#include "platform/guest_binding.h"

#include "engine/draw/sheet.h"
#include "engine/draw/sprite.h"
#include "engine/io/notices.h"
#include "engine/scene/stage.h"
#include "network/manager.h"
#include "platform/platform_service.h"
#include "support/layout.h"
#include "support/local_files.h"
#include "support/text.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/over_scene.h"

using namespace eng;

namespace {
constexpr auto couples = "couple_open_ids_key.plist"; // "open id&old open id"

// Gives an empty list when the file yields none, so callers need no check for null.
Ref<List> readCouples() {
  auto list = FSFileManager::readArrayFromFile(couples, WritableFolder, BuiltInKey);
  return list ? list : make<List>();
}

// Its place in the list, -1 when absent.
int findCouple(const List& list, std::string_view openId) {
  for (int i = 0; i < list.count(); i++) {
    auto ids = KCommonFunction::getArrformStringBySymbol(list.text(i), "&");
    // Entries that do not split into exactly two parts are passed over, and the first match wins.
    if (ids.size() == 2 && ids[0] == openId) return i;
  }
  return -1;
}

// Lets the player choose the kind of account.
class ServiceSelect : public Modal {
public:
  ServiceSelect() : Modal(over::service.priority, 155) {
    const Size box = DS(240, 150);
    auto* face = put(this, slice("alertView_box.png", box), {.at = {size().w / 2, size().h / 2 - D(20)}});
    auto button = [&](Ref<LMenu> menu, Vec at, Vec anchor = {.5f, .5f}) {
      menu->setTarget(this, &ServiceSelect::close);
      return put(face, menu, {.at = at, .anchor = anchor});
    };
    auto* corner = button(LMenu::create("guest_close_bg.png"), {box.w - D(4.5f), box.h - D(5.5f)}, {1, 1});
    corner->setSprite(picture("guest_close_btn.png"), {corner->size().w - D(14), corner->size().h - D(14)});
    put(face, picture("guest_title.png"), {.at = {box.w / 2, box.h - D(35)}});
    // With a box 240 wide the columns stand at 65 and 175, each 55 from the middle.
    const float left = box.w / 4 + D(5), right = box.w * 3 / 4 - D(5), middle = box.h / 2 - D(10);
    button(LMenu::create("share/fackbookbt.png"), {left, middle});
    button(LMenu::create("guest_facebook.png"), {left, D(28)});
    button(LMenu::create("share/morvelbt.png"), {right, middle});
    button(LMenu::create("guest_morvel.png"), {right, D(28)});
  }

private:
  void close() { remove(); }
  // Members are built before the constructor's body, so the sheets exist before the first slice()
  // or picture(), and they last as long as the dialog.
  Sheet sheets_[4] = {Sheet("usually_3_default.plist"), Sheet("usually_4_default.plist"), Sheet("words_default.plist"),
                      Sheet("words_default2.plist")};
};
} // namespace

bool VJGuestBinding::init() {
  notices::on(this, "awards over", &VJGuestBinding::awardsOver);
  return true;
}

void VJGuestBinding::awardsOver() {
  // Without the tag, or for a player who is no guest, nothing is asked and the tag stays as it is.
  if (!getLv2Tag() || !isGuestLogin()) return;
  // Cleared before asking, so that each setting of the tag leads to one question only.
  setLv2Tag(false);
  binding(Guide);
}

void VJGuestBinding::binding(int reason) {
  // Options, and any number that is not in the enum, get the last question.
  const char* question = reason == Sharing     ? "X-031"
                         : reason == Forbidden ? "X-032"
                         : reason == Guide     ? "X-038"
                                               : "X-030";
  const bool guide = reason == Guide;
  // Only the first button has a handler; the second leads nowhere further.
  GAlertView::create(
      question,
      {{guide ? "X-039" : "T-009", {this, &VJGuestBinding::createServeceSelect}}, {guide ? "X-040" : "T-010"}},
      overGuide);
}

bool VJGuestBinding::mayShare() {
  // Does not wait for the player: the question is put up and the caller gets its refusal at once.
  if (isGuestLogin()) shareBinding()->binding(Sharing);
  return !isGuestLogin();
}

void VJGuestBinding::createServeceSelect() {
  // The weak reference empties when the dialog dies, so a second one can open then but not sooner.
  // Without a running scene there is nothing to put it on.
  if (select_ || !stage().running()) return;
  select_ = put(stage().running(), make<ServiceSelect>(), {.z = over::service.z});
}

void VJGuestBinding::guestServiceSelectClose() {
  // The strong reference keeps the dialog alive until remove() returns, even if the scene held the
  // last other one.
  if (Ref<Node> select = select_.get()) select->remove();
}

void VJGuestBinding::registerProtocol() {
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{250, &VJGuestBinding::protocolCallback250}});
}
void VJGuestBinding::unRegisterProtocol() {
  // There may be no network manager any more, and then there is nothing to unregister from.
  if (auto* net = YNetManager::peekYNetManager()) net->removeCallBackTargetAndProtocolList(this, {250});
}

void VJGuestBinding::protocolCallback250(bool failed, const Fields& answer) {
  static constexpr const char* messages[] = {"X-036", "X-037", "X-008", "X-009", "X-010"};
  const int result = answer.result();
  // The result is an index into the five messages, so 5 or -1 ends here without an alert. After a
  // failure it is not used at all.
  if (!failed && (result < 0 || result >= int(std::size(messages)))) return;
  // Only 0 means that the accounts are linked; for the other results the pair stays in the file.
  if (!failed && result == 0) cleanCoupleIDs(getOpenID(VJPlatformService::sharedVJPlatformService()->getGUID()));
  GAlertView::create(failed ? "X-035" : messages[result], {{"T-009", {this, &VJGuestBinding::backToStart}}}, overGuide);
}

void VJGuestBinding::backToStart() {
  unRegisterProtocol();
  YNetManager::needUpdate();
}

void VJGuestBinding::setCoupleIDs(const std::string& openId, const std::string& oldOpenId) {
  auto list = readCouples();
  list->add(openId + "&" + oldOpenId);
  FSFileManager::writeArrayToFile(*list, couples, WritableFolder, BuiltInKey);
}

void VJGuestBinding::cleanCoupleIDs(const std::string& openId) {
  auto list = readCouples();
  const int index = findCouple(*list, openId);
  // Without a match the file is not written.
  if (index < 0) return;
  list->removeAt(index);
  FSFileManager::writeArrayToFile(*list, couples, WritableFolder, BuiltInKey);
}

std::optional<std::string> VJGuestBinding::getOldOpenID(const std::string& openId) {
  auto list = readCouples();
  const int index = findCouple(*list, openId);
  if (index < 0) return {};
  // Taking the second part needs no check, because findCouple() accepts only entries with two.
  return KCommonFunction::getArrformStringBySymbol(list->text(index), "&")[1];
}

std::string VJGuestBinding::getOpenID(const std::string& guid) {
  auto parts = KCommonFunction::getArrformStringBySymbol(guid, "&");
  // The id is the second of at least three parts: "a&b&c" gives "b", while "a&b" gives "".
  return parts.size() < 3 ? "" : parts[1];
}

bool VJGuestBinding::hasGuestAccount() {
  return getOldOpenID(getOpenID(VJPlatformService::sharedVJPlatformService()->getGUID())).has_value();
}
