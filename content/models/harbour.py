"""Harbour and beach for the boats, about 360 x 300 m.  The water lies at 0, the quay 1.3 m above it.
blender -b -P harbour.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *
from mathutils import noise

new_scene()
rnd = random.Random(21)
QUAY, BED = 1.3, -5
ground, things = Ground(), []


def slope(name, colour, xs, ys, height):
    """Sloping ground; height: of a place (x, y)."""
    n = len(xs)
    vs = [(-y, x, height(x, y)) for y in ys for x in xs]
    faces = [(j * n + i, j * n + i + 1, (j + 1) * n + i + 1, (j + 1) * n + i) for j in range(len(ys) - 1) for i in range(n - 1)]
    return faces_object(name, vs, faces, [colour if rnd.random() < .8 else {"sand": "sand_dark"}.get(colour, colour) for _ in faces], False)


def wall(x, profile, colour="stone", left=True):
    """Upright end of the quay beside a slope."""
    vs = [(-y, x, QUAY) for y, _ in profile] + [(-y, x, u) for y, u in profile]
    n = len(profile)
    return faces_object("wall", vs, [(i, i + 1, n + i + 1, n + i)[::1 if left else -1] for i in range(n - 1)], colour, False)


def rails(ground, line):
    """Rails of the harbour's old railway: vehicles drive over them."""
    ground.ribbon(line, 1.25, -1.25, "cobbles", "cobbles_dark", QUAY)
    for side in (.72, -.72):
        ground.ribbon(line, side + .08, side - .08, "cobbles", "roof_slate_dark", QUAY)


def pave_quay(ground):
    """Bands of light stone, mended places, a compass, the railway; the west end crumbles into the lawn."""
    rnd, old = random.Random(15), ("cobbles_dark", "cobbles", "cobbles_light")
    ground.rectangle(-80, -40, 170, -.6, "cobbles", height=QUAY)
    for _ in range(16):
        x, y = rnd.uniform(-78, 166), rnd.uniform(-37, -3)
        ground.rectangle(x, y, x + rnd.uniform(1, 3.6), y + rnd.uniform(.8, 2), "cobbles", rnd.choice(old[::2]), QUAY)
    ground.rectangle(-26, -40, 126, -38.5, "pavement", "pavement_dark", QUAY)
    rows, columns = (-4.8, -16.6, -27.2, -38.3), range(-74, 170, 16)
    for y in rows:
        ground.rectangle(-80, y - .24, 170, y + .24, "cobbles", "cobbles_light", QUAY)
    for i, x in enumerate(columns):
        ground.rectangle(x - .24, rows[-1], x + .24, rows[0], "cobbles", "cobbles_light", QUAY)
        ground.disc(x, rows[1 + i % 2], .9, "cobbles", "cobbles_dark", QUAY, 4)
    rails(ground, [(-36, -13.6), (169, -13.6)])
    rails(ground, [(44 + 4.9 * i, -13.6 - 9.6 * (.5 - .5 * math.cos(math.pi * i / 7))) for i in range(8)] + [(116, -23.2)])
    rails(ground, [(-46, -26), (-46, -14)])                # the lifeboat's, to its slip
    x, y = 25, -21.9
    for r, colour in ((5.1, "cobbles_light"), (4.75, "roof_slate"), (4.35, "cream")):
        ground.disc(x, y, r, "cobbles", colour, QUAY, 24)
    for k, long, colours in ((1, 3.1, ("coral", "shop_red")), (0, 4.5, ("shop_blue", "plaster_blue"))):
        for i in range(4):
            a = math.pi / 2 * i + math.pi / 4 * k
            tip, side = (x + long * math.sin(a), y + long * math.cos(a)), .26 * long
            for s, colour in zip((1, -1), colours):
                ground.paint(
                    [(x, y), tip, (x + side * math.sin(a + s * math.pi / 4), y + side * math.cos(a + s * math.pi / 4))],
                    "cobbles", colour, QUAY)
    for y in range(-40, -20, 2):                           # nobody leaps there
        out = rnd.choice((0, 1, 1, 2, 3, 4))
        if out:
            ground.rectangle(-80 - 1.5 * out, y, -80, y + 2, "cobbles", rnd.choice(old), QUAY)
        else:
            ground.rectangle(-80, y, -80 + rnd.uniform(.8, 2.4), y + 1.6, "grass", height=QUAY)
        ground.rectangle(-82.6 - 1.5 * out, y + .3, -81 - 1.5 * out, y + 1.5, "cobbles", rnd.choice(old), QUAY)
    walk = [(x, -25 + 1.4 * math.sin(x * .05)) for x in range(-80, -261, -4)]      # beside the beach
    ground.ribbon(walk, 1.7, -1.7, "pavement", "kerb", QUAY)
    for i in range(len(walk) - 1):
        ground.ribbon(walk[i:i + 2], 1.5, -1.5, "pavement", ("pavement_rim", "pavement_dark")[i % 2], QUAY)


