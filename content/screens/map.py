"""Writes templates/map_menu.json: the town with the way to the goal. A tap chooses another one.
The small map beside the road is in hud.py."""
from kit import *

SCALE = .355  # units a metre


def street_name(name, x, z, turned=False):
    made = text(name, x * SCALE, z * SCALE, 3.6, NIGHT, align="centre", bold=False, z=-.6)
    return made | ({"rotation": [0, 0, 90]} if turned else {})


def mark(name, sprite, size, z=-1, kind="GPSMarker", **marker):
    made = picture(sprite, 0, 0, size, z=z, name=name)
    made[kind] = {"modifier": SCALE, **marker}
    return made


ground = thing("ground", 0, 0, .5, MeshRenderer={
    "mesh": "shapes/square", "materials": ["materials/map_ground"]}) | {"scale": [460 * SCALE, 310 * SCALE, 1]}
way = thing("way", 0, 0, -.4, MeshRenderer={"materials": ["materials/route"]}, GPSPath={"isMap": True, "modifier": SCALE, "halfWidth": 5})
surface = thing("surface", 25, 0, -.2, [
    ground, way,
    *[street_name(*each) for each in (
        ("Main Street", 140, 14), ("School Lane", -8, 68), ("Station Street", -95, -50, True), ("Market Street", 25, 92, True),
        ("Ring Road", 0, -124.4), ("Harbour Lane", 135, -20), ("Church Lane", 112, 50, True))],
    *[icon(sign, x * SCALE, z * SCALE, 5.4, WHITE + "CC", z=-.6)
      for sign, x, z in (("hospital", -77, 16), ("flame", -113, -58), ("parking", -43, -75))],
    mark("next", "marker-next", 5.4), mark("find", "marker-find", 5), mark("goal", "marker-goal", 9, z=-2),
    mark("player", "marker-player", 7.4, -3, "GPSMarkerPlayer", applyRotation=True),
], HitBox={"size": [157, 110, 0]}, ObserverCollider={}, GPSMapGetTarget={"multipler": SCALE, "distance": "../distance"},
    MapStops={"nextStop": "./next", "find": "./find"})

legend = [part for i, (sprite, words) in enumerate((("marker-player", "You"), ("marker-next", "Next stop"), ("marker-find", "To find")))
          for part in (picture(sprite, -96.5, 34 - i * 10, 6.4), text(words, -90, 34 - i * 10, 4.4, MIST))]
menu = window("MapMenu", [
    sheet(NIGHT, 2), surface, *legend,
    button("back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}), text("Map", -85, 50, 9, bottom=SHADE),
    panel("panel-selected", -79, -14, 45, 26, z=.5), picture("marker-goal", -95, -9, 7.4), text("", -88.5, -9, 6.4, name="distance"),
    text("Tap the map to change", -98.5, -20, 3.6, MIST, bold=False),
    button("drive", -79, -44, 45, 17, "Drive", "steering-wheel", primary=True, commands={"CloseMenuCommand": {"menuName": "MapMenu"}}),
]) | {"GameplayPausingMenu": {}}
write("templates/map_menu.json", thing("map", children=[menu]))
