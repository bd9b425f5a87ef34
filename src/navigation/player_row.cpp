/*
 * Builds the rows of lists from plain entries, one kind for players and one for guilds. Both
 * constructors set their picture first and then hand the row to Filling, which keeps the left and
 * right edges of the space still free. Pieces at the sides move these edges inwards, and the name
 * and the lines below it share what remains, so the sides must be filled before them. A piece that
 * an entry does not tell comes as null or as an empty column and takes no space. Faces, photos and
 * place marks can also be made without a row.
 */
#include "navigation/player_row.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "platform/platform_service.h"
#include "player/listed.h"
#include "support/head_icons.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/champion.h"
#include "ui/effects.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/level_plate.h"
#include "ui/moving_label.h"
#include "ui/number_slot.h"

#include <algorithm>

using namespace eng;

namespace {

constexpr float faceHeight = 54;
constexpr Color cream{255, 226, 178}, goldInk{70, 30, 5}; // on brown rows, and on golden ones

// An empty id is turned away first, so an entry without one does not become golden whatever isMe()
// says to it.
bool isOwn(const std::string& userId) { return !userId.empty() && isMe(userId); }

// Without a picture the caption gets a plate of 60 by 25 units; with one the picture is the button
// and the caption is laid over its foot.
Ref<Node> buttonOf(const RowButton& about) {
  if (about.picture.empty()) {
    auto button = captioned(about.caption, DS(60, 25), about.tapped);
    button->setTouchEnabled(about.enabled);
    return button;
  }
  auto button = LButton::create(about.picture);
  if (!about.caption.empty()) {
    // The ending alone decides: a caption in ".png" is drawn as a picture, anything else goes to
    // fitted() as text, which may stand out 4 units on either side of the button.
    Ref<Node> caption = about.caption.ends_with(".png")
                            ? Ref<Node>(picture(about.caption))
                            : Ref<Node>(fitted(about.caption, D(11), {button->size().w + D(8), D(14)}));
    button->setSprite(Normal, caption, {button->size().w / 2, D(4)});
  }
  // Keeps a copy of the callback, since the entry that about belongs to may be gone when the
  // button is tapped.
  button->setTarget([tapped = about.tapped] { tapped(); });
  // False just for a button that is disabled and has darkens off, as one whose picture is grey
  // already.
  button->setTouchSpecially(about.enabled || about.darkens);
  button->setTouchEnabled(about.enabled);
  return button;
}

// Fills a row from both sides: first what stands at its left and right edges, then what lies between.
class Filling {
public:
  // Takes the free space from the row's size at once, so the row must have its size before a
  // Filling is made.
  Filling(Node* row, Color ink) : row_(row), ink_(ink), left_(D(8)), right_(row->size().w - D(10)) {}

  // Centres the node in a slot of the given width in units, shrinking it if it is wider but not
  // enlarging it. A node 50 units wide in a slot of 40 gets .8 of its scale. The edge moves by the
  // whole slot and 5 units, here from 8 to 53, so what follows lines up from row to row even when
  // the node is narrower.
  void atLeft(Ref<Node> node, float width) {
    if (!node) return;
    const float scale = node->scale() * std::min(1.f, D(width) / std::max(1.f, node->box().w));
    put(row_, node, {.at = {left_ + D(width) / 2, row_->size().h / 2}, .anchor = {.5f, .5f}, .scale = scale});
    left_ += D(width) + D(5);
  }

  void atRight(const std::vector<Ref<Node>>& column) {
    if (column.empty()) return;
    float width = 0, height = 0;
    for (auto& node : column) {
      width = std::max(width, node->size().w);
      height += node->size().h;
    }
    // The gap is 5 units, or less if the column is high; the space is shared by one gap more than
    // there are pieces, to leave some above and below. In a row 56 units high two pieces of 25
    // leave 6, so the gap is 2. A column higher than the row makes it negative, and the pieces
    // overlap instead of running out further.
    const float gap = std::min(D(5), (row_->size().h - height) / float(column.size() + 1));
    // The upper edge of the centred column: in that row 28 + 52 / 2 = 54, which puts the two
    // middles at 41.5 and 14.5.
    float y = row_->size().h / 2 + (height + gap * float(column.size() - 1)) / 2;
    for (auto& node : column) {
      const float half = node->size().h / 2;
      put(row_, node, {.at = {right_ - width / 2, y - half}, .anchor = {.5f, .5f}, .z = 2});
      y -= 2 * half + gap;
    }
    // The widest piece decides, so the next column stands clear of this one.
    right_ -= width + D(5);
  }

