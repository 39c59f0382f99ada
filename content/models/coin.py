"""A coin as the HUD shows it, upright, with the chevrons on both sides.
blender -b -P coin.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
R, THICK = .65, .085  # half of the thickness

# An outer rim, and a field that lies deeper.
profile = [(0, .6), (.76, .6), (.82, 1), (.95, 1), (1, .8), (1, -.8), (.95, -1), (.82, -1), (.76, -.6), (0, -.6)]
paints = ["coin_field", "coin_edge", "coin", "coin", "coin_edge", "coin", "coin", "coin_edge", "coin_field"]
parts = [lathe([(r * R, t * THICK) for r, t in profile], paints, axis="f", steps=32, least=20)]


def chevron(top, side):
    """A raised chevron, its point at this height."""
    wide, thick = .43, .26
    line = [(0, top), (wide, top - wide), (wide, top - wide - thick), (0, top - thick), (-wide, top - wide - thick), (-wide, top - wide)]
    inner, outer = side * .55 * THICK, side * .95 * THICK
    verts = [(f, l * R, u * R) for f in (inner, outer) for l, u in line]
    faces = [(6, 7, 8, 9), (6, 9, 10, 11)] + [(i, (i + 1) % 6, 6 + (i + 1) % 6, 6 + i) for i in range(6)]
    return faces_object("chevron", verts, faces, "coin_mark")


parts += [chevron(top, side) for top in (.52, .1) for side in (1, -1)]
coin = join("coin", parts, smooth=25)
bake([coin], ground=False, reach=.15)
export("coin.glb", [coin])
