"""More signs like those of marks.py, for pictures of things: thing(ctx, "scroll", x, y, size) draws one round (x, y)."""
import math

from badge import dragon, eye, fist, lion, moon, sun, wolf
from marks import MARKS, chest, coin, crown, diamond, finish, gold_star, heart, helmet, line, skull, sword
from palette import *


def inner(ctx, sign, x, y, size, *how):
    """A sign as a part of another."""
    edge = ctx.get_line_width()
    ctx.save()
    ctx.translate(x, y)
    ctx.scale(size, size)
    ctx.set_line_width(min(0.09, edge / size))
    sign(ctx, *how)
    ctx.restore()
    ctx.set_line_width(edge)


def turned(ctx, sign, angle, *how):
    ctx.save()
    ctx.rotate(angle)
    sign(ctx, *how)
    ctx.restore()


def shape(ctx, color, start, *curves):
    ctx.move_to(*start)
    for i in range(0, len(curves), 3):
        ctx.curve_to(*curves[i], *curves[i + 1], *curves[i + 2])
    ctx.close_path()
    finish(ctx, color)


def one_card(ctx, color=BLUE, sign=helmet):
    rounded(ctx, -0.3, -0.42, 0.6, 0.84, 0.07)
    finish(ctx, GOLD)
    rounded(ctx, -0.24, -0.36, 0.48, 0.72, 0.04)
    finish(ctx, color)
    inner(ctx, sign, 0, 0, 0.42)


def cards(ctx):
    for angle, x, color, sign in ((-0.35, -0.16, GREEN, sword), (0.35, 0.16, PURPLE, crown), (0.0, 0.0, BLUE, helmet)):
        ctx.save()
        ctx.translate(x, 0.03 * abs(angle) * 3)
        ctx.rotate(angle)
        ctx.scale(0.86, 0.86)
        one_card(ctx, color, sign)
        ctx.restore()


def crack(ctx, x=0.0):
    edge = ctx.get_line_width()
    for i, (dx, y) in enumerate(((0.04, -0.42), (-0.08, -0.18), (0.08, -0.02), (-0.06, 0.18), (0.03, 0.42))):
        (ctx.line_to if i else ctx.move_to)(x + dx, y)
    outline(ctx, edge * 2.2)
    outline(ctx, edge * 0.9, CREAM)
    ctx.set_line_width(edge)
    ctx.new_path()


def card_breaking(ctx):
    one_card(ctx)
    crack(ctx)
    for x, y, r in ((-0.4, -0.34, 0.1), (0.42, -0.2, 0.12), (0.38, 0.34, 0.08), (-0.42, 0.2, 0.07)):
        star(ctx, x, y, r, 4, 0.3)
    paint_with(ctx, YELLOW)
    ctx.fill()


def card_piece(ctx):
    polygon(ctx, (-0.36, -0.42), (0.26, -0.42), (0.14, -0.18), (0.34, 0.02), (0.06, 0.1), (0.1, 0.36), (-0.36, 0.24))
    finish(ctx, GOLD)
    polygon(ctx, (-0.27, -0.33), (0.12, -0.33), (0.04, -0.16), (0.14, 0.0), (-0.04, 0.06), (-0.02, 0.22), (-0.27, 0.15))
    finish(ctx, PURPLE)


def scroll(ctx):
    ctx.rectangle(-0.3, -0.36, 0.6, 0.72)
    finish(ctx, PARCHMENT)
    for y in (-0.18, -0.05, 0.08):
        ctx.rectangle(-0.2, y, 0.4, 0.045)
    paint_with(ctx, LEATHER)
    ctx.fill()
    for y in (-0.42, 0.3):
        rounded(ctx, -0.4, y, 0.8, 0.14, 0.07)
        finish(ctx, lighter(OAK, 0.2))
    ellipse(ctx, 0.13, 0.22, 0.09)
    finish(ctx, RED)


