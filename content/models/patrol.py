"""Coast patrol car with a surfboard on its roof.  blender -b -P patrol.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE, BELT = .42, 1.42, 1.18
new_scene()

hull = extrude(
    [(-2.12, BELT), (1.02, BELT), (1.10, 1.20), (2.05, 1.14), (2.20, 1.04), (2.24, .62), (2.10, .50)]
    + arch(AXLE, TYRE, .53, .50)
    + [(.80, .44), (-.80, .44)]
    + arch(-AXLE, TYRE, .53, .50)
    + [(-2.12, .50)],
    1.92, "rescue_white", .045, bow=(.10, .03), lean=lambda u: .02 + .06 * max(0, u - .85),
)
top = greenhouse(
    [
        (1.08, 0, 1.165, .62, 0, 1.84), (1.04, .50, 1.165, .60, .48, 1.84), (.94, .84, 1.165, .52, .74, 1.82),
        (.80, .875, 1.17, .42, .77, 1.82), (-.14, .885, 1.17, -.14, .78, 1.825), (-.26, .885, 1.17, -.26, .78, 1.825),
        (-1.08, .885, 1.17, -1.06, .78, 1.82), (-1.20, .885, 1.17, -1.18, .78, 1.82), (-1.90, .875, 1.17, -1.84, .77, 1.815),
        (-2.02, .85, 1.17, -1.96, .72, 1.81), (-2.08, .62, 1.17, -2.02, .58, 1.82), (-2.09, 0, 1.17, -2.03, 0, 1.83),
    ],
    ["glass", "glass", "post", "door", "post", "glass", "post", "glass", "post", "post", "glass"],
    "rescue_white", .06,
)
dice(hull, fs=(-.7, .3), us=(.85,))
lid = take_inside(hull, -2.2, 1.04, BELT - .03)
dark_below(hull, 1.0)
fixed, lamps, doors = [], [], []
chequers = ["rescue_blue", "rescue_yellow"]
for s, side in ((1, "left"), (-1, "right")):
    facing = "l" if s > 0 else "r"
    fixed += [
        band(hull, s, [(-.24, 1.08), (-1.98, 1.08)], [(-.24, .97), (-1.98, .97)], chequers, .11),
        band(hull, s, [(2.00, 1.06), (.93, 1.08)], [(2.00, .96), (.93, .97)], chequers, .11),
    ]
    shut = cut_door(hull, -.22, .90, .50, 1.17, s, min_l=.7)
    cut_door(hull, -1.12, -.26, .98, 1.17, s, take=False, min_l=.7)
    parts = [
        shut, top["door_" + side],
        band(hull, s, [(.88, 1.08), (-.20, 1.08)], [(.88, .97), (-.20, .97)], chequers, .11),
        text("PATROL", .19, (.34, s * .965, .76), "rescue_blue", facing),
        box((.14, .03, .04), (-.10, s * .945, 1.125), "trim_black", .008),
        tube([(.84, s * .88, 1.20), (.86, s * 1.02, 1.25)], .016, "trim_black", 4),
        box((.09, .20, .17), (.87, s * 1.08, 1.32), "trim_black", .03, 2),
        box((.01, .16, .13), (.822, s * 1.08, 1.32), "pane", 0),
    ]
    doors.append(join("door_" + side, parts, (.90, s * .9, .8)))
    fixed += (
        [fender(f, TYRE, .535, .12, s * .945, "trim_black", 4, 176, .035) for f in (AXLE, -AXLE)]
        + [tube([(.80, s * .98, .42), (-.80, s * .98, .42)], .04, "steel", 6)]
    )
    ring, lens = round_lamp((2.235, s * .66, .86), .125, ring="trim_black", steps=18)
    fixed.append(ring)
    lamps += [
        join("lamp_head_" + side, [lens], (2.24, s * .66, .86)),
        join(
            "lamp_indicator_" + side,
            [box((.05, .10, .13), (2.185, s * .88, .86), "lamp_amber", .015, 1, (0, 0, s * 16))],
            (2.185, s * .88, .86),
        ),
        join("lamp_tail_" + side, [box((.05, .10, .28), (-2.125, s * .84, .88), "lamp_red", .015)], (-2.125, s * .84, .88)),
        join("lamp_beacon_" + side, [box((.24, .42, .11), (.30, s * .32, 1.975), "lamp_blue", .035, 2)], (.30, s * .32, 1.975)),
    ]
    fixed += [tube([(.02, s * .60, 1.86), (.02, s * .60, 1.97), (-1.8, s * .60, 1.97), (-1.8, s * .60, 1.86)], .018, "trim_black", 5)]
# face: seven slots like a grin, bull bar with winch
fixed += (
    [extrude([(2.20, .70), (2.255, .70), (2.25, 1.0), (2.18, 1.0)], 1.0, "trim_black", .015, bow=(.03, None), segments=1)]
    + [box((.03, .045, .24 - .008 * i * i), (2.262 - .002 * i * i, i * .125, .85), "chrome", .008) for i in range(-3, 4)]
)
fixed += [
    extrude([(2.06, .46), (2.34, .48), (2.36, .66), (2.10, .68)], 1.90, "plastic_grey", .035, bow=(.12, None)),
    extrude([(-2.10, .46), (-2.26, .48), (-2.26, .62), (-2.10, .64)], 1.84, "plastic_grey", .03),
    tube([(2.34, -.52, .60), (2.42, -.52, .98), (2.42, .52, .98), (2.34, .52, .60)], .028, "trim_black", 6),
    lathe([(0, -.17), (.055, -.17), (.055, .17), (0, .17)], "steel", (2.36, 0, .68), "l", 8),
    tube([(2.40, 0, .68), (2.45, 0, .58), (2.41, .03, .53)], .016, "rescue_red", 4),
    box((.01, .40, .10), (-2.268, -.5, .55), "plate", 0),
    text("COAST 7", .065, (-2.276, -.5, .55), "seam", "b"),
    text("COAST", .13, (1.62, 0, 0), "rescue_blue", "f"),
]
m = fixed[-1].data                      # lies on the bonnet
m.transform(Matrix.Translation(V(1.6, 0, 1.186)) @ Matrix.Rotation(math.radians(-86), 4, "X") @ Matrix.Translation(-V(1.62, 0, 0)))
for s in (1, -1):                       # two round spots on the bar
    fixed += [
        round_lamp((2.45, s * .28, 1.02), .075, ring="trim_black", steps=12)[0],
        lathe([(.07, .01), (.04, .03), (0, .035)], "lamp_white", (2.45, s * .28, 1.02), "f", 12),
    ]
# spare wheel, snorkel, aerial
spare = wheel(TYRE * .92, .22, "truck", rim="rescue_white", steps=18)
spare.data.transform(Matrix.Translation(V(-2.26, .12, 1.02)) @ Matrix.Rotation(math.radians(90), 4, "Z"))
fixed += [
    spare,
    tube([(1.02, -.97, 1.0), (.98, -.96, 1.25), (.60, -.86, 1.82), (.60, -.86, 1.98)], .035, "trim_black", 6),
    box((.09, .08, .13), (.62, -.86, 2.0), "trim_black", .02),
    tube([(-1.9, -.6, 1.84), (-2.0, -.62, 2.6)], .007, "trim_black", 3),
]
# roof: light bar, surfboard, rescue float
fixed += (
    [box((.30, 1.10, .06), (.30, 0, 1.90), "trim_black", .02), box((.20, .20, .09), (.30, 0, 1.97), "rescue_white", .02)]
    + [tube([(f, -.6, 1.97), (f, .6, 1.97)], .014, "trim_black", 4) for f in (-.3, -.9, -1.5)]
)
for scale, u, colour in ((1, 2.00, "rescue_white"), (.985, 2.047, "rescue_yellow")):
    half = [
        (-.95 + 1.13 * scale * math.cos(a), -.30 + .25 * scale * math.sin(a) * (1 - .25 * math.cos(a)), u)
        for a in (2 * math.pi * i / 18 for i in range(18))
    ]
    n = len(half)
    fixed.append(faces_object(
        "board",
        half + [(f, l, z + .045) for f, l, z in half],
        [tuple(range(n)), tuple(range(n, 2 * n))] + [(i, (i + 1) % n, n + (i + 1) % n, n + i) for i in range(n)],
        colour,
    ))
fixed += [
    box((2.0, .035, .006), (-.95, -.30, 2.095), "rescue_red", 0),
    extrude([(-.25, 2.0), (-.20, 2.07), (-.30, 2.12), (-1.1, 2.12), (-1.2, 2.07), (-1.15, 2.0)], .22, "rescue_red", .03, at=.32),
]
# inside
fixed += [
    box((3.2, 1.6, .05), (-.4, 0, .56), "trim_black", 0),
    box((.32, 1.58, .18), (.86, 0, 1.09), "trim_black", .05, 2),
    box((.04, 1.56, .5), (.98, 0, .85), "underbody", 0),
    box((2.8, 1.2, .2), (0, 0, .52), "underbody", 0),
]
fixed += (
    seat((.26, .42, .66), .5, "shop_blue") + seat((.26, -.42, .66), .5, "shop_blue") + seat((-.62, 0, .66), 1.4, "shop_blue")
    + [tube([(f, -.75, TYRE), (f, .75, TYRE)], .06, "underbody", 5) for f in (AXLE, -AXLE)]
)
fixed += [top[k] for k in ("glass", "post", "roof")]

body = join("body", [hull] + fixed)
lid = join("inside", [lid])
steer = steering_wheel((.62, .42, 1.16), .19, 30)
w = wheel(TYRE, .28, "spokes", 6, "steel", 22, knobs=12)
wheels = [
    copy_to(w, f"wheel_{n}_{sd}", (f, s * .80, TYRE), s < 0)
    for n, f in (("front", AXLE), ("rear", -AXLE)) for s, sd in ((1, "left"), (-1, "right"))
]
bpy.data.objects.remove(w)
finish_vehicle("patrol", [body, lid, steer] + doors + lamps + wheels, at=(6.2, -6.4, 2.4), look=(-.05, -.1, .98), lens=52)
