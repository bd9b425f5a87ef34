// What skills, attacks and states look like: one by one between two heroes, and all of them on contact sheets.
#include "battle/skills/skill_effect.h"
#include "engine/core/text.h"
#include "engine/text/edit_box.h"
#include "page.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"

#include <algorithm>
#include <deque>

using namespace eng;

namespace {
constexpr float sheetSeconds = 1.2f, lookedAt = .45f; // of an effect's time
Vec from() { return DP(160, 130); }
Vec to() { return DP(160, 330); }

// Joins the effect's showing and its arrival into one sequence. An unknown name gives null, so a
// caller with typed text must check; names from names() are known.
EffectStep whole(std::string_view name) {
  const auto effect = YSkillEffectDefine::named(name);
  return effect
             ? YParticleSequence::create({effect->getShowEffect(from(), to()), effect->getArriveEffect(from(), to())})
             : nullptr;
}

// Sorted once, at the first call, and then shared. next depends on this order for its search.
const std::vector<std::string_view>& names() {
  static const auto sorted = [] {
    auto all = YSkillEffectDefine::names();
    std::sort(all.begin(), all.end());
    return all;
  }();
  return sorted;
}

// Type a name, or turn to the next one.
class OneByOne : public Node {
public:
  OneByOne() {
    setSize(DS(320, 480));
    put(this, LHearCard::createHead(1038133), {.at = from()});
    put(this, LHearCard::createHead(1002114), {.at = to()});
    name_ = put(this, make<EditBox>(DS(80, 22), slice("bg_words.png"), D(10)), {.at = DP(160, 30)});
    name_->setText("0084");
    put(this, captioned("T-009", DS(80, 39), [this] { next(); }), {.at = DP(260, 30)});
    every("again", 4, [this](float) { play(); });
  }
  void onEnter() override {
    Node::onEnter();
    play();
  }

private:
  void next() {
    // Finds the first name after the text, which need not be a name itself, and goes back to the
    // first after the last.
    auto found = std::upper_bound(names().begin(), names().end(), name_->text());
    name_->setText(found == names().end() ? names().front() : *found);
    play();
  }
  void play() {
    // Removing the old stage takes away whatever is left of the last effect before the new one
    // starts.
    if (stage_) stage_->remove();
    stage_ = put(this, make<Node>(), {.z = 1});
    if (auto effect = whole(name_->text())) effect->startActionIn(stage_.get());
  }
  EditBox* name_;
  Weak<Node> stage_;
};

static Page oneByOne("skill effects", [](Scene* scene) { put(scene, make<OneByOne>()); });

// All of them, each in a window of its own as it looks after nearly half of its time.
class Sheets {
public:
  Sheets() {
    // Each sheet starts 25 names after the one before; the 22 sheets have room for 550. A sheet
    // that starts past the last name stays empty.
    for (size_t i = 0; i < sheets; i++)
      pages_.emplace_back(
          fmt("skill effects, sheet %02d", i + 1), [=](Scene* scene) { fill(scene, i * columns * columns); },
          sheetSeconds);
  }

private:
  static constexpr size_t sheets = 22;
  static constexpr size_t columns = 5;
  static void fill(Scene* scene, size_t first) {
    for (size_t i = first; i < std::min(first + columns * columns, names().size()); i++) {
      // Places run from the top left, while y grows upwards, hence the reversed row. Place 7 is
      // column 2 of the second row, at 128 and 282 with cells of 64 by 94.
      const size_t place = i - first;
      const Size cell = DS(320.f / columns, 470.f / columns);
      auto* window = put(scene, shade({24, 26, 34}, 255, cell * .97f),
                         {.at = {cell.w * float(place % columns), cell.h * float(columns - 1 - place / columns)}});
      window->setClip(true);
      // At a fifth of its size the whole field fits in the cell: the lower hero at 160, 130 comes
      // to 32, 26.
      auto* field = put(window, make<Node>(), {.scale = 1.f / columns});
      put(window, text(names()[i], D(7)), {.at = DP(14, 6), .z = 1});
      for (Vec hero : {from(), to()}) put(field, shade({90, 80, 70}, 255, DS(50, 60)), {.at = hero - DP(25, 30)});
      auto effect = whole(names()[i]);
      // Starts each effect so that the picture finds it at .45 of its time. One of 2 seconds
      // starts at .3 and has run .9 when the picture is taken at 1.2; one longer than about 2.7
      // seconds starts at once and is seen earlier in its course.
      const float time = std::min(lookedAt * effect->getTotalDuration(), sheetSeconds);
      field->after(sheetSeconds - time, [=] { effect->startActionIn(field); });
    }
  }
  // A deque, because Page::all() keeps the address of each page: adding at its end never moves the
  // earlier ones, as a vector would.
  std::deque<Page> pages_;
};
// Has to last as long as the program, since Page::all() points to the pages inside it.
static const Sheets contactSheets;
} // namespace
