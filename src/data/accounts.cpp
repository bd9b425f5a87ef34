#include "data/accounts.h"

static bool load(const char* name, YGameDataModel& record) {
  YGameDataManager::shareGameDataManager()->initDataByPfile(name, record, false);
  return true;
}

bool WAccountData::init() { return load("accountInfo.plist", *this); }
bool WLoginData::init() { return load("userInfo.plist", *this); }
bool WAgreementData::init() { return load("agreementInfo.plist", *this); }

void WAccountData::initWithArray(const eng::List& saved) {
  if (saved.count() < 7 || saved.text(5) != AccountVersion_) return;
  GUID_ = saved.text(0);
  UserMail_ = saved.text(1);
  Password_ = saved.text(2);
  AccountType_ = saved.number(3);
  LastAccountType_ = saved.number(4);
  AccountPlatform_ = saved.number(6);
}
void WAccountData::encodeWithArray(eng::List& saved) const {
  for (auto& value : std::initializer_list<eng::Value>{GUID_, UserMail_, Password_, AccountType_, LastAccountType_,
                                                       AccountVersion_, AccountPlatform_})
    saved.add(value);
}

void WAccountData::logIn(const std::string& guid, int platform) {
  GUID_ = guid;
  AccountPlatform_ = platform;
  AccountType_ = 1;
  saveDataWithArray();
}

void WAccountData::logOut() {
  GUID_ = "0";
  Password_ = "-1";
  AccountType_ = 2;
  AccountPlatform_ = 0;
  saveDataWithArray();
}

void WLoginData::initWithArray(const eng::List& saved) {
  if (saved.count() < 9) return;
  UserID_ = saved.text(0);
  NickName_ = saved.text(1);
  UserCode_ = saved.text(2);
  Reward_ = saved.number(3);
  FirstLogin_ = saved.number(4);
  CheckState_ = saved.number(5);
  CurVipLevel_ = saved.number(6);
  XKVIP_ = saved.number(7) == 1;
  InvitationCode_ = saved.text(8);
}
void WLoginData::encodeWithArray(eng::List& saved) const {
  for (auto& value : std::initializer_list<eng::Value>{UserID_, NickName_, UserCode_, Reward_, FirstLogin_, CheckState_,
                                                       CurVipLevel_, int(XKVIP_), InvitationCode_})
    saved.add(value);
}
