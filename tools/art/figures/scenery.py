"""Land, sky and what stands in them, for maps and backgrounds.

Things are drawn on their foot: tree(ctx, x, y, size, ...) stands at (x, y) and is `size` high.
"""
import math
import random

import cairo
import numpy
from PIL import Image

from palette import *


def noise(width, height, cell, seed, wrap=False):
    """Soft clouds from 0 to 1; with `wrap` the upper and the lower edge fit together."""
    draw = numpy.random.default_rng(seed)
    total, weight, part = numpy.zeros((height, width)), 0, 1.0
    while cell >= 2 and part > 0.05:
        grid = draw.random((max(2, math.ceil(height / cell)), max(2, math.ceil(width / cell))))
        if wrap:
            grid = numpy.vstack((grid, grid, grid))
        layer = Image.fromarray(grid.astype("float32")).resize((width, height * (3 if wrap else 1)), Image.BICUBIC)
        layer = numpy.asarray(layer)
        total += part * (layer[height:2 * height] if wrap else layer)
        weight, part, cell = weight + part, part * 0.55, cell / 2
    total /= weight
    low, high = numpy.percentile(total, (2, 98))
    return numpy.clip((total - low) / (high - low), 0, 1)


def ground(ctx, x, y, w, h, colors, seed, cell=60, wrap=False):
    """Paints the box with mottled colours, from the first to the last."""
    width, height = int(w), int(h)
    level = noise(width, height, cell, seed, wrap) * (len(colors) - 1)
    table = numpy.array(colors)
    lower = numpy.minimum(level.astype(int), len(colors) - 2)
    part = (level - lower)[..., None]
    mixed = table[lower] * (1 - part) + table[lower + 1] * part
    pixels = numpy.zeros((height, width, 4), "uint8")
    pixels[..., :3] = (mixed[..., ::-1] * 255).astype("uint8")
    pixels[..., 3] = 255
    surface = cairo.ImageSurface.create_for_data(pixels, cairo.FORMAT_ARGB32, width, height)
    ctx.save()
    ctx.rectangle(x, y, w, h)
    ctx.clip()
    ctx.translate(x, y)
    ctx.scale(w / width, h / height)
    ctx.set_source_surface(surface)
    ctx.get_source().set_extend(cairo.EXTEND_PAD)
    ctx.paint()
    ctx.restore()


def sky(ctx, w, h, *colors):
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(line_gradient(0, 0, 0, h, *colors))
    ctx.fill()


def glow(ctx, x, y, radius, color, alpha=0.8):
    ctx.rectangle(x - radius, y - radius, 2 * radius, 2 * radius)
    ctx.set_source(glow_gradient(x, y, radius, (0, color, alpha), (0.35, color, alpha * 0.45), (1, color, 0)))
    ctx.fill()


def cloud(ctx, x, y, size, color=WHITE, alpha=0.85, seed=0):
    draw = random.Random(seed)
    puffs = [(x + (i / 6 - 0.5) * size, y - math.sin(i / 6 * math.pi) * size * 0.12 * draw.uniform(0.6, 1.3),
              size * (0.08 + 0.1 * math.sin(i / 6 * math.pi)) * draw.uniform(0.8, 1.2)) for i in range(7)]
    ctx.push_group()
    for px, py, r in puffs:
        ellipse(ctx, px, py, r * 1.25, r)
    rounded(ctx, x - size * 0.55, y - size * 0.05, size * 1.1, size * 0.12, size * 0.06)
    ctx.set_source(line_gradient(0, y - size * 0.25, 0, y + size * 0.1, color, darker(color, 0.12)))
    ctx.fill()
    ctx.pop_group_to_source()
    ctx.paint_with_alpha(alpha)


def ridge(ctx, w, h, y, rise, color, seed, rough=0.55, foot=None, snow=False):
    """A line of hills or mountains over the whole width, filled down to the foot."""
    draw = random.Random(seed)
    points = [0.0, 0.0]
    spread = rise
    while len(points) < 65:
        middles = [(a + b) / 2 + draw.uniform(-spread, spread) for a, b in zip(points, points[1:])]
        points = [p for pair in zip(points, middles) for p in pair] + [points[-1]]
        spread *= rough
    foot = foot or h
    ctx.move_to(0, foot)
    for i, p in enumerate(points):
        ctx.line_to(w * i / (len(points) - 1), y - p)
    ctx.line_to(w, foot)
    ctx.close_path()
    ctx.set_source(line_gradient(0, y - rise, 0, min(foot, y + rise * 2.5), lighter(color, 0.18), color, darker(color, 0.12)))
    ctx.fill()
    if snow:
        for i in range(1, len(points) - 1):
            if points[i] > rise * 0.45 and points[i] >= max(points[i - 1], points[i + 1]):
                x, top, size = w * i / (len(points) - 1), y - points[i], (points[i] - rise * 0.3) * 0.55
                polygon(ctx, (x, top - 0.5), (x + size * 0.8, top + size), (x + size * 0.2, top + size * 0.7),
                        (x - size * 0.2, top + size * 1.1),
                        (x - size * 0.8, top + size))
                paint_with(ctx, WHITE, 0.7)
                ctx.fill()


