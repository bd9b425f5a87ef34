"""The particle pictures: white shapes on clear ground, which the game tints. Drawn on a square from -1 to 1, y down."""
import math
import random

import cairo


def soft(c, x=0, y=0, r=1, power=2.0, alpha=1.0, grey=1.0):
    """A round glow that fades to nothing at its rim."""
    g = cairo.RadialGradient(x, y, 0, x, y, r)
    for i in range(13):
        t = i / 12
        g.add_color_stop_rgba(t, grey, grey, grey, alpha * (1 - t) ** power)
    c.set_source(g)
    c.arc(x, y, r, 0, 2 * math.pi)
    c.fill()


def polygon(c, points):
    c.move_to(*points[0])
    for p in points[1:]:
        c.line_to(*p)
    c.close_path()


def fill(c, alpha=1.0, grey=1.0):
    c.set_source_rgba(grey, grey, grey, alpha)
    c.fill()


def hoop(c, r, width, alpha=1.0):
    """A ring with soft edges on both sides."""
    g = cairo.RadialGradient(0, 0, 0, 0, 0, 1)
    for t, a in ((r - width * 2, 0), (r - width, 0.25), (r, 1), (r + width / 2, 0.3), (r + width, 0)):
        g.add_color_stop_rgba(max(0, min(1, t)), 1, 1, 1, a * alpha)
    c.set_source(g)
    c.arc(0, 0, 1, 0, 2 * math.pi)
    c.fill()


def beam(c, length, width, alpha=1.0):
    """A needle of light through the middle, upright."""
    c.save()
    c.scale(width, length)
    soft(c, power=1.4, alpha=alpha)
    c.restore()


def dot(c):
    soft(c, power=2.2)
    soft(c, r=0.45, power=1.2, alpha=0.8)


def glow(c):
    soft(c, power=1.7, alpha=0.85)


def spark(c):
    for turn in (0, math.pi / 2):
        c.save()
        c.rotate(turn)
        beam(c, 1, 0.11)
        c.restore()
    soft(c, r=0.5, power=2.2, alpha=0.9)


def flare(c):
    for i in range(8):
        c.save()
        c.rotate(i * math.pi / 8)
        beam(c, 1 if i % 4 == 0 else 0.7 if i % 2 == 0 else 0.5, 0.06)
        c.restore()
    soft(c, r=0.6, power=1.8)


def rays(c):
    rng = random.Random(4)
    for i in range(18):
        a = (i + rng.uniform(-0.3, 0.3)) * math.pi / 9
        half = rng.uniform(0.035, 0.1)
        reach = rng.uniform(0.65, 1)
        g = cairo.RadialGradient(0, 0, 0, 0, 0, reach)
        g.add_color_stop_rgba(0, 1, 1, 1, 0.9)
        g.add_color_stop_rgba(0.35, 1, 1, 1, 0.5)
        g.add_color_stop_rgba(1, 1, 1, 1, 0)
        polygon(c, [(0, 0), (math.cos(a - half), math.sin(a - half)), (math.cos(a + half), math.sin(a + half))])
        c.set_source(g)
        c.fill()
    soft(c, r=0.5, power=1.8, alpha=0.8)


def ring(c):
    hoop(c, 0.82, 0.14)


def ground(c):
    """A ring that lies flat on the ground."""
    c.scale(1, 0.42)
    hoop(c, 0.8, 0.18)
    soft(c, r=0.75, power=1.0, alpha=0.25)


def seal(c):
    """A magic circle that lies flat on the ground."""
    c.scale(1, 0.45)
    hoop(c, 0.86, 0.07)
    hoop(c, 0.6, 0.05, 0.8)
    c.set_line_width(0.045)
    c.set_source_rgba(1, 1, 1, 0.85)
    for turn in (0, math.pi):
        polygon(c, [(0.84 * math.sin(turn + i * 2 * math.pi / 3), 0.84 * math.cos(turn + i * 2 * math.pi / 3)) for i in range(3)])
        c.stroke()
    soft(c, r=0.9, power=1.2, alpha=0.25)


def smoke(c):
    rng = random.Random(11)
    for _ in range(22):
        a, d = rng.uniform(0, 2 * math.pi), rng.uniform(0.1, 0.52)
        soft(c, d * math.cos(a), d * math.sin(a), rng.uniform(0.34, 0.48), 1.3, 0.34, rng.uniform(0.75, 1))


def flame(c):
    for i in range(10):
        k, alpha = 1 - i * 0.07, 0.1 + i * 0.03
        c.save()
        c.translate(0, 0.35)
        c.scale(k, k)
        c.move_to(0.05, -1.25)
        c.curve_to(0.1, -0.7, 0.55, -0.45, 0.5, 0.1)
        c.curve_to(0.46, 0.5, 0.2, 0.58, 0, 0.58)
        c.curve_to(-0.2, 0.58, -0.5, 0.45, -0.5, 0.05)
        c.curve_to(-0.5, -0.35, -0.08, -0.5, 0.05, -1.25)
        fill(c, alpha)
        c.restore()
    soft(c, 0, 0.35, 0.64, 1.4, 0.5)


