"""What flies, strikes and shines in battles and over screens. Missiles point up, as the game turns them."""
import math
import random
import re

from hero import EDGE, cell, curve
from light import *
from palette import *
from pet import animal
from scenery import crystal, lump, rock
from things import thing


def bird(ctx, w, h, entry):
    """Seen from above, its wings beat."""
    remark = entry.remark
    color = rgb("f4f6fa") if "white" in remark else rgb("c8b8f4") if "ghost" in remark else rgb("3a3040")
    beat = math.cos(entry.place / max(1, entry.series) * math.tau) * 0.5 + 0.5
    bat = "bat " in remark
    if "ghost" in remark:
        soft(ctx, w / 2, h / 2, w / 2, h / 2, TONES["violet"], 0.6)
    ctx.translate(w / 2, h / 2)
    span, lift = w / 2 - 1, h * 0.3
    for side in (-1, 1):
        tip = side * span * (0.55 + 0.45 * beat), lift * (0.9 - 1.5 * beat)
        if bat:
            polygon(ctx, (side * 2, -3), (tip[0] * 0.55, -h * 0.3 * (0.4 + beat * 0.6)), tip, (tip[0] * 0.78, tip[1] + h * 0.2),
                    (tip[0] * 0.5, h * 0.14), (tip[0] * 0.3, h * 0.26), (side * 1, 5))
        else:
            curve(ctx, (side * 2, -4), (tip[0] * 0.4, -h * 0.24), (tip[0] * 0.8, -h * 0.2), tip,
                  (tip[0] * 0.8, tip[1] + h * 0.2), (tip[0] * 0.4, h * 0.2), (side * 2, 6))
        cell(ctx, color, 0.9 if w > 20 else 0.4, 0.2)
    polygon(ctx, (-3, h * 0.16), (0, h * 0.12), (3, h * 0.16), (4, h * 0.42), (-4, h * 0.42))
    cell(ctx, darker(color, 0.12), 0.9 if w > 20 else 0.4)
    ellipse(ctx, 0, 0, h * 0.1 + 0.6, h * 0.26)
    ellipse(ctx, 0, -h * 0.26, h * 0.1)
    cell(ctx, color, 0.9 if w > 20 else 0.4, 0.2)
    if not bat:
        polygon(ctx, (-1.4, -h * 0.34), (1.4, -h * 0.34), (0, -h * 0.44))
        paint_with(ctx, ORANGE)
        ctx.fill()


def fire_bird(ctx, w, h, entry):
    angle = next(turn for words, turn in (("upper right", 0.785), ("lower right", 2.356), ("to the right", 1.571),
                                          ("down", math.pi), ("up", 0)) if words in entry.remark)
    soft(ctx, w / 2, h / 2, w / 2, h / 2, ORANGE, 0.8)
    ctx.translate(w / 2, h / 2)
    ctx.rotate(angle)
    for side in (-1, 1):
        polygon(ctx, (side * 2, -8), (side * 12, -12), (side * 21, -3), (side * 15, -1), (side * 18, 6), (side * 10, 4),
                (side * 9, 10), (side * 2, 8))
        cell(ctx, ORANGE, 1, 0.5)
    polygon(ctx, (-5, 4), (-7, 21), (-2, 14), (0, 22), (2, 14), (7, 21), (5, 4))
    cell(ctx, RED, 1, 0.4)
    curve(ctx, (0, -20), (7, -12), (6, 6), (0, 10), (-6, 6), (-7, -12), (0, -20))
    cell(ctx, YELLOW, 1, 0.3)


# Beasts, their heads seen from the front.

BEASTS = {  # fur, second colour, ears, muzzle
    "wolf": ("a8c4ea", "ffffff", "pointed", "long"), "tiger": ("f29a3a", "fff0d0", "round", "wide"),
    "panther": ("3a6a50", "6a9a78", "pointed", "wide"),
    "bear": ("a8744a", "dcb488", "round", "wide"), "boar": ("8a6a5a", "c49a84", "pointed", "snout"),
    "hawk": ("d9a03a", "fff0c0", "", "beak"),
    "eagle": ("f0c04a", "ffffff", "", "beak"),
}


