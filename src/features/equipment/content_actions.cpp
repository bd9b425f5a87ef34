// What the buttons of a page do.
#include "data/texts.h"
#include "effects/light.h"
#include "equipment/content.h"
#include "equipment/dialogs.h"
#include "heroes/card_list.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/equipment_system.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/effects.h"
#include "ui/guide_hooks.h"
#include "ui/no_click.h"

#include <algorithm>

using namespace eng;

static auto* bag() { return KEquipSystem::shareKEquipSystem(); }

// On and off

void KEquipContent::install() {
  if (!hero_) return equip_->isWorn() ? void(alert("B-056")) : chooseHero();
  // Looks for a piece by serial number instead of using equip_, which may be the blank model of id
  // "0" that show() sets. The first one found is put on.
  const auto free = bag()->getArrOfEquipBySerialNum(row().getEquipSerialNum());
  if (free.empty()) return void(alert("Z-735"));
  installOn(*hero_, free[0]->getEquipId());
}

// The list of heroes stays until the piece is worn.
void KEquipContent::chooseHero() {
  HeroChoice choice{.kind = HeroChoice::Equip, .equip = equip_};
  choice.chosen = {this, [this](const CardList& heroes) {
                     // An empty choice changes nothing. Here the very piece of this page is put
                     // on, by its own id.
                     if (!heroes.empty()) installOn(*heroes[0], equip_->getEquipId());
                   }};
  pushScreen(make<LCardListShow>(choice));
}

void KEquipContent::installOn(const KCardInfoModel& hero, const std::string& equip) {
  // The first empty place gives the slot, counted from 0: with two pieces followed by empty places
  // it is 2. Quality, level and place are then checked in that order, and only the first failure
  // is reported.
  const auto free = std::ranges::find(hero.cardEquips, nullptr);
  if (hero.getCardInfo()->getCardQuality() < row().getEquipQualityNeed()) return void(alert("B-055"));
  if (hero.getCardLevel() < row().getEquipLevNeed()) return void(alert("B-580"));
  if (free == hero.cardEquips.end()) return void(alert("B-023"));
  put(this, make<WInstallEquiptment>(hero.getCardId(), int(free - hero.cardEquips.begin()), equip, "B-017",
                                     Call<void()>{this, &KEquipContent::leave}));
}

void KEquipContent::uninstall() {
  const auto* wearer =
      KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(equip_->getEquipAdscriptionCardId());
  // -1 stands for a missing wearer, so that case and a piece not found on its wearer end in the
  // same alert.
  const int slot = wearer ? wearer->getIndexByEquipInfoModel(equip_.get()) : -1;
  if (slot < 0) return void(alert("B-058"));
  put(this, make<KUninstallEquipment>(wearer->getCardId(), slot, equip_->getEquipId(),
                                      Call<void()>{this, &KEquipContent::leave}));
}

// To the smith

void KEquipContent::gotoStrengthen() {
  // A piece that cannot be strengthened at all, with a most of 0, is stopped here as well, since 0
  // >= 0.
  if (equip_->getStrengthenLevel() >= equip_->getEquipStrengthenMaxLevel()) return void(alert("B-579"));
  pushScreen(screen("KEquipFusion", eng::list({0, equip_})));
}

void KEquipContent::gotoFix() {
  // The new page starts from the centre of the repair button: 160 - 90 = 70 across and buttonRow =
  // 35 up. If the button moves, this point has to follow.
  detail_.enter(hero_, equip_, toWorld(DP(70, 35)), EquipToRepair);
  guideDid({47});
}

// Made of others