def flake(c):
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    c.set_source_rgba(1, 1, 1, 1)
    for i in range(6):
        c.save()
        c.rotate(i * math.pi / 3)
        c.set_line_width(0.11)
        c.move_to(0, 0)
        c.line_to(0, -0.84)
        for at, arm in ((-0.38, 0.2), (-0.62, 0.17)):
            c.move_to(-arm, at - arm)
            c.line_to(0, at)
            c.line_to(arm, at - arm)
        c.stroke()
        c.restore()
    soft(c, power=1.6, alpha=0.35)


def shard(c):
    polygon(c, [(0, -0.95), (0.26, -0.25), (0.16, 0.7), (0, 0.95), (-0.2, 0.6), (-0.26, -0.2)])
    fill(c, 0.75, 0.85)
    polygon(c, [(0, -0.95), (0.26, -0.25), (0.16, 0.7), (0, 0.95), (0.04, -0.2)])
    fill(c, 0.95)
    soft(c, power=1.5, alpha=0.25)


def leaf(c):
    c.move_to(0, -0.92)
    c.curve_to(0.62, -0.5, 0.55, 0.3, 0, 0.72)
    c.curve_to(-0.55, 0.3, -0.62, -0.5, 0, -0.92)
    fill(c, 1, 0.92)
    c.set_line_width(0.07)
    c.set_source_rgba(0.55, 0.55, 0.55, 1)
    c.move_to(0, -0.7)
    c.line_to(0, 0.95)
    for y in (-0.25, 0.05, 0.35):
        c.move_to(0.28, y - 0.24)
        c.line_to(0, y)
        c.line_to(-0.28, y - 0.24)
    c.stroke()


def petal(c):
    c.move_to(0, 0.85)
    c.curve_to(-0.75, 0.3, -0.6, -0.75, -0.14, -0.8)
    c.line_to(0, -0.62)
    c.line_to(0.14, -0.8)
    c.curve_to(0.6, -0.75, 0.75, 0.3, 0, 0.85)
    g = cairo.LinearGradient(0, -0.8, 0, 0.85)
    g.add_color_stop_rgba(0, 1, 1, 1, 1)
    g.add_color_stop_rgba(1, 0.72, 0.6, 0.66, 1)
    c.set_source(g)
    c.fill()


def feather(c):
    c.move_to(0.1, -0.95)
    c.curve_to(0.5, -0.5, 0.36, 0.25, 0.02, 0.6)
    c.curve_to(-0.3, 0.3, -0.45, -0.4, 0.1, -0.95)
    fill(c, 0.95)
    c.set_line_width(0.05)
    c.set_source_rgba(0.65, 0.65, 0.7, 1)
    c.move_to(0.08, -0.8)
    c.curve_to(0.05, -0.2, 0.05, 0.3, -0.06, 0.95)
    for y in (-0.1, 0.2):
        c.move_to(0.05, y + 0.12)
        c.line_to(0.34, y - 0.12)
    c.stroke()


def drop(c):
    c.move_to(0, -0.95)
    c.curve_to(0.12, -0.35, 0.5, 0, 0.5, 0.4)
    c.curve_to(0.5, 0.95, -0.5, 0.95, -0.5, 0.4)
    c.curve_to(-0.5, 0, -0.12, -0.35, 0, -0.95)
    fill(c, 0.8, 0.85)
    soft(c, -0.12, 0.35, 0.32, 1.2)


def bubble(c):
    hoop(c, 0.8, 0.1, 0.9)
    soft(c, r=0.8, power=0.6, alpha=0.22)
    soft(c, -0.3, -0.32, 0.24, 1.1)


def rock(c):
    polygon(c, [(-0.55, -0.6), (0.2, -0.85), (0.8, -0.25), (0.65, 0.5), (0.05, 0.85), (-0.7, 0.4)])
    fill(c, 1, 0.62)
    polygon(c, [(-0.55, -0.6), (0.2, -0.85), (0.3, -0.2), (-0.2, 0.05)])
    fill(c)
    polygon(c, [(0.2, -0.85), (0.8, -0.25), (0.3, -0.2)])
    fill(c, 1, 0.82)


def streak(c):
    """A line of light with its bright end up."""
    g = cairo.LinearGradient(0, -1, 0, 1)
    for t, a in ((0, 0), (0.12, 1), (0.3, 0.8), (1, 0)):
        g.add_color_stop_rgba(t, 1, 1, 1, a)
    for half, alpha in ((0.2, 0.25), (0.12, 0.5), (0.05, 1)):
        c.push_group()
        c.move_to(0, -1)
        c.curve_to(half * 1.4, -0.75, half, -0.4, 0, 1)
        c.curve_to(-half, -0.4, -half * 1.4, -0.75, 0, -1)
        c.set_source(g)
        c.fill()
        c.pop_group_to_source()
        c.paint_with_alpha(alpha)


