"""Faces of heroes, filling their picture; they lie under a rim."""
from frame import ring
from hero import *
from portrait import unknown

GROUNDS = {1: rgb("7a3a34"), 2: rgb("3a6a48"), 3: rgb("4a3f86")}


def ground(ctx, w, h, color):
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(glow_gradient(w / 2, h * 0.45, h * 0.65, lighter(color, 0.4), color, darker(color, 0.5)))
    ctx.fill()


def face(ctx, w, h, who):
    ctx.save()
    ctx.translate(w / 2, h * 0.56)
    ctx.scale(w / 46, w / 46)
    body(ctx, who)
    head(ctx, who)
    ctx.restore()


def paint(ctx, w, h, entry):
    if entry.value:
        who = hero(entry.value)
        ground(ctx, w, h, GROUNDS[who.kind])
        face(ctx, w, h, who)
    else:
        rounded(ctx, 0, 0, w, h, 4)
        ctx.clip()
        ground(ctx, w, h, rgb("45465a"))
        unknown(ctx, w, h, lambda: face(ctx, w, h, hero("1001111")))
        if "rim" in entry.remark:
            ring(ctx, 0, 0, w, h, GREY, 3, 4)
