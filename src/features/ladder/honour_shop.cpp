// Honour for heroes, equipment and other things. The player marks what he wants, as much as he can pay, and gets all of
// it at once.
#include "data/table.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "ladder/screens.h"
#include "navigation/framed_screen.h"
#include "player/user.h"
#include "shop/gift_bag.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/marks.h"
#include "ui/number_slot.h"
#include "ui/reward_icon.h"
#include "ui/scroll_board.h"
#include "ui/toggles.h"

using namespace eng;

namespace {

class RCCpvpHonUseItemBag : public Object {
public:
  CELL(0, int, Id)
  CELL(1, int, BagId) // names its contents
  enum Tab { Heroes, Equipment, Materials, Other, Tabs };
  CELL(2, int, Level) // its tab
  CELL(3, int, HonCount)
  CELL(4, std::string, Icon) // a serial, or the picture of a bag
  CELL(5, std::string, BagName)
  CELL(6, int, BagCount)
  CELL(7, bool, IsBag)
  CELL(8, int, GoodsType) // as rewards are numbered
  CELL(9, int, Qua)

  Ref<Node> picture() const {
    return RIconDropVisible::createWithInfo({.type = IsBag_ ? DropProp : tDropType(GoodsType_),
                                             .thing = IsBag_ ? 0 : toInt(Icon_),
                                             .color = Qua_,
                                             .iconPath = Icon_},
                                            false);
  }
};

using Offer = const RCCpvpHonUseItemBag;

class OfferCell : public LMenu {
public:
  explicit OfferCell(Offer& offer) : offer(offer) {
    setTex("euipment_box_a_unselected.png");
    auto* icon = put(this, LMenu::create(DS(50, 50)), {.at = DP(32, 32)});
    if (auto face = offer.picture()) icon->setSprite(face);
    icon->setTarget([bag = offer.getBagId()] { showGiftBag(bag); });
    chosen_ = put(this, picture("world_yixuanze.png"), {.at = DP(31, 46), .z = 7});
    tooDear_ = put(this, picture("pvp_rongytubuzu.png"), {.at = DP(33, 44), .z = 7, .scale = .88f});
    put(this, fitted(offer.getBagName(), D(9.5f), DS(68, 24), {.box = DS(68, 0)}), {.at = DP(97, 49)});
    if (offer.getBagCount() > 1) put(this, text(fmt("X%d", offer.getBagCount()), D(9)), {.at = DP(97, 31)});
    put(this, make<NumberSlot>("pvp_honour.png", 46, fmt("%d", offer.getHonCount()), "parameter_black_min.png"),
        {.at = DP(97, 15)});
  }
  void show(bool chosen, bool tooDear) {
    chosen_->setVisible(chosen);
    tooDear_->setVisible(tooDear);
  }
  Offer& offer;

private:
  Node *chosen_, *tooDear_;
};

class RCCpvpHonUse : public FramedScreen, public KUserInformationNotification {
public:
  RCCpvpHonUse() : FramedScreen("pvp_duihuangshdian.png") {
    for (auto& offer : offers_->rows())
      if (offer->getLevel() >= 0 && offer->getLevel() < RCCpvpHonUseItemBag::Tabs)
        tabs_[size_t(offer->getLevel())].push_back(offer.get());
    addBoard();
    addHonour();
    put(this, captioned("pvp_shuaxinaza.png", DS(90, 40), {this, &RCCpvpHonUse::exchange}),
        {.at = {size().w - D(70), D(33)}});
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
  }

private:
  void addBoard() {
    auto* frame = addFrame(60, 205);
    auto* slider = put(frame, KSlider::create(), {.at = {frame->size().w - D(5), frame->size().h / 2}});
    slider->setSize({slider->size().w, frame->size().h - D(12)});
    board_ = put(frame, KScrollBoard::create({frame->size().w - D(10), frame->size().h - D(4)}, slider), {.at = DP(1, 2)});
    for (auto& tab : tabs_)
      board_->addPage(
          DS(137, 69), [&tab] { return int(tab.size()); },
          {this, [this, &tab](int index) { return cellOf(*tab[size_t(index)]); }}, 20);

    const Size strip = DS(280, 23);
    auto* tabs = put(this, WMenuToggle::createWithBackground("bg_title_second.png", strip, -128),
                     {.at = {size().w / 2, size().h - D(46)}, .z = 5});
    static constexpr const char* looks[][2] = {{"pvp_yingxiongzia.png", "pvp_yingxiongzia1.png"},
                                               {"word_zhuangbei1.png", "word_zhuangbei.png"},
                                               {"s2_material_unselected.png", "s2_material_selected.png"},
                                               {"word_qitazia.png", "word_qitazia1.png"}};
    for (int i = 0; i < RCCpvpHonUseItemBag::Tabs; i++)
      tabs->addMenuItem({strip.w * (float(i) + .5f) / 4, strip.h / 2 - D(1)}, looks[i][0], looks[i][1], i);
    tabs->setTarget(this, [this](LButton* tab) { board_->gotoPage(tab->tag()); });
    board_->setTurned({this, [this, tabs] { tabs->setSelectedMenuItem(board_->getPage()); }});
    board_->reloadData(0);
  }