def beast(ctx, w, h, entry):
    kind = next(name for name in BEASTS if name in entry.remark)
    fur, second, ears, muzzle = BEASTS[kind]
    fur, second = rgb(fur), rgb(second)
    spirit = mix(fur, WHITE, 0.3)
    soft(ctx, w / 2, h / 2, w / 2, h / 2, spirit, 0.95, 0.1)
    ctx.translate(w / 2, h * 0.5)
    ctx.scale(w / 56, w / 56)
    if re.search("crouching|leaping|talons|claw", entry.remark):
        for side in (-1, 1):
            raised = "leaping" in entry.remark or "claw" in entry.remark and side > 0
            x, y = side * 17, -4 if raised else 13
            ctx.move_to(side * 8, 8)
            ctx.line_to(x, y)
            outline(ctx, 9.5, EDGE)
            outline(ctx, 7, fur)
            ctx.new_path()
            for i in (-1, 0, 1):
                polygon(ctx, (x + i * 3 - 1.4, y + 2), (x + i * 3 + 1.4, y + 2), (x + i * 3 + side * 0.6, y + 7.5))
            cell(ctx, WHITE, 0.6)
        ctx.scale(0.82, 0.82)
    for side in (-1, 1):
        if ears == "pointed":
            polygon(ctx, (side * 4, -12), (side * 16, -24), (side * 17, -4))
        elif ears == "round":
            ellipse(ctx, side * 13, -14, 6)
        else:
            polygon(ctx, (side * 3, -14), (side * 14, -20), (side * 12, -10), (side * 20, -8), (side * 14, -2))
        cell(ctx, fur, 1.2)
    polygon(ctx, (-14, -13), (0, -17), (14, -13), (20, 0), (12, 13), (0, 19), (-12, 13), (-20, 0))
    cell(ctx, fur, 1.4, 0.3)
    jaws = "open jaws" in entry.remark
    if muzzle == "beak":
        polygon(ctx, (-7, 0), (7, 0), (2, 17), (-1, 20), (-3, 12))
        cell(ctx, ORANGE, 1.2, 0.4)
    else:
        wide = {"long": 7, "wide": 11, "snout": 9}[muzzle]
        polygon(ctx, (-wide, 2), (wide, 2), (wide * 0.7, 16), (-wide * 0.7, 16))
        cell(ctx, second, 1.1)
        if jaws:
            polygon(ctx, (-wide * 0.9, 8), (wide * 0.9, 8), (wide * 0.6, 21), (-wide * 0.6, 21))
            cell(ctx, rgb("8a1f2a"), 1.1)
            for x in (-0.6, 0.6):
                polygon(ctx, (x * wide - 2, 8), (x * wide + 2, 8), (x * wide, 14))
                polygon(ctx, (x * wide * 0.7 - 1.6, 21), (x * wide * 0.7 + 1.6, 21), (x * wide * 0.7, 16))
            paint_with(ctx, WHITE)
            ctx.fill()
        ellipse(ctx, 0, 4, 3.6, 2.4)
        paint_with(ctx, INK)
        ctx.fill()
        if muzzle == "snout":
            for side in (-1, 1):
                curve(ctx, (side * 7, 14), (side * 12, 14), (side * 14, 8), (side * 13, 3), (side * 10, 8), (side * 8, 10),
                      (side * 7, 11))
                cell(ctx, WHITE, 0.9)
    if kind == "tiger":
        for x, y, dx in ((0, -16, 0), (-7, -14, -1), (7, -14, 1), (-17, -3, 5), (17, -3, -5), (-16, 3, 5), (16, 3, -5)):
            polygon(ctx, (x - 1.4, y), (x + 1.4, y), (x + dx, y + (7 if abs(x) < 10 else 1)))
        paint_with(ctx, INK)
        ctx.fill()
    for side in (-1, 1):
        polygon(ctx, (side * 4, -3), (side * 12, -7), (side * 11, -1))
        cell(ctx, rgb("ffe96a"), 0.8, 0)


# Missiles, upright.

def missile(ctx, w, h, entry):
    remark = entry.remark
    color = SILVER if "silver" in remark else tone(remark, SILVER)
    magic = re.search(r"\b(spirit|light|glow|storm|burning|shot|streak|ice|violet)\b", remark)
    down = "point at the lower edge" in remark
    if down:
        ctx.translate(0, h)
        ctx.scale(1, -1)
    middle = w / 2
    if magic:
        soft(ctx, middle, h * 0.42, w / 2, h * 0.52, color, 0.9, 0.3)
    if re.search("blade of light|shot|streak|wave", remark):
        curve(ctx, (middle, 1), (w * 0.86, h * 0.3), (w * 0.72, h * 0.7), (middle, h - 1), (w * 0.28, h * 0.7),
              (w * 0.14, h * 0.3), (middle, 1))
        ctx.set_source(line_gradient(0, 0, 0, h, (0, WHITE, 1), (0.35, lighter(color, 0.5), 0.95), (1, color, 0)))
        return ctx.fill()
    if "splinter" in remark:
        polygon(ctx, (middle, 1), (w * 0.86, h * 0.36), (w * 0.62, h - 1), (w * 0.3, h * 0.8), (w * 0.14, h * 0.3))
        return cell(ctx, ICE, 1, 0.5)
    tip = min(h * 0.34, w * 1.5)
    if "head in flight" in remark:
        polygon(ctx, (middle, 1), (w - 2, h * 0.55), (middle + 3, h * 0.48), (middle + 3, h - 1), (middle - 3, h - 1),
                (middle - 3, h * 0.48), (2, h * 0.55))
        return cell(ctx, STONE, 1, 0.4)
    if "knife" in remark:
        polygon(ctx, (middle, 1), (w * 0.84, h * 0.2), (w * 0.74, h * 0.62), (w * 0.26, h * 0.62), (w * 0.26, h * 0.12))
        cell(ctx, SILVER, 0.9, 0.5)
        rounded(ctx, w * 0.12, h * 0.6, w * 0.76, h * 0.07, 1)
        cell(ctx, GOLD, 0.8)
        rounded(ctx, w * 0.34, h * 0.66, w * 0.32, h * 0.32, 1.5)
        return cell(ctx, WALNUT, 0.8)
    shaft = max(1.8, w * 0.16)
    ctx.rectangle(middle - shaft / 2, tip * 0.7, shaft, h - tip * 0.7 - 2)
    cell(ctx, lighter(color, 0.2) if magic else OAK, 0.8)
    if re.search("arrow|dart", remark):
        for side in (-1, 1):
            polygon(ctx, (middle + side * shaft / 2, h * 0.74), (middle + side * w * 0.44, h * 0.84),
                    (middle + side * w * 0.44, h - 1), (middle + side * shaft / 2, h * 0.9))
            cell(ctx, RED if not magic else color, 0.7)
    if "tassel" in remark:
        ellipse(ctx, middle, tip, w * 0.4, h * 0.05)
        cell(ctx, RED, 0.8)
    barbed = "harpoon" in remark or "thorn" in remark
    polygon(ctx, (middle, 0.8), (middle + w * 0.42, tip * (0.95 if barbed else 0.72)), (middle + shaft / 2, tip * 0.7),
            (middle + shaft / 2, tip), (middle - shaft / 2, tip),
            (middle - shaft / 2, tip * 0.7), (middle - w * 0.42, tip * (0.95 if barbed else 0.72)))
    cell(ctx, lighter(color, 0.35) if magic or "green" in remark else SILVER, 0.9, 0.5)


