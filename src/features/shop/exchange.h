#pragma once
// A shop where the player marks goods, and exchanges all of them at once for one currency. What he can no longer pay
// beside those is marked, too. A shop derives from it, and asks the server:
//
//   PMysteryShop::PMysteryShop()
//       : ExchangeShop({.title = "fairyland_mystery_shop__title.png", .currency = "nvshenzhilei.png"}) {
//     showGoods(goods);
//     setOwned(tears());
//   }
#include "navigation/framed_screen.h"
#include "ui/marks.h"
#include "ui/reward_icon.h"

class KScrollBoard;
class NumberSlot;

class ExchangeShop : public FramedScreen {
public:
  struct Goods {
    int id;
    RIconInfor icon;
    std::string name;
    int count, price;
    int tab = 0;        // in a shop with tabs: heroes, equipment, materials and others, in this order
    int bag = 0;        // a tap on the picture asks the server what is in it; 0 for goods that are what they look like
    std::string lock{}; // what the player lacks to have it, in place of the price
  };
  struct Look {
    const char *title, *currency, *tooDear = "daojubuzu.png"; // pictures
    int tabs = 0;                                             // 3 or 4
    const char *cost = "A-033", *owned = "A-034";             // before these sums
    const char* nothingMarked = "B-379";
    eng::Color costInk{232, 49, 35}, ownedInk{255, 255, 255};
  };

protected:
  explicit ExchangeShop(const Look& look);
  void showGoods(const std::vector<Goods>& goods);
  void setOwned(int amount); // of the currency; when it has changed, nothing is marked any more
  virtual void exchange(const std::vector<int>& goods, int cost) = 0; // their ids, at least one

private:
  void addTabs();
  eng::Ref<eng::Node> box(const Goods& goods);
  bool isTooDear(const Goods& goods) const;
  void selectItem(const Goods& goods);
  void requestExchange();
  void refresh();

  const Look look_;
  std::vector<std::vector<Goods>> tabs_;
  Marks<> marked_;
  int owned_ = 0, rest_ = 0;
  bool tried_ = false; // until the player marks something, nothing is too dear
  KScrollBoard* board_;
  NumberSlot *cost_, *owns_;
};
