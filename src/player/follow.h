#pragma once
// A hero or a piece of the player that a screen holds. It is always the one that the player has now, also after the
// lists came anew, and the screen hears when it changes and when it is gone:
//
//   Followed<KCardInfoModel> hero_{this, &Screen::show, [this] { closeScreen(this); }};
//
//   hero_ = card;
//   if (hero_) title_->setText(hero_->getCardInfo()->getCardName());
//
// Others' things, and those that are only shown as they might become, are held as they are. A screen that holds nothing
// itself, but shows heroes or equipment, hears of their changes by followBelongings(this, &Screen::refresh).
//
// Both tell at once of all that a frame brings. While the player waits for an answer they say nothing: what he has
// asked for stays as it was until the screen knows what has become of it.
#include "engine/io/notices.h"
#include "engine/scene/node.h"
#include "network/manager.h"
#include "player/card_system.h"
#include "player/equipment_system.h"

inline KCardInfoModel* presentOf(const KCardInfoModel& hero) {
  return KCardSystem::shareKCardSystem()->getCardInfoModelFromListByCardId(hero.getCardId());
}
inline KEquipInfoModel* presentOf(const KEquipInfoModel& piece) {
  return KEquipSystem::shareKEquipSystem()->getEquipInfoModelFromListByEquipId(piece.getEquipId());
}

inline void tellLater(eng::Node* screen, const std::string& name, eng::Call<void()> told) {
  screen->after(name, 0, {screen, [=] {
                            if (YNetManager::shareYNetManager()->awaits()) tellLater(screen, name, told);
                            else told();
                          }});
}
template <class Screen, class F> void followBelongings(Screen* screen, F changed) {
  const eng::Call<void()> told(screen, changed);
  eng::notices::on(screen, belongingsChanged, [=] { tellLater(screen, "belongings", told); });
}

template <class T> class Followed {
public:
  // For a member of its screen. Without `gone`, the member is empty once the player has it no more, and that is a
  // change like others; with it, the last state stays to be shown.
  template <class Screen, class Changed, class Gone = std::nullptr_t>
  Followed(Screen* screen, Changed changed, Gone gone = {})
      : screen_(screen), changed_(screen, changed), gone_(screen, gone), watcher_(eng::make<Watcher>(this)) {
    eng::notices::on(watcher_.get(), belongingsChanged, &Watcher::heard);
  }
  Followed(const Followed&) = delete;
  Followed& operator=(eng::Ref<T> thing) {
    held_ = std::move(thing);
    own_ = held_ && presentOf(*held_) == held_.get();
    return *this;
  }
  Followed& operator=(T* thing) { return *this = eng::Ref<T>(thing); }
  Followed& operator=(std::nullptr_t) { return *this = eng::Ref<T>(); }

  T* get() const {
    if (T* now = own_ ? presentOf(*held_) : nullptr) held_ = now;
    return held_.get();
  }
  operator eng::Ref<T>() const { return get(); }
  T* operator->() const { return get(); }
  T& operator*() const { return *get(); }
  explicit operator bool() const { return held_ != nullptr; }
  bool isOwn() const { return own_; } // the player's, as far as is known

private:
  struct Watcher : eng::Object { // ends with its member
    explicit Watcher(Followed* followed) : followed(followed) {}
    void heard() {
      if (followed->own_) tellLater(followed->screen_, name, {this, [this] { followed->look(); }});
    }
    Followed* followed;
    const std::string name = "follow " + std::to_string(std::uintptr_t(this));
  };
  void look() {
    if (!own_) return;
    if (T* now = presentOf(*held_)) {
      held_ = now;
      return changed_();
    }
    own_ = false;
    if (gone_) return gone_();
    held_ = nullptr;
    changed_();
  }

  eng::Node* screen_;
  eng::Call<void()> changed_, gone_;
  mutable eng::Ref<T> held_;
  bool own_ = false;
  eng::Ref<Watcher> watcher_;
};
