// The player's fragments of heroes: one cell for each hero that they belong to, or, to choose some of them, one for
// each kind.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "growth/fragment_choice.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/quantity_selector.h"
#include "ui/scroll_board.h"

#include <algorithm>
#include <functional>
#include <tuple>

using namespace eng;

// Shows the player's hero fragments on a scrolling board, in one of two ways decided by about_.
// Without it there is a cell per hero that opens the compound view; with it there is a cell per
// kind, and taps build up chosen_, which confirm() hands to whoever asked. readRows() turns the
// fragment system's list into heroes_ and kinds_, and the board fetches its cells from these by
// index, so they must be rebuilt before the board reloads. Notifications and the notice from the
// diamond shop both take that path.
static auto* fragments() { return KFragmentSystem::shareKFragmentSystem(); }

namespace {

// What the player has of a hero.
struct KCardFragmentInfo {
  int hero = 0, pieces = 0;
  int complete = 0, missing = 0; // kinds of which there are enough, and others
};

// Heroes that cannot be made of fragments are left out.
std::vector<KCardFragmentInfo> heroesOfFragments() {
  std::vector<KCardFragmentInfo> heroes;
  for (auto& owned : fragments()->getFragmentInfoModelList()) {
    KCardFragmentInfo hero{.hero = owned->getFragmentInfo()->getCardSerialNum()};
    const auto* recipe = fragments()->getCompoundFragmentInfoByCardSerialNum(hero.hero);
    // Several kinds can belong to one hero, so he may turn up again in the list; he is counted the
    // first time only.
    if (!recipe || std::ranges::count(heroes, hero.hero, &KCardFragmentInfo::hero)) continue;
    // Goes through the recipe, not the owned fragments, so kinds that the player lacks count as
    // missing. If 3, 2 and 1 are needed and 5, 1 and 0 are there, pieces is 6, complete 1 and
    // missing 2.
    for (auto& need : recipe->getFragmentArr()) {
      const int count = fragments()->countOf(need.serial);
      hero.pieces += count;
      (count >= need.count ? hero.complete : hero.missing)++;
    }
    if (hero.pieces > 0) heroes.push_back(hero);
  }
  return heroes;
}

constexpr Size cellSize{67, 100}; // in units
// The board is four cells wide, so 40 make ten full rows.
constexpr int cellsOfPart = 40;

class FragmentCell : public LButton {
public:
  FragmentCell(int hero, int part) {
    setBgTexture(Normal, "fragment_layer_cell_bg.png");
    setSize(getBackGround(Normal)->size());
    head_ = put<Node>(this, LHearCard::createHeadFragmentWithHeroId(hero, part), {.at = middle() + DP(-1, 8), .z = 1});
    // An empty node stands in for the head, so that mark, count and tick still have a parent.
    if (!head_) head_ = put(this, make<Node>(), {.z = 1});
    const auto& name = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName();
    put(this, heroName(name, D(10), D(48)), {.at = {size().w / 2, D(13)}, .z = 1});
  }
  void markComplete() {
    auto mark = picture("blacksmith_ok.png");
    const Vec at{head_->size().w - mark->size().w / 2, head_->size().h - mark->size().h / 2};
    put(head_, mark, {.at = at, .z = 99});
  }
  // Can be called again on the same cell, so the old count and tick go first. 3 chosen of 12 gives
  // "3:12", none chosen gives "12", and 1500 owned is shown as 999.
  void showCount(int chosen, int owned) {
    constexpr int most = 999;
    chosen = std::min(chosen, most);
    owned = std::min(owned, most);
    if (count_) count_->remove();
    if (tick_) tick_->remove();
    count_ = put(
        head_,
        digits(chosen ? fmt("%d:%d", chosen, owned) : fmt("%d", owned), "other/toll_max_star_number.png", DS(8, 11.5f)),
        {.at = DP(7, 7), .anchor = {0, 0}, .z = 99});
    if (chosen) tick_ = put(head_, picture("card_have_chosen_icon.png"), {.at = DP(9, 51), .z = 99});
  }

private:
  Node* head_;
  Weak<Node> count_, tick_;
};

class KFragmentLayer : public FramedScreen, public KFragmentSystemNotification, public LSelectDelegate {
public:
  explicit KFragmentLayer(FragmentChoice* about) : FramedScreen("blacksmith_fragment_title.png"), about_(about) {
    if (about_) chosen_ = about_->now;
    // The rows must be there before the board asks for their number and their cells.
    readRows();
    auto* frame = addFrame(54, 236, 287);
    auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(6), frame->size().h / 2}, .z = 11});
    slider->setSize({slider->size().w, frame->size().h - D(20)});
    board_ = put(frame, KScrollBoard::create({4 * D(cellSize.w), frame->size().h - D(2)}, slider), {.at = DP(4, 1)});
    board_->setEmptyNote("B-389");
    board_->addPage(DS(cellSize.w, cellSize.h), {this, [this] { return int(about_ ? kinds_.size() : heroes_.size()); }},
                    {this, [this](int index) { return about_ ? kindCell(index) : heroCell(index); }}, cellsOfPart);

    left_ = put(this, text("", D(9)), {.at = DP(24, 42), .anchor = {0, .5f}, .z = 11});
    auto* page = put(this, text("", D(9)), {.at = DP(24, 28), .anchor = {0, .5f}, .z = 11});
    // At least one page is named, so that an empty board does not claim to have 0 pages.
    board_->setTurned({this, [=, this] {
                         page->setText(words("L-120", board_->getPart() + 1, std::max(board_->getPartCount(), 1)));
                       }});
    put(this,
        about_ ? captioned("btn_confirm_normal.png", DS(88, 39), {this, &KFragmentLayer::confirm})
               : captioned("fragment_get_word.png", DS(92, 39), [] { pushScreen(screen("WPrepaidExchange")); }),
        {.at = DP(256, 34), .z = 12});
    showLeft();
    // Registered before the request below, so that its answer finds this screen listening.
    fragments()->registerNotificationList(this);
    // WPrepaidExchange posts this when it is left. The 0 stands for success, without which the
    // rows would not be read again.
    notices::on(this, "K_Fragment_refresh_notification", [this] { fragmentListNotification(0); });
    if (!fragments()->getIsInited()) fragments()->requestInitData(); // the login has not brought them
  }

