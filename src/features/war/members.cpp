/*
 * Turns the fields of a server's answer into members of the war. Each num() or text() moves one
 * shared position a field further, so the order of the statements is the format itself: swapping
 * two of them, or skipping one, shifts whatever follows. The four public readers expect different
 * fields and share the helpers for server, guild and heroes. Single fields are read without a
 * check, and isWhole() tells afterwards whether there were enough.
 */
#include "war/members.h"

#include "network/manager.h"

using namespace eng;

void WarAnswer::server(UMSWMemberModel& member) {
  // Read before the search, so that the field is used up even if no server has this number; the
  // name then stays unset.
  const int id = num();
  for (auto& server : YNetManager::shareYNetManager()->serverList)
    if (server.getServerId() == id) member.setServerName(server.getServerName());
}

void WarAnswer::guild(UMSWMemberModel& member) {
  const bool has = num() != 0;
  // The name has its field even without a guild, so it is read in both cases.
  const std::string& name = text();
  if (has) member.setGuildName(name);
}

void WarAnswer::heroes(UMSWMemberModel& member) {
  CardList cards(isWhole() ? count() : 0);
  for (auto& card : cards) {
    // Leaves before the list is handed over, so that no member gets one with empty places.
    if (!isWhole()) return;
    const std::string id = text();
    const int hero = num();
    const std::string owner = text();
    const int breakthroughs = num(), experience = num(), points = num();
    std::vector<std::string> skills(4), equipment(6);
    for (auto& skill : skills) skill = text();
    for (auto& piece : equipment) piece = text();
    card = make<KCardInfoModel>(hero, experience, skills, equipment);
    card->setCardId(id);
    card->setAdscriptionCardId(owner);
    card->setCardStrengthLev(breakthroughs);
    card->setCardSkillPoint(points);
  }
  member.setCardInfoArray(std::move(cards));
}

Ref<UMSWMemberModel> WarAnswer::rival() {
  auto member = make<UMSWMemberModel>();
  member->setMemberName(text());
  server(*member);
  member->setLevel(num());
  member->setFightValue(num());
  guild(*member);
  heroes(*member);
  return member;
}

Ref<UMSWMemberModel> WarAnswer::finalist() {
  auto member = make<UMSWMemberModel>();
  member->setMemberName(text());
  member->setWinFight(num());
  member->setForecastCount(num());
  server(*member);
  member->setLevel(num());
  member->setFightValue(num());
  guild(*member);
  heroes(*member);
  return member;
}

Ref<UMSWMemberModel> WarAnswer::candidate() {
  auto member = make<UMSWMemberModel>();
  member->setGUID(text());
  member->setMemberName(text());
  server(*member);
  member->setFightValue(num());
  member->setForecastCount(num());
  member->setWinFight(num());
  heroes(*member);
  return member;
}

Ref<UMSWMemberModel> WarAnswer::champion() {
  auto member = make<UMSWMemberModel>();
  member->setSession(num());
  // Without a winner the answer is read no further, and the member carries nothing but the session
  // 0.
  if (!member->getSession()) return member;
  member->setMemberName(text());
  server(*member);
  member->setLevel(num());
  member->setFightValue(num());
  guild(*member);
  CardList cards(isWhole() ? count() : 0);
  for (auto& card : cards) {
    if (!isWhole()) return member;
    // Initialisers in one declaration run from left to right, which arguments of a call need not
    // do.
    const int hero = num(), breakthroughs = num(), experience = num();
    card = make<KCardInfoModel>(hero, experience);
    card->setCardStrengthLev(breakthroughs);
  }
  member->setCardInfoArray(std::move(cards));
  return member;
}
