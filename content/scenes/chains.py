"""Chains of points for the older, simpler traffic, and junctions on their way. A way is a list of places (x east, z north), with
the length of the curve there where it isn't the usual one."""
import math


def unit(a, b):
    length = math.dist(a[:2], b[:2])
    return (b[0] - a[0]) / length, (b[1] - a[1]) / length


def along(a, way, metres):
    return a[0] + way[0] * metres, a[1] + way[1] * metres


def rounded(way, closed, radius, spacing):
    """[(place, handle of the curve that begins here, handle of that which ends here)]: corners become curves."""
    made = []
    for i, here in enumerate(way):
        if not closed and i in (0, len(way) - 1):
            made.append((here, None, None))
            continue
        before, after = way[i - 1], way[(i + 1) % len(way)]
        own = min(here[2] if len(here) > 2 else radius, math.dist(before[:2], here[:2]) / 2.1, math.dist(here[:2], after[:2]) / 2.1)
        back, on = unit(here, before), unit(here, after)
        made += [(along(here, back, own), along((0, 0), back, -own * .6), None), (along(here, on, own), None, along((0, 0), on, -own * .6))]
    points = []
    for i, point in enumerate(made):
        points.append(point)
        if point[1] is None and (closed or i + 1 < len(made)):  # places on straights, where cars may appear
            there = made[(i + 1) % len(made)][0]
            count = int(math.dist(point[0], there) // spacing)
            points += [
                (along(point[0], unit(point[0], there), math.dist(point[0], there) * j / (count + 1)), None, None)
                for j in range(1, count + 1)
            ]
    return points


def chain(number, name, way, height, closed=False, radius=7, spacing=22, **group):
    """Its points are called "name 0", "name 1" and so on."""
    points = rounded(way, closed, radius, spacing)
    children = []
    for i, (place, handle, _) in enumerate(points):
        fields = {"index": i, "group": number, "elementGuid": f"{name} {i}"}
        if handle:
            end = points[(i + 1) % len(points)][2]
            fields |= {"pathType": "Curve", "curveData": {
                "p1": [round(handle[0], 2), 0, round(handle[1], 2)],
                "p2": [round(end[0], 2), 0, round(end[1], 2)],
            }}
        children.append({"name": str(i), "position": [round(place[0], 2), height, round(place[1], 2)], "TrafficPoint": fields})
    return {"name": name, "TrafficGroup": {"id": number, "isClosed": closed, "respawnMode": "Continuous"} | group, "children": children}


def lights(name, x, z, height, arms, **times):
    """arms: (degrees outwards, metres to where the crossing begins, width of the road), round the junction; every other one
    has green together."""
    children, entries, lamps = [], [], {}
    for i, (yaw, away, wide) in enumerate(arms):
        out = math.sin(math.radians(yaw)), math.cos(math.radians(yaw))
        right = -out[1], out[0]  # for cars that drive in
        post = along(along((0, 0), out, away + .6), right, wide / 2 + .7)
        path = 1 + i % 2
        children += [
            {
                "name": f"way {i}", "layer": "Crossroad",
                "position": [round(out[0] * away, 2), 1.5, round(out[1] * away, 2)],
                "rotation": [0, yaw, 0],
                "BoxCollider": {"size": [wide, 3, .3], "isTrigger": True},
                "TrafficLightCrossroadHelper": {"pathNo": path},
                "TrafficCrossroadCollider": {},
            },
            {
                "template": "models/traffic_light", "name": f"lights {i}",
                "position": [round(post[0], 2), 0, round(post[1], 2)],
                "rotation": [0, yaw, 0],
            },
        ]
        entries.append(f"./way {i}")
        for colour in ("green", "orange", "red"):
            lamps.setdefault(f"path{path}{colour}", []).append(f"./lights {i}/{colour.upper()}")
    return {
        "name": name, "position": [x, height, z], "CrossroadStateRecorder": {},
        "TrafficLightCrossroad": {"crossroadHelpers": entries, "transToSave": entries} | lamps | times,
        "children": children,
    }


def manager(*kinds, **more):
    """With one car of each kind."""
    return {
        "Trevalo.Traffic.TrafficManager": {"vehicleData": [
            {
                "vehicleType": f"Car{i}", "vehiclePrefab": f"vehicles/traffic/{kind}",
                "vehiclePool": [{"devicePerformance": speed, "vehiclePoolSize": 1} for speed in ("Slow", "Fast")],
            }
            for i, kind in enumerate(kinds)
        ]} | more,
    }
