"""Words on clear ground: labels, captions, faces of buttons."""
import re

from palette import *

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
    """The words in two lines of about the same length."""
    blanks = [i for i, c in enumerate(words) if c == " "]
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


def paint(ctx, w, h, entry):
    remark, words, x, room = entry.remark, entry.caption, 0, w
    if h > 120:
        return paint_list(ctx, w, entry)
    style = look(remark)
    if "two lines" in remark or "two centred lines" in remark:
        words = halved(words)
    button = re.search(r"button|row label|tab\b", remark)
    if button:
        style["size"] = 16 if h >= 18 else 14
    text(ctx, words, x, 0, room, h, **style)
