"""Pumps under a roof, with a kiosk, on the street's pavement: forward is the road.  blender -b -P filling_station.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
SLAB, HIGH, BACK = .16, 4.3, -12.4                       # the ground, the roof's underside, the kiosk's wall


def field(corners, colour):
    """Lies on the ground; corners (f, l, u)."""
    ob = faces_object("field", corners, [tuple(range(len(corners)))], colour, False)
    if ob.data.polygons[0].normal.z < 0:
        ob.data.flip_normals()
    return ob


# forecourt, and two ways over the pavement down to the road
even = lambda f0, f1, l0, l1, colour, u=SLAB: field([(f0, l0, u), (f1, l0, u), (f1, l1, u), (f0, l1, u)], colour)
ground = [even(-13 + 2.6 * i, -10.4 + 2.6 * i, -13 + 2.6 * j, -10.4 + 2.6 * j, "asphalt") for i in range(5) for j in range(10)]
for l in (-9.4, 9.4):
    ground += [
        even(0, 2.1, l - 2.9, l + 2.9, "asphalt"),
        field([(2.1, l - 2.9, SLAB), (3.3, l - 2.9, .005), (3.3, l + 2.9, .005), (2.1, l + 2.9, SLAB)], "asphalt"),
    ]
asphalt = join("ground_asphalt", ground)
marks = [even(f - .06, f + .06, -5.6, 5.6, "marking", SLAB + .006) for f in (-1.4, -9.1)]
things = (
    marks
    + [box((13.1, .16, .14), (-6.5, s * 13, .14), "kerb", .02) for s in (1, -1)]
    + [box((.16, 26, .14), (-13, 0, .14), "kerb", .02)]
)

# roof on four posts, with a lit edge
things += [
    box((8.6, 14.4, .5), (-5.2, 0, HIGH + .25), "frame_white", .05, 2),
    box((8.66, 14.46, .16), (-5.2, 0, HIGH + .16), "shop_green", 0),
    box((8.1, 13.9, .04), (-5.2, 0, HIGH - .01), "cream", 0),
]
things += [text("FUEL", .36, (-.87, l, HIGH + .34), "shop_green", "f") for l in (-4.6, 4.6)]
things += [box((.34, 1.3, .05), (f, l, HIGH - .05), "pane_warm", .01) for f in (-2.8, -7.6) for l in (-4.4, 0, 4.4)]
posts = [(-5.2, l) for l in (-4.8, 4.8)]
for f, l in posts:
    things += [tube([(f, l, SLAB), (f, l, HIGH)], .13, "frame_white", 10), box((.36, .36, .5), (f, l, .4), "shop_green", .04)]

# the island with two pumps
things.append(extrude(
    [(-.62 - 5.2, SLAB - .05), (-.62 - 5.2, SLAB + .14), (.62 - 5.2, SLAB + .14), (.62 - 5.2, SLAB - .05)],
    11.4, "kerb", .04))
for l in (-2.2, 2.2):
    things += [
        box((.5, .95, 1.55), (-5.2, l, 1.05), "cream", .07, 2),
        box((.54, .99, .5), (-5.2, l, .55), "shop_green", .05),
        box((.3, .8, .3), (-5.2, l, 1.97), "coral", .06, 2),
    ]
    for s in (1, -1):
        things += [
            box((.03, .62, .34), (-5.2 + s * .25, l, 1.5), "trim_black", .01),
            box((.02, .5, .1), (-5.2 + s * .27, l, 1.56), "pane_warm", 0),
            tube(
                [(-5.2 + s * .26, l + .36, 1.2), (-5.2 + s * .5, l + .42, .62),
                 (-5.2 + s * .42, l + .52, .55), (-5.2 + s * .3, l + .52, 1.2)],
                .022, "trim_black", 5),
            box((.08, .06, .24), (-5.2 + s * .3, l + .5, 1.26), "trim_black", .015),
        ]
things += [
    lathe([(.2, 0), (.2, .62), (.16, .66), (0, .66)], "steel", (-5.2, 0, SLAB + .14), "u", 12),
    box((.3, .5, .3), (-5.2, 0, 1.03), "shop_blue", .04),
]

# kiosk with a wide window, its door and what it sells
things += [
    box((2.4, 9, 3.2), (BACK + .9, 0, 1.7), "plaster_cream", .04),
    box((2.9, 9.5, .22), (BACK + 1, 0, 3.4), "shop_green", .04),
    box((.06, 9, .5), (BACK + 2.13, 0, .42), "brick", 0),
]
things += [
    box((.06, 4.6, 1.5), (BACK + 2.12, 1.5, 1.75), "frame_white", .01),
    box((.05, 4.4, 1.32), (BACK + 2.14, 1.5, 1.75), "pane", 0),
    box((.08, .07, 1.4), (BACK + 2.15, 1.5, 1.75), "frame_white", 0),
]
things += [
    box((.07, 1.2, 2.3), (BACK + 2.12, -2.6, 1.32), "frame_white", .01),
    box((.05, 1.0, 2.1), (BACK + 2.15, -2.6, 1.3), "pane", 0),
    text("SHOP", .34, (BACK + 2.13, 1.5, 2.82), "shop_green", "f"),
]
things += [box((.4, .5, .7), (BACK + 2.5, 3.9 - .55 * i, .5), c, .03) for i, c in enumerate(("shop_mustard", "shop_blue", "coral"))]

# prices beside the way in
things += [tube([(-.8, l, SLAB), (-.8, l, 5.2)], .06, "steel", 6) for l in (-12.2, -11.0)] + [
    box((.2, 1.5, 2.3), (-.8, -11.6, 4.2), "frame_white", .06, 2),
    box((.22, 1.5, .62), (-.8, -11.6, 5.0), "shop_green", .04),
]
for s, facing in ((1, "f"), (-1, "b")):
    things += [
        text(words, .26, (-.8 + s * .115, -11.6, u), colour, facing)
        for words, u, colour in (
            ("FUEL", 5.0, "frame_white"), ("1.49", 4.38, "shop_green"),
            ("1.62", 3.9, "shop_green"), ("1.71", 3.42, "shop_green"),
        )
    ]

station = join("station", things)
bake([station, asphalt], reach=2)
block = lambda name, f0, f1, l0, l1, u0, u1: collider(name, [(f, l, u) for f in (f0, f1) for l in (l0, l1) for u in (u0, u1)])
export(
    "filling_station.glb",
    [
        station,
        asphalt,
        block("roof", -9.5, -.9, -7.2, 7.2, HIGH, HIGH + .5),
        block("island", -5.85, -4.55, -5.7, 5.7, 0, .32),
        block("kiosk", BACK - .3, BACK + 2.1, -4.5, 4.5, 0, 3.5),
        block("sign", -.95, -.65, -12.3, -10.9, 0, 5.3),
    ]
    + [block(f"pump_{i}", -5.5, -4.9, l - .5, l + .5, .3, 2.1) for i, l in enumerate((-2.2, 2.2))]
    + [block(f"post_{i}", f - .18, f + .18, l - .18, l + .18, .3, HIGH) for i, (f, l) in enumerate(posts)])
if any(arg.isdigit() for arg in sys.argv):
    late_afternoon()
    camera((16, -20, 7), (-4, 0, 1.5), 40)
    render("filling_station", 16)
