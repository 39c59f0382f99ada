"""The fountain on the quay: `pool` is its water.  blender -b -P fountain.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
stone = [
    lathe(
        [(2.5, 0), (2.6, .12), (2.45, .18), (2.4, .62), (2.62, .7), (2.62, .8), (2.25, .8), (2.2, .2), (0, .2)],
        ["stone", "stone", "plaster_cream", "stone", "stone", "stone", "plaster_blue", "plaster_blue"],
        axis="u", steps=24),
    lathe(
        [(.5, .2), (.32, .4), (.24, 1.3), (1.15, 1.65), (1.2, 1.78), (1.05, 1.78), (0, 1.6)],
        ["stone", "plaster_cream", "plaster_cream", "stone", "stone", "plaster_blue"],
        axis="u", steps=18),
    lathe([(.16, 1.6), (.1, 2.2), (.2, 2.3), (0, 2.4)], "stone", axis="u", steps=10),
]
body = join("fountain", stone)
pool = join("pool", [
    lathe([(2.24, .66), (0, .66)], "water_shallow", axis="u", steps=24),
    lathe([(1.07, 1.74), (0, 1.74)], "water_shallow", axis="u", steps=16),
])
bake([body, pool], reach=1)
export("fountain.glb", [
    body,
    pool,
    collider(
        "collider_fountain",
        [(2.6 * math.cos(math.pi * i / 6), 2.6 * math.sin(math.pi * i / 6), u) for i in range(12) for u in (0, .8)]
        + [(0, 0, 2.3)]),
])
