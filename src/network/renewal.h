#pragma once
// Keeps the player from acting on what he cannot see. Much may have changed while his line was away, so on the next one
// all that he has is asked for anew, and only then his taps go out:
//
//             the line is lost         the next one has logged in              all is answered
//   UpToDate ------------------> Away -------------------------> Renewing ------------------------> UpToDate
//
// A tap that comes too early is turned down, and makes him wait for the line. The screen is covered while he waits, and
// while all is asked. Who has waited in vain is told so, once. The lines themselves are made by network::Connector,
// which tries again by itself.
#include "engine/scene/stage.h"

#include <chrono>
#include <functional>
#include <vector>

constexpr int stateOfThePlayer = 11; // asked by who only wants a line, or a sign of life

class Renewal {
public:
  enum State { UpToDate, Away, Renewing };
  State state() const { return state_; }
  bool covers() const { return waited_ || state_ == Renewing; }

  void await() { become(Away, true); }    // the player waits for the line
  void begin();                           // it is there: asks for everything, see systems::Load
  void end() { become(UpToDate, false); } // also when the login flow asks instead
  void lose() { become(Away, waited_); }  // the next one may be there at once
  bool fail();                            // there is none for now; true when the player has waited for it

  // What is asked while hear runs belongs to the renewal, and has its number; all else has 0, also what a screen asks
  // every few seconds. A question that stays without answer on an open line is the server's fault, and keeps nobody
  // from playing.
  int ask();
  void asked(int request) { // its own, or a sign of life
    if (state_ == Renewing) requests_.push_back(request);
  }
  void answered(int renewal, const std::function<void()>& hear);

private:
  void become(State state, bool waited);
  void watch();
  void leaveOut(); // gives up what has no answer
  State state_ = UpToDate;
  bool waited_ = false;
  int number_ = 0, open_ = 0; // of the last renewal, and its questions
  int asks_ = 0;              // the renewal whose questions are asked now
  std::vector<int> requests_; // since its beginning
  bool doubted_ = false;      // a sign of life has been asked for, and may have answered another question
  std::chrono::steady_clock::time_point heard_;
  eng::Ticker watch_;
};
