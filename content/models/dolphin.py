"""A dolphin: `tail` beats about its L axis.  blender -b -P dolphin.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
BACK = "car_slate"


def fin(corners):
    return sheet(corners, BACK, .03)


body = join("body", [
    lathe(
        [(0, 1.25), (.05, 1.22), (.07, 1.02), (.16, .93), (.25, .6), (.29, .2), (.26, -.25), (.17, -.65), (.11, -.85), (0, -.86)],
        BACK, axis="f", steps=14),
    fin([(.12, 0, .24), (-.3, 0, .24), (-.38, 0, .56)]),
    *[fin([(.45, s * .2, -.1), (.15, s * .22, -.12), (-.02, s * .62, -.3)]) for s in (1, -1)],
    *[lathe([(0, -.02), (.025, 0), (0, .02)], "trim_black", (.83, s * .17, .05), "l", 6) for s in (1, -1)],
], smooth=60)
tail = join("tail", [
    lathe([(.12, -.78), (.06, -1.2), (0, -1.22)], BACK, axis="f", steps=10),
    *[fin([(-1.08, 0, 0), (-1.36, s * .42, 0), (-1.26, 0, 0)]) for s in (1, -1)],
], (-.8, 0, 0), smooth=60)
bake([body, tail], ground=False, reach=.5)
export("dolphin.glb", [body, tail])
