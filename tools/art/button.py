"""Things to press: a body that stands on a dark lip, sinks when pressed, and turns grey when it can not be used."""
import math
import re

from frame import glow_ring
from marks import mark
from palette import *
from plates import *

CRIMSON = rgb("b5342a")
GOLDEN = rgb("e79a22")


def body(ctx, x, y, w, h, color=CRIMSON, edge=GOLD, r=7, pressed=False, dull=False):
    """A rounded key; its face ends two units above the foot, or one when pressed."""
    if dull:
        color, edge = greyed(color), lighter(GREY, 0.2)
    lip = 1 if pressed else 3
    rounded(ctx, x + 0.8, y + 0.8, w - 1.6, h - 1.6, r)
    paint_with(ctx, INK)
    ctx.fill()
    rounded(ctx, x + 1.4, y + 2.4, w - 2.8, h - 4, r - 0.8)
    paint_with(ctx, darker(edge, 0.55))
    ctx.fill()
    top = y + (2.6 if pressed else 1.4)
    high = h - 1.6 - lip - (top - y)
    rounded(ctx, x + 1.4, top, w - 2.8, high, r - 0.8)
    ctx.set_source(line_gradient(0, top, 0, top + high, lighter(edge, 0.6), edge, darker(edge, 0.25)))
    ctx.fill()
    rounded(ctx, x + 3.2, top + 1.8, w - 6.4, high - 3.6, max(1, r - 2.4))
    if pressed:
        ctx.set_source(line_gradient(0, top, 0, top + high, darker(color, 0.55), darker(color, 0.35)))
        ctx.fill()
    else:
        ctx.set_source(line_gradient(0, top, 0, top + high, lighter(color, 0.28), color, darker(color, 0.3)))
        ctx.fill_preserve()
        gloss(ctx, 0.3, min(0.46, 20 / h))
        ctx.new_path()


def knob(ctx, x, y, r, color=CRIMSON, edge=GOLD, pressed=False, dull=False):
    """A round key."""
    if dull:
        color, edge = greyed(color), lighter(GREY, 0.2)
    ellipse(ctx, x, y, r - 0.6)
    paint_with(ctx, INK)
    ctx.fill()
    ellipse(ctx, x, y + 0.5, r - 1.4)
    ctx.set_source(line_gradient(0, y - r, 0, y + r, lighter(edge, 0.6), edge, darker(edge, 0.5)))
    ctx.fill()
    ellipse(ctx, x, y - (0 if pressed else 0.6), r * 0.82 - 1.4)
    fill_lit(ctx, darker(color, 0.4) if pressed else color, 0.1 if pressed else 0.3)
    if not pressed:
        gloss(ctx, 0.35)
    ctx.new_path()


def picture_key(ctx, w, h, entry, color, marks, plain, pressed=False):
    """A large key with a scene of marks above a plain strip for words."""
    body(ctx, 0, 0, w, h, color, r=9, pressed=pressed)
    space = h - plain - 4
    ctx.save()
    rounded(ctx, 4, 4, w - 8, h - 10, 6)
    ctx.clip()
    ctx.set_source(glow_gradient(w / 2, space * 0.55, w * 0.5, (0, lighter(color, 0.6), 0.1 if pressed else 0.75), (1, color, 0)))
    ctx.rectangle(0, 0, w, h)
    ctx.fill()
    ctx.rectangle(0, h - plain - 2, w, plain)
    paint_with(ctx, INK, 0.35)
    ctx.fill()
    ctx.restore()
    for name, x, y, size, *rest in marks:
        mark(ctx, name, w * x, 4 + space * y, space * size, *rest)
    if pressed:
        rounded(ctx, 3, 3, w - 6, h - 7, 7)
        paint_with(ctx, INK, 0.35)
        ctx.fill()


