"""Particle files from the looks and the table."""
import csv
import functools
import tomllib

SHEET = "particle_resources/shapes.plist"
BURST = 0.15  # the part of a burst's time in which its particles are born


@functools.cache
def looks(folder):
    found = tomllib.loads((folder / "looks.toml").read_text())
    return found.pop("colours"), found


def table(folder):
    """Every row: file, look, colour, size, time."""
    with open(folder / "particles.tsv", newline="") as file:
        return list(csv.DictReader(file, delimiter="\t"))


def settings(row, folder, scale):
    """The properties of one particle file: the row's look in its colour and size, fitted into the time it is shown."""
    colours, all_looks = looks(folder)
    look, colour = all_looks[row["look"]], colours[row["colour"]]
    k = float(row["size"] or 1) * scale
    time = float(row["time"] or 0)  # 0: as long as the game wishes
    burst = look.get("burst", False)
    life = look["life"]
    if time:
        life = min(time * (1 - BURST), life * 1.8) if burst else min(life, time / 2)
    seconds = life * BURST if burst else time - life if time else -1
    count = look["count"]
    # A burst asks for more than it needs; `most` then cuts it to the right number.
    rate = 2 * count / seconds if burst else count / life

    def pull(way):  # the steady pull that covers this way in one life
        return round(2 * way * k / life ** 2, 2)

    size, spin, area, alpha = look["size"], look.get("spin", [0, 0]), look.get("area", [0, 0]), look["alpha"]
    drift, way = look.get("drift", [0, 0]), look.get("way", 0)
    return {
        "picture": f"particle_resources/{look['picture']}.png", "sheet": SHEET,
        "seconds": round(seconds, 3), "rate": round(rate, 1), "most": count if burst else round(count * 1.25) + 1,
        "life": round(life, 3), "lifeVar": 0 if count < 3 else round(life * 0.15, 3),
        "angle": look.get("angle", 0), "angleVar": look.get("spread", 0),
        "speed": round(way * k / life, 2), "speedVar": round(look.get("wayVar", 0) * k / life, 2),
        "areaX": round(area[0] * k, 2), "areaY": round(area[1] * k, 2),
        "pullX": pull(drift[0]), "pullY": pull(drift[1]),
        "outward": pull(look.get("outward", 0)), "swirl": pull(look.get("swirl", 0)),
        "startSize": round(size[0] * k, 2), "endSize": round(size[1] * k, 2),
        "startSizeVar": 0 if count < 3 else round(size[0] * k * 0.2, 2), "endSizeVar": 0,
        "startSpin": spin[0], "endSpin": spin[1], "startSpinVar": look.get("spinVar", 0), "endSpinVar": look.get("spinVar", 0),
        "startColor": colour[:3] + [alpha[0]], "endColor": colour[3:] + [alpha[1]],
        "blend": look.get("blend", "add"),
    }


def text(value):
    if isinstance(value, list):
        return f"<array>{''.join(text(v) for v in value)}</array>"
    kind = "string" if isinstance(value, str) else "integer" if value == int(value) else "real"
    return f"<{kind}>{value if kind != 'integer' else int(value)}</{kind}>"


def property_list(values):
    body = "\n".join(f"<key>{key}</key>{text(value)}" for key, value in values.items())
    return f'<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0"><dict>\n{body}\n</dict></plist>\n'
