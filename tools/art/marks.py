"""Signs that tell what a thing is about, from 10 units up: mark(ctx, "heart", x, y, size) draws one round (x, y).

Each is a function that draws within half a unit round (0, 0); the context's line width is the width of the dark edge.
"""
import math

from palette import *


def finish(ctx, color, round_light=False):
    """Fills the path and gives it the dark edge."""
    edge = ctx.get_line_width()
    (fill_round if round_light else fill_lit)(ctx, color)
    outline(ctx, edge)
    ctx.set_line_width(edge)
    ctx.new_path()


def line(ctx, width, color):
    """Draws the open path as a rod with a dark edge."""
    edge = ctx.get_line_width()
    outline(ctx, width + 2 * edge)
    outline(ctx, width, color)
    ctx.set_line_width(edge)
    ctx.new_path()


def shine(ctx, x, y, rx, ry, alpha=0.6):
    ellipse(ctx, x, y, rx, ry)
    paint_with(ctx, WHITE, alpha)
    ctx.fill()


def heart(ctx, color=RED):
    ctx.move_to(0, 0.44)
    ctx.curve_to(-0.2, 0.26, -0.48, 0.1, -0.46, -0.16)
    ctx.curve_to(-0.44, -0.44, -0.1, -0.48, 0, -0.2)
    ctx.curve_to(0.1, -0.48, 0.44, -0.44, 0.46, -0.16)
    ctx.curve_to(0.48, 0.1, 0.2, 0.26, 0, 0.44)
    ctx.close_path()
    finish(ctx, color)
    shine(ctx, -0.22, -0.2, 0.1, 0.08)


def drop(ctx, color=BLUE):
    ctx.move_to(0, -0.47)
    ctx.curve_to(0.08, -0.22, 0.34, -0.06, 0.34, 0.16)
    ctx.curve_to(0.34, 0.34, 0.18, 0.46, 0, 0.46)
    ctx.curve_to(-0.18, 0.46, -0.34, 0.34, -0.34, 0.16)
    ctx.curve_to(-0.34, -0.06, -0.08, -0.22, 0, -0.47)
    ctx.close_path()
    finish(ctx, color)
    shine(ctx, -0.13, 0.14, 0.07, 0.12)


def vigour(ctx):
    drop(ctx, GREEN)


def tear(ctx):
    drop(ctx, ICE)


def sword(ctx, color=SILVER):
    ctx.save()
    ctx.rotate(0.785)
    polygon(ctx, (0, -0.6), (0.1, -0.48), (0.1, 0.2), (-0.1, 0.2), (-0.1, -0.48))
    finish(ctx, color)
    rounded(ctx, -0.26, 0.18, 0.52, 0.12, 0.05)
    finish(ctx, GOLD)
    rounded(ctx, -0.065, 0.3, 0.13, 0.28, 0.05)
    finish(ctx, LEATHER)
    ctx.restore()


def boot(ctx, color=GREEN):
    polygon(ctx, (-0.42, -0.42), (-0.06, -0.3), (-0.38, -0.22), (-0.1, -0.14), (-0.32, -0.06), (-0.04, 0.0))
    finish(ctx, WHITE)
    ctx.move_to(-0.12, -0.34)
    ctx.line_to(0.2, -0.34)
    ctx.line_to(0.2, 0.02)
    ctx.curve_to(0.34, 0.08, 0.46, 0.14, 0.46, 0.4)
    ctx.line_to(-0.14, 0.4)
    ctx.close_path()
    finish(ctx, color)


def crown(ctx, color=GOLD):
    polygon(ctx, (-0.44, 0.34), (-0.46, -0.26), (-0.2, 0.0), (0, -0.42), (0.2, 0.0), (0.46, -0.26), (0.44, 0.34))
    finish(ctx, color)
    ellipse(ctx, 0, 0.14, 0.09)
    finish(ctx, RED)


def coin(ctx, color=GOLD):
    ellipse(ctx, 0, 0, 0.45)
    finish(ctx, color, True)
    edge = ctx.get_line_width()
    ellipse(ctx, 0, 0, 0.3)
    outline(ctx, 0.05, darker(color, 0.4))
    ctx.set_line_width(edge)
    ctx.new_path()
    star(ctx, 0, 0, 0.2)
    paint_with(ctx, lighter(color, 0.7))
    ctx.fill()


