/*
 * Fills each record from its own file when it is made, and writes the account back at login and
 * logout.
 */
#include "data/accounts.h"

static bool load(const char* name, YGameDataModel& record) {
  YGameDataManager::shareGameDataManager()->initDataByPfile(name, record, false);
  return true;
}

bool WAccountData::init() { return load("accountInfo.plist", *this); }
bool WLoginData::init() { return load("userInfo.plist", *this); }
bool WAgreementData::init() { return load("agreementInfo.plist", *this); }

void WAccountData::initWithArray(const eng::List& saved) {
  // Place 5 of fields() holds the version; on a mismatch the defaults stay, with GUID "0".
  if (saved.text(5) == AccountVersion_) Record::initWithArray(saved);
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
  AccountPlatform_ = NoPlatform;
  saveDataWithArray();
}
