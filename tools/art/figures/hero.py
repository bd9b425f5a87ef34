"""Heroes: who they are follows from their serial, so that every serial has a face of its own that stays the same.

Of seven digits, the first four number the hero, the fifth is the camp, the sixth the kind (1 fighter, 2 archer or thief,
3 mage), the last the quality. Words of a description may name a weapon.
"""
import math
import random
from dataclasses import dataclass

from palette import *

EDGE = rgb("2a1712")


@dataclass
class Hero:
    number: int
    kind: int
    grade: int
    race: str
    woman: bool
    skin: tuple
    hair: tuple
    style: str
    beard: str
    eyes: tuple
    cloth: tuple
    metal: tuple
    gear: str
    weapon: str


RACES = {  # skin colours, and how the ears look
    "human": ("f6cfa8", "e8b48a", "c98d62", "8f5c3c"), "elf": ("f8ddc0", "e6cfe8"), "dwarf": ("edb48c", "d99c74"),
    "orc": ("7fae4e", "93b85c", "5f9a6a"), "undead": ("b9c4c9", "a8b0a0"), "beast": ("d9914e", "a8795a", "8d8fa0"),
    "demon": ("d05a4a", "9a5ab8"),
}
FIRST_CAMP = ("human", "human", "elf", "dwarf")
OTHER_CAMPS = ("orc", "undead", "beast", "demon")
HAIR = ("3a2418", "7a4422", "d98a2e", "f2cf6a", "c23a26", "e8e4ea", "2c3a66", "5c2f7a", "3f7a5a")
GEAR = {1: ("none", "helm", "horns", "band", "winged", "none"), 2: ("hood", "feather", "band", "mask", "none"),
        3: ("hat", "circlet", "hood", "horns", "hat")}
WEAPONS = {1: ("sword", "axe", "hammer", "spear", "maces", "halberd"), 2: ("bow", "daggers", "bow", "crossbow"),
           3: ("fire staff", "book", "ice staff", "orb", "star staff")}
NAMED_WEAPONS = {"great axe": "axe", "spear": "spear", "maces": "maces", "halberd": "halberd", "sword": "sword",
                 "fire": "fire staff", "ice": "ice staff", "book": "book", "bow": "bow", "daggers": "daggers"}
STYLES = {"woman": ("long", "tail", "bob", "long"), "orc": ("spiky", "short", "mohawk", "long", "bald"),
          "man": ("spiky", "short", "long", "spiky")}
CLOTHS = {1: ("b8382c", "2f62b8", "8a5a2c", "3c7a4a"), 2: ("3f7d3a", "6a4a8c", "a8622a", "2c6a78"),
          3: ("6a3cae", "2b58b0", "b03a6a", "1f8a8a")}


