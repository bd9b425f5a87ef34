"""Rims round an open middle, and empty places that wait for a card."""
from bar import crack
from marks import mark
from palette import *
from plates import *


def ring(ctx, x, y, w, h, color, width, r=5):
    """A metal rim whose outer edge is the given box."""
    inset = width / 2 + 0.7
    rounded(ctx, x + inset, y + inset, w - 2 * inset, h - 2 * inset, r)
    rim(ctx, color, width)
    ctx.set_line_width(width * 0.28)
    paint_with(ctx, lighter(color, 0.75), 0.75)
    ctx.stroke()


def glow_ring(ctx, x, y, w, h, color=GOLD, width=8, r=6):
    """A rim of light, brightest in its middle."""
    inset = width / 2
    rounded(ctx, x + inset, y + inset, w - 2 * inset, h - 2 * inset, r)
    for part, alpha, white in ((1, 0.15, 0), (0.75, 0.2, 0), (0.5, 0.35, 0.2), (0.3, 0.6, 0.5), (0.16, 0.9, 0.9)):
        outline(ctx, width * part, mix(color, WHITE, white), alpha)
    ctx.new_path()


def quality_rim(ctx, w, h, entry):
    """The rim of a head, an item or a skill; better ones are richer."""
    grade = int(entry.value.partition("_")[0])
    color = quality(entry)
    ring(ctx, 0, 0, w, h, color, 3, 4)
    if "rich rim" in entry.remark or grade >= 5:
        size = 3.2 if w < 60 else 4.6
        for x in (size, w - size):
            for y in (size, h - size):
                polygon(ctx, (x, y - size + 0.5), (x + size - 0.5, y), (x, y + size - 0.5), (x - size + 0.5, y))
                fill_lit(ctx, lighter(color, 0.15), 0.5)
                outline(ctx, 0.8)
                ctx.new_path()
    if "rich rim" in entry.remark:
        mark(ctx, "crown", w / 2, 6, 13)
    if "cracked" in entry.remark:
        for x, y in ((w * 0.3, 0), (w, h * 0.35), (w * 0.65, h), (0, h * 0.7), (w, h * 0.8))[:int(entry.value[-1])]:
            polygon(ctx, (x - 4, y), (x, y - 4), (x + 4, y), (x, y + 4))
            ctx.set_operator(0)  # breaks the rim open
            ctx.fill()
            ctx.set_operator(2)


def place(ctx, w, h, entry):
    """An empty place for a card."""
    locked = "lock" in entry.remark
    slot(ctx, 1, 1, w - 2, h - 2, darker(GREY, 0.6) if locked else SLOT, GOLD_DARK, 5, 0.8)
    rounded(ctx, 4.5, 4.5, w - 9, h - 9, 3)
    outline(ctx, 0.8, GOLD, 0.3)
    ctx.new_path()
    ctx.push_group()
    if "paw" in entry.remark or "pet" in entry.remark:
        mark(ctx, "paw", w / 2, h / 2, w * 0.5, STONE)
    elif "plus" in entry.remark:
        mark(ctx, "plus", w / 2, h / 2, w * 0.42, STONE)
    ctx.pop_group_to_source()
    ctx.paint_with_alpha(0.45)
    if locked:
        for x0, x1 in ((5, w - 5), (w - 5, 5)):
            ctx.move_to(x0, 6)
            ctx.line_to(x1, h - 6)
            outline(ctx, 4)
            ctx.set_dash([3.2, 2.2])
            outline(ctx, 2.4, STEEL)
            ctx.set_dash([])
            ctx.new_path()


def socket(ctx, w, h, entry):
    ellipse(ctx, w / 2, h / 2, w / 2 - w * 0.1)
    ctx.set_source(glow_gradient(w / 2, h * 0.7, w / 2, lighter(SLOT, 0.2), darker(SLOT)))
    ctx.fill_preserve()
    rim(ctx, BRONZE, w * 0.1)
    ctx.new_path()


