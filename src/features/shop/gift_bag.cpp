/*
 * Asks the server what a gift bag holds and shows the answer. contentsOf() turns the flat answer
 * into things, JGiftLayer lists them in rows, and showThing() opens the details of one, either
 * from a row or directly when the bag holds a single thing. The contents move from the answer into
 * the layer, which keeps them for as long as its table asks for rows.
 */
#include "shop/gift_bag.h"

#include "engine/draw/sprite.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/fragments.h"
#include "player/hooks.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/goods_row.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

void showThing(const YDropNode& thing) {
  const int serial = thing.getDropThingNumber();
  if (thing.getDropType() == DropPet) return overlayScreen(screen("JCCPetInfo", serial));
  if (thing.getDropType() != DropFragment) return thing.addAwardDetail();
  // A fragment's number is not that of its card, so the card to show is looked up through the
  // fragment.
  const auto fragment = KFragmentSystem::shareKFragmentSystem()->getFragmentInfoModelByFragmentSerialNum(serial);
  playerHooks.cardDetail(fragment->getFragmentInfo()->getCardSerialNum());
}

namespace {

struct Content {
  Ref<YDropNode> thing;
  bool byChance;
};

class JGiftLayer : public Modal {
public:
  JGiftLayer(std::vector<Content> contents, int time) : Modal(-128, 128), contents_(std::move(contents)) {
    auto* box = put(this, slice("alertView_box.png", DS(276, 325)), {.at = middle() - DP(0, 15)});
    put(box, slice("bg_title_second.png", DS(150, 23)), {.at = DP(132, 297)});
    put(box, picture("pvp_libaoxqing.png"), {.at = DP(132, 296)});
    put(box, slice("alert_txt_bg.png", DS(222, 249)), {.at = DP(27, 28), .anchor = {0, 0}});
    auto* list = put(box, LTableView::create(D(247)), {.at = DP(27, 29)});
    list->setRows([this] { return int(contents_.size()); },
                  [=, this](int index) { return row(contents_[index], time); });
    list->setIndicatorScaleX(1.3f);
    list->readData(true);
    addCross(box, {this, [this] { closeScreen(this); }}, Cross::Box);
  }

private:
  static Ref<LTableViewCell> row(const Content& content, int time) {
    auto goods = JCCModel::create(content.thing, content.byChance, time);
    auto row = LTableViewCell::create(goods->size());
    row->setTouchEnabled(false);
    put(row.get(), goods, {.at = {}, .anchor = {}});
    auto* icon = put(row.get(), LMenu::create(DS(60, 60)), {.at = DP(32, 36)});
    // Holds its own reference to the thing, so the tap does not depend on the row's content.
    icon->setTarget([thing = content.thing] { showThing(*thing); });
    return row;
  }
  const std::vector<Content> contents_;
};

// Groups of things, each with how its things are given and how many there are.
std::vector<Content> contentsOf(const Fields& answer) {
  // Positions in the answer and, below, within one thing of six fields. HowGiven, Number and
  // Things count from the start of a group, which is why rest is cut anew for each.
  enum { Groups = 2, HowGiven = 1, Number = 3, Things = 4 };
  enum { Order, Serial, Kind, Level, Count, Chance, Width };
  std::vector<Content> contents;
  Fields rest = answer.rest(Groups + 1);
  // Stops early when the answer has fewer groups than it announces.
  for (int group = 0; group < answer.num(Groups) && rest.has(Number); group++) {
    const bool byChance = rest.num(HowGiven) == 1 || rest.num(HowGiven) == 2;
    const auto things = rest.groups(Things, Width);
    // The announced number can be negative or larger than what came, and things[i] must stay in
    // range.
    const int number = std::clamp(rest.num(Number), 0, int(things.size()));
    for (int i = 0; i < number; i++) {
      const Fields& thing = things[i];
      contents.push_back(
          {make<YDropNode>(thing.num(Kind), thing.num(Serial), thing.num(Level), thing.num(Count)), byChance});
    }
    // The next group starts behind the things of this one: after two things, at 4 + 2 * 6 = 16.
    rest = rest.rest(Things + number * Width);
  }
  return contents;
}

} // namespace

void showGiftBag(int bag, int time) {
  YNetManager::shareYNetManager()->ask(240, {bag}, [=](bool failed, const Fields& answer) {
    // After a failure, as with an empty bag below, nothing opens.
    if (answer.result(failed) != 0) return;
    auto contents = contentsOf(answer);
    // A list of one line would only cost a tap. A single thing with a count above 1 still gets the
    // list.
    if (contents.size() == 1 && contents[0].thing->getDropThingCount() == 1) return showThing(*contents[0].thing);
    if (!contents.empty()) overlayScreen(make<JGiftLayer>(std::move(contents), time));
  });
}
