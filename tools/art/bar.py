"""Empty tracks of progress bars and sliders."""
import re

from marks import mark
from palette import *
from plates import *


def health_columns(ctx, w, h, entry):
    """Columns one unit wide that the game stretches: energy, health, and the left, middle and right of the track."""
    for x, color in ((0, rgb("3aa0f0")), (3, rgb("4fd13a")), (4, INK), (5, darker(SLOT, 0.2)), (6, INK)):
        ctx.rectangle(x, 0, 1, h)
        ctx.set_source(line_gradient(0, 0, 0, h, lighter(color, 0.35), color, darker(color, 0.3)))
        ctx.fill()


def boss_bar(ctx, w, h, entry):
    slot(ctx, 34, h / 2 - 9, 250, 18, edge=GOLD_DARK, r=6, alpha=0.95)
    for x, name in ((20, "skull"), (298, "gold_star")):
        ellipse(ctx, x, h / 2, 12.5)
        fill_lit(ctx, darker(RED, 0.35))
        rim(ctx, GOLD, 2)
        ctx.new_path()
        mark(ctx, name, x, h / 2, 16)
    if "cracked" in entry.remark:
        crack(ctx, 60, h)
        crack(ctx, 215, h)


def crack(ctx, x, h):
    for i, (dx, y) in enumerate(((0, 0.1), (5, 0.32), (1, 0.5), (8, 0.68), (4, 0.9))):
        (ctx.line_to if i else ctx.move_to)(x + dx, h * y)
    outline(ctx, 2.2)
    outline(ctx, 0.7, ORANGE)
    ctx.new_path()


def timeline(ctx, w, h, entry):
    slot(ctx, -6, 2, w + 12, h - 3, edge=GOLD_DARK, r=0)
    for i in range(1, 16):
        ctx.rectangle(i * 20 - 0.5, 5, 1, h - 9)
        paint_with(ctx, GOLD, 0.35)
        ctx.fill()


def paint(ctx, w, h, entry):
    if entry.name == "battle_ui/bloodBar.png":
        health_columns(ctx, w, h, entry)
    elif "boss health" in entry.remark or "worldboss_hp" in entry.name:
        boss_bar(ctx, w, h, entry)
    elif "small heads" in entry.remark:
        timeline(ctx, w, h, entry)
    elif "scroll" in entry.remark:
        slot(ctx, 0, 0, w, h, r=w / 2)
    elif re.search("rim|track", entry.remark):
        slot(ctx, 0, 0, w, h, edge=GOLD_DARK, r=h / 2, alpha=1)
    else:
        slot(ctx, 0, 0, w, h, r=h / 2, alpha=1)
