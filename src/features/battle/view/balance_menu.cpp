/*
 * Shows the menu after a battle: buttons chosen by how it ended, the ranking of friends and
 * pictures to share. After a won stage the constructor compares the player's rank before and after
 * the new score; if it rose, a title and fireworks come first, otherwise the buttons come at once.
 * Presses go through btnCallback, which handles sharing and ranking here and passes the rest to
 * the delegate. The buttons share one node, hidden as a whole while the ranking is open.
 */
#include "battle/view/balance_menu.h"

#include "battle/view/congratulation.h"
#include "battle/view/rank_row.h"
#include "data/config.h"
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/core/text.h"
#include "engine/io/sound.h"
#include "engine/scene/stage.h"
#include "engine/text/digits.h"
#include "engine/text/label.h"
#include "platform/guest_binding.h"
#include "platform/platform_service.h"
#include "player/user.h"
#include "sharing/picture.h"
#include "support/layout.h"
#include "ui/champion.h"
#include "ui/labels.h"

using namespace eng;

static bool canShare() { return VJPlatformService::sharedVJPlatformService()->isPlatformInstalled(FacebookPlatform); }

KBalanceMenu::KBalanceMenu(int score, int level, tBalanceMenuType type) : type_(type), score_(score) {
  for (auto name : {"words_default", "words_default2", "button_bg_default", "usually_1_default", "usually_2_default",
                    "usually_3_default"})
    sheets_.emplace_back(fmt("%s.plist", name));
  setSize(CCPDefine::getWindowSize());
  buttons_ = put(this, make<Node>());

  if (type_ == WonStage) {
    auto* friends = KFriendConnectionServer::shareKFriendConnectionServer();
    // The old rank has to be read before the score is entered and the new one after it, or no rise
    // would show.
    oldRank_ = friends->getRankWithUID("MyId");
    friends->updataRankInfoWithId("MyId", score, level);
    newRank_ = friends->getRankWithUID("MyId");
  }
  if (risen() > 0) {
    addRankUpTitle();
    rankUpAnimation();
  } else initMenu();
}

// "You passed 3 friends!", with fireworks.
void KBalanceMenu::addRankUpTitle() {
  const Ref<Node> parts[]{picture("banlance_rankup_words_1.png"),
                          digits(fmt("%d", risen()), "other/banlance_rankup_number.png", DS(13, 19)),
                          picture("banlance_rankup_words_2.png")};
  float width = 0;
  for (auto& part : parts) width += part->size().w;
  // Each part is anchored at its left edge, so x moves on by its width. Widths of 100, 30 and 70
  // in a window of 320 start at 60, 160 and 190.
  float x = (size().w - width) / 2;
  for (auto& part : parts) {
    put(this, part, {.at = {x, D(155)}, .anchor = {0, .5f}, .z = 6});
    x += part->size().w;
  }
}

void KBalanceMenu::rankUpAnimation() {
  sound::effect("audio/qingzhuyinxiao.mp3");
  const auto burst = [this](float wait, float x, float y) {
    return YParticleSequence::create(
        {YParticleDelay::create(wait), YParticleShow::create("A0055_01.plist", middle() + DP(x, y), 1)});
  };
  // The four bursts run side by side, each after its own wait; initMenu is next in the sequence,
  // so the buttons appear only when the fireworks are over.
  YParticleSequence::create(
      {YParticleSpawn::create({burst(0, 70, 90), burst(.3f, -90, -10), burst(.6f, -40, 60), burst(.85f, 85, -35)}),
       YParticleCallfunc::create({this, &KBalanceMenu::initMenu})})
      ->startActionIn(this, 7);
}

// Buttons

void KBalanceMenu::initMenu() {
  // Cases that break share the continue button at the end; WonStage and LostTower return because
  // they place their whole set themselves.
  switch (type_) {
  case WonStage:
    addBtn(RankButton, -100);
    if (canShare()) addBtn(ParadeButton, 0);
    addBtn(ContinueButton, 100);
    // After a rise the ranking opens unasked and hides the buttons just added.
    if (risen() > 0) callback_rankAlert();
    return;
  case PassedFloor: addBtn(EmbattleButton, -50); break;
  case LostTower: addBtn(ReliveButton, -50); return addBtn(ExitButton, 50);
  case PassedTenthFloor:
  case WonArena:
    if (canShare()) addBtn(ParadeButton, -50);
    break;
  case WonGuildBattle: addBtn(ParadeButton, -50); break;
  }
  addBtn(ContinueButton, 50);
}

