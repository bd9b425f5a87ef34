// The guild's shop: members mark what they would like to have, and exchange all of it for their contribution at once.
#include "data/table.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "shop/gift_bag.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/marks.h"
#include "ui/reward_icon.h"
#include "ui/scroll_board.h"
#include "ui/toggles.h"

#include <array>

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

class GuildShopItemBag : public Object {
  CELL(0, int, GUID)
  CELL(1, int, Level) // of the guild
  CELL(2, int, BagId)
  CELL(3, int, TabType)
  CELL(4, int, Cost)
  CELL(5, std::string, Icon)    // what it shows: a serial, or the picture of a prop without a row
  CELL(6, std::string, Context) // its name
  CELL(7, int, Count)
  CELL(8, int, GoodsType) // as rewards are numbered
  CELL(9, int, Qua)

public:
  bool isLocked() const { return Level_ > guild()->getGuildLevel(); }
};

class GuildShopItem : public LButton {
public:
  explicit GuildShopItem(const GuildShopItemBag& goods) {
    setBgTexture(::Normal, "euipment_box_a_unselected.png");
    setSize(getBackGround(::Normal)->size());
    auto* icon = put(this, LButton::create(DS(50, 50)), {.at = DP(32, 32), .z = 2});
    icon->setSprite(::Normal, RIconDropVisible::createWithInfo({.type = tDropType(goods.getGoodsType()),
                                                                .thing = toInt(goods.getIcon()),
                                                                .color = goods.getQua(),
                                                                .iconPath = goods.getIcon()},
                                                               goods.isLocked()));
    icon->setTarget([bag = goods.getBagId()] { showGiftBag(bag); });
    put(this, fitted(goods.getContext(), D(10), DS(68, 24), {.box = DS(68, 0)}), {.at = DP(97, 47)});
    if (goods.getCount() > 0) put(this, text(fmt("X%d", goods.getCount()), D(10)), {.at = DP(97, 30)});
    if (goods.isLocked()) {
      put(this, fitted(words("B-252", goods.getLevel()), D(11), DS(68, 14)),
          {.at = DP(97, 15), .color = Color{255, 125, 105}});
      setTouchSpecially(false);
      setTouchEnabled(false);
      return;
    }
    auto* price = put(this, slice("parameter_black_min.png", DS(44, 14)), {.at = DP(106, 15)});
    put(price, picture("ico_contribution.png"), {.at = DP(-9, 7), .scale = .8f});
    put(price, fitted(fmt("%d", goods.getCost()), D(11), DS(38, 14)), {.at = price->middle()});
  }

  void show(std::string_view mark) { // a picture, or none
    if (mark_) mark_->remove();
    if (!mark.empty()) mark_ = put(this, picture(mark), {.at = DP(32, 46), .z = 7, .scale = .88f});
  }

private:
  Weak<Node> mark_;
};

