/*
 * Shows one prop, or a pile of the same kind, in a pop-up and sends requests to use it. A tap goes
 * from use() through mayUse(), which may tell or ask the player first, to one request per prop;
 * the answers come back through answered() and used(). left_ holds the props still to be used, and
 * count(), the buttons and the closing of the pop-up all go by it. Closing waits while a message
 * is up, and asks the server for the prop list again if used_ was set.
 */
#include "equipment/prop_detail.h"

#include "data/texts.h"
#include "navigation/screens.h"
#include "player/card_system.h"
#include "player/equipment_system.h"
#include "player/follow.h"
#include "player/levels.h"
#include "player/user.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "ui/alerts.h"
#include "ui/buttons.h"
#include "ui/countdown.h"
#include "ui/effects.h"
#include "ui/labels.h"

#include <algorithm>

using namespace eng;

static const screens::Row row("KRewardItemDetail", [](const Value& prop) {
  return make<KRewardItemDetail>(prop.as<KRewardItemInfoModel>());
});

// What props of some types do.
enum Effect { Heroes = 2, Equipment, Horns = 7, ExpTime, CoinTime, HeroRoom, EquipRoom, Vigour, Energy };

static constexpr Color head{228, 202, 202}, ink{255, 233, 110};
static auto* bag() { return KEquipSystem::shareKEquipSystem(); }

// A prop in a preview has no entry in the bag under its id, so it does not count as own.
static bool isOwn(const KRewardItemInfoModel& prop) {
  return bag()->getRewardItemInfoModelFromListById(prop.getRewardItemId());
}

KRewardItemDetail::KRewardItemDetail(Ref<KRewardItemInfoModel> prop)
    : DetailPage("title_reward_item.png"), prop_(std::move(prop)) {
  if (prop_->getRewardItemId() == KRewardItemInfoModel::pileId) left_ = prop_->getRewardItemsArr();
  else left_ = {prop_};
  const KRewardItemInfo& info = *prop_->getRewardItemInfo();
  if (auto icon = tryPicture("icon_item/" + info.getIconFileName())) {
    auto* face = put(body, icon, {.at = DP(78, 350)});
    put(face, tryPicture(fmt("card_hero/smallRim%d.png", info.getQuality())), {.at = face->middle()});
  }

  const auto title = [&](const std::string& words, Vec at, float width) {
    outline(put(body, fitted(words, D(13), DS(width, 20)), {.at = at, .z = 1, .color = head}), D(1.5f));
  };
  put(body, slice("bg_title_second.png", DS(143, 23)), {.at = DP(188, 390)});
  title(info.getRewardItemName(), DP(188, 390), 132);
  const auto line = [&](float y) {
    return put(body, slice("recharge_pay_price_bar.png", DS(140, 24)), {.at = DP(188, y)});
  };
  // Returns the empty label behind the caption, placed by the caption's measured width. refresh()
  // fills it in later.
  const auto pair = [&](Node* bar, std::string_view caption) {
    auto* words = put(bar, text(::words(caption), D(10)), {.at = DP(20, 12), .anchor = {0, .5f}, .color = ink});
    return put(bar, text("", D(10)),
               {.at = {words->at().x + words->size().w + D(8), D(12)}, .anchor = {0, .5f}, .color = ink});
  };
  number_ = pair(line(360), "B-599");
  // Too low a level only turns the line red. The button stays, and the server's LevelTooLow answer
  // brings the message.
  const bool low = KExpLevelSystem::shareKExpLevelSystem()->getLevel() < info.getNeedLev();
  put(line(330), text(words("Z-745", info.getNeedLev()), D(10)),
      {.at = DP(20, 12), .anchor = {0, .5f}, .color = low ? Color{255, 0, 0} : ink});
  life_ = pair(line(300), "L-134");

  put(body, slice("recharge_pay_price_bar.png", DS(235, 24)), {.at = DP(160, 260)});
  title(words("B-608"), DP(160, 260), 200);
  auto* box = put(body, slice("bg_words.png", DS(235, 130)), {.at = DP(160, 170)});
  put(box, fitted(info.getDescription(), D(9.5f), DS(222, 120), {.box = DS(222, 0), .align = Align::Left}),
      {.at = DP(7, 123), .anchor = {0, 1}});
  // left_ must be filled by now, since count() decides whether there is a second button.
  addButtons();
  refresh();
  // A prop that is only shown must not follow the bag: look() would drop it from left_ as not own
  // and close the pop-up.
  if (!left_.empty() && isOwn(*left_[0])) followBelongings(this, &KRewardItemDetail::look);
}

