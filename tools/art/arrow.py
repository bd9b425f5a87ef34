"""Pointers."""
from palette import *


def paint(ctx, w, h, entry):
    polygon(ctx, (1, 1), (w - 1, h / 2), (1, h - 1))
    fill_lit(ctx, named(entry.remark, GOLD))
    outline(ctx)
    ctx.new_path()
