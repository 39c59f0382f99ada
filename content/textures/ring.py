#!/usr/bin/python3
"""Draws ring.png: the ring over a waypoint, with a soft glow on both sides.

Needs python3-pil and python3-numpy.
"""
import pathlib

import numpy as np
from PIL import Image

SIZE = 256
RADIUS, LINE, GLOW = .86, .05, .12  # parts of half the picture

place = (np.arange(SIZE) + .5) / SIZE * 2 - 1
off = np.abs(np.hypot(place[None, :], place[:, None]) - RADIUS)
line = np.clip((LINE - off) * SIZE / 2 / 1.5, 0, 1)
glow = .3 * np.clip(1 - off / GLOW, 0, 1) ** 2

picture = np.full((SIZE, SIZE, 4), 255, np.uint8)
picture[..., 3] = np.round(np.maximum(line, glow) * 255)
Image.fromarray(picture).save(pathlib.Path(__file__).with_suffix(".png"))
