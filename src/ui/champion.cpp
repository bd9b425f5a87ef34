/*
 * Puts a crown and four laurels on the winner's row and leaves other rows untouched.
 */
#include "ui/champion.h"

#include "engine/draw/sprite.h"
#include "support/layout.h"

using namespace eng;

void decorateChampion(Node* row, const std::string& userId) {
  if (!isMultiSWarWinner(userId)) return;
  const Sheet sheet("MultiSWar.plist"); // sprites keep their pictures
  const Size size = row->size();
  put(row, picture("msw_crown_ico.png"), {.at = {D(74), size.h - D(10)}, .z = 100});
  for (bool right : {false, true})
    for (bool low : {false, true}) {
      // Right and low together give x = width - D(24), y = D(12), flipped both ways.
      const Vec at{right ? size.w - D(24) : D(12), low ? D(12) : size.h - D(12)};
      put(row, picture("msw_winner_ico.png"), {.at = at})->flip(right, low);
    }
}
