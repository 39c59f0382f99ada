"""Rescue van with a round face and a rescued teddy bear.  blender -b -P van.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE, BELT = .36, 1.45, 1.16
new_scene()

narrow = lambda u: .02 + .10 * max(0, u - .80) + .12 * max(0, .50 - u)
hull = extrude(
    [(-2.38, BELT), (2.06, BELT), (2.34, 1.06), (2.46, .86), (2.46, .50), (2.36, .32)]
    + arch(AXLE, TYRE, .45, .32)
    + arch(-AXLE, TYRE, .45, .32)
    + [(-2.38, .32)],
    1.96, "rescue_yellow", .05, bow=(.22, .06), lean=narrow,
)
top = greenhouse(
    [
        (2.08, 0, 1.145, 1.50, 0, 1.98), (2.00, .50, 1.145, 1.46, .48, 1.975), (1.74, .85, 1.145, 1.32, .74, 1.95),
        (1.58, .905, 1.145, 1.20, .78, 1.945), (.56, .925, 1.145, .54, .80, 1.95), (.44, .925, 1.145, .43, .80, 1.95),
        (-.62, .925, 1.145, -.62, .80, 1.95), (-.76, .925, 1.145, -.75, .80, 1.95), (-1.98, .91, 1.145, -1.92, .79, 1.95),
        (-2.26, .86, 1.145, -2.16, .72, 1.945), (-2.32, .60, 1.145, -2.22, .54, 1.96), (-2.35, 0, 1.145, -2.26, 0, 1.975),
    ],
    ["glass", "glass", "post", "door", "post", "glass", "post", "glass", "post", "post", "glass"],
    "rescue_white", .11,
)
dice(hull, fs=(-.7, .3), us=(.75,))
dark_inside(hull, -2.3, 2.06, BELT - .03)
dark_below(hull, .87)

fixed, lamps, doors = [], [], []
for s, side in ((1, "left"), (-1, "right")):
    facing = "l" if s > 0 else "r"
    fixed.append(band(hull, s, [(.44, 1.045), (-2.06, 1.045)], [(.44, .87), (-2.06, .87)], "rescue_white", .25))
    fixed.append(band(hull, s, [(.44, .87), (-2.06, .87)], [(.44, .83), (-2.06, .83)], "rescue_blue", .25))
    fixed.append(text("RESCUE", .21, (-.13, s * .972, .62), "rescue_blue", facing))
    fixed.append(band(hull, s, [(2.10, .99), (1.56, 1.045)], [(2.10, .95), (1.56, .87)], "rescue_white", .25))
    fixed.append(tube([(AXLE - .47, s * .95, .31), (-AXLE + .47, s * .95, .31)], .035, "plastic_grey", 5))
    for f in (AXLE, -AXLE):
        fixed.append(tube([
            (f + .46 * math.cos(a), s * .955, TYRE + .46 * math.sin(a))
            for a in (math.pi * (.02 + .96 * i / 10) for i in range(11))
        ], .028, "plastic_grey", 5))
    stripe = [
        band(hull, s, [(1.54, 1.045), (.53, 1.045)], [(1.54, .87), (.53, .87)], "rescue_white", .5),
        band(hull, s, [(1.54, .87), (.53, .87)], [(1.54, .83), (.53, .83)], "rescue_blue", .5),
    ]
    cut_door(hull, -.72, .46, .38, 1.15, s, take=False, min_l=.7)                          # sliding door, seam only
    shut = cut_door(hull, .50, 1.56, .38, 1.15, s, min_l=.7)
    mirror = [
        tube([(1.46, s * .90, 1.20), (1.48, s * 1.05, 1.26)], .016, "trim_black", 4),
        box((.09, .20, .20), (1.49, s * 1.12, 1.34), "rescue_yellow", .04, 2),
        box((.01, .15, .15), (1.442, s * 1.12, 1.34), "pane", 0),
    ]
    handle = [box((.14, .03, .035), (f, s * .972, 1.09), "trim_black", .008) for f in (.64, .32)]
    fixed.append(handle.pop())
    doors.append(join("door_" + side, [shut, top["door_" + side]] + stripe + handle + mirror, (1.56, s * .93, .75)))
    # eyes with lids, indicators as freckles
    ring, lens = round_lamp((2.385, s * .63, .80), .145, steps=20)
    fixed += [
        ring,
        tube([
            (2.435, s * .63 + .175 * math.cos(a), .80 + .175 * math.sin(a))
            for a in (math.pi * (.10 + .80 * i / 8) for i in range(9))
        ], .022, "rescue_white", 5),
    ]
    lamps.append(join("lamp_head_" + side, [lens], (2.39, s * .63, .80)))
    lamps.append(join(
        "lamp_indicator_" + side,
        [lathe([(.055, -.04), (.055, .01), (.03, .035), (0, .04)], "lamp_amber", (2.36, s * .76, .555), "f", 10)],
        (2.36, s * .76, .555),
    ))
    lamps.append(join("lamp_tail_" + side, [box((.05, .13, .32), (-2.335, s * .82, .80), "lamp_red", .02, 2)], (-2.33, s * .82, .80)))
    fixed.append(box((.05, .13, .11), (-2.335, s * .82, 1.03), "lamp_amber", .015))
    # rear doors with windows above
    cut = [
        box((.03, .70, .78), (-2.392, s * .36, .77), "rescue_yellow", .012),
        box((.02, .60, .20), (-2.41, s * .36, .97), "rescue_white", 0),
        box((.03, .035, .16), (-2.42, s * .06, .80), "trim_black", .008),
    ]
    fixed.append(box((.02, .74, .82), (-2.384, s * .37, .77), "seam", 0))
    doors.append(join("door_rear_" + side, cut, (-2.39, s * .71, .77)))
    lamps.append(join("lamp_beacon_" + side, [box((.26, .36, .13), (.98, s * .31, 2.205), "lamp_blue", .045, 2)], (.98, s * .31, 2.205)))
    for l in (.62,):                                                                            # roof rack
        fixed += [tube([(.45, s * l, 2.0), (.45, s * l, 2.24), (-1.95, s * l, 2.24), (-1.95, s * l, 2.0)], .018, "steel", 5)]

# nose: a wide smile, bumper, teddy bear strapped to it
smile = [(2.475 - .16 * (l / .5) ** 2 * .25, l, .70 + .10 * (l / .5) ** 2) for l in [-.40 + .8 * i / 10 for i in range(11)]]
fixed += [
    tube(smile, .022, "trim_black", 5),
    tube([(f + .012, l, u + .03) for f, l, u in smile], .010, "chrome", 4),
    extrude([(2.34, .30), (2.52, .33), (2.55, .50), (2.36, .52)], 1.86, "plastic_grey", .035, bow=(.24, None)),
    extrude([(-2.36, .30), (-2.52, .33), (-2.52, .48), (-2.36, .50)], 1.80, "plastic_grey", .035, bow=(None, .06)),
    box((.02, .42, .11), (2.555, -.42, .425), "plate", .005, 1, (0, 0, -6)),
    text("TEDDY 1", .07, (2.572, -.42, .425), "seam", "f"),
    box((.02, .42, .11), (-2.528, 0, .40), "plate", .005),
    text("TEDDY 1", .07, (-2.542, 0, .40), "seam", "b"),
]
fur, pale = "wood", "cream"
round_part = lambda r, at, colour=fur, squash=1: lathe(
    [(0, -r * squash), (r * .72, -r * .7 * squash), (r, 0), (r * .72, r * .7 * squash), (0, r * squash)],
    colour, at, "u", 9,
)
bear = [
    round_part(.085, (2.58, 0, .60), squash=1.15),
    round_part(.072, (2.60, 0, .745)),
    round_part(.034, (2.662, 0, .73), pale),
    round_part(.012, (2.69, 0, .742), "seam"),
]
for s in (1, -1):
    bear += [
        round_part(.028, (2.59, s * .058, .80)),
        round_part(.010, (2.662, s * .028, .765), "seam"),
        tube([(2.58, s * .07, .65), (2.62, s * .14, .62)], .026, fur, 5),
        tube([(2.60, s * .04, .54), (2.70, s * .07, .535)], .032, fur, 5),
    ]
fixed += bear + [tube([(2.50, -.13, .56), (2.66, -.05, .62), (2.675, 0, .625), (2.66, .05, .62), (2.50, .13, .56)], .009, "rescue_red", 4)]
for l in (-.40, .18):
    fixed.append(tube([(2.07, l, 1.17), (1.92, l + .36, 1.38)], .011, "trim_black", 3))
# roof: light bar, ladder and life ring
fixed += [box((.34, 1.04, .10), (.98, 0, 2.11), "trim_black", .02), box((.22, .26, .11), (.98, 0, 2.20), "rescue_white", .03)]
fixed += [tube([(f, -.62, 2.02), (f, -.62, 2.24), (f, .62, 2.24), (f, .62, 2.02)], .016, "steel", 4) for f in (.3, -.8, -1.8)]
fixed += (
    [tube([(.55, l, 2.29), (-2.2, l, 2.29)], .022, "shutter", 4) for l in (.16, .48)]
    + [tube([(.4 - i * .3, .16, 2.29), (.4 - i * .3, .48, 2.29)], .014, "shutter", 4) for i in range(9)]
)
fixed += life_ring((-.85, -.27, 2.30)) + [box((2.6, 1.5, .16), (0, 0, .30), "underbody", 0)]
for f in (AXLE, -AXLE):
    fixed.append(tube([(f, -.7, TYRE), (f, .7, TYRE)], .06, "underbody", 5))
# inside
fixed += [
    box((4.0, 1.66, .05), (-.2, 0, .42), "trim_black", 0),
    box((.36, 1.62, .20), (1.74, 0, 1.07), "plastic_grey", .05, 2),
    box((.04, 1.6, .55), (1.86, 0, .72), "underbody", 0),
    box((.04, 1.62, .7), (-.3, 0, .78), "plastic_grey", 0),
]
fixed += seat((.92, .44, .62), .5, "shop_blue") + seat((.92, -.44, .62), .5, "shop_blue") + seat((.12, 0, .62), 1.4, "shop_blue")
fixed += [top[k] for k in ("glass", "post", "roof")]

body = join("body", [hull] + fixed)
steer = steering_wheel((1.42, .44, 1.16), .2, 45)
w = wheel(TYRE, .23, "truck", rim="rescue_white", steps=22)
wheels = [
    copy_to(w, f"wheel_{n}_{sd}", (f, s * .83, TYRE), s < 0)
    for n, f in (("front", AXLE), ("rear", -AXLE)) for s, sd in ((1, "left"), (-1, "right"))
]
bpy.data.objects.remove(w)
finish_vehicle("van", [body, steer] + doors + lamps + wheels, at=(6.6, -6.6, 2.2), look=(-.05, -.1, 1.0), lens=54)
