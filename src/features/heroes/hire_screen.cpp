/*
 * Shows the heroes for hire in a list with a tab for each type, and leads on to the team with one
 * of them or with none. The screen keeps its own filtered copy of the offers, and the indices that
 * the table reports refer to that copy. Every path to new content goes through show(), which fills
 * the copy before the table reads it. Requests are answered through the notice and not through a
 * return value.
 */
#include "heroes/hire_screen.h"

#include "data/config.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "heroes/detail.h"
#include "heroes/hero_row.h"
#include "navigation/guide.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/champion.h"
#include "ui/hero_card.h"
#include "ui/toggles.h"

#include <limits>

using namespace eng;

static const screens::Row row("LEmployLayer", [](const Value& stage) { return make<LEmployLayer>(stage.number()); });

enum { choosing = 16, beforeTheBattle = 22 }; // steps of the guide

namespace {
class LEmployHero : public HeroRow {
public:
  // The rating and the fee take the first and second amount of the row. The friend's sign is
  // anchored by its upper right corner, so it stretches left and down from there.
  explicit LEmployHero(const LEmployHeroInfoModel& offer) : HeroRow(offer.getcardInfoModel()) {
    showHero(offer.getNickName());
    addAmount("box_title_battle.png", 0, int(getCard()->getCardModelTotalIntegratedSub()), {230, 80, 80});
    addAmount("box_title_employ.png", 1, offer.getCost(), {230, 150, 40});
    if (offer.getIsFriend())
      put(this, picture("blazon_friend.png"), {.at = {D(58), size().h - D(2)}, .anchor = {1, 1}, .z = 2});
    decorateChampion(this, getCard()->getCardId());
  }
};
} // namespace

// The tabs stand in the order of tCardTypeTag, because the tag of a tab is handed to the filter as
// the type; "s2_all" comes first for type 0.
LEmployLayer::LEmployLayer(int stage)
    : FramedScreen("title_bounty_Pub.png"), stage_(stage),
      tabs_(addTabs({"s2_all", "s2_strength", "s2_agile", "s2_brains"})) {
  tabs_->setTarget(this, [this](LButton* tab) { show(tab->tag()); });
  table_ = addList(54, 212);
  table_->setRows({this, [this] { return int(offers_.size()); }},
                  {this, [this](int index) { return make<LEmployHero>(*offers_[index]); }});
  table_->setTableViewDelegate(this);
  table_->setIsCellTouch0Selected(true);
  table_->setTapSound(true);
  table_->setEmptyNote("B-389");
  table_->setIndicatorScaleX(1.3f);
  put(this, captioned("btn_refresh_pub_normal.png", DS(100, 39), {this, &LEmployLayer::refresh}),
      {.at = DP(85, 33), .z = 5});
  put(this, captioned("btn_skip_normal.png", DS(100, 39), {this, &LEmployLayer::skip}),
      {.at = {size().w - D(85), D(33)}, .z = 5});

  // The offers may have been replaced or one taken away, so the copy held here is out of date. The
  // screen goes back to the first tab and filters anew.
  notices::on(this, "heroes for hire", [this] {
    tabs_->setSelectedMenuItem(0);
    show(0);
  });
  auto* heroes = HeroesForHire::shareHeroesForHire();
  // A list that is already there is shown without asking again. Otherwise the table starts empty
  // and is filled by the notice once an answer brings somebody.
  if (heroes->getOffers().empty()) heroes->askEmployHero();
  show(0);
}

void LEmployLayer::show(int type) {
  offers_ = HeroesForHire::shareHeroesForHire()->filterEmployHero(type);
  table_->readData(true);
}

void LEmployLayer::tableCellTouched(LTableView*, LTableViewCell*, unsigned index) {
  const auto& offer = *offers_[index];
  // The fee is compared with the player's coins here but not taken. The hero travels to the next
  // screen together with the stage, whereas skip() passes the stage alone.
  if (!coinsSuffice(offer.getCost())) return;
  pushScreen(screen("WStarGameLayer", list({stage_, offer.getcardInfoModel()})));
  guideDid({16});
}

void LEmployLayer::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell* row, unsigned index) {
  // During the guide's step of choosing, a tap on the portrait does nothing, so the player cannot
  // wander off into the details.
  if (guideHooks.getGuideSerialNum() == choosing) return;
  if (auto* head = as<LHearCard>(row->getImageView())) head->addTurn();
  overlayScreen(screen("GCardInforUI", list({offers_[index]->getcardInfoModel(), kShowStyleOwnView})));
  guideDid({13});
}

void LEmployLayer::refresh() {
  // Without a price in the configuration the cost becomes the largest int, so that a missing entry
  // does not make the refresh free.
  const int cost = config::num("Coin_of_HireRefresh", {}, std::numeric_limits<int>::max());
  if (!coinsSuffice(cost)) return;
  auto* heroes = HeroesForHire::shareHeroesForHire();
  ask(words("L-119", cost), {heroes, &HeroesForHire::reLoadEmployHero});
}

void LEmployLayer::skip() {
  pushScreen(screen("WStarGameLayer", stage_));
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // The guide waits for a choice at step 16, which skipping never makes. It is moved to step 22 by
  // hand, or it would go on waiting on the next screen.
  if (guide->getGuideSerialNum() == choosing) guide->setGuideState(beforeTheBattle); // there was nobody to choose
}
