#pragma once
// Boards of items: pages side by side, each of them cut into parts one below the other.
#include "engine/draw/sprite.h"
#include "engine/scene/draggable.h"
#include "support/property.h"

#include <vector>

// The bar beside a board that shows where it stands. Placed by the screen, moved by the board.
class KSlider : public eng::Slice {
public:
  static eng::Ref<KSlider> create() { return eng::make<KSlider>(); }
  KSlider();
  void setSliderH(float viewHeight, float contentHeight);
  void setSliderY(float fraction); // of the thumb's middle; 0 is the lower end
  void moveToSliderY(float fraction);

private:
  eng::Slice* thumb_;
};

// One part of a page: a grid of items, as high as its rows, with hints beyond its ends where another part follows.
// The data source fills it; items are placed from its lower-left corner.
class KScrollBoardContainer : public eng::Layer {
public:
  // `items` of the whole page, of which this part shows the ones from part * itemsPerPart on.
  KScrollBoardContainer(float width, float minimumHeight, eng::Size cell, int items, int itemsPerPart, int part);
  KScrollBoardContainer() : KScrollBoardContainer(0, 0, {}, 0, 1, 0) {} // empty
  PROP(bool, Dragging, true)                                            // up and down
  int getItemCount() const { return count_; }                           // on this part
  int getVerticalPage() const { return part_; }
  int getVerticalPageCount() const { return parts_; }

private:
  friend class KScrollBoard;
  struct Hint {
    eng::Node *pull = nullptr, *release = nullptr;
    void show(bool letGo);
  };
  int part_, parts_, count_;
  Hint previous_, next_;
};

class KScrollBoardDataSource {
public:
  virtual ~KScrollBoardDataSource() = default;
  virtual eng::Ref<KScrollBoardContainer> scrollBoardContainerAtIndex(unsigned page, unsigned part) = 0;
  virtual void turnHorizontalPage(int page) = 0; // this page is shown now
  virtual void turnVerticalPage(int part) = 0;   // this part of it is shown now
};

// A sideways swipe turns the page; pulling past an end and letting go shows the part before or after. The source is
// asked for the first part of all pages at once, the last page first.
class KScrollBoard : public eng::Layer, public eng::Draggable {
public:
  static eng::Ref<KScrollBoard> create(KScrollBoardDataSource* source, eng::Size view, int pages,
                                       KSlider* slider = nullptr);
  KScrollBoard(KScrollBoardDataSource* source, eng::Size view, int pages, KSlider* slider);
  bool init() override;

  void reloadData(int page, int part); // shows another part of a page
  void reloadData(int page);           // all pages from their first part on, and reports the part of this one
  void gotoPage(int page);             // slides there
  void setPage(int page);              // is there at once
  int getPage() const { return page_; }
  float getContainerY() const; // how far the present part is scrolled
  void setContainerY(float y);
  void setBottom() { setContainerY(0); }
  PROP(bool, Dragging, true) // sideways
  bool isMoved() const override { return moved_ || (coasting_ && rushes(speed_)); }

  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  void update(float dt) override;

private:
  enum class Way { None, Open, Vertical, Sideways };
  KScrollBoardContainer* container() const; // the one that is shown
  float top() const;                        // its y that shows its upper end
  float bottom() const;
  float thumbAt(float y) const;
  void updateSlider();
  void show(int page);
  void reportPage(int page);
  void reportPart(int page);
  void release();
  void settle();

  eng::Listeners<KScrollBoardDataSource, 1> source_;
  eng::Weak<KSlider> slider_;
  eng::Node* content_;
  std::vector<eng::Weak<KScrollBoardContainer>> containers_; // one a page
  int page_ = 0;
  int finger_ = -1;
  Way way_ = Way::None;
  eng::FingerSpeed fingerSpeed_;
  float speed_ = 0; // of coasting, in points a frame
  bool moved_ = false, coasting_ = false;
};
