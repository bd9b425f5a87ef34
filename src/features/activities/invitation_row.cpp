/*
 * Draws one row of the invitation list: a head made from the first task of a group, and below it a
 * board for each task. The constructor fixes the height by the number of tasks, then places the
 * parts from the top edge down. The state of a task picks its board and what stands at the right:
 * a button if it is Finished, otherwise a picture. The cell stores no tasks, so changed data needs
 * a new cell.
 */
#include "activities/invitation_row.h"

#include "data/texts.h"
#include "engine/text/label.h"
#include "support/layout.h"
#include "support/text.h"
#include "ui/buttons.h"
#include "ui/labels.h"
#include "ui/reward_board.h"

using namespace eng;

// In units that D scales. Two tasks make a cell 63 + 2 * 87 + 10 = 247 high, with boards that
// start 63 and 150 below the top.
static constexpr float head = 63, board = 87;

WInvitationCell::WInvitationCell(const std::vector<WTaskServerInfo>& tasks, Call<void(int task)> claim) {
  setLooks(0); // only its buttons take taps
  setSize(DS(270, head + board * float(tasks.size()) + 10));
  put(this, slice("guide_npc_talk_box.png", {size().w, size().h - D(5)}), {.at = middle()});
  // Needs at least one task.
  addHead(tasks[0]);
  for (size_t i = 0; i < tasks.size(); i++) addTask(tasks[i], size().h - D(head + board * float(i)), claim);
}

void WInvitationCell::addHead(const WTaskServerInfo& first) {
  // In the order of Kind, which starts at 1, hence the - 1 below: Guests takes the first picture,
  // EachGuest the fourth. The kind must lie within 1 to 4, and the page groups only those.
  static constexpr const char* titles[] = {"cell_title_invite_friend.png", "cell_title_first_invitation.png",
                                           "cell_title_friend_upgrade.png", "cell_title_friend_invitation.png"};
  auto* ground = put(this, picture("cell_background.png"), {.at = {size().w / 2, size().h - D(6)}, .anchor = {.5f, 1}});
  const float top = ground->size().h;
  put(ground, picture(titles[first.kind - 1]), {.at = {D(8), top - D(5)}, .anchor = {0, 1}});
  put(ground, fitted(first.info->getActivityTime(), D(11), DS(110, 14), {.color = {255, 126, 0}}),
      {.at = {D(250), top - D(13)}, .anchor = {1, .5f}});
  auto parts = KCommonFunction::getArrformStringBySymbol(first.info->getActivitySubDescription(), "#");
  // Makes sure of two parts. A text without # gets an empty second one and stops after the plain
  // part; a third part is cut off.
  parts.resize(2);
  auto* line = put(ground, make<Node>(), {.at = {D(8), D(16)}});
  auto* plain = put(line, text(parts[0], D(11), {.color = {255, 216, 32}}), {.anchor = {0, .5f}});
  if (parts[1].empty()) return;
  const bool forFriends = first.kind == WTaskServerInfo::Guests || first.kind == WTaskServerInfo::GuestLevel;
  auto strong = text(parts[1], D(12), {.color = forFriends ? Color{255, 238, 158} : Color{254, 106, 245}});
  const Size size = strong->size();
  auto* plate = put(line, slice("parameter_black_min.png", {size.w + D(6), size.h + D(3)}),
                    {.at = {plain->size().w + D(3), 0}, .anchor = {0, .5f}});
  put(plate, strong, {.at = plate->middle()});
  // The right edge of the plate is the width of both texts together. A line wider than D(250)
  // shrinks as a whole, so one of D(300) is scaled by 250 / 300, about .83.
  const float width = plate->box().x + plate->size().w;
  if (width > D(250)) line->setScale(D(250) / width);
}

void WInvitationCell::addTask(const WTaskServerInfo& task, float top, const Call<void(int task)>& claim) {
  const bool running = task.state == WTaskServerInfo::Running;
  auto* ground = put(this, picture(running ? "rewards_cell_not_recieved.png" : "rewards_cell_recieved.png"),
                     {.at = {size().w / 2, top}, .anchor = {.5f, 1}});
  const bool counts = task.kind == WTaskServerInfo::Guests;
  // Guests tasks get 190 instead of 250 units, which leaves room for the plate with the progress
  // right behind the text.
  auto* told =
      put(ground, fitted(task.info->getInvitationTaskDescrption(), D(12), DS(counts ? 190 : 250, 15), {.color = black}),
          {.at = DP(9, 73), .anchor = {0, .5f}});
  if (counts) {
    auto* plate = put(ground, picture("reward_progress_base.png"),
                      {.at = {told->box().x + told->size().w + D(4), D(73)}, .anchor = {0, .5f}});
    put(plate, text(fmt("%d/%d", task.progress, task.info->getInvitationTaskGoal()), D(9)), {.at = plate->middle()});
  }

  std::vector<Ref<YDropNode>> rewards;
  std::vector<std::string> captions;
  for (auto& gift : task.gifts()) {
    rewards.push_back(gift.reward);
    captions.push_back(gift.caption);
  }
  put(ground, make<RewardBoard>(rewards, 0, captions), {.at = DP(5, 4), .anchor = {0, 0}});

  const Vec at = DP(232, 40);
  // Both 0 and 1 count as once. From 2 on the button is the one for all, and a badge tells the
  // number; 99 and above share one text.
  const bool once = task.claimable <= 1;
  // The lambda copies the id, because the task belongs to a list that is rebuilt with each answer
  // while the button may still be there.
  if (task.state == WTaskServerInfo::Finished)
    put(ground, LMenu::create(once ? "btn_may_recieve.png" : "btn_recieve_all.png"), {.at = at})
        ->setTarget([claim, id = task.id] { claim(id); });
  else put(ground, picture(running ? "btn_not_recieve.png" : "btn_have_recieved.png"), {.at = at});
  if (once) return;
  auto* badge = put(ground, picture("reward_progress_base.png"), {.at = DP(232, 16)});
  put(badge, text(task.claimable > 98 ? words("Z-592") : words("Z-591", task.claimable), D(10)),
      {.at = badge->middle()});
}
