#pragma once
// How the player stands with each of the shop's goods, and buying them.
#include "network/fields.h"
#include "shop/goods.h"
#include "support/notifier.h"
#include "support/single.h"

class LPeckGiftsUserInfo : public eng::Object {
public:
  explicit LPeckGiftsUserInfo(const Fields& record); // nine fields
  void changeUserInfo(const Fields& bought);         // what a purchase changes, in an order of its own

  int getPeckSerialNum() const { return serial_; }
  bool isDiscounted() const { return Discount_ < 100; }
  int priceOf(int price) const; // with the discount
  PROP(int, TodayResBuyTimes)   // below 0: not limited, here and below; of the player
  PROP(int, HaveNumber)         // minutes, where it runs for a time
  PROP(int, ResTotallNumber)    // of everybody
  PROP(int, LimitLevel)
  PROP(int, Discount) // percentage of the price, from 100 on none
  PROP(int, ResTodayNumber)
  PROP(int, ResTime)
  PROP(bool, IsHot)

private:
  int serial_;
};

class GiftPacksNotification {
public:
  virtual ~GiftPacksNotification() = default;
  virtual void packsNotification() {}                               // all of them
  virtual void packBoughtNotification(const LPeckGiftsUserInfo&) {} // as it is now
};

// The rewards of what is bought show themselves; refusals, too.
class GiftPacks : public eng::Object, public Notifier<GiftPacksNotification> {
public:
  SINGLETON(GiftPacks)
  bool init() override;

  void askPeckCountDown(); // how everything stands
  struct Purchase {
    int code = 0;
    bool isShown = false; // what it held shows itself
  };
  void askPeckBuy(int pack, Answer<Purchase> told = {});

  using Packs = std::vector<eng::Ref<LPeckGiftsUserInfo>>;
  const Packs& getPacks() const { return packs_; } // those that the table knows
  const LPeckGiftsInfo& goodsOf(const LPeckGiftsUserInfo& pack) const { return *table_->find(pack.getPeckSerialNum()); }

  void protocolCallback28(bool failed, const Fields& answer);

private:
  Purchase bought(bool failed, const Fields& answer);
  eng::Ref<LPeckGiftsInfoList> table_;
  Packs packs_;
};