def solid(ctx, color, edge=1.0, contrast=0.25):
    fill_lit(ctx, color, contrast)
    outline(ctx, edge, darker(color, 0.65))
    ctx.new_path()


def lump(ctx, color, edge=1.3, contrast=0.35):
    """Like solid, for a path of overlapping shapes: the edge runs round all of them together."""
    outline(ctx, 2 * edge, darker(color, 0.65))
    fill_lit(ctx, color, contrast)
    ctx.new_path()


def shade(ctx, x, y, rx, alpha=0.35):
    """The shadow of a thing on the ground."""
    ellipse(ctx, x, y, rx, rx * 0.32)
    paint_with(ctx, INK, alpha)
    ctx.fill()


def leafy(ctx, x, y, size, color=GREEN, seed=0):
    draw = random.Random(seed)
    shade(ctx, x, y, size * 0.32)
    polygon(ctx, (x - size * 0.07, y), (x - size * 0.045, y - size * 0.45), (x + size * 0.045, y - size * 0.45),
            (x + size * 0.07, y))
    solid(ctx, rgb("6b4428"))
    for i in range(5):
        angle = i * 1.3 + draw.random()
        ellipse(ctx, x + math.cos(angle) * size * 0.18, y - size * 0.64 + math.sin(angle) * size * 0.12,
                size * draw.uniform(0.19, 0.25))
    ellipse(ctx, x, y - size * 0.74, size * 0.24)
    lump(ctx, darker(color, 0.1))
    for i in range(4):
        ellipse(ctx, x + draw.uniform(-0.2, 0.14) * size, y - size * draw.uniform(0.62, 0.9), size * 0.09, size * 0.06)
    paint_with(ctx, lighter(color, 0.3), 0.6)
    ctx.fill()


def pine(ctx, x, y, size, color=rgb("2f7a4a"), seed=0, snow=False):
    shade(ctx, x, y, size * 0.26)
    ctx.rectangle(x - size * 0.04, y - size * 0.15, size * 0.08, size * 0.15)
    solid(ctx, rgb("5e3d26"))
    for i, (low, high, wide) in enumerate(((0.1, 0.52, 0.3), (0.32, 0.75, 0.24), (0.56, 1.0, 0.17))):
        polygon(ctx, (x - wide * size, y - low * size), (x, y - high * size), (x + wide * size, y - low * size),
                (x, y - (low + 0.05) * size))
        solid(ctx, lighter(color, 0.06 * i), 1.2, 0.3)
        if snow:
            polygon(ctx, (x - wide * size * 0.55, y - (low + (high - low) * 0.45) * size), (x, y - high * size),
                    (x + wide * size * 0.55, y - (low + (high - low) * 0.45) * size), (x, y - (low + (high - low) * 0.6) * size))
            paint_with(ctx, WHITE, 0.9)
            ctx.fill()


def bare(ctx, x, y, size, color=rgb("4d3b33"), seed=0):
    draw = random.Random(seed)
    shade(ctx, x, y, size * 0.2)

    def branch(x, y, angle, length, width):
        end = x + math.sin(angle) * length, y - math.cos(angle) * length
        ctx.move_to(x, y)
        ctx.line_to(*end)
        outline(ctx, width, color)
        ctx.new_path()
        if length > size * 0.12:
            for turn in (-0.5, 0.45):
                branch(*end, angle + turn + draw.uniform(-0.2, 0.2), length * draw.uniform(0.6, 0.75), width * 0.62)
    branch(x, y, draw.uniform(-0.1, 0.1), size * 0.36, size * 0.1)


def rock(ctx, x, y, size, color=STONE, seed=0):
    draw = random.Random(seed)
    shade(ctx, x, y, size * 0.6)
    points = [(x + math.cos(a) * size * 0.52 * draw.uniform(0.85, 1.1),
               y - size * 0.28 + math.sin(a) * size * 0.36 * draw.uniform(0.85, 1.15))
              for a in (i * math.tau / 8 for i in range(8))]
    polygon(ctx, *points)
    solid(ctx, color, 1.3, 0.35)
    polygon(ctx, points[4], points[5], points[6], (x - size * 0.02, y - size * 0.3))
    paint_with(ctx, WHITE, 0.18)
    ctx.fill()


