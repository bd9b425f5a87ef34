/*
 * Shows the guild screens for a player who has a guild, going through the guild manager's requests
 * instead of setting values. found() makes sure there is a guild; inGuild() then fills it and
 * opens the wanted screen after fixed delays. The result of a war needs none of this and is built
 * from made-up data.
 */
#include "guild/guild.h"

#include "battle/replay/results.h"
#include "guild/settings.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

// The guild id is read inside the callback, once the skill request has been answered. A player
// with a guild goes straight on; for one without, a guild is requested first and the next step is
// handed along with that request.
static void found(Call<void()> then) {
  guild()->requstGuildSkill([=](int) {
    if (guild()->getGuildId()) then();
    else guild()->request381("Night Owls", "We sleep late, and fight later.", then);
  });
}
static Page letters(
    "guild, letters",
    [] {
      found([] { overlayScreen(screen("KMailBoxLayer", 2)); });
      // The mail box is laid over later, when the requests are through, so the page itself is an
      // empty layer.
      return make<Layer>();
    },
    2);

// The player leads a guild with some members before the screen opens.
static Page inGuild(const char* name, Call<void()> open) {
  // The steps follow one another by time: applications are accepted at 0.3 seconds, the next
  // request goes out at 0.6 and the screen opens at 0.9. The page lasts 2.4 seconds, which leaves
  // 1.5 for the screen itself.
  const auto build = [=] {
    auto behind = make<Layer>();
    behind->after(.3f, [] {
      for (auto letter : guild()->getMessages())
        if (letter.messageType == NGuildMessageInfoItem::Application) guild()->request385(true, letter.messageId);
    });
    behind->after(.6f, [] { guild()->request388(); });
    behind->after(.9f, open);
    found([] { guild()->request384(false); });
    return behind;
  };
  return {name, build, 2.4};
}
static Page opening(const char* name, const char* row) {
  return inGuild(name, [=] { pushScreen(screen(row)); });
}

static Page home = inGuild("guild", [] { guild()->openGuild(); });
static Page members = opening("guild, members", "NGuildMyGuild");
static Page settings = inGuild("guild, settings", [] { overlayScreen(make<NGuildAlert>()); });
static Page removal = inGuild("guild, who has to go", [] { pushScreen(chooseMembers(MemberChoice::ToRemove)); });
static Page result(
    "guild, result of a war",
    [] {
      auto result = make<WPvpIntegralResultInfo>();
      result->setCurScore(40);
      result->setdropArr({make<YDropNode>(DropCoin, 0, 0, 20000)});
      return screen("NGuildAccountUI", result);
    },
    1.6);
