// The furnace: the player throws in what he does not need any more, and gets smelt points for it.
#include "data/texts.h"
#include "effects/light.h"
#include "engine/scene/actions.h"
#include "equipment/bag.h"
#include "equipment/dialogs.h"
#include "forge/chosen_piece.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/awards.h"
#include "ui/buttons.h"
#include "ui/effects.h"
#include "ui/equipment_icon.h"
#include "ui/no_click.h"

#include <algorithm>

using namespace eng;
using namespace light;

// The number of slots on the screen, not a limit on how many pieces can be melted.
static constexpr int places = 6;
static auto* player() { return KUserInformationModel::shareKUserInformationModel(); }

// The choice passes from choose() to take(), which shows it with its gain. fuse() opens a dialog
// that reports the points received, then melt() plays the effects and calls glow() and rise() on
// the way. From melt() to rise(), melting_ holds back new totals and changes of the choice, so the
// screen stays as it was when the melting began.
class KFusionMenu : public FramedScreen, public KUserInformationNotification {
public:
  KFusionMenu() : FramedScreen("equip_fusion_title.png") {
    const Vec middle = ground->middle() + DP(0, 15);
    furnace_ = put(ground, picture("fusion_img.png"), {.at = middle + DP(0, 60)});
    lava_ = put(ground, picture("fusion_lava_img.png"), {.at = furnace_->at(), .opacity = 0});
    lights_ = put(ground, picture("fusion_lights_img.png"), {.at = furnace_->at(), .z = 99, .opacity = 0});
    smelt_ = count("equip_smelt.png", 27);
    rareSmelt_ = count("equip_rare_smelt.png", 180);
    gain_ = put(furnace_, text("", D(10), bold),
                {.at = smelt_->at() + DP(0, 16), .anchor = {0, .5f}, .color = Color{10, 215, 0}});
    for (int i = 0; i < places; i++) {
      auto* slot = put(ground, blinkingSlot({this, &KFusionMenu::choose}));
      // Two rows of three around the middle: slot 4 gets column 4 % 3 - 1 = 0 and row 4 / 3 = 1,
      // right below slot 1.
      slot->setAt(middle + Vec{float(i % 3 - 1) * 1.5f * slot->size().w, D(-22) - float(i / 3) * slot->size().h});
      // The icon goes into a node of its own, so clearing that node leaves the blinking slot in
      // place.
      slots_.push_back(put(slot, make<Node>(), {.at = slot->middle() - DP(1, 0)}));
    }
    button_ = put(ground, captioned("btn_fusion_normal.png", DS(90, 39), {this, &KFusionMenu::fuse}),
                  {.at = middle - DP(0, 127)});
    button_->setTouchEnabled(false);
    take({});
    player()->registerNotificationList(this);
    followBelongings(this, &KFusionMenu::look);
  }

private:
  static inline const Style bold{.font = "Helvetica-Bold"};

  Label* count(const char* icon, float x) {
    auto* sign = put(furnace_, picture(icon), {.at = DP(x, 18), .scale = .85f});
    // The number starts 2 points to the right of the icon's scaled box.
    return put(furnace_, text("", D(10), bold),
               {.at = {sign->box().x + sign->box().w + D(2), D(18)}, .anchor = {0, .5f}});
  }

  // What is to be melted

  void choose() {
    pushScreen(make<KEquipPack>(
        EquipChoice{.kind = EquipChoice::Fuse, .chosen = {this, &KFusionMenu::take}, .preselected = chosen_}));
  }

  // The first of them are shown; all are melted.
  void take(const EquipList& chosen) {
    chosen_ = chosen;
    int gain = 0;
    // A pile counts by the number chosen from it: 8 of a pile worth 5 points each and a single
    // piece worth 30 make 70.
    for (auto& equip : chosen_) gain += equip->getFusionPoints() * (isPile(*equip) ? equip->getChooseNum() : 1);
    for (size_t i = 0; i < slots_.size(); i++) {
      slots_[i]->clear();
      if (i < chosen_.size()) showIn(slots_[i], *chosen_[i]);
    }
    // The button is not switched off again when the choice becomes empty; fuse() answers that case
    // with a message.
    if (!chosen_.empty()) button_->setTouchEnabled(true);
    gain_->setText(gain ? fmt("+%d", gain) : "");
    showPoints();
  }

  static void showIn(Node* slot, const KEquipInfoModel& equip) {
    auto* icon = put(slot, LEquipShow::create(equip));
    // A pile also shows how many of it were chosen, which may be fewer than the player owns.
    if (icon && isPile(equip))
      put(icon, text(fmt("%d", equip.getChooseNum()), D(11), bold), {.at = DP(47, 14), .anchor = {1, .5f}});
  }

  // Pieces may change or go, or be put on, while the player looks elsewhere.
  void look() {
    // The pieces being melted may already be gone from the bag, and would vanish from the slots in
    // the middle of the effect.
    if (melting_) return;
    // Finds the present state of a piece by its id, or null if it is gone or worn.
    const auto now = [](const std::string& id) {
      auto* equip = KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(id);
      return equip && !equip->isWorn() ? equip : nullptr;
    };
    EquipList left;
    // A pile stays only if all its ids still pass, and keeps its own object, which carries the
    // number chosen. A single piece is replaced by the object that the bag holds now.
    for (auto& equip : chosen_)
      if (std::ranges::all_of(idsOf({equip}), now)) left.push_back(isPile(*equip) ? equip : now(equip->getEquipId()));
    take(left);
  }

