// Two shops with fragments of heroes: one takes hero souls, the other diamonds. Their offers change from time to time.
#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/fragments.h"
#include "player/hooks.h"
#include "player/prepaid.h"
#include "player/user.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/number_slot.h"

#include <algorithm>

using namespace eng;

// Lets the player trade souls or diamonds for hero fragments, in two shops that share one base
// screen. The base asks the fragment system for offers; the answers come back through the
// notification methods, which store them in offers_ and free_ and then rebuild the row of cells.
// The two derived classes supply what the base cannot know: the player's balance and what happens
// when it is too low. The base has to register for notifications before its first request, so that
// the answer finds it listening.
static auto* fragments() { return KFragmentSystem::shareKFragmentSystem(); }

namespace {

class WExchangeFragment : public FramedScreen, public KFragmentSystemNotification {
public:
  WExchangeFragment(FragmentShop shop, const char* title, const char* currency, const char* fee)
      : FramedScreen(title), shop_(shop), currency_(currency), fee_(config::num("Hero_Chip_Refresh_Interval", fee)) {
    const auto face = picture("other/table_fragment_bg.png")->size();
    put(body, slice("other/table_fragment_bg.png", {face.w, face.h + D(17)}, {0, D(155), face.w, 1}),
        {.at = {size().w / 2, D(300)}, .anchor = {.5f, 1}});
    auto* caption = put(body, text(words("G-013") + ": ", D(11)),
                        {.at = DP(105, 285), .anchor = {0, .5f}, .color = Color{255, 221, 16}});
    // The time starts where the caption ends, so a caption of another length needs no new
    // position.
    auto* time =
        put(body, text("0:00:00", D(11)),
            {.at = caption->at() + Vec{caption->size().w - D(2), 0}, .anchor = {0, .5f}, .color = Color{255, 221, 16}});
    // The countdown has two calls: one writes the seconds that remain, the other asks for the list
    // again, whose answer sets the countdown anew.
    left_ = put(this, make<Countdown>([time](int64_t seconds) { time->setText(clockText(seconds)); },
                                      Call<void()>{this, &WExchangeFragment::askOffers}));
    cells_ = put(body, make<Node>());
    put(body, captioned("btn_title_refresh.png", DS(80, 35), {this, &WExchangeFragment::askOthers}),
        {.at = {size().w / 2 - D(40), D(50)}});
    put(body, make<NumberSlot>(currency, 60, fmt("%d", fee_)), {.at = {size().w / 2 + D(50), D(50)}});
    fragments()->registerNotificationList(this);
    // Only sends a request. Nothing in this constructor may call balance() or refuse(): they are
    // pure virtual, and the derived part of the screen does not exist yet.
    askOffers();
  }

protected:
  virtual int balance() const = 0;
  virtual void refuse() = 0; // whoever cannot pay

private:
  struct Offer {
    int fragment, price;
  };

  // Takes pairs of fragment and price, starting at the given field. With from = 3, fields 3 and 4
  // make the first offer, 5 and 6 the second. Earlier offers are dropped.
  void read(const Fields& offers, int from) {
    offers_.clear();
    for (auto& offer : offers.groups(from, 2)) offers_.push_back({offer.num(0), offer.num(1)});
    showOffers();
  }

  void showOffers() {
    cells_->clear();
    // Centres stand 69 units apart, from 54 on: 54, 123, 192 and so on.
    constexpr float width = 69;
    for (size_t i = 0; i < offers_.size(); i++)
      put(cells_, cell(offers_[i]), {.at = DP(54 + width * float(i), 183), .anchor = {.5f, .5f}});
  }

  Ref<Node> cell(const Offer& offer) {
    const auto owned = fragments()->getFragmentInfoModelByFragmentSerialNum(offer.fragment);
    const int hero = owned->getFragmentInfo()->getCardSerialNum();
    auto cell = make<Node>();
    cell->setSize(DS(69, 166));
    const float middle = cell->size().w / 2;
    const auto& name = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero)->getCardName();
    put(cell.get(), heroName(name, D(10), D(60)),
        {.at = {middle, cell->size().h - D(8)}, .color = Color{170, 205, 255}});
    // Without a head there is no button to the hero's fragments, but price, exchange button and
    // count still appear.
    if (auto head = LHearCard::createHeadFragmentWithFragmentId(offer.fragment)) {
      auto* button = put(cell.get(), LMenu::create(head->size()), {.at = {middle, D(111)}});
      button->setSprite(head);
      button->setTarget([hero] { pushScreen(screen("ZCompoundFragmentView", list({list({hero}), 0}))); });
    }
    put(cell.get(), make<NumberSlot>(currency_, 36, fmt("%d", free_ ? 0 : offer.price)), {.at = {middle, D(58)}});
    // The target holds its own copy of the offer, because read() empties offers_ before the old
    // cells are cleared.
    put(cell.get(),
        captioned(free_ ? "btn_title_free.png" : "btn_title_recharge.png", DS(66, 32),
                  {this, [=, this] { exchange(offer); }}),
        {.at = {middle, D(33)}});
    put(cell.get(), fitted(words("W-026", std::min(owned->getFragmentNum(), 999)), D(10), DS(66, 14)),
        {.at = {middle, D(9)}, .color = Color{255, 226, 112}});
    return cell;
  }

