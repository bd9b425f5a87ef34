#include "ui/dialog.h"

#include "ui/no_click.h"

#include <algorithm>

using namespace eng;

Ref<KBanlanceAlert> KBanlanceAlert::create(Size size, bool modal) { return make<KBanlanceAlert>(size, modal); }

KBanlanceAlert::KBanlanceAlert(Size size, bool modal) : Slice(findPicture("alertView_box.png")), blocks_(modal) {
  setSize(size);
  takeTouches({.priority = -128, .swallow = true});
  if (modal) LNoClickLayer::shareLNoAllClickLayer();
}

KBanlanceAlert::~KBanlanceAlert() { unblock(); }

void KBanlanceAlert::unblock() {
  if (std::exchange(blocks_, false)) LNoClickLayer::RemoveNoClickLayer();
}

void KBanlanceAlert::addBtn(Ref<LMenu> menu, Vec point, bool closes) {
  if (!menu) return;
  if (closes) closing_.push_back(menu);
  menu->setDelegate(this);
  if (blocks_) menu->setTouchDispatcher(true, -2000);
  put(this, menu, {.at = point});
}

void KBanlanceAlert::setDelegate(KBanlanceAlertDelegate* delegate) {
  delegate_ = {};
  delegate_.add(delegate);
}

void KBanlanceAlert::setTouchUpInSide(LMenu* menu, Vec) {
  if (std::none_of(closing_.begin(), closing_.end(), [=](auto& closing) { return closing.get() == menu; })) return;
  delegate_.tell(&KBanlanceAlertDelegate::eixtBalanceAlert, this);
  unblock();
  remove();
}