  float room() const { return right_ - left_; }

  // A level above 0 keeps 38 units free for its plate, and the name takes the rest up to 120. With
  // 140 units of room that is 102 beside a level and 120 without one. The free edges stay as they
  // are, because below() uses the same width again underneath.
  void name(std::string_view name, int level) {
    const float side = level > 0 ? D(38) : 0, width = std::min(room() - side, D(120));
    auto* plate = put(row_, slice("score_slot.png", {width, D(20)}), {.at = {left_, top()}, .anchor = {0, .5f}});
    put(plate, fittedName(name, D(10), width - D(12)), {.at = plate->middle()});
    if (level > 0) put(row_, levelPlate(level), {.at = {left_ + width + D(4), top()}, .anchor = {0, .5f}});
  }

  // One below the other, under the name.
  void below(const std::optional<int64_t>& score, const std::vector<RowLine>& lines, std::string_view text) {
    std::vector<Ref<Node>> rows;
    if (score) rows.push_back(scoreBar(*score));
    float used = 0;
    for (auto& line : lines) {
      Ref<Node> slot = make<NumberSlot>(line.mark, line.width, line.value, "reward_progress_base.png");
      // Slots share a line while they fit. In a room of 130 units with slots of 60, the second
      // ends at 124 and stays, and the third would end at 188 and opens a new line. The test for 0
      // gives the first slot a line of its own kind, after a score too, even if it is wider than
      // the room.
      if (used == 0 || used + slot->size().w > room()) {
        rows.push_back(make<Node>());
        used = 0;
      }
      put(rows.back().get(), slot, {.at = {used, 0}, .anchor = {0, 0}});
      used += slot->size().w + D(4);
      // Heights are added up and lines placed by their size below, so the size must follow each
      // slot that is added.
      rows.back()->setSize({used, slot->size().h});
    }
    if (!text.empty()) {
      // Text that stands alone gets a box 30 units high; under a score or slots it has to do with
      // 13.
      const bool alone = rows.empty();
      const Size box{room(), D(alone ? 30 : 13)};
      rows.push_back(fitted(text, D(9), box, {.box = alone ? box : Size{}, .align = Align::Left, .color = ink_}));
    }
    float height = 0;
    for (auto& row : rows) height += row->size().h;
    // The plate of the name is 20 units high around top(), so its lower edge is 10 below that, and
    // 5 units stay free at the foot of the row. In a row of 70 units this leaves 38; two lines of
    // 13 then get gaps of 4. Too many lines make the gap negative and move closer than their
    // heights.
    const float space = top() - D(10) - D(5), gap = (space - height) / float(rows.size() + 1);
    float y = top() - D(10) - gap;
    for (auto& row : rows) {
      put(row_, row, {.at = {left_, y - row->size().h / 2}, .anchor = {0, .5f}});
      y -= row->size().h + gap;
    }
  }

private:
  float top() const { return row_->size().h - D(17); } // the middle of the name

  Ref<Node> scoreBar(int64_t score) const {
    auto bar = slice("recharge_pay_price_bar.png", {room(), D(21)});
    auto figures = digits(fmt("%lld", (long long)(score)), "other/score_figure.png", DS(15, 19));
    // Leaves 7 units at either side: figures 120 units wide in a room of 100 are scaled by 86 /
    // 120, about .72. Short scores stop at .84.
    const float scale = std::min(.84f, (room() - D(14)) / figures->size().w);
    put(bar.get(), figures, {.at = bar->middle(), .anchor = {.5f, .5f}, .scale = scale});
    return bar;
  }

