"""The windscreens of the cars, with two wipers, and with the place where drops of rain fall on the glass."""
import math

# The middle of the glass at its lower and upper end (up, forward), and half its width: metres.
GLASS = {
    "classic": ((1.0, 1.06), (1.44, .44), .72),
    "patrol": ((1.16, 1.08), (1.84, .6), .8),
    "ambulance": ((1.25, 2.06), (2.17, 1.14), .8),
    "truck": ((1.88, 3.5), (2.78, 3.22), 1.05),
    "fire_engine": ((1.61, 3.27), (2.72, 3.05), 1.05),
    "ladder_truck": ((1.61, 4.27), (2.72, 4.05), 1.05),
}


def wiping(name, seconds, *turns):
    times = [round(seconds * i / max(len(turns) - 1, 1), 2) for i in range(len(turns))]
    return {"name": name, "clip": {"length": seconds, "loop": True, "tracks": [
        {"path": arm, "target": "Rotation", "keys": [{"time": time, "value": [0, 0, turn, 0]} for time, turn in zip(times, turns)]}
        for arm in ("left", "right")
    ]}}


def windscreen(model):
    """Nothing for vehicles without a windscreen."""
    if model not in GLASS:
        return []
    (low, near), (high, far), wide = GLASS[model]
    tall = math.hypot(high - low, far - near)
    lean = round(math.degrees(math.atan2(far - near, high - low)), 1)
    long = min(tall * .9, wide * 1.05)

    def arm(name, x):
        return {"name": name, "position": [round(x, 2), 0, .02], "children": [{
            "name": "blade", "position": [0, round(long / 2, 2), 0], "scale": [.022, round(long, 2), .014],
            "WiperBlade": {},
            "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/wiper"], "castsShadows": False},
        }]}

    controller = {
        "parameters": [{"name": "IsOn", "kind": "Bool"}],
        "states": [wiping("Rest", 1, 84), wiping("Wipe", 1.3, 84, -6, 84)],
        "transitions": [
            {"from": "Rest", "to": "Wipe", "duration": 0, "conditions": [{"parameter": "IsOn"}]},
            {"from": "Wipe", "to": "Rest", "duration": .3, "conditions": [{"parameter": "IsOn", "comparison": "IfNot"}]},
        ],
    }
    return [
        {
            "name": "wipers",
            "position": [0, low + .03, round(near + .01, 2)],
            "rotation": [lean, 0, 0],
            "Animator": {"controller": controller},
            "AnimatorStateRecorder": {},
            "children": [arm("left", -wide * .12), arm("right", wide * .78)],
        },
        # Drops fall within 1.1 to each side and 0.7 up and down of it, times its scale.
        {
            "name": "DropPos",
            "position": [0, round(low + (high - low) * .43, 2), round(near + (far - near) * .43 + .01, 2)],
            "rotation": [lean, 0, 0],
            "scale": [round(wide * .8 / 1.1, 2), round(tall * .37 / .7, 2), 1],
        },
    ]
