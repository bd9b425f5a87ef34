"""Scenes that fill a window or a wide row."""
import random

from marks import mark
from palette import *
from plates import SLOT, heading, slot, strip, window
from scenery import *

DAY = dict(sky=("3f8fd6", "8ccbf0", "fbe9c0"), far="8fb2cf", near="6f9a6a", floor="c9b48c", lit=False, veil=None)
DUSK = dict(sky=("2c2f66", "b3567a", "ffb46a"), far="7a5a8c", near="4c4a66", floor="8c6a6a", lit=False, veil=("3a2450", 0.25))
LIGHTS = DUSK | dict(lit=True)
NIGHT = dict(sky=("0c1334", "23356e", "51609a"), far="35427a", near="27386a", floor="5c5f8a", lit=True, veil=("101a48", 0.38))


def stars(ctx, w, h, count, seed=1):
    draw = random.Random(seed)
    for _ in range(count):
        x, y, r = draw.uniform(0, w), draw.uniform(0, h), draw.uniform(0.4, 1.2)
        star(ctx, x, y, r * 1.8, 4, 0.3)
    paint_with(ctx, WHITE, 0.85)
    ctx.fill()


def light(ctx, w, h, look, x, y):
    """Sun, or moon and stars."""
    if look is NIGHT:
        stars(ctx, w, h * 0.45, 60)
        glow(ctx, x, y, 90, ICE, 0.5)
        ellipse(ctx, x, y, 17)
        paint_with(ctx, rgb("eef4ff"))
    else:
        glow(ctx, x, y, 150, YELLOW if look is DAY else ORANGE, 0.7)
        ellipse(ctx, x, y, 16)
        paint_with(ctx, CREAM)
    ctx.fill()


def cobbles(ctx, w, top, h, color, seed=2):
    """Paving that gets smaller towards the back."""
    ground(ctx, 0, top, w, h - top, [darker(color, 0.2), color, lighter(color, 0.12)], seed, 40)
    y, size, row = top, 5.0, 0
    while y < h:
        wide = size * 2.4
        for i in range(-1, int(w / wide) + 2):
            ellipse(ctx, i * wide + (row % 2) * wide / 2, y + size / 2, wide * 0.48, size * 0.46)
        y, size, row = y + size, size * 1.07, row + 1
    outline(ctx, 0.9, darker(color, 0.45), 0.45)
    ctx.new_path()


def square(ctx, w, h, look):
    """The town square of the heroes."""
    horizon = h * 0.5
    sky(ctx, w, horizon, *map(rgb, look["sky"]))
    light(ctx, w, h, look, w * 0.78, h * 0.17)
    for i, (x, y, size) in enumerate(((0.2, 0.16, 90), (0.62, 0.1, 70), (0.9, 0.27, 80))):
        cloud(ctx, w * x, h * y, size, mix(WHITE, rgb(look["sky"][1]), 0.15), 0.8, i)
    ridge(ctx, w, h, h * 0.38, 60, rgb(look["far"]), 5, snow=True, foot=horizon)
    ridge(ctx, w, h, h * 0.44, 22, rgb(look["near"]), 8, foot=horizon + 4)
    castle(ctx, w * 0.5, h * 0.47, 170, lit=look["lit"])
    cobbles(ctx, w, horizon, h, rgb(look["floor"]))
    for x, y, size, roof in ((0.1, 0.53, 84, RED), (0.91, 0.53, 88, BLUE), (0.02, 0.62, 120, GREEN), (0.99, 0.63, 122, ORANGE)):
        house(ctx, w * x, h * y, size, roof=darker(roof, 0.1), lit=look["lit"])
    ellipse(ctx, w / 2, h * 0.63, 52, 16)  # the fountain
    solid(ctx, STONE, 1.6)
    ellipse(ctx, w / 2, h * 0.622, 43, 11)
    solid(ctx, rgb("5cb4e0"), 1.2)
    column(ctx, w / 2, h * 0.625, 42, seed=1)
    mark(ctx, "sword", w / 2, h * 0.535, 36)
    for x in (0.24, 0.76):
        lantern_post(ctx, w * x, h * 0.68, 72, look["lit"])
    for x, y, thing in ((0.08, 0.8, bush), (0.94, 0.82, bush), (0.05, 0.97, leafy), (0.97, 0.99, leafy)):
        thing(ctx, w * x, h * y, 60 if thing is bush else 130, seed=int(x * 10))
    if look["veil"]:
        veil(ctx, w, h, look)
    if look["lit"]:
        for x, y, r in ((0.24, 0.59, 60), (0.76, 0.59, 60), (0.5, 0.42, 80)):
            glow(ctx, w * x, h * y, r, GOLD, 0.45)


