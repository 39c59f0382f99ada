"""Birds that sing and fly over a map while it isn't dark. The scripts of the maps place them."""
import itertools
import math


def birds(kind, near, *places):
    """One at each (x, height, z), at full volume up to so many metres away. They begin one after another."""
    return {
        "name": f"{kind}s",
        "NightOnly": {"byDay": True},
        "children": [
            {
                "name": kind, "position": list(place),
                "AudioRandomPlay": {"audioTimer": 1.7 * i},
                "AudioSource": {
                    "clip": f"sounds/{kind}-{i % 2 + 1}", "playOnCreate": False,
                    "volume": .5, "pitch": 1 + .05 * (i % 3), "minDistance": near,
                },
            }
            for i, place in enumerate(places)
        ],
    }


def flock(*places):
    """Three gulls that glide around each (x, height, z). Slow machines draw half of them."""
    sides = (-1, {}), (1, {"SetActiveBasedOnDevicePerformance": {"performance": "Slow", "SetTo": False}})
    return {
        "name": "flocks",
        "NightOnly": {"byDay": True},
        "children": [circling(x, y, z, way) | shown for (x, y, z), (way, shown) in zip(places, itertools.cycle(sides))],
    }


def circling(x, y, z, way):
    around = [(9, 0, 0), (-7, 1.4, 4), (2, 2.6, -10)]
    return {
        "name": "flock", "position": [x, y, z],
        "RotateObject": {"Axis": [0, .45 * way, 0]},
        "children": [
            {
                "template": "models/gull", "name": "gull", "position": list(at),
                "rotation": [0, math.degrees(math.atan2(at[2] * way, -at[0] * way)), -22 * way],
                "parts": {"gull": {"MeshRenderer": {"castsShadows": False}}},
            }
            for at in around
        ],
    }
