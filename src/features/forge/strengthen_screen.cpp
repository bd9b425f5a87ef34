// The anvil: the player puts a piece of equipment on it, and strengthens it by one level or by several.
#include "data/texts.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "equipment/bag.h"
#include "forge/chosen_piece.h"
#include "forge/extra_attribute.h"
#include "forge/hammer.h"
#include "forge/strengthen_levels.h"
#include "forge/strengthen_result.h"
#include "navigation/controller.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/over_scene.h"

using namespace eng;

static constexpr Color grey{185, 185, 185};
static auto* requests() { return KEquipConnectionServer::shareKEquipConnectionServer(); }

// A stroke runs from strengthen or strengthenMore through a dialog to send, then answered, struck,
// showResult and offerReroll. The steps share three fields: kind_ is noted on sending, done_ on
// the answer, and scene_ is set from the answer until the result shows. The piece can disappear
// between two steps, so those that need it test equip_ again.
class KEquipFusion : public FramedScreen {
public:
  explicit KEquipFusion(Ref<KEquipInfoModel> equip); // that it stays with; none to let the player choose

private:
  void chooseEquip();
  void take(const EquipList& chosen);
  void refresh();
  void showEquip();
  std::vector<Ref<TEquipAttributeNode>> attributes() const;

  bool mayStrengthen() const;
  void strengthen(); // by one level
  void strengthenMore();
  void chooseLevel(eStrengthenType kind);
  void send(eStrengthenType kind, int level);
  void answered(const EquipStrengthened& done);
  void struck();
  void onExit() override;
  void showResult();
  void offerReroll();

  // Set from outside or by take. News of the piece goes to refresh, which holds it back while
  // scene_ is set.
  Followed<KEquipInfoModel> equip_{this, &KEquipFusion::refresh};
  const bool mayChoose_;
  Node* face_;         // the piece, and all that is told about it
  LMenu *one_, *many_; // the buttons
  eStrengthenType kind_ = NormalStrengthen;
  EquipStrengthened done_;
  // Weak, because the scene hangs on the tab bar controller and not on this screen.
  Weak<HammerScene> scene_;
};

// With 1 it opens the melting pot, which has a row of its own.
static const screens::Row row("KEquipFusion", [](const Value& about) -> Ref<Node> {
  // Three forms are understood: the number 1, a list whose entry 1 is the piece, and everything
  // else, which opens the anvil empty.
  if (about.number() == 1) return screen("KFusionMenu");
  return make<KEquipFusion>(about.list() ? about.list()->at(1).as<KEquipInfoModel>() : nullptr);
});

// mayChoose_ is settled in the initialiser list, before the body moves equip away; tested
// afterwards it would come out true for a fixed piece as well.
KEquipFusion::KEquipFusion(Ref<KEquipInfoModel> equip)
    : FramedScreen("title_equipment_strengthen.png"), mayChoose_(!equip) {
  equip_ = std::move(equip);
  body->setAt(body->at() + DP(0, 15));
  // A node of its own, so that showEquip can clear it without touching the buttons and the tip.
  face_ = put(body, make<Node>());
  many_ = put(body, captioned("stren_mult_words.png", DS(100, 39), {this, &KEquipFusion::strengthenMore}),
              {.at = DP(95, 75)});
  one_ = put(body, captioned("btn_stren.png", DS(100, 39), {this, &KEquipFusion::strengthen}), {.at = DP(229, 75)});
  const Size tip = DS(200, 50);
  put(body,
      fitted(words("B-584"), D(10), tip, {.box = tip, .align = Align::Left, .valign = VAlign::Centre, .color = grey}),
      {.at = DP(163, 35)});
  // Has to come last, since it uses face_, one_ and many_.
  showEquip();
}

// The piece

void KEquipFusion::chooseEquip() {
  // A screen opened with a fixed piece lets the player choose after all once that piece is gone.
  if (!mayChoose_ && equip_) return;
  EquipChoice choice{.kind = EquipChoice::Strengthen, .chosen = {this, &KEquipFusion::take}};
  if (equip_) choice.ignored = {equip_};
  pushScreen(make<KEquipPack>(choice));
  guideDid({1078});
}

