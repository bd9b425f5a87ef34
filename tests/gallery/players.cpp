/*
 * Shows rows of players and a guild, a ranking list and a hub of tabs. The first two pages take
 * their entries from fighter and their background from frame, then change just the fields that
 * make one row differ from another. Every page calls keepSheets before it makes a widget.
 */
#include "engine/scene/stage.h"
#include "navigation/framed_screen.h"
#include "navigation/ranking.h"
#include "navigation/tab_hub.h"
#include "page.h"
#include "player/user.h"

using namespace eng;

namespace {

PlayerEntry fighter(int place) {
  // The place is also the user id, and picks the hero by its remainder: 57 % 7 is 1, so place 57
  // has the same hero as place 1. The divisor must match the length of the array, and a negative
  // place would index before its start.
  constexpr int heroes[] = {1031221, 1031222, 1031223, 1028124, 1028125, 1041236, 1002114};
  return {.userId = std::to_string(place), .name = "Alba", .place = place, .hero = heroes[place % 7], .level = 30};
}

Node* frame(Scene* scene) {
  auto* ground = put(scene, slice("other/card_upgrade_evolve_background_box.png"), {.at = scene->middle()});
  ground->setSize({ground->size().w, D(440)});
  // Callers get the inset frame, not the ground around it, so their positions count from the inset
  // frame's own corner.
  return put(ground, insetFrame(DS(284, 420)), {.at = ground->middle(), .anchor = {.5f, .5f}});
}

Page rows("players 1 rows", [](Scene* scene) {
  keepSheets();
  auto* ground = frame(scene);
  const RowButton add{.caption = "friend_invite_add.png"}, accept{.caption = "friend_invite_agree.png"},
      decline{.caption = "friend_invite_cancel.png"}, fight{.picture = "pvp_battle_pk.png"},
      cheer{.picture = "guild_my_cheer_normal.png", .caption = "guild_my_cheer_normal_text.png"};
  auto scored = fighter(0), friendly = fighter(0), asking = fighter(0), ladder = fighter(1234), member = fighter(0);
  scored.score = 1234567;
  scored.device = 1;
  friendly.photo = "";
  friendly.device = 0;
  friendly.score = 98765;
  friendly.name = "Alexandrina the Magnificent";
  asking.buttons = {accept, decline};
  asking.text = "Would like to be your friend";
  ladder.lines = {{"pvp_zdll.png", "12000"}, {"pvp_paimin.png", "1234"}, {"pvp_tili.png", "30"}};
  ladder.buttons = {fight};
  member.buttons = {cheer};
  member.lines = {{"pvp_zdll.png", "12000"}};
  float y = 418;
  // Rows are placed by their lower left corner. The first stands at 418 - 71 = 347 and each next
  // one 69 lower, so the sixth, the guild, stands at 2 and a seventh would fall below the frame.
  auto add1 = [&](Ref<LTableViewCell> row) {
    put(ground, row, {.at = DP(1, y - 71), .anchor = {0, 0}});
    y -= 69;
  };
  // The sheet has a name so that it lives to the end of this function; a temporary would be gone
  // before the first row is made.
  const Sheet sheet("pvp_war.plist");
  for (auto& player : {scored, friendly, asking, ladder, member}) add1(make<PlayerRow>(player));
  add1(make<GuildRow>(GuildEntry{.id = 1021,
                                 .signet = 500104,
                                 .name = "Lions of the North",
                                 .level = 12,
                                 .members = 29,
                                 .room = 30,
                                 .text = "We fight every evening, and help each other by day.",
                                 .buttons = {{.caption = "guild_search_apply.png"}}}));
});

Page ranking("players 2 ranking", [](Scene* scene) {
  keepSheets();
  // This is the id that fighter(57) gets, so the last entry of the list is the user's own.
  KUserInformationModel::shareKUserInformationModel()->setUserId("57");
  auto* list = put(frame(scene), make<Ranking>(D(418)), {.at = DP(1, 1)});
  std::vector<PlayerEntry> entries;
  for (int place : {1, 2, 3, 4, 57}) entries.push_back(fighter(place));
  // Whole division gives falling scores: 100000, 50000, 33333, 25000 and, for place 57, 1754. A
  // place of 0 would divide by zero.
  for (auto& entry : entries) entry.score = 100000 / entry.place;
  list->show(entries);
});

class Hub : public TabHub {
public:
  Hub() {
    // The three tabs differ in what they leave out: the first has a page and news, the second news
    // alone, the third neither, but a look of its own for when it is chosen.
    addTabs({{.look = "message_box_menu_item_reward",
              .words = "mail_box_reward_words.png",
              .title = "mail_box_menu_title_reward.png",
              .page = [] { return insetFrame(getRoom()); },
              .news = [] { return 3; }},
             {.look = "message_box_menu_item_focus",
              .words = "mail_box_message_words.png",
              .title = "mail_box_menu_title_news.png",
              .news = [] { return 120; }},
             {.look = "main_guild_bg",
              .chosenLook = "main_guild_bg_pressed",
              .words = "mail_box_message_words.png",
              .title = "mail_box_menu_title_news.png"}});
  }
};
Page hub("players 3 hub", [](Scene* scene) {
  keepSheets();
  put(scene, make<Hub>());
});

} // namespace