# Buttons in the home menu and other large ones: colour, marks (name, place and size in the upper part), height of the words.
SCENES = {
    "homeMenu_bg_blacksmith": (OAK, [("anvil", 0.5, 0.52, 0.95)], 28),
    "homeMenu_bg_equipment": (OAK, [("bag", 0.5, 0.52, 0.95)], 28),
    "homeMenu_bg_heroEvolve": (OAK, [("arm", 0.5, 0.52, 0.95)], 28),
    "homeMenu_bg_heroUpgarde": (OAK, [("helmet", 0.42, 0.52, 0.92), ("up", 0.76, 0.45, 0.6)], 28),
    "homeMenu_bg_skills": (OAK, [("book", 0.5, 0.52, 0.98)], 28),
    "homeMenu_bg_tavern": (OAK, [("mug", 0.5, 0.52, 0.95)], 28),
    "mall_pay_button_unselected": (BLUE, [("chest", 0.5, 0.52, 1.0, "diamond")], 26),
    "mall_surprise_button_unselected": (CRIMSON, [("lantern", 0.76, 0.45, 0.8), ("gift", 0.32, 0.58, 0.72),
                                                  ("gift", 0.52, 0.62, 0.62, PURPLE)], 26),
    "pvp_inte_start_battle": (CRIMSON, [("swords", 0.5, 0.5, 0.98)], 26),
    "pvp_inte_start_qua": (PURPLE, [("laurel", 0.5, 0.5, 1.15), ("swords", 0.5, 0.46, 0.7)], 26),
    "pvp_inte_start_rank": (BLUE, [("podium", 0.5, 0.52, 1.0, rgb("c0783a"))], 26),
}

# Wide picture rows: colour and marks at the right, in units from the right end and the middle.
BANNERS = {
    "fairyland_explore_cell.png": (TEAL, [("toadstool", 104, 14, 34, PURPLE), ("toadstool", 62, 4, 58), ("toadstool", 24, 18, 26, GOLD)]),
    "msw_pvp_bg.png": (PURPLE, [("tower", 68, 0, 44), ("tower", 42, -5, 52), ("flag", 92, 4, 32, BLUE),
                                ("flag", 18, 4, 30, GREEN)]),
    "pvp_duihua3.png": (GREEN, [("laurel", 50, -12, 48), ("coin", 50, -14, 26)]),
    "pvp_huangdiban.png": (GOLDEN, [("helmet", 72, -3, 44), ("helmet", 26, -3, 44, rgb("c9584a")), ("swords", 49, -10, 30)]),
    "pvp_huangdiban1.png": (BLUE, [("flag", 62, 3, 38), ("flag", 26, 3, 38, GOLD), ("crown", 45, 8, 28)]),
    "pvp_inte_findbattle1.png": (GOLDEN, [("laurel", 50, 0, 70), ("swords", 50, -4, 44)]),
    "pvp_inte_findbattle2.png": (STEEL, [("laurel", 50, 0, 70, SILVER), ("swords", 50, -4, 44)]),
    "pvp_inte_findbattle3.png": (BRONZE, [("laurel", 50, 0, 70, rgb("d98d52")), ("swords", 50, -4, 44)]),
    "pvp_pipei.png": (CRIMSON, [("swords", 36, 0, 36)]),
    "pvp_zongbang.png": (PURPLE, [("podium", 36, 0, 36, rgb("c0783a"))]),
}


