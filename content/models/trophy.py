"""The cup in the station's yard: `pedestal`, and `cup`, which the menu gilds.  blender -b -P trophy.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
pedestal = join("pedestal", [
    box((.9, .9, .18), (0, 0, .09), "stone", .02),
    box((.66, .66, .72), (0, 0, .52), "stone", .03),
    box((.8, .8, .1), (0, 0, .92), "stone", .02),
])
FOOT = .97
bowl = lathe([
    (0, 0), (.24, 0), (.24, .05), (.12, .1), (.05, .2), (.05, .28), (.1, .32), (.24, .42),
    (.3, .58), (.32, .8), (.35, .82), (.35, .85), (.3, .85), (.26, .6), (0, .45),
], "marking", (0, 0, FOOT), "u", 20)
handles = [
    tube([(0, s * .3, FOOT + .76), (0, s * .46, FOOT + .74), (0, s * .47, FOOT + .56), (0, s * .26, FOOT + .46)], .025, "marking", 8)
    for s in (1, -1)
]
cup = join("cup", [bowl, *handles], smooth=40)
bake([pedestal, cup], reach=.5)
export("trophy.glb", [pedestal, cup])
