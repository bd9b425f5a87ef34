"""Rims round an open middle."""
from palette import *


def paint(ctx, w, h, entry):
    rounded(ctx, 2, 2, w - 4, h - 4, min(6, h / 4))
    rim(ctx, named(entry.remark, GOLD), min(3, w / 8))
    ctx.new_path()