def diamond(ctx, color=rgb("5fa8ff")):
    girdle = -0.12
    polygon(ctx, (-0.26, -0.38), (0.26, -0.38), (0.47, girdle), (0, 0.44), (-0.47, girdle))
    finish(ctx, color)
    polygon(ctx, (-0.26, -0.36), (0.0, girdle), (-0.44, girdle))
    polygon(ctx, (-0.17, girdle), (0.17, girdle), (0, 0.38))
    paint_with(ctx, WHITE, 0.5)
    ctx.fill()


def gold_star(ctx, color=GOLD):
    star(ctx, 0, 0.03, 0.5)
    finish(ctx, color)
    star(ctx, 0, -0.02, 0.26)
    paint_with(ctx, WHITE, 0.4)
    ctx.fill()


def tick(ctx, color=GREEN):
    polygon(ctx, (-0.44, 0.02), (-0.26, -0.16), (-0.1, 0.04), (0.3, -0.4), (0.46, -0.24), (-0.08, 0.4))
    finish(ctx, color)


def cross(ctx, color=RED):
    ctx.save()
    ctx.rotate(0.785)
    polygon(ctx, (-0.12, -0.48), (0.12, -0.48), (0.12, -0.12), (0.48, -0.12), (0.48, 0.12), (0.12, 0.12),
            (0.12, 0.48), (-0.12, 0.48), (-0.12, 0.12), (-0.48, 0.12), (-0.48, -0.12), (-0.12, -0.12))
    ctx.restore()
    finish(ctx, color)


def plus(ctx, color=GREEN):
    polygon(ctx, (-0.14, -0.44), (0.14, -0.44), (0.14, -0.14), (0.44, -0.14), (0.44, 0.14), (0.14, 0.14),
            (0.14, 0.44), (-0.14, 0.44), (-0.14, 0.14), (-0.44, 0.14), (-0.44, -0.14), (-0.14, -0.14))
    finish(ctx, color)


def hourglass(ctx, color=GOLD):
    ctx.move_to(-0.28, -0.36)
    ctx.line_to(0.28, -0.36)
    ctx.curve_to(0.28, -0.1, 0.06, -0.06, 0.06, 0)
    ctx.curve_to(0.06, 0.06, 0.28, 0.1, 0.28, 0.36)
    ctx.line_to(-0.28, 0.36)
    ctx.curve_to(-0.28, 0.1, -0.06, 0.06, -0.06, 0)
    ctx.curve_to(-0.06, -0.06, -0.28, -0.1, -0.28, -0.36)
    finish(ctx, lighter(ICE, 0.4))
    polygon(ctx, (-0.18, -0.2), (0.18, -0.2), (0, 0.02))
    polygon(ctx, (-0.2, 0.32), (0.2, 0.32), (0, 0.1))
    paint_with(ctx, ORANGE)
    ctx.fill()
    for y in (-0.46, 0.34):
        rounded(ctx, -0.36, y, 0.72, 0.12, 0.05)
        finish(ctx, color)


def skull(ctx, color=BONE):
    ellipse(ctx, 0, -0.1, 0.4, 0.36)
    rounded(ctx, -0.2, 0.1, 0.4, 0.34, 0.08)
    edge = ctx.get_line_width()
    outline(ctx, edge * 2)
    ctx.set_line_width(edge)
    paint_with(ctx, color)
    ctx.fill()
    ellipse(ctx, -0.16, -0.06, 0.11, 0.12)
    ellipse(ctx, 0.16, -0.06, 0.11, 0.12)
    polygon(ctx, (0, 0.06), (0.06, 0.18), (-0.06, 0.18))
    ctx.rectangle(-0.07, 0.28, 0.03, 0.16)
    ctx.rectangle(0.04, 0.28, 0.03, 0.16)
    paint_with(ctx, INK)
    ctx.fill()


def paw(ctx, color=LEATHER):
    ellipse(ctx, 0, 0.18, 0.27, 0.23)
    for x, y in ((-0.36, -0.08), (-0.14, -0.3), (0.14, -0.3), (0.36, -0.08)):
        ellipse(ctx, x, y, 0.105, 0.135)
    finish(ctx, color)


def swords(ctx, color=SILVER):
    """Two, crossed."""
    for side in (-1, 1):
        ctx.save()
        ctx.scale(side, 1)
        sword(ctx, color)
        ctx.restore()


