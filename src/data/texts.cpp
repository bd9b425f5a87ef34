/*
 * Fills the table of texts from its file and looks them up by key. An absent key costs a warning
 * and gives the fallback, so the caller has a string to show either way.
 */
#include "data/texts.h"

#include "engine/core/clock.h"
#include "support/systems.h"

static const systems::Hook clean(systems::Clean::Config, KNoticeInfoList::cleanKNoticeInfoList);

KNoticeInfoList::KNoticeInfoList() : Table("notice_info") {}

bool KNoticeInfoList::init() {
  YGameDataManager::shareGameDataManager()->initDataByTxtFileWithoutVersionCheck(tablePath("notice_info"), *this);
  return true;
}

std::string KNoticeInfoList::getStringByKey(std::string_view key, std::string_view fallback) const {
  if (auto* text = find(key)) return text->getValueStr();
  eng::log("texts", eng::Warning, "no text %s", key);
  return std::string(fallback);
}