def hero(serial, words=""):
    number, camp, kind, grade = int(serial[:4]), int(serial[4]), min(3, max(1, int(serial[5]))), max(1, int(serial[6]))
    draw = random.Random(number)
    race = draw.choice(FIRST_CAMP if camp == 1 else OTHER_CAMPS)
    woman = race in ("human", "elf", "undead", "demon") and draw.random() < 0.45
    weapon = next((named for word, named in NAMED_WEAPONS.items() if word in words), WEAPONS[kind][number % len(WEAPONS[kind])])
    skin, hair = draw.choice(RACES[race]), draw.choice(HAIR)
    style = draw.choice(STYLES["woman" if woman else "orc" if race == "orc" else "man"])
    beard = "full" if race == "dwarf" else "" if woman or draw.random() < 0.6 else "short"
    eyes = draw.choice(("3a7ad0", "4a9a3a", "8a5a2a", "c03a3a", "7a4ac0"))
    return Hero(number, kind, grade, race, woman, rgb(skin), rgb(hair), style, beard, rgb(eyes),
                rgb(CLOTHS[kind][(number // 2) % 4]), GOLD if grade >= 4 else STEEL if grade >= 2 else BRONZE,
                draw.choice(GEAR[kind]), weapon)


def cell(ctx, color, edge=1.3, contrast=0.2):
    """Fills and outlines a part of a figure."""
    fill_lit(ctx, color, contrast)
    outline(ctx, edge, EDGE)
    ctx.new_path()


def curve(ctx, start, *points):
    """A closed shape from a start and curves, each of three points."""
    ctx.move_to(*start)
    for i in range(0, len(points), 3):
        ctx.curve_to(*points[i], *points[i + 1], *points[i + 2])
    ctx.close_path()


def both(ctx, part, *args):
    """Draws a part and its mirror picture."""
    for side in (1, -1):
        ctx.save()
        ctx.scale(side, 1)
        part(ctx, *args)
        ctx.restore()


# The head: its middle is (0, 0), the face about 17 wide to each side, the chin at 19.

def ear(ctx, who):
    if who.race in ("elf", "demon", "orc"):
        long = 13 if who.race == "elf" else 9
        curve(ctx, (15, -2), (19, -6), (17 + long, -9), (16 + long, -10), (16 + long, -2), (21, 7), (15, 8))
    elif who.race == "beast":
        polygon(ctx, (8, -14), (19, -27), (20, -7))
    else:
        ellipse(ctx, 17.5, 3, 3.6, 4.6)
    cell(ctx, who.skin)
    if who.race == "beast":
        polygon(ctx, (12, -14), (17, -22), (18, -10))
        paint_with(ctx, PINK, 0.7)
        ctx.fill()


def back_hair(ctx, who):
    if who.style == "long":
        curve(ctx, (-19, -6), (-26, 10), (-25, 24), (-20, 30), (-10, 24), (10, 24), (20, 30), (25, 24), (26, 10), (19, -6),
              (10, -26), (-10, -26), (-19, -6))
    elif who.style == "bob":
        curve(ctx, (-19, -6), (-25, 8), (-22, 18), (-17, 19), (-8, 14), (8, 14), (17, 19), (22, 18), (25, 8), (19, -6),
              (10, -26), (-10, -26), (-19, -6))
    elif who.style == "tail":
        curve(ctx, (12, -16), (30, -22), (34, 4), (25, 22), (26, 6), (22, -4), (12, -8))
    else:
        return
    cell(ctx, darker(who.hair, 0.2))


def eye(ctx, who):
    wild = who.race in ("undead", "demon")
    ellipse(ctx, 7.6, 3.6, 4, 4.6 if who.woman else 3.9)
    paint_with(ctx, rgb("ffe9a0") if wild else WHITE)
    ctx.fill_preserve()
    outline(ctx, 0.6, EDGE)
    ctx.new_path()
    ellipse(ctx, 7.2, 4.1, 2.5, 3)
    paint_with(ctx, rgb("e04a2a") if wild else who.eyes)
    ctx.fill()
    ellipse(ctx, 7.2, 4.3, 1.2, 1.6)
    paint_with(ctx, INK)
    ctx.fill()
    ctx.move_to(3.2, 1.4)
    ctx.curve_to(5, -1.4, 10, -1.8, 12.2, 1.6)
    if who.woman:
        ctx.line_to(13.4, 0)
    outline(ctx, 1.7, EDGE)
    ctx.new_path()
    ctx.move_to(3.4, -2.4 + (0 if who.woman else 1.0))
    ctx.curve_to(6, -4.4, 9, -5.2, 12.6, -4.6)
    outline(ctx, 1.3 if who.woman else 2.3, darker(who.hair, 0.35))
    ctx.new_path()


def shines(ctx):
    for x in (-6.6, 8.4):
        ellipse(ctx, x, 2.6, 1, 1.2)
    paint_with(ctx, WHITE)
    ctx.fill()


def front_hair(ctx, who):
    if who.style == "bald":
        return
    if who.style == "mohawk":
        polygon(ctx, (-5, -13), (-8, -29), (-2, -24), (1, -33), (4, -25), (9, -29), (6, -13))
    elif who.style == "spiky":
        polygon(ctx, (-18, 0), (-23, -9), (-18, -10), (-21, -20), (-13, -18), (-11, -28), (-4, -21), (3, -30), (7, -21),
                (16, -26), (15, -17),
                (23, -17), (18, -8), (21, -2), (17, 1), (14, -8), (9, -5), (6, -11), (0, -5), (-4, -11), (-9, -5), (-12, -9))
    elif who.woman:
        curve(ctx, (-18, 6), (-23, -10), (-14, -25), (1, -24), (15, -24), (23, -10), (18, 6), (17, -4), (12, -10), (5, -13),
              (0, -6), (-8, -4), (-14, -5), (-16, -2), (-17, 2), (-18, 6))
    else:
        curve(ctx, (-18, 1), (-22, -12), (-13, -25), (1, -23), (16, -24), (22, -11), (18, 1), (17, -5), (14, -10), (8, -12),
              (2, -9), (-8, -8), (-13, -11), (-16, -8), (-17, -4), (-18, 1))
    cell(ctx, who.hair, contrast=0.3)
    ctx.move_to(-9, -17)
    ctx.curve_to(-4, -20, 4, -20, 8, -18)
    outline(ctx, 1.6, lighter(who.hair, 0.5), 0.5)
    ctx.new_path()


def horn(ctx, color):
    curve(ctx, (11, -14), (16, -18), (24, -20), (24, -32), (30, -22), (28, -10), (17, -6))
    cell(ctx, color)


def wing(ctx):
    polygon(ctx, (15, -10), (30, -30), (27, -20), (34, -22), (28, -12), (32, -10), (17, -2))
    cell(ctx, WHITE)


def headgear(ctx, who):
    gear = who.gear
    if gear == "band" or gear == "circlet":
        curve(ctx, (-18.5, -6), (-10, -13), (10, -13), (18.5, -6), (18.5, -8), (18.5, -9), (18, -10.5), (10, -17), (-10, -17),
              (-18, -10.5))
        cell(ctx, who.cloth if gear == "band" else GOLD)
        if gear == "circlet":
            ellipse(ctx, 0, -13, 3, 3.6)
            cell(ctx, PINK if who.woman else ICE, contrast=0.5)
    elif gear in ("helm", "winged", "horns"):
        if gear == "horns":
            both(ctx, horn, BONE)
        curve(ctx, (-19, -3), (-22, -30), (22, -30), (19, -3), (12, -9), (5, -10), (2.5, -10), (2.5, -4), (2.5, 0), (0, 4),
              (-2.5, 0), (-2.5, -4),
              (-2.5, -10), (-5, -10), (-12, -9), (-19, -3))
        cell(ctx, who.metal, contrast=0.4)
        ctx.move_to(0, -23)
        ctx.line_to(0, -8)
        outline(ctx, 2.4, lighter(who.metal, 0.4))
        ctx.new_path()
        if gear == "winged":
            both(ctx, wing)
    elif gear == "hood":
        curve(ctx, (-17, 16), (-30, -4), (-20, -30), (2, -31), (22, -30), (30, -4), (17, 16), (20, 2), (17, -12), (0, -14),
              (-17, -12), (-20, 2), (-17, 16))
        cell(ctx, who.cloth, 1.5, 0.3)
    elif gear == "feather":
        curve(ctx, (12, -18), (20, -34), (32, -36), (37, -30), (30, -28), (24, -20), (16, -14))
        cell(ctx, RED)
        curve(ctx, (-24, -7), (-14, -16), (14, -16), (24, -7), (20, -16), (14, -28), (0, -28), (-14, -28), (-20, -16), (-24, -7))
        cell(ctx, who.cloth, contrast=0.3)
    elif gear == "mask":
        curve(ctx, (-16.5, 7), (-8, 10), (8, 10), (16.5, 7), (15, 16), (6, 21), (0, 21), (-6, 21), (-15, 16), (-16.5, 7))
        cell(ctx, darker(who.cloth, 0.2))
    elif gear == "hat":
        curve(ctx, (-15, -13), (-10, -30), (0, -44), (14, -46), (9, -38), (12, -26), (16, -13))
        cell(ctx, who.cloth, contrast=0.3)
        curve(ctx, (-30, -7), (-18, -20), (18, -20), (30, -7), (18, -11), (-18, -11), (-30, -7))
        cell(ctx, who.cloth, contrast=0.3)
        star(ctx, 0, -19, 4.4)
        cell(ctx, GOLD, 0.8)


def head(ctx, who):
    if who.gear not in ("hood",):
        back_hair(ctx, who)
    both(ctx, ear, who)
    curve(ctx, (-17, -4), (-18, 10), (-9, 19), (0, 19.5), (9, 19), (18, 10), (17, -4), (17, -24), (-17, -24), (-17, -4))
    cell(ctx, who.skin, 1.4, 0.12)
    for x in (-11, 11):
        ellipse(ctx, x, 9.5, 3, 1.8)
    paint_with(ctx, RED, 0.22)
    ctx.fill()
    both(ctx, eye, who)
    shines(ctx)
    ctx.move_to(-0.6, 8.6)
    ctx.line_to(0.8, 8.8)
    outline(ctx, 1.1, darker(who.skin, 0.5))
    ctx.new_path()
    ctx.move_to(-3.4, 13)
    ctx.curve_to(-1.5, 14.6, 1.5, 14.6, 3.6, 12.6)
    outline(ctx, 1.4, rgb("a83a3a") if who.woman else EDGE)
    ctx.new_path()
    if who.race == "orc":
        for x in (-5, 5):
            polygon(ctx, (x - 1.6, 14), (x, 8.6), (x + 1.6, 14))
            cell(ctx, BONE, 0.8)
    if who.beard == "full":
        curve(ctx, (-17, 4), (-20, 26), (-8, 36), (0, 37), (8, 36), (20, 26), (17, 4), (12, 12), (6, 11), (0, 11), (-6, 11),
              (-12, 12), (-17, 4))
        cell(ctx, who.hair, contrast=0.3)
        curve(ctx, (0, 11), (-6, 8), (-10, 11), (-11, 14), (-6, 15), (-2, 14), (0, 12), (2, 14), (6, 15), (11, 14), (10, 11),
              (6, 8), (0, 11))
        cell(ctx, lighter(who.hair, 0.15), 0.9)
    elif who.beard == "short":
        curve(ctx, (-9, 15), (-5, 24), (5, 24), (9, 15), (5, 18), (-5, 18), (-9, 15))
        cell(ctx, who.hair, 1)
    if who.gear not in ("hood", "helm", "winged", "horns"):
        front_hair(ctx, who)
    headgear(ctx, who)


# Weapons, upright, held at (0, 0).

def shaft(ctx, up, down, color=OAK, wide=3.4):
    rounded(ctx, -wide / 2, -up, wide, up + down, wide / 2)
    cell(ctx, color)


def blade(ctx, long, wide, color):
    polygon(ctx, (-wide / 2, -6), (-wide / 2, -long + wide), (0, -long), (wide / 2, -long + wide), (wide / 2, -6))
    cell(ctx, color, contrast=0.4)
    ctx.move_to(0, -9)
    ctx.line_to(0, -long + wide)
    outline(ctx, 1, WHITE, 0.7)
    ctx.new_path()
    rounded(ctx, -wide * 1.1, -8, wide * 2.2, 4, 2)
    cell(ctx, GOLD)
    rounded(ctx, -1.8, -4, 3.6, 11, 1.8)
    cell(ctx, LEATHER)


def weapon(ctx, who):
    name = who.weapon
    if name == "sword":
        blade(ctx, 54, 9, lighter(who.metal, 0.4))
    elif name == "daggers":
        blade(ctx, 30, 6.5, SILVER)
    elif name in ("axe", "halberd"):
        shaft(ctx, 52, 34)
        for side in (1, -1) if name == "axe" else (1,):
            curve(ctx, (side * 2, -46), (side * 10, -46), (side * 16, -54), (side * 20, -56), (side * 25, -44),
                  (side * 25, -32), (side * 20, -20),
                  (side * 16, -24), (side * 10, -30), (side * 2, -30))
            cell(ctx, lighter(who.metal, 0.2), contrast=0.4)
        if name == "halberd":
            polygon(ctx, (-4, -50), (0, -70), (4, -50))
            cell(ctx, SILVER)
    elif name == "spear":
        shaft(ctx, 56, 36)
        polygon(ctx, (-5.5, -54), (0, -74), (5.5, -54), (0, -48))
        cell(ctx, SILVER, contrast=0.4)
    elif name == "hammer":
        shaft(ctx, 44, 30)
        rounded(ctx, -17, -58, 34, 19, 3)
        cell(ctx, who.metal, contrast=0.4)
        ctx.rectangle(-4, -58, 8, 19)
        cell(ctx, GOLD)
    elif name == "maces":
        shaft(ctx, 34, 8)
        star(ctx, 0, -38, 13, 8, 0.7)
        cell(ctx, who.metal, contrast=0.4)
    elif name in ("bow", "crossbow"):
        ctx.move_to(-4, -44)
        ctx.curve_to(16, -30, 16, 30, -4, 44)
        outline(ctx, 5.6, EDGE)
        outline(ctx, 3.4, who.metal if who.grade > 3 else OAK)
        ctx.new_path()
        ctx.move_to(-4, -44)
        ctx.line_to(-4, 44)
        outline(ctx, 0.9, WHITE)
        ctx.new_path()
    elif name == "book":
        ctx.rotate(-0.15)
        rounded(ctx, -15, -20, 30, 24, 2)
        cell(ctx, darker(who.cloth, 0.2))
        rounded(ctx, -12, -18, 24, 19, 1)
        cell(ctx, PARCHMENT, 0.8)
        star(ctx, 0, -9, 6)
        cell(ctx, GOLD, 0.8)
    else:
        color = {"fire staff": ORANGE, "ice staff": ICE, "orb": PURPLE}.get(name, YELLOW)
        if name != "orb":
            shaft(ctx, 42, 40)
        top = -50 if name != "orb" else -14
        ellipse(ctx, 0, top, 17)
        ctx.set_source(glow_gradient(0, top, 17, (0, color, 0.9), (1, color, 0)))
        ctx.fill()
        ellipse(ctx, 0, top, 8)
        fill_round(ctx, color, 0.6)
        outline(ctx, 1.3, EDGE)
        ctx.new_path()
        if name != "orb":
            curve(ctx, (-3, -40), (-13, -44), (-12, -56), (-8, -60), (-8, -54), (-8, -48), (0, -42))
            curve(ctx, (3, -40), (13, -44), (12, -56), (8, -60), (8, -54), (8, -48), (0, -42))
            cell(ctx, GOLD)


def round_shield(ctx, who):
    ellipse(ctx, 0, 0, 16, 18)
    cell(ctx, who.cloth, 1.6, 0.3)
    ellipse(ctx, 0, 0, 13, 15)
    outline(ctx, 2.4, who.metal)
    ctx.new_path()
    star(ctx, 0, 0, 7)
    cell(ctx, GOLD)


def pauldron(ctx, who):
    curve(ctx, (14, 27), (16, 18), (32, 18), (35, 32), (34, 38), (26, 40), (19, 38))
    cell(ctx, who.metal if who.kind == 1 else lighter(who.cloth, 0.2), 1.4, 0.4)
    if who.grade >= 3 and who.kind == 1:
        polygon(ctx, (24, 22), (31, 12), (31, 25))
        cell(ctx, lighter(who.metal, 0.3))


def body(ctx, who):
    """Cape, chest and belt, below a head at (0, 0)."""
    if who.grade >= 3:
        curve(ctx, (-20, 20), (-44, 44), (-40, 64), (-38, 76), (38, 76), (38, 76), (38, 76), (40, 64), (44, 44), (20, 20))
        cell(ctx, darker(RED if who.kind == 1 else who.cloth, 0.3), contrast=0.3)
    curve(ctx, (-24, 28), (-14, 16), (14, 16), (24, 28), (26, 46), (22, 60), (24, 76), (-24, 76), (-24, 76), (-24, 76),
          (-22, 60), (-26, 46), (-24, 28))
    cell(ctx, who.cloth, 1.5, 0.25)
    if who.kind == 1:
        curve(ctx, (-19, 26), (-10, 20), (10, 20), (19, 26), (20, 40), (12, 52), (0, 54), (-12, 52), (-20, 40), (-19, 26))
        cell(ctx, who.metal, contrast=0.4)
        ctx.move_to(0, 23)
        ctx.line_to(0, 52)
        outline(ctx, 1.3, darker(who.metal, 0.4))
        ctx.new_path()
    elif who.kind == 2:
        for x in (-1, 1):
            ctx.move_to(x * 20, 26)
            ctx.line_to(-x * 18, 58)
        outline(ctx, 5, EDGE)
        outline(ctx, 3, LEATHER)
        ctx.new_path()
    else:
        polygon(ctx, (-9, 20), (9, 20), (6, 76), (-6, 76))
        cell(ctx, lighter(who.cloth, 0.45))
        ellipse(ctx, 0, 27, 4.6)
        cell(ctx, GOLD, contrast=0.5)
    ctx.rectangle(-24, 57, 48, 7)
    cell(ctx, LEATHER)
    rounded(ctx, -6, 55, 12, 11, 2)
    cell(ctx, GOLD, contrast=0.5)
    both(ctx, pauldron, who)


def hand(ctx, x, y, who):
    ctx.move_to(math.copysign(26, x), 36)
    ctx.line_to(x, y)
    outline(ctx, 12, EDGE)
    outline(ctx, 9.4, darker(who.cloth, 0.1))
    ctx.new_path()
    ellipse(ctx, x, y, 6, 5.6)
    cell(ctx, LEATHER if who.kind == 2 else who.skin)


def whole(ctx, who):
    """The figure down to the hips, its head at (0, 0)."""
    held = ((32, 54, 0.12), (-32, 54, -0.12))
    if who.weapon not in ("book", "orb"):
        for i, (x, y, lean) in enumerate(held):
            if i == 0 or who.weapon in ("daggers", "maces"):
                ctx.save()
                ctx.translate(x, y)
                ctx.rotate(lean)
                weapon(ctx, who)
                ctx.restore()
    body(ctx, who)
    for x, y, _ in held:
        hand(ctx, x, y, who)
    if who.weapon in ("sword", "spear") and who.kind == 1:
        ctx.save()
        ctx.translate(-32, 56)
        round_shield(ctx, who)
        ctx.restore()
    if who.weapon in ("book", "orb"):
        ctx.save()
        ctx.translate(32, 50)
        weapon(ctx, who)
        ctx.restore()
    head(ctx, who)
