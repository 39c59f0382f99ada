#!/usr/bin/python3
"""Draws harbour_map.png, the bay from above: 480 by 360 metres around (20, 100), north at the top, two pixels a metre.

Needs python3-pil.
"""
import pathlib
import sys

from PIL import Image, ImageDraw

HERE = pathlib.Path(__file__)
sys.path += [str(HERE.parent.parent), str(HERE.parent.parent / "scenes")]
from harbour import BANKS, BAY, EAST as LANE_EAST, MOLE, PIERS, TURBINES, WEST as LANE_WEST  # noqa: E402
from scripts import read_list, read_model  # noqa: E402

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


def houses():
    """(west, south, east, north) of what stands there as high as a house."""
    for model in ("harbour", "quay"):
        info, numbers = read_model(model)
        for node in info["nodes"]:
            if node["name"].startswith("collider_still"):
                corners = list(read_list(info, numbers, info["meshes"][node["mesh"]]["primitives"][0]["attributes"]["POSITION"], "<3f"))
                for start in range(0, len(corners), 24):  # of a box
                    xs, heights, zs = zip(*corners[start:start + 24])
                    if max(heights) > 3.5 and (max(xs) - min(xs)) * (max(zs) - min(zs)) > 9:
                        yield min(xs), -max(zs), max(xs), -min(zs)


draw.rectangle([*at(-300, 30), *at(-80, -100)], SHALLOWS)  # before the beach
disc((-90, 190), 32, SHALLOWS)
line(BAY, 1.6, LINE)
draw.rectangle([*at(-300, 10), *at(-80, -100)], LAND)
draw.rectangle([*at(-80, 0), *at(300, -100)], LAND)
disc((-90, 190), 25, LAND)
line([(-180, (LANE_EAST + LANE_WEST) / 2), (180, (LANE_EAST + LANE_WEST) / 2)], 9, STONE)
line([(-66, (LANE_EAST + LANE_WEST) / 2), (-66, -22)], 8, STONE)  # down to the quay
for west, south, east, north in houses():
    draw.rectangle([*at(west, north), *at(east, south)], LINE)
line(MOLE, 7, STONE)
disc(MOLE[-1], 7, STONE)
for x, length in PIERS:
    line([(x, -2), (x, length)], 4, STONE)
for x, z, r in BANKS:
    disc((x, z), r + 5, SHALLOWS)
    disc((x, z), r, "#8B7F5E")
draw.rectangle([*at(177, 37), *at(211, 17)], LAND)  # the old island
for x, z in ((200.6, 99.4), (211.4, 88.6)):  # the floating dock's walls
    line([(x - 8.4, z - 8.4), (x + 8.4, z + 8.4)], 2.4, STONE)
for i in range(6):
    disc((-66 + 25 * (i % 3), 112 + 25 * (i // 3)), 7, STONE)
    disc((-66 + 25 * (i % 3), 112 + 25 * (i // 3)), 5.6, SEA)
for x, z in TURBINES:
    disc((x, z), 3, STONE)
for x, z in ((6.5, 180.6), (12.6, 197.5), (23.4, 174.5), (29.5, 191.4)):  # the platform's legs
    disc((x, z), 2.6, STONE)
line([(124, 154), (140, 162)], 8, STONE)  # the wreck
line([(151, 165), (163, 179)], 8, STONE)
line([(156, 129.5), (161.5, 127)], 9, STONE)  # the rock gate
line([(183, 117), (188.5, 114.5)], 9, STONE)
line([(112, 0), (112, 50)], 2.6, STONE)
line([(-90, 151), (-90, 165)], 2.8, STONE)  # the island's jetty
line([(-89.3, 128), (-90.7, 124)], 5, STONE)  # the fish farm's barge
for z in (12, 25, 38, 50):
    line([(102, z), (122, z)], 1.4, STONE)
picture = picture.resize((WIDTH * PIXELS, HEIGHT * PIXELS), Image.LANCZOS).quantize(32, dither=Image.NONE)
picture.save(HERE.with_suffix(".png"), optimize=True)
