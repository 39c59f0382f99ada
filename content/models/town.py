"""The town of the missions, from town/roads.json into tiles of 40 m.  blender -b -P town.py -- [low] [samples]
Writes town/tile_COLUMN_ROW.glb (what stands there), town/ground_COLUMN_ROW.glb (120 m of ground and all colliders),
town/scenery.glb and town/placement.json, which tells what stands where."""
import functools, os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TILE, WEST, SOUTH, EAST, NORTH = 40, -240, -160, 240, 160
new_scene()
rnd = random.Random(11)
plan = json.load(open(os.path.join(HERE, "town/roads.json")))
ground, things, standing, taken = Ground(), [], [], []

# ---------------------------------------------------------------- ground
for x in range(WEST, EAST, 20):
    for y in range(SOUTH, NORTH, 20):
        ground.rectangle(x, y, x + 20, y + 20, "grass", height=KERB)
for x in range(WEST, EAST, 20):
    for y in range(SOUTH, NORTH, 20):
        if rnd.random() < .3 and abs(x + 10) < 220 and abs(y + 10) < 140:
            ground.disc(x + 10, y + 10, 6 + (x * 7 + y * 3) % 50 / 10, "grass", "grass_dark", KERB, 7)
roads, meets, bays = paint_town(ground, plan)


def footprint(x, y, yaw, width, depth, grow=0):
    """Corners of a plot whose front edge is centred on (x, y) and looks along yaw."""
    a = math.radians(yaw)
    front, side = Vector((math.sin(a), math.cos(a))), Vector((math.cos(a), -math.sin(a)))
    p = Vector((x, y))
    return [
        p + front * f + side * s
        for f, s in (
            (grow, width / 2 + grow), (grow, -width / 2 - grow),
            (-depth - grow, -width / 2 - grow), (-depth - grow, width / 2 + grow),
        )
    ]


def apart(a, b):
    """Two convex plots don't overlap."""
    for ring in (a, b):
        for p, q in zip(ring, ring[1:] + ring[:1]):
            n = Vector((q.y - p.y, p.x - q.x))
            if max(n.dot(v) for v in a) <= min(n.dot(v) for v in b) or max(n.dot(v) for v in b) <= min(n.dot(v) for v in a):
                return True
    return False


def is_free(plot, road_gap=1.6):
    spots = plot + [plot[0].lerp(plot[2], .5)] + [a.lerp(b, t) for a, b in zip(plot, plot[1:] + plot[:1]) for t in (.33, .66)]
    return all(r.distance(p)[0] > r.width / 2 + road_gap for r in roads for p in spots) and all(apart(plot, t) for t in taken)


def put(what, ob, x, y, yaw, width=0, depth=0, z=KERB, **more):
    """Stands a piece on the map and records it."""
    if width:
        taken.append(footprint(x, y, yaw, width, depth))
    things.append(stand(ob, x, y, yaw, z))
    standing.append(dict(what=what, x=round(x, 2), z=round(y, 2), yaw=round(yaw % 360, 1), **more))


for park in plan["car_parks"]:
    x0, y0, x1, y1 = park["area"]
    taken.append(footprint((x0 + x1) / 2, y1 + 1.2, 0, x1 - x0 + 2.4, y1 - y0 + 2.4))
    taken += [
        footprint(
            *(Vector(a) + Vector(b)) / 2 + Vector((0, 0)),
            math.degrees(math.atan2(b[0] - a[0], b[1] - a[1])) + 90,
            math.dist(a, b), 0, 4.5,
        )
        for a, b in park["driveways"]
    ]

# ---------------------------------------------------------------- landmarks and open places
ground.rectangle(-63.2, 61, -18.8, 61.4, "pavement", height=KERB)                            # too narrow for grass
put("hospital", hospital(), -77, 9.5, 180, 23, 14)
taken.append(footprint(-77, .05, 180, 24, 10))
ground.rectangle(-90, 3.5, -64, 9.6, "pavement", height=KERB)
ground.rectangle(-83, 0, -71, 6.4, "asphalt")                                                # ambulances stop at the door
ground.rectangle(-82, .6, -72, 3.6, "asphalt", "rescue_red")
ground.words("AMBULANCE", -77, 2.1, 0, 1.3)
put("fire_station", fire_station(3), -119, -58, 90, 42, 15)
ground.rectangle(-119, -68, -98, -48, "asphalt")
for i in range(3):
    for side in (-2.15, 2):
        ground.rectangle(-118, -63 + side + 5 * i, -103, -62.85 + side + 5 * i, "asphalt", "rescue_yellow")  # before each gate
