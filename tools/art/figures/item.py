"""Things to own, to win and to throw."""
import math
import random
import re

from badge import lion
from button import GOLDEN
from hero import EDGE, cell, curve
from icon import square
from palette import *
from plates import GROUND
from scenery import column
from things import crack, thing

# What a piece of equipment may be: the thing, then how it looks.
PIECES = (("sword",), ("shield", BLUE), ("helmet",), ("boot", OAK), ("diamond", RED), ("staff",), ("bow",), ("hammer",),
          ("shield", BRONZE, "round"),
          ("scroll",), ("ore",), ("crown",), ("medal",), ("ingot", STEEL), ("potion", PURPLE), ("swords",), ("horn",),
          ("book", BLUE))
# To purge, to take apart, to pray, to forget skills, and for luck.
SPECIAL = {"500004": ("ore",), "500005": ("hammer",), "500006": ("white_flame",), "500008": ("book", BLUE), "500043": ("winged_heart",)}


def equipment(ctx, w, h, serial):
    draw = random.Random(int(serial))
    name, *how = SPECIAL.get(serial) or draw.choice(PIECES)
    square(ctx, w, h, darker(draw.choice((GROUND, LEATHER, TEAL, PURPLE, GREEN)), 0.3))
    thing(ctx, name, w / 2, h / 2, w * 0.8, *how)


# Thrown and swung in battles; drawn large in their picture, turning round its middle.

def throwing_star(ctx, w, h, entry):
    blades = 3 if "three" in entry.remark else 4
    star(ctx, w / 2, h / 2, w * 0.48, blades, 0.3 if blades == 4 else 0.36)
    cell(ctx, SILVER if blades == 4 else RED, 0.9, 0.4)
    ellipse(ctx, w / 2, h / 2, w * 0.1)
    cell(ctx, WALNUT, 0.6)


def flying_sword(ctx, w, h, entry):
    polygon(ctx, (w / 2, 1), (w * 0.78, 12), (w * 0.72, 42), (w * 0.28, 42), (w * 0.22, 12))
    cell(ctx, ICE, 1.2, 0.5)
    rounded(ctx, 1.5, 41, w - 3, 5, 2)
    cell(ctx, GOLD, 1)
    rounded(ctx, w * 0.38, 46, w * 0.24, 12, 2)
    cell(ctx, LEATHER, 1)


def big_axe(ctx, w, h, entry):
    rounded(ctx, w / 2 - 2.5, 2, 5, h - 4, 2)
    cell(ctx, OAK, 1.2)
    for side in (-1, 1):
        curve(ctx, (w / 2 + side * 2, 9), (w / 2 + side * 8, 9), (w / 2 + side * 14, 4), (w / 2 + side * 17, 2),
              (w / 2 + side * 22, 10), (w / 2 + side * 22, 24),
              (w / 2 + side * 17, 32), (w / 2 + side * 14, 28), (w / 2 + side * 8, 24), (w / 2 + side * 2, 24))
        cell(ctx, STEEL, 1.4, 0.45)


def big_hammer(ctx, w, h, entry):
    rounded(ctx, w / 2 - 3, 16, 6, h - 18, 2)
    cell(ctx, OAK, 1.2)
    rounded(ctx, 2, 3, w - 4, 20, 3)
    cell(ctx, STEEL, 1.5, 0.45)
    for x in (7, w - 12):
        ctx.rectangle(x, 3, 5, 20)
        cell(ctx, GOLD, 1)


def mine(ctx, w, h, entry):
    for x in (0.2, 0.5, 0.8):
        ctx.rectangle(w * x - 2, h * 0.18, 4, 8)
    cell(ctx, STEEL, 1)
    curve(ctx, (3, h - 4), (2, h * 0.2), (w - 2, h * 0.2), (w - 3, h - 4))
    cell(ctx, rgb("4a5044"), 1.6, 0.35)
    ellipse(ctx, w / 2, h * 0.42, 5)
    soft_shadow(ctx, 3, 0, 0.6, RED)
    cell(ctx, RED, 1, 0.5)


def steel_ball(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 1.5)
    fill_round(ctx, STEEL, 0.7)
    outline(ctx, 1.5, EDGE)
    ctx.new_path()


