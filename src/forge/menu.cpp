// The blacksmith: the way to all that is done with equipment.
#include "equipment/bag.h"
#include "navigation/framed_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/feature_lock.h"
#include "ui/scroll_board.h"

using namespace eng;

namespace {
Ref<Node> bagTo(EquipChoice::Kind kind) { return make<KEquipPack>(EquipChoice{.kind = kind}); }

// One entry of the menu. An empty lock means that the entry has none, and guide 0 that no guide
// begins there.
struct Way {
  const char *words, *icon, *lock;
  Call<Ref<Node>()> screen;
  std::vector<int> steps{};  // of the guide, that lead there
  int guide = 0, begins = 0; // what begins on the first visit
};
// Positions in the list below. entry() compares indexes with them, so they must move along when an
// entry is put in or taken out before them.
enum { Strengthen, Equipment = 3 };
const std::vector<Way> ways{
    {"blacksmith_strengthen_words.png",
     "blacksmith_strengthen_icon.png",
     "Config_of_EquipStrengthen",
     [] { return screen("KEquipFusion"); },
     {111, 1098}},
    {"equip_fusion.png", "equip_fusion_icon.png", "Config_of_Smelt", [] { return screen("KEquipFusion", 1); }},
    {"equip_baptize.png", "equip_baptize_icon.png", "Config_of_Baptize", [] { return screen("TEquipBaptizeView"); }},
    {"blacksmith_item_words.png",
     "blacksmith_item_icon.png",
     "",
     [] { return bagTo(EquipChoice::Synthesize); },
     {1004}},
    {"equip_disassembly.png",
     "equip_disassembly_icon.png",
     "Config_of_Equipment_Disassembly",
     [] { return screen("TEquipDisassembly", 0); },
     {},
     30,
     1083},
    {"equip_purge.png",
     "equip_purge_icon.png",
     "Config_of_Equipment_Purify",
     [] { return screen("TEquipDisassembly", 1); },
     {},
     31,
     1082},
    {"blacksmith_material_words.png",
     "blacksmith_material_icon.png",
     "",
     [] { return bagTo(EquipChoice::MaterialRecipes); },
     {118}},
    {"blacksmith_fix_words.png", "blacksmith_fix_icon.png", "Config_of_EquipFix",
     [] { return bagTo(EquipChoice::Repair); }},
};

// Opens the entry's screen and only then tells the guide. If no screen could be made, the guide
// hears nothing and its step stays undone.
void go(const Way& way) {
  auto opened = way.screen();
  if (!opened) return;
  pushScreen(opened);
  guideDid(way.steps);
  if (way.guide) guideOnce(way.guide, way.begins);
}
} // namespace

// Keeps two marks up to date with what can be synthesized, and holds the list still for one part
// of the guide.
class KBlacksmithMenu : public FramedScreen, public KEquipSystemNotification, public KPlayerGuideNotification {
public:
  KBlacksmithMenu() : FramedScreen("title_my_equipment.png") {
    auto* frame = addFrame(19, 266, 280);
    // A little lower than the frame, and the cells are as wide as the frame itself. The slider is
    // made first, since the board takes it on creation.
    const Size room{frame->size().w, frame->size().h - D(1)}, cell = DS(280, 75);
    auto* slider = put(frame, KSlider::create(), {.at = {room.w - D(4), room.h / 2}});
    slider->setSize({slider->size().w, room.h - D(30)});
    board_ = put(frame, KScrollBoard::create(room, slider));
    board_->addPage(
        cell, [] { return int(ways.size()); }, [this](int index) { return entry(index); });
    // Sets the marks for the first time. It uses both without a check, so it must come after
    // addPage(), whose entries make them.
    canSynthesizedNotification();
    KEquipSystem::shareKEquipSystem()->registerNotificationList(this);

    const int step = guideHooks.getGuideSerialNum();
    // Moves the list by the height of one cell.
    if (step == 1003 || step == 1004) board_->setContainerY(board_->getContainerY() + cell.h); // to the equipment
    // Becomes the guide's delegate only at this step; guideEndNotification() gives that up again
    // at 1077.
    if (step == 1097) KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate(this);
  }

private:
  // The icon lies over the button's left edge.
  Ref<Node> entry(int index) {
    // A reference into the constant list, which outlives the menu, so the calls below may hold on
    // to it.
    const Way& way = ways[size_t(index)];
    auto button = LButton::create("blacksmith_cell_bg.png");
    put(button.get(), picture(way.words), {.at = button->middle() + DP(-13, 3)});
    put(button.get(), picture(way.icon), {.at = button->middle() - DP(115, 0)});
    // Entries with a lock open through lockFeature(), the others directly, and only the others
    // carry a mark.
    if (*way.lock) {
      // Only the chain of the first one is there for the player to break.
      if (index != Strengthen && isOpenForPlayer(way.lock))
        KUserInformationModel::shareKUserInformationModel()->getLevelOpenDic().erase(way.lock);
      lockFeature(
          button.get(), way.lock, [&way] { go(way); }, DP(0, 30));
    } else {
      // Two entries have no lock: index 3 gets the equipment's mark, and the other, index 6, the
      // materials'. One more without a lock would take over materialsMark_, and the earlier mark
      // would no longer be updated.
      button->setTarget([&way] { go(way); });
      (index == Equipment ? equipmentMark_ : materialsMark_) =
          put(button.get(), picture("friend_n.png"), {.at = {button->size().w - D(12), button->size().h - D(5)}});
    }
    auto row = make<Node>();
    row->setSize(DS(260, 66));
    row->setAnchor({.5f, .5f});
    // Half the button's width in from the right, so that the right edges of button and row meet.
    put(row.get(), button, {.at = {row->size().w - button->size().w / 2, row->size().h / 2}});
    return row;
  }

  void canSynthesizedNotification() override {
    auto* bag = KEquipSystem::shareKEquipSystem();
    // Each mark shows exactly while its own list has something in it.
    equipmentMark_->setVisible(!bag->getCanSynthesizeEquipList().empty());
    materialsMark_->setVisible(!bag->getCanSynthesizeMaterialList().empty());
  }

  // The list stands still while the guide points at one of its entries.
  void guideEndNotification(int next) override {
    // From here until 1077 the list can't be dragged; steps other than these two change nothing.
    if (next == 1098) board_->setVerticalDragging(false);
    if (next != 1077) return;
    board_->setVerticalDragging(true);
    KPlayerGuideSystem::shareKPlayerGuideSystem()->setDelegate({});
  }

  KScrollBoard* board_;
  Node *equipmentMark_ = nullptr, *materialsMark_ = nullptr;
};
static const screens::Row row("KBlacksmithMenu", [] { return make<KBlacksmithMenu>(); });
