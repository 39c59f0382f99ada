#!/usr/bin/python3
"""Draws the pictures in source/ and a few soft ones, the small ones into ui.png, large ones into ui/NAME.png, and lists them in ui.json.

Needs librsvg2-bin, python3-pil, python3-numpy and python3-scipy.

Icons are white, to be tinted. Everything is drawn at PIXELS_PER_UNIT, so a picture's size in pixels also tells its largest size on
screen. Each stands on a multiple of GAP with its edge carried on by GAP all around: two levels of mipmaps stay clean.
"""
import io
import json
import pathlib
import re
import subprocess

import numpy as np
from PIL import Image
from scipy.ndimage import distance_transform_edt

HERE = pathlib.Path(__file__).parent
SOURCE = HERE / "source"
PIXELS_PER_UNIT = 12  # the screen is 120 units high
WIDTH, HEIGHT = 1024, 2048
LARGE = 40000  # pixels; from here on a picture has a file of its own, which is read only once it is seen
GAP = 4
ICON_HEIGHT = 8  # units
SPRITE_HEIGHTS = {
    "balloon-tail": 8, "chevrons": 24, "coin": 8, "dpad": 6, "fail-sign": 36, "gamepad": 52, "goal-arrow": 12, "handlebar": 46, "helm": 48,
    "lever-knob": 9, "life-ring": 35, "map-rim": 38, "marker-find": 9, "marker-goal": 9, "marker-next": 9, "marker-player": 9,
    "marker-vehicle": 9, "medal-bronze": 30, "medal-gold": 30, "medal-silver": 30, "next-arrow": 12, "pedal-brake": 24,
    "pedal-throttle": 37, "radar": 38, "radar-pointer": 8, "speed-dial": 16, "speed-needle": 28, "star-empty": 34, "star-full": 34,
    "stick-knob": 21, "stick-ring": 50, "tap-hand": 17, "target-ring": 34, "wheel": 46,
}
SMALL = {"star-empty": 6, "star-full": 6}  # also drawn small, for rows of them: a large one shrunk that far looks blurred


def draw(path, height):
    width, natural = map(float, re.search(r'viewBox="0 0 (\S+) (\S+)"', path.read_text()).groups())
    size = ["-w", str(round(height * width / natural)), "-h", str(round(height))]
    png = subprocess.run(["rsvg-convert", *size, str(path)], check=True, capture_output=True).stdout
    return np.array(Image.open(io.BytesIO(png)).convert("RGBA"))


def white(alpha):
    """A white picture from its alpha, 0 to 1."""
    picture = np.full((*alpha.shape, 4), 255, np.uint8)
    picture[..., 3] = np.round(255 * np.clip(alpha, 0, 1))
    return picture


def distance(size):
    """Coordinates of the pixels and their distance from the centre of a square picture; 1 is the middle of a side."""
    y, x = (np.mgrid[:size, :size] + 0.5) * 2 / size - 1
    return x, y, np.hypot(x, y)


def blob(size):
    r = np.clip(distance(size)[2], 0, 1)
    return white((1 - r * r) ** 2)


def spark(size):
    x, y, r = distance(size)
    rays = np.exp(-np.abs(x) * 26 - np.abs(y) * 3.2) + np.exp(-np.abs(y) * 26 - np.abs(x) * 3.2)
    return white((np.exp(-r * r * 30) + 0.8 * rays) * np.clip(1 - r, 0, 1) ** 0.7)


def smoke(size):
    """A puff: soft balls lit from above, thinned by noise that keeps off the rim."""
    random = np.random.default_rng(7)
    x, y, r = distance(size)
    density, light = np.zeros_like(r), np.zeros_like(r)
    for _ in range(90):
        angle, away, radius = random.uniform(0, 2 * np.pi), 0.62 * random.uniform(0, 1) ** 0.5, random.uniform(0.16, 0.38)
        u, v = (x - away * np.cos(angle)) / radius, (y - away * np.sin(angle)) / radius
        ball = np.clip(1 - u * u - v * v, 0, 1) ** 1.5
        density += ball * 0.4
        light += ball * 0.4 * (0.5 - 0.5 * v)
    shade = np.clip(0.7 + 0.5 * light / np.maximum(density, 1e-3), 0, 1)
    picture = white((1 - np.exp(-density * 0.9)) * np.clip((1 - r) * 3, 0, 1))
    picture[..., :3] = np.round(255 * shade)[..., None]
    return picture