def gate(ctx, color=STONE, door=OAK, horns=False):
    if horns:
        for side in (-1, 1):
            shape(ctx, BONE, (side * 0.2, -0.3), (side * 0.3, -0.3), (side * 0.44, -0.34), (side * 0.4, -0.54),
                  (side * 0.54, -0.34), (side * 0.46, -0.14), (side * 0.26, -0.12))
    shape(ctx, color, (-0.44, 0.46), (-0.44, 0.46), (-0.46, -0.46), (0, -0.46), (0.46, -0.46), (0.44, 0.46), (0.44, 0.46))
    shape(ctx, door, (-0.28, 0.46), (-0.28, 0.46), (-0.3, -0.3), (0, -0.3), (0.3, -0.3), (0.28, 0.46), (0.28, 0.46))
    edge = ctx.get_line_width()
    for x in (-0.14, 0, 0.14):
        ctx.move_to(x, -0.22 if x else -0.28)
        ctx.line_to(x, 0.44)
    outline(ctx, edge * 0.8)
    ctx.set_line_width(edge)
    ctx.new_path()
    if horns:
        inner(ctx, skull, 0, 0.02, 0.34)


def ruined_gate(ctx):
    gate(ctx, STONE, rgb("3a2a4a"))
    polygon(ctx, (0.1, -0.52), (0.5, -0.52), (0.5, -0.1), (0.36, -0.2), (0.3, -0.3))
    ctx.set_operator(0)
    ctx.fill()
    ctx.set_operator(2)
    inner(ctx, gold_star, 0, 0.1, 0.26, PURPLE)


def bow(ctx, color=OAK):
    ctx.arc(-0.2, 0, 0.46, -1.25, 1.25)
    line(ctx, 0.07, color)
    ctx.move_to(-0.06, -0.44)
    ctx.line_to(-0.06, 0.44)
    edge = ctx.get_line_width()
    outline(ctx, 0.025, WHITE)
    ctx.set_line_width(edge)
    ctx.new_path()
    ctx.move_to(-0.38, 0)
    ctx.line_to(0.34, 0)
    line(ctx, 0.035, BONE)
    polygon(ctx, (0.48, 0), (0.3, -0.09), (0.3, 0.09))
    finish(ctx, SILVER)


def arrow_head(ctx, color=SILVER):
    ctx.save()
    ctx.rotate(0.785)
    ctx.rectangle(-0.05, 0.0, 0.1, 0.52)
    finish(ctx, OAK)
    polygon(ctx, (0, -0.56), (0.24, 0.1), (0, 0.0), (-0.24, 0.1))
    finish(ctx, color)
    ctx.restore()


def staff(ctx, color=PURPLE):
    ctx.save()
    ctx.rotate(0.5)
    rounded(ctx, -0.045, -0.3, 0.09, 0.82, 0.04)
    finish(ctx, OAK)
    for side in (-1, 1):
        shape(ctx, GOLD, (side * 0.03, -0.16), (side * 0.28, -0.22), (side * 0.26, -0.48), (side * 0.14, -0.54),
              (side * 0.18, -0.4), (side * 0.14, -0.3), (0, -0.24))
    ellipse(ctx, 0, -0.4, 0.13)
    finish(ctx, color, True)
    ctx.restore()


def shield(ctx, color=BRONZE, form="heater"):
    if form == "round":
        ellipse(ctx, 0, 0, 0.44)
        finish(ctx, color)
        ellipse(ctx, 0, 0, 0.33)
        finish(ctx, lighter(color, 0.2))
        ellipse(ctx, 0, 0, 0.12)
        finish(ctx, GOLD)
        return
    if form == "tower":
        points = ((-0.34, -0.42), (-0.2, -0.5), (0.2, -0.5), (0.34, -0.42), (0.34, -0.42), (0.34, 0.4), (0.34, 0.4),
                  (0.2, 0.5), (-0.2, 0.5), (-0.34, 0.4))
    else:
        points = ((-0.4, -0.38), (-0.2, -0.34), (-0.08, -0.4), (0, -0.46), (0.08, -0.4), (0.2, -0.34), (0.4, -0.38),
                  (0.42, 0.14), (0.2, 0.38), (0, 0.48), (-0.2, 0.38), (-0.42, 0.14), (-0.4, -0.38))
    shape(ctx, color, *points)
    ctx.save()
    ctx.scale(0.72, 0.72)
    shape(ctx, lighter(color, 0.25), *points)
    ctx.restore()
    inner(ctx, gold_star, 0, 0, 0.3)


def shields(ctx):
    for x, color in ((-0.2, RED), (0.2, BLUE)):
        ctx.save()
        ctx.translate(x, 0)
        ctx.scale(0.8, 0.8)
        ctx.rotate(x * 0.6)
        shield(ctx, color)
        ctx.restore()


