#!/usr/bin/python3
"""Draws town_map.png, the town from above: 460 by 310 metres with their middle at the origin, north at the top, four pixels a metre.

Needs python3-pil.
"""
import cmath
import json
import math
import pathlib

from PIL import Image, ImageDraw

HERE = pathlib.Path(__file__)
PIXELS, WIDTH, HEIGHT = 4, 460, 310
FINE = 2  # drawn larger first, for smooth edges
NAVY, SLATE, STEEL, STREET, YARD = "#14273A", "#1D3449", "#2B4A66", "#7F9AB3", "#47698A"
SIZES = {  # across and deep
    "house": (8, 9), "shop": (8, 9), "hospital": (22, 13), "fire_station": (24, 12), "clock_tower": (7, 7), "mill": (7, 7),
}

town = json.loads((HERE.parent.parent / "models/town/placement.json").read_text())
picture = Image.new("RGB", (WIDTH * PIXELS * FINE, HEIGHT * PIXELS * FINE), NAVY)
draw = ImageDraw.Draw(picture)


def at(x, z):
    return (x + WIDTH / 2) * PIXELS * FINE, (HEIGHT / 2 - z) * PIXELS * FINE


def street(line, width, colour):
    """With round corners and ends."""
    draw.line([at(*p) for p in line], colour, int(width * PIXELS * FINE), "curve")
    r = width / 2
    for x, z in line:
        draw.ellipse([*at(x - r, z + r), *at(x + r, z - r)], colour)


ring = next(road for road in town["roads"] if road["closed"])
draw.polygon([at(*p) for p in ring["line"]], SLATE)
for park in {bay["park"] for bay in town["bays"] if bay.get("park")}:
    places = [(bay["x"], bay["z"]) for bay in town["bays"] if bay.get("park") == park]
    x0, x1, z0, z1 = (
        min(x for x, _ in places) - 4, max(x for x, _ in places) + 4,
        min(z for _, z in places) - 5, max(z for _, z in places) + 5,
    )
    draw.rounded_rectangle([*at(x0, z1), *at(x1, z0)], 2 * PIXELS * FINE, YARD)
for thing in [*town["standing"], {"what": "mill", "x": 86.4, "z": 60, "yaw": 225}]:
    if thing["what"] in SIZES:
        across, deep = (size / 2 for size in SIZES[thing["what"]])
        turn = cmath.rect(1, -math.radians(thing["yaw"]))
        corners = [
            complex(x, z) * turn + complex(thing["x"], thing["z"])
            for x, z in ((-across, -deep), (across, -deep), (across, deep), (-across, deep))
        ]
        draw.polygon([at(c.real, c.imag) for c in corners], STEEL)
for road in town["roads"]:
    street(road["line"], max(12, road["width"]), STREET)
picture = picture.resize((WIDTH * PIXELS, HEIGHT * PIXELS), Image.LANCZOS).quantize(32, dither=Image.NONE)
picture.save(HERE.with_suffix(".png"), optimize=True)
