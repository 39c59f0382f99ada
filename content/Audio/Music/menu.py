#!/usr/bin/python3
"""The menu's music: an electric piano and a bass that take their time, with a tune that comes and goes. 32 bars, then again."""
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[2] / "sounds/make"))
from song import CLOSED, CRASH, KICK, OPEN, SHAKER, SNARE, STICK, TOM_HIGH, TOM_LOW, TOM_MID, Song, midi

song = Song(tempo=102, beats=128, swing=0.3)
drums = song.part(8, drums=True, reverb=25, effects="gain 2")
bass = song.part(33, reverb=5, effects="highpass 35 equalizer 90 1q 2 gain -1")
piano = song.part(4, pan=52, reverb=45, effects="highpass 130 gain -3.5")
guitar = song.part(28, pan=92, reverb=30, effects="highpass 350 gain -8")
strings = song.part(49, pan=40, reverb=70, effects="highpass 250 lowpass 5000 gain -11")
flute = song.part(73, pan=70, reverb=60, effects="highpass 250 gain -6")
vibes = song.part(11, pan=78, reverb=60, effects="highpass 250 gain 1")
jazz = song.part(26, pan=58, reverb=50, effects="highpass 180 gain -3")

CHORDS = {  # bass, then the right hand
    "Fmaj9": ("F2", ["A3", "C4", "E4", "G4"]), "Em7b5": ("E2", ["Bb3", "D4", "E4", "G4"]), "A7b9": ("A1", ["Bb3", "C#4", "E4", "G4"]),
    "Dm9": ("D2", ["A3", "C4", "E4", "F4"]), "Cm9": ("C2", ["Bb3", "D4", "Eb4", "G4"]), "F13": ("F2", ["A3", "D4", "Eb4", "G4"]),
    "Bbmaj9": ("Bb1", ["A3", "C4", "D4", "F4"]), "Bbm6": ("Bb1", ["G3", "C4", "Db4", "F4"]), "Am7": ("A1", ["G3", "C4", "E4"]),
    "Dm7": ("D2", ["A3", "C4", "F4"]), "Gm9": ("G1", ["A3", "Bb3", "D4", "F4"]), "C13": ("C2", ["Bb3", "D4", "F4", "A4"]),
}
VERSE = ["Fmaj9", "Em7b5 A7b9", "Dm9", "Cm9 F13", "Bbmaj9", "Am7 Dm7", "Gm9", "C13"]
BRIDGE = ["Bbmaj9", "Bbm6", "Am7", "Dm9", "Gm9", "C13", "Fmaj9", "C13"]
form = VERSE + VERSE + BRIDGE + VERSE

TUNE = (
    "C5/.5 A4/.5 C5/1 r/.5 E5/.5 D5/.5 C5/.5 | D5/1 Bb4/.5 D5/.5 C#5/1.5 r/.5 | "
    "F5/1.5 E5/.5 D5/.5 C5/.5 A4/1 | Bb4/.5 C5/.5 Eb5/1 D5/1.5 r/.5 |"
    "D5/.5 F5/.5 A5/1.5 G5/.5 F5/1 | E5/1 C5/1 A4/.5 C5/.5 F5/1 | "
    "D5/1.5 Bb4/.5 A4/.5 G4/.5 Bb4/1 | A4/3 r/1"
)
BRIDGE_TUNE = (
    "D5/2 F5/1 D5/1 | Db5/2 F5/1 Db5/1 | C5/1.5 E5/.5 G5/2 | F5/1 E5/.5 C5/.5 A4/2 | "
    "Bb4/1 D5/1 F5/1 A5/1 | G5/1.5 F5/.5 D5/1 C5/1 | A4/3 r/1 | r/4"
)
LAST_TUNE = (
    "r/1 C5/.5 E5/.5 G5/1 E5/1 | D5/1 E5/.5 D5/.5 C#5/1 Bb4/1 | A4/1.5 C5/.5 F5/2 | Eb5/1 D5/.5 C5/.5 D5/2 |"
    "r/.5 C5/.5 D5/.5 F5/.5 A5/1 F5/1 | G5/1 E5/1 F5/1 C5/1 | Bb4/.5 C5/.5 D5/1 F5/1 D5/1 | C5/3 r/1"
)

