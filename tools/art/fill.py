"""What fills a track."""
from palette import *


def paint(ctx, w, h, entry):
    rounded(ctx, 0, 0, w, h, h / 2)
    fill_lit(ctx, named(entry.remark, GREEN))
    gloss(ctx)
    ctx.new_path()
