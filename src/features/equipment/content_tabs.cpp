// The lower half of a page: what a piece is and where it comes from, what it is made of, and what it can become.
#include "data/texts.h"
#include "engine/text/label.h"
#include "engine/widgets/scroll.h"
#include "equipment/attributes.h"
#include "equipment/content.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "ui/column.h"
#include "ui/equipment_icon.h"
#include "ui/guide_hooks.h"
#include "ui/labels.h"
#include "ui/scroll_board.h"

#include <algorithm>

using namespace eng;

static constexpr int equipment = 1, material = 2; // types
static const Style bold{.font = "Helvetica-Bold"};
static int owned(int serial) { return int(KEquipSystem::shareKEquipSystem()->getArrOfEquipBySerialNum(serial).size()); }

// The three pages are built together, and changing tabs later merely shows and hides them.
// showTab() has to come last because it reaches into both tabs_ and pages_, which the loop fills.
void KEquipContent::addTabs() {
  put(face_.get(), slice("boss_words_bg.png", DS(265, 150)), {.at = DP(160, 145)});
  const bool isMaterial = row().getEquipType() == material;
  const char* captions[][2] = {{isMaterial ? "tab_material_info_sel.png" : "tab_equip_info_2.png",
                                isMaterial ? "tab_material_info_normal.png" : "tab_equip_info_1.png"},
                               {"s2_synthesize_tree_unselected.png", "s2_synthesize_tree_selected.png"},
                               {"s2_can_synthesize_unselected.png", "s2_can_synthesize_selected.png"}};
  // The order must match the captions above and the tab numbers given to showTab(). Calling
  // materials() here also sets productPlace_ and materialPlaces_.
  const Ref<Node> pages[] = {information(), materials(), uses()};
  for (int i = 0; i < int(tabs_.size()); i++) {
    auto* tab = put(face_.get(), LButton::create("bg_btn_normal.png"), {.at = DP(80 + 80 * float(i), 230)});
    tab->setBgTexture(Selected, "bg_btn_selected.png");
    tab->setSprite(Normal, picture(captions[i][0]));
    tab->setSprite(Selected, picture(captions[i][1]));
    // The number i is copied into the handler, since the loop is long over when the player taps.
    tab->setTarget(this, [=, this] { showTab(i); });
    tabs_[size_t(i)] = tab;
    pages[i]->anchorPlaces(true);
    pages_[size_t(i)] = put(face_.get(), pages[i], {.at = DP(160, 145), .anchor = {.5f, .5f}, .z = 2});
  }
  // showTab() stores its choice in tab_, so building the tabs again opens the one that was last
  // chosen.
  showTab(tab_);
}

void KEquipContent::showTab(int tab) {
  // Tools are made of nothing, and nothing is made of them.
  static constexpr int tools[] = {500004, 500005, 500006, 500008};
  const bool tool = std::ranges::find(tools, row().getEquipSerialNum()) != std::end(tools);
  tab_ = tab;
  for (int i = 0; i < int(tabs_.size()); i++) {
    tabs_[size_t(i)]->setTouchState(i == tab ? Selected : Normal);
    // A tool's other two tabs can still be selected, but their pages stay hidden and the board is
    // empty.
    pages_[size_t(i)]->setVisible(i == tab && (i == Information || !tool));
  }
  if (tab == Information) guideDid({1017});
}

// What it is

static std::string extrasOf(const KEquipInfoModel& equip) {
  std::string list;
  // Extras that are inactive or zero are skipped. The comma depends on whether the list has
  // something in it already, so a skipped first extra leaves no stray comma. If nothing remains,
  // B-573 stands alone in place of the list.
  for (auto& [kind, value, active] : extraAttributes(equip))
    if (active && value) list += (list.empty() ? "" : ",") + words("X-050", attributeName(kind), value);
  return list.empty() ? words("B-573") : words("B-575") + list;
}

// Types 1 to 3 give one badge and 4 gives all three: type 2 draws card_icon_2, type 4 draws icons
// 1, 2 and 3.
static Ref<Node> heroesFor(int type) {
  static constexpr int all = 4;
  auto line = make<Node>();
  auto* caption = put(line.get(), text(words("B-578"), D(11)), {.at = DP(0, 12), .anchor = {0, .5f}});
  // x is where the next badge begins and, at the end, the width of the whole line. It has to
  // advance by the badge's scaled width: a badge 50 wide moves it by 40 and the gap.
  float x = caption->size().w + D(4);
  for (int each = 1; each < all; each++) {
    if (type != each && type != all) continue;
    auto* badge =
        put(line.get(), picture("card_hero/card_icon_box.png"), {.at = {x, D(12)}, .anchor = {0, .5f}, .scale = .8f});
    put(badge, picture(fmt("card_hero/card_icon_%d.png", each)), {.at = badge->middle(), .scale = .7f});
    x += badge->size().w * .8f + D(2);
  }
  line->setSize({x, D(24)});
  return line;
}

