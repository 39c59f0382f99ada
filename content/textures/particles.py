#!/usr/bin/python3
"""Draws what smoke and fire are made of: puff.png, a round cloud with folds, and flame.png, a tongue with a bright heart.

Needs python3-pil and python3-numpy.
"""
import pathlib

import numpy as np
from PIL import Image

SIZE = 64
FOLDER = pathlib.Path(__file__).parent
x, y = np.meshgrid(*[(np.arange(SIZE) + .5) / SIZE * 2 - 1] * 2)
y = -y


def soft(value, low, high):
    t = np.clip((value - low) / (high - low), 0, 1)
    return t * t * (3 - 2 * t)


def save(name, light, opacity):
    picture = np.empty((SIZE, SIZE, 4), np.uint8)
    picture[..., :3] = np.round(np.clip(light, 0, 1) * 255)
    picture[..., 3] = np.round(np.clip(opacity, 0, 1) * 255)
    Image.fromarray(picture).save(FOLDER / f"{name}.png", optimize=True)


# Balls of different sizes, each bright in its middle: it may turn any way round.
light, opacity = np.full((SIZE, SIZE), .5), np.zeros((SIZE, SIZE))
for angle, away, radius in (
    (20, .46, .42), (78, .5, .36), (135, .44, .45), (190, .5, .38), (245, .45, .43), (300, .5, .40), (340, .3, .4), (0, 0, .56),
):
    a = np.radians(angle)
    r = np.hypot(x - away * np.cos(a), y - away * np.sin(a)) / radius
    inside = soft(1 - r, 0, .35)
    light = light * (1 - inside) + (1 - .42 * r ** 2) * inside
    opacity = np.maximum(opacity, soft(1 - r, 0, .5))
save("puff", light[..., None], opacity)

# A drop with its tip up, leaning a little; the outer part redder.
h = (y + .95) / 1.9
wide = .46 * np.sqrt(np.clip(h, 0, 1)) * np.clip(1 - h, 0, 1) ** .95 * 2.3
lean = .12 * np.sin(h * 4)
inner = 1 - np.abs(x - lean) / np.maximum(wide, 1e-3)
heart = soft(inner, .35, .7) * soft(.6 - h, 0, .35)
middle = soft(inner, .06, .3)
tone = np.stack([np.ones_like(h), .36 + .32 * middle + .24 * heart, .05 + .1 * middle + .4 * heart], -1)
save("flame", tone, soft(inner, 0, .14) * soft(h, 0, .3) * (h < 1))
