"""Cards: their frames, faces and backs."""
import math

from frame import ring
from marks import mark
from palette import *
from plates import GROUND, SLOT, strip, stud

# Emblem and colour of the ten kinds of backs that turn over in a draw.
BACKS = (("sword", RED), ("helmet", BLUE), ("crown", PURPLE), ("flag", GREEN), ("laurel", TEAL), ("swords", ORANGE),
         ("book", PINK),
         ("tower", STEEL), ("paw", BRONZE), ("gold_star", rgb("3c58c4")))


def field(ctx, x, y, w, h, color):
    """A dark field with faint rays from its lower middle."""
    rounded(ctx, x, y, w, h, 4)
    path = ctx.copy_path()
    ctx.save()
    ctx.clip()
    at_x, at_y = x + w / 2, y + h * 0.6
    ctx.set_source(glow_gradient(at_x, at_y, h * 0.75, mix(color, WHITE, 0.15), darker(color, 0.45), darker(color, 0.75)))
    ctx.paint()
    for i in range(12):
        angle = i * math.tau / 12
        polygon(ctx, (at_x, at_y), (at_x + 2 * h * math.cos(angle), at_y + 2 * h * math.sin(angle)),
                (at_x + 2 * h * math.cos(angle + 0.22), at_y + 2 * h * math.sin(angle + 0.22)))
    paint_with(ctx, lighter(color, 0.5), 0.1)
    ctx.fill()
    ctx.restore()
    ctx.new_path()
    ctx.append_path(path)


def corners(ctx, w, h, color, size):
    for x in (size + 1, w - size - 1):
        for y in (size + 1, h - size - 1):
            polygon(ctx, (x, y - size), (x + size, y), (x, y + size), (x - size, y))
            fill_lit(ctx, color, 0.5)
            outline(ctx, 1)
            ctx.new_path()


def face(ctx, w, h, color, grade=1, calm=0):
    """The frame of a hero's card; the lowest `calm` units carry a flag."""
    field(ctx, 3, 3, w - 6, h - 6, mix(color, GROUND, 0.45))
    ctx.new_path()
    if calm:
        ctx.rectangle(5, h - calm, w - 10, calm - 5)
        ctx.set_source(line_gradient(0, h - calm, 0, h, (0, INK, 0), (0.5, INK, 0.6), (1, INK, 0.8)))
        ctx.fill()
    ring(ctx, 0, 0, w, h, color, 4.2, 6)
    ring(ctx, 4.5, 4.5, w - 9, h - 9, GOLD if grade >= 4 else GOLD_DARK, 0.9, 3)
    if grade >= 3:
        corners(ctx, w, h, lighter(color, 0.1) if grade < 5 else GOLD, 4.5 if grade < 5 else 5.5)


def back(ctx, w, h, color, sign, tone=None):
    """The back of a card: diamonds and an emblem."""
    rounded(ctx, 2, 2, w - 4, h - 4, 6)
    ctx.save()
    ctx.clip()
    ctx.set_source(glow_gradient(w / 2, h / 2, h * 0.7, lighter(color, 0.2), darker(color, 0.25), darker(color, 0.6)))
    ctx.paint()
    step = w / 6
    for i in range(-1, 12):
        for j in range(-1, 14):
            if (i + j) % 2 == 0:
                x, y = i * step, j * step
                polygon(ctx, (x, y - step * 0.8), (x + step * 0.8, y), (x, y + step * 0.8), (x - step * 0.8, y))
    paint_with(ctx, lighter(color, 0.6), 0.1)
    ctx.fill()
    ctx.restore()
    ctx.new_path()
    ring(ctx, 0, 0, w, h, GOLD, w * 0.045, 6)
    ring(ctx, w * 0.08, w * 0.08, w * 0.84, h - w * 0.16, GOLD_DARK, w * 0.012, 4)
    ellipse(ctx, w / 2, h / 2, w * 0.31)
    soft_shadow(ctx, 2, 1)
    fill_lit(ctx, darker(color, 0.45))
    rim(ctx, GOLD, w * 0.03)
    ctx.new_path()
    if sign == "?":
        text(ctx, "?", w * 0.25, h / 2 - w * 0.25, w * 0.5, w * 0.5, font=DISPLAY)
    else:
        mark(ctx, sign, w / 2, h / 2, w * 0.4)
    for y in (h * 0.14, h * 0.86):
        stud(ctx, w / 2, y, w * 0.04)


def reward_face(ctx, w, h):
    field(ctx, 3, 3, w - 6, h - 6, mix(GOLD, GROUND, 0.5))
    ctx.new_path()
    ring(ctx, 0, 0, w, h, GOLD, 4, 6)
    rounded(ctx, 7, h - 112 - 9, 72, 18, 4)
    paint_with(ctx, SLOT, 0.75)
    ctx.fill()
    ellipse(ctx, 49, h - 78, 32)
    ctx.set_source(glow_gradient(49, h - 78, 34, (0, GOLD_LIGHT, 0.6), (1, GOLD, 0)))
    ctx.fill()
    strip(ctx, 8, h - 32 - 10, w - 16, 20, SLOT, 0.75, GOLD)


def paint(ctx, w, h, entry):
    remark = entry.remark
    if entry.name in ("lottery_bg.png",):
        reward_face(ctx, w, h)
    elif "inner face" in remark:
        field(ctx, 1, 1, w - 2, h - 2, GROUND)
        outline(ctx, 1.4, GOLD)
        ctx.new_path()
    elif "xiongmao" in entry.name:
        sign, color = BACKS[entry.place]
        back(ctx, w, h, color, sign)
    elif "back of" in remark:
        back(ctx, w, h, quality(entry) if entry.value else rgb("3c58c4"),
             "?" if "question" in remark else "anvil" if w == 50 else "helmet")
    elif "unknown" in remark:
        face(ctx, w, h, GREY)
    else:
        face(ctx, w, h, quality(entry), int(entry.value), 36 if "flag" in remark else 30)
