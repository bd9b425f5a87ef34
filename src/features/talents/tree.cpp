/*
 * Lays out a tree of talents from fixed tables and keeps it up to date. The tables give places and
 * arrows by position in the list; the constructor matches them with the talents of the chosen kind
 * and turns positions into talent numbers. Icons and arrows are built once, and reload()
 * afterwards only refreshes them, after a successful levelup or a "talents" notice.
 */
#include "talents/tree.h"

#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "talents/arrow.h"
#include "talents/icon.h"
#include "ui/buttons.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

namespace {
// Places are parts of the tree's width and height: the middle of a talent, the lower left corner of an arrow.
struct Arrow {
  MTalentArrow::Kind kind;
  // Parent first, then child, both as indices into Tree::talents. A fork or a join lists its left
  // way first, as MTalentArrow expects.
  std::vector<std::pair<int, int>> ways; // places of talents in the list
  Vec at;
  // In degrees; 180 makes a Right arrow point left.
  float turn = 0;
};
// The order of the talents carries the meaning here: moving an entry changes which talent stands
// there and what the arrows connect.
struct Tree {
  const char* title;
  std::vector<Vec> talents; // in the table's order
  std::vector<Arrow> arrows;
};
constexpr auto Down = MTalentArrow::Down, Right = MTalentArrow::Right, Branch = MTalentArrow::Branch,
               Join = MTalentArrow::Join;

// For example, {2, 3} is a Right arrow, since both talents stand at height .639 and the child is
// further right. The fork from 4 leads to 6 at .364 and 7 at .644, the left one first.
const Tree power{"power_title.png",
                 {{.503f, .895f},
                  {.503f, .767f},
                  {.503f, .639f},
                  {.784f, .639f},
                  {.503f, .509f},
                  {.784f, .509f},
                  {.364f, .362f},
                  {.644f, .362f},
                  {.366f, .227f},
                  {.644f, .227f},
                  {.503f, .085f}},
                 {{Down, {{0, 1}}, {.48f, .805f}},
                  {Down, {{1, 2}}, {.48f, .676f}},
                  {Down, {{2, 4}}, {.48f, .549f}},
                  {Right, {{2, 3}}, {.591f, .627f}},
                  {Right, {{4, 5}}, {.591f, .507f}},
                  {Branch, {{4, 6}, {4, 7}}, {.3f, .404f}},
                  {Down, {{6, 8}}, {.297f, .267f}},
                  {Down, {{7, 9}}, {.658f, .267f}},
                  {Join, {{8, 10}, {9, 10}}, {.308f, .122f}}}};

// Talent 6 stands at .159, left of its parent 7 at .43, hence the turned Right arrow between them.
const Tree agility{"aglie_title.png",
                   {{.571f, .928f},
                    {.571f, .792f},
                    {.571f, .656f},
                    {.849f, .656f},
                    {.432f, .509f},
                    {.721f, .509f},
                    {.159f, .366f},
                    {.43f, .366f},
                    {.719f, .366f},
                    {.58f, .21f},
                    {.58f, .071f}},
                   {{Down, {{0, 1}}, {.55f, .834f}},
                    {Down, {{1, 2}}, {.55f, .698f}},
                    {Right, {{2, 3}}, {.657f, .644f}},
                    {Branch, {{2, 4}, {2, 5}}, {.367f, .552f}},
                    {Down, {{4, 7}}, {.368f, .41f}},
                    {Down, {{5, 8}}, {.733f, .41f}},
                    {Right, {{7, 6}}, {.243f, .353f}, 180},
                    {Join, {{7, 9}, {8, 9}}, {.383f, .254f}},
                    {Down, {{9, 10}}, {.558f, .11f}}}};

// Talent 1 forks into two columns, 2, 4, 6 and 3, 5, 7, which join again at 9; 8 is a side branch
// of 7.
const Tree intelligence{"intelligence_title.png",
                        {{.391f, .928f},
                         {.391f, .792f},
                         {.242f, .647f},
                         {.517f, .647f},
                         {.242f, .51f},
                         {.517f, .51f},
                         {.242f, .37f},
                         {.523f, .37f},
                         {.808f, .37f},
                         {.393f, .221f},
                         {.393f, .086f}},
                        {{Down, {{0, 1}}, {.362f, .834f}},
                         {Branch, {{1, 2}, {1, 3}}, {.182f, .688f}},
                         {Down, {{2, 4}}, {.179f, .551f}},
                         {Down, {{3, 5}}, {.539f, .551f}},
                         {Down, {{4, 6}}, {.179f, .413f}},
                         {Down, {{5, 7}}, {.539f, .413f}},
                         {Right, {{7, 8}}, {.617f, .358f}},
                         {Join, {{6, 9}, {7, 9}}, {.194f, .26f}},
                         {Down, {{9, 10}}, {.373f, .123f}}}};
} // namespace

