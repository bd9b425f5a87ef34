#pragma once
// Lists of rows that follow the finger, coast and spring back. The rows come from a function:
//
//   auto* list = put(this, LTableView::create(D(300)), {.at = DP(10, 60)});
//   list->setRows([this] { return int(mails.size()); }, [this](int index) { return make<MailRow>(mails[index]); });
//   list->setTapped({this, [this](LTableViewCell*, int index) { open(mails[index]); }});
//   list->readData(true); // after each change of the data, once the list is on stage
//
// A screen with more to say is a data source and a delegate instead.
#include "engine/scene/draggable.h"
#include "ui/table_cell.h"

#include <algorithm>
#include <vector>

class LIndicator;
class LPullShowSprite;

class LTableViewDataSource {
public:
  virtual ~LTableViewDataSource() = default;
  virtual eng::Ref<LTableViewCell> tableCellAtIndex(LTableView* table, unsigned index) = 0; // a new one
  virtual unsigned numberfRowsInTableView(LTableView* table) = 0;
};

class LTableViewDelegate {
public:
  virtual ~LTableViewDelegate() = default;
  virtual void tableCellTouched(LTableView*, LTableViewCell*, unsigned) {}   // tapped, or selected
  virtual void tableCellNoTouched(LTableView*, LTableViewCell*, unsigned) {} // no longer selected
  virtual void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned) {}
  virtual void tableViewUpdate(LTableView*) {} // the rows have been laid out
  // Deletes the row's data; false leaves the row in its place.
  virtual bool removeTableCell(LTableView*, LTableViewCell*, unsigned) { return false; }
};

// Only the rows of one page exist; pulling past an end turns the page. Rows are as high as they come, and sound when
// tapped. The list is as wide as its first row unless it got a size.
class LTableView : public eng::Layer, public eng::Draggable {
public:
  static eng::Ref<LTableView> create(float height) { return eng::make<LTableView>(height); }
  explicit LTableView(float height);

  void setRows(eng::Call<int()> count, eng::Call<eng::Ref<LTableViewCell>(int index)> row);
  void setTapped(eng::Call<void(LTableViewCell*, int index)> tapped); // hears every tap, and nothing is selected
  // Both are held weakly.
  void setTableViewDataSource(eng::Listener<LTableViewDataSource> source) { source_.set(source); }
  void setTableViewDelegate(eng::Listener<LTableViewDelegate> delegate) { delegate_.set(delegate); }

  void readData(bool toTop);                                // builds the rows anew and forgets the selection
  void reLoadData();                                        // keeps it
  LTableViewCell* getTableViewCellAtIndex(int index) const; // none when the row is not on this page
  int getNumberOfRows();
  float getTableViewHight() const { return rowsHeight_; } // of this page's rows

  // Selection. Without plain taps, a list selects up to as many rows as this says; 0 takes no taps at all.
  int getSelectedCount() const { return selectable_; }
  void setSelectedCount(int rows);
  PROP(bool, IsCellTouch0Selected, false) // plain taps: rows are told of, not selected
  PROP(bool, CanCancelOne, false)         // another tap takes a single selection back
  int getSelectedCountInCurrent() const { return int(selected_.size()); }
  void setSelectedArray(std::vector<int> rows);     // tells nobody
  void setNoPitchOnOfArray(LTableViewCell* cell);   // deselects it and tells the delegate
  void setNoClickOtherArray(std::vector<int> rows); // the only ones that take no taps
  PROP(bool, TapSound, false)                       // of its rows; buttons on them have their own

  // Single rows, by their index; the data has changed before.
  LTableViewCell* insertTableCellAtIndex(int index);
  LTableViewCell* insertFirstTableCell() { return insertTableCellAtIndex(0); }
  LTableViewCell* insertLastTableCell() { return insertTableCellAtIndex(first() + int(cells_.size())); }
  void replaceTableCellAtIndex(int index);
  void exchangeTableCellAtIndex(int a, int b);
  void removeTableCellAtIndex(int index, bool animated); // if the delegate agrees
  void removeFirstTableCell(bool animated) { removeTableCellAtIndex(first(), animated); }
  void removeLastTableCell(bool animated) { removeTableCellAtIndex(first() + int(cells_.size()) - 1, animated); }

