"""Grounds in the look of the game: dark slots sunk into leather plates, held by golden rims."""
from palette import *

GROUND = rgb("32405f")   # of windows
ROW = rgb("8a5a36")      # of list rows
SLOT = rgb("1c1620")     # of slots and fields


def slot(ctx, x, y, w, h, color=SLOT, edge=None, r=None, alpha=0.88):
    """A hollow: shadow along its upper edge, light along the lower one."""
    r = min(h / 2, 5) if r is None else r
    rounded(ctx, x + 0.5, y + 0.5, w - 1, h - 1, r)
    ctx.set_source(line_gradient(0, y, 0, y + h, (0, darker(color, 0.5), alpha), (min(0.3, 6 / h), color, alpha),
                                 (1, lighter(color, 0.08), alpha)))
    ctx.fill_preserve()
    ctx.set_line_width(1)
    if edge:
        ctx.set_source(line_gradient(0, y, 0, y + h, lighter(edge, 0.35), edge, darker(edge, 0.3)))
    else:
        ctx.set_source(line_gradient(0, y, 0, y + h, (0, INK, 0.9), (0.5, INK, 0.4), (1, lighter(OAK, 0.3), 0.55)))
    ctx.stroke()


def plate(ctx, x, y, w, h, color=ROW, edge=GOLD_DARK, r=5):
    """A raised plate with a thin rim and a bevel."""
    rounded(ctx, x + 1, y + 1, w - 2, h - 2.5, r)
    soft_shadow(ctx, 0.8, 1, 0.45)
    ctx.set_source(line_gradient(0, y, 0, y + h, lighter(color, 0.16), (color), darker(color, 0.22)))
    ctx.fill_preserve()
    outline(ctx, 1.4, darker(edge, 0.55))
    ctx.new_path()
    rounded(ctx, x + 2.2, y + 2.2, w - 4.4, h - 4.9, max(1, r - 1.2))
    ctx.set_line_width(1)
    ctx.set_source(line_gradient(0, y, 0, y + h, (0, lighter(edge, 0.6), 0.95), (0.5, edge, 0.7), (1, darker(edge, 0.2), 0.7)))
    ctx.stroke()


def strip(ctx, x, y, w, h, color=SLOT, alpha=0.8, lines=None):
    """A band that fades out at both ends, with thin lines above and below when a colour is given."""
    ctx.rectangle(x, y, w, h)
    ctx.set_source(line_gradient(x, 0, x + w, 0, (0, color, 0), (0.18, color, alpha), (0.82, color, alpha), (1, color, 0)))
    ctx.fill()
    if lines:
        for at in (y, y + h - 1):
            ctx.rectangle(x, at, w, 1)
            ctx.set_source(line_gradient(x, 0, x + w, 0, (0, lines, 0), (0.3, lines, 1), (0.7, lines, 1), (1, lines, 0)))
            ctx.fill()


def ribbon(ctx, x, y, w, h, color=RED):
    """A banner with folded ends."""
    end, drop = min(h * 0.8, w * 0.14), h * 0.16
    for side in (0, 1):
        ctx.save()
        if side:
            ctx.translate(2 * x + w, 0)
            ctx.scale(-1, 1)
        polygon(ctx, (x + 0.5, y + drop), (x + end * 1.35, y + drop), (x + end * 1.35, y + h - 0.5), (x + 0.5, y + h - 0.5),
                (x + end * 0.45, y + drop + (h - drop) / 2))
        fill_lit(ctx, darker(color, 0.35))
        outline(ctx)
        ctx.new_path()
        ctx.restore()
    ctx.rectangle(x + end * 0.8, y + 0.5, w - end * 1.6, h - drop)
    fill_lit(ctx, color, 0.2)
    outline(ctx)
    ctx.new_path()
    for at in (y + 2, y + h - drop - 2.5):
        ctx.rectangle(x + end * 0.8 + 0.5, at, w - end * 1.6 - 1, 0.9)
        paint_with(ctx, GOLD_LIGHT, 0.7)
        ctx.fill()


