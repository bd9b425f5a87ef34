// Takes a piece of equipment apart into what it was made of.
#include "data/texts.h"
#include "effects/light.h"
#include "forge/tool_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/equipment_requests.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/equipment_icon.h"

using namespace eng;
using namespace light;

// The piece passes through showResult, which draws its recipe, and work, which sends the request.
// A good answer plays fallApart and then finish, which empties the slot and shows the gains; a
// refused one only refreshes. Strengthened pieces are sent to the purge screen instead.
class DisassemblyScreen : public ToolScreen {
public:
  explicit DisassemblyScreen(Ref<KEquipInfoModel> equip)
      : ToolScreen({.title = "equip_disassembly_title.png",
                    .lists = EquipChoice::Disassemble,
                    .tool = 500005,
                    .work = "btn_disassembly.png",
                    .note = "B-639"}) {
    show(std::move(equip));
  }

private:
  // The piece over its materials, with lines between them.
  void showResult(const KEquipInfoModel& equip) override {
    // Emptied before any return, since these are plain pointers and fallApart would otherwise aim
    // at icons of an earlier piece.
    materials_.clear();
    const int serial = equip.getEquipInfo()->getEquipSerialNum();
    const auto* recipe = KEquipSystem::shareKEquipSystem()->getEquipSynthesizeInfoByEquipSerialNum(serial);
    std::vector<std::pair<int, int>> materials;
    // Serials and counts are parallel lists, and a serial of 0 marks an unused place. Without a
    // recipe the loop does not run at all.
    for (size_t i = 0; recipe && i < recipe->materialSerialNums.size(); i++)
      if (recipe->materialSerialNums[i]) materials.emplace_back(recipe->materialSerialNums[i], recipe->materialNums[i]);
    if (materials.empty()) return;

    // The number of materials picks the picture: three of them take equipment_tree3.png.
    auto* lines =
        put(board, picture(fmt("other/equipment_tree%d.png", int(materials.size()))), {.at = board->middle()});
    const Rect tree = lines->box();
    // The icons spread over the picture's full width: three on a width of 200 stand at 0, 100 and
    // 200 from its left edge. A single one gets step 0, which avoids a division by zero.
    const float step = materials.size() > 1 ? tree.w / float(materials.size() - 1) : 0;
    for (auto& [material, count] : materials) {
      auto* icon = put(board, LEquipShow::create(material), {.z = 2});
      // The list's size serves as the index, so the icon is added to it only at the end of the
      // turn.
      icon->setAt({tree.x + step * float(materials_.size()), tree.y - icon->size().h / 2 + D(8)});
      put(icon, text(fmt("x%d", count), D(13), {.font = "Helvetica-Bold"}),
          {.at = {icon->size().w - D(4), D(6)}, .anchor = {1, 0}, .z = 3});
      materials_.push_back(icon);
    }
    product_ =
        put(board, LEquipShow::create(serial), {.at = {board->middle().x, tree.y + tree.h - D(7)}, .anchor = {.5f, 0}});
  }

  void work(const KEquipInfoModel& equip) override {
    // The id is copied into the callback, because the reference to the piece need not last until
    // the player answers.
    if (equip.getStrengthenLevel() > 0)
      return void(ask("B-642", {this, [this, id = equip.getEquipId()] { purgeFirst(id); }}));
    // Set for the time between request and answer, and cleared first thing in the answer, whether
    // it succeeds or not.
    asked = true;
    KEquipConnectionServer::shareKEquipConnectionServer()->protocol_94_disassembly(
        equip.getEquipId(), {this, [this](const EquipDisassembled& done) {
                               asked = false;
                               if (!refused(done.result, {"B-643", "B-644", "B-627", "B-645", "B-646"}))
                                 return fallApart(done.got);
                               refresh();
                             }});
  }

  void purgeFirst(const std::string& id) {
    // The slot is emptied even if the purge turns out not to be open yet. The piece is then looked
    // up again by its id.
    show(nullptr);
    if (!isOpenForPlayer("Config_of_EquipStrengthen")) return;
    pushScreen(purgeScreen(KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(id)));
    guideOnce(31, 1082);
  }

  // A blow from the chisel to the piece, and from there to each of its materials.
  void fallApart(const Fields& got) {
    // With no product on the board there is nothing to animate, but the gains must still be shown.
    if (!product_) return finish(got);
    const auto glow = [](Vec at, float seconds) {
      return shaped(YParticleShow::create("A0085_01.plist", at, seconds, .5f), .8f, .7f);
    };
    const Vec from = placeOf(tool), top = placeOf(product_.get());
    // The blow leaves the tool after 0.4 seconds, and the piece glows from 0.8. The lights to the
    // materials start at 2, and their glow at 2.4.
    std::vector<EffectStep> steps{glow(from, .5f), later(.4f, stray("A0086_01.plist", from, top)),
                                  later(.8f, glow(top, 1.7f))};
    for (auto* material : materials_) {
      steps.push_back(later(2, YParticleMove::create("A0086_02.plist", top, placeOf(material), 1, .5f)));
      steps.push_back(later(2.4f, glow(placeOf(material), 1)));
    }
    // The answer is captured by copy, as the reference is no longer good when the effects have
    // ended.
    play(steps, {this, [=, this] { finish(got); }});
  }

  void finish(const Fields& got) {
    show(nullptr);
    // The fields come in pairs of serial and count: 101, 2, 105, 1 means two of 101 and one of
    // 105, each with an alert of its own.
    for (auto& material : got.groups(0, 2)) {
      const auto* row = KEquipSystem::shareKEquipSystem()->getEquipInfoFromListByEquipSerialNum(material.num(0));
      LAwardAlertView::shareAwardAlertView()->gainAlert(make<YDropNode>(DropEquip, material.num(0), 0, material.num(1)),
                                                        row->getEquipName());
    }
  }

  Weak<Node> product_;
  std::vector<Node*> materials_; // while it is there
};

// The screen is opened with a plain number, or with a list of number and piece. The number 1 leads
// to the purge screen, any other to this one; a plain number leaves the piece empty.
static const screens::Row row("TEquipDisassembly", [](const Value& about) -> Ref<Node> {
  const List* with = about.list();
  const auto equip = with ? with->at(1).as<KEquipInfoModel>() : Ref<KEquipInfoModel>();
  return (with ? with->number(0) : about.number()) == 1 ? purgeScreen(equip) : make<DisassemblyScreen>(equip);
});
