/*
 * Builds the alerts about gifts of vigour and the list row for one gift. The alerts that offer a
 * next step take a callback, which hangs on their second button. The row turns the gift into a
 * PlayerEntry for PlayerRow, then lays a countdown to the end of the gift on top.
 */
#include "tasks/presents.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/countdown.h"

using namespace eng;

// An empty callback leaves nothing to offer, so the player gets a plain alert with no choice.
static void tellOrAsk(const char* message, const char* more, Call<void()> then) {
  if (!then) return void(alert(message));
  GAlertView::create(message, {{"T-009"}, {more, std::move(then)}})
      ->changeButtonSprite(1, "bg_alert_1-1.png", "bg_alert_1-2.png");
}

void KPresentAlertFactory::addCanNotPresentAlert() { alert("A-079"); }
void KPresentAlertFactory::addCanNotGetPresentAlert() { alert("A-080"); }
void KPresentAlertFactory::addPresentVigorSuccessAlert(Call<void()> tellHim) {
  tellOrAsk("A-082", "btn_tell_him_yellow.png", std::move(tellHim));
}
void KPresentAlertFactory::addGetPresentSuccessAlert(Call<void()> giveBack) {
  tellOrAsk("A-081", "btn_get_back_yellow.png", std::move(giveBack));
}

void KPresentAlertFactory::addGetAllPresentAlert(int gain, Call<void()> yes) {
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  // The limit is at least 1 because it divides below. With 30 of 120 and a gain of 200, the text
  // says 30, 25 percent and 90, since no more than the free room counts. The inner max keeps the
  // clamp bounds in order if the gain is negative.
  const int now = vigour->getVigor(), limit = std::max(1, vigour->getVigorMaxLimit());
  const int left = KUserInformationModel::shareKUserInformationModel()->getCanGetVigorCount();
  ask(words("A-084", now, int(int64_t(now) * 100 / limit), std::clamp(limit - now, 0, std::max(0, gain))) + "\n" +
          words("A-085") + " " + std::to_string(left),
      std::move(yes));
}

static PlayerEntry entryOf(const KPresentVigorInfo& present, Call<void()> accept) {
  constexpr int platformFriend = 1;
  PlayerEntry entry{.userId = present.userId,
                    .name = present.userNickName,
                    .hero = present.cardSerialNum,
                    .level = present.userLevel};
  // The giver may be null when he is in neither friend list. For a platform friend the whole entry
  // is replaced, so the level from the gift has to be set again, and text and button must come
  // after this.
  if (present.friendModel && present.friendModel->getFriendshipType() == platformFriend) {
    entry = entryOf(*present.friendModel);
    entry.level = present.userLevel;
  }
  entry.text = words("A-086");
  entry.buttons = {{.caption = "friend_invite_agree.png", .tapped = std::move(accept)}};
  return entry;
}

KPresentCell::KPresentCell(const KPresentVigorInfo& present, Call<void()> accept)
    : PlayerRow(entryOf(present, std::move(accept))) {
  constexpr int minute = 60, hour = 3600, day = 86400, lifetime = 7 * day;
  auto* left = put(this, text("", D(8)), {.at = {size().w - D(12), D(8)}, .anchor = {1, .5f}, .z = 3});
  const auto show = [left](int64_t seconds) {
    left->setVisible(seconds > 0);
    left->setText(
        timeText(seconds, {{day, "A-090", {day}}, {hour, "A-089", {hour}}, {minute, "A-088", {minute}}, {0, "A-087"}}));
  };
  // The first ten characters of the time stamp are read as seconds and moved to the device clock,
  // so that they can be compared with deviceTime. A gift sent two days ago has 432000 of its
  // 604800 seconds left.
  const int64_t sent =
      KUserInformationModel::shareKUserInformationModel()->toDevice(toInt64(present.timeLine.substr(0, 10)));
  put(this, make<Countdown>(Countdown::Shown{left, show}))->set(sent + lifetime - KUserInformationModel::deviceTime());
}
