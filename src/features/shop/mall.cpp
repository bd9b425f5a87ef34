/*
 * Runs the shop's screen: a list under four tabs, and the way from a tap to the server's answer.
 * setViewType gathers the packs of the current tab in shown_, while pets are read straight from
 * pets_; row and both touch handlers pick between the two by tab_, with the same index. A purchase
 * usually passes buy or buyPet, then offer's question, then a request. Changes come back through
 * notifications, which rebuild the tabs and list or replace single rows.
 */
#include "shop/mall.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/stage_progress.h"
#include "navigation/news.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/levels.h"
#include "player/user.h"
#include "sharing/picture.h"
#include "sharing/share_card.h"
#include "shop/gift_bag.h"
#include "shop/goods_cell.h"
#include "shop/pet_goods.h"
#include "shop/products.h"
#include "shop/vip.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/pet_card.h"
#include "ui/price.h"
#include "ui/toggles.h"

#include <algorithm>

using namespace eng;

static const screens::Row row("LPeckGiftsLayer", [](const Value& tab) { return make<LPeckGiftsLayer>(tab.number()); });

static GiftPacks* packs() { return GiftPacks::shareGiftPacks(); }
static const LPeckGiftsInfo& goodsOf(const LPeckGiftsUserInfo& pack) { return packs()->goodsOf(pack); }
static const KCardInfo& heroOf(const YPetInfo& pet) {
  return *KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(pet.getPetSerialNum());
}

LPeckGiftsLayer::LPeckGiftsLayer(int tab) : FramedScreen("title_mall.png"), tab_(tab) {
  list_ = addList(54, 212);
  list_->setRows({this, [this] { return int(tab_ == Pets ? pets_->rows().size() : shown_.size()); }},
                 {this, &LPeckGiftsLayer::row});
  list_->setTableViewDelegate(this);
  list_->setIsCellTouch0Selected(true);

  auto* recharge = put(this, captioned("mall_recharge_title.png", DS(100, 40), [] { openShop("Shop_Recharge"); }),
                       {.at = DP(65, 32)});
  recharge->setTex("bg_alert_1-1.png", "bg_alert_1-2.png");
  put(this, captioned("mall_vipPower_title.png", DS(100, 40), [] { screen("WRechargeAlertView"); }),
      {.at = {size().w - D(65), D(32)}});

  packs()->registerNotificationList(this);
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  KVigorSystem::shareKVigorSystem()->registerNotificationList(this);
  WPropsConnectServer::shareWPropsConnectServer()->registerNotificationList(this);
  // showTabs goes first because it may move tab_ from Discount to Hot; setViewType then fills the
  // list for the tab that is really there. They work with the packs known so far; onEnter asks for
  // fresh ones.
  showTabs();
  setViewType(tab_);
}

void LPeckGiftsLayer::onEnter() {
  FramedScreen::onEnter();
  packs()->askPeckCountDown();
  WPropsConnectServer::shareWPropsConnectServer()->requestRebateCardInfoProtocol();
}

void LPeckGiftsLayer::onExit() {
  // The flag is cleared as it is read, so several pets bought in one stay give a single notice,
  // and a later exit without a purchase gives none.
  if (std::exchange(petBought_, false)) notices::post("K_Pet_Shop_Exit_notification");
  FramedScreen::onExit();
}

// The tab of discounts is there while something is cheaper. An N marks what holds something new.
void LPeckGiftsLayer::showTabs() {
  bool discounts = false, marked[Pets] = {};
  for (auto& pack : packs()->getPacks()) {
    const bool isNew = goodsOf(*pack).getIsNew();
    discounts |= pack->isDiscounted();
    marked[Hot] |= isNew && pack->getIsHot();
    marked[Discount] |= isNew && pack->isDiscounted();
    marked[Items] = true;
  }
  // The last discount can end while its tab is open. The tab is then not built, so the choice has
  // to move before setSelectedMenuItem; the caller refills the list afterwards.
  if (tab_ == Discount && !discounts) tab_ = Hot;
  if (tabs_) tabs_->remove();
  const Size strip = DS(280, 23);
  auto* tabs = put(this, WMenuToggle::createWithBackground("bg_title_second.png", strip, -128),
                   {.at = {size().w / 2, size().h - D(46)}, .z = 5});
  const auto add = [&](int tab, const char* normal, const char* selected, float x) {
    const Vec at{D(x - 20), strip.h / 2 - D(1)};
    tabs->addMenuItem(at, normal, selected, tab);
    if (tab < Pets && marked[tab])
      put(tabs, picture("reward_number1_n.png"), {.at = at + DP(26, 7), .z = 3, .scale = .8f});
  };
  // Four tabs stand 72 apart, from 52 to 268; without discounts three stand 90 apart, from 70 to
  // 250. As the places shift, the whole bar is built anew each time.
  add(Hot, "s2_hot_unselected.png", "s2_hot_selected.png", discounts ? 52 : 70);
  if (discounts) add(Discount, "s2_discount_unselected.png", "s2_discount_selected.png", 124);
  add(Items, "s2_item_unselected.png", "s2_item_selected.png", discounts ? 196 : 160);
  add(Pets, "tab_title_pet_normal.png", "tab_title_pet_selected.png", discounts ? 268 : 250);
  tabs->setSelectedMenuItem(tab_);
  tabs->setTarget(this, [this](LButton* tab) { setViewType(tab->tag()); });
  tabs_ = tabs;
}

