// Makes a hero of his fragments, one hero a page.
#include "data/texts.h"
#include "effects/light.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "heroes/detail.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/coins.h"
#include "player/follow.h"
#include "player/fragments.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/equipment_icon.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/no_click.h"

#include <algorithm>

using namespace eng;
using namespace light;

static auto* fragments() { return KFragmentSystem::shareKFragmentSystem(); }

namespace {

constexpr Color gold{246, 192, 16}, red{255, 0, 0};

// Where the count of a piece stands on the card, by the number of pieces.
Vec countAt(int pieces, int part) {
  // Listed by part, counted from 1: part 3 of four stands at 88, 62.5. The values go through DP
  // below, so they are written in design units.
  static constexpr Vec four[] = {{32, 121}, {25, 42}, {88, 62.5f}, {88, 19}},
                       five[] = {{25, 111}, {81, 122}, {25, 23}, {84, 52}, {80, 20}};
  // Other numbers of pieces have no layout and get the origin, which also keeps the index within
  // the tables.
  if (part < 1 || part > pieces || (pieces != 4 && pieces != 5)) return {};
  const Vec at = (pieces == 4 ? four : five)[part - 1];
  return DP(at.x, at.y);
}

// show builds a page from the hero at index_ and his recipe_. A request goes through check to the
// server and comes back as fragmentCompoundNotification, which starts play, and finish then
// redraws the same page with the new counts.
class ZCompoundFragmentView : public FramedScreen, public KFragmentSystemNotification {
public:
  ZCompoundFragmentView(std::vector<int> heroes, int index)
      : FramedScreen("blacksmith_fragment_syn_subtitle.png"), heroes_(std::move(heroes)), index_(index) {
    panel_ = put(this, picture("compound_fragment_bg.png"), {.at = ground->at() + DP(0, 2)});
    const Size room = panel_->size();
    name_ = put(panel_, make<GLabelMoveable>("", D(13)), {.at = {room.w / 2 - D(5), room.h - D(30)}, .color = gold});
    put(panel_, captioned("fragment_compound_hero.png", DS(100, 39), {this, &ZCompoundFragmentView::check}),
        {.at = {room.w / 2, -D(15)}, .z = 2});
    previous_ = put(panel_, LButton::create("fragment_prev.png"), {.at = DP(17, 147), .z = 2});
    // The arrows add or take one without a check of their own. show turns each off at its end of
    // the list, which keeps index_ inside it.
    previous_->setTarget(this, [this] { show(index_ - 1); });
    next_ = put(panel_, LButton::create("fragment_next.png"), {.at = DP(240, 147), .z = 2});
    next_->setTarget(this, [this] { show(index_ + 1); });
    put(panel_, LButton::create(DS(101, 128)), {.at = {room.w / 2, room.h * .55f}, .z = 2})
        ->setTarget(this, &ZCompoundFragmentView::showDetail);
    put(panel_, picture("jinbi.png"), {.at = DP(103, 18), .scale = .8f});
    cost_ = put(panel_, text("", D(13)), {.at = {room.w * .53f, D(18)}});
    // Holds what belongs to a single page, so that show can clear it in one go while the name,
    // cost and buttons stay.
    shown_ = put(panel_, make<Node>());
    fragments()->registerNotificationList(this);
    followBelongings(this, [this] {
      // The player's belongings may change before the effects are over, and a redraw would then
      // show the pieces gone too early. finish makes up for the skipped one.
      if (!melting_) show(index_);
    });
    // Last, since it writes to all the nodes set up above.
    show(index_);
  }

private:
  int hero() const { return heroes_[size_t(index_)]; }

