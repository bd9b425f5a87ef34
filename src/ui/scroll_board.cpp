#include "ui/scroll_board.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "ui/guide_hooks.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {
constexpr float letGo = .3f, furthest = .4f; // of the view: pulled so far, the next part comes; and no further
constexpr float swipe = 8, fastest = 40, friction = .5f; // in points a frame
} // namespace

// The bar

KSlider::KSlider() : Slice(nullptr) {
  setPicture("tableView_slider_out.png");
  setClip(true);
  thumb_ = put(this, slice("tableView_slider_in.png"), {.at = middle(), .z = 99});
  thumb_->setSize({size().w - D(2), size().h});
}

void KSlider::setSliderH(float viewHeight, float contentHeight) {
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

// One part of a page

KScrollBoardContainer::KScrollBoardContainer(float width, float minimumHeight, Size cell, int items, int itemsPerPart,
                                             int part)
    : part_(part), parts_((items + itemsPerPart - 1) / itemsPerPart),
      count_(std::clamp(items - part * itemsPerPart, 0, itemsPerPart)) {
  static constexpr int pointing[] = {1015, 1005, 80, 119}; // steps of the guide that point at items
  setDragging(std::ranges::find(pointing, guideHooks.getGuideSerialNum()) == std::end(pointing));
  const int columns = std::max(cell.w > 0 ? int(width / cell.w) : 1, 1), rows = (count_ + columns - 1) / columns;
  setSize({width, std::floor(std::max(float(rows) * cell.h + D(10), minimumHeight))});
  const auto hint = [&](std::string_view key, float y, bool hidden) {
    auto label = text(words(key), D(12));
    const float away = y > 0 ? label->size().h : -label->size().h;
    return put(this, label, {.at = {width / 2, y + away}, .hidden = hidden});
  };
  if (part > 0) previous_ = {hint("K-007", size().h, false), hint("K-008", size().h, true)};
  if (part < parts_ - 1) next_ = {hint("K-009", 0, false), hint("K-010", 0, true)};
}

void KScrollBoardContainer::Hint::show(bool letGo) {
  if (!pull) return;
  pull->setVisible(!letGo);
  release->setVisible(letGo);
}

// The board

Ref<KScrollBoard> KScrollBoard::create(KScrollBoardDataSource* source, Size view, int pages, KSlider* slider) {
  return make<KScrollBoard>(source, view, pages, slider);
}

KScrollBoard::KScrollBoard(KScrollBoardDataSource* source, Size view, int pages, KSlider* slider)
    : slider_(slider), content_(put(this, make<Node>())), containers_(size_t(std::max(pages, 0))) {
  source_.add(source);
  setSize(view);
  setClip(true);
  takeTouches({.priority = -128, .swallow = true, .list = true});
}

bool KScrollBoard::init() {
  for (int page = int(containers_.size()); page-- > 0;) reloadData(page, 0);
  return true;
}

KScrollBoardContainer* KScrollBoard::container() const {
  return containers_.empty() ? nullptr : containers_[size_t(page_)].get();
}

float KScrollBoard::top() const { return container() ? size().h - container()->size().h : 0; }
float KScrollBoard::bottom() const { return std::max(top(), 0.f); }

void KScrollBoard::reloadData(int page, int part) {
  if (page < 0 || page >= int(containers_.size())) return;
  Ref<Node> keep(this);
  Ref<KScrollBoardContainer> made;
  source_.each([&](auto& source) { made = source.scrollBoardContainerAtIndex(unsigned(page), unsigned(part)); });
  if (!made) made = make<KScrollBoardContainer>();
  auto* old = containers_[size_t(page)].get();
  const bool back = old && old->getVerticalPage() > part; // then its lower end is shown
  made->setAt({size().w * float(page), back ? 0 : size().h - made->size().h});
  containers_[size_t(page)] = made;
  if (old) old->remove();
  content_->add(made);
  if (old) reportPart(page);
  else reportPage(page);
}

void KScrollBoard::reloadData(int page) {
  Ref<Node> keep(this);
  for (int each = int(containers_.size()); each-- > 0;) reloadData(each, 0);
  reportPart(page);
}

void KScrollBoard::show(int page) {
  page_ = page;
  if (slider_) slider_->setSliderH(size().h, container()->size().h);
  updateSlider();
}

void KScrollBoard::reportPart(int page) {
  if (page < 0 || page >= int(containers_.size())) return;
  show(page);
  source_.tell(&KScrollBoardDataSource::turnVerticalPage, container()->getVerticalPage());
}

void KScrollBoard::reportPage(int page) {
  if (page < 0 || page >= int(containers_.size())) return;
  show(page);
  source_.tell(&KScrollBoardDataSource::turnHorizontalPage, page);
}

void KScrollBoard::setPage(int page) {
  gotoPage(page);
  content_->stopActions();
  content_->setAt({-size().w * float(page_), 0});
}

void KScrollBoard::gotoPage(int page) {
  if (page < 0 || page >= int(containers_.size())) return;
  Ref<Node> keep(this);
  speed_ = 0;
  setContainerY(std::clamp(getContainerY(), top(), bottom())); // of the page that is left
  content_->stopActions();
  content_->run(easeOut(1.7f, moveTo(.2f, {-size().w * float(page), 0})));
  reportPage(page);
}

float KScrollBoard::getContainerY() const { return container() ? container()->at().y : 0; }

void KScrollBoard::setContainerY(float y) {
  auto* shown = container();
  if (!shown) return;
  shown->stopActions();
  shown->setAt({shown->at().x, y});
  shown->previous_.show(top() - y > size().h * letGo);
  shown->next_.show(y - bottom() > size().h * letGo);
  updateSlider();
}

void KScrollBoard::updateSlider() {
  if (slider_) slider_->setSliderY(thumbAt(getContainerY()));
}

// The thumb is to the bar what the view is to the container.
float KScrollBoard::thumbAt(float y) const {
  return container() ? (size().h / 2 - y) / std::max(container()->size().h, size().h) : 0;
}

// Back between the ends.
void KScrollBoard::settle() {
  const float y = getContainerY(), inside = std::clamp(y, top(), bottom());
  if (y == inside) return;
  container()->run(easeOut(1.7f, moveTo(.2f, {container()->at().x, inside})));
  if (slider_) slider_->moveToSliderY(thumbAt(inside));
}

bool KScrollBoard::ccTouchBegan(const Touch& touch) {
  if (!hit(touch.at)) return false;
  if (finger_ != -1 || !container()) return true; // a second finger does nothing, here and below
  finger_ = touch.finger;
  way_ = Way::Open;
  coasting_ = false;
  fingerSpeed_ = {};
  container()->stopActions();
  everyFrame(true);
  return true;
}

void KScrollBoard::ccTouchMoved(const Touch& touch) {
  const Vec way = touch.at - touch.start, step = fromWorld(touch.at) - fromWorld(touch.before);
  if (touch.finger != finger_ || way_ == Way::None || !container() || std::hypot(way.x, way.y) < 4) return;
  if (!hit(touch.at)) return release(); // leaving the board ends the drag
  if (way_ == Way::Open) {
    const bool sideways = std::abs(way.x) > std::abs(way.y);
    if (!(sideways ? getDragging() : container()->getDragging())) return;
    way_ = sideways ? Way::Sideways : Way::Vertical;
    moved_ = true;
  }
  if (way_ == Way::Vertical) {
    const float most = size().h * furthest;
    setContainerY(std::clamp(getContainerY() + step.y, top() - most, bottom() + most));
    fingerSpeed_.move({0, step.y});
  } else {
    const float most = size().w * letGo, last = -size().w * float(containers_.size() - 1);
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
    if (std::abs(thrown.x) >= swipe) page = page_ + (thrown.x < 0 ? 1 : -1);
    return gotoPage(std::clamp(page, 0, int(containers_.size()) - 1));
  }
  if (way == Way::Vertical) {
    const float y = getContainerY(), pulled = size().h * letGo;
    const int part = container()->getVerticalPage();
    if (top() - y > pulled && part > 0) return reloadData(page_, part - 1);
    if (y - bottom() > pulled && part < container()->getVerticalPageCount() - 1) return reloadData(page_, part + 1);
    speed_ = std::clamp(thrown.y, -fastest, fastest);
    coasting_ = true;
  } else if (way == Way::Open) {
    settle();
  }
}

void KScrollBoard::update(float) {
  if (way_ != Way::None) {
    fingerSpeed_.frame();
  } else if (coasting_ && container()) {
    const float y = getContainerY(), most = size().h * letGo;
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
  content_->setAt({-size().w * float(page_), 0});
  setContainerY(std::clamp(getContainerY(), top(), bottom()));
}