  void askOffers() { fragments()->protocol_132_requestExchangeList(shop_); }
  void exchange(const Offer& offer) {
    // A free exchange skips the check, and the last argument below is true only when the player
    // pays. At a price of 20, a balance of 20 is enough and 19 is refused.
    if (!free_ && balance() < offer.price) return refuse();
    fragments()->protocol_133_exchange(shop_, offer.fragment, !free_);
  }
  void askOthers() {
    if (balance() < fee_) return refuse();
    fragments()->protocol_136_refreshExchangeList(shop_);
  }

  // Answers; those to the other shop change nothing.

  void exchangeListNotification(int code, const Fields& offers) override {
    constexpr int closed = 1;
    if (code == closed) return end(true);
    if (code != 0 || offers.num(0) != shop_) return;
    // This answer carries shop, free flag, seconds and then offers from field 3. free_ must be set
    // before read(), which draws the cells by it.
    free_ = offers.flag(1);
    left_->set(offers.num64(2));
    read(offers, 3);
  }

  void refreshExchangeListNotification(int code, const Fields& offers) override {
    constexpr int closed = 1;
    if (code == closed) return end(shop_ == SoulShop);
    // Here the offers follow right after the shop, from field 1. free_ and the countdown stay as
    // they were.
    if (code == 0 && offers.num(0) == shop_) read(offers, 1);
  }

  void fragmentExchangeNotification(int code, const Fields& exchange) override {
    enum { Done, TooFewSouls, NotFree, TooFewDiamonds, OtherOffers, Closed };
    switch (code) {
    case Done:
      if (exchange.num(0) != shop_) return;
      // The text depends on whether this exchange was free, so it is chosen before free_ is reset.
      alert(free_ ? "B-161" : "B-159");
      free_ = false;
      // Field 3 names the fragment and field 2 its new price: a 30 there turns an offer at 20 into
      // one at 30, and offers of other fragments keep theirs.
      for (auto& offer : offers_)
        if (offer.fragment == exchange.num(3)) offer.price = exchange.num(2);
      return showOffers();
    case TooFewSouls: return void(alert("W-023"));
    // The screen still took the exchange for free, so the cells go back to showing their prices
    // before the player is told.
    case NotFree:
      free_ = false;
      showOffers();
      return void(alert("B-157"));
    case TooFewDiamonds: return void(alert("B-129"));
    case OtherOffers: alert("B-158"); return askOffers();
    case Closed: return end(shop_ == SoulShop);
    }
  }
  // The cells show how many fragments the player owns, so they are drawn again.
  void refreshfragmentListNotification(int) override { showOffers(); }

  void end(bool told) {
    if (told) alert("B-160");
    notices::post("fragment shop closed"); // for whoever offers a way there
    closeScreen(this);
  }

  const FragmentShop shop_;
  const char* const currency_;
  const int fee_; // for other offers
  std::vector<Offer> offers_;
  bool free_ = false;
  Node* cells_;
  Countdown* left_; // for these offers
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { askOffers(); }};
};

class WCardSoulExchange : public WExchangeFragment, public KUserInformationNotification {
public:
  WCardSoulExchange()
      : WExchangeFragment(SoulShop, "title_fragment_cardsoul.png", "card_ghost_icon.png", "soul"),
        souls_(put(body, text("", D(10)), {.at = DP(25, 78), .anchor = {0, .5f}})) {
    // The label exists before the registration, because the notification writes to it. The direct
    // call then fills in the first balance.
    KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
    refreshCardCoreNotification();
  }

private:
  int balance() const override { return KUserInformationModel::shareKUserInformationModel()->getCardCore(); }
  void refuse() override { alert("W-023"); }
  void refreshCardCoreNotification() override { souls_->setText(words("W-022") + fmt("%d", balance())); }
  Label* souls_;
};

class WPrepaidExchange : public WExchangeFragment {
public:
  WPrepaidExchange() : WExchangeFragment(DiamondShop, "title_fragment_prepaid.png", "mozuan.png", "money") {
    put(body, fitted(words("W-024", config::num("Hero_Chip_Refresh_Reward")), D(10), DS(280, 14)),
        {.at = {size().w / 2, D(78)}, .color = Color{240, 218, 142}});
  }
  void onExit() override {
    WExchangeFragment::onExit();
    // KFragmentLayer, which can open this shop, listens for this notice and reads its rows again.
    notices::post("K_Fragment_refresh_notification");
  }

private:
  int balance() const override { return KPrepaidSystem::shareKPrepaidSystem()->getPrepaid(); }
  void refuse() override { playerHooks.recharge("Exchange_Fragment_Prepaid_Shortage"); }
};

const screens::Row souls("WCardSoulExchange", [] { return make<WCardSoulExchange>(); }),
    diamonds("WPrepaidExchange", [] { return make<WPrepaidExchange>(); });

} // namespace
