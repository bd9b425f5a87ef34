// Another guild with its members. The leader of the player's own one can choose it as the one to fight.
#include "data/skills.h"
#include "data/texts.h"
#include "engine/io/notices.h"
#include "engine/text/digits.h"
#include "guild/guild.h"
#include "guild/member_row.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/systems.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/level_plate.h"
#include "ui/moving_label.h"
#include "ui/table_view.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }

namespace {

// The frame is built empty and ask fetches the guild; show then fills the head and the list from
// the answer, and does so again after a later ask. Rows are made from members_, the screen's own
// copy. The fight button is made for a leader alone and fight_ stays null otherwise, so showChoice
// may run only where the button exists.
class NGuildOther : public FramedScreen {
public:
  explicit NGuildOther(int guildId) : FramedScreen("guild_main_title_text.png"), guildId_(guildId) {
    list_ = addList(62, 172);
    list_->setRows([this] { return int(members_.size()); }, [this](int index) { return row(members_[size_t(index)]); });
    list_->setSelectedCount(0);
    const Color gold{255, 215, 80};
    // Leaves room for the button. The lines start at 24, and the button, 70 wide around 262,
    // begins at 227: a width of 200 ends at 224, clear of it, while 270 would run on to 294.
    const bool leads = guild()->getMemberType() == Leader;
    put(this, fitted(words("A-272"), D(9), DS(leads ? 200 : 270, 12)),
        {.at = DP(24, 44), .anchor = {0, .5f}, .color = gold});
    put(this, fitted(words("B-784"), D(9), DS(leads ? 200 : 270, 12)),
        {.at = DP(24, 30), .anchor = {0, .5f}, .color = gold});
    if (leads) {
      fight_ = put(this, captioned("guild_other_fight_text.png", DS(70, 40), {this, &NGuildOther::setFightTarget}),
                   {.at = DP(262, 37)});
      showChoice();
      notices::on(this, "guild", &NGuildOther::showChoice);
    }
    // Has to exist before ask, since show writes into it.
    head_ = put(this, make<Node>(), {.at = {0, size().h - D(77)}}); // the middle of the lines beside the signet
    ask();
  }

private:
  void ask() { guild()->request394(guildId_, {this, &NGuildOther::show}); }
  // An id of 0 means that no guild has been chosen yet. After a choice, the next "guild" notice
  // bars the button.
  void showChoice() { fight_->setTouchEnabled(guild()->getFightGuildId() == 0); }

  void show(const NGuildOtherInfoModel& other) {
    const NGuildInfoItem& about = other.guild;
    // Has to be read before members_ is overwritten: the first answer shows the list from its top,
    // a later one leaves it where it was scrolled.
    const bool fromTop = members_.empty();
    // The copy comes before readData, as the list counts and indexes members_.
    members_ = other.members;
    list_->readData(fromTop);

    auto* head = head_;
    head->clear();
    put(head, picture(fmt("skill_icon/skill_%d.png", about.guildSignet)), {.at = DP(52, 16)});
    put(head, fittedName(about.guildName, D(14), D(98)),
        {.at = DP(90, 28), .anchor = {0, .5f}, .color = Color{255, 215, 80}});
    // Without an icon the caption is left out too.
    if (auto resource = NGuildManager::getResIcon(about.guildRes)) {
      put(head, fitted(words("A-271"), D(12), DS(60, 16)),
          {.at = DP(252, 28), .anchor = {1, .5f}, .color = Color{255, 228, 185}});
      put(head, resource, {.at = DP(268, 28)});
    }
    put(head, levelPlate(about.guildLevel, "guild_other_count_back.png"), {.at = DP(107, 6)});
    // What a level brings is told by a skill: the level gives its serial, and the skill's
    // description is shown beside the plate.
    const auto* skill = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(
        NGuildManager::getGuildLvSkillID(about.guildLevel));
    put(head, fitted(skill->getSkillDescription(), D(12), DS(168, 26), {.box = DS(168, 0), .align = Align::Left}),
        {.at = DP(130, 6), .anchor = {0, .5f}, .color = Color{124, 232, 9}});
  }

  static Ref<LTableViewCell> row(const NGuildMemberInfoItem& member) {
    auto row = memberRow(member, {"guild_my_attack_text.png", fmt("%d", member.attack), 60});
    if (member.fights) markFighter(*row);
    return row;
  }

  void setFightTarget() { guild()->request423(guildId_); }

  const int guildId_;
  std::vector<NGuildMemberInfoItem> members_;
  LTableView* list_;
  LMenu* fight_ = nullptr;
  Node* head_;
  // Sends the same question again when the screens are to be loaded anew. Declared last, it is
  // destroyed first, while members_ still stands.
  systems::Hook<systems::Load> again_{systems::Load::Screens, [this] { ask(); }};
};

const screens::Row row("NGuildOther", [](const Value& guild) { return make<NGuildOther>(guild.number()); });

} // namespace