for bar, names in enumerate(form):
    at, section, chords = bar * 4, bar // 8, names.split()
    following = CHORDS[form[(bar + 1) % len(form)].split()[0]][0]
    for half, name in enumerate(chords):
        root, voicing = CHORDS[name]
        start, beats = at + half * 2, 4 // len(chords)
        busy = bar % 2
        if beats == 4:
            piano.chord(start, voicing, 1.3, 66, 0.012)
            piano.chord(start + 1.75, voicing, 0.3, 54)
            piano.chord(start + (2.5 if busy else 2.75), voicing, 0.9, 62, 0.012)
        else:
            piano.chord(start, voicing, 0.9, 64, 0.012)
            piano.chord(start + 1.25, voicing, 0.4, 54)
        if section >= 2:
            strings.chord(start, voicing[1:], beats * 0.98, 62)
        # The bass leans on the one, answers off the beat and slides into the next bar.
        low = midi(root)
        bass.note(start, low, 0.9, 96)
        if beats == 4:
            bass.note(start + 1.5, low, 0.2, 74)
            bass.note(start + 1.75, low + 12, 0.35, 82)
            bass.note(start + 2.5, low + 7, 0.45, 84)
        else:
            bass.note(start + 1.25, low + 12, 0.3, 74)
    bass.note(at + 3.5, midi(following) + (1 if bar % 4 == 3 else -1), 0.4, 80)
    if section:
        for when in (0.75, 1.25, 2.25, 3.25, 3.75) if bar % 2 else (0.75, 2.25, 2.75):
            guitar.chord(at + when, CHORDS[chords[-1] if when >= 2 else chords[0]][1][-3:], 0.12, 70, 0.006)

    last = bar % 8 == 7
    for sixteenth in range(16):
        when = sixteenth / 4
        if last and when >= 3:
            break
        drums.note(at + when, OPEN if bar % 4 == 3 and when == 2.5 else CLOSED, 0.1, [62, 26, 46, 30][sixteenth % 4])
        if section in (1, 2, 3) and sixteenth % 2 == 0:
            drums.note(at + when, SHAKER, 0.1, 44 if sixteenth % 4 else 30)
    for when, strength in [(0, 92), (1.75, 58), (2.5, 84)] + ([(0.75, 50)] if bar % 2 else []):
        drums.note(at + when, KICK, 0.2, strength)
    for when in (1, 3):
        drums.note(at + when, STICK if section in (0, 2) else SNARE, 0.2, 74 if section in (0, 2) else 66)
    if bar % 2 and not last:
        drums.note(at + 3.75, SNARE, 0.1, 32)
    if last:
        for when, drum in [(3, SNARE), (3.25, TOM_HIGH), (3.5, TOM_MID), (3.75, TOM_LOW)]:
            drums.note(at + when, drum, 0.2, 62 + 20 * (when - 3))
    if bar in (8, 24):
        drums.note(at, CRASH, 2, 52)

vibes.line(0, "r/4 | r/4 | r/2 F5/.5 A5/.5 C6/1 | r/4 | r/4 | r/4 | r/2 D5/.5 F5/.5 A5/1 | G5/2 r/2", 58)
flute.line(32, TUNE, 74)
vibes.line(32, TUNE, 50)
jazz.line(64, BRIDGE_TUNE, 84)
vibes.line(64 + 28, "C5/.5 D5/.5 F5/.5 A5/.5 G5/2", 60)
flute.line(96, LAST_TUNE, 72)
jazz.line(96, LAST_TUNE, 62, shift=-12)

if __name__ == "__main__":
    song.render(pathlib.Path(__file__).with_name("menu.ogg"), level=-22)
