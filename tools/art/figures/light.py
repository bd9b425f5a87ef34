"""Shapes of light: beams, rays, rings, sparks, lightning."""
import math
import random

from palette import *

TONES = {"violet": rgb("a45cff"), "blue": rgb("5ab4ff"), "green": rgb("6fe04a"), "golden": GOLD, "gold": GOLD,
         "pink": rgb("ff7ac8"), "red": rgb("ff4a3a"),
         "white": rgb("e8f2ff"), "fire": ORANGE, "fiery": ORANGE, "orange": ORANGE, "purple": rgb("a45cff"),
         "teal": rgb("40d8c8"), "yellow": YELLOW,
         "warm": GOLD, "frost": ICE, "ice": ICE, "sand": rgb("e0b870")}


def tone(remark, otherwise=GOLD):
    words = re.findall("[a-z]+", remark.lower())
    color = next((TONES[word] for word in words if word in TONES), otherwise)
    return darker(color, 0.35) if "dark" in words else color


def soft(ctx, x, y, rx, ry, color, alpha=1.0, core=0.0):
    """A round glow; `core` is how much of it is white."""
    ctx.save()
    ctx.translate(x, y)
    ctx.scale(rx, ry)
    ctx.set_source(glow_gradient(0, 0, 1, (0, mix(color, WHITE, min(1, core * 2)), alpha),
                                 (0.25 + core * 0.4, mix(color, WHITE, core), alpha * 0.8),
                                 (0.7, color, alpha * 0.25), (1, color, 0)))
    ctx.rectangle(-1, -1, 2, 2)
    ctx.fill()
    ctx.restore()


def lit_line(ctx, width, color):
    """The open path as a line of light."""
    for part, alpha, white in ((3.4, 0.14, 0), (2.2, 0.25, 0.1), (1.3, 0.6, 0.4), (0.6, 1, 0.95)):
        outline(ctx, width * part, mix(color, WHITE, white), alpha)
    ctx.new_path()


def beam(ctx, w, h, entry):
    """Fills the height; its edges flicker from picture to picture."""
    color = tone(entry.remark)
    draw = random.Random(entry.place)
    jagged = "lightning" in entry.remark
    for width, alpha, white in ((1.0, 0.25, 0), (0.7, 0.45, 0.1), (0.42, 0.9, 0.5), (0.18, 1, 1)):
        sides = []
        for side in (-1, 1):
            sides.append([(w / 2 + side * w / 2 * width * draw.uniform(0.75, 1.0), h * i / 10) for i in range(11)])
        if jagged:
            bend = [draw.uniform(-0.18, 0.18) * w for _ in range(11)]
            bend[0] = bend[-1] = 0
            sides = [[(x * 0.8 + w * 0.1 + bend[i], y) for i, (x, y) in enumerate(side)] for side in sides]
        polygon(ctx, *sides[0], *reversed(sides[1]))
        paint_with(ctx, mix(color, WHITE, white), alpha)
        ctx.fill()


def fire_ray(ctx, w, h, entry):
    """A soft ray, as it is drawn large; it flickers from picture to picture."""
    for i, (part, alpha) in enumerate(((1, 0.35), (0.78, 0.5), (0.56, 0.7), (0.34, 0.9))):
        half = w / 2 * part * (1 - 0.06 * ((entry.place + i) % 3))
        color = (RED, ORANGE, YELLOW, WHITE)[i]
        ctx.rectangle(w / 2 - half, 0, 2 * half, h)
        ctx.set_source(line_gradient(w / 2 - half, 0, w / 2 + half, 0, (0, color, 0), (0.5, color, alpha), (1, color, 0)))
        ctx.fill()


def ring(ctx, w, h, entry):
    """A ring of force; in a series it spreads."""
    color = tone(entry.remark)
    part = 0.3 + 0.7 * (entry.place + 1) / entry.series if "spreading" in entry.remark else 1.0
    wide = min(w, h) * (0.07 if "thin" in entry.remark or w < 45 else 0.09)
    ellipse(ctx, w / 2, h / 2, (w / 2 - wide * 1.8) * part, (h / 2 - wide * 1.8) * part)
    lit_line(ctx, wide, color)


