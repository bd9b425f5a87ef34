"""Things to press."""
from palette import *


def paint(ctx, w, h, entry):
    rounded(ctx, 1, 1, w - 2, h - 2, min(8, h / 4))
    fill_lit(ctx, named(entry.remark, OAK))
    gloss(ctx)
    rim(ctx, GOLD, 1)
    ctx.new_path()
    if entry.caption:
        text(ctx, entry.caption, 6, h * 0.2, w - 12, h * 0.6, font=DISPLAY)
