"""Larger boats with a cabin: patrol_boat, fire_boat and rescue_boat.  blender -b -P boats.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *


def water_cannon(name, at, size=1):
    """Turns about its upright axis."""
    f, l, u = at
    k = size
    return join(name, [
        lathe(
            [(.22 * k, 0), (.22 * k, .10 * k), (.11 * k, .14 * k), (.11 * k, .5 * k), (0, .5 * k)],
            ["steel", "steel", "rescue_yellow", "rescue_yellow"],
            at, "u", 12),
        lathe(
            [(0, -.28 * k), (.11 * k, -.28 * k), (.12 * k, .1 * k), (.07 * k, .25 * k), (.06 * k, 1.0 * k),
             (.10 * k, 1.05 * k), (.10 * k, 1.2 * k), (.06 * k, 1.2 * k), (.06 * k, 1.1 * k)],
            ["iron", "rescue_yellow", "rescue_yellow", "rescue_yellow", "trim_black", "trim_black", "trim_black", "seam"],
            (f, l, u + .58 * k), "f", 12),
    ], at)


def build(name, words, long, beam, side, strake, upper, roof, stripe):
    new_scene()
    bow, stern, deck = long / 2, -long / 2, 1.12
    hull, rails, half, edge = boat_hull(
        stern, bow, beam,
        [(stern, deck - .06), (0, deck), (.25 * long, deck + .16), (bow, deck + .72)],
        side, strake, "shop_red",
        "plastic_grey" if upper == "rescue_white" else "rescue_white",
        (stern + .5, -.14 * long, beam / 2 - .42, .62), .8, 1.1, stripe)
    fixed, lamps, moving = [*rails], [], []
    # cabin: sloping front, windows all round
    a, b, w, u0, u1, u2 = -.13 * long, .20 * long, beam / 2 - .55, deck - .1, 1.95, 2.82
    cabin = extrude(
        [(a, u0), (a, u1), (b - .25, u1), (b + .1, u1 - .14), (b + .55, deck + .25), (b + .6, u0)],
        w * 2, upper, .06, bow=(.35, 0))
    f = b - .18
    top = greenhouse(
        [
            (f, 0, u1 - .015, f - .42, 0, u2),
            (f - .05, w * .5, u1 - .015, f - .46, w * .47, u2),
            (f - .26, w * .9, u1 - .015, f - .62, w * .82, u2 - .02),
            (f - .44, w * .965, u1 - .015, f - .78, w * .87, u2 - .02),
            (f - 1.5, w * .98, u1 - .015, f - 1.5, w * .89, u2 - .01),
            (f - 1.66, w * .98, u1 - .015, f - 1.66, w * .89, u2 - .01),
            (a + .34, w * .98, u1 - .015, a + .34, w * .89, u2 - .01),
            (a + .05, w * .95, u1 - .015, a + .06, w * .86, u2 - .02),
            (a + .03, w * .5, u1 - .015, a + .04, w * .46, u2),
            (a + .02, 0, u1 - .015, a + .03, 0, u2),
        ],
        ["glass", "glass", "post", "glass", "post", "glass", "post", "post", "glass"],
        upper, .10, roof_colour=roof)
    fixed += [
        cabin,
        *(top[k] for k in ("glass", "post", "roof")),
        box((f - a - .6, w * 1.7, .05), ((f + a) / 2, 0, u1 - .35), "trim_black", 0),
        box((.5, w * 1.6, .22), (f - .5, 0, u1 + .02), "trim_black", .05),
    ]
    fixed += (
        seat((f - 1.5, w * .45, u1 - .3), .55, "shop_blue")
        + seat((f - 1.5, -w * .45, u1 - .3), .55, "shop_blue")
        + [box((.04, .8, 1.5), (a - .01, 0, deck + .28), roof, .02), box((.03, .5, .5), (a - .035, 0, deck + .66), "pane", 0)]
    )
    for s, at in ((1, "left"), (-1, "right")):
        fixed += [
            painted_text(hull, s, words, .42, -.17 * long, .62, "rescue_white" if side != "rescue_white" else "rescue_blue"),
            painted_text(cabin, s, "RESCUE" if words != "RESCUE" else "112", .32, (a + b) / 2 + .5, 1.58, stripe),
        ]
        for d in (0, .55):              # slanting stripes near the bow
            x = .26 * long + d
            fixed.append(slanted(
                hull, s, x, .32, .16, edge(x) - .15,
                (stripe if stripe != side else strake) if d == 0 else "rescue_yellow"))
        fixed += railing([
            (bow - 1.0, s * .30, deck + .60),
            (bow - 1.7, s * half(bow - 1.7) * .86, deck + .44),
            (bow - 2.6, s * half(bow - 2.6) * .92, deck + .28),
            (b + .4, s * (beam / 2 - .22), deck + .14),
            ((a + b) / 2, s * (beam / 2 - .16), deck + .04),
        ], .62)
        fixed += life_ring((a + .5, s * (w + .05), 1.52), "l", .30) + [lathe(
            [(.06, 0), (.07, .16), (.10, .17), (.10, .22), (0, .22)],
            "iron", (stern + .25, s * (beam / 2 - .35), deck - .04), "u", 8)]
        for x in (-.36, -.02):          # fenders made of old tyres
            fixed.append(lathe(
                [(.12, -.07), (.25, -.09), (.30, 0), (.25, .09), (.12, .07), (.12, -.07)],
                "tyre", (x * long, s * (half(x * long) + .08), .70), "l", 14))
        lamps += [
            join("lamp_beacon_" + at, [
                box((.30, .5, .15), (f - 1.25, s * .45, u2 + .235), "lamp_blue", .05, 2),
            ], (f - 1.25, s * .45, u2 + .235)),
            join("lamp_head_" + at, [
                lathe([(.12, 0), (.08, .04), (0, .05)], "lamp_white", (f - .62, s * .62, u2 + .32), "f", 12),
            ], (f - .62, s * .62, u2 + .32)),
        ]
        fixed.append(lathe([(.05, -.14), (.12, -.10), (.135, .01), (.12, .01)], "trim_black", (f - .62, s * .62, u2 + .32), "f", 12))
        moving += [join(
            "propeller_" + at,
            [lathe([(0, .1), (.06, .05), (.05, -.12), (0, -.14)], "steel", (stern + .1, s * .62, -.62), "f", 8)]
            + [box((.05, .13, .30), (stern + .1, s * .62, -.62), "steel", 0, turn=(120 * i, 0, 25)) for i in range(3)],
            (stern + .1, s * .62, -.62))]
        moving.append(join("rudder_" + at, [box((.34, .04, .7), (stern - .12, s * .62, -.45), "iron", .01)], (stern, s * .62, -.45)))
    lamps += navigation_lights(f - .7, w * .84, u2 + .12)
    fixed += [box((.3, 1.6, .08), (f - 1.25, 0, u2 + .14), "trim_black", .02)]
    # mast with turning radar
    m = a + .7
    fixed += [tube([(m, s * .5, u2 + .05), (m - .15, s * .12, u2 + 1.3)], .035, roof, 6) for s in (1, -1)] + [
        box((.34, .5, .05), (m - .15, 0, u2 + 1.3), roof, .01),
        tube([(m - .15, 0, u2 + 1.3), (m - .15, 0, u2 + 2.2)], .025, "steel", 5),
        tube([(m - .15, .2, u2 + 1.3), (m - .3, .22, u2 + 2.6)], .008, "trim_black", 3),
        sheet([(m - .17, 0, u2 + 2.18), (m - .75, .06, u2 + 2.12), (m - .75, .06, u2 + 1.80), (m - .17, 0, u2 + 1.84)], stripe),
    ]
    moving.append(join("radar", [
        box((.10, 1.15, .10), (m, 0, u2 + 1.46), "rescue_white", .02),
        lathe([(.08, 0), (.08, .10), (0, .10)], "rescue_white", (m, 0, u2 + 1.32), "u", 10),
    ], (m, 0, u2 + 1.46)))
    # face: two portholes and a smile on the cabin's front
    for s in (1, -1):
        fixed += [lathe(
            [(.17, 0), (.17, .05), (.13, .05), (.12, .02), (0, .02)],
            ["steel", "steel", "steel", "pane"],
            (b + .37 - .05, s * .48, 1.60), "f", 14)]
    fixed.append(lathe([(.16, 0), (.16, .10), (.05, .14), (.05, .34), (.11, .36), (0, .38)], "iron", (bow - 1.5, 0, deck + .42), "u", 10))
    if name == "fire_boat":
        moving += [water_cannon("cannon_front", (b + 1.5, 0, deck + .25), 1.0), water_cannon("cannon_top", (f - 2.35, 0, u2 + .10), .9)]
        fixed += [
            lathe(
                [(0, -.3), (.42, -.3), (.42, .3), (.12, .3), (.12, .34), (0, .34)],
                ["coral", "coral", "coral", "steel", "steel"],
                (stern + 1.6, 0, 1.05), "l", 14),
        ] + [box((.5, .7, .5), (stern + 2.7, s * .6, .87), "rescue_red", .04) for s in (1, -1)]
    elif name == "rescue_boat":
        fixed += [
            box((2.0, .62, .10), (stern + 2.2, .0, 1.02), "shop_blue", .03),
            box((.4, .5, .08), (stern + 3.0, 0, 1.1), "frame_white", .03),
            box((1.9, .5, .30), (stern + 2.2, 0, .80), "rescue_white", .03),
        ] + railing([(stern + .6, -1.2, deck), (stern + .6, 0, deck), (stern + .6, 1.2, deck)], .6, "rescue_red")
    else:                               # a small tender rides behind the cabin
        boat = [(stern + .9, .55, 1.06), (stern + 2.4, .62, 1.06), (stern + 3.1, .38, 1.12), (stern + 3.35, 0, 1.16)]
        fixed += [
            tube(boat + [(x, -l, u) for x, l, u in boat[-2::-1]], .17, "coral", 8),
            box((2.2, 1.1, .08), (stern + 1.9, 0, .95), "plastic_grey", .02),
            box((.24, 1.0, .05), (stern + 1.9, 0, 1.15), "rescue_white", .01),
        ] + [box((.12, 1.3, .32), (stern + x, 0, .78), "steel", 0) for x in (1.2, 2.6)]
    body = join("body", [hull] + fixed)
    finish_vehicle(
        name,
        [body, steering_wheel((f - .85, w * .45, u1 + .22), .24, 30)] + moving + lamps,
        reach=1.5, at=(long * 1.02, -long * .98, 4.6), look=(0, 0, 1.7), lens=46, solid_top=3)


def slanted(hull, side, f, wide, u0, u1, colour):
    """Stripe that leans forward over the whole height of the hull."""
    at = lambda i, k: (f + .12 * i + wide * k / 3, u0 + (u1 - u0) * i / 4)
    return join("stripe", [
        patch(hull, side, [at(i, k), at(i, k + 1), at(i + 1, k + 1), at(i + 1, k)], colour, .012)
        for i in range(4)
        for k in range(3)
    ])


build("patrol_boat", "COAST", 11.5, 3.7, "rescue_white", "rescue_blue", "rescue_white", "rescue_white", "rescue_blue")
build("fire_boat", "FIRE", 12.5, 4.0, "rescue_red", "rescue_white", "rescue_white", "rescue_red", "rescue_red")
build("rescue_boat", "RESCUE", 10.5, 3.8, "rescue_blue", "rescue_red", "rescue_yellow", "rescue_yellow", "rescue_red")