  void addHonour() {
    const auto add = [this](const char* caption, float y) {
      put(this, fitted(words(caption), D(13), DS(50, 16)), {.at = DP(48, y)});
      return put(this, make<NumberSlot>("pvp_honour.png", 84, "", "level_frame.png"), {.at = DP(128, y)});
    };
    cost_ = add("A-033", 47);
    owned_ = add("A-034", 24);
    showHonour();
  }

  static int honour() { return KUserInformationModel::shareKUserInformationModel()->getMarking(); }
  int cost() const {
    int sum = 0;
    for (int id : marked_.ids()) sum += offers_->find(id)->getHonCount();
    return sum;
  }
  void showHonour() {
    cost_->setText(fmt("%d", cost()), {255, 110, 90});
    owned_->setText(fmt("%d", honour()));
  }

  Ref<Node> cellOf(Offer& offer) {
    auto cell = make<OfferCell>(offer);
    cell->setTarget(this, [this, id = offer.getId()] { mark(id); });
    show(*cell);
    return cell;
  }

  // Marked, or too dear beside what is marked already.
  bool isTooDear(Offer& offer) const {
    return !marked_.has(offer.getId()) && offer.getHonCount() > honour() - cost();
  }
  void show(OfferCell& cell) const { cell.show(marked_.has(cell.offer.getId()), isTooDear(cell.offer)); }

  void mark(int id) {
    if (isTooDear(*offers_->find(id))) return;
    marked_.toggle(id);
    refresh();
  }

  void refresh() {
    showHonour();
    for (int tab = 0; tab < int(tabs_.size()); tab++)
      for (int i = 0; i < int(tabs_[size_t(tab)].size()); i++)
        if (auto* cell = as<OfferCell>(board_->getItem(tab, i))) show(*cell);
  }

  void exchange() {
    if (marked_.ids().empty()) return void(alert("B-379"));
    request243(marked_.ids(), {this, [this](int code) {
                                 if (code != 0) return;
                                 marked_.clear();
                                 refresh();
                               }});
  }

  void refreshMarkingNotification() override { refresh(); }

  const Ref<Table<RCCpvpHonUseItemBag>> offers_ = make<Table<RCCpvpHonUseItemBag>>("honour_exchange");
  std::array<std::vector<Offer*>, RCCpvpHonUseItemBag::Tabs> tabs_;
  Marks<> marked_; // ids
  KScrollBoard* board_;
  NumberSlot *cost_ = nullptr, *owned_ = nullptr;
};

} // namespace

Ref<Node> honourShop() { return make<RCCpvpHonUse>(); }
