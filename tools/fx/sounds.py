"""The sounds of the game, each a function of this file; assets/sounds/sounds.tsv says which file plays which."""
import numpy as np

import music
from synth import (RATE, bell, encoded as encode, fade, levelled, metal, mix, noise, partials, room, swell, sweep, thump, ticks, wind)

C4 = 261.63


def note(steps):
    """The pitch so many half tones above middle C."""
    return C4 * 2 ** (steps / 12)


def run(steps, gap, voice=bell, **how):
    """Notes one after another."""
    return mix(*((i * gap, 1, voice(note(s), **how)) for i, s in enumerate(steps)))


def whoosh(seconds, pitches, peak=0.5, seed=1):
    gust = wind(seconds, pitches, seed)
    return gust * swell(len(gust), peak)


def crackle(seconds, count, seed=3):
    """Many small snaps: fire and sparks."""
    rng = np.random.default_rng(seed)
    return mix((seconds, 0, np.zeros(1)), *((rng.uniform(0, seconds - 0.03), rng.uniform(0.2, 1) ** 2,
               noise(0.012, 1500, 7000, seed + i) * np.exp(-ticks(0.012) / 0.003)) for i in range(count)))


def rumble(seconds, seed=2):
    deep = noise(seconds, 35, 130, seed)
    return deep * swell(len(deep), 0.25, 1.3) * 2


# ---- hands and cards
def tap():
    return mix((0, 1, partials(900, 0.09, [(1, 1), (2.6, 0.35)], 0.018)), (0, 0.25, noise(0.012, 1500, 5000) * fade(int(0.012 * RATE), 0, 0.01)))


def tick():
    return mix((0, 1, partials(1250, 0.12, [(1, 1), (3.1, 0.3)], 0.022)))


def step_up():
    return mix((0, 1, bell(note(19), 0.5, 0.12)), (0.07, 1, bell(note(24), 0.6, 0.16)))


def card_lands(weight="1"):
    """A card slaps onto the ground; more weight is lower and longer."""
    w = float(weight)
    return room(mix((0, 1.3, thump(105 / w, 0.3 + 0.15 * w, 0.06 * w)), (0, 0.7, noise(0.09 * w, 250, 2600 / w) * np.exp(-ticks(0.09 * w) / (0.02 * w))),
                    (0.04, 0.25, whoosh(0.3 * w, [900, 400], 0.1))), 0.15, 0.5)


def slam():
    return room(mix((0, 1.6, thump(48, 1.1, 0.28)), (0, 0.8, noise(0.5, 80, 900) * np.exp(-ticks(0.5) / 0.09)), (0.05, 0.5, rumble(1.2))), 0.3, 1.2)


def card_flies():
    return mix((0, 1, whoosh(0.45, [400, 900, 2200], 0.65)), (0.02, 0.12, sweep(300, 900, 0.4) * swell(int(0.4 * RATE), 0.6)))


def card_drops():
    flutter = [(i * 0.06, 0.5 - i * 0.08, whoosh(0.07, [1200, 700], 0.3, i)) for i in range(5)]
    return room(mix(*flutter, (0.3, 0.6, bell(note(16), 0.6, 0.15)), (0.38, 0.6, bell(note(21), 0.7, 0.2))), 0.2, 0.6)


def card_burns():
    fire = wind(1.7, [300, 700, 900, 600, 300], 4)
    return mix((0, 0.8, fire * swell(len(fire), 0.25, 1)), (0.1, 1.2, crackle(1.5, 60)))


def march():
    beats = [(i * 0.24, 0.6 + 0.4 * (i % 2), thump(85 - 12 * (i % 2), 0.2, 0.05)) for i in range(6)]
    return room(mix(*beats, *((at + 0.005, 0.2, noise(0.05, 500, 3000, i) * np.exp(-ticks(0.05) / 0.012)) for i, (at, _, _) in enumerate(beats))), 0.2, 0.5)


def coins():
    rng = np.random.default_rng(8)
    return room(mix(*((i * 0.055 + rng.uniform(0, 0.02), rng.uniform(0.5, 1), metal(rng.uniform(2300, 3600), 0.35, 0.07)) for i in range(8))), 0.12, 0.4)


