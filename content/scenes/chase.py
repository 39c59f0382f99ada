"""Writes the drive of the van that mission 13 follows, as a recorded run: through the town, slower in its bends."""
import cmath
import json
import math

from scripts import CONTENT, write

CRUISE, BEND, SPEED_UP, BRAKE = 8.5, 2.2, 1.4, 2  # metres a second; metres a second squared: sideways, ahead, back
EVERY = .2                                        # seconds between two records
roads = {road["name"]: [complex(*p) for p in road["line"]] for road in json.loads((CONTENT / "models/town/placement.json").read_text())["roads"]}


def beside(line, right):
    """The line that runs so many metres on the right."""
    ways = [(b - a) / abs(b - a) for a, b in zip(line, line[1:])]
    normals = [sum(pair) / abs(sum(pair)) for pair in zip([ways[0], *ways], [*ways, ways[-1]])]
    return [p - 1j * n * right for p, n in zip(line, normals)]


def turn(a, corner, b):
    return [a * (1 - t) ** 2 + 2 * corner * t * (1 - t) + b * t * t for t in (i / 12 for i in range(13))]


main = [p for p in beside(roads["Main Street"], 2.5) if -86 < p.real < 10]
line = [-93 - 80j, *turn(-93 - 16j, -93 - 7.5j, -85 - 7.5j), *main, *turn(15 + 11.5j, 27 + 11.5j, 27 + 25j), *turn(27 + 58j, 27 + 69.9j, 14 + 69.9j), -72 + 69.9j]

# A place for every half metre, and how fast one may be there.
STEP = .5
places, left = [], 0
for a, b in zip(line, line[1:]):
    while left < abs(b - a):
        places.append(a + (b - a) * left / abs(b - a))
        left += STEP
    left -= abs(b - a)
ways = [cmath.phase(b - a) for a, b in zip(places, places[1:])]
ways.append(ways[-1])
speeds = []
for i in range(len(places)):
    bend = abs(math.remainder(ways[min(i + 6, len(ways) - 1)] - ways[max(i - 6, 0)], 2 * math.pi)) / (12 * STEP)
    speeds.append(min(CRUISE, math.sqrt(BEND / max(bend, 1e-4))))
speeds[0] = speeds[-1] = .6
for i in range(1, len(speeds)):
    speeds[i] = min(speeds[i], math.sqrt(speeds[i - 1] ** 2 + 2 * SPEED_UP * STEP))
for i in reversed(range(len(speeds) - 1)):
    speeds[i] = min(speeds[i], math.sqrt(speeds[i + 1] ** 2 + 2 * BRAKE * STEP))

records, time, due = [], 0, 0
for i, (place, speed) in enumerate(zip(places, speeds)):
    if time >= due or i + 1 == len(places):
        around = ways[max(i - 3, 0)] + math.remainder(ways[min(i + 3, len(ways) - 1)] - ways[max(i - 3, 0)], 2 * math.pi) / 2
        half = (math.pi / 2 - around) / 2  # yaw
        records.append({"BodyPosition_x": round(place.real, 3), "BodyPosition_z": round(place.imag, 3), "BodyRotation_y": round(math.sin(half), 5),
                        "BodyRotation_w": round(math.cos(half), 5), "FrameTime": round(time, 3)})
        due += EVERY
    time += STEP / speed
write("Ghosts/GhostsFiles/ghost_Normal_Marvoss_Marvoss_level13.binary.json", {
    "record": "NorvelGhost.GhostRecordsTable", "value": {"Count": len(records), "Time": round(time, 3), "Data": records}})