def banner(ctx, w, h, entry):
    color, marks = BANNERS[entry.name]
    plate(ctx, 0, 0, w, h, darker(color, 0.35), GOLD, 8)
    ctx.save()
    rounded(ctx, 3, 3, w - 6, h - 7, 6)
    ctx.clip()
    x = w - marks[0][1]
    ctx.set_source(glow_gradient(x, h / 2, h * 1.1, (0, lighter(color, 0.5), 0.85), (0.6, color, 0.4), (1, color, 0)))
    ctx.paint()
    for i in range(7):  # rays behind the marks
        angle = -2.7 + i * 0.38
        polygon(ctx, (x, h / 2), (x + 300 * math.cos(angle), h / 2 + 300 * math.sin(angle)),
                (x + 300 * math.cos(angle + 0.16), h / 2 + 300 * math.sin(angle + 0.16)))
    paint_with(ctx, WHITE, 0.07)
    ctx.fill()
    for name, from_right, down, size, *rest in marks:
        mark(ctx, name, w - from_right, h / 2 + down, size, *rest)
    ctx.rectangle(0, h - 26, w, 26)
    ctx.set_source(line_gradient(0, h - 26, 0, h, (0, INK, 0), (1, INK, 0.5)))
    ctx.fill()
    ctx.restore()
    if entry.caption:
        text(ctx, entry.caption, 7, 8, 140, 26, font=DISPLAY, align=0, size=20)
    if "Win and Loss" in entry.remark:
        for words, right in (("Win", 30), ("Loss", 92)):
            text(ctx, words, right - 26, h - 26, 26, 13, fill=(WHITE, PARCHMENT), align=1)
            slot(ctx, right + 1, h - 27, 28, 15, alpha=0.6)


def carnival(ctx, w, h, entry):
    grand = "purple" in entry.remark
    picture_key(ctx, w, h, entry, PURPLE if grand else BLUE, [] if grand else [("chest", 0.5, 0.64, 0.62)], 42)
    text(ctx, entry.caption, 8, 8, w - 16, 22, font=DISPLAY)


def stone_platform(ctx, w, h, entry):
    for y, color in ((h - 20, darker(STONE, 0.4)), (h - 26, STONE)):
        ellipse(ctx, w / 2, y, w / 2 - 2, 17)
        fill_lit(ctx, color)
        outline(ctx, 1.6)
        ctx.new_path()
    ellipse(ctx, w / 2, h - 27, w / 2 - 9, 12)
    outline(ctx, 1.6, GOLD, 0.8)
    ctx.new_path()


def speech(ctx, w, h, entry):
    bubble(ctx, 1, 1, w - 2, h - 8, (16, h - 8), (9, h - 1))


def grip(ctx, w, h, entry):
    body(ctx, -8, 0, w + 8, h, r=8)


def account(ctx, w, h, entry):
    blue = entry.remark.startswith("blue")
    body(ctx, 0, 0, w, h, BLUE if blue else CRIMSON)
    mark(ctx, "friends" if blue else "gold_star", 20, h / 2 - 1, 25)


def market_stall(ctx, w, h, entry):
    ctx.rectangle(12, 16, w - 24, 20)
    fill_lit(ctx, WALNUT)
    outline(ctx, 1.4)
    ctx.new_path()
    for i in range(8):
        x = 8 + i * (w - 16) / 8
        rounded(ctx, x, 2, (w - 16) / 8, 17, 3)
        fill_lit(ctx, RED if i % 2 else CREAM)
        outline(ctx, 1)
        ctx.new_path()
    ribbon(ctx, 0, h - 17, w, 16, darker(OAK, 0.25))
    text(ctx, entry.caption, 10, h - 17, w - 20, 14)


def rules(ctx, w, h, entry):
    knob(ctx, w / 2, h / 2, w / 2, TEAL)
    mark(ctx, "book", w / 2, h / 2 - 3, w * 0.58)
    text(ctx, entry.caption, 6, h - 15, w - 12, 14)


def fight(ctx, w, h, entry):
    knob(ctx, w / 2, h / 2, w / 2)
    mark(ctx, "swords", w / 2, h * 0.38, w * 0.5)
    text(ctx, entry.caption, 3, h * 0.6, w - 6, 13)


def parade(ctx, w, h, entry):
    knob(ctx, w / 2, h / 2, w / 2, BLUE)
    mark(ctx, "flag", w / 2 + 1, h / 2 - 2, w * 0.55)


