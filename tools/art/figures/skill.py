"""Skills, each with a picture that follows from its number, and the signets of guilds."""
import random

from icon import square
from palette import *
from things import thing

POWERS = (("sword", RED), ("swords", ORANGE), ("flame", RED), ("bolt", BLUE), ("soul", PURPLE), ("heart", GREEN),
          ("shield", BLUE), ("winged_heart", GOLD),
          ("arrow_head", GREEN), ("bow", TEAL), ("staff", PURPLE), ("fist", ORANGE), ("eye", BLUE), ("boot", GREEN),
          ("skull", STONE), ("tear", TEAL),
          ("hammer", BRONZE), ("chain", STEEL), ("book", PURPLE), ("winged_star", GOLD), ("drop", BLUE), ("white_flame", TEAL),
          ("horn", GREEN), ("potion", RED))
SIGNS = ("crown", "swords", "tower", "eye", "flame", "winged_star", "skull")


def signet(ctx, w, h, number):
    """A round guild signet: the first is a lion on red."""
    color = (RED, BLUE, GREEN, PURPLE, ORANGE, TEAL, STEEL)[number % 7]
    ellipse(ctx, w / 2, h / 2, w / 2 - 3)
    soft_shadow(ctx, 1, 1)
    ctx.set_source(glow_gradient(w / 2, h * 0.4, w * 0.6, lighter(color, 0.35), color, darker(color, 0.4)))
    ctx.fill_preserve()
    rim(ctx, GOLD, 3.6)
    ctx.new_path()
    ellipse(ctx, w / 2, h / 2, w / 2 - 8)
    outline(ctx, 1, GOLD_LIGHT, 0.7)
    ctx.new_path()
    if number == 0:
        thing(ctx, "lion", w / 2, h / 2, w * 0.62)
    else:
        thing(ctx, SIGNS[(number - 1) % len(SIGNS)], w / 2, h / 2, w * 0.54)


def paint(ctx, w, h, entry):
    number = int("".join(c for c in entry.name if c.isdigit()))
    if entry.name.endswith(".png"):
        return signet(ctx, w, h, (number - 500104) % 100)
    if number == 0:
        square(ctx, w, h, GREY)
        return text(ctx, "?", 10, 8, w - 20, h - 16, font=DISPLAY)
    draw = random.Random(number)
    sign, color = draw.choice(POWERS)
    square(ctx, w, h, darker(color, 0.25))
    for _ in range(5):
        star(ctx, draw.uniform(4, w - 4), draw.uniform(4, h - 4), draw.uniform(1.5, 4), 4, 0.25)
    paint_with(ctx, lighter(color, 0.7), 0.8)
    ctx.fill()
    ctx.set_source(glow_gradient(w / 2, h / 2, w * 0.5, (0, lighter(color, 0.6), 0.8), (1, color, 0)))
    ctx.rectangle(0, 0, w, h)
    ctx.fill()
    thing(ctx, sign, w / 2, h / 2, w * 0.74)
