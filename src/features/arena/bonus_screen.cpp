// Before a fight the player may draw a bonus: on a wheel for coins, or a better one for diamonds. The last one counts.
#include "arena/fights.h"
#include "arena/screens.h"
#include "data/config.h"
#include "data/texts.h"
#include "effects/light.h"
#include "engine/core/text.h"
#include "engine/draw/sheet.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/coins.h"
#include "player/prepaid.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/no_click.h"
#include "ui/number_slot.h"
#include "ui/picker.h"

using namespace eng;

static auto* manager() { return RCCPvpBattleManager::shareRCCPvpBattleManager(); }

namespace {

// The server draws the bonus and the wheels merely play it. The drawn skill and its wheel are kept
// in the manager, so the result outlives this screen and is shown again when it reopens.
class WPvpIntegralBuffext : public FramedScreen {
public:
  explicit WPvpIntegralBuffext(Call<void()> fight) : FramedScreen("pvp_inte_buff_title.png") {
    addWheel(CoinWheel, -58, "baptize_slot_bg.png", "jinbi.png");
    addWheel(DiamondWheel, 58, "pvp_buff_frame_great.png", "mozuan.png");
    auto* go = put(body, captioned("btn_skip_normal.png", DS(90, 40), fight), {.at = DP(160, 50)});
    go_ = go;
    // Needs both wheels and go_, so it stands last.
    if (manager()->getBuffSkill()) showDrawn();
  }

private:
  // The view turns through one row more than there are bonuses, because rows() adds the unknown
  // one. Whatever computes a row has to count it in.
  struct Wheel {
    std::vector<Ref<WPvpBuffItem>> bonuses;
    int price;
    Node* frame;
    CCPickerView* view;
    Node* shade;
  };

  void addWheel(BonusWheel kind, float x, const char* frame, const char* currency) {
    constexpr int other = 2, both = 3;
    Wheel& wheel = wheels_[kind];
    // Type 1 belongs to the diamond wheel, 2 to the coin wheel and 3 to both. The list is filled
    // before the view is made, since the view gets its rows from it.
    for (auto& bonus : table_->rows())
      if (const int type = bonus->getBuffType(); type == both || type == (kind == CoinWheel ? other : 1))
        wheel.bonuses.push_back(bonus);
    const auto prices = config::list("Cost_Buf_of_PVP_SCORE");
    // A list of prices that is too short gives 0 instead of reading past its end.
    wheel.price = size_t(kind) < prices.size() ? toInt(prices[size_t(kind)]) : 0;

    const Vec at = DP(160 + x, 220);
    wheel.view = put(
        body,
        make<CCPickerView>(
            DS(102, 80), std::vector<CCPickerView::Wheel>{{DS(102, 62), {this, [this, kind] { return rows(kind); }}}}),
        {.at = at});
    wheel.view->setDoneSpinning({this, &WPvpIntegralBuffext::spun});
    wheel.frame = put(body, picture(frame), {.at = at, .z = 1});
    const Size inside{wheel.frame->size().w - D(14), wheel.frame->size().h - D(14)};
    // Placed by its lower left corner, hence half its size is taken off. It is 7 units smaller on
    // each side than the frame, so the border stays bright.
    wheel.shade =
        put(body, shade(black, 100, inside), {.at = at - Vec{inside.w / 2, inside.h / 2}, .z = 2, .hidden = true});
    put(body, captioned("pvp_inte_buff_get.png", DS(90, 40), {this, [this, kind] { askToDraw(kind); }}),
        {.at = DP(160 + x, 140)});
    put(body, make<NumberSlot>(currency, 60, fmt("%d", wheel.price)), {.at = DP(160 + x, 106), .anchor = {.5f, .5f}});
  }

  // Above all bonuses stands that nobody knows yet which one it will be.
  std::vector<Ref<Node>> rows(BonusWheel kind) const {
    auto unknown = picture("pvp_buff_ditu.png");
    put(unknown.get(), text("???", D(16)), {.at = unknown->middle()});
    std::vector<Ref<Node>> rows{unknown};
    for (auto& bonus : wheels_[kind].bonuses) rows.push_back(plate(*bonus));
    return rows;
  }

