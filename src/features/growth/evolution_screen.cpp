/*
 * Shows a hero beside his next form with the equipment and coins that it takes, and has the server
 * carry out the change. A chosen hero goes through show, which looks up the rule, matches the
 * player's equipment to it and builds the preview that is kept in then_. ask checks the
 * conditions, send makes the request, and a good answer starts the chain useUp, lift, finish.
 * During that chain hero_ is already empty and then_ carries the result, while touches are blocked
 * from useUp until finish.
 */
#include "growth/evolution_screen.h"

#include "data/config.h"
#include "data/hero_levels.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/io/sound.h"
#include "engine/widgets/bar.h"
#include "heroes/card_list.h"
#include "heroes/detail.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/equipment_system.h"
#include "player/user.h"
#include "sharing/picture.h"
#include "sharing/share_card.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"

using namespace eng;

static const screens::Row row("WEvoleHeroLayer", [] { return make<WEvoleHeroLayer>(); });

static constexpr Color grey{125, 125, 125};

WEvoleHeroLayer::WEvoleHeroLayer() : FramedScreen("title_hero_evolve.png") {
  // Drops what an earlier visit left under this choice, so the list does not take it up again.
  LHeroCardListController::shareHeroCardListController()->listPlaces.erase(HeroChoice::Evolve);
  const float top = ground->size().h;
  auto* board = put(ground, picture("other/upgrade_evolve_background.png"),
                    {.at = {D(160), top - D(35)}, .anchor = {.5f, 1}, .z = 1});
  const Vec centre = board->box().middle();
  board->setScaleY(.93f);
  put(ground, picture("heroEvolve_evolved_icon.png"), {.at = centre + DP(0, 15), .z = 2});
  nowPanel_ = put(ground, make<HeroPanel>(HeroPanel::Now, Call<void()>{this, &WEvoleHeroLayer::chooseHero}),
                  {.at = centre + DP(-75, 0), .z = 2});
  thenPanel_ = put(ground,
                   make<HeroPanel>(HeroPanel::Then, Call<void()>{this,
                                                                 [this] {
                                                                   if (then_)
                                                                     overlayScreen(make<GCardInforUI>(HeroDetail{
                                                                         .card = then_, .style = kShowStyleGrowth}));
                                                                 }}),
                   {.at = centre + DP(75, 0), .z = 2});
  addMaterials();

  cost_ = put(ground, make<NumberSlot>("coin_bg.png"), {.at = DP(160, 32), .anchor = {.5f, 0}});
  cost_->setText("0", {215, 122, 7});
  // Both buttons stand here, one over the other, so at most one of them may be visible: finish
  // hides the first before it offers the second, and chooseHero swaps them back.
  const Vec above{D(160), cost_->box().y + cost_->size().h - D(3)};
  evolve_ = put(ground, captioned("btn_evolve_normal.png", DS(100, 39), {this, &WEvoleHeroLayer::ask}),
                {.at = above, .anchor = {.5f, 0}});
  // Off until showMaterials finds that every piece is there.
  evolve_->setTouchEnabled(false);
  share_ = put(ground, captioned("btn_title_share.png", DS(100, 39), {this, &WEvoleHeroLayer::share}),
               {.at = above, .anchor = {.5f, 0}, .hidden = true});
}

void WEvoleHeroLayer::onExit() {
  // Leaving in the middle of an evolution would otherwise let its sounds play on over the next
  // screen.
  eng::sound::stopEffects();
  FramedScreen::onExit();
}

// Four in a row, and two below its ends.
void WEvoleHeroLayer::addMaterials() {
  for (int i = 0; i < int(materials_.size()); i++) {
    // The row stands at x 56.5, 125.5, 194.5 and 263.5, so slots 4 and 5 share the x of the first
    // and the last.
    const Vec at = i < 4 ? DP(56.5f + 69 * float(i), 116) : DP(i == 4 ? 56.5f : 263.5f, 60);
    auto* slot = put(ground, LButton::create("skill_equipment_slot.png"), {.at = at});
    // Captures the index and reads the entry at the time of the touch, since findMaterials refills
    // it for each hero.
    slot->setTarget(this, [this, i] { showMaterial(materials_[i]); });
    materials_[i].slot = slot;
  }
}

// The choice.

