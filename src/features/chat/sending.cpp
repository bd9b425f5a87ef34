/*
 * Sends the player's words, public or private, through one request and deals with its answer. say
 * and sayTo only choose channel and receiver; send filters the text, asks the server and, once it
 * agrees, updates the player's balance and horns and enters the message in ChatMessages. Refusals
 * end in an alert or in the offer to visit the shop.
 */
#include "chat/sending.h"

#include "data/config.h"
#include "data/texts.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "platform/components.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/text_check.h"
#include "ui/alerts.h"

using namespace eng;

static auto* user() { return KUserInformationModel::shareKUserInformationModel(); }
static auto* net() { return YNetManager::shareYNetManager(); }

static void offerHorns() {
  constexpr int propsOfShop = 2;
  ask("L-129", [] { pushScreen(screen("LPeckGiftsLayer", propsOfShop)); });
}

bool askForHorn() {
  if (user()->getHornToHaveNumber() > 0) return true;
  offerHorns();
  return false;
}

static void appeal() {
  const std::string page =
      fmt(config::text("Config_of_AppealUrl"), net()->getServerData()->getServerId(), toInt(user()->getMyUserId()));
  if (OpenBrowser::isWebAddress(page)) OpenBrowser::openUrl(page);
  else alert("B-169");
}

// The seconds are told as hours and whole minutes: 5400 become 1 and 30.
static void tellMuted(int warning, int seconds) {
  GAlertView::create(words("L-137", warning, seconds / 3600, seconds % 3600 / 60), {{"T-009"}, {"B-689", appeal}});
}

static void send(ChatChannel channel, const std::string& target, bool horn, const std::string& typed) {
  if (typed.empty()) return;
  const std::string text = CommonFunction::filterString(typed);
  enum { Sent, NoHorn, Muted, Refused = 7 };
  // The filtered text is captured by value, so what is entered later is exactly what was sent,
  // whatever the field holds by then.
  const auto answered = [=](bool failed, const Fields& answer) {
    const int code = answer.result(failed);
    if (code == NoHorn) offerHorns();
    if (code == Muted) tellMuted(answer.num(1), answer.num(2));
    if (code == Refused) alert("B-688");
    // Balance and horns come from the answer and are not counted here, so a refused or incomplete
    // answer leaves them as they were.
    if (code != Sent || !answer.has(3)) return;
    KPrepaidSystem::shareKPrepaidSystem()->setPrepaid(answer.num(1));
    user()->setHornToHaveNumber(answer.num(2));
    // A private message is entered under the name the answer gives, a public one under the
    // player's own.
    const std::string name = channel == PrivateChat ? answer.text(3) : user()->getUserNickName();
    ChatMessages::shareChatMessages()->insertNewMessgae(
        {int(channel), int(horn), user()->getMyUserId(), name, -1, text});
  };
  net()->askQuietly(110, {int(channel), target, int(horn), text}, {ChatMessages::shareChatMessages(), answered});
}

void say(const std::string& text, bool horn) { send(PublicChat, "-1", horn, text); }

// The partner joins the recent ones at once, without waiting for the answer.
void sayTo(const KRecentChatPlayerInfo& partner, const std::string& text) {
  send(PrivateChat, partner.userId, false, text);
  ChatMessages::shareChatMessages()->insertNewRecenter(partner);
}
