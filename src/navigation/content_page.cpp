#include "navigation/content_page.h"

#include "navigation/framed_screen.h"
#include "navigation/tab_hub.h"
#include "support/layout.h"
#include "ui/table_view.h"

using namespace eng;

RMessageContentBaseLayer::RMessageContentBaseLayer() { setSize(TabHub::getRoom()); }

LTableView* RMessageContentBaseLayer::addList(float below, float above) {
  auto* frame = put(this, insetFrame({size().w, size().h - D(below + above)}),
                    {.at = {size().w / 2, D(below)}, .anchor = {.5f, 0}});
  auto* list = put(frame, LTableView::create(frame->size().h - D(2)), {.at = DP(1, 1)});
  list->setGestureLockState(true);
  list->setIndicatorPointOff(-D(3));
  list->setIndicatorScaleX(1.3f);
  return list;
}
