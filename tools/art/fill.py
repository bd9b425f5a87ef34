"""What fills a track."""
from palette import *


def energy(ctx, w, h):
    rounded(ctx, 2, 2, w - 4, h - 4, 6)
    ctx.set_source(line_gradient(0, 0, 0, h, (0, ICE, 0.7), (0.12, rgb("4fb6ff"), 0.5), (1, BLUE, 0.65)))
    ctx.fill_preserve()
    outline(ctx, 4, ICE, 0.35)
    outline(ctx, 1.5, WHITE, 0.8)
    ctx.new_path()


def paint(ctx, w, h, entry):
    if entry.name == "card_hero/card_energy.png":
        return energy(ctx, w, h)
    remark = entry.remark
    length = w - 7 if "last 7 at the right clear" in remark else w
    color = GOLD if "scroll thumb" in remark else lighter(named(remark, GREEN), 0.08)
    rounded(ctx, 0, 0, length, h, min(w, h) / 2)
    if "pink to gold" in remark:
        ctx.set_source(line_gradient(0, 0, w, 0, PINK, ORANGE, YELLOW))
    elif w > h:
        ctx.set_source(line_gradient(0, 0, 0, h, lighter(color, 0.3), color, darker(color, 0.35)))
    else:
        ctx.set_source(line_gradient(0, 0, w, 0, lighter(color, 0.4), color, darker(color, 0.35)))
    ctx.fill_preserve()
    if w > h:
        gloss(ctx, 0.55, 0.45)
    ctx.new_path()
