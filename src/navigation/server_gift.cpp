/*
 * Shows a gift to the whole server as a dialog over the running scene and gives out its rewards
 * when the player confirms. show() puts up the dialog and parks the guide, initView() draws it
 * from the winner and rewards read by the constructor, and leave() pays out and lets the guide go
 * on.
 */
#include "navigation/server_gift.h"

#include "data/texts.h"
#include "engine/scene/stage.h"
#include "navigation/guide.h"
#include "network/manager.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/over_scene.h"
#include "ui/reward_icon.h"

using namespace eng;

void PKingRewardAlertView::show(const Fields& gift) {
  // Leaves before park(), since without a dialog nobody would call resume().
  if (!stage().running()) return;
  put(stage().running(), make<PKingRewardAlertView>(gift), {.z = over::dialog.z});
  KPlayerGuideSystem::shareKPlayerGuideSystem()->park();
}

PKingRewardAlertView::PKingRewardAlertView(const Fields& gift)
    : winner_(gift.text(0)), rewards_(YDropNode::read(gift, 2)) {}

bool PKingRewardAlertView::initView() {
  constexpr size_t lines = 3; // there is no room for more
  auto frame = picture("other/award_alert_view.png");
  const float width = frame->size().w, height = D(300), centre = width / 2;
  auto* box = put(this, slice("other/award_alert_view.png", {width, height}, {0, D(113), width, 1}), {.at = middle()});
  const std::string server = YNetManager::shareYNetManager()->getServerData()->getServerName();
  auto line = [&](const std::string& text, float fontSize, float y, Color color) {
    put(box, fitted(text, D(fontSize), {width - D(30), D(16)}), {.at = {centre, D(y)}, .color = color});
  };
  put(box, picture("alert_title.png"), {.at = {centre, height - D(45)}});
  put(box, slice("bg_title_second.png", DS(200, 25)), {.at = {centre, D(180)}});
  line(server, 12, 210, {252, 141, 44});
  line(winner_, 13, 180, {254, 208, 64});
  line(words("A-235"), 12, 152, {249, 179, 36});
  line(words("A-236", server), 11, 132, {223, 166, 102});
  // Rewards beyond the third are not listed here, but leave() gives them all. The lines stand at
  // 115, 100 and 85 units, above the button at 50.
  for (size_t i = 0; i < std::min(rewards_.size(), lines); i++) {
    const auto icon = TDropIcon::createWithInfo(rewards_[i]); // knows what it is called
    // Without an icon the name stays empty and the line still tells the amount.
    line(words("A-237", icon ? icon->getIconName() : "", rewards_[i]->getDropThingCount()), 11, 115 - 15 * float(i),
         {223, 166, 102});
  }
  put(box, captioned("btn_confirm_normal.png", DS(80, 39), {this, &PKingRewardAlertView::leave}),
      {.at = {centre, D(50)}});
  return true;
}

// Each reward is credited first and announced after. The flag is then cleared and the guide
// resumed, as the counterpart of park() in show().
void PKingRewardAlertView::leave() {
  for (auto& reward : rewards_) {
    reward->getAwardLogic();
    LAwardAlertView::shareAwardAlertView()->gainAlert(reward);
  }
  KUserInformationModel::shareKUserInformationModel()->setIsAllServerReward(0);
  KPlayerGuideSystem::shareKPlayerGuideSystem()->resume();
  // Stays last, as the dialog may be gone after it.
  remove();
}
