"""Writes music down in notes, plays it with fluidsynth and mixes the parts with sox.

Needs fluidsynth, fluid-soundfont-gm, sox, vorbis-tools and python3-scipy.
Beats count from 0; pitches are names such as "Bb4" or MIDI numbers.
"""
import pathlib
import random
import re
import shutil
import struct
import subprocess
import tempfile

import numpy as np
from scipy.io import wavfile

from synth import RATE, squashed

TICKS = 480  # a beat
SOUNDFONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
MASTER = "compand 0.004,0.2 6:-70,-70,-34,-27,-22,-16,-12,-10,0,-7 0 -90 0.004"  # evens out loud and soft, keeps drums from standing out
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
KICK, STICK, SNARE, CLAP, CLOSED, OPEN, TOM_LOW, TOM_MID, TOM_HIGH, CRASH, RIDE, TAMBOURINE, SHAKER = (
    36, 37, 38, 39, 42, 46, 45, 47, 50, 49, 51, 54, 82
)


def midi(pitch):
    if isinstance(pitch, int):
        return pitch
    letter, sign, octave = re.fullmatch(r"([A-G])([b#]?)(\d)", pitch).groups()
    return 12 * (int(octave) + 1) + STEPS[letter] + {"b": -1, "#": 1, "": 0}[sign]


class Part:
    """One instrument. Its sound effects are sox's."""

    def __init__(self, program, pan=64, reverb=40, effects="", drums=False, loose=0.008):
        self.program, self.pan, self.reverb, self.effects, self.drums, self.loose = program, pan, reverb, effects.split(), drums, loose
        self.notes = []

    def note(self, beat, pitch, length, strength=80):
        self.notes.append((beat, midi(pitch), length, strength))

    def chord(self, beat, pitches, length, strength=70, strum=0.0):
        for number, pitch in enumerate(pitches):
            self.note(beat + number * strum, pitch, length, strength)

    def line(self, beat, text, strength=80, shift=0, hold=0.92):
        """Notes one after another: "C5/1.5 r/.5 D5/2" is C for one and a half beats, half a beat of rest, D for two."""
        for word in text.replace("|", " ").split():
            pitch, length = word.split("/")
            if pitch != "r":
                self.note(beat, midi(pitch) + shift, float(length) * hold, strength + (5 if beat % 1 == 0 else 0))
            beat += float(length)
        return beat


class Song:
    def __init__(self, tempo, beats, swing=0.0, seed=1):
        """Swing delays every second sixteenth, by that part of one."""
        self.tempo, self.beats, self.swing, self.seed, self.parts = tempo, beats, swing, seed, []

    def part(self, *args, **kwargs):
        self.parts.append(Part(*args, **kwargs))
        return self.parts[-1]

    @property
    def samples(self):
        return round(self.beats * 60 / self.tempo * RATE)

    def _file(self, part, passes):
        chance = random.Random(f"{self.seed} {self.parts.index(part)}")
        played = []
        for beat, pitch, length, strength in sorted(part.notes):
            late = self.swing / 4 if round(beat * 4) % 2 and abs(beat * 4 - round(beat * 4)) < 0.01 else 0
            loose = 0 if part.loose == 0 else chance.gauss(0, part.loose * self.tempo / 60)
            played.append((beat + late + loose, pitch, length, min(127, max(1, round(strength + chance.gauss(0, 4))))))
        channel = 9 if part.drums else 0
        events = [
            (0, 1, bytes([0xB0 | channel, control, value]))
            for control, value in [(7, 100), (10, part.pan), (91, part.reverb), (93, 0)]
        ]
        events.append((0, 0, bytes([0xC0 | channel, part.program])))
        for number in range(passes):
            for beat, pitch, length, strength in played:
                start = max(0, round((beat + number * self.beats) * TICKS))
                events.append((start, 3, bytes([0x90 | channel, pitch, strength])))
                events.append((start + max(1, round(length * TICKS)), 2, bytes([0x80 | channel, pitch, 0])))
        events.append((round((passes * self.beats + 8) * TICKS), 4, b"\xff\x2f\x00"))
        track = b"\x00\xff\x51\x03" + round(60e6 / self.tempo).to_bytes(3, "big")
        now = 0
        for time, _, data in sorted(events):
            track += variable(time - now) + data
            now = time
        return struct.pack(">4sIHHH4sI", b"MThd", 6, 0, 1, TICKS, b"MTrk", len(track)) + track

    def render(self, target, effects=MASTER, channels=2, loop=True, level=-17, peak=0.6):
        """A loop, as loud as `level` in dB, is the second of two passes, so that what rings on from its end is heard at its start."""
        with tempfile.TemporaryDirectory() as folder:
            stems = []
            for number, part in enumerate(self.parts):
                notes, raw, stem = [f"{folder}/{number}{ending}" for ending in (".mid", "-raw.wav", ".wav")]
                pathlib.Path(notes).write_bytes(self._file(part, 2 if loop else 1))
                subprocess.run([
                    "fluidsynth", "-niq", "-g", "0.7", "-r", str(RATE), "-F", raw, SOUNDFONT, notes,
                ], check=True, stdout=subprocess.DEVNULL)
                subprocess.run(["sox", raw, "-b", "24", stem, "gain", "-3", *part.effects], check=True)
                stems += ["-v", "1", stem]
            mixed, final = f"{folder}/mixed.wav", f"{folder}/final.wav"
            merge = ["-m"] if len(self.parts) > 1 else []
            subprocess.run([
                "sox", *merge, *stems, "-e", "floating-point", "-b", "32", mixed, "channels", str(channels), *effects.split(),
            ], check=True)
            sound = wavfile.read(mixed)[1].astype(float)
            sound = self._loop(sound, level) if loop else self._once(sound, peak)
            wavfile.write(final, RATE, np.round(sound * 32767).astype(np.int16))
            if target.suffix == ".ogg":
                subprocess.run(["oggenc", "-Q", "-b", "112" if channels == 2 else "64", "-s", "1", "-o", target, final], check=True)
            else:
                shutil.copyfile(final, target)

    def _once(self, sound, peak):
        sound = sound[:self.samples]
        fade = np.clip(np.arange(len(sound))[::-1] / RATE / 0.25, 0, 1).reshape(-1, *[1] * (sound.ndim - 1))
        return sound * fade * peak / np.abs(sound).max()

    def _loop(self, sound, level):
        """The second pass. Its last moments turn into those before its first, for notes never start at quite the same phase."""
        loop, blend = sound[self.samples:2 * self.samples].copy(), 2205
        share = np.linspace(0, 1, blend).reshape(-1, *[1] * (sound.ndim - 1))
        loop[-blend:] = loop[-blend:] * (1 - share) + sound[self.samples - blend:self.samples] * share
        return squashed(loop * 10 ** (level / 20) / loop.std(), 0.89)


def variable(number):
    """MIDI's numbers: seven bits a byte, the high bit set on all but the last."""
    data = bytes([number & 127])
    while number := number >> 7:
        data = bytes([number & 127 | 128]) + data
    return data
