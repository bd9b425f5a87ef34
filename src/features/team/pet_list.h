#pragma once
// The player's pets, to look at, or to choose those that fight with a team:
//
//   pushScreen(screen("KPetListShow"));       // in the tavern
//   pushScreen(screen("KPetListShow", team)); // the server changes the team
//   pushScreen(make<KPetListShow>(PetChoice{.limit = 2, .before = pets, .chosen = {this, &Screen::show}}));
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "player/card_requests.h"
#include "player/card_system.h"
#include "ui/table_view.h"

struct PetChoice {
  int limit = 0;
  CardList before{};
  int team = 0;                              // that the server is to change
  eng::Call<void(const CardList&)> chosen{}; // hears the choice of all others
  bool atOnce = false;                       // and each change of it: whoever goes back has chosen, too
  bool chooses() const { return team || chosen; }
};

class KPetListShow : public FramedScreen, public KCardConnectionServerNotification, public LTableViewDelegate {
public:
  explicit KPetListShow(PetChoice about);

private:
  void addButtons();
  void showTab(int tab);
  void readPets();
  void showChoice();
  bool isChosen(const KCardInfoModel& pet) const;
  void showChanged();
  void confirm();

  void petListNotification(int code) override;
  void tableCellTouched(LTableView*, LTableViewCell*, unsigned index) override;
  void tableCellNoTouched(LTableView*, LTableViewCell*, unsigned index) override;
  void tableCellImageViewTouchUpInSide(LTableView*, LTableViewCell*, unsigned index) override;

  const PetChoice about_;
  CardList pets_, chosen_; // those of the tab, and those of all tabs
  int tab_ = 0;
  std::array<eng::Vec, 4> places_; // of the tabs: page and height at which the player has left them
  LTableView* table_;
  eng::Label* count_;
};