def veil(ctx, w, h, look):
    color, alpha = look["veil"]
    ctx.set_operator(14)  # multiply: the light of the hour lies over everything
    paint_with(ctx, mix(WHITE, lighter(rgb(color), 0.3), alpha * 1.6))
    ctx.rectangle(0, 0, w, h)
    ctx.fill()
    ctx.set_operator(2)


def valley(ctx, w, h, look):
    """The way to the castle: where the game begins."""
    sky(ctx, w, h * 0.62, *map(rgb, look["sky"]))
    light(ctx, w, h, look, w * 0.5, h * 0.3)
    for i in range(14):
        angle = math.pi + i * math.pi / 13
        polygon(ctx, (w / 2, h * 0.3), (w / 2 + 500 * math.cos(angle), h * 0.3 + 500 * math.sin(angle)),
                (w / 2 + 500 * math.cos(angle + 0.1), h * 0.3 + 500 * math.sin(angle + 0.1)))
    paint_with(ctx, CREAM, 0.1)
    ctx.fill()
    for i, (x, y, size) in enumerate(((0.16, 0.2, 120), (0.86, 0.15, 100), (0.1, 0.4, 90), (0.92, 0.37, 110))):
        cloud(ctx, w * x, h * y, size, mix(WHITE, rgb(look["sky"][2]), 0.2), 0.85, i + 3)
    ridge(ctx, w, h, h * 0.5, 80, rgb(look["far"]), 11, snow=True)
    ridge(ctx, w, h, h * 0.56, 34, mix(rgb(look["far"]), rgb(look["near"]), 0.6), 17)
    castle(ctx, w * 0.5, h * 0.55, w * 0.62, lit=look["lit"])
    ridge(ctx, w, h, h * 0.58, 16, rgb(look["near"]), 23)
    ctx.move_to(w * 0.49, h * 0.57)
    ctx.curve_to(w * 0.62, h * 0.66, w * 0.3, h * 0.72, w * 0.3, h + 10)
    ctx.line_to(w * 0.78, h + 10)
    ctx.curve_to(w * 0.64, h * 0.74, w * 0.66, h * 0.64, w * 0.52, h * 0.57)
    ctx.close_path()
    ctx.set_source(line_gradient(0, h * 0.57, 0, h, rgb(look["floor"]), darker(rgb(look["floor"]), 0.25)))
    ctx.fill()
    draw = random.Random(7)
    places = sorted((draw.uniform(0.6, 1.02), draw.uniform(-0.02, 0.24) if i % 2 else draw.uniform(0.78, 1.02))
                    for i in range(26))
    for y, x in places:
        draw.choice((pine, pine, leafy, bush))(ctx, w * x, h * y, w * (0.09 + (y - 0.58) * 0.55), darker(rgb("4f9a52"), 0.1),
                                               seed=int(x * 99))
    if look["veil"]:
        veil(ctx, w, h, look)
    ctx.rectangle(0, h * 0.7, w, h * 0.3)
    ctx.set_source(line_gradient(0, h * 0.7, 0, h, (0, INK, 0), (1, INK, 0.45)))
    ctx.fill()


