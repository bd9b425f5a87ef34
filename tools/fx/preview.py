#!/usr/bin/python3
"""Draws every look at six moments of its life: preview.py OUT.png [LOOK[:COLOUR]...]"""
import math
import pathlib
import random
import sys

import cairo
import numpy

import particles
import pictures

FOLDER = pathlib.Path(__file__).resolve().parents[2] / "assets/particles"
CELL, MOMENTS, STEP = 150, 6, 1 / 60
COLOURS = {
    "flames fireball fireburst embers torch": "fire", "frost shards icebolt snow": "ice", "splash bubbles waterfall": "water",
    "crackle strike static": "storm", "blood claw": "blood", "dust": "sand", "rocks rockfall": "earth", "smoke": "grey",
    "leaves leaffall": "leaf", "petals petalfall": "blossom", "feathers slash cross": "white", "heal": "green", "curse vortex": "violet",
    "up": "gold", "down": "storm", "whirl": "teal", "cloud": "poison", "orbit gather seal": "violet",
}


def born(p, rng):
    def vary(name, default=0.0):
        return p.get(name, default) + p.get(name + "Var", 0) * rng.uniform(-1, 1)
    angle, speed = math.radians(vary("angle")), vary("speed")
    x, y = p["areaX"] * rng.uniform(-1, 1), p["areaY"] * rng.uniform(-1, 1)
    return {"age": 0, "life": max(STEP, vary("life")), "x": x, "y": y, "vx": speed * math.sin(angle), "vy": speed * math.cos(angle),
            "size": (max(0, vary("startSize")), max(0, vary("endSize"))), "spin": (vary("startSpin"), vary("endSpin"))}


def step(p, alive, clock, owed, rng):
    for q in alive:
        q["age"] += STEP
        far = math.hypot(q["x"], q["y"]) or 1
        ux, uy = q["x"] / far, q["y"] / far
        q["vx"] += (p["pullX"] + p["outward"] * ux + p["swirl"] * uy) * STEP
        q["vy"] += (p["pullY"] + p["outward"] * uy - p["swirl"] * ux) * STEP
        q["x"] += q["vx"] * STEP
        q["y"] += q["vy"] * STEP
    alive[:] = [q for q in alive if q["age"] < q["life"]]
    if p["seconds"] < 0 or clock < p["seconds"]:
        owed += p["rate"] * STEP
        while owed >= 1:
            owed -= 1
            if len(alive) < p["most"]:
                alive.append(born(p, rng))
    return owed


def tinted(picture, colour):
    pixels = numpy.ndarray((picture.get_height(), picture.get_width(), 4), numpy.uint8, picture.get_data())
    b_g_r_a = numpy.array([colour[2], colour[1], colour[0], 255]) / 255 * (colour[3] / 255)
    return numpy.ascontiguousarray((pixels * b_g_r_a).astype(numpy.uint8))


def show(c, p, alive, images):
    c.set_operator(cairo.OPERATOR_ADD if p["blend"] == "add" else cairo.OPERATOR_OVER)
    for q in alive:
        t = q["age"] / q["life"]
        size = q["size"][0] + (q["size"][1] - q["size"][0]) * t
        if size < 0.5:
            continue
        image = images[p["picture"]]
        pixels = tinted(image, [a + (b - a) * t for a, b in zip(p["startColor"], p["endColor"])])
        n = image.get_width()
        surface = cairo.ImageSurface.create_for_data(pixels, cairo.FORMAT_ARGB32, n, n)
        c.save()
        c.translate(q["x"], -q["y"])
        c.rotate(math.radians(q["spin"][0] + (q["spin"][1] - q["spin"][0]) * t))
        c.scale(size / n, size / n)
        c.set_source_surface(surface, -n / 2, -n / 2)
        c.paint()
        c.restore()
    c.set_operator(cairo.OPERATOR_OVER)


def main():
    colours, looks = particles.looks(FOLDER)
    wanted = sys.argv[2:] or list(looks)
    images = {f"particle_resources/{f.__name__}.png": pictures.draw(f, 64) for f in pictures.ALL}
    columns = 2
    sheet = cairo.ImageSurface(cairo.FORMAT_RGB24, CELL * MOMENTS * columns, CELL * math.ceil(len(wanted) / columns))
    c = cairo.Context(sheet)
    for i, name in enumerate(wanted):
        name, _, colour = name.partition(":")
        colour = colour or next((colour for names, colour in COLOURS.items() if name in names.split()), "gold")
        life = looks[name]["life"]
        time = life / (1 - particles.BURST) if looks[name].get("burst") else life * 2
        far = looks[name].get("way", 0) > 200
        p = particles.settings({"look": name, "colour": colour, "size": "0.4" if far else "1", "time": str(time)}, FOLDER, 1)
        rng, alive, clock, owed, moment = random.Random(1), [], 0, 0, 0
        while moment < MOMENTS:
            owed = step(p, alive, clock, owed, rng)
            clock += STEP
            if clock >= time * (moment + 0.5) / MOMENTS:
                c.save()
                x, y = (i % columns * MOMENTS + moment) * CELL, i // columns * CELL
                c.rectangle(x, y, CELL - 1, CELL - 1)
                c.clip()
                c.set_source_rgb(0.1, 0.12, 0.2)
                c.paint()
                c.translate(x + CELL / 2, y + (30 if far else CELL / 2))
                show(c, p, alive, images)
                c.restore()
                moment += 1
        c.set_source_rgb(1, 1, 0.5)
        c.move_to(i % columns * MOMENTS * CELL + 4, i // columns * CELL + 12)
        c.show_text(f"{name} {colour} {time:.2f} s, {p['most']}")
    sheet.write_to_png(sys.argv[1])


main()
