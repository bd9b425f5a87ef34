"""What adorns: plates under buttons, pennants, lines, lamps, wings, emblems."""
import math
import random
import re


from hero import EDGE, cell, curve, head, hero, weapon
from mask import PIECES
from palette import *
from plates import GROUND, ribbon, strip, stud
from things import thing

METALS = {"bronze": BRONZE, "silver": SILVER, "golden": GOLD, "gold": GOLD}


def metal(remark):
    return next((color for word, color in METALS.items() if word in remark), GOLD)


def dividing_line(ctx, w, h, entry):
    strip(ctx, 0, h / 2 - 0.5, w, 1, GOLD, 0.9)
    if h > 5:
        stud(ctx, w / 2, h / 2, min(3, h / 2 - 0.5))


def ranks_left_out(ctx, w, h, entry):
    strip(ctx, 0, h / 2 - 0.5, w, 1, GOLD, 0.8)
    for x in (-12, 0, 12):
        ellipse(ctx, w / 2 + x, h / 2, 3)
        cell(ctx, GOLD, 0.8)


def three_dots(ctx, w, h, entry):
    for x in (2.8, 8.4, 14):
        ellipse(ctx, x, h / 2, 1.5)
    paint_with(ctx, CREAM)
    ctx.fill()


def page_dot(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 1)
    cell(ctx, GOLD if "gold" in entry.remark else rgb("3a3440"), 1, 0.5)


def red_stroke(ctx, w, h, entry):
    ctx.move_to(2, h - 2.5)
    ctx.line_to(w - 2, 2.5)
    outline(ctx, 3)
    outline(ctx, 1.8, RED)
    ctx.new_path()


def corner_plate(ctx, w, h, entry):
    """Sits in the upper right corner and carries a round button."""
    ctx.move_to(w, 0)
    ctx.line_to(0, 0)
    ctx.curve_to(w * 0.14, h * 0.2, w * 0.05, h * 0.6, w * 0.4, h * 0.88)
    ctx.curve_to(w * 0.6, h, w * 0.86, h * 0.94, w, h)
    ctx.close_path()
    fill_lit(ctx, GROUND)
    outline(ctx, 4)
    ctx.set_line_width(2.2)
    ctx.set_source(line_gradient(0, 0, 0, h, GOLD_LIGHT, GOLD, GOLD_DARK))
    ctx.stroke()


def switch_plate(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 2)
    fill_lit(ctx, GROUND)
    rim(ctx, GOLD, 2.4)
    ctx.new_path()


def scroll_work(ctx, w, h, entry):
    for i, (x, r) in enumerate(((10, 5.5), (26, 4.5), (39, 3.5))):
        ctx.arc(x, h / 2, r, 0.6 if i % 2 else 3.6, 5.4 if i % 2 else 8.6)
        ctx.line_to(x + 13, h / 2 + (2 if i % 2 else -2))
        outline(ctx, 3)
        outline(ctx, 1.8, GOLD)
        ctx.new_path()


def pennant(ctx, w, h, entry):
    """Hangs at the foot of a card."""
    plain = "fringe" not in entry.remark
    color = quality(entry) if plain else RED
    edge = GOLD if plain else metal(entry.remark)
    polygon(ctx, (4, 1), (w - 4, 1), (w - 4, h * 0.72), (w / 2, h - 2), (4, h * 0.72))
    cell(ctx, darker(color, 0.1), 1.6, 0.35)
    polygon(ctx, (7, 4), (w - 7, 4), (w - 7, h * 0.68), (w / 2, h - 6), (7, h * 0.68))
    outline(ctx, 1.2, edge)
    ctx.new_path()
    rounded(ctx, 1, 0.5, w - 2, 4.5, 2)
    cell(ctx, edge, 1.2, 0.5)
    if not plain:
        for i in range(9):
            x = 5 + i * (w - 10) / 8
            y = h * 0.72 + (1 - abs(i - 4) / 4) * h * 0.22
            ctx.rectangle(x - 1, y - 1, 2, 4)
        cell(ctx, edge, 0.8)


