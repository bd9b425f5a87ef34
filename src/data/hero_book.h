#pragma once
// The book of all heroes: which ones the player has seen, and which he has owned. Kept on this device for each player.
#include "data/model.h"

#include <unordered_map>

class YHeroillustrationSystem : public YGameDataModel {
public:
  static YHeroillustrationSystem* shareYHeroillustrationSystem() { return Single<YHeroillustrationSystem>::share(); }
  static void cleanYHeroillustrationSystem() { cleanKept<YHeroillustrationSystem>(); }
  bool init() override;
  void initWithArray(const eng::List& saved) override;
  void encodeWithArray(eng::List& saved) const override;

  // By a hero's serial; heroes that are not in the book do nothing.
  void findHeroCard(int hero); // his picture is shown
  void getHeroCard(int hero);  // a card of his is the player's
  bool isFound(int hero) const { return isFoundByIndex(indexOf(hero)); }

  // By the place in the book.
  int getCardTotalCount() const { return int(entries_.size()); }
  int getCardIdByIndex(int index) const { return has(index) ? entries_[index].hero : -1; }
  bool isFoundByIndex(int index) const { return has(index) && entries_[index].found; }
  bool isGotByIndex(int index) const { return has(index) && entries_[index].got; }

  int getFoundCardCount() const;
  int getGotCartCount() const;

protected:
  void addModel() override { entries_.emplace_back(); }
  void setData(int row, int column, std::string_view cell) override;

private:
  struct Entry {
    int hero = 0;
    bool found = false, got = false;
  };
  bool has(int index) const { return index >= 0 && index < getCardTotalCount(); }
  int indexOf(int hero) const;

  std::vector<Entry> entries_;
  std::vector<std::string> unread_; // flags of heroes that are missing in the book
  std::unordered_map<int, int> places_;
};