def round_sign(name):
    def paint_sign(ctx, w, h, entry):
        knob(ctx, w / 2, h / 2, w / 2, TEAL if "teal" in entry.remark else CRIMSON)
        mark(ctx, name, w / 2, h / 2 - 1, w * 0.55)
    return paint_sign


def tab(ctx, w, h, entry):
    """A tab that stands on the strip below it."""
    lit = "bright" in entry.remark
    rounded(ctx, 0.8, 0.8 if lit else 2.8, w - 1.6, h + 10, 7)
    ctx.set_source(line_gradient(0, 0, 0, h, *((lighter(CRIMSON, 0.35), CRIMSON, darker(CRIMSON, 0.2)) if lit else
                                               (lighter(GROUND, 0.1), darker(GROUND, 0.35)))))
    ctx.fill_preserve()
    rim(ctx, GOLD if lit else GOLD_DARK, 1.8 if lit else 1)
    ctx.new_path()


SPECIAL = {
    "carnival/left.png": carnival, "carnival/right.png": carnival, "guild_main_otherGuld.png": stone_platform,
    "atk_detail_talking_box.png": speech, "bg_chat_frame_handle.png": grip, "other/account_FB_BG.png": account,
    "other/account_KZ_BG.png": account, "fairyland_mystery_shop.png": market_stall, "fairyland_play_intro.png": rules,
    "pvp_battle_pk.png": fight, "friend_parade_icon.png": parade, "share/fackbookbt.png": round_sign("friends"),
    "share/morvelbt.png": round_sign("gold_star"),
    "bg_btn_normal.png": tab, "bg_btn_selected.png": tab, "bg_tab_btn_normal.png": tab, "bg_tab_btn_selected.png": tab,
}


def state(remark):
    """(pressed, dull) as the description says."""
    return bool(re.search(r"pressed", remark)), bool(re.search(r"grey(ed)?\b|dull|not ready", remark))


def color_of(remark):
    if re.search("dark red|blank", remark) and "green" not in remark:
        return CRIMSON
    if "grey-blue" in remark or "steel blue" in remark:
        return rgb("5d83ad")
    color = named(remark, CRIMSON)
    return {GOLD: GOLDEN, RED: CRIMSON, INK: GROUND, WALNUT: GROUND}.get(color, color)


def paint(ctx, w, h, entry):
    remark, words = entry.remark, entry.caption
    pressed, dull = state(remark)
    scene = entry.name.removesuffix(".png").removesuffix("_pressed").removesuffix("_tap")
    if scene in SCENES:
        color, marks, plain = SCENES[scene]
        return picture_key(ctx, w, h, entry, color, marks, plain, pressed)
    if entry.name in BANNERS:
        return banner(ctx, w, h, entry)
    if entry.name in SPECIAL:
        return SPECIAL[entry.name](ctx, w, h, entry)
    color = color_of(remark)
    if words == "+":
        return mark(ctx, "plus", w / 2, h / 2, min(w, h) * 0.95)
    if re.search(r"\bround\b", remark):
        lit = "lit," in remark
        knob(ctx, w / 2, h / 2, min(w, h) / 2, GOLDEN if "slider" in remark or lit else color, dull=dull)
        if lit:
            glow_ring(ctx, 0, 0, w, h, width=7, r=w / 2)
    elif "row for one fight" in remark or "dark plate" in remark:
        plate(ctx, 0, 0, w, h, greyed(ROW) if dull else GROUND if "dark" in remark else ROW, GREY if dull else GOLD)
    else:
        body(ctx, 0, 0, w, h, color, pressed=pressed, dull=dull and "grey-blue" not in remark, r=min(7, h / 3))
    if words:
        side = max(5, w * 0.08)
        text(ctx, words, side, h * 0.14, w - 2 * side, h * 0.66, fill=(WHITE, SILVER) if dull else (WHITE, GOLD_LIGHT, GOLD),
             size=17, font=DISPLAY if h > 36 else TEXT)
