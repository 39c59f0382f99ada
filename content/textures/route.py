#!/usr/bin/python3
"""Draws route.png: the way on the map, across from left to right. Needs python3-pil."""
import pathlib

from PIL import Image

WIDTH, EDGE = 32, 6
picture = Image.new("RGB", (WIDTH, 4), "#FFC51F")
for x in [*range(EDGE), *range(WIDTH - EDGE, WIDTH)]:
    for y in range(4):
        picture.putpixel((x, y), (0x0D, 0x1B, 0x29))
picture.save(pathlib.Path(__file__).with_suffix(".png"))
