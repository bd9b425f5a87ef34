/*
 * Composes a card, a title, a mark and the player's name into one node that can be turned into a
 * picture. All parts are children of the frame and are laid out in its full size, and the frame as
 * a whole is then shown at half of it.
 */
#include "sharing/share_card.h"

#include "engine/draw/sprite.h"
#include "player/user.h"
#include "support/layout.h"
#include "ui/labels.h"

using namespace eng;

Ref<Node> framedCard(Ref<Node> card, std::string_view title) {
  auto whole = make<Node>();
  whole->setSize(DS(184, 264));
  auto* frame = put(whole.get(), slice("share/image_gframe_th.png", {}, CCPDefine::dCCRectMake(62, 125, 2, 5)),
                    {.at = whole->middle(), .z = 2, .scale = .5f});
  // At scale .5 the height of 505 becomes 252.5, which fits into the 264 of the whole.
  frame->setSize({frame->size().w, D(505)});
  const Size size = frame->size(), field{size.w - D(38), size.h - D(120)};
  put(frame, shade(black, 255, field), {.at = DP(17, 6), .anchor = {0, 0}, .z = -2});
  put(frame, slice("share_bg_shadow.png", {field.w + D(2), field.h}), {.at = DP(17, 56), .anchor = {0, 0}, .z = -1});
  put(frame, picture("share/share_icon_90.png"), {.at = DP(25.5f, 18), .anchor = {0, 0}, .z = 1});
  put(frame, fitted(title, D(16), DS(205, 22)),
      {.at = {size.w / 2, size.h - D(88)}, .z = 3, .color = Color{254, 211, 82}});
  // Within the halved frame, 2.8 shows the card at 1.4 times its size.
  put(frame, card, {.at = frame->middle() - DP(0, 35), .scale = 2.8f});
  auto* mark = put(frame, picture("share/thSablewind_icon.png"), {.at = DP(132, 35), .z = 1});
  mark->setPart(CCPDefine::dCCRectMake(24, 0, 125, 24));
  put(frame, fitted(KUserInformationModel::shareKUserInformationModel()->getUserNickName(), D(15), DS(105, 20)),
      {.at = {size.w - D(50), mark->at().y}, .anchor = {1, .5f}, .z = 1});
  return whole;
}
