"""Grounds that other things lie on."""
import re

from marks import mark
from palette import *
from plates import *

# Marks at the left end of number slots, by the words of the description.
SIGNS = (("sword", "sword"), ("heart", "heart"), ("blue drop", "drop"), ("wing boot", "boot"), ("crown", "crown"),
         ("gold coin", "coin"), ("hourglass", "hourglass"), ("diamond in", "diamond"))
PRICES = ("coin", "diamond", "vigour", "tear")
FOUR = (("heart", 0, 0), ("drop", 1, 0), ("sword", 0, 1), ("boot", 1, 1))


def part_of_window(ctx, w, h, above, below, **how):
    """A piece of a tall window: `above` and `below` say whether the window goes on there."""
    window(ctx, 0, -300 if above else 0, w, h + (300 if above else 0) + (300 if below else 0), **how)


# Panels with places of their own.

def message_box_up(ctx, w, h, entry):
    part_of_window(ctx, w, h, False, True)
    heading(ctx, 50, 6, w - 100, 26)


def message_box_center(ctx, w, h, entry):
    part_of_window(ctx, w, h, True, True)


def message_box_down(ctx, w, h, entry):
    part_of_window(ctx, w, h, True, False)
    slot(ctx, 10, 7, w - 20, 56, r=8)


def scroll_up(ctx, w, h, entry):
    part_of_window(ctx, w, h, False, True)
    heading(ctx, 34, h - 55 - 14 if h > 60 else 8, w - 68, 28)


def tower_row(ctx, w, h, entry):
    chosen = "selected" in entry.remark
    plate(ctx, 0, 0, w, h, lighter(ROW, 0.12) if chosen else ROW, GOLD if chosen else GOLD_DARK)
    if chosen:
        rounded(ctx, 2, 2, w - 4, h - 5, 5)
        rim(ctx, GOLD, 2)
        ctx.new_path()
    slot(ctx, 8, 9, 68, 68, r=6)


def home_ground(ctx, w, h, entry):
    """Dark glass in a golden frame: the town behind it shows through."""
    ctx.push_group()
    window(ctx, 0, 0, w, h)
    board = ctx.pop_group()
    ctx.rectangle(0, 0, w, h)
    rounded(ctx, 8, 8, w - 16, h - 16, 7)
    ctx.set_fill_rule(1) # even-odd: the frame alone
    ctx.set_source(board)
    ctx.fill()
    ctx.set_fill_rule(0)
    rounded(ctx, 8, 8, w - 16, h - 16, 7)
    paint_with(ctx, darker(GROUND, 0.45), 0.5)
    ctx.fill()
    slot(ctx, 16, 36, 288, 106, r=8, edge=GOLD_DARK, alpha=0.55)


def ground(ctx, w, h, entry):
    window(ctx, 0, 0, w, h)
    heading(ctx, 50, 7, w - 100, 26)


def full_window(ctx, w, h, entry):
    paint_with(ctx, SLOT)
    ctx.paint()
    window(ctx, 0, 0, w, h, width=6)
    heading(ctx, 40, 17, w - 80, 26)


def top_bar(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h - 17)
    ctx.set_source(line_gradient(0, 0, 0, h - 17, lighter(GROUND, 0.15), GROUND, darker(GROUND, 0.3)))
    ctx.fill()
    ctx.rectangle(0, h - 17, w, 17)
    paint_with(ctx, SLOT, 0.85)
    ctx.fill()
    for y in (0, h - 19):
        ctx.rectangle(0, y, w, 2)
        ctx.set_source(line_gradient(0, y, 0, y + 2, GOLD_LIGHT, GOLD_DARK))
        ctx.fill()
    slot(ctx, 6, 7, 112, 17)
    for x, width, name in ((132, 78, "coin"), (218, 92, "diamond")): # a plus stands between the gem and the number
        slot(ctx, x, 7, width, 17)
        mark(ctx, name, x + 4, 15.5, 17)