def parchment(ctx, x, y, w, h, r=4):
    rounded(ctx, x + 1, y + 1, w - 2, h - 2.5, r)
    soft_shadow(ctx, 0.8, 1, 0.45)
    ctx.set_source(line_gradient(0, y, 0, y + h, lighter(PARCHMENT, 0.35), PARCHMENT, darker(PARCHMENT, 0.12)))
    ctx.fill_preserve()
    outline(ctx, 1.4, darker(LEATHER, 0.3))
    ctx.new_path()
    rounded(ctx, x + 3, y + 3, w - 6, h - 6.5, max(1, r - 1.5))
    outline(ctx, 0.8, LEATHER, 0.45)
    ctx.new_path()


def stud(ctx, x, y, size=4):
    polygon(ctx, (x, y - size), (x + size, y), (x, y + size), (x - size, y))
    fill_lit(ctx, GOLD, 0.5)
    outline(ctx, 0.9)
    ctx.new_path()


def window(ctx, x, y, w, h, color=GROUND, edge=GOLD, r=9, width=4, studs=True):
    """A board with a broad golden rim. Its middle is plain between 40 below the top and 40 above the foot, so that pieces
    of it join and stretch there: draw a piece as a part of a tall window."""
    inset = width / 2 + 1
    rounded(ctx, x + inset, y + inset, w - 2 * inset, h - 2 * inset, r)
    near = min(0.5, 40 / h)
    ctx.set_source(line_gradient(0, y, 0, y + h, (0, lighter(color, 0.14), 1), (near, color, 1), (1 - near, color, 1),
                                 (1, darker(color, 0.3), 1)))
    ctx.fill_preserve()
    for alpha, shade_width in ((0.1, width + 14), (0.12, width + 9), (0.16, width + 5)):  # the rim's shadow on the ground
        path = ctx.copy_path()
        ctx.save()
        ctx.clip()
        ctx.append_path(path)
        outline(ctx, shade_width, INK, alpha)
        ctx.restore()
        ctx.new_path()
        ctx.append_path(path)
    outline(ctx, width + 2)
    ctx.set_line_width(width)
    ctx.set_source(line_gradient(0, y, 0, y + h, (0, lighter(edge, 0.4), 1), (near, edge, 1), (1 - near, edge, 1),
                                 (1, darker(edge, 0.3), 1)))
    ctx.stroke_preserve()
    ctx.set_line_width(width * 0.3)
    paint_with(ctx, lighter(edge, 0.75), 0.8)
    ctx.stroke_preserve()
    ctx.new_path()
    if studs:
        size = width * 1.25
        for at_x in (x + inset + 2, x + w - inset - 2):
            for at_y in (y + inset + 2, y + h - inset - 2):
                stud(ctx, at_x, at_y, size)


def heading(ctx, x, y, w, h, color=rgb("8c2f22")):
    """The band that carries a title: a ribbon between two golden lines."""
    ctx.rectangle(x, y, w, h)
    ctx.set_source(line_gradient(x, 0, x + w, 0, (0, color, 0), (0.2, color, 0.95), (0.5, lighter(color, 0.15), 1),
                                 (0.8, color, 0.95),
                                 (1, color, 0)))
    ctx.fill()
    strip(ctx, x, y, w, h, color, 0, GOLD)


def bubble(ctx, x, y, w, h, point, tip, color=CREAM):
    """A speech bubble; its tail begins at `point` on the edge and ends in `tip`."""
    (px, py), wide = point, min(8, h / 4)
    rounded(ctx, x + 1, y + 1, w - 2, h - 2, min(8, h / 2.5))
    outline(ctx, 2.4)
    ctx.new_path()
    along = (0, wide / 2) if abs(px - x) < 3 or abs(px - x - w) < 3 else (wide / 2, 0)
    tail = ((px - along[0], py - along[1]), tip, (px + along[0], py + along[1]))
    polygon(ctx, *tail)
    outline(ctx, 2.4)
    ctx.new_path()
    rounded(ctx, x + 1, y + 1, w - 2, h - 2, min(8, h / 2.5))
    ctx.set_source(line_gradient(0, y, 0, y + h, WHITE, color, darker(color, 0.1)))
    ctx.fill()
    polygon(ctx, *tail)
    paint_with(ctx, color)
    ctx.fill()