  // Scrolling and pages.
  PROP(bool, TouchMoved, true)        // false: rows take taps, but the list does not scroll
  PROP(bool, CanSkip, true)           // elastic ends, and pulling past them turns the page
  PROP(bool, GestureLockState, false) // leaves sideways swipes to what lies on the rows
  PROP(bool, Edit, false)             // a sideways swipe shows a row's delete button
  PROP(int, MaxNumberOfPages, 30)     // rows on a page
  int getPage() const { return page_ + 1; }
  int getMaxPage() const { return maxPage_ + 1; }
  void setPage(int page);                         // from 0
  eng::Node* getNode() const { return content_; } // its y tells how far the list is scrolled
  void setNodePosY(float y);
  void showRow(int index); // at the top, as far as the list reaches
  bool isMoved() const override { return moved_ || turning_ || (finger_ == -1 && rushes(speed_)); }

  void setPriority(int priority); // of the list and its rows
  void setIndicatorPointOff(float x);
  void setIndicatorScaleX(float scale);
  void setBackGround(std::string_view picture);  // fills the list and does not scroll
  void setEmptyNote(std::string_view keyOrText); // shown while there are no rows, in the width of the frame

  void setSize(eng::Size size) override;
  void onEnter() override;
  void onExit() override;
  bool ccTouchBegan(const eng::Touch& touch) override;
  void ccTouchMoved(const eng::Touch& touch) override;
  void ccTouchEnded(const eng::Touch& touch) override;
  void ccTouchCancelled(const eng::Touch& touch) override { ccTouchEnded(touch); }

protected:
  void update(float dt) override;

private:
  friend LTableViewCell; // tells what happens to it:
  void setTouchPitchOn(LTableViewCell* cell);
  void setTouchImageView(LTableViewCell* cell);
  void removeTableCell(LTableViewCell* cell);
  void joinEditing(LTableViewCell* cell);
  void closeEditing() { editing_ = nullptr; }
  bool isEditing() const { return getEdit() && editing_; }

  int first() const { return page_ * getMaxNumberOfPages(); } // index on this page
  float top() const { return size().h; }                      // the content's y that shows the first row
  float bottom() const { return std::max(size().h, rowsHeight_); }
  eng::Ref<LTableViewCell> newCell(int index);
  void rebuild(bool toTop);
  void build();
  void layOut();
  void mark(bool selected);
  void select(LTableViewCell* cell);
  void tellTouched(LTableViewCell* cell);
  void settle();
  void showHints();
  bool turnAfter(int by) const;
  void turnPage(int by);
  void slidePage(int by);
  void finishTurn();

  eng::Call<int()> count_;
  eng::Call<eng::Ref<LTableViewCell>(int)> row_;
  eng::Call<void(LTableViewCell*, int)> tapped_;
  eng::Listeners<LTableViewDataSource, 1> source_;
  eng::Listeners<LTableViewDelegate, 1> delegate_;

  eng::Node *window_, *content_, *rows_; // one in the other; the first cuts off what lies outside the list
  eng::Weak<eng::Node> leaving_;         // the rows of the page before, while a page turns
  eng::Sprite* background_ = nullptr;
  eng::Weak<eng::Node> emptyNote_;
  LIndicator* indicator_;
  LPullShowSprite *next_, *previous_; // hints below the last and above the first row
  std::vector<LTableViewCell*> cells_;
  std::vector<int> selected_, untouchable_; // indexes in the whole list
  eng::Weak<LTableViewCell> editing_;       // shows its delete button
  int selectable_ = 0, page_ = 0, maxPage_ = 0;
  float rowsHeight_ = 0;
  bool stale_ = true; // the rows must be built on entering the stage
  bool turning_ = false;
  // The touch that scrolls.
  int finger_ = -1;
  enum class Way { Open, Vertical, Sideways } way_ = Way::Open;
  bool moved_ = false;
  eng::FingerSpeed fingerSpeed_;
  float speed_ = 0; // of coasting, in points a frame
};