def padlock(ctx):
    ctx.arc(0, -0.12, 0.2, math.pi, 0)
    line(ctx, 0.1, STEEL)
    rounded(ctx, -0.34, -0.1, 0.68, 0.54, 0.1)
    finish(ctx, GOLD)
    ellipse(ctx, 0, 0.12, 0.08)
    ctx.rectangle(-0.03, 0.12, 0.06, 0.18)
    paint_with(ctx, INK)
    ctx.fill()


def link(ctx, x, y, color):
    ctx.save()
    ctx.translate(x, y)
    ctx.rotate(-0.7)
    rounded(ctx, -0.2, -0.11, 0.4, 0.22, 0.11)
    ctx.restore()
    line(ctx, 0.08, color)


def chain(ctx, color=GOLD, spark=False):
    for i in (-1, 0, 1):
        link(ctx, i * 0.21, -i * 0.18, lighter(color, 0.12 * (i + 1)))
    if spark:
        star(ctx, 0.26, 0.24, 0.2, 4, 0.3)
        finish(ctx, YELLOW)


def broken_chain(ctx):
    link(ctx, -0.24, 0.22, STEEL)
    link(ctx, 0.24, -0.22, STEEL)
    star(ctx, 0, 0, 0.22, 7, 0.45)
    finish(ctx, ORANGE)


def wings(ctx, color=WHITE):
    for side in (-1, 1):
        polygon(ctx, (side * 0.1, 0.12), (side * 0.5, -0.3), (side * 0.46, -0.08), (side * 0.52, -0.06), (side * 0.42, 0.1),
                (side * 0.46, 0.14), (side * 0.1, 0.28))
        finish(ctx, color)


def winged_star(ctx):
    wings(ctx)
    ctx.save()
    ctx.scale(0.8, 0.8)
    gold_star(ctx)
    ctx.restore()


def winged_heart(ctx):
    wings(ctx)
    ctx.save()
    ctx.scale(0.72, 0.72)
    heart(ctx)
    ctx.restore()


def flame(ctx, color=ORANGE, core=YELLOW):
    shape(ctx, color, (0, 0.46), (-0.42, 0.44), (-0.42, 0.06), (-0.26, -0.14), (-0.2, -0.02), (-0.16, 0.0), (-0.12, 0.02),
          (-0.16, -0.24), (-0.02, -0.4), (0.08, -0.5),
          (0.06, -0.28), (0.18, -0.2), (0.22, -0.04), (0.26, -0.08), (0.26, -0.14), (0.25, -0.2), (0.46, 0.1), (0.36, 0.44),
          (0, 0.46))
    ctx.move_to(0, 0.4)
    ctx.curve_to(-0.24, 0.38, -0.2, 0.14, -0.04, -0.06)
    ctx.curve_to(0.0, 0.06, 0.24, 0.16, 0.16, 0.32)
    ctx.curve_to(0.12, 0.38, 0.06, 0.4, 0, 0.4)
    paint_with(ctx, core)
    ctx.fill()


def soul(ctx, color=rgb("4aa8f0")):
    flame(ctx, color, lighter(color, 0.75))
    for x in (-0.06, 0.08):
        ellipse(ctx, x, 0.18, 0.035, 0.055)
    paint_with(ctx, INK)
    ctx.fill()


def purple_soul(ctx):
    soul(ctx, PURPLE)


def white_flame(ctx):
    flame(ctx, rgb("c8d8f0"), WHITE)


def altar_flame(ctx):
    inner(ctx, soul, 0, -0.12, 0.72)
    for y, wide in ((0.24, 0.34), (0.34, 0.44)):
        rounded(ctx, -wide, y, wide * 2, 0.13, 0.03)
        finish(ctx, STONE)


def burning_piece(ctx):
    inner(ctx, soul, 0, 0, 1.0)
    inner(ctx, card_piece, 0, 0.14, 0.6)


def burning_fruit(ctx):
    flame(ctx)
    ellipse(ctx, 0, 0.18, 0.24, 0.22)
    finish(ctx, RED, True)
    shape(ctx, GREEN, (0.02, -0.04), (0.06, -0.16), (0.2, -0.18), (0.26, -0.12), (0.2, -0.04), (0.1, -0.02), (0.02, -0.04))


def hammer(ctx):
    """Raised to the left."""
    ctx.save()
    ctx.rotate(-0.6)
    rounded(ctx, -0.045, -0.3, 0.09, 0.7, 0.04)
    finish(ctx, OAK)
    rounded(ctx, -0.22, -0.46, 0.44, 0.22, 0.05)
    finish(ctx, STEEL)
    ctx.restore()