taken.append(footprint(-97, -58, 90, 26, 22))
# market square: cobbles, clock tower, cafe tables, planters
ground.rectangle(31, 22.9, 78, 66, "cobbles", height=KERB)
for half, colour in ((20.4, "cobbles_dark"), (19.2, "cobbles")):
    ground.rectangle(54.5 - half * 1.09, 44.5 - half, 54.5 + half * 1.09, 44.5 + half, "cobbles", colour, KERB)
for radius, colour in ((15.6, "cobbles_dark"), (14.4, "cobbles")):
    ground.disc(54, 46, radius, "cobbles", colour, KERB, 20)
for a in (math.pi * i / 4 for i in range(8)):                                                  # a star around the tower
    ground.ribbon([(54 + r * math.sin(a), 46 + r * math.cos(a)) for r in (5, 14.4)], .7, -.7, "cobbles", "cobbles_light", KERB)
for radius, colour in ((7.2, "cobbles_light"), (6, "cobbles_dark")):
    ground.disc(54, 46, radius, "cobbles", colour, KERB, 12)
put("clock_tower", clock_tower(), 54, 46, 225)
taken.append(footprint(54.5, 66, 0, 47, 42))
for i in range(8):
    a = math.radians(45 * i + 22)
    put("bench" if i % 2 else "planter", bench() if i % 2 else planter(seed=i), 54 + 9 * math.sin(a), 46 + 9 * math.cos(a), math.degrees(a))
stall = lambda cloth: solid(
    join(
        "stall",
        [box((1.0, 2.6, .9), (0, 0, .45), "wood", 0)]
        + [tube([(f, l, 0), (f, l, 2.3 + (f < 0) * .4)], .04, "frame_white", 4) for f in (.9, -.7) for l in (-1.3, 1.3)]
        + awning((-.75, 0, 2.75), 2.9, cloth, 1.8, .45, 6)
        + [
            blob((.1 + .2 * (i % 2), -1 + .4 * i, .98), .2, ("coral", "leaf", "shop_mustard", "flower")[i % 4], 1, random.Random(i))
            for i in range(6)
        ],
    ),
    ((1.1, 2.7, 2.3), (0, 0, 1.15)),
)
for i, (x, y, yaw) in enumerate([(38, 58, 150), (44, 61, 165), (63, 61, 190), (70, 57, 215), (71, 34, 320), (38, 33, 40)]):
    put("stall", stall((("shop_green", "cream"), ("coral", "cream"), ("shop_mustard", "cream"))[i % 3]), x, y, yaw)
# park with a pond
for r, surface, colour in ((15, "pavement", "pavement"), (13, "grass", "grass"), (11.4, "grass", "stone"), (11, "sand", "ice")):
    ground.paint(
        [(149 + r * 1.35 * math.cos(a), 68 + r * math.sin(a)) for a in (math.pi * i / 14 for i in range(28))],
        surface, colour, KERB if colour != "ice" else .02,
    )
ground.ribbon([(116, 68), (129, 68)], 1.3, -1.3, "pavement", "pavement", KERB)
ground.ribbon([(149, 21), (149, 53)], 1.3, -1.3, "pavement", "pavement", KERB)
taken.append(footprint(149, 86, 0, 46, 36))
for a in (20, 200, 290):
    put("bench", bench(), 149 + 18.4 * math.sin(math.radians(a)) * 1.1, 68 + 13.9 * math.cos(math.radians(a)), a + 180)

