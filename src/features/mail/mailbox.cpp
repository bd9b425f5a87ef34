/*
 * Registers the mailbox under its screen name, with the number of its first tab as the argument,
 * and gives the hub three tabs to manage. Each tab brings functions for its page and its news
 * count rather than the results.
 */
#include "mail/mailbox.h"

#include "mail/message_page.h"
#include "mail/reward_page.h"
#include "navigation/news.h"
#include "navigation/screens.h"

using namespace eng;

static const screens::Row row("KMailBoxLayer", [](const Value& tab) { return make<KMailBoxLayer>(tab.number()); });

KMailBoxLayer::KMailBoxLayer(int tab) {
  const auto news = [](const char* what) { return Call<int()>([what] { return newsOf("KMailBoxLayer", what); }); };
  // The entries stand in the order of tMailBoxLayerTabType, because showTab gets that number
  // unchanged: 1 has to be the battle messages.
  addTabs({{.look = "message_box_menu_item_reward",
            .words = "mail_box_reward_words.png",
            .title = "mail_box_menu_title_reward.png",
            .page = [] { return make<KMailBoxRewardLayer>(); },
            .news = news("rewards")},
           {.look = "message_box_menu_item_focus",
            .words = "mail_box_message_words.png",
            .title = "mail_box_menu_title_news.png",
            .page = [] { return make<KMailBoxMessageLayer>(); },
            .news = news("battles")},
           {.look = "main_guild_bg",
            .chosenLook = "main_guild_bg_pressed",
            .words = "main_title_guild.png",
            .title = "mail_box_menu_title_news.png",
            .page = [] { return screen("UMailBoxGuildLayer"); },
            .news = news("guild"),
            .opensAt = [] { return screens::filled("UMailBoxGuildLayer") ? 0 : -1; }}});
  showTab(tab);
}
