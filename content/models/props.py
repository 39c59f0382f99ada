"""Small things to drive over, around and into: ramp, crate, cone, barrel, buoys, mine, swim_ring, turntable, lamp_post, hanging_lamp.
blender -b -P props.py -- [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
shown = []


def prop(name, parts, colliders, smooth=38, reach=.6, ground=True):
    ob = join(name, parts, smooth=smooth)
    bake([ob], reach=reach, ground=ground)
    for i, c in enumerate(colliders):
        c.name = "collider_" + name + (str(i + 1) if i else "")
    export(name + ".glb", [ob] + colliders)
    for c in colliders:
        bpy.data.objects.remove(c)
    shown.append(ob)
    ob.hide_render = True


def corners(f0, f1, l, u0, u1):
    return [(f, s * l, u) for f in (f0, f1) for s in (1, -1) for u in (u0, u1)]


# ramp: 12 degrees up to a deck 1.2 m high; drive on towards the front
high, deck = 1.2, 5.5
rise = high / math.tan(math.radians(12))
foot, edge, end = -(rise + deck) / 2, (rise - deck) / 2, (rise + deck) / 2
top = lambda f: high * min(1, (f - foot) / rise)
parts, n = [], 19
for i in range(n):                                      # planks, every one a little different
    f = foot + .35 + (end - foot - .35) * (i + .5) / n
    w = (end - foot - .35) / n - .025
    tilt = -12 if f < edge else 0
    parts.append(box((w, 3.8, .07), (f, 0, top(f) - .035), "wood", 0, turn=(0, tilt, 0)))
mottled = join("planks", parts)
mottled = mottle(mottled, ["bark"], .12, 3)
parts = [mottled, extrude([(foot, 0), (foot + .4, .085), (foot + .4, .02), (foot + .4, 0)], 3.9, "steel", 0)]
for s in (1, -1):
    rail = [(foot, 0), (foot + .1, .04), (edge, high + .06), (end, high + .06), (end, high - .18), (edge + .05, high - .18), (foot + .9, 0)]
    parts.append(extrude(rail, .12, "shop_mustard", .015, at=s * 1.95, segments=1))
    for f in (edge, edge + deck / 2, end - .08):
        parts.append(box((.12, .12, high), (f, s * 1.9, high / 2 - .05), "iron", 0))
    parts += [tube([(edge, s * 1.9, .1), (end - .1, s * 1.9, high - .2)], .035, "iron", 4)]
    parts += [
        faces_object(
            "stripe",
            [(f + x, s * 2.013, u) for x, u in ((0, high - .17), (.25, high - .17), (.4, high + .05), (.15, high + .05))],
            [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)],
            "seam", False,
        )
        for f in [edge + .4 + i * .6 for i in range(8)]
    ]
parts += [tube([(f, -1.9, .15), (f, 1.9, .15)], .035, "iron", 4) for f in (edge, end - .08)]
prop("ramp", parts, [
    collider("", [(foot, s * 2, 0) for s in (1, -1)] + corners(edge, edge, 2, 0, high)),
    collider("", corners(edge, end, 2, 0, high)),
], reach=1.1)

# crate
parts = [box((.94, .94, .94), (0, 0, .5), "wood", 0)]
for axis in range(3):                                   # frame along all twelve edges
    for a in (-1, 1):
        for b in (-1, 1):
            size, at = [.1, .1, .1], [a * .45, a * .45, a * .45]
            size[axis], at[axis] = 1 if axis == 2 else .8, 0
            at[(axis + 2) % 3] = b * .45
            parts.append(box(size, (at[0], at[1], at[2] + .5), "shop_mustard", .012))
for side in "flbr":
    parts.append(text(
        "FRAGILE", .13,
        {"f": (.475, 0, .5), "b": (-.475, 0, .5), "l": (0, .475, .5), "r": (0, -.475, .5)}[side],
        "cream", side,
    ))
prop("crate", parts, [box_collider("", (1, 1, 1), (0, 0, .5))])

prop(
    "cone",
    [
        box((.42, .42, .05), (0, 0, .025), "trim_black", .012),
        lathe(
            [(.155, .05), (.127, .2), (.098, .36), (.067, .52), (.036, .70), (.02, .715), (0, .715)],
            ["rescue_red", "rescue_white", "rescue_red", "rescue_white", "rescue_red", "rescue_red"],
            axis="u", steps=16,
        ),
    ],
    [collider("", corners(-.21, .21, .21, 0, .05) + corners(-.03, .03, .03, .7, .71))],
    reach=.3,
)

prop(
    "barrel",
    [
        lathe(
            [
                (0, .04), (.27, .04), (.29, 0), (.29, .03), (.28, .04), (.28, .29), (.295, .30),
                (.295, .33), (.28, .34), (.28, .56), (.295, .57), (.295, .60), (.28, .61),
                (.28, .85), (.29, .86), (.29, .90), (.265, .90), (.26, .87), (0, .87),
            ],
            [
                "underbody", "steel", "steel", "steel", "shop_blue", "steel", "steel", "steel", "cream",
                "steel", "steel", "steel", "shop_blue", "steel", "steel", "steel", "steel", "shop_blue",
            ],
            axis="u", steps=18,
        ),
        lathe([(.04, .87), (.04, .895), (0, .895)], "steel", (.16, 0, 0), "u", 8),
    ],
    [collider("", [(.29 * math.cos(math.pi * i / 6), .29 * math.sin(math.pi * i / 6), u) for i in range(12) for u in (0, .9)])],
    reach=.4,
)

for colour in ("red", "green"):                         # buoys float with their origin on the waterline
    paint = {"red": "rescue_red", "green": "door_green"}[colour]
    float_ = [
        lathe(
            [(0, -.5), (.35, -.45), (.62, -.1), (.65, .12), (.55, .28), (.30, .34), (.14, 1.5), (0, 1.5)],
            ["underbody", "underbody", paint, paint, "rescue_white", paint, paint],
            axis="u", steps=16,
        ),
        lathe([(.10, 1.5), (.10, 1.62), (.05, 1.70), (0, 1.70)], "lamp_" + colour, axis="u", steps=10),
        tube([(.63 * math.cos(a), .63 * math.sin(a), .16) for a in (math.pi * i / 7 for i in range(14))], .05, "trim_black", 5, True),
    ]
    prop("buoy_" + colour, float_, [collider("", [
        (r * math.cos(math.pi * i / 4), r * math.sin(math.pi * i / 4), u)
        for i in range(8) for r, u in ((.35, -.45), (.66, .1), (.15, 1.6))
    ])], ground=False)

# mine: one that floats, with a lamp on top; the game paints both
ball = lambda r, at, colour, steps, high=1: lathe([
    (r * math.sin(math.pi * i / (steps // 2)), -r * high * math.cos(math.pi * i / (steps // 2)))
    for i in range(steps // 2 + 1)
], colour, at, "u", steps)
prop("mine", [
    ball(.75, (0, 0, 0), "frame_white", 16),
    *[ball(.15, at, "frame_white", 6) for at in ((.3, .6, .5), (.3, -.6, .5), (-.65, 0, .5))],
    ball(.11, (0, 0, .85), "lamp_red", 8, 2.3),
], [], ground=False)

turns = [[math.pi * (k + i / 3) / 4 for i in range(4)] for k in range(8)]
prop("swim_ring", [
    tube([(.42 * math.cos(a), .42 * math.sin(a), 0) for a in turn], .14, ("coral", "cream")[k % 2], 8)
    for k, turn in enumerate(turns)
], [], ground=False)

# turntable: turns about its upright axis; low enough to drive on
rings = [(4.0, 0), (3.8, .08), (3.72, .10), (3.5, .10), (3.42, .10), (2.0, .10), (1.92, .10), (0, .10)]
parts = [lathe(
    rings,
    ["shop_mustard", "shop_mustard", "steel", "steel", "underbody", "plastic_grey", "underbody"] + [],
    axis="u", steps=40,
)]
for i in range(20):
    a = 2 * math.pi * i / 20
    p = [
        (r * math.cos(a + d), r * math.sin(a + d), u)
        for r, d, u in ((3.985, 0, .011), (3.985, .16, .011), (3.81, .16, .081), (3.81, 0, .081))
    ]
    parts.append(faces_object("stripe", p, [(0, 1, 2, 3)], "seam", False))
for s in (1, -1):                                       # tracks for the wheels
    parts.append(faces_object(
        "track",
        [(f, s * l, .106) for f, l in ((-3.2, .55), (3.2, .55), (3.2, 1.25), (-3.2, 1.25))],
        [(0, 1, 2, 3) if s > 0 else (3, 2, 1, 0)],
        "shutter", False,
    ))
    parts += [
        faces_object(
            "grip",
            [(f - .05, s * .6, .11), (f + .05, s * .6, .11), (f + .05, s * 1.2, .11), (f - .05, s * 1.2, .11)],
            [(0, 1, 2, 3) if s > 0 else (3, 2, 1, 0)],
            "steel", False,
        )
        for f in [-3 + i * .5 for i in range(13)]
    ]
parts.append(faces_object("arrow", [(3.35, 0, .108), (2.7, .35, .108), (2.7, -.35, .108)], [(0, 1, 2)], "marking", False))
for p in parts[1:]:
    if p.data.polygons[0].normal.z < 0:
        p.data.flip_normals()
prop("turntable", parts, [collider("", [
    (r * math.cos(math.pi * i / 16), r * math.sin(math.pi * i / 16), u)
    for i in range(32) for r, u in ((4, 0), (3.75, .1))
])])

prop("lamp_post", [street_lamp()], [box_collider("", (.26, .26, 4.6), (0, 0, 2.3))], reach=1)

# hangs from its hook at the origin and may swing
parts = [
    tube([(.0, .03 * math.cos(a), .03 * math.sin(a) - .01) for a in (2 * math.pi * i / 10 for i in range(10))], .009, "iron", 4, True),
    tube([(0, 0, -.03), (0, 0, -.85)], .012, "iron", 5),
    lathe(
        [(.03, -.80), (.05, -.84), (.06, -.95), (.12, -1.0), (.34, -1.16), (.36, -1.20), (.33, -1.19), (.10, -1.02), (0, -1.02)],
        ["iron", "iron", "door_green", "door_green", "door_green", "frame_white", "frame_white", "frame_white"],
        axis="u", steps=20,
    ),
    lathe([(.05, -1.03), (.10, -1.12), (.08, -1.20), (0, -1.24)], "lamp_white", axis="u", steps=12),
]
prop("hanging_lamp", parts, [collider("", [
    (r * math.cos(math.pi * i / 4), r * math.sin(math.pi * i / 4), u)
    for i in range(8) for r, u in ((.05, -.8), (.36, -1.2))
])], ground=False)

if SAMPLES:
    for ob, (x, y, z, yaw) in zip(shown, (
        (1, 8, 0, 120), (-4.3, 1, 0, 160), (-2.6, -.2, 0, 0), (-1.5, .6, 0, 200), (0, -.6, .5, 0),
        (1.6, -.6, .5, 0), (-8, 7, 0, 120), (4.2, 1.5, 0, 200), (1.2, .3, 2.1, 0),
    )):
        ob.hide_render = False
        stand(ob, x, y, yaw, z)
    floor = Ground()
    floor.rectangle(-300, -300, 300, 300, "asphalt")
    bake(list(floor.build().values()), ground=False, rays=4)
    photograph("props", [((-1.6, -6.5, 2.6), (-1.0, 2.5, .9), 28), ((-1.2, -2.6, 1.4), (-1.8, .5, .7), 30)], SAMPLES)
