"""An island of 800 m to fly from and around: runway, tower, hangars, village and lighthouse.  The sea lies at 0, the runway 2 m above it.
blender -b -P airfield.py -- [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
rnd, LAND, R = random.Random(8), 2, 400
ground, things = Ground(), []
STEPS = 200


def bay(a):
    """How far the sea reaches inland."""
    return 105 * math.cos(2.6 * (a - 5.3)) ** 2 if abs(a - 5.3) < .6 else 0


def around(radius):
    return [(radius(a) * math.cos(a), radius(a) * math.sin(a)) for a in (2 * math.pi * i / STEPS for i in range(STEPS))]


inner = around(lambda a: R - 52 - bay(a))
coast = around(lambda a: R - 24 - bay(a) * .96 + 16 * math.sin(3 * a + 1) + 8 * math.sin(7 * a))
for i in range(STEPS):
    ground.paint([(0, 0), inner[i], inner[(i + 1) % STEPS]], "grass", height=LAND)
ground.cells(-200, -200, 120, 240, 40, "grass", ["grass", "grass_dark", "grass"], LAND)
FIELDS = [(-112, -236, -34, -120), (-104, 150, -34, 262), (34, 170, 120, 262), (176, -150, 262, -40)]  # west, south, east, north
for k, (x0, y0, x1, y1) in enumerate(FIELDS):
    for i in range(5):                                    # strips of corn, clover and fallow land
        a, b = (y0 + (y1 - y0) * (i + t) / 5 for t in (0, .94))
        ground.rectangle(x0, a, x1, b, "grass", ("leaf_gold", "leaf", "sand_dark", "leaf_dark", "hill_near")[(2 * i + k) % 5], LAND)
HOUSES = [
    (-250, -98, 350), (-232, -64, 170), (-212, -90, 340), (-190, -72, 330), (-172, -30, 130), (-128, 20, 270),
    (-106, 50, 90), (-130, 74, 270), (-104, 96, 90), (-150, 150, 225), (-150, 196, 45), (-204, 190, 240),
]
LANE = [(-330, -60), (-230, -80), (-140, -20), (-120, 120), (-190, 220)]


def beside(house, f, l):
    """The place on the map this far in front of and to the left of a house's front."""
    x, y, yaw = house
    c, s = math.cos(math.radians(yaw)), math.sin(math.radians(yaw))
    return x + f * s - l * c, y + f * c + l * s


for house_at in HOUSES:                                   # a garden, and a way to the door
    ground.paint([beside(house_at, f, l) for f, l in ((4.6, 6.4), (4.6, -6.4), (-15, -6.4), (-15, 6.4))], "grass", "leaf", LAND)
    ground.paint([beside(house_at, f, l) for f, l in ((7, -2.1), (7, -3.3), (0, -3.3), (0, -2.1))], "pavement", height=LAND)
ground.rectangle(-16, -300, 16, 300, "asphalt", height=LAND)
ground.rectangle(16, -60, 84, -40, "asphalt", height=LAND)
ground.rectangle(60, -120, 120, 40, "asphalt", "asphalt_patch", LAND)
for y in range(-260, 261, 20):                            # centre line, thresholds, touchdown marks
    ground.rectangle(-.35, y, .35, y + 10, "asphalt", "marking", LAND)
for s in (1, -1):
    for x in range(-12, 13, 3):
        ground.rectangle(x - .8, s * 294 - 8 * (s > 0), x + .8, s * 294 + 8 * (s < 0), "asphalt", "marking", LAND)
    for x in (-8, 8):
        ground.rectangle(x - 1.5, s * 230 - 10, x + 1.5, s * 230 + 10, "asphalt", "marking", LAND)
    ground.rectangle(s * 15.3 - .2, -296, s * 15.3 + .2, 296, "asphalt", "marking", LAND)
ground.ribbon(LANE, 3, -3, "asphalt", "asphalt_patch", LAND)
surfaces = ground.build()

