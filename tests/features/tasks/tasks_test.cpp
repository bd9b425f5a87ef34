#include "tasks/tasks.h"

#include "navigation/news.h"
#include "player/coins.h"
#include "player/game.h"
#include "player/user.h"
#include "player/vigor.h"
#include "tasks/active_degree.h"

#include <deque>

using testing::ElementsAre;
using testing::IsEmpty;

struct Tasks : Game {
  Tasks() {
    write("task_info",
          "1\n\n"
          "1;Day 1;;;;;;;;;Day;1\n2;Day 2;;;;;;;;;Day;1\n"
          "5;Award;;;;;;;;;Award;5\n6;Letter;;;;;;;;;Mail;6\n7;Stars;;;;;;;100200;;Stars;7\n8;Well;;;;;;;;;;2\n");
    write("activity", "1\n\n30;Daily;;;;;;;;;;Do it;;;;;;1;;;;0;0\n31;Dare;;;;;;;;;;Do it;;;;;;2;;;;0;0\n"
                      "40;Busy;;;;;;;;;;Play;;;;;Busy;-1;;;;3;1\n");
    write("base_config", "1\nkey;type;value;\nLively_Reward_Day;DICT;{'30':'1','70':'2','100':'3'};\n"
                         "Lively_Reward_Week;DICT;{'500':'4'};\n");
    YNetManager::hooks.line = [this](int command, const Fields& request, const auto& answered) {
      asked.push_back({command, request});
      if (answers.empty()) return answered(true, request);
      const Fields answer = answers.front();
      answers.pop_front();
      answered(false, answer);
    };
    tasks = YTaskSystem::shareYTaskSystem();
    degree = TActiveDegreeController::shareTActiveDegreeController();
  }

  static std::vector<int> idsOf(const TaskList& list) {
    std::vector<int> ids;
    for (auto& task : list) ids.push_back(task->getTaskId());
    return ids;
  }
  std::vector<int> ids() const { return idsOf(tasks->getCurrentTaskList()); }

  std::vector<std::pair<int, Fields>> asked;
  std::deque<Fields> answers; // to what comes next; without one the server stays silent
  YTaskSystem* tasks;
  TActiveDegreeController* degree;
};

TEST_F(Tasks, StandInOrderAndCountWhereTheyAreShown) {
  // Two days of which the second can be claimed, an award, stars that can be claimed, and one that no table has.
  tasks->protocolCallback22(false,
                            {0, 1, 1, 0, 0, 2, 1, 1, 1, 1, 0, 1, 500, 99, 1, 1, 0, 5, 3, 3, 0, 7, 8, 8, 0, 8, 1, 0, 0});
  tasks->protocolCallback120(false, {0, 40, 600, 700, 2, 2, 1, 0});
  EXPECT_THAT(ids(), ElementsAre(40, 7, 1, 2, 5, 8));
  EXPECT_EQ(newsOf("JActivityLayer", "activities"), 1);
  EXPECT_EQ(newsOf("KWelfareLayer"), 1);
  EXPECT_THAT(idsOf(tasks->starTasks(1002)), ElementsAre(7));
  EXPECT_THAT(tasks->starTasks(1003), IsEmpty());

  tasks->protocolCallback9(false, {0, 8, 1, 1}); // the well is full
  EXPECT_THAT(ids(), ElementsAre(8, 40, 7, 1, 2, 5));
  EXPECT_EQ(newsOf("KWelfareLayer"), 2);
  tasks->protocolCallback9(false, {3, 40, 1, 1, 2, 0}); // another week
  EXPECT_EQ(newsOf("JActivityLayer", "activities"), 0);
  tasks->protocolCallback9(false, {0, 6, 1, 1});
  EXPECT_EQ(newsOf("KMailBoxLayer"), 1) << "at once, before the list has told what is in it";
  EXPECT_EQ(asked.back().first, 120);

  tasks->protocolCallback22(true, {});
  tasks->protocolCallback22(false, {1});
  EXPECT_EQ(ids().size(), 7u) << "a failed answer takes nothing away";
  for (const Fields& cut : {Fields{0, 1, 1}, {0, 1, 1, 0, 2, 1, 0, 1, 5}, {0, 1, 1, 0, -1}, {0, 1, 1, 0, 999999999}}) {
    tasks->protocolCallback22(false, cut);
    EXPECT_THAT(ids(), ElementsAre(40));
  }
}

TEST_F(Tasks, AreClaimedOnce) {
  tasks->protocolCallback22(false, {0, 5, 3, 3, 0, 6, 1, 1, 0, 6, 1, 1, 0, 7, 8, 9, 0});
  tasks->protocolCallback120(false, {0, 40, 600, 700, 2, 2, 1, 0});
  const struct {
    int id;
    Fields answer;
    int command, coins;
    std::vector<int> left;
    int awards;
  } cases[] = {
      {5, {0, 5, 1, 0, 1, 100}, 38, 100, {40, 7, 6, 6, 5}, 0},
      {5, {1}, 38, 100, {40, 7, 6, 6, 5}, 0},
      {6, {0, 6, 1, 0, 1, 50, 1, 0}, 38, 150, {40, 7, 6, 5}, 0}, // the second of two letters stays
      {40, {0, 40, 1, 0, 1, 1}, 121, 151, {40, 7, 6, 5}, 0},
  };
  for (auto& one : cases) {
    asked.clear();
    answers = {one.answer};
    int told = -1;
    tasks->getTaskRewardByTaskId(one.id, [&](int code) { told = code; });
    EXPECT_EQ(asked[0].first, one.command);
    EXPECT_EQ(told, one.answer.num(0));
    EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), one.coins);
    EXPECT_EQ(ids(), one.left);
    EXPECT_EQ(tasks->getRewardCountByViewType(ViewAwards), one.awards);
    const bool isLetter = one.id == 6, isRefused = one.answer.num(0) != 0;
    EXPECT_EQ(asked.back().first == 120, isLetter || isRefused) << "only the list tells what is left";
  }
  asked.clear();
  tasks->getTaskRewardByTaskId(99);
  EXPECT_THAT(asked, IsEmpty()) << "nobody knows it";
}

