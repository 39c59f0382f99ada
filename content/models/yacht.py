"""Sailing yacht at anchor, 11 m: yacht.glb, and yacht_low.glb for far away.  blender -b -P yacht.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
SIZE, LONG = 1.72, 6.4
yacht = sailing_boat("cream", "shop_blue", LONG)
yacht.data.transform(Matrix.Scale(SIZE, 4))
bake([yacht], ground=False, plain=LOW, whole=LOW)
if LOW:
    export("yacht_low.glb", [yacht])
    sys.exit()
hull = [
    (LONG / 2 * f, LONG * .17 * l * side, u)
    for f, l in ((-1, .9), (0, 1), (.55, .85), (1, .1)) for side in (1, -1) for u in (-.25, .85)
]
body = collider("", [tuple(SIZE * c for c in point) for point in hull])
body.name = "collider_body"
export("yacht.glb", [yacht, body])
if SAMPLES:
    photograph("yacht", [((14, -12, 7), (0, 0, 4), 30)], SAMPLES, [body])