# ---------------------------------------------------------------- the shore, from the grass down to the sea bed
rings = [
    [(x, y, LAND + .02) for x, y in inner],
    [(x, y, .9) for x, y in coast],
    [(x * 1.05, y * 1.05, -.6) for x, y in coast],
    [(x * 1.16, y * 1.16, -6) for x, y in coast],
]
vs = [(-y, x, u) for ring_ in rings for x, y, u in ring_]


def ring(name, vs, j, colour):
    """The stretch between two of the lines around the island."""
    made = faces_object(name, vs, [
        (j * STEPS + i, j * STEPS + (i + 1) % STEPS, (j + 1) * STEPS + (i + 1) % STEPS, (j + 1) * STEPS + i)
        for i in range(STEPS)
    ], colour, False)
    if made.data.polygons[0].normal.z < 0:
        made.data.flip_normals()
    return made


# ---------------------------------------------------------------- hills that rise from the grass without an edge
HILLS = [(230, 150, 66, 30), (286, 44, 36, 11), (-262, 116, 50, 14)]  # east, north, radius, height


def top(x, y):
    """How high the land lies."""
    high = LAND
    for a, b, wide, height in HILLS:
        way = math.atan2(y - b, x - a)
        out = math.hypot(x - a, y - b) / wide / (1 + .08 * math.sin(2 * way + a) + .06 * math.sin(3 * way + b))
        high += height * (1 + math.cos(math.pi * min(out, 1))) / 2
    return high


def knoll(x, y, wide):
    """A low hill, a little above the grass around it so that none of it is buried."""
    rings, n = 9, 32
    spots = [(x, y)] + [
        (x + 1.14 * wide * r / rings * math.cos(a), y + 1.14 * wide * r / rings * math.sin(a))
        for r in range(1, rings + 1)
        for a in (2 * math.pi * i / n for i in range(n))
    ]
    faces = (
        [(0, 1 + i, 1 + (i + 1) % n) for i in range(n)]
        + [(k + i, k + n + i, k + n + (i + 1) % n, k + (i + 1) % n) for k in range(1, 1 + n * (rings - 1), n) for i in range(n)]
    )
    return faces_object("hill", [(-v, u, top(u, v) + .03) for u, v in spots], faces, "grass", False)


grass = next(key for key in surfaces if key[2] == "grass")
surfaces[grass] = join(
    "ground_grass",
    [surfaces[grass], ring("slope", vs, 0, "grass"), *[knoll(x, y, wide) for x, y, wide, _ in HILLS]],
    smooth=30)
shore = join("ground_sand", [ring("beach", vs, j, "sand") for j in (1, 2)], smooth=30)

# ---------------------------------------------------------------- tower, hangars, village
tower = [
    extrude([(-2.2, 0), (-1.8, 13), (1.8, 13), (2.2, 0)], 4, "plaster_white", .05),
    lathe(
        [(2.6, 12.6), (3.9, 13.6), (3.9, 13.9), (3.5, 16.6), (4.2, 16.8), (3.6, 17.4), (0, 17.9)],
        ["plaster_white", "plaster_white", "pane", "rescue_red", "rescue_white", "rescue_white"],
        axis="u", steps=8),
    tube([(0, 0, 17.8), (0, 0, 22)], .06, "iron", 5),
    lathe([(0, -.25), (.2, 0), (0, .25)], "lamp_red", (0, 0, 22.1), "u", 8),
    text("AIR RESCUE", .8, (2.12, 0, 8.5), "rescue_blue", "f"),
]
things.append(stand(solid(join("tower", tower), ((4.4, 4.4, 18), (0, 0, 9))), 92, 62, 270, LAND))


