// Somebody as others see him: his heroes, his pets and his power.
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "friends/player_menu.h"
#include "heroes/detail.h"
#include "ladder/records.h"
#include "navigation/detail_page.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/friends.h"
#include "player/listed.h"
#include "player/teams.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/hero_card.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/number_slot.h"
#include "ui/pet_card.h"
#include "ui/tab_strip.h"

using namespace eng;

namespace {

// Opens empty, asks for the player and fills itself from show(). What came is kept in player_,
// because the two tabs build their page from it whenever they are chosen. The power is the one
// that the caller's list showed, not one from the answer.
class RCCpvpOppInfor : public DetailPage {
public:
  RCCpvpOppInfor(const std::string& userId, int power, tShowStyle style)
      : DetailPage("other/pvp_player.png"), power_(power), style_(style) {
    ground->setVisible(false);
    // Put off until the constructor is done, since show() may close the screen, which its caller
    // does not hold yet.
    after(0, [this, userId] { request209(userId, {this, &RCCpvpOppInfor::show}); });
  }

private:
  enum Page { Heroes, Pets };

  void show(const RCCPvpOpponent& player) {
    // Without an answer there is nothing to show, so the screen, still invisible, closes itself.
    if (player.code != 0) return closeScreen(this);
    player_ = player;
    ground->setVisible(true);
    addPerson();
    auto* tabs =
        put(body, tabStrip({{"word_herot1.png", "word_herot.png"}, {"world_petRank.png", "word_petRank1.png"}}),
            {.at = DP(160, 322)});
    tabs->setTarget(this, [this](LButton* tab) { showPage(Page(tab->tag())); });
    // Nothing else shows the first page: this runs the target, which therefore has to be set
    // before it.
    tabs->setSelectedMenuItemAndActive(Heroes);

    auto* strip = put(body, slice("bg_title_second.png", DS(280, 23)), {.at = DP(160, 170)});
    put(strip, fitted(words("B-388"), D(13), DS(260, 18)), {.at = strip->middle(), .color = Color{255, 219, 73}});
    auto* medals = put(body, insetFrame(DS(280, 90)), {.at = DP(160, 64), .anchor = {.5f, 0}});
    put(medals, fitted(words("B-389"), D(11), DS(260, 16)), {.at = medals->middle()});
    // The player himself and those who are his friends already get no button.
    if (!isMe(player_.userId) && !KFriendConnectionServer::shareKFriendConnectionServer()->isMyFriend(player.userId))
      addFriendButton();
  }

  void addPerson() {
    if (!player_.heroes.empty()) put(body, headOf(0), {.at = DP(76, 372)});
    const std::pair<const char*, std::string> lines[]{{"other/pvp_nick.png", player_.name},
                                                      {"other/pvp_id.png", player_.account},
                                                      {"other/pvp_level.png", fmt("%d", player_.level)}};
    // Three lines, 25 apart: at 396, 371 and 346. The slot behind a value is 10 wider than its
    // text.
    float y = 396;
    for (auto& [caption, value] : lines) {
      put(body, picture(caption), {.at = DP(146, y)});
      auto name = fittedName(value, D(11), D(104));
      auto* slot =
          put(body, slice("level_frame.png", {name->size().w + D(10), D(17)}), {.at = DP(176, y), .anchor = {0, .5f}});
      put(slot, name, {.at = slot->middle()});
      y -= 25;
    }
  }

  // The index must lie within player_.heroes. The pointer needs no check, as readOpponent() leaves
  // out cards that could not be made.
  Ref<LHearCard> headOf(int hero) const {
    const auto& card = *player_.heroes[size_t(hero)];
    return LHearCard::createHeadCap(card.getCardInfo()->getCardSerialNum(), card.getCardStrengthLev());
  }

  // Removes the former page with its faces first. Both pages carry the power.
  void showPage(Page page) {
    if (page_) page_->remove();
    page_ = put(body, slice("boss_words_bg.png", DS(280, 120)), {.at = DP(160, 246)});
    put(page_.get(), make<NumberSlot>("box_title_team_number.png", 50, fmt("%d", power_)), {.at = DP(225, 15)});
    if (page == Heroes) addHeroes();
    else addPets();
  }