def bottom_bar(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, 15)
    ctx.set_source(line_gradient(0, 0, 0, 15, (0, INK, 0), (1, INK, 0.55)))
    ctx.fill()
    ctx.rectangle(0, 15, w, h - 15)
    ctx.set_source(line_gradient(0, 15, 0, h, lighter(GROUND, 0.2), GROUND, darker(GROUND, 0.4)))
    ctx.fill()
    ctx.rectangle(0, 15, w, 2)
    ctx.set_source(line_gradient(0, 15, 0, 17, GOLD_LIGHT, GOLD_DARK))
    ctx.fill()


def header_board(ctx, w, h, entry):
    window(ctx, 0, -40, w, h + 40, width=3, studs=False)


def list_board(ctx, w, h, entry):
    window(ctx, 0, -40, w, h + 40, width=3, studs=False)
    slot(ctx, 8, h - 15 - 70, w - 16, 71, r=6)


def chat_window(ctx, w, h, entry):
    window(ctx, 0, 0, w, h)
    heading(ctx, 40, 10, w - 80, 26)
    slot(ctx, 135 - 76, h - 384 - 10, 152, 20, edge=GOLD_DARK)
    slot(ctx, 9, h - 37 - 311, 272, 312, r=6, alpha=0.6)


def feedback_fields(ctx, w, h, entry):
    for y, high in ((158, 34), (8, 104)):
        slot(ctx, 8, h - y - high, 244, high, PARCHMENT, LEATHER, alpha=1)


