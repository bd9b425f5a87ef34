"""Small signs that are laid over a corner of something: tags, medals, counts, emblems."""
import re

from marks import finish, line, mark
from palette import *
from plates import GROUND, SLOT, bubble, slot
from words import look


def tag(ctx, w, h, color, slant=0.0):
    """A little ribbon that carries a word."""
    cut = h * 0.3
    polygon(ctx, (1, 1), (w - 1, 1), (w - 1 - cut, h / 2), (w - 1, h - 1), (1, h - 1))
    fill_lit(ctx, color, 0.3)
    gloss(ctx, 0.25)
    rim(ctx, lighter(color, 0.35), 0.8)
    ctx.new_path()


def stamp(ctx, w, h, entry):
    """A slanted word in a frame of its colour, as if stamped."""
    color = named(entry.remark, RED)
    ctx.translate(w / 2, h / 2)
    ctx.rotate(-0.1)
    w, h = w * 0.94, h * 0.78
    rounded(ctx, -w / 2, -h / 2, w, h, 3)
    paint_with(ctx, darker(color, 0.5), 0.75)
    ctx.fill_preserve()
    outline(ctx, 1.2, lighter(color, 0.25))
    ctx.new_path()
    text(ctx, entry.caption, 3 - w / 2, 1 - h / 2, w - 6, h - 2, fill=(WHITE, lighter(color, 0.55)))


def corner(ctx, w, h, color):
    """A plate that fills the upper left corner."""
    ctx.move_to(1, 1)
    ctx.line_to(w - 1, 1)
    ctx.curve_to(w - 3, h * 0.5, w * 0.5, h - 3, 1, h - 1)
    ctx.close_path()
    fill_lit(ctx, color, 0.3)
    rim(ctx, GOLD, 1)
    ctx.new_path()


def medal(ctx, x, y, r, color, words=""):
    for side in (-1, 1):
        polygon(ctx, (x + side * 1, y), (x + side * r * 0.95, y + r * 0.5), (x + side * r * 0.8, y + r * 1.55),
                (x + side * r * 0.42, y + r * 1.25), (x + side * 1, y + r * 1.5))
        fill_lit(ctx, RED)
        outline(ctx)
        ctx.new_path()
    ellipse(ctx, x, y, r)
    fill_round(ctx, color)
    outline(ctx, 1.4)
    ctx.new_path()
    ellipse(ctx, x, y, r * 0.72)
    outline(ctx, 1, darker(color, 0.4), 0.7)
    ctx.new_path()
    if words:
        text(ctx, words, x - r * 0.7, y - r * 0.7, r * 1.4, r * 1.4, fill=(WHITE, CREAM), font=DISPLAY)


def star_medal(ctx, w, h, entry):
    tilt = {"left": -0.26, "right": 0.26}.get(next((s for s in ("left", "right") if s in entry.remark.replace("upright", "")),
                                                   ""), 0)
    r = w / 2 - 1.5
    empty = "empty" in entry.remark
    star(ctx, w / 2, h / 2 + 1.5, r, turn=tilt, inner=0.5)
    if empty:
        paint_with(ctx, SLOT, 0.9)
        ctx.fill_preserve()
        outline(ctx, 1.5, STONE, 0.8)
        ctx.new_path()
        return
    soft_shadow(ctx, 1, 1)
    fill_lit(ctx, GOLD, 0.5)
    outline(ctx, 2.4)
    outline(ctx, 0.8, GOLD_LIGHT)
    ctx.new_path()
    star(ctx, w / 2, h / 2 + 1, r * 0.6, turn=tilt, inner=0.5)
    ctx.set_source(line_gradient(0, h * 0.2, 0, h * 0.7, (0, WHITE, 0.95), (1, GOLD_LIGHT, 0.3)))
    ctx.fill()


# Emblems of the camps and kinds of heroes, drawn within half a unit round (0, 0) like the marks.