private:
  // What is shown.

  // Heroes who are nearly complete come first. To choose from, kinds stand beside others of their hero, those with the
  // most pieces first.
  void readRows() {
    heroes_ = heroesOfFragments();
    if (!about_) {
      // Sorts downwards, with missing negated so that fewer missing kinds win: a hero with 0
      // missing precedes one with 1 missing, however many pieces that one has. The hero's number
      // settles ties, so equal heroes do not change places between readings.
      std::ranges::sort(heroes_, std::greater(),
                        [](auto& hero) { return std::tuple(-hero.missing, hero.complete, hero.pieces, hero.hero); });
      return;
    }
    std::ranges::stable_sort(heroes_, std::greater(), &KCardFragmentInfo::pieces);
    kinds_.clear();
    for (auto& hero : heroes_) {
      // An index rather than an iterator, since push_back may move the vector. Only what lies from
      // here on is sorted by part, which leaves the heroes before it in place.
      const auto first = std::ssize(kinds_);
      for (auto& owned : fragments()->getFragmentInfoModelList())
        if (owned->getFragmentInfo()->getCardSerialNum() == hero.hero) kinds_.push_back(owned);
      std::stable_sort(kinds_.begin() + first, kinds_.end(), [](auto& a, auto& b) {
        return a->getFragmentInfo()->getPartId() < b->getFragmentInfo()->getPartId();
      });
    }
  }

  void fragmentListNotification(int code) override {
    if (code != 0) return;
    readRows();
    board_->reloadData(0);
  }

  Ref<Node> heroCell(int index) {
    const auto& hero = heroes_[size_t(index)];
    auto cell = make<FragmentCell>(hero.hero, 0);
    if (hero.missing == 0) cell->markComplete();
    cell->setTarget(this, [=, this] {
      // The view gets the heroes in the order of the board, so that the index of the tapped one
      // fits.
      auto heroes = list();
      for (auto& one : heroes_) heroes->add(one.hero);
      pushScreen(screen("ZCompoundFragmentView", list({heroes, index})));
    });
    return cell;
  }

  Ref<Node> kindCell(int index) {
    // A reference of its own keeps the kind alive for the tap, even after readRows() has emptied
    // kinds_.
    const auto kind = kinds_[size_t(index)];
    auto cell = make<FragmentCell>(kind->getFragmentInfo()->getCardSerialNum(), kind->getFragmentInfo()->getPartId());
    cell->showCount(chosenOf(*kind), kind->getFragmentNum());
    cell->setTarget(this, [=, this] { tapKind(kind); });
    return cell;
  }

  void showLeft() {
    // The limit counts kinds, not pieces: with a limit of 30 and 4 kinds chosen, 26 are left,
    // however many pieces were taken of them.
    if (about_) left_->setText(words("B-604", about_->limit - int(chosen_.size())));
  }

  // The choice.

  int chosenOf(const KFragmentInfoModel& kind) const {
    // A result of 0 means not chosen, which works because choose() stores no entry with a count of
    // 0.
    for (auto& chosen : chosen_)
      if (chosen->getFragmentSerialNum() == kind.getFragmentSerialNum()) return chosen->getFragmentNum();
    return 0;
  }

  void tapKind(const Ref<KFragmentInfoModel>& kind) {
    // A second tap takes the kind out again. This comes before the limit, so that a full choice
    // can still be reduced.
    if (chosenOf(*kind) > 0) return choose(kind, 0);
    if (int(chosen_.size()) >= about_->limit) return;
    // With a single piece there is nothing to ask. Otherwise asked_ holds the kind until the
    // selector answers through relustNumber().
    if (kind->getFragmentNum() <= 1) return choose(kind, kind->getFragmentNum());
    asked_ = kind;
    auto selector = LSelectLayer::create();
    selector->setDelegate(this);
    selector->setMaxNumber(kind->getFragmentNum());
    selector->setNumber(kind->getFragmentNum());
    overlayScreen(selector);
  }
  void relustNumber(int number) override {
    if (asked_ && number > 0) choose(asked_, number);
  }

  void choose(const Ref<KFragmentInfoModel>& kind, int count) {
    // An earlier entry goes first, so that a kind is not in the choice twice and does not count
    // twice against the limit.
    std::erase_if(chosen_,
                  [&](auto& chosen) { return chosen->getFragmentSerialNum() == kind->getFragmentSerialNum(); });
    // The chosen count gets a model of its own; written into the one in kinds_, it would change
    // what the player seems to own.
    if (count > 0) chosen_.push_back(make<KFragmentInfoModel>(kind->getFragmentInfo(), count));
    const auto found =
        std::ranges::find(kinds_, kind->getFragmentSerialNum(), [](auto& one) { return one->getFragmentSerialNum(); });
    // Only the cell of this kind is updated, not the whole board, and only if the board has an
    // item at that place.
    if (found != kinds_.end())
      if (auto* cell = as<FragmentCell>(board_->getItem(0, int(found - kinds_.begin()))))
        cell->showCount(count, (*found)->getFragmentNum());
    showLeft();
  }

  void confirm() {
    if (chosen_.empty()) return void(alert("B-605"));
    const auto about = about_; // the screen goes with its own
    // Copied before closing, because the members go with the screen. The receiver is told last,
    // when this screen is already closed.
    const FragmentList chosen = chosen_;
    closeScreen(this);
    about->chosen(chosen);
  }

  const Ref<FragmentChoice> about_; // none: only shows them
  std::vector<KCardFragmentInfo> heroes_;
  FragmentList kinds_, chosen_;
  Ref<KFragmentInfoModel> asked_; // how many of it
  KScrollBoard* board_;
  Label* left_;
};

const screens::Row row("KFragmentLayer",
                       [](const Value& about) { return make<KFragmentLayer>(about.as<FragmentChoice>()); });

} // namespace