def crackling(ctx, w, h, entry):
    """A ring or cage of lightning with an open middle."""
    color = tone(entry.remark)
    draw = random.Random(entry.place + 3)
    for layer in range(2):
        points = [(w / 2 + math.cos(i * math.tau / 18) * (w / 2 - 5) * draw.uniform(0.78, 1),
                   h / 2 + math.sin(i * math.tau / 18) * (h / 2 - 5) * draw.uniform(0.78, 1))
                  for i in range(18)]
        polygon(ctx, *points)
        lit_line(ctx, 1.8 - layer * 0.6, color)


def rays(ctx, w, h, entry, x=None, y=None, inner=0.0, color=None):
    color = color or tone(entry.remark)
    x, y = x if x is not None else w / 2, y if y is not None else h / 2
    reach = min(max(x, w - x), max(y, h - y))
    if inner == 0:
        soft(ctx, x, y, reach * 0.8, reach * 0.8, color, 0.7, 0.3)
    for i in range(16):
        angle = i * math.tau / 16
        spread = 0.1 if i % 2 else 0.06
        far = reach * (1 if i % 2 else 0.82)
        near = reach * inner
        polygon(ctx, (x + near * math.cos(angle - spread), y + near * math.sin(angle - spread)),
                (x + far * math.cos(angle - spread), y + far * math.sin(angle - spread)),
                (x + far * math.cos(angle + spread), y + far * math.sin(angle + spread)),
                (x + near * math.cos(angle + spread), y + near * math.sin(angle + spread)))
    ctx.set_source(glow_gradient(x, y, reach, (0, mix(color, WHITE, 0.6), 0.9),
                                 (max(0.05, inner), mix(color, WHITE, 0.4), 0.85), (1, color, 0)))
    ctx.fill()


def sparks(ctx, w, h, entry, x=None, y=None, count=40, seed=1, left=False, both=False):
    """A burst of sparks from a point."""
    color = tone(entry.remark)
    draw = random.Random(seed + entry.place)
    x, y = w / 2 if x is None else x, h / 2 if y is None else y
    for _ in range(count):
        angle = draw.uniform(0, math.tau)
        if left:
            angle = math.pi + draw.uniform(-0.9, 0.9)
        elif both:
            angle = draw.choice((0, math.pi)) + draw.uniform(-0.5, 0.5)
        far = draw.uniform(0.25, 0.94)
        end = x + math.cos(angle) * far * (x if left else w / 2), y + math.sin(angle) * far * h / 2
        start = x + (end[0] - x) * (0.72 - 0.2 * draw.random()), y + (end[1] - y) * 0.72
        ctx.move_to(*start)
        ctx.line_to(*end)
        outline(ctx, draw.uniform(1.4, 3) * min(2, h / 60 + 0.4), color, 0.5)
        outline(ctx, draw.uniform(0.6, 1.2) * min(2, h / 60 + 0.4), lighter(color, 0.7), 1)
        ctx.new_path()
    soft(ctx, x, y, h * 0.32, h * 0.32, color, 1, 0.5)


def bolt(ctx, start, end, draw, width, color, forks=0):
    points = [start]
    for i in range(1, 9):
        part = i / 8
        points.append((start[0] + (end[0] - start[0]) * part + draw.uniform(-5, 5) * (1 - abs(2 * part - 1) * 0.4),
                       start[1] + (end[1] - start[1]) * part))
    points[-1] = end
    ctx.move_to(*points[0])
    for point in points[1:]:
        ctx.line_to(*point)
    lit_line(ctx, width, color)
    for _ in range(forks):
        at = draw.choice(points[1:6])
        bolt(ctx, at, (at[0] + draw.uniform(-13, 13), at[1] + draw.uniform(14, 26)), draw, width * 0.55, color)


def lightning(ctx, w, h, entry):
    draw = random.Random(entry.place * 7 + 1)
    bolt(ctx, (w / 2 + draw.uniform(-6, 6), 0), (w / 2 + draw.uniform(-4, 4), h - 2), draw, 1.8, TONES["blue"], 3)


