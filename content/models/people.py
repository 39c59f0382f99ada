"""People of the town with swinging arms and legs.  blender -b -P people.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

WHO = {
    "person_rescuer": dict(coat="rescue_red", trousers="rescue_red", band="rescue_yellow", hat="rescue_yellow"),
    "person_grandpa": dict(coat="shop_mustard", hair="hair_grey", height=1.70, hat="seat"),
    "person_woman": dict(coat="coral", trousers="coral", skin="skin_dark", hair="trim_black", lady=True),
    "person_man": dict(coat="shop_green", trousers="seat"),
    "person_child": dict(coat="flower", trousers="shop_blue", height=1.15),
    "person_baker": dict(coat="frame_white", trousers="plastic_grey", skin="skin_dark", hat="frame_white"),
}
new_scene()
shown = []
if LOW:                                            # those who are seen in the streets
    del WHO["person_rescuer"]
for name, looks in WHO.items():
    parts = person(**looks)
    bake(parts, reach=.5, plain=True)
    h = looks.get("height", 1.75)
    body = box_collider("body", (.4, .5, h), (0, 0, h / 2))
    export(name + "_low.glb" if LOW else name + ".glb", parts if LOW else parts + [body])
    bpy.data.objects.remove(body)
    for o in parts:                                # aside, so that the next one's shade stays clean
        o.name += "_" + name
        o.location.x += 100 + 1.1 * len(shown)
    shown.append(parts)
if SAMPLES:
    for i, parts in enumerate(shown):
        for o, swing in zip(parts, (0, 25, -25, -25, 25)):
            o.rotation_euler[0] = math.radians(swing * (.4 + .2 * i))
            o.location.x -= 102.7
    floor = Ground()
    floor.rectangle(-300, -300, 300, 300, "pavement")
    bake(list(floor.build().values()), ground=False, rays=4)
    photograph("people_low" if LOW else "people", [((1.0, -7, 1.7), (0, 0, .9), 40)], SAMPLES)