def streamer(ctx, w, h, entry):
    color = metal(entry.remark)
    for side in (-1, 1):
        curve(ctx, (w / 2, h * 0.2), (w / 2 + side * w * 0.2, -h * 0.1), (w / 2 + side * w * 0.3, h * 0.5),
              (w / 2 + side * (w / 2 - 2), h * 0.2),
              (w / 2 + side * (w / 2 - 8), h * 0.4), (w / 2 + side * (w / 2 - 7), h * 0.5),
              (w / 2 + side * (w / 2 - 3), h * 0.72),
              (w / 2 + side * w * 0.3, h * 0.96), (w / 2 + side * w * 0.2, h * 0.4), (w / 2, h * 0.72))
        cell(ctx, color, 1.4, 0.45)


def cracks(ctx, w, h, entry):
    """The lines between the pieces of a broken card."""
    count = int(entry.value)
    for points in PIECES[count]:
        polygon(ctx, *((x * w, y * h) for x, y in points))
    ctx.save()
    path = ctx.copy_path()
    ctx.new_path()
    ctx.rectangle(2, 2, w - 4, h - 4)
    ctx.clip()
    ctx.append_path(path)
    wide = 2.2 if w > 80 else 1.1
    outline(ctx, wide + 1.6, INK, 0.5)
    outline(ctx, wide, WHITE)
    ctx.restore()
    ctx.new_path()


def worn(ctx, w, h, entry):
    for points in (((4, 12), (16, 18), (22, 30), (36, 33), (46, 44)), ((22, 30), (18, 40), (8, 46)),
                   ((16, 18), (24, 8), (38, 4)), ((36, 33), (44, 22))):
        ctx.move_to(*points[0])
        for point in points[1:]:
            ctx.line_to(*point)
    outline(ctx, 2.6, INK, 0.7)
    outline(ctx, 1.2, WHITE)
    ctx.new_path()


def chains(ctx, w, h, entry):
    for a, b in (((5, 7), (w - 5, h - 9)), ((w - 5, 7), (5, h - 9))):
        for i in range(8):
            x, y = a[0] + (b[0] - a[0]) * i / 7, a[1] + (b[1] - a[1]) * i / 7
            ellipse(ctx, x, y, 4.6 if i % 2 else 3, 3 if i % 2 else 4.6)
            outline(ctx, 3.4)
            outline(ctx, 1.8, STEEL)
            ctx.new_path()
    thing(ctx, "padlock", w / 2, h / 2, 28)


def firecrackers(ctx, w, h, entry):
    ctx.move_to(w / 2, 0)
    ctx.line_to(w / 2, h)
    outline(ctx, 1.4, GOLD)
    ctx.new_path()
    ellipse(ctx, w / 2, 5, 4)
    cell(ctx, GOLD, 1)
    lantern = "lantern" in entry.remark
    for i in range(4 if lantern else 6):
        for side in (-1, 1):
            ctx.save()
            ctx.translate(w / 2, 11 + i * 5.4)
            ctx.rotate(side * 0.5)
            rounded(ctx, -2 if side < 0 else 0, -1.6, 7 * side if side > 0 else -5, 3.4, 0.5)
            ctx.restore()
            cell(ctx, RED, 0.8)
    if lantern:
        thing(ctx, "lantern", w / 2, h - 9, 17)


def snow_rim(ctx, w, h, entry):
    draw = random.Random(4)
    for i in range(9):
        x = w * (0.06 + i * 0.11)
        ellipse(ctx, x, 5 + draw.uniform(-1, 1), w * 0.085, 4)
        polygon(ctx, (x - 2, 7), (x + 2, 7), (x, 9 + draw.uniform(2, 8)))
    for i in range(7):
        ellipse(ctx, w * (0.08 + i * 0.14), h - 3.4, w * 0.09, 3)
    outline(ctx, 1.6, rgb("7a9cc4"))
    fill_lit(ctx, rgb("eef6ff"), 0.1)
    ctx.new_path()