static const Tree& treeOf(WTalentSystem::TALENTKIND kind) {
  // Whatever is neither power nor agility gets the intelligence tree, so a new kind needs a case
  // of its own here.
  return kind == WTalentSystem::PowerTalents ? power : kind == WTalentSystem::AgilityTalents ? agility : intelligence;
}

MTalentTree::MTalentTree(WTalentSystem::TALENTKIND kind) : DetailPage(treeOf(kind).title) {
  const Tree& tree = treeOf(kind);
  // The tree is the only row of a list, and higher than that.
  auto row = LTableViewCell::create(Size{size().w, 1.335f * size().h});
  // Measured on the row and not on the page. On a page 600 high the row is 801 high and the list
  // below shows 510 of it, so the tree scrolls.
  const auto part = [&](Vec at) { return Vec{at.x * row->size().w, at.y * row->size().h}; };
  put(row.get(), picture("other/talent_bg_center.png"), {.at = row->middle()})->setScaleY(D(430));
  put(row.get(), picture("other/talent_bg_top.png"), {.at = part({.5f, .01f}), .anchor = {.5f, 1}, .turn = 180});
  put(row.get(), picture("other/talent_bg_top.png"), {.at = part({.5f, 1}), .anchor = {.5f, 1}});
  const auto talents = WTalentSystem::shareSystem()->getTalentArrayByTalentKind(kind);
  // The table and the layout may differ in length. With 12 talents and 11 places the last talent
  // isn't shown; with 9 talents the last two places stay empty.
  const size_t count = std::min(talents.size(), tree.talents.size());
  for (size_t i = 0; i < count; i++)
    icons_.push_back(put(row.get(), make<MTalentIcon>(talents[i]->getTalentID()), {.at = part(tree.talents[i])}));
  for (auto& arrow : tree.arrows) {
    std::vector<MTalentArrow::Way> ways;
    for (auto [parent, child] : arrow.ways)
      if (size_t(std::max(parent, child)) < count)
        ways.push_back({talents[parent]->getTalentID(), talents[child]->getTalentID()});
    // An arrow that lacks an end is left out as a whole. With 7 talents the fork {4, 6}, {4, 7} of
    // the power tree keeps one way of two and is skipped; if it were made, its second half would
    // read a way that isn't there.
    if (ways.size() < arrow.ways.size()) continue;
    auto shown = make<MTalentArrow>(arrow.kind, ways);
    // The table gives the lower left corner, but an arrow is anchored at its centre, so half its
    // size is added. The centre anchor also lets it turn on the spot.
    arrows_.push_back(put(row.get(), shown, {.at = part(arrow.at) + shown->middle(), .z = 1, .turn = arrow.turn}));
  }
  auto* list = put(this, LTableView::create(.85f * size().h), {.at = {0, .035f * size().h}});
  list->setSelectedCount(0);
  // The function holds the cell and returns the same one each time, which keeps the plain pointers
  // in icons_ and arrows_ valid.
  list->setRows([] { return 1; }, [row](int) { return row; });
  reload();
  WTalentSystem::shareSystem()->registerNotificationList(this);
  notices::on(this, "talents", &MTalentTree::reload);
}

void MTalentTree::TalentUpdate(int result) {
  // A refused levelup has changed nothing that is shown here.
  if (result == 0) reload();
}

void MTalentTree::reload() {
  for (auto* icon : icons_) icon->reload();
  for (auto* arrow : arrows_) arrow->reload();
}
