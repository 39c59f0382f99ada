"""The crane over the quay's road: `load` hangs from its boom by a `rope`.  blender -b -P crane.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
HOOK, HEIGHT = 7.2, 13.4
body = join("body", [
    box((2.6, 2.6, 1), (0, 0, .5), "stone", .06),
    lathe([(.55, 1), (.45, 11), (0, 11)], "shop_mustard", axis="u", steps=10),
    box((2.3, 1.9, 1.9), (.1, 0, 11.9), "shop_mustard", .08),
    box((.06, 1.4, .9), (1.26, 0, 12.1), "pane", 0),
    box((1.6, 1.7, 1.1), (-2.2, 0, 11.9), "trim_black", .06),
    *[tube([(1, side, 12.7), (HOOK + .6, side * .3, HEIGHT + .3)], .1, "shop_mustard", 4) for side in (.6, -.6)],
    *[
        tube([(f, .52 - f * .045, 12.62 + f * .12), (f + .8, f * .045 - .52, 12.72 + f * .12)], .05, "shop_mustard", 4)
        for f in (1.4, 2.6, 3.8, 5, 6.2)
    ],
    tube([(-2.4, 0, 12.6), (0, 0, 15.4), (HOOK, 0, HEIGHT + .4)], .04, "iron", 4),
    tube([(0, 0, 12.8), (0, 0, 15.5)], .12, "shop_mustard", 4),
])
crates = [
    box((1.1, 1.1, .9), (HOOK + f, l, 1.75 + u), paint, .03)
    for f, l, u, paint in (
        (-.6, -.6, 0, "wood"),
        (-.6, .6, 0, "shop_blue"),
        (.6, -.6, 0, "shop_mustard"),
        (.6, .6, 0, "wood"),
        (0, 0, .9, "wood"),
    )
]
load = join("load", [
    box((2.5, 2.5, .14), (HOOK, 0, 1.22), "wood", 0),
    *crates,
    *[tube([(HOOK + f, l, 1.3), (HOOK, 0, 5.2)], .03, "iron", 3) for f in (-1.2, 1.2) for l in (-1.2, 1.2)],
    box((.3, .3, .5), (HOOK, 0, 5.3), "iron", .05),
], (HOOK, 0, 0))
rope = join("rope", [tube([(HOOK, 0, 5.2), (HOOK, 0, HEIGHT + .3)], .035, "iron", 4)], (HOOK, 0, HEIGHT + .3))
bake([body, load, rope], reach=1)
export("crane.glb", [body, load, rope, box_collider("collider_crane", (2.6, 2.6, 12), (0, 0, 6))])