  // The leader is larger; all of them fill the width.
  void addHeroes() {
    const int count = int(player_.heroes.size());
    float x = D(8);
    for (int i = 0; i < count; i++) {
      auto head = headOf(i);
      // A missing head leaves no gap, since x stays where it is, while i goes on and still names
      // the right hero for the tap.
      if (!head) continue;
      // The leader gets 62. The others share the remaining 202: four or fewer get 48.5 each, five
      // get 38.4. The minimum of 4 also prevents a division by zero when the leader is alone.
      const float room = i == 0 ? D(62) : (D(272) - D(70)) / float(std::max(4, count - 1)) - D(2);
      addFace(head, {x + room / 2, D(68)}, {room, i == 0 ? D(74) : D(62)}, {this, [this, i] { showHero(i); }});
      x += room + D(2);
    }
  }

  void addPets() {
    float x = D(45);
    for (int pet : player_.pets) {
      // Pets that the card list does not know are passed over without a gap.
      if (!KCardSystem::shareKCardSystem()->getCardList()->find(pet)) continue;
      addFace(YPetShow::create(pet, true), {x, D(66)}, DS(80, 96), [pet] { overlayScreen(screen("JCCPetInfo", pet)); });
      x += D(84);
    }
    // x has not moved, so no pet was added and the page says so. The comparison is exact, because
    // both sides are the same D(45).
    if (x == D(45)) put(page_.get(), fitted(words("B-389"), D(11), DS(260, 16)), {.at = page_->middle()});
  }

  // Shrinks a face to fit its room, but never enlarges it: 100 by 100 in a room of 50 by 62 gets
  // the scale 0.5. The button takes the scaled size, so the area to tap matches what is seen.
  void addFace(Ref<Node> face, Vec at, Size room, Call<void()> tapped) {
    const float scale = std::min({1.f, room.w / face->size().w, room.h / face->size().h});
    auto* button = put(page_.get(), LMenu::create(face->size() * scale), {.at = at});
    put(button, face, {.at = button->middle(), .anchor = {.5f, .5f}, .scale = scale});
    button->setTarget([tapped] { tapped(); });
  }

  // His own heroes he sees as they are now.
  void showHero(int index) {
    Ref<KCardInfoModel> card = player_.heroes[size_t(index)];
    if (isMe(player_.userId)) {
      // The hero is found by his position in the present team, which may differ from the one the
      // server told.
      const auto own = WHeroTeamManager::cardsOf(WHeroTeamManager::shareWHeroTeamManager()->getTeam(StageMode));
      // The present team may be shorter than the one shown; a tap on a place beyond its end does
      // nothing.
      if (size_t(index) >= own.size()) return;
      card = own[size_t(index)];
    }
    // A user id below zero marks a robot.
    overlayScreen(make<GCardInforUI>(
        HeroDetail{.card = card, .style = style_, .isCombination = true, .isRebot = toInt64(player_.userId) < 0}));
  }

  void addFriendButton() {
    auto* add = put(body, captioned("push_friend.png", DS(90, 40)), {.at = DP(160, 36)});
    add->setTarget(this, [this](LMenu* button) {
      befriend(this, player_.userId);
      // Goes last, because the button holds this callback. It does not wait to hear whether the
      // request succeeded.
      button->remove();
    });
  }

  RCCPvpOpponent player_;
  const int power_;
  const tShowStyle style_;
  Weak<Node> page_;
};

// Takes a list of user id, power and, if wanted, the word guild, which chooses the other style for
// the details of heroes. Anything that is not a list gives no screen.
const screens::Row row("RCCpvpOppInfor", [](const Value& about) -> Ref<Node> {
  const auto* list = about.list();
  if (!list) return nullptr;
  return make<RCCpvpOppInfor>(std::string(list->text(0)), list->number(1),
                              list->text(2) == "guild" ? kShowStyleLadderOpponent : kShowStyleOtherPlayer);
});

} // namespace
