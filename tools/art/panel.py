"""Grounds that other things lie on."""
from palette import *


def paint(ctx, w, h, entry):
    rounded(ctx, 1, 1, w - 2, h - 2, min(8, h / 4))
    fill_lit(ctx, named(entry.remark, LEATHER))
    rim(ctx, GOLD, 1)
    ctx.new_path()