def sun(ctx):
    star(ctx, 0, 0, 0.48, 8, 0.6)
    finish(ctx, GOLD)
    ellipse(ctx, 0, 0, 0.22)
    finish(ctx, YELLOW)


def lion(ctx):
    star(ctx, 0, 0, 0.48, 10, 0.78)
    finish(ctx, rgb("c4661f"))
    ellipse(ctx, 0, 0.02, 0.29, 0.28)
    finish(ctx, GOLD)
    face(ctx, 0.02)


def face(ctx, y):
    for x in (-0.11, 0.11):
        ellipse(ctx, x, y - 0.05, 0.045, 0.06)
    polygon(ctx, (-0.07, y + 0.08), (0.07, y + 0.08), (0, y + 0.17))
    paint_with(ctx, INK)
    ctx.fill()


def wolf(ctx):
    polygon(ctx, (-0.42, -0.46), (-0.16, -0.24), (0.16, -0.24), (0.42, -0.46), (0.38, 0.06), (0.12, 0.44), (-0.12, 0.44),
            (-0.38, 0.06))
    finish(ctx, STEEL)
    face(ctx, 0.08)


def dragon(ctx):
    ctx.move_to(-0.44, -0.3)
    ctx.curve_to(-0.1, -0.5, 0.3, -0.44, 0.46, -0.04)
    ctx.line_to(0.2, 0.02)
    ctx.line_to(0.34, 0.2)
    ctx.curve_to(0.1, 0.12, 0.0, 0.2, -0.02, 0.46)
    ctx.curve_to(-0.34, 0.34, -0.4, 0.1, -0.22, -0.14)
    ctx.close_path()
    finish(ctx, GREEN)
    ellipse(ctx, 0.08, -0.18, 0.06)
    paint_with(ctx, YELLOW)
    ctx.fill()


def moon(ctx):
    ctx.arc(0, 0, 0.44, 0.9, 5.4)
    ctx.curve_to(-0.12, -0.3, -0.12, 0.3, 0.27, 0.345)
    ctx.close_path()
    finish(ctx, rgb("bcd8ff"))


def ring(ctx):
    edge = ctx.get_line_width()
    ellipse(ctx, 0, 0, 0.36)
    outline(ctx, 0.16 + edge)
    outline(ctx, 0.12, STEEL)
    ctx.set_line_width(edge)
    ctx.new_path()


def fist(ctx):
    rounded(ctx, -0.34, -0.3, 0.68, 0.5, 0.14)
    finish(ctx, RED)
    for x in (-0.17, 0.0, 0.17):
        ctx.move_to(x, -0.26)
        ctx.line_to(x, -0.02)
    edge = ctx.get_line_width()
    outline(ctx, 0.05)
    ctx.set_line_width(edge)
    ctx.new_path()
    rounded(ctx, -0.3, 0.0, 0.5, 0.17, 0.08)
    finish(ctx, lighter(RED, 0.15))
    rounded(ctx, -0.22, 0.2, 0.44, 0.24, 0.04)
    finish(ctx, GOLD)


def eye(ctx):
    ctx.move_to(-0.48, 0)
    ctx.curve_to(-0.2, -0.4, 0.2, -0.4, 0.48, 0)
    ctx.curve_to(0.2, 0.4, -0.2, 0.4, -0.48, 0)
    finish(ctx, WHITE)
    ellipse(ctx, 0, 0, 0.2)
    finish(ctx, BLUE)
    ellipse(ctx, 0, 0, 0.08)
    paint_with(ctx, INK)
    ctx.fill()


EMBLEMS = {f.__name__: f for f in (sun, lion, wolf, dragon, moon, ring, fist, eye)}
ALSO = {"star": ("gold_star",), "crown": ("crown",), "purple crown": ("crown", PURPLE), "paw": ("paw", OAK), "boot": ("boot",)}


