/*
 * Keeps the client's state of the war and talks to the server about it. A ticker and the news of
 * the server's time both lead to updateState, which on a change asks for the home data again and
 * posts warTimeChanged. Answers are checked, read into models, and then open a screen or post a
 * notice. A fight goes from askOpponent to the fight's screen, then through fight() into the
 * battle scene; its result returns by way of settled to goBackFight, which uses fightWon_ and
 * needWin_ to decide what follows. So setFightWin has to be called before goBackFight.
 */
#include "war/manager.h"

#include "battle/replay/hooks.h"
#include "battle/replay/mode.h"
#include "battle/replay/scene.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "navigation/way_back.h"
#include "network/manager.h"
#include "player/listed.h"
#include "support/systems.h"
#include "ui/alerts.h"
#include "ui/champion.h"
#include "war/screens.h"

#include <algorithm>
#include <cmath>

using namespace eng;

static UMultiSWarManager* war() { return UMultiSWarManager::shareMultiSWarManager(); }

// Gives the battle and champion code their way into the war. Each call fetches the manager anew
// instead of keeping a pointer, which would not outlive cleanMultiSWarManager.
static const systems::Hook launch(systems::Launch::Entrance, [] {
  isMultiSWarWinner = [](const std::string& userId) { return war()->IsMultiSWarWinner(userId); };
  battleHooks.war = {.setFightWin = [](bool won) { war()->setFightWin(won); },
                     .request435 = [](int count) { war()->request435(count); },
                     .goBackFight = [](int way) { war()->goBackFight(way); }};
});
static const systems::Hook load(systems::Load::War, [] {
  war()->request442();
  war()->request437(false);
});
static const systems::Hook clean(systems::Clean::War, UMultiSWarManager::cleanMultiSWarManager);

// The main screen comes with the server's answer.
static const screens::Row home("UMultiSWarMainLayer", []() -> Ref<Node> {
  war()->request437(true);
  return nullptr;
});

bool UMultiSWarManager::init() {
  KUserInformationModel::shareKUserInformationModel()->registerNotificationList(this);
  YNetManager::shareYNetManager()->setCallBackTargetAndProtocolList(this,
                                                                    {{445, &UMultiSWarManager::protocolCallback445}});
  // The difference is how far the device is ahead of the server, hence it is subtracted: device
  // time 1000 with 20 ahead gives 980. The clock must be set before the state, day and session are
  // read, and these are kept so that the first tick sees no change.
  const int ahead = KUserInformationModel::shareKUserInformationModel()->getDeltaTime();
  gainServerTime(KUserInformationModel::deviceTime() - ahead);
  timeState_ = refreshTimeState();
  day_ = getMyForecastCount();
  session_ = getSessionKey();
  clock_ = Ticker(1, {this, &UMultiSWarManager::updateState});
  return true;
}

void UMultiSWarManager::userInformationNotification(int code) {
  if (code != 0) return;
  gainServerTime(KUserInformationModel::shareKUserInformationModel()->getServerTime());
  updateState();
}

// On a new day of the finals, whoever has won fights again. Only the server knows how the fights there end, and how the
// player stands in the next month's war.
void UMultiSWarManager::updateState() {
  const auto state = refreshTimeState();
  const int day = getMyForecastCount(), session = getSessionKey();
  // Ends a tick on which nothing has changed. The new values are stored before anything is sent or
  // posted, or each later tick would count as a change again.
  if (state == timeState_ && day == day_ && session == session_) return;
  timeState_ = state;
  session_ = session;
  // exchange stores the new day and yields the old one to compare. setPlayerState is used and not
  // changePlayerState, because the notice is posted below anyway and would otherwise go out twice.
  if (std::exchange(day_, day) != day && day > 0 && getPlayerState() == Qualified) setPlayerState(Fighting);
  request437(false);
  notices::post(warTimeChanged);
}

void UMultiSWarManager::changePlayerState(EMSW_Player_State state) {
  if (state == getPlayerState()) return;
  setPlayerState(state);
  notices::post(warTimeChanged);
}

bool UMultiSWarManager::IsMultiSWarWinner(const std::string& userId) const {
  return std::ranges::count(winners_, userId) > 0;
}

int UMultiSWarManager::getFightCD() const {
  // Both times are by the device's clock. With fightAgain_ at 1030 and the clock at 1000 there are
  // 30 left; at 1040 it is 0, not a negative number.
  return int(std::max<int64_t>(0, fightAgain_ - KUserInformationModel::deviceTime()));
}

// What the server says.

static const char everyTime[] = "0"; // which some requests begin with

// Of reasons that are not listed, the player learns that it is not possible now.
static bool refusedNow(int code, std::initializer_list<const char*> reasons = {}) {
  // The listed reasons stand for codes 1, 2 and so on: with two of them, code 3 gets the general
  // text.
  if (code > int(reasons.size())) alert("B-712");
  return refused(code, reasons);
}

