/*
 * Asks the server about invitation tasks and turns its answers into structs for the page. Request
 * 237 joins the player's progress with the table invite_code_task by id, 238 collects the rewards
 * of a task, and 239 hands in a friend's code. A failure also reaches the caller through told,
 * which has to look at the code first.
 */
#include "activities/invitations.h"

#include "network/manager.h"
#include "support/text.h"

#include <algorithm>

std::vector<WTaskServerInfo::Gift> WTaskServerInfo::gifts() const {
  const auto icons = KCommonFunction::getDictionaryByString(info->getRewardIcons()),
             captions = KCommonFunction::getDictionaryByString(info->getRewardCaptions());
  std::vector<Gift> gifts;
  for (auto& key : icons->keys()) {
    // "3/120" gives type 3 and thing 120. An entry without a slash is left out together with its
    // caption.
    const auto icon = KCommonFunction::getArrformStringBySymbol(icons->get(key).text(), "/");
    if (icon.size() < 2) continue;
    std::string caption(captions->get(key).text());
    // The last X parts name and count, so a name may contain one: "BOXX5" gives 5 and the caption
    // "BOX x5". Without an X the number is 1, and a count below 1 is raised to 1.
    const auto count = caption.rfind('X');
    const int number = count == caption.npos ? 1 : std::max(1, eng::toInt(caption.substr(count + 1)));
    if (count != caption.npos) caption.replace(count, 1, " x");
    // Comes after number is taken, so it changes only the text shown. A progress of 0 keeps the
    // caption.
    if (kind == EachGuest && progress) caption = std::to_string(progress);
    gifts.push_back({eng::make<YDropNode>(eng::toInt(icon[0]), eng::toInt(icon[1]), 1, number), caption});
  }
  return gifts;
}

void WInvitationConnectServer::requestInvitationTaskList(Answer<Tasks> told) {
  enum { Id, Kind, Claimable, Progress, State, Width };
  YNetManager::shareYNetManager()->ask(237, {}, [told](bool failed, const Fields& answer) {
    Tasks list{answer.result(failed)};
    const auto table = eng::make<Table<WInvitationTaskInfo>>("invite_code_task");
    if (list.code == 0)
      for (auto& task : answer.groups(1, Width)) {
        std::erase_if(list.tasks, [&](auto& other) { return other.id == task.num(Id); }); // the last one counts
        // Ids that the table lacks are skipped, which keeps info from being none.
        if (auto* info = table->find(task.num(Id)))
          list.tasks.push_back(
              {task.num(Id), task.num(Kind), task.num(Claimable), task.num(Progress), task.num(State), eng::Ref(info)});
      }
    told(list);
  });
}

void WInvitationConnectServer::receiveInvitationAwards(int task, Answer<Claimed> told) {
  YNetManager::shareYNetManager()->ask(238, {task}, [told](bool failed, const Fields& answer) {
    Claimed claimed{answer.result(failed, 1)};
    if (claimed.code == 0) claimed.rewards = YDropNode::read(answer, 2);
    for (auto& reward : claimed.rewards) reward->getAwardLogic();
    told(claimed);
  });
}

void WInvitationConnectServer::sendFriendInvitationCode(const std::string& code, Answer<> told) {
  YNetManager::shareYNetManager()->ask(239, {code},
                                       [told](bool failed, const Fields& answer) { told(answer.result(failed)); });
}
