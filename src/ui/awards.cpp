/*
 * Shows rewards in boxes and exchanges them with the server. A list that is already there becomes
 * one box for each reward, and its id, if it has one, goes out with request 85; initWithProtocol()
 * sends 86 instead and shows what comes back together in one box. With both requests it is the
 * answer that calls getAwardLogic() on the rewards, not the box. The boxes are drawn by fill(),
 * which show() is given as a function.
 */
#include "ui/awards.h"

#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "network/manager.h"
#include "player/skill_requests.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/reward_icon.h"
#include "ui/rich_text.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {

Weak<LAwardAlertView> view;

// Hears the answers, whether the player still looks at his awards or not.
class AwardRequests : public Object {
public:
  void send(int id, const Fields& fields) {
    auto* net = YNetManager::shareYNetManager();
    // The callbacks are set before the request goes out, so that the answer finds them.
    net->setCallBackTargetAndProtocolList(
        this, {{85, &AwardRequests::protocolCallback85}, {86, &AwardRequests::protocolCallback86}});
    net->sendDataToGameConnectServer(id, fields);
  }

private:
  void protocolCallback85(bool failed, const Fields& answer) {
    if (failed) return;
    for (auto& reward : YDropNode::read(answer, 1)) reward->getAwardLogic();
  }

  void protocolCallback86(bool failed, const Fields& answer) {
    // A refusal ends the awards here, as an empty answer does below, so that whoever waits for
    // "awards over" still hears it.
    if (answer.result(failed) != 0) return LAwardAlertView::cleanAll();
    if (answer.num(1) == 1) KSkillConnectionServer::shareKSkillConnectionServer()->protocol_248_skillLinkList();
    const auto rewards = YDropNode::read(answer, 2);
    if (rewards.empty()) return LAwardAlertView::cleanAll();
    for (auto& reward : rewards) reward->getAwardLogic();
    LAwardAlertView::shareAwardAlertView()->addAlerts(rewards, words("A-403"));
  }
};

} // namespace

LAwardAlertView* LAwardAlertView::shareAwardAlertView() { return popUps(view); }

void LAwardAlertView::cleanAll() {
  if (view) view->remove();
  view = nullptr;
  // Posted even when no view was open.
  notices::post("awards over");
}

void LAwardAlertView::initWithAlertList(const Fields& list, bool withId) {
  // With an id, field 0 holds it and the rewards are read from 1 on; without one they start at 0.
  // The bool serves as that number.
  const auto rewards = YDropNode::read(list, withId);
  if (rewards.empty()) return cleanAll();
  for (auto& reward : rewards) addAlert(reward);
  if (withId) Single<AwardRequests>::share()->send(85, {list.text(0)});
}

void LAwardAlertView::initWithProtocol(int award) { Single<AwardRequests>::share()->send(86, {award}); }

// One line, as wide as the box has room.
static Ref<Node> titleLine(std::string title, bool gained) {
  auto line = make<Node>();
  line->cascade(true, true);
  float width = 0;
  if (gained) {
    // "A;B" is split into the prefix A and the name B. Without a semicolon end is npos, end + 1
    // wraps round to 0, and the whole title is the name.
    const size_t end = title.find(';');
    const std::string prefix = end == std::string::npos ? "" : title.substr(0, end);
    auto* got = put(line.get(), text(prefix + words("A-058"), D(10)), {.anchor = {0, .5f}});
    auto* name = put(line.get(), text(FuctionSet::getStr(title.substr(end + 1)), D(10)),
                     {.at = {got->size().w, 0}, .anchor = {0, .5f}, .color = Color{110, 100, 220}});
    width = got->size().w + name->size().w;
  } else {
    width = FuctionSet::showRetSize(words("A-207", FuctionSet::getStr(title)), {}, line.get(), 10, 0, white).w;
  }
  line->setSize({width, 0});
  line->setAnchor({.5f, 0});
  // A line twice as wide as D(230) is halved; one that fits keeps its size.
  line->setScale(std::min(1.f, D(230) / width));
  return line;
}

// What the title does not name is named beside its count; of several things each has a column.
static void fill(Node* box, const std::vector<Ref<YDropNode>>& rewards, const std::string& title, bool gained) {
  const auto [w, h] = box->size();
  const float down = title.empty() ? 0 : D(10); // makes room for the title
  if (down) put(box, titleLine(title, gained), {.at = {w / 2, h - D(72)}});
  if (rewards.size() > 1) {
    // Three columns keep the full 62; five share 230 and get 46 each, the first one standing two
    // columns left of the middle.
    const float column = std::min(D(62), D(230) / float(rewards.size()));
    float x = w / 2 - column * float(rewards.size() - 1) / 2;
    for (auto& reward : rewards) {
      const auto icon = put(box, TDropIcon::createWithInfo(reward), {.at = {x, h / 2 - D(26)}, .scale = .85f});
      const Size room{column - D(4), D(20)};
      const std::string named = fmt("%s x%d", icon ? icon->getIconName() : "", reward->getDropThingCount());
      put(box, fitted(named, D(9), room, {.box = {room.w, 0}}), {.at = {x, D(24)}});
      x += column;
    }
    return;
  }
  const Vec beside{w / 2 + D(10), h / 2 - D(25) - down};
  const auto icon = put(box, TDropIcon::createWithInfo(rewards[0]), {.at = beside - DP(50, -2)});
  // A gained title names the reward already, so the name is left out and the count moves up into
  // its place beside the icon.
  const bool names = icon && !(gained && down);
  if (names) put(box, fitted(icon->getIconName(), D(11), DS(95, 15)), {.at = beside + DP(0, 12), .anchor = {0, .5f}});
  const Size cell{std::floor(D(11)), std::floor(D(15))};
  put(box, digits(":" + std::to_string(rewards[0]->getDropThingCount()), "other/number_1.png", cell),
      {.at = beside - DP(0, names ? 9 : 0), .anchor = {0, .5f}});
}

void LAwardAlertView::addAlert(Ref<YDropNode> reward, std::string title) { addAlerts({reward}, title); }
void LAwardAlertView::addAlerts(std::vector<Ref<YDropNode>> rewards, std::string title) {
  // The lambda holds copies, so it stays valid after the caller has returned. fill() reads
  // rewards[0], so an empty list must not get that far.
  if (!rewards.empty()) show([=](Node* box) { fill(box, rewards, title, false); });
}
void LAwardAlertView::gainAlert(Ref<YDropNode> reward, std::string title) {
  show([=](Node* box) { fill(box, {reward}, title, true); });
}