void KEquipContent::synthesize() {
  // Checked again on the tap, as coins and pieces may have changed since the button was drawn.
  if (lackToMake() != Nothing) return;
  // The effect that follows the synthesis starts from the places of the materials, so their tab is
  // opened first.
  showTab(Materials);
  EquipDialog::Ids materials;
  bool strengthened = false;
  for (size_t i = 0; i < recipe_->materialSerialNums.size(); i++) {
    const auto free = bag()->getArrOfEquipBySerialNum(recipe_->materialSerialNums[i]);
    // Takes the first pieces of each list: 2 wanted of 5 free gives free[0] and free[1]. The
    // smaller number keeps the index within the list.
    for (int piece = 0; piece < std::min(recipe_->materialNums[i], int(free.size())); piece++) {
      materials.push_back(free[size_t(piece)]->getEquipId());
      // One strengthened piece among those to be used up is enough to set this for the dialog.
      strengthened |= free[size_t(piece)]->getStrengthenLevel() > 0;
    }
  }
  put(this, make<KSynthesizeEquipment>(row().getEquipSerialNum(), materials, strengthened,
                                       Call<void()>{this, &KEquipContent::synthesized}));
  guideDid({1006, 120});
}

// A material becomes a beam that flies into the product.
static EffectStep melting(Vec from, Vec to) {
  using namespace light;
  // The angle turns the beam towards the product. All five parts are started together, but later()
  // holds some back: the beam comes at .3, and the bursts at the product follow at 2 and 2.5.
  const float turn = KCommonFunction::getDoublePointRotation(from, to);
  return together({scaled(YParticleShow::create("235_01.plist", from, 2.8f), .8f),
                   later(2.5f, scaled(YParticleShow::create("A0019_01.plist", to, .5f, .2f), .8f)),
                   later(2, YParticleShow::create("235_02.plist", to, .5f, 1)),
                   later(.38f, scaled(YParticleShow::create("235_01.plist", to, 2.6f), .8f)),
                   later(.3f, shaped(YParticleShow::create("235_03.plist", from - DP(0, 10), 2.4f), 1, 1, turn))});
}

void KEquipContent::synthesized() {
  std::vector<EffectStep> beams;
  for (Vec from : materialPlaces_) beams.push_back(melting(from, productPlace_));
  // Set before play(), whose end reads it to move the guide on and to draw the new buttons.
  made_ = true;
  play({YParticleSpawn::create(beams)}, "B-060");
}

// The guide has waited until there is something to speak of.
static void goOnAfterSynthesis() {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // Only these two waiting numbers lead on, -1010 to 1011 and -1101 to 122; with any other the
  // guide stays where it is.
  if (guide->getGuideSerialNum() == -1010) guide->setGuideState(1011);
  else if (guide->getGuideSerialNum() == -1101) guide->setGuideState(122);
}

// Nobody touches anything until it is over, and the player has read what has happened.
void KEquipContent::play(std::vector<EffectStep> steps, const char* message) {
  playing_ = true;
  playThen(this, YParticleSequence::create(steps), {this, [=, this] {
                                                      // Cleared before refresh(), which would otherwise do
                                                      // nothing. The message is captured as a bare pointer
                                                      // and read only after the effect, so callers must
                                                      // pass a text that lasts, such as a literal.
                                                      playing_ = false;
                                                      refresh();
                                                      if (made_) goOnAfterSynthesis();
                                                      alert(message, [] { guideDid({1011, 122}); });
                                                    }});
}

// Repaired

void KEquipContent::fix() {
  if (lackToRepair() == Pieces) return void(alert("B-042"));
  if (lackToRepair() == Coins) return void(alert("B-015"));
  EquipDialog::Ids materials;
  for (auto& piece : bag()->getArrOfEquipBySerialNum(row().getMaterialSerialNum()))
    if (int(materials.size()) < row().getMaterialNum()) materials.push_back(piece->getEquipId());
  put(this, make<KFixEquipment>(equip_->getEquipId(), materials, Call<void()>{this, &KEquipContent::fixed}));
}

void KEquipContent::fixed() {
  const Vec broken = DP(84, 370), whole = DP(234, 370);
  // The two steps run one after the other: the first moves 150 to the right at the same height,
  // the second plays where it arrives. made_ is left alone, so a repair does not by itself move
  // the guide on.
  play({YParticleMove::create("A0046_01.plist", broken, whole, 1, 0),
        YParticleShow::create("A0046_02.plist", whole, .5f, 0)},
       "B-059");
}