def rocket(ctx, w, h, entry):
    flames = "flame" in entry.remark
    foot = h * 0.72 if flames else h - 1
    if flames:
        polygon(ctx, (w * 0.26, foot), (w * 0.2, h * 0.88), (w * 0.4, h * 0.84), (w / 2, h - 1), (w * 0.6, h * 0.84),
                (w * 0.8, h * 0.88), (w * 0.74, foot))
        ctx.set_source(line_gradient(0, foot, 0, h, YELLOW, ORANGE, RED))
        ctx.fill()
    curve(ctx, (w * 0.2, foot), (w * 0.16, h * 0.3), (w * 0.34, h * 0.08), (w / 2, 1), (w * 0.66, h * 0.08),
          (w * 0.84, h * 0.3), (w * 0.8, foot))
    cell(ctx, RED if flames else rgb("70747c"), 1.1, 0.4)
    ctx.rectangle(w * 0.2, foot - h * 0.14, w * 0.6, h * 0.06)
    cell(ctx, GOLD, 0.7)


def ball(ctx, w, h, entry):
    """Balls of fire, energy, iron and stone."""
    remark, r = entry.remark, min(w, h) / 2
    if re.search("energy|orb|fire ball|fire bomb", remark):
        color = ORANGE if "fire" in remark else tone(remark, TONES["blue"])
        if "flame tail" in remark:
            polygon(ctx, (w * 0.12, h * 0.36), (w * 0.26, h * 0.9), (w * 0.4, h * 0.74), (w / 2, h - 1), (w * 0.6, h * 0.74),
                    (w * 0.74, h * 0.9), (w * 0.88, h * 0.36))
            ctx.set_source(line_gradient(0, h * 0.3, 0, h, (0, ORANGE, 1), (1, RED, 0)))
            ctx.fill()
            h = w
        soft(ctx, w / 2, h / 2, r, r, color, 0.9)
        ellipse(ctx, w / 2, h / 2, r * 0.62)
        ctx.set_source(glow_gradient(w / 2, h / 2, r * 0.64, lighter(color, 0.85), lighter(color, 0.35), color))
        ctx.fill()
        for i in range(3):
            ctx.arc(w / 2, h / 2, r * 0.42, i * math.tau / 3, i * math.tau / 3 + 1.2)
            outline(ctx, r * 0.12, WHITE, 0.7)
            ctx.new_path()
    elif "bomb" in remark:
        ellipse(ctx, w / 2, h * 0.58, r * 0.74)
        cell(ctx, rgb("3a3a44"), 1, 0.6)
        ctx.move_to(w * 0.62, h * 0.26)
        ctx.line_to(w * 0.8, h * 0.12)
        outline(ctx, 1.4, OAK)
        ctx.new_path()
        soft(ctx, w * 0.82, h * 0.12, r * 0.36, r * 0.36, ORANGE, 1, 0.5)
    elif "spiked" in remark:
        star(ctx, w / 2, h / 2, r - 1, 10, 0.7, turn=entry.place * 0.31)
        cell(ctx, SILVER, 1, 0.4)
        ellipse(ctx, w / 2, h / 2, r * 0.62)
        cell(ctx, rgb("5a606c"), 1.2, 0.6)
    else:  # boulders
        ctx.translate(w / 2, h / 2)
        ctx.rotate(entry.place * math.pi / 2)
        draw = random.Random(len(remark))
        polygon(ctx, *((math.cos(i * math.tau / 9) * r * draw.uniform(0.8, 0.97),
                        math.sin(i * math.tau / 9) * r * draw.uniform(0.8, 0.97)) for i in range(9)))
        cell(ctx, STONE, 1.4, 0.45)
        for _ in range(4):
            ellipse(ctx, draw.uniform(-0.5, 0.5) * r, draw.uniform(-0.5, 0.5) * r, r * draw.uniform(0.08, 0.17))
        paint_with(ctx, darker(STONE, 0.35), 0.7)
        ctx.fill()


def meteor(ctx, w, h, entry):
    polygon(ctx, (w * 0.14, h * 0.7), (w * 0.24, h * 0.2), (w * 0.38, h * 0.34), (w / 2, 0), (w * 0.62, h * 0.34),
            (w * 0.76, h * 0.2), (w * 0.86, h * 0.7))
    ctx.set_source(line_gradient(0, 0, 0, h * 0.7, (0, RED, 0), (0.6, ORANGE, 0.9), (1, YELLOW, 1)))
    ctx.fill()
    rock(ctx, w / 2, h - 1, w * 0.8, rgb("8a4a3a"), 3)
    soft(ctx, w / 2, h * 0.72, w * 0.5, w * 0.5, ORANGE, 0.5)


# Things that hold or hit a card.

def ice_block(ctx, w, h, entry):
    part = (0.4, 0.7, 1.0)[entry.place] if entry.series == 3 else 1.0
    top = h * (1 - part) + 2
    polygon(ctx, (3, h - 3), (2, top + 8), (w * 0.28, top + 2), (w * 0.5, top + 6), (w * 0.74, top), (w - 2, top + 9),
            (w - 3, h - 3))
    ctx.set_source(line_gradient(0, top, 0, h, (0, WHITE, 0.75), (0.4, ICE, 0.5), (1, TONES["blue"], 0.6)))
    ctx.fill_preserve()
    outline(ctx, 1.4, WHITE, 0.95)
    ctx.new_path()
    for x, y in ((0.28, 0.3), (0.62, 0.22), (0.44, 0.6)):
        ctx.move_to(w * x, top + (h - top) * y)
        ctx.line_to(w * (x + 0.14), top + (h - top) * (y + 0.18))
    outline(ctx, 1.6, WHITE, 0.8)
    ctx.new_path()


def ice_growing(ctx, w, h, entry):
    draw = random.Random(2)
    for i in range(2 + entry.place * 2):
        size = min(14 + entry.place * 6 * draw.uniform(0.7, 1.2), h - 16) # so that no tip is cut off
        crystal(ctx, w / 2 + (w / 2 - size * 0.5) * draw.uniform(-1, 1), h - 4 - (i % 3) * 4, size, ICE)


