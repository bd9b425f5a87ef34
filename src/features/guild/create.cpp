// A player founds a guild.
#include "data/config.h"
#include "data/texts.h"
#include "engine/text/edit_box.h"
#include "guild/guild.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "support/layout.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/cursor_text_field.h"
#include "ui/number_slot.h"

using namespace eng;

namespace {

class UGuildCreateLayer : public FramedScreen, public NCursorTextFieldDelegate, public KPrepaidSystemNotification {
public:
  UGuildCreateLayer() : FramedScreen("title_text_guild_create.png") {
    const auto caption = [this](const char* name, float y) { put(body, picture(name), {.at = DP(84, y)}); };
    caption("lab_text_guild_signet.png", 280);
    put(body, picture("skill_icon/skill_500104.png"), {.at = DP(200, 280)});
    caption("lab_text_guild_name.png", 236);
    name_ = put(body, make<EditBox>(DS(140, 24), slice("bg_words.png"), D(12)), {.at = DP(200, 236)});
    name_->field().setPlaceholder(words("B-255"));
    name_->field().limit = 12;
    name_->field().bytes = 255;
    if (price() > 0) {
      caption("text_guild_create_money.png", 204);
      cost_ = put(body, make<NumberSlot>("mozuan.png", 68, "", "parameter_black_min.png"), {.at = DP(200, 204)});
    }
    put(body, picture("text_guild_desc.png"), {.at = DP(160, 174)});
    auto* box = put(body, slice("bg_words.png", DS(230, 84)), {.at = DP(160, 118)});
    description_ = put(box, make<NCursorTextField>(words("B-254"), D(15), DS(214, 70), "Arial"), {.at = box->middle()});
    description_->setMaxBytes(40);
    description_->setNCursorTextFieldDelegate(this);
    put(body, captioned("btn_text_guild_create.png", DS(90, 40), {this, &UGuildCreateLayer::callback_menuCreate}),
        {.at = DP(160, 48)});
    KPrepaidSystem::shareKPrepaidSystem()->registerNotificationList(this);
    prepaidNotification();
  }

  void onExit() override {
    if (auto* field = TextField::current()) field->close();
    FramedScreen::onExit();
  }

private:
  static int price() { return config::num("Config_of_Guild_Cost"); }
  static bool canPay() { return KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() >= price(); }
  void prepaidNotification() override {
    if (cost_) cost_->setText(fmt("%d", price()), canPay() ? white : Color{255, 0, 0});
  }

  // The screen makes way for the keyboard, which may go before it has come.
  void onGTextFieldAttachWithIME(NCursorTextField*) override { lift(size().h / 2.8f, .2f); }
  void onGTextFieldDetachWithIME(NCursorTextField*) override { lift(0, .1f); }
  void lift(float y, float seconds) {
    stopActions();
    run(moveTo(seconds, {at().x, y}));
  }

  void callback_menuCreate() {
    if (auto* field = TextField::current()) field->close();
    if (!canPay()) return playerHooks.recharge("Create_Guild");
    const std::string name = CCStringExtend::trimLeftAndRightBlank(name_->text());
    if (name.empty()) return void(alert("B-256"));
    if (CommonFunction::validateNickName(name)) return void(alert("B-257"));
    if (CommonFunction::validateNickName(description_->text())) return void(alert("B-258"));
    ask("B-259", {this, [=, this] { // the search below opens the guild
                    NGuildManager::shareGuildSystem()->request381(name, description_->text());
                  }});
  }

  EditBox* name_;
  NCursorTextField* description_;
  NumberSlot* cost_ = nullptr;
};

const screens::Row row("UGuildCreateLayer", [] { return make<UGuildCreateLayer>(); });

} // namespace