  static Ref<Node> plate(const WPvpBuffItem& bonus) {
    constexpr Color colors[]{white, {255, 75, 255}, {1, 172, 252}, {27, 255, 66}};
    // Colours 1 to 3 pick their entry, any other number gets white.
    const Color color = colors[bonus.getColor() >= 1 && bonus.getColor() <= 3 ? bonus.getColor() : 0];
    auto plate = picture("pvp_buff_ditu.png");
    const float x = plate->size().w / 2;
    const std::string& content = bonus.getContent();
    // Splits the name from its value at the first sign: "Attack+10" becomes "Attack" above and
    // "+10" below. Without a sign the whole text is the name and sits lower, at 38 instead of 46,
    // as no second line follows.
    const size_t sign = content.find_first_of("+-");
    put(plate.get(), fittedName(content.substr(0, sign), D(11), D(86)),
        {.at = {x, D(sign == content.npos ? 38 : 46)}, .color = color});
    if (sign != content.npos) put(plate.get(), text(content.substr(sign), D(12)), {.at = {x, D(32)}, .color = color});
    put(plate.get(), fitted(bonus.getDes(), D(10), DS(88, 12)), {.at = {x, D(15)}});
    return plate;
  }

  void askToDraw(BonusWheel kind) {
    const int price = wheels_[kind].price;
    // An empty wheel does nothing, before any price is checked or question asked.
    if (wheels_[kind].bonuses.empty()) return;
    if (kind == CoinWheel && !coinsSuffice(price)) return;
    if (kind == DiamondWheel && KPrepaidSystem::shareKPrepaidSystem()->getPrepaid() < price)
      return void(alert("B-129"));
    const Call<void()> draw{this, [this, kind] {
                              request205(kind, {this, [this, kind](int skill) {
                                                  // A skill of 0 means that nothing was drawn, so the
                                                  // wheel stays still and the earlier bonus remains.
                                                  if (skill) spin(kind, skill);
                                                }});
                            }};
    // Diamonds are spent only after a question that names the price. Coins are spent at once,
    // unless a bonus drawn before would be lost.
    const bool again = manager()->getBuffSkill() != 0;
    if (kind == DiamondWheel) ask(words(again ? "B-397" : "B-398", price), draw);
    else if (again) ask("B-396", draw);
    else draw();
  }

  void spin(BonusWheel kind, int skill) {
    // Both are stored before the wheel turns, because position() looks for the stored skill to
    // find where to stop.
    manager()->setBuffType(kind);
    manager()->setBuffSkill(skill);
    Wheel& wheel = wheels_[kind];
    wheel.shade->setVisible(false);
    // Touches are blocked until spun(), so no second draw can begin while the wheel turns.
    LNoClickLayer::shareLNoAllClickLayer(this);
    wheel.view->spinComponentSpeedEaseRateRepeatStopRow(1, 0, 15, 1.5f, 1, position(kind));
    // One effect at each end of the frame; the left one is turned by 180 degrees to mirror the
    // right.
    for (int side : {-1, 1}) {
      const Vec end{float(side) * (wheel.frame->size().w / 2 + D(4)), 0};
      light::shaped(YParticleShow::create("A0082_01.plist", wheel.frame->at() + end, 2, .5f), 1, 1, side > 0 ? 0 : 180)
          ->startActionIn(body);
    }
  }

  void spun() {
    // Lifts the block that spin() set; the two must stay paired, or the screen would no longer
    // react.
    LNoClickLayer::RemoveNoClickLayer(this);
    showDrawn();
  }

  // On its wheel, while the other one lies in the dark.
  void showDrawn() {
    const auto kind = BonusWheel(manager()->getBuffType());
    // After a spin the wheel already stands there. A reopened screen has not spun, so the row is
    // set without movement.
    wheels_[kind].view->selectRowInComponentAnimated(position(kind), 0, false);
    wheels_[kind].shade->setVisible(false);
    wheels_[kind == CoinWheel ? DiamondWheel : CoinWheel].shade->setVisible(true);
    go_->setSprite(picture("cell_next.png"));
  }

  int position(BonusWheel kind) const { // of the drawn one
    const auto& bonuses = wheels_[kind].bonuses;
    const auto drawn = std::ranges::find(bonuses, manager()->getBuffSkill(), &WPvpBuffItem::getSkillId);
    // Counts back from the end. With 5 bonuses the last gives 1 and the first gives 5. A skill
    // that isn't on this wheel gives 0 through end(), which is the unknown row; the remainder by 6
    // keeps the result from 0 to 5.
    return int(bonuses.end() - drawn) % int(bonuses.size() + 1);
  }

  const Sheet sheet_{"baptize.plist"};
  // Set up before the body of the constructor runs, so addWheel() can already read it.
  const Ref<Table<WPvpBuffItem>> table_ = make<Table<WPvpBuffItem>>("pvp_score_buff");
  Wheel wheels_[2];
  LMenu* go_;
};

} // namespace

Ref<Node> bonusWheels(Call<void()> fight) { return make<WPvpIntegralBuffext>(fight); }
