"""Six-wheel rescue truck with a folded crane.  blender -b -P truck.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, FRONT, REAR = .58, 2.25, (-1.45, -2.80)
BELT = 1.90
new_scene()

cab = extrude(
    [(1.30, BELT), (3.50, BELT), (3.60, 1.75), (3.66, 1.15), (3.62, .82)] + arch(FRONT, TYRE, .74, .82, 9) + [(1.30, .82)],
    2.46, "rescue_red", .045, bow=(.16, 0), segments=1,
)
top = greenhouse(
    [
        (3.50, 0, 1.885, 3.22, 0, 2.78), (3.46, .60, 1.885, 3.19, .55, 2.775), (3.36, 1.10, 1.885, 3.10, 1.00, 2.75),
        (3.20, 1.18, 1.885, 2.98, 1.07, 2.745), (2.32, 1.19, 1.885, 2.32, 1.08, 2.75), (2.16, 1.19, 1.885, 2.16, 1.08, 2.75),
        (1.62, 1.19, 1.885, 1.62, 1.08, 2.75), (1.32, 1.18, 1.885, 1.32, 1.07, 2.745), (1.30, 0, 1.885, 1.30, 0, 2.78),
    ],
    ["glass", "glass", "post", "door", "post", "glass", "post", "post"],
    "rescue_red", .07, roof_colour="rescue_white",
)
under = []
for r in REAR[::-1]:
    under += arch(r, TYRE, .72, 1.02, 7)[::-1]
load = extrude([(.62, 1.02), (.62, 2.86), (-3.86, 2.86), (-3.86, 1.02)] + under, 2.46, "rescue_red", .045, segments=1)
dice(load, fs=(-2.1, -.6), us=(1.42, 2.2))
dice(cab, fs=(1.9,), us=(1.38,))
lid = take_inside(cab, 1.3, 3.5, BELT - .03)
dark_below(cab, 1.36)
dark_below(load, 1.34)

fixed, lamps, doors = [], [], []


for s, side in ((1, "left"), (-1, "right")):
    for f0, f1, u0 in ((-.60, .50, 1.46), (-2.02, -.68, 1.46), (-3.74, -2.10, 1.46)):
        fixed += shutter(f0, f1, u0, 2.58, s)
    fixed.append(band(load, s, [(.58, 1.42), (-3.82, 1.42)], [(.58, 1.32), (-3.82, 1.32)], "rescue_yellow", 2))
    fixed.append(band(load, s, [(.58, 2.80), (-3.82, 2.80)], [(.58, 2.61), (-3.82, 2.61)], "rescue_white", 2))
    fixed.append(text("RESCUE", .13, (-1.6, s * 1.243, 2.705), "rescue_red", facing="l" if s > 0 else "r"))
    fixed.append(box((.95, .44, .46), (.06, s * 1.0, .82), "plastic_grey", .04, 2))                     # locker / step under the body
    for r in REAR:
        fixed.append(tube([
            (r + .75 * math.cos(a), s * 1.225, TYRE + .75 * math.sin(a))
            for a in (math.pi * (.2 + .6 * i / 6) for i in range(7))
        ], .035, "trim_black", 4))
    fixed.append(tube([
        (FRONT + .76 * math.cos(a), s * 1.225, TYRE + .76 * math.sin(a))
        for a in (math.pi * (.08 + .84 * i / 8) for i in range(9))
    ], .04, "trim_black", 4))
    # cab door
    fixed.append(band(cab, s, [(3.36, 1.62), (3.24, 1.62)], [(3.36, 1.40), (3.24, 1.40)], "rescue_white", 1))
    fixed.append(band(cab, s, [(2.20, 1.62), (1.34, 1.62)], [(2.20, 1.40), (1.34, 1.40)], "rescue_white", 1))
    stripe = band(cab, s, [(3.18, 1.62), (2.28, 1.62)], [(3.18, 1.40), (2.28, 1.40)], "rescue_white", 1)
    fixed.append(text("6X6", .15, (1.77, s * 1.242, 1.51), "rescue_red", facing="l" if s > 0 else "r"))
    cut_door(cab, 1.40, 2.14, 1.36, 1.87, s, take=False, gap=.014, min_l=.9)
    shut = cut_door(cab, 2.24, 3.21, 1.36, 1.87, s, gap=.014, min_l=.9)
    parts = [
        shut, top["door_" + side], stripe,
        box((.16, .03, .04), (2.38, s * 1.245, 1.74), "trim_black", .01),
        tube([(3.14, s * 1.20, 1.95), (3.36, s * 1.36, 2.05), (3.36, s * 1.36, 2.62), (3.10, s * 1.12, 2.70)], .018, "trim_black", 4),
        box((.09, .22, .42), (3.37, s * 1.38, 2.34), "trim_black", .03, 2),
        box((.01, .17, .35), (3.322, s * 1.38, 2.34), "pane", 0),
    ]
    doors.append(join("door_" + side, parts, (3.20, s * 1.2, 1.6)))
    # lamps on the bumper, corner guards
    fixed.append(box((.16, .46, .25), (3.70, s * .88, .86), "trim_black", .03, 1, (0, 0, s * 10)))
    for k, l in enumerate((.78, .99)):
        ring, lens = round_lamp((3.78 - .05 * k, s * l, .865), .085, ring="steel", deep=.05, steps=12)
        fixed.append(ring)
        lamps.append(join(f"lamp_{'high' if k else 'head'}_{side}", [lens], (3.78 - .05 * k, s * l, .865)))
    lamps.append(join(
        "lamp_indicator_" + side,
        [box((.06, .08, .18), (3.58, s * 1.16, 1.16), "lamp_amber", .015, 1, (0, 0, s * 25))],
        (3.58, s * 1.16, 1.16),
    ))
    lamps.append(join("lamp_tail_" + side, [box((.05, .30, .14), (-3.90, s * 1.02, 1.14), "lamp_red", .015)], (-3.9, s * 1.02, 1.14)))
    lamps.append(join("lamp_beacon_" + side, [box((.34, .72, .17), (2.92, s * .55, 2.97), "lamp_blue", .05, 2)], (2.92, s * .55, 2.97)))
    fixed.append(tube([(1.0, s * 1.02, .95), (1.0, s * 1.02, 3.05), (.93, s * 1.02, 3.15)], .065, "chrome", 8))   # exhaust stacks
    fixed.append(box((.09, .07, 2.0), (-3.93, s * .42, 2.0), "steel", .01)) if s > 0 else None

# nose: heavy bumper with winch and hook, slotted grille, white brow
fixed += [
    extrude([(3.46, .56), (3.80, .60), (3.84, .98), (3.58, 1.03), (3.46, 1.03)], 2.50, "rescue_white", .04, bow=(.18, None)),
    extrude([(3.60, 1.22), (3.685, 1.22), (3.65, 1.72), (3.58, 1.72)], 1.46, "trim_black", .02, bow=(.07, None), segments=1),
    box((.12, .72, .25), (3.82, 0, .80), "trim_black", .03),
    lathe([(.075, -.24), (.075, .24)], "steel", (3.86, 0, .80), "l", 10),
    tube([(3.90, 0, .80), (3.96, 0, .66), (3.93, .05, .58), (3.96, .09, .63)], .022, "rescue_yellow", 5),
    box((.05, 2.0, .10), (2.90, 0, 2.88), "trim_black", .02),
    box((.40, .36, .15), (2.92, 0, 2.96), "rescue_white", .04),
]
for i in range(4):
    u = 1.29 + i * .115
    fixed.append(tube(
        [(3.675 - .16 * (u - 1.2), -.68, u), (3.715 - .16 * (u - 1.2), 0, u), (3.675 - .16 * (u - 1.2), .68, u)],
        .024, "chrome", 4,
    ))
# sun visor
fixed.append(extrude([(3.20, 2.74), (3.46, 2.66), (3.47, 2.69), (3.20, 2.82)], 2.0, "trim_black", .008, bow=(.1, None), segments=1))
# chassis, rear step, roof ladder, spare wheel recess
fixed += [
    box((7.0, .9, .26), (-.15, 0, .86), "underbody", .02),
    box((.42, 2.3, .10), (-4.02, 0, .92), "rescue_white", .02),
    box((.03, 1.5, 1.2), (-3.875, 0, 2.0), "steel", .01),
]
fixed += [box((.02, 1.42, .10), (-3.895, 0, 1.48 + i * .15), "plate", 0) for i in range(8)]
for l in (.62, .98):
    fixed.append(tube([(.35, l, 3.0), (-3.7, l, 3.0)], .03, "steel", 4))
fixed += [tube([(.1 - i * .45, .62, 3.0), (.1 - i * .45, .98, 3.0)], .018, "steel", 4) for i in range(9)]
fixed += [box((.06, .5, .12), (f, .8, 2.92), "trim_black", 0) for f in (-.3, -3.0)]
for r in (FRONT,) + REAR:
    fixed.append(tube([(r, -.9, TYRE), (r, 0, TYRE - .03), (r, .9, TYRE)], .09, "underbody", 6))
# inside
fixed.append(box((.05, 2.2, .5), (3.24, 0, 1.6), "trim_black", 0))
fixed += [
    box((.34, 2.1, .3), (3.26, 0, 1.78), "trim_black", .05),
    box((.05, 2.1, .95), (1.36, 0, 2.1), "plastic_grey", 0),
    box((2.0, 2.2, .05), (2.3, 0, 1.36), "underbody", 0),
]
fixed += seat((2.62, .62, 1.42), .55, "shop_blue") + seat((2.62, -.62, 1.42), .55, "shop_blue") + seat((1.72, 0, 1.42), 1.9, "shop_blue")
fixed += [top[k] for k in ("glass", "post", "roof")]
# crane: own objects, boom folded back over the load
column = join("crane_column", [
    lathe([(.30, 0), (.30, .12), (.22, .16), (.20, 2.1), (.16, 2.16), (0, 2.16)], "rescue_yellow", (.95, -.35, .98), "u", 10),
    box((.5, .42, .36), (.93, -.35, 3.1), "rescue_yellow", .05),
], (.95, -.35, .98))
boom = extrude([(1.05, 3.12), (1.10, 3.36), (.7, 3.42), (-2.6, 3.30), (-2.6, 3.12)], .26, "rescue_yellow", .03, at=-.35)
crane = join("crane_boom", [
    boom,
    box((.9, .17, .15), (-2.95, -.35, 3.21), "steel", .02),
    box((.16, .24, .24), (-3.42, -.35, 3.2), "trim_black", .03),
    tube([(-3.42, -.35, 3.1), (-3.42, -.35, 2.98), (-3.47, -.35, 2.90), (-3.40, -.35, 2.86), (-3.35, -.35, 2.91)], .022, "steel", 4),
    tube([(.75, -.35, 3.06), (-.7, -.35, 3.08)], .05, "chrome", 6),
], (.95, -.35, 3.2))

body = join("body", [cab, load] + fixed)
lid = join("inside", [lid])
steer = steering_wheel((3.0, .62, 1.98), .24, 55)
w = wheel(TYRE, .38, "truck", rim="rescue_white", steps=20)
wheels = [
    copy_to(w, f"wheel_{i + 1}_{sd}", (f, s * 1.03, TYRE), s < 0)
    for i, f in enumerate((FRONT,) + REAR) for s, sd in ((1, "left"), (-1, "right"))
]
bpy.data.objects.remove(w)
parts = [body, lid, steer, column, crane] + doors + lamps + wheels
finish_vehicle("truck", parts, reach=1.4, at=(9.2, -10.4, 2.6), look=(0, -.1, 1.5), lens=50)
