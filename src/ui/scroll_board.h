#pragma once
// Boards of items: pages side by side, each of them cut into parts one below the other. The items come from a function,
// as the rows of an LTableView do:
//
//   auto* board = put(this, KScrollBoard::create(DS(280, 260), slider), {.at = DP(18, 40)});
//   board->addPage(DS(55, 63), [this] { return int(heroes.size()); }, [this](int index) { return icon(heroes[index]);
//   }); board->reloadData(0); // after each change of the data
//
// An item is any node. Buttons on it (LMenu, LButton, or items of a KMenu) take taps, and drags go to the board.
#include "engine/draw/sprite.h"
#include "engine/scene/draggable.h"
#include "support/property.h"

#include <limits>
#include <string>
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

// A sideways swipe turns the page; pulling past an end and letting go shows the part before or after.
class KScrollBoard : public eng::Layer, public eng::Draggable {
public:
  static eng::Ref<KScrollBoard> create(eng::Size view, KSlider* slider = nullptr);
  KScrollBoard(eng::Size view, KSlider* slider);
  // Beside the last one: a grid of cells, with the items in their middles. With more than a part holds, in parts.
  void addPage(eng::Size cell, eng::Call<int()> count, eng::Call<eng::Ref<eng::Node>(int)> item,
               int itemsPerPart = std::numeric_limits<int>::max());
  // What pages without items say; to be set before adding them.
  void setEmptyNote(std::string_view keyOrText) { emptyNote_ = keyOrText; }
  void setTurned(eng::Call<void()> turned); // called now, and after each change of the page or part that is shown

  void reloadData(int page, int part); // builds this part of a page anew, and shows it there
  void reloadData(int page);           // all pages from their first part on, and shows this one
  void gotoPage(int page);             // slides there
  void setPage(int page);              // is there at once
  int getPage() const { return page_; }
  int getPart() const; // of this page, from 0
  int getPartCount() const;
  eng::Node* getItem(int page, int index) const; // none when another part of the page is shown
  float getContainerY() const;                   // how far the present part is scrolled
  void setContainerY(float y);
  void setBottom() { setContainerY(0); }
  PROP(bool, Dragging, true)         // sideways, where there are several pages
  PROP(bool, VerticalDragging, true) // up and down
  bool isMoved() const override { return moved_ || (coasting_ && rushes(speed_)); }

  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  void update(float dt) override;

private:
  class Part;
  struct Page {
    eng::Size cell;
    eng::Call<int()> count;
    eng::Call<eng::Ref<eng::Node>(int)> item;
    int itemsPerPart;
    Part* shown = nullptr;
  };
  enum class Way { None, Open, Vertical, Sideways };
  bool has(int page) const { return page >= 0 && page < int(pages_.size()); }
  Part* part() const; // the one that is shown
  void build(int page, int part);
  float top() const; // its y that shows its upper end
  float bottom() const;
  float thumbAt(float y) const;
  void updateSlider();
  void show(int page);
  void release();
  void settle();

  eng::Call<void()> turned_;
  eng::Weak<KSlider> slider_;
  eng::Node* content_;
  std::vector<Page> pages_;
  std::string emptyNote_;
  int page_ = 0;
  int finger_ = -1;
  Way way_ = Way::None;
  eng::FingerSpeed fingerSpeed_;
  float speed_ = 0; // of coasting, in points a frame
  bool moved_ = false, coasting_ = false;
};
