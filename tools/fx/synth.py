"""Sound out of numbers: voices, noises, shapes of loudness, room, and the encoder."""
import subprocess
import tempfile
import wave

import numpy as np

RATE = 44100


def ticks(seconds):
    return np.arange(max(1, int(seconds * RATE))) / RATE


def fade(n, attack=0.004, release=0.01):
    """Soft edges for n samples, so that nothing clicks."""
    shape = np.ones(n)
    a, r = min(n // 2, int(attack * RATE)), min(n // 2, int(release * RATE))
    if a:
        shape[:a] = np.sin(np.linspace(0, np.pi / 2, a, endpoint=False)) ** 2
    if r:
        shape[n - r:] = np.cos(np.linspace(0, np.pi / 2, r)) ** 2
    return shape


def sweep(start, end, seconds, curve=1.0):
    """A sine whose pitch goes from start to end; a curve above 1 stays longer at the start."""
    t = ticks(seconds)
    pitch = start * (end / start) ** ((t / seconds) ** curve)
    return np.sin(2 * np.pi * np.cumsum(pitch) / RATE)


def partials(pitch, seconds, parts, decay, darker=0.5):
    """A struck or plucked body: parts are (ratio, strength); higher ones die sooner."""
    t = ticks(seconds)
    out = np.zeros(len(t))
    for ratio, strength in parts:
        if pitch * ratio < 16000:
            out += strength * np.sin(2 * np.pi * pitch * ratio * t) * np.exp(-t * (1 + darker * (ratio - 1)) / decay)
    return out * fade(len(t), 0.002, min(0.05, seconds / 3))


def bell(pitch, seconds=1.2, decay=0.4):
    return partials(pitch, seconds, [(1, 1), (2.01, 0.5), (2.98, 0.3), (4.2, 0.18), (5.43, 0.1)], decay, 0.35)


def metal(pitch, seconds=0.8, decay=0.25):
    return partials(pitch, seconds, [(1, 0.7), (1.47, 0.6), (2.09, 0.6), (2.56, 0.4), (3.39, 0.4), (4.81, 0.25)], decay, 0.25)


def noise(seconds, low, high, seed=1):
    """Noise between two pitches, with soft slopes."""
    n = max(16, int(seconds * RATE))
    spectrum = np.fft.rfft(np.random.default_rng(seed).standard_normal(n))
    pitch = np.fft.rfftfreq(n, 1 / RATE) + 1e-6
    spectrum /= np.sqrt((1 + (low / pitch) ** 4) * (1 + (pitch / high) ** 4))
    out = np.fft.irfft(spectrum, n)
    return out / (np.sqrt(np.mean(out ** 2)) * 3 + 1e-9)


def wind(seconds, pitches, seed=1, width=1.6):
    """Noise whose pitch wanders through the given ones: whooshes and flames."""
    t = np.linspace(0, len(pitches) - 1, int(seconds * RATE))
    out = np.zeros(len(t))
    for i, pitch in enumerate(pitches):
        out += noise(seconds, pitch / width, pitch * width, seed + i)[:len(t)] * np.clip(1 - np.abs(t - i), 0, 1) ** 0.5
    return out


def swell(n, peak, power=2.0):
    """Rises to its peak (a part of the whole), then falls."""
    t = np.linspace(0, 1, n)
    return np.where(t < peak, (t / max(peak, 1e-6)) ** power, ((1 - t) / (1 - peak + 1e-9)).clip(0) ** power)


def thump(pitch=70, seconds=0.4, decay=0.1):
    """A drum skin or a heavy body on the ground: the pitch drops at once."""
    t = ticks(seconds)
    turns = 2 * np.pi * np.cumsum(pitch * (1 + 1.8 * np.exp(-t / 0.02))) / RATE
    skin = np.sin(turns) + (0.5 * np.sin(2 * turns) + 0.35 * np.sin(3.2 * turns)) * np.exp(-t / decay)
    return skin * np.exp(-t / decay) * fade(len(t), 0.001, 0.05) * 0.8


def mix(*parts):
    """Lays (seconds from the start, strength, signal) over each other."""
    out = np.zeros(max(int(at * RATE) + len(signal) for at, _, signal in parts))
    for at, strength, signal in parts:
        begin = int(at * RATE)
        out[begin:begin + len(signal)] += strength * signal
    return out


def echo_of_room(seconds, seed):
    n = int(seconds * RATE)
    response = noise(seconds, 200, 5000, seed)[:n] * np.exp(-np.arange(n) / RATE * 6.9 / seconds)
    return response / np.sqrt(np.sum(response ** 2))


def room(signal, share=0.2, seconds=1.0, seed=5, circular=False):
    """Adds the sound of a hall; circular lets the end ring on into the beginning, for loops."""
    n = len(signal) if circular else len(signal) + int(seconds * RATE * 0.7)
    ring = np.fft.irfft(np.fft.rfft(signal, n) * np.fft.rfft(echo_of_room(seconds, seed), n), n)
    return np.pad(signal, (0, n - len(signal))) + share * ring


def loudness(signal):
    """The loudest 0.3 seconds, as the ear weighs them: low pitches count less."""
    mono = signal if signal.ndim == 1 else signal.mean(axis=1)
    spectrum = np.fft.rfft(mono)
    pitch = np.fft.rfftfreq(len(mono), 1 / RATE)
    heard = np.fft.irfft(spectrum * pitch ** 2 / (pitch ** 2 + 250 ** 2), len(mono)) ** 2
    window = min(len(heard), int(0.3 * RATE))
    sums = np.cumsum(np.concatenate([[0], heard]))
    return np.sqrt(np.max(sums[window:] - sums[:-window]) / (0.3 * RATE))


def levelled(signal, target):
    """Brings a signal to the wanted loudness, as far as its peaks allow; they bend softly and stay below 0.85."""
    signal = signal * min(target / (loudness(signal) + 1e-9), 1.8 / np.max(np.abs(signal)))
    return 0.85 * np.tanh(signal / 0.85)


def encoded(name, signal, quality):
    """The bytes of a .wav or .mp3 file."""
    with tempfile.TemporaryDirectory() as folder:
        plain, packed = f"{folder}/sound.wav", f"{folder}/sound.mp3"
        with wave.open(plain, "wb") as file:
            file.setnchannels(signal.ndim)
            file.setsampwidth(2)
            file.setframerate(RATE)
            file.writeframes((np.clip(signal, -1, 1) * 32767).astype("<i2").tobytes())
        if name.endswith(".mp3"):
            # Into a file, not a pipe: only then the encoder notes the true length, without which loops stumble.
            subprocess.run(["lame", "--quiet", "-V", str(quality), plain, packed], check=True)
        return open(packed if name.endswith(".mp3") else plain, "rb").read()
