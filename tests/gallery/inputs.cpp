#include "page.h"
#include "ui/count_down_alert.h"
#include "ui/cursor_text_field.h"

using namespace eng;

static Page locked("count-down alert", [](Scene*) { KCountDownAlert::create(3, "A-015"); });
static Page fields("cursor text field", [](Scene* scene) {
  float y = 400;
  for (const char* text : {"", "Written", "We meet every evening at the northern gate and fight",
                           "每天晚上我们在北门集合一起战斗欢迎所有的勇士加入"}) {
    auto* box = put(scene, slice("bg_words.png", DS(220, 80)), {.at = DP(160, y)});
    auto* field = put(box, make<NCursorTextField>("Tell about your guild", D(15), DS(210, 50)), {.at = DP(110, 40)});
    field->open();
    field->insert(text);
    field->setText(std::string(field->text()));
    y -= 100;
  }
});
