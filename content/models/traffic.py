"""Everyday traffic: hatchbacks, saloons, a delivery van, a bus and a traffic light.  blender -b -P traffic.py -- [low] [samples]
Simple outside and without inside: a dozen of them may be seen at once."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *


def build(
    name, paint, nose, tail, axle, rear_axle, belt, hood, top, screen, rear,
    wide=1.76, tyre=.32, roof=None, posts=1, words=None, stripe=None,
):
    """screen and rear: (foot, top) of the front and rear window along the car; posts: windows beside the door."""
    new_scene()
    w, sill = wide / 2, .27
    hull = extrude(
        [
            (tail, belt - .10), (tail + .04, belt), (screen[0], belt),
            (nose - .16, hood), (nose, hood - .16), (nose, .46), (nose - .08, sill),
        ]
        + arch(axle, tyre, tyre + .08, sill, 7)
        + arch(rear_axle, tyre, tyre + .08, sill, 7)
        + [(tail + .06, sill), (tail, .46)],
        wide, paint, .05, bow=(.14, .08),
        lean=lambda u: .02 + .07 * max(0, u - .7) + .08 * max(0, .45 - u),
        segments=1,
    )
    dark_below(hull, tyre * 2 + .06)
    b, u = belt - .012, top - .04
    inner = screen[1] - .16
    cut = [inner + (rear[1] + .14 - inner) * (i + 1) / (posts + 1) for i in range(posts)]
    ring = [
        (screen[0], 0, b, screen[1], 0, top),
        (screen[0] - .20, w * .80, b, screen[1] - .09, w * .70, u),
        (screen[0] - .34, w * .90, b, inner, w * .78, u),
    ]
    kinds = ["glass", "post"]
    for c in cut:
        ring += [(c + .04, w * .92, b, c + .04, w * .80, u), (c - .04, w * .92, b, c - .04, w * .80, u)]
        kinds += ["glass" if c is cut[0] or not words else "post", "post"]
    ring += [
        (rear[0] + .22, w * .90, b, rear[1] + .12, w * .78, u),
        (rear[0] + .06, w * .78, b, rear[1] + .04, w * .68, u),
        (rear[0], 0, b, rear[1], 0, top),
    ]
    kinds += ["post" if words else "glass", "post", "glass"]            # lettered vans have no windows in the back
    cabin = greenhouse(ring, kinds, paint, .05, roof_colour=roof)
    cabin["glass"].data.materials[0] = colour_material("pane")
    fixed, heads, tails, lamps = [cabin["glass"], cabin["post"], cabin["roof"]], [], [], []
    for s, side in ((1, "left"), (-1, "right")):
        ring_, lens = round_lamp((nose - .035, s * (w - .26), hood - .20), .10, ring="shutter", deep=.05, steps=10)
        fixed.append(ring_)
        heads.append(lens)
        tails.append(box((.05, .12, .20), (tail + .015, s * (w - .20), belt - .28), "lamp_red", 0))
        lamps.append(join("lamp_indicator_" + side, [
            box((.05, .09, .06), (nose - .05, s * (w - .24), hood - .38), "lamp_amber", 0),
            box((.05, .12, .07), (tail + .015, s * (w - .20), belt - .43), "lamp_amber", 0),
        ]))
        fixed += [
            box((.08, .12, .12), (screen[0] - .38, s * (w + .06), belt + .10), "trim_black", 0),
            box((.12, .02, .03), (cut[0] + .12, s * (w - .01), belt - .06), "trim_black", 0),
        ]
        if words:
            fixed.append(painted_text(cabin["post"], s, words, .30, (cut[0] + rear[1]) / 2, (belt + top) / 2, "cream"))
        if stripe:
            fixed.append(band(
                hull, s,
                [(screen[0] - .3, belt - .10), (tail + .2, belt - .10)],
                [(screen[0] - .3, belt - .20), (tail + .2, belt - .20)],
                stripe, .5,
            ))
        cut_door(hull, cut[0] - .02, screen[0] - .26, sill + .10, belt - .02, s, take=False, min_l=.5)
    fixed += [
        extrude(
            [(nose - .10, .34), (nose + .06, .36), (nose + .06, .50), (nose - .08, .52)],
            wide - .04, "plastic_grey", .02, bow=(.16, None), segments=1,
        ),
        extrude(
            [(tail + .08, .34), (tail - .06, .36), (tail - .06, .50), (tail + .08, .52)],
            wide - .06, "plastic_grey", .02, bow=(None, .09), segments=1,
        ),
        box((.02, .42, .10), (nose + .065, 0, .43), "plate", 0),
        box((.02, .42, .10), (tail - .065, 0, .43), "plate", 0),
        tube([(nose + .012 - .25 * l * l, l, hood - .26 + .25 * l * l) for l in (-.38, -.2, 0, .2, .38)], .018, "trim_black", 4),
    ]
    lamps += [join("lamp_head", heads), join("lamp_tail", tails)]
    body = join("body", [hull] + fixed)
    rim = lathe(
        [
            (0, -.09), (tyre * .95, -.10), (tyre, -.07), (tyre, .07), (tyre * .94, .10),
            (tyre * .62, .10), (tyre * .56, .05), (tyre * .2, .06), (0, .09),
        ],
        ["tyre"] * 5 + ["stone", "frame_white", "plastic_grey"],
        steps=16, least=9,
    )
    rim = join("wheel", [rim])
    wheels = [
        copy_to(rim, f"wheel_{n}_{sd}", (f, s * (w - .13), tyre), s < 0)
        for n, f in (("front", axle), ("rear", rear_axle)) for s, sd in ((1, "left"), (-1, "right"))
    ]
    bpy.data.objects.remove(rim)
    size = nose - tail
    finish_vehicle(name, [body] + wheels + lamps, plain=LOW, at=(size * 1.35, -size * 1.4, 1 + top * .7), look=(0, 0, top * .45), lens=52)


for colour in ("olive", "plum", "ivory"):
    build(
        "hatchback_" + colour, "car_" + colour, 1.85, -1.75, 1.20, -1.15, .92, .88, 1.48, (1.02, .42), (-1.66, -1.30),
        roof="frame_white" if colour == "plum" else None,
    )
for colour in ("slate", "sand"):
    build("saloon_" + colour, "car_" + colour, 2.25, -2.20, 1.35, -1.32, .94, .90, 1.44, (.98, .36), (-1.42, -.96), wide=1.82)
build(
    "delivery_van", "car_rust", 2.25, -2.45, 1.45, -1.40, 1.16, 1.04, 2.05, (1.75, 1.15), (-2.40, -2.30),
    wide=1.92, tyre=.34, words="BAKERY", stripe="cream",
)
build(
    "bus", "shop_mustard", 4.95, -5.05, 2.95, -2.75, 1.35, 1.30, 2.90, (4.88, 4.66), (-5.0, -4.92),
    wide=2.46, tyre=.48, roof="frame_white", posts=6, stripe="cream",
)

# traffic light, lamps facing forward
new_scene()
post = [
    tube([(0, 0, 0), (0, 0, 3.3)], .055, "iron", 6),
    lathe([(.14, 0), (.14, .2), (.06, .3)], "iron", axis="u", steps=8),
    box((.24, .34, .98), (.05, 0, 2.75), "trim_black", .03),
    box((.02, .46, 1.10), (-.09, 0, 2.75), "frame_white", 0),
]
lamps = []
for i, colour in enumerate(("red", "amber", "green")):
    at = (.17, 0, 3.05 - .30 * i)
    lamps.append(join(
        {"red": "RED", "amber": "ORANGE", "green": "GREEN"}[colour],
        [lathe([(.10, 0), (.07, .03), (0, .04)], "lamp_" + colour, at, "f", 12)],
        at,
    ))
    post.append(extrude([(.16, at[2] + .13), (.34, at[2] + .09), (.34, at[2] + .075), (.16, at[2] + .115)], .24, "trim_black", 0))
parts = [join("body", post)] + lamps
bake(parts, plain=True)
export("traffic_light" + "_low" * LOW + ".glb", parts + [box_collider("body", (.3, .34, 3.3), (0, 0, 1.65))])
