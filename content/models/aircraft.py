"""What flies: airplane (propeller, high wing), jet, helicopter and spaceship.  blender -b -P aircraft.py -- [samples]
Parts: `propeller`, `rotor` and `tail_rotor` turn;
`aileron_left`, `aileron_right`, `stabilator`, `rudder` are hinged at their front edge."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *


def prism(outline, colour, thick=.12, at=(0, 0, 0), upright=False):
    """A flat piece with this outline: [(f, l)...] lying, [(f, u)...] upright."""
    n = len(outline)
    place = (lambda a, b, h: (at[0] + a, at[1] + h, at[2] + b)) if upright else (lambda a, b, h: (at[0] + a, at[1] + b, at[2] + h))
    vs = [place(a, b, h) for h in (thick / 2, -thick / 2) for a, b in outline]
    faces = [tuple(range(n)), tuple(range(2 * n - 1, n - 1, -1))] + [(i, n + i, n + (i + 1) % n, (i + 1) % n) for i in range(n)]
    return faces_object("prism", vs, faces, colour)


def wing(root, tip, chord, end, colour, at, sweep=0, thick=.14, sides=(1, -1)):
    """Both halves of a wing, from root to tip; chord there and at the end."""
    return [prism([(0, s * root), (-sweep, s * tip), (-sweep - end, s * tip), (-chord, s * root)], colour, thick, at) for s in sides]


def disc(radius, at, axis, colour="plastic_grey"):
    return lathe([(0, .004), (radius, .004), (radius, -.004), (0, -.004)], colour, at, axis, 22)


def gear(f, l, u, leg, radius=.3):
    return [
        lathe(
            [(0, -.09), (radius * .5, -.09), (radius, -.07), (radius, .07), (radius * .5, .09), (0, .09)],
            ["frame_white", "tyre", "tyre", "tyre", "frame_white"],
            (f, l, radius), "l", 16),
        tube([(f, l * .8, radius), (f, l * .45, u)], leg, "steel", 6),
    ]


def finish(name, parts):
    bake(parts, ground=False, reach=1.4)
    export(name + ".glb", parts)
    if SAMPLES:
        late_afternoon(azimuth=65, height=42, sun=2.7, sky=1.0, tint=(1, .93, .82))
        camera((11, 9, 5.5), (0, 0, 1.4), 60)
        render("aircraft_" + name, SAMPLES, (1100, 700))


# ---------------------------------------------------------------- propeller aircraft
new_scene()
U = 1.5
body = lathe(
    [(0, 3.42), (.30, 3.40), (.56, 3.1), (.72, 2.3), (.80, 1.2), (.80, -.2), (.62, -1.8), (.36, -3.4), (.17, -4.6), (0, -4.66)],
    ["rescue_red", "rescue_red", "rescue_white", "rescue_white", "rescue_white",
     "rescue_white", "rescue_white", "rescue_white", "rescue_red"],
    (0, 0, U), "f", 20)
cabin = extrude([(1.75, U + .35), (1.05, U + 1.12), (-1.0, U + 1.12), (-2.1, U + .45)], 1.28, "pane", .06)
fixed = [body, cabin, box((2.1, 1.34, .1), (.0, 0, U + 1.15), "rescue_white", .03)]
fixed += [box((.07, 1.30, .74), (f, 0, U + .78), "rescue_white", .01) for f in (.95, -.15, -1.05)]
fixed += [
    extrude([(.78, 0), (.66, .12), (.1, .17), (-.55, .08), (-.55, 0)], 9.0, "rescue_white", .02),
    *[extrude([(.78, 0), (.66, .12), (.1, .17), (-.55, .08), (-.55, 0)], 1.0, "rescue_red", .02) for _ in (1, -1)],
]
for o, l in zip(fixed[-3:], (0, 5.0, -5.0)):
    o.data.transform(Matrix.Translation(V(0, l, U + 1.19)))
for s in (1, -1):
    fixed += [
        tube([(.15, s * .66, U - .35), (.15, s * 2.9, U + 1.2)], .045, "steel", 6),
        tube([(-.35, s * .66, U - .35), (-.35, s * 2.9, U + 1.2)], .035, "steel", 6),
    ]
    fixed += gear(.35, s * 1.15, U - .6, .055) + [
        painted_text(body, s, "RESCUE", .42, -1.2, U + .0, "rescue_blue"),
        box((2.6, .02, .09), (-.3, s * .80, U - .2), "rescue_red", 0),
    ]
fixed += (
    gear(2.5, 0, U - .5, .05, .26)
    + wing(0, 1.7, .62, .5, "rescue_white", (-3.75, 0, U + .05))
    + [prism([(-3.2, 0), (-4.3, 1.35), (-4.66, 1.35), (-4.5, 0)], "rescue_red", .09, (0, 0, U + .1), True)]
)
at = (3.46, 0, U)
blades = (
    [lathe([(0, .22), (.10, .14), (.15, 0), (.15, -.06)], "rescue_yellow", at, "f", 14)]
    + [box((.03, .13, 1.75), at, "trim_black", .01, turn=(0, 0, 18))]
)
moving = [join("propeller", blades, at), join("propeller_blur", [disc(.92, (3.47, 0, U), "f", "steel")], at)]
moving += [
    join("aileron_" + n, [box((.34, 2.0, .07), (-.74, s * 3.6, U + 1.23), "rescue_white", .01)], (-.57, s * 3.6, U + 1.23))
    for s, n in ((1, "left"), (-1, "right"))
]
moving += [
    join("stabilator", [box((.34, 3.3, .07), (-4.5, 0, U + .05), "rescue_red", .01)], (-4.33, 0, U + .05)),
    join("rudder", [
        prism([(0, .1), (0, 1.35), (-.34, 1.35), (-.42, .1)], "rescue_white", .06, (-4.66, 0, U + .1), True),
    ], (-4.66, 0, U + .7)),
]
finish("airplane", [join("body", fixed)] + moving)

# ---------------------------------------------------------------- jet
new_scene()
U = 1.55
body = lathe(
    [(0, 6.4), (.16, 5.9), (.42, 4.6), (.66, 2.8), (.78, 1.0), (.80, -2.2), (.70, -4.4), (.55, -5.0), (.48, -5.0), (0, -4.4)],
    ["trim_black", "rescue_yellow", "rescue_white", "rescue_white", "rescue_white", "rescue_white", "steel", "underbody", "underbody"],
    (0, 0, U), "f", 20)
canopy = lathe([(0, 1.35), (.30, .9), (.42, .1), (.36, -.9), (0, -1.7)], "pane", (2.7, 0, U + .44), "f", 16)
fixed = [body, canopy]
fixed += (
    wing(.55, 4.3, 3.4, 1.1, "rescue_white", (1.4, 0, U - .1), 2.4)
    + wing(4.3, 4.75, 1.1, .8, "rescue_red", (-1.0, 0, U - .1), .25)
    + wing(.4, 2.1, 1.3, .6, "rescue_red", (-3.7, 0, U + .05), 1.0, .1)
)
fixed += [prism([(-2.6, 0), (-4.4, 2.1), (-5.3, 2.1), (-4.9, 0)], "rescue_red", .12, (0, 0, U + .6), True)]
for s in (1, -1):
    fixed += (
        [extrude([(1.9, .34), (1.7, -.34), (-1.6, -.3), (-1.6, .3)], .5, "rescue_white", .07)]
        + gear(-1.2, s * 1.5, U - .1, .07, .32)
        + [painted_text(body, s, "RESCUE", .5, -3.0, U + .16, "rescue_blue")]
    )
    fixed[-4].data.transform(Matrix.Translation(V(.4, s * .85, U - .05)))
fixed += gear(3.6, 0, U - .4, .06, .28)
moving = [
    join("aileron_" + n, [box((.4, 1.7, .06), (-2.15, s * 3.1, U - .1), "rescue_yellow", .01)], (-1.95, s * 3.1, U - .1))
    for s, n in ((1, "left"), (-1, "right"))
]
moving += [
    join("stabilator", [box((.3, 3.6, .05), (-5.25, 0, U + .05), "rescue_yellow", .01)], (-5.1, 0, U + .05)),
    join("rudder", [
        prism([(0, .2), (0, 2.0), (-.3, 2.0), (-.3, .2)], "rescue_yellow", .07, (-5.2, 0, U + .6), True),
    ], (-5.2, 0, U + 1.6)),
    join("glow", [disc(.46, (-4.92, 0, U), "f", "lamp_red")], (-4.92, 0, U)),
]
finish("jet", [join("body", fixed)] + moving)

# ---------------------------------------------------------------- helicopter
new_scene()
U = 1.65
body = lathe(
    [(0, 2.5), (.45, 2.3), (.85, 1.5), (.98, .4), (.95, -.7), (.62, -1.8), (.26, -2.6), (.15, -5.3), (0, -5.35)],
    ["pane", "pane", "pane", "rescue_yellow", "rescue_yellow", "rescue_yellow", "rescue_blue", "rescue_yellow"],
    (0, 0, U), "f", 20)
fixed = [
    body,
    box((1.7, .8, .5), (-.35, 0, U + 1.05), "rescue_blue", .12, 2),
    lathe([(.12, 0), (.09, .55), (0, .56)], "steel", (-.1, 0, U + 1.25), "u", 10),
    prism([(-4.7, -.5), (-5.2, 1.2), (-5.7, 1.2), (-5.4, -.5)], "rescue_blue", .09, (0, 0, U + .1), True),
] + wing(0, 1.1, .5, .4, "rescue_yellow", (-4.2, 0, U), thick=.07)
for s in (1, -1):
    fixed += [
        tube([(1.9, s * 1.0, .28), (1.6, s * 1.0, .08), (-1.6, s * 1.0, .08)], .055, "steel", 6),
        *[tube([(f, s * 1.0, .1), (f, s * .45, U - .75)], .045, "steel", 5) for f in (.9, -.8)],
        painted_text(body, s, "112", .7, -.35, U + .05, "rescue_blue"),
        box((.06, .03, 1.15), (.65, s * .95, U), "rescue_white", 0),
    ]
at, tail = (-.1, 0, U + 1.84), (-5.35, .16, U + .7)
rotor = (
    [lathe([(.18, -.1), (.2, .05), (0, .12)], "iron", at, "u", 10)]
    + [box((9.4, .26, .035), at, "trim_black", .01, turn=(0, 0, a)) for a in (0, 90)]
)
moving = [
    join("rotor", rotor, at),
    join("rotor_blur", [disc(4.7, (-.1, 0, U + 1.85), "u", "steel")], at),
    join("tail_rotor", [box((.12, .03, 1.5), tail, "trim_black", .005, turn=(0, a, 0)) for a in (0, 90)], tail),
]
finish("helicopter", [join("body", fixed)] + moving)

# ---------------------------------------------------------------- spaceship
new_scene()
U = 1.2
body = lathe(
    [(0, 3.2), (.5, 2.4), (1.0, .8), (1.05, -.8), (.75, -2.2), (.55, -2.5), (0, -2.3)],
    ["rescue_red", "rescue_white", "rescue_white", "rescue_white", "steel", "underbody"],
    (0, 0, U), "f", 22)
fixed = (
    [
        body,
        lathe([(0, .9), (.35, .5), (.45, 0), (.3, -.6), (0, -.9)], "pane", (1.0, 0, U + .72), "f", 16),
        lathe([(0, .02), (.48, 0), (0, -.05)], "lamp_red", (-2.5, 0, U), "f", 18),
    ]
    + wing(.8, 2.9, 2.4, .9, "rescue_blue", (.3, 0, U - .2), 1.9)
    + [prism([(-.9, 0), (-2.3, 1.4), (-2.9, 1.4), (-2.3, 0)], "rescue_red", .12, (0, 0, U + .8), True)]
)
for s in (1, -1):
    fixed += [
        lathe(
            [(0, .9), (.2, .6), (.26, -.6), (.18, -.8), (0, -.75)],
            ["rescue_yellow", "rescue_white", "steel", "lamp_red"],
            (-1.6, s * 2.95, U - .2), "f", 14),
        tube([(-.6, s * .6, U - .7), (-.8, s * 1.2, .06)], .05, "steel", 5),
        lathe([(.24, 0), (.2, .07), (0, .08)], "steel", (-.8, s * 1.2, 0), "u", 10),
    ]
fixed += [tube([(1.6, 0, U - .5), (1.8, 0, .06)], .05, "steel", 5), lathe([(.24, 0), (.2, .07), (0, .08)], "steel", (1.8, 0, 0), "u", 10)]
finish("spaceship", [join("body", fixed)])
