/*
 * Speaks with the server about wishes: request 95 lists the offers, 96 tells how the wish stands,
 * 97 chooses or gives up, and 98 prays. Each answer is turned from numbered fields into a
 * structure and handed to whoever asked. The wish itself is not kept here; the only state is
 * isOpen_, which follows the player's level. On the way, present() and prayed() also set the news
 * of the welfare window, so its mark follows every answer about praying.
 */
#include "activities/wishes.h"

#include "data/config.h"
#include "navigation/news.h"
#include "network/manager.h"
#include "support/systems.h"

using Wishes = WPrayDesireConnectServer;
static const systems::Hook clean(systems::Clean::Carnival, Wishes::cleanWPrayDesireConnectServer);
static const systems::Hook load(systems::Load::Carnival, [] { Wishes::shareWPrayDesireConnectServer()->askQuietly(); });

bool Wishes::init() {
  KExpLevelSystem::shareKExpLevelSystem()->registerNotificationList(this);
  // Called by hand, so that a player who has already reached the level is noticed now and not at
  // the next change.
  levelNotification();
  return true;
}

int Wishes::opensAt() {
  return config::num("supplication_switch", {}, 1) ? config::num("Config_of_Supplication", "limit_grade", 5) : -1;
}

void Wishes::askQuietly() {
  // Nobody waits for this answer: present() is run for the news that it sets.
  if (isOpen_) YNetManager::shareYNetManager()->askQuietly(96, {}, {this, &Wishes::present});
}

void Wishes::levelNotification() {
  // The first check is needed because a closed feature gives -1, which any level would reach.
  const bool isOpen = opensAt() >= 0 && KExpLevelSystem::shareKExpLevelSystem()->getLevel() >= opensAt();
  // The exchange stores the new state and gives back the old one, so the question is sent only on
  // opening. With a limit of 5, going from level 4 to 5 asks, and going from 5 to 6 doesn't.
  if (!std::exchange(isOpen_, isOpen) && isOpen) askQuietly();
}

void Wishes::requestPrayDesireInfo(Answer<Present> told) {
  YNetManager::shareYNetManager()->ask(96, {}, this, &Wishes::present, told);
}

Wishes::Present Wishes::present(bool failed, const Fields& answer) {
  enum { Code, MayPray, Prayed, State, Needed, Icon, Days, Type };
  Present now{answer.result(failed, Type)};
  // After Ended only this one field is taken; the fields of the wish are read for code 0 alone and
  // otherwise keep their defaults.
  if (now.code == 0 || now.code == Present::Ended) now.mayPray = answer.num(MayPray) > 0;
  if (now.code == 0) {
    now.prayed = answer.num(Prayed);
    now.exists = answer.num(State) != 0;
    now.wish.prayers = answer.num(Needed);
    now.wish.icon = answer.text(Icon);
    now.wish.days = answer.num(Days);
    now.wish.type = answer.num(Type);
  }
  // A failed request leaves the mark as it was. Any other code sets it, and where mayPray was not
  // read that takes it away.
  if (now.code != Fields::failed) setNews("KWelfareLayer", "wishes", now.mayPray);
  return now;
}

void Wishes::requestPrayDesireList(bool anew, Answer<Offers> told) {
  // The order of the fields in one offer. DropId is not used, but has to stay, as it holds its
  // place in the count: Width is 8, so the offers begin at fields 1, 9, 17 and so on.
  enum { Id, Kind, DropId, Prayers, Icon, Count, Days, Type, Width };
  const int mode = anew ? 1 : 2;
  YNetManager::shareYNetManager()->ask(
      95, {mode}, {this, [told](bool failed, const Fields& answer) {
                     Offers offers{answer.result(failed)};
                     // With any other code the list stays empty and told still gets the code.
                     if (offers.code == 0)
                       for (auto& wish : answer.groups(1, Width))
                         offers.wishes.push_back({wish.num(Id), wish.num(Kind), wish.num(Prayers), wish.text(Icon),
                                                  wish.num(Count), wish.num(Days), wish.num(Type)});
                     told(offers);
                   }});
}

void Wishes::selectPrayDesireObject(int id, Answer<> told) {
  YNetManager::shareYNetManager()->ask(
      97, {id}, {this, [told](bool failed, const Fields& answer) { told(answer.result(failed)); }});
}

void Wishes::doPrayDesire(Answer<Prayer> told) {
  YNetManager::shareYNetManager()->ask(98, {}, this, &Wishes::prayed, told);
}

Wishes::Prayer Wishes::prayed(bool failed, const Fields& answer) {
  enum { Code, GoesOn, Prayed, Days, Rewards };
  enum { Thing, Type, Level, Count, Width };
  Prayer prayer{answer.result(failed, Days)};
  if (prayer.code != 0) return prayer;
  prayer.goesOn = answer.num(GoesOn) != 0;
  prayer.prayed = answer.num(Prayed);
  prayer.days = answer.num(Days);
  for (auto& reward : answer.groups(Rewards, Width)) {
    prayer.rewards.push_back(
        eng::make<YDropNode>(reward.num(Type), reward.num(Thing), reward.num(Level), reward.num(Count)));
    prayer.rewards.back()->getAwardLogic();
  }
  // Reached only when the prayer was accepted. After a refusal the mark stays until present()
  // hears better.
  setNews("KWelfareLayer", "wishes", 0);
  return prayer;
}
