"""Covered trailer of the rescue truck. Its origin is on the ground below the axle, the hitch 3.3 m before it.
blender -b -P trailer.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, TRACK, HITCH = .46, .98, (3.30, 0, .80)
new_scene()
fixed, lamps = [], []
bed = extrude(
    [(2.05, .82), (2.05, 1.30), (-2.15, 1.30), (-2.15, .82)] + arch(0, TYRE, .62, .82, 9)[::-1],
    2.30, "rescue_red", .04, segments=1,
)
cover = extrude(
    [(2.02, 1.30), (2.00, 2.12), (1.80, 2.34), (-1.90, 2.34), (-2.10, 2.12), (-2.12, 1.30)],
    2.24, "rescue_yellow", .07, bow=(.08, 0), segments=2,
)
for s, side in ((1, "left"), (-1, "right")):
    fixed += [
        box((4.0, .012, .11), (-.05, s * 1.152, 1.20), "rescue_white", 0),
        text("FLOOD PUMPS", .22, (0, s * 1.13, 1.78), "rescue_red", facing="l" if s > 0 else "r"),
    ]
    fixed += [tube([(f, s * 1.135, 1.32), (f, s * 1.135, 2.05)], .012, "seat", 4) for f in (-1.5, 1.5)]
    fixed += [
        tube([(1.70, s * .80, .80), (2.50, s * .42, .80), (3.12, s * .05, .80)], .05, "underbody", 6),
        tube([
            (.72 * math.cos(a), s * 1.16, TYRE + .66 * math.sin(a))
            for a in (math.pi * (.12 + .76 * i / 8) for i in range(9))
        ], .035, "trim_black", 4),
    ]
    lamps += [
        join("lamp_tail_" + side, [box((.05, .28, .12), (-2.17, s * .92, 1.02), "lamp_red", .015)], (-2.17, s * .92, 1.02)),
        join("lamp_indicator_" + side, [box((.05, .12, .12), (-2.17, s * .66, 1.02), "lamp_amber", .015)], (-2.17, s * .66, 1.02)),
    ]
fixed += [
    box((3.9, .8, .12), (-.05, 0, .76), "underbody", .01),
    tube([(0, -.9, TYRE), (0, .9, TYRE)], .06, "underbody", 6),
    lathe([(0, -.06), (.09, -.05), (.09, .05), (0, .07)], "steel", HITCH, "u", 10),
    box((.30, .14, .10), (3.10, 0, .80), "steel", .02),
    tube([(2.62, .16, 1.20), (2.62, .16, .66)], .035, "steel", 6),
    lathe([(0, -.03), (.11, -.03), (.11, .03), (0, .03)], "tyre", (2.62, .16, .58), "l", 10),
    box((.02, .50, .12), (-2.17, 0, 1.02), "plate", 0),
]
body = join("body", [bed, cover] + fixed)
w = wheel(TYRE, .30, "truck", rim="rescue_white", steps=20)
wheels = [copy_to(w, f"wheel_rear_{side}", (0, s * TRACK, TYRE), s < 0) for s, side in ((1, "left"), (-1, "right"))]
bpy.data.objects.remove(w)
finish_vehicle("trailer", [body] + lamps + wheels, reach=1.2, at=(6.4, -7.4, 2.4), look=(.3, 0, 1.1), lens=42)