def bush(ctx, x, y, size, color=GREEN, seed=0):
    draw = random.Random(seed)
    shade(ctx, x, y, size * 0.6)
    for dx in (-0.35, 0, 0.35):
        ellipse(ctx, x + dx * size, y - size * (0.3 if dx else 0.42), size * 0.3 * draw.uniform(0.9, 1.15))
    lump(ctx, color)


def tuft(ctx, x, y, size, color=GREEN, seed=0):
    for dx in (-0.4, -0.1, 0.2, 0.45):
        polygon(ctx, (x + dx * size * 0.5 - size * 0.08, y), (x + dx * size, y - size * (0.9 - abs(dx))),
                (x + dx * size * 0.5 + size * 0.08, y))
    paint_with(ctx, color, 0.75)
    ctx.fill()


def flower(ctx, x, y, size, color=WHITE, seed=0):
    for i in range(5):
        ellipse(ctx, x + math.cos(i * 1.257) * size * 0.3, y + math.sin(i * 1.257) * size * 0.3, size * 0.2)
    paint_with(ctx, color, 0.9)
    ctx.fill()
    ellipse(ctx, x, y, size * 0.16)
    paint_with(ctx, YELLOW)
    ctx.fill()


def pebble(ctx, x, y, size, color=STONE, seed=0):
    ellipse(ctx, x, y, size * 0.5, size * 0.32)
    solid(ctx, color, 0.7)


def cactus(ctx, x, y, size, color=rgb("5c9a4a"), seed=0):
    shade(ctx, x, y, size * 0.3)
    for points in (((-0.24, -0.62), (-0.24, -0.36), (0, -0.36)), ((0.24, -0.72), (0.24, -0.48), (0, -0.48)),
                   ((0, 0), (0, -0.94))):
        ctx.move_to(x + points[0][0] * size, y + points[0][1] * size)
        for px, py in points[1:]:
            ctx.line_to(x + px * size, y + py * size)
        outline(ctx, size * 0.17, darker(color, 0.6))
        outline(ctx, size * 0.12, color)
        ctx.new_path()


def crystal(ctx, x, y, size, color=ICE, seed=0):
    shade(ctx, x, y, size * 0.35)
    for dx, high, wide, lean in ((-0.2, 0.6, 0.12, -0.16), (0.2, 0.7, 0.12, 0.16), (0, 1.0, 0.16, 0)):
        top = x + (dx + lean) * size
        polygon(ctx, (x + (dx - wide) * size, y), (top - wide * size, y - high * 0.7 * size), (top, y - high * size),
                (top + wide * size, y - high * 0.7 * size), (x + (dx + wide) * size, y))
        solid(ctx, color, 1.1, 0.45)
        polygon(ctx, (x + (dx - wide * 0.6) * size, y - 1), (top - wide * 0.6 * size, y - high * 0.68 * size),
                (top - wide * 0.1 * size, y - high * 0.8 * size),
                (x + dx * size, y - 1))
        paint_with(ctx, WHITE, 0.4)
        ctx.fill()


def mushroom(ctx, x, y, size, color=RED, seed=0):
    shade(ctx, x, y, size * 0.35)
    rounded(ctx, x - size * 0.13, y - size * 0.55, size * 0.26, size * 0.55, size * 0.1)
    solid(ctx, CREAM)
    ctx.move_to(x - size * 0.48, y - size * 0.42)
    ctx.curve_to(x - size * 0.45, y - size * 1.1, x + size * 0.45, y - size * 1.1, x + size * 0.48, y - size * 0.42)
    ctx.close_path()
    solid(ctx, color, 1.2, 0.35)
    for dx, dy, r in ((-0.2, 0.6, 0.07), (0.08, 0.76, 0.08), (0.26, 0.56, 0.06)):
        ellipse(ctx, x + dx * size, y - dy * size, r * size)
    paint_with(ctx, WHITE, 0.85)
    ctx.fill()