def hall(ctx, w, h, entry):
    """A dark temple with a glowing floor."""
    base = rgb("3a3260")
    sky(ctx, w, h, darker(base, 0.6), base, darker(base, 0.35))
    for size in (0.36, 0.52, 0.72, 0.98):
        for side in (-1, 1):
            x, foot = w / 2 + side * w * size * 0.52, h * (0.52 + size * 0.3)
            column(ctx, x, foot, h * size * 0.72, mix(rgb("6d63a0"), base, 0.7 - size * 0.7), 1)
            torch(ctx, x - side * w * size * 0.1, foot - h * size * 0.18, 18 + 36 * size, rgb("7fc8ff"))
    ctx.save()
    ctx.translate(w / 2, h * 0.8)
    ctx.scale(1, 0.32)
    glow(ctx, 0, 0, w * 0.7, rgb("7f9cff"), 0.8)
    for r in (0.46, 0.38, 0.2):
        ellipse(ctx, 0, 0, w * r)
        outline(ctx, 4, rgb("bcd4ff"), 0.85)
        ctx.new_path()
    for i in range(12):
        ctx.move_to(w * 0.2 * math.cos(i * math.tau / 12), w * 0.2 * math.sin(i * math.tau / 12))
        ctx.line_to(w * 0.38 * math.cos((i + 1) * math.tau / 12), w * 0.38 * math.sin((i + 1) * math.tau / 12))
    outline(ctx, 3, rgb("bcd4ff"), 0.6)
    ctx.new_path()
    ctx.restore()
    glow(ctx, w / 2, h * 0.45, w * 0.55, rgb("5a66c8"), 0.5)
    vignette(ctx, w, h, 0.7)


def figure(ctx, x, y, size, arm):
    """A hero from behind, dark against the light."""
    tone = rgb("150f24")
    ctx.move_to(x - size * 0.2, y)
    ctx.curve_to(x - size * 0.26, y - size * 0.4, x - size * 0.2, y - size * 0.66, x, y - size * 0.7)
    ctx.curve_to(x + size * 0.2, y - size * 0.66, x + size * 0.26, y - size * 0.4, x + size * 0.2, y)
    ctx.close_path()
    ellipse(ctx, x, y - size * 0.8, size * 0.12, size * 0.14)
    paint_with(ctx, tone)
    ctx.fill()
    if arm == "staff":
        ctx.move_to(x + size * 0.3, y)
        ctx.line_to(x + size * 0.3, y - size * 1.1)
        outline(ctx, size * 0.04, tone)
        ctx.new_path()
        glow(ctx, x + size * 0.3, y - size * 1.12, size * 0.25, PURPLE, 1)
    elif arm == "bow":
        ctx.arc(x - size * 0.14, y - size * 0.45, size * 0.38, 1.9, 4.4)
        outline(ctx, size * 0.04, tone)
        ctx.new_path()
    else:
        polygon(ctx, (x + size * 0.24, y - size * 0.4), (x + size * 0.32, y - size * 0.42), (x + size * 0.42, y - size * 1.2),
                (x + size * 0.34, y - size * 1.2))
        paint_with(ctx, tone)
        ctx.fill()


def dark_gate(ctx, w, h, entry):
    sky(ctx, w, h, rgb("120d22"), rgb("35204e"), rgb("1b1226"))
    ridge(ctx, w, h, h * 0.42, 70, rgb("2c1d44"), 4)
    for size, alpha in ((0.6, 0.5), (0.42, 0.7)):
        glow(ctx, w / 2, h * 0.5, w * size, rgb("b35cff"), alpha)
    rounded(ctx, w / 2 - 62, h * 0.36, 124, h * 0.34, 62)
    ctx.set_source(glow_gradient(w / 2, h * 0.53, 110, rgb("fbe6ff"), rgb("b05cf0"), rgb("47207a")))
    ctx.fill_preserve()
    outline(ctx, 16, rgb("221630"))
    outline(ctx, 10, rgb("4a3a5c"))
    ctx.new_path()
    ridge(ctx, w, h, h * 0.68, 6, rgb("1a1228"), 6)
    for x, size, arm in ((0.22, 84, "bow"), (0.4, 96, "sword"), (0.6, 92, "staff"), (0.79, 86, "sword")):
        figure(ctx, w * x, h * 0.74, size, arm)
    ctx.rectangle(0, h * 0.7, w, h * 0.3)
    ctx.set_source(line_gradient(0, h * 0.7, 0, h * 0.86, (0, rgb("0e0a18"), 0), (1, rgb("0e0a18"), 0.95)))
    ctx.fill()