# playing field and kitchen gardens behind the houses
taken.append(footprint(32, -57, 0, 66, 42))
for x0, y0, x1, y1 in ((2, -96, 62, -60),):
    ground.rectangle(x0 - 2, y0 - 2, x1 + 2, y1 + 2, "grass", "grass_dark", KERB)
    for i in range(6):
        ground.rectangle(x0 + 10 * i, y0, x0 + 10 * i + 10, y1, "grass", ("grass", "grass_dark")[i % 2], KERB)
    c = [(x0, y0), (x1, y0), (x1, y1), (x0, y1), (x0, y0)]
    lines = [*zip(c, c[1:]), ((32, y0), (32, y1))] + [
        line for s in (1, -1) for e in (32 + 30 * s,)
        for line in (((e, -86), (e - 9 * s, -86)), ((e - 9 * s, -86), (e - 9 * s, -70)), ((e - 9 * s, -70), (e, -70)))
    ]
    for a, b in lines:
        ground.ribbon([a, b], .07, -.07, "grass", "marking", KERB)
    ring = [(32 + 6 * math.cos(a), -78 + 6 * math.sin(a)) for a in (2 * math.pi * i / 20 for i in range(21))]
    ground.ribbon(ring, .07, -.07, "grass", "marking", KERB)
for x, yaw in ((1.7, 90), (62.3, -90)):
    goal = join("goal", [
        tube([(0, -2.5, 0), (0, -2.5, 2.1), (0, 2.5, 2.1), (0, 2.5, 0)], .06, "frame_white", 5),
        tube([(0, -2.5, 2.1), (-1.1, -2.5, 0), (-1.1, 2.5, 0), (0, 2.5, 2.1)], .03, "steel", 4),
    ])
    put("goal", solid(goal, ((1.1, 5, .4), (-.55, 0, .2))), x, -78, yaw)
for i in range(5):
    x, y = -150 + 9 * i, 52
    ground.rectangle(x, y, x + 6, y + 26, "grass", "earth", KERB)
    for k in range(6):
        put(
            "bush",
            bush(k + i, colours=(("leaf", "leaf_dark"), ("leaf_dark", "flower"), ("leaf_gold", "leaf"))[(i + k) % 3]),
            x + 3, y + 2.5 + 4.2 * k, 0,
        )
taken.append(footprint(-129, 79, 0, 46, 28))

# ---------------------------------------------------------------- houses along the streets
SHOPS = [
    "BAKERY", "CAFE", "BOOKS", "FLOWERS", "TOYS", "TEA ROOM", "BIKES", "PIZZA", "MUSIC", "HATS",
    "FISH", "ICE CREAM", "POST", "BARBER", "CINEMA", "GARDEN", "SHOES", "RADIO", "CLOCKS", "SWEETS",
]
WALLS = ["plaster_cream", "plaster_peach", "plaster_sage", "plaster_blue", "plaster_white", "brick"]
CLOTHS = ["shop_green", "shop_red", "shop_blue", "shop_mustard"]
# the house's place, its side
MURALS = {
    (-22, -114): (1, "kites"), (4, -114): (-1, "balloon"), (-85, -48): (1, "sunflowers"),
    (-161, -14): (1, "lighthouse"), (101, -93): (1, "whale"), (-85, 95): (-1, "cat"), (18, 93): (1, "film"),
}
last = {"wall": None, "shop": 0}
homes = []         # (place, way out of the street, width, top) of each house


def new_house(width, shop, seed, murals={}):
    r = random.Random(seed)
    wall = last["wall"] = r.choice([w for w in WALLS if w != last["wall"]])
    d = dict(
        width=width, depth=9.5,
        storeys=r.choice((2, 3, 3) if shop else (2, 2, 3)),
        bays=3 if width > 7.6 else 2,
        wall=wall,
        tiles=r.choice(("roof_tile", "roof_tile", "roof_slate")),
        seed=seed,
    )
    if shop:
        colour = CLOTHS[last["shop"] % 4]
        d.update(
            shop=colour,
            sign=SHOPS[last["shop"] % len(SHOPS)],
            cloth=(colour, "cream"),
            balconies=[(1, r.randrange(d["bays"]))] if r.random() < .3 else [],
        )
        last["shop"] += 1
    else:
        d["shutters"] = r.choice((None, "shop_blue", "door_green", "shop_red"))
    last["top"] = (3.7 if shop else 3.2) + 3 * (d["storeys"] - 1)
    return house(**d, murals=murals), d.get("sign", "")


