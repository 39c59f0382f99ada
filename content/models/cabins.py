"""What the drivers of the rescue cars see: NAME_cabin.glb, shown in place of the part `steering_wheel`.
blender -b -P cabins.py    Parts: needle_* turn about Z, mirror_* are where mirror glass goes."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

FACES = ("trim_black", "rescue_white", "rescue_red", "rescue_white", "rescue_red", "steel")


def cabin(name, face, seat, top, half, screen, mirrors, colour, back, belt=None, wheel_tilt=24):
    """face: where the board with the instruments stands; seat: the driver's place from the middle; top: height of the dashboard;
    half: of the car's width inside; screen: foot of the windscreen; mirrors: (f, l, u) of the left glass;
    back: as far as the doors are lined."""
    new_scene()
    board, moving = top - .15, []
    # dashboard: padded top with a hood over the dials, board, knee roll
    ls, rows = [-half + 2 * half * i / 24 for i in range(25)], []
    for l in ls:
        away = abs(l - seat)
        hood = .035 * max(0, 1 - (away / .26) ** 4) if away < .26 else 0
        deep = screen - .10 * (abs(l) / half) ** 3
        rows.append([
            (deep, l, top - .02), (face + .05, l, top + hood * .8), (face - .03, l, top + hood - .004),
            (face - .045, l, top + hood - .022), (face - .03, l, top + hood - .034), (face, l, top + hood - .036),
            (face, l, top - .22), (face, l, top - .27), (face - .025, l, top - .28), (face - .03, l, top - .315),
            (face, l, top - .36), (face + .25, l, top - .40), (face + .25, l, top - .75),
        ])
    n = len(rows[0])
    names = [
        "plastic_grey", "plastic_grey", "trim_black", "trim_black", "trim_black",
        "plate", colour, "steel", "trim_black", "trim_black", "underbody", "underbody",
    ]
    fixed = [faces_object(
        "dash",
        [p for row in rows for p in row],
        [(i * n + j, i * n + j + 1, (i + 1) * n + j + 1, (i + 1) * n + j) for i in range(24) for j in range(n - 1)],
        names * 24, False)]
    if sum(p.normal.y for p in fixed[0].data.polygons) < 0:
        fixed[0].data.flip_normals()
    # speed, revolutions, and fuel between them
    fixed.append(box((.012, .50, .19), (face - .002, seat, board + .03), "trim_black", .005))
    for what, l, r, marks, numbers in (
        ("speed", .115, .078, 16, ["0", "40", "80", "120", "160"]),
        ("turns", -.115, .078, 12, ["0", "1", "2", "3", "4"]),
        ("fuel", 0, .032, 4, []),
    ):
        made, needle = dial(
            what, face - .008, seat + l, board + (.03 if what != "fuel" else -.005), r, marks, 240, -120,
            .12 if what == "turns" else .7 if what == "fuel" else 0,
            numbers, FACES)
        fixed += made
        moving.append(needle)
    # middle: the map, the radio with its handset, switches for lamps and siren; vents; glove box
    way = lambda points, shade, wide: tube([(face - .024, l, u) for l, u in points], wide, shade, 3)
    m = seat - .46 if seat > .5 else 0 if seat > .44 else -.02
    fixed += [
        box((.03, .25, .16), (face - .005, m, board + .035), "trim_black", .012, 2),
        flat(
            [(m - .11, board - .03), (m + .11, board - .03), (m + .11, board + .10), (m - .11, board + .10)],
            "shop_green", face - .0215),
        way(
            [(m - .11, board + .01), (m - .02, board + .02), (m + .03, board + .06), (m + .11, board + .065)],
            "rescue_white", .004),
        way([(m + .01, board - .03), (m - .015, board + .02), (m - .03, board + .10)], "rescue_white", .004),
        way([(m + .01, board - .03), (m - .015, board + .02), (m + .03, board + .06)], "rescue_yellow", .0045),
    ]
    for i, shade in enumerate(("rescue_blue", "rescue_blue", "rescue_yellow", "rescue_red", "rescue_white", "rescue_white")):
        fixed.append(box((.014, .028, .022), (face - .004, m + .10 - .04 * i, board - .095), shade, .004))
    fixed += [
        box((.04, .055, .13), (face - .03, m - .20, board + .03), "trim_black", .014, 2),
        tube(
            [(face - .03, m - .20, board - .04), (face - .05, m - .22, board - .16),
             (face - .02, m - .12, board - .19), (face, m - .10, board - .15)],
            .006, "trim_black", 5),
    ]
    for l in (half - .10, -half + .12, -half + .34):
        fixed += (
            [box((.012, .15, .075), (face - .002, l, board + .05), "trim_black", .006)]
            + [box((.014, .13, .006), (face - .006, l, board + .03 + .018 * i), "steel", 0) for i in range(3)]
        )
    # steering wheel with its column and levers
    R, f = .195, face - .21
    ring = lambda r: [(0, r * math.sin(a), r * math.cos(a)) for a in (2 * math.pi * i / 28 for i in range(28))]
    parts = [
        tube(ring(R), .0145, "trim_black", 8, True),
        box((.035, .12, .09), (.006, 0, -.005), "trim_black", .018, 2),
        box((.008, .045, .03), (-.014, 0, -.003), colour, .004),
    ]
    parts += (
        [tube([(.008, 0, 0), (.004, s * R * .5, -.012), (0, s * R * .98, -.01)], .013, "plastic_grey", 6) for s in (1, -1)]
        + [tube([(.008, 0, 0), (0, 0, -R * .98)], .013, "plastic_grey", 6)]
    )
    steer = join("steering_wheel", parts)
    steer.location, steer.rotation_euler[0] = V(f, seat, top - .13), math.radians(wheel_tilt)
    moving.append(steer)
    fixed += (
        [tube([(f + .02, seat, top - .138), (face + .05, seat, top - .25)], .032, "trim_black", 10)]
        + [tube([(f + .09, seat, top - .165), (f + .075, seat + s * .17, top - .12)], .007, "trim_black", 6) for s in (1, -1)]
    )
    # doors, pillars of the roof stay the car's own
    belt = belt or top
    for s, side in ((1, "left"), (-1, "right")):
        for (u0, u1), c in (
            ((belt - .75, belt - .30), "trim_black"), ((belt - .30, belt - .20), colour),
            ((belt - .20, belt - .005), "plastic_grey"),
        ):
            corners = [(back, s * half, u0), (screen - .05, s * half, u0), (screen - .05, s * half, u1), (back, s * half, u1)]
            fixed.append(faces_object("lining", corners, [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], c, False))
            if fixed[-1].data.polygons[0].normal.x * s > 0:
                fixed[-1].data.flip_normals()
        fixed += [
            box((.46, .07, .05), (face - .50, s * (half - .035), belt - .25), "trim_black", .018, 2),
            tube([(back, s * half, belt), (screen - .06, s * half, belt)], .02, "trim_black", 6),
        ]
        g, l, u, wide, high = mirrors
        pane = join("mirror_" + side, [
            flat(
                [(s * l - wide / 2, u - high / 2), (s * l + wide / 2, u - high / 2),
                 (s * l + wide / 2, u + high / 2), (s * l - wide / 2, u + high / 2)],
                "pane", 0),
        ], (0, s * l, u))
        pane.location = V(g - .008, s * l, u)
        moving.append(pane)
    whole = [join("cabin", fixed)] + moving
    bake(whole, ground=False, reach=.22, floor=top - .55)
    export(name + "_cabin.glb", whole)


cabin("patrol", .66, .42, 1.21, .86, 1.05, (.817, 1.08, 1.32, .16, .13), "rescue_blue", -.25)
cabin("ambulance", 1.48, .46, 1.31, .90, 2.02, (1.39, 1.17, 1.48, .13, .24), "rescue_yellow", .55)
cabin("truck", 3.05, .62, 1.95, 1.16, 3.46, (3.317, 1.38, 2.34, .17, .35), "rescue_red", 1.4, wheel_tilt=40)
for name, front in (("fire_engine", 1.95), ("ladder_truck", 2.95)):
    cabin(name, front + .82, .62, 1.70, 1.16, front + 1.28, (front + 1.147, 1.36, 2.28, .16, .37), "rescue_red", front - 1.5, wheel_tilt=40)