void KEquipFusion::take(const EquipList& chosen) {
  // An empty choice leaves the present piece on the anvil.
  if (chosen.empty()) return;
  equip_ = chosen[0];
  showEquip();
}

// While the hammer falls, the piece stays as it was.
void KEquipFusion::refresh() {
  if (!scene_) showEquip();
}

void KEquipFusion::showEquip() {
  // Everything is built anew each time. ChosenPiece is made without a piece too, because tapping
  // it is the way to choose one.
  face_->clear();
  auto* piece =
      put(face_, make<ChosenPiece>(DP(110, 15), Call<void()>{this, &KEquipFusion::chooseEquip}), {.at = DP(95, 250)});
  for (auto* button : {one_, many_}) button->setTouchEnabled(bool(equip_));
  const Vec panelAt = DP(160, 170);
  const Size panelSize = DS(255, 95);
  if (equip_) {
    piece->show(*equip_, extraSlots(*equip_));
    put(face_, attributePanel(attributes(), "B-585", "bg_layer.png", panelSize, DP(10, 63)), {.at = panelAt});
  } else {
    auto* panel = put(face_, slice("bg_layer.png", panelSize), {.at = panelAt});
    put(panel, text(words("B-583"), D(12)), {.at = panel->middle(), .color = grey});
  }
}

// Those that its kind has.
std::vector<Ref<TEquipAttributeNode>> KEquipFusion::attributes() const {
  std::vector<Ref<TEquipAttributeNode>> rows;
  const auto& row = *equip_->getEquipInfo();
  // Whether a row appears depends on first, the value in the row of the piece's kind, and not on
  // the piece's own value. With first 12, an own value of 30 and a crit value of 5 the row shows
  // 35; with first 0 there is no row.
  const auto add = [&](int kind, int first, int value) {
    if (auto node = first > 0 ? TEquipAttributeNode::createWithInfo(kind, value) : nullptr) rows.push_back(node);
  };
  add(1, row.getStrVal(), equip_->getStrVal() + equip_->getStrCritVal());
  add(2, row.getAgiVal(), equip_->getAgiVal() + equip_->getAgiCritVal());
  add(3, row.getIntVal(), equip_->getIntVal() + equip_->getIntCritVal());
  // The rows appear in the order of these calls, so 5 stands before 4. From here on one getter
  // gives the whole number, while the three above add the crit part themselves.
  add(5, row.getAPVal(), equip_->getEquipDamage());
  add(4, row.getHPVal(), equip_->getEquipBlood());
  add(6, row.getMPVal(), equip_->getEquipMana());
  return rows;
}

// The way to the request. A level beyond the highest is for the server to refuse.

static void show(Ref<Node> dialog) { put(stage().running(), std::move(dialog), {.z = over::dialog.z}); }

bool KEquipFusion::mayStrengthen() const {
  // The missing piece is tested first, as the second test reads from it. One alert at most is
  // shown.
  const char* why = !equip_ ? "B-586" : equip_->getEquipStrengthenMaxLevel() < 1 ? "B-579" : nullptr;
  if (why) alert(why);
  return !why;
}

void KEquipFusion::strengthen() {
  // Told to the guide before the check, so it counts even if the check then stops the stroke.
  guideDid({1100});
  if (!mayStrengthen()) return;
  // Fixed when the dialog opens: at level 7 both the dialog and the request name 8, even if news
  // of the piece comes in between.
  const int level = equip_->getStrengthenLevel() + 1;
  show(make<TEquipStrengthenType>(
      *equip_->getEquipInfo(), level,
      TEquipStrengthenType::Chosen{this, [=, this](eStrengthenType kind) { send(kind, level); }}));
}

// Leads through two dialogs: this one asks for the kind of stroke, and chooseLevel then asks for
// the level, as the cost depends on the kind.
void KEquipFusion::strengthenMore() {
  if (!mayStrengthen()) return;
  show(make<TEquipStrengthenMode>(TEquipStrengthenMode::Chosen{this, &KEquipFusion::chooseLevel}));
}

void KEquipFusion::chooseLevel(eStrengthenType kind) {
  // The piece may have gone while the first dialog stood open.
  if (!equip_) return;
  show(make<TMultStrengthenConfrimView>(equip_->getStrengthenLevel(), equip_->getEquipStrengthenMaxLevel(),
                                        costLevel(*equip_->getEquipInfo(), kind),
                                        Call<void(int)>{this, [=, this](int level) { send(kind, level); }}));
}