def garland(ctx, w, h, entry):
    for i in range(5):
        x0, x1 = i * w / 5, (i + 1) * w / 5
        ctx.move_to(x0, 6)
        ctx.curve_to(x0 + 14, 28, x1 - 14, 28, x1, 6)
    outline(ctx, 6, EDGE)
    outline(ctx, 3.6, GREEN)
    ctx.new_path()
    for i in range(6):
        thing(ctx, "lantern", min(w - 10, max(10, i * w / 5)), 17, 26, (RED, GOLD)[i % 2])


def stage_lamp(ctx, w, h, entry):
    name = entry.name
    if "right" in name:
        ctx.translate(w, 0)
        ctx.scale(-1, 1)
    if "down" in name:
        ctx.translate(0, h)
        ctx.scale(1, -1)
    ctx.move_to(0, 8)
    ctx.curve_to(20, 4, 30, 8, 36, 18)
    outline(ctx, 7, EDGE)
    outline(ctx, 4.4, GOLD)
    ctx.new_path()
    ctx.translate(40, 22)
    ctx.rotate(0.5)
    curve(ctx, (-8, -8), (-2, -12), (10, -14), (16, -13), (18, -6), (18, 6), (16, 13), (10, 14), (-2, 12), (-8, 8))
    cell(ctx, RED, 1.8, 0.4)
    ellipse(ctx, 16, 0, 5, 12)
    cell(ctx, CREAM, 1.6, 0.2)


def spread_wings(ctx, w, h, entry):
    for side in (-1, 1):
        for i in range(6):
            angle = -0.35 + i * 0.22
            ctx.save()
            ctx.translate(w / 2 + side * 10, h * 0.86)
            ctx.scale(side, 1)
            ctx.rotate(-0.68 + angle)
            long = w * (0.43 - abs(i - 2) * 0.03)
            curve(ctx, (0, -7), (long * 0.4, -16), (long * 0.8, -12), (long, 0), (long * 0.8, 8), (long * 0.4, 8), (0, 7))
            ctx.restore()
            cell(ctx, mix(WHITE, GOLD_LIGHT, i / 8), 1.8, 0.2)


def winged_shield(ctx, w, h, entry):
    spread_wings(ctx, w, h, entry)
    thing(ctx, "shield", w / 2, h / 2, h * 0.9, RED)


def target(ctx, w, h, entry):
    if "back part" not in entry.remark:
        return thing(ctx, "swords", w / 2, h / 2, h * 0.94)
    for i in range(14):
        angle = i * math.tau / 14
        ctx.save()
        ctx.translate(w / 2 + math.cos(angle) * 46, h / 2 + math.sin(angle) * 46)
        ctx.rotate(angle + math.pi / 2)
        curve(ctx, (-12, 4), (-14, -8), (-4, -12), (2, -24), (6, -12), (14, -8), (12, 4))
        ctx.restore()
        cell(ctx, ORANGE, 1.4, 0.4)
    for r, color in ((50, GOLD), (42, RED), (28, CREAM), (15, RED)):
        ellipse(ctx, w / 2, h / 2, r)
        cell(ctx, color, 1.8, 0.25)


def loading_emblem(ctx, w, h, entry):
    star(ctx, w / 2, h / 2, w / 2 - 1.5, 12, 0.82)
    cell(ctx, GOLD, 1.5, 0.45)
    for r, color in ((0.36, rgb("2f4a86")), (0.17, GOLD_LIGHT)):
        ellipse(ctx, w / 2, h / 2, w * r)
        cell(ctx, color, 1.3, 0.4)
    for i in range(6):
        ellipse(ctx, w / 2 + math.cos(i * math.tau / 6) * w * 0.265, h / 2 + math.sin(i * math.tau / 6) * w * 0.265, 2.6)
    cell(ctx, GOLD, 0.9)


# The pieces of the opening: a fan of cards, and a hero who raises his arms behind the game's name.

def card_fan(ctx, w, h, entry):
    for i, (sign, color) in enumerate((("swords", RED), ("bow", GREEN), ("crown", PURPLE), ("staff", BLUE), ("shield", ORANGE))):
        ctx.save()
        ctx.translate(w / 2, h + 46)
        ctx.rotate((i - 2) * 0.33)
        ctx.translate(0, -h * 0.98)
        rounded(ctx, -26, -34, 52, 70, 6)
        cell(ctx, GOLD, 1.8, 0.4)
        rounded(ctx, -21, -29, 42, 60, 4)
        cell(ctx, color, 1.2, 0.35)
        thing(ctx, sign, 0, -2, 34)
        ctx.restore()
    ribbon(ctx, 8, h * 0.37, w - 16, h * 0.3, rgb("7a2430"))


