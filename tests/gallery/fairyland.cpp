/*
 * Shows the fairyland map, two kinds of stage, an adventure, the shop and the rules. The map is
 * built by name and the others straight from their classes; the stages take fixed numbers, and the
 * adventure starts from default data.
 */
#include "fairyland/map.h"
#include "fairyland/rules.h"
#include "fairyland/shop.h"
#include "fairyland/stage_info.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

static Page map(
    "fairyland, map", [] { return screen("PFairylandExploreMainView"); }, 1);
static Page gate("fairyland, gate", [] { return make<PStageInfoView>(500105, BossGate); });
static Page adventure("fairyland, stage of an adventure", [] { return make<PStageInfoView>(500150, StageAdventure); });
static Page challenge("fairyland, adventure",
                      [] { return make<PAdventureAlertView>(StageAdventure, PAdventureAlertView::Told()); });
static Page shop("fairyland, mystery shop", [] { return make<PMysteryShop>(); });
static Page rules("fairyland, rules", [] { return make<PFairylandIntro>(); });
