/*
 * Lays out one chat message as a row: the speaker's name as an underlined button, the wrapped text
 * under it, both on a stretched ground. The labels are made before anything is placed, because the
 * row takes its height from them.
 */
#include "chat/message_row.h"

#include "data/texts.h"
#include "player/listed.h"
#include "support/layout.h"
#include "ui/buttons.h"
#include "ui/moving_label.h"

using namespace eng;

LBigHornChatCell::LBigHornChatCell(const LBigHornPlayer& message, Call<void()> nameTapped) {
  const bool own = isMe(message.userId);
  const std::string speaker = message.channel == PublicChat ? message.nickName + ":"
                              : own                         ? words("A-189", message.nickName)
                                                            : words("A-190", message.nickName);
  // Urgent goes before everything else and colours the text as well; otherwise the name depends on
  // who speaks and the text on whether a horn was used.
  const Color nameColor = message.isUrgent ? Color{255, 50, 50} : own ? Color{90, 160, 220} : Color{230, 180, 120};
  const Color textColor = message.isUrgent ? nameColor : message.isHorn ? Color{255, 210, 50} : Color{210, 210, 200};
  const float width = D(238), margin = D(12), room = width - 2 * margin;

  auto name = fittedName(speaker, D(13), room);
  auto said = text(message.text, D(13), {.box = {room, 0}, .align = Align::Left, .color = textColor});
  const Size nameSize = name->size();
  // The 25 units are 10 below the text, 10 above the name and 5 between the two, so they must
  // change together with the positions below.
  const float height = D(25) + nameSize.h + said->size().h;
  setSize({width, height});
  setTouchEnabled(false);

  auto* ground = put(this, slice("bg_horn_infor_grid_line.png", size(), {0, 0, D(244.5f), D(.5f)}),
                     {.at = middle(), .z = -1, .opacity = 127});
  ground->setSize(size());
  auto* button = put(this, LButton::create(nameSize), {.at = {margin, height - D(10)}, .anchor = {0, 1}});
  name->setColor(nameColor);
  button->setSprite(Normal, name);
  put(button, shade(nameColor, 255, {nameSize.w, D(1)}), {.at = DP(0, -2)});
  button->setTarget(nameTapped);
  put(this, said, {.at = {margin, D(10)}, .anchor = {0, 0}});
}
