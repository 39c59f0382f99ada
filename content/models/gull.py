"""A gull that glides: gull.glb.  blender -b -P gull.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
parts = [
    lathe([(0, -.42), (.1, -.08), (.09, .2), (0, .42)], "frame_white", axis="f", steps=6),
    sheet([(-.36, -.1, 0), (-.36, .1, 0), (-.62, .16, .02), (-.62, -.16, .02)], "frame_white"),
]
for s in (1, -1):
    parts += [
        sheet([(.14, 0, .04), (-.18, 0, .04), (-.14, s * .55, .2), (.12, s * .5, .22)], "frame_white"),
        sheet([(-.14, s * .55, .2), (.12, s * .5, .22), (-.06, s * 1.15, .08), (-.2, s * 1.2, .06)], "steel"),
    ]
gull = join("gull", parts)
bake([gull], ground=False, rays=2, plain=True)
export("gull.glb", [gull])