void LPeckGiftsLayer::setViewType(int tab, bool toTop) {
  tab_ = tab;
  // shown_ holds references of its own, so its packs stay valid when GiftPacks clears packs_ for a
  // new answer, until the list is filled again here. On the tab of pets it stays empty, which
  // makes refresh and packBoughtNotification do nothing there.
  shown_.clear();
  if (tab_ != Pets)
    std::ranges::copy_if(packs()->getPacks(), std::back_inserter(shown_), [this](auto& pack) {
      return tab_ == Hot ? pack->getIsHot() : tab_ == Discount ? pack->isDiscounted() : true;
    });
  list_->readData(toTop);
}

Ref<LTableViewCell> LPeckGiftsLayer::row(int index) const {
  if (tab_ == Pets) return make<YPetStoreCell>(*pets_->rows()[index]);
  const auto& goods = goodsOf(*shown_[index]);
  // A rebate card that still has time left is not sold again, so its button is off; the row is
  // made anew when rebateCardNotification comes.
  const bool runs =
      goods.getPeckType() == RebateCardPack && WPropsConnectServer::shareWPropsConnectServer()->getRemainTime() > 0;
  return make<LPeckGiftsCell>(goods, *shown_[index], !runs);
}

void LPeckGiftsLayer::packsNotification() {
  seeNews("LPeckGiftsLayer"); // the player is looking at them
  showTabs();
  setViewType(tab_, false);
}

void LPeckGiftsLayer::refresh(std::initializer_list<PackType> kinds) {
  for (int i = 0; i < int(shown_.size()); i++)
    if (std::ranges::count(kinds, goodsOf(*shown_[i]).getPeckType())) list_->replaceTableCellAtIndex(i);
}

// Asks before anything that costs something, and looks whether the player has that much.
static void offer(int currency, const std::string& name, int price, const char* shortage, Call<void()> buy) {
  const char* questions[] = {"", "L-116", "L-115", "L-117"};
  // Must stay ahead of the lookup: questions has entries for 0 to 3, and money, 0, has no question
  // here.
  if (currency < ForCoins || currency > ForVigour) return;
  ask(words(questions[currency], name, price), [=] {
    // Looked at after the player agrees, so it goes by what he has at that moment. Vigour is not
    // put to canPay.
    if (currency == ForVigour || canPay(currency, price, shortage)) buy();
  });
}

void LPeckGiftsLayer::tableCellTouched(LTableView*, LTableViewCell*, unsigned index) {
  if (tab_ == Pets) buyPet(*pets_->rows()[index]);
  else buy(*shown_[index]);
}

void LPeckGiftsLayer::buy(const LPeckGiftsUserInfo& pack) {
  const auto& goods = goodsOf(pack);
  if (KExpLevelSystem::shareKExpLevelSystem()->getLevel() < pack.getLimitLevel()) return void(alert("B-180"));
  if (KUserInformationModel::shareKUserInformationModel()->getRechargeLevel() < goods.getLimitVIPlevel())
    return void(ask(words("B-179", nameOfVipLevel(goods.getLimitVIPlevel()), goods.getPeckName()),
                    [] { openShop("Shop_Recharge"); }));
  // These four have screens of their own and leave here, so neither offer nor askPeckBuy sees
  // them.
  switch (goods.getPeckType()) {
  case VigourPack: return overlayScreen(screen("LBuyVig"));
  case EnergyPack: return overlayScreen(screen("RBuyPower", 1));
  case HeroRoomPack: return overlayScreen(screen("LExpandTavern"));
  case BagRoomPack: return overlayScreen(screen("KExpandEquipPack"));
  default: break;
  }
  if (goods.getPeckPriceType() == ForMoney) {
    if (make<WRechargeDataModel>()->find(RebateCard))
      WPropsConnectServer::shareWPropsConnectServer()->startToBuy(RebateCard);
    return;
  }
  // The price goes through priceOf just as in the row, so question and row agree. The serial
  // number is copied because the list may be refilled, and the pack gone, while the question is
  // open.
  offer(goods.getPeckPriceType(), goods.getPeckName(), pack.priceOf(goods.getPeckPrice()), "Shop_Prepaid_Shortage",
        {this, [this, serial = pack.getPeckSerialNum()] {
           packs()->askPeckBuy(serial, {this, &LPeckGiftsLayer::bought});
         }});
}

