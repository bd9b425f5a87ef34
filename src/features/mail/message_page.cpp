#include "mail/message_page.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "mail/message_row.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/table_view.h"

using namespace eng;

static const auto& messages() { return BattleMessages::shareBattleMessages()->getVideoMessageInfoModelArr(); }

KMailBoxMessageLayer::KMailBoxMessageLayer() : list_(addList(40)) {
  list_->setRows([] { return int(messages().size()); }, {this, &KMailBoxMessageLayer::rowOf});
  list_->setTapped({this, &KMailBoxMessageLayer::tapped});
  list_->setEmptyNote("B-962");
  count_ = put(this, text("", D(12)), {.at = DP(4, 19), .anchor = {0, .5f}});
  const auto button = [this](float x) {
    return put(this, LMenu::create("button_bg.png", "button_bg_pressed.png"), {.at = DP(x, 19)});
  };
  first_ = button(150);
  second_ = button(236);
  for (auto* each : {first_, second_}) each->setSize(DS(80, 36));
  first_->setTarget(this, [this] { choosing_ ? deleteChosen() : deleteAll(); });
  second_->setTarget(this, [this] { setLayerState(!choosing_); });
  setLayerState(false);
  BattleMessages::shareBattleMessages()->registerNotificationList(this);
  BattleMessages::shareBattleMessages()->protocol_364_videoList();
}

void KMailBoxMessageLayer::setLayerState(bool choosing) {
  choosing_ = choosing;
  chosen_.clear();
  first_->setSprite(picture(choosing ? "btn_confirm_normal.png" : "btn_allDelete_normal.png"));
  second_->setSprite(picture(choosing ? "btn_cancel_normal.png" : "btn_delete_normal.png"));
  requestVideoListNotification();
  list_->readData(true);
}

void KMailBoxMessageLayer::requestVideoListNotification() {
  std::vector<std::string> ids;
  for (auto& message : messages()) ids.push_back(message.messageId);
  chosen_.keepOnly(ids);
  count_->setText(words("Z-790", int(ids.size())));
  list_->readData(false);
}

Ref<LTableViewCell> KMailBoxMessageLayer::rowOf(int index) {
  using Row = KMailBoxMessageCell;
  const auto& message = messages()[size_t(index)];
  return make<Row>(message, !choosing_ ? Row::Browsing : chosen_.has(message.messageId) ? Row::Chosen : Row::Unchosen);
}

void KMailBoxMessageLayer::tapped(LTableViewCell* row, int index) {
  constexpr size_t most = 50;
  const auto& id = messages()[size_t(index)].messageId;
  if (!choosing_ || (chosen_.ids().size() == most && !chosen_.has(id))) return;
  chosen_.toggle(id);
  as<KMailBoxMessageCell>(row)->choose(chosen_.has(id));
}

void KMailBoxMessageLayer::deleteAll() {
  if (messages().empty()) return void(alert("B-271"));
  ask("B-270", {this, [this] {
                  std::vector<std::string> all; // also those that have come meanwhile
                  for (auto& message : messages()) all.push_back(message.messageId);
                  remove(all);
                }});
}

void KMailBoxMessageLayer::deleteChosen() {
  if (chosen_.ids().empty()) return void(alert("B-310"));
  remove(chosen_.ids());
}

void KMailBoxMessageLayer::remove(const std::vector<std::string>& ids) {
  BattleMessages::shareBattleMessages()->protocol_363_deleteVideo(ids, {this, [this](int code) {
                                                                          if (code == 0) chosen_.clear();
                                                                        }});
}
