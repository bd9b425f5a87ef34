"""Stands in for kinds of figures that are not drawn yet: the mark that fits the description best."""
import re

from marks import MARKS, mark
from palette import *
from plates import GROUND

MEANS = {
    "people": "friends", "figures": "friends", "person": "friends", "banner": "flag", "tankard": "mug", "hero": "helmet",
    "knight": "helmet", "coins": "coin", "diamonds": "diamond", "gem": "diamond", "star": "gold_star", "hammer": "anvil",
    "furnace": "anvil", "scroll": "book", "skull": "skull", "boss": "skull", "trophy": "laurel", "medal": "laurel", "sack": "bag",
    "gate": "tower", "shield": "helmet", "armour": "helmet", "fist": "arm", "prize": "gift", "bolt": "vigour", "energy": "vigour",
    "fire": "heart", "flame": "heart", "ice": "tear", "axe": "sword", "blade": "sword", "spear": "sword", "arrow": "sword",
}


def paint(ctx, w, h, entry):
    words = re.findall("[a-z]+", f"{entry.caption} {entry.remark}".lower())
    name = next((MEANS.get(word, word) for word in words if MEANS.get(word, word) in MARKS), None)
    if entry.name.endswith(".jpg") or entry.kind in ("card", "map", "background"):
        ctx.rectangle(0, 0, w, h)
        fill_lit(ctx, darker(named(entry.remark, GROUND), 0.3))
        ctx.new_path()
    size = min(w, h) * (0.9 if name else 0.5)
    if name:
        mark(ctx, name, w / 2, h / 2, size)
    else:
        ellipse(ctx, w / 2, h / 2, size / 2)
        fill_round(ctx, named(entry.remark, STEEL))
        outline(ctx, 1.5)
        ctx.new_path()