def cracked_shield(ctx):
    shield(ctx, BLUE)
    crack(ctx)


def ore(ctx):
    polygon(ctx, (-0.44, 0.36), (-0.4, 0.0), (-0.18, -0.16), (0.1, -0.06), (0.24, 0.16), (0.2, 0.38))
    finish(ctx, STONE)
    for x, y in ((-0.26, 0.14), (-0.04, 0.06), (0.04, 0.26)):
        polygon(ctx, (x - 0.06, y), (x, y - 0.08), (x + 0.07, y - 0.01), (x + 0.02, y + 0.07))
        finish(ctx, GOLD)
    inner(ctx, diamond, 0.24, -0.12, 0.5, TEAL)


def dice(ctx):
    inner(ctx, diamond, -0.18, -0.14, 0.6, PURPLE)
    ctx.save()
    ctx.translate(0.14, 0.16)
    ctx.rotate(0.25)
    rounded(ctx, -0.25, -0.25, 0.5, 0.5, 0.09)
    finish(ctx, CREAM)
    for x, y in ((-0.13, -0.13), (0.13, 0.13), (0, 0), (-0.13, 0.13), (0.13, -0.13)):
        ellipse(ctx, x, y, 0.05)
    paint_with(ctx, RED)
    ctx.fill()
    ctx.restore()


def broken_sword(ctx):
    ctx.save()
    ctx.translate(-0.04, 0.08)
    sword(ctx)
    ctx.restore()
    polygon(ctx, (-0.1, -0.3), (0.02, -0.14), (0.06, -0.02), (0.2, 0.0), (0.14, 0.12), (0.3, 0.14), (0.5, -0.12), (0.2, -0.44))
    ctx.save()
    ctx.clip()
    ctx.set_operator(0)
    ctx.paint()
    ctx.set_operator(2)
    ctx.translate(0.1, -0.06)
    ctx.rotate(0.3)
    sword(ctx)
    ctx.restore()


def furnace(ctx):
    shape(ctx, rgb("8a5a4a"), (-0.42, 0.46), (-0.42, 0.46), (-0.44, -0.14), (-0.22, -0.24), (-0.22, -0.24), (-0.2, -0.46),
          (-0.2, -0.46), (-0.2, -0.46), (0.2, -0.46), (0.2, -0.46),
          (0.2, -0.46), (0.22, -0.24), (0.22, -0.24), (0.44, -0.14), (0.42, 0.46), (0.42, 0.46))
    shape(ctx, INK, (-0.24, 0.4), (-0.24, 0.4), (-0.24, 0.02), (0, 0.02), (0.24, 0.02), (0.24, 0.4), (0.24, 0.4))
    inner(ctx, flame, 0, 0.2, 0.38)


def ingot(ctx, color=ORANGE, starred=False):
    polygon(ctx, (-0.48, 0.3), (-0.3, -0.08), (0.26, -0.08), (0.48, 0.3))
    finish(ctx, color)
    polygon(ctx, (-0.3, -0.08), (-0.16, -0.28), (0.14, -0.28), (0.26, -0.08))
    finish(ctx, lighter(color, 0.45))
    if starred:
        inner(ctx, gold_star, 0, 0.1, 0.34)


def star_ingot(ctx):
    ingot(ctx, PURPLE, True)


def ingots(ctx):
    for x, y in ((-0.22, 0.2), (0.22, 0.2), (0, -0.14)):
        inner(ctx, ingot, x, y, 0.56)


def bottle(ctx, fill="full"):
    shape(ctx, rgb("bfe0ea"), (-0.12, -0.3), (-0.12, -0.16), (-0.4, -0.1), (-0.4, 0.18), (-0.4, 0.46), (0.4, 0.46), (0.4, 0.18),
          (0.4, -0.1), (0.12, -0.16), (0.12, -0.3))
    if fill != "empty":
        top = -0.02 if fill == "full" else 0.2
        for i, x in enumerate((-0.2, 0, 0.2, -0.12, 0.1, -0.02)):
            if i < 3 or fill == "full":
                inner(ctx, coin, x, 0.28 if i < 3 else top + 0.1, 0.26)
    rounded(ctx, -0.15, -0.44, 0.3, 0.16, 0.04)
    finish(ctx, OAK)
    ellipse(ctx, -0.22, 0.06, 0.05, 0.14)
    paint_with(ctx, WHITE, 0.7)
    ctx.fill()