def front_garden(q, out, width, seed):
    """A way to the door, and flowers along the wall."""
    left, door = Vector((out.y, -out.x)), -width / (3 if width > 7.6 else 4)
    ground.ribbon([q + left * door - out * 2.7, q + left * door], .6, -.6, "pavement", "pavement_dark", KERB)
    a, b = door + .95, width / 2 - .2
    middle = q + left * (a + b) / 2 - out * .32
    things.append(stand(flower_bed(b - a, seed), *middle, math.degrees(math.atan2(-out.x, -out.y)), KERB))


for road in roads:
    total = line_length(road.line)
    for side in (1, -1):
        run, count = 6, 0
        while run < total - 4:
            p, way = road.at(run)
            shop = road.name == "Main Street" or (road.name == "Market Street" and run > 10 and run < 80)
            out = Vector((-way.y, way.x)) * side
            width = rnd.choice((7.4, 8, 8.6, 9.2))
            setback = road.width / 2 + road.pavement + (.05 if shop else 2.6)
            q = p + out * setback
            yaw = math.degrees(math.atan2(-out.x, -out.y))
            if is_free(footprint(q.x, q.y, yaw, width + (0 if shop else 1.5), 10), road.pavement - .3):
                murals = {side: functools.partial(mural, kind) for (x, y), (side, kind) in MURALS.items() if math.dist(q, (x, y)) < 2}
                ob, sign = new_house(width, shop, 100 + len(taken), murals)
                homes.append((q, out, width, last["top"]))
                more = {"sign": sign} if sign else {}
                put("shop" if shop else "house", ob, q.x, q.y, yaw, width, 10, **more)
                back = q + out * 10
                if is_free(footprint(back.x, back.y, yaw, width - 1, 2.2), road.pavement): # a terrace
                    ground.ribbon([q + out * 9.4, q + out * 12.2], width / 2 - .5, .5 - width / 2, "pavement", "cobbles_light", KERB)
                if not shop:
                    front_garden(q, out, width, len(taken))
                if not shop and count % 3:        # hedge with a gap for the way to the door
                    for a, b in ((-width / 2 - .4, -width / 2 + .5), (-width / 2 + 2.3, width / 2 + .4)):
                        edge = q - out * 2.2 + Vector((out.y, -out.x)) * (a + b) / 2
                        things.append(stand(hedge(b - a, seed=count), edge.x, edge.y, yaw, KERB))
                count += 1
                run += width + (.03 if shop and count % 5 else rnd.uniform(4, 14 if road.name == "Ring Road" else 8))
            else:
                run += 1.5

# ---------------------------------------------------------------- lamps, trees, street furniture
crowns = [tree(6.6, 2.0, seed=2), tree(5.6, 1.8, ("leaf", "leaf_gold"), 5), tree(7.6, 2.3, ("leaf_dark", "leaf"), 9)]
lamp, shrub = street_lamp(), bush(3)
taken.append(footprint(31, 32, 0, 4, 7))                                                      # the way onto the market
# a tree would hide School Lane from drivers who turn into it
taken.append(footprint(-89.5, 59, 0, 3, 8))


def at_kerb(road, crown=0):
    """Metres from the kerb: clear of mirrors and swinging tails,
    as far as the walkways (scenes/roads.py) and the shops' awnings leave room."""
    return {"Main Street": 2.1 - crown / 2, "Market Street": 1.5, "School Lane": 1.5, "Station Street": 1.5}.get(road.name, 2.3 - crown / 4)


def clear_of_corners(q, way, size=.5):
    """Along the street, away from the rounded corner of the next crossing: nothing stands where trucks turn.
    An object without any room stays there, and is left out."""
    while is_free(footprint(q.x, q.y + size / 2, 0, size, size), .4):
        a, b = sorted(max(0, r.distance(q)[0] - r.width / 2) for r in roads)[:2]
        if b > 9 or math.hypot(7 - a, 7 - b) < 5:
            return q
        corner = min((m[0] for m in meets), key=lambda p: (p - q).length)
        q = q + way * (.5 if (q - corner).dot(way) > 0 else -.5)
    return q


def another(what, ob, x, y, yaw, size=.5):
    if is_free(footprint(x, y + size / 2, 0, size, size), .4):
        c = copy_to(ob, ob.name, (0, 0, 0))
        put(what, c, x, y, yaw, size, size)


