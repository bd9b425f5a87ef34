// What the members of a guild do for it and for each other, and what only its leader can do.
#include "data/texts.h"
#include "guild/guild.h"
#include "navigation/screens.h"
#include "network/manager.h"
#include "player/prepaid.h"
#include "player/rewards.h"
#include "player/user.h"
#include "player/vigor.h"
#include "ui/alerts.h"

#include <algorithm>

using namespace eng;

// The pointer leads into the vector and is good only until that changes; null means that nobody
// has this uid.
static NGuildMemberInfoItem* find(std::vector<NGuildMemberInfoItem>& members, const std::string& uid) {
  const auto found = std::ranges::find(members, uid, &NGuildMemberInfoItem::uid);
  return found == members.end() ? nullptr : &*found;
}

// Positions in the answer to 388: two single numbers at 7 and 8, and from 9 on the groups of
// members.
enum { Room = 7, Cheers, Members };

void NGuildManager::request388(bool wait) {
  // A refusal is shown only to a player who waits; after a quiet request it is dropped and the old
  // record stays.
  const YNetManager::Handler told{this, [=, this](bool failed, const Fields& answer) {
                                    const int code = answer.result(failed, Cheers);
                                    if (code == 0) readMembers(answer);
                                    else if (wait) tellRefusal(code, {"B-221", "B-229", "B-223"});
                                  }};
  auto* net = YNetManager::shareYNetManager();
  wait ? net->ask(388, {}, told) : net->askQuietly(388, {}, told);
}

void NGuildManager::readMembers(const Fields& answer) {
  // The order of a member's fields in the answer. Width comes last and so equals their number, 10;
  // a new field has to go before it.
  enum { User, Name, Identity, Fights, Contribution, Attack, Cheered, Hero, Breakthroughs, Level, Width };
  // The record is replaced as a whole, so the fields set below must come after it.
  own_ = headOf(answer);
  own_.guild.guildTotalCount = answer.num(Room);
  own_.cheerCount = answer.num(Cheers);
  for (auto& fields : answer.groups(Members, Width))
    own_.members.push_back({.uid = fields.text(User),
                            .userName = fields.text(Name),
                            .identity = fields.num(Identity) ? Leader : Member,
                            .contribution = fields.num(Contribution),
                            .attack = fields.num(Attack),
                            .cheered = fields.flag(Cheered),
                            .fights = fields.flag(Fights),
                            .heroId = fields.num(Hero),
                            .breakthroughtLevel = fields.num(Breakthroughs),
                            .userLevel = fields.num(Level)});
  // The player's own role is taken from his entry in the list. If he is not in it, MemberType_
  // keeps its value.
  if (auto* player = find(own_.members, KUserInformationModel::shareKUserInformationModel()->getMyUserId()))
    MemberType_ = player->identity;
  changed();
}

void NGuildManager::request389() {
  change({389, {}, {"B-221", "B-229", "B-251", "B-223"}}, [this](const Fields&) {
    alert("B-250");
    openScreen(screen("NGuildSearch")); // also from elsewhere, where he was asked whether he wants to stay
    forgetGuild();
  });
}

// The null among the texts keeps the place of a code that has none, so that the one behind it
// stays in position.
void NGuildManager::request392(const std::string& uid, Answer<> told) {
  change(
      {392, {uid}, {"B-221", "B-221", "B-223", "B-234", "B-227", "B-225", nullptr, "A-157"}, 1},
      [=, this](const Fields& answer) {
        alert("B-233");
        // The record is brought up to date here without loading the members again. The count of
        // cheers stops at 0, and vigor is set to the value from the answer, not raised by it.
        if (auto* member = find(own_.members, uid)) member->cheered = true;
        own_.cheerCount = std::max(0, own_.cheerCount - 1);
        KVigorSystem::shareKVigorSystem()->setVigor(answer.num(1));
      },
      told);
}

void NGuildManager::request396(const std::vector<std::string>& goods, int cost, Answer<> told) {
  // The cost goes first and the ids follow, as many as there are.
  Fields request{cost};
  for (auto& id : goods) request.add(id);
  change(
      {396, request, {"B-221", "B-229", "B-223", "B-236", "B-237", "B-240"}, 1},
      [this](const Fields& answer) {
        alert("B-159");
        // Field 1 is the amount spent and is subtracted, whereas request398 gets the new total.
        // The rewards begin at field 2.
        GuildContribution_ = std::max(0, GuildContribution_ - answer.num(1));
        for (auto& reward : YDropNode::read(answer, 2)) reward->getAwardLogic();
      },
      told);
}