  Node* row_;
  Color ink_;
  float left_, right_; // of what is still free
};

std::vector<Ref<Node>> columnOf(const std::vector<RowButton>& buttons) {
  std::vector<Ref<Node>> column;
  for (auto& button : buttons) column.push_back(buttonOf(button));
  return column;
}

// The mark keeps its size however long the number is: figures 60 units wide shrink to .8 to fit
// into 48, and narrower ones stop at .85.
Ref<Node> killsMark(int kills) {
  auto mark = make<Node>();
  mark->setSize(DS(48, 52));
  auto* caption =
      put(mark.get(), fitted(words("Z-785"), D(12), DS(48, 14), {.color = {255, 120, 90}}), {.at = DP(24, 44)});
  outline(caption, D(1));
  auto figures = digits(fmt("%d", kills), "other/pvp_inte_killcount_number.png", DS(20, 27));
  const float scale = std::min(.85f, mark->size().w / figures->size().w);
  put(mark.get(), figures, {.at = DP(24, 20), .anchor = {.5f, .5f}, .scale = scale});
  return mark;
}

Ref<Node> slainMark(int boss) {
  const Sheet sheet("worldboss.plist"); // the sprite keeps its picture
  auto head = LHearCard::createHead(boss);
  // Without a head there is nothing to put the title on; the null goes on to atLeft(), which then
  // leaves no slot.
  if (head) put(head.get(), picture("worldboss_title_yellowKiller.png"), {.at = {head->size().w / 2, D(5)}, .z = 1000});
  return head;
}

// Shows the photo once it has come.
class Photo : public Sprite {
public:
  Photo(const std::string& address, const std::string& userId) {
    setPicture("other/friend_default_profile.jpg");
    if (!address.empty()) LHttpDownload::create(address, userId, {this, &Photo::show});
  }

private:
  void show(const std::string& path) {
    auto photo = findPicture(path);
    // Must come before the scale below, which divides by the width of the new picture.
    if (!photo || photo->full.w <= 0) return; // the stand-in stays
    setFrame(photo);
    // Photos come in any size and are all brought to a width of 33 units, so one of 66 is halved.
    setScale(D(33) / size().w);
  }
};

} // namespace

PlayerEntry entryOf(const KFriendModel& player) {
  PlayerEntry entry{.userId = player.getUserId(),
                    .name = player.getNickName(),
                    .hero = player.getCardSerialNum(),
                    .breakthroughs = player.getCardStrengthLev(),
                    .level = player.getUserLevel(),
                    .device = player.getSystemType()};
  // Left unset for a friendship type of 0, and playerFace() then draws the hero, as it prefers a
  // photo whenever there is one.
  if (player.getFriendshipType() != 0) entry.photo = player.getprofile_100();
  return entry;
}

Ref<Node> placeMark(int place) {
  // Null and not an empty node, so that a row without a place starts further left.
  if (place < 1) return nullptr;
  if (place > 3) return digits(fmt("%d", place), "other/rank_figure.png", DS(11, 17));
  const Sheet medals("worldboss.plist"); // the sprite keeps its picture
  const char* names[]{"first", "second", "third"};
  // The checks above leave 1 to 3 here, which keeps the index within the names: place 2 takes
  // "second".
  return picture(fmt("worldboss_com_rank_%s.png", names[place - 1]));
}

Ref<Node> playerPhoto(const std::string& address, const std::string& userId) {
  auto face = make<Node>();
  face->setAnchor({.5f, .5f});
  auto rim = picture("friend_frame.png");
  face->setSize(rim->size());
  put(face.get(), make<Photo>(address, userId), {.at = face->middle()});
  put(face.get(), rim, {.at = face->middle(), .z = 2});
  // The mark follows the platform this player has logged in with, not anything about the friend.
  const int platform = VJPlatformService::sharedVJPlatformService()->getLoginRet().platform;
  if (platform != NoPlatform) {
    const bool facebook = platform == FacebookPlatform;
    put(face.get(), picture(facebook ? "share/facebook_icon_iden.png" : "share/morvel_icon_iden.png"),
        {.at = {face->size().w - D(6), D(6)}, .z = 7});
  }
  return face;
}