for name, metres, side in (
    ("Main Street", 140, 1), ("Main Street", 322, -1), ("Ring Road", 330, -1),
    ("Ring Road", 930, -1), ("Station Street", 78, 1),
):
    road = next(r for r in roads if r.name == name)
    p, way = road.at(metres)
    out = Vector((-way.y, way.x)) * side
    q = p + out * (road.width / 2 + .9)
    put("bus_stop", bus_stop(), q.x, q.y, math.degrees(math.atan2(-out.x, -out.y)), 4, 1.6)
for park in plan["car_parks"]:
    x0, y0, x1, y1 = park["area"]
    for i in range(int((x1 - x0) / 11)):
        another("tree" if i % 2 else "lamp", crowns[i % 3] if i % 2 else lamp, x0 + 5 + 11 * i, y1 + 2.6, 180, .8)
        for s in range(int((x1 - x0) / 6)):                                                    # a hedge behind the cars
            for y, yaw in ((y0 - 2, 0), (y1 + 2, 180)):
                if is_free(footprint(x0 + 3 + 6 * s, y, 0, 5.6, .1), 1.6):
                    things.append(stand(hedge(5.6, seed=s), x0 + 3 + 6 * s, y, yaw, KERB))
    for i, (x0, y0, x1, y1) in enumerate(park["beds"]):
        x, y, long = (x0 + x1) / 2, (y0 + y1) / 2, y1 - y0
        for k in range(max(1, round(long / 5))):
            put("tree", copy_to(crowns[(i + k) % 3], "tree", (0, 0, 0)), x, y0 + long * (k + .5) / max(1, round(long / 5)), 50 * i + 80 * k)
        for k in range(round(long / 5)):
            put("bush", copy_to(shrub, "bush", (0, 0, 0)), x, y0 + long * k / round(long / 5) + 1, 90 + 8 * k)
stops = [(s["x"], s["z"]) for s in standing if s["what"] == "bus_stop"]
for road in roads:
    total, i = line_length(road.line), 0
    run = 9
    while run < total - 6:
        p, way = road.at(run)
        side = 1 if i % 2 else -1
        out = Vector((-way.y, way.x)) * side
        q = clear_of_corners(p + out * (road.width / 2 + at_kerb(road)), way)
        if all(math.dist(q, stop) > 6 for stop in stops):                                      # together they would fill the driver's view
            another("lamp", lamp, q.x, q.y, math.degrees(math.atan2(-out.x, -out.y)))
        q = clear_of_corners(p - out * (road.width / 2 + at_kerb(road, 1)) + way * 5, way, 1)
        # inside a bend it would hide the way
        if (
            (road.name in ("Main Street", "Station Street", "Ring Road") or i % 2)
            and road.distance(q)[0] > road.width / 2 + at_kerb(road, 1) - .15
        ):
            another("tree", crowns[i % 3], q.x, q.y, 70 * i, 1)
        run, i = run + 24, i + 1
for i in range(260):                                                                          # gardens, park and the country outside
    x, y = rnd.uniform(WEST + 5, EAST - 5), rnd.uniform(SOUTH + 5, NORTH - 5)
    # nobody comes there: between the streets they are seen
    if abs(x) > 213 or abs(y) > 140:
        x, y = .55 * x, .55 * y
    if is_free(footprint(x, y + 2.4, 0, 4.8, 4.8), 6):
        another("tree" if i % 4 else "bush", crowns[i % 3] if i % 4 else shrub, x, y, 40 * i, 2)
for x, y in ((-52, 3.4), (20, -2), (88, 7.9), (-89.5, -30), (30, 90)):
    put("hydrant", hydrant(), x, y, 0)
for ob in crowns + [lamp, shrub]:
    bpy.data.objects.remove(ob)

# ---------------------------------------------------------------- what makes each street one's own
def at_home(x, y):
    """The house that stands there."""
    return min(homes, key=lambda h: math.dist(h[0], (x, y)))


def place(ob, x, y, yaw=0):
    things.append(stand(ob, x, y, yaw, KERB))


def facing(way):
    return math.degrees(math.atan2(way.x, way.y))


