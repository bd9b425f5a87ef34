// How people come to a guild, and what members are written.
#include "shell/server/features/friends.h"
#include "shell/server/features/guild.h"
#include "shell/server/tables.h"

#include <algorithm>

namespace server {

// Letters.

enum Field {
  // A mailbox is one flat list of strings, in which each letter takes LetterWidth places in a row.
  // The order here must be that of the fields in sendGuildLetter; letters already stored keep the
  // order in which they were written.
  Number,
  Kind,
  Guild,
  Name,
  Leader,
  NewLeader,
  Contribution,
  ResType,
  ResCount,
  Fights,
  Text,
  // In seconds; list turns it into whole days.
  Sent,
  Read,
  // The id of the member whose name stands in Name. It stays on the server: decide needs it to
  // know who has applied, and list leaves it out.
  Member,
  // Not a field but their count, so it has to stay last.
  LetterWidth
};

// Where a letter begins; the end when there is none.
static std::size_t find(const Fields& letters, const std::string& number) {
  // Goes from letter to letter and so compares numbers only, never a text that happens to look
  // like one. Callers test for the end of the list with ==, which holds as long as its size is a
  // multiple of LetterWidth.
  std::size_t i = 0;
  while (i < letters.size() && letters[i] != number) i += LetterWidth;
  return i;
}
// The number may be a string within the mailbox itself, as sendGuildLetter passes it. It is read
// before the erasing and must not be used after.
static void forget(Player& player, const std::string& number) {
  Fields& letters = player.change("guild-letters");
  if (const std::size_t at = find(letters, number); at < letters.size())
    letters.erase(letters.begin() + long(at), letters.begin() + long(at + LetterWidth));
}

void sendGuildLetter(Call& call, const std::string& to, const GuildLetter& letter) {
  // Sixty letters are 840 strings. With a 61st there are 854, and the loop below starts at 840,
  // the oldest, and moves towards the front until one could go. It stops before 0, so the new
  // letter stays; if all others bring rewards, the box grows beyond sixty.
  constexpr std::size_t most = 60;
  const Person receiver = call.world->person(to);
  // Callers may write to anyone: inhabitants and unknown ids get nothing and use up no number.
  if (receiver.id.empty() || receiver.isInhabitant) return;
  Record& world = call.world->shared("world");
  // One counter for the whole world, so a number is not given twice, whoever the receiver is.
  world.add("letters", 1);
  const Fields fields = {world.text("letters"),
                         text(letter.kind),
                         letter.guild,
                         letter.member.empty() ? "" : call.world->person(letter.member).name,
                         letter.leader,
                         letter.newLeader,
                         text(letter.contribution),
                         text(letter.reward.kind),
                         text(letter.reward.count),
                         letter.fights,
                         letter.text,
                         text(now()),
                         "0",
                         letter.member};
  Player& player = call.world->player(to);
  Fields& letters = player.change("guild-letters");
  // Who asks again does so in place of his first letter.
  for (std::size_t i = 0; letter.kind == GuildLetter::Application && i < letters.size(); i += LetterWidth)
    if (letters[i + Kind] == fields[Kind] && letters[i + Member] == letter.member) {
      forget(player, letters[i]);
      break;
    }
  letters.insert(letters.begin(), fields.begin(), fields.end());
  // The oldest one makes room, but no reward does.
  for (std::size_t at = letters.size() - LetterWidth; at > 0 && letters.size() > most * LetterWidth; at -= LetterWidth)
    if (letters[at + Kind] != text(GuildLetter::WarReward)) forget(player, letters[at]);
  // Last, so that the letter is in the box when the game asks for it.
  tellGuildNews(call, to);
}

void tellGuildNews(Call& call, const std::string& to) {
  constexpr auto guildMail = "8"; // one of the notices of push 9
  call.tell(to, 9, {guildMail});
}

// Joining.

// Leaders who live here answer in their time.
static void hearAnswers(Call& call, Player& player) {
  const std::string own = player.text("user-id");
  Fields& asked = player.change("guild-requests");
  // Requests lie in pairs, the guild and the time of its answer. After an erased pair the next one
  // has moved to i, so only those not yet due advance it.
  for (std::size_t i = 0; i + 1 < asked.size();) {
    if (std::stoll(asked[i + 1]) > now()) {
      i += 2;
      continue;
    }
    Record* guild = call.world->guild(asked[i]);
    asked.erase(asked.begin() + long(i), asked.begin() + long(i) + 2);
    // Whoever has found a guild meanwhile gets no letter. Of several answers due together, the
    // first that accepts wins and the others lapse.
    if (!guild || call.world->guildOf(own)) continue;
    const Person leader = call.world->person(guild->text("leader"));
    // The lead may have passed to a player since the request was made; then room alone decides.
    const bool takes = hasRoom(*guild) && (!leader.isInhabitant || call.world->agrees(leader, "member", own));
    if (takes) join(*call.world, *guild, own);
    sendGuildLetter(call, own,
                    {.kind = takes ? GuildLetter::Accepted : GuildLetter::Refused,
                     .guild = guild->text("name"),
                     .leader = leader.name});
  }
}

static Fields apply(Call& call) {
  enum Refusal { NoGuild = 1, InGuild, Failed };
  Player& player = *call.player;
  const std::string own = player.text("user-id");
  if (ownGuild(call)) return {text(InGuild)};
  const Record* guild = call.world->guild(call.field(0));
  if (!guild) return {text(NoGuild)};
  if (!hasRoom(*guild) || player.number("level") < configNumber("Config_of_Guild_Open", "limit_grade"))
    return {text(Failed)};
  const Person leader = call.world->person(guild->text("leader"));
  // A player who leads gets a letter and settles it with decide. For an inhabitant the request is
  // kept with the asker until hearAnswers finds it due.
  if (!leader.isInhabitant) {
    sendGuildLetter(
        call, leader.id,
        {.kind = GuildLetter::Application, .guild = guild->text("name"), .member = own, .text = call.field(1)});
    return {"0"};
  }
  if (has(player, "guild-requests", guild->text("id"))) return {"0"};
  const long long answers = call.world->answersAt(leader, now());
  for (auto& field : {guild->text("id"), text(answers)}) player.change("guild-requests").push_back(field);
  // Keeps the id and not the player, who is looked up again when the time has come.
  call.world->later(answers, [own](Call& later) { hearAnswers(later, later.world->player(own)); });
  return {"0"};
}

void askToJoin(Call& call, Record& guild) {
  if (guild.text("asked") == day()) return;
  // Has to be read before the day is set: a guild that has never been asked gets up to four
  // applications, later days bring two.
  const std::size_t most = guild.text("asked").empty() ? 4 : 2;
  guild.set("asked", day());
  const Person leader = call.world->person(guild.text("leader"));
  auto people = call.world->people();
  std::erase_if(people, [&](auto& person) {
    return !person.isInhabitant || !person.guild.empty() ||
           !call.world->agrees(person, "guild " + guild.text("id"), leader.id);
  });
  // Those nearest to the leader's level come first: for a leader of 30, a person of 31 goes before
  // one of 28.
  std::ranges::stable_sort(people, {}, [&](auto& person) { return std::abs(person.level - leader.level); });
  for (std::size_t i = 0; i < std::min(most, people.size()); i++)
    sendGuildLetter(call, leader.id,
                    {.kind = GuildLetter::Application,
                     .guild = guild.text("name"),
                     .member = people[i].id,
                     .text = call.world->says(people[i], "applying", now() + (long long)(i), leader.name)});
}

// The answer tells which letter is settled, whatever has become of it. Its writer may have joined another guild, or the
// leader may lead no more.
static Fields decide(Call& call) {
  enum Refusal { GuildGone = 1, NotAllowed, Full, NobodyThere, HasGuild, Failed };
  const std::string letter = call.field(1);
  // A copy, because the letter is forgotten before its writer is read from it.
  const Fields letters = call.player->list("guild-letters");
  const std::size_t at = find(letters, letter);
  if (at == letters.size() || letters[at + Kind] != text(GuildLetter::Application)) return {text(Failed), letter};
  // From here on the letter is used up, even if the answer is a refusal such as Full.
  forget(*call.player, letter);
  const std::string id = letters[at + Member];
  Record* guild = ownGuild(call);
  if (!guild) return {text(GuildGone), letter};
  if (!leads(call, *guild)) return {text(NotAllowed), letter};
  const bool takes = call.field(0) == "1";
  if (call.world->person(id).id.empty()) return {text(NobodyThere), letter};
  // This and the next check matter only for taking somebody in; turning him down works also when
  // the guild is full.
  if (takes && call.world->guildOf(id)) return {text(HasGuild), letter};
  if (takes && !hasRoom(*guild)) return {text(Full), letter};
  if (takes) join(*call.world, *guild, id);
  sendGuildLetter(call, id,
                  {.kind = takes ? GuildLetter::Accepted : GuildLetter::Refused,
                   .guild = guild->text("name"),
                   .leader = call.player->text("nickname")});
  return {"0", letter};
}

// The mailbox.

// The request is 1 when the player reads them.
static Fields list(Call& call) {
  Player& player = *call.player;
  hearAnswers(call, player);
  // Before the letters are read, so that new applications are in this very answer.
  if (Record* guild = ownGuild(call); guild && leads(call, *guild)) askToJoin(call, *guild);
  Fields answer = {"0"};
  Fields& letters = player.change("guild-letters");
  for (std::size_t i = 0; i < letters.size(); i += LetterWidth) {
    if (call.field(0) == "1") letters[i + Read] = "1";
    const auto field = [&](Field which) -> const std::string& { return letters[i + which]; };
    constexpr long long day = 86400;
    // Kind goes before Number here, unlike in the box. A letter sent 90000 seconds ago is told as
    // 1 day old.
    for (auto& told : {field(Kind), field(Number), field(Guild), field(Name), field(Leader), field(NewLeader),
                       field(Contribution), field(ResType), field(ResCount), field(Fights), field(Text),
                       text(std::max(0LL, now() - std::stoll(field(Sent))) / day), field(Read)})
      answer.push_back(told);
  }
  return answer;
}

// Those with a reward stay until it is taken.
static Fields forgetThem(Call& call) {
  // Places are looked up in this copy, while forget searches the real box by number, so they hold
  // although letters vanish in between. Unknown or repeated numbers do nothing.
  const Fields letters = call.player->list("guild-letters");
  for (auto& letter : call.request)
    if (const std::size_t at = find(letters, letter);
        at < letters.size() && letters[at + Kind] != text(GuildLetter::WarReward))
      forget(*call.player, letter);
  return {"0"};
}

static Fields takeReward(Call& call) {
  enum Refusal { NotThere = 4 };
  const Fields letters = call.player->list("guild-letters");
  const std::size_t at = find(letters, call.field(0));
  if (at == letters.size() || letters[at + Kind] != text(GuildLetter::WarReward)) return {text(NotThere)};
  // Goes before the giving, so a second request for the same letter finds NotThere.
  forget(*call.player, call.field(0));
  // A letter keeps only kind and count, so it cannot bring a reward that needs to name a
  // particular thing.
  give(call, {{Reward::Kind(std::stoi(letters[at + ResType])), "0", std::stoi(letters[at + ResCount])}});
  return {"0", letters[at + ResType], letters[at + ResCount]};
}

extern const Commands guildLetterCommands = {
    {383, apply}, {384, list}, {385, decide}, {400, forgetThem}, {425, takeReward}};

} // namespace server