# ---------------------------------------------------------------- land and sea bed
SLIP = [(-14, QUAY), (0, -.2), (14, -2.4), (24, BED)]
ground.rectangle(-80, 0, 420, 420, "sand", height=BED)
ground.rectangle(-420, 60, -80, 420, "sand", height=BED)
ground.cells(-420, -420, 420, -100, 70, "grass", ["grass"], QUAY)
ground.cells(-180, -100, 180, -12, 16, "grass", ["grass"], QUAY)
ground.rectangle(-420, -100, -180, -12, "grass", height=QUAY)
ground.rectangle(180, -100, 420, 0, "grass", height=QUAY)
ground.rectangle(-80, -12, 180, 0, "pavement", height=QUAY)
pave_quay(ground)
ground.cells(-180, -66, 180, -57, 9, "asphalt", ["asphalt", "asphalt_patch"], QUAY, 5)
ground.cells(-70, -58, -62, -39, 8, "asphalt", ["asphalt", "asphalt_patch"], QUAY, 6)
for start in range(-176, 170, 6):
    ground.rectangle(start, -61.6, start + 2.4, -61.45, "asphalt", "marking", QUAY)
ground.rectangle(-80, -.6, 170, 0, "pavement", "kerb", QUAY)
for i in range(13):                                       # bays on the quay
    ground.rectangle(20 + 3.2 * i - .06, -12, 20 + 3.2 * i + .06, -6, "cobbles", "marking", QUAY)
mole = [(150, -4), (150, 60), (138, 96), (112, 118), (84, 124)]
ground.ribbon(mole, 3.4, -3.4, "pavement", "stone", QUAY + .5)
for i in range(round(line_length(mole) / 6)):             # slabs between its edges
    ground.ribbon(along(mole, 6 * i, 6), 2.6, -2.6, "pavement", ("pavement", "pavement_dark", "pavement", "pavement_rim")[i % 4], QUAY + .5)
ground.disc(82, 124, 7, "pavement", "stone", QUAY + .5)
ground.rectangle(146.6, -12, 153.4, 0, "pavement", "pavement", QUAY)
ground.rectangle(-52, -14, -40, 24, "hole")               # the slipway fills it
surfaces = ground.build()
bpy.data.objects.remove(surfaces.pop((0, 0, "hole")))
sand = next(o for k, o in surfaces.items() if k[2] == "sand")
surfaces[0, 0, "sand"] = join("ground_sand", [
    sand,
    slope("beach", "sand", [*range(-420, -100, 20), *(-100 + 2.5 * i for i in range(9))], (-12, -4, 6, 14, 30, 60), beach),
], smooth=30)
# What the wind has blown onto the lawn: seen only, wheels are on grass there.
inland = [
    (x, min(1, (-80 - x) / 8, (x + 300) / 8)
     * (2.2 + 1.1 * math.sin(x * .31) + .8 * math.sin(x * .13 + 1) + .5 * math.sin(x * .83)))
    for x in range(-300, -79, 2)
]
drift = faces_object(
    "drift",
    [(-y, x, QUAY + .03) for x, far in inland for y in (-11.5, -12 - far)],
    [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(len(inland) - 1)],
    "sand", False)
# and onto its west end
onto_quay = [(y, 1.2 + .9 * math.sin(y * 1.1) + max(0, y + 11.7) * .16) for y in (-19.8 + .9 * i for i in range(22))]
drift = join("drift", [
    drift,
    faces_object(
        "drift",
        [(-y, x, QUAY + .03) for y, far in onto_quay for x in (-79.98, -80 + far)],
        [(2 * i, 2 * i + 1, 2 * i + 3, 2 * i + 2) for i in range(21)],
        "sand", False),
], smooth=None)
stones = next(o for k, o in surfaces.items() if k[2] == "pavement")
surfaces[0, 0, "pavement"] = join("ground_pavement", [
    stones,
    slope("slip", "stone", (-52, -48, -44, -40), [y for y, _ in SLIP], lambda x, y: dict(SLIP)[y]),
    wall(-52, SLIP[:2], left=True),
    wall(-40, SLIP[:2], left=False),
    wall(-80, [(-12, QUAY), (-4, .5), (0, -.2)], left=True),
], smooth=30)