def ice_flower(ctx, w, h, entry):
    for i in range(8):
        angle = i * math.tau / 8
        tip = w / 2 + math.cos(angle) * (w / 2 - 2), h / 2 + math.sin(angle) * (h / 2 - 2)
        polygon(ctx, (w / 2, h / 2), (w / 2 + math.cos(angle - 0.3) * w * 0.26, h / 2 + math.sin(angle - 0.3) * h * 0.26), tip,
                (w / 2 + math.cos(angle + 0.3) * w * 0.26, h / 2 + math.sin(angle + 0.3) * h * 0.26))
        cell(ctx, ICE, 0.9, 0.4)
    soft(ctx, w / 2, h / 2, w * 0.2, h * 0.2, WHITE, 1)


def frost_seal(ctx, w, h, entry):
    for i in range(6):
        ctx.save()
        ctx.translate(w / 2, h / 2)
        ctx.rotate(i * math.tau / 6)
        ctx.move_to(0, 0)
        ctx.line_to(0, -h / 2 + 3)
        for y in (0.5, 0.75):
            ctx.move_to(-h * 0.09, -h / 2 * y - 2)
            ctx.line_to(0, -h / 2 * y + 2)
            ctx.line_to(h * 0.09, -h / 2 * y - 2)
        lit_line(ctx, 1.3, TONES["blue"])
        ctx.restore()


def vines(ctx, w, h, entry):
    for turn in range(2):
        for i in range(25):
            angle = i * math.tau / 24
            r = 1 - 0.1 * math.cos(angle * 5 + turn * 3)
            point = w / 2 + math.cos(angle) * (w / 2 - 5) * r, h / 2 + math.sin(angle) * (h / 2 - 5) * r
            (ctx.line_to if i else ctx.move_to)(*point)
        outline(ctx, 5, EDGE)
        outline(ctx, 3.2, GREEN if turn else darker(GREEN, 0.25))
        ctx.new_path()
    for i in range(14):
        angle = i * math.tau / 14
        x, y = w / 2 + math.cos(angle) * (w / 2 - 6), h / 2 + math.sin(angle) * (h / 2 - 6)
        polygon(ctx, (x - 2, y - 1), (x + 2, y + 1), (x - math.cos(angle) * 6, y - math.sin(angle) * 6))
        cell(ctx, rgb("b8e06a"), 0.7)


def web(ctx, w, h, entry):
    net = "net" in entry.remark
    for i in range(10):
        ctx.move_to(w / 2, h / 2)
        ctx.line_to(w / 2 + math.cos(i * math.tau / 10) * (w / 2 - 2), h / 2 + math.sin(i * math.tau / 10) * (h / 2 - 2))
    for r in (0.3, 0.55, 0.78, 0.96):
        for i in range(11):
            angle = i * math.tau / 10
            (ctx.line_to if i else ctx.move_to)(w / 2 + math.cos(angle) * (w / 2 - 2) * r,
                                                h / 2 + math.sin(angle) * (h / 2 - 2) * r)
    outline(ctx, 2.4 if net else 1.8, EDGE, 0.7)
    outline(ctx, 1.3 if net else 0.9, rgb("d9b27a") if net else WHITE)
    ctx.new_path()


def fangs(ctx, w, h, entry):
    for side in (-1, 1):
        for i in range(5):
            x = w * (0.14 + i * 0.18)
            polygon(ctx, (x - 4, h / 2 + side * (h / 2 - 3)), (x + 4, h / 2 + side * (h / 2 - 3)), (x, h / 2 + side * 2))
            cell(ctx, WHITE, 1, 0.2)
        rounded(ctx, 1, h / 2 + (h / 2 - 7 if side > 0 else 1 - h / 2), w - 2, 6, 3)
        cell(ctx, RED, 1)


def whirlwind(ctx, w, h, entry):
    """A funnel of mist with bright bands round it."""
    bursting = "bursting" in entry.remark
    top, foot = 12, h - 6

    def half(part):
        return (w / 2 - 7) * (0.24 + 0.76 * (1 - part) ** 1.3) * ((0.82 + 0.09 * entry.place) if bursting else 1)

    def middle(part):
        return w / 2 + math.sin(part * 5 + entry.place * 2.1) * w * 0.04

    steps = [i / 12 for i in range(13)]
    for grow, alpha in ((1.1, 0.12), (0.95, 0.18), (0.7, 0.2)):
        polygon(ctx, *((middle(p) - half(p) * grow, top + p * (foot - top)) for p in steps),
                *((middle(p) + half(p) * grow, top + p * (foot - top)) for p in reversed(steps)))
        ctx.set_source(line_gradient(0, top, 0, foot, (0, rgb("9cc4dc"), 0), (0.25, rgb("b8dcec"), alpha),
                                     (1, WHITE, 0 if bursting else alpha)))
        ctx.fill()
    for i in range(8):
        part = i / 7
        wide = half(part)
        ctx.save()
        ctx.translate(middle(part), top + part * (foot - top))
        ctx.scale(wide, max(1.8, wide * 0.22))
        ctx.new_sub_path()
        start = entry.place * 2.1 + i * 1.7
        ctx.arc(0, 0, 1, start, start + (2.2 if bursting else 3.6))
        ctx.restore()
        lit_line(ctx, 1.1 if bursting else 1.4, rgb("a8d4e8"))


def spike(ctx, w, h, entry):
    up = math.sin((entry.place + 0.6) / entry.series * math.pi)
    for x, high, wide in ((0.28, 0.6, 0.2), (0.74, 0.66, 0.2), (0.5, 1.0, 0.26)):
        polygon(ctx, (w * (x - wide), h - 3), (w * x, h - 3 - (h - 5) * high * up), (w * (x + wide), h - 3))
        cell(ctx, STONE, 1.2, 0.45)
    ellipse(ctx, w / 2, h - 3, w * 0.48, 2.6)
    paint_with(ctx, rgb("6a5a48"))
    ctx.fill()


