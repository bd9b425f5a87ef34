/*
 * Puts the screens of activities and welfare on pages. Most pages open a screen by its name, where
 * a number tells apart the pages of one screen; the choice of a wish is made directly. The last
 * two pages sit in a tab hub with a single tab.
 */
#include "activities/prize_show.h"
#include "activities/wish_choice.h"
#include "navigation/screens.h"
#include "navigation/tab_hub.h"
#include "page.h"

using namespace eng;

namespace {

Page daily(
    "activities, card of the day", [] { return screen("WDailyLogRewardLayer"); }, 1);
Page events(
    "activities, events", [] { return screen("JActivityLayer"); }, 1);
Page invitations(
    "activities, invitations", [] { return screen("JActivityLayer", 3); }, 1);
Page login(
    "welfare 1 login rewards", [] { return screen("KWelfareLayer"); }, 1);
Page fountain(
    "welfare 2 fountain", [] { return screen("KWelfareLayer", 1); }, 1);
Page wish(
    "welfare 3 wish", [] { return screen("KWelfareLayer", 3); }, 1);
Page raffle(
    "welfare 4 raffle", [] { return screen("KWelfareLayer", 4); }, 1);
Page choice(
    "welfare 5 choice of a wish", [] { return make<WPrayDesireObjectsLayer>(Call<void()>{}); }, 1);

// Look, words and title are those of the raffle, whatever page it gets. The tab takes a function
// that builds the page, not a finished node.
struct Window : TabHub { // for one page
  explicit Window(Call<Ref<Node>()> page) {
    addTabs({{.look = "task_button",
              .words = "welfare_raffle_words.png",
              .title = "welfare_title_raffle.png",
              .page = page}});
  }
};
Page prize(
    "welfare 6 prize",
    [] {
      return make<Window>([] { return make<JShowAward>(make<YDropNode>(DropEquip, 130014, 1, 1), Call<void()>{}); });
    },
    6);
Page both(
    "welfare 7 invitations and wishes", [] { return make<Window>([] { return screen("WWelfareLayer"); }); }, 1);

} // namespace
