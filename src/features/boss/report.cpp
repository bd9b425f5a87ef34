/*
 * Shows the first report of a list as one page and keeps the rest behind it. Leaving the page
 * removes it and hands the remaining reports to the static show, which opens the next page, or
 * none once the list is empty. The numbers and the things won come from the helpers that the end
 * of a battle uses too.
 */
#include "boss/report.h"

#include "boss/result.h"
#include "engine/scene/stage.h"
#include "platform/guest_binding.h"
#include "sharing/box.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/over_scene.h"

using namespace eng;

void KWorldBossReportLayer::show(std::vector<Report> reports) {
  if (!reports.empty()) put(stage().running(), make<KWorldBossReportLayer>(std::move(reports)), {.z = over::report.z});
}

// The list must hold at least one report, as its front is read at once; show sees to that.
KWorldBossReportLayer::KWorldBossReportLayer(std::vector<Report> reports)
    : HeldSheet("worldboss.plist"), ModalPage(over::report.priority, 155), reports_(std::move(reports)) {
  const auto& [result, kind] = reports_.front();
  auto face = slice("other/award_alert_view.png");
  face->setSize({face->size().w, D(340)});
  panel_ = put(this, face, {.at = middle()});
  const float x = panel_->size().w / 2;
  put(panel_, picture(kind == TopTen ? "worldboss_title_Top10.png" : "worldboss_title_battleResult.png"),
      {.at = {x, D(305)}});
  put(panel_, boss::numbersOf(*result, 185, 25), {.at = {x, D(262)}});
  auto* caption = put(panel_, slice("bg_title_second.png", DS(167, 23)), {.at = {x, D(150)}});
  put(caption, picture("worldboss_title_getItems.png"), {.at = caption->middle()});
  auto* box = put(panel_, slice("bg_words.png", DS(183, 60)), {.at = {x, D(105)}});
  put(panel_, boss::thingsOf(*result, {DropCard, DropCardCore, DropFragment, DropPrepaid}, 60),
      {.at = box->at(), .z = 1, .scale = .8f});

  auto* share = put(panel_, LMenu::create("bg_alert_1-1.png", "bg_alert_1-2.png"), {.at = {x - D(53), D(56)}});
  share->setSize(DS(90, 39));
  share->setSprite(picture("btn_title_share.png"));
  share->setTarget(this, &KWorldBossReportLayer::shareAction);
  put(panel_, captioned("btn_confirm_normal.png", DS(90, 39), {this, &KWorldBossReportLayer::leave}),
      {.at = {x + D(53), D(56)}});
}

void KWorldBossReportLayer::shareAction() {
  if (VJGuestBinding::mayShare())
    LShareLayer::create(panel_, reports_.front().kind == TopTen ? ShareTopTen : ShareBoss);
}

// From {Own, TopTen} the first call passes {TopTen} on, the second an empty list, which ends the
// chain.
void KWorldBossReportLayer::leave() {
  // The parent's reference may be the last one; without this, reports_ could be gone when the new
  // list is copied from it.
  const Ref<Node> keep(this);
  remove();
  show({reports_.begin() + 1, reports_.end()});
}
