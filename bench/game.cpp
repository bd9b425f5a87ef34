/*
 * Times the game outside its battles: reading a large table, sorting cards, and building and
 * scrolling long lists. Work that has a plain counterpart goes through compare, and what a player
 * waits for goes through withinFrame, with 16 milliseconds as its limit. The data lies in shared
 * systems that outlive a benchmark, so those that fill them clean up at their end.
 */
#include "compare.h"
#include "data/heroes.h"
#include "engine/app/rig.h"
#include "engine/io/files.h"
#include "equipment/bag.h"
#include "gallery/hero_row.h"
#include "navigation/controller.h"
#include "network/manager.h"
#include "places.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "support/local_files.h"
#include "ui/table_view.h"

#include <filesystem>

// A hero table of 2,000 rows, against reading its file and cutting it into cells.
static void tables() {
  // An array and not a literal, as mkdtemp writes the real name over the X's; the same array then
  // names the folder to remove.
  char folder[] = "/tmp/game_bench.XXXXXX";
  eng::files::setWritable(mkdtemp(folder));
  // Two lines stand before the rows: a 1, and 73 empty cells.
  std::string text = "1\n" + std::string(73, ';') + "\n";
  for (int row = 1; row <= 2000; row++) {
    text += std::to_string(1000000 + row) + ";Hero;1;";
    // Columns 3 to 16 hold whole numbers and those from 17 on end in .5: row 98 has 3 in column 3
    // and 17.5 in column 17.
    for (int column = 3; column < 73; column++) text += std::to_string(row % 97 * column) + (column < 17 ? ";" : ".5;");
    text += "\n";
  }
  std::string name = "game_rec_default/hero_info";
  eng::files::makeFolder("game_rec_default");
  FSFileManager::writeStringToFile(text, name, WritableFolder, BuiltInKey);
  compare(
      "hero table of 2,000 rows", 6, [] { eng::make<KCardInfoList>(); },
      [&] {
        // Reads with the same helper and key as the file was written with, so this side bears the
        // cost of the file too and the ratio shows what making the heroes adds.
        auto text = *FSFileManager::readStringFromFile(name, WritableFolder, BuiltInKey);
        // The cells only point into text, which must outlive them. The cut is at semicolons alone,
        // so a line break stays at the front of the next row's first cell.
        std::vector<std::string_view> cells;
        for (size_t start = 0, end; (end = text.find(';', start)) != std::string::npos; start = end + 1)
          cells.emplace_back(text.data() + start, end - start);
      });
  YGameDataManager::cleanGameDataManager();
  std::filesystem::remove_all(folder);
}

// 500 cards with all their skills and equipment, as a busy player has them.
static void cards() {
  // Comes before the shared systems are first asked for their rows.
  eng::files::setPackage(places::package);
  auto* system = KCardSystem::shareKCardSystem();
  auto& heroes = system->getCardList()->rows();
  auto& skills = KSkillSystem::shareKSkillSystem()->rows();
  auto& equips = KEquipSystem::shareKEquipSystem()->getEquipList()->rows();
  auto& extras = KEquipSystem::shareKEquipSystem()->getStrengthenExtAttModel()->rows();
  CardList list;
  for (int i = 0; i < 500; i++) {
    // The remainder starts the heroes again from the first when there are fewer than 500; skills
    // and equipment below do the same.
    auto card = eng::make<KCardInfoModel>(std::to_string(i), heroes[i % heroes.size()], i * 1000);
    card->setCardStrengthLev(i % 10);
    // All the slots of a card get the same skill, and the factor 7 gives neighbouring cards
    // different ones: card 3 asks for row 21.
    for (auto& skill : card->cardSkills) skill = skills[i * 7 % skills.size()];
    for (auto& equip : card->cardEquips) {
      equip = eng::make<KEquipInfoModel>("1", equips[i * 5 % equips.size()]);
      // Attributes, values and active flags are three lists of equal length, four entries each.
      equip->setArrExtAttribute(std::vector(4, std::to_string(extras[i % extras.size()]->getAttID())));
      equip->setArrExtAttValue({"1", "2", "3", "4"});
      equip->setArrExtAttIsAct({"1", "1", "1", "1"});
    }
    list.push_back(card);
  }
  withinFrame("500 cards sorted by combat rating",
              [&] { KCardSystem::sortCardInfoModelList(list, CardRating, Descending); });
  withinFrame("500 cards sorted by blood", [&] { KCardSystem::sortCardInfoModelList(list, CardBlood, Descending); });
  withinFrame("500 cards sorted by price", [&] { KCardSystem::sortCardInfoModelList(list, CardPrice, Descending); });
  // The cards go first, as they were made from rows of the systems that are cleaned next.
  list.clear();
  YNetManager::cleanAllSystem();
}