def gem(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 1)
    cell(ctx, GREEN, 1, 0.5)
    star(ctx, w / 2, h / 2, w * 0.36, 6, 0.6)
    paint_with(ctx, WHITE, 0.4)
    ctx.fill()


def lying_sword(ctx, w, h, entry):
    ctx.translate(w / 2, h / 2)
    if "left" in entry.remark:
        ctx.scale(-1, 1)
    polygon(ctx, (-50, -9), (88, -9), (107, 0), (88, 9), (-50, 9))
    cell(ctx, SILVER, 2, 0.5)
    polygon(ctx, (-46, -2), (92, -2), (98, 0), (92, 2), (-46, 2))
    paint_with(ctx, STEEL)
    ctx.fill()
    curve(ctx, (-58, -28), (-46, -24), (-46, 24), (-58, 28), (-64, 14), (-64, -14), (-58, -28))
    cell(ctx, GOLD, 2, 0.4)
    rounded(ctx, -96, -6, 38, 12, 5)
    cell(ctx, LEATHER, 1.8)
    ellipse(ctx, -99, 0, 8)
    cell(ctx, RED, 1.8, 0.5)


def smith(ctx, w, h, entry):
    """The hammer's head is at the left, its handle leads to the right; it comes down from picture to picture."""
    lean = (0.5, 0.2, -0.12)[entry.place]
    if entry.place == 2:
        star(ctx, 26, h * 0.78, 24, 9, 0.4)
        paint_with(ctx, YELLOW, 0.9)
        ctx.fill()
    ctx.translate(w - 6, h * 0.62)
    ctx.rotate(lean)
    rounded(ctx, -74, -4, 78, 8, 3.5)
    cell(ctx, OAK, 1.8)
    rounded(ctx, -88, -20, 24, 40, 4)
    cell(ctx, STEEL, 2, 0.45)
    ctx.rectangle(-88, -5, 24, 10)
    cell(ctx, GOLD, 1.2)


# Won and lost battles

def battle_shield(ctx, w, h, entry):
    won = "gold" in entry.remark
    ellipse(ctx, w / 2, h / 2, w / 2 - 4)
    cell(ctx, GOLD if won else STONE, 2.4, 0.5)
    ellipse(ctx, w / 2, h / 2, w / 2 - 12)
    cell(ctx, RED if won else rgb("66656c"), 2, 0.35)
    for i in range(12):
        ellipse(ctx, w / 2 + math.cos(i * math.tau / 12) * (w / 2 - 8), h / 2 + math.sin(i * math.tau / 12) * (w / 2 - 8), 2)
    cell(ctx, GOLD_LIGHT if won else SILVER, 0.8)
    ctx.translate(w / 2, h / 2)
    ctx.scale(w * 0.56, w * 0.56)
    ctx.set_line_width(0.03)
    if won:
        lion(ctx)
    else:
        thing(ctx, "skull", 0, 0, 0.9)
        ctx.scale(1.6, 1.6)
        ctx.set_line_width(0.02)
        crack(ctx, 0.1)


def battle_swords(ctx, w, h, entry):
    ctx.translate(w / 2, h / 2)
    ctx.scale(1.6, 1)
    thing(ctx, "swords", 0, 0, h * 0.98, *(() if "gold" in entry.remark else (rgb("8c8a90"),)))


# Boxes, sacks and other goods

def ribboned_chest(ctx, w, h, entry):
    rounded(ctx, 4, 24, w - 8, h - 27, 4)
    cell(ctx, GOLDEN, 1.8, 0.35)
    curve(ctx, (3, 28), (3, -2), (w - 3, -2), (w - 3, 28))
    cell(ctx, GOLD, 1.8, 0.45)
    for x in (0.2, 0.72):
        ctx.rectangle(w * x, 7, 6, h - 10)
    cell(ctx, RED, 1.2)
    rounded(ctx, w / 2 - 7, 22, 14, 15, 3)
    cell(ctx, CREAM, 1.4)
    ellipse(ctx, w / 2, 29, 2)
    paint_with(ctx, INK)
    ctx.fill()


BOX = rgb("a8582a")