void UMultiSWarManager::request431() {
  YNetManager::shareYNetManager()->ask(431, {}, {this, [this](bool failed, const Fields& answer) {
                                                   if (refusedNow(answer.result(failed), {"B-747", "B-710"})) return;
                                                   // Comes before the team is asked for, since the
                                                   // formation screen saves during sign-up only for a
                                                   // player who has joined.
                                                   changePlayerState(Joined);
                                                   request446();
                                                 }});
}

void UMultiSWarManager::request432(const Fields& team) {
  YNetManager::shareYNetManager()->ask(
      432, team,
      [](bool failed, const Fields& answer) {
        if (!refused(answer.result(failed), {"B-714", "B-712"})) alert("B-713");
      },
      5000);
}

// The fight's screen shows the new team. Its strength is told by the server's measure, as that of the former one was.
void UMultiSWarManager::request441(const Fields& team) {
  Fields request{everyTime};
  for (auto& id : team.texts()) request.add(id);
  // The team is captured by value, because the answer arrives after the caller's fields may be
  // gone.
  const auto kept = [this, team](bool failed, const Fields& answer) {
    if (refused(answer.result(failed), {"B-714", "B-712", "B-719"})) return;
    alert("B-718");
    if (!myMember_) return;
    const auto* cards = KCardSystem::shareKCardSystem();
    // Sums the former heroes by the player's own cards, as the server's figure may differ from
    // that sum. It has to be done before the new heroes replace them in myMember_.
    float former = 0, power = 0;
    for (auto& hero : myMember_->getCardInfoArray())
      if (auto* own = cards->getCardInfoModelFromListByCardId(hero->getCardId()))
        former += own->getCardModelTotalIntegratedSub();
    CardList heroes;
    for (auto& id : team.texts())
      if (auto* hero = cards->getCardInfoModelFromListByCardId(id)) {
        heroes.push_back(hero);
        power += hero->getCardModelTotalIntegratedSub();
      }
    // Applies the ratio between the server's figure and the own sum to the new team: 2000 by the
    // cards and 3000 by the server turn a new sum of 2400 into 3600. With no former sum there is
    // no ratio, and the plain sum stays.
    if (former > 0) power *= float(myMember_->getFightValue()) / former;
    myMember_->setCardInfoArray(heroes);
    myMember_->setFightValue(int(std::lround(power)));
    notices::post(warTeamChanged);
  };
  YNetManager::shareYNetManager()->ask(441, request, {this, kept}, 5000);
}

void UMultiSWarManager::askTeam(int command) {
  YNetManager::shareYNetManager()->ask(command, {}, [](bool failed, const Fields& answer) {
    constexpr int heroes = 5, all = 7;
    if (refused(answer.result(failed), {"B-712"})) return;
    // The code and seven ids make exactly 8 fields. The first five ids are heroes and the other
    // two are pets, so another count could not be divided rightly.
    if (answer.count() != 1 + all) return void(alert("B-721"));
    const auto first = answer.texts().begin() + 1;
    pushScreen(warFormation({first, first + heroes}, {first + heroes, answer.texts().end()}));
  });
}
void UMultiSWarManager::request446() { askTeam(446); }
void UMultiSWarManager::request448() { askTeam(448); }

// Whom the player meets now. What he has not asked for himself tells him of no refusal.
void UMultiSWarManager::askOpponent(int command, bool quietly, Answer<Opponent> told) {
  const auto heard = [=, this](bool failed, const Fields& fields) {
    Opponent opponent{.code = fields.result(failed)};
    if (opponent.code == 0) {
      WarAnswer answer(fields);
      const bool finals = command == 447;
      // Both kinds of answer are read in one way and differ in how a member is written. The order
      // of the reads is the order of the fields: wins needed, the pause except in the finals, the
      // player, then his opponent.
      const auto member = finals ? &WarAnswer::finalist : &WarAnswer::rival;
      opponent.needWin = answer.num();
      const int pause = finals ? 0 : answer.num();
      const auto me = (answer.*member)();
      opponent.member = (answer.*member)();
      // A broken answer ends here before the manager's state is touched, and told is not called. A
      // refusal does reach told, with its code and no member.
      if (!answer.isWhole()) return;
      needWin_ = opponent.needWin;
      beginFightCD(pause);
      myMember_ = me;
    }
    told(opponent);
  };
  auto* net = YNetManager::shareYNetManager();
  quietly ? net->askQuietly(command, {everyTime}, {this, heard}) : net->ask(command, {everyTime}, {this, heard});
}

