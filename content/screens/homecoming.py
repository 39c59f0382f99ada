"""What happens in the yard when the menus open: the ambulance comes home and stops for somebody who crosses its way."""
import math

HEADING, PLACE = 260, (9.3, 38.2)  # in the end
STEP, RADIUS = .1, .37


def drive():
    """Metres to its place, every tenth of a second: it brakes, waits, and rolls on."""
    way, speed, now = 12, 6, 0
    while way > .01:
        yield way
        if now < 4.8:
            speed = max(0, speed - 2 * STEP)
        else:
            speed = min(speed + 1.2 * STEP, math.sqrt(2 * 1.2 * way))
        way, now = way - speed * STEP, now + STEP
    yield 0


def track(path, target, keys, smooth=False):
    return {"path": path, "target": target, "smooth": smooth, "keys": [
        {"time": round(t, 2), "value": [*(round(v, 3) for v in value), 0]} for t, value in keys]}


def plays(name, length, *tracks):
    clip = {"name": name, "length": round(length, 2), "loop": False, "tracks": tracks}
    return {"clips": [clip], "playOnStart": clip}


def ambulance():
    ways = list(drive())
    east, north = math.sin(math.radians(HEADING)), math.cos(math.radians(HEADING))
    speeds = [(a - b) / STEP for a, b in zip(ways, ways[1:])] + [0]
    nods = [0, *[.9 * max(-1, min(1, (a - b) / STEP / 2)) for a, b in zip(speeds, speeds[1:])]]
    turned = [math.degrees((ways[0] - way) / RADIUS) for way in ways]
    wheels = [
        track(f"ambulance/wheel_{name}", "Rotation", [
            (i * STEP, ((turn if name.endswith("left") else -turn) % 360, 0 if name.endswith("left") else 180, 0))
            for i, turn in enumerate(turned)])
        for name in ("front_left", "front_right", "rear_left", "rear_right")]
    return {
        "name": "homecoming",
        "ClipPlayer": plays(
            "arrive", len(ways) * STEP,
            track("ambulance", "Position", [
                (i * STEP, (PLACE[0] - east * way, 0, PLACE[1] - north * way)) for i, way in enumerate(ways)]),
            track("ambulance/body", "Rotation", [(i * STEP, (nod, 0, 0)) for i, nod in enumerate(nods)]),
            *wheels),
        "children": [
            {"template": "models/ambulance", "rotation": [0, HEADING, 0], "children": [{"template": "templates/ground_shadow"}]}],
    }


def woman():
    """Crosses before it, and has a look at the cup."""
    stops = [(0, 7.9, 41), (4, 7.4, 35.6), (5.8, 6.4, 33.4)]
    swing = [(i * .5, 26 * (-1) ** i if i < 12 else 0) for i in range(1, 13)]
    turns = [math.degrees(math.atan2(b[1] - a[1], b[2] - a[2])) % 360 for a, b in zip(stops, stops[1:])]
    return {
        "name": "woman",
        "ClipPlayer": plays(
            "cross", 6.4,
            track("who", "Position", [(t, (x, 0, z)) for t, x, z in stops]),
            track("who", "Rotation", [
                (0, (0, turns[0], 0)), (3.8, (0, turns[0], 0)),
                (4.2, (0, turns[1], 0)), (5.8, (0, turns[1], 0)),
                (6.3, (0, 242, 0)),
            ]),
            *[track(f"who/{part}", "Rotation", [(0, (0, 0, 0)), *[(t, (turn * side, 0, 0)) for t, turn in swing]], True)
              for part, side in (("leg_left", 1), ("leg_right", -1), ("arm_left", -1), ("arm_right", 1))]),
        "children": [{"template": "models/person_woman", "name": "who"}],
    }