for a, b, colour in (
    ((-105, 20), (-105, 34), "brick"),
    ((-105, 85), (-105, 99), "plaster_cream"),
    ((-105, -96), (-105, -84), "plaster_white"),
    ((-85, 29), (-85, 44), "plaster_cream"),
    ((-85, 81), (-85, 95), "brick"),
    ((-85, -48), (-85, -35), "brick"),
):
    (p, out, wide, _), (q, _, width, _) = at_home(*a), at_home(*b)
    way = (q - p).normalized()
    p, q = p + way * wide / 2, q - way * width / 2
    place(garden_wall((q - p).length - .1, colour), *(p.lerp(q, .5) + out * .5), facing(-out))
p, out, wide, top = at_home(-105, 34)
place(scaffold(wide - .4, top), *p, facing(-out))
for x, y in ((83.5, 23), (18, 93)):
    p, out, wide, _ = at_home(x, y)
    place(marquee("CINEMA"), *(p + Vector((out.y, -out.x)) * (wide / 2 - .4)), facing(-out))
for (x, y), (side, _) in MURALS.items():                  # flowers below what is painted on a wall
    p, out, wide, _ = at_home(x, y)
    way = Vector((out.y, -out.x)) * side
    place(flower_bed(8.4, round(x)), *(p + out * 4.75 + way * (wide / 2 + .4)), facing(way))
# at both ends of Station Street something looks over the roofs
ground.rectangle(-89.8, 134, -87.2, 139, "pavement", height=KERB)
place(chapel(), -88.5, 147.6, 270)
place(water_tower(), -97, -153, 0)
# a green beside it
ground.disc(-83.6, -90, 2.7, "pavement", "pavement_dark", KERB, 12)
ground.ribbon([(-88.2, -90), (-86, -90)], .8, -.8, "pavement", "pavement_dark", KERB)
put("tree", tree(8.6, 2.9, ("leaf_gold", "leaf"), 21), -83.6, -90, 0)
place(round_bench(), -83.6, -90)
for y in (-101, -79.5):
    ground.rectangle(-85.6, y - 4.2, -81.6, y + 4.2, "grass", "earth", KERB)
    for k in range(4):
        place(flower_bed(7.6, 60 + k), -85 + .95 * k, y, (90, 270)[k % 2])
# behind the car park, and in the gardens around it
ground.rectangle(-87.4, -67.1, -84.2, -63.9, "asphalt", "shop_blue")
ground.words("P", -85.8, -65.5, 90, 2)
place(garages(("shop_blue", "coral", "shop_mustard", "door_green", "plaster_blue", "shop_red", "leaf_gold", "shop_blue")), -48, -45.5, 180)
ground.rectangle(-61, -50, -35, -45.5, "pavement", "cobbles_light", KERB)
ground.rectangle(-31, -49.6, -11, -35, "grass", "earth", KERB)
ground.rectangle(-30.7, -49.3, -11.3, -35.3, "grass", "sand", KERB)
place(playground(), -19, -42, 180)
place(grandstand(12), 32, -55.4, 180)
for x, y, yaw in ((-20.5, -99.8, 80), (-60, -100.4, 95), (-125, 20, 40), (140, -47, 20)):
    place(washing(), x, y, yaw)
for x, y, yaw, colour in ((-33, -101.4, 0, "shop_green"), (-51, -101.4, 0, "shop_blue"), (-73, -101.4, 0, "shop_red")):
    place(shed(colour), x, y, yaw)

# ---------------------------------------------------------------- earth below the trees
plants, top_at = random.Random(3), ground._finder()
for each in [s for s in standing if s["what"] in ("tree", "bush")]:
    p = Vector((each["x"], each["z"]))
    top = top_at(p)
    if top is None or ground.shapes[top][2] == "earth":
        continue
    _, surface, _, height = ground.shapes[top]
    if surface == "grass":
        size = .95 if each["what"] == "tree" else 1.1
        ground.paint([
            p + Vector((math.cos(a), math.sin(a))) * size * plants.uniform(.86, 1.12)
            for a in (math.pi * i / 3 for i in range(6))
        ], surface, "earth", height)
    elif each["what"] == "tree":                          # a square left free between the slabs, as the street runs
        road = min(roads, key=lambda r: r.distance(p)[0])
        way = road.at(road.distance(p)[1])[1]
        for half, colour in ((.72, "kerb"), (.62, "earth")):
            ground.paint([
                p + way * a * half + Vector((-way.y, way.x)) * b * half
                for a, b in ((1, 1), (-1, 1), (-1, -1), (1, -1))
            ], surface, colour, height)

