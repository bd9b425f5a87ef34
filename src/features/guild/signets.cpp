/*
 * Finds which signets can follow the guild's present one and lets the leader exchange it.
 * laterSignets reads the configuration in its order; the screen drops what the guild's level does
 * not allow yet and lists the rest. A tap puts a signet into chosen_ and shows its price.
 * Confirming checks the payment, clears the choice and sends the request; a "guild" notice that
 * brings another signet then closes the screen.
 */
#include "guild/signets.h"

#include "data/config.h"
#include "data/skills.h"
#include "engine/io/notices.h"
#include "guild/guild.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/price.h"
#include "ui/table_view.h"

#include <algorithm>

using namespace eng;

static auto* guild() { return NGuildManager::shareGuildSystem(); }
// One pass that relies on the order of the entries: nothing counts until the present signet is
// met, and after it each entry with a different required level is kept. With 11 and 12 of level 1,
// 21 of level 3 and 31 of level 5, a guild carrying 11 gets 21 and 31. If the present signet is
// not found, or no entry of another level follows it, the result is empty.
std::vector<GuildSignetConfig> laterSignets() {
  const Value configured = KBaseConfigInfoList::shareKBaseConfigInfoList()->getDataByKey("Config_of_Guild_Logo");
  std::vector<GuildSignetConfig> later;
  const Dict* all = configured.dict();
  std::optional<int> level; // of the present one
  for (int i = 0; all && i < all->count(); i++) {
    const auto parts = KCommonFunction::getArrformStringBySymbol(all->at(i).text(), "/");
    // The key is the signet's id and the text holds level, kind of payment and price: "3/2/500"
    // needs level 3 and costs 500 of kind 2. An entry without exactly three parts is passed over.
    if (parts.size() != 3) continue;
    const GuildSignetConfig signet{all->keyAt(i).number(), toInt(parts[0]), toInt(parts[1]), toInt(parts[2])};
    if (level && signet.requiredLevel != *level) later.push_back(signet);
    else if (signet.signetId == guild()->getSignetSkillId()) level = signet.requiredLevel;
  }
  return later;
}

namespace {

class GuildSignetCell : public LTableViewCell {
public:
  explicit GuildSignetCell(const GuildSignetConfig& signet) {
    setPicture("table_cell_bg_base.png");
    const auto* skill = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(signet.signetId);
    put(this, picture(fmt("skill_icon/skill_%d.png", signet.signetId)),
        {.at = {D(15), size().h / 2}, .anchor = {0, .5f}});
    auto* name = put(this, slice("score_slot.png", DS(130, 20)), {.at = {D(80), size().h - D(18)}, .anchor = {0, .5f}});
    put(name, fitted(skill->getSkillName(), D(12), DS(120, 16)), {.at = name->middle()});
    auto* bar = put(this, slice("recharge_pay_price_bar.png", DS(190, 25)), {.at = DP(80, 22), .anchor = {0, .5f}});
    put(bar, fitted(skill->getSkillDescription(), D(11), DS(180, 18)),
        {.at = bar->middle(), .color = Color{240, 216, 18}});
  }

protected:
  void setPitchOnEffect() override {
    // Keeps a second mark from being laid over the first when the cell is chosen again.
    if (!mark_)
      mark_ = put(this, picture("card_have_chosen_icon.png"), {.at = {0, size().h}, .anchor = {0, 1}, .z = 2});
  }
  void setNoPitchOnEffect() override {
    if (mark_) mark_->remove();
  }

private:
  Weak<Node> mark_;
};

// The leader exchanges the guild's signet.
class UGuildSignetLayer : public FramedScreen, public LTableViewDelegate {
public:
  UGuildSignetLayer() : FramedScreen("text_guild_change_signet.png"), offered_(laterSignets()) {
    // laterSignets also returns what is still too high. This has to happen before the list is
    // filled, as rows and taps share the indices of offered_.
    std::erase_if(offered_, [](auto& signet) { return signet.requiredLevel > guild()->getGuildLevel(); });
    list_ = addList(64, 230);
    list_->setRows([this] { return int(offered_.size()); },
                   [this](int index) { return make<GuildSignetCell>(offered_[size_t(index)]); });
    list_->setTableViewDelegate(this);
    list_->setSelectedCount(1);
    list_->setEmptyNote("B-389");
    put(this, captioned("btn_confirm_normal.png", DS(90, 40), {this, &UGuildSignetLayer::change}), {.at = DP(235, 38)});
    // Puts up the empty price slot, so that the place is filled before the first tap.
    choose({});
    // The signet at opening is captured by value. Other "guild" notices find it unchanged and
    // leave the screen open.
    notices::on(this, "guild", [this, signet = guild()->getSignetSkillId()] {
      if (guild()->getSignetSkillId() != signet) closeScreen(this); // it has been exchanged
    });
  }

private:
  void tableCellTouched(LTableView*, LTableViewCell*, unsigned index) override { choose(offered_[index]); }

  void choose(const GuildSignetConfig& signet) {
    chosen_ = signet;
    // The slot is made anew for each choice, so the old one has to go or both would overlap.
    if (price_) price_->remove();
    price_ = put(this, priceSlot(signet.payKind, signet.price, 80), {.at = DP(95, 38)});
  }

  void change() {
    // Without a reference this copies chosen_, which choose({}) overwrites before the id is sent.
    const auto [id, level, kind, price] = chosen_;
    // An id of 0 means that nothing is chosen; it is tested first, so canPay is asked only about a
    // real signet.
    if (!id || !canPay(kind, price, "Buy_Guild_Signet")) return;
    // Cleared before sending, so a second tap on the button finds no id and sends nothing.
    choose({});
    list_->readData(true);
    guild()->request399(id);
  }

  std::vector<GuildSignetConfig> offered_;
  GuildSignetConfig chosen_; // empty while none is
  LTableView* list_;
  Weak<Node> price_;
};

const screens::Row row("UGuildSignetLayer", [] { return make<UGuildSignetLayer>(); });

} // namespace
