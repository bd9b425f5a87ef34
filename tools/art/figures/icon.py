"""Signs on tabs, buttons and rows, before numbers and on maps."""
import re

import numpy

from button import body, knob
from palette import *
from plates import GROUND
from running import chick, cook
from things import MARKS, thing

# What a caption shows, where it is not the name of a thing itself: the things with their place and size.
SHOWS = {
    "linked cards": [("one_card", -0.14, -0.06, 0.72), ("one_card", 0.18, 0.04, 0.72), ("chain", 0.0, 0.26, 0.5)],
    "burning fruit": "burning_fruit", "two people": "friends", "two friends": "friends", "banner": "flag", "guild banner": "flag",
    "raised flag": "flag", "tankard": "mug", "vigour drop": "vigour", "calendar gift": "calendar",
    "gift chest": [("chest", 0, 0.1, 0.9), ("gift", 0.0, -0.24, 0.44)], "quest scroll": "scroll", "task scroll": "scroll",
    "ruined gate": "ruined_gate",
    "winged boot": "boot", "arrow head": "arrow_head", "two swords": "swords", "crossed swords": "swords",
    "magic staff": "staff", "spell book": "book",
    "skill book": "book", "leather shield": ("shield", LEATHER), "round shield": ("shield", BRONZE, "round"),
    "tower shield": ("shield", STEEL, "tower"),
    "back arrow": "back_arrow", "card breaking": "card_breaking", "hero cards": "cards",
    "hero star": [("helmet", 0, 0.08, 0.84), ("gold_star", 0.26, -0.24, 0.44)],
    "horned skull": "horned_skull", "hero card": "one_card", "heap of coins": "heap", "sack": "bag", "chain links": "chain",
    "broken chain": "broken_chain", "winged star": "winged_star",
    "hammer, shield": [("cracked_shield", 0.08, 0.08, 0.84), ("hammer", -0.14, -0.02, 0.9)],
    "card pieces": [("card_piece", -0.12, -0.08, 0.84), ("card_piece", 0.24, 0.2, 0.5)], "card piece": "card_piece",
    "burning piece": "burning_piece",
    "altar flame": "altar_flame", "sword, anvil": [("anvil", 0, 0.16, 0.84), ("sword", 0.1, -0.16, 0.7)], "ore, gem": "ore",
    "hammer, sword": [("sword", 0.08, 0.06, 0.9), ("hammer", -0.14, -0.04, 0.86), ("up", 0.34, -0.26, 0.36)],
    "red star": ("gold_star", RED), "gold star": "gold_star", "large gold star": "gold_star",
    "empty star": ("gold_star", rgb("4a4450")),
    "activity star": "gold_star", "wishing star": "winged_star", "forward arrow": "arrow", "three helmets": "helmets",
    "open door": "door",
    "winged heart": "winged_heart", "purple soul flame": "purple_soul", "blue soul flame": "soul", "swap": "refresh",
    "gem, dice": "dice",
    "broken sword": "broken_sword", "white flame": "white_flame", "star ingot": "star_ingot", "coin bottle": "bottle",
    "no entry": "no_entry",
    "knight helmet": "helmet", "guild medal": ("medal", TEAL), "honour medal": "medal", "open eye": "eye", "mail": "letter",
    "house": "home",
    "coin bag": [("bag", 0, 0, 0.94), ("coin", 0, 0.12, 0.36)], "gear wheel": "gear", "two shields": "shields",
    "reward chest": "chest", "gift box": "gift",
    "hand, heart": "hand_heart", "question mark": "question", "hooded trader": "trader", "blue tear": ("drop", rgb("6cc8ff")),
    "stone disc": "stone_disc",
    "small potion": [("potion", 0, 0.06, 0.8)], "potion, sword": [("potion", -0.06, 0.04, 0.9),
                                                                  ("sword", 0.2, -0.1, 0.7, rgb("7fc4ff"))],
    "potion, star": [("sword", 0.2, -0.14, 0.7, rgb("7fc4ff")), ("potion", -0.04, 0, 1.0), ("gold_star", 0.2, 0.26, 0.44)],
    "energy bolt": "bolt", "$": "dollar",
    "few coins": "coins", "coin chest": "chest", "chain, spark": ("chain", GOLD, True),
    "book, up arrow": [("book", -0.04, 0.06, 0.94), ("up", 0.3, -0.2, 0.46)],
    "branching tree": "tree", "magic drop": "drop", "horned gate": ("gate", rgb("7a4a5a"), rgb("4a2030"), True),
    "iron gate": ("gate", STEEL, rgb("5a6474")),
    "wooden gate": ("gate", STONE, OAK), "film camera": "camera", "prize wheel": "wheel", "open letter": "open_letter",
    "trophy chest": "trophy_chest",
}


