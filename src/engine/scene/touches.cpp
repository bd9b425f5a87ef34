/*
 * Sends each finger's touch to the nodes that claim it, and each key to the youngest taker that
 * accepts it. Entries are kept sorted in the order of asking, which rests on the dialog and cover
 * computed for each. A Down asks them and records the claimers; Move, Up and Cancel then go to
 * these claimers alone. Nodes may leave, join or cancel touches while they are being told, so
 * entries are shared and marked as left, lists are copied before they are walked, and fingers are
 * looked up again after a claim.
 */
#include "engine/scene/touches.h"

#include "engine/scene/draggable.h"

#include <algorithm>
#include <limits>

namespace eng {
namespace {
// Counts the dialogs below an entry, 0 when it lies on none.
int depth(const Touches::Entry* entry) {
  int dialogs = 0;
  while ((entry = entry->dialog.get())) dialogs++;
  return dialogs;
}

// Dialogs cover only what has such a priority, too: alerts and their like go by the number alone.
int level(const Touches::Entry& entry) { return std::min(entry.rule.priority, -200); }

// Lower priorities first, of equals the youngest. A dialog goes before all that it covers, and what lies on it is as
// young as can be without being older than the next dialog.
bool askedBefore(const std::shared_ptr<Touches::Entry>& first, const std::shared_ptr<Touches::Entry>& second) {
  // The deeper of the two is first raised to the depth of the other, so that both can then climb
  // in step.
  const int above = depth(first.get()) - depth(second.get());
  const Touches::Entry *a = first.get(), *b = second.get();
  for (int i = 0; i < above; i++) a = a->dialog.get();
  for (int i = 0; i > above; i--) b = b->dialog.get();
  // One lies on the other, and the upper goes first. For an entry compared with itself above is 0,
  // and the false keeps the order strict, as std::sort requires.
  if (a == b) return above > 0;
  // Climbs until both lie on the same dialog or on none. Being equally deep, they run out
  // together.
  for (; a->dialog != b->dialog; a = a->dialog.get()) b = b->dialog.get();
  // Priorities 0 and -128 are both level -200, so the cover decides before the exact number does.
  // A priority of -300 keeps its own level and goes first.
  if (level(*a) != level(*b)) return level(*a) < level(*b);
  if (a->cover != b->cover) return a->cover > b->cover;
  if (a->rule.priority != b->rule.priority) return a->rule.priority < b->rule.priority;
  // An entry that stands for itself counts with its age, a dialog that stands for something on it
  // with ageAbove.
  return (a == first.get() ? a->age : a->ageAbove) > (b == second.get() ? b->age : b->ageAbove);
}

// True for the node itself, too, and false when the climb ends without meeting it.
bool isBelow(const Node* below, const Node* node) {
  while (node && node != below) node = node->parent();
  return node;
}

// Which of two nodes is drawn later; what lies on a node comes after it.
bool isDrawnOver(const Node* node, const Node* other) {
  // Climbs from node until an ancestor is shared with other, remembering the child through which
  // each came. If one of these is missing, one node lies on the other, or they are the same.
  // Otherwise the child found first from the end of the list is drawn later. Nodes without a
  // common ancestor give false.
  for (const Node* branch = nullptr; node; branch = std::exchange(node, node->parent())) {
    const Node* otherBranch = nullptr;
    const Node* above = other;
    while (above && above != node) otherBranch = std::exchange(above, above->parent());
    if (!above) continue;
    if (!branch || !otherBranch) return branch;
    for (int i = node->count(); i-- > 0;)
      if (node->childAt(i) == branch || node->childAt(i) == otherBranch) return node->childAt(i) == branch;
  }
  return false;
}

// Dialogs claim touches anywhere, and pages take keys, unless they have slid off the window.
bool isAway(const Node& page) {
  // Only the horizontal position counts. In a window 960 wide, a page of that width is away at x =
  // -960, where its right edge is 0, and at x = 960, but not at x = -900.
  const float left = page.toWorld({}).x, right = page.toWorld({page.size().w, 0}).x;
  return (left < 0 && right < 1) || left > stage().windowSize().w - 1;
}
} // namespace

bool Draggable::drags(const Node* node) {
  for (; node; node = node->parent())
    if (auto* one = as<const Draggable>(node); one && one->isMoved()) return true;
  return false;
}

// In a window 960 wide the limit is 6, in either direction.
bool Draggable::rushes(float speed) { return std::abs(speed) > stage().windowSize().w / 160; }

void FingerSpeed::frame() {
  // A finger may rest for two frames and keep its speed; from the third on it is zero.
  still_ = sinceFrame_ != Vec{} ? 0 : still_ + 1;
  lastFrame_ = still_ < 3 ? now() : Vec{};
  sinceFrame_ = {};
}

Touches& Touches::all() {
  static auto* touches = new Touches; // static nodes leave it at exit
  return *touches;
}

std::shared_ptr<Touches::Entry> Touches::join(Node& node, TouchRule rule) {
  // Ages grow by 2, which leaves a free number between neighbours for ageAbove.
  auto entry = std::make_shared<Entry>(Entry{&node, rule, joined_ += 2});
  // A new dialog can change the dialog and cover of other entries, so everything is sorted again.
  // Any other entry affects only itself and is inserted at its place.
  if (rule.leads) {
    dialogs_.push_back(entry);
    entries_.push_back(entry);
    sort();
  } else {
    entry->dialog = dialogOf(*entry);
    entry->cover = coverOf(*entry);
    entries_.insert(std::lower_bound(entries_.begin(), entries_.end(), entry, askedBefore), entry);
  }
  return entry;
}

void Touches::leave(Entry& entry) {
  // Claimer lists and the copy walked in ask may still hold the entry, and they skip it by this
  // mark.
  entry.left = true;
  const auto same = [&](auto& other) { return other.get() == &entry; };
  std::erase_if(entries_, same);
  if (std::erase_if(dialogs_, same)) sort();
}

void Touches::rejoin(Entry& entry, TouchRule rule) {
  entry.rule = rule;
  entry.age = joined_ += 2;
  sort();
}

void Touches::setPriority(Entry& entry, int priority) {
  entry.rule.priority = priority;
  sort();
}

// The dialog that it lies on, unless it goes before whole dialogs.
std::shared_ptr<Touches::Entry> Touches::dialogOf(const Entry& entry) const {
  constexpr int near = 100; // smaller differences only order what lies on one dialog
  for (const Node* above = entry.node->parent(); above; above = above->parent())
    for (auto& dialog : dialogs_)
      if (dialog->node == above) {
        // The lowest dialog of the chain is the measure. If it has priority -200, an entry at -299
        // still lies on its dialog, while one at -300 counts as lying on none.
        auto lowest = dialog;
        while (auto next = dialogOf(*lowest)) lowest = next;
        return entry.rule.priority <= lowest->rule.priority - near ? nullptr : dialog;
      }
  return nullptr;
}

// A list that is filled anew below a dialog is younger, but does not cover it.
int Touches::coverOf(const Entry& entry) const {
  int cover = 0;
  for (auto& dialog : dialogs_)
    cover += dialog.get() == &entry || (dialog->dialog == entry.dialog && level(*dialog) == level(entry) &&
                                        dialog->age < entry.age && isDrawnOver(entry.node, dialog->node));
  return cover;
}

void Touches::sort() {
  // The order matters: coverOf compares the dialogs of entries, so all of these must be set first,
  // and askedBefore needs all three values.
  for (auto& entry : entries_) entry->dialog = dialogOf(*entry);
  for (auto& entry : entries_) entry->cover = coverOf(*entry);
  for (auto& dialog : dialogs_) {
    // Just below the next younger dialog of the same kind, or the maximum without one. For dialogs
    // of ages 4 and 10, what lies on the first counts as 9: younger than the first, older than the
    // second.
    dialog->ageAbove = std::numeric_limits<uint64_t>::max();
    for (auto& next : dialogs_)
      if (next->dialog == dialog->dialog && next->rule.priority == dialog->rule.priority && next->age > dialog->age)
        dialog->ageAbove = std::min(dialog->ageAbove, next->age - 1);
  }
  std::sort(entries_.begin(), entries_.end(), askedBefore);
}

void Touches::send(Stage::Phase phase, int finger, Vec at, Size window) {
  Vec view{at.x, window.h - at.y};
  if (phase == Stage::Phase::Down) {
    end(finger, &Node::ccTouchCancelled); // its end was lost
    if (!refused) begin({finger, at, at, at, view, view});
    return;
  }
  auto found = fingers_.find(finger);
  // A finger whose Down was refused is unknown here, and the rest of its touch is ignored.
  if (found == fingers_.end()) return;
  Touch& touch = found->second.touch;
  touch.before = std::exchange(touch.at, at);
  touch.viewBefore = std::exchange(touch.view, view);
  // A copy is told, since a claimer may cancel all touches and so erase this finger.
  if (phase == Stage::Phase::Move) tell(Finger(found->second), &Node::ccTouchMoved);
  else end(finger, phase == Stage::Phase::Up ? &Node::ccTouchEnded : &Node::ccTouchCancelled);
}

void Touches::begin(Touch touch) {
  fingers_[touch.finger] = {touch, {}};
  ask(touch.finger);
}

void Touches::ask(int number, const Node* within) {
  Ref<Node> holder; // keeps the touch from all but its lists
  auto finger = fingers_.find(number);
  // While open, the finger is passed over by on(), as its claimers are not complete yet.
  if (finger != fingers_.end()) finger->second.open = true;
  // Those that join meanwhile count from the next touch on.
  for (auto& entry : std::vector(entries_)) {
    if (finger == fingers_.end()) return; // cancelled by the one that was asked
    if (entry->left || (within && !isBelow(within, entry->node))) continue;
    // After a swallowing entry that spares lists, only lists lying on its node are still asked.
    if (holder && !(entry->rule.list && isBelow(entry->node, holder.get()))) continue;
    Ref<Node> node = entry->node;
    const bool claims = !(entry->rule.leads && isAway(*node)) && node->ccTouchBegan(Touch(finger->second.touch));
    // The call may have ended the touch, and the old iterator with it.
    finger = fingers_.find(number);
    if (finger == fingers_.end() || !claims) continue;
    // An entry that left while claiming is not told any more, but its swallowing still counts
    // below.
    if (!entry->left) finger->second.claimers.push_back(entry);
    if (!entry->rule.swallow) continue;
    if (!entry->rule.sparesLists) break;
    holder = node;
  }
  if (finger != fingers_.end()) finger->second.open = false;
}

std::optional<Touch> Touches::on(const Node& node) const {
  for (auto& [number, finger] : fingers_)
    if (!finger.open &&
        std::ranges::any_of(finger.claimers, [&](auto& entry) { return !entry->left && isBelow(&node, entry->node); }))
      return finger.touch;
  return {};
}

void Touches::end(int finger, void (Node::*told)(const Touch&)) {
  // The finger is taken out before anyone is told, so a claimer that calls cancelAll does not have
  // the same touch ended twice.
  if (auto ended = fingers_.extract(finger)) tell(ended.mapped(), told);
}

void Touches::tell(const Finger& finger, void (Node::*told)(const Touch&)) {
  for (auto& entry : finger.claimers)
    if (!entry->left) {
      Ref<Node> node = entry->node;
      (node.get()->*told)(finger.touch);
    }
}

void Touches::cancelAll() {
  while (!fingers_.empty()) end(fingers_.begin()->first, &Node::ccTouchCancelled);
}

Vec Touches::at(int finger) const {
  auto found = fingers_.find(finger);
  return found == fingers_.end() ? Vec() : found->second.touch.at;
}

bool Touches::anyoneAt(Vec at) const {
  // Whatever covers half the window or more counts as a page, which is 307200 square points at 960
  // x 640.
  const float page = stage().windowSize().w * stage().windowSize().h / 2;
  return std::ranges::any_of(entries_, [&](auto& entry) {
    const Rect box = entry->node->worldBox();
    return !entry->rule.list && box.w * box.h < page && entry->node->hit(at);
  });
}

void Touches::joinKeys(Node& node) { keyTakers_.push_back({&node, ++joined_}); }
void Touches::leaveKeys(Node& node) {
  std::erase_if(keyTakers_, [&](KeyTaker taker) { return taker.node == &node; });
}

bool Touches::coversKeys(const Entry& entry) const {
  return entry.node->visible() && !isAway(*entry.node) &&
         (entry.rule.leads ||
          std::ranges::any_of(keyTakers_, [&](KeyTaker taker) { return taker.node == entry.node; }));
}

void Touches::send(Key key) {
  // The first entry in the order of asking that covers keys decides the page, and only takers on
  // it get the key. Without such an entry all takers are candidates.
  const auto top = std::ranges::find_if(entries_, [&](auto& entry) { return coversKeys(*entry); });
  const Ref<Node> page = top == entries_.end() ? nullptr : (*top)->node;
  auto takers = keyTakers_;
  for (size_t i = takers.size(); i-- > 0;) { // the youngest first
    // The age is compared as well, so a node that left and joined again during this key is not
    // taken for its former self.
    if (std::find(keyTakers_.begin(), keyTakers_.end(), takers[i]) == keyTakers_.end()) continue;
    Ref<Node> node = takers[i].node;
    if (!isAway(*node) && (!page || isBelow(node.get(), page.get())) && node->key(key)) return;
  }
}

} // namespace eng
