"""Land seen from above: battlefields and the maps that places lie on."""
import math
import random

from palette import *
from scenery import *

# Kinds of land: ground from dark to light, way through its middle, what stands at the sides, and small things on the ground.
MEADOW = ("4c7a35 5e9440 74a94b", "c9a871", ((leafy, 62, GREEN), (bush, 24, GREEN), (rock, 22, STONE)),
          ((tuft, 8, "3f6e2c"), (flower, 6, "ffffff"), (flower, 6, "ffd83d")))
WOOD = ("2f5a38 3d7044 4e8550", "8d7a52", ((pine, 78, rgb("2f7a4a")), (pine, 62, rgb("3a8a50")), (mushroom, 22, RED)),
        ((tuft, 9, "245030"), (pebble, 6, "8a8378")))
AUTUMN = ("8a6a30 a5803a bf9a4c", "d9bd84", ((leafy, 64, ORANGE), (leafy, 56, RED), (bush, 22, GOLD_DARK)),
          ((tuft, 8, "7a5a22"), (flower, 6, "e0632a")))
DESERT = ("c99a58 d9ae6a e6c285", "f0d7a4", ((cactus, 48, rgb("5c9a4a")), (rock, 34, rgb("b98556")), (bones, 22, BONE)),
          ((pebble, 6, "b08a58"), (tuft, 7, "a98a4a")))
SNOW = ("a9c3d8 c6dbe9 e6f1f7", "f4f9fc", ((pine, 74, rgb("4f8f8a")), (crystal, 34, ICE), (rock, 28, rgb("8fa3b5"))),
        ((pebble, 6, "9db4c6"), (flower, 5, "ffffff")))
SWAMP = ("3a4a34 4a5e3c 5d7048", "7a7a4c", ((bare, 70, rgb("4a4238")), (mushroom, 28, PURPLE), (bush, 22, rgb("5f7a3a"))),
         ((tuft, 10, "76904a"), (pebble, 6, "5a5a48")))
LAVA = ("3a2422 4e2e28 6a3a2c", "7d5142", ((rock, 40, rgb("5a4440")), (crystal, 36, rgb("ff7a2e")), (bare, 56, rgb("2e2220"))),
        ((pebble, 7, "2c1c1a"), (flower, 5, "ff8a2e")))
CAVE = ("34344a 44445c 56566e", "74748a", ((crystal, 44, rgb("9a7af0")), (rock, 38, rgb("6a6a80")), (mushroom, 26, TEAL)),
        ((pebble, 7, "2c2c40"), (flower, 5, "7ae0ff")))
RUINS = ("6f7a52 86905e 9ea570", "c4b894", ((column, 62, rgb("b8ad9a")), (rock, 26, rgb("a89e8c")), (bush, 22, GREEN)),
         ((tuft, 8, "566a3a"), (pebble, 7, "b8ad9a")))
GRAVES = ("3c4450 4c5664 5e6878", "77808c", ((grave, 34, STONE), (bare, 66, rgb("39343c")), (torch, 30, rgb("6ae0a0"))),
          ((tuft, 8, "2e3840"), (bones, 10, "efe6d0")))
CAMP = ("7f7440 988a4e b0a262", "cdb98a", ((tent, 46, RED), (torch, 32, ORANGE), (leafy, 58, GREEN)),
        ((tuft, 8, "6a6232"), (pebble, 6, "8a8378")))
HALL = ("5a4a5c 6a586c 7c6a7e", "94606a", ((column, 70, rgb("a898b0")), (torch, 36, ORANGE)), ((pebble, 5, "4a3a4c"),))
LANDS = (MEADOW, WOOD, AUTUMN, DESERT, SNOW, SWAMP, LAVA, CAVE, RUINS, GRAVES, CAMP, HALL)

