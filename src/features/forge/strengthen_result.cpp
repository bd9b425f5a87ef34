/*
 * Builds the dialog that reports a finished strengthening. initView first gathers a column: the
 * bar with the number of levels, then a panel for each kind of stroke that brought gains, then a
 * notice if no level was won. The box is made last, because its height follows from the finished
 * list. The panels come from TUpAttributeNode, which picks its numbers through gainsBy. Pressing
 * the button takes the dialog away and then calls read_.
 */
#include "forge/strengthen_result.h"

#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/column.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"

using namespace eng;

// What strokes of one kind have added to an attribute.
struct TUpAttributeInfo {
  // The index in the full list of gains, kept so that the name can still be looked up after empty
  // entries were dropped.
  size_t attribute;
  int value, bonus;
};

// The kinds have to count from 1 in the order normal, crit, perfect, since kind - 1 picks the
// entry. With normal gains of 3, 0 and 2 the result holds the attributes 0 and 2.
static std::vector<TUpAttributeInfo> gainsBy(eStrengthenType kind, const TEquipStrenAttInfo& all) {
  std::vector<TUpAttributeInfo> gains;
  for (size_t i = 0; i < all.gains.size(); i++) {
    const auto& gain = all.gains[i];
    const TUpAttributeInfo byKind[] = {
        {i, gain.normal, 0}, {i, gain.crit, gain.critMore}, {i, gain.perfect, gain.perfectMore}};
    // The bonus alone does not count: an attribute with a value of 0 is dropped whatever its
    // bonus.
    if (const auto& one = byKind[kind - 1]; one.value > 0) gains.push_back(one);
  }
  return gains;
}

// These gains under the name of the strokes, in two columns. None without gains.
class TUpAttributeNode : public Node {
public:
  static Ref<TUpAttributeNode> createWithInfo(eStrengthenType kind, const TEquipStrenAttInfo& all) {
    const auto gains = gainsBy(kind, all);
    if (gains.empty()) return nullptr;
    static constexpr const char* titles[] = {"stren_random_words.png", "stren_crit_words.png",
                                             "stren_perfect_words.png"};
    static constexpr const char* names[] = {"stren_str_words.png", "stren_agi_words.png", "stren_int_words.png",
                                            "stren_ad_words.png",  "stren_hp_words.png",  "stren_mp_words.png"};
    // Rounded up, so that an odd gain gets a row: 3 gains make 2 rows and a panel 45 units high.
    const int rows = (int(gains.size()) + 1) / 2;
    const Size room = DS(210, 15 + 15 * float(rows));
    auto node = make<TUpAttributeNode>();
    node->setSize({room.w, room.h + D(20)});
    put(node.get(), picture(titles[kind - 1]), {.at = {room.w / 2, room.h + D(1)}, .anchor = {.5f, 0}});
    auto* panel = put(node.get(), slice("bg_layer.png", room), {.at = {room.w / 2, 0}, .anchor = {.5f, 0}});
    const Size half = DS(31, 14); // of the room beside a name
    for (int i = 0; i < int(gains.size()); i++) {
      // Even indices start at the left edge, odd ones in the middle. The rows split the height
      // evenly: with 2 rows they lie at two thirds and one third of it.
      const Vec at{i % 2 ? room.w / 2 : D(5), room.h - room.h * float(i / 2 + 1) / float(rows + 1)};
      const auto& [attribute, value, bonus] = gains[size_t(i)];
      put(panel, picture(names[attribute]), {.at = at, .anchor = {0, .5f}});
      auto* number = put(panel, fitted(fmt("+%d", value), D(11), half), {.at = at + DP(30, 0), .anchor = {0, .5f}});
      if (bonus > 0)
        put(panel, fitted(fmt("+%d", bonus), D(11), half),
            {.at = number->at() + Vec{number->size().w + D(5), 0}, .anchor = {0, .5f}, .color = Color{255, 0, 255}});
    }
    return node;
  }
};

bool TMultStrengthenSucceedView::initView() {
  const int levels = done_.newLevel - done_.oldLevel;
  std::vector<Ref<Node>> column{slice("bg_title_second.png", DS(160, 23))};
  auto* bar = column[0].get();
  auto* gained = put(bar, fitted(words("B-663", levels), D(13), DS(110, 20)),
                     {.at = bar->middle() - DP(8, 0), .color = Color{255, 255, 83}});
  put(bar, picture("stren_level_up.png"), {.at = gained->at() + Vec{gained->size().w / 2 + D(10), 0}});
  bar->setScale(.3f);
  bar->run(seq(delay(.1f), backOut(scaleTo(.4f, 1))));
  // Paid strokes are never worse than what was paid for.
  for (auto kind : {NormalStrengthen, CritStrengthen, PerfectStrengthen})
    if (kind >= kind_)
      if (auto gains = TUpAttributeNode::createWithInfo(kind, done_.gains)) column.push_back(gains);
  // KEquipFusion::answered ends a plain stroke without a new level in an alert, so from there this
  // case comes with the other outcomes.
  if (levels == 0) {
    column.push_back(picture("gift_name_bar.png"));
    put(column.back().get(), fitted(words("K-013"), D(15), DS(130, 20)),
        {.at = column.back()->middle(), .color = Color{255, 0, 0}});
  }
  auto list = TViewNode::createWithInfo(column, TNodeAlignmentCenter, 5);

  const Size frame = picture("other/award_alert_view.png")->size();
  // The list hangs 70 units below the top, which leaves 75 beneath it. The button reaches from 30
  // to 69, so 6 units stay free between them.
  const float width = D(270), height = D(145) + list->size().h;
  auto* box = put(this, slice("other/award_alert_view.png", {width, height}, {0, frame.h / 2 - D(10), frame.w, 1}),
                  {.at = middle()});
  put(box, list, {.at = {width / 2, height - D(70)}, .anchor = {.5f, 1}});
  put(box, picture("stren_succeed_words.png"), {.at = {width / 2, height - D(45)}});
  put(box,
      captioned("btn_confirm_normal.png", DS(100, 39),
                {this,
                 [this] {
                   // The order matters: remove() may drop the last hold on the dialog, and read_
                   // with it, so the extra reference keeps both alive until read_ has returned.
                   guideDid({1102});
                   Ref<Node> keep(this);
                   remove();
                   read_();
                 }}),
      {.at = {width / 2, D(30)}, .anchor = {.5f, 0}});
  return true;
}
