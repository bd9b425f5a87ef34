/*
 * Builds a row with the picture of some goods on the left and up to three lines of text beside it:
 * name, amount and, for goods that come by chance, a remark.
 */
#include "ui/goods_row.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"

using namespace eng;

Ref<JCCModel> JCCModel::create(Ref<YDropNode> goods, bool byChance, int userTime) {
  auto row = make<JCCModel>();
  row->goods_ = goods;
  row->setUserTime(userTime);
  row->setSize(DS(222, 69));
  auto icon = TDropIcon::createWithInfo(goods);
  const std::string name = icon ? icon->getIconName() : "";
  put(row.get(), icon, {.at = DP(32, 36)});
  float top = D(69 - 8);
  // Each label hangs from top, which then drops by the label's height and two units.
  for (auto& line : {name, words("A-055", goods->getDropThingCount()), byChance ? words("B-672") : ""}) {
    const auto* label = put(row.get(), fitted(line, D(12), DS(155, 20)), {.at = {D(64), top}, .anchor = {0, 1}});
    top -= label->size().h + D(2);
  }
  put(row.get(), shade(white, 255, DS(222, 1)));
  return row;
}