def no_entry(ctx):
    ellipse(ctx, 0, 0, 0.42)
    finish(ctx, RED)
    rounded(ctx, -0.26, -0.08, 0.52, 0.16, 0.03)
    paint_with(ctx, WHITE)
    ctx.fill()


def hand(ctx):
    """Points to the upper left corner."""
    shape(ctx, SKIN, (-0.5, -0.5), (-0.4, -0.52), (-0.36, -0.46), (-0.28, -0.36), (-0.2, -0.26), (-0.08, -0.14), (-0.04, -0.1),
          (0.06, -0.2), (0.3, -0.16), (0.38, -0.02),
          (0.48, 0.1), (0.44, 0.26), (0.3, 0.36), (0.1, 0.4), (-0.06, 0.34), (-0.16, 0.2), (-0.26, 0.14), (-0.3, 0.04),
          (-0.2, 0.0), (-0.24, -0.06), (-0.46, -0.32), (-0.5, -0.5))
    edge = ctx.get_line_width()
    for x, y in ((0.02, 0.02), (0.12, -0.04), (0.22, -0.06)):
        ctx.move_to(x, y)
        ctx.line_to(x + 0.09, y + 0.12)
    outline(ctx, edge * 0.8)
    ctx.set_line_width(edge)
    ctx.new_path()
    polygon(ctx, (0.2, 0.44), (0.5, 0.14), (0.56, 0.3), (0.38, 0.52))
    finish(ctx, BLUE)


def refresh(ctx, color=GREEN):
    for turn in (0, math.pi):
        ctx.save()
        ctx.rotate(turn)
        ctx.arc(0, 0, 0.32, math.pi + 0.3, math.tau - 0.5)
        line(ctx, 0.12, color)
        polygon(ctx, (0.14, -0.14), (0.5, -0.14), (0.34, 0.1))
        finish(ctx, color)
        ctx.restore()


def trophy(ctx, color=GOLD):
    for side in (-1, 1):
        ctx.arc(side * 0.28, -0.2, 0.15, 0, math.tau)
        line(ctx, 0.06, color)
    shape(ctx, color, (-0.3, -0.44), (-0.3, -0.44), (0.3, -0.44), (0.3, -0.44), (0.3, 0.0), (0.12, 0.1), (0, 0.1), (-0.12, 0.1),
          (-0.3, 0.0), (-0.3, -0.44))
    ctx.rectangle(-0.06, 0.08, 0.12, 0.2)
    finish(ctx, color)
    rounded(ctx, -0.24, 0.26, 0.48, 0.16, 0.03)
    finish(ctx, OAK)
    inner(ctx, gold_star, 0, -0.2, 0.28, CREAM)


def trophy_chest(ctx):
    inner(ctx, trophy, 0, -0.16, 0.66)
    inner(ctx, chest, 0, 0.22, 0.6)


def drum(ctx):
    ctx.rectangle(-0.38, -0.16, 0.76, 0.42)
    finish(ctx, RED)
    ellipse(ctx, 0, 0.26, 0.38, 0.13)
    finish(ctx, GOLD)
    ctx.rectangle(-0.38, -0.16, 0.76, 0.36)
    paint_with(ctx, RED)
    ctx.fill()
    ellipse(ctx, 0, -0.16, 0.38, 0.14)
    finish(ctx, CREAM)
    for side in (-1, 1):
        ctx.move_to(side * 0.08, -0.16)
        ctx.line_to(side * 0.42, -0.44)
        line(ctx, 0.05, OAK)


def horn(ctx, color=GOLD):
    shape(ctx, color, (-0.44, 0.12), (-0.2, 0.3), (0.16, 0.3), (0.2, -0.3), (0.3, -0.4), (0.4, -0.38), (0.46, -0.3), (0.5, 0.4),
          (-0.1, 0.56), (-0.44, 0.24))
    ellipse(ctx, 0.33, -0.32, 0.15, 0.08)
    finish(ctx, WALNUT)