static void show(const Opponent& opponent, std::initializer_list<const char*> reasons, bool slides = true) {
  auto* main = LTabBarController::shareLTabBarController();
  // The refusal is looked at first, so it is dealt with even when there is no tab bar to push a
  // screen on.
  if (refused(opponent.code, reasons) || !main) return;
  const auto fight = warFight(opponent.needWin, opponent.member);
  slides ? main->pushLayer(fight) : main->pushLayerNoVisible(fight);
}
void UMultiSWarManager::request433(bool showMove) {
  askOpponent(433, false, [=](const Opponent& told) { show(told, {"B-712", "B-715", "B-716"}, showMove); });
}
void UMultiSWarManager::request443(bool showMove) {
  askOpponent(443, false, [=](const Opponent& told) { show(told, {"B-712", "B-720", "B-716"}, showMove); });
}
void UMultiSWarManager::request447() {
  askOpponent(447, false, [](const Opponent& told) { show(told, {"B-712", "B-722", "B-723", "B-791"}); });
}
void UMultiSWarManager::refreshOpponent(Answer<Opponent> told) {
  const auto time = refreshTimeState();
  // Times other than the qualifiers and the group stage count as the finals.
  askOpponent(time == Qualifiers ? 433 : time == GroupStage ? 443 : 447, true, told);
}

void UMultiSWarManager::fight(int command) {
  YNetManager::shareYNetManager()->ask(command, {}, [=](bool failed, const Fields& answer) {
    // Names the places of the fields. Size is the number in front of the battle's own data, which
    // therefore begins at field 3.
    enum { Code, Count, Mirrored, Size };
    // A refusal of 444 is told to the player; one of 434 ends without a word.
    if (command == 444 ? refusedNow(answer.result(failed)) : answer.result(failed) != 0) return;
    auto battle = BattleInitInfo::read(answer, Size);
    if (!battle) return YNetManager::shareYNetManager()->netErrorAlertShow();
    battle->setMultiSWarCount(answer.num(Count));
    BattleScene::replaceToPvpReplayScene(battle, command == 444 ? BattleScene::WarTurn : BattleScene::WarFight,
                                         answer.flag(Mirrored));
  });
}
void UMultiSWarManager::request434() { fight(434); }
void UMultiSWarManager::request444() { fight(444); }

void UMultiSWarManager::request437(bool enterMain) {
  const auto told = [=, this](bool failed, const Fields& fields) {
    const int code = fields.result(failed, 3);
    if (enterMain ? refusedNow(code) : code != 0) return;
    WarAnswer answer(fields);
    const int state = answer.num(), lost = answer.num();
    const auto champion = answer.champion();
    // The number is checked against both ends of the enumeration before it is cast, so a value
    // outside it leaves the former state as it was.
    if (!answer.isWhole() || state < NotJoined || state > NoMoreFights) return;
    setPlayerState(EMSW_Player_State(state));
    setLostRound(lost);
    setMainMember(champion);
    if (enterMain) pushScreen(warHome());
    else notices::post(warHomeChanged);
  };
  auto* net = YNetManager::shareYNetManager();
  if (enterMain) net->ask(437, {everyTime}, {this, told});
  else net->askQuietly(437, {everyTime}, {this, told});
}

void UMultiSWarManager::request438(Answer<std::vector<Ref<UMSWMemberModel>>> told) {
  YNetManager::shareYNetManager()->ask(438, {}, [=](bool failed, const Fields& fields) {
    if (refusedNow(fields.result(failed, 1))) return;
    WarAnswer answer(fields);
    // The count comes first and then that many champions. The caller gets them if the answer was
    // whole, never a part of the list.
    std::vector<Ref<UMSWMemberModel>> champions(answer.count());
    for (auto& champion : champions) champion = answer.champion();
    if (answer.isWhole()) told(champions);
  });
}

void UMultiSWarManager::request439(int day, bool opens) {
  const auto told = [=, this](bool failed, const Fields& fields) {
    const int code = fields.result(failed);
    if (opens ? refused(code, {"B-712"}) : code != 0) return;
    WarAnswer answer(fields);
    // Values in braces are evaluated from left to right, so the day is read before the number of
    // predictions left.
    Pairs told{.day = answer.num(), .forecastsLeft = answer.num()};
    const auto backed = answer.texts();
    told.pairs.resize(answer.count());
    for (auto& pair : told.pairs) {
      answer.num(); // of the pair
      const int members = int(answer.count());
      // All members are read, even beyond two, so that the next pair begins at the right field.
      // Further ones go into the second place, which keeps the index within the two.
      for (int i = 0; i < members && answer.isWhole(); i++) {
        auto member = answer.candidate();
        if (std::ranges::count(backed, member->getGUID())) pair.myForecast = std::min(i, 1);
        pair.members[std::min(i, 1)] = member;
      }
      if (!answer.isWhole()) return;
    }
    // Replaced in one step after the last pair has been read; a broken answer leaves the former
    // pairs on the screen.
    lastPairs = std::move(told);
    if (opens) pushScreen(warPairs());
    else notices::post(warPairsChanged);
  };
  auto* net = YNetManager::shareYNetManager();
  if (opens) net->ask(439, {everyTime, day}, {this, told});
  else net->askQuietly(439, {everyTime, day}, {this, told});
}

