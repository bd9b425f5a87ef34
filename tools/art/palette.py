"""The colours and the light of every picture: light falls from above, edges are dark, rims shine.

Colours are (r, g, b) from 0 to 1. Functions that take a context and no shape work on its current path and keep it,
so that one outline can be shadowed, filled, glossed and rimmed in turn; end with ctx.new_path().
"""
import math
import re

import cairo


def rgb(code):
    return tuple(int(code[i:i + 2], 16) / 255 for i in (0, 2, 4))


INK = rgb("24130c")         # outlines, the darkest tone
WALNUT = rgb("4a2a1b")      # dark wood, wells
LEATHER = rgb("7a4a2c")     # panels
OAK = rgb("a8703f")         # light wood, buttons at rest
PARCHMENT = rgb("f0dcae")
CREAM = rgb("fff4d6")       # plain words
WHITE = rgb("ffffff")
GOLD = rgb("f2b632")
GOLD_LIGHT = rgb("ffe88a")
GOLD_DARK = rgb("a8641a")
RED = rgb("d03a2b")
ORANGE = rgb("f07d1e")
YELLOW = rgb("ffd83d")
GREEN = rgb("55ad3a")
TEAL = rgb("23a39a")
BLUE = rgb("2f7fd6")
ICE = rgb("9fe0fb")
PURPLE = rgb("8b45c9")
PINK = rgb("ea6ba8")
STEEL = rgb("9aa7b5")
SILVER = rgb("d5dde6")
BRONZE = rgb("b9753f")
STONE = rgb("8a8378")
GREY = rgb("85817c")
BONE = rgb("efe6d0")
SKIN = rgb("f3c19a")
NIGHT = rgb("1d2440")

# The rim of a thing tells its quality, 1 to 8; higher ones look like the highest.
QUALITY = (rgb("dfe3e6"), GREEN, BLUE, PURPLE, ORANGE, RED, GOLD, rgb("ffe36b"))

# Words that a description may use for a colour.
NAMED = {
    "red": RED, "orange": ORANGE, "yellow": YELLOW, "gold": GOLD, "golden": GOLD, "green": GREEN, "teal": TEAL,
    "blue": BLUE, "violet": PURPLE, "purple": PURPLE, "pink": PINK, "steel": STEEL, "silver": SILVER,
    "bronze": BRONZE, "copper": BRONZE, "grey": GREY, "greyed": GREY, "white": WHITE, "brown": LEATHER,
    "black": INK, "dark": WALNUT, "wood": OAK, "wooden": OAK, "stone": STONE, "parchment": PARCHMENT, "bone": BONE,
}


def named(text, otherwise):
    """The colour that a description names first."""
    for word in re.findall("[a-z]+", text.lower()):
        if word in NAMED:
            return NAMED[word]
    return otherwise


def quality(entry):
    """The colour of a picture whose series counts the qualities."""
    return QUALITY[min(int(entry.value.partition("_")[0]), len(QUALITY)) - 1]


def mix(a, b, part):
    return tuple(x + (y - x) * part for x, y in zip(a, b))


def lighter(color, part=0.3):
    return mix(color, WHITE, part)


def darker(color, part=0.3):
    return mix(color, INK, part)


def greyed(color):
    tone = 0.3 * color[0] + 0.55 * color[1] + 0.15 * color[2]
    return mix((tone, tone, tone), GREY, 0.35)


def paint_with(ctx, color, alpha=1.0):
    ctx.set_source_rgba(*color, alpha)


# Gradients. Stops: colours, or (place, colour, alpha).

def _stops(gradient, stops):
    for i, stop in enumerate(stops):
        if len(stop) == 3 and isinstance(stop[1], tuple):
            gradient.add_color_stop_rgba(stop[0], *stop[1], stop[2])
        else:
            gradient.add_color_stop_rgb(i / max(1, len(stops) - 1), *stop)
    return gradient


def line_gradient(x0, y0, x1, y1, *stops):
    return _stops(cairo.LinearGradient(x0, y0, x1, y1), stops)


def glow_gradient(x, y, radius, *stops):
    """From the middle outwards."""
    return _stops(cairo.RadialGradient(x, y, 0, x, y, radius), stops)


# Shapes: each adds a closed path.

def rounded(ctx, x, y, w, h, r):
    r = max(0.0, min(r, w / 2, h / 2))
    ctx.new_sub_path()
    ctx.arc(x + w - r, y + r, r, -math.pi / 2, 0)
    ctx.arc(x + w - r, y + h - r, r, 0, math.pi / 2)
    ctx.arc(x + r, y + h - r, r, math.pi / 2, math.pi)
    ctx.arc(x + r, y + r, r, math.pi, math.pi * 1.5)
    ctx.close_path()


def ellipse(ctx, x, y, rx, ry=None):
    ctx.save()
    ctx.translate(x, y)
    ctx.scale(rx, ry or rx)
    ctx.new_sub_path()
    ctx.arc(0, 0, 1, 0, math.tau)
    ctx.close_path()
    ctx.restore()


def polygon(ctx, *points):
    ctx.move_to(*points[0])
    for point in points[1:]:
        ctx.line_to(*point)
    ctx.close_path()


def star(ctx, x, y, r, points=5, inner=0.45, turn=0.0):
    polygon(ctx, *((x + (r if i % 2 == 0 else r * inner) * math.sin(turn + math.pi * i / points),
                    y - (r if i % 2 == 0 else r * inner) * math.cos(turn + math.pi * i / points))
                   for i in range(points * 2)))


