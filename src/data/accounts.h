#pragma once
// What this device remembers of the player's account. make<WAccountData>() reads the record; who changes one saves it.
#include "data/model.h"
#include "support/property.h"

class WAccountData : public YGameDataModel {
public:
  bool init() override;
  void initWithArray(const eng::List& saved) override;
  void encodeWithArray(eng::List& saved) const override;
  void logIn(const std::string& guid, int platform); // by a platform's login; both save
  void logOut();

  PROP(std::string, GUID, "0") // platform, open id and token joined with "&"; "0": nobody is logged in
  PROP(std::string, UserMail, "-1")
  PROP(std::string, Password, "-1")
  PROP(int, AccountType, 2) // 1 after a platform's login, 2 when logged out
  PROP(int, LastAccountType, 2)
  PROP(std::string, AccountVersion, "3.4.1") // a record of another version is not read
  PROP(int, AccountPlatform)                 // 1 publisher, 2 messenger, 3 Facebook, 4 guest
};

class WLoginData : public YGameDataModel {
public:
  bool init() override;
  void initWithArray(const eng::List& saved) override;
  void encodeWithArray(eng::List& saved) const override;

  PROP(std::string, UserID, "-1")
  PROP(std::string, NickName, "-1")
  PROP(std::string, UserCode, "-1")
  PROP(int, Reward, -1)
  PROP(int, FirstLogin, -1) // 1 known player, 0 new player
  PROP(int, CheckState, -1)
  PROP(int, CurVipLevel)
  PROP(bool, XKVIP)
  PROP(std::string, InvitationCode, "-1")
  PROP(std::string, HeroID) // not saved
};

class WAgreementData : public YGameDataModel {
public:
  bool init() override;
  void initWithArray(const eng::List& saved) override { DataIndentifier_ = saved.number(0); }
  void encodeWithArray(eng::List& saved) const override { saved.add(DataIndentifier_); }

  PROP(int, DataIndentifier) // 1: the player agrees
};
