#!/usr/bin/python3
"""Draws beam.png: light that begins at the left, spreads and fades. Needs python3-pil."""
import math
import pathlib

from PIL import Image

WIDTH, HEIGHT = 256, 64
picture = Image.new("RGBA", (WIDTH, HEIGHT))
for x in range(WIDTH):
    along = x / (WIDTH - 1)
    spread = .06 + .22 * along  # half its width, in parts of the height
    for y in range(HEIGHT):
        aside = (y + .5) / HEIGHT - .5
        light = math.exp(-(aside / spread) ** 2 * 2.2) * (1 - along) ** 1.2 * min(1, (.5 - abs(aside)) * 8)
        picture.putpixel((x, y), (255, 255, 255, round(255 * light)))
picture.save(pathlib.Path(__file__).with_suffix(".png"), optimize=True)