TEST_F(Tasks, KeepVigourThatDoesNotFit) {
  KVigorSystem::shareKVigorSystem()->setVigorMaxLimit(100);
  KVigorSystem::shareKVigorSystem()->setVigor(100);
  tasks->protocolCallback22(false, {0, 5, 3, 3, 2, 1, 0, 1, 100, 3, 0, 1, 20});
  asked.clear();
  tasks->getTaskRewardByTaskId(5);
  EXPECT_THAT(asked, IsEmpty());
}

TEST_F(Tasks, BringVigourFromFriends) {
  tasks->protocolCallback76(false, {0, 3, 77, "Ben", 12, 1019134, 2, 300, now, 78, "Cleo", 5});
  ASSERT_EQ(tasks->getPresentInfoList().size(), 1u);
  EXPECT_EQ(newsOf("KWelfareLayer", "presents"), 1);
  answers = {{0, 2, 60}};
  tasks->requestGetPresent(tasks->getPresentInfoList()[0]);
  EXPECT_EQ(asked[0].second.texts(), Fields({77, now}).texts());
  EXPECT_EQ(KVigorSystem::shareKVigorSystem()->getVigor(), 60);
  tasks->protocolCallback76(false, {0, 0, 77, "Ben", 12, 1019134, 2, 300, now});
  EXPECT_EQ(newsOf("KWelfareLayer", "presents"), 0) << "no more for today";
}

TEST_F(Tasks, TellWhatTheWorldBossHasBrought) {
  struct Heard : YTaskSystemNotification {
    void worldBossReportNotification(ZWorldbossResultInfo* own, ZWorldbossResultInfo* ofRank) override {
      this->own = eng::Ref(own);
      this->ofRank = eng::Ref(ofRank);
    }
    eng::Ref<ZWorldbossResultInfo> own, ofRank;
  } heard;
  tasks->registerNotificationList(&heard);
  for (int rank : {10, 11}) {
    tasks->protocolCallback168(false, {0, rank, 3, 900, 2, 1, 0, 1, 70, 10, 5, 1, 2, 1, 0, 1, 30, 10, 6, 1, 1});
    EXPECT_EQ(heard.own->getGlod(), 70);
    EXPECT_EQ(heard.own->getDropArray().size(), 1u);
    EXPECT_EQ(bool(heard.ofRank), rank == 10);
    EXPECT_EQ(heard.ofRank ? heard.ofRank->getGlod() : 0, rank == 10 ? 30 : 0);
  }
  heard.own = nullptr;
  EXPECT_EQ(tasks->protocolCallback168(false, {0, 0, 1, 0, 1, 70}).rewards.size(), 1u);
  EXPECT_FALSE(heard.own) << "he has got that before";
  tasks->removeFromNotificationList(&heard);
}

TEST_F(Tasks, OfTheDayRaiseTheActiveDegree) {
  const auto told = [this](int degreeOfDay, int claimed, int state, int left = 3600, int leftOfWeek = 90000) {
    degree->protocolCallback170(false,
                                {0, degreeOfDay, 30, claimed, 70, 0,  100, 0, 120, 0, leftOfWeek, left, 30, 1, 1, state,
                                 1, 9,           0,  1,       10, 31, 0,   3, 3,   0, 99,         1,    1,  1, 0});
  };
  told(70, 1, TaskFinished);
  EXPECT_EQ(idsOf(degree->getTasks()), (std::vector{30, 31}));
  EXPECT_EQ(newsOf("JActivityLayer", "tasks"), 2) << "a task and the second chest";

  answers = {{0, 0, 70, 1, 0, 1, 500}};
  degree->claimChest(1);
  EXPECT_EQ(asked[0].second.texts(), Fields({0, 70}).texts());
  EXPECT_EQ(newsOf("JActivityLayer", "tasks"), 1);
  answers = {{0, 0, 30, 0, 9, 0, 1, 30, 1, 0, 1, 5}};
  degree->claimTask(30);
  EXPECT_EQ(degree->getDayActive(), 100);
  EXPECT_EQ(newsOf("JActivityLayer", "tasks"), 1) << "the third chest";
  EXPECT_EQ(KCoinSystem::shareKCoinSystem()->getCoin(), 505);

  answers = {{0, 31, 0, 3, 0}};
  degree->acceptTask(31);
  tasks->protocolCallback9(false, {0, 31, 3, 3});
  EXPECT_EQ(degree->getTasks()[1]->getTaskState(), TaskFinished);
  EXPECT_EQ(newsOf("JActivityLayer", "tasks"), 2);

  YNetManager::shareYNetManager()->setIsInGame(true);
  YNetManager::shareYNetManager()->setSataSimulationMode(false);
  told(0, 0, TaskRunning, 20);
  asked.clear();
  wait(14);
  EXPECT_THAT(asked, IsEmpty());
  wait(20);
  EXPECT_FALSE(asked.empty()) << "a new day has begun";
  for (int leftOfWeek : {20, 0}) {
    told(0, 0, TaskRunning, 3600, leftOfWeek);
    asked.clear();
    wait(34);
    EXPECT_EQ(asked.empty(), leftOfWeek == 0) << "a new week has begun, or there is none";
  }
}
