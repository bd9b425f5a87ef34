"""Empty tracks of progress bars and sliders."""
from palette import *


def paint(ctx, w, h, entry):
    rounded(ctx, 0.5, 0.5, w - 1, h - 1, h / 2)
    fill_lit(ctx, WALNUT)
    ctx.new_path()
