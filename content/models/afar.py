"""Small things that stand by the dozen, coarse, as they are seen from afar: barrel_low, buoy_red_low, buoy_green_low, coin_low, crate_low.
blender -b -P afar.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()


def small(name, *parts, ground=False, reach=.6):
    ob = join(name, list(parts), smooth=38)
    bake([ob], ground=ground, reach=reach, plain=True, whole=True)
    export(f"{name}_low.glb", [ob])
    ob.hide_render = True


small(
    "barrel",
    lathe(
        [(0, 0), (.28, 0), (.28, .29), (.28, .58), (.28, .88), (0, .88)],
        ["underbody", "shop_blue", "cream", "shop_blue", "shop_blue"],
        axis="u", steps=8),
    ground=True, reach=.4)
small("crate", box((.94, .94, .94), (0, 0, .5), "wood", 0), *[box((.99, .99, .1), (0, 0, u), "shop_mustard", 0) for u in (.05, .95)],
      *[box((.1, .1, .8), (s * .45, t * .45, .5), "shop_mustard", 0) for s in (1, -1) for t in (1, -1)], ground=True)
for colour, paint in (("red", "rescue_red"), ("green", "door_green")):
    small(
        f"buoy_{colour}",
        lathe(
            [(.4, -.35), (.68, .1), (.55, .28), (.30, .34), (.22, .9), (.14, 1.5), (.1, 1.62), (0, 1.7)],
            [paint, paint, "rescue_white", paint, paint, paint, paint],
            axis="u", steps=7))
R, THICK = .65, .085                                      # as in coin.py
chevrons = [
    faces_object(
        "chevron",
        [(side * .9 * THICK, l * R, (top - abs(l) - down) * R) for l in (.43, 0, -.43) for down in (0, .26)],
        [(0, 2, 3, 1)[::side], (2, 4, 5, 3)[::side]],
        "coin_mark", False)
    for top in (.52, .1)
    for side in (1, -1)
]
small(
    "coin",
    lathe(
        [(0, .6 * THICK), (.79 * R, .6 * THICK), (.86 * R, THICK), (R, .7 * THICK),
         (R, -.7 * THICK), (.86 * R, -THICK), (.79 * R, -.6 * THICK), (0, -.6 * THICK)],
        ["coin_field", "coin_edge", "coin", "coin_edge", "coin", "coin_edge", "coin_field"],
        axis="f", steps=16),
    *chevrons, reach=.15)
