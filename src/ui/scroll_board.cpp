/*
 * Lays out grids of items as pages in one row inside content_, which slides sideways, while the
 * shown part of a page slides up and down on its own. build() makes a part from the page's
 * callbacks and swaps it for the old one; show() then sets the current page and informs the slider
 * and the listener. A touch begins open and is bound to one direction by its first clear movement.
 * release() turns the drag into a page, another part or coasting, which update() brakes and
 * settle() ends between the limits.
 */
#include "ui/scroll_board.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {
constexpr float letGo = .3f, furthest = .4f; // of the view: pulled so far, the next part comes; and no further
constexpr float swipe = 8, fastest = 40, friction = .5f; // in points a frame

// At an item, which must stay where it is.
bool guidePoints() {
  static constexpr int steps[] = {1015, 1005, 80, 119};
  return std::ranges::find(steps, guideHooks.getGuideSerialNum()) != std::end(steps);
}
} // namespace

// The bar

KSlider::KSlider() : Slice(nullptr) {
  setPicture("tableView_slider_out.png");
  setClip(true);
  thumb_ = put(this, slice("tableView_slider_in.png"), {.at = middle(), .z = 99});
  thumb_->setSize({size().w - D(2), size().h});
}

void KSlider::setSliderH(float viewHeight, float contentHeight) {
  // With a view of 200 and contents of 800 the thumb takes a quarter of the bar. Contents shorter
  // than the view fill it.
  thumb_->setSize({thumb_->size().w, size().h * viewHeight / std::max(contentHeight, viewHeight)});
}

void KSlider::setSliderY(float fraction) {
  thumb_->stopActions();
  thumb_->setAt({size().w / 2, size().h * fraction});
}

void KSlider::moveToSliderY(float fraction) {
  thumb_->stopActions();
  thumb_->run(easeOut(1.7f, moveTo(.2f, {size().w / 2, size().h * fraction})));
}

// One part of a page: as high as its rows, with hints beyond its ends where another part follows.
class KScrollBoard::Part : public Node {
public:
  Part(const Page& page, Size view, int wanted) {
    const int items = std::max(page.count(), 0), most = page.itemsPerPart;
    // Divided this way since the usual items + most - 1 would overflow with the default
    // itemsPerPart. 25 items by 10 make 3 parts, no items make 0.
    parts = items / most + (items % most > 0);
    part = std::clamp(wanted, 0, std::max(parts - 1, 0));
    first = part * most;
    const int count = std::min(items - first, most), columns = std::max(int(view.w / page.cell.w), 1);
    const int rows = (count + columns - 1) / columns;
    setSize({view.w, std::floor(std::max(float(rows) * page.cell.h + 2 * margin(), view.h))});
    cascade(true, false);
    const float left = (view.w - float(columns) * page.cell.w) / 2;
    // Rows fill from the top: in a view 280 wide, cells 55 wide make 5 columns with 2.5 left over
    // at either side, and item 6 lands in column 1 of row 1, at x = 85.
    for (int i = 0; i < count; i++)
      places.push_back({left + page.cell.w * (float(i % columns) + .5f),
                        size().h - margin() - page.cell.h * (float(i / columns) + .5f)});
    auto hint = [&](std::string_view key, bool above, bool hidden) {
      auto label = text(words(key), D(12));
      const float y = above ? size().h + label->size().h : -label->size().h;
      return put(this, label, {.at = {view.w / 2, y}, .hidden = hidden});
    };
    if (part > 0) previous = {hint("K-007", true, false), hint("K-008", true, true)};
    if (part < parts - 1) next = {hint("K-009", false, false), hint("K-010", false, true)};
  }

  int part, parts, first; // the first item's index in the page
  std::vector<Vec> places;
  std::vector<Weak<Node>> items;
  struct Hint {
    Node *pull = nullptr, *release = nullptr;
    void show(bool letGo) {
      if (!pull) return;
      pull->setVisible(!letGo);
      release->setVisible(letGo);
    }
  } previous, next;

private:
  static float margin() { return D(5); }
};

// The board

Ref<KScrollBoard> KScrollBoard::create(Size view, KSlider* slider) { return make<KScrollBoard>(view, slider); }

KScrollBoard::KScrollBoard(Size view, KSlider* slider) : slider_(slider), content_(put(this, make<Node>())) {
  setTintable(true);
  cascade(true, false);
  content_->cascade(true, false);
  setSize(view);
  setClip(true);
  takeTouches({.priority = -128, .swallow = true, .list = true});
}

