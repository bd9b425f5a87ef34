/*
 * Checks which heroes the book marks as found or got, and that the marks outlast a restart. The
 * tests write a table, mark cards, and compare flags(), with leave() in between so that the next
 * look comes from the saved file.
 */
#include "data/hero_book.h"

#include "data/accounts.h"
#include "data/device.h"

using HeroBook = Device;

// One word for each place of the table, in its order. Got is asked first, since such a card also
// counts as found.
static std::string flags() {
  auto* book = YHeroillustrationSystem::shareYHeroillustrationSystem();
  std::string result;
  for (int i = 0; i < book->getCardTotalCount(); i++)
    result += book->isGotByIndex(i) ? "got " : book->isFoundByIndex(i) ? "found " : "- ";
  return result;
}
static void leave() {
  YGameDataManager::shareGameDataManager()->saveAllDataModel();
  // Dropped only after saving; the next share call then makes a new system.
  YHeroillustrationSystem::cleanYHeroillustrationSystem();
}

TEST_F(HeroBook, RemembersForEachPlayer) {
  write("heros_book", "1\nplace;hero;\n1;20;\n\n2;21;\n3;22;\n");
  auto* book = YHeroillustrationSystem::shareYHeroillustrationSystem();
  book->findHeroCard(20);
  book->getHeroCard(22);
  book->getHeroCard(22);
  book->getHeroCard(99);
  // The empty line in the table takes no place, getting 22 twice counts once, and 99 is in no row
  // and leaves no mark.
  EXPECT_EQ(flags(), "found - got ");
  EXPECT_EQ(book->getFoundCardCount(), 2);
  EXPECT_EQ(book->getGotCartCount(), 1);
  EXPECT_EQ(book->getCardIdByIndex(2), 22);
  EXPECT_EQ(book->getCardIdByIndex(3), -1);
  leave();

  // The book grows with new heroes.
  write("heros_book", "1\nplace;hero;\n1;20;\n2;21;\n3;22;\n4;23;\n");
  EXPECT_EQ(flags(), "found - got - ");
  leave();

  // One that is missing or cut short for once loses no flags.
  for (auto table : {"", "1\nplace;hero;\n1;20;\n"}) {
    write("heros_book", table);
    flags();
    leave();
  }
  write("heros_book", "1\nplace;hero;\n1;20;\n2;21;\n3;22;\n4;23;\n");
  EXPECT_EQ(flags(), "found - got - ");
  leave();

  auto login = eng::make<WLoginData>();
  login->setUserID("another");
  login->saveDataWithArray();
  // The marks belong to the player, so a new user ID starts with an empty book of the same four
  // places.
  EXPECT_EQ(flags(), "- - - - ");
  leave();
}

TEST_F(HeroBook, TakesOverTheFileThatAllPlayersShared) {
  write("heros_book", "1\nplace;hero;\n1;20;\n");
  auto saved = eng::list({"1", "1"});
  auto account = eng::make<WAccountData>();
  // The same shared file is offered to both account types: type 1 leaves it alone, type 2 takes
  // its mark over.
  for (auto [type, expected] : {std::pair{1, "- "}, {2, "got "}}) {
    FSFileManager::writeArrayToFile(*saved, "illustration_index.plist", WritableFolder, DeviceKey);
    account->setAccountType(type);
    account->saveDataWithArray();
    EXPECT_EQ(flags(), expected);
    leave();
  }
}
