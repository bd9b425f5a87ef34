"""Pointers."""
import math
import re

from palette import *

DARK = rgb("51463f")


def color_of(remark):
    if "dark" in remark or "dim" in remark:
        return DARK
    if "grey" in remark:
        return GREY
    return named(remark.replace("golden", "gold"), GOLD)


def body(ctx, w, h, color, alpha=1.0):
    """Fills the path as an arrow's body: edge, light, a shine over its upper half."""
    path = ctx.copy_path()
    outline(ctx, min(2.4, 1 + min(w, h) * 0.06))
    fill_lit(ctx, color, 0.45)
    ctx.new_path()
    ctx.append_path(path)
    outline(ctx, 0.5, lighter(color, 0.7), 0.6)
    ctx.new_path()


def chevron(ctx, length, wide):
    """A bold open tip that points right, from (0, 0)."""
    half, thick = wide / 2, min(length * 0.62, wide * 0.42)
    polygon(ctx, (0, -half), (thick, -half), (length, 0), (thick, half), (0, half), (length - thick, 0))


def shaft(ctx, length, wide):
    """A tip with a shaft that points right, from (0, 0)."""
    half, tip = wide / 2, min(length * 0.55, wide * 0.8)
    polygon(ctx, (0, -half * 0.45), (length - tip, -half * 0.45), (length - tip, -half), (length, 0), (length - tip, half),
            (length - tip, half * 0.45), (0, half * 0.45))


def triangle(ctx, length, wide):
    polygon(ctx, (0, -wide / 2), (length, 0), (0, wide / 2))


def branches(ctx, w, h, entry):
    """Lines of a tree of steps: one stem that forks into two arrows, or two stems that join in one."""
    name = entry.name
    fork = "12" in name or "branch" in name
    middle, line, tip = h * 0.42, 5, 7
    left, right = 8, w - 8
    ctx.save()
    if "left" in name:
        ctx.rectangle(0, 0, w / 2 + line / 2, h)
        ctx.clip()
    elif "right" in name:
        ctx.rectangle(w / 2 - line / 2, 0, w / 2 + line, h)
        ctx.clip()
    for x in (left, right):
        if fork:
            ctx.move_to(w / 2, 0)
            ctx.line_to(w / 2, middle)
            ctx.line_to(x, middle)
            ctx.line_to(x, h - tip)
        else:
            ctx.move_to(x, 0)
            ctx.line_to(x, middle)
            ctx.line_to(w / 2, middle)
            ctx.line_to(w / 2, h - tip)
    path = ctx.copy_path()
    color = DARK if "black" in name else GOLD
    ctx.set_line_join(0)
    ctx.set_line_cap(0)
    for width, tone in ((line + 2, INK), (line, darker(color, 0.2)), (line - 2, color), (1, lighter(color, 0.6))):
        ctx.set_line_width(width)
        paint_with(ctx, tone)
        ctx.stroke()
        ctx.append_path(path)
    ctx.new_path()
    for x in (left, right) if fork else (w / 2,):
        polygon(ctx, (x - 7, h - tip - 3), (x + 7, h - tip - 3), (x, h - 1))
        body(ctx, 14, 10, color)
    ctx.restore()


def curved(ctx, w, h, entry):
    ctx.move_to(5, 9)
    ctx.curve_to(24, 4, 36, 12, 37, 27)
    ctx.line_to(46, 25)
    ctx.line_to(w - 3, h - 3)
    ctx.line_to(22, 36)
    ctx.line_to(29, 30)
    ctx.curve_to(27, 18, 18, 13, 5, 17)
    ctx.close_path()
    body(ctx, w, h, GOLD)


TURNS = (("right", 0), ("down", 1), ("left", 2), ("up", 3))


def paint(ctx, w, h, entry):
    remark = entry.remark
    if entry.name.startswith(("telnet_12", "telnet_21", "telnet_left", "telnet_right_part", "branch")):
        return branches(ctx, w, h, entry)
    if "curved" in remark:
        return curved(ctx, w, h, entry)
    turn = min((remark.find(word), quarter) for word, quarter in TURNS if word in remark)[1]
    length, wide = (w - 3, h - 3) if turn % 2 == 0 else (h - 3, w - 3)
    if "double" in remark:
        shapes = [(0, chevron, length * 0.58), (length * 0.42, chevron, length * 0.58)]
    elif min(length, wide) < 12 and length < 16 and "page" not in remark or "triangle" in remark:
        shapes = [(0, triangle, length)]
    elif length < wide * 0.85 or re.search("blinks|page|grip", remark):
        shapes = [(0, chevron, length)]
    else:
        shapes = [(0, shaft, length)]
    for start, shape, long in shapes:
        ctx.save()  # only the shape is turned, the light stays above
        ctx.translate(w / 2, h / 2)
        ctx.rotate(turn * math.pi / 2)
        ctx.translate(start - length / 2, 0)
        shape(ctx, long, wide)
        ctx.restore()
        body(ctx, w, h, color_of(remark))
