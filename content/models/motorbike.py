"""Cross motorbike of the rescue service; it stands upright, its wheels one behind the other.
blender -b -P motorbike.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE = .33, .72
new_scene()
paint = "rescue_yellow"
fixed, lamps = [], []
# frame, engine, tank, bench
fixed += [
    extrude(
        [(.34, .92), (.26, 1.06), (.02, 1.08), (-.16, .95), (-.12, .84), (.28, .80)],
        .25, paint, .05, segments=2, lean=lambda u: .05 * max(0, u - .95) / .1,
    ),
    extrude([(.10, 1.00), (.04, 1.065), (-.30, .98), (-.74, 1.02), (-.78, .97), (-.28, .90), (-.10, .92)], .20, "trim_black", .035),
    extrude([(-.40, .94), (-.78, .98), (-1.04, 1.06), (-1.03, 1.02), (-.80, .92), (-.44, .84)], .15, paint, .02),
]
fixed += [
    lathe([(.0, -.15), (.15, -.15), (.17, -.12), (.17, .12), (.15, .15), (0, .15)], "steel", (-.02, 0, .47), "l", 14),
    box((.20, .16, .30), (.10, 0, .66), "steel", .03, turn=(0, 14, 0)),
] + [box((.24, .20, .02), (.09 - .012 * i, 0, .58 + .05 * i), "iron", 0, turn=(0, 14, 0)) for i in range(5)]
for s in (1, -1):
    fixed += [
        tube([
            (.48, s * .03, .95), (.36, s * .09, .72), (.22, s * .11, .40), (-.20, s * .12, .34),
            (-.30, s * .11, .50), (-.26, s * .10, .86), (-.80, s * .07, .94),
        ], .017, "rescue_red", 6),
        sheet([(.48, s * .135, .98), (.50, s * .135, .76), (.16, s * .135, .62), (-.10, s * .135, .84)], "rescue_white", .012),
        sheet([(-.10, s * .125, .86), (-.62, s * .085, .95), (-.50, s * .085, .80), (-.16, s * .125, .72)], "rescue_white", .012),
        text("7", .16, (.24, s * .142, .82), "rescue_red", "l" if s > 0 else "r"),
    ]
    fixed += [
        box((.10, .10, .02), (-.12, s * .18, .36), "steel", 0),
        box((.42, .16, .26), (-.74, s * .20, .84), "rescue_white", .03, 2),
        text("RESCUE", .055, (-.74, s * .283, .85), "rescue_red", "l" if s > 0 else "r"),
        box((.43, .165, .025), (-.74, s * .20, .90), "rescue_red", 0),
    ]
fixed += [
    tube([(.16, -.10, .72), (.26, -.14, .60), (.10, -.17, .36), (-.20, -.16, .50), (-.44, -.14, .66)], .022, "chrome", 7),
    lathe([(.022, .2), (.045, .12), (.048, -.18), (.03, -.2), (.03, -.1)], "steel", (-.56, -.10, .72), "f", 9),
    tube([(-.12, .12, .70), (-.30, .09, .50)], .02, "coral", 6),
]
lamps.append(join("lamp_tail_left", [box((.04, .11, .05), (-1.045, 0, 1.02), "lamp_red", .012)], (-1.045, 0, 1.02)))
fixed += [tube([(-.92, 0, 1.03), (-.94, 0, 1.32)], .010, "steel", 5), box((.01, .14, .10), (-1.02, 0, .92), "plate", 0)]
lamps.append(join(
    "lamp_beacon_left",
    [lathe([(.04, 0), (.04, .055), (.025, .08), (0, .085)], "lamp_blue", (-.94, 0, 1.32), "u", 10)],
    (-.94, 0, 1.32),
))

# all that steers: fork, bars, lamp and mudguard turn with the bars about an upright axis
fork = []
for s in (1, -1):
    fork += [
        tube([(.50, s * .10, 1.04), (.60, s * .107, .72)], .030, "shop_blue", 7),
        tube([(.45, s * .05, 1.08), (.42, s * .18, 1.17), (.34, s * .40, 1.18)], .013, "steel", 6),
        tube([(.385, s * .28, 1.18), (.34, s * .41, 1.18)], .020, "trim_black", 7),
        box((.05, .14, .07), (.42, s * .39, 1.20), paint, .015),
    ]
    fork.append(tube([(.43, s * .30, 1.17), (.42, s * .40, 1.165)], .006, "steel", 3))
fork += [
    box((.12, .26, .03), (.50, 0, 1.04), "iron", .008, turn=(0, 24, 0)),
    box((.12, .27, .03), (.56, 0, .84), "iron", .008, turn=(0, 24, 0)),
    extrude([(.32, .60), (.50, .70), (.76, .74), (1.02, .70), (1.10, .64), (1.02, .67), (.76, .71), (.50, .67)], .13, paint, .008),
    extrude([(.58, 1.12), (.64, 1.10), (.70, .86), (.62, .84)], .22, "rescue_white", .03, segments=2),
]
ring, lens = round_lamp((.675, 0, .97), .07, ring="trim_black", deep=.05, steps=16)
steer = join("fork", fork + [ring, lens], (.50, 0, 1.04))
# what springs with the wheels
legs = join("fender_front", [tube([(.548, s * .104, .88), (AXLE, s * .115, TYRE)], .020, "chrome", 7) for s in (1, -1)], (.50, 0, .90))
arm = join("fender_rear", [tube([(-.26, s * .11, .40), (-AXLE, s * .12, TYRE)], .024, "steel", 6) for s in (1, -1)], (-.26, 0, .40))
body = join("body", fixed)
w = wheel(TYRE, .11, "spokes", 9, "steel", 24, knobs=17)
wheels = [copy_to(w, f"wheel_{n}", (f, 0, TYRE)) for n, f in (("front", AXLE), ("rear", -AXLE))]
bpy.data.objects.remove(w)
finish_vehicle("motorbike", [body, steer, legs, arm] + lamps + wheels, reach=.6, at=(2.9, -3.6, 1.45), look=(0, 0, .66), lens=50)