  void show(int index) {
    // The level belongs to the hero just made, so turning the page drops it. A redraw of the same
    // page, as in finish, keeps it for the details.
    if (index != index_) level_ = 0;
    index_ = index;
    previous_->setTouchEnabled(index > 0);
    next_->setTouchEnabled(index + 1 < int(heroes_.size()));
    name_->setText(KCardSystem::shareKCardSystem()->getCardInfoFromListByCardSerialNum(hero())->getCardName());
    name_->makeLoop(D(130), 1);
    shown_->clear();
    // Emptied first, as a hero without a recipe leaves early and would otherwise keep the price of
    // the page before.
    cost_->setText("");
    recipe_ = fragments()->getCompoundFragmentInfoByCardSerialNum(hero());
    const Size room = panel_->size();
    auto* card = put(shown_, LHearCard::createCard(hero()), {.at = {room.w / 2, room.h * .55f}});
    if (!recipe_) return;
    cost_->setText(fmt("%d", recipe_->getCost()));
    cost_->setColor(canPay() ? gold : red);
    if (const int item = recipe_->getItemId()) {
      auto* button = put(shown_, LMenu::create(DS(65, 64)), {.at = {room.w / 2, room.h * .23f}});
      put(button, LEquipShow::create(item), {.at = button->middle()});
      // Captures the number itself, so the button does not depend on recipe_, which changes with
      // the page.
      button->setTarget([item] { overlayScreen(screen("KEquipDetail", item)); });
    }
    // The pieces and the swaying both hang on the card, so without its picture there is nothing
    // more to do.
    if (!card) return;
    showPieces(card);
    // The card sways only when every piece is there. One round takes 1.2, 1.6 and .5 seconds, and
    // the two tilts of 1 and .6 fill the second part exactly.
    if (isComplete())
      card->run(forever(seq(all(sineIn(scaleTo(1.2f, 1.1f)), tiltXTo(1.2f, -15)),
                            all(sineOut(scaleTo(1.6f, 1)), seq(tiltXTo(1, 10), tiltXTo(.6f, 0))), delay(.5f))));
  }

  // Layers the cracks over the card: the picture of a part that is short lies at 100, the lines
  // between all parts at 101 and the plates with the counts at 102.
  void showPieces(Node* card) {
    const int pieces = int(recipe_->getFragmentArr().size());
    put(card, tryPicture(fmt("fragment_broken_%d.png", pieces)), {.at = card->middle(), .z = 101});
    for (auto& need : recipe_->getFragmentArr()) {
      const auto kind = fragments()->getFragmentInfoModelByFragmentSerialNum(need.serial);
      const int owned = kind->getFragmentNum(), part = kind->getFragmentInfo()->getPartId();
      const bool enough = owned >= need.count;
      if (!enough)
        put(card, tryPicture(fmt("fragment_broken_%d_%d.png", pieces, part)), {.at = card->middle(), .z = 100});
      auto* plate = put(card, picture("fragment_broken_di.png"), {.at = countAt(pieces, part), .z = 102});
      auto* mark = put(plate, picture(fmt("fragment_jiaobiao_%d.png", part)), {.anchor = {.5f, 0}});
      const Vec at{mark->size().w / 2 + D(2), plate->size().h / 2};
      // The count is cut to 999 for display alone, after enough was judged by the true number.
      // 1200 of 30 reads 999/30 and still counts as enough.
      const std::string has = fmt("%d", std::min(owned, 999)), needs = fmt("/%d", need.count);
      // The two halves differ in colour and so are two labels. The whole text is fitted once to
      // find a size at which both have room side by side.
      const float size = fitted(has + needs, D(11), {plate->size().w - at.x - D(3), D(20)})->fontSize();
      auto* count = put(plate, text(has, size),
                        {.at = at, .anchor = {0, .5f}, .color = enough ? Color{85, 250, 25} : Color{229, 59, 59}});
      // Starts where the first label ends, so its place depends on the width just drawn.
      put(plate, text(needs, size), {.at = at + Vec{count->size().w, 0}, .anchor = {0, .5f}});
    }
  }

  void showDetail() {
    auto card = make<KCardInfoModel>("0", hero(), 0);
    // The level is used up by the first look: right after the making the details show the hero as
    // he was made, and later looks show the plain preview.
    if (const int level = std::exchange(level_, 0)) card->setCardLevel(level);
    overlayScreen(screen("GCardInforUI", list({card, kShowStylePreview})));
  }

  // The request, after all that speaks against it.

  bool canPay() const { return KCoinSystem::shareKCoinSystem()->getCoin() >= recipe_->getCost(); }
  // Needs a recipe, as canPay does, so callers must test recipe_ first.
  bool isComplete() const {
    return std::ranges::all_of(recipe_->getFragmentArr(),
                               [](auto& need) { return fragments()->countOf(need.serial) >= need.count; });
  }
  void check() {
    if (!recipe_) return;
    if (!isComplete()) return void(alert("B-176"));
    if (!canPay()) return void(alert("B-132"));
    // The answer does not come back through this call but through fragmentCompoundNotification.
    // The hero is read when the question is answered.
    ask("B-177", {this, [this] { fragments()->protocol_131_compound(hero()); }});
  }

  void fragmentCompoundNotification(int code, int level) override {
    if (refused(code, {"B-042", "B-176", "B-071", "B-132"})) return;
    // Stored before the effects, since finish offers the details as soon as they end.
    level_ = level;
    play();
  }