def split_ground(ctx, w, h, entry):
    in_row = "end to end" in entry.remark
    points = [(0, h * 0.42), (w * 0.2, h * 0.3), (w * 0.4, h * 0.4), (w * 0.6, h * 0.26), (w * 0.8, h * 0.38), (w, h * 0.42),
              (w, h * 0.6), (w * 0.78, h * 0.74), (w * 0.6, h * 0.62),
              (w * 0.4, h * 0.76), (w * 0.2, h * 0.62), (0, h * 0.6)]
    if not in_row:
        points = [(w / 2 + math.cos(i * math.tau / 12) * w * (0.44 if i % 2 else 0.26),
                   h / 2 + math.sin(i * math.tau / 12) * h * (0.44 if i % 2 else 0.26)) for i in range(12)]
    polygon(ctx, *points)
    soft_shadow(ctx, 3, 0, 0.5)
    ctx.set_source(glow_gradient(w / 2, h / 2, w * 0.6, YELLOW, ORANGE, rgb("8a2a1a")))
    ctx.fill_preserve()
    outline(ctx, 1.6, rgb("3a2018"))
    ctx.new_path()


def shock_wave(ctx, w, h, entry):
    for i, (x, y, r) in enumerate(((0.14, 0.72, 0.2), (0.34, 0.56, 0.26), (0.6, 0.52, 0.28), (0.84, 0.7, 0.2), (0.5, 0.74, 0.3))):
        ellipse(ctx, w * x, h * y, h * r * 1.3, h * r)
    lump(ctx, rgb("dcb674"), 1.1)
    for x in (0.3, 0.58, 0.8):
        ctx.arc(w * x, h * 0.56, h * 0.14, 3.4, 6.6)
        outline(ctx, 1.6, rgb("fff0cc"), 0.9)
        ctx.new_path()


def wave_head(ctx, w, h, entry):
    """A crescent that is bright in front and fades out behind; soft all round, as it is drawn large."""
    color = tone(entry.remark, TONES["blue"])
    for i in range(14):
        inner = i / 13 * 0.16
        left, right, top = w * (0.03 + inner), w * (0.97 - inner), h * (0.02 + inner * 0.8)
        curve(ctx, (w / 2, top), (right - w * 0.04, h * 0.16 + inner * h * 0.5), (right, h * 0.6), (right - w * 0.14, h * 0.96),
              (w * 0.66, h * (0.6 - inner * 0.6)), (w * 0.34, h * (0.6 - inner * 0.6)), (left + w * 0.14, h * 0.96),
              (left, h * 0.6), (left + w * 0.04, h * 0.16 + inner * h * 0.5), (w / 2, top))
        ctx.set_source(line_gradient(0, 0, 0, h, (0, lighter(color, 0.7), 0.16), (0.35, lighter(color, 0.3), 0.13),
                                     (0.95, color, 0)))
        ctx.fill()


# Beings and buildings

def totem(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, TONES["teal"], 0.8)
    rounded(ctx, w * 0.24, 5, w * 0.52, h - 9, 5)
    cell(ctx, STONE, 1.5, 0.35)
    for side in (-1, 1):
        polygon(ctx, (w / 2 + side * 4, 20), (w / 2 + side * 10, 17), (w / 2 + side * 10, 23))
    rounded(ctx, w / 2 - 7, 31, 14, 5, 1)
    paint_with(ctx, TONES["teal"])
    ctx.fill()
    for y in (12, 42, 50):
        ctx.rectangle(w * 0.26, y, w * 0.48, 2)
    paint_with(ctx, darker(STONE, 0.4))
    ctx.fill()


def ghost(ctx, w, h, entry):
    curve(ctx, (w / 2, 2), (w * 0.92, 2), (w * 0.94, h * 0.36), (w * 0.86, h * 0.56), (w * 0.78, h * 0.8), (w * 0.6, h * 0.84),
          (w * 0.44, h - 1), (w * 0.44, h * 0.84),
          (w * 0.2, h * 0.8), (w * 0.14, h * 0.56), (w * 0.06, h * 0.36), (w * 0.08, 2), (w / 2, 2))
    ctx.set_source(line_gradient(0, 0, 0, h, (0, WHITE, 0.95), (0.5, rgb("c8a8f8"), 0.9), (1, TONES["violet"], 0.15)))
    ctx.fill_preserve()
    outline(ctx, 1.1, rgb("6a4aa0"), 0.8)
    ctx.new_path()
    for x in (0.36, 0.64):
        ellipse(ctx, w * x, h * 0.27, 2.4, 3.6)
    ellipse(ctx, w / 2, h * 0.42, 2.6, 3.4)
    paint_with(ctx, rgb("3a2460"))
    ctx.fill()


def shadow_warrior(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, TONES["violet"], 0.7)
    dark = rgb("2a1c40")
    curve(ctx, (w * 0.62, 12), (w * 0.96, 20), (w * 0.9, h * 0.7), (w * 0.96, h - 2), (w * 0.7, h * 0.9), (w * 0.5, h * 0.9),
          (w * 0.36, h - 2), (w * 0.4, h * 0.6), (w * 0.36, 24), (w * 0.62, 12))
    ellipse(ctx, w * 0.58, 12, 8)
    lump(ctx, dark, 1)
    ctx.move_to(w * 0.6, 28)
    ctx.line_to(w * 0.24, 30)
    outline(ctx, 6, dark)
    ctx.new_path()
    ctx.move_to(w * 0.24, 30)
    ctx.line_to(3, 8)
    lit_line(ctx, 1.8, TONES["violet"])
    for x in (0.5, 0.6):
        ellipse(ctx, w * x, 12, 1.6, 1.1)
    paint_with(ctx, rgb("ff6aa8"))
    ctx.fill()


