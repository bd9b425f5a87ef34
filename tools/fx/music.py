"""Plays the tunes of assets/sounds/tunes.toml: chords, bass, broken chords, melody and drums, as loops without a seam."""
import functools
import pathlib
import tomllib

import numpy as np

from synth import RATE, fade, noise, partials, room, thump, ticks

TUNES = pathlib.Path(__file__).resolve().parents[2] / "assets/sounds/tunes.toml"
SCALES = {"major": (0, 2, 4, 5, 7, 9, 11), "minor": (0, 2, 3, 5, 7, 8, 10), "dorian": (0, 2, 3, 5, 7, 9, 10)}


# ---- instruments: pitch and seconds give a signal of about full level
def pluck(pitch, seconds):
    """A string of silk or wire."""
    parts = [(k * (1 + 0.0004 * k * k), (1 if k % 3 else 0.5) / k ** 1.15) for k in range(1, 11)]
    return partials(pitch, max(seconds, 1.4), parts, 0.75 * (300 / pitch) ** 0.35, 0.45)


def harp(pitch, seconds):
    return partials(pitch, max(seconds, 1.2), [(1, 1), (2, 0.35), (3, 0.12), (4, 0.06)], 0.6, 0.6)


def bells(pitch, seconds):
    return partials(pitch, 1.8, [(1, 1), (2.76, 0.3), (5.4, 0.1)], 0.6, 0.3)


def flute(pitch, seconds):
    t = ticks(seconds + 0.08)
    wave = 2 * np.pi * pitch * t - 0.9 * np.clip((t - 0.2) * 3, 0, 1) * np.cos(2 * np.pi * 5 * t) * pitch / 500
    tone = np.sin(wave) + 0.28 * np.sin(2 * wave) + 0.1 * np.sin(3 * wave)
    breath = noise(len(t) / RATE + 0.001, pitch, pitch * 3, int(pitch))[:len(t)] * 0.12
    return (tone + breath) * fade(len(t), 0.06, 0.1) * 0.8


def strings(pitch, seconds):
    t = ticks(seconds + 0.3)
    out = np.zeros(len(t))
    for detune, start in ((0.997, 0.3), (1.0, 1.7), (1.0035, 4.1)):
        for k in range(1, 9):
            if pitch * k < 5000:
                out += np.sin(2 * np.pi * pitch * detune * k * t + start * k) / k ** 1.5
    return out / 3 * fade(len(t), min(0.25, seconds / 3), 0.3)


def brass(pitch, seconds):
    t = ticks(seconds + 0.06)
    opening = np.clip(t / 0.07, 0, 1) * (0.65 + 0.35 * np.exp(-t / 0.25))
    return sum(np.sin(2 * np.pi * pitch * k * t) / k * opening ** (0.7 * k) for k in range(1, 9)) * fade(len(t), 0.02, 0.08) * 0.7


def bass(pitch, seconds):
    while pitch > 110:  # where small loudspeakers still play it
        pitch /= 2
    return partials(pitch, max(seconds, 0.5), [(1, 0.8), (2, 0.6), (3, 0.35), (4, 0.18), (5, 0.08)], 0.6, 0.4)


def hit(decay, low, high):
    return noise(decay * 5, low, high, 9) * np.exp(-ticks(decay * 5) / decay)[:max(16, int(decay * 5 * RATE))]


DRUMS = {
    "kick": lambda: thump(58, 0.4, 0.11), "taiko": lambda: thump(74, 0.7, 0.2) + np.pad(hit(0.02, 200, 1500) * 0.4, (0, 10 ** 5))[:int(0.7 * RATE)],
    "block": lambda: partials(820, 0.12, [(1, 1), (2.4, 0.3)], 0.025), "shaker": lambda: hit(0.03, 4000, 9000) * 0.7,
    "snare": lambda: hit(0.07, 700, 6000) + np.pad(thump(190, 0.1, 0.04), (0, 10 ** 5))[:len(hit(0.07, 700, 6000))] * 0.6,
}
voice = functools.lru_cache(4000)(lambda name, pitch, seconds: globals()[name](pitch, seconds))


def bars(text):
    """Bars are parted by |, and share their time among their signs."""
    return [bar.split() for bar in text.replace("\n", " ").strip(" |").split("|")]


def notes(text):
    """(bar, place in it, length, sign) of a line: a sign sounds until the next; - holds on, . is silent."""
    found = []
    for number, signs in enumerate(bars(text)):
        for i, sign in enumerate(signs):
            if sign == "-" and found:
                found[-1][2] += 1 / len(signs)
            elif sign not in "-.":
                found.append([number, i / len(signs), 1 / len(signs), sign])
            elif sign == ".":
                found.append([number, i / len(signs), 1 / len(signs), None])
    return [n for n in found if n[3]]


def play(name):
    tune = tomllib.loads(TUNES.read_text())[name]
    bar = 4 * 60 / tune["tempo"]
    scale, chords = SCALES[tune["scale"]], tune["chords"].split()
    length = int(len(chords) * bar * RATE)
    out = np.zeros((length, 2))

    def pitch(degree, octave=0):
        octave += (degree - 1) // 7
        return 440 * 2 ** ((tune["key"] + scale[(degree - 1) % 7] + 12 * octave - 69) / 12)

    def put(at, signal, strength, side=0.0):
        """Adds a sound at a time; what rings past the end goes on at the beginning."""
        where = (int(at * bar * RATE) + np.arange(len(signal))) % length
        np.add.at(out, where, signal[:, None] * strength * np.array([1 - side, 1 + side]))

    for number, chord in enumerate(chords):
        root = int(chord)
        tones = [root, root + 2, root + 4]
        if "pad" in tune:
            for i, tone in enumerate(tones):
                tone -= 7 if tone > 5 else 0
                put(number, voice(tune["pad"], pitch(tone), bar), tune.get("padLevel", 0.16), 0.35 * (i - 1))
        for place, sign in enumerate(tune.get("bass", "").split()):
            if sign != ".":
                steps = len(tune["bass"].split())
                put(number + place / steps, voice("bass", pitch(root + int(sign) - 1), bar / steps), 0.5)
        for place, sign in enumerate(tune.get("broken", "").split()):
            if sign != ".":
                steps = len(tune["broken"].split())
                tone = tones[(int(sign) - 1) % 3] + 7 * ((int(sign) - 1) // 3) - (7 if root > 4 else 0)
                put(number + place / steps, voice(tune["harp"], pitch(tone), bar / steps), tune.get("harpLevel", 0.2), 0.4 * (-1) ** place)
        for drum, line in tune.get("drums", {}).items():
            pattern = line.split()[number % len(line.split())]
            for place, sign in enumerate(pattern):
                if sign != ".":
                    put(number + place / len(pattern), DRUMS[drum](), {"x": 0.45, "o": 0.22}[sign], 0.2 if drum == "shaker" else 0)
    for part in ("melody", "second"):
        for number, place, share, sign in notes(tune.get(part, "")):
            degree, octave = int(sign.rstrip("',")), sign.count("'") - sign.count(",")
            put(number + place, voice(tune[part + "Voice"], pitch(degree, octave), share * bar), tune.get(part + "Level", 0.34), 0.15 if part == "second" else -0.05)
    return np.stack([room(out[:, side], 0.3, 2.0, 5 + side, circular=True) for side in (0, 1)], axis=1)
