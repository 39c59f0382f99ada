"""Fire engines: fire_engine.glb with a water cannon, ladder_truck.glb with a turning ladder.
blender -b -P fire_engine.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

BELT = 1.62


def build(name, tyre, front, rears, tail, high, ladder):
    """tail: rear end; high: roof of the load; ladder: a turning ladder instead of the cannon."""
    new_scene()
    nose, wall = front + 1.42, front - 1.55            # the cab reaches from wall to nose
    trim = "rescue_white" if ladder else "rescue_yellow"
    cab = extrude(
        [(wall, BELT), (nose - .10, BELT), (nose, BELT - .14), (nose + .03, .95), (nose, .58)]
        + arch(front, tyre, tyre + .13, .58)
        + [(wall, .58)],
        2.46, "rescue_red", .06, bow=(.20, 0))
    f = nose - .10
    top = greenhouse(
        [
            (f, 0, BELT - .015, f - .22, 0, 2.72),
            (f - .04, .62, BELT - .015, f - .25, .60, 2.715),
            (f - .17, 1.12, BELT - .015, f - .36, 1.05, 2.69),
            (f - .34, 1.195, BELT - .015, f - .50, 1.11, 2.685),
            (front + .12, 1.205, BELT - .015, front + .12, 1.12, 2.69),
            (front - .03, 1.205, BELT - .015, front - .03, 1.12, 2.69),
            (wall + .28, 1.205, BELT - .015, wall + .28, 1.12, 2.69),
            (wall + .02, 1.20, BELT - .015, wall + .02, 1.11, 2.685),
            (wall, 0, BELT - .015, wall, 0, 2.72),
        ],
        ["glass", "glass", "post", "door", "post", "glass", "post", "post"],
        "rescue_red", .09,
        roof_colour="rescue_white" if ladder else None)
    under = [p for r in rears[::-1] for p in arch(r, tyre, tyre + .13, .62, 7)[::-1]]
    start = wall - .08
    load = extrude([(start, .62), (start, high), (tail, high), (tail, .62)] + under, 2.46, "rescue_red", .05, segments=1)
    dice(load, fs=[start - 1.3 * i for i in range(1, 6) if start - 1.3 * i > tail + .3], us=(1.2, 2.0))
    dice(cab, fs=(front,), us=(1.1,))
    lid = take_inside(cab, wall, f, BELT - .05)
    dark_below(cab, tyre * 2 + .12)
    dark_below(load, tyre * 2 + .12)
    fixed, lamps, doors = [], [], []
    n = 3 if ladder else 2
    for s, side in ((1, "left"), (-1, "right")):
        facing = "l" if s > 0 else "r"
        room = (start - .12 - (tail + .12)) / n
        for i in range(n):
            fixed += shutter(start - .12 - room * (i + 1) + .06, start - .12 - room * i - .06, tyre * 2 + .28, high - .42, s)
        for u0, u1, c in ((tyre * 2 + .22, tyre * 2 + .10, trim), (high - .12, high - .36, trim)):
            fixed.append(band(load, s, [(start - .04, u0), (tail + .04, u0)], [(start - .04, u1), (tail + .04, u1)], c, 2))
        fixed.append(text("FIRE AND RESCUE", .15, ((start + tail) / 2, s * 1.244, high - .24), "rescue_red", facing))
        for r in (front, *rears):
            fixed.append(tube([
                (r + (tyre + .14) * math.cos(a), s * 1.22, tyre + (tyre + .14) * math.sin(a))
                for a in (math.pi * (.1 + .8 * i / 8) for i in range(9))
            ], .035, "trim_black", 5))
        stripe = lambda a, b: [band(cab, s, [(a, 1.50), (b, 1.50)], [(a, 1.34), (b, 1.34)], trim, 1)]
        fixed += stripe(front - .05, wall + .06)
        cut_door(cab, wall + .16, front - .05, tyre * 2 + .16, BELT - .01, s, take=False, gap=.013, min_l=.9)
        shut = cut_door(cab, front + .02, f - .32, tyre * 2 + .16, BELT - .01, s, gap=.013, min_l=.9)
        parts = [
            shut,
            top["door_" + side],
            *stripe(f - .34, front + .04),
            box((.16, .03, .04), (front + .16, s * 1.235, 1.56), "trim_black", .01),
            tube([(f - .42, s * 1.18, 2.66), (f - .12, s * 1.34, 2.62), (f - .12, s * 1.34, 2.1)], .018, "trim_black", 4),
            box((.09, .20, .44), (f - .12, s * 1.36, 2.28), "trim_black", .03, 2),
            box((.01, .16, .37), (f - .168, s * 1.36, 2.28), "pane", 0),
        ]
        doors.append(join("door_" + side, parts, (f - .34, s * 1.2, 1.4)))
        # round-eyed face
        fixed.append(box((.10, .48, .34), (nose - .045, s * .83, .84), "trim_black", .05, 2, (0, 0, s * 9)))
        ring, lens = round_lamp((nose + .005, s * .76, .84), .125, ring="chrome", deep=.05, steps=16)
        fixed.append(ring)
        lamps += [
            join("lamp_head_" + side, [lens], (nose, s * .76, .84)),
            join("lamp_indicator_" + side, [
                lathe([(.065, 0), (.05, .03), (0, .04)], "lamp_amber", (nose - .035, s * .99, .84), "f", 10),
            ], (nose - .035, s * .99, .84)),
            join("lamp_tail_" + side, [
                box((.05, .14, .40), (tail - .02, s * 1.08, 1.02), "lamp_red", .015),
            ], (tail - .02, s * 1.08, 1.02)),
            join("lamp_beacon_" + side, [
                box((.34, .62, .17), (front + .62, s * .62, 2.945), "lamp_blue", .055, 2),
            ], (front + .62, s * .62, 2.945)),
            join("lamp_grille_" + side, [
                box((.05, .18, .07), (nose + .02, s * .38, 1.20), "lamp_blue", .012),
            ], (nose + .02, s * .38, 1.20)),
            join("lamp_beacon_rear_" + side, [
                lathe([(.08, 0), (.08, .10), (.05, .15), (0, .16)], "lamp_blue", (tail + .2, s * 1.0, high), "u", 10),
            ], (tail + .2, s * 1.0, high)),
        ]
        fixed.append(box((.9, .30, .34), ((wall + max(rears)) / 2 + .1, s * 1.02, .62), "plastic_grey", .03)) if ladder else None
    # nose: smile between the lamps, white bumper, big name
    smile = [(nose + .05 - .05 * abs(l), l, 1.02 + .16 * l * l) for l in [-.62 + 1.24 * i / 10 for i in range(11)]]
    fixed += [
        extrude(
            [(nose - .12, .42), (nose + .10, .46), (nose + .12, .66), (nose - .10, .70)],
            2.50, "rescue_white", .045, bow=(.20, None)),
        tube(smile, .030, "chrome", 5),
        tube([(f_, l, u - .085) for f_, l, u in smile[1:-1]], .022, "chrome", 5),
        tube([(f_, l, u - .16) for f_, l, u in smile[2:-2]], .018, "chrome", 5),
        text("FIRE", .20, (nose + .03, 0, 1.385), trim, "f"),
        box((.05, 2.1, .10), (front + .62, 0, 2.86), "trim_black", .02),
        box((.36, .5, .15), (front + .62, 0, 2.94), trim, .04),
        extrude(
            [(f - .20, 2.68), (f + .06, 2.60), (f + .07, 2.63), (f - .20, 2.76)],
            2.0, "trim_black", .008, bow=(.12, None), segments=1),
    ]
    # back: shutter, steps, chevrons
    fixed += (
        [box((.03, 1.7, high - 1.5), (tail - .01, 0, (high + 1.1) / 2), "steel", 0)]
        + [box((.02, 1.6, .10), (tail - .03, 0, 1.36 + i * .16), "shutter", 0) for i in range(int((high - 1.75) / .16))]
        + [box((.36, 2.3, .08), (tail - .14, 0, .62), "rescue_white", .02)]
    )
    for s in (1, -1):
        for i in range(5):
            fixed.append(faces_object(
                "chevron",
                [
                    (tail - .012, s * (.06 + .2 * i), .72),
                    (tail - .012, s * (.16 + .2 * i), .72),
                    (tail - .012, s * min(1.2, .30 + .2 * i), 1.02),
                    (tail - .012, s * min(1.2, .20 + .2 * i), 1.02),
                ],
                [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], "rescue_yellow", False))
    fixed += (
        [box((nose - tail - .6, .9, .26), ((nose + tail) / 2, 0, tyre + .12), "underbody", 0)]
        + [tube([(r, -.9, tyre), (r, .9, tyre)], .09, "underbody", 6) for r in (front, *rears)]
    )
    # inside the cab
    fixed += [
        box((.05, 1.8, .6), (f - .20, 0, 1.3), "trim_black", 0),
        box((.36, 1.9, .24), (f - .28, 0, BELT - .06), "trim_black", .05),
        box((.05, 2.2, 1.3), (wall + .05, 0, 2.0), "plastic_grey", 0),
        box((nose - wall - .3, 2.2, .05), (front, 0, 1.16), "underbody", 0),
    ]
    fixed += (
        seat((front + .42, .62, 1.20), .55, "shop_blue")
        + seat((front + .42, -.62, 1.20), .55, "shop_blue")
        + seat((front - .75, 0, 1.20), 1.9, "shop_blue")
    )
    fixed += [top[k] for k in ("glass", "post", "roof")]
    moving = []
    if ladder:          # base turns about its upright axis, ladder tilts and stretches
        pivot = tail + 1.1
        base = (
            [lathe(
                [(.78, 0), (.78, .10), (.60, .14), (.56, .34), (0, .34)],
                ["steel", "steel", trim, trim],
                (pivot, 0, high), "u", 18)]
            + [box((.9, .10, .62), (pivot - .05, s * .46, high + .60), "rescue_red", .04) for s in (1, -1)]
            + [
                box((.5, .42, .5), (pivot + .25, .78, high + .55), "trim_black", .05),
                *seat((pivot + .2, .78, high + .78), .4, "shop_blue"),
            ]
        )
        moving.append(join("ladder_base", base, (pivot, 0, high)))

        def rungs(f0, f1, w, u, r):
            got = [tube([(f0, s * w, z), (f1, s * w, z)], r, "shutter", 5) for s in (1, -1) for z in (u, u + .34)]
            got += [
                tube([(f0 + (f1 - f0) * (i + .5) / 14, -w, u), (f0 + (f1 - f0) * (i + .5) / 14, w, u)], .020, "steel", 4)
                for i in range(14)
            ]
            for s in (1, -1):
                got.append(tube([(f0 + (f1 - f0) * i / 12, s * w, u + .34 * (i % 2)) for i in range(13)], .013, "shutter", 3))
            return got
        reach = front + 1.1
        moving.append(join(
            "ladder",
            rungs(pivot - .35, reach, .40, high + .58, .032)
            + [tube([(pivot + .1, 0, high + .36), (pivot + 1.3, 0, high + .56)], .06, "chrome", 7)],
            (pivot, 0, high + .62)))
        cage = (
            [box((.75, .95, .05), (reach + .42, 0, high + .50), "trim_black", .01)]
            + [
                tube(
                    [(reach + .05, -.46, z), (reach + .78, -.46, z), (reach + .78, .46, z), (reach + .05, .46, z)],
                    .020, "rescue_yellow", 5)
                for z in (high + .80, high + 1.15)
            ]
            + [
                tube([(a, b, high + .5), (a, b, high + 1.15)], .020, "rescue_yellow", 5)
                for a in (reach + .05, reach + .78)
                for b in (-.46, .46)
            ]
        )
        moving.append(join("ladder_top", rungs(pivot + .1, reach + .12, .31, high + .62, .024) + cage, (pivot, 0, high + .62)))
    else:
        pivot = start - .8
        moving.append(join("cannon", [
            lathe(
                [(.20, 0), (.20, .08), (.12, .12), (.12, .34), (0, .34)],
                ["steel", "steel", "rescue_yellow", "rescue_yellow"],
                (pivot, 0, high), "u", 12),
            lathe(
                [(.0, -.25), (.09, -.25), (.10, .1), (.07, .2), (.055, .95), (.085, 1.0), (.085, 1.12), (.05, 1.12), (.05, 1.0)],
                ["iron", "rescue_yellow", "rescue_yellow", "rescue_yellow", "trim_black", "trim_black", "trim_black", "seam"],
                (pivot, 0, high + .42), "f", 12),
        ], (pivot, 0, high)))
        for l in (.62, 1.0):
            fixed.append(tube([(start - .2, l, high + .18), (tail + .1, l, high + .18)], .028, "shutter", 5))
        fixed += [
            tube([(start - .35 - i * .32, .62, high + .18), (start - .35 - i * .32, 1.0, high + .18)], .018, "steel", 4)
            for i in range(int((start - tail - .4) / .32))
        ] + [box((.06, .5, .14), (f_, .81, high + .08), "trim_black", 0) for f_ in (start - .5, tail + .5)]
        # rolled hose and a spotted dog who won't stay at home
        fixed += [lathe(
            [(0, -.2), (.30, -.2), (.30, .2), (.10, .2), (.10, .24), (0, .24)],
            ["coral", "coral", "coral", "steel", "steel"],
            (tail + 1.1, -.7, high + .28), "l", 14)]
        d = (start - .45, -.72, high)
        dog = [
            lathe([(0, 0), (.15, .02), (.16, .14), (.11, .32), (.07, .40), (0, .42)], "rescue_white", d, "u", 9),
            lathe(
                [(0, -.09), (.08, -.07), (.105, 0), (.07, .08), (0, .10)],
                "rescue_white", (d[0] + .04, d[1], d[2] + .50), "u", 9),
            box((.14, .09, .07), (d[0] + .16, d[1], d[2] + .47), "rescue_white", .025),
            box((.04, .05, .035), (d[0] + .235, d[1], d[2] + .495), "seam", .01),
        ]
        for s in (1, -1):
            dog += [
                box((.06, .03, .13), (d[0] + .01, d[1] + s * .105, d[2] + .50), "seam", .01, 1, (s * 12, 0, 0)),
                tube(
                    [(d[0] + .10, d[1] + s * .06, d[2] + .26), (d[0] + .14, d[1] + s * .06, d[2] + .02)],
                    .03, "rescue_white", 6),
                lathe([(0, -.012), (.012, 0), (0, .012)], "seam", (d[0] + .125, d[1] + s * .045, d[2] + .535), "u", 5),
                lathe([(0, -.03), (.032, 0), (0, .03)], "seam", (d[0] + .03, d[1] + s * .135, d[2] + .16), "u", 6),
            ]
        fixed += dog + [lathe([(.085, -.012), (.09, 0), (.085, .012)], "rescue_red", (d[0] + .02, d[1], d[2] + .40), "u", 9)]
    body = join("body", [cab, load] + fixed)
    lid = join("inside", [lid])
    steer = steering_wheel((f - .52, .62, BELT + .12), .23, 50)
    w = wheel(tyre, .34, "truck", rim=trim, steps=22)
    names = ("front", "rear") if len(rears) == 1 else range(1, 4)
    wheels = [
        copy_to(w, f"wheel_{k}_{sd}", (r, s * 1.03, tyre), s < 0)
        for k, r in zip(names, (front, *rears))
        for s, sd in ((1, "left"), (-1, "right"))
    ]
    bpy.data.objects.remove(w)
    size = nose - tail
    finish_vehicle(
        name,
        [body, lid, steer] + moving + doors + lamps + wheels,
        reach=1.4, at=(size * 1.16, -size * 1.28, 2.9), look=(0, -.1, high * .55), lens=52)


build("fire_engine", .50, 1.95, (-1.95,), -3.35, 2.62, False)
build("ladder_truck", .54, 2.95, (-2.08, -3.52), -4.75, 2.30, True)