  // Those that a fusion brings come just before it begins to show. They wait until the glow arrives.
  void refreshSmeltNotification() override { after("points", 0, {this, &KFusionMenu::showPoints}); }
  void refreshRareSmeltNotification() override { refreshSmeltNotification(); }
  void userInformationNotification(int) override { refreshSmeltNotification(); }
  void showPoints() {
    // The skipped totals are not lost: rise() clears the flag and calls take(), which comes back
    // here.
    if (melting_) return;
    smelt_->setText(fmt("%d", player()->getFusionPoints()));
    rareSmelt_->setText(fmt("%d", player()->getFusionRarePoints()));
  }

  // Melting

  void fuse() {
    // One question at a time; the weak reference is empty again once the dialog is gone.
    if (question_) return;
    if (chosen_.empty()) return void(alert("Z-736"));
    const bool fine =
        std::ranges::any_of(chosen_, [](auto& equip) { return equip->getEquipInfo()->getEquipQuality() > 2; });
    // Keeps its own copy of the choice, since look() may thin out chosen_ before the answer comes.
    const auto melted = [=, this, pieces = chosen_](int gained, int rareGained) { melt(pieces, gained, rareGained); };
    question_ = put(this, make<KFusionEquipment>(idsOf(chosen_), fine, KFusionEquipment::Gained{this, melted}));
  }

  // The server may have told before that the pieces are gone; they are still to be seen flying.
  void melt(const EquipList& pieces, int gained, int rareGained) {
    // Must be set before take(), which would otherwise show the new totals at once.
    melting_ = true;
    take(pieces);
    const auto shown = [](const char* file, Vec at, float seconds, float linger, float scale) {
      return scaled(YParticleShow::create(file, at, seconds, linger), scale);
    };
    // The counter's position is given inside the furnace, so it is converted to the ground, where
    // the effects run.
    const Vec pot = furnace_->at(), fire = pot - DP(1, 0), counter = ground->fromWorld(furnace_->toWorld(smelt_->at()));
    std::vector<EffectStep> thrown;
    for (auto* slot : slots_) {
      // Only filled slots throw something, so six pieces at most are seen flying even if more are
      // melted.
      if (!slot->count()) continue;
      const Vec from = ground->fromWorld(slot->toWorld({}));
      thrown.push_back(shown("A0048_02.plist", from, 1, 0, .5f));
      // The flight starts .6 seconds into the burst at the slot and takes .3 seconds to the pot.
      thrown.push_back(later(.6f, YParticleMove::create("A0048_03.plist", from, pot, .3f)));
    }
    // Lifted by the callback at the end of rise(); until then no tap can start a second fusion.
    LNoClickLayer::shareLNoAllClickLayer(this);
    sound::effect("audio/equip_smelt.mp3");
    // The steps run in this order: the pieces fly, the furnace glows, the fire burns, a stream
    // goes to the counter, and the gain rises there.
    inTurn({together(thrown), YParticleCallfunc::create({this, &KFusionMenu::glow}),
            together({shown("A0048_01_01.plist", fire, 1.9f, 2, .65f), shown("A0048_05.plist", fire, 4, 0, 1),
                      later(1.9f, shown("A0048_01_02.plist", fire, .9f, .2f, .65f)),
                      later(1.9f, shown("A0048_01_03.plist", fire, .9f, .2f, .65f))}),
            YParticleMove::create("A0048_01_04.plist", pot, counter, .4f),
            YParticleCallfunc::create({this, [=, this] { rise(gained, rareGained); }})})
        ->startActionIn(ground);
  }

  void glow() {
    // The icons disappear once the pieces have reached the pot.
    for (auto* slot : slots_) slot->clear();
    lava_->run(seq(delay(1), KCommonFunction::glint_2(2.2f, 255, 0, .5f, 0)));
    // The last scaling returns the picture to its normal size, ready for the next fusion.
    lights_->run(all(seq(delay(2), scaleTo(.2f, 3), scaleTo(.4f, 4), scaleTo(.1f, 1)),
                     seq(delay(2), KCommonFunction::glint_2(.2f, 130, .5f, .5f, 0))));
  }

  // The gain rises from the counter, and the player reads what he has got.
  void rise(int gained, int rareGained) {
    melting_ = false;
    // Empties the choice and, with the flag cleared above, shows the new totals.
    take({});
    // A label of its own, because take() has just blanked gain_; it starts from the same position.
    auto* rising = put(furnace_, text(fmt("+%d", gained), D(10), bold),
                       {.at = gain_->at(), .anchor = {0, .5f}, .color = Color{253, 153, 9}});
    rising->run(fadeOut(1));
    // The text has faded after 1 second, and the movement ends at 1.2. Then the taps are freed and
    // the messages open, and the label removes itself last.
    rising->run(seq(moveBy(1.2f, DP(0, 20)),
                    Call<void()>{this,
                                 [=, this] {
                                   LNoClickLayer::RemoveNoClickLayer(this);
                                   if (rareGained > 0)
                                     LAwardAlertView::shareAwardAlertView()->gainAlert(
                                         make<YDropNode>(DropRareSmelt, 0, 0, rareGained), words("B-581"));
                                   if (gained > 0) alert(words("B-582", gained));
                                 }},
                    removeSelf()));
  }

  Node *furnace_, *lava_, *lights_;
  Label *smelt_, *rareSmelt_, *gain_; // the last one: what the choice will bring
  std::vector<Node*> slots_;
  LMenu* button_;
  EquipList chosen_;
  Weak<Node> question_;
  bool melting_ = false;
};
static const screens::Row row("KFusionMenu", [] { return make<KFusionMenu>(); });
