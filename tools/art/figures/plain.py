"""Stands in for kinds of figures that are not drawn yet."""
from palette import *


def paint(ctx, w, h, entry):
    if entry.name.endswith(".jpg"):
        ctx.rectangle(0, 0, w, h)
        fill_lit(ctx, named(entry.remark, LEATHER))
        ctx.new_path()
    ellipse(ctx, w / 2, h / 2, w / 2 - 2, h / 2 - 2)
    fill_round(ctx, named(entry.remark, STEEL))
    outline(ctx)
    ctx.new_path()
    if entry.caption:
        text(ctx, entry.caption.replace(" ", "\n"), w * 0.1, h * 0.25, w * 0.8, h * 0.5)