def pictures():
    """Every picture by name, with its border: left, right, top, bottom."""
    plain = [0, 0, 0, 0]
    for path in (SOURCE / "icons").glob("*.svg"):
        yield "icon-" + path.stem, draw(path, ICON_HEIGHT * PIXELS_PER_UNIT), plain
    for name, height in SPRITE_HEIGHTS.items():
        yield name, draw(SOURCE / f"sprites/{name}.svg", height * PIXELS_PER_UNIT), plain
    for name, height in SMALL.items():
        yield name + "-small", draw(SOURCE / f"sprites/{name}.svg", height * PIXELS_PER_UNIT), plain
    for name, panel in json.loads((SOURCE / "panels/borders.json").read_text())["panels"].items():
        yield name, draw(SOURCE / f"panels/{name}.svg", panel["size"]), [panel["border"]] * 4
    yield "white", white(np.ones((8, 8))), plain
    yield "blob", blob(128), plain
    yield "smoke", smoke(256), plain
    yield "spark", spark(128), plain


def bleed(picture):
    """Gives clear pixels the colour of the nearest solid one, and carries the edge on by GAP."""
    clear = picture[..., 3] < 16
    nearest = distance_transform_edt(clear, return_distances=False, return_indices=True)
    picture[..., :3] = picture[..., :3][tuple(nearest)]
    return np.pad(picture, ((GAP, GAP), (GAP, GAP), (0, 0)), "edge")


def covered(picture):
    """Rows of a 16 x 16 grid over a large picture, with a bit for each cell that isn't clear, the left one lowest;
    nothing when that saves little."""
    height, width = picture.shape[:2]
    if height * width < LARGE:
        return {}
    solid = picture[..., 3] > 0
    # Includes the pixels that filtering blends into a cell.
    cuts = lambda length, i: slice(max(length * i // 16 - 2, 0), length * (i + 1) // 16 + 3)
    cells = [[solid[cuts(height, row), cuts(width, column)].any() for column in range(16)] for row in range(16)]
    return {"covered": [sum(1 << i for i, cell in enumerate(row) if cell) for row in cells]} if np.mean(cells) < 0.85 else {}


def place(sizes):
    """Puts each picture, the tallest first, where it comes to lie highest. Yields the places, edges included."""
    filled = np.zeros(WIDTH // GAP, int)  # how far down each column of GAP pixels is taken
    for name, (height, width) in sorted(sizes.items(), key=lambda item: (-item[1][0], item[0])):
        columns, rows = -(-width // GAP), -(-height // GAP)
        tops = np.lib.stride_tricks.sliding_window_view(filled, columns).max(axis=1)
        column = int(tops.argmin())
        top = int(tops[column])
        if top + rows > HEIGHT // GAP:
            raise SystemExit(f"The atlas is full at {name}")
        filled[column:column + columns] = top + rows
        yield name, column * GAP, top * GAP


def entry(name, x, y):
    picture, border = found[name]
    height, width = picture.shape[:2]
    return ({"name": name, "x": x, "y": y, "width": width, "height": height, "border": border}
            | ({"plain": True} if (picture == 255).all() else {}) | covered(picture))


found = {name: (picture, border) for name, picture, border in pictures()}
bled = {name: bleed(picture) for name, (picture, border) in found.items()}
large = {name for name, (picture, border) in found.items() if picture[..., 3].size >= LARGE}
atlas = np.zeros((HEIGHT, WIDTH, 4), np.uint8)
entries = []
for name, x, y in place({name: picture.shape[:2] for name, picture in bled.items() if name not in large}):
    height, width = bled[name].shape[:2]
    atlas[y:y + height, x:x + width] = bled[name]
    entries.append(entry(name, x + GAP, y + GAP))
lowest = max(each["y"] + each["height"] for each in entries) + GAP
Image.fromarray(atlas[:lowest]).save(HERE / "ui.png", optimize=True)
for old in (HERE / "ui").glob("*.png"):
    old.unlink()
(HERE / "ui").mkdir(exist_ok=True)
for name in large:
    Image.fromarray(bled[name]).save(HERE / f"ui/{name}.png", optimize=True)
    entries.append(entry(name, GAP, GAP) | {"texture": f"atlases/ui/{name}"})
lines = ",\n".join("  " + json.dumps(each) for each in sorted(entries, key=lambda each: each["name"]))
(HERE / "ui.json").write_text(f'{{"texture": "atlases/ui", "pixelsPerUnit": {PIXELS_PER_UNIT}, "pictures": [\n{lines}\n]}}\n')