def titan(weapon_name="sword"):
    from dataclasses import replace
    return replace(hero("1006114"), race="human", woman=False, skin=rgb("f0c096"), hair=rgb("d98a2e"), style="short", beard="",
                   gear="winged",
                   weapon=weapon_name, kind=1, grade=5, metal=GOLD, cloth=rgb("b8382c"))


def titan_chest(ctx, w, h, entry):
    polygon(ctx, (76, 3), (40, 14), (14, 50), (30, 78), (48, 72), (54, h + 4), (146, h + 4), (152, 72), (170, 78), (186, 50),
            (160, 14), (124, 3))
    cell(ctx, rgb("b8382c"), 2.6, 0.3)
    curve(ctx, (66, 22), (80, 12), (120, 12), (134, 22), (146, 50), (130, 84), (100, 88), (70, 84), (54, 50), (66, 22))
    cell(ctx, GOLD, 2.4, 0.45)
    thing(ctx, "lion", 100, 50, 48)
    for x in (30, 170):
        ellipse(ctx, x, 42, 27, 23)
        cell(ctx, GOLD, 2.4, 0.45)
        ellipse(ctx, x, 42, 17, 14)
        cell(ctx, lighter(GOLD, 0.2), 1.6, 0.3)


def titan_head(ctx, w, h, entry):
    ctx.translate(w / 2, h * 0.6)
    ctx.scale(1.32, 1.32)
    head(ctx, titan())


def titan_eyes(ctx, w, h, entry):
    for x in (w * 0.28, w * 0.72):
        ctx.set_source(glow_gradient(x, h / 2, 9, (0, WHITE, 1), (0.4, ICE, 0.8), (1, BLUE, 0)))
        ctx.rectangle(x - 10, 0, 20, h)
        ctx.fill()


def titan_arm(ctx, w, h, entry):
    left = "at the left of the picture" in entry.remark
    shoulder, fist = ((60, h - 25), (44, 58)) if left else ((46, h - 25), (62, 58))
    if not left:
        ctx.save()
        ctx.translate(*fist)
        ctx.rotate(0.25)
        ctx.scale(1.05, 1.05)
        weapon(ctx, titan())
        ctx.restore()
    elbow = (shoulder[0] + (-26 if left else 26), h - 50)
    ctx.move_to(*shoulder)
    ctx.line_to(*elbow)
    ctx.line_to(*fist)
    outline(ctx, 27, EDGE)
    outline(ctx, 22, rgb("f0c096"))
    ctx.new_path()
    ctx.move_to((elbow[0] + fist[0] * 2) / 3, (elbow[1] + fist[1] * 2) / 3)
    ctx.line_to((elbow[0] * 4 + fist[0]) / 5, (elbow[1] * 4 + fist[1]) / 5)
    ctx.set_line_cap(0)
    ctx.set_line_width(28)
    paint_with(ctx, EDGE)
    ctx.stroke_preserve()
    ctx.set_line_width(24)
    paint_with(ctx, GOLD)
    ctx.stroke()
    if left:
        thing(ctx, "shield", fist[0], fist[1] - 6, 88, BLUE)
    else:
        rounded(ctx, fist[0] - 12, fist[1] - 10, 24, 20, 8)
        cell(ctx, rgb("f0c096"), 2.2)


def winged_helmet(ctx, w, h, entry):
    thing(ctx, "wings", w / 2, h * 0.42, w * 1.0)
    thing(ctx, "helmet", w / 2, h / 2 + 4, w * 0.78, GOLD)


def studio_mark(ctx, w, h, entry):
    paint_with(ctx, WHITE)
    ctx.paint()
    thing(ctx, "book", w / 2, h * 0.66, w * 0.62, rgb("2c3a66"))
    ctx.set_source(glow_gradient(w / 2, h * 0.32, 44, (0, GOLD, 0.5), (1, GOLD, 0)))
    ctx.rectangle(0, 0, w, h * 0.6)
    ctx.fill()
    thing(ctx, "lantern", w / 2, h * 0.32, w * 0.36, rgb("2c3a66"))


