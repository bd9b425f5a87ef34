/*
 * Shows the pages of tasks and awards, each alone in a window with one tab, and the mailbox with
 * its own tabs. The functions return a screen, so Page sets it between the bars of the main scene.
 */
#include "mail/mailbox.h"
#include "navigation/tab_hub.h"
#include "page.h"
#include "tasks/award_page.h"
#include "tasks/presents.h"
#include "tasks/task_page.h"

using namespace eng;

namespace {

// A window for a page alone.
template <class Content> struct Window : TabHub {
  explicit Window(const char* title) {
    // The content is made without arguments, so its type needs a constructor that takes none.
    addTabs({{.look = "task_button", .words = "message_box_title_give.png", .title = title, .page = [] {
                return make<Content>();
              }}});
  }
};

Page tasks(
    "tasks of the day", [] { return make<Window<RTaskLayer>>("messge_box_menu_title_give.png"); }, 1);
Page awards(
    "tasks awards", [] { return make<Window<TAwardUI>>("messge_box_menu_title_reward.png"); }, 1);
Page rewards(
    "mailbox 1 rewards", [] { return make<KMailBoxLayer>(); }, 1);
Page messages(
    "mailbox 2 messages", [] { return make<KMailBoxLayer>(KMailBoxLayer::Messages); }, 1);

} // namespace
