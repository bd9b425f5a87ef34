/*
 * Keeps one page of rows in nested nodes and moves it by touch, coasting and springing back.
 * build() makes the cells through newCell(); layOut() then numbers them, stacks them downwards and
 * shows the selection, which is kept as indexes in the whole list. A drag moves content_, its end
 * sets a speed for update(), and settle() springs back or turns the page if an end was passed. The
 * content's y runs from top() to bottom(): with a 300 high view and 1000 of rows, from 300 to
 * 1000.
 */
#include "ui/table_view.h"

#include "engine/app/sights.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "engine/scene/touches.h"
#include "support/layout.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"
#include "ui/table_hints.h"

#include <cmath>

using namespace eng;

namespace {

constexpr float friction = 1 / 48.f, slowest = .5f; // a frame, of the speed; in points a frame

// Where a finger that goes on by `step` takes content that is held between two ends. Past an end the content follows
// half as fast, then ever slower, up to half the view.
float followed(float y, float step, float low, float high, float view) {
  const float most = view / 2, end = std::clamp(y, low, high);
  // Stays short of half the view, where the logarithm below has no value.
  const float over = std::clamp(y - end, -.99f * most, .99f * most);
  // Only the content's place is kept, so the finger's is worked out from it by the inverse of the
  // last line. Going out and coming back thus take the same way.
  const float finger = end + std::copysign(view * std::log(1 - std::abs(over) / most), over) + step;
  const float next = std::clamp(finger, low, high), beyond = finger - next;
  // In a 400 high view, with the finger 100 past an end: 200 * (1 - exp(-0.25)), about 44.
  return next + std::copysign(most * (1 - std::exp(-std::abs(beyond) / view)), beyond);
}

} // namespace

LTableView::LTableView(float height) {
  // Steps of the guide that point at rows, which must stay where they are.
  static constexpr int pointing[] = {7, 8, 13, 16, 30, 36, 40, 54, 58, 65, 88, 98};
  setTouchMoved(std::ranges::find(pointing, guideHooks.getGuideSerialNum()) == std::end(pointing));
  window_ = put(this, make<Node>());
  window_->setClip(true);
  content_ = put(window_, make<Node>());
  rows_ = put(content_, make<Node>());
  next_ = put(content_, make<LPullShowSprite>(true), {.hidden = true});
  previous_ = put(content_, make<LPullShowSprite>(false), {.hidden = true});
  indicator_ = put(this, make<LIndicator>(), {.hidden = true});
  setTintable(true);
  for (Node* node : {static_cast<Node*>(this), window_, content_, rows_}) node->cascade(true, false);
  content_->setAt({0, top()});
  // Comes after the children, since setSize() places window_, content_ and indicator_.
  setSize({0, height});
  takeTouches({.priority = -128, .list = true});
  everyFrame(true);
}

// What the rows come from

void LTableView::setRows(Call<int()> count, Call<Ref<LTableViewCell>(int)> row) {
  count_ = std::move(count);
  row_ = std::move(row);
}

void LTableView::setTapped(Call<void(LTableViewCell*, int)> tapped) {
  tapped_ = std::move(tapped);
  setIsCellTouch0Selected(true);
}

// The data source, if there is one, has the last word over the function; a negative count becomes
// 0.
int LTableView::getNumberOfRows() {
  int rows = count_();
  source_.each([&](auto& source) { rows = int(source.numberfRowsInTableView(this)); });
  return std::max(rows, 0);
}

// The cell knows its list but not yet its index: layOut() numbers it, so each caller goes on to
// that.
Ref<LTableViewCell> LTableView::newCell(int index) {
  Ref<LTableViewCell> cell = row_(index);
  source_.each([&](auto& source) { cell = source.tableCellAtIndex(this, unsigned(index)); });
  if (!cell) cell = make<LTableViewCell>(); // keeps the place of its row
  cell->table_ = this;
  cell->setPriority(touchRule().priority);
  return cell;
}

// Building a page

void LTableView::readData(bool toTop) {
  selected_.clear();
  rebuild(toTop);
}

void LTableView::reLoadData() { rebuild(false); }

