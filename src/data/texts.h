/*
 * Gives texts by key from one shared list, which words() asks so that callers need not know it.
 */
#pragma once
// Every text that the player reads, by its key: words("T-009"), words("A-055", count).
#include "data/table.h"

class KNoticeInfo : public eng::Object {
  CELL(0, std::string, ValueKey, "0")
  CELL(1, std::string, ValueStr, "0")
};

class KNoticeInfoList : public Table<KNoticeInfo, std::string> {
public:
  SINGLETON(KNoticeInfoList)
  KNoticeInfoList();
  bool init() override;
  std::string getStringByKey(std::string_view key, std::string_view fallback = "未找到") const;
};

inline std::string words(std::string_view key) { return KNoticeInfoList::shareKNoticeInfoList()->getStringByKey(key); }
// The text found is itself the format, so its placeholders must fit the values. For an absent key
// the fallback becomes the format.
template <class... A> std::string words(std::string_view key, const A&... values) {
  return eng::fmt(words(key), values...);
}
