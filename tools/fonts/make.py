"""Puts the game's faces into the package: one regular and one bold, each with its fall-backs for Thai and Chinese.
Beside them lie the words of Thai, between which lines break, and the licences under which others have made all this."""
import argparse
import pathlib

from fontTools import subset

FONTS = pathlib.Path("/usr/share/fonts")
FACES = {
    "regular.ttf": "truetype/lato/Lato-Semibold.ttf",
    "bold.ttf": "truetype/lato/Lato-Black.ttf",
    "regular-thai.ttf": "truetype/noto/NotoSansThai-Regular.ttf",
    "bold-thai.ttf": "truetype/noto/NotoSansThai-Bold.ttf",
    "regular-chinese.otf": "opentype/noto/NotoSansCJK-Regular.ttc",
    "bold-chinese.otf": "opentype/noto/NotoSansCJK-Bold.ttc",
}
THAI_WORDS = pathlib.Path("/usr/share/libthai/thbrk.tri")
LICENCES = {f"{package}-licence.txt": pathlib.Path("/usr/share/doc") / package / "copyright"
            for package in ("fonts-lato", "fonts-noto-core", "fonts-noto-cjk", "libthai-data")}
LICENCES["LGPL-2.1.txt"] = pathlib.Path("/usr/share/common-licenses/LGPL-2.1")  # that of the words
SIMPLIFIED = 2  # the collection's face for mainland China
# Signs, arrows, shapes, punctuation, kana, ideographs and full-width forms; the rest is not worth its loading time.
CHINESE = [*range(0x2000, 0x2800), *range(0x3000, 0x3100), *range(0x4E00, 0xA000), *range(0xFF00, 0xFFF0)]


def write(source, target):
    if source.suffix != ".ttc":
        target.write_bytes(source.read_bytes())
        return
    options = subset.Options(font_number=SIMPLIFIED, layout_features=["kern", "mark"], hinting=True, notdef_outline=True)
    font = subset.load_font(str(source), options)
    chosen = subset.Subsetter(options)
    chosen.populate(unicodes=CHINESE)
    chosen.subset(font)
    subset.save_font(font, str(target), options)


parser = argparse.ArgumentParser()
parser.add_argument("--out", type=pathlib.Path, required=True)
folder = parser.parse_args().out / "fonts"
folder.mkdir(parents=True, exist_ok=True)
for name, source in FACES.items():
    write(FONTS / source, folder / name)
(folder / "thai-words.tri").write_bytes(THAI_WORDS.read_bytes())
for name, source in LICENCES.items():
    (folder / name).write_bytes(source.read_bytes())
