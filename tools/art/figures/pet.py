"""Pets: whole animals, sitting, seen from the front."""
from hero import EDGE, both, cell, curve
from palette import *
from portrait import unknown

# Ears, tail, fur, belly, and what else the animal has.
ANIMALS = (
    ("pointed", "bushy", "f08a2e", "fff0d8", ""), ("pointed", "thin", "8f8f9f", "e8e4e0", "stripes"),
    ("round", "stub", "9a6238", "d9a878", ""),
    ("long", "stub", "f3ece4", "ffffff", ""), ("horns", "thick", "4fae6a", "e8e0a0", "wings"),
    ("tufts", "none", "a87a4a", "f0dcb4", "beak wings"),
    ("round", "thin", "f2b84a", "fff0c8", "mane"), ("pointed", "bushy", "7a8fb0", "e4ecf4", ""))


def ear(ctx, kind, fur):
    if kind == "pointed":
        polygon(ctx, (6, -16), (23, -37), (24, -9))
    elif kind == "round":
        ellipse(ctx, 18, -19, 8.5)
    elif kind == "long":
        curve(ctx, (5, -16), (2, -48), (18, -54), (17, -16))
    elif kind == "tufts":
        polygon(ctx, (8, -16), (22, -30), (20, -10))
    else:
        curve(ctx, (9, -17), (12, -26), (20, -30), (23, -36), (25, -26), (22, -16), (16, -13))
        return cell(ctx, BONE)
    cell(ctx, fur)
    if kind in ("pointed", "long", "round"):
        ctx.save()
        ctx.translate(15 if kind != "long" else 9.5, -22 if kind != "long" else -32)
        ellipse(ctx, 1.5, 3, 3.4, 6 if kind != "long" else 12)
        ctx.restore()
        paint_with(ctx, PINK, 0.55)
        ctx.fill()


def tail(ctx, kind, fur, grade):
    tip = lighter(fur, 0.7) if grade < 4 else GOLD_LIGHT
    if kind == "bushy":
        if grade >= 4:
            ctx.set_source(glow_gradient(34, 18, 30, (0, GOLD, 0.9), (1, ORANGE, 0)))
            ctx.rectangle(0, -16, 70, 70)
            ctx.fill()
        curve(ctx, (10, 46), (34, 50), (48, 30), (38, 2), (28, 12), (20, 22), (10, 34))
        cell(ctx, fur, 1.5)
        curve(ctx, (38, 2), (46, 18), (44, 26), (41, 29), (36, 24), (30, 20), (29, 14))
        cell(ctx, tip, 1)
    elif kind in ("thin", "thick"):
        ctx.move_to(12, 44)
        ctx.curve_to(36, 48, 40, 28, 33, 16)
        width = 4 if kind == "thin" else 9
        outline(ctx, width + 3, EDGE)
        outline(ctx, width, fur)
        ctx.new_path()


def eye(ctx):
    ellipse(ctx, 9, -2, 4.6, 5.4)
    paint_with(ctx, INK)
    ctx.fill()


def wing(ctx, fur):
    polygon(ctx, (14, 18), (40, -6), (39, 8), (46, 12), (39, 20), (42, 28), (16, 34))
    cell(ctx, darker(fur, 0.15), 1.5)


def foot(ctx, fur):
    ellipse(ctx, 13, 47, 9, 5.5)
    cell(ctx, lighter(fur, 0.15), 1.4)


def animal(ctx, number, grade):
    """Its head's middle is (0, 0), its feet at 52."""
    ears, tail_kind, fur, belly, more = ANIMALS[(number - 1) % len(ANIMALS)]
    fur, belly = rgb(fur), rgb(belly)
    tail(ctx, tail_kind, fur, grade)
    if "wings" in more:
        both(ctx, wing, fur)
    curve(ctx, (-16, 14), (-26, 34), (-22, 52), (0, 51), (22, 52), (26, 34), (16, 14), (8, 8), (-8, 8), (-16, 14))
    cell(ctx, fur, 1.6, 0.25)
    ellipse(ctx, 0, 36, 11, 13)
    paint_with(ctx, belly)
    ctx.fill()
    both(ctx, foot, fur)
    if "mane" in more:
        star(ctx, 0, 0, 33, 14, 0.84)
        cell(ctx, rgb("b8622a"), 1.6)
    both(ctx, ear, ears, fur)
    curve(ctx, (-24, 0), (-24, -26), (24, -26), (24, 0), (24, 14), (10, 18), (0, 18), (-10, 18), (-24, 14), (-24, 0))
    cell(ctx, fur, 1.6, 0.3)
    if "beak" in more:
        for x in (-9, 9):
            ellipse(ctx, x, -2, 9.5)
        paint_with(ctx, belly)
        ctx.fill()
    else:
        curve(ctx, (-13, 8), (-13, 0), (-5, 2), (0, 2), (5, 2), (13, 0), (13, 8), (12, 17), (-12, 17), (-13, 8))
        paint_with(ctx, belly)
        ctx.fill()
    if "stripes" in more:
        for x in (-6, 0, 6):
            polygon(ctx, (x - 1.6, -20), (x + 1.6, -20), (x, -11))
        paint_with(ctx, darker(fur, 0.5))
        ctx.fill()
    both(ctx, eye)
    for x in (-10.5, 7.5):
        ellipse(ctx, x, -4, 1.7)
    paint_with(ctx, WHITE)
    ctx.fill()
    polygon(ctx, *(((-4, 3), (4, 3), (0, 12)) if "beak" in more else ((-3, 4.5), (3, 4.5), (0, 8))))
    cell(ctx, ORANGE if "beak" in more else INK, 1)
    if "beak" not in more:
        ctx.move_to(-5, 10.5)
        ctx.curve_to(-3, 13, -1, 13, 0, 10)
        ctx.curve_to(1, 13, 3, 13, 5, 10.5)
        outline(ctx, 1.2, EDGE)
        ctx.new_path()
    if grade >= 3:
        curve(ctx, (-14, 17), (-6, 23), (6, 23), (14, 17), (13, 21), (13, 21), (12, 23), (6, 28), (-6, 28), (-12, 23),
              (-13, 21), (-13, 21), (-14, 17))
        cell(ctx, QUALITY[grade - 1], 1)
        ellipse(ctx, 0, 27, 3.4)
        cell(ctx, GOLD, 0.9)


def paint(ctx, w, h, entry):
    def draw(serial="3004111"):
        ctx.save()
        ctx.translate(w / 2 - 2, h * 0.42)
        ctx.scale(w / 98, w / 98)
        animal(ctx, int(serial[1:4]), min(8, max(1, int(serial[6]))))
        ctx.restore()
    serial = entry.name.rpartition("_")[2].removesuffix(".png")
    if int(serial):
        draw(serial)
    else:
        unknown(ctx, w, h, draw)