def box(ctx, w, h, entry):
    """The treasure box in layers: its inside, its front, and three places of its lid."""
    left, right, top, foot = 34, w - 30, h * 0.56, h - 10
    back = 26  # the far edge lies higher
    if "inside" in entry.remark:
        polygon(ctx, (left, top), (left + 16, top - back), (right - 8, top - back), (right, top), (right, top + 26),
                (left, top + 26))
        cell(ctx, darker(BOX, 0.65), 2.4)
        polygon(ctx, (left + 2, top), (left + 17, top - back + 2), (right - 9, top - back + 2), (right - 2, top),
                (right - 2, top + 24), (left + 2, top + 24))
        ctx.set_source(glow_gradient(w / 2, top, 90, (0, GOLD_LIGHT, 0.9), (0.5, GOLD, 0.5), (1, GOLD, 0)))
        ctx.fill()
        return
    if "front" in entry.remark:
        rounded(ctx, left, top, right - left, foot - top, 5)
        cell(ctx, BOX, 2.6, 0.3)
        for x in (left, w / 2 - 12, right - 24):
            ctx.rectangle(x, top, 24, foot - top)
            cell(ctx, GOLD, 2, 0.4)
        for y in (top, foot - 12):
            rounded(ctx, left - 3, y, right - left + 6, 12, 3)
            cell(ctx, GOLD, 2, 0.4)
        rounded(ctx, w / 2 - 15, top + 4, 30, 30, 6)
        cell(ctx, GOLD_LIGHT, 2, 0.3)
        return thing(ctx, "diamond", w / 2, top + 19, 18, RED)
    rise = (0, 16, 62)[entry.place]
    near = top - rise * 0.55
    high = (40, 36, 44)[entry.place]
    if entry.place == 2:  # stands open: its inner side shows
        curve(ctx, (left + 14, top - back), (left + 8, 4), (right, 4), (right - 6, top - back))
        cell(ctx, GOLD, 2.6, 0.4)
        curve(ctx, (left + 24, top - back), (left + 20, 18), (right - 12, 18), (right - 16, top - back))
        return cell(ctx, darker(BOX, 0.45), 2)
    curve(ctx, (left - 3, near), (left + 2, near - high * 1.5), (right - 2, near - high * 1.5), (right + 3, near))
    cell(ctx, BOX, 2.6, 0.4)
    for x in (left + 10, w / 2 - 12, right - 32):
        bend = 1.02 if x == w / 2 - 12 else 0.78
        polygon(ctx, (x, near), (x + 3, near - high * bend), (x + 19, near - high * bend), (x + 22, near))
        cell(ctx, GOLD, 1.8, 0.4)
    rounded(ctx, left - 5, near - 8, right - left + 10, 11, 3)
    cell(ctx, GOLD, 2, 0.4)
    rounded(ctx, w / 2 - 9, near - 10, 18, 18, 4)
    cell(ctx, GOLD_LIGHT, 1.8)


def well(ctx, w, h, entry):
    for x in (26, w - 26):
        column(ctx, x, h * 0.66, 104, rgb("8a6240"), 1)
    polygon(ctx, (4, 52), (w / 2, 6), (w - 4, 52))
    cell(ctx, rgb("7a8f4a"), 2.4, 0.35)
    curve(ctx, (14, h * 0.62), (14, h * 0.8), (16, h * 0.86), (18, h * 0.92), (50, h), (w - 50, h), (w - 18, h * 0.92),
          (w - 16, h * 0.86), (w - 14, h * 0.8), (w - 14, h * 0.62))
    cell(ctx, STONE, 2.4, 0.3)
    for row, y in enumerate((0.77, 0.85)):
        for i in range(6):
            ctx.move_to(w * (0.16 + i * 0.13 + row % 2 * 0.06), h * y)
            ctx.line_to(w * (0.16 + i * 0.13 + row % 2 * 0.06), h * (y + 0.06))
    outline(ctx, 1.4, darker(STONE, 0.5), 0.7)
    ctx.new_path()
    ellipse(ctx, w / 2, h * 0.62, 76, 24)
    cell(ctx, lighter(STONE, 0.15), 2.4, 0.35)
    ellipse(ctx, w / 2, h * 0.61, 62, 17)
    cell(ctx, rgb("1e2024"), 2)


def envelope(ctx, w, h, entry):
    thing(ctx, "letter", w / 2, h / 2 + 6, w * 0.98)


def card_shard(ctx, w, h, entry):
    thing(ctx, "card_piece", w / 2, h / 2, w * 1.1)


