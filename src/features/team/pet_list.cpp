/*
 * Lists the player's pets by tabs, either to look at or to choose from. The choice in chosen_
 * spans all tabs, while pets_ holds the rows of the present one, and the table's indexes refer to
 * pets_. Touches change chosen_, and showChoice() then passes it on to the table and the counter.
 * confirm() either sends the choice to the server for a team or hands it to the callback of the
 * screen that asked.
 */
#include "team/pet_list.h"

#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/io/notices.h"
#include "navigation/screens.h"
#include "player/pet_teams.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/moving_label.h"
#include "ui/pet_card.h"
#include "ui/toggles.h"

#include <algorithm>
#include <functional>
#include <tuple>

using namespace eng;

static Ref<Node> open(const Value& about) {
  PetChoice choice{.team = about.number()};
  // Without a team nothing can be chosen and the limit stays 0. With one, each unlocked place adds
  // 1: two places, one of them locked, allow one pet.
  if (about)
    for (auto& place : TPetTeamController::getPetTeamModelWithTeamId(choice.team)) {
      if (!place.locked) choice.limit++;
      if (place.pet) choice.before.push_back(place.pet);
    }
  return make<KPetListShow>(std::move(choice));
}
static const screens::Row row("KPetListShow", open);

namespace {
class KPetListCell : public LTableViewCell {
public:
  explicit KPetListCell(const KCardInfo& pet) {
    setPicture("table_cell_bg_base.png");
    auto card = YPetShow::create(pet.getCardSerialNum(), true);
    setImageView(card);
    card->setAt(card->at() + DP(3, 0));
    put(this, namePlate(pet.getCardName(), D(9.5f), D(90)), {.at = DP(70, 53), .anchor = {0, .5f}});
    put(this, fitted(petHelps(pet), D(9), DS(112, 14)),
        {.at = DP(164, 53), .anchor = {0, .5f}, .color = Color{251, 198, 118}});
    addPetValues(this, pet, {DP(70, 22), DP(140, 22), DP(210, 22)});
  }

private:
  void setPitchOnEffect() override {
    mark_ = put(this, picture("card_have_chosen_icon.png"), {.at = {0, size().h}, .anchor = {0, 1}, .z = 2});
  }
  void setNoPitchOnEffect() override {
    if (mark_) mark_->remove();
  }
  // Weak, so that it becomes empty when the mark is removed, and taking off a mark that is not
  // there does nothing.
  Weak<Sprite> mark_;
};
} // namespace

// The title is picked before about is moved from, and chosen_ has to read about_, not about, which
// is empty by then. This needs about_ declared before chosen_.
KPetListShow::KPetListShow(PetChoice about)
    : FramedScreen(about.chooses() ? "title_change_pet.png" : "title_pet_tavern.png"), about_(std::move(about)),
      chosen_(about_.before) {
  addTabs({"s2_all", "s2_strength", "s2_agile", "s2_brains"})->setTarget(this, [this](LButton* tab) {
    // Kept under the old tab, so it must come before showTab() changes tab_. getPage() less one is
    // what setPage() takes: on page 2, 1 is stored, and 0 stands for a tab not yet visited.
    places_[tab_] = {float(table_->getPage() - 1), table_->getNode()->at().y};
    showTab(tab->tag());
  });
  table_ = addList(54, 212);
  table_->setIndicatorScaleX(1.3f);
  table_->setRows({this, [this] { return int(pets_.size()); }},
                  {this, [this](int index) { return make<KPetListCell>(*pets_[index]->getCardInfo()); }});
  table_->setTableViewDelegate(this);
  table_->setEmptyNote("B-389");
  table_->setSelectedCount(about_.limit);
  table_->setCanCancelOne(true);
  count_ = put(this, text("", D(10)), {.at = DP(20, 40), .anchor = {0, .5f}, .z = 12});
  addButtons();
  showTab(0);
  // What is known already is on show by now. Registering comes before the request, so that its
  // answer reaches petListNotification().
  KCardConnectionServer::shareKCardConnectionServer()->registerNotificationList(this);
  KCardConnectionServer::shareKCardConnectionServer()->protocol_196_petList();
}

void KPetListShow::addButtons() {
  constexpr int petsOfShop = 3;
  if (about_.chooses())
    put(this, captioned("btn_confirm_normal.png", DS(88, 39), {this, &KPetListShow::confirm}),
        {.at = DP(255, 35), .z = 12});
  else
    put(this, captioned("btn_title_buyPet.png", DS(90, 39), [] { pushScreen(screen("LPeckGiftsLayer", petsOfShop)); }),
        {.at = DP(255, 35), .z = 12});
  notices::on(this, "K_Pet_Shop_Exit_notification", [this] { petListNotification(0); });
  notices::on(this, "W_Change_TeamPet_Notification", [this](const Value& result) {
    // The server's yes to confirm() closes the list; after a refusal it stays open with the choice
    // as it was.
    if (about_.team && result.list()->number(0) == 0) closeScreen(this);
  });
}