// A page of 30 heroes: built anew, and drawn while a finger moves it, against the same rows standing still.
static void lists() {
  eng::Rig rig;
  eng::files::setPackage(places::package);
  eng::files::addPath("iphonehd");
  CCPDefine::unitIdentifier();
  for (auto sheet : {"usually_1_default.plist", "button_bg_default.plist"}) eng::Sheet::keep(sheet);
  auto* list = put(rig.scene(), LTableView::create(D(400)), {.at = DP(40, 40)});
  list->setRows([] { return 30; }, heroRow);
  list->readData(true);
  rig.step();
  withinFrame("a page of 30 hero rows built anew", [&] { list->reLoadData(); });
  // Worked out once, while the list stands at its beginning, so every round puts the finger down
  // at the same place.
  const eng::Vec middle = list->toWorld(DP(100, 200));
  eng::Painter painter;
  // Both sides of the comparison draw through this, so the ratio shows only what the finger adds.
  auto draw = [&] {
    rig.step();
    painter.begin();
    rig.scene()->visit(painter);
    painter.end();
  };
  constexpr int frames = 60;
  compare(
      "60 frames of 30 hero rows under a moving finger", 2,
      [&] {
        rig.down(middle);
        for (int i = 0; i < frames; i++) {
          // The finger moves 10 further in each frame, up to 590 in the last.
          rig.move(middle + eng::Vec{0, float(i * 10)});
          draw();
        }
        rig.up();
        // Puts the list back, so that the still frames and the next round start from the same
        // position.
        list->setNodePosY(0);
      },
      [&] {
        for (int i = 0; i < frames; i++) draw();
      });
}

// A bag of 500 pieces: opened, and scrolled by a finger.
static void bag() {
  eng::Rig rig;
  eng::files::setPackage(places::package);
  eng::files::addPath("iphonehd");
  CCPDefine::unitIdentifier();
  auto* bag = KEquipSystem::shareKEquipSystem();
  auto& items = bag->getEquipList()->rows();
  for (int i = 0; i < 500; i++) {
    auto equip = eng::make<KEquipInfoModel>(std::to_string(i), items[i % items.size()]);
    // Levels run from 0 to 9 and begin again.
    equip->setStrengthenLevel(i % 10);
    bag->addEquipInfoModelToList(equip);
  }
  auto* main = put(rig.scene(), eng::make<LTabBarController>());
  withinFrame("a bag of 500 pieces opened", [&] {
    // Each round makes a whole new pack, and the step after it belongs to the opening that is
    // timed.
    main->setLayerNoVisible(eng::make<KEquipPack>());
    rig.step();
  });
  const eng::Vec middle = main->getOffPoint() + DP(160, 160);
  eng::Painter painter;
  // The finger goes down once and stays down through all the rounds, so each one is a frame in the
  // middle of a drag.
  rig.down(middle);
  // The closure keeps y from round to round, which is why it is mutable: the finger is at 10, then
  // 20, then 30.
  withinFrame("a frame of scrolling it", [&, y = 0.f]() mutable {
    rig.move(middle + eng::Vec{0, y += 10});
    rig.step();
    painter.begin();
    rig.scene()->visit(painter);
    painter.end();
  });
  rig.up();
  YNetManager::cleanAllSystem();
}

int main() {
  tables();
  cards();
  lists();
  bag();
}