def imp(ctx, w, h, entry):
    ctx.translate(w / 2, h * 0.4)
    for side in (-1, 1):
        polygon(ctx, (side * 5, -8), (side * 12, -16), (side * 11, -4))
        cell(ctx, BONE, 1)
        ctx.move_to(side * 4, 14)
        ctx.line_to(side * 6, 22)
    outline(ctx, 5, EDGE)
    outline(ctx, 3, RED)
    ctx.new_path()
    ctx.move_to(8, 8)
    ctx.line_to(15, -2)
    outline(ctx, 5, EDGE)
    outline(ctx, 3, RED)
    ctx.new_path()
    ctx.save()
    ctx.translate(15, -2)
    ctx.rotate(0.3)
    polygon(ctx, (-1.4, 5), (-3.6, -13), (3.6, -13), (1.4, 5))
    cell(ctx, OAK, 1.1)
    ctx.restore()
    ellipse(ctx, 0, 10, 8, 8)
    cell(ctx, RED, 1.2, 0.35)
    ellipse(ctx, 0, -3, 10, 9)
    cell(ctx, RED, 1.2, 0.35)
    for x in (-4, 4):
        ellipse(ctx, x, -4, 2, 2.4)
    paint_with(ctx, YELLOW)
    ctx.fill()
    ctx.arc(0, 0, 4.4, 0.4, 2.74)
    outline(ctx, 1.3, EDGE)
    ctx.new_path()


def little_dragon(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, TONES["pink"], 0.6)
    ctx.translate(w / 2, h * 0.42)
    ctx.scale(w / 104, w / 104)
    animal(ctx, 6, 1)


def pagoda(ctx, w, h, entry):
    for i, (y, wide) in enumerate(((0.98, 0.46), (0.72, 0.38), (0.48, 0.3))):
        ctx.rectangle(w / 2 - w * wide * 0.66, h * (y - 0.19), w * wide * 1.32, h * 0.19)
        cell(ctx, rgb("c8b89a"), 1.2)
        polygon(ctx, (w / 2 - w * wide, h * (y - 0.17)), (w / 2 - w * wide * 0.6, h * (y - 0.27)),
                (w / 2 + w * wide * 0.6, h * (y - 0.27)), (w / 2 + w * wide, h * (y - 0.17)))
        cell(ctx, rgb("4a8a7a"), 1.2, 0.4)
        rounded(ctx, w / 2 - 3, h * (y - 0.12), 6, h * 0.11, 3)
        cell(ctx, WALNUT, 0.8)
    polygon(ctx, (w / 2 - 3, h * 0.22), (w / 2, 1), (w / 2 + 3, h * 0.22))
    cell(ctx, GOLD, 1)


def barrel(ctx, w, h, entry):
    keg = min(w, h) == w and h <= w
    if keg:  # room for the fuse and its spark
        ctx.translate(w * 0.1, h * 0.2)
        ctx.scale(0.78, 0.78)
    top, foot = (4, h - 4) if keg else (16, h - 2)
    curve(ctx, (w * 0.2, top), (w * 0.02, top + (foot - top) * 0.3), (w * 0.02, top + (foot - top) * 0.7), (w * 0.2, foot),
          (w * 0.5, foot + 2), (w * 0.5, foot + 2), (w * 0.8, foot),
          (w * 0.98, top + (foot - top) * 0.7), (w * 0.98, top + (foot - top) * 0.3), (w * 0.8, top))
    cell(ctx, OAK, 1.6, 0.3)
    for part in (0.18, 0.76):
        ctx.rectangle(w * 0.08, top + (foot - top) * part, w * 0.84, 4)
        cell(ctx, STEEL, 1)
    thing(ctx, "skull", w / 2, (top + foot) / 2 + 1, w * 0.36)
    ctx.move_to(w * 0.6, top)
    ctx.curve_to(w * 0.7, top - 8, w * 0.84, top - 4, w - 4, 4 if not keg else 3)
    outline(ctx, 2.2, EDGE)
    outline(ctx, 1.2, CREAM)
    ctx.new_path()
    soft(ctx, w - 5, 4.5, 6, 6, ORANGE, 1, 0.5)


def wine_pot(ctx, w, h, entry):
    ellipse(ctx, w / 2, h * 0.6, w * 0.44, h * 0.36)
    cell(ctx, rgb("b5683a"), 1.5, 0.5)
    ctx.rectangle(w * 0.36, h * 0.14, w * 0.28, h * 0.14)
    cell(ctx, darker(rgb("b5683a"), 0.15), 1.2)
    curve(ctx, (w * 0.28, h * 0.22), (w * 0.26, h * 0.02), (w * 0.74, h * 0.02), (w * 0.72, h * 0.22), (w * 0.64, h * 0.16),
          (w * 0.36, h * 0.16), (w * 0.28, h * 0.22))
    cell(ctx, RED, 1.2, 0.4)


def torch_pillar(ctx, w, h, entry):
    soft(ctx, w / 2, h * 0.32, w / 2, h * 0.32, ORANGE, 0.7)
    rounded(ctx, w / 2 - 5, h * 0.5, 10, h * 0.48, 2)
    cell(ctx, STONE, 1.2, 0.4)
    rounded(ctx, w / 2 - 8, h * 0.48, 16, 5, 2)
    cell(ctx, STEEL, 1.1)
    thing(ctx, "flame", w / 2, h * 0.3, w * 0.68)


def bone_wheel(ctx, w, h, entry):
    for i in range(4):
        ctx.save()
        ctx.translate(w / 2, h / 2)
        ctx.rotate(i * math.pi / 4)
        for end in (-1, 1):
            ellipse(ctx, -2.4, end * (h / 2 - 4), 3)
            ellipse(ctx, 2.4, end * (h / 2 - 4), 3)
        rounded(ctx, -2, 5 - h / 2, 4, h - 10, 2)
        ctx.restore()
        lump(ctx, BONE, 1)
    ellipse(ctx, w / 2, h / 2, 6)
    cell(ctx, BONE, 1.1, 0.4)


def seen_skull(ctx, w, h, entry):
    if "halo" in entry.remark:
        return soft(ctx, w / 2, h / 2, w / 2, h / 2, darker(TONES["violet"], 0.3), 1)
    thing(ctx, "skull", w / 2, h / 2, min(w, h) * 0.98)


def striking_hammer(ctx, w, h, entry):
    ctx.translate(w / 2, h / 2)
    ctx.rotate(-0.7)
    thing(ctx, "hammer", 0, 0, w * 0.96)