def crescent(c, alpha=1.0):
    for thick, a in ((0.42, 0.25), (0.3, 0.45), (0.15, 1)):
        c.move_to(-0.9, 0.62)
        c.curve_to(-0.45, -0.55, 0.45, -0.7, 0.92, -0.2)
        c.curve_to(0.45, -0.7 + thick, -0.3, -0.45 + thick, -0.9, 0.62)
        fill(c, a * alpha)


def slash(c):
    crescent(c)


def claw(c):
    for dy, k in ((-0.32, 0.8), (0.05, 1), (0.42, 0.8)):
        c.save()
        c.translate(0, dy)
        c.scale(k * 0.95, 0.62)
        crescent(c)
        c.restore()


def bolt(c):
    """A forked stroke of lightning, upright."""
    stem = [(0.05, -1), (-0.22, -0.55), (0.12, -0.35), (-0.12, 0.1), (0.2, 0.28), (0, 1)]
    forks = [[(0.12, -0.35), (0.5, -0.05), (0.42, 0.3)], [(-0.12, 0.1), (-0.5, 0.4), (-0.45, 0.7)]]
    c.scale(0.9, 0.9)
    c.set_line_join(cairo.LINE_JOIN_ROUND)
    c.set_line_cap(cairo.LINE_CAP_ROUND)
    for width, alpha in ((0.34, 0.12), (0.2, 0.22), (0.07, 1)):
        for k, line in [(1, stem)] + [(0.6, fork) for fork in forks]:
            c.move_to(*line[0])
            for p in line[1:]:
                c.line_to(*p)
            c.set_line_width(width * k)
            c.set_source_rgba(1, 1, 1, alpha)
            c.stroke()


def arrow(c):
    """A broad arrow pointing up: something rises."""
    polygon(c, [(0, -0.85), (0.72, -0.05), (0.32, -0.05), (0.32, 0.75), (-0.32, 0.75), (-0.32, -0.05), (-0.72, -0.05)])
    g = cairo.LinearGradient(0, -0.85, 0, 0.75)
    g.add_color_stop_rgba(0, 1, 1, 1, 1)
    g.add_color_stop_rgba(1, 1, 1, 1, 0.1)
    c.set_source(g)
    c.fill()
    soft(c, 0, -0.2, 0.8, 1.5, 0.3)


def plus(c):
    polygon(c, [(-0.22, -0.7), (0.22, -0.7), (0.22, -0.22), (0.7, -0.22), (0.7, 0.22), (0.22, 0.22),
                (0.22, 0.7), (-0.22, 0.7), (-0.22, 0.22), (-0.7, 0.22), (-0.7, -0.22), (-0.22, -0.22)])
    fill(c, 0.95)
    soft(c, power=1.5, alpha=0.4)


def skull(c):
    c.arc(0, -0.15, 0.62, math.pi * 0.8, math.pi * 2.2)
    c.line_to(0.32, 0.35)
    c.line_to(0.3, 0.75)
    c.line_to(-0.3, 0.75)
    c.line_to(-0.32, 0.35)
    c.close_path()
    fill(c, 0.95)
    c.set_operator(cairo.OPERATOR_DEST_OUT)
    for x in (-0.26, 0.26):
        c.arc(x, -0.08, 0.18, 0, 2 * math.pi)
        fill(c)
    polygon(c, [(0, 0.12), (0.09, 0.32), (-0.09, 0.32)])
    fill(c)
    for x in (-0.1, 0.1):
        c.rectangle(x - 0.025, 0.5, 0.05, 0.25)
        fill(c)
    c.set_operator(cairo.OPERATOR_OVER)


def swirl(c):
    """Three curved arms around an open middle."""
    for i in range(3):
        c.save()
        c.rotate(i * 2 * math.pi / 3)
        c.move_to(0.12, -0.1)
        c.curve_to(0.5, -0.35, 0.85, 0.05, 0.55, 0.8)
        c.curve_to(0.62, 0.2, 0.45, -0.12, 0.12, -0.1)
        fill(c, 0.8)
        c.restore()
    soft(c, power=1.3, alpha=0.3)


ALL = [dot, glow, spark, flare, rays, ring, ground, seal, smoke, flame, flake, shard, leaf, petal, feather, drop, bubble,
       rock, streak, slash, claw, bolt, arrow, plus, skull, swirl]


def draw(shape, pixels):
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, pixels, pixels)
    c = cairo.Context(surface)
    c.translate(pixels / 2, pixels / 2)
    c.scale(pixels / 2 * 0.97, pixels / 2 * 0.97)
    shape(c)
    return surface
