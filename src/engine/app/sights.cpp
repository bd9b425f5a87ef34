/*
 * Reads the screen the way a player does, from the list of what the painter would draw. sights()
 * keeps what is opaque enough, on the screen and has a name, and shown() and missing() search in
 * that. looksOf() and lists() walk the node tree instead, the first without regard to the screen.
 */
#include "engine/app/sights.h"

#include "engine/draw/painter.h"
#include "engine/draw/sprite.h"
#include "engine/scene/draggable.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "engine/text/field.h"

#include <algorithm>
#include <iterator>
#include <set>

namespace eng {
namespace {
bool onScreen(const Node& node, Vec middle) {
  // The middle decides: a node that is half outside counts as long as its middle is inside and can
  // be reached.
  const Size window = stage().windowSize();
  return Rect{0, 0, window.w, window.h}.has(middle) && node.reachable(middle);
}

std::string nameOf(Node& node) {
  const auto* field = as<TextField>(&node);
  // An empty field shows its placeholder, so that is its name. This must come before the question
  // for a label, which would give the empty text.
  if (field && field->text().empty()) return field->placeholder();
  if (const auto* label = as<Label>(&node)) return label->text();
  const auto* sprite = as<Sprite>(&node);
  return sprite && sprite->frame() ? sprite->frame()->name : "";
}

void addLists(Node& node, std::vector<Rect>& lists) {
  const Rect box = node.worldBox();
  if (as<Draggable>(&node) && onScreen(node, box.middle())) return lists.push_back(box); // with those that lie on it
  // From the last child to the first, so what is drawn on top comes first in the list.
  for (int i = node.count(); i-- > 0;) addLists(*node.childAt(i), lists);
}
} // namespace

std::vector<Sight> sights() {
  constexpr int faint = 200; // what comes in is not there yet
  std::vector<Sight> sights;
  if (auto* scene = stage().running())
    for (auto& [node, box, opacity] : Painter::record(*scene)) {
      if (opacity < faint || !onScreen(*node, box.middle())) continue;
      if (std::string name = nameOf(*node); !name.empty()) sights.push_back({std::move(name), box.middle()});
    }
  return sights;
}

std::vector<std::string> looksOf(Node& node) {
  if (!node.visible()) return {};
  const auto* number = as<Digits>(&node);
  std::vector<std::string> looks;
  // Numbers are looked for here only, so sights() and shown() don't find a Digits node by its
  // number.
  if (std::string name = number ? number->text() : nameOf(node); !name.empty()) looks.push_back(std::move(name));
  for (int i = 0; i < node.count(); i++) std::ranges::move(looksOf(*node.childAt(i)), std::back_inserter(looks));
  return looks;
}

std::optional<Vec> shown(std::string_view name) {
  std::optional<Vec> last;
  // Sights come in drawing order, so the last match is the uppermost. A part of the name is
  // enough: "Acc" finds "Accept".
  for (auto& sight : sights())
    if (sight.name.find(name) != std::string::npos) last = sight.middle;
  return last;
}

std::string missing(std::string_view name) {
  // A set, so that each name is told once and in alphabetical order, however often it is on the
  // screen.
  std::set<std::string> names;
  for (auto& sight : sights()) names.insert(sight.name);
  std::string reason = "\"" + std::string(name) + "\" does not appear, but";
  for (auto& other : names) reason += " \"" + other + "\"";
  return reason;
}

std::vector<Rect> lists() {
  std::vector<Rect> lists;
  if (auto* scene = stage().running()) addLists(*scene, lists);
  return lists;
}

} // namespace eng