# Glowing lines between places; places are counted from the middle, y up.

def glowing(ctx, color=ICE, wide=3):
    path = ctx.copy_path()
    for width, alpha, tone in ((wide * 3.4, 0.18, color), (wide * 2.2, 0.3, color), (wide, 0.9, lighter(color, 0.5)),
                               (wide * 0.4, 1, WHITE)):
        outline(ctx, width, tone, alpha)
        ctx.new_path()
        ctx.append_path(path)
    ctx.new_path()


def places(remark):
    return [(float(x), float(y)) for x, y in re.findall(r"\((-?\d+), (-?\d+)\)", remark)]


def ground_lines(ctx, w, h, entry):
    points = [(w / 2 + x, h / 2 - y) for x, y in places(entry.remark)]
    middle = sum(x for x, _ in points) / len(points), sum(y for _, y in points) / len(points)
    points.sort(key=lambda p: math.atan2(p[1] - middle[1], p[0] - middle[0]))
    polygon(ctx, *points)
    glowing(ctx, rgb("7fc4ff"), 2.6)


def altar_lines(ctx, w, h, entry):
    for x, y in places(entry.remark):
        ctx.move_to(w / 2, h / 2)
        ctx.line_to(w / 2 + x, h / 2 - y)
    glowing(ctx, PURPLE, 2.6)


def tree_lines(ctx, w, h, entry):
    count = int(entry.name[-5])
    ends = [3 + i * (w - 6) / max(1, count - 1) if count > 1 else w / 2 for i in range(count)]
    ctx.move_to(w / 2, 0)
    ctx.line_to(w / 2, h * 0.5 if count > 1 else h)
    if count > 1:
        ctx.move_to(ends[0], h * 0.5)
        ctx.line_to(ends[-1], h * 0.5)
        for x in ends:
            ctx.move_to(x, h * 0.5)
            ctx.line_to(x, h)
    outline(ctx, 4.4)
    outline(ctx, 2.4, GOLD)
    ctx.new_path()


def marks_triangle(ctx, w, h, entry):
    """Which kind of hero beats which."""
    points = [(x, h - y) for x, y in places(entry.remark)]
    for (x0, y0), (x1, y1), color in zip(points, points[2:] + points[:2], (GREEN, RED, BLUE)):
        length = math.hypot(x1 - x0, y1 - y0)
        ux, uy = (x1 - x0) / length, (y1 - y0) / length
        ctx.move_to(x0 + ux * 23, y0 + uy * 23)
        ctx.line_to(x1 - ux * 29, y1 - uy * 29)
        outline(ctx, 6)
        outline(ctx, 3.6, color)
        ctx.new_path()
        tip = x1 - ux * 21, y1 - uy * 21
        polygon(ctx, tip, (tip[0] - ux * 11 - uy * 7, tip[1] - uy * 11 + ux * 7),
                (tip[0] - ux * 11 + uy * 7, tip[1] - uy * 11 - ux * 7))
        cell(ctx, color, 1.2)
    for (x, y), sign in zip(points, ("boot", "fist", "eye")):
        ellipse(ctx, x, y, 17)
        fill_lit(ctx, GROUND)
        rim(ctx, GOLD, 1.8)
        ctx.new_path()
        thing(ctx, sign, x, y, 24)


def altar(ctx, w, h, entry):
    for r, color in ((0.48, darker(STONE, 0.3)), (0.44, STONE), (0.3, lighter(STONE, 0.15))):
        ellipse(ctx, w / 2, h / 2 + (3 if r == 0.48 else 0), w * r)
        cell(ctx, color, 1.8, 0.3)
    for i in range(8):
        ctx.save()
        ctx.translate(w / 2, h / 2)
        ctx.rotate(i * math.tau / 8)
        polygon(ctx, (-3, -w * 0.4), (3, -w * 0.37), (-2, -w * 0.35), (4, -w * 0.325))
        ctx.restore()
    glowing(ctx, PURPLE, 1.3)


