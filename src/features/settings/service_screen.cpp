// How to reach customer care, and where players meet.
#include "navigation/framed_screen.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/labels.h"

using namespace eng;

// Writes twelve fixed lines, centred and one below the other, on the framed ground. The first is a
// larger heading with its own distance from the top; the others get theirs from their index.
struct GService : FramedScreen {
  GService() : FramedScreen("option_ui/service_communication.png") {
    constexpr Color pink{220, 170, 180};
    const char* lines[] = {"客服信息：",
                           "客服工作时间 周一至周五 10:00-19:00",
                           "客服账号一：herocards-care-1",
                           "客服账号二：herocards-care-2",
                           "客服电话：000-0000-0000",
                           "客服邮箱：care@herocards.example",
                           "更多参与",
                           "官方网站：herocards.example",
                           "官方微博一：@herocards",
                           "官方微博二：@herocards-news",
                           "官方公众号：herocards",
                           "玩家群：100001、100002、100003"};
    const float top = ground->size().h;
    float y = 60;
    for (int i = 0; i < 12; i++) {
      // Distances from the top: 60 for the first, 85 for i = 1, 145 for i = 5, then 170 for i = 6,
      // a step of 25 instead of 15.
      if (i) y = 15 * float(i) + (i < 6 ? 70 : 80); // what players join stands apart
      put(ground, fitted(lines[i], D(i ? 12 : 14), DS(280, 18), {.font = "Arial", .color = pink}),
          {.at = {ground->size().w / 2, top - D(y)}});
    }
  }
};
static const screens::Row row("GService", [] { return make<GService>(); });