void UMultiSWarManager::request436(int day, const std::string& guid, Answer<> told) {
  YNetManager::shareYNetManager()->ask(436, {everyTime, day, guid}, [=](bool failed, const Fields& answer) {
    const int code = answer.result(failed, 1);
    refused(code, {"B-717"});
    // The caller is told the code in any case and has to test it for 0 itself.
    told(code);
  });
}

// The lower one of a pair stands in front, as the player does. Where two players have met, he may be the upper one.
void UMultiSWarManager::request440(int day, int pair, int fight) {
  // Pairs are counted from 1 here. A pair of 0 would wrap round to a huge number, which fails the
  // test of the size and gives no member.
  const auto number = size_t(pair - 1);
  const auto upper = number < lastPairs.pairs.size() ? lastPairs.pairs[number].members[0] : nullptr;
  // Settled before the request goes out, because lastPairs may hold another day by the time the
  // answer comes.
  const bool isUpper = upper && isMe(upper->getGUID());
  YNetManager::shareYNetManager()->ask(440, {everyTime, day, pair, fight}, [=](bool failed, const Fields& answer) {
    if (refusedNow(answer.result(failed))) return;
    auto battle = BattleInitInfo::read(answer, 1);
    if (!battle) return YNetManager::shareYNetManager()->netErrorAlertShow();
    BattleScene::replaceToPvpReplayScene(battle, BattleScene::WarView, !isUpper);
  });
}

void UMultiSWarManager::request442() {
  YNetManager::shareYNetManager()->ask(442, {everyTime}, {this, [this](bool failed, const Fields& answer) {
                                                            if (refused(answer.result(failed, 1), {"B-712"})) return;
                                                            // The former winners go even when the new answer
                                                            // names none, which it shows by a zero in field 1.
                                                            // Otherwise that field is already the first id.
                                                            winners_.clear();
                                                            if (answer.num(1) != 0) winners_ = answer.rest(1).texts();
                                                          }});
}

// After a fight.

void UMultiSWarManager::request435(int count) {
  const auto told = [this](bool failed, const Fields& answer) { settled(failed, answer, FromQualifiers); };
  YNetManager::shareYNetManager()->ask(435, {count}, {this, told});
}

// Not asked for by a request here: init registers it for message 445, and it settles a group fight
// as request435 does one of the qualifiers.
void UMultiSWarManager::protocolCallback445(bool failed, const Fields& answer) {
  settled(failed, answer, FromGroupStage);
}

// A battle that does not count leads home.
void UMultiSWarManager::settled(bool failed, const Fields& answer, Way way) {
  // No answer at all is left to the battle to handle, since it is not known whether the fight
  // counted.
  if (failed) return BattleMode::unanswered();
  if (answer.result() == 0) goBackFight(way);
  else alert("B-712", [] { BattleScene::leave(); });
}

void UMultiSWarManager::goBackFight(int way) {
  // The way comes as a plain number from the battle's hooks, so values outside the known ones are
  // turned away.
  if (way < FromQualifiers || way > FromReplay) return;
  auto* main = backTo(duelsTab, [] { return screen("RPvpInter"); });
  main->pushLayerNoVisible(warHome());
  if (way == FromReplay) {
    // Puts the days and the pairs back over the home screen, so that going back leads through the
    // same screens as before the replay. The pairs are still those in lastPairs.
    main->pushLayerNoVisible(warDays());
    return main->pushLayerNoVisible(warPairs());
  }
  beginFightCD(getTableUnit() ? getTableUnit()->getFight2CD() : 0);
  // Has to come before the tests below. With 2 wins needed, a win leaves 1 and the next opponent
  // is asked for; with 1 needed it leaves 0 and the player is qualified.
  if (fightWon_ && needWin_ > 0) needWin_--;
  const auto tell = [main](const char* result) { main->after(.1f, [result] { alert(result); }); }; // in its scene
  if (!fightWon_) {
    changePlayerState(Out);
    tell("B-716");
  } else if (needWin_ == 0) {
    changePlayerState(Qualified);
    tell(way == FromQualifiers ? "B-724" : "B-725");
  } else if (way == FromQualifiers) {
    // Without the slide, because the screens beneath were put there unseen in the same way. The
    // answer also sets the wins needed and the pause again from the server's figures.
    request433(false);
  } else {
    request443(false);
  }
}