def anvil(ctx):
    ctx.move_to(-0.46, -0.06)
    ctx.curve_to(-0.34, 0.08, -0.22, 0.1, -0.12, 0.12)
    ctx.line_to(-0.1, 0.26)
    ctx.line_to(-0.24, 0.42)
    ctx.line_to(0.3, 0.42)
    ctx.line_to(0.16, 0.26)
    ctx.line_to(0.16, 0.12)
    ctx.line_to(0.36, 0.06)
    ctx.line_to(0.36, -0.06)
    ctx.close_path()
    finish(ctx, STEEL)
    ctx.save()
    ctx.translate(0.02, -0.2)
    ctx.rotate(-0.5)
    rounded(ctx, -0.02, -0.05, 0.46, 0.09, 0.03)
    finish(ctx, OAK)
    rounded(ctx, -0.16, -0.16, 0.2, 0.32, 0.05)
    finish(ctx, lighter(STEEL, 0.2))
    ctx.restore()
    star(ctx, -0.2, -0.16, 0.1, 4, 0.3)
    paint_with(ctx, YELLOW)
    ctx.fill()


def bag(ctx, color=rgb("b06a35")):
    ctx.move_to(-0.16, -0.24)
    ctx.curve_to(-0.5, 0.0, -0.5, 0.44, -0.3, 0.44)
    ctx.line_to(0.3, 0.44)
    ctx.curve_to(0.5, 0.44, 0.5, 0.0, 0.16, -0.24)
    ctx.close_path()
    finish(ctx, color, True)
    polygon(ctx, (-0.16, -0.22), (-0.28, -0.44), (-0.08, -0.36), (0.04, -0.46), (0.12, -0.36), (0.28, -0.42), (0.16, -0.22))
    finish(ctx, color)
    rounded(ctx, -0.22, -0.26, 0.44, 0.1, 0.05)
    finish(ctx, GOLD)


def arm(ctx):
    """Flexed, in a golden bracer."""
    ctx.move_to(-0.44, 0.4)
    ctx.curve_to(-0.5, 0.08, -0.34, -0.02, -0.16, 0.0)
    ctx.line_to(-0.02, 0.04)
    ctx.line_to(0.0, -0.24)
    ctx.line_to(0.3, -0.24)
    ctx.curve_to(0.32, 0.1, 0.5, 0.4, 0.1, 0.42)
    ctx.close_path()
    finish(ctx, SKIN, True)
    polygon(ctx, (-0.03, -0.14), (0.32, -0.14), (0.36, 0.1), (-0.02, 0.06))
    finish(ctx, GOLD)
    rounded(ctx, -0.06, -0.46, 0.36, 0.28, 0.1)
    finish(ctx, SKIN)
    for x in (0.05, 0.14, 0.23):
        ctx.move_to(x, -0.44)
        ctx.line_to(x, -0.32)
        outline(ctx, 0.02, INK)
        ctx.new_path()


def helmet(ctx, color=STEEL):
    polygon(ctx, (-0.06, -0.3), (0.02, -0.48), (0.34, -0.42), (0.44, -0.14), (0.2, -0.22))
    finish(ctx, RED)
    ctx.move_to(-0.36, 0.42)
    ctx.line_to(-0.38, 0.0)
    ctx.curve_to(-0.38, -0.46, 0.38, -0.46, 0.38, 0.0)
    ctx.line_to(0.36, 0.42)
    ctx.line_to(0.1, 0.42)
    ctx.line_to(0.06, 0.12)
    ctx.line_to(-0.06, 0.12)
    ctx.line_to(-0.1, 0.42)
    ctx.close_path()
    finish(ctx, color, True)
    polygon(ctx, (-0.28, -0.02), (0.28, -0.02), (0.26, 0.1), (-0.26, 0.1))
    paint_with(ctx, INK)
    ctx.fill()
    rounded(ctx, -0.045, -0.36, 0.09, 0.5, 0.04)
    finish(ctx, GOLD)


def book(ctx, color=PURPLE):
    for side in (-1, 1):
        polygon(ctx, (0, -0.26), (side * 0.48, -0.34), (side * 0.48, 0.3), (0, 0.4))
        finish(ctx, color)
        ctx.move_to(0, -0.28)
        ctx.curve_to(side * 0.16, -0.4, side * 0.3, -0.38, side * 0.42, -0.36)
        ctx.line_to(side * 0.42, 0.2)
        ctx.curve_to(side * 0.3, 0.18, side * 0.16, 0.18, 0, 0.32)
        ctx.close_path()
        finish(ctx, PARCHMENT)
    for x, y in ((0.1, -0.2), (0.1, -0.08), (0.1, 0.04)):
        ctx.rectangle(x, y, 0.22, 0.035)
    paint_with(ctx, LEATHER)
    ctx.fill()
    star(ctx, -0.21, -0.08, 0.13)
    paint_with(ctx, ORANGE)
    ctx.fill()


