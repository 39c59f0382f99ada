"""Rescue quads: quad.glb with a box behind the seat, quad_stretcher.glb with a stretcher, quad_loaded.glb with a patient on it.
blender -b -P quad.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE, TRACK = .30, .64, .46


def build(name, stretcher, patient=False):
    new_scene()
    paint = "rescue_yellow" if stretcher else "rescue_red"
    body = extrude(
        [
            (-.92, .66), (-.90, .76), (-.10, .74), (.06, .80), (.20, .90), (.44, .90),
            (.80, .80), (.96, .70), (.97, .58), (.62, .50), (.30, .40), (-.30, .40), (-.60, .52),
        ],
        .46, paint, .04, bow=(.06, 0), lean=lambda u: .10 * max(0, u - .7),
    )
    fixed, lamps = [], []
    fixed += [
        extrude([(.04, .76), (-.02, .86), (-.30, .83), (-.86, .86), (-.90, .78), (-.10, .74)], .38, "trim_black", .045),
        band(body, 1, [(.86, .72), (.24, .80)], [(.86, .66), (.24, .70)], "rescue_white", .2),
        band(body, -1, [(.86, .72), (.24, .80)], [(.86, .66), (.24, .70)], "rescue_white", .2),
    ]
    for s, side in ((1, "left"), (-1, "right")):
        fixed += [
            fender(AXLE, TYRE, .40, .34, s * .45, paint, 8, 150),
            fender(-AXLE, TYRE, .40, .36, s * .45, paint, 25, 172),
            box((.62, .24, .035), (0, s * .42, .33), "trim_black", .01),
            box((.06, .26, .03), (-.05, s * .43, .36), "steel", 0),
        ]
        fixed += [box((.40, .10, .035), (f, s * .25, .695 + .01), paint, .01) for f in (AXLE, -AXLE)]
        for f in (AXLE, -AXLE):         # springs and arms
            fixed += [
                tube([(f, s * .12, .36), (f, s * .38, TYRE)], .022, "iron", 5),
                tube([(f - .06, s * .16, .66), (f - .06, s * .34, .34)], .018, "steel", 4),
            ]
            fixed += [
                lathe([(.042, -.012), (.042, .012)], "coral", (f - .06, s * (.19 + .03 * i), .59 - .053 * i), "u", 8)
                for i in range(4)
            ]
        # eyes, set into a white visor
        ring, lens = round_lamp((.965, s * .145, .70), .078, ring="trim_black", deep=.06, steps=16)
        fixed.append(ring)
        lamps.append(join("lamp_head_" + side, [lens], (.965, s * .145, .70)))
        lamps.append(join("lamp_tail_" + side, [box((.04, .13, .06), (-.945, s * .13, .70), "lamp_red", .012)], (-.945, s * .13, .70)))
        lamps.append(join("lamp_indicator_" + side, [box((.05, .07, .04), (.99, s * .36, .66), "lamp_amber", .01)], (.99, s * .36, .66)))
        fixed.append(tube([(.95, s * .2, .64), (.99, s * .34, .66)], .012, "trim_black", 4))
        # racks
        fixed += [
            tube([(.30, s * .26, .90), (.34, s * .30, .945), (.92, s * .30, .945), (.98, s * .26, .90)], .013, "steel", 5),
            tube([(-.40, s * .30, .90), (-.44, s * .32, .935), (-1.02, s * .32, .935)], .013, "steel", 5),
        ]
        fixed += [
            tube([(f, s * .29, .945), (f, s * .24, u)], .010, "steel", 4)
            for f, u in ((.40, .80), (.86, .72), (-.50, .70), (-.95, .70))
        ]
    fixed += (
        [tube([(.38 + i * .13, -.30, .945), (.38 + i * .13, .30, .945)], .010, "steel", 4) for i in range(5)]
        + [tube([(-.50 - i * .13, -.32, .935), (-.50 - i * .13, .32, .935)], .010, "steel", 4) for i in range(5)]
    )
    # bumper, engine, exhaust, plate
    fixed += [
        tube(
            [(.92, -.22, .42), (1.06, -.24, .46), (1.07, -.2, .60), (1.07, .2, .60), (1.06, .24, .46), (.92, .22, .42)],
            .02, "trim_black", 6,
        ),
        tube([(1.065, -.08, .60), (1.05, -.08, .44), (1.05, .08, .44), (1.065, .08, .60)], .014, "trim_black", 5),
        box((.03, .20, .05), (.99, 0, .60), "trim_black", .01),
        box((.52, .34, .26), (-.05, 0, .40), "iron", .03),
        box((.14, .38, .16), (.04, 0, .50), "steel", .02),
        lathe(
            [(0, .24), (.055, .22), (.055, 0), (.05, -.34), (.03, -.34), (.03, -.28), (0, -.28)],
            "steel", (-.80, -.22, .50), "f", 10,
        ),
        box((1.3, .26, .06), (0, 0, .30), "underbody", .01),
        box((.01, .24, .10), (-.965, 0, .60), "plate", 0),
    ]
    if stretcher:       # lies lengthwise behind the rider
        fixed += [text("MEDIC", .075, (-.972, 0, .60), "shop_blue", "b")]
        for l in (-.27, .27):
            fixed.append(tube([(-1.94, l, 1.03), (-.52, l, 1.03), (-.42, l, 1.06)], .018, "shutter", 6))
        fixed += [
            box((1.34, .50, .05), (-1.22, 0, 1.055), "shop_blue", .015),
            box((.26, .40, .07), (-.72, 0, 1.11), "frame_white", .03),
            extrude([(-.90, 1.08), (-1.86, 1.08), (-1.86, 1.12), (-.90, 1.15)], .46, "rescue_white", .02),
        ]
        fixed += (
            [box((.05, .53, .012), (f, 0, 1.152 - .031 * (-f - .9)), "rescue_red", 0) for f in (-1.04, -1.64)]
            + [tube([(f, s * .25, .93), (f, s * .26, 1.03)], .014, "iron", 4) for f in (-.58, -1.0) for s in (1, -1)]
        )
        if patient:         # well wrapped, and already smiling
            fixed += [
                extrude(
                    [(-.90, 1.15), (-.98, 1.30), (-1.30, 1.32), (-1.72, 1.24), (-1.84, 1.27), (-1.88, 1.14)],
                    .40, "shop_blue", .06, segments=2,
                ),
                lathe([(0, -.10), (.07, -.07), (.095, 0), (.07, .07), (0, .10)], "skin", (-.76, 0, 1.22), "f", 10),
                lathe([(.098, .02), (.09, .08), (.05, .12), (0, .125)], "hair", (-.755, 0, 1.215), "f", 10),
            ]
            fixed += (
                [lathe([(0, -.01), (.011, 0), (0, .01)], "seam", (-.75, s * .035, 1.315), "u", 5) for s in (1, -1)]
                + [tube([(-.80, -.035, 1.305), (-.82, 0, 1.308), (-.80, .035, 1.305)], .006, "seat", 3)]
            )
    else:
        fixed += [
            box((.46, .58, .30), (-.80, 0, 1.09), "rescue_white", .04, 2),
            box((.48, .60, .05), (-.80, 0, 1.20), "rescue_red", .015),
            text("RESCUE", .088, (-.80, .297, 1.06), "rescue_red", "l"),
            text("RESCUE", .088, (-.80, -.297, 1.06), "rescue_red", "r"),
            text("QUAD 1", .075, (-.972, 0, .60), "shop_blue", "b"),
            text("RESCUE", .088, (-1.037, 0, 1.06), "rescue_red", "b"),
        ]
    # a rubber duck rides along in front
    duck = [
        lathe(
            [(0, -.06), (.06, -.05), (.085, 0), (.06, .05), (0, .06)],
            "rescue_yellow" if not stretcher else "cream", (.62, 0, 1.005), "u", 10,
        ),
        lathe(
            [(0, -.05), (.042, -.03), (.05, .005), (.036, .04), (0, .052)],
            "rescue_yellow" if not stretcher else "cream", (.67, 0, 1.085), "u", 9,
        ),
        box((.05, .045, .014), (.725, 0, 1.08), "coral", .004),
        box((.06, .06, .05), (.54, 0, 1.03), "rescue_yellow" if not stretcher else "cream", .015, turn=(0, -30, 0)),
    ]
    fixed += duck + [lathe([(0, -.009), (.009, 0), (0, .009)], "seam", (.708, s * .026, 1.10), "u", 5) for s in (1, -1)]
    # beacon on a mast
    fixed.append(tube([(-.98, -.26, .94), (-1.0, -.26, 1.46)], .011, "steel", 5))
    lamps.append(join(
        "lamp_beacon_left",
        [lathe([(.045, 0), (.045, .06), (.03, .09), (0, .095)], "lamp_blue", (-1.0, -.26, 1.46), "u", 10)],
        (-1.0, -.26, 1.46),
    ))
    quad = join("body", [body] + fixed)
    bar = handlebar((.14, 0, 1.13), .80, 62)
    wheels = []
    for n, f, w in (("front", AXLE, .22), ("rear", -AXLE, .27)):
        tyre = wheel(TYRE, w, "truck", rim="rescue_white", steps=20, knobs=11)
        wheels += [copy_to(tyre, f"wheel_{n}_{sd}", (f, s * TRACK, TYRE), s < 0) for s, sd in ((1, "left"), (-1, "right"))]
        bpy.data.objects.remove(tyre)
    finish_vehicle(name, [quad, bar] + lamps + wheels, reach=.8, at=(3.4, -3.5, 1.5), look=(-.05, 0, .62), lens=54, belly=.42)


build("quad", False)
build("quad_stretcher", True)
build("quad_loaded", True, True)
