"""Figures of heroes on clear ground."""
from dataclasses import replace

from hero import *


def scout(ctx, w, h, entry):
    """The guide: a young woman with red hair and a green hood on her shoulders."""
    who = replace(hero("1077123"), race="human", woman=True, skin=rgb("f8d3ae"), hair=rgb("d8622a"), style="tail", gear="feather",
                  eyes=rgb("3f9a4a"), cloth=rgb("3f8a46"), beard="", weapon="bow", kind=2, grade=2)
    ctx.translate(w * 0.47, h * 0.38)
    ctx.scale(h / 106, h / 106)
    body(ctx, who)
    hand(ctx, -30, 56, who)
    ctx.move_to(24, 36)  # the pointing arm
    ctx.line_to(31, 24)
    outline(ctx, 11, EDGE)
    outline(ctx, 8.6, darker(who.cloth, 0.1))
    ctx.new_path()
    rounded(ctx, 30, 12, 11.5, 4.4, 2)
    ellipse(ctx, 31, 18, 5.6, 5)
    cell(ctx, who.skin)
    head(ctx, who)


def frog(ctx, w, h, entry):
    green = rgb("6cb83f")
    ctx.translate(w / 2, h)
    for side in (-1, 1):
        ellipse(ctx, side * 30, -12, 16, 11)
        cell(ctx, darker(green, 0.15), 1.6)
    ellipse(ctx, 0, -34, 37, 33)
    cell(ctx, green, 1.8, 0.3)
    ellipse(ctx, 0, -24, 25, 22)
    paint_with(ctx, rgb("dcecaa"))
    ctx.fill()
    for side in (-1, 1):
        ellipse(ctx, side * 17, -68, 12)
        cell(ctx, green, 1.8, 0.3)
        ellipse(ctx, side * 17, -69, 7.5)
        cell(ctx, WHITE, 1)
        ellipse(ctx, side * 16, -68, 3.6, 4.6)
        paint_with(ctx, INK)
        ctx.fill()
        ellipse(ctx, side * 14, -5, 9, 5)
        cell(ctx, green, 1.5)
    ctx.move_to(-24, -48)
    ctx.curve_to(-10, -36, 10, -36, 24, -48)
    outline(ctx, 2.4, EDGE)
    ctx.new_path()


def unknown(ctx, w, h, draw):
    """The shape of what `draw` paints, dark, with a question mark."""
    ctx.push_group()
    draw()
    shape = ctx.pop_group()
    paint_with(ctx, rgb("3a3548"))
    ctx.mask(shape)
    text(ctx, "?", w * 0.25, h * 0.3, w * 0.5, h * 0.4, font=DISPLAY)


def paint_hero(ctx, w, h, serial, words=""):
    """Down to the belt, where he fades, since nothing stands below him on his card."""
    ctx.push_group()
    ctx.translate(w / 2, h * 0.41)
    ctx.scale(w / 104, w / 104)
    whole(ctx, hero(serial, words))
    ctx.pop_group_to_source()
    ctx.mask(line_gradient(0, h * 0.86, 0, h, (0, INK, 1), (1, INK, 0)))


def paint(ctx, w, h, entry):
    serial = "".join(c for c in entry.name.rpartition("_")[2] if c.isdigit())
    if "scout" in entry.remark:
        scout(ctx, w, h, entry)
    elif "frog" in entry.remark:
        frog(ctx, w, h, entry)
    elif len(serial) < 7:
        unknown(ctx, w, h, lambda: paint_hero(ctx, w, h, "1001111"))
    else:
        paint_hero(ctx, w, h, serial, entry.remark)
