#!/usr/bin/python3
"""The sounds of buttons, messages, stars and results, and the radio that plays in the garage."""
import numpy as np

from song import CRASH, KICK, SNARE, STICK, Song
from synth import RATE, SOUNDS, add, band, buzz, decay, filtered, high, modes, noise, place, save, seconds


def knock(length, pitch, drop, time, tap=0.3, seed=1):
    """A soft wooden tap whose pitch falls by a part of itself."""
    t = seconds(length)
    turns = np.cumsum(pitch * (1 - drop * (1 - np.exp(-t / 0.015)))) / RATE
    body = buzz(turns, [1, 0.25, 0.1]) * decay(length, time, 0.0015)
    touch = filtered(noise(length, seed), band(pitch * 3, pitch * 2)) * decay(length, 0.0025, 0.0003)
    return body + tap * touch / np.abs(touch).max()


def beep(length, pitch, strengths=(1, 0.25, 0.12)):
    t = seconds(length)
    return buzz(pitch * t, strengths) * np.clip(t / 0.006, 0, 1) * np.clip((length - t) / 0.08, 0, 1) ** 1.5


def unlocked(length=0.3):
    lock = np.zeros(round(length * RATE))
    for time, strength in [(0.004, 0.6), (0.09, 1)]:
        add(lock, time, np.random.default_rng(5).standard_normal(50) * np.hanning(50) * strength)
    return filtered(lock, modes([520, 1150, 2100, 3600, 5200], 0.012, seed=3), high(200))


def pop(length=0.16):
    t = seconds(length)
    return (
        np.clip((length - t) / 0.05, 0, 1)
        * np.sin(2 * np.pi * np.cumsum(330 + 620 * np.clip(t / 0.05, 0, 1) ** 2) / RATE) * decay(length, 0.035, 0.004)
        + 0.15 * knock(length, 1500, 0, 0.01)
    )


def card(length=0.6):
    """It flies in, slows down, and is put down."""
    t = seconds(length)
    rush = sum(
        filtered(noise(length, i), band(pitch, pitch)) * np.exp(-((t - time) / 0.07) ** 2)
        for i, (pitch, time) in enumerate([(2600, 0.09), (1500, 0.16), (800, 0.24)])
    )
    put = np.zeros(len(t))
    add(put, 0.34, knock(0.2, 210, 0.3, 0.03, 0.6))
    return (rush / np.abs(rush).max() + 0.8 * put) * np.clip(np.minimum(t / 0.03, (length - t) / 0.1), 0, 1)


for name, sound in {
        "card": card(), "button": knock(0.14, 950, 0.35, 0.022), "message": pop(), "lock": unlocked(),
        "countdown": beep(0.2, 587), "go": beep(0.55, 1175, (1, 0.4, 0.2, 0.1)) + 0.5 * beep(0.55, 880)}.items():
    save(name, sound, peak=0.65)
save("tick", knock(0.09, 1350, 0.1, 0.012, 0.5), peak=0.3)
save("proximityBeep", beep(0.11, 1050), peak=0.2)  # at each step through a menu


def sting(name, tempo, beats, parts, effects="gain 0", peak=0.6):
    """A few notes that end by themselves. Parts: (program, [(beat, pitches, length, strength)])."""
    song = Song(tempo, beats)
    for program, notes in parts:
        part = song.part(max(program, 0), drums=program < 0, reverb=45, loose=0)
        for beat, pitches, length, strength in notes:
            part.chord(beat, pitches if isinstance(pitches, list) else [pitches], length, strength)
    song.render(place(name).with_suffix(".ogg"), effects, channels=1, loop=False, peak=peak)


BRASS, MARIMBA, GLOCKENSPIEL, VIBRAPHONE, HARP, STRINGS, TROMBONE, BELLS, DRUMS = 61, 12, 9, 11, 46, 48, 57, 14, -1

# Up the chord of the fanfares, which begin before the last star has rung out.
for number, notes in enumerate([["C5", "C6", "F6"], ["F5", "F6", "A6"], ["A5", "A6", "C7"], ["C6", "C7", "F7"]], 1):
    root, octave, top = notes
    sting(f"star{number}", 120, 3, [
        (MARIMBA, [(0, root, 1, 105)]),
        (VIBRAPHONE, [(0, root, 2, 85)]),
        (GLOCKENSPIEL, [(0, root, 2, 80), (0.12, octave, 2, 70), (0.24, top, 2, 54)]),
    ], peak=0.6 if number < 4 else 0.3)  # the fourth, like the score, comes with the fanfare

