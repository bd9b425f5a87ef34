// The guild's letters in the mailbox: requests to join, news, and wars with their battles and rewards.
#include "data/config.h"
#include "data/texts.h"
#include "engine/draw/sheet.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "mail/message_page.h"
#include "navigation/screens.h"
#include "tasks/tasks.h"
#include "ui/buttons.h"
#include "ui/reward_cell.h"

#include <algorithm>

using namespace eng;

using Letter = NGuildMessageInfoItem;

static auto* guild() { return NGuildManager::shareGuildSystem(); }
// The manager's own list, not a copy: an element is good only until the list changes, so handlers
// that run later copy what they need.
static const auto& letters() { return guild()->getMessages(); }

namespace {

// Types count from 1 and the table from 0, so type 3 takes kinds[2], "B-276". A type outside 1 to
// 7 shows its age alone, and an age of 0 days has a text without a number.
std::string titleOf(const Letter& letter) {
  static constexpr const char* kinds[] = {"B-274", "B-275", "B-276", "B-277", "B-278", "A-229", "A-229"};
  const int kind = letter.messageType;
  const std::string age = letter.time > 0 ? words("B-292", letter.time) : words("B-293");
  return kind >= 1 && kind <= int(std::size(kinds)) ? age + words(kinds[kind - 1]) : age;
}

std::string textOf(const Letter& letter) {
  switch (letter.messageType) {
  case Letter::Application: {
    std::string text = letter.message;
    // Line breaks are taken out of what the applicant wrote before it is set into the sentence.
    std::erase(text, '\n');
    return words("B-265", letter.memberName, text);
  }
  case Letter::Accepted: return words("B-266", letter.guildName, letter.masterName);
  case Letter::Refused: return words("B-267", letter.guildName, letter.masterName);
  case Letter::Left: return words("B-268", letter.guildName, letter.masterName);
  case Letter::NewLeader: return words("B-269", letter.masterName, letter.masterNameNew);
  // In a war report masterNameNew holds a number instead of a name: anything but 0 chooses
  // "A-291", and 0 chooses "A-292".
  case Letter::WarReport: return words(toInt(letter.masterNameNew) ? "A-291" : "A-292");
  case Letter::WarBegins: return words("A-290", letter.masterName, letter.masterNameNew);
  default: return letter.message;
  }
}

class UMailBoxGuildCell : public MessageRow {
public:
  UMailBoxGuildCell(const Letter& letter, State state) : MessageRow(titleOf(letter), textOf(letter), state) {
    // Outside Browsing the row has no buttons, so a letter can be neither answered nor played from
    // it.
    if (state != Browsing) return;
    if (letter.messageType == Letter::Application) {
      // Makes one handler for each answer. The id is copied, since the letter may have left the
      // list before the tap.
      const auto decide = [id = letter.messageId](bool accept) { return [=] { guild()->request385(accept, id); }; };
      addUpperButton("btn_agree_normal.png")->setTarget(decide(true));
      addButton("btn_jujue.png", lower)->setTarget(decide(false));
    } else if (letter.messageType == Letter::WarReport) {
      // The inner lambda copies the whole letter and its fights, because both references end with
      // the constructor's call. A report without fights keeps its button, but it does not react.
      const auto show = [&](LMenu* button, const std::vector<std::string>& fights) {
        button->setTarget([=] { guild()->playFights(letter, fights); });
        button->setTouchEnabled(!fights.empty());
      };
      show(addUpperButton("guild_message_myself.png"), letter.ownFights);
      show(addButton("guild_message_all.png", lower), letter.allFights);
    }
  }
};

// The reward comes from the letter, and name and goal from the task that request425 also uses for
// its title. Without the task both texts are empty.
Ref<LTableViewCell> rewardRow(const Letter& letter) {
  const auto* task = YTaskSystem::shareYTaskSystem()->getTaskInfoByTaskId(config::num("Guild_War_Win_Taskid"));
  return make<KRewardCell>(KRewardCellInfo{.background = "gift_list_bg.png",
                                           .name = task ? task->getTaskName() : "",
                                           .text = task ? task->getTaskGoal() : "",
                                           .rewards = {make<YDropNode>(letter.resType, 0, 0, letter.resCount)},
                                           .state = "btn_may_recieve.png"});
}

class UMailBoxGuildLayer : public MessagePage {
public:
  UMailBoxGuildLayer() : MessagePage("B-961") {
    setLayerState(false);
    // Listening begins before the letters are asked for, so the answer finds the page ready.
    // Letters dropped later come through the same notice.
    notices::on(this, "guild letters", [this] { refresh(); });
    guild()->request384(true);
  }

private:
  // In the order of the manager's list, which is also the order by which rowOf and tapped take
  // their index.
  std::vector<std::string> ids() const override {
    std::vector<std::string> ids;
    for (auto& letter : letters()) ids.push_back(letter.messageId);
    return ids;
  }

  Ref<LTableViewCell> rowOf(int index, MessageRow::State state) override {
    const auto& letter = letters()[size_t(index)];
    if (letter.messageType == Letter::WarReward) return rewardRow(letter);
    return make<UMailBoxGuildCell>(letter, state);
  }

  // A tap takes a reward, but not one on its icon.
  void tapped(LTableViewCell* row, int index) override {
    // Other rows are no KRewardCell, so the cast gives null and a tap on them does nothing here.
    if (auto* reward = as<KRewardCell>(row); reward && !reward->getIsIconClick())
      guild()->request425(letters()[size_t(index)].messageId);
  }

  // A single reward letter in the list is enough to give the text; with none the result is null.
  const char* keepsAll() const override {
    return std::ranges::count(letters(), int(Letter::WarReward), &Letter::messageType) ? "X-021" : nullptr;
  }
  void remove(const std::vector<std::string>& ids) override {
    // The marks go only when the server has agreed. After a refusal they stay, so the player can
    // try again with the same choice.
    guild()->request400(ids, {this, [this](int code) {
                                if (code == 0) chosen_.clear();
                              }});
  }

  const Sheet sheet_{"award_detail.plist"};
};

const screens::Row row("UMailBoxGuildLayer", [] { return make<UMailBoxGuildLayer>(); });

} // namespace
