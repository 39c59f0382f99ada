"""Writes templates/waypoint_arrow.json: the arrow to the goal on the HUD, and how far it is."""
from kit import *

picture = thing("picture", -65.5, 50.5, -.5, MeshRenderer={"mesh": "shapes/square", "materials": ["materials/arrow_picture"]})
picture["scale"] = [15, 15, 1]
# What it sees has its edges blended with its background, so that is of the arrow's colour, and clear.
eye = {"name": "eye", "InvertCamera": {}, "Camera": {
    "fieldOfView": 24, "nearClip": 1, "farClip": 20, "order": 5, "layers": ["WaypointArrows"],
    "clear": "SolidColor", "background": BROWN + "00"}}
# On the HUD's left plate at the top.
plate = thing("plate", z=99, children=[picture, text("", -56, 50.5, 5.4, name="distance")],
              WaypointArrowPlate={"arrows": "..", "eye": "../eye", "picture": "./picture", "distance": "./distance"})
made = {
    "name": "WaypointArrow", "WaypointArrowStateRecorder": {},
    "WaypointArrow": {
        "arrow": "templates/placement/arrow", "waypointArrowColor": GREEN, "finishArrowColor": YELLOW, "poiArrowColor": ORANGE,
        "onlyOne": True, "fadeDistance": 2.5,
        "arrowLerpSpeed": 15,  # in slow motion too it must not point the wrong way for long
    },
    "children": [eye, plate],
}
write("templates/waypoint_arrow.json", made)