def ground_sparks(ctx, w, h, entry):
    draw = random.Random(entry.place * 5 + 2)
    for _ in range(5):
        x = draw.uniform(6, w - 6)
        bolt(ctx, (w / 2, h * 0.7), (x, draw.uniform(h * 0.2, h - 3)), draw, 0.9, TONES["blue"])
    soft(ctx, w / 2, h * 0.72, w * 0.4, h * 0.25, TONES["blue"], 0.8, 0.5)


def edge_glow(ctx, w, h, entry):
    """Light round a card or an icon, open middle, soft outside."""
    color = tone(entry.remark)
    wide = 8 if w < 80 else 11
    rounded(ctx, wide, wide, w - 2 * wide, h - 2 * wide, 6)
    for i in range(10):
        outline(ctx, 2 * wide * (1 - i / 10), mix(color, WHITE, (i / 10) ** 2), 0.2)
    ctx.new_path()


def inner_rim_glow(ctx, w, h, entry):
    rounded(ctx, 3.5, 3.5, w - 7, h - 7, 5)
    for i in range(6):
        outline(ctx, 7 * (1 - i / 6), mix(GOLD, WHITE, i / 7), 0.35)
    ctx.new_path()


def swirl(ctx, w, h, entry):
    color = tone(entry.remark)
    way = -1 if "other way" in entry.remark else 1
    soft(ctx, w / 2, h / 2, w / 2, h / 2, color, 0.75, 0.2)
    for arm in range(5):
        for i in range(80):
            part = i / 80
            angle = way * (part * 4.4) + arm * math.tau / 5
            reach = w * 0.46 * part
            soft(ctx, w / 2 + math.cos(angle) * reach, h / 2 + math.sin(angle) * reach, w * 0.055 * (1.2 - part * 0.6),
                 w * 0.055 * (1.2 - part * 0.6),
                 lighter(color, 0.5), 0.4 * (1 - part) + 0.06, 0.3)


def magic_circle(ctx, w, h, entry, flat=1.0):
    color = tone(entry.remark, ICE)
    ctx.save()
    ctx.translate(w / 2, h / 2)
    ctx.scale(1, h / w if flat else 1)
    r = w / 2 - 3
    for part in (1, 0.84, 0.4):
        ellipse(ctx, 0, 0, r * part)
        lit_line(ctx, w * 0.016 + 0.5, color)
    for start in (0, 1):
        polygon(ctx, *((r * 0.84 * math.sin(math.tau * (i / 3 + start / 6)),
                        -r * 0.84 * math.cos(math.tau * (i / 3 + start / 6))) for i in range(3)))
        lit_line(ctx, w * 0.014 + 0.4, color)
    ctx.restore()


def from_above(ctx, w, h, entry):
    """Rays that come down from the upper edge and fade."""
    for i in range(9):
        x = w * (0.06 + i * 0.11)
        polygon(ctx, (w / 2 + (x - w / 2) * 0.5 - 5, 0), (w / 2 + (x - w / 2) * 0.5 + 5, 0), (x + 17, h), (x - 17, h))
    ctx.set_source(line_gradient(0, 0, 0, h, (0, GOLD_LIGHT, 0.6), (1, GOLD_LIGHT, 0)))
    ctx.fill()


def rising(ctx, w, h, entry):
    """Light that rises from the middle of the foot."""
    color = tone(entry.remark, GOLD_LIGHT)
    narrow = 0.12 if "narrow foot" in entry.remark else 0.5
    for part in (1, 0.75, 0.5, 0.28):
        polygon(ctx, (w / 2 - w * narrow / 2 * part, h), (w / 2 - w / 2 * part, 0), (w / 2 + w / 2 * part, 0),
                (w / 2 + w * narrow / 2 * part, h))
        ctx.set_source(line_gradient(0, h, 0, 0, (0, lighter(color, 0.6), 0.42), (0.6, color, 0.2), (1, color, 0)))
        ctx.fill()