def mug(ctx):
    ctx.arc(0.26, 0.1, 0.17, -1.5, 1.5)
    line(ctx, 0.07, OAK)
    rounded(ctx, -0.34, -0.2, 0.6, 0.64, 0.06)
    finish(ctx, OAK)
    for y in (-0.02, 0.26):
        ctx.rectangle(-0.34, y, 0.6, 0.07)
        finish(ctx, STEEL)
    for x, y, r in ((-0.26, -0.22, 0.13), (-0.06, -0.28, 0.16), (0.16, -0.22, 0.13)):
        ellipse(ctx, x, y, r)
    finish(ctx, WHITE)
    ctx.rectangle(-0.3, -0.24, 0.52, 0.1)
    paint_with(ctx, CREAM)
    ctx.fill()


def chest(ctx, treasure="coin", color=rgb("a0582b")):
    """Open and full."""
    rounded(ctx, -0.44, -0.42, 0.88, 0.4, 0.14)
    finish(ctx, darker(color, 0.2))
    for x, y in ((-0.26, -0.04), (-0.08, -0.12), (0.1, -0.1), (0.27, -0.03), (0.0, 0.02)):
        ctx.save()
        ctx.translate(x, y)
        ctx.scale(0.28, 0.28)
        ctx.set_line_width(0.08)
        MARKS[treasure](ctx)
        ctx.restore()
    rounded(ctx, -0.46, 0.04, 0.92, 0.4, 0.05)
    finish(ctx, color)
    for x in (-0.46, 0.34):
        ctx.rectangle(x, 0.04, 0.12, 0.4)
        finish(ctx, GOLD)
    rounded(ctx, -0.1, 0.08, 0.2, 0.2, 0.04)
    finish(ctx, GOLD)


def gift(ctx, color=RED):
    rounded(ctx, -0.38, -0.1, 0.76, 0.54, 0.04)
    finish(ctx, color)
    rounded(ctx, -0.44, -0.22, 0.88, 0.18, 0.04)
    finish(ctx, lighter(color, 0.12))
    ctx.rectangle(-0.08, -0.22, 0.16, 0.66)
    finish(ctx, GOLD)
    for side in (-1, 1):
        ctx.move_to(0, -0.22)
        ctx.curve_to(side * 0.1, -0.5, side * 0.36, -0.5, side * 0.3, -0.3)
        ctx.curve_to(side * 0.26, -0.2, side * 0.1, -0.22, 0, -0.22)
        finish(ctx, GOLD)


def lantern(ctx, color=RED):
    ctx.move_to(0, -0.5)
    ctx.line_to(0, 0.5)
    line(ctx, 0.03, GOLD)
    ellipse(ctx, 0, -0.04, 0.36, 0.3)
    finish(ctx, color, True)
    for x in (0.12, 0.25):
        ellipse(ctx, 0, -0.04, x, 0.29)
        outline(ctx, 0.02, GOLD, 0.7)
        ctx.new_path()
    ctx.set_line_width(0.04)
    for y in (-0.38, 0.22):
        rounded(ctx, -0.16, y, 0.32, 0.09, 0.03)
        finish(ctx, GOLD)


def podium(ctx, color=BLUE):
    for x, top, number in ((-0.46, 0.08, "2"), (0.16, 0.18, "3"), (-0.16, -0.1, "1")):
        ctx.rectangle(x, top, 0.32, 0.44 - top)
        finish(ctx, color if number != "1" else lighter(color, 0.2))
        edge = ctx.get_line_width()
        text(ctx, number, x, top + 0.02, 0.32, 0.2, fill=CREAM, edge=None)
        ctx.set_line_width(edge)
    ctx.save()
    ctx.translate(0, -0.28)
    ctx.scale(0.36, 0.36)
    ctx.set_line_width(0.08)
    crown(ctx)
    ctx.restore()


