"""Words on clear ground: labels, captions, faces of buttons."""
from palette import *


def paint(ctx, w, h, entry):
    text(ctx, entry.caption, 0, 0, w, h)
