#!/usr/bin/python3
"""Draws skid_mark.png: a tyre's rubber on the ground, across from left to right, endless along.

Needs python3-pil, python3-numpy and python3-scipy.
"""
import pathlib

import numpy as np
from PIL import Image
from scipy.ndimage import gaussian_filter

SIZE = 64
across = (np.arange(SIZE) + .5) / SIZE * 2 - 1

edge = np.clip((1 - np.abs(across)) / .18, 0, 1)
shoulders = .75 + .25 * np.exp(-((np.abs(across) - .7) / .2) ** 2)  # they press hardest
grooves = 1 - .35 * np.exp(-((np.abs(across) - .28) / .06) ** 2)
grit = gaussian_filter(np.random.default_rng(4).standard_normal((SIZE, SIZE)), (1.6, .7), mode="wrap")
opacity = edge * edge * (3 - 2 * edge) * shoulders * grooves * np.clip(.86 + .5 * grit / grit.std() * .22, 0, 1)

picture = np.full((SIZE, SIZE, 4), 255, np.uint8)
picture[..., 3] = np.round(opacity * 255)
Image.fromarray(picture).save(pathlib.Path(__file__).with_suffix(".png"))