def emblem(ctx, w, h, entry):
    about = entry.remark.partition("flag: ")[2] or entry.remark.partition(";")[0]
    for name, paint_emblem in EMBLEMS.items():
        if re.search(rf"\b{name}\b", about):
            ctx.translate(w / 2, h / 2)
            ctx.scale(w * 0.96, w * 0.96)
            ctx.set_line_width(0.07)
            return paint_emblem(ctx)
    sign = next(sign for words, sign in reversed(ALSO.items()) if words in about) if "purple" in about else next(
        sign for words, sign in ALSO.items() if words in about)
    mark(ctx, sign[0], w / 2, h / 2, w * 0.94, *sign[1:])


# Badges with a sign instead of a word: the sign, and the colour of a corner plate under it.

def chain(ctx, x, y, size, closed):
    for i, dx in enumerate((-0.2, 0.2) if closed else (0,)):
        ellipse(ctx, x + dx * size, y + dx * size * 0.4, size * 0.25, size * 0.18)
        outline(ctx, size * 0.2)
        outline(ctx, size * 0.1, GOLD if i == 0 else GOLD_LIGHT)
        ctx.new_path()


def padlock(ctx, w, h):
    ctx.arc(w / 2, h * 0.42, w * 0.24, 3.14, 0)
    ctx.set_line_width(1)
    line(ctx, 2.2, STEEL)
    rounded(ctx, w * 0.14, h * 0.42, w * 0.72, h * 0.52, 2.5)
    finish(ctx, GOLD)
    ellipse(ctx, w / 2, h * 0.64, 1.8)
    paint_with(ctx, INK)
    ctx.fill()


def clover(ctx, w, h):
    ctx.move_to(w / 2, h / 2)
    ctx.curve_to(w * 0.5, h * 0.8, w * 0.6, h * 0.9, w * 0.7, h * 0.94)
    ctx.set_line_width(1)
    line(ctx, 1.5, GREEN)
    for x, y in ((0.33, 0.33), (0.67, 0.33), (0.33, 0.67), (0.67, 0.67)):
        ellipse(ctx, w * x, h * y, w * 0.2)
    rim(ctx, GOLD, 2)
    fill_lit(ctx, GREEN, 0.4)
    ctx.new_path()


def weapons_key(ctx, w, h, entry):
    """Which weapon beats which armour."""
    for i, (weapon, color, armour) in enumerate((("sword", SILVER, BRONZE), ("up", rgb("5aa9ef"), LEATHER),
                                                 ("gold_star", PURPLE, STEEL))):
        y = h * (i + 0.5) / 3
        mark(ctx, weapon, w * 0.25, y, 14, color)
        ctx.set_line_width(1)
        polygon(ctx, (w * 0.58, y - 6), (w * 0.92, y - 6), (w * 0.92, y + 1), (w * 0.75, y + 7), (w * 0.58, y + 1))
        finish(ctx, armour)


