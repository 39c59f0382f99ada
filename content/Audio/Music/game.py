#!/usr/bin/python3
"""The music for driving: a steady pulse with room for the engine. 48 bars that build, breathe and build again."""
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "sounds/make"))
from song import CLAP, CLOSED, CRASH, KICK, OPEN, SHAKER, SNARE, TAMBOURINE, TOM_HIGH, TOM_LOW, TOM_MID, Song, midi

song = Song(tempo=124, beats=192, swing=0.08, seed=2)
drums = song.part(24, drums=True, reverb=20, effects="gain 0")
# Mixed to the centre: the instrument itself wanders between the ears.
bass = song.part(38, reverb=0, effects="remix 1v.7,2v.7 1v.7,2v.7 highpass 40 lowpass 1400 gain -1", loose=0.003)
marimba = song.part(12, pan=46, reverb=45, effects="highpass 200 gain 0", loose=0.004)
guitar = song.part(28, pan=88, reverb=30, effects="highpass 250 gain -2", loose=0.005)
pad = song.part(89, pan=60, reverb=60, effects="highpass 220 lowpass 4200 gain -9", loose=0)
lead = song.part(27, pan=56, reverb=55, effects="highpass 200 gain -5")
bells = song.part(11, pan=76, reverb=65, effects="highpass 300 gain 4")
piano = song.part(0, pan=40, reverb=45, effects="highpass 180 gain -1")

CHORDS = {
    "Dm": ("D2", ["F4", "A4", "C5", "E5"]),
    "Bb": ("Bb1", ["F4", "A4", "Bb4", "D5"]),
    "F": ("F2", ["F4", "G4", "A4", "C5"]),
    "C": ("C2", ["E4", "G4", "C5", "D5"]),
    "Gm": ("G1", ["F4", "G4", "Bb4", "D5"]),
    "Am": ("A1", ["E4", "G4", "A4", "C5"]),
}
ROAD, HILL = ["Dm", "Bb", "F", "C"], ["Gm", "Am", "Bb", "C"]
form = ROAD * 2 + ROAD * 2 + ROAD * 2 + HILL * 2 + ROAD * 2 + ROAD * 2
FIGURES = [[0, 2, 1, 3, 2, 1, 3, 2], [0, 1, 2, 3, 1, 2, 3, 1]]  # which note of the chord on each eighth

TUNE = ("A4/1.5 C5/.5 D5/2 | F5/1.5 D5/.5 C5/2 | A4/1.5 C5/.5 A4/1 G4/1 | G4/3 r/1 |"
        "A4/1.5 C5/.5 D5/1 F5/1 | G5/1.5 F5/.5 D5/2 | C5/1.5 A4/.5 C5/1 F5/1 | E5/3 r/1")
HILL_TUNE = ("D5/3 Bb4/1 | C5/3 A4/1 | D5/1.5 F5/.5 A5/2 | G5/3 r/1 | Bb5/2 A5/1 G5/1 | A5/1.5 G5/.5 E5/2 | F5/1 D5/1 F5/1 A5/1 | G5/4")
ANSWER = "r/4 | r/2 D6/.5 C6/.5 A5/1 | r/4 | r/1 G5/.5 A5/.5 C6/2 | r/4 | r/2 F6/.5 D6/.5 C6/1 | r/4 | r/1 E6/.5 D6/.5 C6/2"

for bar, name in enumerate(form):
    at, section, last = bar * 4, bar // 8, bar % 8 == 7
    root, voicing = CHORDS[name]
    low = midi(root)
    breath = section == 3  # the drums step back here and come in again half-way
    drive = section in (1, 2, 4, 5)

    for eighth in range(8):
        when = at + eighth / 2
        if not breath or eighth % 2 == 0:
            bass.note(when, low + (12 if eighth in ((3, 6) if bar % 2 else (3,)) else 0), 0.38, 92 if eighth % 2 == 0 else 74)
        marimba.note(when, voicing[FIGURES[bar % 2][eighth]], 0.4, 66 if eighth % 4 == 0 else 50)
        if drive and eighth % 2:
            guitar.chord(when, voicing[:3], 0.1, 58, 0.005)
    if drive:
        for when in (0.75, 2.25):
            guitar.chord(at + when, voicing[1:], 0.1, 46, 0.005)
    pad.chord(at, [midi(pitch) - 12 for pitch in voicing], 3.95, 64 if section else 50)
    if section in (2, 3, 5):
        piano.chord(at, voicing, 1.4, 62, 0.01)
        piano.chord(at + 1.5, voicing[1:], 1.2, 52, 0.01)

    for beat in range(4):
        half = breath and bar % 8 < 4
        if not half and not (last and beat == 3):
            drums.note(at + beat, KICK, 0.2, 88 if beat % 2 == 0 else 74)
        if beat % 2 and not half and (section or bar >= 4):
            drums.note(at + beat, CLAP if section in (0, 3) else SNARE, 0.2, 70)
        drums.note(at + beat + 0.5, OPEN if drive and beat == 3 and bar % 2 else CLOSED, 0.15, 52)
        if drive:
            drums.note(at + beat, CLOSED, 0.1, 34)
        for sixteenth in (0.25, 0.75):
            drums.note(at + beat + sixteenth, SHAKER, 0.1, 34)
        if section in (2, 5):
            drums.note(at + beat + 0.5, TAMBOURINE, 0.1, 36)
    if last:
        for when, drum in [(3, SNARE), (3.25, SNARE), (3.5, TOM_HIGH if bar % 16 > 8 else TOM_MID), (3.75, TOM_LOW)]:
            drums.note(at + when, drum, 0.2, 56 + 28 * (when - 3))
    if bar % 8 == 0 and drive:
        drums.note(at, CRASH, 2, 50)

lead.line(32, TUNE, 82)
lead.line(64, TUNE, 84)
bells.line(64, ANSWER, 60)
bells.line(96, HILL_TUNE, 64, shift=0)
lead.line(128, ANSWER, 66, shift=-12)
lead.line(160, TUNE, 84)
bells.line(160, TUNE, 54, shift=12)

if __name__ == "__main__":
    song.render(pathlib.Path(__file__).with_name("game.ogg"), level=-29)  # below the engine's sound
