"""Inflatable rescue boat.  blender -b -P inflatable.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
hull, _, half, edge = boat_hull(
    -2.9, 2.75, 1.75,
    [(-2.9, .42), (0, .45), (1.6, .55), (2.75, .78)],
    "rescue_white", "rescue_white", "shop_blue", "plastic_grey", (-2.5, 1.5, .66, .22), .45, .5)
fixed, lamps = [], []
# one air tube around it all, in coloured pieces
side = [
    (-3.25, .84, .50), (-2.9, .88, .50), (-1.6, .93, .50), (0, .95, .52),
    (1.1, .92, .57), (1.9, .76, .66), (2.5, .48, .77), (2.85, .20, .84),
]
fixed.append(tube(side + [(2.93, 0, .86)] + [(f, -l, u) for f, l, u in side[::-1]], .245, "rescue_red", 12))
for s in (1, -1):
    fixed += [
        lathe([(.235, .02), (.19, -.14), (0, -.22)], "trim_black", (-3.25, s * .84, .50), "f", 12),
        tube([(f, s * (l + .175), u - .17) for f, l, u in side[1:-1]], .035, "trim_black", 5),
    ]
    fixed += [
        tube(
            [(f + d, s * (l + .09 + .10 * (i % 2)), u + .235 - .03 * (i % 2)) for i, d in enumerate((-.3, -.15, 0, .15, .3))],
            .014, "rescue_white", 4)
        for f, l, u in ((-2.1, .90, .50), (-1.1, .93, .51), (-.1, .95, .52), (.85, .92, .56))
    ]
    fixed.append(text("RESCUE", .26, (-.55, s * 1.195, .55), "rescue_white", "l" if s > 0 else "r"))
# console with a wind shield, two saddle seats
fixed += [
    extrude([(-.02, .22), (.10, 1.10), (.34, 1.16), (.56, .80), (.62, .22)], .70, "rescue_white", .05),
    faces_object(
        "shield",
        [(.30, -.36, 1.14), (.30, .36, 1.14), (.12, .30, 1.56), (.12, -.30, 1.56)],
        [(0, 1, 2, 3), (3, 2, 1, 0)], "glass", False),
    tube([(.31, -.37, 1.12), (.12, -.31, 1.57), (.12, .31, 1.57), (.31, .37, 1.12)], .02, "steel", 6),
]
for f in (-.62, -1.42):
    fixed += [
        extrude([(f - .30, .22), (f - .28, .72), (f + .26, .72), (f + .28, .22)], .36, "rescue_white", .03),
        box((.60, .40, .12), (f, 0, .76), "trim_black", .045, 2),
        box((.10, .40, .34), (f - .28, 0, .96), "trim_black", .04, 2, (0, -12, 0)),
    ]
fixed += [text("7", .3, (.632, 0, .58), "rescue_red", "f")]
# frame at the stern with beacon, flag and aerial; a seagull likes it up there
fixed += [tube([(-2.55, s * .62, .45), (-2.45, s * .56, 1.75), (-2.45, 0, 1.80)], .032, "steel", 7) for s in (1, -1)] + [
    tube([(-2.50, -.59, 1.15), (-2.50, .59, 1.15)], .024, "steel", 6),
    lathe([(.16, 0), (.18, .05), (.14, .12), (0, .15)], "rescue_white", (-2.45, -.30, 1.82), "u", 12),
    tube([(-2.45, .5, 1.75), (-2.50, .52, 2.7)], .008, "trim_black", 3),
]
lamps.append(join("lamp_beacon_left", [
    lathe([(.06, 0), (.06, .08), (.035, .12), (0, .125)], "lamp_blue", (-2.45, .30, 1.81), "u", 10),
], (-2.45, .30, 1.81)))
g = (-2.45, 0, 1.92)
gull = [
    lathe([(0, .17), (.06, .08), (.075, 0), (.05, -.12), (0, -.24)], "rescue_white", g, "f", 9),
    lathe([(0, -.05), (.045, -.02), (.05, .02), (0, .06)], "rescue_white", (g[0] + .15, 0, g[2] + .09), "u", 8),
    box((.07, .02, .02), (g[0] + .22, 0, g[2] + .09), "shop_mustard", .004),
]
gull += (
    [box((.26, .02, .08), (g[0] - .05, s * .07, g[2] + .015), "shutter", .008, 1, (0, -8, 0)) for s in (1, -1)]
    + [tube([(g[0], s * .03, g[2] - .1), (g[0], s * .03, g[2] - .04)], .006, "shop_mustard", 3) for s in (1, -1)]
    + [lathe([(0, -.008), (.008, 0), (0, .008)], "seam", (g[0] + .19, s * .032, g[2] + .11), "u", 5) for s in (1, -1)]
)
fixed += (
    gull
    + life_ring((-2.52, 0, .88), "f", .21)
    + [tube([(2.2, .18, .82), (2.4, .12, 1.0), (2.4, -.12, 1.0), (2.2, -.18, .82)], .02, "steel", 5)]
)
lamps += navigation_lights(.10, .38, 1.05) + [
    join("lamp_head_left", [lathe([(.07, 0), (.05, .03), (0, .04)], "lamp_white", (2.70, 0, 1.12), "f", 10)], (2.70, 0, 1.12)),
]
fixed += [
    lathe([(.04, -.10), (.08, -.06), (.085, .01), (.07, .01)], "trim_black", (2.70, 0, 1.12), "f", 10),
    tube([(2.62, 0, .98), (2.62, 0, 1.08)], .02, "trim_black", 5),
]
motors = outboard((-2.98, .30, .52), .95, "rescue_white", "motor_left") + outboard((-2.98, -.30, .52), .95, "rescue_white", "motor_right")
body = join("body", [hull] + fixed)
finish_vehicle(
    "inflatable",
    [body, steering_wheel((-.02, 0, 1.02), .17, 35)] + motors + lamps,
    at=(7.2, -7.0, 2.7), look=(-.2, 0, .62), lens=50, solid_top=1.3)