void KRewardItemDetail::addButtons() {
  enum { Unusable, OneByOne, AlsoAll };
  const int type = prop_->getRewardItemInfo()->getUseType();
  if (type == Unusable) return;
  // Two buttons stand 53 to either side of 160, at 107 and 213. A single one takes the middle.
  const bool both = type == AlsoAll && count() > 1;
  const auto add = [this](const char* caption, float x, Amount amount) {
    put(body, captioned(caption, DS(100, 39), {this, [=, this] { use(amount); }}), {.at = DP(x, 75)});
  };
  add("btn_reward_item_use_normal.png", both ? 107 : 160, One);
  if (both) add("btn_reward_item_use_all_normal.png", 213, All);
}

int KRewardItemDetail::count() const {
  const bool one = left_.size() == 1 && left_[0] == prop_; // or several that are only shown as one
  return one ? prop_->getStackCount() : int(left_.size());
}

// The largest unit of time only. In a preview, the deadline is a length in minutes.
std::string lifeOf(const KRewardItemInfoModel& prop) {
  static constexpr int64_t minute = 60, hour = 60 * minute, day = 24 * hour;
  // The deadline is either a moment on the device's clock or, with a time type, a length. A length
  // of 90 minutes becomes 5400 seconds and is shown as hours.
  const int end = prop.getRewardItemDeadLine();
  if (end < 0) return words("Z-738");
  const int64_t left = prop.getRewardItemTimeType() ? end * minute : end - KUserInformationModel::deviceTime();
  if (left < 0) return words("A-180");
  // Less than a minute is raised to a full one, so that 20 seconds left do not show as zero
  // minutes.
  return timeText(std::max(left, minute),
                  {{day, "A-173", {int(day)}}, {hour, "A-182", {int(hour)}}, {minute, "A-183", {int(minute)}}});
}

// Negative deadlines never run out, and a length in a preview is no moment that could have passed.
bool KRewardItemDetail::hasExpired() const {
  const int end = prop_->getRewardItemDeadLine();
  return end >= 0 && !prop_->getRewardItemTimeType() && end < KUserInformationModel::deviceTime();
}

void KRewardItemDetail::refresh() {
  number_->setText(fmt("%d", count()));
  life_->setText(lifeOf(*prop_));
}

// Some may have been used without an answer.
void KRewardItemDetail::look() {
  // Props can leave the bag by other ways than this pop-up, so left_ is compared with the bag
  // anew. While a message is up the pop-up stays; tell() closes it afterwards.
  std::erase_if(left_, [](auto& prop) { return !isOwn(*prop); });
  refresh();
  if (left_.empty() && !telling_) leave();
}

void KRewardItemDetail::leave() {
  // Closing may release the last other reference, and used_ is still read after it.
  Ref<Node> keep(this);
  closeScreen(this);
  if (used_) KEquipConnectionServer::shareKEquipConnectionServer()->protocol_227_rewardItemList();
}

void KRewardItemDetail::tell(std::string_view message) {
  // Using a whole pile can bring many answers. The first message is shown and those that come
  // while it is up are dropped, so five answers do not stack five alerts.
  if (std::exchange(telling_, true)) return;
  alert(message, {this, [this] {
                    telling_ = false;
                    if (left_.empty()) leave();
                  }});
}

// Using

void KRewardItemDetail::use(Amount amount) {
  if (!mayUse(amount)) return;
  if (amount == One) sendOne();
  else sendAll();
}

