"""Who sings and flies over a scenery while it isn't dark. Where and how high say the scripts of the maps."""
import math


def birds(kind, near, *places):
    """One at each (x, height, z), loud up to so many metres away. They begin one after another."""
    return {"name": f"{kind}s", "NightOnly": {"byDay": True}, "children": [
        {"name": kind, "position": list(place), "AudioRandomPlay": {"audioTimer": 1.7 * i},
         "AudioSource": {"clip": f"sounds/{kind}-{i % 2 + 1}", "playOnCreate": False, "volume": .5, "pitch": 1 + .05 * (i % 3), "minDistance": near}}
        for i, place in enumerate(places)]}


def flock(*places):
    """Three gulls that glide around each (x, height, z)."""
    return {"name": "flocks", "NightOnly": {"byDay": True}, "children": [circling(x, y, z, 1 if i % 2 else -1) for i, (x, y, z) in enumerate(places)]}


def circling(x, y, z, way):
    around = [(9, 0, 0), (-7, 1.4, 4), (2, 2.6, -10)]
    return {"name": "flock", "position": [x, y, z], "RotateObject": {"Axis": [0, .45 * way, 0]}, "children": [
        {"template": "models/gull", "name": "gull", "position": list(at), "rotation": [0, math.degrees(math.atan2(at[2] * way, -at[0] * way)), -22 * way], "parts": {"gull": {"MeshRenderer": {"castsShadows": False}}}}
        for at in around]}
