// What the shop sells, with its answer lost.
#include "player/lost_answers.h"
#include "shop/gift_packs.h"

TEST_P(LostAnswers, OfTheShop) {
  // One line for each pack, with its serial, the purchases left today and the number owned, so
  // that a change in any of them shows.
  const auto goods = [] {
    std::string all;
    for (auto& pack : GiftPacks::shareGiftPacks()->getPacks())
      all += eng::fmt("%d: %d, %d\n", pack->getPeckSerialNum(), pack->getTodayResBuyTimes(), pack->getHaveNumber());
    return all;
  };
  // Gives back the step instead of running it. The pack is copied, since the step runs after buy
  // has returned.
  const auto buy = [](int pack) { return [=] { GiftPacks::shareGiftPacks()->askPeckBuy(pack); }; };
  showsWhatIsTrue({{"a pack", buy(1)},
                   {"an hour of more experience", buy(4)},
                   {"a horn", buy(6)},
                   {"a chisel and a purge stone", buy(13)},
                   {"prayer candles", buy(14)},
                   {"a book of forgetting", buy(15)}},
                  goods);
}