void KScrollBoard::addPage(Size cell, Call<int()> count, Call<Ref<Node>(int)> item, int itemsPerPart) {
  Ref<Node> keep(this);
  pages_.push_back({cell, std::move(count), std::move(item), std::max(itemsPerPart, 1)});
  build(int(pages_.size()) - 1, 0);
  if (pages_.size() == 1) show(0);
}

void KScrollBoard::setTurned(Call<void()> turned) {
  turned_ = std::move(turned);
  turned_();
}

KScrollBoard::Part* KScrollBoard::part() const { return pages_.empty() ? nullptr : pages_[size_t(page_)].shown; }
int KScrollBoard::getPart() const { return part() ? part()->part : 0; }
int KScrollBoard::getPartCount() const { return part() ? part()->parts : 0; }

Node* KScrollBoard::getItem(int page, int index) const {
  auto* shown = has(page) ? pages_[size_t(page)].shown : nullptr;
  const int place = shown ? index - shown->first : -1;
  return place >= 0 && place < int(shown->items.size()) ? shown->items[size_t(place)].get() : nullptr;
}

float KScrollBoard::top() const { return part() ? size().h - part()->size().h : 0; }
// A part's height is rounded down, so in a view 260.5 high a short part is 260 high and top() is
// .5. Taking the larger value keeps the lower limit from passing the upper one, which std::clamp
// requires.
float KScrollBoard::bottom() const { return std::max(top(), 0.f); }

void KScrollBoard::build(int page, int wanted) {
  Ref<Node> keep(this);
  // A copy, as pages_ may move in memory when an item's callback adds a page; for the same reason
  // the entry is looked up anew after the loop.
  const Page source = pages_[size_t(page)]; // an item may add pages
  auto made = make<Part>(source, size(), wanted);
  for (Vec place : made->places) {
    auto item = source.item(made->first + int(made->items.size()));
    made->items.push_back(item.get());
    put(made.get(), item, {.at = place});
  }
  if (made->places.empty() && !emptyNote_.empty())
    put(made.get(), emptyNote(emptyNote_, size().w), {.at = made->middle()});
  float y = size().h - made->size().h;
  auto& shown = pages_[size_t(page)].shown;
  if (Ref<Part> old = shown) {
    if (old->part > made->part) y = 0; // its lower end
    // The same part keeps its distance from the top: in a view of 200, an old part of 500 at -250
    // was scrolled 50 down from -300, so a new one of 600 goes to -400 + 50 = -350.
    if (old->part == made->part) y = std::clamp(y + old->at().y - size().h + old->size().h, y, 0.f);
    old->remove();
  }
  made->setAt({size().w * float(page), y});
  shown = made.get();
  content_->add(made);
}

void KScrollBoard::reloadData(int page, int part) {
  if (!has(page)) return;
  Ref<Node> keep(this);
  build(page, part);
  show(page);
}

void KScrollBoard::reloadData(int page) {
  if (!has(page)) return;
  Ref<Node> keep(this);
  for (int each = 0; each < int(pages_.size()); each++) build(each, 0);
  setPage(page);
}

// page_ comes first because part() reads it, and the listener last so that it finds the new state.
void KScrollBoard::show(int page) {
  page_ = page;
  if (slider_ && part()) slider_->setSliderH(size().h, part()->size().h);
  updateSlider();
  turned_();
}

void KScrollBoard::setPage(int page) {
  gotoPage(page);
  // gotoPage() has done the bookkeeping and started a slide, which is cut short here. page_ is
  // used because a page out of range leaves it as it was.
  content_->stopActions();
  content_->setAt({-size().w * float(page_), 0});
}

void KScrollBoard::gotoPage(int page) {
  if (!has(page)) return;
  Ref<Node> keep(this);
  speed_ = 0;
  setContainerY(std::clamp(getContainerY(), top(), bottom())); // of the page that is left
  content_->stopActions();
  content_->run(easeOut(1.7f, moveTo(.2f, {-size().w * float(page), 0})));
  show(page);
}

float KScrollBoard::getContainerY() const { return part() ? part()->at().y : 0; }

void KScrollBoard::setContainerY(float y) {
  auto* shown = part();
  if (!shown) return;
  shown->stopActions();
  shown->setAt({shown->at().x, y});
  // The limit is the one release() tests, so the second hint appears just when letting go would
  // load the neighbour.
  shown->previous.show(top() - y > size().h * letGo);
  shown->next.show(y - bottom() > size().h * letGo);
  updateSlider();
}

void KScrollBoard::updateSlider() {
  if (slider_) slider_->setSliderY(thumbAt(getContainerY()));
}

// The thumb is to the bar what the view is to the container.
float KScrollBoard::thumbAt(float y) const {
  // In a view of 200, a part of 500 at its top has y = -300, which gives (100 + 300) / 500 = .8.
  // The thumb is .4 of the bar long and so ends flush with it.
  return part() ? (size().h / 2 - y) / std::max(part()->size().h, size().h) : 0;
}

