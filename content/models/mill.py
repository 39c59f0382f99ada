"""A windmill with its yard, on the lawn beside the market: forward is the way in. Also its sails, mill_sails.glb.
blender -b -P mill.py -- [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
rnd = random.Random(4)
DEEP, SIDE, SLAB, EAVES = 13.2, 14, KERB + .02, 9.2     # metres behind the way in, and to each side of it
TOWER = (-8.4, -9)                                       # forward, left


def at_tower(parts, turn=45):
    m = Matrix.Translation(V(*TOWER, SLAB)) @ Matrix.Rotation(math.radians(turn), 4, "Z")
    for part in parts:
        part.data.transform(m)
    return parts


def field(f0, f1, l0, l1, colour):
    ob = faces_object("field", [(f0, l0, SLAB), (f1, l0, SLAB), (f1, l1, SLAB), (f0, l1, SLAB)], [(0, 1, 2, 3)], colour, False)
    if ob.data.polygons[0].normal.z < 0:
        ob.data.flip_normals()
    return ob


yard = join("ground_cobbles", [
    field(-DEEP * (i + 1) / 4, -DEEP * i / 4, -SIDE + 3.5 * j, -SIDE + 3.5 * (j + 1), rnd.choice(("sand", "sand", "sand_dark")))
    for i in range(4) for j in range(8)
])

# the tower, whose cap and door look across the market
things = at_tower([lathe(
    [(3.5, 0), (3.36, 1), (3.3, 1), (2.35, EAVES), (2.7, EAVES), (2.7, EAVES + .3), (2.3, EAVES + 1.5), (0, EAVES + 2.7)],
    ["brick", "brick", "plaster_white", "frame_white", "frame_white", "roof_slate", "roof_slate_dark"],
    (0, 0, 0), "u", 12,
)], 0)
things += at_tower([
    *door((3.3, 0, 0), "shop_blue"),
    *window((2.94, 0, 4.4), .9, 1.2),
    *window((2.62, 0, 7), .8, 1),
    box((1.7, .5, .5), (2.9, 0, EAVES + .7), "wood", .03),
    text("MILL", .62, (3.32, 0, 3.1), "shop_blue", "f"),
])

# the store, with flour before its gate
store = [
    extrude([(-9, 0), (-9, 3), (-11, 4.5), (-13, 3), (-13, 0)], 9, "wood", 0, at=4),
    extrude([(-8.6, 2.8), (-11, 4.6), (-13.4, 2.8), (-13.4, 3), (-11, 4.85), (-8.6, 3)], 9.6, "roof_tile", 0, at=4),
    box((.1, 2.6, 2.5), (-8.98, 5.6, 1.25), "trim_black", 0),
    box((.14, 1.4, 2.5), (-8.9, 3.5, 1.25), "shop_blue", 0),
    box((.14, 1.4, 2.5), (-8.9, 7.7, 1.25), "shop_blue", 0),
    text("FLOUR", .6, (-8.98, 1.3, 2.2), "cream", "f"),
]
store += [
    blob((-8.3 + .2 * (i % 2), .4 + .62 * (i % 4), .34 + .5 * (i // 4)), .42, ("cream", "plaster_cream")[i % 2], 1, rnd)
    for i in range(7)
]
# a worn millstone leans there
store += [lathe([(.2, -.14), (.9, -.14), (.9, .14), (.2, .14), (.2, -.14)], "stone", (-8.2, -3.4, .86), "f", 14)]
for part in store:
    part.data.transform(Matrix.Translation(V(0, 0, SLAB)))
things += store

# white pickets around, and an arch over the way in
sides = [(-DEEP / 2, s * SIDE, DEEP, 90) for s in (1, -1)] + [(-DEEP, 0, 2 * SIDE, 0)] + [(0, s * (SIDE - 2.5), 5, 0) for s in (1, -1)]
for f, l, long, turn in sides:
    part = fence(long)
    part.data.transform(Matrix.Translation(V(f, l, SLAB)) @ Matrix.Rotation(math.radians(turn), 4, "Z"))
    things.append(part)

mill = join("mill", things)
sails = [lathe([(0, .35), (.34, .3), (.34, -.3), (0, -.3)], "iron", (0, 0, 0), "f", 8)]
for i in range(4):                                       # lattices with cloth on one side of the bar
    blade = [
        tube([(0, 0, 0), (0, 0, 6.7)], .1, "wood", 4),
        faces_object(
            "cloth",
            [(f, l, u) for f in (.03, -.03) for l, u in ((.1, 1.4), (1.55, 1.4), (1.55, 6.6), (.1, 6.6))],
            [(0, 1, 2, 3), (7, 6, 5, 4)],
            "cream", False,
        ),
    ]
    blade += (
        [box((.09, 1.65, .09), (0, .8, u), "shop_red", 0) for u in (1.4, 2.7, 4, 5.3, 6.6)]
        + [box((.09, .09, 5.2), (0, 1.58, 4), "shop_red", 0)]
    )
    for part in blade:
        part.data.transform(Matrix.Rotation(math.radians(90 * i), 4, "Y"))
    sails += blade
sails = join("sails", sails)
bake([mill, yard], reach=2)
bake([sails], ground=False, rays=4)
block = lambda name, f0, f1, l0, l1, u: collider(name, [(f, l, v) for f in (f0, f1) for l in (l0, l1) for v in (0, u)])
walls = [
    block(
        f"fence_{i}",
        f - .1 - (long / 2 if turn else 0), f + .1 + (long / 2 if turn else 0),
        l - (0 if turn else long / 2) - .1, l + (0 if turn else long / 2) + .1,
        1.2,
    )
    for i, (f, l, long, turn) in enumerate(sides)
]
tower = collider("tower", [
    (TOWER[0] + r * math.cos(math.pi * i / 4), TOWER[1] + r * math.sin(math.pi * i / 4), u)
    for i in range(8) for r, u in ((3.5, 0), (2.5, EAVES + 2))
])
export("mill.glb", [mill, yard, tower, block("store", -13, -8.6, -.5, 8.5, 4), *walls])
export("mill_sails.glb", [sails])
if SAMPLES:
    sails.matrix_world = (
        Matrix.Translation(V(*TOWER, SLAB + EAVES + .7))
        @ Matrix.Rotation(math.radians(45), 4, "Z")
        @ Matrix.Translation(V(3.75, 0, 0))
    )
    photograph(
        "mill",
        [((10, -26, 3), (-4, 6, 5), 30), ((4, -3, 3), (-7, 9, 4), 24)],
        SAMPLES,
        [o for o in bpy.data.objects if o.name.startswith("collider")],
    )