def key(ctx, color=GOLD):
    ctx.save()
    ctx.rotate(0.785)
    for x, y, w, h in ((0, 0.38, 0.24, 0.1), (0, 0.2, 0.2, 0.1), (-0.07, -0.06, 0.14, 0.56)):
        ctx.rectangle(x, y, w, h)
        finish(ctx, color)
    ellipse(ctx, 0, -0.26, 0.17)
    line(ctx, 0.12, color)
    ctx.restore()


def play(ctx):
    ellipse(ctx, 0, 0, 0.45)
    finish(ctx, BLUE)
    polygon(ctx, (-0.14, -0.24), (0.28, 0), (-0.14, 0.24))
    paint_with(ctx, WHITE)
    ctx.fill()


def letter(ctx, opened=False):
    rounded(ctx, -0.46, -0.3, 0.92, 0.62, 0.05)
    finish(ctx, CREAM)
    if opened:
        polygon(ctx, (-0.46, -0.28), (0, -0.56), (0.46, -0.28), (0, 0.04))
        finish(ctx, PARCHMENT)
        rounded(ctx, -0.3, -0.38, 0.6, 0.42, 0.02)
        finish(ctx, WHITE)
        polygon(ctx, (-0.46, -0.22), (0, 0.08), (0.46, -0.22), (0.46, 0.32), (-0.46, 0.32))
        finish(ctx, CREAM)
    else:
        polygon(ctx, (-0.44, -0.28), (0.44, -0.28), (0, 0.1))
        finish(ctx, PARCHMENT)
    inner(ctx, heart, 0, 0.08, 0.26)


def open_letter(ctx):
    letter(ctx, True)


def compass(ctx):
    ellipse(ctx, 0, 0, 0.44)
    finish(ctx, GOLD)
    ellipse(ctx, 0, 0, 0.34)
    finish(ctx, CREAM)
    for angle, color in ((0.6, RED), (0.6 + math.pi, BLUE)):
        ctx.save()
        ctx.rotate(angle)
        polygon(ctx, (0, -0.3), (0.08, 0), (-0.08, 0))
        finish(ctx, color)
        ctx.restore()


def home(ctx):
    ctx.rectangle(0.14, -0.42, 0.12, 0.24)
    finish(ctx, STONE)
    ctx.rectangle(-0.32, -0.08, 0.64, 0.5)
    finish(ctx, CREAM)
    polygon(ctx, (-0.48, -0.04), (0, -0.46), (0.48, -0.04))
    finish(ctx, RED)
    rounded(ctx, -0.09, 0.12, 0.18, 0.3, 0.08)
    finish(ctx, OAK)


def gear(ctx, color=STEEL):
    star(ctx, 0, 0, 0.48, 9, 0.76)
    finish(ctx, color)
    ellipse(ctx, 0, 0, 0.28)
    finish(ctx, lighter(color, 0.3))
    ellipse(ctx, 0, 0, 0.13)
    finish(ctx, WALNUT)


def magnifier(ctx):
    ctx.move_to(0.12, 0.12)
    ctx.line_to(0.38, 0.38)
    line(ctx, 0.13, OAK)
    ellipse(ctx, -0.08, -0.08, 0.3)
    finish(ctx, GOLD)
    ellipse(ctx, -0.08, -0.08, 0.21)
    finish(ctx, ICE, True)


def minus(ctx, color=RED):
    rounded(ctx, -0.4, -0.13, 0.8, 0.26, 0.04)
    finish(ctx, color)


def fountain(ctx):
    for side in (-1, 1):
        shape(ctx, rgb("6cc4f0"), (0, -0.42), (side * 0.2, -0.5), (side * 0.42, -0.3), (side * 0.36, 0.06), (side * 0.26, 0.06),
              (side * 0.26, -0.2), (0, -0.24))
    ctx.rectangle(-0.05, -0.3, 0.1, 0.4)
    finish(ctx, rgb("8fd8f8"))
    shape(ctx, STONE, (-0.46, 0.04), (-0.4, 0.3), (-0.2, 0.3), (-0.14, 0.44), (-0.14, 0.44), (0.14, 0.44), (0.14, 0.44),
          (0.2, 0.3), (0.4, 0.3), (0.46, 0.04))


def hand_heart(ctx):
    shape(ctx, SKIN, (-0.48, 0.2), (-0.3, 0.0), (-0.1, 0.12), (0.06, 0.16), (0.2, 0.1), (0.36, 0.02), (0.46, 0.08), (0.3, 0.34),
          (0.0, 0.44), (-0.48, 0.4))
    inner(ctx, heart, 0.02, -0.18, 0.56)


