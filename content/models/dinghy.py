"""Wooden motor dinghy with a fisherman's catch.  blender -b -P dinghy.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
hull, rails, half, edge = boat_hull(
    -2.1, 2.3, 1.72,
    [(-2.1, .56), (-.6, .52), (1.0, .62), (2.3, .92)],
    "cream", "wood", "shop_green", "wood", (-1.95, 1.45, .74, .10), .32, .35, "shop_red")
fixed, lamps = [*rails], []
# planks along the outside, ribs inside, three benches
for s in (1, -1):
    for t in (.45, .72):
        fixed.append(tube(
            [(f, s * (half(f) * (.92 + .06 * t) + .008), edge(f) * t + .04) for f in (-2.05, -1.4, -.5, .4, 1.1, 1.5)],
            .012, "stone", 3))
fixed += [
    box((.30, 1.44, .05), (-1.62, 0, .42), "wood", .012),
    box((.34, 1.50, .05), (-.45, 0, .42), "wood", .012),
    box((.32, 1.24, .05), (.75, 0, .46), "wood", .012),
]
# oars along the benches, bucket of fish, rope, anchor on the bow
for s in (1, -1):
    fixed += [
        tube([(-1.3, s * .58, .47), (1.05, s * .46, .52)], .022, "stone", 6),
        box((.42, .13, .025), (1.18, s * .45, .52), "rescue_red", .01, 1, (0, -2, 0)),
        tube([(-.05, s * .80, .54), (-.05, s * .82, .64)], .016, "iron", 4),
    ]
fixed += [
    lathe(
        [(0, .10), (.12, .10), (.155, .38), (.145, .38), (.12, .30), (0, .30)],
        ["steel", "steel", "steel", "steel", "shop_blue"],
        (.15, .12, 0), "u", 14),
    tube([(.15, -.04, .37), (.15, .0, .52), (.15, .12, .58), (.15, .24, .52), (.15, .28, .37)], .008, "steel", 4),
]
for l, turn, c in ((.08, 15, "shutter"), (.15, -20, "shop_blue"), (.18, 5, "shutter")):
    fixed += [lathe([(0, -.16), (.030, -.06), (.038, .04), (.014, .13), (.045, .17), (0, .175)], c, (.13 + turn * .002, l, .40), "u", 7)]
fixed += [
    lathe(
        [(.17 - .02 * i, .68 + .03 * i), (.20 - .02 * i, .695 + .03 * i), (.17 - .02 * i, .71 + .03 * i),
         (.14 - .02 * i, .695 + .03 * i), (.17 - .02 * i, .68 + .03 * i)],
        "stone", (1.72, 0, .04), "u", 12)
    for i in range(3)
]
fixed += life_ring((-1.05, 0, .17), "u", .26)
# a cat keeps an eye on the fish
c = (.72, -.30, .485)
cat = [
    lathe([(0, 0), (.10, .02), (.105, .10), (.07, .20), (.05, .25), (0, .26)], "shop_mustard", c, "u", 10),
    lathe([(0, -.06), (.055, -.045), (.07, 0), (.05, .05), (0, .06)], "shop_mustard", (c[0] - .04, c[1], c[2] + .30), "u", 9),
    tube(
        [(c[0] + .08, c[1], c[2] + .03), (c[0] + .17, c[1] - .06, c[2] + .02), (c[0] + .20, c[1] - .16, c[2] + .05)],
        .016, "shop_mustard", 5),
]
for s in (1, -1):
    cat += [
        lathe([(.022, 0), (0, .05)], "shop_mustard", (c[0] - .03, c[1] + s * .038, c[2] + .34), "u", 4),
        lathe([(0, -.009), (.009, 0), (0, .009)], "seam", (c[0] - .098, c[1] + s * .024, c[2] + .315), "u", 5),
        tube([(c[0] - .06, c[1] + s * .03, c[2] + .16), (c[0] - .085, c[1] + s * .03, c[2] + .01)], .018, "cream", 5),
    ]
fixed += cat
for s in (1, -1):
    fixed.append(painted_text(hull, s, "MATILDA", .16, 1.0, .42, "shop_green"))
motor, propeller = outboard((-2.14, 0, .60), .72, "shop_blue")
tiller = [
    tube([(-2.0, 0, .86), (-1.45, .06, .92)], .016, "trim_black", 5),
    tube([(-1.62, .04, .90), (-1.42, .065, .925)], .024, "trim_black", 6),
]
origin = tuple((-motor.location.y, motor.location.x, motor.location.z))
motor = join("motor", [motor, *tiller], origin)
lamps += navigation_lights(2.02, .16, .92) + [
    join("lamp_head_left", [
        lathe([(.05, 0), (.05, .08), (.02, .11), (0, .11)], "lamp_white", (-2.0, -.62, 1.08), "u", 8),
    ], (-2.0, -.62, 1.08)),
]
fixed.append(tube([(-2.0, -.62, .50), (-2.0, -.62, 1.08)], .012, "steel", 5))
body = join("body", [hull] + fixed)
finish_vehicle("dinghy", [body, motor, propeller] + lamps, reach=.8, at=(4.6, -4.4, 2.4), look=(0, 0, .42), lens=50, solid_top=1)