def draw(ctx, caption, remark, x, y, size):
    shown = SHOWS.get(caption, caption)
    if caption == "diamonds":
        shown = next((what for words, what in (("three", "diamonds"), ("pile", ("heap", MARKS["diamond"])),
                                               ("bag", [("bag", 0, 0, 0.94), ("diamond", 0, 0.12, 0.4)]),
                                               ("chest", ("chest", "diamond"))) if words in remark), "diamond")
    if caption == "coins" and "large pile" in remark:
        shown = "heap"
    if caption == "coins" and size < 26:
        shown = "coin"
    if caption == "coin bottle":
        shown = ("bottle", "empty" if "empty" in remark else "some" if "some" in remark else "full")
    if caption == "phone":
        shown = ("phone", ORANGE if "orange" in remark else WHITE)
    if isinstance(shown, str):
        shown = (shown,)
    if isinstance(shown, tuple):
        shown = [(shown[0], 0, 0, 1.0, *shown[1:])]
    for name, dx, dy, part, *how in shown:
        thing(ctx, name, x + dx * size, y + dy * size, size * part, *how)


def without_colour(ctx, paint_it):
    """Draws in greys."""
    ctx.push_group()
    paint_it()
    group = ctx.pop_group()
    surface = group.get_surface()
    surface.flush()
    pixels = numpy.ndarray((surface.get_height(), surface.get_stride() // 4, 4), "uint8", surface.get_data())
    grey = (pixels[..., :3] @ numpy.array([0.11, 0.59, 0.3]) * 0.82)[..., None]
    pixels[..., :3] = grey.astype("uint8")
    surface.mark_dirty()
    ctx.set_source(group)
    ctx.paint()


def medallion(ctx, w, h, color=GROUND):
    ellipse(ctx, w / 2, h / 2, w / 2 - 2.5)
    soft_shadow(ctx, 1, 1)
    ctx.set_source(glow_gradient(w / 2, h * 0.4, w * 0.55, lighter(color, 0.35), color, darker(color, 0.35)))
    ctx.fill_preserve()
    rim(ctx, GOLD, w * 0.05)
    ctx.new_path()


def square(ctx, w, h, color):
    """An opaque ground."""
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(glow_gradient(w / 2, h / 2, w * 0.75, lighter(color, 0.35), color, darker(color, 0.45)))
    ctx.fill()


def app_icon(ctx, w, h):
    rounded(ctx, 0, 0, w, h, w * 0.2)
    ctx.clip()
    square(ctx, w, h, BLUE)
    thing(ctx, "helmet", w / 2, h * 0.53, w * 0.8)
    ctx.reset_clip()
    rounded(ctx, 1.5, 1.5, w - 3, h - 3, w * 0.18)
    rim(ctx, GOLD, 2)
    ctx.new_path()


def tab(ctx, w, h, entry):
    """A tab's picture; a lit one stands in a glow."""
    lit = "selected: lit" in entry.remark
    middle = (h - 14) / 2
    if lit:
        ctx.set_source(glow_gradient(w / 2, middle, w / 2, (0, GOLD_LIGHT, 0.95), (0.5, GOLD, 0.5), (1, GOLD, 0)))
        ctx.rectangle(0, 0, w, h)
        ctx.fill()
    draw(ctx, entry.caption, entry.remark, w / 2, middle, min(w, h - 16) * (0.96 if lit else 0.88))


def at_gate(ctx, w, h, entry):
    """A gate on the map: open, the current one in a glow, or locked."""
    if "glowing" in entry.remark:
        ctx.set_source(glow_gradient(w / 2, h / 2, w / 2, (0, WHITE, 1), (0.6, GOLD, 0.8), (1, GOLD, 0)))
        ctx.rectangle(0, 0, w, h)
        ctx.fill()
    draw(ctx, entry.caption, entry.remark, w / 2, h / 2, w * 0.8)


def paint(ctx, w, h, entry):
    if re.search(r"(^|[,:;] )(dull )?grey(ed)?\b", entry.remark) and "half" not in entry.remark:
        return without_colour(ctx, lambda: picture(ctx, w, h, entry))
    picture(ctx, w, h, entry)


def picture(ctx, w, h, entry):
    caption, remark, size = entry.caption, entry.remark, min(w, h)
    middle = w / 2, h / 2
    if caption == "running cook":
        cook(ctx, w, h, entry.place / entry.series)
    elif caption == "running chick":
        chick(ctx, w, h, entry.place / entry.series)
    elif caption == "hero head":
        app_icon(ctx, w, h)
    elif "finger tip exactly" in remark:
        thing(ctx, "hand", w * 0.5, h * 0.48, w * 0.98)
    elif remark.startswith("tab"):
        tab(ctx, w, h, entry)
    elif "fairyland map" in remark or "current gate" in remark or "still locked" in remark:
        at_gate(ctx, w, h, entry)
    elif "a caption lies 14" in remark:
        body(ctx, 0, 0, w, h, darker(OAK, 0.1), r=9, pressed="pressed" in remark)
        draw(ctx, caption, remark, w / 2, h * 0.4, h * 0.62)
    elif "face of a round button" in remark:
        knob(ctx, w / 2, h / 2, w / 2, BLUE)
        draw(ctx, caption, remark, w / 2, h * 0.44, w * 0.56)
    elif "left edge of its row" in remark or "menu picture" in remark or "round emblem" in remark:
        medallion(ctx, w, h)
        draw(ctx, caption, remark, *middle, w * 0.68)
    elif re.search("square|opaque|quality rim", remark) and "rounded" not in remark:
        square(ctx, w, h, named(remark, GROUND) if caption in ("vigour drop",
                                                               "energy bolt") else rgb("4a3f78") if "soul" in caption else GROUND)
        draw(ctx, caption, remark, *middle, w * 0.8)
    elif caption == "cross":
        knob(ctx, w / 2, h / 2, size / 2)
        thing(ctx, "cross", w / 2, h / 2 - 0.5, size * 0.5, WHITE)
    elif caption in ("plus", "minus", "magnifier", "question mark") or "round floor marker" in remark or caption == "refresh":
        knob(ctx, w / 2, h / 2, size / 2, darker(RED, 0.1) if "red" in remark else BLUE if w < 40 else TEAL)
        draw(ctx, caption, remark, w / 2, h / 2 - 0.5, size * 0.62)
    elif w == h == 50 and re.search("armour|blue|red|violet", remark) and entry.name.startswith("atk_detail"):
        chosen = "bright rim" in remark
        color = named(remark.replace("selected: bright rim; ", ""), BLUE)
        rounded(ctx, 2, 2, w - 4, h - 4, 7)
        fill_lit(ctx, darker(color, 0.35))
        rim(ctx, GOLD_LIGHT if chosen else GOLD_DARK, 3 if chosen else 1.6)
        ctx.new_path()
        draw(ctx, caption, remark, *middle, w * 0.72)
    elif "row button" in remark:
        draw(ctx, caption, remark, w / 2, h * 0.42, w * 0.82)
    elif "half green" in remark:
        for x, paint_it in ((0, lambda: draw(ctx, caption, remark, *middle, size)),
                            (w / 2, lambda: without_colour(ctx, lambda: draw(ctx, caption, remark, *middle, size)))):
            ctx.save()
            ctx.rectangle(x, 0, w / 2, h)
            ctx.clip()
            paint_it()
            ctx.restore()
    elif "stands on its lower edge" in remark:
        ellipse(ctx, w / 2, h - 4, w * 0.42, 3.4)
        paint_with(ctx, INK, 0.35)
        ctx.fill()
        draw(ctx, caption, remark, w / 2, h / 2 - 1, size)
    elif "top bar" in remark:
        draw(ctx, caption, remark, *middle, size * 0.94)
        if "snow" in remark:
            for x, y, r in ((0.24, 0.2, 7), (0.4, 0.13, 8), (0.58, 0.13, 8), (0.76, 0.2, 7)):
                ellipse(ctx, w * x, h * y, r, r * 0.6)
            fill_lit(ctx, rgb("f2f8ff"), 0.1)
            ctx.new_path()
        elif "lanterns" in remark:
            for x in (0.14, 0.86):
                thing(ctx, "lantern", w * x, h * 0.3, 24)
    else:
        draw(ctx, caption, remark, *middle, size * (0.88 if w >= 50 else 0.97))