void WEvoleHeroLayer::chooseHero() {
  pushScreen(make<LCardListShow>(HeroChoice{.kind = HeroChoice::Evolve,
                                            .chosen = {this, [this](const CardList& cards) { show(cards.at(0)); }},
                                            .now = hero_}));
  guideDid({97});
  // These lines run as soon as the list opens, not when a hero is picked. So the result of the
  // last evolution is cleared away even if the player returns without a choice.
  if (effects_) effects_->remove();
  share_->setVisible(false);
  evolve_->setVisible(true);
}

// Needs a hero, unlike refresh, which also deals with none. The order counts: the rule decides the
// materials, the materials decide the button, and the preview needs both rule and hero.
void WEvoleHeroLayer::show(Ref<KCardInfoModel> hero) {
  auto* cards = KCardSystem::shareKCardSystem();
  // The next form has the serial number one higher, so 1013 looks for the rule that leads to 1014.
  // Read before hero is moved from.
  const int next = hero->getCardInfo()->getCardSerialNum() + 1;
  hero_ = std::move(hero);
  rule_ = cards->getEvolutionInfoByCardSerialNum(next);
  nowPanel_->show(*hero_);
  findMaterials();
  showMaterials();
  // Without a rule the hero cannot evolve: no preview, a cost of 0 and the button off.
  then_ = rule_ ? evolved() : nullptr;
  if (then_) {
    // The panel shows him without his equipment, while then_ keeps it for the detail screen.
    thenPanel_->show(*then_->getCardInfoModelWithoutEquip());
  } else {
    thenPanel_->clear();
  }
  cost_->setText(fmt("%d", rule_ ? rule_->getPay() : 0));
}

void WEvoleHeroLayer::refresh() {
  if (hero_) return show(hero_);
  then_ = nullptr;
  // Has to be empty before findMaterials runs. That sets each serial to 0 and skips it, and so
  // does not reach for the hero who is gone.
  rule_ = nullptr;
  for (auto* panel : {nowPanel_, thenPanel_}) panel->clear();
  findMaterials();
  showMaterials();
  cost_->setText("0");
}

// Builds the preview on the client from rule_ and hero_, both of which must be set. It keeps the
// card's id, protection, skill points, skills and equipment, but takes the data of the next form
// and a new starting level.
Ref<KCardInfoModel> WEvoleHeroLayer::evolved() const {
  Ref<KCardInfo> next = KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(rule_->getCardSerialNum());
  // Looked up by the quality one above the present one, so quality 3 reads row 4. The level is 1
  // if the table has no entry.
  const int level = config::num("InitGrade_of_Evovle", hero_->getCardInfo()->getCardQuality() + 1, 1);
  KCardInfoModel::Texts skills, equips;
  // An empty place is passed on as "0", so that the later ones keep their positions.
  for (auto& skill : hero_->cardSkills) skills.push_back(skill ? std::to_string(skill->getSkillSerialNum()) : "0");
  for (auto& piece : hero_->cardEquips) equips.push_back(piece ? piece->getEquipId() : "0");
  // The model is built from experience, not from a level, so the level is turned into the total
  // that the next form needs for it.
  const int experience =
      KCardLevelSystem::shareKCardLevelSystem()->getTotalExpByLevel(level, next->getCardExpSerialNum());
  return make<KCardInfoModel>(hero_->getCardId(), next, experience, hero_->getCardIsProtect(),
                              hero_->getCardSkillPoint(), skills, equips);
}

// A piece that nobody wears is taken before one of the hero's own, and each only once.
void WEvoleHeroLayer::findMaterials() {
  // A copy of the list, from which taken pieces are struck out while the player's own list stays
  // whole. If the rule asks for the same serial twice and he has one loose piece and one on the
  // hero, the first slot gets the loose one and the second the worn one.
  EquipList pool = KEquipSystem::shareKEquipSystem()->getEquipInfoModelList();
  for (size_t i = 0; i < materials_.size(); i++) {
    auto& material = materials_[i];
    material.serial = rule_ ? rule_->equipSerialNums[i] : 0;
    material.piece = nullptr;
    if (!material.serial) continue;
    // Takes the first piece of this serial with the given wearer, where "0" means nobody. Pieces
    // worn by other heroes match neither call and are left alone.
    const auto take = [&](const std::string& wearer) {
      for (auto& piece : pool)
        if (piece && piece->getEquipInfo()->getEquipSerialNum() == material.serial &&
            piece->getEquipAdscriptionCardId() == wearer)
          return void(material.piece = std::exchange(piece, nullptr));
    };
    take("0");
    if (!material.piece) take(hero_->getCardId());
  }
}

