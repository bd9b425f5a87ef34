// Undoes the strengthening of a piece of equipment, and gives back most of what it has cost.
#include "data/texts.h"
#include "effects/light.h"
#include "engine/text/digits.h"
#include "forge/tool_screen.h"
#include "navigation/screens.h"
#include "player/equipment_requests.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/reward_icon.h"

using namespace eng;
using namespace light;

namespace {

// What comes back of one kind.
class TResourceNode : public Node {
public:
  // The icon is drawn at half size in the left third of the node, and the number takes the rest.
  // An icon 60 wide and high makes a node of 90 by 30, with the icon centred at 15, 15.
  TResourceNode(tDropType type, int count) {
    auto* icon = put(this, TDropIcon::createWithInfo(make<YDropNode>(type, 0, 0, count)), {.scale = .5f});
    const Size half{icon->size().w / 2, icon->size().h / 2};
    setSize({3 * half.w, half.h});
    icon->setAt({half.w / 2, half.h / 2});
    auto* number = put(this, digits(fmt(":%d", count), "other/push_tower_today_addtion_number.png", DS(11, 15)),
                       {.at = {half.w + D(5), half.h / 2}, .anchor = {0, .5f}, .scale = .8f});
    // Only the width is squeezed, so numbers keep one height. One that is twice D(68) wide gets .5
    // across, while a short one stays at .8.
    number->setScaleX(std::min(.8f, D(68) / number->size().w));
  }
};

} // namespace

class PurgeScreen : public ToolScreen {
public:
  explicit PurgeScreen(Ref<KEquipInfoModel> equip)
      : ToolScreen({.title = "equip_purge_title.png",
                    .lists = EquipChoice::Purge,
                    .tool = 500004,
                    .work = "btn_purge.png",
                    .note = "Z-754"}) {
    put(ground, text(words("B-636"), D(13)), {.at = board->at() + DP(0, 47), .color = Color{255, 220, 79}});
    // Called here and not from the base constructor, where virtual calls would not yet reach the
    // overrides below.
    show(std::move(equip));
  }

private:
  void showResult(const KEquipInfoModel& equip) override {
    const std::pair<tDropType, int> returns[] = {{DropCoin, equip.getPurgeRestoreCoin()},
                                                 {DropSmelt, equip.getPurgeRestoreSmelt()},
                                                 {DropRareSmelt, equip.getPurgeRestoreRareSmelt()},
                                                 {DropPrepaid, equip.getPurgeRestorePrepaid()}};
    // Counts only what is really shown, so the kinds close up without gaps. If just coins and rare
    // smelt come back, they stand side by side in the upper row.
    int shown = 0;
    for (auto [type, count] : returns) {
      if (count <= 0) continue;
      // Fills two columns, row by row: the first at 20, 72, the second at 135, 72, the third at
      // 20, 33 and the fourth at 135, 33.
      put(board, make<TResourceNode>(type, count),
          {.at = DP(shown % 2 ? 135 : 20, shown < 2 ? 72 : 33), .anchor = {0, .5f}});
      shown++;
    }
  }

  // A piece that was never strengthened has nothing to undo and ends in an alert, without a
  // question or a request.
  void work(const KEquipInfoModel& equip) override {
    if (equip.getStrengthenLevel() < 1) return void(alert("B-641"));
    // The answer comes later, so the question keeps a copy of the id and not the reference to the
    // piece.
    ask("B-640",
        {this, [this, id = equip.getEquipId()] {
           asked = true;
           KEquipConnectionServer::shareKEquipConnectionServer()->protocol_93_purge(id, {this, &PurgeScreen::purged});
         }});
  }

  // Both ways end in refresh(): at once after a refusal, otherwise when the sparks are done.
  void purged(int result) {
    asked = false;
    if (!refused(result, {"K-013"})) shine();
    else refresh();
  }

  // Sparks fly from the stone and from each gem into the piece.
  void shine() {
    // Without places there is nothing to fly from, so the screen is refreshed straight away.
    if (!piece->places()) return refresh();
    const Vec from = placeOf(tool), to = placeOf(piece->slot());
    // The stone glows first, its stray sparks leave at .4 seconds, the piece lights up at .8 and a
    // last flash follows at 2.3.
    std::vector<EffectStep> steps{shaped(YParticleShow::create("A0085_01.plist", from, .5f, .5f), .8f, .7f),
                                  later(.4f, stray("A0085_02.plist", from, to)),
                                  later(.8f, shaped(YParticleShow::create("A0085_04.plist", to, 2.5f, .5f), .8f, .7f)),
                                  later(2.3f, scaled(YParticleShow::create("A0085_05.plist", to, .1f, .4f), .5f))};
    // Two ranges for each place, one for each of the two sparks that leave it, so that their paths
    // differ.
    static constexpr Range ways[][2] = {{{-90, -50}, {20, 45}},  {{50, 75}, {-50, 70}}, {{-55, -30}, {-50, 70}},
                                        {{100, 125}, {-50, 70}}, {{20, 45}, {-10, 50}}, {{-130, -10}, {20, 45}}};
    for (int i = 0; i < piece->places()->count(); i++) {
      const Node* place = piece->places()->getItemByIndex(i);
      if (!place->count()) continue; // without a gem
      // The ranges start over after the sixth place, so a seventh would take those of the first
      // and nothing is read past the end.
      const auto& [first, second] = ways[size_t(i) % std::size(ways)];
      steps.push_back(YParticleShow::create("faguang_yellow3.plist", placeOf(place), 1, .5f));
      steps.push_back(later(.4f, stray("A0085_03.plist", placeOf(place), to, {{-10, 10}, first}, {{-10, 10}, second})));
    }
    play(steps, {this, &PurgeScreen::refresh});
  }
};

Ref<Node> purgeScreen(Ref<KEquipInfoModel> equip) { return make<PurgeScreen>(std::move(equip)); }
