"""Dark shapes that cover a part of a picture."""
from palette import *

# The pieces of a broken card, as parts of its width and height; figures/ornament.py draws the cracks between them.
FOUR = (((0, 0), (1, 0), (1, 0.3), (0.62, 0.38), (0.45, 0.3), (0, 0.42)),
        ((0, 0.42), (0.45, 0.3), (0.62, 0.38), (0.5, 0.62), (0.36, 0.74), (0.42, 1), (0, 1)),
        ((0.62, 0.38), (1, 0.3), (1, 0.72), (0.5, 0.62)),
        ((0.5, 0.62), (1, 0.72), (1, 1), (0.42, 1), (0.36, 0.74)))
FIVE = (((0, 0), (0.55, 0), (0.48, 0.26), (0.34, 0.4), (0, 0.34)),
        ((0.55, 0), (1, 0), (1, 0.4), (0.7, 0.34), (0.48, 0.26)),
        ((0, 0.34), (0.34, 0.4), (0.42, 0.62), (0.3, 0.8), (0.36, 1), (0, 1)),
        ((0.48, 0.26), (0.7, 0.34), (1, 0.4), (1, 0.68), (0.72, 0.7), (0.42, 0.62), (0.34, 0.4)),
        ((0.42, 0.62), (0.72, 0.7), (1, 0.68), (1, 1), (0.36, 1), (0.3, 0.8)))
PIECES = {4: FOUR, 5: FIVE}


def paint(ctx, w, h, entry):
    if entry.name.startswith("fragment_broken"):
        pieces, piece = map(int, entry.value.split("_"))
        rounded(ctx, 1, 1, w - 2, h - 2, 5)
        ctx.clip()
        polygon(ctx, *((x * w, y * h) for x, y in PIECES[pieces][piece - 1]))
        paint_with(ctx, INK, 0.72)
        ctx.fill()
    elif "oval" in entry.remark:
        ctx.scale(w / 2, h / 2)
        ctx.arc(1, 1, 1, 0, 7)
        ctx.set_source(glow_gradient(1, 1, 1, (0, INK, 0.8), (0.6, INK, 0.6), (1, INK, 0)))
        ctx.fill()
    else:
        rounded(ctx, 1, 1, w - 2, h - 2, 5)
        paint_with(ctx, INK, 0.55)
        ctx.fill()
