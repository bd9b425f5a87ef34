/*
 * Keeps two flags for each hero of the book, seen and owned. init first builds the entries from
 * the table through addModel and setData, then lays the saved flags over them by place, so that
 * order must stay. Flags beyond the book's end are carried along unread and written back behind
 * the others.
 */
#include "data/hero_book.h"

#include "data/accounts.h"
#include "data/table.h"
#include "support/local_files.h"
#include "support/systems.h"

#include <algorithm>

static const systems::Hook clean(systems::Clean::Illustrations, YHeroillustrationSystem::cleanYHeroillustrationSystem);

bool YHeroillustrationSystem::init() {
  auto* manager = YGameDataManager::shareGameDataManager();
  const std::string table = tablePath("heros_book");
  manager->initDataByTxtFile(table, *this);
  manager->removeDataModel(table); // the flags alone are saved

  // Before there were files for each player, all shared one.
  const std::string shared = "illustration_index.plist";
  std::string file = eng::fmt("illustration_index_%s.plist", eng::make<WLoginData>()->getUserID());
  // Only while logged out is the shared file renamed to the player's own; if renaming fails, the
  // shared one stays in use.
  if (eng::make<WAccountData>()->getAccountType() == 2 &&
      FSFileManager::existFileAtPath(shared, WritableFolder, DeviceKey) &&
      !FSFileManager::renameFileAtPath(shared, file, WritableFolder, DeviceKey))
    file = shared;
  manager->initDataByPfile(file, *this, true);
  return true;
}

void YHeroillustrationSystem::setData(int, int column, std::string_view cell) {
  // Only column 1, the hero's serial, matters; it goes to the entry added last.
  if (column != 1 || entries_.empty()) return;
  entries_.back().hero = eng::toInt(cell);
  // Should a serial stand twice in the table, its later place is the one found.
  places_[entries_.back().hero] = getCardTotalCount() - 1;
}

// The book may have grown since its flags were saved, or lie there cut short.
void YHeroillustrationSystem::initWithArray(const eng::List& saved) {
  // Each hero takes two texts. With 3 heroes and 8 texts, 0 to 5 fill the entries and 6 and 7 go
  // to unread_; with 4 texts the third hero keeps false.
  for (int i = 0; i < std::min(getCardTotalCount(), saved.count() / 2); i++) {
    entries_[i].found = eng::toBool(saved.text(2 * i));
    entries_[i].got = eng::toBool(saved.text(2 * i + 1));
  }
  for (int i = 2 * getCardTotalCount(); i < saved.count(); i++) unread_.emplace_back(saved.text(i));
}
void YHeroillustrationSystem::encodeWithArray(eng::List& saved) const {
  for (auto& entry : entries_) {
    saved.add(entry.found ? "1" : "0");
    saved.add(entry.got ? "1" : "0");
  }
  // They must come last, so that each flag keeps its place in the file for a book that has those
  // heroes.
  for (auto& flag : unread_) saved.add(flag);
}

void YHeroillustrationSystem::findHeroCard(int hero) {
  if (int index = indexOf(hero); has(index)) entries_[index].found = true;
}
void YHeroillustrationSystem::getHeroCard(int hero) {
  // Owning a hero also counts as having seen him.
  if (int index = indexOf(hero); has(index)) entries_[index].found = entries_[index].got = true;
}

int YHeroillustrationSystem::getFoundCardCount() const {
  return int(std::ranges::count(entries_, true, &Entry::found));
}
int YHeroillustrationSystem::getGotCartCount() const { return int(std::ranges::count(entries_, true, &Entry::got)); }

int YHeroillustrationSystem::indexOf(int hero) const {
  // -1 is a place that has() refuses, so callers need no check of their own.
  auto found = places_.find(hero);
  return found == places_.end() ? -1 : found->second;
}