# ---------------------------------------------------------------- water, paler where it is shallow
cells, cols, vs = [], [], []
rows, columns = [0, 12, 24, 40, 70, 140, 220, 310, 420], [-420, -250, -110, -80, -50, 90, 250, 420]
for x0, x1 in zip(columns, columns[1:]):
    for y0, y1 in zip(rows, rows[1:]):
        k = len(vs)
        vs += [(-y, x, 0) for x, y in ((x0, y0), (x1, y0), (x1, y1), (x0, y1))]
        cells.append((k, k + 1, k + 2, k + 3))
        cols.append("water")
water = faces_object("water", vs, cells, cols, False)
foam = [
    faces_object(
        "foam",
        [(-(9.6 + a), x, .02 + .0), (-(9.6 + b), x + 10, .02), (-(11.2 + b), x + 10, .02), (-(10.8 + a), x, .02)],
        [(0, 1, 2, 3)], "marking", False)
    for x in range(-420, -80, 10)
    for a, b in [(.8 * math.sin(x * .13), .8 * math.sin((x + 10) * .13))]
]
water = join("water", [water] + foam)

# ---------------------------------------------------------------- harbour front
WALLS = ["plaster_blue", "plaster_peach", "plaster_cream", "plaster_sage", "brick", "plaster_white"]
SIGNS = ["FISH", "CAFE", "ROPES", "CHIPS", "SAILS", "ICE CREAM", "BOOKS", "MAPS"]
x = -24
for i in range(16):
    width = rnd.choice((7.4, 8.2, 9))
    shop = i % 2 == 0
    cloth = ("shop_blue", "shop_red", "shop_green", "shop_mustard")[i // 2 % 4]
    things.append(stand(
        house(
            width, 9.5, rnd.choice((2, 3)), 3, WALLS[i % 6],
            tiles="roof_slate" if i % 4 == 3 else "roof_tile",
            seed=70 + i, shutters=None if shop else "shop_blue",
            **(dict(shop=cloth, sign=SIGNS[i // 2], cloth=(cloth, "cream")) if shop else {})),
        x + width / 2, -40.2, 0, QUAY))
    x += width + (.03 if i % 4 else 4)
station = [
    dice(extrude([(0, 0), (0, 5.2), (-6, 8.8), (-12, 5.2), (-12, 0)], 15, "plaster_white", 0), us=(1.2,), fs=(-6,)),
    *gable_roof(15, 12, 5.2, "roof_tile", 3, .8),
    box((12.1, 15.1, .5), (-6, 0, .25), "stone", 0),
    text("SEA RESCUE", .50, (.06, 0, 4.27), "rescue_blue", "f"),
]
for l in (-4.7, 0, 4.7):
    station += (
        [box((.2, 4.3, 3.9), (.02, l, 1.95), "frame_white", 0), box((.08, 3.8, 3.6), (.12, l, 1.8), "rescue_blue", 0)]
        + [box((.02, .72, .5), (.17, l - 1.35 + .9 * i, 2.5), "pane", 0) for i in range(4)]
    )
for s, side in ((1, "l"), (-1, "r")):
    station += [p for f in (-2.6, -6, -9.4) for p in window((f, s * 7.5, 2.3), 1.5, 1.5, side, flat=True)]
    station.append(faces_object(
        "stripe",
        [(f, s * 7.52, u) for f, u in ((0, 3.9), (-12, 3.9), (-12, 4.5), (0, 4.5))],
        [(0, 1, 2, 3)[::-s]], "rescue_blue", False))
things.append(stand(solid(join("station", station), ((12, 15, 7), (-6, 0, 3.5))), -46, -26, 0, QUAY))
light = [
    lathe(
        [(3.0, 0), (2.5, 2.4), (2.2, 4.8), (1.95, 7.2), (1.75, 9.6), (1.6, 12)],
        ["rescue_red", "rescue_white"] * 2 + ["rescue_red"],
        axis="u", steps=18),
    lathe(
        [(0, 11.95), (2.3, 11.95), (2.3, 12.2), (1.2, 12.2), (1.2, 13.8)],
        ["frame_white", "frame_white", "frame_white", "pane_warm"],
        axis="u", steps=14),
    lathe([(1.6, 13.8), (0, 15.2)], "rescue_red", axis="u", steps=14),
    lathe([(0, -.3), (.14, 0), (0, .3)], "iron", (0, 0, 15.4), "u", 6),
]
light += (
    railing([(2.2 * math.cos(a), 2.2 * math.sin(a), 12.2) for a in (2 * math.pi * i / 10 for i in range(11))], .9, "iron")
    + [box((.3, 1.2, 2.2), (2.85, 0, 1.1), "shop_blue", .02)]
)
things.append(stand(solid(join("lighthouse", light), ((4.2, 4.2, 12), (0, 0, 6))), 82, 124, 180, QUAY + .5))


def pier(x, length, width=3.2):
    """Wooden walk on piles out from the quay."""
    got = [box((length / 14 - .06, width, .12), (-(i + .5) * length / 14, 0, 1.12), ("wood", "bark")[i % 5 == 3], 0) for i in range(14)]
    got += [
        lathe(
            [(.16, BED), (.16, 1.9 if i % 2 else 1.2), (0, 1.95 if i % 2 else 1.25)],
            "bark", (-i * length / 6 - .3, s * (width / 2 + .12), 0), "u", 6)
        for i in range(7)
        for s in (1, -1)
    ] + [tube([(0, s * width / 2 * .9, 1.0), (-length, s * width / 2 * .9, 1.0)], .10, "bark", 4) for s in (1, -1)]
    return stand(solid(join("pier", got), ((length, width, .3), (-length / 2, 0, 1.03))), x, 0, 180)


things += [pier(0, 42), pier(36, 34), pier(72, 42)]
crane = [
    box((3, 3, 1.4), (0, 0, .7), "stone", 0),
    lathe([(.6, 1.4), (.5, 7), (0, 7)], "shop_mustard", axis="u", steps=10),
    box((2.2, 1.9, 1.9), (-.6, 0, 7.7), "shop_mustard", .08),
    box((.05, 1.4, .9), (.52, 0, 7.9), "pane", 0),
    tube([(.2, .5, 8.4), (7.5, 0, 12.5), (.2, -.5, 8.4)], .12, "shop_mustard", 4),
    tube([(-.8, 0, 8.6), (-.6, 0, 11), (7.4, 0, 12.5)], .05, "iron", 4),
    tube([(7.4, 0, 12.4), (7.4, 0, 6)], .03, "iron", 3),
    box((.3, .3, .5), (7.4, 0, 5.8), "iron", .05),
]
things.append(stand(solid(join("crane", crane), ((3, 3, 8), (0, 0, 4))), 112, -7, 20, QUAY))
things += (
    copies(street_lamp(), [(x, -2.2, 180) for x in range(-30, 145, 25)], QUAY)
    + copies(bench(), [(x, -3.4, 0) for x in (-14, 11, 61, 86)], QUAY)
    + copies(hydrant(), [(-30, -34, 0), (100, -34, 0)], QUAY)
)
bollard = solid(
    join("bollard", [lathe([(.18, 0), (.13, .1), (.13, .38), (.22, .44), (.2, .55), (0, .58)], "iron", axis="u", steps=8)]),
    ((.3, .3, .55), (0, 0, .28)))
things += copies(bollard, [(x, -.9, 0) for x in range(-36, 146, 14)], QUAY)
things += copies(
    tree(6.6, 2.0, seed=2),
    [(x, -70, 9 * x) for x in range(-170, 175, 23)] + [(-92, -30, 0), (-110, -44, 40), (-136, -28, 80), (-158, -46, 10)],
    QUAY)
things += copies(bush(4), [(-88 - 11 * i, -15 - 3 * (i % 3), 30 * i) for i in range(9)], QUAY)
for i in range(7):                                        # parasols and towels on the beach
    x, y = -92 - 12 * i, -3 + 4 * (i % 3)
    colour = ("coral", "shop_mustard", "shop_blue", "flower")[i % 4]
    u = beach(x, y)
    shade = [
        tube([(0, 0, 0), (.1, 0, 2.1)], .03, "frame_white", 4),
        lathe([(1.3, 1.75), (.75, 2.05), (0, 2.2)], [colour, "cream"], (.1, 0, 0), "u", 10),
        lathe([(1.28, 1.73), (0, 2.15)], "cream", (.1, 0, 0), "u", 10),
        box((1.8, .8, .03), (.3, 1.2, .04), colour, 0),
    ]
    shade[2].data.flip_normals()
    things.append(stand(join("parasol", shade), x, y, 40 * i, u))
hut = [
    box((2.4, 2.4, 2.0), (0, 0, 2.6), "rescue_white", .04),
    box((2.44, 2.44, .3), (0, 0, 2.2), "rescue_red", 0),
    *gable_roof(2.6, 2.6, 3.6, "roof_tile", 2, .3),
    box((.05, 1.6, .8), (1.2, 0, 2.9), "pane", 0),
] + [tube([(f, l, 0), (f * .8, l * .8, 1.7)], .08, "wood", 5) for f in (1.2, -1.2) for l in (1.2, -1.2)]
for p in hut[2:4]:
    p.data.transform(Matrix.Translation(V(1.3, 0, 0)))
hut += (
    [tube([(2.4, l, 0), (1.2, l, 1.6)], .05, "wood", 4) for l in (.4, -.4)]
    + [box((.1, .8, .06), (2.2 - .25 * i, 0, .25 + .33 * i), "wood", 0) for i in range(5)]
    + life_ring((1.26, -.85, 2.75), "f", .25)
)
things.append(stand(solid(join("lifeguard", hut), ((2.4, 2.4, 3.6), (0, 0, 1.8))), -130, -2, 0, 1.0))

for i, colour in enumerate((
    "coral", "shop_blue", "shop_mustard", "shop_green", "flower",
    "plaster_blue", "coral", "shop_mustard", "shop_blue",
)):
    things.append(stand(beach_hut(colour), -97 - 3.9 * i, -31.5 - .5 * math.sin(i), 4 * math.sin(2 * i), QUAY))
things.append(stand(kiosk("ICE CREAM"), -75, -32, 45, QUAY))
things += copies(bench(), [(-88, -28.4, 0), (-146, -28.6, 0)], QUAY)
things += [stand(hedge(7.6, seed=i), x, -40.8, 0, QUAY) for i, x in enumerate((-57, -49, -41, -33))]
for x, y, up, yaw, colour in (
    (156, -46, 0, 0, "shop_blue"),
    (156, -43, 0, 0, "coral"),
    (156.6, -44.6, 2.6, 0, "shop_mustard"),
    (160, -35, 0, 90, "shop_green"),
    (163, -35, 0, 90, "shop_red"),
    (161.6, -35.4, 2.6, 90, "cream"),
):
    things.append(stand(container(colour), x, y, yaw + 90, QUAY + up))

still = [ob for pair in merge(things, 90).values() for ob in pair]

# ---------------------------------------------------------------- islands, hills, clouds
hills, sky = [], []
for i, (x, y, r, h, c) in enumerate([
    (-90, 190, 26, 13, "leaf_dark"),
    (200, 210, 40, 20, "hill_near"),
    (-230, 250, 60, 30, "hill_near"),
    (30, 330, 80, 32, "hill_far"),
    (-350, 330, 130, 52, "hill_far"),
    (330, 320, 130, 48, "hill_far"),
    (390, 120, 90, 44, "hill_near"),
    (-400, 60, 80, 40, "hill_near"),
]):
    fine = (9, 36, .005) if i == 0 else ()                # boats land there
    hills.append(stand(hill(r, h, c, i, *fine), x, y, 0, -3))
    hills.append(stand(hill(r * 1.12, 3.4, "sand", i + 9, *fine), x, y, 0, -1.5))
for i in range(11):
    a = math.pi * (.95 + 1.1 * i / 10)
    hills.append(stand(
        hill(rnd.uniform(75, 110), rnd.uniform(28, 50), ("hill_near", "hill_far")[i % 2], 20 + i),
        330 * math.cos(a), -90 + 190 * math.sin(a), 0, -4))
for i in range(9):
    a = 2 * math.pi * (i + rnd.uniform(-.2, .2)) / 9
    sky.append(stand(cloud(rnd.uniform(.8, 1.4), i), 390 * math.sin(a), 390 * math.cos(a), math.degrees(a), rnd.uniform(90, 140)))
bpy.context.view_layer.update()
for above, sand in zip(hills[:16:2], hills[1:16:2]):      # of an island's sand only its rim is seen
    up, bm = above.matrix_world.inverted() @ sand.matrix_world, bmesh.new()
    bm.from_mesh(sand.data)
    bmesh.ops.delete(
        bm,
        geom=[f for f in bm.faces if all(above.ray_cast(up @ v.co, Vector((0, 0, 1)))[0] for v in f.verts)],
        context="FACES")
    bm.to_mesh(sand.data)
    bm.free()


def on_island(ob, x, y, sunk=.2):
    """Puts the object on the island's slope."""
    island = hills[0]
    way = island.matrix_world.inverted()
    return stand(ob, x, y, 0, (island.matrix_world @ island.ray_cast(way @ Vector((x, y, 90)), Vector((0, 0, -1)))[1]).z - sunk)


sky += [on_island(tree(7, 2.2, ("leaf", "leaf_dark"), 3), x, y) for x, y in ((-96, 188), (-86, 194), (-84, 184))]
for i in range(11):                                       # shrubs between them and the camp
    a, r = 2.4 * i + .4, (8, 13, 17)[i % 3]
    if math.cos(a) ** 2 > .2 or math.sin(a) > 0:
        sky.append(on_island(
            blob((0, 0, .5), rnd.uniform(1.2, 2), ("leaf", "leaf_dark")[i % 2], 1, rnd, .8),
            -90 + r * math.cos(a), 190 + r * math.sin(a)))
hills, sky = join("scenery", hills, smooth=None), join("scenery", sky, smooth=None)
for ob in (hills, sky):                                   # seen from the land, the bay, the air above and, mirrored, from below the water
    drop_averted(ob, (-260, -120, -40), (260, 250, 45))

bake([hills], ground=False, rays=24, reach=2.6, floor=.36, plain=True, whole=True)
bake([drift, *surfaces.values(), *still, sky, water], ground=False, rays=24, reach=2.6, floor=.36, plain=True)
for v, shade in zip(hills.data.vertices, hills.data.color_attributes[0].data):
    if v.co.z > 2.2:                     # above the sand: woods, meadows, and light on the heights
        grows = noise.noise(v.co / (9 if (v.co.xy - Vector((-90, 190))).length < 30 else 34))
        wood, meadow = max(0, min(1, 4 * grows)), max(0, min(1, -4 * grows))
        shade.color = (*(
            part * (1 - dark * wood + light * meadow)
            for part, dark, light in zip(shade.color, (.36, .2, .3), (.2, .1, -.12))
        ), 1)
everything = [drift, *surfaces.values(), *still, join("scenery", [hills, sky], smooth=None), water]
shallow, open_sea, deep = (Vector(linear(PALETTE[c][0])) for c in ("water_shallow", "water", "water_deep"))
for v, shade in zip(water.data.vertices, water.data.color_attributes[0].data):
    if v.co.z < .01:                     # not the foam
        near = max(0, min(1, (-60 - v.co.x) / 25)) * max(0, min(1, (44 - v.co.y) / 32))
        shade.color = (*open_sea.lerp(deep, max(0, min(1, (v.co.y - 60) / 200))).lerp(shallow, near), 1)
sand = surfaces[0, 0, "sand"]
for v, shade in zip(sand.data.vertices, sand.data.color_attributes[0].data):
    if v.co.z < QUAY - .01:              # no patches with straight edges, and as light as the rest of the sea bed
        shade.color = (*(Vector(linear(PALETTE["sand"][0])) * under_water(-v.co.z)), 1)
export_map("harbour_low.glb" if LOW else "harbour.glb", everything)
if SAMPLES:
    guest("rescue_boat.glb", 18, 26, 20)
    guest("inflatable.glb", -62, 40, 240)
    guest("patrol.glb", 24, -8, 200, QUAY)
    guest("hovercraft.glb", -100, 16, 150)
    photograph(
        "harbour_low" if LOW else "harbour",
        [((18, 60, 7), (20, -30, 3), 24), ((-30, 30, 6), (-130, -10, 1), 24), ((-70, -8, 4.5), (40, 10, 3), 24),
         ((60, 60, 3), (84, 124, 6), 26), ((-20, -70, 60), (20, 60, 0), 22), ((-46, 45, 5), (-46, -20, 2), 26)],
        SAMPLES,
        [o for o in still if o.name.startswith("collider")])