def leaves(ctx, w, h, entry):
    draw = random.Random(8)
    for i in range(70):
        x = draw.uniform(8, w - 8)
        y = h * (0.3 + 0.5 * abs(x / w - 0.5) * 2) + draw.uniform(-18, 16)
        ctx.save()
        ctx.translate(x, y)
        ctx.rotate(draw.uniform(0, 6.3))
        curve(ctx, (-11, 0), (-5, -8), (5, -7), (11, 0), (5, 7), (-5, 8), (-11, 0))
        ctx.restore()
        cell(ctx, mix(GREEN, draw.choice((rgb("2f7a3a"), rgb("9ccb4a"))), draw.random()), 1.3, 0.25)


def rail(ctx, w, h, entry):
    ctx.rectangle(1, 0, w - 2, h)
    ctx.set_source(line_gradient(0, 0, w, 0, GOLD_DARK, GOLD_LIGHT, GOLD_DARK))
    ctx.fill()


def laurel_corner(ctx, w, h, entry):
    for i in range(5):
        for x, y, angle in ((3 + i * 4.2, 5, 0.5), (5, 3 + i * 4.2, 1.1)):
            ctx.save()
            ctx.translate(x, y)
            ctx.rotate(angle)
            ellipse(ctx, 0, 0, 4.2, 1.9)
            ctx.restore()
            cell(ctx, GOLD, 0.9, 0.4)


ORNAMENTS = {
    "worldboss_com_rank_break.png": ranks_left_out, "resource_loading_point.png": three_dots, "discount_tiao.png": red_stroke,
    "home_team_pet_bg.png": switch_plate,
    "head_decoration.png": scroll_work, "card_hero/equip_lie.png": worn, "btn_chain.png": chains, "carnival/downbg.png": garland,
    "battle_skill_link_bg_fly.png": spread_wings, "go_bg_icon.png": winged_shield, "converge_bg_icon1.png": target,
    "converge_bg_icon2.png": target,
    "loading_ui/loading_icon.png": loading_emblem, "logo_animation/logo_1.png": winged_helmet,
    "logo_animation/logo_5.png": card_fan,
    "logo_animation/logo_tw_5.png": titan_chest, "logo_animation/logo_tw_6.png": titan_head,
    "logo_animation/logo_tw_7.png": titan_eyes,
    "logo_animation/logo_tw_8.png": titan_arm, "logo_animation/logo_tw_9.png": titan_arm,
    "logo_animation/qv_logo.jpg": studio_mark,
    "other/card_attribute_bg.png": marks_triangle, "pushTower_line.png": rail, "sacrifice_center.png": altar,
    "sacrifice_line.png": altar_lines,
    "vigorfountain_leafage.png": leaves, "msw_winner_ico.png": laurel_corner,
    "guild_my_editDes_title.png": lambda ctx, w, h, entry: strip(ctx, 0, 0, w, h, rgb("6b2419"), 0.9, GOLD),
    "temple_campaign_2.png": lambda ctx, w, h, entry: thing(ctx, "lantern", w / 2, h / 2, h),
    "msw_jie_2.png": lambda ctx, w, h, entry: thing(ctx, "gold_star", w / 2, h / 2, w),
}
BY_WORDS = (("dividing line", dividing_line), ("page dot", page_dot), ("corner plate", corner_plate),
            ("pennant at the foot|richer pennant", pennant),
            ("streamer", streamer), ("split a hero", cracks), ("firecrackers", firecrackers), ("snow lying", snow_rim),
            ("lamp on a bracket|mirror picture", stage_lamp),
            ("lines on the ground", ground_lines), ("lines from the middle of the top", tree_lines))


def paint(ctx, w, h, entry):
    if entry.name in ORNAMENTS:
        ORNAMENTS[entry.name](ctx, w, h, entry)
    elif "ribbon under the shield" in entry.remark:
        ribbon(ctx, 0, 0, w, h, RED if entry.remark.startswith("red") else greyed(STEEL))
    else:
        next(draw for words, draw in BY_WORDS if re.search(words, entry.remark))(ctx, w, h, entry)