// Where a question is asked this returns false, as the request is then sent by the question's own
// callback. Returning true as well would send it twice.
bool KRewardItemDetail::mayUse(Amount amount) {
  const KRewardItemInfo& info = *prop_->getRewardItemInfo();
  const Call<void()> send{this, &KRewardItemDetail::sendOne};
  if (hasExpired()) {
    used_ = true; // the server has taken it away
    refresh();
    tell("B-621");
    return false;
  }
  // A prop that costs another one, its key, is used singly only after a question. Without a key in
  // the bag the question leads to the shop instead, and nothing is sent.
  if (const int key = info.getCostItemSerialNum(); key && amount == One) {
    static constexpr int propsOfShop = 2;
    const auto* keyInfo = bag()->getRewardItemList()->getRewardItemInfoBySerialNum(key);
    const std::string keyName = keyInfo ? keyInfo->getRewardItemName() : "";
    const bool has = std::ranges::any_of(bag()->getRewardItemInfoModelList(), [=](auto& prop) {
      return prop->getRewardItemInfo()->getRewardItemSerialNum() == key;
    });
    if (has) {
      ask(words("B-610", info.getRewardItemName(), keyName), send);
    } else {
      auto question = ask(words("B-664", keyName), [] { pushScreen(screen("LPeckGiftsLayer", propsOfShop)); });
      question->changeButtonSprite(0, "bg_alert_1-1.png", "bg_alert_1-2.png");
      question->changeButtonSprite(1, "bg_alert_2-1.png", "bg_alert_2-2.png");
    }
    return false;
  }
  const int type = info.getRewardItemType();
  if (type != Vigour && type != Energy) return true;
  const auto* vigor = KVigorSystem::shareKVigorSystem();
  const int now = type == Vigour ? vigor->getVigor() : vigor->getEnergy();
  const int most = type == Vigour ? vigor->getVigorMaxLimit() : vigor->getEnergyMaxLimit();
  // A full store is turned down before the division, which also keeps a limit of 0 from being
  // divided by. Otherwise the share is rounded down: 45 of 120 is shown as 37 percent.
  if (now >= most) alert(type == Vigour ? "B-612" : "B-613");
  else ask(words(type == Vigour ? "B-665" : "B-614", now, now * 100 / most), send);
  return false;
}

void KRewardItemDetail::sendOne() {
  // The answers shorten left_, so each further tap takes the next member of the pile.
  if (!left_.empty()) send(*left_[0]);
}

void KRewardItemDetail::sendAll() {
  const auto all = left_; // answers take them away
  for (auto& prop : all) send(*prop);
}

// Each prop gets a request and an answer of its own. The answer names the prop by id, so the order
// of the answers does not matter.
void KRewardItemDetail::send(const KRewardItemInfoModel& prop) {
  KEquipConnectionServer::shareKEquipConnectionServer()->protocol_228_useRewardItem(
      prop.getRewardItemId(), {this, &KRewardItemDetail::answered});
}

void KRewardItemDetail::answered(const PropUsed& done) {
  enum { Used, Expired, LevelTooLow, NotNow, NoRoom, Gone, AtMost };
  const int type = prop_->getRewardItemInfo()->getRewardItemType();
  // In both cases the bag still lists a prop that the server no longer has, so the list must be
  // asked for again on closing.
  used_ |= done.result == Expired || done.result == Gone;
  switch (done.result) {
  case Used: return used(done.propId, toInt64(done.value));
  case Expired: return tell("B-621");
  case LevelTooLow: return tell("Z-744");
  case NotNow: return tell("B-623");
  case NoRoom: return tell(type == Heroes ? "B-624" : type == Equipment ? "B-625" : "B-626");
  case Gone: return tell("B-627");
  case AtMost: return tell(type == HeroRoom ? "B-629" : "B-628");
  default: return;
  }
}

void KRewardItemDetail::used(const std::string& id, int64_t value) {
  const auto prop = std::ranges::find(left_, id, [](auto& own) { return own->getRewardItemId(); });
  // look() may have dropped the prop before its answer came. Then there is nothing left to count
  // down.
  if (prop == left_.end()) return;
  left_.erase(prop);
  used_ = true;
  refresh();

  auto* user = KUserInformationModel::shareKUserInformationModel();
  // The meaning of the value depends on the type: a new total for horns and room, a point in time
  // for the two buffs. As a total it is held within int, so 3000000000 becomes 2147483647 and a
  // negative value 0.
  const int number = int(std::clamp<int64_t>(value, 0, INT32_MAX));
  // The buffs take a remaining length, so the end is converted to the device's clock and the
  // present time taken off. Only the two buff cases below use it.
  const int seconds = int(user->toDevice(value) - KUserInformationModel::deviceTime());
  switch (prop_->getRewardItemInfo()->getRewardItemType()) {
  case Horns: user->setHornToHaveNumber(number); return tell("B-615");
  case ExpTime: user->setBuffLimitTime(seconds, KUserInformationModel::ExpBuff); return tell("B-618");
  case CoinTime: user->setBuffLimitTime(seconds, KUserInformationModel::CoinBuff); return tell("B-619");
  case HeroRoom: KCardSystem::shareKCardSystem()->setCardPackLimit(number); return tell("B-616");
  case EquipRoom: bag()->setEquipPackLimit(number); return tell("B-617");
  case Vigour: return tell("B-620");
  default:
    // Types without a message of their own close the pop-up here when the last prop is used; the
    // others close it through tell().
    if (left_.empty()) leave();
  }
}