def furnace(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, rgb("4a3a3c"), width=2, studs=False)
    draw = random.Random(4)
    for row in range(6):
        for i in range(-1, 9):
            rounded(ctx, 6 + i * 30 + row % 2 * 15, 5 + row * 14, 29, 13, 2)
            outline(ctx, 1, INK, 0.4)
            ctx.new_path()
    ellipse(ctx, w / 2, h * 0.42, 78, 27)
    solid(ctx, STONE, 2)
    ellipse(ctx, w / 2, h * 0.42, 66, 20)
    solid(ctx, rgb("201416"), 1.5)
    for x in (27, 180):
        slot(ctx, x - 14, h - 29, 66, 22, edge=GOLD_DARK)
    for x in (26, w - 26):
        torch(ctx, x, h * 0.6, 32, seed=int(draw.random() * 9))


def shrine(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, darker(PURPLE, 0.45))
    glow(ctx, w / 2, h - 147, 100, GOLD, 0.6)
    for x in (40, w - 40):
        column(ctx, x, h - 76, 150, rgb("c9bedb"), 1)
    rounded(ctx, w / 2 - 64, h - 222, 128, 150, 60)
    ctx.set_source(glow_gradient(w / 2, h - 147, 90, (0, rgb("6a4aa0"), 1), (1, rgb("1e1430"), 1)))
    ctx.fill_preserve()
    rim(ctx, GOLD, 3)
    ctx.new_path()
    heading(ctx, w / 2 - 62, h - 254, 124, 22)
    strip(ctx, w / 2 - 60, h - 71, 120, 18, SLOT, 0.8, GOLD)
    slot(ctx, w / 2 - 103, h - 40, 206, 18, edge=GOLD, r=9, alpha=1)


def row(ctx, w, h, color, things):
    """A wide row picture, calm at the left."""
    rounded(ctx, 1, 1, w - 2, h - 2, 7)
    path = ctx.copy_path()
    ctx.save()
    ctx.clip()
    sky(ctx, w, h, darker(color, 0.4), color, lighter(color, 0.3))
    glow(ctx, w * 0.76, h * 0.45, h, lighter(color, 0.6), 0.7)
    things()
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(line_gradient(0, 0, w * 0.6, 0, (0, darker(color, 0.55), 0.7), (1, color, 0)))
    ctx.fill()
    ctx.rectangle(0, h - 24, w, 24)
    ctx.set_source(line_gradient(0, h - 24, 0, h, (0, INK, 0), (1, INK, 0.55)))
    ctx.fill()
    ctx.restore()
    ctx.new_path()
    ctx.append_path(path)
    rim(ctx, GOLD, 2)
    ctx.new_path()


def sky_tower(ctx, w, h, entry):
    def things():
        for i, x in enumerate((0.6, 0.95)):
            cloud(ctx, w * x, h * 0.4, 60, seed=i)
        mark(ctx, "tower", w * 0.78, h * 0.46, h * 0.92)
        for i, x in enumerate((0.66, 0.8, 0.96)):
            cloud(ctx, w * x, h * 0.95, 80, seed=i + 4)
    row(ctx, w, h, rgb("4f86c6"), things)


def boss_row(ctx, w, h, entry):
    def things():
        for side in (-1, 1):
            ctx.move_to(w * 0.78 + side * 14, h * 0.3)
            ctx.curve_to(w * 0.78 + side * 30, h * 0.3, w * 0.78 + side * 44, h * 0.2, w * 0.78 + side * 40, 2)
            ctx.curve_to(w * 0.78 + side * 30, h * 0.12, w * 0.78 + side * 20, h * 0.1, w * 0.78 + side * 6, h * 0.16)
            solid(ctx, BONE, 1.6)
        mark(ctx, "skull", w * 0.78, h * 0.5, h * 0.78)
        for side in (-1, 1):
            glow(ctx, w * 0.78 + side * 10, h * 0.45, 12, RED, 1)
    row(ctx, w, h, rgb("8c2f3a"), things)


def treasure_row(ctx, w, h, entry):
    row(ctx, w, h, rgb("7a5aa8"), lambda: mark(ctx, "chest", w * 0.78, h * 0.5, h * 0.86))


