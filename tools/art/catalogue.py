"""Reads the descriptions of all pictures, assets/pictures/FEATURE.tsv.

Columns: name, values, w, h, kind, caption, sheet, remark. `values` lists what stands for the %d or %s of the name, one
picture each: single values and ranges ("0-3 7"), for two places pairs such as "4_1"; "@heroes" takes the line "heroes" of
serials.tsv. `sheet` names the sheets that the picture is a frame of, and "." when it is also a file of its own, as it is
without any sheet. In a series, a caption takes the value for its %d, and captions and remarks may list one text for each
value with | between.
"""
import csv
import re
from dataclasses import dataclass
from pathlib import Path

FOLDER = Path(__file__).parents[2] / "assets/pictures"


@dataclass(frozen=True)
class Entry:
    name: str       # file or frame name, complete
    w: int          # in design units
    h: int
    kind: str
    caption: str    # the words on it, or what it shows
    remark: str     # how it looks
    sheets: tuple   # of property lists
    alone: bool     # is a file of its own
    value: str      # what this picture of a series has for the %d of the name; "" when it stands alone
    place: int      # its place in the series, from 0
    series: int     # how many pictures the series has


def expand(values, serials):
    if values.startswith("@"):
        values = serials[values[1:]]
    for part in values.split():
        span = re.fullmatch(r"(\d+)-(\d+)", part)
        if span:
            yield from (str(i).zfill(len(span[1])) for i in range(int(span[1]), int(span[2]) + 1))
        else:
            yield part


def fill_in(pattern, value):
    places = re.findall(r"%\d*[ds]", pattern)
    parts = iter(value.split("_") if len(places) > 1 else [value])
    return re.sub(r"%\d*[ds]", lambda _: next(parts), pattern) if value else pattern


def entries(folder=FOLDER):
    """All pictures by name. A picture described alone comes before the same name out of a series."""
    found = {}
    rows = []
    for path in sorted(folder.glob("*.tsv")):
        if path.name != "serials.tsv":
            with path.open(encoding="utf-8", newline="") as file:
                rows += csv.DictReader(file, delimiter="\t", quoting=csv.QUOTE_NONE)
    serials = dict(line.split("\t") for line in (FOLDER / "serials.tsv").read_text().splitlines())
    for row in sorted(rows, key=lambda row: row["values"] != ""):
        values = list(expand(row["values"], serials)) or [""]
        sheets = tuple(sheet for sheet in row["sheet"].split() if sheet != ".")
        alone = not sheets or "." in row["sheet"].split()
        captions, remarks = (text.split("|") if "|" in text else [text] * len(values) for text in (row["caption"], row["remark"]))
        for place, value in enumerate(values):
            name = fill_in(row["name"], value)
            found.setdefault(name, Entry(
                name, int(row["w"]), int(row["h"]), row["kind"], fill_in(captions[place], value), remarks[place],
                sheets, alone, value, place, len(values)))
    return found