def hero_row(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    strip(ctx, 8, 7, w - 16, 22, SLOT, 0.6, GOLD_DARK)
    slot(ctx, 8, 34, w - 16, 72, r=6, alpha=0.55)


def equipment_hollows(ctx, w, h, entry):
    for x in (25.5, 54, 81.5, 109.5, 138, 166.5):
        slot(ctx, x - 13, h / 2 - 13, 26, 26, r=3)


def four_marks(ctx, w, h, entry):
    if "slots" in entry.remark:
        columns, rows, size = (13, 93), (15, 39), 18
    elif entry.name.startswith("heroEvolve"):
        columns, rows, size = (10, 58), (h * 0.27, h * 0.75), 13
    else:
        columns, rows, size = (8, 88), (h - 29, h - 8), 15
    for name, column, row in FOUR:
        if "slots" in entry.remark:
            slot(ctx, columns[column] - 8, rows[row] - 9, 68, 18)
        mark(ctx, name, columns[column], rows[row], size)


def skill_hollows(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    for x in (30, 98, 166, 234):
        slot(ctx, x - 24, h - 97 - 28, 48, 56, r=4)
        slot(ctx, x - 24, h - 31 - 24, 48, 48, r=4)


def goods_box(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    slot(ctx, 6, h - 7.5 - 51, 52, 52, r=4)


def head_box(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    slot(ctx, 4, h - 17, w - 8, 13)


def altar(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, width=3)
    heading(ctx, 20, 18, w - 40, 24)
    ctx.set_source(glow_gradient(w / 2, h - 156, 105, (0, GOLD_LIGHT, 0.5), (1, GOLD, 0)))
    ctx.rectangle(8, 44, w - 16, 180)
    ctx.fill()
    slot(ctx, w / 2 - 53, h - 156 - 66, 106, 132, edge=GOLD, r=5)
    slot(ctx, w / 2 - 31, h - 65 - 28 - 1, 62, 58, edge=GOLD, r=5)
    slot(ctx, 50, h - 27, w - 100, 18)


def offer_card(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    slot(ctx, 5, h - 46 - 9, w - 10, 18)


def score_plate(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h, GROUND, GOLD)
    strip(ctx, 8, 5, w - 16, 18, SLOT, 0.7, GOLD_DARK)


def fight_board(ctx, w, h, entry):
    rounded(ctx, 2, 2, w - 4, h - 4, 8)
    path = ctx.copy_path()
    ctx.save()
    ctx.clip()
    for color, points in ((darker(BLUE, 0.35), ((0, 0), (w, 0), (w, h), (0, h))),
                          (darker(RED, 0.3), ((0, 0), (w, 0), (w, h * 0.36), (0, h * 0.64)))):
        polygon(ctx, *points)
        fill_lit(ctx, color, 0.2)
        ctx.new_path()
    ctx.move_to(0, h * 0.64)
    ctx.line_to(w, h * 0.36)
    outline(ctx, 7, GOLD, 0.35)
    outline(ctx, 3, GOLD_LIGHT)
    ctx.restore()
    ctx.new_path()
    ctx.append_path(path)
    rim(ctx, GOLD, 3)
    ctx.new_path()


def champion_board(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, darker(PURPLE, 0.5))
    for x in (8, w - 32):
        polygon(ctx, (x, 8), (x + 24, 8), (x + 24, 112), (x + 12, 98), (x, 112))
        fill_lit(ctx, RED)
        outline(ctx)
        ctx.new_path()
        mark(ctx, "crown", x + 12, 44, 18)
    strip(ctx, 40, 12, w - 80, 50, SLOT, 0.5, GOLD)
    slot(ctx, (w - 194) / 2, h - 30 - 45, 194, 46, r=6)


def prize_board(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, darker(OAK, 0.2))
    for row in (-1, 0, 1):
        for column in (-1, 0, 1):
            slot(ctx, w / 2 - 4 + column * 70 - 31, h / 2 + 3 + row * 61 - 30.5, 62, 61, r=5)


def four_fields(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h, GROUND)
    strip(ctx, 20, 5, w - 40, 22, SLOT, 0.7, GOLD_DARK)
    for i in range(4):
        slot(ctx, 4 + i * 69, 31, 68, h - 37, r=5, alpha=0.6)


def talent_line(ctx, w, h, entry):
    window(ctx, 0, -300, w, 601, studs=False)


def talent_end(ctx, w, h, entry):
    part_of_window(ctx, w, h, False, True)


def forecast_row(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    for y in (6, 78):
        strip(ctx, 8, y, w - 16, 18, SLOT, 0.55)
    strip(ctx, 10, h / 2 - 0.5, w - 20, 1, GOLD, 0.8)


def reward_tabs(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h, GROUND, GOLD)
    slot(ctx, 18, h - 20 - 85, 250, 86, r=6, alpha=0.6)


def boss_board(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, width=3)
    strip(ctx, 14, 6, w - 28, 22, SLOT, 0.7, GOLD_DARK)


def pop_up(ctx, w, h, entry):
    window(ctx, 0, 0, w, h)
    heading(ctx, 26, 32, w - 52, 26)


def share_box(ctx, w, h, entry):
    window(ctx, 0, 0, w, h)
    heading(ctx, 26, h - 133 - 13, w - 52, 26)
    slot(ctx, 57 - 24, h - 93 - 24, 48, 48)


def alert_box(ctx, w, h, entry):
    window(ctx, 0, 0, w, h)


def tick_box(ctx, w, h, entry):
    slot(ctx, 0, 0, w, h, edge=PARCHMENT, r=3)
    if "tick" in entry.remark and "empty" not in entry.remark:
        mark(ctx, "tick", w / 2, h / 2, h * 0.9)


def chat_row(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h)
    paint_with(ctx, SLOT, 0.35)
    ctx.fill()
    strip(ctx, 0, h - 1, w, 1, GOLD, 0.6)


def plain_white(ctx, w, h, entry):
    paint_with(ctx, WHITE)
    ctx.paint()


def stage(ctx, w, h, entry):
    window(ctx, 0, 0, w, h, darker(PURPLE, 0.45))
    ctx.set_source(glow_gradient(w / 2, h * 0.5, h * 0.5, (0, GOLD_LIGHT, 0.6), (1, GOLD, 0)))
    ctx.rectangle(8, 8, w - 16, h - 16)
    ctx.fill()
    for i in range(6):  # the curtain
        for side in (0, 1):
            x = 6 + i * 7 if side == 0 else w - 13 - i * 7
            ctx.move_to(x, 6)
            ctx.line_to(x + 7, 6)
            ctx.line_to(x + 7, h - 8 - i * i * 3)
            ctx.line_to(x, h - 8 - i * i * 3)
            ctx.close_path()
            ctx.set_source(line_gradient(x, 0, x + 7, 0, darker(RED, 0.35), RED, darker(RED, 0.45)))
            ctx.fill()
    for i in range(9):
        ellipse(ctx, 17 + i * (w - 34) / 8, 7, (w - 34) / 16 + 1, 15)
        ctx.save()
        ctx.clip_preserve()
        ctx.rectangle(0, 6, w, 40)
        ctx.clip()
        fill_lit(ctx, RED)
        outline(ctx, 1, GOLD)
        ctx.restore()
        ctx.new_path()


def festive_band(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h, darker(PURPLE, 0.15), GOLD)
    for i in range(14):
        ellipse(ctx, 10 + i * (w - 20) / 13, 7, 2)
        paint_with(ctx, (GOLD_LIGHT, PINK, ICE)[i % 3])
        ctx.fill()


def soft_edge(ctx, w, h, entry):
    for i in range(10):
        rounded(ctx, 0, 0, w, h, 2)
        rounded(ctx, 1 + i * 1.4, 1 + i * 1.4, w - 2 - i * 2.8, h - 2 - i * 2.8, 6)
        ctx.set_fill_rule(1)
        paint_with(ctx, INK, 0.08)
        ctx.fill()


def list_shadow(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(line_gradient(0, 0, 0, h, (0, INK, 0.6), (1, INK, 0)))
    ctx.fill()


def shield(ctx, w, h, entry):
    polygon(ctx, (2, 2), (w - 2, 2), (w - 2, h * 0.55), (w / 2, h - 1.5), (2, h * 0.55))
    fill_lit(ctx, GROUND)
    rim(ctx, GOLD, 1.6)
    ctx.new_path()


def round_hollow(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - 1)
    ctx.set_source(line_gradient(0, 0, 0, h, darker(SLOT), lighter(SLOT, 0.1)))
    ctx.fill_preserve()
    rim(ctx, GOLD_DARK, 1.4)
    ctx.new_path()


def prompt(ctx, w, h, entry):
    polygon(ctx, (w / 2 - 8, h - 10), (w / 2 + 8, h - 10), (w / 2, h - 1))
    rim(ctx, GOLD, 1.5)
    ctx.new_path()
    slot(ctx, 1, 1, w - 2, h - 9, edge=GOLD, r=12, alpha=0.95)


def split_popup(ctx, w, h, entry):
    upper = entry.name.endswith("_1.png")
    part_of_window(ctx, w, h, not upper, upper)
    if upper:
        heading(ctx, 16, 12, w - 52, 26)


def boss_page(ctx, w, h, entry):
    plate(ctx, 0, 0, w, h)
    slot(ctx, 5, 6, 98 if w < 260 else 70, h - 13, r=5, alpha=0.6)


def info_box(ctx, w, h, entry):
    slot(ctx, 1, 1, w - 2, h - 2, edge=GOLD, r=6, alpha=0.97)


def message_plate(ctx, w, h, entry):
    slot(ctx, 1, 1, w - 2, h - 2, edge=GOLD, r=h / 2, alpha=0.95)
    rounded(ctx, 3, 3, w - 6, h - 6, h / 2)
    rim(ctx, GOLD, 3)
    ctx.new_path()
    mark(ctx, "hourglass", 24, h / 2, h * 0.6)


def small_head_place(ctx, w, h, entry):
    slot(ctx, 1, 1, w - 2, h - 2, r=5)
    rounded(ctx, 2.5, 2.5, w - 5, h - 5, 5)
    rim(ctx, lighter(named(entry.remark.partition("50, ")[2], BLUE), 0.2), 2.5)
    ctx.new_path()


def given_up(ctx, w, h, entry):
    slot(ctx, 0, 0, w, h, darker(GREY, 0.45))
    ctx.move_to(w * 0.47, 1)
    for x, y in ((0.5, 0.3), (0.46, 0.45), (0.52, 0.7), (0.49, 1)):
        ctx.line_to(w * x, h * y - 1)
    outline(ctx, 2)
    outline(ctx, 0.6, STONE)
    ctx.new_path()


def banner(ctx, w, h, entry):
    slot(ctx, 2, 2, w - 4, h - 4, GROUND, GOLD, 10, 0.95)
    slot(ctx, 11, h - 7 - 21, 269, 22, r=8)


PANELS = {
    "message_box_up.png": message_box_up, "message_box_center.png": message_box_center, "message_box_down.png": message_box_down,
    "fairyland_bg_up.png": scroll_up, "push_tower_shop_bg_up.png": scroll_up, "auto_power_bg_up.png": pop_up,
    "fairyland_bg_middle.png": message_box_center, "push_tower_shop_bg_mid.png": message_box_center,
    "fairyland_bg_down.png": lambda ctx, w, h, entry: part_of_window(ctx, w, h, True, False),
    "push_tower_shop_bg_down.png": lambda ctx, w, h, entry: part_of_window(ctx, w, h, True, False),
    "other/msw_video_bg_1.png": split_popup, "other/msw_video_bg_2.png": split_popup,
    "push_tower_shop_item.png": tower_row, "push_tower_shop_item_sel.png": tower_row,
    "other/main_interface_optin_box.png": home_ground, "other/card_upgrade_evolve_background_box.png": ground,
    "card_upgrade_evolve_background_box.png": ground, "other/card_detail_background_lottery.jpg": full_window,
    "other/main_board_bg.png": ground, "other/main_interface_top_infor_box.png": top_bar,
    "other/main_interface_bottom_bar.png": bottom_bar, "yemei_background.png": header_board,
    "other/head_cardgroup_bg.png": list_board, "other/daily_login_rewards_background_box.png": header_board,
    "other/bg_chat_frame.png": chat_window, "feedback_ui/base_img.png": feedback_fields, "CardComb_bg.png": hero_row,
    "employHero_equip_info.png": equipment_hollows, "skill_attribute_box.png": four_marks,
    "heroEvolve_attribute_box.png": four_marks, "heroUpgrade_attribute.png": four_marks,
    "skill_link_card_skill_bg.png": skill_hollows, "euipment_box_a_unselected.png": goods_box,
    "fragment_layer_cell_bg.png": head_box, "compound_fragment_bg.png": altar, "praydesire_obj_bg.png": offer_card,
    "pvp_inte_start_point.png": score_plate, "other/msw_fight_team_bg_2.png": fight_board,
    "other/msg_camp_ng.png": champion_board, "other/lottery_show_board.png": prize_board,
    "other/table_fragment_bg.png": four_fields, "other/talent_bg_center.png": talent_line,
    "other/talent_bg_top.png": talent_end, "msw_forecast_cell_bg.png": forecast_row, "tpush_tower_diban1.png": reward_tabs,
    "wb_boss_info_bg_out.png": boss_board, "wb_boss_info_bg.png": boss_page, "worldboss_cellbg_killerGift.png": boss_page,
    "other/award_alert_view.png": pop_up, "other/friend_share_tell_other_bg.png": share_box, "alertView_box.png": alert_box,
    "xuan.png": alert_box, "center_duihao_box.png": tick_box, "mailbox_video_slot.png": tick_box,
    "mailbox_video_slot_sel.png": tick_box, "bg_horn_infor_grid_line.png": chat_row, "dialogBoxContent.png": plain_white,
    "carnival/back.png": stage, "carnival/upbg.png": festive_band, "share_bg_shadow.png": soft_edge,
    "bg_layer_out.png": list_shadow, "card_hero/card_icon_box.png": shield, "home_team_pet_bg1.png": round_hollow,
    "prompt_open_bg.png": prompt, "other/message_box_time.png": message_plate, "horn_frame.png": banner, "bg_header_info.png": info_box,
    "luck_hero_bg_blue.png": small_head_place, "luck_hero_bg_purple.png": small_head_place,
    "msw_forecast_team_cell_bg_giveup.png": given_up,
}


# All others, by what their description says.

def speech(ctx, w, h, entry):
    if "left end" in entry.remark:
        bubble(ctx, 7, 1, w - 8, h - 2, (8, h / 2), (1, h / 2 + 3))
    else:
        bubble(ctx, 1, 1, w - 2, h - 11, (22, h - 11), (12, h - 1))


def row(ctx, w, h, entry):
    color = ROW if re.search("brown|bronze|hero pieces",
                             entry.remark) else named(entry.remark.partition("row")[2].replace("dark ", ""), ROW)
    if "unlit" in entry.remark or "grey" in entry.remark:
        plate(ctx, 0, 0, w, h, greyed(ROW), GREY)
    elif color in (GOLD, YELLOW):
        plate(ctx, 0, 0, w, h, mix(GOLD, ROW, 0.25), GOLD_LIGHT)
    elif color in (RED, PURPLE):
        plate(ctx, 0, 0, w, h, darker(color, 0.3), lighter(color, 0.2))
    else:
        plate(ctx, 0, 0, w, h, color)


def number_slot(ctx, w, h, entry):
    remark = entry.remark
    color = next((darker(c, 0.6) for word, c in (("dark red", RED), ("blue strip", BLUE), ("purple strip", PURPLE),
                                                 ("brown", OAK),
                                                 ("dark yellow", GOLD_DARK)) if word in remark), SLOT)
    edge = next((c for word, c in (("yellow rim", GOLD), ("light rim", PARCHMENT), ("golden rim", GOLD),
                                   ("golden upper", GOLD_DARK),
                                   ("blue rim", BLUE), ("purple rim", PURPLE)) if word in remark), None)
    sign = next((sign for word, sign in SIGNS if word in remark), None)
    if entry.name.startswith("price_"):
        sign = PRICES[int(entry.value or 2) - 1]
    size = min(h, 24) * 0.92
    left = size * 0.45 if sign or re.search(r"Lv\.|EXP", remark) else 0
    slot(ctx, left, 0, w - left, h, color, edge, alpha=0.5 if re.search("see-through|translucent", remark) else 0.88)
    if sign:
        mark(ctx, sign, size * 0.54, h / 2, size)
    elif "Lv." in remark or '"EXP"' in remark:
        text(ctx, "Lv." if "Lv." in remark else "EXP", 1, 2, 24, h - 4, font=DISPLAY)


def paint(ctx, w, h, entry):
    remark = entry.remark
    if entry.name in PANELS:
        PANELS[entry.name](ctx, w, h, entry)
    elif re.search("never shown|never seen", remark):
        pass
    elif "speech bubble" in remark:
        speech(ctx, w, h, entry)
    elif re.search("parchment|black text", remark) and "yellow" not in remark:
        parchment(ctx, 0, 0, w, h)
    elif "ribbon" in remark:
        ribbon(ctx, 0, 0, w, h, darker(RED, 0.25))
    elif re.search("soft (left and right edges|ends)|no ends", remark):
        strip(ctx, 0, 0, w, h) if "no ends" not in remark else slot(ctx, -20, 0, w + 40, h)
    elif re.search(r"\brow\b|^rows?,|wheel row|player plate|own result|menu row", remark) and "text field" not in remark:
        row(ctx, w, h, entry)
    elif re.search("^(board|pop-up|plate|score|talk box|box)", remark):
        plate(ctx, 0, 0, w, h, GROUND, GOLD)
    elif re.search("title (strip|and tab)|heading", remark):
        slot(ctx, 0, 0, w, h, rgb("6b2419"), GOLD_DARK, 3)
    else:
        number_slot(ctx, w, h, entry)
