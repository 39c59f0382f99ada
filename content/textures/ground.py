#!/usr/bin/python3
"""Draws ground.png, what grass and sand are made of: red holds tufts of grass, green the ripples of sand, both 16 metres wide, and
blue wide patches of either. It has no edges, and 128 is the ground's own colour.

Needs python3-pil, python3-numpy and python3-scipy.
"""
import pathlib

import numpy as np
from PIL import Image
from scipy.ndimage import gaussian_filter

SIZE = 256
chance = np.random.default_rng(11)


def noise(north, east=None):
    """Soft, of this grain in pixels."""
    made = gaussian_filter(chance.standard_normal((SIZE, SIZE)), (north, east or north), mode="wrap")
    return made / made.std()


def cut(height, edge):
    """Paper cut along the middle: 0 or 1, with an edge as soft as that."""
    return np.clip(height / edge + .5, 0, 1)


# Tufts lie over each other like leaves of paper, each a little lighter.
tufts = .5 * cut(noise(5.5) - .35, .3) + .3 * cut(noise(3) - .7, .45) + .35 * cut(noise(11), .2) + .05 * noise(1)

# Ripples run across the wind, and bend.
y = np.arange(SIZE)[:, None]
bend = noise(16) * 4.5 + noise(34) * 7
waves = np.sin((y + bend) * 2 * np.pi * 18 / SIZE)
ripples = waves * np.clip(.55 + .45 * noise(22), 0, 1.3) + .16 * noise(.8)

patches = noise(15) + .5 * noise(6)

picture = np.zeros((SIZE, SIZE, 3), np.uint8)
for i, (layer, contrast) in enumerate([(tufts, 46), (ripples, 46), (patches, 50)]):
    picture[..., i] = np.round(np.clip(128 + contrast * (layer - layer.mean()) / layer.std(), 0, 255))
Image.fromarray(picture).save(pathlib.Path(__file__).with_suffix(".png"), optimize=True)
