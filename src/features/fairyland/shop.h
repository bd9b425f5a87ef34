/*
 * Joins an exchange screen to the user's data, so that the tears shown as owned can follow each
 * change.
 */
#pragma once
#include "fairyland/pictures.h"
#include "player/user.h"
#include "shop/exchange.h"

class PMysteryShop : FairylandPictures,
                     public ExchangeShop, // takes goddess tears
                     public KUserInformationNotification {
public:
  PMysteryShop();

private:
  void exchange(const std::vector<int>& goods, int cost) override;
  void exchanged(bool failed, const Fields& answer);
  void userInformationNotification(int code) override;
};