sting("coin", 120, 2, [
    (GLOCKENSPIEL, [(0, "B5", 0.2, 92), (0.16, "E6", 1, 105)]),
    (VIBRAPHONE, [(0, "B5", 0.2, 60), (0.16, "E6", 0.6, 70)]),
])
# On the way: a place of the route is done with, something is wrong, and a star is gone.
sting("reached", 120, 2.5, [
    (MARIMBA, [(0, "C5", 0.5, 90), (0.2, "F5", 0.5, 100)]),
    (VIBRAPHONE, [(0, "C5", 0.5, 80), (0.2, ["F5", "A5"], 1.5, 90)]),
], peak=0.32)
sting("warning", 120, 1.4, [(MARIMBA, [(0, ["F4", "Ab4"], 0.3, 100), (0.24, ["F4", "Ab4"], 0.6, 90)])], peak=0.35)
sting("star-lost", 120, 3, [
    (MARIMBA, [(0, "A4", 0.5, 95), (0.3, "F4", 0.5, 90), (0.6, "Db4", 1, 95)]),
    (VIBRAPHONE, [(0, "A4", 0.3, 80), (0.3, "F4", 0.3, 80), (0.6, "Db4", 1.5, 85)]),
], peak=0.33)
sting("unlock", 120, 5, [
    (HARP, [(i * 0.125, pitch, 2, 72 + 4 * i) for i, pitch in enumerate(["F4", "A4", "C5", "F5", "A5", "C6"])]),
    (GLOCKENSPIEL, [(0.75, ["F6"], 2, 78)]),
    (STRINGS, [(0.5, ["F4", "A4", "C5", "F5"], 2.4, 70)]),
])
sting("highscore", 132, 8, [
    (BRASS, [
        (0, ["F4", "A4", "C5"], 0.3, 96), (0.5, ["F4", "A4", "C5"], 0.3, 88),
        (1, ["G4", "Bb4", "D5"], 0.45, 98), (1.5, ["A4", "C5", "F5"], 3, 108),
    ]),
    (GLOCKENSPIEL, [(1.5 + i / 4, pitch, 1, 78 - 3 * i) for i, pitch in enumerate(["F5", "A5", "C6", "F6", "A6"])]),
    (STRINGS, [(1.5, ["F3", "C4", "F4", "A4"], 3.4, 82)]),
    (DRUMS, [(0, SNARE, 0.2, 70), (0.5, SNARE, 0.2, 60), (1, SNARE, 0.2, 78), (1.25, SNARE, 0.2, 66), (1.5, [KICK, CRASH], 2, 84)]),
], peak=0.45)
sting("score", 120, 5, [
    (MARIMBA, [(0, "C5", 0.4, 88), (0.5, ["F5", "A4"], 1, 94)]),
    (VIBRAPHONE, [(0.5, ["F4", "A4", "C5"], 2, 70)]),
    (HARP, [(0.5, "F3", 2, 70)]),
], peak=0.3)
sting("fail", 100, 5, [
    (TROMBONE, [(0, ["D4"], 0.5, 82), (0.66, ["C#4"], 0.5, 80), (1.33, ["C4"], 1.6, 84)]),
    (MARIMBA, [(0, ["D4", "F4"], 0.4, 84), (0.66, ["C#4", "E4"], 0.4, 80), (1.33, ["C4", "Eb4"], 1, 86)]),
    (DRUMS, [(1.33, KICK, 0.2, 84)]),
])
sting("bong", 120, 4, [(BELLS, [(0, "F4", 3, 88)]), (VIBRAPHONE, [(0, ["F3", "C4"], 3, 84)])])

# A small radio: a bouncing tune, heard through a speaker the size of a hand.
radio = Song(tempo=144, beats=64, swing=0.2, seed=5)
bass, guitar, squeeze, whistle = [
    radio.part(program, reverb=20, effects=f"gain {gain}")
    for program, gain in [(32, 4), (24, 4), (21, -3), (78, -10)]
]
brushes = radio.part(40, drums=True, reverb=10)
STEPS = {
    "G": ("G2", "D2", ["B3", "D4", "G4"]),
    "C": ("C2", "G2", ["C4", "E4", "G4"]),
    "D7": ("D2", "A2", ["C4", "D4", "F#4"]),
    "Em": ("E2", "B2", ["B3", "E4", "G4"]),
}
for bar, name in enumerate("G G C G Em C D7 D7 G G C G C D7 G G".split()):
    root, fifth, chord = STEPS[name]
    for beat, pitch in ((0, root), (2, fifth)):
        bass.note(bar * 4 + beat, pitch, 0.8, 96)
        brushes.note(bar * 4 + beat, KICK, 0.2, 60)
    for beat in (1, 3):
        guitar.chord(bar * 4 + beat, chord, 0.35, 84, 0.02)
        guitar.chord(bar * 4 + beat + 0.5, chord[::-1], 0.2, 60, 0.02)
        brushes.note(bar * 4 + beat, STICK if bar % 8 < 7 else SNARE, 0.2, 64)
    if bar >= 8:
        squeeze.chord(bar * 4, chord, 3.6, 58)
TUNE = (
    "B4/1 D5/.5 E5/.5 D5/1 B4/1 | G4/1 A4/.5 B4/.5 D5/2 | E5/1 G5/.5 E5/.5 C5/1 E5/1 | "
    "D5/3 B4/.5 D5/.5 | G5/1 F#5/.5 E5/.5 B4/1 E5/1 | C5/1 E5/1 G5/1 E5/1 |"
)
whistle.line(0, TUNE + "F#5/1 E5/.5 D5/.5 A4/1 C5/1 | D5/3 r/1", 78, shift=12)
whistle.line(
    32,
    "B4/.5 B4/.5 D5/.5 E5/.5 D5/1 B4/1 | G4/.5 A4/.5 B4/.5 D5/.5 G5/2 | E5/1 G5/.5 E5/.5 C5/1 E5/1 | D5/1 B4/1 D5/2 |"
    "E5/.5 G5/.5 E5/.5 C5/.5 E5/1 G5/1 | F#5/1 D5/.5 E5/.5 F#5/1 A5/1 | G5/1.5 D5/.5 B4/1 D5/1 | G5/2 r/2",
    80, shift=12,
)
radio.render(SOUNDS / "radio.ogg", "highpass 260 lowpass 3800 overdrive 6 10 lowpass 4600", channels=1)