// A tap that has begun goes on, if the player sees the same row in its place.
void LTableView::rebuild(bool toTop) {
  // Holds the list while the data source and the delegate run, as they could release it.
  Ref<Node> keep(this);
  finishTurn();
  const auto touch = Touches::all().on(*rows_);
  const bool taps =
      touch && !isMoved() && std::hypot(touch->at.x - touch->start.x, touch->at.y - touch->start.y) < D(3);
  const auto touched = std::ranges::find_if(cells_, [&](auto* cell) { return taps && cell->hit(touch->at); });
  // Holds the old cell past build(), since its looks are compared below.
  const Ref<LTableViewCell> before = touched == cells_.end() ? nullptr : *touched;
  const Rect place = before ? before->worldBox() : Rect();
  if (toTop) page_ = 0;
  build();
  // Has to come before the comparison, as places on the screen depend on the scroll. If the rows
  // have become fewer, this stops at their new end.
  setNodePosY(toTop ? top() : content_->at().y);
  if (!before) return;
  for (auto* cell : cells_)
    if (cell->worldBox() == place && looksOf(*cell) == looksOf(*before)) return Touches::all().ask(touch->finger, cell);
}

// A page too high becomes the last one, by the clamp in build(). The selection is forgotten.
void LTableView::setPage(int page) {
  if (page < 0) return;
  page_ = page;
  readData(false);
}

void LTableView::build() {
  stale_ = false;
  editing_ = nullptr;
  cells_.clear();
  rows_->clear();
  const int rows = getNumberOfRows(), most = getMaxNumberOfPages();
  // With 30 rows on a page, 60 rows end at page 1 and 61 at page 2; no rows give page 0.
  page_ = std::clamp(page_, 0, std::max(rows - 1, 0) / most);
  for (int index = first(); index < std::min(rows, first() + most); index++) {
    auto cell = newCell(index);
    cells_.push_back(cell.get());
    rows_->add(cell);
  }
  for (int index : untouchable_)
    if (auto* cell = getTableViewCellAtIndex(index)) cell->setTouchEnabled(false);
  layOut();
}

// Has to follow every change of cells_: indexes, places, height, hints and marks are all derived
// from its order here.
void LTableView::layOut() {
  maxPage_ = std::max(getNumberOfRows() - 1, 0) / getMaxNumberOfPages();
  if (!cells_.empty() && size().w == 0) setSize({cells_[0]->size().w, size().h});
  rowsHeight_ = 0;
  for (int index = first(); auto* cell : cells_) {
    cell->setSign(index++);
    // A cell is placed by its middle, below y 0: heights of 50 and 70 give -25 and -85, and a
    // rowsHeight_ of 120.
    cell->setAt({cell->size().w / 2, -rowsHeight_ - cell->size().h / 2});
    rowsHeight_ += cell->size().h;
  }
  if (emptyNote_) emptyNote_->setVisible(cells_.empty());
  next_->setAt({size().w / 2, -rowsHeight_ - next_->size().h / 2});
  previous_->setAt({size().w / 2, previous_->size().h / 2});
  showHints();
  mark(true);
  if (!cells_.empty()) delegate_.tell(&LTableViewDelegate::tableViewUpdate, this);
}

// turnAfter() reads this visibility too, so it also decides which way pulling can turn the page.
void LTableView::showHints() {
  next_->setVisible(!turning_ && page_ < maxPage_);
  previous_->setVisible(!turning_ && page_ > 0);
  indicator_->setVisible(!turning_ && rowsHeight_ > size().h);
}

LTableViewCell* LTableView::getTableViewCellAtIndex(int index) const {
  const int row = index - first();
  return row >= 0 && row < int(cells_.size()) ? cells_[row] : nullptr;
}

// Single rows

LTableViewCell* LTableView::insertTableCellAtIndex(int index) {
  const int row = std::clamp(index - first(), 0, int(cells_.size()));
  // Past the end of a full page the row belongs to the next one.
  if (row >= getMaxNumberOfPages()) return nullptr;
  Ref<Node> keep(this);
  // The marks come off while the indexes still find the cells that wear them; layOut() puts them
  // on again.
  mark(false);
  auto cell = newCell(index);
  cells_.insert(cells_.begin() + row, cell.get());
  rows_->add(cell);
  // The new cell is not the one that goes, since its place lies below the limit.
  if (int(cells_.size()) > getMaxNumberOfPages()) {
    cells_.back()->remove();
    cells_.pop_back();
  }
  layOut();
  return cell.get();
}

void LTableView::replaceTableCellAtIndex(int index) {
  auto* old = getTableViewCellAtIndex(index);
  if (!old) return;
  Ref<Node> keep(this);
  auto cell = newCell(index);
  cells_[index - first()] = cell.get();
  old->remove();
  rows_->add(cell);
  layOut();
}

