"""What lies on the ground of a map: mended places, stains, earth around trees, puddles. Places are (x east, z north)."""
import math
import random

from scripts import read_list, read_model


def marks(shape, colour, *spots, **more):
    """Each (x, height, z, length, width, yaw)."""
    return {"name": shape.lower(), "GroundMarks": {"shape": shape, "color": colour, "places": [[round(v, 2) for v in s[:3]] for s in spots],
                                                   "sizes": [[round(v, 2) for v in s[3:]] for s in spots], **more}}


def along(road, run, aside, length, width, height=.012, turn=0):
    p, way = road.at(run)
    p += way * 1j * aside
    return p.real, height, p.imag, length, width, math.degrees(math.atan2(way.real, way.imag)) + turn


def rubbed_lines(roads, floor):
    """Wheels take the paint away, piece by piece: most of it in their ruts."""
    rnd, spots = random.Random(7), []
    for road in roads:
        for step in range(int(road.length / .6)):
            for aside in (0, 0, *(side * road.width / 4 + wheel for side in (-1, 1) for wheel in (-.8, .8))):
                at, aside = (step + rnd.random()) * .6, aside + rnd.uniform(-.07, .07) * (1 if aside == 0 else 4)
                p, way = road.at(at)
                p += way * 1j * aside
                if rnd.random() < .3 and (floor.at(p.real, p.imag) or ("", 0))[1] > .75:
                    spots.append(along(road, at, aside, rnd.uniform(.12, .5), rnd.uniform(.04, .12), .013, rnd.uniform(-12, 12)))
    return marks("Patch", "#85837FC8", *spots)


def pavement_stains(roads, floor):
    """Only where the pavement goes on around them."""
    rnd, stains = random.Random(9), []
    for road in roads:
        for run in range(4, int(road.length) - 4, 20):
            at, aside = run + rnd.uniform(-9, 9), rnd.choice((-1, 1)) * (road.width / 2 + rnd.uniform(.9, 2.3))
            p, way = road.at(at)
            p += way * 1j * aside
            if all((floor.at(p.real + x, p.imag + z) or ("",))[0] == "pavement" for x in (-1, 1) for z in (-1, 1)):
                stains.append(along(road, at, aside, rnd.uniform(.5, 1.5), rnd.uniform(.4, .9), .142, rnd.uniform(0, 90)))
    return stains


def street_wear(roads, bays, floor):
    """Mended asphalt, each piece where pipes lie: around covers, and across the street; sealed cracks, oil where cars stand,
    what feet and wheels have worn."""
    rnd = random.Random(5)
    mended, cracks, covers, oil = [], [], [], []
    for road in roads:
        lane = road.width / 4
        for run in range(6, int(road.length) - 6, 13):
            side = rnd.choice((-1, 1))
            if run // 13 % 7 == 2:
                mended.append(along(road, run, 0, .7, road.width - .8))
            elif rnd.random() < .5:
                covers.append(along(road, run, side * lane * .9, .74, .74, .016))
                if rnd.random() < .5:
                    mended.append(along(road, run, side * lane * .9, 2, 1.8))
            elif rnd.random() < .5:
                at, aside, turn = run + rnd.uniform(0, 8), rnd.uniform(-1.5, 1.5) * lane, rnd.uniform(-14, 14)
                cracks += [
                    along(road, at, aside, 2.6, .07, .014, turn),
                    along(road, at + 2.3, aside + rnd.uniform(-.2, .2), 2.2, .06, .014, -turn),
                ]
            if rnd.random() < .5:
                oil.append(along(road, run + rnd.uniform(-5, 5), side * lane, rnd.uniform(1, 3), rnd.uniform(.5, .9)))
    oil += [(bay["x"], .012, bay["z"], rnd.uniform(1, 2.2), rnd.uniform(.6, 1.1), bay["yaw"]) for bay in bays if rnd.random() < .55]
    return [marks("Patch", "#2A2A2C22", *mended), marks("Patch", "#1E1E2048", *cracks), marks("Round", "#484A4DC8", *covers),
            marks("Stain", "#14141644", *oil, *pavement_stains(roads, floor)), rubbed_lines(roads, floor)]


def puddles(roads):
    """Along the kerbs, and in the ruts that wheels have left."""
    rnd, spots = random.Random(8), []
    for road in roads:
        for run in range(4, int(road.length) - 4, 12):
            side = rnd.choice((-1, 1))
            if any(other is not road and other.nearest(road.at(run)[0])[0] < other.width / 2 + road.width / 2 + 2 for other in roads):
                continue  # no kerb
            if rnd.random() < .75:
                # Half of it below the pavement.
                spots.append(along(road, run, side * (road.width / 2 - .1), rnd.uniform(6, 13), rnd.uniform(1.6, 3), .02))
            for lane in (-1, 1):
                if rnd.random() < .5:
                    spots.append(along(
                        road, run + rnd.uniform(0, 6), lane * road.width / 4 + rnd.choice((-.8, .8)),
                        rnd.uniform(4, 10), rnd.uniform(.7, 1.15), .02,
                    ))
    return marks("Puddle", "#FFFFFF", *spots)


