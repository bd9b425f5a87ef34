#pragma once
// A shop where the player marks goods, and exchanges all of them at once for one currency. What he can no longer pay
// beside those is marked, too. A shop derives from it, and asks the server:
//
//   PMysteryShop::PMysteryShop() : ExchangeShop("fairyland_mystery_shop__title.png", "nvshenzhilei.png") {
//     showGoods(goods);
//     setOwned(tears());
//   }
#include "navigation/framed_screen.h"
#include "ui/reward_icon.h"

#include <set>

class KScrollBoard;
class NumberSlot;

class ExchangeShop : public FramedScreen {
public:
  struct Goods {
    int id;
    RIconInfor icon;
    std::string name;
    int count, price;
  };

protected:
  ExchangeShop(std::string_view title, std::string_view currency); // pictures
  void showGoods(std::vector<Goods> goods);                        // also for another tab: what is marked stays so
  void setOwned(int amount);                                       // of the currency; nothing is marked any more
  virtual void exchange(const std::vector<int>& goods) = 0;        // their ids, at least one

private:
  eng::Ref<eng::Node> box(int index);
  void selectItem(const Goods& goods);
  void requestExchange();
  void refresh();

  std::vector<Goods> goods_;
  const std::string currency_;
  std::set<int> chosen_; // ids
  int owned_ = 0, rest_ = 0;
  bool tried_ = false; // until the player marks something, nothing is too dear
  KScrollBoard* board_;
  NumberSlot *cost_, *owns_;
};