Ref<Node> playerFace(const PlayerEntry& player) {
  auto face = make<Node>();
  face->setAnchor({.5f, .5f});
  face->setSize(DS(46, faceHeight));
  const Vec middle = face->middle();
  if (player.photo) {
    // Moves the photo up to make room for the level plate at its foot.
    const float up = player.level > 0 ? D(6) : 0;
    put(face.get(), playerPhoto(*player.photo, player.userId), {.at = middle + Vec{0, up}});
    if (player.level > 0) put(face.get(), levelPlate(player.level), {.at = {middle.x, D(6)}});
  } else if (auto head = LHearCard::createHead(player.hero, player.breakthroughs)) {
    head->setLevel(player.level); // which may be that of the player, and says nothing about how far the hero can rise
    // The smaller ratio keeps the whole head inside: one of 92 by 92 units in 46 by 54 gets .5,
    // not .59.
    const float scale = std::min(face->size().w / head->size().w, face->size().h / head->size().h);
    put(face.get(), head, {.at = middle, .scale = scale});
  }
  if (player.device)
    put(face.get(), picture(*player.device == 1 ? "share/android_icon.png" : "share/apple_icon.png"),
        {.at = {D(4), D(player.photo && player.level > 0 ? 18 : 8)}, .z = 30});
  return face;
}

PlayerRow::PlayerRow(const PlayerEntry& player) {
  const bool own = isOwn(player.userId);
  setPicture(own ? "table_cell_bg_base2.png" : "table_cell_bg_base.png");
  setLooks(ShowsPress);
  Filling filling(this, own ? goldInk : cream);
  // A slain boss takes the slot even if the entry has a place as well.
  filling.atLeft(player.slain ? slainMark(player.slain) : placeMark(player.place), 40);
  if (player.hero || player.photo) {
    auto face = playerFace(player);
    if (player.faceTapped) {
      // The face is wrapped in a button of its size, which then takes its slot and is found by
      // ccTouchBegan() as a child of the row.
      auto button = LButton::create(face->size());
      put(button.get(), face, {.at = button->middle()});
      button->setTarget([tapped = player.faceTapped] { tapped(); });
      face = button;
    }
    filling.atLeft(face, 46);
  }
  // Comes before the buttons, so the count stands at the outer edge and they stand to the left of
  // it.
  if (player.kills) filling.atRight({killsMark(*player.kills)});
  filling.atRight(columnOf(player.buttons));
  // A face shows the level already, so the name carries it just for entries without hero and
  // photo.
  filling.name(player.name, player.hero || player.photo ? 0 : player.level);
  filling.below(player.score, player.lines, player.text);
  decorateChampion(this, player.userId);
}

// Leaves a touch on a button to that button, so that it does not count as a tap on the row too. It
// looks at direct children alone; a button nested deeper would not be noticed.
bool PlayerRow::ccTouchBegan(const Touch& touch) {
  for (int i = 0; i < count(); i++)
    if (auto* button = as<PressSprite>(childAt(i)); button && button->hit(touch.at)) return false;
  return LTableViewCell::ccTouchBegan(touch);
}

GuildRow::GuildRow(const GuildEntry& guild) {
  setPicture("table_cell_bg_base.png");
  setLooks(0);
  Filling filling(this, cream);
  filling.atLeft(placeMark(guild.place), 40);

  auto signet = make<Node>();
  signet->setSize(DS(42, faceHeight));
  put(signet.get(), picture(fmt("skill_icon/skill_%d.png", guild.signet)), {.at = DP(21, 33), .scale = .7f});
  put(signet.get(), fitted(fmt("ID%d", guild.id), D(10), DS(42, 12)), {.at = DP(21, 6), .color = cream});
  filling.atLeft(signet, 42);

  auto column = columnOf(guild.buttons);
  // A room of 0 means that the list does not tell the members. Otherwise they go on top of the
  // column, as "27:30", above the buttons.
  if (guild.room > 0) {
    auto members = make<Node>();
    members->setSize(DS(44, 28));
    put(members.get(), picture("guild_search_memberCount_text.png"), {.at = DP(22, 21)});
    put(members.get(), digits(fmt("%d:%d", guild.members, guild.room), "other/toll_max_star_number.png", DS(8, 11.5f)),
        {.at = DP(22, 7), .anchor = {.5f, .5f}});
    column.insert(column.begin(), members);
  }
  filling.atRight(column);
  filling.name(guild.name, guild.level);
  filling.below({}, guild.lines, guild.text);
}