void LTableView::exchangeTableCellAtIndex(int a, int b) {
  if (getTableViewCellAtIndex(a) && getTableViewCellAtIndex(b)) {
    mark(false);
    std::swap(cells_[a - first()], cells_[b - first()]);
    layOut();
  } else { // one of them lies on another page
    // Does nothing for an index off this page, so just the row that can be seen is built again
    // from the changed data.
    replaceTableCellAtIndex(a);
    replaceTableCellAtIndex(b);
  }
}

void LTableView::removeTableCellAtIndex(int index, bool animated) {
  auto* cell = getTableViewCellAtIndex(index);
  if (cell && animated) cell->removeThisAndActions();
  else if (cell) cell->removeThis();
}

void LTableView::removeTableCell(LTableViewCell* cell) {
  // Both are used after the delegate's answer, which may rebuild the rows or release the list.
  Ref<Node> keep(this), row(cell);
  bool agreed = false;
  delegate_.each([&](auto& delegate) { agreed = delegate.removeTableCell(this, cell, cell->getSign()); });
  auto place = std::ranges::find(cells_, cell);
  if (place == cells_.end()) return; // the delegate has built the rows anew
  if (!agreed) {
    // Back to where the row stood before it slid out.
    cell->setOpacity(255);
    cell->setAt({cell->size().w / 2, cell->at().y});
    return;
  }
  mark(false);
  editing_ = nullptr;
  cells_.erase(place);
  cell->remove();
  // The data is shorter by now: of 31 rows 30 are left and this page of 30 holds 29, so row 29 is
  // made here.
  if (const int last = first() + int(cells_.size()); last < getNumberOfRows()) { // the next page's first row moves up
    auto moved = newCell(last);
    cells_.push_back(moved.get());
    rows_->add(moved);
  }
  layOut();
  // If the last page has run empty, the list goes to the top of the first. Otherwise the content
  // may stand past the new end, and settle() brings it back.
  if (cells_.empty() && page_ > 0) readData(true);
  else settle();
}

// Selection

void LTableView::mark(bool selected) {
  for (int index : selected_)
    if (auto* cell = getTableViewCellAtIndex(index)) cell->setPitchOn(selected);
}

// A new limit clears the selection without telling the delegate; the same limit leaves it alone.
void LTableView::setSelectedCount(int rows) {
  rows = std::max(rows, 0);
  if (rows == selectable_) return;
  selectable_ = rows;
  setSelectedArray({});
}

// The rows are not measured against selectable_. The old marks come off before their indexes are
// lost.
void LTableView::setSelectedArray(std::vector<int> rows) {
  mark(false);
  selected_ = std::move(rows);
  mark(true);
}

void LTableView::setNoClickOtherArray(std::vector<int> rows) {
  untouchable_ = std::move(rows);
  for (auto* cell : cells_)
    cell->setTouchEnabled(std::ranges::find(untouchable_, cell->getSign()) == untouchable_.end());
}

void LTableView::setNoPitchOnOfArray(LTableViewCell* cell) {
  std::erase(selected_, cell->getSign());
  cell->setPitchOn(false);
  delegate_.tell(&LTableViewDelegate::tableCellNoTouched, this, cell, unsigned(cell->getSign()));
}

void LTableView::select(LTableViewCell* cell) {
  cell->setPitchOn(true);
  selected_.push_back(cell->getSign());
  tellTouched(cell);
}

void LTableView::tellTouched(LTableViewCell* cell) {
  // Read before the delegate runs, so that tapped_ gets the index of the tap even if the rows have
  // been numbered anew.
  const int index = cell->getSign();
  delegate_.tell(&LTableViewDelegate::tableCellTouched, this, cell, unsigned(index));
  tapped_(cell, index);
}

// Decides what a tap does. Where one row can be selected, a new one replaces the old, whose loss
// is told first. With a higher limit a tap turns its row on or off, and at the limit further rows
// are ignored: with 3 of 3 selected, a tap on a fourth changes nothing.
void LTableView::setTouchPitchOn(LTableViewCell* cell) {
  Ref<Node> keep(this), row(cell);
  if (getTapSound()) sound::effect("audio/tap.mp3");
  if (getIsCellTouch0Selected()) return tellTouched(cell);
  const bool chosen = std::ranges::find(selected_, cell->getSign()) != selected_.end();
  if (selectable_ == 1 && !selected_.empty()) {
    if (chosen && !getCanCancelOne()) return;
    const int old = selected_[0];
    Ref<LTableViewCell> shown = getTableViewCellAtIndex(old);
    if (!chosen && shown && cell->getIsLevelNotEnough()) return;
    if (!shown) { // it lies on another page
      // An empty cell carries the index, so that the delegate still hears which row was
      // deselected.
      shown = make<LTableViewCell>();
      shown->setSign(old);
    }
    setNoPitchOnOfArray(shown.get());
    if (chosen) return;
  } else if (chosen) {
    return setNoPitchOnOfArray(cell);
  }
  if (int(selected_.size()) < selectable_) select(cell);
}

