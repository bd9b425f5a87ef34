// The extra attributes of a piece of equipment: the player unlocks them here, and opens one to exchange or train it.
#include "data/texts.h"
#include "effects/light.h"
#include "equipment/attributes.h"
#include "equipment/bag.h"
#include "forge/chosen_piece.h"
#include "forge/extra_attribute_screen.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "player/follow.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/no_click.h"
#include "ui/table_view.h"

using namespace eng;

static auto* requests() { return KEquipConnectionServer::shareKEquipConnectionServer(); }

namespace {
// One row of the list, in three looks: an empty place, a locked attribute with a lock, or an
// active one with gem, name and value. All is drawn in the constructor, so a change shows only
// once the list builds the row again.
class TAttachAttributeCell : public LTableViewCell {
public:
  TAttachAttributeCell(const TExtAttributeInfo& attribute, int quality) {
    // A place without an attribute is inactive too, so the type decides first whether there is
    // anything to lock.
    const bool locked = attribute.type && !attribute.active;
    auto face = picture(!attribute.type ? "baptize_cell_bg_noOpen.png"
                        : locked        ? "baptize_cell_bg_red.png"
                                        : "baptize_cell_bg_yellow.png");
    setSize(face->size());
    auto* ground = put(this, face, {.at = middle()});
    auto* socket = put(ground, picture("equip_ext_att_slot_1.png"), {.at = DP(25, 20)});
    if (locked) {
      put(ground, text(words("Z-845"), D(11)), {.at = DP(125, 20), .color = black});
      put(this, picture("baptize_att_lock.png"), {.at = DP(226, 21)});
    } else if (attribute.type) {
      put(socket, picture("equip_ext_att_gem.png"), {.at = socket->middle()});
      float x = D(43);
      x += put(ground, text(attributeName(attribute.type), D(11)),
               {.at = {x, D(20)}, .anchor = {0, .5f}, .color = black})
               ->size()
               .w;
      const auto add = [&](const std::string& part, Color color) {
        // Moves x on by the width of the part, so name, value and maximum follow each other
        // whatever their length.
        x += putRimmed(ground, part, D(11), {.at = {x, D(20)}, .anchor = {0, .5f}, .color = color})->size().w;
      };
      x += D(20);
      add(fmt("%d", attribute.value), stepColor(trainedStep(attribute.value, attribute.most, quality)));
      x += D(2);
      add(words("B-630", attribute.most), qualityColor(quality));
    }
  }
};
} // namespace

// Shows the places of one chosen piece. A choice, a change of the piece or a return to this screen
// leads to refresh(), which alone fills places_; the list reads its rows from there. A tap either
// opens the screen of an active attribute or asks the server to unlock a locked one.
class TEquipBaptizeView : public FramedScreen {
public:
  explicit TEquipBaptizeView(Ref<KEquipInfoModel> equip) : FramedScreen("equip_baptize_title.png") {
    equip_ = std::move(equip);
    piece_ = put(ground, make<ChosenPiece>(DP(135, 15), Call<void()>{this, &TEquipBaptizeView::choose}),
                 {.at = DP(80, 280), .z = 10});
    hint_ = put(ground, text(words("B-583"), D(10)), {.at = DP(160, 243), .color = Color{255, 220, 79}});
    auto* frame = put(ground, slice("boss_words_bg.png", DS(276, 200)), {.at = DP(158.5f, 136)});
    // The width of a row's picture, needed to centre the list in its frame.
    const float width = picture("baptize_cell_bg_red.png")->size().w;
    list_ = put(frame, LTableView::create(frame->size().h - 30), {.at = {(frame->size().w - width) / 2, 15}});
    list_->setIndicatorPointOff(-7);
    list_->setIndicatorScaleX(1.3f);
    // Without a piece places_ is empty, so there are no rows and the function below does not touch
    // equip_.
    list_->setRows({this, [this] { return int(places_.size()); }},
                   {this, [this](int row) {
                      return make<TAttachAttributeCell>(places_[size_t(row)],
                                                        equip_->getEquipInfo()->getEquipQuality());
                    }});
    list_->setTapped({this, &TEquipBaptizeView::tapped});
    guideOnce(36, 1081);
  }

private:
  // Also after what the player has done on another screen.
  void onEnter() override {
    FramedScreen::onEnter();
    // The constructor cannot do this, because refresh() returns while the screen is not on the
    // stage.
    refresh();
  }