// The level is the one to be reached, not the number of levels to add. Both dialogs end here.
void KEquipFusion::send(eStrengthenType kind, int level) {
  if (!equip_) return;
  // Kept for struck and showResult, which run long after this call and go by the kind that was
  // asked for.
  kind_ = kind;
  requests()->protocol_42_equipStrengthen(equip_->getEquipId(), kind, level, {this, &KEquipFusion::answered});
}

// The answer, and the hammer

void KEquipFusion::answered(const EquipStrengthened& done) {
  // The checks run from the general to the special: a refusal ends here, an answer for another
  // piece than the one on the anvil just redraws, and a plain stroke without a new level gives an
  // alert. What is left gets the hammer, so a better stroke is shown even when the level stayed
  // the same.
  if (refused(done.result, {"B-015", "B-587", "B-588", "B-589", "B-590", "B-591"})) return;
  if (!equip_ || done.equipId != equip_->getEquipId()) return refresh();
  if (done.newLevel == done.oldLevel && done.outcome == NormalStroke) return void(alert("K-013"));
  done_ = done;
  // Touches stay blocked until showResult lifts this, so the player cannot send a second stroke or
  // change the piece under the hammer.
  LNoClickLayer::shareLNoAllClickLayer(this);
  constexpr int overTabs = 25; // and below overlays
  // Put on the tab bar controller to cover the tabs as well. From now on refresh holds still,
  // because scene_ is set.
  scene_ = put(LTabBarController::shareLTabBarController(),
               make<HammerScene>(.5f, DP(30, 30), Call<void()>{this, &KEquipFusion::struck}), {.z = overTabs});
}

// It shows what the player has paid for.
void KEquipFusion::struck() {
  struct Shout {
    const char *sound, *words, *burst;
  };
  // In the order of the kinds, which count from 1. A new kind needs its row here, and in the
  // tables of TUpAttributeNode too.
  static constexpr Shout shouts[] = {
      {"audio/stren_normal.mp3", "stren_normal_success_words.png", "A0049_01.plist"},
      {"audio/stren_crit.mp3", "stren_crit_success_words.png", "A0050_01.plist"},
      {"audio/stren_perfect.mp3", "stren_perfect_success_words.png", "A0050_01.plist"},
  };
  const auto& [sound, words, burst] = shouts[kind_ - 1];
  eng::sound::effect(sound);
  scene_->shout(words, D(100), burst, {this, &KEquipFusion::showResult});
}

void KEquipFusion::onExit() {
  // The scene is no child of this screen, so it would stay over the tabs and go on calling back
  // into a screen that has left.
  if (scene_) scene_->remove(); // nobody else would
  FramedScreen::onExit();
}

void KEquipFusion::showResult() {
  // Touches come back first, or the dialog below could not be confirmed.
  LNoClickLayer::RemoveNoClickLayer(this);
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // Moves the guide on to 1102, the step that the button of the result dialog reports.
  if (guide->getGuideSerialNum() == -1101) guide->setGuideState(1102);
  // The dialog gets its own copy of done_, while offerReroll reads the one kept here. scene_ has
  // to be emptied before refresh, which otherwise does nothing; this call makes up for the news
  // held back during the hammer.
  show(make<TMultStrengthenSucceedView>(kind_, done_, Call<void()>{this, &KEquipFusion::offerReroll}));
  scene_ = nullptr;
  refresh();
}

// Of the extra attributes that have come.
void KEquipFusion::offerReroll() {
  // Runs when the result dialog is confirmed. It goes on if the piece is still there, the answer
  // brought extra attributes and the feature is open for the player.
  if (!equip_ || done_.extraAttributes.empty() || !isOpenForPlayer("Config_of_Baptize")) return;
  TEquipExtAttributeView::createWhthInfo(equip_->getEquipInfo()->getEquipName(), done_.newLevel,
                                         {this, [this] {
                                            // Tested once more, as the piece may go while the
                                            // question stands.
                                            if (equip_) pushScreen(screen("TEquipBaptizeView", equip_.get()));
                                          }});
}