void LTableView::setTouchImageView(LTableViewCell* cell) {
  Ref<Node> keep(this);
  delegate_.tell(&LTableViewDelegate::tableCellImageViewTouchUpInSide, this, cell, unsigned(cell->getSign()));
}

void LTableView::joinEditing(LTableViewCell* cell) {
  // One row at a time; while it shows its button, the list does not scroll by touch.
  if (!getEdit() || editing_) return;
  editing_ = cell;
  setSelectedArray({});
  cell->showDelBtn();
  speed_ = 0;
}

// Scrolling

void LTableView::setNodePosY(float y) {
  // A turn, a spring or coasting would carry the content on from the new place, so all three end
  // first.
  finishTurn();
  content_->stopActions();
  speed_ = 0;
  content_->setAt({0, std::clamp(y, top(), bottom())});
}

void LTableView::showRow(int index) {
  if (index / getMaxNumberOfPages() != page_) setPage(index / getMaxNumberOfPages());
  // Uses the row's upper edge: at -120 in a 300 high view, y becomes 420. setNodePosY() stops at
  // the end for the last rows.
  if (const auto* row = getTableViewCellAtIndex(index)) setNodePosY(top() - row->box().y - row->box().h);
}

bool LTableView::ccTouchBegan(const Touch& touch) {
  if (finger_ != -1 || !getTouchMoved() || isEditing() || turning_ || !hit(touch.at)) return false;
  finger_ = touch.finger;
  way_ = Way::Open;
  // The finger catches content that is springing back or coasting.
  content_->stopActions();
  speed_ = 0;
  fingerSpeed_ = {};
  return true;
}

void LTableView::ccTouchMoved(const Touch& touch) {
  if (guideHooks.getGuideSerialNum() > 0 || isEditing()) return;
  const Vec way = touch.at - touch.start;
  const bool far = std::hypot(way.x, way.y) >= D(3);
  if (getGestureLockState() && way_ == Way::Open) {
    if (!far) return;
    // Chosen once for the whole touch; equal distances count as vertical.
    way_ = std::abs(way.x) > std::abs(way.y) ? Way::Sideways : Way::Vertical;
  }
  if (way_ == Way::Sideways) return;
  // Measured in the list's own coordinates, so that a scaled list keeps up with the finger.
  const float step = fromWorld(touch.at).y - fromWorld(touch.before).y, y = content_->at().y;
  const float next = followed(y, step, top(), bottom(), size().h);
  content_->setAt({0, getCanSkip() ? next : std::clamp(y + step, top(), bottom())});
  // Stays set until the touch ends, even if the finger comes back to its start.
  moved_ |= far;
  if (moved_) fingerSpeed_.move({0, step});
  if (turnAfter(-1)) previous_->loosen();
  else previous_->pullWhack();
  if (turnAfter(1)) next_->loosen();
  else next_->pullWhack();
}

void LTableView::ccTouchEnded(const Touch&) {
  finger_ = -1;
  moved_ = false;
  speed_ = fingerSpeed_.now().y;
  if (std::abs(speed_) < std::sqrt(D(3))) speed_ = 0;
  settle();
}

// Whether the content is pulled so far past an end that letting go turns the page.
bool LTableView::turnAfter(int by) const {
  // A hidden hint means that there is no such page, or that one is turning already.
  const float y = content_->at().y;
  if (by < 0) return previous_->visible() && top() - y > previous_->size().h + D(10);
  return next_->visible() && y - rowsHeight_ > next_->size().h + D(10);
}

void LTableView::settle() {
  const float y = content_->at().y, inside = std::clamp(y, top(), bottom());
  if (turning_ || y == inside) return;
  // update() moves the content by this speed and would work against the spring or the turn.
  speed_ = 0;
  if (turnAfter(-1)) turnPage(-1);
  else if (turnAfter(1)) turnPage(1);
  else content_->run(sineInOut(moveTo(.25f, {0, inside})));
}

