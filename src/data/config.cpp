/*
 * Looks up settings by key and hands them out as numbers, texts or lists. The table's init picks a
 * suffix from the saved account, getDataByKey tries the key with it first, and the row found turns
 * its text into a value. The functions in config go through that one lookup and put a fallback
 * where no fitting value comes back.
 */
#include "data/config.h"

#include "data/accounts.h"
#include "support/systems.h"
#include "support/text.h"

static const systems::Hook clean(systems::Clean::Config, KBaseConfigInfoList::cleanKBaseConfigInfoList);

KBaseConfigInfoList::KBaseConfigInfoList() : Table("base_config") {}

bool KBaseConfigInfoList::init() {
  const int platform = eng::make<WAccountData>()->getAccountPlatform();
  // Set only here, so a login on another platform counts once the list is made anew. Other
  // platforms try the key with a bare "_" behind it.
  platform_ = platform == MessengerPlatform ? "_xk" : platform == PublisherPlatform ? "_fh" : "_";
  return Table::init();
}

eng::Value KBaseConfigInfoList::getDataByKey(std::string_view key) const {
  auto* row = find(std::string(key) + platform_);
  if (!row) row = find(key);
  return row ? row->data() : eng::Value();
}

static eng::Value listOf(std::string_view text) {
  auto list = eng::list();
  for (auto& piece : KCommonFunction::getArrformStringBySymbol(text, ",")) list->add(piece);
  return list;
}

const eng::Value& KBaseConfigInfo::data() {
  // Lists and dictionaries are built once and then shared, so a caller who changes one changes it
  // for everybody.
  if (data_) return data_;
  if (ValueType_ == "INT" || ValueType_ == "FLOAT" || ValueType_ == "STR") data_ = ValueStr_;
  else if (ValueType_ == "DICT") data_ = KCommonFunction::getDictionaryByString(ValueStr_);
  else if (ValueType_ == "ARR") data_ = listOf(ValueStr_);
  else if (ValueType_ == "LIST") {
    std::string plain = ValueStr_;
    // ['a','b'] becomes a,b and is then split like an ARR.
    for (auto sign : {"[", "]", "'"}) plain = KCommonFunction::getStringWithout(plain, sign);
    data_ = listOf(plain);
  }
  return data_;
}

namespace config {

static eng::Value find(std::string_view key, const Entry& entry) {
  auto value = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey(key);
  if (entry.name.empty()) return value;
  // An entry asked of a value that is no dictionary counts as missing.
  return value.dict() ? value.dict()->get(entry.name) : eng::Value();
}

int num(std::string_view key, const Entry& entry, int fallback) {
  auto value = find(key, entry);
  // A list or dictionary under the key gives the fallback too, as does a row of unknown type.
  return value.isText() ? value.number() : fallback;
}
float real(std::string_view key, const Entry& entry, float fallback) {
  auto value = find(key, entry);
  return value.isText() ? value.real() : fallback;
}
std::string text(std::string_view key, const Entry& entry, std::string_view fallback) {
  auto value = find(key, entry);
  return value.isText() ? value.string() : std::string(fallback);
}
std::vector<std::string> list(std::string_view key) {
  std::vector<std::string> texts;
  auto value = find(key, {});
  for (int i = 0; value.list() && i < value.list()->count(); i++) texts.emplace_back(value.list()->text(i));
  return texts;
}

} // namespace config
