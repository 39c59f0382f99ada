"""The siren of a rescue vehicle, on land and on water."""
FLASH = .5  # seconds in which both sides flash
# Vehicles without a beacon get one on the roof.
MAGNET_LAMP = {
    "name": "beacon", "position": [-.35, 1.5, -.2], "scale": [.2, .26, .2],
    "MeshRenderer": {"mesh": "shapes/sphere", "materials": ["materials/signal_light"]},
}


def beacons(parts):
    """Boxes over the blue lamps, and their glare: left and right ones flash in turn."""
    sides = {"left": [], "right": []}
    for name, (_, low, high) in parts.items():
        if name.startswith("lamp_beacon"):
            middle = [round((a + b) / 2, 3) for a, b in zip(low, high)]
            sides["right" if name.endswith("right") else "left"] += [
                {
                    "name": name, "position": middle,
                    "scale": [round(b - a + .02, 3) for a, b in zip(low, high)],
                    "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/signal_light"], "castsShadows": False},
                },
                {
                    "name": "glare",
                    "position": [middle[0], middle[1] + .05, middle[2]],
                    "LensFlare": {"size": 1.3, "brightness": .8, "color": "#5C8CFF"},
                },
            ]
    sides["left"] = sides["left"] or [MAGNET_LAMP]
    half = FLASH / 2
    tracks = [
        {"path": side, "target": "Active", "smooth": False, "keys": [
            {"time": t, "value": [v, 0, 0, 0]}
            for t, v in ((0, first), (half - .01, first), (half, 1 - first), (FLASH, 1 - first))
        ]}
        for side, first in (("left", 1), ("right", 0))
    ]
    return {
        "name": "beacons", "active": False,
        "Animator": {"controller": {"states": [{"name": "Flash", "clip": {"length": FLASH, "loop": True, "tracks": tracks}}]}},
        "children": [{"name": side, "children": lamps} if lamps else {"name": side} for side, lamps in sides.items()],
    }


def siren_sound(parts):
    """Vehicles as long as a fire engine have horns."""
    _, low, high = parts["collider_body"]
    return "sounds/siren-horns" if high[2] - low[2] > 7 else "sounds/siren"


def siren(parts):
    """Sounds, and lights the lamps of a vehicle with these parts."""
    return {
        "name": "siren",
        "Siren": {"audio": ".", "light": "./beacons", "signalLightMat": "materials/signal_light"},
        "AudioSource": {"clip": siren_sound(parts), "loop": True, "playOnCreate": False, "minDistance": 14, "dopplerLevel": 0},
        "children": [beacons(parts)],
    }
