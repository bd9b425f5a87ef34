"""Packs frames into one picture with a property list beside it."""
import plistlib

import numpy
from PIL import Image

BORDER = 2  # pixels between frames, filled with the colour of their edges, so that scaled frames show no seam


def shelves(sizes, width):
    """Places of boxes in rows of falling height, and the height that they take."""
    places, x, y, row = {}, 0, 0, 0
    for name, (w, h) in sorted(sizes.items(), key=lambda item: (-item[1][1], -item[1][0], item[0])):
        if x + w > width:
            x, y, row = 0, y + row, 0
        places[name] = (x, y)
        x, row = x + w, max(row, h)
    return places, y + row


def arrange(sizes):
    """The smallest of some pictures that hold all boxes."""
    widest = max(w for w, _ in sizes.values())
    area = sum(w * h for w, h in sizes.values())
    best = None
    width = max(widest, int(area ** 0.5))
    while best is None or width <= min(2048, 2 * area ** 0.5):
        places, height = shelves(sizes, width)
        if best is None or width * height < best[1] * best[2]:
            best = places, width, height
        width += max(4, width // 16)
    return best


def pack(picture, lists, files):
    """Packs the picture files, a dictionary from frame name to file, into `picture` and writes its property lists.

    A list is a dictionary: `picture`, the file beside it, and `frames`, for each name x y w h in the picture, dx dy,
    where the kept part lies in the untrimmed frame from its upper left, and fullW fullH, the untrimmed size; in pixels.
    """
    frames, boxes, sizes = {}, {}, {}
    for name, file in files.items():
        with Image.open(file) as drawn:
            frames[name] = drawn.convert("RGBA")
        left, top, right, bottom = frames[name].getchannel("A").getbbox() or (0, 0, 1, 1)
        # A clear line stays round the kept part where there is one, so that its edge fades as in the whole picture.
        boxes[name] = (max(0, left - 1), max(0, top - 1), min(frames[name].width, right + 1),
                       min(frames[name].height, bottom + 1))
        left, top, right, bottom = boxes[name]
        sizes[name] = (right - left + 2 * BORDER, bottom - top + 2 * BORDER)
    places, width, height = arrange(sizes)
    whole = Image.new("RGBA", (width, height))
    listed = {}
    for name, frame in frames.items():
        left, top, right, bottom = boxes[name]
        w, h = right - left, bottom - top
        x, y = places[name]
        part = numpy.pad(numpy.asarray(frame.crop(boxes[name])), ((BORDER, BORDER), (BORDER, BORDER), (0, 0)), mode="edge")
        whole.paste(Image.fromarray(part), (x, y))
        listed[name] = {"x": x + BORDER, "y": y + BORDER, "w": w, "h": h}
        if (w, h) != frame.size:
            listed[name] |= {"dx": left, "dy": top, "fullW": frame.width, "fullH": frame.height}
    picture.parent.mkdir(parents=True, exist_ok=True)
    whole.save(picture, "PNG", compress_level=6)
    for file in lists:
        file.write_bytes(plistlib.dumps({"picture": picture.name, "frames": listed}))
