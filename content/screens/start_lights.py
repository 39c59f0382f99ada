"""Writes the element Hint/StartLights, which holds the player's car until they are out: for races."""
from kit import *


def lamp(name, x, colour):
    return thing(name, x, 0, -1, MeshRenderer={
        "mesh": "shapes/disc", "materials": [f"materials/{colour}"], "castsShadows": False}) | {"scale": [6.6, 6.6, 1]}


X, Y = -24, 31.5 # below the clock, left of the road
AT = (-15.2, -7.4, .4)
lights = [
    thing(colour, 0, 0, -2 - i, [lamp(f"{place + 1}", x, "start_" + colour) for place, x in enumerate(AT)])
    for i, colour in enumerate(("off", "red", "green"))]
frame = thing("frame", X, Y, 0, [panel("panel-hud", 0, 0, 40, 11, z=1), *lights])
number = text("", X + 12, Y, 6, align="centre", z=-20, name="number", outline=True)
write("Prefabs/PerLevel/Hint/StartLights.json", thing("StartLights", children=[thing("lights", 0, 0, 90, [frame, number], DelayStart={
    "number": "./number", "RedLights": [f"./frame/red/{i}" for i in (1, 2, 3)], "GreenLights": [f"./frame/green/{i}" for i in (1, 2, 3)],
    "LightFrames": ["./frame"], "redCol": PALE_RED, "greenCol": GREEN, "countSound": "sounds/countdown", "goSound": "sounds/go"},
    AudioSource={"playOnCreate": False, "is3D": False, "volume": .3})], LevelElement={}))
