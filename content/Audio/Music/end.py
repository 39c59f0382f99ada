#!/usr/bin/python3
"""The end screen's music: warm bars for looking at the result. The tune comes back changed, after a flute's."""
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "sounds/make"))
from song import CLOSED, KICK, SHAKER, STICK, Song, midi

song = Song(tempo=96, beats=96, swing=0.25, seed=3)
drums = song.part(8, drums=True, reverb=30, effects="gain 1")
bass = song.part(33, reverb=5, effects="highpass 35 gain -1")
piano = song.part(4, pan=54, reverb=50, effects="highpass 130 gain -2")
strings = song.part(49, pan=64, reverb=75, effects="highpass 250 lowpass 5000 gain -7")
bells = song.part(11, pan=76, reverb=65, effects="highpass 250 gain 2")
harp = song.part(46, pan=44, reverb=60, effects="highpass 200 gain -2")
flute = song.part(73, pan=70, reverb=75, effects="highpass 250 lowpass 4500 gain -5")

TUNE = [
    ("Bb1", ["A3", "C4", "D4", "F4"]), ("C2", ["G3", "Bb3", "D4", "E4"]), ("A1", ["G3", "C4", "E4"]),
    ("D2", ["A3", "C4", "E4", "F4"]), ("G1", ["A3", "Bb3", "D4", "F4"]), ("C2", ["Bb3", "D4", "F4", "A4"]),
    ("F2", ["A3", "C4", "E4", "G4"]), ("C2", ["Bb3", "D4", "F4", "G4"]),
]
BRIDGE = [
    ("D2", ["A3", "C4", "E4", "F4"]), ("Bb1", ["A3", "D4", "F4"]), ("G1", ["Bb3", "D4", "F4", "A4"]), ("C2", ["Bb3", "D4", "E4", "A4"]),
    ("A1", ["A3", "C4", "F4"]), ("Bb1", ["A3", "C4", "D4", "F4"]), ("G1", ["A3", "Bb3", "D4", "F4"]), ("C2", ["Bb3", "D4", "E4", "G4"]),
]

for bar, (root, voicing) in enumerate(TUNE + BRIDGE + TUNE):
    at, low, is_bridge = bar * 4, midi(root), bar // 8 == 1
    piano.chord(at, voicing, 1.6, 62, 0.015)
    piano.chord(at + 1.75, voicing, 0.4, 48)
    piano.chord(at + 2.5, voicing, 1.3, 56, 0.015)
    strings.chord(at, voicing, 3.95, 56)
    for when, pitch, strength in [(0, low, 90), (1.75, low + 12, 66), (2.5, low + 7, 76)]:
        bass.note(at + when, pitch, 0.8, strength)
    for number, pitch in enumerate(voicing + voicing[:2]):
        harp.note(at + 0.5 + number / 2, midi(pitch) + 12, 1, 46)
    for eighth in range(8):
        drums.note(at + eighth / 2, CLOSED if eighth % 2 == 0 else SHAKER, 0.1, 44 if eighth % 4 == 0 else 32)
    for when, drum, strength in [(0, KICK, 78), (2.5, KICK, 66), (1, STICK, 58), (3, STICK, 58)]:
        if not is_bridge or drum == KICK:
            drums.note(at + when, drum, 0.2, strength)

bells.line(0, "F5/1.5 D5/.5 F5/1 A5/1 | G5/2.5 E5/.5 D5/1 | E5/1.5 C5/.5 E5/1 G5/1 | F5/3 r/1 |"
              "D5/1.5 Bb4/.5 D5/1 F5/1 | A5/1.5 G5/.5 F5/1 D5/1 | C5/3 r/1 | r/4", 66)
flute.line(32, "A4/2 C5/1 F5/1 | F5/1.5 D5/.5 D5/2 | G5/1.5 F5/.5 D5/1 Bb4/1 | E5/3 r/1 |"
               "C5/1 F5/1 A5/2 | A5/.5 G5/.5 F5/1 D5/2 | D5/1 F5/1 Bb5/1.5 A5/.5 | G5/3 r/1", 66)
bells.line(64, "D5/.5 F5/.5 A5/1.5 F5/.5 D5/1 | E5/.5 G5/.5 C6/2 r/1 | G5/1.5 E5/.5 C5/1 E5/1 | F5/1 A5/2 r/1 |"
               "Bb5/1.5 A5/.5 F5/1 D5/1 | F5/1.5 E5/.5 D5/1 Bb4/1 | C5/3 r/1 | r/2 D5/1 E5/1", 66)

if __name__ == "__main__":
    song.render(pathlib.Path(__file__).with_name("end.ogg"), level=-22)