def bell(ctx):
    ellipse(ctx, 0, 0.34, 0.1)
    finish(ctx, GOLD_DARK)
    shape(ctx, GOLD, (-0.4, 0.3), (-0.24, 0.16), (-0.3, -0.42), (0, -0.42), (0.3, -0.42), (0.24, 0.16), (0.4, 0.3))
    ellipse(ctx, 0, -0.42, 0.07)
    finish(ctx, GOLD)


def question(ctx):
    edge = ctx.get_line_width()
    text(ctx, "?", -0.45, -0.48, 0.9, 0.96, fill=(GOLD_LIGHT, GOLD), edge=None, font=DISPLAY)
    ctx.set_line_width(edge)


def dollar(ctx):
    text(ctx, "$", -0.45, -0.5, 0.9, 1.0, fill=(GOLD_LIGHT, GOLD), edge=None, font=DISPLAY)


def trader(ctx):
    shape(ctx, rgb("5a3f8a"), (-0.42, 0.46), (-0.42, 0.1), (-0.34, -0.46), (0, -0.46), (0.34, -0.46), (0.42, 0.1), (0.42, 0.46))
    ellipse(ctx, 0, -0.08, 0.2, 0.22)
    finish(ctx, INK)
    for x in (-0.07, 0.07):
        ellipse(ctx, x, -0.08, 0.045)
    paint_with(ctx, YELLOW)
    ctx.fill()
    inner(ctx, coin, 0.2, 0.28, 0.3)


def medal(ctx, color=GOLD, sign=gold_star):
    for side in (-1, 1):
        polygon(ctx, (side * 0.04, -0.5), (side * 0.34, -0.5), (side * 0.12, -0.02), (0, -0.1))
        finish(ctx, RED if side > 0 else BLUE)
    ellipse(ctx, 0, 0.14, 0.32)
    finish(ctx, color, True)
    inner(ctx, sign, 0, 0.14, 0.4, CREAM)


def person(ctx, color=SILVER):
    shape(ctx, color, (-0.4, 0.5), (-0.4, 0.06), (0.4, 0.06), (0.4, 0.5))
    ellipse(ctx, 0, -0.16, 0.22)
    finish(ctx, color)


def potion(ctx, color=RED):
    shape(ctx, rgb("d8e8ee"), (-0.1, -0.3), (-0.1, -0.06), (-0.36, 0.04), (-0.36, 0.24), (-0.36, 0.5), (0.36, 0.5),
          (0.36, 0.24), (0.36, 0.04), (0.1, -0.06), (0.1, -0.3))
    shape(ctx, color, (-0.3, 0.14), (-0.1, 0.08), (0.1, 0.2), (0.3, 0.14), (0.34, 0.46), (-0.34, 0.46), (-0.3, 0.14))
    rounded(ctx, -0.14, -0.44, 0.28, 0.16, 0.04)
    finish(ctx, OAK)
    ellipse(ctx, -0.16, 0.22, 0.05, 0.1)
    paint_with(ctx, WHITE, 0.6)
    ctx.fill()


def bolt(ctx, color=rgb("4ab4ff")):
    polygon(ctx, (0.12, -0.5), (-0.3, 0.08), (-0.04, 0.08), (-0.14, 0.5), (0.32, -0.12), (0.04, -0.12), (0.3, -0.5))
    finish(ctx, color)


def phone(ctx, color=WHITE):
    rounded(ctx, -0.26, -0.46, 0.52, 0.92, 0.09)
    finish(ctx, color)
    ctx.rectangle(-0.18, -0.32, 0.36, 0.56)
    paint_with(ctx, WALNUT)
    ctx.fill()


def tree(ctx):
    for x0, y0, x1, y1 in ((0, 0.44, 0, -0.3), (0, 0.16, -0.32, -0.06), (0, 0.16, 0.32, -0.06)):
        ctx.move_to(x0, y0)
        ctx.line_to(x1, y1)
    line(ctx, 0.08, OAK)
    for x, y, color in ((0, -0.32, RED), (-0.33, -0.1, GREEN), (0.33, -0.1, BLUE), (0, 0.16, GOLD)):
        ellipse(ctx, x, y, 0.14)
        finish(ctx, color, True)