class GuildShopLayer : public FramedScreen {
public:
  GuildShopLayer() : FramedScreen("title_textguild_shop.png") {
    for (auto& goods : table_->rows())
      if (const int tab = goods->getTabType(); tab >= 0 && tab < int(tabs_.size())) tabs_[size_t(tab)].push_back(goods);

    const auto number = [this](const char* caption, float y, Color color) {
      put(this, fitted(words(caption), D(13), DS(52, 16)), {.at = DP(74, y), .anchor = {1, .5f}, .color = color});
      return put(this, text("0", D(13)), {.at = DP(80, y), .anchor = {0, .5f}, .color = color});
    };
    cost_ = number("A-170", 44, {220, 220, 220});
    contribution_ = number("A-169", 27, {255, 215, 80});
    put(this, captioned("pvp_shuaxinaza.png", DS(90, 40), {this, &GuildShopLayer::requestExchange}),
        {.at = DP(250, 36)});
    addBoard();
    notices::on(this, "guild", [this] { show(); });
    show();
  }

private:
  void addBoard() {
    const Size strip = DS(280, 23);
    auto* toggles = put(this, WMenuToggle::createWithBackground("bg_title_second.png", strip, -128),
                        {.at = {size().w / 2, size().h - D(46)}, .z = 5});
    const char* captions[][2] = {{"pvp_yingxiongzia.png", "pvp_yingxiongzia1.png"},
                                 {"word_zhuangbei1.png", "word_zhuangbei.png"},
                                 {"s2_material_unselected.png", "s2_material_selected.png"}};
    auto* frame = addFrame(58, 208, 287);
    auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(6), frame->size().h / 2}, .z = 11});
    slider->setSize({slider->size().w, frame->size().h - D(20)});
    board_ = put(frame, KScrollBoard::create({D(276), frame->size().h - D(2)}, slider), {.at = DP(2, 1)});
    constexpr int goodsOfPart = 20;
    for (int tab = 0; tab < int(tabs_.size()); tab++) {
      toggles->addMenuItem({strip.w * (float(tab) + .5f) / 3, strip.h / 2 - D(1)}, captions[tab][0], captions[tab][1],
                           tab);
      board_->addPage(
          DS(137, 69), [this, tab] { return int(tabs_[size_t(tab)].size()); },
          [this, tab](int index) { return item(*tabs_[size_t(tab)][size_t(index)]); }, goodsOfPart);
    }
    toggles->setTarget(this, [this](LButton* tab) { board_->gotoPage(tab->tag()); });
    board_->setTurned({this, [=, this] { toggles->setSelectedMenuItem(board_->getPage()); }});
  }

  Ref<Node> item(const GuildShopItemBag& goods) {
    auto item = make<GuildShopItem>(goods);
    item->setTarget(this, [this, &goods] { selectItem(goods); });
    item->show(markOf(goods));
    return item;
  }

  int cost() const { // of all that is marked
    int cost = 0;
    for (const int id : marked_.ids()) cost += table_->find(id)->getCost();
    return cost;
  }
  int left() const { return guild()->getGuildContribution() - cost(); }

  std::string_view markOf(const GuildShopItemBag& goods) const {
    if (marked_.has(goods.getGUID())) return "world_yixuanze.png";
    return chooses_ && !goods.isLocked() && goods.getCost() > left() ? "guild_shopgongxianbuzu.png" : "";
  }

  void selectItem(const GuildShopItemBag& goods) {
    chooses_ = true;
    if (marked_.has(goods.getGUID()) || goods.getCost() <= left()) marked_.toggle(goods.getGUID());
    show();
  }

  void show() {
    if (left() < 0) marked_.clear(); // he has spent it elsewhere
    cost_->setText(fmt("%d", cost()));
    contribution_->setText(fmt("%d", guild()->getGuildContribution()));
    for (int tab = 0; tab < int(tabs_.size()); tab++)
      for (int i = 0; i < int(tabs_[size_t(tab)].size()); i++)
        if (auto* item = as<GuildShopItem>(board_->getItem(tab, i))) item->show(markOf(*tabs_[size_t(tab)][size_t(i)]));
  }

  void requestExchange() {
    if (marked_.ids().empty()) return void(alert("B-253"));
    std::vector<std::string> ids;
    for (const int id : marked_.ids()) ids.push_back(fmt("%d", id));
    guild()->request396(ids, cost(), {this, [this](int code) {
                                        if (code != 0) return;
                                        marked_.clear();
                                        chooses_ = false;
                                        show();
                                      }});
  }

  const Ref<Table<GuildShopItemBag>> table_ = make<Table<GuildShopItemBag>>("guild_exchange");
  std::array<std::vector<Ref<GuildShopItemBag>>, 3> tabs_; // heroes, equipment, materials
  Marks<> marked_;
  bool chooses_ = false; // from the first tap on, goods tell when the contribution does not suffice
  KScrollBoard* board_;
  Label *cost_, *contribution_;
};

const screens::Row row("GuildShopLayer", [] { return make<GuildShopLayer>(); });

} // namespace
