#pragma once
// A window over the whole screen with tabs at its foot. A page is made when its tab is chosen, and goes with the next:
//
//   KMailBoxLayer::KMailBoxLayer() {
//     addTabs({{.look = "message_box_menu_item_reward",
//               .words = "mail_box_reward_words.png",
//               .title = "mail_box_menu_title_reward.png",
//               .page = [] { return make<KMailBoxRewardLayer>(); },
//               .news = [] { return newsOf("KMailBoxLayer", "rewards"); }},
//              …});
//   }
//
// Pages lie in the middle of an area of getRoom(), and need no frame; those as wide as the window fill it. Whoever
// opens the window at another tab calls showTab().
#include "engine/draw/sheet.h"
#include "engine/draw/sprite.h"
#include "ui/modal_page.h"

#include <string>
#include <vector>

class LButton;
class TNumberIcon;

struct HubTab {
  std::string look;             // with the pictures LOOK.png and, while it is chosen, LOOK_select.png
  std::string chosenLook{};     // where the second one has another name
  std::string words{}, title{}; // pictures: at the foot of the tab, and at the top of the window
  eng::Call<eng::Ref<eng::Node>()> page{};
  eng::Call<int()> news{};    // how much waits there, for its badge; -1 shows an N
  eng::Call<int()> opensAt{}; // the level that opens it; below 0 it is not open yet
};

class TabHub : public ModalPage {
public:
  TabHub();
  void showTab(int tab); // also the one that shows: its page is made anew
  int getTab() const { return tab_; }
  eng::Node* getPage() const { return page_.get(); }
  void countNews(); // after what setNews() has not told
  static eng::Size getRoom();
  void onEnter() override;

protected:
  void addTabs(std::vector<HubTab> tabs);
  bool renewsPage_ = false; // when the tab that shows is tapped
  void leave() override;

private:
  void addTab(int index);
  bool isOpen(int tab) const;
  const eng::Sheet sheets_[2]{eng::Sheet("messageBox.plist"), eng::Sheet("award_detail.plist")};
  std::vector<HubTab> tabs_;
  std::vector<LButton*> buttons_;
  std::vector<TNumberIcon*> badges_;
  eng::Node* body_;
  eng::Weak<eng::Node> page_;
  eng::Sprite* title_;
  int tab_ = -1;
};
