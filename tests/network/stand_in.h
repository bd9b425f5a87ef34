#pragma once
// The test answers in place of the server:
//
//   struct Arena : MainScene, StandIn {
//     Arena() { answers[206] = {0, 3, 730}; }
//   };
#include "engine/scene/stage.h"
#include "network/manager.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <map>

struct StandIn {
  using Answered = eng::Call<void(bool failed, const Fields& answer)>;
  // What becomes of a command without an answer: its line is lost, or it waits for answer().
  enum Silence { Fails, Waits };
  explicit StandIn(Silence silence = Fails) : silence(silence) {
    YNetManager::hooks.line = [this](int command, const Fields& request, const Answered& answered) {
      asked.push_back(command);
      requests[command] = request;
      if (heard) heard(command, request);
      if (const auto found = answers.find(command); found != answers.end()) answered(false, Fields(found->second));
      else if (this->silence == Waits) waiting_.emplace_back(command, answered);
      else answered(true, {});
    };
  }
  ~StandIn() { YNetManager::hooks.line = {}; }

  void answer(int command, const Fields& answer, bool failed = false) { // to the oldest request that waits
    const auto found = std::ranges::find(waiting_, command, &Waiting::first);
    ASSERT_NE(found, waiting_.end()) << command;
    const Answered answered = found->second;
    waiting_.erase(found);
    answered(failed, answer);
    eng::stage().frame(1.0 / 60);
  }
  static void add(Fields& answer, const Fields& row) { // of a list
    for (auto& field : row.texts()) answer.add(field);
  }
  int waiting(int command) const { return int(std::ranges::count(waiting_, command, &Waiting::first)); }

  Silence silence;
  std::map<int, Fields> answers, requests; // the last request of each command
  std::vector<int> asked;                  // all commands in their order
  // Runs before each answer, for those that rest on the request.
  std::function<void(int command, const Fields& request)> heard;

private:
  using Waiting = std::pair<int, Answered>;
  std::vector<Waiting> waiting_;
};