def harbour_puddles(quay, road):
    """Along the road's kerbs, and in the hollows of the quay."""
    rnd = random.Random(12)
    west, east, south, north = road
    spots = [
        (x + rnd.uniform(-3, 3), quay + .02, rnd.choice((south + .7, north - .7)), rnd.uniform(.7, 1.1), rnd.uniform(4, 11), 0)
        for x in range(west + 6, east - 6, 12)
    ]
    spots += [
        (x + rnd.uniform(-3, 3), quay + .02, -rnd.uniform(3, 38), rnd.uniform(1.2, 2.4), rnd.uniform(2.5, 6), rnd.uniform(-25, 25))
        for x in range(-74, 176, 5)
    ]
    return marks("Puddle", "#FFFFFF", *spots, toHouses=30)


def drifts(quay):
    """Thin sand on the lawn, around what the wind has blown there."""
    info, numbers = read_model("harbour")
    drift = next(node["mesh"] for node in info["nodes"] if node["name"] == "drift")
    corners = list(read_list(info, numbers, info["meshes"][drift]["primitives"][0]["attributes"]["POSITION"], "<3f"))
    edge = sorted((x, -z) for x, _, z in corners if z > 11.8 and x < -79.99)  # its other side lies on the beach
    rnd, spots = random.Random(14), []
    for (ax, az), (bx, bz) in zip(edge, edge[1:]):
        steps = math.ceil(math.dist((ax, az), (bx, bz)) / .9)
        spots += [
            (
                ax + (bx - ax) * i / steps, quay + .035, az + (bz - az) * i / steps + rnd.uniform(-.3, .2),
                rnd.uniform(2, 3.6), rnd.uniform(2.4, 4), 0,
            )
            for i in range(steps)
        ]
    spots += [(x + rnd.uniform(-.3, .4), quay + .035, -z, rnd.uniform(1.8, 3), rnd.uniform(1.8, 3), 0) for x, _, z in corners if x > -79.9]
    return marks("Stain", "#DDBF86", *spots) | {"name": "drift"}


def harbour_wear(quay, trees, bushes, road):
    """`road`: (west, east, south, north)."""
    rnd = random.Random(6)
    west, east, south, north = road
    mended = [
        (x + rnd.uniform(-4, 4), quay + .012, rnd.uniform(south + 1.4, north - 1.4), rnd.uniform(1, 1.9), rnd.uniform(1.5, 5), 0)
        for x in range(west + 6, east - 6, 13)
    ]
    covers = [(x, quay + .016, rnd.choice((south + 2.3, north - 2.3)), .74, .74, 0) for x in range(west + 12, east - 6, 37)]
    earth = (
        [(x, quay + .012, z, 3.2, 3, 40 * i) for i, (x, z) in enumerate(trees)]
        + [(x, quay + .04, z, 3.8, 3.4, 25 * i) for i, (x, z) in enumerate(bushes)]
    )
    return {"name": "wear", "children": [
        drifts(quay),
        marks("Stain", "#7E6040", *earth),
        marks("Patch", "#2A2A2C2C", *mended),
        marks("Round", "#484A4DC8", *covers),
    ]}


def yard_wear():
    """Rubber from many slides around the rings of models/yard.py and elsewhere; mended places, cracks and oil."""
    rnd, rubber = random.Random(4), []
    for i in range(34):
        x, z, radius = (-16, -26, rnd.uniform(7, 19)) if i % 2 else (rnd.uniform(-40, 8), rnd.uniform(-34, 30), rnd.uniform(6, 14))
        first, steps = rnd.uniform(0, 360), rnd.randint(6, 20)
        for wheel in (-.75, .75):
            for k in range(steps):
                turn = math.radians(first + 5 * k)
                rubber.append((
                    x + (radius + wheel) * math.sin(turn), .012, z + (radius + wheel) * math.cos(turn),
                    (radius + wheel) * math.radians(5), .24 * math.sin(math.pi * (k + .5) / steps) ** .5, math.degrees(turn) + 90,
                ))

    def spots(count, height, *sizes):
        return [(rnd.uniform(-52, 20), height, rnd.uniform(-52, 38), *(rnd.uniform(*size) for size in sizes)) for _ in range(count)]

    return {"name": "wear", "children": [
        marks("Patch", "#1C1C1E3C", *rubber),
        marks("Patch", "#2A2A2C2C", *spots(16, .012, (2, 6), (1.2, 3), (0, 0))),
        marks("Patch", "#1E1E2060", *spots(26, .014, (2, 5), (.05, .07), (0, 180))),
        marks("Stain", "#14141670", *spots(30, .012, (1, 3), (.6, 1.4), (0, 180))),
    ]}
