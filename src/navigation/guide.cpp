/*
 * Moves the player through numbered guide steps and records how far he has come. setGuideState is
 * the centre: it notes the step's milestone, tells the delegate, stores the step, shows an award
 * where one is listed and has show() swap the view. Taps in the view and gotoNextStep lead back to
 * it, while the judge methods and guideOnce choose a step to begin with. The record is a list of
 * strings in KUserInformationModel; raise() changes it there, and upload() then sends it whole.
 */
#include "navigation/guide.h"

#include "data/config.h"
#include "navigation/controller.h"
#include "navigation/guide_view.h"
#include "navigation/home_menu.h"
#include "navigation/screens.h"
#include "navigation/tab_bar.h"
#include "network/manager.h"
#include "platform/guest_binding.h"
#include "player/equipment_system.h"
#include "player/hooks.h"
#include "player/levels.h"
#include "player/user.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/awards.h"

#include <algorithm>

using namespace eng;

static const systems::Hook clean(systems::Clean::Guide, KPlayerGuideSystem::cleanKPlayerGuideSystem);
static const systems::Hook tableMissing(systems::TableMissing::Guide, [] {
  if (auto* guide = KPlayerGuideSystem::peekKPlayerGuideSystem()) guide->stop();
});
static const systems::Hook launch(systems::Launch::Player, [] {
  guideHooks = {
      .getGuideSerialNum = [] { return KPlayerGuideSystem::shareKPlayerGuideSystem()->getGuideSerialNum(); },
      .gotoNextStep = [](int step) { KPlayerGuideSystem::shareKPlayerGuideSystem()->gotoNextStep(step); },
  };
  playerHooks.guide = [](int step) {
    auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
    if (!guide->covers()) guide->setGuideState(step);
  };
});

