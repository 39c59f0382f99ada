"""The yard of the rescue station, with every kind of ground to try a vehicle on.  blender -b -P yard.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
rnd = random.Random(3)
ground, things = Ground(), []

# ---------------------------------------------------------------- ground
ground.rectangle(-420, -420, 420, 420, "grass")
ground.rectangle(-420, -76, 420, -68, "asphalt")                                             # the road outside
ground.dashes([(-300, -72), (300, -72)], "asphalt")
ground.rectangle(-7, -68, 7, -56, "asphalt")
ground.rectangle(-56, -56, 56, 42, "asphalt", "asphalt_patch")
ground.rectangle(-55.6, -55.6, 55.6, 41.6, "asphalt")
for a, b in (((-56, 42), (56, 42)), ((-56, -56), (-56, 42)), ((56, -56), (56, 42)), ((-56, -56), (-7, -56)), ((7, -56), (56, -56))):
    ground.ribbon([a, b], .12, -.12, "asphalt", "kerb")


def pad(x0, y0, x1, y1, surface, size, colours, words, seed):
    ground.rectangle(x0 - .3, y0 - .3, x1 + .3, y1 + .3, "asphalt", "kerb")
    ground.cells(x0, y0, x1, y1, size, surface, colours, seed=seed)
    ground.words(words, x0 - 2.4, (y0 + y1) / 2, 90, 1.5)


pad(24, 20, 52, 38, "grass", 3.5, ["grass", "grass_dark", "grass_dark"], "GRASS", 6)
pad(24, -2, 52, 16, "sand", 3.5, ["sand", "sand_dark"], "SAND", 7)
pad(
    24, -24, 52, -6, "cobbles", 1.9 if LOW else .95,
    ["cobbles", "cobbles_dark", "cobbles_light", "cobbles_dark", "cobbles_light"], "COBBLES", 8,
)
pad(24, -46, 52, -28, "ice", 3.5, ["ice", "ice_light"], "ICE", 9)

for i in range(7):                                                     # scratches of skates in the ice
    x, y, a = 27 + i * 3.6, rnd.uniform(-43, -32), rnd.uniform(.2, 1.2)
    ground.paint([(x, y), (x + 4 * math.sin(a), y + 4 * math.cos(a)), (x + .12, y)], "ice", "marking")


def island(x0, y0, x1, y1):
    """Lawn with a kerb and round ends."""
    r, m = (y1 - y0) / 2, (y0 + y1) / 2
    for grow, surface, colour in ((0, "asphalt", "kerb"), (-.2, "grass", "grass")):
        ends = [(x1 - r, -90), (x0 + r, 90)]
        ground.paint([
            (x + (r + grow) * math.cos(math.radians(a + 15 * i)), m + (r + grow) * math.sin(math.radians(a + 15 * i)))
            for x, a in ends for i in range(13)
        ], surface, colour, KERB)


island(-40, -1, -20, 4)
island(-10, -1, 10, 4)

for i in range(9):                                                     # bays along the west side
    ground.rectangle(-54, -30.06 + i * 6, -46, -29.94 + i * 6, "asphalt", "marking")
    if i < 8:
        ground.words(str(i + 1), -47.4, -27 + i * 6, -90, 1.2)
for i in range(4):                                                     # lanes out of the gates
    x = -13.5 + 5 * i
    for s in (-2.1, 2.1):
        ground.rectangle(x + s - .08, 30, x + s + .08, 41.5, "asphalt", "rescue_yellow")
    ground.arrow(x, 34, 180)
for radius, colour in (
    (16.9, "cobbles_dark"), (16, "roof_slate_dark"), (9, "asphalt"), (3.4, "coral"), (2.6, "cream"), (1.7, "roof_slate_dark"),
):
    ground.disc(-16, -26, radius, "asphalt", colour, steps=48)
for i in range(0, 48, 2):                                              # a kerb to slide along, level with the ground
    for turn, colour in ((i, "coral"), (i + 1, "cream")):
        a, b = (2 * math.pi * (turn + k) / 48 for k in (0, 1))
        ground.paint(
            [(-16 + r * math.cos(t), -26 + r * math.sin(t)) for r, t in ((16.1, a), (16.8, a), (16.8, b), (16.1, b))],
            "asphalt", colour,
        )
for radius in (9, 16):                                                 # circles for the steering test
    ring = [(-16 + radius * math.cos(a), -26 + radius * math.sin(a)) for a in (2 * math.pi * i / 40 for i in range(41))]
    ground.ribbon(ring, .08, -.08, "asphalt", "marking")
for i in range(12):
    a = 2 * math.pi * i / 12
    ground.arrow(-16 + 12.5 * math.cos(a), -26 + 12.5 * math.sin(a), -math.degrees(a), length=2.0)
ground.ribbon([(-36, 20), (14, 20)], .1, -.1, "asphalt", "marking")    # track for the acceleration test
ground.ribbon([(-36, 12), (14, 12)], .1, -.1, "asphalt", "marking")
ground.dashes([(-36, 16), (14, 16)], "asphalt")
for x in (-34, 12):
    for i in range(8):
        for k in range(2):
            ground.rectangle(x + k * .7, 12.1 + i * .975, x + k * .7 + .7, 13.075 + i * .975, "asphalt", ("marking", "seam")[(i + k) % 2])
ground.words("START", -31, 16, 90, 1.7)
for x in (-3.5, 3.5):
    ground.arrow(x, -60, 0 if x > 0 else 180)
ground.ribbon([(-6.6, -57.5), (0, -57.5)], .2, -.2, "asphalt", "marking")
# ---------------------------------------------------------------- buildings
things.append(stand(fire_station(4), -6, 43, 180))
row = [
    dict(width=9, storeys=2, wall="plaster_blue", shutters="shop_blue"),
    dict(width=8, storeys=3, wall="plaster_peach", shop="shop_green", sign="BAKERY", cloth=("shop_green", "cream")),
    dict(width=9, storeys=2, wall="plaster_sage", tiles="roof_slate"),
    dict(width=8, storeys=2, wall="plaster_cream", shop="shop_red", sign="CAFE", cloth=("shop_red", "cream")),
    dict(width=10, storeys=3, wall="plaster_white", shutters="door_green"),
    dict(width=9, storeys=2, wall="brick", tiles="roof_slate"),
    dict(width=9, storeys=3, wall="plaster_peach", shutters="shop_red"),
]
x = -52
for i, d in enumerate(row):
    x += d["width"] / 2 + (2.5, 5)[i % 2]
    things.append(stand(house(seed=30 + i, **d), x, -82, 0))
    x += d["width"] / 2
for i, (x, y, yaw, d) in enumerate([
    (-70, 24, 90, dict(wall="plaster_sage", storeys=2)),
    (-71, -6, 90, dict(wall="plaster_cream", storeys=3, tiles="roof_slate")),
    (-70, -34, 90, dict(wall="plaster_blue", storeys=2, shutters="shop_blue")),
    (70, 30, -90, dict(wall="plaster_peach", storeys=3)),
    (71, 0, -90, dict(wall="plaster_white", storeys=2, shutters="door_green")),
    (70, -30, -90, dict(wall="plaster_cream", storeys=2, tiles="roof_slate")),
    (42, 56, 180, dict(wall="plaster_sage", storeys=3)),
]):
    things.append(stand(house(9, 9, seed=50 + i, **d), x, y, yaw))
things.append(stand(clock_tower(), 58, 84, 200))

# ---------------------------------------------------------------- fence, trees, lamps
spots = [(x, -57.5, 0) for x in range(-55, -7, 4)] + [(x, -57.5, 0) for x in range(11, 59, 4)]
spots += [(s * 57.5, y, 90) for s in (1, -1) for y in range(-55, 58, 4)]
things += copies(fence(4), spots)
things += copies(
    tree(6.6, 2.0, seed=2),
    [(-62, 8, 0), (62, 14, 60), (-40, 49, 20), (33, 50, 100), (-22, -63, 0), (63, -44, 50), (-80, 10, 0), (80, 18, 40)],
)
things += copies(
    tree(5.6, 1.8, ("leaf", "leaf_gold"), 5),
    [(-63, -20, 0), (62, -14, 60), (-46, 52, 20), (20, -63, 0), (-50, -64, 80), (82, -16, 0)],
)
things += copies(
    tree(7.6, 2.3, ("leaf_dark", "leaf"), 9),
    [(-62, 44, 0), (63, 46, 60), (44, -63, 20), (-63, -50, 0), (24, 60, 30), (-34, 62, 0), (-82, -20, 0)],
)
things += copies(bush(3), [(x, 44.5, 0) for x in (-50, -46.5, -43, 24, 28, 32, 36, 46, 50)])
things += copies(
    street_lamp(),
    [(-58.2, y, 90) for y in (-44, -10, 22)] + [(58.2, y, -90) for y in (-26, -4, 18)] + [(-9, -58.4, 0), (9, -58.4, 0)],
)
pole = join("pole", [
    tube([(0, 0, 0), (0, 0, 9)], .06, "frame_white", 6),
    lathe([(0, .12), (.1, 0), (0, -.1)], "rescue_yellow", (0, 0, 9.1), "u", 8),
])
things.append(stand(solid(pole, ((.2, .2, 9), (0, 0, 4.5))), 11, 44, 180))
things.append(stand(hydrant(), 9, 44.5, 180))
things += copies(bench(), [(14, 45, 180), (18, 45, 180)])

things += copies(tree(6.2, 1.9, seed=12), [(-36, 1.5, 0), (-24, 1.5, 90), (-6, 1.5, 200)], KERB)
things += (
    copies(street_lamp(), [(-30, 1.5, 0), (0, 1.5, 180)], KERB)
    + copies(bush(5), [(-33, 1.5, 0), (-27, 1.4, 20), (3.5, 1.6, 0), (6.5, 1.4, 40)], KERB)
)
things += copies(planter(), [(-22.2 + 5 * i, 43.9, 0) for i in range(5)])

# ---------------------------------------------------------------- for spectators
def boards(name="boards"):
    """Along the fence, in two colours; nobody sees their backs."""
    got = [
        fields([(.15, colour, field(l, l + 2, 0, .7))])
        + [faces_object("top", [(.15, l, .7), (.15, l + 2, .7), (-.15, l + 2, .7), (-.15, l, .7)], [(0, 1, 2, 3)], colour, False)]
        for l, colour in ((-2, "coral"), (0, "cream"))
    ]
    return join(name, got[0] + got[1])


things += copies(boards(), [(x, -56.6, 0) for x in range(-54, -8, 4)] + [(-56.6, y, 90) for y in range(-54, 40, 4)])
things.append(stand(grandstand(12), -60.5, -35, 90))

ground.stand_on(things)
surfaces = ground.build(cell=140)  # larger faces would show the haze of the road's far ends up close
still = [ob for pair in merge(things, 60).values() for ob in pair]

# ---------------------------------------------------------------- no view ends in nothing
scenery = []
for i in range(16):
    a = 2 * math.pi * (i + rnd.uniform(-.2, .2)) / 16
    far = i % 2
    scenery.append(stand(
        hill(rnd.uniform(80, 120), rnd.uniform(24, 40) + 10 * far, ("hill_near", "hill_far")[far], i),
        (230 + 70 * far) * math.sin(a), (230 + 70 * far) * math.cos(a), 0, -6,
    ))
for i in range(7):
    a = 2 * math.pi * (i + rnd.uniform(-.2, .2)) / 7
    scenery.append(stand(cloud(rnd.uniform(.8, 1.3), i), 340 * math.sin(a), 340 * math.cos(a), math.degrees(a), rnd.uniform(85, 130)))
for i in range(40):
    a, d = rnd.uniform(0, 2 * math.pi), rnd.uniform(105, 170)
    if abs(d * math.cos(a) + 72) > 8:
        scenery.append(stand(join("tree", [
            blob((0, 0, 3.6), 2.4, rnd.choice(("leaf", "leaf_dark", "leaf_dark", "leaf_gold")), 2, rnd, 1.1),
            tube([(0, 0, 0), (0, 0, 2)], .2, "bark", 5),
        ], smooth=75), d * math.sin(a), d * math.cos(a)))
scenery = [join("scenery", scenery, smooth=None)]

ground_parts = list(surfaces.values())
everything = ground_parts + still + scenery
bake(everything, ground=False, rays=28, reach=2.6, floor=.36, plain=True, ground_shade=ground.shade)
export_map("yard_low.glb" if LOW else "yard.glb", everything)
if SAMPLES:
    guest("truck.glb", -13.5, 36, 180)
    guest("van.glb", 4, -20, 40)
    guest("classic.glb", -30, 14, 90)
    photograph(
        "yard_low" if LOW else "yard",
        [
            ((12, 12, 3.4), (-8, 43, 4.2), 26),
            ((-20, 20, 4), (40, -30, 1), 24),
            ((10, -20, 3), (34, -36, 1.5), 26),
            ((-10, 38, 3), (0, -60, 4), 28),
        ],
        SAMPLES,
        [o for o in still if o.name.startswith("collider")],
    )