  // Light rises from the altar into the card, and the pieces melt together.
  void play() {
    // From here until finish the page is not redrawn for changed belongings.
    melting_ = true;
    eng::sound::effect("audio/064_8.mp3");
    const Vec middle = panel_->middle();
    const auto shown = [=](const char* file, float y, float seconds, float linger, float scale = 1) {
      return scaled(YParticleShow::create(file, middle + DP(0, y), seconds, linger), scale);
    };
    // Each light takes the same way up from the altar, and the two vectors bend it differently. It
    // swells and shrinks within .32 seconds, inside the .45 seconds of the curve.
    const auto rise = [=](Vec a, Vec b) {
      auto step = scaled(YParticleMove::create("A0069_04.plist", middle + DP(0, -78), middle + DP(0, 13), .8f), .8f);
      if (auto* particles = step->getParticle())
        particles->run(all(curveTo(.45f, a, b, DP(5, 0)), seq(scaleTo(.2f, 2.5f), scaleTo(.12f, 1))));
      return step;
    };
    // The melting effect comes in one form for four pieces and another for any other number, each
    // with its own height and scale.
    const bool four = recipe_ && recipe_->getFragmentArr().size() == 4;
    // All steps share one clock. The altar glows from 0, three lights rise at 2, the pieces melt
    // at 2.6, the last flash starts at 4.1, and finish is called when the whole has ended.
    playThen(
        panel_,
        together({shown("A0069_11.plist", -74, 1, .8f), later(.8f, shown("A0069_03.plist", -74, .7f, .8f)),
                  later(1, shown("A0069_04.plist", -78, 1.8f, 0)),
                  later(2, together({rise(DP(-600, 150), DP(400, 400)), rise(DP(300, 150), DP(-200, 200)),
                                     rise(DP(-100, 50), DP(0, 100))})),
                  later(2.5f, together({shown("A0069_06.plist", 13, .5f, .3f), shown("A0069_05.plist", 13, 1, 0)})),
                  later(2.6f, four ? shown("A0069_02.plist", 15, 2, 0, 1.4f) : shown("A0069_01.plist", 8, 2, 0, 1.5f)),
                  later(3, shown("A0069_07.plist", -18, 1, 1, .7f)),
                  later(3.7f, shown("A0069_09.plist", -18, .8f, 1, .7f)),
                  later(3.9f, shown("A0069_10.plist", -18, .2f, 1, 2)),
                  later(4.1f, shown("A0069_08.plist", 38, 1, .8f, 1.35f))}),
        {this, &ZCompoundFragmentView::finish});
  }
  void finish() {
    // Cleared first, so that later changes of the belongings redraw the page again.
    melting_ = false;
    show(index_);
    notices::post("K_Fragment_refresh_notification"); // only now the server has told which pieces are gone
    // The second button leads to showDetail, which picks up the level stored for this hero.
    GAlertView::create("B-060", {{"T-009"}, {"B-178", {this, &ZCompoundFragmentView::showDetail}}});
  }

  // A member with an initial value, so it is there before the constructor's body puts up the first
  // picture, and it is kept as long as the screen.
  const Sheet sheet_{"CompoundFragment.plist"};
  const std::vector<int> heroes_;
  int index_, level_ = 0; // of the hero just made
  bool melting_ = false;  // until then the pieces stay as they were
  // Of the page shown, null if the hero has none. show looks it up anew each time.
  ZCompoundFragmentInfo* recipe_ = nullptr;
  Node *panel_, *shown_;
  GLabelMoveable* name_;
  Label* cost_;
  LButton *previous_, *next_;
};

// About a list of heroes, and the place in it of the first one to show.
const screens::Row row("ZCompoundFragmentView", [](const Value& about) -> Ref<Node> {
  // For example {{1011, 1021, 1031}, 1} opens on 1021. If either list is missing, heroes stays
  // empty.
  const List* both = about.list();
  const List* listed = both ? both->at(0).list() : nullptr;
  std::vector<int> heroes;
  for (int i = 0; listed && i < listed->count(); i++) heroes.push_back(listed->number(i));
  const int index = both ? both->number(1) : 0;
  // An empty list fails here too, as 0 is not below its size. The screen itself does not check the
  // index, so this is what keeps hero() within the list.
  if (index < 0 || index >= int(heroes.size())) return nullptr;
  return make<ZCompoundFragmentView>(std::move(heroes), index);
});

} // namespace
