// The book of all heroes: who was never seen is hidden, and who was never owned is dark.
#include "data/hero_book.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/scroll_board.h"

using namespace eng;

namespace {

// Fills a scrolling board with one picture for each hero of the book. The constructor builds the
// board and the counters, the board calls hero() for the cell of an index, and showPage() follows
// the turning of parts. How a cell looks and whether it can be tapped is read from the book when
// the cell is made.
class WHeroIllustrationsLayer : public FramedScreen {
public:
  WHeroIllustrationsLayer();

private:
  Ref<Node> hero(int index) const;
  void showPage();
  YHeroillustrationSystem* book_ = YHeroillustrationSystem::shareYHeroillustrationSystem();
  KScrollBoard* board_;
  Label* page_;
};

const screens::Row row("WHeroIllustrationsLayer", [] { return make<WHeroIllustrationsLayer>(); });

WHeroIllustrationsLayer::WHeroIllustrationsLayer() : FramedScreen("title_hero_illustrated.png") {
  constexpr int partSize = 60;
  auto* frame = addFrame(50, 244, 286);
  // The slider takes the height of the view, so that the two end level inside the frame.
  const Size view{D(275), frame->size().h - D(2)};
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(5), frame->size().h / 2}, .z = 9});
  slider->setSize({slider->size().w, view.h});
  board_ = put(frame, KScrollBoard::create(view, slider), {.at = DP(1, 1)});
  board_->addPage(DS(55, 63), {this, [this] { return book_->getCardTotalCount(); }},
                  {this, &WHeroIllustrationsLayer::hero}, partSize);

  const Style bold{.font = "Helvetica-Bold"};
  auto* owned = put(this, picture("hero_illustration_unlock.png"), {.at = DP(24, 34), .anchor = {0, .5f}});
  put(this, text(fmt("%d/%d", book_->getGotCartCount(), book_->getCardTotalCount()), D(12), bold),
      {.at = {owned->box().x + owned->size().w + D(3), D(34)}, .anchor = {0, .5f}});
  put(this, picture("hero_illustration_page.png"), {.at = DP(258, 34), .anchor = {1, .5f}});
  page_ = put(this, text("", D(12), bold), {.at = DP(261, 34), .anchor = {0, .5f}});
  // showPage() writes through page_, which has no value before the label is made, so the label
  // must come first.
  board_->setTurned({this, &WHeroIllustrationsLayer::showPage});
}

void WHeroIllustrationsLayer::showPage() {
  // Parts are counted from zero, the player counts from one: part 0 of 3 reads "1/3".
  page_->setText(fmt("%d/%d", board_->getPart() + 1, board_->getPartCount()));
}

Ref<Node> WHeroIllustrationsLayer::hero(int index) const {
  const int serial = book_->getCardIdByIndex(index);
  auto head = book_->isFoundByIndex(index) ? LHearCard::createHead(serial) : nullptr;
  // One test covers two cases: a hero not found yet, and a serial number for which no head could
  // be made.
  if (!head) {
    auto hidden = picture("card_hero/not_found_bg.png");
    hidden->setScale(.88f);
    return hidden;
  }
  if (KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(serial)->getVideoName() != "0")
    put(head.get(), picture("icon_play.png"), {.at = DP(5, 7), .anchor = {0, 0}, .z = 20});
  // Seen but not owned: the head is dimmed to 125 of 255, and the button still opens the details.
  if (!book_->isGotByIndex(index)) head->setCardColor({125, 125, 125});
  auto button = LButton::create(head->size());
  button->setSprite(Normal, head);
  button->setScale(.88f);
  // The serial number is captured by value, since the tap comes long after this method has
  // returned.
  button->setTarget([serial] { overlayScreen(screen("GCardInforUI", serial)); });
  return button;
}

} // namespace
