// A player founds a guild.
#include "data/config.h"
#include "data/texts.h"
#include "engine/text/edit_box.h"
#include "guild/guild.h"
#include "navigation/screens.h"
#include "navigation/writing_screen.h"
#include "player/prepaid.h"
#include "support/layout.h"
#include "support/text.h"
#include "support/text_check.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/price.h"

using namespace eng;

namespace {

// The constructor builds the whole form, and callback_menuCreate sends it. As a listener of the
// prepaid system, the form recolours its price whenever prepaidNotification is called.
class UGuildCreateLayer : public WritingScreen, public KPrepaidSystemNotification {
public:
  UGuildCreateLayer() : WritingScreen("title_text_guild_create.png") {
    const auto caption = [this](const char* name, float y) { put(body, picture(name), {.at = DP(84, y)}); };
    caption("lab_text_guild_signet.png", 280);
    put(body, picture("skill_icon/skill_500104.png"), {.at = DP(200, 280)});
    caption("lab_text_guild_name.png", 236);
    name_ = put(body, make<EditBox>(DS(140, 24), slice("bg_words.png"), D(12)), {.at = DP(200, 236)});
    name_->field().setPlaceholder(words("B-255"));
    name_->field().limit = 12;
    name_->field().bytes = 255;
    // When founding costs nothing, neither caption nor slot is made and cost_ stays null, which
    // prepaidNotification has to check.
    if (price() > 0) {
      caption("text_guild_create_money.png", 204);
      cost_ = put(body, make<NumberSlot>("mozuan.png", 68, "", "parameter_black_min.png"), {.at = DP(200, 204)});
    }
    put(body, picture("text_guild_desc.png"), {.at = DP(160, 174)});
    auto* box = put(body, slice("bg_words.png", DS(230, 84)), {.at = DP(160, 118)});
    description_ = put(box, make<NCursorTextField>(words("B-254"), D(15), DS(214, 70), "Arial"), {.at = box->middle()});
    description_->setMaxBytes(40);
    liftFor(description_, size().h / 2.8f);
    put(body, captioned("btn_text_guild_create.png", DS(90, 40), {this, &UGuildCreateLayer::callback_menuCreate}),
        {.at = DP(160, 48)});
    KPrepaidSystem::shareKPrepaidSystem()->registerNotificationList(this);
    // The slot was made with an empty text, so this first call writes the price into it.
    prepaidNotification();
  }

private:
  static int price() { return config::num("Config_of_Guild_Cost"); }
  void prepaidNotification() override {
    // A balance equal to the price is enough: with 100 diamonds and a price of 100 the number
    // stays white, with 99 it turns red.
    const bool enough = KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() >= price();
    if (cost_) cost_->setText(fmt("%d", price()), enough ? white : Color{255, 0, 0});
  }

  // The checks run from the balance to the name and then the description, and the first that fails
  // ends the attempt. A true result of validateNickName means that the text is turned down.
  void callback_menuCreate() {
    if (auto* field = TextField::current()) field->close();
    if (!diamondsSuffice(price(), "Create_Guild")) return;
    // Blanks at both ends are cut before the test for emptiness, so a name of blanks counts as
    // none. The trimmed name is also the one that is sent.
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
