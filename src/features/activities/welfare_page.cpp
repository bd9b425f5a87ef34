// Invitations and wishes as one page of a window with tabs. What the operator has closed keeps its tab, which says so.
#include "data/config.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/prompt.h"
#include "ui/toggles.h"

using namespace eng;

namespace {

// The index in this table is the part: it is also the tag of the tab and what show() takes, so
// rows and tabs must keep the same order.
constexpr struct {
  const char *key, *page, *look, *chosenLook;
} parts[] = {{"Invite_Task_Switch", "WInvitationLayer", "btn_title_invitation_unselected.png",
              "btn_title_invitation_selected.png"},
             {"supplication_switch", "WPrayDesireLayer", "btn_title_praydesire_unselected.png",
              "btn_title_praydesire_selected.png"}};

// Read anew at each call, so the tabs follow the switch as it stands when they are touched.
bool isOpen(int part) { return config::num(parts[part].key, {}, 1) != 0; }

class WWelfareLayer : public RMessageContentBaseLayer {
public:
  WWelfareLayer() {
    const Size strip = DS(270, 22);
    auto* tabs = put(this, WMenuToggle::createWithBackground("bg_title_second.png", strip, -128),
                     {.at = {size().w / 2, size().h - strip.h / 2}});
    // Holds the page and nothing else, so that show() can clear it without touching the tabs.
    room_ = put(this, make<Node>());
    for (int part : {0, 1}) {
      tabs->addMenuItem(DP(part ? 205 : 65, 10), parts[part].look, parts[part].chosenLook, part);
      tabs->setStateSelected(isOpen(part), part);
    }
    // Two targets share the tabs: this one answers the first touch and only tells that a part is
    // closed, the next one shows the page of an open part.
    tabs->setTarget(
        this,
        [](LButton* tab) {
          if (!isOpen(tab->tag())) LPromptBox::shareLPromptBox(-1);
        },
        TouchBegin);
    tabs->setTarget(this, [this](LButton* tab) { show(tab->tag()); });
    // The first open part wins: with 0 closed and 1 open it is 1. With both closed nothing is
    // selected and the room stays empty. It comes after the targets and room_, which showing a
    // page needs.
    if (isOpen(0) || isOpen(1)) tabs->setSelectedMenuItemAndActive(isOpen(0) ? 0 : 1);
  }

private:
  void show(int part) {
    // Leaves before the room is cleared, so touching a closed tab keeps the page that was there.
    if (!isOpen(part)) return;
    room_->clear();
    const float below = size().h - D(26); // the pages are as high as the whole room
    // The page shrinks about its middle to fit under the tabs. With a height of 400 and a strip of
    // 26, below is 374: the scale is .935 and the middle lies at 187, so the page reaches from 0
    // to 374.
    put(room_, screen(parts[part].page),
        {.at = {size().w / 2, below / 2}, .anchor = {.5f, .5f}, .scale = below / size().h});
  }
  Node* room_;
};
const screens::Row row("WWelfareLayer", [] { return make<WWelfareLayer>(); });

} // namespace