void WEvoleHeroLayer::showMaterials() {
  // A missing rule starts as incomplete, which turns the button off at the end.
  bool complete = rule_;
  for (auto& material : materials_) {
    // The old icon goes before the serial is looked at, so a slot that the new rule does not use
    // ends up empty.
    if (material.icon) material.icon->remove();
    if (!material.serial) continue;
    const Vec middle = material.slot->middle();
    auto* icon = put(material.slot, LEquipShow::create(material.serial), {.at = middle});
    material.icon = icon;
    if (material.piece || !icon) continue;
    complete = false;
    // A piece that the player lacks is greyed and labelled, whereas one he has keeps its colours.
    icon->setColor(grey);
    put(icon, fitted(words("K-013"), D(8), DS(50, 12)), {.at = {icon->size().w / 2, icon->size().h * .2f}, .z = 5});
  }
  if (complete || !rule_) evolve_->setTouchEnabled(complete);
}

void WEvoleHeroLayer::showMaterial(const Material& material) const {
  guideDid({46});
  // Also quiet after an evolution has begun, since useUp clears hero_.
  if (!hero_ || !material.serial) return;
  // Shows the player's own piece if there is one, with its real state. Otherwise a bare model with
  // the id "0" is made from the serial, just to describe what is needed.
  overlayScreen(screen("KEquipDetail", material.piece
                                           ? list({hero_.get(), material.piece, 1})
                                           : list({hero_.get(), make<KEquipInfoModel>("0", material.serial)})));
}

// The request, and what comes of it.

void WEvoleHeroLayer::ask() {
  if (!hero_ || !rule_) return;
  // The hero must have reached his level limit before equipment and coins are even looked at, and
  // the question comes only when nothing else stands in the way.
  if (!hero_->isGotLevelLimit()) return void(alert("B-026"));
  // Any needed material without a piece ends the request here, whatever state the button is in.
  for (auto& material : materials_)
    if (material.serial && !material.piece) return void(alert("B-025"));
  if (!coinsSuffice(rule_->getPay())) return;
  ::ask("W-019", {this, &WEvoleHeroLayer::send});
}

void WEvoleHeroLayer::send() {
  // The hero may have gone while the question was open.
  if (!hero_) return;
  std::vector<std::string> pieces;
  // Slots that the rule leaves empty have no piece and add no id, so the list can be shorter than
  // the six slots.
  for (auto& material : materials_)
    if (material.piece) pieces.push_back(material.piece->getEquipId());
  KCardConnectionServer::shareKCardConnectionServer()->protocol_35_cardEvolution(hero_->getCardId(), pieces,
                                                                                 {this, &WEvoleHeroLayer::answered});
  guideDid({105});
}

void WEvoleHeroLayer::answered(int code) {
  switch (code) {
  case 0: return useUp();
  case 1: return void(alert("B-015"));
  case 2:
  case 3:
    // For these two codes the alert's callback brings cards and equipment in line with the server
    // again.
    return void(alert("B-116",
                      [] { KUserInformationModel::shareKUserInformationModel()->accordCardAndEquipDataWithServer(); }));
  case 4: return void(alert("B-014"));
  case 5: return void(alert("B-026"));
  case 6: return void(alert("B-089"));
  // Other codes pass without a word from this screen.
  default: break;
  }
}

// Light flies from the equipment into the hero, who dissolves, and his next form arises beside him.

using namespace light;

