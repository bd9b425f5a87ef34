"""Small marks with a dark edge, bold enough for 10 units: mark(ctx, "heart", x, y, size) draws one round (x, y)."""
from palette import *

LINE = 0.09  # edge, as a part of the size


def finish(ctx, color, round_light=False):
    (fill_round if round_light else fill_lit)(ctx, color)
    outline(ctx, LINE)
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
    ellipse(ctx, 0, 0, 0.3)
    outline(ctx, 0.05, darker(color, 0.4))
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
    outline(ctx, LINE * 2)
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


MARKS = {f.__name__: f for f in (heart, drop, vigour, tear, sword, boot, crown, coin, diamond, gold_star, tick, cross,
                                 plus, hourglass, skull, paw)}


def mark(ctx, name, x, y, size, *color):
    ctx.save()
    ctx.new_path()
    ctx.translate(x, y)
    ctx.scale(size, size)
    MARKS[name](ctx, *color)
    ctx.restore()
