/*
 * Offers a button for each tree of talents and shows the honour and card cores the player owns.
 * The constructor builds everything with the amounts at 0; reload() writes the real ones whenever
 * the screen is entered and after each answer about a talent, whatever its result.
 */
#include "talents/select.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "navigation/screens.h"
#include "player/user.h"
#include "support/layout.h"
#include "talents/tree.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/number_slot.h"

using namespace eng;

// Registers the screen by name during static initialisation; the function makes a new one when
// called.
static const screens::Row row("MTalentSelect", [] { return make<MTalentSelect>(); });

MTalentSelect::MTalentSelect() : FramedScreen("talent_title.png") {
  const Size room = ground->size();
  // Turns parts of the ground into a position: on a ground 600 wide, .5 gives 300.
  const auto part = [room](float x, float y) { return Vec{x * room.w, y * room.h}; };
  const struct {
    WTalentSystem::TALENTKIND kind;
    const char* icon;
    float x;
  } trees[] = {{WTalentSystem::PowerTalents, "strength.png", .238f},
               {WTalentSystem::AgilityTalents, "agility.png", .5f},
               {WTalentSystem::IntelligenceTalents, "intelligence.png", .769f}};
  for (auto& tree : trees) {
    auto* button = put(ground, LMenu::create("vigorfountain_slot.png"), {.at = part(tree.x, .584f)});
    button->setSprite(picture(tree.icon));
    // The kind is copied because trees is local to the constructor and gone by the time of a tap.
    button->setTarget([kind = tree.kind] { overlayScreen(make<MTalentTree>(kind)); });
  }

  const auto addPurse = [&](const char* caption, const char* icon, float x, Color color) {
    put(ground, fitted(words(caption), D(12.5f), DS(100, 18)), {.at = part(x, .303f), .color = color});
    return put(ground, make<NumberSlot>(icon, 66, "0"), {.at = part(x, .237f)});
  };
  honour_ = addPurse("B-421", "normal_marking.png", .305f, {255, 190, 96});
  cardCores_ = addPurse("B-678", "cardCoreSingularity.png", .719f, {253, 113, 255});
  put(ground, fitted(words("B-423"), D(9), DS(260, 14)), {.at = part(.5f, .112f)});
  WTalentSystem::shareSystem()->registerNotificationList(this);
}

void MTalentSelect::onEnter() {
  FramedScreen::onEnter();
  // Read here and not in the constructor, so the amounts are fresh on each entry.
  reload();
}

void MTalentSelect::reload() {
  const auto* user = KUserInformationModel::shareKUserInformationModel();
  honour_->setText(fmt("%d", user->getMarking()));
  cardCores_->setText(fmt("%d", user->getCardCoreSingularity()));
}
