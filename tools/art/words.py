"""Words on clear ground: labels, captions, faces of buttons."""
import re

from palette import *
from plates import plate, ribbon, slot, strip, stud

# How words look, by what their description says; the first line that fits holds.
LOOKS = (
    (r"selected .*tab|bright glowing|while open|lit\b", dict(fill=(WHITE, GOLD_LIGHT, GOLD), glow=ORANGE)),
    (r"at rest|dull gold", dict(fill=(rgb("e0bd7c"), rgb("a87f45")))),
    (r"greyed|grey-blue|while closed|^grey|; grey", dict(fill=(SILVER, GREY))),
    (r"gold and purple|purple and gold", dict(fill=(GOLD_LIGHT, GOLD), edge=darker(PURPLE, 0.45))),
    (r"gold and red|red and gold", dict(fill=(GOLD_LIGHT, ORANGE), edge=darker(RED, 0.55))),
    (r"white and blue|white with blue", dict(fill=(WHITE, ICE), edge=darker(BLUE, 0.5))),
    (r"silver", dict(fill=(WHITE, STEEL))),
    (r"bronze", dict(fill=(rgb("ffd9a8"), BRONZE))),
    (r"(light|pale) red|shortage", dict(fill=(rgb("ffc9b8"), rgb("ff7b62")))),
    (r"(^|[;,] )gold(en)?\b", dict(fill=(GOLD_LIGHT, GOLD))),
    (r"white|hint|left-aligned|caption|before|follows?\b", dict(fill=(WHITE, PARCHMENT))),
    (r"pale gold|light yellow", dict(fill=(CREAM, rgb("ffdf9a")))),
    (r"green and gold", dict(fill=(GOLD_LIGHT, GOLD), edge=darker(GREEN, 0.6))),
    (r"yellow", dict(fill=(rgb("fff3a0"), YELLOW))),
    (r"(^|[;,] )red", dict(fill=(rgb("ff9a7a"), RED))),
    (r"(^|[;,] )green", dict(fill=(rgb("d2f7a0"), GREEN))),
    (r"(^|[;,] )blue", dict(fill=(rgb("d0f0ff"), rgb("57a9f2")))),
    (r"(^|[;,] )purple", dict(fill=(rgb("f0d2ff"), rgb("b673ea")))),
    (r"", dict(fill=(GOLD_LIGHT, GOLD))),
)


def look(remark):
    style = dict(next(style for pattern, style in LOOKS if re.search(pattern, remark)))
    if "left-aligned" in remark:
        style["align"] = 0
    elif "right-aligned" in remark:
        style["align"] = 1
    if re.search("battle lettering|shout|slanted", remark):
        style |= dict(font=DISPLAY, slant=0.18)
    return style


def halved(words):
    """The words in two lines, broken at a comma or near the middle."""
    blanks = [i for i, c in enumerate(words) if c == " "]
    blanks = [i for i in blanks if words[i - 1] == ","] or blanks
    middle = min(blanks, key=lambda i: abs(i - len(words) / 2))
    return f"{words[:middle]}\n{words[middle + 1:]}"


def paint_list(ctx, w, entry):
    """A heading and one line for each benefit."""
    heading, _, benefits = entry.caption.partition(": ")
    text(ctx, heading, 4, 4, w - 8, 24, font=DISPLAY, align=0, size=18)
    for i, line in enumerate(benefits.split(", ")):
        y = 38 + i * 24
        star(ctx, 10, y + 9, 5)
        fill_lit(ctx, GOLD)
        outline(ctx, 0.8)
        ctx.new_path()
        text(ctx, line[0].upper() + line[1:], 20, y, w - 24, 18, fill=(CREAM, PARCHMENT), align=0, size=13)


def ground(ctx, w, h, remark):
    """Draws what belongs under the words; returns where they may stand, x and width."""
    if "dark box" in remark:
        slot(ctx, 0, 0, w, h)
        return 5, w - 34
    if "ribbon" in remark:
        ribbon(ctx, 0, 0, w, h, darker(RED, 0.2))
        return w * 0.13, w * 0.74
    if "grey-blue plate" in remark:
        plate(ctx, 0, 0, w, h, rgb("5d83ad"), SILVER)
        return 6, w - 12
    if "red dot" in remark:
        ellipse(ctx, h * 0.45, h / 2, h * 0.32)
        fill_round(ctx, RED)
        outline(ctx)
        ctx.new_path()
        return h * 0.9, w - h * 0.9
    if "leave the left 24 empty" in remark:
        return 24, 125
    if "flourish" in remark:
        for side in (-1, 1):
            strip(ctx, w / 2 + side * w * 0.36 - 18, h / 2, 36, 1, GOLD, 0.9)
            stud(ctx, w / 2 + side * w * 0.26, h / 2 + 0.5, 3)
        return w * 0.28, w * 0.44
    return 0, w


def paint(ctx, w, h, entry):
    remark, words = entry.remark, entry.caption
    if h > 120:
        return paint_list(ctx, w, entry)
    style = look(remark)
    x, room = ground(ctx, w, h, remark)
    if "two lines" in remark or "two centred lines" in remark:
        words = halved(words)
    elif h >= 30:
        style.setdefault("font", DISPLAY)
    if re.search(r"button|row label|tab\b", remark):
        style["size"] = 16 if h >= 18 else 14
    text(ctx, words, x, 0, room, h, **style)