Ref<Node> KEquipContent::information() const {
  static constexpr float width = 240;
  auto line = [](const std::string& words) { return text(words, D(11), {.box = {D(width), 0}, .align = Align::Left}); };
  std::vector<Ref<Node>> lines{line(words("Z-734", equip_->getEquipDescription()))};
  if (!equip_->getArrExtAttribute().empty()) lines.push_back(line(extrasOf(*equip_)));
  // A recommendation that reads as zero, or a piece that is not of the equipment type, gets no
  // line of heroes.
  if (const int type = toInt(row().getCommendCard()); type && row().getEquipType() == equipment)
    lines.push_back(heroesFor(type));
  if (!row().getHowToGet().empty()) lines.push_back(line(row().getHowToGet()));

  auto column = TViewNode::createWithInfo(lines, TNodeAlignmentLeft, 8);
  column->setAnchor({0, 0});
  auto scroll = make<Scroll>(DS(width, 135), column);
  scroll->direction = Scroll::Vertical;
  scroll->setOffset(scroll->minOffset());
  return scroll;
}

// What it is made of, and what it becomes

Ref<LButton> KEquipContent::entry(int serial, std::string_view count, Color color) {
  auto button = LButton::create(DS(50, 50));
  // There may be no icon for a serial; the button then keeps its count alone. That is why
  // materials() checks the sprite before greying it.
  if (auto icon = LEquipShow::create(serial)) button->setSprite(Normal, icon);
  put(button.get(), text(count, D(12), bold), {.at = DP(47, 9), .anchor = {1, .5f}, .z = 3, .color = color});
  // The tapped piece opens as a recipe page over the present one, with no hero and the id "0".
  // enter() expects a point of the window, hence the conversion of the button's middle.
  button->setTarget(this, [=, this](LButton* entry) {
    detail_.enter(nullptr, make<KEquipInfoModel>("0", serial), entry->toWorld(entry->middle()), EquipRecipe);
  });
  return button;
}

Ref<Node> KEquipContent::materials() {
  auto page = make<Node>();
  page->setSize(DS(265, 150));
  page->cascade(true, true);
  const float middle = page->size().w / 2;
  const int serial = row().getEquipSerialNum();
  auto* product = put(page.get(), LEquipShow::create(serial), {.at = {middle, D(materialCount_ ? 115 : 75)}});
  if (product)
    put(product, text(fmt("x%d", owned(serial)), D(12), bold), {.at = DP(47, 9), .anchor = {1, .5f}, .z = 3});
  // This is the product's place on the face, not on the page. The page is 265 by 150 and centred
  // at (160, 145), so its lower edge is at 70: 70 + 115 gives 185, and 70 + 75 gives 145.
  productPlace_ = DP(160, materialCount_ ? 185 : 145);
  // Cleared before the early return, so that a piece without materials does not keep the places of
  // an earlier build.
  materialPlaces_.clear();
  if (!materialCount_) return page;

  auto* tree = put(page.get(), picture(fmt("other/equipment_tree%d.png", materialCount_)), {.at = {middle, D(76)}});
  // The icons spread over the width of the tree, from its left end to its right. A tree 180 wide
  // with 3 materials has a step of 90. A single material stands in the middle, and the test also
  // avoids dividing by zero.
  const float step = materialCount_ > 1 ? std::floor(tree->size().w / float(materialCount_ - 1)) : 0;
  const float first = materialCount_ > 1 ? middle - tree->size().w / 2 : middle;
  for (size_t i = 0; i < recipe_->materialSerialNums.size(); i++) {
    const int need = recipe_->materialNums[i], part = recipe_->materialSerialNums[i];
    // A zero serial is an empty place in the recipe. The position counts the icons placed so far
    // instead of i, so serials 5, 0, 7 fill the first two places without a gap.
    if (!part) continue;
    const int have = owned(part);
    const Vec at{first + step * float(materialPlaces_.size()), D(35)};
    auto* icon =
        put(page.get(), entry(part, fmt("%d/%d", have, need), have < need ? Color{255, 0, 0} : Color{85, 250, 25}),
            {.at = at});
    if (have < need && icon->getSprite(Normal)) icon->getSprite(Normal)->setColor({100, 100, 100});
    // The offset is the page's lower left corner on the face: 160 - 132.5 and 145 - 75.
    materialPlaces_.push_back(at + DP(27.5f, 70));
  }
  return page;
}

Ref<Node> KEquipContent::uses() {
  static constexpr int columns = 3;
  std::vector<int> serials = recipe_ ? recipe_->getCanSynthesizeArr() : std::vector<int>();
  // Empty places go first, so that the count, the cell width and the indexes below agree.
  std::erase(serials, 0);
  const int count = int(serials.size());
  const Size view = DS(240, count > columns ? 140 : 70);
  auto board = KScrollBoard::create(view);
  // Up to three entries share the width: one gets 240, two get 120 each, and from three on a cell
  // is 80 wide. The lower bound of 1 prevents a division by zero when there are none. Both
  // handlers hold copies, because the board may call them after this method has returned.
  board->addPage({view.w / float(std::clamp(count, 1, columns)), D(60)}, [=] { return count; },
                 {this, [=, this](int index) -> Ref<Node> {
                    const int serial = serials[size_t(index)];
                    return entry(serial, fmt("x%d", owned(serial)));
                  }});
  return board;
}
