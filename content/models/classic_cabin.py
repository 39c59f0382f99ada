"""What the driver of the classic car sees: classic_cabin.glb, shown in place of the parts `inside` and `steering_wheel`.
blender -b -P classic_cabin.py    Parts: needle_* turn about Z, mirror_* are where mirror glass goes."""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
FACE = .612                                               # the instruments' board stands here
screen = curve([(0, 1.05), (.45, .985), (.765, .79), (.80, .74)])       # the windscreen's foot
fixed, moving = [], []


def instrument(name, *place, **more):
    made, needle = dial(name, FACE, *place, **more)
    fixed.extend(made)
    moving.append(needle)


# ---------------------------------------------------------------- dashboard: padded top, painted board, rolled lower edge
ls, rows = [-.80 + 1.6 * i / 20 for i in range(21)], []
for l in ls:
    a = screen(abs(l)) - .004
    hood = .022 * max(0, 1 - ((l - .36) / .27) ** 2) if abs(l - .36) < .27 else 0       # rises over the dials
    rows.append([
        (a, l, .995), ((a + .66) / 2, l, 1.000 + hood * .7), (.66, l, .996 + hood), (.610, l, .985 + hood),
        (.588, l, .962 + hood), (.594, l, .945 + hood), (FACE, l, .94 + hood), (FACE, l, .80), (FACE, l, .735),
        (.594, l, .728), (.588, l, .705), (.60, l, .675), (.66, l, .65), (.93, l, .62), (.93, l, .30),
    ])
n = len(rows[0])
names = [
    "shop_green", "shop_green", "shop_green", "shop_green", "shop_green", "seam",
    "mint", "cream", "chrome", "chrome", "mint", "mint", "underbody", "underbody",
]
fixed.append(faces_object(
    "dash",
    [p for row in rows for p in row],
    [(i * n + j, i * n + j + 1, (i + 1) * n + j + 1, (i + 1) * n + j) for i in range(20) for j in range(n - 1)],
    names * 20, False))
if sum(p.normal.y for p in fixed[-1].data.polygons) < 0:
    fixed[-1].data.flip_normals()
fixed.append(tube([(FACE - .004, l, .80) for l in (-.78, 0, .78)], .005, "chrome", 5))
instrument("speed", .36, .868, .086, 16, 240, -120, numbers=["0", "40", "80", "120", "160"])
instrument("fuel", .535, .865, .045, 4, 100, -50, now=.8)
instrument("heat", .185, .865, .045, 4, 100, -50)
fixed += [text("F", .016, (FACE - .0035, .515, .848), "shop_green", "b"), text("E", .016, (FACE - .0035, .555, .848), "shop_red", "b")]
# radio with two knobs and its loudspeaker, clock, glove box
fixed += [
    box((.02, .27, .075), (FACE, -.04, .885), "chrome", .008),
    flat([(-.12, .868), (.04, .868), (.04, .905), (-.12, .905)], "pane_warm", FACE - .0115),
    flat([(-.052, .866), (-.048, .866), (-.048, .907), (-.052, .907)], "coral", FACE - .013),
]
fixed += [lathe([(.017, 0), (.017, -.022), (.012, -.027), (0, -.027)], "cream", (FACE - .01, l, .885), "f", 14) for l in (.068, -.148)]
fixed += [box((.012, .006, .045), (FACE - .002, .075 - .019 * i, .767), "chrome", 0) for i in range(13)]
fixed += [
    flat([(l, .755), (l + .030, .755), (l + .030, .78), (l, .78)], c, FACE - .003)
    for l, c in ((.50, "cream"), (.54, "coral"), (.58, "shop_mustard"))
]
fixed += [
    tube([(FACE - .001, l, u) for l, u in ((-.26, .82), (-.26, .93), (-.70, .93), (-.70, .82))], .0025, "seam", 3),
    lathe([(.012, 0), (.012, -.012), (0, -.016)], "chrome", (FACE, -.48, .835), "f", 12),
    text("HOWDY", .032, (FACE - .003, -.48, .885), "chrome", "b"),
]
instrument("clock", -.215, .868, .034, 12, 360, 0, now=.83)

# ---------------------------------------------------------------- steering wheel, column, levers
R = .20
ring = lambda r, a0=0, a1=2 * math.pi, k=28, f=0: [
    (f, r * math.sin(a0 + (a1 - a0) * i / k), r * math.cos(a0 + (a1 - a0) * i / k))
    for i in range(k + (a1 - a0 < 6))
]
parts = [tube(ring(R), .0125, "cream", 8, True), tube(ring(R * .62, math.radians(100), math.radians(260), 14, -.004), .005, "chrome", 5)]
parts += [tube([(.012, 0, 0), (.004, s * R * .5, -.030), (0, s * R * .985, -.032)], .011, "mint", 6) for s in (1, -1)]
parts += [lathe(
    [(.045, .03), (.052, 0), (.045, -.012), (.030, -.018), (0, -.024)],
    ["mint", "chrome", "coral", "cream"],
    (0, 0, 0), "f", 20)]