def column(ctx, x, y, size, color=rgb("b8ad9a"), seed=0):
    """A pillar; every third is broken."""
    broken = seed % 3 == 0
    high = size * (0.55 if broken else 0.9)
    shade(ctx, x, y, size * 0.28)
    ctx.move_to(x - size * 0.13, y)
    ctx.line_to(x - size * 0.12, y - high)
    if broken:
        for dx, up in ((-0.04, 0.06), (0.02, -0.03), (0.07, 0.08)):
            ctx.line_to(x + dx * size, y - high - up * size)
    ctx.line_to(x + size * 0.12, y - high)
    ctx.line_to(x + size * 0.13, y)
    ctx.close_path()
    fill = line_gradient(x - size * 0.13, 0, x + size * 0.13, 0, lighter(color, 0.25), color, darker(color, 0.35))
    ctx.set_source(fill)
    ctx.fill_preserve()
    outline(ctx, 1.2, darker(color, 0.65))
    ctx.new_path()
    for dx in (-0.05, 0.04):
        ctx.move_to(x + dx * size, y - 2)
        ctx.line_to(x + dx * size, y - high + 2)
    outline(ctx, 0.8, darker(color, 0.3), 0.6)
    ctx.new_path()
    for top in (0.08,) if broken else (0.08, 0.98):
        rounded(ctx, x - size * 0.18, y - top * size, size * 0.36, size * 0.09, 1)
        solid(ctx, color, 1.2)


def torch(ctx, x, y, size, color=ORANGE, seed=0):
    glow(ctx, x, y - size * 0.85, size * 0.9, color, 0.55)
    ctx.rectangle(x - size * 0.05, y - size * 0.7, size * 0.1, size * 0.7)
    solid(ctx, rgb("5a3b26"))
    ctx.move_to(x - size * 0.14, y - size * 0.7)
    ctx.curve_to(x - size * 0.2, y - size * 0.95, x, y - size * 0.95, x + size * 0.02, y - size * 1.15)
    ctx.curve_to(x + size * 0.1, y - size * 0.95, x + size * 0.2, y - size * 0.85, x + size * 0.14, y - size * 0.7)
    ctx.close_path()
    ctx.set_source(line_gradient(0, y - size * 1.15, 0, y - size * 0.7, color, YELLOW, CREAM))
    ctx.fill()


def brazier(ctx, x, y, size, color=STEEL, seed=0):
    """An iron bowl of coals on a foot; what burns in it stands at the point."""
    foot = y + size * 1.05
    shade(ctx, x, foot, size * 0.5, 0.45)
    for dx in (-0.34, 0.34, 0):
        ctx.move_to(x + dx * size * 0.5, y + size * 0.3)
        ctx.line_to(x + dx * size, foot)
        outline(ctx, size * 0.13, INK)
        ctx.new_path()
    ctx.move_to(x - size * 0.5, y)
    ctx.curve_to(x - size * 0.42, y + size * 0.62, x + size * 0.42, y + size * 0.62, x + size * 0.5, y)
    ctx.close_path()
    solid(ctx, darker(color, 0.3), 1.4, 0.5)
    ellipse(ctx, x, y, size * 0.52, size * 0.19)
    solid(ctx, lighter(color, 0.1), 1.4)
    ellipse(ctx, x, y, size * 0.4, size * 0.13)
    ctx.set_source(glow_gradient(x, y, size * 0.42, YELLOW, ORANGE, rgb("5a1a10")))
    ctx.fill()


def bones(ctx, x, y, size, color=BONE, seed=0):
    for turn in (0.4, -0.5):
        ctx.save()
        ctx.translate(x, y - size * 0.12)
        ctx.rotate(turn)
        for side in (-1, 1):
            ellipse(ctx, side * size * 0.36, -size * 0.05, size * 0.08)
            ellipse(ctx, side * size * 0.36, size * 0.05, size * 0.08)
        rounded(ctx, -size * 0.36, -size * 0.05, size * 0.72, size * 0.1, 1)
        ctx.restore()
        outline(ctx, 1.2, darker(color, 0.6))
        paint_with(ctx, color)
        ctx.fill()


def grave(ctx, x, y, size, color=STONE, seed=0):
    shade(ctx, x, y, size * 0.4)
    rounded(ctx, x - size * 0.26, y - size * 0.8, size * 0.52, size * 1.0, size * 0.24)
    ctx.save()
    ctx.restore()
    solid(ctx, color, 1.2)
    ctx.rectangle(x - size * 0.04, y - size * 0.62, size * 0.08, size * 0.4)
    ctx.rectangle(x - size * 0.13, y - size * 0.52, size * 0.26, size * 0.08)
    paint_with(ctx, darker(color, 0.45))
    ctx.fill()