def hangar(paint, words):
    arc = [(9 * math.cos(a), 2 + 6.5 * math.sin(a)) for a in (math.pi * i / 10 for i in range(11))]
    shape = [(9, 0), *arc, (-9, 0)]
    n, vs = len(shape), [(f, l, u) for f in (0, -22) for l, u in shape]
    roof = faces_object(
        "hangar", vs,
        [(i, i + 1, n + i + 1, n + i) for i in range(n - 1)] + [tuple(range(n)), tuple(range(2 * n - 1, n - 1, -1))],
        [paint] * (n - 1) + ["plaster_cream", "plaster_cream"])
    return solid(
        join("hangar", [
            roof,
            box((.1, 14, 5.2), (.05, 0, 2.6), "seam", 0),
            *[box((.12, 4.4, 5), (.1, l, 2.5), "frame_white", 0) for l in (-4.7, 0, 4.7)],
            text(words, 1.1, (.12, 0, 6.2), "rescue_blue", "f"),
        ]),
        ((22, 18, 8), (-11, 0, 4)))


things += [
    stand(hangar("roof_slate", "HANGAR 1"), 128, -95, 270, LAND),
    stand(hangar("roof_tile", "HANGAR 2"), 128, -68, 270, LAND),
    stand(hangar("roof_slate", "HANGAR 3"), 128, -41, 270, LAND),
]
WALLS = ["plaster_blue", "plaster_peach", "plaster_cream", "plaster_sage", "brick", "plaster_white"]
lane = [along(LANE, at, 1)[0] for at in range(0, int(line_length(LANE)), 2)]
for i, place in enumerate(HOUSES):
    things.append(stand(house(8, 8.5, 2, 3, WALLS[i % 6], tiles="roof_slate" if i % 3 else "roof_tile", seed=i), *place, LAND))
    things.append(stand(flower_bed(4.4, i), *beside(place, .4, 1.4), place[2], LAND))
    for f, l, long, turn in ((4.6, 2.4, 8, 0), (4.6, -5, 2.8, 0), (-5.2, 6.4, 19.4, 90), (-5.2, -6.4, 19.4, 90), (-15, 0, 12.8, 0)):
        ends = [Vector(beside(place, f + t * long * (turn > 0), l + t * long * (turn == 0))) for t in (-.5, 0, .5)]
        if min((end - at).length for end in ends for at in lane) > 4.5:
            things.append(stand(hedge(long, seed=i), *beside(place, f, l), place[2] + turn, LAND))
light = [
    lathe(
        [(3.0, 0), (2.4, 4), (2.0, 8), (1.7, 12), (1.5, 15)],
        ["rescue_red", "rescue_white", "rescue_red", "rescue_white"],
        axis="u", steps=16),
    lathe(
        [(0, 14.95), (2.2, 15), (2.2, 15.3), (1.1, 15.3), (1.1, 17)],
        ["frame_white", "frame_white", "frame_white", "pane_warm"],
        axis="u", steps=14),
    lathe([(1.5, 17), (0, 18.4)], "rescue_red", axis="u", steps=14),
]
things.append(stand(solid(join("lighthouse", light), ((4.2, 4.2, 17), (0, 0, 8.5))), -60, 330, 0, LAND))
woods = join("tree", [
    tube([(0, 0, 0), (0, 0, 3)], .2, "bark", 4),
    blob((0, 0, 4.6), 2.5, "leaf", 1, rnd, .75),
    blob((.5, .7, 6.2), 1.6, "leaf_dark", 1, rnd, .75),
], smooth=75)
spots = []
while len(spots) < 130:
    a, r = rnd.uniform(0, 2 * math.pi), R * math.sqrt(rnd.uniform(.05, .72))
    x, y = r * math.cos(a), r * math.sin(a)
    if (abs(x) > 60 and not (40 < x < 165 and -130 < y < 80) and math.hypot(x + 170, y - 20) > 60
            and all(math.hypot(x - p, y - q) > 7 for p, q, _ in spots)):
        spots.append((x, y, rnd.uniform(0, 360)))
