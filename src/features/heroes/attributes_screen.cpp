// Which type of heroes is strong against which, and by how much.
#include "data/config.h"
#include "data/texts.h"
#include "engine/core/text.h"
#include "engine/text/label.h"
#include "navigation/detail_page.h"
#include "navigation/screens.h"
#include "support/layout.h"
#include "ui/labels.h"
#include "ui/rich_text.h"

#include <algorithm>
#include <cmath>

using namespace eng;

namespace {

// By how many per cent an attack of one type differs from the usual against another.
float difference(int attacker, int defender) {
  // Types count from 1 here, as in the configuration's keys. The sign is lost: factors of 1.2 and
  // 0.8 both give about 20, so the caller's wording has to say whether it is more or less.
  return std::abs(1 - config::real("Config_of_Attack_Defense", fmt("%d-%d", attacker, defender))) * 100;
}

Ref<Sprite> sign(int type) {
  auto shield = picture("card_hero/card_icon_box.png");
  put(shield.get(), picture(fmt("card_hero/card_icon_%d.png", type)), {.at = shield->middle() + DP(-1, 1)});
  return shield;
}

// Everything is drawn once in the constructor. The triangle and the lines below it both take their
// numbers from difference and follow the same circle of types, so they agree.
class LAttributeLayer : public DetailPage {
public:
  LAttributeLayer() : DetailPage("title_attribute.png") {
    const Vec centre = body->middle();
    addTriangle(put(body, picture("other/card_attribute_bg.png"), {.at = centre + DP(0, 90)}));

    auto* bar = put(body, slice("bg_title_second.png", DS(265, 23)), {.at = centre - DP(0, 7)});
    put(bar, fitted(words("B-696"), D(12), DS(250, 20)), {.at = bar->middle(), .color = Color{255, 255, 0}});
    auto* box = put(body, slice("bg_words.png", DS(260, 170)), {.at = {centre.x, D(130)}});
    put(box, fitted(words("B-694"), D(11), DS(240, 62), {.box = {D(240), 0}, .align = Align::Left}),
        {.at = {box->size().w / 2, box->size().h - D(10)}, .anchor = {.5f, 1}, .color = Color{195, 172, 156}});
    // Gives the pairs 1 against 2, 2 against 3 and 3 against 1, at the heights 84, 64 and 44.
    for (int i = 0; i < 3; i++) addLine(box, i + 1, i % 3 == 2 ? 1 : i + 2, 84 - 20 * float(i));
    put(box, fitted(words("B-695"), D(11), DS(240, 20)),
        {.at = {box->size().w / 2, D(18)}, .color = Color{158, 97, 156}});
  }

private:
  // Beside each of the three marks stands what it gains, and towards the middle how much less it takes.
  static void addTriangle(Node* triangle) {
    const Vec places[] = {DP(147, 50), DP(96, 130), DP(45, 50)}; // of fist, boot and eye
    const Vec middle = DP(96, 77);
    for (int type = 1; type <= 3; type++) {
      // The same circle as in the lines: 1 leads to 2, 2 to 3, and 3 back to 1. places has to be
      // in the order of the types.
      const int weaker = type % 3 + 1;
      // out points from the middle to the mark, and label scales it. For type 1 it is (51, -27):
      // .45 ends near (119, 65), between middle and mark, and 1.5 near (172, 36), beyond the mark.
      const Vec at = places[type - 1], out = at - middle;
      const auto label = [&](const char* key, float value, float far, Color color) {
        put(triangle, text(words(key, value, "%"), D(10)),
            {.at = middle + Vec{out.x * far, out.y * far}, .color = color});
      };
      // The attacker comes first: here the weaker type strikes this one, which is the damage
      // spared, and below this one strikes the weaker.
      label("A-038", difference(weaker, type), .45f, {227, 147, 45});
      label("A-039", difference(type, weaker), 1.5f, {44, 230, 230});
    }
  }

  static void addLine(Node* box, int attacker, int defender, float y) {
    const auto told = words("Z-774", difference(attacker, defender), difference(defender, attacker));
    float x = D(14);
    // Puts a part at x and moves x on by its scaled width and a gap of 3, so the order of the
    // calls is the order on the line.
    const auto next = [&](Ref<Node> part, float scale = 1) {
      put(box, part, {.at = {x, D(y)}, .anchor = {0, .5f}, .scale = scale});
      x += part->size().w * scale + D(3);
    };
    next(sign(attacker), .6f);
    auto against = text(words("A-206"), D(11));
    against->setColor({255, 255, 0});
    next(against);
    next(sign(defender), .6f);
    // Room is what remains of the box to the right of x, less a margin of 8. It is turned into
    // design units and back by D before it is compared with the measured width.
    const float room = CCPDefine::fValue(box->size().w - x) - 8, width = FuctionSet::getRetSize(told, 11).w;
    // Shrinks the type size to fit and does not enlarge it: if the text is 200 wide and the room
    // is 150, 11 becomes 8.25.
    FuctionSet::show(told, {x, D(y)}, box, 11 * std::min(1.f, D(room) / width));
  }
};

const screens::Row row("LAttributeLayer", [] { return make<LAttributeLayer>(); });

} // namespace