  void refresh() {
    // While the glints play the row must keep its locked look; the callback in unlocked() makes up
    // for the skipped refresh.
    if (!equip_ || !onStage() || glinting_) return;
    piece_->show(*equip_, TExtAttributeNode::createWithInfo(int(equip_->getExtAttLevel().size()),
                                                            int(equip_->getArrExtAttribute().size())));
    hint_->setText(words("B-635"));
    places_ = extraPlaces(*equip_);
    // The rows read places_ by index, so the list has to be read again whenever places_ is
    // replaced.
    list_->readData(false);
  }

  void choose() {
    EquipChoice choice{.kind = EquipChoice::Baptize, .chosen = {this, [this](const EquipList& chosen) {
                                                                  equip_ = chosen.at(0);
                                                                  refresh();
                                                                  // Only a newly chosen piece sets the list's position
                                                                  // back; an ordinary refresh does not do so.
                                                                  list_->setNodePosY(0);
                                                                }}};
    // The piece that is already here is handed over as one to ignore.
    if (equip_) choice.ignored = {equip_};
    pushScreen(make<KEquipPack>(choice));
  }

  void tapped(LTableViewCell*, int row) {
    const auto& attribute = places_[size_t(row)];
    if (attribute.active) return pushScreen(make<PBaptizeOperationView>(equip_.get(), attribute));
    // Nothing has been found for this place yet, so there is nothing to unlock.
    if (!attribute.type) return;
    // The same request as for an exchange; for a locked attribute the answer is expected with
    // rerolled unset. The row is captured too, as the effect needs its cell.
    requests()->protocol_90_baptize(equip_->getEquipId(), attribute.place,
                                    {this, [=, this](const EquipRerolled& done) { unlocked(row, done); }});
  }

  void unlocked(int row, const EquipRerolled& done) {
    // places_ may have become shorter while the answer was on its way, so the row is checked
    // before it is used. Refusals, exchanges and answers for another piece are dropped.
    if (row >= int(places_.size()) || done.result != 0 || done.rerolled || done.equipId != equip_->getEquipId()) return;
    // Writes at the record's place, not at the row: the two differ once an unknown attribute has
    // been left out before it.
    equip_->setArrExtAttIsAct(withPlace(equip_->getArrExtAttIsAct(), places_[size_t(row)].place, 1));
    auto* cell = list_->getTableViewCellAtIndex(row);
    // Without a cell there is nowhere to put the effect, so the unlocked state shows at once.
    if (!cell) return refresh();
    const auto glints = light::shaped(
        YParticleShow::create("A0092_01.plist", ground->fromWorld(cell->toWorld(cell->middle())), 1, .5f), 1.05f, 1);
    glints->startActionIn(ground);
    glinting_ = true;
    after(glints->getTotalDuration(), untouched(this, {this, [this] {
                                                         // Cleared before the call, or refresh() would return
                                                         // again.
                                                         glinting_ = false;
                                                         refresh();
                                                       }}));
  }

  const Sheet sheet_{"baptize.plist"};
  ChosenPiece* piece_;
  Label* hint_;
  LTableView* list_;
  Followed<KEquipInfoModel> equip_{this, &TEquipBaptizeView::refresh, [this] { closeScreen(this); }};
  std::vector<TExtAttributeInfo> places_;
  bool glinting_ = false;
};
static const screens::Row row("TEquipBaptizeView",
                              [](const Value& piece) { return make<TEquipBaptizeView>(piece.as<KEquipInfoModel>()); });