LOTTERIES = (  # colour of each row, and what stands in the place of a hero
    (BLUE, None), (PURPLE, None), (rgb("8a5a34"), "anvil"), (GREEN, "gift"), (rgb("a07a2c"), "chest"), (rgb("3c6a86"), "lantern"),
    (rgb("b04a5a"), None), (rgb("4a62b8"), "diamond"),
)


def lottery_row(ctx, w, h, entry):
    color, thing = LOTTERIES[entry.place]
    row(ctx, w, h, darker(color, 0.15), lambda: None)
    if thing:
        glow(ctx, 30, h / 2, 34, CREAM, 0.6)
        mark(ctx, thing, 30, h / 2, 42)


def advert(ctx, w, h, entry):
    def things():
        if entry.name.endswith("_2.jpg"):
            mark(ctx, "chest", w * 0.7, h * 0.5, h * 0.92, "diamond")
        draw = random.Random(entry.name)
        for i in range(16):
            mark(ctx, ("diamond", "coin")[i % 2], w * draw.uniform(0.08, 0.95), h * draw.uniform(0.7, 0.95), draw.uniform(16, 30))
        for i in range(8):
            star(ctx, w * draw.random(), h * draw.uniform(0.1, 0.6), draw.uniform(3, 8), 4, 0.2)
        paint_with(ctx, WHITE, 0.9)
        ctx.fill()
    paint_with(ctx, SLOT)
    ctx.paint()
    row(ctx, w, h, GOLD_DARK if entry.name.endswith("_1.jpg") else BLUE, things)


def hills(ctx, w, h, entry):
    """Soft shapes that may be drawn four times larger."""
    sky(ctx, w, h * 0.7, rgb("2f3a78"), rgb("a8618c"), rgb("ffc07a"))
    glow(ctx, w / 2, h * 0.55, 50, CREAM, 0.8)
    for y, color, seed in ((0.62, "8a5f8c", 3), (0.7, "5f4a7a", 5), (0.82, "3c3560", 9)):
        ridge(ctx, w, h, h * y, 7, rgb(color), seed, 0.35)


def parchment(ctx, w, h, entry):
    ground(ctx, 0, 0, w, h, [rgb("e2c995"), rgb("efdcb0"), rgb("f6e8c6")], 2, 90)


def dark_band(ctx, w, h, entry):
    sky(ctx, w, h, rgb("1a2148"), rgb("2c2f62"), rgb("3a3468"))
    stars(ctx, w, h, 40)
    ctx.rectangle(0, h - 3, w, 3)
    ctx.set_source(line_gradient(0, h - 3, 0, h, GOLD_LIGHT, GOLD_DARK))
    ctx.fill()


def dark_blue(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(glow_gradient(w / 2, h / 2, h * 0.6, rgb("2a3a6c"), rgb("141d3c")))
    ctx.fill()


SCENES = {
    "HelloWorld.png": parchment, "create_nickname_ui/register_bg_b.jpg": hills,
    "create_nickname_ui/register_bg_mask.jpg": dark_band,
    "fusion_img.png": furnace, "logo_animation/logo_4.png": dark_blue,
    "logo_animation/logo_6.png": lambda ctx, w, h, entry: valley(ctx, w, h, DUSK),
    "logo_animation/logo_7.png": lambda ctx, w, h, entry: valley(ctx, w, h, LIGHTS),
    "register_bg_a.jpg": lambda ctx, w, h, entry: valley(ctx, w, h, DAY),
    "other/lottery_animation_background.jpg": hall, "other/prologue_bg.png": dark_gate,
    "other/main_interface_background_day.jpg": lambda ctx, w, h, entry: square(ctx, w, h, DAY),
    "other/main_interface_background_night.jpg": lambda ctx, w, h, entry: square(ctx, w, h, NIGHT),
    "praydesire_obj_selected_bg.png": shrine, "temple_base_9_grid_treasure.png": treasure_row,
    "world_push_tower_bg.png": sky_tower,
    "worldboss_lilian_item_bg.png": boss_row,
}


def paint(ctx, w, h, entry):
    if entry.name.startswith("shop_notice_advert"):
        advert(ctx, w, h, entry)
    elif entry.name.startswith("lottery_row_"):
        lottery_row(ctx, w, h, entry)
    else:
        SCENES.get(entry.name, dark_blue)(ctx, w, h, entry)