def egg(ctx, w, h, entry):
    for i in range(16):
        ctx.move_to(w * 0.08 + i * w * 0.05, h * 0.66 + (i % 3) * 4)
        ctx.line_to(w * 0.16 + i * w * 0.05, h * 0.92 - (i % 4) * 3)
        outline(ctx, 7, EDGE)
        outline(ctx, 4.6, (OAK, rgb("c9995a"), LEATHER)[i % 3])
        ctx.new_path()
    curve(ctx, (w / 2, 6), (w * 0.76, 8), (w * 0.88, h * 0.8), (w / 2, h * 0.8), (w * 0.12, h * 0.8), (w * 0.24, 8), (w / 2, 6))
    cell(ctx, CREAM, 2, 0.2)
    for x, y, r, color in ((0.4, 0.3, 6, TEAL), (0.62, 0.42, 8, TEAL), (0.38, 0.58, 7, TEAL), (0.6, 0.66, 5, TEAL)):
        ellipse(ctx, w * x, h * y, r)
        paint_with(ctx, color, 0.8)
        ctx.fill()


def sack(ctx, w, h, entry):
    color = GOLDEN if "golden" in entry.remark else rgb("b5bec8") if "silver" in entry.remark else BRONZE
    thing(ctx, "bag", w / 2, h / 2, h * 1.0, color)


ITEMS = {
    "win_dao.png": battle_swords, "lose_dao.png": battle_swords, "win_dunpai.png": battle_shield,
    "lose_dunpai.png": battle_shield,
    "battle_ui/sweep1.png": lying_sword, "battle_ui/sweep2.png": lying_sword, "card_hero/back_break.png": card_shard,
    "carnival/box.png": ribboned_chest,
    "chuizi_01.png": big_hammer, "dilei.png": mine, "equip_ext_att_gem.png": gem, "feibiao(2).png": throwing_star,
    "feibiao2.png": throwing_star,
    "feijian.png": flying_sword, "fuzi2.png": big_axe, "gangqiu.png": steel_ball, "share/friend_envelope.png": envelope,
    "vigorfountain_empty_well.png": well, "shopicon/gift_pet_icon.png": egg,
}
GOODS = (("star ingot", ("star_ingot",)), ("heap of orange", ("ingots",)), ("ingot", ("ingot",)),
         ("burning fruit", ("burning_fruit",)), ("tears", ("tear",)),
         ("burning scroll", ("scroll",)), ("gold chest", ("chest", "coin", GOLDEN)), ("silver chest", ("chest", "coin", STEEL)),
         ("copper chest", ("chest", "coin", BRONZE)),
         ("vigour flask", ("potion", GREEN)), ("chest of diamonds", ("chest", "diamond")), ("sack of gold", ("bag",)),
         ("wrapped gift", ("gift",)), ("golden key", ("key",)), ("silver key", ("key", STEEL)), ("copper key", ("key", BRONZE)),
         ("horn", ("horn",)), ("old scroll", ("scroll",)), ("lucky coin", ("coin",)), ("saddlebag", ("bag", LEATHER)))


def goods(ctx, w, h, entry):
    name, *how = next(sign for words, sign in GOODS if words in entry.remark)
    if entry.name.endswith(".jpg"):
        square(ctx, w, h, GROUND)
    if "tears" in entry.remark:
        for x, y in ((0.32, 0.58), (0.68, 0.58), (0.5, 0.34)):
            thing(ctx, name, w * x, h * y, w * 0.42)
        return
    if "burning scroll" in entry.remark:
        thing(ctx, "flame", w / 2, h / 2, w * 0.96)
    thing(ctx, name, w / 2, h / 2, w * (0.6 if "burning scroll" in entry.remark else 0.84), *how)


def paint(ctx, w, h, entry):
    if entry.name.startswith("icon_equip"):
        equipment(ctx, w, h, entry.value)
    elif entry.name in ITEMS:
        ITEMS[entry.name](ctx, w, h, entry)
    elif "hammer" in entry.remark:
        smith(ctx, w, h, entry)
    elif re.search("^(inside|lid|front)", entry.remark):
        box(ctx, w, h, entry)
    elif "reward sack" in entry.remark:
        sack(ctx, w, h, entry)
    else:
        goods(ctx, w, h, entry)