def camera(ctx):
    polygon(ctx, (0.2, -0.06), (0.48, -0.24), (0.48, 0.32), (0.2, 0.14))
    finish(ctx, STEEL)
    rounded(ctx, -0.46, -0.14, 0.68, 0.46, 0.06)
    finish(ctx, rgb("4a5a78"))
    for x in (-0.3, 0.02):
        ellipse(ctx, x, -0.24, 0.15)
        finish(ctx, STEEL)


def wheel(ctx):
    for i, color in enumerate((RED, GOLD, BLUE, GREEN, PURPLE, ORANGE, TEAL, PINK)):
        ctx.move_to(0, 0)
        ctx.arc(0, 0, 0.42, i * math.tau / 8, (i + 1) * math.tau / 8)
        ctx.close_path()
        paint_with(ctx, color)
        ctx.fill()
    ellipse(ctx, 0, 0, 0.42)
    line(ctx, 0.06, GOLD)
    ellipse(ctx, 0, 0, 0.1)
    finish(ctx, GOLD)
    polygon(ctx, (-0.09, -0.52), (0.09, -0.52), (0, -0.3))
    finish(ctx, RED)


def calendar(ctx):
    rounded(ctx, -0.36, -0.36, 0.72, 0.78, 0.06)
    finish(ctx, WHITE)
    rounded(ctx, -0.36, -0.36, 0.72, 0.22, 0.06)
    finish(ctx, RED)
    inner(ctx, MARKS["gift"], 0, 0.14, 0.44)
    for x in (-0.2, 0.2):
        rounded(ctx, x - 0.035, -0.46, 0.07, 0.18, 0.03)
        finish(ctx, STEEL)


def door(ctx):
    ctx.rectangle(-0.3, -0.44, 0.6, 0.88)
    finish(ctx, rgb("9fd4f4"))
    polygon(ctx, (-0.3, -0.44), (0.1, -0.32), (0.1, 0.5), (-0.3, 0.44))
    finish(ctx, OAK)
    ellipse(ctx, 0.02, 0.08, 0.04)
    finish(ctx, GOLD)


def helmets(ctx):
    for x, y, color in ((-0.24, -0.06, BRONZE), (0.24, -0.06, rgb("7f9fd0")), (0, 0.1, STEEL)):
        inner(ctx, helmet, x, y, 0.58, color)


def arrow(ctx, color=GREEN):
    """Points to the right."""
    turned(ctx, MARKS["up"], math.pi / 2, color)


def back_arrow(ctx):
    turned(ctx, MARKS["up"], -math.pi / 2, GOLD)


def stone_disc(ctx):
    ellipse(ctx, 0, 0, 0.3)
    finish(ctx, STONE, True)


def coins(ctx):
    for x, y in ((-0.2, 0.2), (0.22, 0.18), (0, -0.06)):
        inner(ctx, coin, x, y, 0.58)


def heap(ctx, sign=coin):
    for x, y in ((-0.3, 0.26), (0.0, 0.3), (0.3, 0.26), (-0.16, 0.06), (0.16, 0.06), (0, -0.16)):
        inner(ctx, sign, x, y, 0.42)


def diamonds(ctx):
    for x, y in ((-0.22, 0.14), (0.22, 0.14), (0, -0.16)):
        inner(ctx, diamond, x, y, 0.54)


def horned_skull(ctx):
    for side in (-1, 1):
        shape(ctx, STONE, (side * 0.2, -0.3), (side * 0.34, -0.24), (side * 0.44, -0.3), (side * 0.4, -0.5),
              (side * 0.56, -0.3), (side * 0.5, -0.04), (side * 0.3, -0.06))
    ctx.save()
    ctx.scale(0.88, 0.88)
    skull(ctx)
    ctx.restore()
    for x in (-0.14, 0.14):
        ellipse(ctx, x, -0.05, 0.04)
    paint_with(ctx, RED)
    ctx.fill()


HELPERS = (inner, turned, shape, crack, link)
OWN = {name: f for name, f in globals().items() if getattr(f, "__module__", "") == __name__ and f not in HELPERS}
THINGS = MARKS | OWN | {f.__name__: f for f in (dragon, eye, fist, lion, moon, sun, wolf)}


def thing(ctx, name, x, y, size, *how):
    ctx.save()
    ctx.new_path()
    ctx.translate(x, y)
    ctx.scale(size, size)
    ctx.set_line_width(min(0.09, 0.09 * (10 / size) ** 0.55))
    THINGS[name](ctx, *how)
    ctx.restore()