void LPeckGiftsLayer::buyPet(const YPetInfo& pet) {
  pet_ = pet.getPetSerialNum();
  offer(pet.getPetPriceType(), heroOf(pet).getCardName(), pet.getPetPrice(), "Buy_Pet_Prepaid_Shortage",
        {this, [this, pet = pet_] {
           buyingPet_ = true;
           KCardConnectionServer::shareKCardConnectionServer()->protocol_195_buyPet(fmt("%d", pet));
         }});
}

void LPeckGiftsLayer::bought(const GiftPacks::Purchase& purchase) {
  if (purchase.code != 0) return;
  if (!purchase.isShown) alert("L-118");
  StageProgress::shareStageProgress()->askTollCount();
}

void LPeckGiftsLayer::packBoughtNotification(const LPeckGiftsUserInfo& pack) {
  // GiftPacks changes the entry in place, so the object in shown_ is the same one and can be found
  // by its address. A pack that is not on this tab is not found, and no row changes.
  const auto found = std::ranges::find(shown_, &pack, [](auto& one) { return one.get(); });
  if (found != shown_.end()) list_->replaceTableCellAtIndex(int(found - shown_.begin()));
}

void LPeckGiftsLayer::buyVigorNotification(int code, RBuyType) {
  if (code != 0) return;
  const auto* vigour = KVigorSystem::shareKVigorSystem();
  for (auto& pack : packs()->getPacks()) {
    if (pack->getTodayResBuyTimes() < 0) continue; // its row shows the refills left by itself
    const int type = goodsOf(*pack).getPeckType();
    // A vigour purchase does not pass askPeckBuy, so the count is brought up to date here: 3 left
    // becomes 2 once KVigorSystem says 2.
    if (type == VigourPack) pack->setTodayResBuyTimes(vigour->getCanBuyVigorCount());
    if (type == EnergyPack) pack->setTodayResBuyTimes(vigour->getCanBuyEnergyCount());
  }
  refresh({VigourPack, EnergyPack});
}

void LPeckGiftsLayer::petbuyNotification(int code, const std::string&) {
  // The exchange comes first so that a failed purchase clears the flag as well; otherwise the
  // answer to another mall's purchase could later pass for this one's.
  if (!std::exchange(buyingPet_, false) || code != 0) return;
  petBought_ = true;
  if (VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform))
    GAlertView::create("Y-106", {{"T-009"}, {"A-187", {this, &LPeckGiftsLayer::sharePet}}});
  else alert("Y-106");
}

void LPeckGiftsLayer::sharePet() const {
  if (!VJGuestBinding::mayShare()) return;
  const auto* pet = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(pet_);
  const auto title = fmt(config::text("Config_of_Share_Petreceive", {}, "%s"), pet->getCardName());
  overlayScreen(KShareImgLayer::create(framedCard(YPetShow::create(pet_, true), title).get(), SharePet));
}

// What it is, or what it holds.
void LPeckGiftsLayer::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) {
  if (tab_ == Pets) {
    const auto& offered = *pets_->rows()[index];
    return overlayScreen(
        screen("JCCPetInfo", list({offered.getPetSerialNum(), offered.getPetPriceType(), offered.getPetPrice()})));
  }
  const auto& goods = goodsOf(*shown_[index]);
  if (goods.getPeckType() == ThingsPack) return showGiftBag(goods.getPeckDrop_id(), shown_[index]->getResTime());
  // The node exists just to be described: getAwardLogic is not called on it, so nothing is
  // granted.
  showThing(*make<YDropNode>(DropProp, goods.getOtherNumber(), 0, 1));
}