# What stands where the game lets fires burn, water fall and steam rise (glows() of battle/field/ambience.cpp): by map,
# in units from the lower left corner.
SPRING, FIRE, HOLE = "spring", "fire", "hole"
SPOTS = {
    4: ((FIRE, 40, 25), (FIRE, 273, 25)),
    6: ((HOLE, 28, 264), (HOLE, 295, 264), (FIRE, 15, 828), (FIRE, 42, 828), (FIRE, 283, 828), (FIRE, 309, 828)),
    8: ((SPRING, 95, 835), (SPRING, 225, 835)),
    11: ((HOLE, 35, 510),),
    12: ((FIRE, 100, 75), (FIRE, 265, 75), (FIRE, 78, 835), (FIRE, 304, 835)), # those behind with two flames each
    13: ((FIRE, 73, 840), (FIRE, 308, 840)),
    14: ((FIRE, 93, 85), (FIRE, 275, 85)),
    15: ((FIRE, 90, 835), (FIRE, 300, 835)),
    16: ((HOLE, 60, 300), (HOLE, 290, 225), (HOLE, 290, 350), (HOLE, 272, 580), (HOLE, 50, 713)),
    17: ((FIRE, 75, 740), (FIRE, 305, 740), (FIRE, 110, 95), (FIRE, 280, 95)),
    19: ((HOLE, 17, 384),),
    20: ((FIRE, 61, 760), (FIRE, 262, 760)),
    21: ((HOLE, 318, 307), (HOLE, 318, 555), (FIRE, 55, 666), (FIRE, 261, 666)),
    22: ((HOLE, 312, 193), (HOLE, 132, 590), (HOLE, 310, 845)),
    23: ((HOLE, 20, 567), (HOLE, 282, 247)),
    24: ((FIRE, 23, 765), (FIRE, 300, 765), (HOLE, 278, 513), (HOLE, 86, 198), (HOLE, 159, 108), (HOLE, 36, 153),
         (HOLE, 305, 251)),
    101: ((FIRE, 70, 790),),
}


def spring(ctx, x, y, size, color=STONE, seed=0):
    """Rocks with a spout at the point, and the pool that the water falls into."""
    pool = y + size * 1.75
    ellipse(ctx, x, pool, size * 0.8, size * 0.3)
    ctx.set_source(glow_gradient(x, pool, size * 0.8, WHITE, rgb("9fdcf2"), rgb("4a9cc4")))
    ctx.fill_preserve()
    outline(ctx, 2.5, darker(color, 0.4))
    ctx.new_path()
    for dx, dy, part in ((-0.55, 0.62, 0.95), (0.55, 0.62, 0.95), (0, 0.35, 1.2)):
        rock(ctx, x + dx * size, y + dy * size, size * part, color, int(x + dx * 9))
    ellipse(ctx, x, y + size * 0.04, size * 0.3, size * 0.12)
    solid(ctx, rgb("cdeefa"), 1.2)


def hole(ctx, x, y, size, color=STONE, seed=0):
    """A ring of stones round a dark pit."""
    shade(ctx, x, y, size * 0.75, 0.5)
    ellipse(ctx, x, y, size * 0.52, size * 0.24)
    ctx.set_source(glow_gradient(x, y, size * 0.55, rgb("1c141c"), rgb("2a1e26"), rgb("4a3a3c")))
    ctx.fill()
    for i in range(11):
        angle = i * math.tau / 11 - 1.4
        rock(ctx, x + math.cos(angle) * size * 0.58, y + math.sin(angle) * size * 0.27 + size * 0.08, size * 0.26, color, seed + i)


def fittings(ctx, h, number, stone):
    things = {SPRING: (spring, 34, -4), FIRE: (brazier, 30, 4), HOLE: (hole, 40, 4)}
    for kind, x, y in sorted(SPOTS.get(number, ()), key=lambda spot: -spot[2]):
        thing, size, lower = things[kind]
        thing(ctx, x, h - y + lower, size, stone, seed=x)


def way(ctx, w, h, color, seed):
    """A winding track, soft at its edges."""
    draw = random.Random(seed)
    turn = draw.uniform(0, 6)
    ctx.move_to(w / 2 + math.sin(turn) * w * 0.08, -90)
    for i in range(1, 25):
        y = -90 + (h + 180) * i / 24
        bend = math.sin(i / 24 * math.tau * 2.2 + turn) * w * 0.08
        ctx.line_to(w / 2 + bend, y)
    ctx.set_line_join(1)
    for i in range(12):
        ctx.set_line_width(w * (0.64 - i * 0.024))
        paint_with(ctx, color, 0.075)
        ctx.stroke_preserve()
    ctx.new_path()