def chain():
    rng = np.random.default_rng(5)
    links = [(i * 0.045 + rng.uniform(0, 0.015), 0.5 + 0.5 * rng.random(), metal(rng.uniform(1100, 1900), 0.16, 0.03)) for i in range(13)]
    return room(mix(*links, (0.62, 1.2, metal(620, 0.6, 0.12)), (0.62, 0.9, thump(110, 0.25, 0.05))), 0.18, 0.6)


def chest():
    creak = sum(sweep(180 * k, 420 * k, 0.4, 1.5) / k for k in range(1, 7)) * (0.5 + 0.5 * np.sign(np.sin(2 * np.pi * 31 * ticks(0.4)))) * fade(int(0.4 * RATE), 0.05, 0.1)
    return room(mix((0, 0.12, creak), (0.36, 0.8, thump(120, 0.2, 0.05)), (0.45, 0.6, run([12, 16, 19, 24, 28], 0.06, decay=0.35))), 0.3, 1.2)


# ---- battle
def boom():
    return room(mix((0, 1.5, thump(62, 0.7, 0.16)), (0, 1, noise(0.35, 120, 1800) * np.exp(-ticks(0.35) / 0.06))), 0.25, 0.9)


def explosion():
    burst = noise(1.1, 60, 2400, 6) * np.exp(-ticks(1.1) / 0.2)
    return room(mix((0, 1.4, burst), (0, 1.5, thump(50, 1, 0.25)), (0.08, 0.6, crackle(0.9, 30))), 0.3, 1.2)


def earth():
    return room(mix((0, 1.5, rumble(2)), *((0.15 + 0.3 * i, 0.9 - 0.1 * i, card_lands("1.8")) for i in range(5))), 0.2, 1)


def cyclone():
    turning = wind(2.6, [300, 800, 500, 1100, 600, 1200, 500, 300], 9)
    return turning * swell(len(turning), 0.4, 0.8) * (0.75 + 0.25 * np.sin(2 * np.pi * 4.5 * ticks(2.6)))


def roar():
    t = ticks(1.5)
    pitch = 78 * (1 + 0.35 * np.sin(np.pi * t / 1.5)) * (1 + 0.03 * np.sin(2 * np.pi * 27 * t))
    phase = 2 * np.pi * np.cumsum(pitch) / RATE
    throat = sum(np.sin(phase * k) * np.exp(-((k * 78 - 520) / 420) ** 2) for k in range(1, 22))
    return room(mix((0, 0.35, throat * swell(len(t), 0.3, 0.8)), (0, 0.5, whoosh(1.5, [300, 600, 300], 0.3))), 0.35, 1.4)


def frost():
    rng = np.random.default_rng(4)
    return room(mix((0, 0.6, whoosh(0.9, [2500, 5000, 3000], 0.3)), *((rng.uniform(0.1, 0.9), rng.uniform(0.2, 0.6), bell(rng.uniform(1900, 4200), 0.5, 0.09)) for _ in range(16))), 0.3, 1)


def fire():
    return mix((0, 1, whoosh(1.0, [250, 700, 1100, 500], 0.25, 7)), (0.1, 0.8, crackle(0.8, 30)), (0, 0.7, thump(70, 0.4, 0.1)))


def water():
    rng = np.random.default_rng(6)
    drops = [(rng.uniform(0.1, 0.7), 0.4, sweep(p := rng.uniform(500, 1100), p * 1.7, 0.05) * fade(int(0.05 * RATE), 0.005, 0.03)) for _ in range(14)]
    return room(mix((0, 1, whoosh(0.9, [500, 1400, 900, 400], 0.2, 3)), *drops), 0.25, 0.8)


def curse():
    falling = sum(sweep(note(s), note(s - 7), 0.9) for s in (0, 1, 6)) * swell(int(0.9 * RATE), 0.3) / 3
    return room(mix((0, 0.8, falling), (0, 0.5, whoosh(0.9, [900, 400, 200], 0.3, 2)), (0.5, 0.7, thump(55, 0.7, 0.2))), 0.45, 1.4)


def thunder():
    snap = noise(0.25, 700, 9000, 3) * np.exp(-ticks(0.25) / 0.035)
    return room(mix((0, 1.6, snap), (0.06, 0.9, snap), (0.05, 1.6, rumble(1.7, 5))), 0.3, 1.5)


def sword():
    return room(mix((0, 0.9, whoosh(0.22, [1500, 3800, 2500], 0.5)), (0.1, 0.5, metal(1500, 0.5, 0.1))), 0.15, 0.5)


