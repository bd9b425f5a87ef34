// Vigour from friends, for the player to accept. Who has given some gets some back.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/scene/action.h"
#include "engine/text/label.h"
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "navigation/tab_hub.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "tasks/presents.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/table_view.h"

using namespace eng;

static auto* tasks() { return YTaskSystem::shareYTaskSystem(); }
static auto* user() { return KUserInformationModel::shareKUserInformationModel(); }

namespace {

class TPresertUI : public Node, public YTaskSystemNotification, public KUserInformationNotification {
public:
  TPresertUI() {
    // The size comes first, since everything below is placed by it.
    setSize(TabHub::getRoom());
    const float w = size().w;
    auto* frame = put(this, insetFrame({w, size().h - D(50)}), {.at = {w / 2, D(46)}, .anchor = {.5f, 0}});
    list_ = put(frame, LTableView::create(frame->size().h - D(2)), {.at = DP(-1, 1)});
    list_->setIndicatorPointOff(-D(7));
    list_->setEmptyNote("A-091");
    // The count is read from the task system at each reading, so presentListNotification() needs
    // only to have the list read again.
    list_->setRows([] { return int(tasks()->getPresentInfoList().size()); }, {this, &TPresertUI::rowOf});
    left_ = put(this, fitted("", D(13), DS(170, 32), {.box = DS(170, 32), .align = Align::Left}),
                {.at = DP(8, 21), .anchor = {0, .5f}});
    put(this, captioned("btn_get_all_present_normal.png", DS(88, 39), {this, &TPresertUI::askAll}),
        {.at = {w - D(50), D(21)}});
    // Fills the label at once, without waiting for a notification, and so must follow its
    // creation. The list is requested last, after registering, so that its arrival is not missed.
    refreshCanGetVigorCountNotification();
    user()->registerNotificationList(this);
    tasks()->registerNotificationList(this);
    tasks()->requestPresentList();
  }

private:
  void presentListNotification() override { list_->readData(false); }
  void refreshCanGetVigorCountNotification() override {
    left_->setText(fmt("%s\n%s %d", words("A-077"), words("A-078"), user()->getCanGetVigorCount()));
  }

  Ref<LTableViewCell> rowOf(int index) {
    const auto& present = tasks()->getPresentInfoList()[size_t(index)];
    // The callback holds its own copy of the present, because the list it comes from can change
    // before the tap.
    return make<KPresentCell>(present, Call<void()>{this, [this, present, index] { accept(present, index); }});
  }

  // Else it has said why nothing can be accepted now.
  static bool mayAccept() {
    // The remaining count is tested before the vigour, so when both stand in the way the player
    // hears about the count. Vigour has to be below its maximum, by however little: 119 of 120
    // passes, 120 doesn't.
    auto* vigour = KVigorSystem::shareKVigorSystem();
    if (user()->getCanGetVigorCount() <= 0) KPresentAlertFactory::addCanNotGetPresentAlert();
    else if (vigour->getVigor() >= vigour->getVigorMaxLimit()) alert("B-045");
    else return true;
    return false;
  }

  void accept(const KPresentVigorInfo& present, int index) {
    if (!mayAccept()) return;
    auto* row = list_->getTableViewCellAtIndex(index);
    // The place is worked out before the request, as the row may be gone when the answer comes. If
    // the index has no row now, the gain appears in the middle of the page.
    const Vec at = row ? fromWorld(row->toWorld({row->size().w - D(40), row->size().h / 2})) : middle();
    tasks()->requestGetPresent(present, {this, [this, at, giver = present.friendModel](int code) {
                                           if (!accepted(code)) return;
                                           showGain(at);
                                           constexpr int takesSome = 1;
                                           // Vigour goes back only if the giver is known and his
                                           // state is 1, the one in which the friends' list
                                           // enables its button too. Those who refuse it or have
                                           // been given some are passed over.
                                           if (giver && giver->getPresentState() == takesSome)
                                             KFriendConnectionServer::shareKFriendConnectionServer()->sendVigorToFriend(
                                                 giver->getUserId());
                                         }});
  }
  // Only 0 is a success. Code 1 is explained to the player, and other codes fail without a word.
  static bool accepted(int code) {
    constexpr int noMoreToday = 1;
    if (code == noMoreToday) KPresentAlertFactory::addCanNotGetPresentAlert();
    return code == 0;
  }

  // The number rises for 1.2 seconds and fades within the first, then removes itself, so repeated
  // gains leave nothing behind.
  void showGain(Vec at) {
    put(this, text(fmt("+%d", config::num("Value_of_PresentVigor")), D(13), {.font = "Helvetica-Bold"}),
        {.at = at, .z = 31, .color = Color{85, 250, 25}})
        ->run(seq(all(moveBy(1.2f, DP(0, 20)), fadeOut(1)), removeSelf()));
  }

  // The amount promised covers no more presents than may still be accepted: with 8 waiting, 5
  // allowed and 2 vigour each, it is 10. An empty list is dealt with first, before mayAccept()
  // could give a different reason.
  void askAll() {
    const int waiting = int(tasks()->getPresentInfoList().size());
    if (!waiting) return void(alert("A-091"));
    if (!mayAccept()) return;
    KPresentAlertFactory::addGetAllPresentAlert(
        std::min(waiting, user()->getCanGetVigorCount()) * config::num("Value_of_PresentVigor"),
        {this, [this] {
           tasks()->requestGetAllPresents({this, [](int code) {
                                             if (accepted(code)) KPresentAlertFactory::addGetPresentSuccessAlert();
                                           }});
         }});
  }

  LTableView* list_;
  Label* left_;
};
// Lets the page be opened by this name, and makes a new one each time.
const screens::Row row("TPresertUI", [] { return make<TPresertUI>(); });

} // namespace