wheel_ = join("steering_wheel", parts)
wheel_.location, wheel_.rotation_euler[0] = V(.40, .36, .865), math.radians(24)
moving.append(wheel_)
fixed += [
    tube([(.42, .36, .857), (.66, .36, .75)], .026, "mint", 10),
    tube([(.50, .36, .83), (.485, .27, .88), (.47, .185, .925)], .005, "chrome", 5),
    lathe([(0, -.014), (.013, 0), (0, .014)], "cream", (.468, .178, .93), "f", 8),
    tube([(.50, .36, .83), (.49, .45, .85), (.48, .51, .87)], .004, "chrome", 5),
    lathe([(0, -.011), (.010, 0), (0, .011)], "coral", (.478, .517, .873), "f", 8),
]

# ---------------------------------------------------------------- doors, mirrors, dice, pedals
for s, side in ((1, "left"), (-1, "right")):
    for (u0, u1), c in (((.34, .62), "coral"), ((.62, .74), "cream"), ((.74, .935), "mint")):
        corners = [(-.52, s * .79, u0), (.92, s * .80, u0), (.78 if u1 > .9 else .92, s * .79, u1), (-.52, s * .785, u1)]
        fixed.append(faces_object("lining", corners, [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], c, False))
        if fixed[-1].data.polygons[0].normal.x * s > 0:
            fixed[-1].data.flip_normals()
    fixed += [tube([(-.5, s * .782, u), (.85, s * .782, u)], .005, "chrome", 4) for u in (.62, .74)] + [
        tube([(-.5, s * .80, .945), (.76, s * .79, .94)], .022, "mint", 6),
        box((.42, .06, .05), (-.02, s * .755, .665), "coral", .018, 2),
    ]
    fixed += [
        tube([(.36, s * .78, .80), (.36, s * .75, .80), (.44, s * .745, .845)], .007, "chrome", 5),
        lathe([(0, -.014), (.014, 0), (0, .014)], "cream", (.445, s * .735, .848), "l", 8),
    ]
    fixed.append(box((.13, .40, .012), (.36, s * .30, 1.418), "plaster_cream", .005, 1, (0, 4, 0)))          # sun visors
    moving.append(join("mirror_" + side, [
        flat(
            [(s * 1.05 + .052 * math.cos(t), 1.07 + .052 * math.sin(t)) for t in (math.pi * i / 10 for i in range(20))],
            "pane", 0),
    ], (0, s * 1.05, 1.07)))
    moving[-1].location = V(.568, s * 1.05, 1.07)
fixed += [
    box((.022, .25, .066), (.405, 0, 1.315), "chrome", .009, 2, (0, 0, 0)),
    tube([(.415, 0, 1.34), (.44, 0, 1.40)], .007, "chrome", 5),
]
moving.append(join("mirror_middle", [flat([(-.118, -.027), (.118, -.027), (.118, .027), (-.118, .027)], "pane", 0)]))
moving[-1].location = V(.3925, 0, 1.315)
for i, (l, u) in enumerate(((.024, 1.185), (-.026, 1.205))):
    die = [box((.046, .046, .046), (0, 0, 0), "cream", .008, 2)]
    die += [
        flat([(y + .005 * math.cos(k), z + .005 * math.sin(k)) for k in range(6)], "seam", -.0236)
        for y, z in ((.011, .011), (-.011, -.011), (0, 0), (.011, -.011), (-.011, .011))[:5 - 2 * i]
    ]
    for d in die:
        d.data.transform(
            Matrix.Translation(V(.40, l, u))
            @ Matrix.Rotation(math.radians(18 - 34 * i), 4, "Z")
            @ Matrix.Rotation(math.radians(14 * i - 8), 4, "Y"))
    fixed += die + [tube([(.405, 0, 1.285), (.40, l, u + .022)], .0016, "coral", 3)]
fixed += [box((.02, .07, .09), (.84, l, .46), "trim_black", .008, 1, (0, -25, 0)) for l in (.25, .40, .52)]

car = join("cabin", fixed)
everything = [car] + moving
bake(everything, ground=False, reach=.22, floor=.42)
export("classic_cabin.glb", everything)
