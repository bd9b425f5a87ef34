/*
 * Shows the guild's donation, shop, ranking and entry screens. asMember() writes a fixed guild
 * straight into the shared guild manager and then builds the named screen, so the values must be
 * set before the screen is made. Search, create and the two input pages do without it and take
 * whatever the manager holds at the time.
 */
#include "guild/donation_amount.h"
#include "guild/guild.h"
#include "navigation/screens.h"
#include "page.h"

using namespace eng;

// In a guild of level 4 that has some contribution left.
static Ref<Node> asMember(const char* name, const Value& about = {}, GuildMemberType type = Leader) {
  // Level, contribution and the rest go into the shared manager and stay there after the page. The
  // member type is written on each call, so a page for a plain member does not leave the next one
  // without the leader's rights.
  auto* guild = NGuildManager::shareGuildSystem();
  guild->setGuildId(7);
  guild->setGuildLevel(4);
  guild->setGuildExp(5200);
  guild->setGuildSkillId(500204);
  guild->setSignetSkillId(500104);
  guild->setGuildContribution(2140);
  guild->setCanContribution(4300);
  guild->setMemberType(type);
  return screen(name, about);
}

static Page donate("guild donate", [] { return asMember("GuildDonateLayer"); });
static Page member("guild donate, member", [] { return asMember("GuildDonateLayer", {}, Member); });
static Page signet("guild signets", [] { return asMember("UGuildSignetLayer"); });
static Page shop("guild shop", [] { return asMember("GuildShopLayer"); });
static Page ranking("guild ranking", [] { return asMember("UGuildRankLayer"); });
static Page search("guild search", [] { return screen("NGuildSearch"); });
static Page create("guild create", [] { return screen("UGuildCreateLayer"); });
static Page other("guild other", [] { return asMember("NGuildOther", 1); });
static Page otherAsMember("guild other, member", [] { return asMember("NGuildOther", 1, Member); });
static Page application("guild application", [] {
  // The list carries the kind of input, the text to begin with and a number, in that order.
  return screen("NGuildInputLayer", list({ApplicationInput, "Hello! I would like to join your guild.", 1}));
});
static Page description("guild description", [] {
  return screen("NGuildInputLayer", list({DescriptionInput, "We meet at the northern gate.", 0}));
});
static Page coins("guild donate coins", [] {
  // Called for the guild values it sets; the donation screen that it returns is dropped, and the
  // amount view stands alone.
  asMember("GuildDonateLayer");
  return make<HProgressBarView>(NGuildManager::Coins);
});
static Page diamonds("guild donate diamonds", [] {
  asMember("GuildDonateLayer");
  return make<HProgressBarView>(NGuildManager::Diamonds);
});
