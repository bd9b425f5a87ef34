/*
 * Lists the skills that one hero can lend and sends the choice to the server. The constructor
 * settles which skills are offered and stores their places among the hero's four. Rows are drawn
 * from the card as it is at that moment, so a skill learnt on the page opened from here shows its
 * new state once the player's belongings change.
 */
#include "heroes/skill_choice.h"

#include "heroes/skill_info.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/follow.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/skill_icon.h"
#include "ui/table_view.h"

using namespace eng;

static auto* requests() { return KSkillConnectionServer::shareKSkillConnectionServer(); }

KSkillLinkLayer::KSkillLinkLayer(Ref<KCardSkillLinkInfo> links, int place, int skill)
    : DetailPage("title_skill_select.png"), links_(std::move(links)), place_(place) {
  list_ = put(ground, LTableView::create(D(378) + CCPDefine::extraHeight()), {.at = DP(17, 16)});
  list_->setRows({this, [this] { return int(skills_.size()); }},
                 {this, [this](int index) { return addRow(skills_[index]); }});
  if (const auto* card = lender())
    for (int i = 0; i < 4; i++) {
      const int serial = card->getCardInfo()->cardSkillSerialNums[i];
      const auto* row = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(serial);
      // A serial of 0 is an empty place, and it is tested before `row` is used. The first two
      // links accept just the skill given to the constructor, the later ones those marked for
      // linking. The place is stored and not the serial, because the serial changes with the
      // level.
      if (serial && (place_ < 2 ? i == skill : row->getIsSkillLink() == 1)) skills_.push_back(i);
    }
  followBelongings(this, [this] { list_->readData(false); });
}

// Looked up at every use instead of being stored, since the card can go while the page is open.
// Callers have to expect null.
KCardInfoModel* KSkillLinkLayer::lender() const {
  return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(links_->links[place_].cardId);
}

Ref<LTableViewCell> KSkillLinkLayer::addRow(int place) {
  auto row = LTableViewCell::create(DS(286, 126));
  row->setLooks(0);
  // The row itself takes no touches; the button in it does the choosing.
  row->setTouchEnabled(false);
  const auto* card = lender();
  // The number of rows does not depend on the card, so a row is still asked for when he is gone,
  // and it stays blank.
  if (!card) return row;
  const auto skill = skillOf(*card, place);
  const auto* info = KSkillSystem::shareKSkillSystem()->getSkillInfoBySkillSerialNum(skill.serial);
  put(row.get(), LSkillShow::create(skill.serial, true), {.at = DP(48, 67)})->setSkillLevel(skill.level());
  put(row.get(),
      captioned(skill.learnt ? "btn_select_normal.png" : "btn_learn_normal.png", DS(70, 36),
                {this, [this, place] { choose(place); }}),
      {.at = DP(48, 20)});
  auto* bar = put(row.get(), slice("bg_title_second.png", DS(150, 23)), {.at = DP(176, 106)});
  put(bar, fitted(info->getSkillName(), D(13), DS(140, 20)), {.at = bar->middle(), .color = Color{228, 202, 202}});
  auto* box = put(row.get(), slice("bg_words.png", DS(188, 85)), {.at = DP(176, 48)});
  const Size room{box->size().w - D(10), box->size().h - D(10)};
  put(box, fitted(info->getSkillDescription(), D(11), room, {.box = {room.w, 0}, .align = Align::Left}),
      {.at = {D(5), box->size().h - D(5)}, .anchor = {0, 1}});
  return row;
}

void KSkillLinkLayer::choose(int place) {
  const auto* card = lender();
  if (!card) return;
  // A skill that is not learnt leads to the page that teaches it instead of being lent. This page
  // stays open beneath, and the player chooses again afterwards.
  if (!skillOf(*card, place).learnt) return overlayScreen(make<GTechInfor>(lender(), place, true));
  requests()->protocol_249_openSkillLink(requests()->linkRequest(*links_, place_, card->getCardId(), place),
                                         {this, [this](int result) {
                                            // Success closes the page. A failed request gets no
                                            // alert here, any other code does, and in both cases
                                            // the list stays open for another try.
                                            if (result == 0) closeScreen(this);
                                            else if (result != Fields::failed) alert("B-447");
                                          }});
}
