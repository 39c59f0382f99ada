"""The siren of a rescue vehicle, on land and on water."""


def beacons(parts):
    """Boxes over the blue lamps, and their glare."""
    lamps = []
    for name, (_, low, high) in parts.items():
        if name.startswith("lamp_beacon"):
            middle = [round((a + b) / 2, 3) for a, b in zip(low, high)]
            lamps.append({"name": name, "position": middle, "scale": [round(b - a + .02, 3) for a, b in zip(low, high)],
                          "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/signal_light"], "castsShadows": False}})
            lamps.append({"name": "glare", "position": [middle[0], middle[1] + .05, middle[2]], "LensFlare": {"size": 1.1, "brightness": .7, "color": "#5C8CFF"}})
    return lamps


def siren(lamps):
    """Sounds, and lights these."""
    return {"name": "siren", "Siren": {"audio": ".", "light": "./beacons", "signalLightMat": "materials/signal_light"},
            "AudioSource": {"clip": "sounds/siren", "loop": True, "playOnCreate": False, "minDistance": 10, "dopplerLevel": 0},
            "children": [{"name": "beacons", "active": False, "children": lamps}]}
