// What the player gets for being there: login rewards, vigour, wishes and the raffle.
#include "activities/raffle.h"
#include "activities/wishes.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "navigation/tab_hub.h"
#include "tasks/award_page.h"

using namespace eng;

namespace {

class KWelfareLayer : public TabHub {
public:
  explicit KWelfareLayer(int tab) {
    // The returned function keeps only the pointer to the name, which stays good because each
    // caller here passes a string literal. The names are keys: "wishes" must match what
    // WPrayDesireConnectServer passes to setNews for "KWelfareLayer", or the tab would show no
    // news of it.
    const auto news = [](const char* what) { return Call<int()>([what] { return newsOf("KWelfareLayer", what); }); };
    // Pages are given as functions, so none is built until its function is called. Where opensAt
    // is set, a number below 0 means closed: the presents give 0 or -1, depending on whether their
    // screen is filled, while the wishes give the level that the player needs.
    addTabs({{.look = "message_box_menu_item_reward",
              .words = "welfare_login_reward_words.png",
              .title = "welfare_title_login.png",
              .page = [] { return make<TAwardUI>(ViewLoginRewards); },
              .news = news("login rewards")},
             {.look = "menu_vigor_fountain",
              .words = "welfare_vigor_fountain_words.png",
              .title = "welfare_title_vigor.png",
              .page = [] { return screen("KVigorFountainLayer"); },
              .news = news("fountain")},
             {.look = "message_box_menu_item_give",
              .words = "welfare_friend_present_words.png",
              .title = "welfare_title_present.png",
              .page = [] { return screen("TPresertUI"); },
              .news = news("presents"),
              .opensAt = [] { return screens::filled("TPresertUI") ? 0 : -1; }},
             {.look = "welfare_pray_desire_icon_unsel",
              .chosenLook = "welfare_pray_desire_icon_sel",
              .words = "welfare_pray_desire_words.png",
              .title = "welfare_title_praydesire.png",
              .page = [] { return screen("WPrayDesireLayer"); },
              .news = news("wishes"),
              .opensAt = WPrayDesireConnectServer::opensAt},
             {.look = "welfare_raffle_icon_unsel",
              .chosenLook = "welfare_raffle_icon_sel",
              .words = "welfare_raffle_words.png",
              .title = "welfare_title_raffle.png",
              .page = [] { return screen("JCarnival"); },
              .news = news("raffle"),
              .opensAt = JCarnivalSystem::opensAt}});
    // Has to follow addTabs, for before it there is no tab to show.
    showTab(tab);
  }
};
// Registers the screen by name while the program starts. Whoever opens it passes the number of the
// tab to begin with.
const screens::Row row("KWelfareLayer", [](const Value& tab) { return make<KWelfareLayer>(tab.number()); });

} // namespace