void KBalanceMenu::addBtn(tBalanceMenuBtnTag tag, float x) {
  // Indexed by the tag, so the order has to match tBalanceMenuBtnTag.
  constexpr const char* names[]{"rank", "parade", "continue", "embattle", "relive", "exit"};
  auto button = LButton::create(fmt("btn_%s_img.png", names[tag]));
  button->setSprite(Normal, picture(fmt("btn_%s.png", names[tag])), {button->size().w / 2, 0});
  button->setTarget(this, [=, this] { btnCallback(tag); });
  put(buttons_, button, {.at = {size().w / 2 + D(x), D(100)}, .tag = tag});
}

void KBalanceMenu::btnCallback(tBalanceMenuBtnTag button) {
  // Sharing does not look at locked; the other buttons do nothing while it is set.
  if (button == ParadeButton) {
    if (VJGuestBinding::mayShare()) share(shareText(), true);
  } else if (!locked) {
    if (button == RankButton) callback_rankAlert();
    else delegate_.tell(&KBalanceMenuDelegate::eixtBalanceMenu, int(type_), int(button));
  }
}

void KBalanceMenu::eixtBalanceAlert(KBanlanceAlert*) {
  // Without this, callback_rankAlert would take the list for still open and refuse to show it
  // again.
  ranking_ = nullptr;
  buttons_->setVisible(true);
}

// Friends by score

static constexpr float rowWidth = 240, listHeight = 170, rowHeight = listHeight / 3;

void KBalanceMenu::callback_rankAlert() {
  if (ranking_) return;
  buttons_->setVisible(false); // until it has been read
  // Kept in a member because rankRow looks friends up in it by index when the list asks for a row.
  ranked_ = KFriendConnectionServer::shareKFriendConnectionServer()->getRankListWithSort();
  auto* box = put(this, KBanlanceAlert::create(DS(276, 282)), {.at = middle() + DP(0, 70), .z = 10});
  box->setDelegate(this);
  ranking_ = box;
  const Size size = box->size();
  box->addBtn(captioned("btn_confirm_normal.png", DS(80, 39)), {size.w / 2, D(40)}, true);
  put(box, picture("btn_rank.png"), {.at = {size.w / 2, size.h - D(30)}});
  const Vec ground = box->middle() + DP(0, 9);
  put(box, slice("banlance_rank_list_bg.png", DS(rowWidth - 10, listHeight + 2)), {.at = ground});

  auto* list = put(box, LTableView::create(D(listHeight)), {.at = ground - DP(rowWidth / 2, listHeight / 2 - .5f)});
  list->setRows({this, [this] { return int(ranked_.size()); }}, {this, &KBalanceMenu::rankRow});
  list->setIndicatorPointOff(-D(13));
  // His own row in the middle.
  const int own = newRank_ - 1, perPage = list->getMaxNumberOfPages();
  // Ranks start at 1, rows at 0. With newRank_ 8 and 3 rows to a page, own is 7: page 2, and an
  // offset of 1 + 2 = 3 row heights.
  list->setPage(own / perPage);
  list->setNodePosY(float(own % perPage + 2) * D(rowHeight));
}

Ref<LTableViewCell> KBalanceMenu::rankRow(int index) {
  const auto& about = *ranked_[size_t(index)];
  auto row = KRankListCell::create(DS(rowWidth, rowHeight), about);
  const int place = index + 1;
  if (place <= 3) {
    auto medal = picture(fmt("friend_rank_%d.png", place));
    const Vec at{medal->size().w / 2 + D(13), row->size().h / 2 + D(7)};
    put(row.get(), medal, {.at = at});
  } else {
    // Digits shrink as their number grows, to keep the place narrow: at 19 a digit, 12 takes 30.4,
    // 123 takes 34.2 and 1234 takes 38.
    const float scale = place < 10 ? 1 : place < 100 ? .8f : place < 1000 ? .6f : .5f;
    put(row.get(), digits(fmt("%d", place), "other/banlance_rank_list_number.png", DS(19, 26)),
        {.at = DP(place < 10 ? 26 : 21, 36), .anchor = {.5f, .5f}, .scale = scale});
  }
  // Those he has just overtaken: after a rise from 8 to 5 these are places 6, 7 and 8, while his
  // own row, 5, is left out.
  const bool passed = place > newRank_ && place <= oldRank_;
  if (passed && about.getFriendshipType() == 1 && canShare()) {
    auto button = LButton::create("friend_parade_icon.png");
    auto word = picture("btn_parade.png");
    word->setScale(.7f);
    button->setSprite(Normal, word, {button->size().w / 2, D(5)});
    button->setTarget(this, [this] { share(words("A-128", risen()), false); });
    const float x = D(rowWidth - 20) - button->size().w / 2;
    put(row.get(), button, {.at = {x, D(30)}, .z = 30});
  }
  decorateChampion(row.get(), about.getUserId());
  return row;
}

