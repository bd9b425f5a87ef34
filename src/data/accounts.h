#pragma once
// What this device remembers of the player's account. make<WAccountData>() reads the record; who changes one saves it.
#include "data/record.h"
#include "support/property.h"

// Of a login.
enum ePlatform { NoPlatform, PublisherPlatform, MessengerPlatform, FacebookPlatform, GuestPlatform };

class WAccountData : public Record<WAccountData> {
public:
  bool init() override;
  void initWithArray(const eng::List& saved) override;
  void logIn(const std::string& guid, int platform); // by a platform's login; both save
  void logOut();

  PROP(std::string, GUID, "0") // platform, open id and token joined with "&"; "0": nobody is logged in
  PROP(std::string, UserMail, "-1")
  PROP(std::string, Password, "-1")
  PROP(int, AccountType, 2) // 1 after a platform's login, 2 when logged out
  PROP(int, LastAccountType, 2)
  PROP(std::string, AccountVersion, "3.4.1") // a record of another version is not read
  PROP(int, AccountPlatform)                 // an ePlatform
  static auto fields(auto& self) {
    return std::tie(self.GUID_, self.UserMail_, self.Password_, self.AccountType_, self.LastAccountType_,
                    self.AccountVersion_, self.AccountPlatform_);
  }
};

class WLoginData : public Record<WLoginData> {
public:
  bool init() override;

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
  static auto fields(auto& self) {
    return std::tie(self.UserID_, self.NickName_, self.UserCode_, self.Reward_, self.FirstLogin_, self.CheckState_,
                    self.CurVipLevel_, self.XKVIP_, self.InvitationCode_);
  }
};

class WAgreementData : public Record<WAgreementData> {
public:
  bool init() override;

  PROP(int, DataIndentifier) // 1: the player agrees
  static auto fields(auto& self) { return std::tie(self.DataIndentifier_); }
};