# ---------------------------------------------------------------- hills and clouds around
land = random.Random(7)
far = Ground()
knots = {
    (i, j): (x + land.uniform(-14, 14) * (0 < i < 12), y + land.uniform(-14, 14) * (0 < j < 12))
    for i, x in enumerate(range(-480, 481, 80)) for j, y in enumerate(range(-480, 481, 80))
}
for i in range(12):
    for j in range(12):
        far.paint(
            [knots[i, j], knots[i + 1, j], knots[i + 1, j + 1], knots[i, j + 1]],
            "grass", land.choice(("grass", "grass", "grass_dark", "leaf", "sand_dark", "leaf_gold")), KERB,
        )
far.rectangle(WEST, SOUTH, EAST, NORTH, None)
scenery = []
for i in range(26):
    a = 2 * math.pi * (i + rnd.uniform(-.2, .2)) / 26
    back = i % 2
    scenery.append(stand(
        hill(rnd.uniform(70, 110), rnd.uniform(26, 44) + 12 * back, ("hill_near", "hill_far")[back], i),
        (375 + 40 * back) * math.sin(a), (300 + 50 * back) * math.cos(a), 0, -6,
    ))
for i in range(9):
    a = 2 * math.pi * (i + rnd.uniform(-.2, .2)) / 9
    scenery.append(stand(cloud(rnd.uniform(.8, 1.4), i), 420 * math.sin(a), 380 * math.cos(a), math.degrees(a), rnd.uniform(90, 140)))
outside_town = lambda p, gap=6: not (WEST - gap < p[0] < EAST + gap and SOUTH - gap < p[1] < NORTH + gap)
before_hills = lambda p: math.hypot(p[0] / 375, p[1] / 300) < 1


def crown(x, y, size, height=3.6):
    """A tree that is never seen from close."""
    colour = land.choice(("leaf", "leaf_dark", "leaf_dark", "leaf_gold"))
    return stand(join("tree", [
        lathe(
            [(size * r, size * u * 1.1) for r, u in ((0, -1), (.85, -.6), (1, .1), (.6, .8), (0, 1))],
            colour, (0, 0, height), "u", 6,
        ),
        tube([(0, 0, 0), (0, 0, height - size * .9)], .25, "bark", 3),
    ], smooth=75), x, y, land.uniform(0, 360))


# hedges between the fields, with a tree here and there
for (i, j), p in knots.items():
    for q in (knots.get((i + 1, j)), knots.get((i, j + 1))):
        if (
            q and land.random() < .7 and before_hills(Vector(p).lerp(Vector(q), .5))
            and all(outside_town(Vector(p).lerp(Vector(q), t)) for t in (0, .25, .5, .75, 1))
        ):
            a, b = Vector(p), Vector(q)
            n = Vector((a.y - b.y, b.x - a.x)).normalized() * 1.3
            ring = [
                (v.x, v.y, u) for v, u in (
                    (a + n, 0), (b + n, 0), (b + n * .6, 1.9), (a + n * .6, 1.9),
                    (b - n * .6, 1.9), (a - n * .6, 1.9), (b - n, 0), (a - n, 0),
                )
            ]
            scenery.append(faces_object(
                "hedge",
                [(-y, x, u) for x, y, u in ring],
                [(0, 1, 2, 3), (3, 2, 4, 5), (5, 4, 6, 7)],
                ["leaf_dark", "leaf", "leaf_dark"],
            ))
            for t in (.3, .55, .8):
                if land.random() < .35:
                    scenery.append(crown(*a.lerp(b, t), land.uniform(2.2, 3.2)))
    if outside_town(p, 25) and before_hills(p) and land.random() < .35:                                           # a small wood
        for k in range(land.randint(3, 6)):
            scenery.append(crown(
                p[0] + land.uniform(-13, 13), p[1] + land.uniform(-13, 13),
                land.uniform(2.8, 4.2), land.uniform(3.4, 4.6),
            ))
