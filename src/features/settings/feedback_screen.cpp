// What the player has to say to the operator: a title and a message.
#include "engine/core/text.h"
#include "engine/io/http.h"
#include "navigation/screens.h"
#include "navigation/writing_screen.h"
#include "network/server_address.h"
#include "player/user.h"
#include "support/device.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

// Collects a title and a message, both required, and posts them with the player's id and device
// address as a form. While a post is under way the send button is off; sent() turns it on again
// and empties the fields only on success. Leaving the title moves the player on to the message.
class GFeedback : public WritingScreen {
public:
  GFeedback() : WritingScreen("feedback_ui/feedback_title.png") {
    auto* panel = put(ground, picture("feedback_ui/base_img.png"), {.at = ground->middle() + DP(0, 10)});
    const auto field = [&](const char* hint, float height, float top, int limit) {
      auto* field = put(panel, make<NCursorTextField>(told(hint), D(15), DS(236, height), "Arial"),
                        {.at = DP(12, top), .anchor = {0, 1}});
      field->setColor({70, 48, 30}); // ink on parchment
      // The limit counts bytes, not characters: with three-byte UTF-8 characters, the title's 20
      // hold 6.
      field->setMaxBytes(limit);
      field->setNCursorTextFieldDelegate(this);
      return field;
    };
    title_ = field("Z-521", 22, 186, 20);
    content_ = field("Z-522", 98, 109, 150);
    liftFor(content_, D(75));
    send_ = put(ground, LButton::create("feedback_ui/send_feedback.png"), {.at = {ground->size().w / 2, D(50)}});
    send_->setTarget(this, &GFeedback::sendPost);
  }

  // The message follows the title, unless the player has left it for the button.
  void onGTextFieldDetachWithIME(NCursorTextField* field) override {
    WritingScreen::onGTextFieldDetachWithIME(field);
    // The short delay lets the next thing happen first. By then another field may be open, the
    // button pressed or an alert shown, and opening the message field would get in its way.
    if (field == title_)
      after(.1f,
            {this, [this] {
               if (!TextField::current() && content_->text().empty() && !send_->getTouchClick() && !GAlertView::open())
                 content_->open();
             }});
  }

private:
  void sendPost() {
    if (title_->text().empty()) return void(alert("B-049"));
    if (content_->text().empty()) return void(alert("B-050"));
    std::string form;
    // Each value is escaped because & and = would otherwise split the form; the first pair goes
    // without a leading &.
    for (auto& [name, value] : {std::pair{"uid", KUserInformationModel::shareKUserInformationModel()->getMyUserId()},
                                {"title", title_->text()},
                                {"content", content_->text()},
                                {"mac", MacAddressUdid::macAddress()}})
      form += (form.empty() ? "" : "&") + std::string(name) + "=" + http::escaped(value);
    send_->setTouchEnabled(false);
    http::post(fmt("http://%s:%d/feedback/eat", ServerConfig::getServerIp(), ServerConfig::feedbackPort), form,
               {this, &GFeedback::sent}, "feedback");
  }
  void sent(const http::Reply& reply) {
    send_->setTouchEnabled(true);
    // The text stays in the fields, so that the player can try again.
    if (!reply.ok) return void(alert("B-051"));
    title_->setText("");
    content_->setText("");
    alert("A-127");
  }

  NCursorTextField *title_, *content_;
  LButton* send_;
};
static const screens::Row row("GFeedback", [] { return make<GFeedback>(); });
