// The player's guild with all its members, whom he cheers. Its leader has more to do there.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "guild/member_row.h"
#include "guild/settings.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/listed.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }
static const auto& members() { return guild()->getMyGuild().members; }

namespace {

// Keeps no guild data of its own: rows, card and cheer line are read from the manager each time
// they are drawn. The constructor builds the nodes, subscribes to "guild", draws what is already
// known and sends request388 last, so that a notice coming after it finds the listener and the
// labels in place. Taps send requests or open other screens; what is shown changes with the next
// notice.
class NGuildMyGuild : public FramedScreen {
public:
  NGuildMyGuild() : FramedScreen("guild_my_title.png"), card_(put(this, make<Node>())), list_(addList(60, 168)) {
    card_->setSize(DS(284, 76));
    card_->setAt({size().w / 2 - D(142), size().h - D(110)});
    list_->setRows([] { return int(members().size()); }, {this, &NGuildMyGuild::rowOf});
    cheers_ = put(this, fitted("", D(10), DS(190, 14)), {.at = DP(24, 44), .anchor = {0, .5f}});
    put(this, fitted(words("B-213"), D(10), DS(190, 14)),
        {.at = DP(24, 29), .anchor = {0, .5f}, .color = Color{255, 215, 80}});
    put(this, captioned("guild_setting.png", DS(70, 40), [] { overlayScreen(make<NGuildAlert>()); }),
        {.at = {size().w - D(58), D(36)}});
    notices::on(this, "guild", &NGuildMyGuild::refresh);
    refresh();
    guild()->request388();
  }

private:
  // While there are no members, the cheer line is blank and the card stays bare.
  void refresh() {
    const auto& own = guild()->getMyGuild();
    cheers_->setText(members().empty() ? "" : words("B-214", own.cheerCount));
    // showCard only adds nodes, so without this another row and button would pile up at each
    // notice.
    card_->clear();
    if (!members().empty()) showCard(own.guild);
    list_->readData(false);
  }

  // A tap on the description lets the leader change it.
  void showCard(const NGuildInfoItem& about) {
    put(card_,
        make<GuildRow>(GuildEntry{.id = about.guildId,
                                  .signet = guild()->getSignetSkillId(),
                                  .name = about.guildName,
                                  .level = guild()->getGuildLevel(),
                                  .members = about.guildCurCount,
                                  .room = about.guildTotalCount,
                                  .text = KCommonFunction::getStringWithout(about.guildDes, "\n")}),
        {.at = card_->middle()});
    if (guild()->getMemberType() != Leader) return;
    // The text is copied, since about is only a reference to the guild's data, which may have
    // changed by the time of the tap.
    put(card_, LButton::create(card_->size()), {.at = card_->middle()})->setTarget([text = about.guildDes] {
      overlayScreen(screen("NGuildInputLayer", list({DescriptionInput, text})));
    });
  }

  Ref<LTableViewCell> rowOf(int index) {
    const auto& member = members()[size_t(index)];
    std::vector<RowButton> buttons;
    const bool own = isMe(member.uid);
    // With no cheers left, a member already cheered keeps a button that cannot be pressed, and one
    // not yet cheered gets none. With 2 left, both have one. The player's own row has none in
    // either case.
    if (!own && (member.cheered || guild()->getMyGuild().cheerCount > 0)) buttons.push_back(cheerButton(member));
    auto row = memberRow(member, contributionOf(member), buttons);
    if (member.fights) markFighter(*row);
    return row;
  }

  static RowButton cheerButton(const NGuildMemberInfoItem& member) {
    return {.picture = member.cheered ? "guild_my_cheer_pressed.png" : "guild_my_cheer_normal.png",
            .caption = member.cheered ? "guild_my_cheer_pressed_text.png" : "guild_my_cheer_normal_text.png",
            .tapped = [uid = member.uid] { cheer(uid); },
            .enabled = !member.cheered,
            .darkens = false};
  }
  // At full vigour the question comes first and is handed the request: with a limit of 100, a
  // vigour of 100 asks and 99 sends at once. Neither the count nor the member is changed here.
  static void cheer(const std::string& uid) {
    const auto* vigour = KVigorSystem::shareKVigorSystem();
    // Holds its own copy of uid, because the question can outlive the reference that came in.
    const Call<void()> send = [uid] { guild()->request392(uid); };
    if (vigour->getVigor() >= vigour->getVigorMaxLimit()) ask("B-210", send);
    else send();
  }

  Node* card_;
  LTableView* list_;
  Label* cheers_;
};

const screens::Row row("NGuildMyGuild", [] { return make<NGuildMyGuild>(); });

} // namespace