for i, (x, y, yaw) in enumerate((
    (-292, 40, 80), (-285, -75, 110), (288, 62, 250), (296, -40, 290),
    (-60, 222, 170), (118, 214, 200), (40, -226, 10), (-150, -214, 30),
)):
    scenery.append(stand(
        far_house(10, 8, 2, 3, ("plaster_white", "plaster_cream")[i % 2], "roof_tile", None, None, None, "farm"),
        x, y, yaw,
    ))
    scenery.append(stand(
        join("barn", [
            extrude([(0, 0), (0, 4), (-5, 7), (-10, 4), (-10, 0)], 16, "wood", 0),
            extrude([(.5, 3.9), (-5, 7.3), (-10.5, 3.9), (-5, 7)], 16.6, "roof_tile_dark", 0),
        ]),
        x + 17 * math.cos(math.radians(yaw)), y - 17 * math.sin(math.radians(yaw)), yaw + 90,
    ))

# ---------------------------------------------------------------- tiles
kinds = {}
for o in things:
    kinds.setdefault(o.name.split(".")[0], []).append(triangles([o]))
print("exported", {k: (len(v), sum(v) // len(v)) for k, v in kinds.items()})
ground.stand_on(things)
tiles, floors = merge(things, TILE), {}
for (i, j, surface), ob in ground.build(3 * TILE).items():
    floors.setdefault((i, j), []).append(ob)
country = [join("scenery", scenery, smooth=None), *far.build().values()]
drop_averted(country[0], (-290, -230, 0), (290, 230, 160))
bake(
    [ob for parts in [*tiles.values(), *floors.values(), country] for ob in parts],
    ground=False, rays=24, reach=2.6, floor=.36, plain=True, ground_shade=ground.shade,
)
files = []


def write(kind, key, parts, size):
    i, j = key[0] - WEST // size, key[1] - math.floor(SOUTH / size)
    name = f"{kind}_{i}_{j}"
    export_map(f"town/{name}{'_low' * (LOW and kind == 'tile')}.glb", parts)
    files.append(dict(file=name, x=(key[0] + .5) * size, z=(key[1] + .5) * size, size=size))


for key, (seen, *solid_ones) in sorted(tiles.items()):
    write("tile", key, [seen], TILE)
    floors.setdefault((key[0] // 3, key[1] // 3), []).extend(solid_ones)
if not LOW:
    for key, parts in sorted(floors.items()):
        write("ground", key, parts, 3 * TILE)
    export_map("town/scenery.glb", country)
if not LOW:
    note = (
        "Game places: x east, z north, yaw in degrees from north to east. "
        "All files stand at the origin; x and z tell the middle of what they show. "
        "Tiles are pictures only (also _low); ground files carry the surfaces and all colliders."
    )
    lines = [dict(name=r.name, width=r.width, closed=r.closed, line=[[round(p.x, 2), round(p.y, 2)] for p in r.line]) for r in roads]
    with open(os.path.join(HERE, "town/placement.json"), "w") as out:
        rows = lambda items: ",\n    ".join(json.dumps(i) for i in items)
        out.write(
            f'{{\n  "about": {json.dumps(note)},\n'
            f'  "tiles": [\n    {rows(files)}\n  ],\n'
            f'  "roads": [\n    {rows(lines)}\n  ],\n'
            f'  "bays": [\n    {rows(bays)}\n  ],\n'
            f'  "standing": [\n    {rows(standing)}\n  ]\n}}\n'
        )
if SAMPLES:
    guest("van.glb", -40, -2, 80)
    guest("classic.glb", 8, 12, 268)
    guest("truck.glb", -108, -58, 90)
    hidden = [o for o in bpy.data.objects if o.name.startswith("collider")]
    views = [
        ((-62, -7, 3.2), (0, 12, 4), 24),
        ((22, 11, 3.2), (50, 44, 5), 24),
        ((-90, -40, 4), (-115, -62, 4), 24),
        ((-10, -150, 60), (20, -60, 0), 24),
        ((-95, -30, 16), (-40, -75, 0), 24),
        ((108, 40, 3), (150, 70, 2), 24),
        ((60, -34, 3.2), (63, 14, 4), 26),
        ((-100, 74, 20), (-60, 10, 0), 24),
    ]
    photograph("town_low" if LOW else "town", views, SAMPLES, hidden)
