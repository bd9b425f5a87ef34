// The row that leads into the war from the list of the player's battles, while that has one.
#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "player/levels.h"
#include "support/layout.h"
#include "ui/badge.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/prompt.h"
#include "ui/table_cell.h"
#include "war/screens.h"

using namespace eng;

namespace {

// The check and the prompt in close() both use this key, so the level that is told is the one that
// was tested.
constexpr char opening[] = "Config_of_PVP_Score_Match"; // of the row; sign-up has a level of its own

std::string whatIsOn() {
  const auto* war = UMultiSWarManager::shareMultiSWarManager();
  const auto row = war->getTableUnit();
  // Has to come first: the state without a row is BeforeSignUp, and that case reads the row.
  if (!row) return words("B-779");
  switch (war->refreshTimeState()) {
  case BeforeSignUp: return words("B-770", row->getSignUpStart().day);
  // The end is the first moment after sign-up, so an end at 00:00 on day 5 makes day 4 the last
  // one told.
  case SignUp: return words("B-771", row->getSignUpStart().day, row->getSignUpEnd().day - 1);
  case SignUpOver: return words("B-772", row->getFight1Start().hour());
  case Qualifiers: return words("B-773", row->getFight1Start().day, row->getFight1End().day - 1);
  case GroupStage: {
    const int end = row->getFight2End().hour();
    // An end at midnight has hour 0 and is told as 24.
    return words("B-774", row->getFight2Start().hour(), end ? end : 24);
  }
  default: break;
  }
  // All states of the finals arrive here. With a start on day 20 and 6 days, days 20 to 24 tell
  // "20" and "24"; day 25 is the last and has texts of its own, before and after its fights are
  // over.
  const int first = row->getFight3Start().day, today = war->getNowTM().day - first + 1, last = row->getFight3Last();
  if (today < last) return words("B-775", first, first + last - 2);
  if (today > last) return words("B-778");
  return words(war->isOver() ? "B-776" : "B-777");
}

// WarPictures is the first base, so it is constructed before the cell and before any picture in
// the constructor's body.
class UPvpMultiSWarCell : WarPictures, public LTableViewCell {
public:
  UPvpMultiSWarCell() {
    setLooks(ShowsPress);
    auto ground = picture("msw_pvp_bg.png");
    setSize({D(280), ground->size().h + D(6)}); // as the other rows of that list
    ground_ = put(this, ground, {.at = middle()});
    auto* title = put(ground_, picture("msw_title.png"), {.at = DP(129, 78)});
    auto* help = put(ground_, LMenu::create("msw_help_ico.png"),
                     {.at = {title->box().x - D(3), title->at().y}, .anchor = {1, .5f}});
    help->setTarget([] {
      pushScreen(
          screen("LNoticeLayer", list({config::text("Config_of_Across_PVP_Txt_Url", {}, "http://herocards.example/war"),
                                       "msw_rule_title.png"})));
    });
    help->setTouchDispatcher(true, -129); // the row does not hear of it
    every("sparkle", 3,
          {this, [help] { YParticleShow::create("A0070_08.plist", help->middle(), .5f, .2f)->startActionIn(help); }});
    auto* badge = put(ground_, TNumberIcon::create(-1), {.z = 5});
    badge->setAt({ground_->size().w - badge->size().w / 2, ground_->size().h - badge->size().h / 2});
    // A closed row still tells what is on, since the text is set either way.
    if (!isOpenForPlayer(opening)) close();
    updateCellDesc();
    notices::on(this, warTimeChanged, [this] { updateCellDesc(); });
  }

private:
  void updateCellDesc() {
    if (told_) told_->remove();
    const float width = ground_->size().w;
    told_ = put(ground_, fitted(whatIsOn(), D(13), {width * .7f, D(16)}), {.color = Color{254, 205, 33}});
    // A text up to half the width is centred at .625 of it. A longer one moves left by half its
    // excess, so its right edge stays at .875: of 280, a text of 196 has its middle at 147 and
    // ends at 245.
    const float over = std::max(0.f, told_->size().w - width / 2);
    told_->setAt({width * .625f - over / 2, D(18)});
  }

  void close() {
    setTouchEnabled(false);
    // A button over the whole row takes the touch in its place and tells which level opens it.
    put(this, LButton::create(size()), {.at = middle()})
        ->setTarget([] { LPromptBox::shareLPromptBox(levelOpenClass(opening)); }, TouchBegin);
  }

  Sprite* ground_;
  Weak<Label> told_;
};

const screens::Row row("UPvpMultiSWarCell", [] { return make<UPvpMultiSWarCell>(); });

} // namespace