namespace {

// What reaching a step means for the player's record.
struct Milestone {
  // Compared with its sign: -1049 has a milestone, 1049 has none.
  int step, kind;
  float state; // of the kind, at least
  enum { Plain, OffersBinding, StaysHere } then = Plain;
};
// The state of GuideLevels is the level whose guide is finished; half a level less while it runs.
constexpr Milestone milestones[]{
    {6, GuideOpening, 1},
    {20, GuideOpening, 1},
    {37, GuideOpening, 3},
    {50, GuideOpening, 4},

    {1045, GuideLevels, 2.5f},
    {-1049, GuideLevels, 3, Milestone::OffersBinding},
    {-40, GuideLevels, 3, Milestone::OffersBinding},
    {51, GuideLevels, 4.5f},
    {-61, GuideLevels, 5, Milestone::OffersBinding},
    {-60, GuideLevels, 5, Milestone::OffersBinding},
    {-1048, GuideLevels, 5.5f},
    {62, GuideLevels, 9.5f},
    {-1019, GuideLevels, 10, Milestone::OffersBinding},
    {1059, GuideLevels, 12},
    {78, GuideLevels, 14.5f},
    {-1012, GuideLevels, 15, Milestone::OffersBinding},
    {94, GuideLevels, 19.5f},
    {-105, GuideLevels, 20, Milestone::OffersBinding},
    {1001, GuideLevels, 24.5f},
    {-64, GuideLevels, 25, Milestone::OffersBinding},
    {1104, GuideLevels, 29.5f},
    {-1103, GuideLevels, 30, Milestone::StaysHere},
    {-1101, GuideLevels, 30},
    {1120, GuideLevels, 31.5f},
    {-1125, GuideLevels, 32},
    {1071, GuideLevels, 34.5f},
    {-1073, GuideLevels, 35},
    {115, GuideLevels, 35.5f},
    {-1022, GuideLevels, 36},
    {1115, GuideLevels, 40},
    {126, GuideLevels, 45},
    {127, GuideLevels, 55},

    {200, 11, 1},
    {202, 12, 1},
    {203, 13, 1},
    {204, 14, 1},
    {205, 15, 1},
    {206, 16, 1},
    {207, 17, 1},
    {208, 18, 1},
    {209, 19, 1},

    {1050, GuideFriends, 1},
    {1052, 20, 1},
    {1060, 21, 1},
    {1063, 22, 1},
    {1064, 22, 1},
    {1067, 23, 1},
    {1069, 24, 1},
    {1070, 25, 1},
    {1074, 26, 1},
    {1075, 27, 1},
    {1076, 28, 1},
    {1084, 29, 1},
    {1083, 30, 1},
    {1082, 31, 1},
    {1085, 32, 1},
    {-1111, 33, 1},
    {1113, 34, 1},
    {1096, 35, 1},
    {-1095, 35, 1},
    {1081, 36, 1},
    {1112, 37, 1},
    {1126, 38, 1},
};

// What begins at a level, unless the feature that it is about opens later.
constexpr struct {
  // Must equal the player's level: at level 6 nothing begins, even if the guide of level 5 was
  // missed.
  int level;
  const char* lock;
  int step;
} levelGuides[]{
    {3, "", 1045},
    {5, "Config_of_HeroUpgrade", 51},
    {10, "Config_of_Item", 62},
    {15, "Config_of_ItemCombine", 78},
    {20, "Config_of_HeroEvolve", 94},
    {25, "Config_of_HeroSkill", 1001},
    {30, "Config_of_EquipStrengthen", 1104},
    {32, "Config_of_HeroTeam", 1120},
    {35, "Config_of_Breakup", 1071},
    {36, "", 115},
    {40, "Config_of_Talent", 1115},
    {45, "", 126},
    {55, "", 127},
};

// The server gives something for reaching these.
constexpr int awarded[]{1045, 51,  62,  78,  94,  1001, 1104, 1071, 115, 1115,
                        126,  127, 200, 202, 203, 204,  205,  206,  209, 1096};

// A record with fewer entries counts as not received yet, and then nothing may be judged or raised
// from it.
constexpr size_t kinds = KUserInformationModel::guideStates;
constexpr int linkedSkillsBattle = -1094; // a step

const std::vector<std::string>& record() {
  return KUserInformationModel::shareKUserInformationModel()->getGuideFinishStateArr();
}

template <class T, size_t N, class F> const T* find(const T (&table)[N], F fits) {
  auto* found = std::find_if(table, table + N, fits);
  return found == table + N ? nullptr : found;
}

void awardTask(int step) {
  const int task = config::num("Guide_Task_Reward", step);
  if (task && guideNeeds.taskReward)
    GAlertView::create(config::text("Guide_Task_Reward_TXT"), {{"T-009", [task] { guideNeeds.taskReward(task); }}},
                       overGuide);
}

} // namespace

KPlayerGuideSystem::KPlayerGuideSystem() = default;
bool KPlayerGuideSystem::init() {
  table_ = make<KGuideInfoList>();
  return table_->init();
}

// The running scene holds the view too, so giving up the reference alone would leave it on the
// screen.
KPlayerGuideSystem::~KPlayerGuideSystem() {
  if (view_) view_->remove();
}

// Steps.

void KPlayerGuideSystem::setGuideState(int step) {
  // The replacement comes first, so that milestone, award and view go by 1019 when there is no
  // equipment.
  if (step == 1015 && KEquipSystem::shareKEquipSystem()->getEquipInfoModelList().empty()) step = 1019;
  judgeIsFinish(step);
  // Comes before show(), while view_ still holds the ending step. The number told is the next one
  // in its row, which can differ from the step asked for: stop() asks for 0.
  if (view_)
    delegate_.tell(&KPlayerGuideNotification::guideEndNotification, view_->getGuideInfo()->getNextGuideSerialNum());
  step_ = step;
  if (step == -1046) awardTask(step);
  const int award = step == -1095 ? 1096 : step;
  if (std::find(std::begin(awarded), std::end(awarded), award) != std::end(awarded))
    LAwardAlertView::initWithProtocol(award);
  show(step);
  auto* main = LTabBarController::shareLTabBarController();
  // With the home menu already in front, a step that sends him home is done at once. This can set
  // a new step from inside this call, so the line below tests the parameter and not step_.
  if (main && as<LHomeMenu>(main->getLayer(0)) && !main->getLayer(1)) guideDid(waysHome);
  if (step == linkedSkillsBattle) guideNeeds.linkedSkillsBattle();
}

