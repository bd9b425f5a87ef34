"""Character maps: characters in cells of equal size, read by the game cell by cell."""
from palette import *


def paint(ctx, w, h, entry):
    for i in range(10):
        text(ctx, str(i), w * i / 11, 0, w / 11, h)