void NGuildManager::request398(Donation kind, int amount, const std::vector<std::string>& ids, Answer<> told) {
  enum { Code, Experience, Level, Contribution, Allowance, Currency, Cost };
  constexpr int soon = 5000;
  Fields request{int(kind), amount};
  for (auto& id : ids) request.add(id);
  change(
      {398, request, {"B-221", "B-229", "B-223", "B-238", "B-239", "B-240"}, Cost, soon},
      [this](const Fields& answer) {
        // The gain is the new total less the old one, so it must be worked out before
        // GuildContribution_ is overwritten: from 120 to 150 the text says 30.
        alert(words("B-205", answer.num(Contribution) - GuildContribution_));
        // Currency and cost are taken from the answer, not from the amount that was sent.
        payWith(answer.num(Currency), answer.num64(Cost));
        GuildContribution_ = answer.num(Contribution);
        CanContribution_ = answer.num(Allowance);
        GuildExp_ = answer.num(Experience);
        GuildLevel_ = answer.num(Level);
        // Needs the level set just above. A negative id becomes 0.
        GuildSkillId_ = std::max(0, getGuildLvSkillID(GuildLevel_));
      },
      told);
}

// The leader.

void NGuildManager::request390(const std::vector<std::string>& uids, Answer<> told) {
  change(
      {390, Fields(uids), {"B-221", "B-229", "B-225", "B-223"}},
      [=, this](const Fields&) {
        alert("B-230");
        for (auto& uid : uids) {
          // Looked up afresh for every uid, because each erase moves the members behind it. One
          // who is no longer in the list is passed over.
          const auto* member = find(own_.members, uid);
          if (!member) continue;
          // Must come before the erase, after which the pointer no longer leads to this member.
          if (member->fights) FightCount_ = std::max(0, FightCount_ - 1);
          // The distance from the start of the data is the index: for the third member it is 2.
          own_.members.erase(own_.members.begin() + (member - own_.members.data()));
          own_.guild.guildCurCount = int(own_.members.size());
        }
        request386(); // others may fight in their place
      },
      told);
}

void NGuildManager::request391(bool disband, Answer<> told) {
  change(
      {391, {int(disband)}, {"B-221", "B-229", "B-225", "B-232", "B-223"}, 1},
      [this](const Fields& answer) {
        // The answer alone decides which text is shown: a time other than 0 gives "B-204", and 0
        // gives "B-231".
        dismissTime_ = answer.num64(1);
        alert(dismissTime_ ? "B-204" : "B-231");
      },
      told);
}

void NGuildManager::request393(const std::string& description, Answer<> told) {
  change(
      {393, {description}, {"B-221", "B-229", "B-223", "B-225"}, 1},
      [this](const Fields& answer) { own_.guild.guildDes = answer.text(1); }, told);
}

void NGuildManager::request399(int signet, Answer<> told) {
  change(
      {399, {signet}, {"B-221", "B-229", "B-223", "B-242", "B-243", "B-240", "B-225"}, 3},
      [this](const Fields& answer) {
        // Fields 2 and 3 are the currency and the price, and field 1 is the signet now in force.
        payWith(answer.num(2), answer.num64(3));
        SignetSkillId_ = answer.num(1);
        alert("B-241");
      },
      told);
}

void NGuildManager::request421(const std::string& uid, Answer<> told) {
  change(
      {421, {uid}, {"B-221", "B-229", "B-225", "B-223", "B-246"}},
      [=, this](const Fields&) {
        alert("B-245");
        // The player gives up the lead here at once, so pages that ask for his role change without
        // a new list of members.
        MemberType_ = Member;
        // Everyone is set, not only the two concerned, so no second leader can remain.
        for (auto& member : own_.members) member.identity = member.uid == uid ? Leader : Member;
        request386(); // the new leader may keep a guild that was going to end
      },
      told);
}

void NGuildManager::request423(int guildId, Answer<> told) {
  change(
      {423, {guildId}, {"B-221", "B-229", "B-223", "A-279", "B-225", "B-280", "B-280", "B-280"}, 1},
      [this](const Fields& answer) {
        alert("A-274");
        // Once this is set, the main page marks that guild as the target and no longer offers the
        // search for others.
        FightGuildId_ = answer.num(1);
        request386(); // from now on members join
      },
      told);
}

void NGuildManager::request424(Answer<> told) {
  change(
      {424, {}, {"B-221", "B-229", "B-223", "B-225", nullptr, "B-129"}, 1},
      [this](const Fields& answer) {
        // Field 1 is the price, and the minus sign takes it off the balance. The new neighbours
        // follow from field 2.
        KPrepaidSystem::shareKPrepaidSystem()->rectifyPrepaid(-answer.num(1));
        readNeighbours(answer, 2);
      },
      told);
}