def laurel(ctx, color=GOLD):
    """A wreath, open above."""
    for side in (-1, 1):
        for i in range(6):
            angle = 0.35 + i * 0.42
            ctx.save()
            ctx.translate(side * 0.36 * math.sin(angle), 0.36 * math.cos(angle))
            ctx.rotate(-side * (angle + 0.5))
            ellipse(ctx, 0, -0.02, 0.06, 0.14)
            ctx.restore()
            finish(ctx, color)


def flag(ctx, color=RED):
    ctx.move_to(-0.3, 0.48)
    ctx.line_to(-0.3, -0.44)
    line(ctx, 0.06, OAK)
    ctx.move_to(-0.26, -0.42)
    ctx.curve_to(-0.06, -0.54, 0.12, -0.28, 0.42, -0.4)
    ctx.line_to(0.34, -0.16)
    ctx.line_to(0.42, 0.08)
    ctx.curve_to(0.12, 0.2, -0.06, -0.06, -0.26, 0.06)
    ctx.close_path()
    finish(ctx, color)


def friends(ctx, color=WHITE):
    """Two figures side by side."""
    for x, y, tone in ((0.18, -0.05, darker(color, 0.15)), (-0.14, 0.0, color)):
        ctx.move_to(x - 0.26, y + 0.44)
        ctx.curve_to(x - 0.26, y + 0.04, x + 0.26, y + 0.04, x + 0.26, y + 0.44)
        ctx.close_path()
        finish(ctx, tone)
        ellipse(ctx, x, y - 0.14, 0.17)
        finish(ctx, tone)


def tower(ctx, color=STONE):
    """A castle tower with a banner."""
    ctx.rectangle(-0.22, -0.14, 0.44, 0.6)
    finish(ctx, color)
    polygon(ctx, (-0.3, -0.3), (-0.18, -0.3), (-0.18, -0.22), (-0.06, -0.22), (-0.06, -0.3), (0.06, -0.3), (0.06, -0.22),
            (0.18, -0.22), (0.18, -0.3), (0.3, -0.3), (0.3, -0.1), (-0.3, -0.1))
    finish(ctx, lighter(color, 0.15))
    rounded(ctx, -0.08, 0.18, 0.16, 0.32, 0.08)
    finish(ctx, WALNUT)
    polygon(ctx, (-0.02, -0.5), (0.2, -0.42), (-0.02, -0.34))
    finish(ctx, RED)


def toadstool(ctx, color=RED):
    """A mushroom with white dots, as they grow where magic is."""
    ctx.move_to(-0.13, 0.02)
    ctx.curve_to(-0.1, 0.2, -0.16, 0.34, -0.19, 0.44)
    ctx.line_to(0.19, 0.44)
    ctx.curve_to(0.16, 0.34, 0.1, 0.2, 0.13, 0.02)
    ctx.close_path()
    finish(ctx, PARCHMENT)
    ctx.move_to(-0.46, 0.06)
    ctx.curve_to(-0.46, -0.28, -0.24, -0.46, 0, -0.46)
    ctx.curve_to(0.24, -0.46, 0.46, -0.28, 0.46, 0.06)
    ctx.curve_to(0.2, 0.14, -0.2, 0.14, -0.46, 0.06)
    ctx.close_path()
    finish(ctx, color)
    for x, y, r in ((-0.2, -0.2, 0.08), (0.08, -0.28, 0.07), (0.24, -0.08, 0.08), (-0.04, -0.04, 0.06), (-0.32, 0, 0.05)):
        shine(ctx, x, y, r, r, 0.95)


def up(ctx, color=GREEN):
    """An arrow that says: more."""
    polygon(ctx, (0, -0.48), (0.4, -0.04), (0.17, -0.04), (0.17, 0.44), (-0.17, 0.44), (-0.17, -0.04), (-0.4, -0.04))
    finish(ctx, color)


MARKS = {f.__name__: f for f in (
    heart, drop, vigour, tear, sword, boot, crown, coin, diamond, gold_star, tick, cross, plus, hourglass, skull, paw, swords,
    anvil, bag, arm, helmet, book, mug, chest, gift, lantern, podium, laurel, flag, friends, tower, toadstool, up)}


def mark(ctx, name, x, y, size, *color):
    ctx.save()
    ctx.new_path()
    ctx.translate(x, y)
    ctx.scale(size, size)
    ctx.set_line_width(min(0.09, 0.09 * (10 / size) ** 0.55))
    MARKS[name](ctx, *color)
    ctx.restore()