def blows():
    """Swords cross again and again, then a last strike."""
    return room(mix(*((i * 0.17, 0.8, sword()) for i in range(7)), (1.35, 1, boom()), (1.35, 0.5, metal(880, 1, 0.3))), 0.1, 0.6)


def go():
    return room(mix((0, 1, thump(90, 0.3, 0.08)), (0.16, 1, thump(90, 0.3, 0.08)), (0.32, 1.4, thump(70, 0.5, 0.14)),
                    (0.32, 0.5, run([7, 12], 0.14, horn, seconds=0.45))), 0.25, 0.9)


def horn(pitch, seconds=0.6):
    t = ticks(seconds)
    bright = np.clip(t / 0.08, 0, 1) * (0.7 + 0.3 * np.exp(-t / 0.2))
    tone = sum(np.sin(2 * np.pi * pitch * k * t) / k * bright ** (0.6 * k) for k in range(1, 9))
    return tone * fade(len(t), 0.03, min(0.15, seconds / 3)) * 0.5


def warning():
    """Something big comes: low horns over a slow drum."""
    calls = [(i * 0.75, 0.9, horn(note(-17 + s), 0.7) + horn(note(-17 + s) * 1.007, 0.7)) for i, s in enumerate((0, 1, 0))]
    return room(mix(*calls, *((i * 0.75, 1.5, thump(50, 0.7, 0.2)) for i in range(3)), (0, 0.5, rumble(2.3))), 0.35, 1.4)


def monsters():
    drums = [(0.9 * (i / 14) ** 0.8, 0.4 + i * 0.05, thump(70 + 5 * (i % 3), 0.25, 0.07)) for i in range(15)]
    return room(mix(*drums, (0.95, 1.5, thump(48, 0.8, 0.2)), (0.3, 0.35, roar())), 0.25, 1)


# ---- light and magic
def shimmer(base="12", size="9"):
    """Small bells that rise and fade: light, blessing, success."""
    ladder, b = (0, 4, 7, 11, 14, 16, 19, 23, 24, 28, 31, 36), float(base)
    return room(mix(*((i * 0.05, 0.8 - i * 0.04, bell(note(b + ladder[i]), 0.9, 0.25)) for i in range(int(size)))), 0.4, 1.3)


def flash():
    return room(mix((0, 0.8, whoosh(0.5, [1500, 4000, 6000], 0.2)), (0.03, 0.7, bell(note(24), 1, 0.3)), (0.03, 0.5, bell(note(31), 1, 0.3))), 0.35, 1)


def heal():
    return room(mix((0, 0.8, run([12, 16, 19], 0.09, decay=0.3)), (0.1, 0.25, whoosh(0.7, [900, 1800], 0.4))), 0.4, 1.2)


def charge():
    """Power gathers, then rings out."""
    rising = sum(sweep(note(s), note(s + 12), 0.8, 1.6) for s in (0, 7, 12)) * swell(int(0.8 * RATE), 0.95, 1.6) / 3
    return room(mix((0, 0.6, rising), (0, 0.6, whoosh(0.9, [400, 900, 2500], 0.85)), (0.8, 0.7, run([12, 16, 19, 24], 0.015, decay=0.6, seconds=1.6)), (0.8, 1, thump(75, 0.5, 0.12))), 0.35, 1.4)


def electric():
    t = ticks(0.7)
    buzz = np.sign(np.sin(2 * np.pi * 55 * t)) * noise(0.7, 900, 5000, 8)[:len(t)] * swell(len(t), 0.8, 1.2)
    return room(mix((0, 0.8, buzz), (0.6, 1, thunder()[:int(0.8 * RATE)] * fade(int(0.8 * RATE), 0, 0.3)), (0.65, 0.5, bell(note(24), 1, 0.35))), 0.3, 1)


def merge():
    """Pieces fly together, turn and become one."""
    turning = wind(1.6, [400, 700, 600, 1000, 1300], 3)
    return room(mix((0, 0.6, turning * swell(len(turning), 0.85, 1.2)), (0, 0.35, run([0, 4, 7, 12, 16, 19, 24, 28], 0.19, decay=0.3)),
                    (1.6, 0.9, run([12, 16, 19, 24], 0.02, decay=0.8, seconds=2)), (1.6, 1, thump(70, 0.6, 0.15))), 0.35, 1.5)


