// The options: the guides and books, the sound, the operator's pages, and the way out of the account.
#include "data/config.h"
#include "engine/core/text.h"
#include "engine/io/http.h"
#include "navigation/screens.h"
#include "navigation/way_menu.h"
#include "network/manager.h"
#include "platform/components.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "ui/alerts.h"

using namespace eng;

static VJPlatformService* platform() { return VJPlatformService::sharedVJPlatformService(); }

// Rows that act where they stand open no screen.
static Call<Ref<Node>()> does(Call<void()> action) {
  return [=]() -> Ref<Node> {
    action();
    return nullptr;
  };
}
static Call<Ref<Node>()> browses(const char* key) {
  return does([=] { OpenBrowser::openUrl(config::text(key)); });
}

// Who writes to customer care is known there by his login. The configured address tells where the token stands in it;
// over a line that others can read it never goes.
static void writeToCustomerCare() {
  const std::string page = config::text("Quillon_gm_Url");
  const auto tokens = platform()->getLoginRet().tokens;
  const bool known = !tokens.empty() && page.starts_with("https://");
  OpenBrowser::openUrl(fmt(page, known ? "?access_token=" + http::escaped(tokens[0].value) : ""));
}

static std::vector<Way> options() {
  const bool app = platform()->isPlatformInstalled(FacebookPlatform);
  const char* fans = app ? "Config_of_fbApp_Url" : "Config_of_FaceBookFans_Url";
  const bool guest = VJGuestBinding::isGuestLogin();
  const struct {
    const char* title;
    Call<Ref<Node>()> open;
    bool there = true;
  } rows[] = {
      {"cell_newbie_guide.png", opens("KGuideMenu")},
      {"cell_sound.png", opens("GSetting")},
      {"cell_capture.png", browses("Config_of_Strategy_Url")},
      {"cell_equipment_illustrated.png", opens("KSynthesizeMenu")},
      {"cell_hero_illustrated.png", opens("WHeroIllustrationsLayer")},
      {"cell_guide_book.png", opens("GStrategy")},
      {"cell_GM_tools.png", does(writeToCustomerCare)},
      {"cell_service.png", opens("GService")},
      {"cell_feedback.png", opens("GFeedback")},
      {"cell_notice.png", opens("LNoticeLayer"),
       OpenBrowser::isWebAddress(YNetManager::shareYNetManager()->getNoticeUrl())},
      {"cell_XK_website.png", browses("Quillon_web_Url")},
      {"FaceBookFans.png", browses(fans), !config::text(fans).empty()},
      {"cell_XKforum.png", browses("Quillon_bbs_Url")},
      {"binding_account_set.png", does([] { VJGuestBinding::shareBinding()->binding(VJGuestBinding::Options); }),
       guest},
      {"cell_binding_info.png", opens("LBindInfoLayer"), guest},
      {"cell_credits.png", does([] { overlayScreen(screen("GCredit")); })},
      {"cell_exit_XK.png", does([] { ask("A-020", [] { platform()->logoutToEntrance(); }); })},
  };
  std::vector<Way> ways;
  for (auto& row : rows)
    if (row.there) ways.push_back({row.title, "", "", row.open});
  return ways;
}

struct LOptionMenu : WayMenu {
  LOptionMenu() : WayMenu("title_option.png", options()) {}
};
static const screens::Row row("LOptionMenu", [] { return make<LOptionMenu>(); });