def battlefield(ctx, w, h, land, seed):
    colors, track, sides, smalls = land
    draw = random.Random(seed)
    ground(ctx, 0, 0, w, h, [rgb(c) for c in colors.split()], seed, 70)
    way(ctx, w, h, rgb(track), seed)
    for _ in range(int(h / 4)):
        thing, size, color = draw.choice(smalls)
        thing(ctx, draw.uniform(4, w - 4), draw.uniform(14, h - 6), size * draw.uniform(0.7, 1.2), rgb(color), draw.random())
    standing = []
    for step in range(int(h / 34)):
        for side in (0, 1):
            thing, size, color = draw.choice(sides)
            x = draw.uniform(-4, w * 0.13)
            standing.append((30 + step * 34 + draw.uniform(-10, 10), w - x if side else x, thing,
                             size * draw.uniform(0.8, 1.15), color))
    for y, x, thing, size, color in sorted(standing, key=lambda s: s[0]):
        if all(abs(x - at) > 26 or not -20 < y - (h - up) < size + 12 for _, at, up in SPOTS.get(seed, ())):
            thing(ctx, x, y, size, color, seed=int(y))
    fittings(ctx, h, seed, mix(STONE, rgb(track), 0.35))


def gate(ctx, w, y, size, color, fire=ORANGE):
    """A boss's gate across the way."""
    for side in (-1, 1):
        column(ctx, w / 2 + side * size * 0.62, y, size * 1.05, color, 1)
        torch(ctx, w / 2 + side * size * 0.98, y, size * 0.5, fire)
    ctx.save()
    ctx.rectangle(0, y - size * 2, w, size * 2)
    ctx.clip()
    rounded(ctx, w / 2 - size * 0.5, y - size * 0.95, size, size * 1.5, size * 0.5)
    ctx.set_source(glow_gradient(w / 2, y - size * 0.3, size * 0.7, lighter(fire, 0.4), darker(fire, 0.4), INK))
    ctx.fill_preserve()
    rim(ctx, color, 5)
    ctx.restore()
    ctx.new_path()


def tower_floor(ctx, w, h, entry):
    """Flagstones between two walls, boss floors with a gate."""
    base = rgb("6c6478") if entry.value == "1" else rgb("7a6250")
    ground(ctx, 0, 0, w, h, [darker(base, 0.25), base, lighter(base, 0.12)], int(entry.value), 50, True)
    for row in range(12):
        for column_ in range(-1, 8):
            rounded(ctx, column_ * 46 + (row % 2) * 23, row * 40, 45, 39, 3)
            outline(ctx, 1.2, darker(base, 0.5), 0.55)
            ctx.new_path()
    for side in (0, w - 26):
        ctx.rectangle(side, 0, 26, h)
        ctx.set_source(line_gradient(side, 0, side + 26, 0, darker(base, 0.6), darker(base, 0.35), darker(base, 0.6)))
        ctx.fill()
    for y in (120, 280, 440):
        for side in (13, w - 13):
            torch(ctx, side, y, 34)
    ctx.rectangle(w / 2 - 60, 0, 120, h)
    ctx.set_source(line_gradient(w / 2 - 60, 0, w / 2 + 60, 0, (0, RED, 0.5), (0.5, lighter(RED, 0.1), 0.6), (1, RED, 0.5)))
    ctx.fill()
    for x in (w / 2 - 56, w / 2 + 54):
        ctx.rectangle(x, 0, 2, h)
    paint_with(ctx, GOLD, 0.8)
    ctx.fill()
    if entry.name.endswith("_2.jpg"):
        gate(ctx, w, 150, 96, lighter(base, 0.1))


