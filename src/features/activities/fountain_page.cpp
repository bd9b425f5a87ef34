// A well that fills at noon and in the evening. Who drinks from it gets vigour.
#include "data/texts.h"
#include "effects/steps.h"
#include "engine/draw/sheet.h"
#include "navigation/content_page.h"
#include "navigation/screens.h"
#include "player/vigor.h"
#include "support/layout.h"
#include "tasks/tasks.h"
#include "ui/buttons.h"
#include "ui/effects.h"

#include <algorithm>

using namespace eng;

namespace {

YTaskSystem* tasks() { return YTaskSystem::shareYTaskSystem(); }

// Two sources drive the page: the task list decides whether the well looks full and can be used,
// and the vigour system feeds the line of text at the bottom. Drinking claims the task that is
// due; the looks change when the task list reports back.
class KVigorFountainLayer : public RMessageContentBaseLayer,
                            public YTaskSystemNotification,
                            public KVigorSystemNotification {
public:
  KVigorFountainLayer() {
    // Half the extra height is added to every place, which keeps the arrangement together in the
    // middle of taller screens.
    const float x = size().w / 2, up = CCPDefine::extraHeight() / 2;
    const Vec well{x, D(229) + up};
    put(this, picture("vigorfountain_leafage.png"), {.at = {x, D(275) + up}});
    put(this, picture("vigorfountain_tittle.png"), {.at = {x, D(345) + up}});
    put(this, picture("vigorfountain_empty_well.png"), {.at = well});
    little_ = put(this, picture("vigorfountain_water_little.png"), {.at = well});
    little_->run(KCommonFunction::glint(.8f, 255, 0, 1, 0));
    full_ = put(this, picture("vigorfountain_water_full.png"), {.at = well});
    auto* slot = put(this, picture("vigorfountain_slot.png"), {.at = {x, D(102) + up}, .scale = .85f});
    icon_ = put(this, picture("shopicon/gift_physical_recover_icon.png"), {.at = slot->at() + DP(0, 1)});
    drink_ = put(this, LMenu::create("button_bg_max.png", "button_bg_max_pressed.png"), {.at = {x, D(42) + up}});
    drink_->setSize(DS(100, 45));
    drink_->setSprite(picture("btn_reward_item_use_normal.png"));
    drink_->setTarget(this, &KVigorFountainLayer::drink);
    vigour_ = put(this, text("", D(10), {.color = {150, 212, 17}}), {.at = {x, D(11) + up}});

    tasks()->registerNotificationList(this);
    KVigorSystem::shareKVigorSystem()->registerNotificationList(this);
    // Both are called by hand to fill the page before any answer comes. They use the label, the
    // pictures and the button, so these must have been made by now.
    vigorNotification();
    taskListNotification();
    tasks()->requestList();
  }

private:
  // Looked up anew for each use and not kept, because the tasks may change between two
  // notifications.
  static YTaskInfoModel* due() {
    for (auto& task : tasks()->getTaskInfoModelListByStrainer(ViewFountain))
      if (task->isClaimable()) return task.get();
    return nullptr;
  }

  void vigorNotification() override {
    const auto* vigour = KVigorSystem::shareKVigorSystem();
    // A limit of 0 would divide by zero below. The product is taken in 64 bits and rounded down:
    // 50 of 120 gives 41 percent, and 150 of 120 gives 125.
    const int now = vigour->getVigor(), most = std::max(1, vigour->getVigorMaxLimit());
    vigour_->setText(words("Z-844", now, int(int64_t(now) * 100 / most)));
  }

  void taskListNotification() override {
    const bool full = due();
    little_->setVisible(!full);
    full_->setVisible(full);
    icon_->setColor(full ? white : Color{166, 166, 166});
    drink_->setTouchEnabled(full);
    // The list may report several times while the well is full; glow_ makes sure that the
    // particles are started once.
    if (full && !glow_) {
      glow_ = put(this, make<Node>(), {.z = 10});
      const auto always = [this](const char* file, float linger) {
        return YParticleShow::create(file, full_->at(), -1, linger);
      };
      YParticleSpawn::create({YParticleSequence::create({YParticleDelay::create(.2f), always("A0098_02.plist", 2)}),
                              always("A0098_03.plist", 0)})
          ->startActionIn(glow_);
    }
    // The pointer is emptied along with the removal, so the next filling starts a new glow.
    if (!full && glow_) std::exchange(glow_, nullptr)->remove();
  }

  void drink() {
    // The task may have run out since the button was enabled. Then nothing is claimed and the
    // looks are brought up to date.
    if (auto* task = due()) tasks()->getTaskRewardByTaskId(task->getTaskId(), {}, "B-317");
    else taskListNotification();
  }

  const Sheet sheet_{"vigor_fountain.plist"};
  Node *little_, *full_, *icon_, *glow_ = nullptr;
  LMenu* drink_;
  Label* vigour_;
};
const screens::Row row("KVigorFountainLayer", [] { return make<KVigorFountainLayer>(); });

} // namespace
