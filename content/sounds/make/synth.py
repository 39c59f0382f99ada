"""What the sound scripts share: noise, filters, envelopes, and WAV files.

Filters work on the spectrum of the whole sound, so what they let ring on past the end comes in again at the start: a loop made of
filtered noise and pulses has no seam. A sound that plays once must end in silence for the same reason.
"""
import pathlib
import subprocess

import numpy as np
from scipy.io import wavfile

RATE = 44100
SOUNDS = pathlib.Path(__file__).resolve().parent.parent
PLAYED_BY_NAME = {  # the game's own sound list has its folders
    "GUI": "button star1 star2 star3 star4 fail highscore unlock bong score vroom",
    "HUD": "proximityBeep",
    "Car": "engine-start engine-stop",
}


def seconds(length):
    """The time of each sample."""
    return np.arange(round(length * RATE)) / RATE


def noise(length, seed):
    return np.random.default_rng(seed).standard_normal(round(length * RATE))


def filtered(sound, *responses):
    """Each response turns frequencies in Hz into factors, complex where phase matters."""
    spectrum = np.fft.rfft(sound)
    frequency = np.fft.rfftfreq(sound.shape[-1], 1 / RATE)
    for response in responses:
        spectrum = spectrum * response(frequency)
    return np.fft.irfft(spectrum, sound.shape[-1])


def low(cutoff, order=2):
    return lambda f: 1 / (1 + 1j * f / cutoff) ** order


def high(cutoff, order=2):
    return lambda f: (1j * f / cutoff / (1 + 1j * f / cutoff)) ** order


def band(centre, width):
    """Lets a band through, 1 at its centre."""
    def response(f):
        f = np.maximum(f, 1e-3)
        return 1 / (1 + 1j * (f / centre - centre / f) * centre / width)
    return response


def bell(centre, width):
    """A narrow band with steep sides, for tones that waver."""
    return lambda f: np.exp(-((f - centre) / width) ** 2)


def pipe(delay, reflection, cutoff):
    """A pipe open at its end: the wave comes back turned over, weaker and duller."""
    return lambda f: 1 / (1 + reflection * np.exp(-2j * np.pi * f * delay) / (1 + 1j * f / cutoff))


def echo(delay, strength):
    return lambda f: 1 + strength * np.exp(-2j * np.pi * f * delay)


def modes(frequencies, ring, tilt=1.0, seed=0):
    """A struck body: each mode rings for about `ring` seconds at 1 kHz, high ones shorter. Tilt below 1 dulls it."""
    random = np.random.default_rng(seed)
    parts = [(f0, random.uniform(0.4, 1) * (f0 / 1000) ** (tilt - 1), ring * (1000 / f0) ** 0.6) for f0 in frequencies]

    def response(f):
        total = np.zeros(len(f), complex)
        for f0, strength, decay in parts:
            total += strength * f0 / decay / ((1 / decay + 2j * np.pi * f) ** 2 + (2 * np.pi * f0) ** 2) * 8
        return total
    return response


def add(target, time, pulse):
    """Adds a pulse at a time in seconds, running on at the start when it passes the end."""
    places = (round(time * RATE) + np.arange(len(pulse))) % len(target)
    np.add.at(target, places, pulse)


def click(target, time, strength):
    """A single pulse between two samples."""
    place = time * RATE
    left = int(np.floor(place))
    target[left % len(target)] += strength * (left + 1 - place)
    target[(left + 1) % len(target)] += strength * (place - left)


def decay(length, time, attack=0.002):
    t = seconds(length)
    return np.minimum(t / attack, 1) * np.exp(-t / time)


def slow(length, rate, seed):
    """A smooth random curve around 0, about 1 high, that changes `rate` times a second and closes on itself."""
    curve = filtered(noise(length, seed), lambda f: np.exp(-(f / rate) ** 2) * (f > 0))
    return curve / curve.std()


def loudness(sound):
    """Root mean square as the ear weighs it."""
    def ear(f):
        f2 = f ** 2
        return 1.2589 * 12194 ** 2 * f2 ** 2 / ((f2 + 20.6 ** 2) * np.sqrt((f2 + 107.7 ** 2) * (f2 + 737.9 ** 2)) * (f2 + 12194 ** 2))
    return np.sqrt(np.mean(filtered(sound, ear) ** 2))


def balanced(sound, levels):
    """Brings the octaves around the given Hz to their levels in dB, gently: tones and peaks within an octave stay as they are."""
    power = np.abs(np.fft.rfft(sound)) ** 2
    frequency = np.fft.rfftfreq(len(sound), 1 / RATE)
    centres = np.array(list(levels))
    found = np.array([10 * np.log10(power[(frequency > c / 1.41) & (frequency <= c * 1.41)].sum() + 1e-9) for c in centres])
    change = np.array(list(levels.values())) - found
    change = np.clip(change - np.median(change), -18, 7)
    return filtered(sound, lambda f: 10 ** (np.interp(np.log(np.maximum(f, 1)), np.log(centres), change) / 20))


def squashed(sound, peak):
    """Rounds off what would stand above the peak."""
    knee = 0.7 * peak
    over = np.maximum(np.abs(sound) - knee, 0) / (peak - knee)
    return np.where(over > 0, np.sign(sound) * (knee + (peak - knee) * np.tanh(over)), sound)


def place(name):
    """The file of a sound, without its ending."""
    folder = next((folder for folder, names in PLAYED_BY_NAME.items() if name in names.split()), None)
    return SOUNDS.parent / "Audio/Sound" / folder / name if folder else SOUNDS / name


def save(name, sound, level=None, peak=0.89):
    """Loops get the loudness `level` in dB, sounds that play once the same peak, and more bits for their sharp start.
    Two rows are two ears."""
    sound = sound - sound.mean()
    if level is None:
        sound = sound * peak / np.abs(sound).max()
    else:
        sound = squashed(sound * 10 ** (level / 20) / loudness(sound), peak)
    file = f"{place(name)}.wav"
    wavfile.write(file, RATE, np.round(sound.T * 32767).astype(np.int16))
    subprocess.run(["oggenc", "-Q", "-q", "5" if level is None else "3", "-s", "1", file], check=True)
    pathlib.Path(file).unlink()


def turning(length, pitch):
    """Whole turns of a tone whose pitch in Hz may change: multiply by 2 pi. The last turn is closed, for loops."""
    turns = np.cumsum(np.broadcast_to(pitch, round(length * RATE))) / RATE
    return turns * max(round(turns[-1]), 1) / turns[-1]


def buzz(turns, strengths):
    """A tone with the given strengths of its harmonics."""
    return sum(strength * np.sin(2 * np.pi * order * turns) for order, strength in enumerate(strengths, 1))
