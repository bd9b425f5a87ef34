/*
 * Lets the player type an IP address and a port, and stores them through ServerConfig. The layer
 * owns both fields, and when one closes, refuseClose() checks the two texts and turns the save
 * button on or off, so saving waits for a valid pair. The game ends only if setServerInfo()
 * reports success.
 */
#include "login/server_info_layer.h"

#include "engine/core/text.h"
#include "engine/scene/stage.h"
#include "network/server_address.h"
#include "support/layout.h"
#include "support/text_check.h"
#include "ui/alerts.h"

using namespace eng;

static bool isAddress(const std::string& text) {
  static const std::string number = R"((0|1[0-9]?[0-9]?|2[0-4]?[0-9]?|25[0-5]|[3-9][0-9]?))";
  return CommonFunction::match(
      text, R"(\b(1[0-9]?[0-9]?|2[0-4]?[0-9]?|25[0-4]|[3-9][0-9]?)\.()" + number + R"(\.){2})" + number + R"(\b)",
      true);
}
static bool isPort(const std::string& text) { return toInt(text) >= 1 && toInt(text) <= 65535; }

ServerInfoLayer::ServerInfoLayer() {
  takeTouches({.priority = -127, .swallow = true});
  auto* box = put(this, slice("alertView_box.png", DS(236, 129)), {.at = {size().w / 2, size().h / 2 + D(120)}});
  auto field = [&](const char* name, const char* placeholder, float y) {
    put(box, text(name, D(13), {.font = "Arial"}), {.at = DP(20, y + 2), .anchor = {0, 0}, .z = 999});
    auto* field =
        put(box, make<TextField>(placeholder, D(15), Style{.font = "Arial", .box = DS(150, 20), .align = Align::Left}),
            {.at = DP(70, y), .anchor = {0, 0}, .z = 999});
    field->setOwner(this);
    return field;
  };
  ip_ = field("IP:", "请输入IP地址", 80);
  port_ = field("PORT:", "请输入端口", 55);
  port_->setText("26000");
  save_ = put(box, captioned("B-551", DS(90, 39), {this, &ServerInfoLayer::changeAction}),
              {.at = DP(70, 20), .anchor = {.5f, 0}});
  save_->setTouchEnabled(false);
  put(box, captioned("T-010", DS(90, 39), {this, &ServerInfoLayer::cancleAction}),
      {.at = DP(166, 20), .anchor = {.5f, 0}});
}

void ServerInfoLayer::ccTouchEnded(const Touch& touch) {
  for (auto* field : {ip_, port_})
    if (field->hit(touch.at)) field->open();
    else field->close();
}

// Only the closing field gets an alert, but the button depends on both: with the port left at
// 26000, a good address alone turns it on. The result is false even for a bad text, so the player
// can leave a field and mend it later.
bool ServerInfoLayer::refuseClose(TextField& field) {
  const bool address = isAddress(ip_->text()), port = isPort(port_->text());
  if (&field == ip_ && !address) alert("IP地址格式错误");
  if (&field == port_ && !port) alert("服务器端口格式错误");
  save_->setTouchEnabled(address && port);
  return false;
}

void ServerInfoLayer::cancleAction() {
  for (auto* field : {ip_, port_}) field->setOwner(nullptr); // nothing is checked any more
  remove();
}

void ServerInfoLayer::changeAction() {
  if (ServerConfig::setServerInfo(ip_->text(), port_->text())) stage().end();
}