// What is shown.

void KPetListShow::showTab(int tab) {
  tab_ = tab;
  // The rows must be those of the new tab before its page and height are set.
  readPets();
  table_->setPage(int(places_[tab].x));
  table_->setNodePosY(places_[tab].y);
  showChoice();
}

// The chosen ones come first, then the best, and of these the tab's own: pets that help all heroes stand in each tab.
void KPetListShow::readPets() {
  constexpr int helpsAll = 4;
  pets_ = KCardSystem::shareKCardSystem()->getPetInfoModelList();
  // Tab 0 keeps all pets; tab 2, for example, keeps types 2 and 4.
  std::erase_if(pets_, [this](auto& pet) {
    const int helps = pet->getCardInfo()->getCardType();
    return tab_ && helps != tab_ && helps != helpsAll;
  });
  // With greater, true comes before false and high quality before low. On tab 2, of two unchosen
  // pets of equal quality, type 2 stands above type 4; full ties keep the order of the system's
  // list.
  std::ranges::stable_sort(pets_, std::greater(), [this](auto& pet) {
    return std::tuple(isChosen(*pet), pet->getCardInfo()->getCardQuality(),
                      !tab_ || pet->getCardInfo()->getCardType() == tab_);
  });
}

void KPetListShow::showChoice() {
  std::vector<int> chosen, closed;
  for (int i = 0; i < int(pets_.size()); i++) {
    // The limit is compared with the choice of all tabs, so two pets chosen elsewhere close every
    // other row here when the limit is 2. Chosen rows stay open, so that one can be given back.
    if (isChosen(*pets_[i])) chosen.push_back(i);
    else if (about_.chooses() && int(chosen_.size()) >= about_.limit) closed.push_back(i);
  }
  table_->setSelectedArray(chosen);
  table_->setNoClickOtherArray(closed);
  const int owned = int(KCardSystem::shareKCardSystem()->getPetInfoModelList().size());
  // When choosing, the number still free, such as 1 for a limit of 2 with one chosen; otherwise
  // all owned pets, not just those of the tab.
  count_->setText(about_.chooses() ? words("B-432", about_.limit - int(chosen_.size())) : words("B-431", owned));
}

void KPetListShow::petListNotification(int code) {
  if (code != 0) return;
  // Pets that the player no longer owns leave the choice first, since readPets() sorts by it. The
  // marks come last, as their indexes count the new rows.
  std::erase_if(chosen_, [](auto& pet) {
    return !KCardSystem::shareKCardSystem()->getPetInfoModelFromListByPetId(pet->getCardId());
  });
  readPets();
  table_->reLoadData();
  showChoice();
}

// The choice.

bool KPetListShow::isChosen(const KCardInfoModel& pet) const {
  // Compared by id, so a choice still holds if the refreshed list brings other objects for the
  // same pets.
  return std::ranges::any_of(chosen_, [&](auto& chosen) { return chosen->getCardId() == pet.getCardId(); });
}

void KPetListShow::tableCellTouched(LTableView*, LTableViewCell*, unsigned index) {
  chosen_.push_back(pets_[index]);
  showChanged();
}

void KPetListShow::tableCellNoTouched(LTableView*, LTableViewCell*, unsigned index) {
  std::erase_if(chosen_, [&](auto& pet) { return pet->getCardId() == pets_[index]->getCardId(); });
  showChanged();
}

void KPetListShow::showChanged() {
  // The rows are not sorted again here, so nothing jumps under the finger. A newly chosen pet
  // moves to the top when a tab is opened or the list arrives anew.
  showChoice();
  if (about_.atOnce) about_.chosen(chosen_);
}

void KPetListShow::tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) {
  overlayScreen(screen("JCCPetInfo", pets_[index]->getCardInfo()->getCardSerialNum()));
}

void KPetListShow::confirm() {
  if (about_.team) {
    // The server gets the team and two pets in any case: team 3 with one pet sends 3, its id and
    // "0". The list stays open until the notification about the change.
    Fields fields{about_.team};
    for (auto& pet : chosen_) fields.add(pet->getCardId());
    while (fields.count() < 3) fields.add("0");
    return WHeroTeamManager::shareWHeroTeamManager()->changeTeamPets(fields);
  }
  auto chosen = about_.chosen; // the list goes with its own
  const CardList pets = chosen_;
  // The list closes before the callback runs, so the callback finds the screen that asked without
  // the list over it.
  closeScreen(this);
  chosen(pets);
}
