/*
 * Builds a window of five tabs and registers it as a screen that is opened by name with the number
 * of a tab. Each tab passes through tabOf, which turns the name of a page into a way to make it
 * and a test whether it may open. News counts are fetched by callbacks under the name of this
 * window, so a tab reads the current number whenever it asks.
 */
#include "activities/hub.h"

#include "data/config.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "tasks/award_page.h"
#include "tasks/task_page.h"

using namespace eng;

static const screens::Row row("JActivityLayer", [](const Value& tab) { return make<JActivityLayer>(tab.number()); });

// A tab whose page is still to come stays closed.
static HubTab tabOf(const char* page, HubTab tab) {
  // Keeps the pointer and not the text, so page must outlive the tab; the literals passed below
  // do.
  tab.page = [page] { return screen(page); };
  const auto own = tab.opensAt;
  // Below 0 means closed. A filled page goes by the tab's own rule, or gets 0 if it has none. That
  // rule is copied to own first, because this lambda replaces the member it came from.
  tab.opensAt = [page, own] { return !screens::filled(page) ? -1 : own ? own() : 0; };
  return tab;
}

JActivityLayer::JActivityLayer(int tab) {
  const auto news = [](const char* what) { return Call<int()>([what] { return newsOf("JActivityLayer", what); }); };
  // A switch of 0 closes the invitations with -1; other numbers give 0.
  const auto invites = [] { return config::num("Invite_Task_Switch", {}, 1) ? 0 : -1; };
  addTabs({tabOf("JTimeActivity", {.look = "activity_button",
                                   .words = "message_box_title_focus.png",
                                   .title = "messge_box_menu_title_focus.png",
                                   .news = news("activities")}),
           tabOf("RTaskLayer", {.look = "task_button",
                                .words = "message_box_title_give.png",
                                .title = "messge_box_menu_title_give.png",
                                .news = news("tasks")}),
           tabOf("TAwardUI", {.look = "mature_button",
                              .words = "message_box_title_reward.png",
                              .title = "messge_box_menu_title_reward.png",
                              .news = news("awards")}),
           tabOf("WInvitationLayer", {.look = "welfare_invite_friend_icon_unsel",
                                      .chosenLook = "welfare_invite_friend_icon_sel",
                                      .words = "welfare_invite_friend_words.png",
                                      .title = "message_box_menu_item_welfare.png",
                                      .opensAt = invites}),
           tabOf("ZMessageInfoLayer", {.look = "notice_button",
                                       .words = "message_box_title_task.png",
                                       .title = "messge_box_menu_title_task.png"})});
  renewsPage_ = true;
  // Comes last, as it needs the tabs added above.
  showTab(tab);
}