def tent(ctx, x, y, size, color=RED, seed=0):
    shade(ctx, x, y, size * 0.6)
    polygon(ctx, (x - size * 0.5, y), (x, y - size * 0.8), (x + size * 0.5, y))
    solid(ctx, color, 1.4, 0.3)
    polygon(ctx, (x - size * 0.15, y), (x, y - size * 0.62), (x + size * 0.15, y))
    solid(ctx, WALNUT, 1)


def house(ctx, x, y, size, color=CREAM, roof=RED, lit=False, seed=0):
    wide, high = size * 0.8, size * 0.55
    ctx.rectangle(x - wide / 2, y - high, wide, high)
    solid(ctx, color, 1.3)
    for i in range(3):  # timber
        ctx.rectangle(x - wide / 2 + (wide - 2) * i / 2, y - high, 2, high)
    ctx.rectangle(x - wide / 2, y - high * 0.55, wide, 2)
    paint_with(ctx, rgb("6b4428"))
    ctx.fill()
    polygon(ctx, (x - wide * 0.62, y - high), (x - wide * 0.2, y - size), (x + wide * 0.2, y - size), (x + wide * 0.62, y - high))
    solid(ctx, roof, 1.4, 0.3)
    for side in (-0.25, 0.25):
        rounded(ctx, x + side * wide - wide * 0.1, y - high * 0.88, wide * 0.2, high * 0.28, 1)
        solid(ctx, YELLOW if lit else rgb("5b86a8"), 1)
        if lit:
            glow(ctx, x + side * wide, y - high * 0.72, size * 0.35, GOLD, 0.6)
    rounded(ctx, x - wide * 0.09, y - high * 0.48, wide * 0.18, high * 0.5, 2)
    solid(ctx, rgb("6b4428"), 1)


def castle(ctx, x, y, size, color=rgb("b9b3c2"), roof=rgb("3f62b0"), lit=False):
    """Towers of different heights with pointed roofs."""
    for dx, wide, high, point in ((-0.3, 0.16, 0.5, 0.2), (0.3, 0.16, 0.55, 0.2), (-0.14, 0.15, 0.66, 0.24),
                                  (0.15, 0.15, 0.7, 0.24),
                                  (0, 0.24, 0.56, 0), (0, 0.13, 0.86, 0.28)):
        left, top = x + (dx - wide / 2) * size, y - high * size * 0.78
        ctx.rectangle(left, top, wide * size, y - top)
        ctx.set_source(line_gradient(left, 0, left + wide * size, 0, lighter(color, 0.3), color, darker(color, 0.25)))
        ctx.fill_preserve()
        outline(ctx, 1, darker(color, 0.55))
        ctx.new_path()
        if point:
            polygon(ctx, (left - size * 0.02, top), (x + dx * size, top - point * size), (left + wide * size + size * 0.02, top))
            solid(ctx, roof, 1, 0.35)
        rounded(ctx, x + dx * size - size * 0.014, top + size * 0.06, size * 0.028, size * 0.06, size * 0.014)
        paint_with(ctx, YELLOW if lit else darker(color, 0.6))
        ctx.fill()
        if lit:
            glow(ctx, x + dx * size, top + size * 0.09, size * 0.12, GOLD, 0.8)
    ctx.rectangle(x - size * 0.42, y - size * 0.2, size * 0.84, size * 0.2)
    solid(ctx, color, 1)
    for i in range(10):
        ctx.rectangle(x - size * 0.42 + i * size * 0.088, y - size * 0.235, size * 0.048, size * 0.04)
    solid(ctx, lighter(color, 0.1), 0.8)
    rounded(ctx, x - size * 0.06, y - size * 0.15, size * 0.12, size * 0.2, size * 0.06)
    ctx.save()
    ctx.clip_preserve()
    solid(ctx, rgb("4a3222"), 1)
    ctx.restore()


def lantern_post(ctx, x, y, size, lit=False):
    ctx.rectangle(x - size * 0.025, y - size * 0.8, size * 0.05, size * 0.8)
    solid(ctx, rgb("3a3640"))
    if lit:
        glow(ctx, x, y - size * 0.9, size * 0.7, GOLD, 0.8)
    rounded(ctx, x - size * 0.09, y - size, size * 0.18, size * 0.22, 2)
    solid(ctx, YELLOW if lit else rgb("9fb4c4"), 1.2)


def vignette(ctx, w, h, alpha=0.35, color=INK):
    ctx.rectangle(0, 0, w, h)
    ctx.save()
    ctx.scale(w, h)
    ctx.set_source(glow_gradient(0.5, 0.5, 0.78, (0.55, color, 0), (1, color, alpha)))
    ctx.fill()
    ctx.restore()