void KPlayerGuideSystem::show(int step) {
  const bool follows = view_ && view_->onStage();
  if (auto old = std::exchange(view_, nullptr)) old->remove();
  Ref<KGuideInfo> row = table_->find(step);
  if (row && step == 19 && YNetManager::shareYNetManager()->getSataSimulationMode())
    row = table_->find(row->getNextGuideSerialNum());
  if (!row) {
    // A negative step stays as a mark: without a row, -1094 is kept for judgeNewPlayer to find. A
    // positive one that has no row becomes 0, so nothing counts as shown.
    step_ = std::min(step_, 0);
    return;
  }
  auto* main = LTabBarController::shareLTabBarController();
  if (main && row->hole[2] > 0) main->getTabBar()->setTabPage(0); // where the hole may lie over a tab
  view_ = make<KPlayerGuideView>(row);
  view_->showGuide(follows);
}

void KPlayerGuideSystem::gotoNextStep(int step) {
  if (step == step_ && view_ && view_->getGuideInfo()->ends() == GuideEnd::Screen)
    setGuideState(view_->getGuideInfo()->getNextGuideSerialNum());
}

// A view that still waits for its target does not count, so guideOnce may replace it.
bool KPlayerGuideSystem::covers() const { return step_ > 0 && view_ && view_->onStage() && !view_->waits(); }

void KPlayerGuideSystem::park() {
  if (step_ <= 0) return;
  // Saved first, because setGuideState(0) overwrites step_. A second park() finds no positive
  // step, returns above and keeps the saved one.
  parked_ = step_;
  setGuideState(0);
}

void KPlayerGuideSystem::resume() {
  if (const int step = std::exchange(parked_, 0)) setGuideState(step);
}

void KPlayerGuideSystem::stop() {
  // Cleared even when no step is shown; otherwise a later resume() would bring the guide back.
  parked_ = 0;
  if (step_ > 0) setGuideState(0);
}

void KPlayerGuideSystem::gotoLayerBySerialNum(int step) {
  switch (step) {
  case 200:
  case 204:
    if (auto* main = LTabBarController::shareLTabBarController()) main->getTabBar()->joinHomeMenu();
    break;
  case 202: openScreen(screen("LHearUpgrade")); break;
  case 205: openScreen(screen("GTechUpgradeUI")); break;
  case 206: openScreen(screen("KEquipPack")); break;
  case 207: openScreen(screen("WEvoleHeroLayer")); break;
  case 208: openScreen(screen("GLotteryList")); break;
  case 209: openScreen(screen("KEquipFusion", 1)); break;
  case 307:
  case 308:
  case 309: openShop("PlayerGuide_Buy_Vigour"); break;
  }
}

// The player's record. Until the server has told it there is nothing to note, and nothing must overwrite it.

float KPlayerGuideSystem::getGuideFinishState(int kind) const {
  const auto& states = record();
  // A kind out of range and a record not received both read as 0, like a guide not begun. Where
  // the difference matters, callers compare the record's size with kinds first.
  return kind >= 0 && size_t(kind) < states.size() ? toReal(states[kind]) : 0;
}

// Works on a copy and stores it only when the state grows: with 2.5 recorded, 2.5 again is refused
// and 3 is taken. The answer tells callers whether there is anything to upload.
static bool raise(int kind, float state) {
  auto states = record();
  if (states.size() < kinds || toReal(states[kind]) >= state) return false;
  states[kind] = kind == GuideLevels ? fmt("%f", state) : std::to_string(int(state));
  KUserInformationModel::shareKUserInformationModel()->setGuideFinishStateArr(states);
  return true;
}