def jagged_crack(ctx, w, h, entry):
    polygon(ctx, (w * 0.5, 0), (w * 0.3, h * 0.24), (w * 0.56, h * 0.3), (w * 0.24, h * 0.62), (w * 0.5, h * 0.64),
            (w * 0.42, h), (w * 0.8, h * 0.54), (w * 0.54, h * 0.52),
            (w * 0.82, h * 0.22), (w * 0.56, h * 0.2))
    lit_line(ctx, 1.6, TONES["blue"])


def bell_of_light(ctx, w, h, entry):
    curve(ctx, (3, h - 4), (w * 0.2, h * 0.7), (w * 0.04, 3), (w / 2, 3), (w * 0.96, 3), (w * 0.8, h * 0.7), (w - 3, h - 4))
    ctx.set_source(line_gradient(0, 0, 0, h, (0, GOLD_LIGHT, 0.85), (0.5, GOLD, 0.4), (1, GOLD, 0.6)))
    ctx.fill_preserve()
    lit_line(ctx, 1.6, GOLD)


def cross_star(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, GOLD, 0.9, 0.2)
    polygon(ctx, (w / 2, 0), (w * 0.56, h * 0.44), (w, h / 2), (w * 0.56, h * 0.56), (w / 2, h), (w * 0.44, h * 0.56),
            (0, h / 2), (w * 0.44, h * 0.44))
    ctx.set_source(glow_gradient(w / 2, h / 2, h / 2, WHITE, GOLD_LIGHT, GOLD))
    ctx.fill()


# Over screens

def flames_over_card(ctx, w, h, entry):
    draw = random.Random(3)
    ctx.rectangle(0, h * 0.2, w, h * 0.8)
    ctx.set_source(line_gradient(0, h * 0.2, 0, h, (0, RED, 0), (0.5, ORANGE, 0.5), (1, YELLOW, 0.8)))
    ctx.fill()
    for row in range(5, -1, -1):
        for i in range(-1, 7):
            x, foot = w * (i + 0.5 + row % 2 / 2 + draw.uniform(-0.2, 0.2)) / 6, h - row * h * 0.13 + draw.uniform(-6, 6)
            size = draw.uniform(30, 46)
            curve(ctx, (x, foot), (x - size * 0.5, foot - 2), (x - size * 0.34, foot - size * 0.5), (x, foot - size),
                  (x + size * 0.1, foot - size * 0.5), (x + size * 0.5, foot - 4), (x, foot))
            ctx.set_source(line_gradient(0, foot - size, 0, foot, (0, RED, 0.15), (0.5, ORANGE, 0.75), (1, YELLOW, 0.9)))
            ctx.fill()
    for _ in range(30):
        soft(ctx, draw.uniform(4, w - 4), draw.uniform(4, h * 0.5), 2.4, 2.4, ORANGE, 1, 0.4)


def splash(ctx, w, h, entry):
    draw = random.Random(6)
    points = []
    for i in range(26):
        angle = i * math.tau / 26
        r = draw.uniform(0.9, 1) if i % 2 else draw.uniform(0.62, 0.75)
        points.append((w / 2 + math.cos(angle) * w / 2 * r, h / 2 + math.sin(angle) * h / 2 * r))
    polygon(ctx, *points)
    ctx.set_source(line_gradient(0, 0, 0, h, ORANGE, RED, darker(RED, 0.35)))
    ctx.fill()


def lava_pool(ctx, w, h, entry):
    ellipse(ctx, w / 2, h * 0.42, 64, 18.5)
    ctx.set_source(glow_gradient(w / 2, h * 0.42, 64, YELLOW, ORANGE, rgb("c03a1a")))
    ctx.fill()
    for x, y, r in ((0.4, 0.4, 6), (0.56, 0.46, 8), (0.5, 0.34, 4), (0.64, 0.38, 5)):
        ellipse(ctx, w * x, h * y, r, r * 0.4)
    paint_with(ctx, CREAM, 0.8)
    ctx.fill()


def pool_rays(ctx, w, h, entry):
    pool = h * 0.42
    soft(ctx, w / 2, pool, 74, 30, ORANGE, 0.8, 0.2)
    for i in range(9):
        lean = (i - 4) / 4
        foot, top = w / 2 + lean * 50, w / 2 + lean * 84
        for wide, alpha in ((9, 0.1), (6.5, 0.14), (4, 0.2), (2, 0.25)):
            reach = pool * (0.06 + 0.2 * (i % 2))
            polygon(ctx, (foot - wide * 0.5, pool), (foot + wide * 0.5, pool), (top + wide, reach), (top - wide, reach))
            ctx.set_source(line_gradient(0, pool, 0, reach, (0, GOLD_LIGHT, 0), (0.2, GOLD_LIGHT, alpha), (1, GOLD, 0)))
            ctx.fill()


def well_water(ctx, w, h, entry):
    little = "little" in entry.remark
    if not little:
        soft(ctx, w / 2, h * 0.55, 84, 56, TONES["green"], 0.6)
    ellipse(ctx, w / 2, h * (0.63 if little else 0.6), 34 if little else 61, 8 if little else 16.5)
    ctx.set_source(glow_gradient(w / 2, h * 0.6, 62, rgb("e8ffb0"), TONES["green"], rgb("2f9a5a")))
    ctx.fill()
    if not little:
        for x, y, r in ((0.34, 0.34, 4), (0.48, 0.22, 5), (0.6, 0.38, 4), (0.7, 0.28, 3.4), (0.4, 0.46, 3)):
            thing(ctx, "vigour", w * x, h * y, r * 5)