def wheel_shade(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h)
    ctx.set_source(line_gradient(0, 0, 0, h, (0, INK, 0.9), (0.35, INK, 0), (0.65, INK, 0), (1, INK, 0.9)))
    ctx.fill()


def black_edge(ctx, w, h, entry):
    for i in range(12):
        ctx.rectangle(0, 0, w, h)
        rounded(ctx, i * 0.9, i * 0.9, w - i * 1.8, h - i * 1.8, 3 + i * 0.3)
        ctx.set_fill_rule(1)
        paint_with(ctx, INK, 0.14)
        ctx.fill()


def experience_rim(ctx, w, h, entry):
    left = 20
    ring(ctx, left, 1, w - left, h - 2, GOLD, 1.6, h / 2)
    text(ctx, "EXP", 0, 1, left + 1, h - 2, font=DISPLAY)


def photo(ctx, w, h, entry):
    """A rim for a shared picture: broad above, with a ribbon for a title."""
    ctx.rectangle(0, 0, w, h)
    rounded(ctx, 16, 114, w - 32, h - 128, 4)
    ctx.set_fill_rule(1)
    ctx.set_source(line_gradient(0, 0, 0, 114, (0, lighter(GROUND, 0.15), 1), (1, GROUND, 1)))
    ctx.fill()
    ctx.set_fill_rule(0)
    ring(ctx, 0, 0, w, h, GOLD, 5, 3)
    ring(ctx, 11, 109, w - 22, h - 118, GOLD, 4, 4)
    ribbon(ctx, 40, 62, w - 80, 48, darker(RED, 0.15))


def box_corner(ctx, w, h, entry):
    """Lower left corner of a rim four units wide."""
    ctx.save()
    ctx.rectangle(0, 0, w, h)
    ctx.clip()
    ring(ctx, 0, -30, 60, 30 + h, GOLD, 2.6, 5)
    ctx.restore()


def box_edge(ctx, w, h, entry):
    ctx.rectangle(0, 0, w, h)
    paint_with(ctx, INK)
    ctx.fill()
    ctx.rectangle(0, 0.7, w, 2.6)
    paint_with(ctx, GOLD)
    ctx.fill()


def boss_front(ctx, w, h, entry):
    ring(ctx, 35, h / 2 - 10, 248, 20, GOLD, 2.2, 5)
    if "cracked" in entry.remark:
        crack(ctx, 110, h)
        crack(ctx, 175, h)


FRAMES = {
    "baptize_slot_bg_new.png": wheel_shade, "guide_shade.png": black_edge, "exp/main_interface_exp_out.png": experience_rim,
    "share/image_gframe_th.png": photo, "dialogBoxCorner.png": box_corner, "dialogBoxFrame.png": box_edge,
    "worldboss_hp_front_1.png": boss_front, "worldboss_hp_front_2.png": boss_front,
    "equip_ext_att_slot_1.png": socket, "equip_ext_att_slot_2.png": socket,
}
WIDTHS = {"baptize_border.png": 7, "baptize_slot_bg.png": 6, "pvp_buff_frame_great.png": 6, "friend_frame.png": 3.4,
          "card_upgrade_expbar_slot.png": 4, "exp/main_interface_vigour_out.png": 1.4, "progress_inside_Box.png": 1}


def paint(ctx, w, h, entry):
    remark = entry.remark
    if entry.name in FRAMES:
        FRAMES[entry.name](ctx, w, h, entry)
    elif "coloured by quality" in remark:
        quality_rim(ctx, w, h, entry)
    elif "slot" in remark and "rim of" not in remark and "rim round" not in remark or "empty place" in remark:
        place(ctx, w, h, entry)
    elif "glow" in remark:
        glow_ring(ctx, 0, 0, w, h, width=min(10, w / 4))
    else:
        width = WIDTHS.get(entry.name, 3)
        ring(ctx, 0, 0, w, h, PURPLE if "purple" in remark else GOLD, width, min(5, h / 3))
        if "purple" in remark:
            ring(ctx, 0, 0, w, h, GOLD, 1.4, 5)
