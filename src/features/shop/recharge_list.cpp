// Diamonds for money as a list of the game's own, for channels on which the publisher shows none. Nothing leads there
// yet: how such a channel takes the money is still open.
#include "engine/core/text.h"
#include "engine/text/digits.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "shop/products.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/table_view.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {

// One product as a row, laid out from the left: picture, amount, bonus if there is one, and the
// price at the right edge.
class WRechargeCell : public LTableViewCell {
public:
  explicit WRechargeCell(const WRechargeInfo& product) {
    setPicture("table_cell_bg_base.png");
    const auto [w, h] = size();
    const int value = product.getProductValue();
    int tier = 1;
    // Each limit that the value exceeds adds one: 999 stays in tier 1, 1000 gives 2, 5000 gives 3,
    // and 20000 gives 5, the highest.
    for (int above : {999, 4999, 9999, 19999}) tier += value > above;
    auto* face = put(this, picture(fmt("reward_zuan%d.jpg", tier)));
    face->setAt({face->size().w / 2 + D(12), h / 2});
    put(face, picture("card_hero/smallRim4.png"), {.at = face->middle()});
    // The right edge of the picture, from which the amount bar and the bonus are placed.
    const float right = face->at().x + face->size().w / 2;

    auto* bar = put(this, picture("recharge_pay_price_bar.png"), {.at = {right - D(2), h - D(8)}, .anchor = {0, 1}});
    auto* diamond = put(bar, picture("recharge_diamond.png"), {.at = {D(8), bar->middle().y}, .anchor = {0, .5f}});
    const Size glyph{std::floor(D(11)), std::floor(D(15))};
    put(bar, digits(fmt(":%d", value), "other/number_1.png", glyph),
        {.at = {D(14) + diamond->size().w, bar->middle().y}, .anchor = {0, .5f}});

    const std::string& bonus = product.getProductDescrition();
    // For "extra#15" the mark is at 5 and the text after it is "15". A "0" has no mark, so no
    // bonus is drawn.
    if (const auto mark = bonus.find('#'); mark != bonus.npos) {
      const auto* given = put(this, text("额外赠送          魔钻", D(11)),
                              {.at = {right + D(8), D(19)}, .anchor = {0, 0}, .color = Color{40, 10, 5}});
      // The number is centred in the gap that the caption leaves between its words, so a change to
      // the caption or its size needs a new offset here.
      put(this, text(bonus.substr(mark + 1), D(14), {.font = "Helvetica-Bold"}),
          {.at = given->at() + DP(61, 0), .anchor = {.5f, 0}, .color = Color{85, 45, 250}});
    }

    auto* box = put(this, slice("parameter_brown_min.png", DS(50, 16)),
                    {.at = {w - D(18), h - D(12)}, .anchor = {1, 1}, .z = 1});
    put(box, text(fmt("%.2f", product.getProductPrice()), D(11), {.font = "Helvetica-Bold"}),
        {.at = {box->size().w - D(4), box->middle().y}, .anchor = {1, .5f}, .color = Color{255, 205, 17}});
    put(box, picture("recharge_dollars.png"), {.at = {D(3), box->middle().y}, .anchor = {.5f, .5f}});
  }
};

class WRechargeLayer_Others : public FramedScreen {
public:
  // Keeps ids 100 to 199, both ends included, so the rebate card with 201 is not listed.
  WRechargeLayer_Others() : FramedScreen("title_recharge.png") {
    for (auto& product : make<WRechargeDataModel>()->rows())
      if (product->getProductId() >= FirstDiamonds && product->getProductId() <= LastDiamonds)
        products_.push_back(product);
    auto* list = addList(24, 262);
    // Both calls have to be set before the list is read below, since they give it the count and
    // the cells.
    list->setRows({this, [this] { return int(products_.size()); }},
                  {this, [this](int index) { return make<WRechargeCell>(*products_[index]); }});
    list->readData(true);
  }

private:
  // In table order; a row's index in the list is its index here.
  std::vector<Ref<WRechargeInfo>> products_;
};

// The class is local to this unit, so other code can open it only by this name.
const screens::Row row("WRechargeLayer_Others", [] { return make<WRechargeLayer_Others>(); });

} // namespace
