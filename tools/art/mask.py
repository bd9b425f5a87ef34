"""Dark shapes that cover a part of a picture."""
from palette import *


def paint(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2, h / 2)
    paint_with(ctx, INK, 0.5)
    ctx.fill()
