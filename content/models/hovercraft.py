"""Rescue hovercraft with two big fans.  blender -b -P hovercraft.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()


def ring(grow, u, n=28):
    """Outline of the deck: square at the stern, round at the bow."""
    got = []
    for i in range(n):
        a = 2 * math.pi * (i + .5) / n
        c, s = math.cos(a), math.sin(a)
        e = .38 if c < 0 else .75
        got.append(((3.6 + grow) * math.copysign(abs(c) ** e, c), (1.75 + grow) * math.copysign(abs(s) ** (.42 if c < 0 else .62), s), u))
    return got


layers = [
    (-.42, .02, "underbody"), (.10, .18, "trim_black"), (.22, .42, "trim_black"), (.10, .62, "trim_black"),
    (.02, .66, "rescue_white"), (.05, .80, "rescue_white"), (-.06, .88, "rescue_yellow"), (-.20, .88, "plastic_grey"),
]
n, verts, faces, cols = 28, [], [], []
for grow, u, _ in layers:
    verts += ring(grow, u, n)
for j, (_, _, colour) in enumerate(layers[1:]):
    for i in range(n):
        k = (i + 1) % n
        faces.append((j * n + i, j * n + k, (j + 1) * n + k, (j + 1) * n + i))
        cols.append(colour)
deck = [tuple(range(7 * n, 8 * n)), tuple(range(n))[::-1]]
hull = faces_object("hull", verts, faces + deck, cols + ["plastic_grey", "underbody"])
fixed, lamps, fans = [], [], []
for i in range(n):                        # folds of the skirt
    a, b = ring(.235, .42, n)[i], ring(.12, .18, n)[i]
    top_ = ring(.115, .62, n)[i]
    fixed.append(tube([top_, a, b], .045, "underbody", 4))
# cabin
top = greenhouse(
    [(1.95, 0, 1.28, 1.35, 0, 2.12), (1.88, .50, 1.28, 1.31, .46, 2.115), (1.62, .92, 1.28, 1.18, .80, 2.10),
     (1.46, .97, 1.28, 1.04, .84, 2.10), (.40, 1.0, 1.28, .40, .87, 2.11), (.26, 1.0, 1.28, .26, .87, 2.11),
     (-.90, .98, 1.28, -.86, .85, 2.10), (-1.06, .94, 1.28, -1.0, .80, 2.10), (-1.10, 0, 1.28, -1.04, 0, 2.12)],
    ["glass", "glass", "post", "glass", "post", "glass", "post", "post"],
    "rescue_yellow", .10)
cabin = extrude([(1.96, 1.30), (2.30, .95), (2.34, .86), (-1.12, .86), (-1.12, 1.30)], 2.02, "rescue_yellow", .05, bow=(.30, 0))
fixed += (
    [top[k] for k in ("glass", "post", "roof")]
    + [cabin, box((1.9, 1.7, .05), (.1, 0, .92), "trim_black", 0), box((.36, 1.6, .16), (1.45, 0, 1.20), "trim_black", .04)]
    + seat((.55, .42, .95), .5, "shop_blue")
    + seat((.55, -.42, .95), .5, "shop_blue")
    + seat((-.45, 0, .95), 1.5, "shop_blue")
)
for s, side in ((1, "left"), (-1, "right")):
    fixed += [
        painted_text(cabin, s, "RESCUE", .26, .35, 1.09, "rescue_blue"),
        band(hull, s, [(1.6, .79), (-2.6, .79)], [(1.6, .68), (-2.6, .68)], ["rescue_blue", "rescue_white"], .35),
    ]
    # fans in their rings; the rudders behind them steer
    at = (-2.45, s * .86, 1.72)
    fixed += [
        lathe(
            [(.76, .24), (.84, .20), (.84, -.22), (.76, -.24), (.74, 0), (.76, .24)],
            ["rescue_white", "rescue_red", "rescue_white", "plastic_grey", "plastic_grey"],
            at, "f", 26),
        lathe([(0, .34), (.10, .24), (.13, .05), (.13, -.1)], "rescue_yellow", at, "f", 12),
        box((.36, .26, .72), (-2.42, s * .86, 1.14), "iron", .03),
        box((.30, .06, 1.6), (-2.60, s * .86, 1.72), "iron", 0),
    ]
    blades = [lathe([(0, .05), (.10, .03), (.10, -.05), (0, -.06)], "iron", at, "f", 10)]
    for i in range(5):
        a = 2 * math.pi * i / 5
        c, q = math.cos(a), math.sin(a)
        quad = [
            (at[0] + x, at[1] + r * c - w * q, at[2] + r * q + w * c)
            for x, r, w in ((.05, .09, -.05), (.07, .70, -.08), (-.03, .70, .08), (-.05, .09, .05))
        ]
        blades.append(sheet(quad, "trim_black"))
    fans.append(join("propeller_" + side, blades, at))
    fans.append(join(
        "rudder_" + side,
        [box((.42, .03, 1.36), (-2.98, s * (.86 + d), 1.72), "rescue_red", .01) for d in (-.34, 0, .34)]
        + [box((.05, .80, .03), (-2.86, s * .86, u), "iron", 0) for u in (1.02, 2.42)],
        (-2.80, s * .86, 1.72)))
    ring_, lens = round_lamp((2.22, s * .62, 1.08), .12, ring="chrome", steps=16)
    fixed.append(ring_)
    lamps += [
        join("lamp_head_" + side, [lens], (2.22, s * .62, 1.08)),
        join("lamp_beacon_" + side, [
            lathe([(.09, 0), (.09, .10), (.05, .16), (0, .17)], "lamp_blue", (.5, s * .55, 2.21), "u", 12),
        ], (.5, s * .55, 2.21)),
    ]
    fixed += (
        [lathe([(.11, 0), (.11, .04), (0, .04)], "trim_black", (.5, s * .55, 2.18), "u", 12)]
        + railing([(2.2 - .9 * i, s * (1.42 + .18 * min(i, 1)), .88) for i in range(4)], .42)
    )
lamps += navigation_lights(2.55, .95, .96)
smile = [(2.40 - .28 * l * l, l, .99 + .22 * l * l) for l in [-.42 + .84 * i / 8 for i in range(9)]]
fixed += [
    tube([(f + .06 * (1 - abs(l)), l, u) for f, l, u in smile], .022, "trim_black", 5),
    tube([(-.6, 0, 2.2), (-.6, 0, 3.0)], .02, "steel", 5),
    lathe([(.22, 0), (.24, .05), (.18, .13), (0, .16)], "rescue_white", (.0, 0, 2.24), "u", 14),
    box((.34, .02, .24), (-.78, 0, 2.86), "coral", 0),
]
fixed += life_ring((-1.55, .95, .92)) + [box((.9, .6, .34), (-1.65, -.15, 1.04), "shop_mustard", .03)]
body = join("body", [hull] + fixed)
finish_vehicle(
    "hovercraft",
    [body, steering_wheel((1.12, .42, 1.36), .18, 35)] + fans + lamps,
    at=(8.0, -7.8, 3.6), look=(-.1, 0, 1.1), lens=48, solid_top=2.4)
