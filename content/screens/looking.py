"""What is seen through binoculars: two round glasses over the whole screen. A drag turns them, a tap points at something.
They stand under all buttons."""
from kit import *

# Behind the upper corners, which belong to the pause and the clock.
seen = thing("seen", 0, 0, 0, [
    thing("rims", 0, 0, 0, MeshRenderer={"mesh": "shapes/square", "materials": ["materials/binoculars"], "castsShadows": False},
          scale=[213.34, 160, 1]),
    sheet(NIGHT, 0, -156.6, 100), sheet(NIGHT, 0, 156.6, 100), sheet(NIGHT, 0, y=-205, h=250), sheet(NIGHT, 0, y=205, h=250),
    # A gamepad points with the middle. Four strokes: a dot would look like a light at night.
    *(sheet(WHITE + "B0", -1, x, w, y, h) for x, y, w, h in ((-2.6, 0, 2, .5), (2.6, 0, 2, .5), (0, -2.6, .5, 2), (0, 2.6, .5, 2))),
])
# Where the finger came down.
tap = thing("tap", 0, 0, -4, [picture("map-rim", 0, 0, 12, name="circle")], scale=[.01, .01, 1], StageObjectAnimation={
    "animationTime": .35, "animationData": [{}, {"isUsed": True, "ease": "EaseOutExpo", "scaleFrom": [1, 1, 1], "scaleTo": [.01, .01, 1]}]})
# In the first searches, over the person to find.
hint = thing("hint", 0, 0, -6, [
    thing("off", 0, 0, 0, [picture("target-ring", 0, 0, 26)]),
    thing("on", 0, 0, 0, [picture("target-ring", 0, 0, 29), picture("tap-hand", 16, -13, 15, z=-1)]),
])

# What only drivers need.
HIDDEN = ["WaypointArrow", *(f"hud/panels/{part}" for part in ("beside/map", "below", "above/goal", "above/camera"))]
binoculars = thing("binoculars", 0, 0, 280, [seen, tap, hint], HitBox={"size": [430, 430, 0]},
                   ObserverCollider={"multiColliderTouch": True, "isMultitouch": True, "cancelOnExitCollider": False},
                   ControllerFreeMoveCamWrapper={"camSpeedMultiplier": 1.4},
                   BinocularsCameraCollider={"binocularColliders": "./seen", "hidden": HIDDEN, "tapIndicator": "./tap",
                                             "tutorial": "./hint", "tapTutorialOff": "./hint/off", "tapTutorialOn": "./hint/on"})