void LTableView::update(float) {
  if (finger_ != -1) {
    fingerSpeed_.frame();
  } else if (speed_ != 0) {
    const float most = stage().windowSize().w / 15;
    // The speed may be twice the greatest step. In a window 1500 wide a step is at most 100 and
    // the speed 200, so a hard throw keeps its full pace for about 33 frames before it slows.
    speed_ = std::clamp(speed_, -2 * most, 2 * most);
    const float y = content_->at().y + std::clamp(speed_, -most, most), inside = std::clamp(y, top(), bottom());
    content_->setAt({0, inside});
    speed_ -= speed_ * friction;
    if (y != inside || std::abs(speed_) < slowest) speed_ = 0;
  }
  if (indicator_->visible()) indicator_->setIndicator(size().h, rowsHeight_, content_->at().y - top());
}

// The old rows leave at one end while the new ones come in at the other.
void LTableView::turnPage(int by) {
  // Set first, as showHints() then hides both hints and the bar; the one hint in use is shown
  // again after it.
  turning_ = true;
  showHints();
  auto* hint = by > 0 ? next_ : previous_;
  hint->setVisible(true);
  hint->inWaiting();
  after("turn", .15f, {this, [this, by] { slidePage(by); }});
}

void LTableView::slidePage(int by) {
  for (auto* cell : cells_) cell->table_ = nullptr; // they take no taps any more
  // Kept before rows_ gets a new node, since build() clears rows_ and would take the old rows with
  // it.
  leaving_ = rows_;
  rows_ = put(content_, make<Node>());
  rows_->cascade(true, false);
  page_ += by;
  build();
  if (!turning_) return; // the data source has ended it
  // The next page starts just under the view, the previous one just above it.
  const float before = content_->at().y, start = by > 0 ? 0 : rowsHeight_ + size().h;
  // Makes up for the content's jump to start: the two add up to before, so the old rows do not
  // jump.
  leaving_->setAt({0, before - start});
  content_->setAt({0, start});
  content_->run(
      seq(sineInOut(moveTo(.3f, {0, by > 0 ? top() : bottom()})), Call<void()>{this, &LTableView::finishTurn}));
}

// Runs at the end of the slide and when something cuts a turn short. During the wait the page is
// still the old one, as slidePage() changes it; after that the new rows stay.
void LTableView::finishTurn() {
  if (!turning_) return;
  turning_ = false;
  stopTimer("turn");
  if (leaving_) leaving_->remove();
  next_->pullWhack();
  previous_->pullWhack();
  showHints();
}

// The widget

void LTableView::setPriority(int priority) {
  Layer::setPriority(priority);
  for (auto* cell : cells_) cell->setPriority(priority);
}

void LTableView::setIndicatorPointOff(float x) { indicator_->setPointOff(x); }

void LTableView::setIndicatorScaleX(float scale) {
  indicator_->setScaleX(scale);
  // The bar's place depends on its scaled width.
  indicator_->refresh(size());
}

void LTableView::setBackGround(std::string_view name) {
  if (background_) background_->remove();
  background_ = put(this, picture(name), {.z = -1});
  // Fits the new picture to the list.
  setSize(size());
}

void LTableView::setEmptyNote(std::string_view keyOrText) {
  // The list needs a parent by now. The note stays hidden until the next layOut() finds no rows.
  const float width = parent()->size().w;
  if (emptyNote_) emptyNote_->remove();
  emptyNote_ = put(this, emptyNote(keyOrText, width), {.at = {width / 2, size().h / 2}, .hidden = true});
}

void LTableView::setSize(Size size) {
  // Keeps the distance scrolled, not y: 350 in a 300 high list is 50, so a height of 400 gives
  // 450.
  const float scrolled = content_->at().y - top();
  Layer::setSize(size);
  window_->setSize(size);
  content_->setAt({0, top() + scrolled});
  indicator_->refresh(size);
  if (!background_) return;
  background_->setAt({size.w / 2, size.h / 2});
  background_->setScaleX(size.w / std::max(background_->size().w, 1.f));
  background_->setScaleY(size.h / std::max(background_->size().h, 1.f));
}

void LTableView::onEnter() {
  Layer::onEnter();
  if (stale_) reLoadData();
}

void LTableView::onExit() {
  Layer::onExit();
  finger_ = -1; // the end of the touch will not be heard
  moved_ = false;
  // Ends a turn, a spring or coasting and leaves the content between its ends.
  setNodePosY(content_->at().y);
  stale_ = true;
}