def guild_land(ctx, w, h, entry):
    rounded(ctx, 0, 0, w, h, 6)
    ctx.clip()
    ground(ctx, 0, 0, w, h, [rgb("6f9a5a"), rgb("86ad68"), rgb("9dbf7c")], 4, 80)
    ctx.move_to(-10, h * 0.2)
    ctx.curve_to(w * 0.3, h * 0.1, w * 0.4, h * 0.9, w + 10, h * 0.72)
    outline(ctx, 22, rgb("5c8f9e"), 0.7)
    outline(ctx, 15, rgb("86c4d6"), 0.9)
    ctx.new_path()
    draw = random.Random(5)
    for x, y in sorted(((draw.uniform(6, w - 6), draw.uniform(26, h)) for _ in range(46)), key=lambda p: p[1]):
        if abs(x - w / 2) > w * 0.36 or y < 40 or y > h - 14:
            draw.choice((leafy, pine, bush))(ctx, x, y, draw.uniform(14, 28), seed=int(x))
    vignette(ctx, w, h, 0.3)


def fairyland(ctx, w, h, entry):
    rounded(ctx, 0, 0, w, h, 6)
    ctx.clip()
    ground(ctx, 0, 0, w, h, [rgb("3f7f6c"), rgb("58a07c"), rgb("7cc08c")], 9, 70)
    ellipse(ctx, w * 0.5, h * 0.1, 32, 13)
    fill_lit(ctx, rgb("58b9d9"))
    outline(ctx, 3, rgb("cdeedd"), 0.8)
    ctx.new_path()
    # Where the table of the game's settings puts the gates, then the adventures.
    gates = [(30, 80), (78, 70), (126, 70), (176, 74), (236, 124), (184, 128), (136, 122), (88, 128), (38, 140), (100, 196)]
    adventures = [(238, 60), (162, 198), (228, 200)]
    points = [(x / 280, 1 - y / 274) for x, y in gates]
    for width, color in ((17, rgb("2f5f50")), (13, rgb("d8c08a")), (8, rgb("ecd9a8"))):
        ctx.move_to(points[0][0] * w, points[0][1] * h)
        for (ax, ay), (bx, by) in zip(points[1:], points[2:] + points[-1:]):
            ctx.curve_to(ax * w, ay * h, ax * w, ay * h, (ax + bx) / 2 * w, (ay + by) / 2 * h)
        ctx.line_to(points[-1][0] * w, points[-1][1] * h)
        outline(ctx, width, color)
        ctx.new_path()
    halfway = [((ax + bx) / 2, (ay + by) / 2) for (ax, ay), (bx, by) in zip(points, points[1:])]
    places = points + halfway + [(x / 280, 1 - y / 274) for x, y in adventures]
    draw = random.Random(3)
    for x, y in sorted(((draw.uniform(4, w - 4), draw.uniform(24, h * 0.97)) for _ in range(170)), key=lambda p: p[1]):
        to_way = min(math.hypot(x - px * w, y - py * h - 8) for px, py in places)
        if to_way > 25 and (y < h * 0.84 or x < w * 0.45) and math.hypot((x - w * 0.5) / 2, y - h * 0.1 - 6) > 22:
            thing, size = draw.choice(((leafy, 26), (mushroom, 14), (pine, 28), (crystal, 16), (column, 20)))
            thing(ctx, x, y, size, seed=int(x))
    for _ in range(30):
        glow(ctx, draw.uniform(0, w), draw.uniform(0, h), 5, YELLOW, 0.8)


def paint(ctx, w, h, entry):
    if "battle_field_pt" in entry.name:
        tower_floor(ctx, w, h, entry)
    elif "battle_field" in entry.name:
        number = int(entry.value)
        land = LANDS[entry.place % len(LANDS)]
        battlefield(ctx, w, h, land, number)
        if number > 100:
            gate(ctx, w, 150, 90, rgb("8d8494"), PURPLE if number % 2 else ORANGE)
        vignette(ctx, w, h, 0.3)
    elif "guild" in entry.name:
        guild_land(ctx, w, h, entry)
    else:
        fairyland(ctx, w, h, entry)
