"""What stands on posts beside the streets: sign_stop, sign_no_entry, sign_30, sign_parking and so on,
and a metre of double_line, to be made as long as it is needed.
blender -b -P signs.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
for name, kind, colour, words in (
    ("stop", "octagon", "rescue_red", "STOP"),
    ("no_entry", "round", "rescue_red", "-"),
    *((speed, "round", "rescue_red", speed) for speed in ("30", "40", "50")),
    ("hospital", "square", "rescue_blue", "H"),
    ("parking", "square", "rescue_blue", "P"),
):
    ob = road_sign(kind, colour, words, name=f"sign_{name}")
    bake([ob], reach=.6)
    export(f"sign_{name}.glb", [ob])
    bpy.data.objects.remove(ob)

strips = [
    faces_object("strip", [(f, l, 0) for f, l in ((-.5, a), (.5, a), (.5, a + .12), (-.5, a + .12))], [(0, 1, 2, 3)], "marking", False)
    for a in (-.2, .08)
]
for strip in strips:
    if strip.data.polygons[0].normal.z < 0:
        strip.data.flip_normals()
line = join("double_line", strips)
export("double_line.glb", [line])
