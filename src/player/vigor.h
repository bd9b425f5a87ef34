#pragma once
// Vigour, which stages cost, and energy, which duels cost. Both come back point by point up to their limits, and a
// limited number of refills can be bought each day.
#include "engine/scene/stage.h"
#include "network/fields.h"
#include "support/notifier.h"
#include "support/single.h"

enum RBuyType { BuyVigor, BuyEnergy };

class KVigorSystemNotification {
public:
  virtual ~KVigorSystemNotification() = default;
  virtual void vigorNotification() {}
  virtual void vigorMaxLimitNotification() {}
  virtual void energyNotification() {}
  virtual void energyMaxLimitNotification() {}
  virtual void buyVigorNotification(int /*code*/, RBuyType) {} // -99: no answer
  virtual void vigorRemainTimeNotification() {}
  virtual void energyRemainTimeNotification() {}
  virtual void canBuyVigorCountNotification() {}
};

class KVigorSystem : public eng::Object, public Notifier<KVigorSystemNotification> {
public:
  SINGLETON(KVigorSystem)
  KVigorSystem();
  bool init() override;

  int getVigor() const { return vigor_.points; }
  int getEnergy() const { return energy_.points; }
  void setVigor(int points) { setPoints(vigor_, points); }
  void setEnergy(int points) { setPoints(energy_, points); }
  void rectifyVigor(int change) { rectify(vigor_, change); } // between 0 and the limit
  void rectifyEnergy(int change) { rectify(energy_, change); }

  int getVigorMaxLimit() const { return vigor_.limit; }
  int getEnergyMaxLimit() const { return energy_.limit; }
  void setVigorMaxLimit(int limit) { setLimit(vigor_, limit); }
  void setEnergyMaxLimit(int limit) { setLimit(energy_, limit); }

  // When the next point comes, by this device's clock in seconds, and how long that is from now.
  int64_t getVigorLocalGrantTime() const { return vigor_.grantTime; }
  int64_t getEnergyLocalGrantTime() const { return energy_.grantTime; }
  void setVigorLocalGrantTime(int64_t time) { setGrantTime(vigor_, time); }
  void setEnergyLocalGrantTime(int64_t time) { setGrantTime(energy_, time); }
  int getVigorRemainTime() const { return vigor_.remainTime; }
  int getEnergyRemainTime() const { return energy_.remainTime; }
  int getFullTime() const; // seconds until vigour is full

  // Refills of today: bought, still to be had, and the price of the next one in diamonds.
  int getBuyVigorCount() const { return vigor_.bought; }
  int getBuyEnergyCount() const { return energy_.bought; }
  void setBuyVigorCount(int count) { vigor_.bought = count; }
  void setBuyEnergyCount(int count) { energy_.bought = count; }
  int getCanBuyVigorCount() const { return vigor_.left; }
  int getCanBuyEnergyCount() const { return energy_.left; }
  void setCanBuyVigorCount(int count) { setLeft(vigor_, count); }
  void setCanBuyEnergyCount(int count) { setLeft(energy_, count); }
  int getVigorPrice() const { return price(vigor_); }
  int getEnergyPrice() const { return price(energy_); }
  void buyVigor();
  void buyEnergy();

  void protocolCallback61(bool failed, const Fields& answer);

private:
  struct Kind; // what vigour and energy have of their own
  struct Stamina {
    const Kind& kind;
    int points = 0, limit = 0;
    int bought = 0, left = 0;
    int64_t grantTime = 0;
    int remainTime = 0;
    eng::Ticker ticker{};
  };
  void setPoints(Stamina& stamina, int points);
  void setLimit(Stamina& stamina, int limit);
  void setGrantTime(Stamina& stamina, int64_t time);
  void setLeft(Stamina& stamina, int count);
  void rectify(Stamina& stamina, int change);
  void tick(Stamina& stamina);
  void stopWaiting(Stamina& stamina);
  static int price(const Stamina& stamina);
  void buyVigorAlertCallback();

  static const Kind vigorKind, energyKind;
  Stamina vigor_, energy_;
};
