#!/usr/bin/python3
"""Draws harbour_map.png, the bay from above: 480 by 360 metres around (20, 100), north at the top, two pixels a metre.

Needs python3-pil.
"""
import pathlib
import sys

from PIL import Image, ImageDraw

HERE = pathlib.Path(__file__)
sys.path += [str(HERE.parent.parent), str(HERE.parent.parent / "scenes")]
from harbour import BAY, MOLE, PIERS  # noqa: E402

PIXELS, WIDTH, HEIGHT, EAST, NORTH = 2, 480, 360, 20, 100
FINE = 4  # drawn larger first, for smooth edges
SEA, SHALLOWS, LAND, STONE, LINE = "#14273A", "#1B3A55", "#47698A", "#7F9AB3", "#2B4A66"

picture = Image.new("RGB", (WIDTH * PIXELS * FINE, HEIGHT * PIXELS * FINE), SEA)
draw = ImageDraw.Draw(picture)


def at(x, z):
    return (x - EAST + WIDTH / 2) * PIXELS * FINE, (HEIGHT / 2 - z + NORTH) * PIXELS * FINE


def line(points, width, colour):
    """With round corners and ends."""
    draw.line([at(*p) for p in points], colour, int(width * PIXELS * FINE), "curve")
    disc(points[0], width / 2, colour)
    disc(points[-1], width / 2, colour)


def disc(middle, radius, colour):
    x, z = middle
    draw.ellipse([*at(x - radius, z + radius), *at(x + radius, z - radius)], colour)


draw.rectangle([*at(-300, 30), *at(-80, -100)], SHALLOWS)  # before the beach
disc((-90, 190), 32, SHALLOWS)
line(BAY, 1.6, LINE)
draw.rectangle([*at(-300, 10), *at(-80, -100)], LAND)
draw.rectangle([*at(-80, 0), *at(300, -100)], LAND)
disc((-90, 190), 25, LAND)
line(MOLE, 7, STONE)
disc(MOLE[-1], 7, STONE)
for x, length in PIERS:
    line([(x, -2), (x, length)], 4, STONE)
picture = picture.resize((WIDTH * PIXELS, HEIGHT * PIXELS), Image.LANCZOS).quantize(32, dither=Image.NONE)
picture.save(HERE.with_suffix(".png"), optimize=True)
