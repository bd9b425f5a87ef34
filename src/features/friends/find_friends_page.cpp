// Looks for players by their names or codes.
#include "data/texts.h"
#include "engine/draw/sprite.h"
#include "engine/text/edit_box.h"
#include "friends/friends_page.h"
#include "friends/player_menu.h"
#include "navigation/player_row.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"

using namespace eng;

static auto* friends() { return KFriendConnectionServer::shareKFriendConnectionServer(); }

// The button and the returned text both lead to search, whose answer replaces found_; refresh then
// hands it to the list. The page starts empty, since shown gives nothing but found_.
class FindFriendsPage : public FriendsPage, public EditBoxOwner {
public:
  FindFriendsPage() : FriendsPage(16, 200) {
    const float w = size().w, top = size().h;
    put(this,
        fitted(words("G-026") + KUserInformationModel::shareKUserInformationModel()->getUserCode(), D(13), DS(230, 18),
               {.color = {231, 214, 201}}),
        {.at = {D(35), top - D(72)}, .anchor = {0, .5f}});
    text_ = put(this, make<EditBox>(DS(220, 30), slice("bg_words.png"), D(16)), {.at = {w / 2 - D(15), top - D(97)}});
    text_->field().setPlaceholder(told("A-125"));
    text_->field().limit = 40;
    text_->setOwner(this);
    put(this, LMenu::create("menu_search.png"), {.at = {w - D(38), top - D(97)}})
        ->setTarget(this, &FindFriendsPage::search);
    refresh();
  }
  void onEnter() override {
    // The field is opened on entering, as the page is not yet on the stage while it is being
    // built.
    FriendsPage::onEnter();
    text_->field().open();
  }

private:
  Friends shown() const override { return found_; }

  Ref<LTableViewCell> rowOf(KFriendModel& player, int) override {
    auto entry = entryOf(player);
    entry.score = player.getUserScore();
    entry.buttons = {{.caption = "friend_invite_add.png",
                      .tapped = {this, [this, id = player.getUserId()] {
                                   // The answer carries a code alone, so the id travels along to
                                   // tell applied whose row it concerns.
                                   befriend(this, id, {this, [this, id](int code) { applied(id, code); }});
                                 }}}};
    return make<PlayerRow>(entry);
  }

  void editReturned(EditBox&) override { search(); }
  void search() {
    // Copied before the field is emptied. The field is cleared in every case, even if an alert
    // follows.
    const std::string name = text_->text();
    text_->setText("");
    if (name.empty()) return void(alert("B-039"));
    // An exact nickname from this list is answered at once, without a request. Codes are not
    // compared here.
    for (auto& player : friends()->getRankListWithSort())
      if (player->getNickName() == name) return void(alert("B-040"));
    // An empty answer is taken over too, so the finds of an earlier search disappear.
    friends()->searchFriend(name, {this, [this](const Friends& found) {
                                     if (found.empty()) alert("B-038");
                                     found_ = found;
                                     refresh();
                                   }});
  }

  void applied(const std::string& id, int code) {
    enum { Sent, FriendsNow };
    // After any other code the row stays, and the player can try again.
    if (code != Sent && code != FriendsNow) return;
    // Looked up by id and not by index, because another search may have replaced found_ meanwhile;
    // then nothing is erased.
    std::erase_if(found_, [&](auto& player) { return player->getUserId() == id; });
    refresh();
  }

  EditBox* text_;
  Friends found_;
};

Ref<Node> findFriendsPage() { return make<FindFriendsPage>(); }
