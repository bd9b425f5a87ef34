#!/usr/bin/python3
"""Draws all pictures of the game: make.py --out FOLDER fills FOLDER/iphone (1 pixel per design unit) and
FOLDER/iphonehd (2 pixels) with the pictures that assets/pictures describes, or another folder given with --from. Only what has changed
is drawn again; FOLDER.work keeps what that needs.
"""
import argparse
import hashlib
import json
import os
import sys
from collections import defaultdict
from multiprocessing import Pool
from pathlib import Path

sys.dont_write_bytecode = True

import catalogue
import kinds

SIZES = {"iphone": 1, "iphonehd": 2}
HERE = Path(__file__).parent


def digest(*parts):
    return hashlib.sha1(repr(parts).encode()).hexdigest()


def draw(job):
    """Draws one picture in one size into its file."""
    import cairo
    from PIL import Image

    entry, scale, file = job
    width, height = entry.w * scale, entry.h * scale if entry.h > 1 else 1  # a line to be stretched is one row of pixels
    surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
    ctx = cairo.Context(surface)
    ctx.scale(scale, height / entry.h)
    try:
        kinds.painter(entry.kind)(ctx, entry.w, entry.h, entry)
    except Exception as problem:
        problem.add_note(f"while drawing {entry.name}")
        raise
    surface.flush()
    picture = Image.frombuffer("RGBA", (width, height), bytes(surface.get_data()), "raw", "BGRa", surface.get_stride(), 1)
    file.parent.mkdir(parents=True, exist_ok=True)
    if file.suffix == ".jpg":
        picture.convert("RGB").save(file, quality=90)
    else:
        picture.save(file, "PNG", compress_level=6)


def pack(job):
    import sheets
    sheets.pack(*job)


def run(pool, work, jobs):
    for _ in pool.imap_unordered(work, jobs, chunksize=4 if work is draw else 1):
        pass


def make(out, lists):
    work = out.with_name(out.name + ".work")
    record = work / "made.json"
    made = json.loads(record.read_text()) if record.exists() else {}

    code = {}
    shared = digest(*((HERE / name).read_text() for name in ("make.py", "sheets.py")))
    wanted, drawings, packings = {}, {}, {}
    for size, scale in SIZES.items():
        sheets = defaultdict(dict)
        plists = defaultdict(set)
        for entry in catalogue.entries(lists).values():
            if entry.kind not in code:
                code[entry.kind] = digest(*(file.read_text() for file in sorted(kinds.sources(entry.kind))))
            file = (out if entry.alone else work) / size / entry.name
            wanted[str(file)] = digest(entry, code[entry.kind], shared)
            drawings[str(file)] = (entry, scale, file)
            for sheet in entry.sheets:
                picture = out / size / Path(sheet).with_suffix(".png")
                sheets[picture][entry.name] = file
                plists[picture].add(out / size / sheet)
        for picture, frames in sheets.items():
            for file in map(str, (picture, *plists[picture])):
                wanted[file] = digest([(name, wanted[str(frame)]) for name, frame in frames.items()])
                packings[file] = (picture, plists[picture], frames)

    for file in made.keys() - wanted.keys():
        Path(file).unlink(missing_ok=True)
    stale = [file for file, key in wanted.items() if made.get(file) != key or not os.path.exists(file)]
    if not stale:
        return 0
    record.unlink(missing_ok=True)
    with Pool() as pool:
        run(pool, draw, [drawings[file] for file in stale if file in drawings])
        run(pool, pack, list({packings[file][0]: packings[file] for file in stale if file in packings}.values()))
    work.mkdir(parents=True, exist_ok=True)
    record.write_text(json.dumps(wanted))
    return len(stale)


if __name__ == "__main__":
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument("--out", type=Path, required=True, help="the package folder")
    parser.add_argument("--from", type=Path, default=catalogue.FOLDER, dest="lists", help="the folder of the lists")
    options = parser.parse_args()
    count = make(options.out.absolute(), options.lists)
    if count:
        print(f"{count} picture files made")
