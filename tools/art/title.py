"""Headings of windows and shouts over battles."""
from marks import mark
from palette import *
from plates import ribbon
from words import look


def logo(ctx, w, h, entry):
    """The game's name, large and golden."""
    first, second = entry.caption.split(" ")
    swords = "without swords" not in entry.remark
    if swords:
        mark(ctx, "swords", w / 2, h * 0.5, h * 0.98)
    top = h * 0.16 if swords else 0
    for words, x, y, wide, high in ((first, 0.02, 0, 0.6, 0.52), (second, 0.3, 0.46, 0.68, 0.52)):
        room = h - 2 * top
        text(ctx, words, w * x + 6, top + room * y + 5, w * wide - 8, room * high - 5, fill=(WHITE, GOLD_LIGHT, GOLD, GOLD_DARK),
             edge=darker(RED, 0.6), font=DISPLAY, glow=GOLD, slant=0.08)


def paint(ctx, w, h, entry):
    remark, words = entry.remark, entry.caption
    if words == "Hero Cards" and h > 60:
        return logo(ctx, w, h, entry)
    style = look(remark) | dict(font=DISPLAY)
    if "lower half a plain ribbon" in remark:
        ribbon(ctx, 0, h / 2, w, h / 2, darker(RED, 0.2))
        h /= 2
    if "ornate board" in remark:
        ribbon(ctx, 0, 0, w, h, darker(RED, 0.2))
        return text(ctx, words, w * 0.2, 2, w * 0.6, h * 0.84 - 4, **style)
    if h >= 40:
        style |= dict(slant=0.08, glow=INK)
        return text(ctx, words, 4, 4, w - 8, h - 8, **style)
    if "talent tree" not in remark:
        style |= dict(size=22, fill=(WHITE, GOLD_LIGHT, GOLD) if style["fill"] == (GOLD_LIGHT, GOLD) else style["fill"])
    text(ctx, words, 0, 0, w, h, **style)
