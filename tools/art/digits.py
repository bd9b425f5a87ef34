"""Character maps: the caption's characters, each centred in a cell of whole pixels, read by the game cell by cell."""
import re

from palette import *
from words import look


def cell_of(entry):
    width, height = re.search(r"cells ([\d.]+) x ([\d.]+)", entry.remark).groups()
    upper = re.search(r"glyphs in the upper (\d+)", entry.remark)
    return int(float(width)), int(upper[1]) if upper else int(float(height))


def paint(ctx, w, h, entry):
    cell, high = cell_of(entry)
    style = look(entry.remark)
    top = 0
    if "middle 8 above the lower edge" in entry.remark:
        top, high = h - 16, 16
    font = DISPLAY if high >= 16 else TEXT
    ctx.select_font_face(font)
    ctx.set_font_size(1000)  # small sizes are measured in whole pixels
    border = 0.15
    widest = max(ctx.text_extents(c).x_advance for c in "0468") / 1000 + border * 0.6
    size = high / (-ctx.text_extents("0").y_bearing / 1000 + border + 0.03)
    narrow = min(1.2, cell / (widest * size))
    if narrow < 0.72:
        size, narrow = size * narrow / 0.72, 0.72
    style |= dict(font=font, size=size, slant=0, align=0.5)
    for i, character in enumerate(entry.caption):
        ctx.save()
        width = w - i * cell if i == len(entry.caption) - 1 else cell  # the last may have a wider cell
        ctx.rectangle(i * cell, top, width, high)
        ctx.clip()
        ctx.translate(i * cell + width / 2, top)
        ctx.scale(narrow, 1)
        text(ctx, character, -50, 0, 100, high, **style)
        ctx.restore()