void KBalanceMenu::callback_paradeAlert(const KFriendModel& passed) {
  const std::string message = fmt(config::text("Config_of_Share_BeyondFriend"), std::to_string(score_));
  auto* box = put(this, KCongratulateAlert::create(DS(280, 225)), {.at = middle(), .z = 10});
  const Size size = box->size();
  auto tell = LMenu::create("bg_alert_1-1.png", "bg_alert_1-2.png");
  tell->setSize(DS(90, 39));
  tell->setSprite(picture("btn_title_share.png"));
  // The message and id are copied into the callback, which runs on a later press, when the friend
  // passed by reference may be gone. An empty id sends nothing.
  tell->setTarget([message, friendId = passed.getOpenID()] {
    if (!friendId.empty()) VJPlatformService::sharedVJPlatformService()->shareViaServer(friendId, message, {}, 0);
  });
  box->addBtn(tell, {size.w / 2 - D(60), D(52)}, true);
  box->addBtn(captioned("btn_cancel_normal.png", DS(90, 39)), {size.w / 2 + D(60), D(52)}, true);

  const Vec at = box->middle();
  auto icon = picture("share/share_icon_90.png");
  // Half the width of icon, gap and text box together, so that the pair is centred. An icon 65
  // wide gives 105 + 3 = 108 to each side, which leaves a gap of 6.
  const float half = (icon->size().w + D(145)) / 2 + D(3);
  put(box, icon, {.at = {at.x - half, at.y}, .anchor = {0, .5f}});
  auto* ground = put(box, slice("bg_words.png", DS(145, 70)), {.at = {at.x + half, at.y}, .anchor = {1, .5f}});
  put(ground, text(message, D(11.5f), {.box = DS(139, 64), .align = Align::Left}), {.at = ground->middle()});
}

// Pictures to share

std::string KBalanceMenu::shareText() const {
  // Covers the endings for which initMenu offers the parade button; a new one there needs its text
  // here.
  switch (type_) {
  case WonStage: return config::text("Config_of_Share_BattleScore");
  case PassedTenthFloor: return fmt(config::text("Config_of_Tower_Passeach10"), towerFloor);
  case WonArena: return config::text("PVP_SCORE_WIN_TXT");
  case WonGuildBattle: return words("A-293");
  default: return "";
  }
}

// The battle as it stands, without buttons and shade, and with the player's name.
void KBalanceMenu::share(const std::string& text, bool withRanking) {
  std::vector<Node*> hidden{buttons_, hiddenShade.get(), withRanking ? nullptr : ranking_.get()};
  // Only what is visible now may be shown again afterwards. While the ranking is open the buttons
  // are already hidden, and restoring them too would bring them up under it.
  std::erase_if(hidden, [](Node* node) { return !node || !node->visible(); });
  Ref<Node> three;
  // The picture shows the first three rewards in place of the full list; if there are none to put
  // there, the list itself stays in view.
  if (auto* rewards = as<FloorRewards>(child(RewardsTag)))
    if ((three = rewards->firstThree())) {
      hidden.push_back(rewards);
      put(this, three, {.at = rewards->at(), .z = 10});
    }
  for (auto* node : hidden) node->setVisible(false);
  auto* mark = put(this, watermark());
  // Taken between hiding and restoring, with the watermark in place. The sharing layer is added
  // last, so it is not in the picture itself.
  auto photo = snapshot(stage().running(), size(), black, 255);
  mark->remove();
  if (three) three->remove();
  for (auto* node : hidden) node->setVisible(true);
  put(this, KShareImgLayer::create(photo, text, ShareScore), {.z = 10});
}

Ref<Node> KBalanceMenu::watermark() const {
  auto mark = make<Node>();
  const float w = size().w;
  if (type_ == WonStage) {
    put(mark.get(), picture("share/firecracker_pic.png"), {.at = {w / 2, D(280)}, .scale = 1.65f});
    put(mark.get(), picture("share/light_pic.png"), {.at = {w / 2, D(410)}});
  }
  put(mark.get(), shade(black, 229, {w, D(30)}));
  auto name = picture("share/thSablewind_icon.png");
  name->setPart(CCPDefine::dCCRectMake(24, 0, 125, 24));
  put(mark.get(), name, {.at = DP(70, 15), .anchor = {0, .5f}});
  // Anchored at its right end, so names of different lengths end at the same distance from the
  // edge.
  put(mark.get(), fitted(KUserInformationModel::shareKUserInformationModel()->getUserNickName(), D(13), DS(100, 20)),
      {.at = {w - D(25), D(15)}, .anchor = {1, .5f}});
  return mark;
}