def altar():
    dark = sum(np.sin(2 * np.pi * note(s) * ticks(2.6)) for s in (-24, -17, -12, -9)) * swell(int(2.6 * RATE), 0.6, 1.2) / 4
    return room(mix((0, 0.8, dark), (0, 0.5, whoosh(2.4, [250, 500, 900, 1800], 0.8)), (2.2, 0.6, run([3, 7, 12, 15, 19], 0.05, decay=0.6, seconds=1.6))), 0.4, 1.8)


def spinning():
    """Two turns a second, the end runs on into the beginning."""
    t = ticks(1.0)
    air = np.fft.irfft(np.fft.rfft(noise(1.0, 400, 1800, 6)), len(t))
    return air * (0.55 + 0.45 * np.sin(2 * np.pi * 6 * t)) + 0.12 * np.sin(2 * np.pi * 220 * t) * (1 + np.sin(2 * np.pi * 6 * t))


def smelt():
    rng = np.random.default_rng(3)
    bubbles = [(rng.uniform(0, 1.3), 0.35, sweep(p := rng.uniform(180, 420), p * 1.9, 0.07) * fade(int(0.07 * RATE), 0.01, 0.03)) for _ in range(18)]
    return room(mix((0, 0.8, whoosh(1.6, [200, 500, 900, 400], 0.5, 5)), *bubbles, (1.3, 0.8, metal(700, 1, 0.3)), (1.35, 0.6, bell(note(19), 1, 0.35))), 0.25, 1)


def anvil(luck="0"):
    """A hammer on the anvil; luck adds bells."""
    strike = mix((0, 1, metal(1150, 0.9, 0.2)), (0, 0.9, thump(140, 0.2, 0.04)), (0, 0.4, crackle(0.25, 8)))
    extra = [(0.12, 0.6, shimmer("12", str(3 + 3 * int(luck))))] if int(luck) else []
    return room(mix((0, 1, strike), *extra), 0.25, 0.9)


# ---- winning and losing
def fanfare(length="5"):
    calls = [(0, 7), (0.16, 7), (0.32, 12), (0.56, 11), (0.72, 14), (0.96, 16)][:int(length) + 1]
    chord = calls[-1][0] + 0.24
    voices = [(at, 0.6, horn(note(s), 0.22) + horn(note(s - 5), 0.22) * 0.5) for at, s in calls]
    return room(mix(*voices, *((chord, 0.55, horn(note(s), 1.3)) for s in (0, 7, 12, 16, 19)), (chord, 1.1, thump(75, 0.7, 0.18)),
                    (chord + 0.05, 0.25, shimmer("12", "8"))), 0.3, 1.4)


def lament():
    tones = [(i * 0.42, 0.6, horn(note(s - 5), 0.5)) for i, s in enumerate((7, 5, 3))]
    return room(mix(*tones, *((1.26, 0.5, horn(note(s - 5), 1.5)) for s in (-12, -5, 0, 3)), (1.26, 0.9, thump(55, 0.9, 0.25))), 0.4, 1.6)


def fireworks():
    rockets = [(at, 0.35, sweep(500, 1500, 0.35, 0.7) * swell(int(0.35 * RATE), 0.7)) for at in (0, 0.5, 0.9)]
    bangs = [(at + 0.37, 0.9, mix((0, 1, boom()[:int(0.5 * RATE)] * fade(int(0.5 * RATE), 0, 0.3)), (0.05, 1, crackle(0.8, 35, i)))) for i, at in enumerate((0, 0.5, 0.9))]
    return room(mix(*rockets, *bangs, (0.3, 0.5, fanfare("2"))), 0.2, 1)


def emblem():
    """The maker's emblem appears: a warm chord with a bell on top."""
    chord = sum(music.strings(note(s), 2.2) for s in (-12, -5, 0, 4, 7)) / 5
    return room(mix((0, 1, thump(80, 0.5, 0.12)), (0, 1.4, chord), (0.18, 0.6, run([12, 19, 24], 0.12, decay=0.6, seconds=1.6))), 0.35, 1.6)


def encoded(name, recipe):
    """The bytes of the file for a recipe: a function of this file with its arguments, or "tune" and the name of a tune."""
    maker, *arguments = recipe.split()
    if maker == "tune":
        return encode(name, levelled(music.play(arguments[0]), 0.085), 6)
    return encode(name, levelled(globals()[maker](*arguments), 0.16), 5)
