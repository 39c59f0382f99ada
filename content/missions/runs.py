"""The recorded run of a vehicle that is followed or raced: along a line, slower in its bends."""
import cmath
import math

BEND, SPEED_UP, BRAKE = 2.2, 1.4, 2  # metres per second squared: sideways, ahead, back
STEP, EVERY = .5, .2                 # metres between two sampled places, seconds between two records


def record_run(line, cruise, vigour=1):
    """cruise: metres per second; vigour: factor for a calm driver's accelerations"""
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
        speeds.append(min(cruise, math.sqrt(vigour * BEND / max(bend, 1e-4))))
    speeds[0] = speeds[-1] = .6
    for i in range(1, len(speeds)):
        speeds[i] = min(speeds[i], math.sqrt(speeds[i - 1] ** 2 + 2 * vigour * SPEED_UP * STEP))
    for i in reversed(range(len(speeds) - 1)):
        speeds[i] = min(speeds[i], math.sqrt(speeds[i + 1] ** 2 + 2 * vigour * BRAKE * STEP))

    records, time, due = [], 0, 0
    for i, (place, speed) in enumerate(zip(places, speeds)):
        if time >= due or i + 1 == len(places):
            around = ways[max(i - 3, 0)] + math.remainder(ways[min(i + 3, len(ways) - 1)] - ways[max(i - 3, 0)], 2 * math.pi) / 2
            half = (math.pi / 2 - around) / 2  # yaw
            records.append({
                "BodyPosition_x": round(place.real, 3), "BodyPosition_z": round(place.imag, 3),
                "BodyRotation_y": round(math.sin(half), 5), "BodyRotation_w": round(math.cos(half), 5),
                "FrameTime": round(time, 3),
            })
            due += EVERY
        time += STEP / speed
    return {"record": "NorvelGhost.GhostRecordsTable", "value": {"Count": len(records), "Time": round(time, 3), "Data": records}}
