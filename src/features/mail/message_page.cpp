/*
 * Runs a list of messages in two modes: browsing, and choosing some to delete. The base class owns
 * the list, the two buttons and the marks, while a subclass supplies the ids, the rows and the
 * deletion. Marks are kept by message id, so they survive a change of order. The battle page takes
 * its ids and rows straight from BattleMessages and refreshes when notified.
 */
#include "mail/message_page.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/table_view.h"

using namespace eng;

MessagePage::MessagePage(const char* emptyNote) : list_(addList(40)) {
  list_->setRows({this, [this] { return int(ids().size()); }},
                 {this, [this](int index) {
                    using Row = MessageRow;
                    const bool chosen = chosen_.has(ids()[size_t(index)]);
                    return rowOf(index, !choosing_ ? Row::Browsing : chosen ? Row::Chosen : Row::Unchosen);
                  }});
  list_->setTapped({this, &MessagePage::tap});
  list_->setEmptyNote(emptyNote);
  count_ = put(this, text("", D(12)), {.at = DP(4, 19), .anchor = {0, .5f}});
  const auto button = [this](float x) {
    return put(this, LMenu::create("button_bg.png", "button_bg_pressed.png"), {.at = DP(x, 19)});
  };
  first_ = button(150);
  second_ = button(236);
  for (auto* each : {first_, second_}) each->setSize(DS(80, 36));
  // Both buttons look at choosing_ when tapped, so one pair serves both modes.
  first_->setTarget(this, [this] { choosing_ ? deleteChosen() : deleteAll(); });
  second_->setTarget(this, [this] { setLayerState(!choosing_); });
}

void MessagePage::setLayerState(bool choosing) {
  choosing_ = choosing;
  // Marks never carry over from one round of choosing to the next.
  chosen_.clear();
  first_->setSprite(picture(choosing ? "btn_confirm_normal.png" : "btn_allDelete_normal.png"));
  second_->setSprite(picture(choosing ? "btn_cancel_normal.png" : "btn_delete_normal.png"));
  refresh();
  list_->readData(true);
}

void MessagePage::refresh() {
  const auto present = ids();
  // Messages may have gone meanwhile; their marks would otherwise still count towards the limit
  // and be sent for deletion.
  chosen_.keepOnly(present);
  count_->setText(words("Z-790", int(present.size())));
  list_->readData(false);
}

void MessagePage::tap(LTableViewCell* row, int index) {
  constexpr size_t most = 50;
  auto* message = as<MessageRow>(row);
  if (!choosing_ || !message) return tapped(row, index);
  const std::string id = ids()[size_t(index)];
  // With 50 chosen, a tap on a 51st does nothing, but one on a chosen row still frees a place.
  if (chosen_.ids().size() == most && !chosen_.has(id)) return;
  chosen_.toggle(id);
  message->choose(chosen_.has(id));
}

void MessagePage::deleteAll() {
  if (ids().empty()) return void(alert("B-271"));
  ask("B-270", {this, [this] { // also those that have come meanwhile
                  if (const char* reason = keepsAll()) alert(reason);
                  else remove(ids());
                }});
}

void MessagePage::deleteChosen() {
  if (chosen_.ids().empty()) return void(alert("B-310"));
  remove(chosen_.ids());
}

// About battles.

static const auto& messages() { return BattleMessages::shareBattleMessages()->getVideoMessageInfoModelArr(); }

KMailBoxMessageLayer::KMailBoxMessageLayer() : MessagePage("B-962") {
  // The base constructor can't do this, since refresh calls ids(), which is pure virtual until
  // this class is being constructed.
  setLayerState(false);
  BattleMessages::shareBattleMessages()->registerNotificationList(this);
  BattleMessages::shareBattleMessages()->protocol_364_videoList();
}

std::vector<std::string> KMailBoxMessageLayer::ids() const {
  std::vector<std::string> ids;
  for (auto& message : messages()) ids.push_back(message.messageId);
  return ids;
}

Ref<LTableViewCell> KMailBoxMessageLayer::rowOf(int index, MessageRow::State state) {
  return make<KMailBoxMessageCell>(messages()[size_t(index)], state);
}

void KMailBoxMessageLayer::remove(const std::vector<std::string>& ids) {
  // The marks go only on code 0; after a failure the player's choice stands and can be sent again.
  BattleMessages::shareBattleMessages()->protocol_363_deleteVideo(ids, {this, [this](int code) {
                                                                          if (code == 0) chosen_.clear();
                                                                        }});
}
