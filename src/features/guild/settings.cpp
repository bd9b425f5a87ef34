/*
 * Builds the box of membership actions and ties each button to its request or to a choice of
 * members. Leaving and disbanding ask first, the others start at once, and in each case the panel
 * closes before the action runs. The player's rank decides which buttons react. The fourth place
 * depends on getRemainTime: above 0 it calls the disbanding off, otherwise it starts one.
 */
#include "guild/settings.h"

#include "data/texts.h"
#include "guild/guild.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

NGuildAlert::NGuildAlert() : Modal(-128, 100) {
  auto* box = put(this, slice("alertView_box.png", DS(236, 150)), {.at = middle() + DP(0, 30)});
  put(box, fitted(words("B-285"), D(15), DS(150, 20)), {.at = DP(118, 124), .color = Color{255, 220, 79}});
  addCross(box, {this, [this] { closeScreen(this); }}, Cross::Box);

  const bool leads = guild()->getMemberType() == Leader, ends = guild()->getRemainTime() > 0;
  // A barred button is still drawn, it just takes no touches.
  const auto add = [&](const char* caption, Vec at, bool allowed, Call<void()> tapped) {
    put(box, captioned(caption, DS(90, 40), tapped), {.at = at})->setTouchEnabled(allowed);
  };
  // The panel goes before anything that it starts.
  const auto close = [this](Call<void()> then) {
    // Copies then, because the button or the question calls it after this constructor has
    // returned.
    return Call<void()>{this, [=, this] {
                          closeScreen(this);
                          then();
                        }};
  };
  const auto disband = [](bool disband) { return Call<void()>([=] { guild()->request391(disband); }); };
  const auto choose = [](MemberChoice what) { return Call<void()>([=] { pushScreen(chooseMembers(what)); }); };
  add("guild_setting_exit.png", DP(66, 84), !leads,
      {this, [=] { ask("B-217", close([] { guild()->request389(); })); }});
  add("guild_setting_drop.png", DP(170, 84), leads, close(choose(MemberChoice::ToRemove)));
  add("guild_setting_transfer.png", DP(66, 38), leads, close(choose(MemberChoice::ToLead)));
  if (ends) add("guild_setting_cancel_dismiss.png", DP(170, 38), leads, close(disband(false)));
  else add("guild_setting_dismiss.png", DP(170, 38), leads, {this, [=] { ask("B-218", close(disband(true))); }});

  NGuildManager::closeWithGuild(this);
}