// Back between the ends.
void KScrollBoard::settle() {
  const float y = getContainerY(), inside = std::clamp(y, top(), bottom());
  if (y == inside) return;
  part()->run(easeOut(1.7f, moveTo(.2f, {part()->at().x, inside})));
  if (slider_) slider_->moveToSliderY(thumbAt(inside));
}

bool KScrollBoard::ccTouchBegan(const Touch& touch) {
  if (!hit(touch.at)) return false;
  if (finger_ != -1 || !part()) return true; // a second finger does nothing, here and below
  finger_ = touch.finger;
  way_ = Way::Open;
  coasting_ = false;
  fingerSpeed_ = {};
  part()->stopActions();
  everyFrame(true);
  return true;
}

void KScrollBoard::ccTouchMoved(const Touch& touch) {
  const Vec way = touch.at - touch.start, step = fromWorld(touch.at) - fromWorld(touch.before);
  if (touch.finger != finger_ || way_ == Way::None || !part() || std::hypot(way.x, way.y) < 4) return;
  if (!hit(touch.at)) return release(); // leaving the board ends the drag
  if (way_ == Way::Open) {
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    // A direction that is barred leaves the touch open, so a later move may still choose the other
    // one.
    if (!(sideways ? getDragging() && pages_.size() > 1 : getVerticalDragging() && !guidePoints())) return;
    way_ = sideways ? Way::Sideways : Way::Vertical;
    moved_ = true;
  }
  if (way_ == Way::Vertical) {
    const float most = size().h * furthest;
    setContainerY(std::clamp(getContainerY() + step.y, top() - most, bottom() + most));
    fingerSpeed_.move({0, step.y});
  } else {
    const float most = size().w * letGo, last = -size().w * float(pages_.size() - 1);
    content_->stopActions();
    content_->setAt({std::clamp(content_->at().x + step.x, last - most, most), 0});
    fingerSpeed_.move({step.x, 0});
  }
}

void KScrollBoard::ccTouchEnded(const Touch& touch) {
  if (touch.finger != finger_) return;
  finger_ = -1;
  release();
  moved_ = false;
}

void KScrollBoard::release() {
  const Way way = std::exchange(way_, Way::None);
  const Vec thrown = fingerSpeed_.now();
  if (way == Way::Sideways) {
    int page = int(std::lround(-content_->at().x / size().w));
    // A fast swipe counts from the current page, a slow drag goes to the nearest: with a width of
    // 300 and page 1, x = -420 gives 1, but a throw of -10 gives 2.
    if (std::abs(thrown.x) >= swipe) page = page_ + (thrown.x < 0 ? 1 : -1);
    return gotoPage(std::clamp(page, 0, int(pages_.size()) - 1));
  }
  if (way == Way::Vertical) {
    const float y = getContainerY(), pulled = size().h * letGo;
    if (top() - y > pulled && getPart() > 0) return reloadData(page_, getPart() - 1);
    if (y - bottom() > pulled && getPart() < getPartCount() - 1) return reloadData(page_, getPart() + 1);
    speed_ = std::clamp(thrown.y, -fastest, fastest);
    // Also at speed 0: the next update() then ends the coasting and settles a part left beyond its
    // end.
    coasting_ = true;
  } else if (way == Way::Open) {
    // The touch stopped the part, maybe on its way back, so a tap has to send it off again.
    settle();
  }
}

void KScrollBoard::update(float) {
  if (way_ != Way::None) {
    fingerSpeed_.frame();
  } else if (coasting_ && part()) {
    const float y = getContainerY(), most = size().h * letGo;
    // From 40 the speed lasts 80 frames at .5 a frame; beyond an end it falls by 5 a frame.
    const float brake = y < top() || y > bottom() ? 10 * friction : friction;
    speed_ = std::copysign(std::max(std::abs(speed_) - brake, 0.f), speed_);
    const float next = std::clamp(y + speed_, top() - most, bottom() + most);
    if (next != y + speed_) speed_ = 0;
    setContainerY(next);
    if (speed_ != 0) return;
    coasting_ = false;
    settle();
  } else {
    everyFrame(false);
  }
}

void KScrollBoard::onExit() {
  Layer::onExit();
  finger_ = -1; // the end of the touch will not be heard
  way_ = Way::None;
  moved_ = coasting_ = false;
  content_->stopActions();
  // A slide cut short would leave the board between two pages.
  content_->setAt({-size().w * float(page_), 0});
  setContainerY(std::clamp(getContainerY(), top(), bottom()));
}
