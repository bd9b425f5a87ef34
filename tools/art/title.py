"""Headings of windows and shouts over battles."""
from palette import *


def paint(ctx, w, h, entry):
    text(ctx, entry.caption, 0, 0, w, h, font=DISPLAY)
