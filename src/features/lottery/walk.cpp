/*
 * Plans where the light goes and how long it rests before each step. find() takes ten random
 * steps, then searches breadth-first from the won card and follows that trail back to it. The won
 * card must still lie on the board: this keeps the list of remaining cards from being empty, which
 * any() could not divide by.
 */
#include "lottery/walk.h"

#include <algorithm>

static constexpr int side = 3;

// Beside a cell, and still there.
static std::vector<int> neighbours(int cell, const std::array<bool, LotteryBoard::cells>& taken) {
  std::vector<int> result;
  const int row = cell / side, column = cell % side;
  if (column + 1 < side) result.push_back(cell + 1);
  if (column > 0) result.push_back(cell - 1);
  if (row > 0) result.push_back(cell - side);
  if (row + 1 < side) result.push_back(cell + side);
  std::erase_if(result, [&](int next) { return taken[size_t(next)]; });
  return result;
}

static int any(const std::vector<int>& cells, std::mt19937& random) { return cells[random() % cells.size()]; }

std::vector<int> BoardWalk::find(int from, int won, const std::array<bool, LotteryBoard::cells>& taken,
                                 std::mt19937& random) {
  constexpr size_t wanders = 10;
  std::vector<int> left;
  for (int cell = 0; cell < LotteryBoard::cells; cell++)
    if (!taken[size_t(cell)]) left.push_back(cell);
  std::vector<int> steps;
  // The start is not among the steps returned; only the moves from it are.
  int before = -1, now = taken[size_t(from)] || from == won ? any(left, random) : from;
  while (steps.size() < wanders) {
    auto next = neighbours(now, taken);
    if (next.size() > 1) std::erase(next, before); // not straight back
    if (next.empty()) next = left;                 // it jumps from a lonely card
    // After a jump the list may hold the light's own cell, which is dropped so that it moves. A
    // single remaining card keeps the light where it is.
    if (next.size() > 1) std::erase(next, now);
    before = std::exchange(now, any(next, random));
    steps.push_back(now);
  }

  // From the card that was won outwards, until the light is met.
  std::array<int, LotteryBoard::cells> towards;
  towards.fill(-1);
  std::vector<int> reached{won};
  towards[size_t(won)] = won;
  // towards holds, for each cell reached, the next one nearer to the won card. On a full board
  // with 8 won, the light at 0 goes by 3, 6 and 7 to 8.
  for (size_t i = 0; i < reached.size() && towards[size_t(now)] < 0; i++)
    for (int next : neighbours(reached[i], taken))
      if (towards[size_t(next)] < 0) {
        towards[size_t(next)] = reached[i];
        reached.push_back(next);
      }
  // Taken cards can cut the light off from the won one. It then jumps there in one step, and the
  // loop below does not run.
  if (towards[size_t(now)] < 0) steps.push_back(won);
  for (; towards[size_t(now)] >= 0 && now != won; steps.push_back(now)) now = towards[size_t(now)];
  return steps;
}

// With 14 steps the pauses are .65, .55, .45, .35, then .25 six times, then .3, .55, .8 and 1.05.
// find() gives at least ten steps, so the two slow ends do not overlap.
float BoardWalk::secondsBefore(int step, int steps) {
  constexpr int slow = 4; // at both ends
  if (step < slow) return .65f - .1f * float(step);
  if (step < steps - slow) return .25f;
  return .3f + .25f * float(step - (steps - slow));
}