# Light on the current path.

def soft_shadow(ctx, blur=3.0, drop=1.5, alpha=0.5, color=INK):
    """A soft edge of shadow (or, with a light colour and drop 0, of glow) round the path. Draw it before the fill."""
    path = ctx.copy_path()
    ctx.save()
    ctx.new_path()
    ctx.translate(0, drop)
    ctx.append_path(path)
    steps = 6
    ctx.set_line_join(cairo.LINE_JOIN_ROUND)
    ctx.set_source_rgba(*color, 1 - (1 - alpha) ** (1 / steps))
    for i in range(steps):
        ctx.set_line_width(2 * blur * (i + 1) / steps)
        ctx.stroke_preserve()
    ctx.set_source_rgba(*color, alpha)
    ctx.fill()
    ctx.restore()
    ctx.append_path(path)


def fill_lit(ctx, color, contrast=0.25):
    """Fills the path: lighter above, darker below."""
    _, top, _, bottom = ctx.path_extents()
    ctx.set_source(line_gradient(0, top, 0, bottom, lighter(color, contrast), color, darker(color, contrast)))
    ctx.fill_preserve()


def fill_round(ctx, color, contrast=0.45):
    """Fills the path like a ball lit from the upper left."""
    left, top, right, bottom = ctx.path_extents()
    x, y, size = left + (right - left) * 0.35, top + (bottom - top) * 0.3, max(right - left, bottom - top) * 0.8
    ctx.set_source(glow_gradient(x, y, size, lighter(color, contrast), color, darker(color, contrast)))
    ctx.fill_preserve()


def gloss(ctx, alpha=0.35, part=0.5):
    """A shine over the upper part of the path."""
    left, top, right, bottom = ctx.path_extents()
    path = ctx.copy_path()
    ctx.save()
    ctx.clip()
    edge = top + (bottom - top) * part
    ctx.set_source(line_gradient(0, top, 0, edge, (0, WHITE, alpha), (1, WHITE, alpha * 0.25)))
    ctx.rectangle(left, top, right - left, edge - top)
    ctx.fill()
    ctx.restore()
    ctx.append_path(path)


def outline(ctx, width=1.0, color=INK, alpha=1.0):
    ctx.set_line_join(cairo.LINE_JOIN_ROUND)
    ctx.set_line_cap(cairo.LINE_CAP_ROUND)
    ctx.set_line_width(width)
    ctx.set_source_rgba(*color, alpha)
    ctx.stroke_preserve()


def rim(ctx, color=GOLD, width=2.0):
    """A metal rim on the path: dark edge, then the colour, light above and dark below."""
    _, top, _, bottom = ctx.path_extents()
    outline(ctx, width + 1.4)
    ctx.set_line_width(width)
    ctx.set_source(line_gradient(0, top, 0, bottom, lighter(color, 0.55), color, darker(color, 0.35)))
    ctx.stroke_preserve()


# Words

TEXT = "Lato Black"             # small and narrow places
DISPLAY = "League Spartan Black"  # titles, buttons, numbers


def text(ctx, words, x, y, w, h, fill=(GOLD_LIGHT, GOLD), edge=INK, font=TEXT, align=0.5, size=None, glow=None, slant=0.0):
    """Words with a dark edge, as large as the box allows and at most `size`; a line break starts a new line.

    `fill` is one colour or the colours of a gradient from the top to the foot of the letters; `align` 0 is left, 1 right.
    Letters are narrowed a little before they get smaller.
    """
    lines = words.split("\n")
    ctx.save()
    ctx.new_path()
    ctx.select_font_face(font)
    options = cairo.FontOptions()
    options.set_hint_style(cairo.HINT_STYLE_NONE)
    options.set_hint_metrics(cairo.HINT_METRICS_OFF)
    ctx.set_font_options(options)
    ctx.set_font_size(1)
    border, spacing = 0.14, 1.2
    high = -ctx.text_extents("H").y_bearing
    low = 0.2 if re.search("[a-z,;Q()]", lines[-1]) else 0.02  # all small letters count alike, so that neighbours match
    widest = max(ctx.text_extents(line).width for line in lines) + slant * high + border
    block = high + spacing * (len(lines) - 1)
    by_height = min(h / (block + low + border), size or 1000)
    narrow = min(1.0, max(0.8, w / (widest * by_height)))
    size = min(by_height, w / (widest * narrow))
    edge_width = max(0.9, size * border) if edge else 0
    foot = min(y + (h + block * size) / 2, y + h - low * size - edge_width / 2) - spacing * size * (len(lines) - 1)
    ctx.translate(x + w * align, foot)
    ctx.scale(narrow, 1)
    ctx.set_font_size(size)
    for i, line in enumerate(lines):
        extents = ctx.text_extents(line)
        ctx.save()
        ctx.translate(edge_width * (0.5 - align) - (extents.width + slant * high * size) * align - extents.x_bearing,
                      i * size * spacing)
        ctx.transform(cairo.Matrix(1, 0, -slant, 1, 0, 0))
        ctx.move_to(0, 0)
        ctx.text_path(line)
        if glow:
            outline(ctx, edge_width * 2.6, glow, 0.25)
            outline(ctx, edge_width * 1.9, glow, 0.45)
        if edge:
            outline(ctx, edge_width, edge)
        if isinstance(fill[0], tuple):
            ctx.set_source(line_gradient(0, -high * size, 0, 0, *fill))
        else:
            ctx.set_source_rgb(*fill)
        ctx.fill()
        ctx.restore()
    ctx.restore()
