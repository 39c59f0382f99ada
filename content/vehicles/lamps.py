"""What the lamps of the player's vehicles throw: the glare of headlights and indicators, a light bar, and the road lit ahead."""
from sirens import siren_sound

SIDES = ("left", "right")


def glare(name, part, color, size, brightness=.8):
    """Before the lamp, which may be cut into the body."""
    _, low, high = part
    return {"name": name, "position": [round((low[0] + high[0]) / 2, 3), round((low[1] + high[1]) / 2, 3), round(high[2] + .06, 3)],
            "LensFlare": {"color": color, "size": size, "brightness": brightness}}


def lamps(parts):
    """Of a vehicle with these parts."""
    heads = {side: parts.get(f"lamp_head_{side}") for side in SIDES}
    if not any(heads.values()):  # on the motorbike's fork
        heads = {"middle": ((0, 0, 0), (0, .95, .78), (0, 1.05, .82))}
    elif heads["left"][0][0] > -.25:  # so near to each other that they make one
        heads = {"middle": ((0, 0, 0), [-heads["right"][2][0], *heads["right"][1][1:]], heads["right"][2])}
    made = [glare(f"head {side}", part, "#FFE9C4", 1.5) for side, part in heads.items()]
    made += [
        glare(f"indicator {side}", parts[f"lamp_indicator_{side}"], "#FFA530", .8)
        for side in SIDES if f"lamp_indicator_{side}" in parts
    ]
    ahead = [[each["position"][0], .16, each["position"][2]] for each in made if each["name"].startswith("head")]
    made.append({"name": "beams", "children": [{
        "name": "road ahead", "NightOnly": {}, "NeverBelowLevel": {},
        "Lamplight": {"shape": "Beam", "places": ahead, "color": "#FFE2B08C", "size": 24},
    }]})
    beacons = [glare("flare", part, "#5C8CFF", 1.5) for name, part in parts.items() if name.startswith("lamp_beacon")]
    if beacons:
        made.append({
            "name": "light bar",
            "EmergencyLights": {"lightsMode": "Sinusoid", "flashSpeed": 3, "maxLightBrightness": .9, "sirenSound": siren_sound(parts)},
            "DestroyEmergencyLightsOnSpecifiedDevices": {}, "children": beacons,
        })
    # Without a rule of the publisher's, all machines show the beams.
    return {"name": "lamps", "children": made, "ChangeLightingOnTargetPerformance": {
        "functionality": "LIGHTING",
        "lightingObjects": [{"lightingType": "DYNAMIC", "lightingObject": "./beams"}],
    }}


def car_lights(lamps, place):
    """The component that works them; `place` leads from the vehicle to the lamps' parent."""
    def flares(start):
        return [f"{place}/lamps/{each['name']}" for each in lamps["children"] if each["name"].startswith(start)]
    return {"materialLeft": "materials/lamp_indicator_left", "materialRight": "materials/lamp_indicator_right",
            "frontFlares": flares("head"), "leftFlares": flares("indicator left"), "rightFlares": flares("indicator right")}