def fireworks(ctx, w, h, entry):
    for i, (x, y, r, color) in enumerate(((0.14, 0.3, 0.28, RED), (0.86, 0.28, 0.3, GOLD), (0.3, 0.74, 0.2, TONES["blue"]),
                                          (0.74, 0.76, 0.22, TONES["green"]))):
        for ray in range(14):
            angle = ray * math.tau / 14
            for part in (0.45, 0.7, 0.95):
                soft(ctx, w * x + math.cos(angle) * h * r * part, h * y + math.sin(angle) * h * r * part, 3.4 * part,
                     3.4 * part, color, 1, 0.4)
    draw = random.Random(9)
    for _ in range(26):
        x, y = draw.choice((draw.uniform(0, 0.28), draw.uniform(0.72, 1))) * w, draw.random() * h
        ctx.save()
        ctx.translate(x, y)
        ctx.rotate(draw.uniform(0, 3))
        ctx.rectangle(-3, -1.2, 6, 2.4)
        ctx.restore()
        paint_with(ctx, draw.choice((RED, GOLD, PINK, TEAL, BLUE)))
        ctx.fill()


def sword_flashes(ctx, w, h, entry):
    if entry.place < 3:
        for side in (-1, 1):
            lean = side * (0.62 + entry.place * 0.22)
            ctx.save()
            ctx.translate(w / 2, h / 2)
            ctx.rotate(lean)
            polygon(ctx, (0, -h * 0.48), (h * 0.035, 0), (0, h * 0.48), (-h * 0.035, 0))
            ctx.restore()
            lit_line(ctx, 3, TONES["blue"])
        soft(ctx, w / 2, h / 2, 34, 34, WHITE, 1, 0.8)
    else:
        part = (entry.place - 2) / 6
        ctx.push_group()
        sparks(ctx, w, h, entry, count=60)
        ellipse(ctx, w / 2, h / 2, w * 0.46 * part + 4)
        lit_line(ctx, 4, GOLD)
        ctx.pop_group_to_source()
        ctx.paint_with_alpha(1.1 - part)


def dot(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, tone(entry.remark, GOLD), 1, 0.35)


def dark_oval(ctx, w, h, entry):
    soft(ctx, w / 2, h / 2, w / 2, h / 2, INK, 0.9)


def glint(ctx, w, h, entry):
    polygon(ctx, (0, h / 2), (w * 0.46, h * 0.42), (w / 2, 0), (w * 0.54, h * 0.42), (w, h / 2), (w * 0.54, h * 0.58),
            (w / 2, h), (w * 0.46, h * 0.58))
    ctx.set_source(glow_gradient(w / 2, h / 2, w / 2, WHITE, ICE))
    ctx.fill()


def target_ring(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 7, h / 2 - 7)
    lit_line(ctx, 3 if w > 40 else 2, TONES["red"])
    if w < 40:
        for angle in range(4):
            ctx.move_to(w / 2 + math.cos(angle * 1.571) * 3, h / 2 + math.sin(angle * 1.571) * 3)
            ctx.line_to(w / 2 + math.cos(angle * 1.571) * (w / 2 - 2), h / 2 + math.sin(angle * 1.571) * (h / 2 - 2))
        lit_line(ctx, 1.4, TONES["red"])


def gold_rays(ctx, w, h, entry):
    rays(ctx, w, h, entry, inner=0.34 if "clear middle" in entry.remark else 0)


KINDS = (
    ("wing beat|beating its wings|bat seen", bird), ("fire bird", fire_bird), ("imp with", imp), ("fairy dragon", little_dragon),
    ("(wolf|tiger|panther|eagle) spirit|glowing (wolf|bear|hawk|boar)", beast),
    ("upright ray", fire_ray), ("upright (lightning |draining |magic )?beam", beam), ("crystals growing", ice_growing),
    ("block of ice", ice_block), ("ice flower", ice_flower),
    ("frost seal", frost_seal), ("golden ring of force|ring of light|light ring", ring),
    ("crackling ring|cage of lightning", crackling),
    ("shock wave of sand", shock_wave), ("energy wave|shock wave, pointing", wave_head), ("totem", totem),
    ("bone wheel", bone_wheel), ("spider web|thrown net", web),
    ("ghost with", ghost), ("shadow warrior", shadow_warrior), ("rocket|cannon shell", rocket), ("meteor", meteor),
    ("burning target|ring around a guild", target_ring), ("crack of light", jagged_crack), ("bell of golden", bell_of_light),
    ("war hammer", striking_hammer),
    ("keg|barrel", barrel), ("whirlwind", whirlwind), ("fangs", fangs), ("vines", vines), ("split ground", split_ground),
    ("torch pillar", torch_pillar),
    ("stone spike", spike), ("pagoda", pagoda), ("wine pot", wine_pot), ("skull", seen_skull),
    ("bomb|ball|orb|boulder|tumbling rock", ball),
    (r"spear|\barrow|dart|harpoon|knife|splinter|blade of light|yellow shot|streak of light", missile),
    ("hammer sparks", lambda ctx, w, h, entry: sparks(ctx, w, h, entry, w - 4, h * 0.6, 16, left=True)),
    ("flash on an anvil", lambda ctx, w, h, entry: rays(ctx, w, h, entry, color=YELLOW)),
    ("sparks to both", lambda ctx, w, h, entry: sparks(ctx, w, h, entry, both=True, count=70)),
    ("burst of sparks", lambda ctx, w, h, entry: sparks(ctx, w, h, entry, count=80)), ("sparks running", ground_sparks),
    ("lightning bolt", lightning),
    ("sword flashes", sword_flashes), ("four-pointed star", cross_star), ("flames and embers", flames_over_card),
    ("red splash", splash), ("glowing lava", lava_pool),
    ("rays rising", pool_rays), ("well|little water", well_water), ("fireworks", fireworks), ("spiral", swirl),
    ("magic circle", magic_circle),
    ("emblem of light", lambda ctx, w, h, entry: magic_circle(ctx, w, h, entry, 0)),
    ("rays of light from the upper", from_above), ("light rising|beam of light out", rising),
    ("along the rim", inner_rim_glow), ("glow around|rim of warm", edge_glow), ("rays", gold_rays), ("dark oval", dark_oval),
    ("glint", glint),
    ("glow|light dot|spark", dot),
)


def paint(ctx, w, h, entry):
    next(draw for words, draw in KINDS if re.search(words, entry.remark))(ctx, w, h, entry)
