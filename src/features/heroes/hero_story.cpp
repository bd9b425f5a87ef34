/*
 * Builds the part of a page that tells a hero's story: a title, a box with scrolling text and, if
 * wanted, a button for his film. heroStory() returns the finished node and leaves it to the caller
 * to place it. The button either opens the link directly or first lays a box with a description
 * over the story.
 */
#include "heroes/hero_story.h"

#include "platform/components.h"
#include "support/layout.h"
#include "ui/dialog.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

static Ref<LTableViewCell> paragraph(const std::string& words) {
  const float width = D(236);
  auto shown = text(words, D(12), {.font = "Arial", .box = {width, 0}, .align = Align::Left});
  // The text has a fixed width and a free height, and the row takes on the height that comes out,
  // so long stories scroll.
  auto row = LTableViewCell::create({width, shown->size().h});
  row->setLooks(0);
  row->setTouchEnabled(false);
  put(row.get(), shown, {.at = row->middle(), .color = Color{220, 180, 170}});
  return row;
}

static void showFilm(const KCardInfo& hero, Node* over) {
  auto box = KBanlanceAlert::create(DS(266, 182));
  const float x = box->size().w / 2;
  put(box.get(), fitted(hero.getVideoName(), D(15), DS(170, 24)), {.at = {x, box->size().h - D(30)}});
  auto* frame = put(box.get(), slice("alert_txt_bg.png", DS(220, 70)), {.at = {x, D(60)}, .anchor = {.5f, 0}});
  const Size room{frame->size().w - D(10), frame->size().h - D(6)};
  put(frame, fitted(hero.getVideoContent(), D(9.5f), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {frame->size().w / 2, D(3) + room.h}, .anchor = {.5f, 1}});
  box->addBtn(
      captioned("btn_confirm_normal.png", DS(80, 39), [link = hero.getVideoUrl()] { OpenBrowser::openUrl(link); }),
      {x, D(36)}, true);
  // The handler holds a plain pointer: a counted one, kept by a button inside the box, would keep
  // the box alive for good.
  addCross(box.get(), {box.get(), [box = box.get()] { box->remove(); }}, Cross::Box);
  put(over, box, {.at = DP(160, 240), .z = 10});
}

static void addFilmButton(const KCardInfo& hero, Node* story) {
  auto name = fitted(hero.getVideoName(), D(12), DS(150, 18));
  auto* button = put(story, LMenu::create("button_bg.png", "button_bg_pressed.png"), {.at = DP(160, 36), .z = 2});
  // The button grows with the name, leaving 55 for the icon on the left and the margins.
  button->setSize({name->size().w + D(55), D(36)});
  // The touch comes long after this function has returned, so the handler holds a counted
  // reference to the hero's data.
  const Ref row = const_cast<KCardInfo*>(&hero);
  button->setTarget(story, [=] {
    // A content of "0" means that there is nothing to describe, so the link opens without the box.
    if (row->getVideoContent() == "0") OpenBrowser::openUrl(row->getVideoUrl());
    else showFilm(*row, story);
  });
  put(button, picture("video_icon.png"), {.at = {D(22), button->size().h / 2}});
  put(button, name, {.at = {button->size().w - D(14), button->size().h / 2}, .anchor = {1, .5f}});
}

Ref<Node> heroStory(const KCardInfo& hero, bool withFilm) {
  auto story = make<Node>();
  auto* strip = put(story.get(), slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 170)});
  put(strip, picture("title_hero_introduction.png"), {.at = strip->middle()});
  const bool film = withFilm && !hero.getVideoName().empty() && hero.getVideoName() != "0";
  if (film) addFilmButton(hero, story.get());
  // The box hangs from its upper edge at 155, so the smaller height lifts its lower edge from 45
  // to 57 and leaves room for the film button.
  auto* box =
      put(story.get(), slice("bg_words.png", DS(260, film ? 98 : 110)), {.at = DP(160, 155), .anchor = {.5f, 1}});
  auto* table = put(box, LTableView::create(box->size().h - D(10)), {.at = DP(10, 5)});
  // The words are copied into the handler, as the table may ask for the row after hero is gone.
  table->setRows([] { return 1; }, [words = hero.getCardDetail()] { return paragraph(words); });
  table->setIndicatorScaleX(.6f);
  table->setIndicatorPointOff(D(4));
  return story;
}