void WEvoleHeroLayer::useUp() {
  // Blocks touches until finish lifts the block again. Every way through useUp must therefore lead
  // to lift, and from there to finish.
  LNoClickLayer::shareLNoClickLayer(this);
  // The old form is spent, so no further request can be made with it. then_ must stay, as finish
  // and share read it.
  hero_ = nullptr;
  nowPanel_->clearValues();
  evolve_->setTouchEnabled(false);
  cost_->setText("0");
  if (effects_) effects_->remove();
  effects_ = put(ground, make<Node>(), {.z = 10});

  const Vec foot = nowPanel_->heroAt() - Vec{0, nowPanel_->slot()->size().h / 2};
  // One material has to carry the chain on, or lift would start once for each. With serials in
  // slots 0, 1 and 2, the first two only glow, and the third also sends its light to the hero and
  // then calls lift.
  const Material* last = nullptr;
  for (auto& material : materials_)
    if (material.serial) last = &material;
  // With nothing to glow there would be no step to call lift, and the screen would stay blocked.
  if (!last) return lift();
  for (auto& material : materials_) {
    if (!material.serial) continue;
    const Vec at = material.slot->at();
    auto glow = YParticleShow::create("A0024_06.plist", at, .7f, .2f);
    if (&material != last) {
      glow->startActionIn(effects_.get());
      continue;
    }
    // Sets off .6 seconds in, while the glow of .7 seconds is still showing, and heads for the
    // lower edge of the hero's slot.
    auto flight = inTurn({YParticleDelay::create(.6f), YParticleMove::create("A0024_08.plist", at, foot, .3f)});
    inTurn({together({glow, light::sound("audio/jinhua1.mp3"), flight}),
            YParticleCallfunc::create({this, &WEvoleHeroLayer::lift})})
        ->startActionIn(effects_.get());
  }
}

void WEvoleHeroLayer::lift() {
  auto* slot = nowPanel_->slot();
  const Vec from = nowPanel_->heroAt(), to = thenPanel_->heroAt(), half{0, slot->size().h / 2};
  auto* energy = put(slot, bar("card_hero/card_energy.png"), {.at = slot->middle(), .z = 1});
  // Anchored at the bottom and growing only in height, so the energy rises through the hero. It is
  // full after 1.4 seconds, within the 2 seconds of the light that climbs with it.
  energy->origin = {0, 0};
  energy->grow = {0, 1};
  energy->setPercent(0);
  energy->run(fillTo(1.4f, 100));
  const auto at = [=](const char* file, float seconds, float linger) {
    return YParticleShow::create(file, from, seconds, linger);
  };
  // One strict sequence: the light climbs, the hero flares up and is taken off the panel during
  // the burst, a single light crosses to the right panel, and finish closes the round.
  inTurn({YParticleMove::create("A0024_09.plist", from - half - DP(0, 20), from + half, 2, .7f),
          at("faguang_blue2.plist", 1, 0),
          together({at("A0024_01.plist", 1, .3f), at("A0024_02.plist", 1, .3f), light::sound("audio/jinhua2.mp3"),
                    inTurn({YParticleDelay::create(.5f),
                            together({at("A0024_04.plist", 1, .3f), at("A0024_03.plist", 1, .3f)})}),
                    YParticleCallfunc::create({this,
                                               [this, energy = Weak<Node>(energy)] {
                                                 if (energy) energy->remove();
                                                 nowPanel_->clearHero();
                                               }})}),
          YParticleMove::create("A0024_05.plist", from, to, .8f, 1),
          together({light::sound("audio/jinhua3.mp3"), YParticleShow::create("faguang_blue2.plist", to, .5f, .5f)}),
          YParticleCallfunc::create({this, &WEvoleHeroLayer::finish})})
      ->startActionIn(effects_.get());
}

void WEvoleHeroLayer::finish() {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  if (guide->getGuideSerialNum() == -105) guide->setGuideState(106);
  // The last digit of the serial number decides: 1014 swaps the evolve button for sharing, 1013
  // leaves it. Without the Facebook app the evolve button still goes and neither is shown.
  if (then_->getCardInfo()->getCardSerialNum() % 10 > 3) {
    evolve_->setVisible(false);
    share_->setVisible(VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform));
  }
  // The pieces are used up, so the icons are marked as gaps. An icon that has gone meanwhile comes
  // out null and is skipped.
  for (auto& material : materials_)
    if (auto* icon = as<LEquipShow>(material.icon.get())) icon->setGap(true);
  LNoClickLayer::RemoveNoClickLayer(this);
}

void WEvoleHeroLayer::share() {
  if (!then_ || !VJGuestBinding::mayShare()) return;
  const int hero = then_->getCardInfo()->getCardSerialNum();
  // Only a form whose number ends in 4 gets a title on the shared picture, the others go without
  // one.
  const auto title = hero % 10 == 4 ? config::text("Share_for_Evolve") : std::string();
  const auto card = framedCard(LHearCard::createCard(hero, then_->getCardStrengthLev()), title);
  overlayScreen(KShareImgLayer::create(card.get(), ShareEvolution));
}
