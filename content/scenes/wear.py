"""What lies on the ground of a map: mended places, stains, earth around trees, puddles. Places are (x east, z north)."""
import math
import random


def marks(shape, colour, *spots):
    """Each (x, height, z, length, width, yaw)."""
    return {"name": shape.lower(), "GroundMarks": {"shape": shape, "color": colour, "places": [[round(v, 2) for v in s[:3]] for s in spots],
                                                   "sizes": [[round(v, 2) for v in s[3:]] for s in spots]}}


def along(road, run, aside, length, width, height=.012, turn=0):
    p, way = road.at(run)
    p += way * 1j * aside
    return p.real, height, p.imag, length, width, math.degrees(math.atan2(way.real, way.imag)) + turn


def street_wear(roads, bays):
    """Mended asphalt, sealed cracks, covers, single slabs; oil where cars stand."""
    rnd = random.Random(5)
    mended, cracks, covers, slabs, oil = [], [], [], [], []
    for road in roads:
        lane = road.width / 4
        for run in range(6, int(road.length) - 6, 13):
            side = rnd.choice((-1, 1))
            mended.append(along(road, run + rnd.uniform(-4, 4), side * lane * rnd.uniform(.5, 1.2), rnd.uniform(1.4, 5), rnd.uniform(.9, 1.9)))
            if rnd.random() < .6:
                at, aside, turn = run + rnd.uniform(0, 8), rnd.uniform(-1.5, 1.5) * lane, rnd.uniform(-14, 14)
                cracks += [along(road, at, aside, 2.6, .07, .014, turn), along(road, at + 2.3, aside + rnd.uniform(-.2, .2), 2.2, .06, .014, -turn)]
            if rnd.random() < .45:
                covers.append(along(road, run + 5, -side * lane * rnd.uniform(.7, 1.1), .74, .74, .016))
            if rnd.random() < .5:
                oil.append(along(road, run + rnd.uniform(-5, 5), side * lane, rnd.uniform(1, 3), rnd.uniform(.5, .9)))
    oil += [(bay["x"], .012, bay["z"], rnd.uniform(1, 2.2), rnd.uniform(.6, 1.1), bay["yaw"]) for bay in bays if rnd.random() < .55]
    return [marks("Patch", "#2A2A2C38", *mended), marks("Patch", "#1E1E2060", *cracks), marks("Round", "#2E3033C0", *covers), marks("Stain", "#14141670", *oil)]


def puddles(roads):
    """Along the kerbs, and in the ruts that wheels have left."""
    rnd, spots = random.Random(8), []
    for road in roads:
        for run in range(4, int(road.length) - 4, 9):
            side = rnd.choice((-1, 1))
            if rnd.random() < .6:
                spots.append(along(road, run, side * (road.width / 2 - .62), rnd.uniform(4, 12), rnd.uniform(.7, 1.1), .02))
            elif rnd.random() < .5:
                spots.append(along(road, run, side * (road.width / 4 + rnd.choice((-.75, .75))), rnd.uniform(2.5, 6), rnd.uniform(.45, .8), .02))
    return marks("Puddle", "#FFFFFF", *spots)


def harbour_wear(quay, trees, bushes, road, border):
    """`road`: (west, east, south, north); `border`: (west, east, z) where the lawn meets the beach."""
    rnd = random.Random(6)
    west, east, south, north = road
    mended = [(x + rnd.uniform(-4, 4), quay + .012, rnd.uniform(south + 1.4, north - 1.4), rnd.uniform(1, 1.9), rnd.uniform(1.5, 5), 0) for x in range(west + 6, east - 6, 13)]
    covers = [(x, quay + .016, rnd.choice((south + 2.3, north - 2.3)), .74, .74, 0) for x in range(west + 12, east - 6, 37)]
    earth = [(x, quay + .012, z, 2, 1.9, 40 * i) for i, (x, z) in enumerate(trees)] + [(x, quay + .012, z, 2.3, 2.1, 25 * i) for i, (x, z) in enumerate(bushes)]
    west, east, z = border
    tongues = [(x + rnd.uniform(-2, 2), quay + .01, z - rnd.uniform(.1, .5), rnd.uniform(1.6, 3.4), rnd.uniform(5, 11), rnd.uniform(-7, 7)) for x in range(west, east - 3, 6)]
    return {"name": "wear", "children": [marks("Round", "#DDBF86", *tongues), marks("Round", "#8A6C4C", *earth), marks("Patch", "#2A2A2C38", *mended), marks("Round", "#2E3033C0", *covers)]}
