#include "shop/exchange.h"

#include "data/texts.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/number_slot.h"
#include "ui/scroll_board.h"

#include <algorithm>

using namespace eng;

static constexpr Color red{232, 49, 35};
static constexpr int perPart = 20;

namespace {

class GoodsBox : public LButton {
public:
  GoodsBox(const ExchangeShop::Goods& goods, std::string_view currency) {
    setBgTexture(Normal, "euipment_box_a_unselected.png");
    setSize(getBackGround(Normal)->size());
    if (auto icon = RIconDropVisible::createWithInfo(goods.icon, false); icon->size().w > 0) addIcon(goods, icon);
    put(this, make<GLabelMoveable>(goods.name, D(10)), {.at = DP(95, 50)})->makeLoop(D(63));
    if (goods.count >= 1) put(this, text(fmt("X%d", goods.count), D(10)), {.at = DP(95, 34)});
    if (goods.price >= 0)
      put(this, make<NumberSlot>(currency, 52, fmt("%d", goods.price), "parameter_black_min.png"), {.at = DP(95, 18)});
    chosen_ = put(this, picture("world_yixuanze.png"), {.at = DP(20, 46), .z = 7, .hidden = true});
    tooDear_ = put(this, picture("daojubuzu.png"), {.at = DP(23, 46), .z = 7, .scale = .88f, .hidden = true});
  }
  void show(bool chosen, bool tooDear) {
    chosen_->setVisible(chosen);
    tooDear_->setVisible(tooDear && !chosen);
  }

private:
  // A tap on it tells what it is. Props only stand for themselves.
  void addIcon(const ExchangeShop::Goods& goods, Ref<RIconDropVisible> icon) {
    const Vec at{icon->size().w / 2 + D(7), icon->size().h / 2 + D(7.5f)};
    if (goods.icon.type == DropProp) return void(put(this, icon, {.at = at, .z = 2}));
    auto* button = put(this, LMenu::create(icon->size()), {.at = at, .z = 2});
    button->setSprite(icon);
    const auto reward = make<YDropNode>(goods.icon.type, goods.icon.thing, 0, goods.count);
    button->setTarget([reward] { reward->addAwardDetail(); });
  }
  Node *chosen_, *tooDear_;
};

} // namespace

ExchangeShop::ExchangeShop(std::string_view title, std::string_view currency) : FramedScreen(title), currency_(currency) {
  auto* frame = addFrame(60, 230, 282);
  auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(1), frame->size().h / 2}, .z = 11});
  slider->setSize({slider->size().w, frame->size().h - D(20)});
  board_ = put(frame, KScrollBoard::create({D(274), frame->size().h - D(4)}, slider), {.at = DP(2, 2)});
  board_->addPage(DS(136, 69), {this, [this] { return int(goods_.size()); }}, {this, &ExchangeShop::box}, perPart);

  const auto addSum = [&](const char* caption, float y, Color color) {
    put(this, fitted(words(caption), D(13.5f), DS(56, 17)), {.at = DP(52, y), .color = color});
    auto* slot = put(this, make<NumberSlot>(currency_, 90, "0", "level_frame.png"), {.at = DP(135, y)});
    slot->setText("0", color);
    return slot;
  };
  cost_ = addSum("A-033", 46, red);
  owns_ = addSum("A-034", 23, white);
  put(this, captioned("pvp_shuaxinaza.png", DS(90, 40), {this, &ExchangeShop::requestExchange}),
      {.at = {size().w - D(70), D(33)}});
  board_->setTurned({this, &ExchangeShop::refresh});
}

void ExchangeShop::showGoods(std::vector<Goods> goods) {
  goods_ = std::move(goods);
  board_->reloadData(0);
}

void ExchangeShop::setOwned(int amount) {
  owned_ = rest_ = amount;
  chosen_.clear();
  tried_ = false;
  refresh();
}

Ref<Node> ExchangeShop::box(int index) {
  const auto& goods = goods_[size_t(index)];
  auto box = make<GoodsBox>(goods, currency_);
  box->setTarget(this, [this, goods] { selectItem(goods); });
  return box;
}

void ExchangeShop::selectItem(const Goods& goods) {
  const int price = std::max(0, goods.price);
  tried_ = true;
  if (chosen_.erase(goods.id)) {
    rest_ += price;
  } else if (price <= rest_) {
    chosen_.insert(goods.id);
    rest_ -= price;
  }
  refresh();
}

void ExchangeShop::refresh() {
  for (int i = 0; i < int(goods_.size()); i++)
    if (auto* box = as<GoodsBox>(board_->getItem(0, i)))
      box->show(chosen_.contains(goods_[size_t(i)].id), tried_ && goods_[size_t(i)].price > rest_);
  cost_->setText(fmt("%d", owned_ - rest_));
  owns_->setText(fmt("%d", owned_));
}

void ExchangeShop::requestExchange() {
  if (chosen_.empty()) return void(alert("B-379"));
  exchange({chosen_.begin(), chosen_.end()});
}