def paint(ctx, w, h, entry):
    remark, words = entry.remark, entry.caption
    if entry.name == "battle_attack_armor.png":
        weapons_key(ctx, w, h, entry)
    elif "star medal" in remark:
        star_medal(ctx, w, h, entry)
    elif "medal" in remark:
        medal(ctx, w / 2, h * 0.42, min(w / 2 - 1, h * 0.4), named(remark, GOLD), words)
    elif re.search("no plate, drawn", remark):
        text(ctx, words, 0, 0, w, h, fill=(WHITE, GOLD_LIGHT))
    elif entry.name.startswith(("card_hero/camp", "card_hero/card_icon")):
        emblem(ctx, w, h, entry)
    elif re.search("stamped|slanted", remark):
        stamp(ctx, w, h, entry)
    elif "speech bubble" in remark:
        bubble(ctx, 0, 0, w, h - 4, (w / 2, h - 4), (w / 2, h))
    elif "shield" in remark:
        ctx.set_line_width(1.4)
        polygon(ctx, (2, 2), (w - 2, 2), (w - 2, h * 0.6), (w / 2, h - 1.5), (2, h * 0.6))
        finish(ctx, named(remark, GOLD))
    elif "gem" in remark:
        ellipse(ctx, w / 2, h / 2, w / 2 - 1.5)
        fill_round(ctx, (RED, BLUE, GREEN, GOLD)[entry.place], 0.6)
        rim(ctx, GOLD, 1.2)
        ctx.new_path()
    elif "clover" in remark:
        clover(ctx, w, h)
    elif "padlock" in remark:
        padlock(ctx, w, h)
    elif "chain ring" in remark:
        corner(ctx, w, h, named(remark.partition("on a ")[2], BLUE))
        chain(ctx, w * 0.4, h * 0.38, w * 0.8, "two" in remark)
    elif "hammer" in remark or "golden tick" in remark:
        corner(ctx, w, h, named(remark.partition("on a ")[2], GREEN))
        mark(ctx, *("tick", w * 0.38, h * 0.4, h * 0.62, GOLD) if "tick" in remark else ("anvil", w * 0.38, h * 0.4, h * 0.7))
    elif "tick" in remark:
        if "round plate" in remark:
            ellipse(ctx, w / 2, h / 2, w / 2 - 1)
            fill_lit(ctx, GROUND)
            rim(ctx, GOLD, 1)
            ctx.new_path()
        mark(ctx, "tick", w / 2, h / 2, min(w, h) * 0.8)
    elif re.search("two small heads|two linked", remark):
        rounded(ctx, 0.8, 0.8, w - 1.6, h - 1.6, 4)
        fill_lit(ctx, named(remark, GREEN))
        outline(ctx, 1)
        ctx.new_path()
        mark(ctx, "friends", w / 2, h / 2, w * 0.8)
    elif "golden star on red" in remark:
        rounded(ctx, 0.8, 0.8, w - 1.6, h - 1.6, 4)
        fill_lit(ctx, RED)
        outline(ctx, 1)
        ctx.new_path()
        mark(ctx, "gold_star", w / 2, h / 2, w * 0.8)
    elif "crown" in remark:
        mark(ctx, "crown", w / 2, h / 2, h)
    elif "skull plate" in remark:
        slot(ctx, 0, 1, w, h - 2, darker(RED, 0.5), GOLD, 6, 1)
        mark(ctx, "skull", w / 2, h / 2, h * 0.8)
    elif re.search("number alone", remark):
        text(ctx, words, 0, 0, w, h, fill=(WHITE, PARCHMENT), font=DISPLAY)
    elif "small tag behind" in remark:
        color = quality(entry)
        rounded(ctx, 0.7, 0.7, w - 1.4, h - 1.4, 4)
        fill_lit(ctx, darker(color, 0.25))
        outline(ctx, 1, lighter(color, 0.4))
        ctx.new_path()
    elif re.search("round|dot|number badge|plate under", remark):
        dark = re.search("dark|level on", remark)
        rounded(ctx, 1, 1, w - 2, h - 2, h / 2)
        fill_lit(ctx, SLOT if dark else RED, 0.1 if dark else 0.4)
        rim(ctx, GOLD if dark else WHITE, 1)
        ctx.new_path()
        if words:
            text(ctx, words, w * 0.22, h * 0.22, w * 0.56, h * 0.56, fill=WHITE, edge=INK if dark else None, font=DISPLAY)
    elif "ribbon" in remark:
        polygon(ctx, (0, 0), (w, 0), (w - 8, h / 2), (w, h - 1), (0, h - 1))
        fill_lit(ctx, RED)
        outline(ctx)
        ctx.new_path()
    elif words in ("Lv.", "Winner"):
        text(ctx, words, 0, 0, w, h, font=DISPLAY, **look(remark))
    else:
        color = named(remark, named(remark, RED) if "mark at" not in remark else GREEN)
        tag(ctx, w, h, {GOLD: rgb("d98a1c"), YELLOW: rgb("dba317")}.get(color, color))
        text(ctx, words, 3, 1, w - 4 - h * 0.3, h - 2, fill=(WHITE, CREAM))