static void upload(int step) {
  std::string all;
  for (auto& state : record()) all += (all.empty() ? "" : ",") + state;
  YNetManager::shareYNetManager()->sendDataAndTestTimeout(4, {all, step});
}

void KPlayerGuideSystem::raiseGuideFinishState(int kind, float state) {
  if (raise(kind, state)) upload(0);
}

void KPlayerGuideSystem::judgeIsFinish(int step) {
  if (step == 1046) VJGuestBinding::shareBinding()->setLv2Tag(true);
  auto* reached = find(milestones, [&](auto& one) { return one.step == step; });
  // raise() acts inside the condition and must come after the null test. A state already reached
  // ends here, so neither upload nor binding offer is repeated. StaysHere has changed the local
  // record by then; it goes out with the next upload.
  if (!reached || !raise(reached->kind, reached->state) || reached->then == Milestone::StaysHere) return;
  upload(step == 1059 ? step : 0);
  if (reached->then == Milestone::OffersBinding && VJGuestBinding::isGuestLogin())
    VJGuestBinding::shareBinding()->binding(VJGuestBinding::Guide);
}

// What is due.

static auto* dueAtLevel(const KPlayerGuideSystem& guide) {
  const int level = KExpLevelSystem::shareKExpLevelSystem()->getLevel();
  // At level 5 a state of 4.5 means begun but unfinished, so the guide is due again; at 5 the
  // answer is null, as it is for a level without a row.
  return guide.getGuideFinishState(GuideLevels) < float(level)
             ? find(levelGuides, [&](auto& one) { return one.level == level; })
             : nullptr;
}

static int dueForNewPlayer(const KPlayerGuideSystem& guide) {
  constexpr int talents = 1115; // are shown to whoever comes in, open or not
  // A due level guide shuts out the opening one even while its feature is closed; the answer is
  // then 0.
  if (auto* due = dueAtLevel(guide)) return due->step == talents || isOpenForPlayer(due->lock) ? due->step : 0;
  const float opening = guide.getGuideFinishState(GuideOpening);
  return opening == 0 ? 1 : opening == 1 ? 6 : 0;
}

void KPlayerGuideSystem::judgeNewPlayer() {
  if (record().size() < kinds) return;
  int step = dueForNewPlayer(*this);
  if (!step && step_ == linkedSkillsBattle) step = 1095; // he has just seen it
  if (!step) return;
  // The reward of the day comes first, and brings the guide back when it closes.
  if (KUserInformationModel::shareKUserInformationModel()->getIsLoginRewards() &&
      screens::filled("WDailyLogRewardLayer"))
    parked_ = step;
  else setGuideState(step);
}

void KPlayerGuideSystem::judgeIsInsertNeedGuide() {
  if (covers() || record().size() < kinds) return;
  if (const int kind = std::exchange(InsertFail_, 0)) {
    auto* wanted = find(milestones, [&](auto& one) { return one.kind == kind; });
    // The range test must come before wanted is used: kinds 11 to 19 all have a row, others may
    // give null. Kind 12 leads to step 202.
    if (kind >= 11 && kind <= 19 && getGuideFinishState(kind) == 0) setGuideState(wanted->step);
    return;
  }
  if (getGuideFinishState(GuideOpening) == 2) return setGuideState(50); // the others come with the next visit
  if (auto* due = dueAtLevel(*this)) {
    // If the feature is still closed, nothing begins, and the branch below is not tried either.
    if (isOpenForPlayer(due->lock)) setGuideState(due->step);
  } else if (InsertCondition_ == 20 && getGuideFinishState(20) == 0) {
    setInsertCondition(0);
    setGuideState(1052);
  }
}

bool guideOnce(int kind, int step) {
  auto* guide = KPlayerGuideSystem::shareKPlayerGuideSystem();
  // The step's milestone is what makes it once: 1067 raises kind 23 to 1, so the next call ends
  // here.
  if (guide->covers() || record().size() < kinds || guide->getGuideFinishState(kind) != 0) return false;
  guide->setGuideState(step);
  return true;
}