spots = [s for s in spots if math.hypot(s[0], s[1]) < R - 58 - bay(math.atan2(s[1], s[0]) % (2 * math.pi))]
spots = [s for s in spots if not any(x0 < s[0] < x1 and y0 < s[1] < y1 for x0, y0, x1, y1 in FIELDS)]
things += [stand(copy_to(woods, "tree", (0, 0, 0)), x, y, yaw, top(x, y)) for x, y, yaw in spots]
bpy.data.objects.remove(woods)
for i in range(-7, 8):                                    # lamps along the runway
    things += [
        stand(join("lamp", [lathe([(.12, 0), (.1, .3), (0, .34)], "pane_warm", axis="u", steps=6)]), s * 17, i * 40, 0, LAND)
        for s in (1, -1)
    ]
still = [ob for pair in merge(things, 130).values() for ob in pair]

# ---------------------------------------------------------------- other islands and clouds, all around
scenery = []
for i, (x, y, r, h, c) in enumerate([
    (-700, 500, 120, 60, "hill_near"),
    (650, 620, 150, 80, "hill_near"),
    (820, -300, 130, 55, "hill_near"),
    (-850, -250, 160, 75, "hill_far"),
    (620, -900, 190, 90, "hill_far"),
    (0, 1050, 230, 110, "hill_far"),
    (-500, -800, 90, 40, "hill_near"),
]):
    scenery += [stand(hill(r, h, c, i), x, y, 0, -6), stand(hill(r * 1.12, 6, "sand", i + 9), x, y, 0, -3)]
islands = join("collider_islands", [ob.copy() for ob in scenery], smooth=None)  # aircraft crash into islands, but may fly through clouds
for i in range(16):
    a = 2 * math.pi * (i + rnd.uniform(-.3, .3)) / 16
    d = rnd.uniform(380, 900)
    scenery.append(stand(cloud(rnd.uniform(.8, 1.8), i), d * math.sin(a), d * math.cos(a), math.degrees(a), rnd.uniform(110, 220)))
scenery = [join("scenery", scenery, smooth=None)]
# The water: clear where it washes up the beach, then deeper and darker, and on for 15 km, farther than anybody flies.
DEPTHS = [(1, -.9), (1.02, -.3), (1.04, .3), (1.06, 1.1), (1.09, 2.6), (1.2, 6), (1.5, 6), (2.2, 6), *((out, 6) for out in range(3, 41))]
lines = [(-y * out, x * out, 0) for out, _ in DEPTHS for x, y in coast]
shallows = join("shore", [ring("shore", lines, j, "water") for j in range(4)])
sea = join("sea", [ring("sea", lines, j, "water") for j in range(4, len(DEPTHS) - 1)])
land, above = [*surfaces.values(), shore], [*still, *scenery, sea, shallows]
bake(land, ground=False, rays=2)                          # whole: where things stand close above, wide faces would count as hidden
bake(above, ground=False, rays=12, reach=3, floor=.4, plain=True)
near, far = Vector(linear(PALETTE["water_shallow"][0])), Vector(linear(PALETTE["water_deep"][0]))
deep = curve(DEPTHS)
for ob, shown in ((sea, 0), (shallows, .5)):               # opacity as in water.py
    for v, shade in zip(ob.data.vertices, ob.data.color_attributes[0].data):
        out = v.co.xy.length / math.hypot(*coast[round(math.atan2(v.co.y, v.co.x) / 2 / math.pi * STEPS) % STEPS])
        shade.color = (*near.lerp(far, max(0, min(1, (out - 1.03) / .9))), max(0, min(1, (.2 + .5 * deep(out) + shown) / (1 + shown))))
export_map("airfield.glb", [*land, *above, islands])
if SAMPLES:
    photograph(
        "airfield",
        [((-30, -420, 90), (20, 0, 0), 24), ((40, -160, 20), (90, 20, 6), 24)],
        SAMPLES,
        [islands, *(o for o in still if o.name.startswith("collider"))])
