"""The cook who runs after a chick while the game loads; `step` is the part of one stride."""
import math

from hero import EDGE, cell, curve
from palette import *


def leg(ctx, x, y, angle, length, color, shoe):
    """Thigh and shin, bent backwards when the foot is up."""
    knee = x + math.sin(angle) * length, y + math.cos(angle) * length
    bend = angle - max(0.0, -math.sin(angle + 0.6)) * 1.3 - 0.15
    foot = knee[0] + math.sin(bend) * length, knee[1] + math.cos(bend) * length
    ctx.move_to(x, y)
    ctx.line_to(*knee)
    ctx.line_to(*foot)
    outline(ctx, 6.4, EDGE)
    outline(ctx, 4.2, color)
    ctx.new_path()
    ellipse(ctx, foot[0] + 1.6, foot[1], 4, 2.4)
    cell(ctx, shoe, 1)


def cook(ctx, w, h, step):
    swing = math.sin(step * math.tau)
    hop = abs(math.cos(step * math.tau)) * 1.6
    ctx.translate(w * 0.42, h - 13.5 - hop)
    ctx.scale(0.9, 0.9)
    leg(ctx, 0, -1, -swing * 0.9, 6.2, rgb("4a5a88"), WALNUT)
    ellipse(ctx, 0, -9, 9.5, 9)
    cell(ctx, WHITE, 1.3)
    leg(ctx, 1, -1, swing * 0.9, 6.2, rgb("5a6ca0"), WALNUT)
    for y in (-14.5, -12):  # arms stretched out
        ctx.move_to(5, y + 1)
        ctx.line_to(17, y - 2 + swing)
        outline(ctx, 5.4, EDGE)
        outline(ctx, 3.4, WHITE)
        ctx.new_path()
        ellipse(ctx, 18.5, y - 2 + swing, 2.6)
        cell(ctx, SKIN, 1)
    polygon(ctx, (-8, -17), (8, -17), (4, -12), (-4, -12))
    cell(ctx, RED, 1)
    ellipse(ctx, 2, -22, 7.6, 7)
    cell(ctx, SKIN, 1.2)
    ellipse(ctx, 10, -21, 2.6, 2.2)
    cell(ctx, darker(SKIN, 0.12), 1)
    ellipse(ctx, 5, -23.5, 1, 1.6)
    paint_with(ctx, INK)
    ctx.fill()
    curve(ctx, (5, -18.6), (7, -20), (11, -19), (11.5, -17.6), (9, -16.6), (6, -17), (5, -18.6))
    cell(ctx, LEATHER, 0.8)
    for x, y in ((-5, -30), (0, -32), (6, -30)):
        ellipse(ctx, x, y, 4.6, 3.8)
    ctx.rectangle(-5.5, -31, 12, 4.6)
    outline(ctx, 2, EDGE)
    paint_with(ctx, WHITE)
    ctx.fill()


def chick(ctx, w, h, step):
    swing = math.sin(step * math.tau)
    ctx.translate(w * 0.46, h - 5.5 - abs(swing) * 1.6)
    for side in (-1, 1):
        ctx.move_to(0, -4)
        ctx.line_to(side * swing * 4.5, 3)
        ctx.line_to(side * swing * 4.5 + 2.6, 3.2)
        outline(ctx, 1.5, ORANGE)
        ctx.new_path()
    ellipse(ctx, -1, -8, 7.4, 6)
    cell(ctx, YELLOW, 1.1)
    polygon(ctx, (-7, -10), (-12, -13), (-8, -6))
    cell(ctx, YELLOW, 1)
    ellipse(ctx, 5, -13, 4.6)
    cell(ctx, YELLOW, 1.1)
    polygon(ctx, (9, -14.4), (13, -12.6), (9, -11.4))
    cell(ctx, ORANGE, 0.9)
    ellipse(ctx, 6.4, -13.8, 0.9, 1.2)
    paint_with(ctx, INK)
    ctx.fill()
    ctx.save()
    ctx.translate(-2, -9)
    ctx.rotate(-0.5 - swing * 0.7)
    ellipse(ctx, -2, 0, 4, 2.4)
    cell(ctx, GOLD, 0.9)
    ctx.restore()
