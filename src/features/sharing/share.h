#pragma once
// What all screens have in common on which the player shares something.
#include "engine/draw/canvas.h"
#include "platform/sdk.h"

class LMenu;

// What the game's server is told of the occasion.
enum ShareOccasion {
  ShareEvolution = 1,
  ShareScore,
  ShareSpoils,
  ShareLevel,
  ShareChapter,
  ShareDraw,
  ShareTenDraws,
  ShareEquipment = 9,
  ShareBoss,
  ShareTopTen,
  SharePet
};

eng::Ref<eng::Canvas> pictureOf(eng::Node* card); // as large as the card, wherever its anchor is
eng::Ref<LMenu> shareButton();
void tellShared(const ShareRet& result);
