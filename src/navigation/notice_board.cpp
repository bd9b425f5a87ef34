/*
 * Runs one notice at a time across the bar. Entering the scene calls the begin hook, freshNotice
 * turns a notice into text and slides it through, and the next hook is called at the end. A notice
 * that cannot be shown calls it too, after a wait, since otherwise the chain would stop there.
 */
#include "navigation/notice_board.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/rich_text.h"

using namespace eng;

static Weak<LNoticeBoard> current;

// Empty names leave no stray separator: "A", "" and "B" become A、B.
static std::string joined(const std::vector<std::string>& names, size_t first) {
  std::string all;
  for (size_t i = first; i < names.size(); i++)
    if (!names[i].empty()) all += (all.empty() ? "" : "、") + names[i];
  return all;
}

// Empty when something is missing.
static std::string told(const Notice& notice) {
  const auto& names = notice.names;
  // Only the part before the first carriage return is shown; without one, find gives npos and
  // substr takes the whole text.
  if (notice.kind == Notice::System) return notice.text.substr(0, notice.text.find('\r'));
  if (notice.text.empty() || names.empty()) return {};
  switch (notice.kind) {
  case Notice::HeroEvolved: return words("A-191", notice.text, names[0]);
  case Notice::HeroDrawn: return words("A-192", notice.text, names[0]);
  case Notice::HeroesDrawn: return words("A-195", notice.text, joined(names, 0));
  case Notice::HeroRaised: return words("A-196", notice.text, names[0], notice.level);
  case Notice::PackBought: return words("A-194", notice.text, names[0]);
  case Notice::PackOpened:
    return names.size() > 1 ? words("A-193", notice.text, names[0], joined(names, 1)) : std::string();
  default: return {};
  }
}

LNoticeBoard* LNoticeBoard::shareLNoticeBoard() { return current.get(); }

LNoticeBoard::LNoticeBoard() {
  current = this;
  setSize({size().w * 7 / 8 - D(24), D(20)}); // as far as the chest of activities
  setClip(true);
}

void LNoticeBoard::onEnter() {
  Layer::onEnter();
  noticeHooks.begin();
}

void LNoticeBoard::freshNotice(const Notice& notice) {
  // The old line goes with its sequence and the waiting timer is stopped, so that a replaced
  // notice does not ask for the next one as well.
  if (auto* old = line_.get()) old->remove();
  stopTimer("next");
  const auto message = told(notice);
  // Texts with markup are not for this board. They take their time all the same, so that the next one comes.
  if (message.empty() || (notice.kind == Notice::System && message.find('/') != std::string::npos))
    return after("next", 3, [] { noticeHooks.next(); });

  const float board = size().w, y = D(8.5f), edge = D(10);
  auto* line = put(this, make<Node>(), {.at = {board, y}});
  line_ = line;
  const float height = FuctionSet::getRetSize(message, 11).h;
  const float width = FuctionSet::showRetSize(message, {0, height / 2}, line, 11, 0, white).w;
  line->setSize({width, height});
  const Action way = width > board ? seq(moveTo(.1f, {edge, y}), delay(.75f),
                                         moveTo(2 * (board + width) / board, {board - width - edge, y}), delay(.75f))
                                   : seq(moveTo(.1f, {(board - width) / 2, y}), delay(3));
  line->run(seq(way, moveTo(.1f, {-width, y}), [] { noticeHooks.next(); }));
}
