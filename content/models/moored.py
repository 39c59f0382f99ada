"""Boats at the piers and at anchor, by neighbours: moored.glb, and moored_low.glb for the same seen from afar
and for their images in the water.
blender -b -P moored.py -- [low]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
boats, keels = [], []                                     # of those with a keel: x, y, yaw, length
for x, y, yaw, paint, stripe in (
    (3.4, 34, 90, "cream", "shop_blue"), (-3.4, 9, 270, "shop_blue", "cream"), (-3.4, 33, 270, "coral", "cream"),
    (32.4, 10, 270, "cream", "shop_red"), (39.8, 27, 90, "shop_green", "cream"), (68.5, 8, 270, "shop_mustard", "cream"),
    (68.5, 16, 270, "cream", "shop_green"), (75.6, 12, 90, "shop_blue", "cream"), (68.5, 36, 270, "cream", "coral"),
):
    keels.append((x, y, yaw + 90 if y % 2 else yaw - 90, 6.4))
    boats.append(stand(sailing_boat(paint, stripe), *keels[-1][:3]))
# at anchor, under sail
for x, y, yaw, long, paint, stripe in (
    (86, 213, 300, 7.5, "cream", "shop_blue"),
    (-40, 150, 80, 7, "shop_red", "cream"),
    (100, 206, 260, 7, "cream", "coral"),
):
    keels.append((x, y, yaw, long))
    boats.append(stand(sailing_boat(paint, stripe, long, "coral" if stripe == "coral" else "cream"), x, y, yaw))
for x, y, yaw, paint in (
    (4.2, 14, 5, "shop_red"), (4.4, 28, 182, "shop_blue"), (-4.3, 20, 0, "shop_green"),
    (40.2, 16, 178, "shop_mustard"), (31.6, 24, 4, "shop_blue"), (76.4, 18.6, 0, "shop_red"),
):
    hull, rails, half, edge = boat_hull(
        -2.2, 2.3, 1.7, [(-2.2, .56), (0, .52), (2.3, .9)],
        paint, "wood", paint, "wood", (-1.9, 1.3, .66, .15), .3, .4, afar=LOW,
    )
    boats.append(stand(solid(
        join("rowing_boat", [hull, *rails, *[box((.3, 1.3, .05), (f, 0, .42), "wood", 0) for f in (-1.2, .2)]]),
        ((4.4, 1.6, .8), (0, 0, .2)),
    ), x, y, yaw))

groups = {}
for ob in boats:
    groups.setdefault((round(ob.location.x / 36), math.floor(ob.location.y / 22)), []).append(ob)
merged = [merge(group, math.inf, f"boats_{i}")[0, 0] for i, (_, group) in enumerate(sorted(groups.items()))]
seen = [ob for ob, _ in merged]
bake(seen, ground=False, rays=24, reach=2.2, floor=.4, plain=True, whole=LOW)
if LOW:
    export_map("moored_low.glb", seen)
    sys.exit()

# dark images on the water, drawn with the material foam_mirror
image = []
for x, y, yaw, long in keels:
    c, s = math.cos(math.radians(yaw)), math.sin(math.radians(yaw))
    a, b, spots, faces = long * .47, long * .155, [], []
    for i in range(24):
        t = 2 * math.pi * i / 24
        for k in (0, 1.15):
            f, l = (a + k) * math.cos(t), (b + k) * math.sin(t)
            spots.append((-(y + f * c + l * s), x + f * s - l * c, 0))
        j = (i + 1) % 24
        faces.append((2 * i, 2 * i + 1, 2 * j + 1, 2 * j))
    image.append(faces_object("mirror", spots, faces, "marking", False))
    if image[-1].data.polygons[0].normal.z < 0:
        image[-1].data.flip_normals()
outer = {(round(v.co.x, 2), round(v.co.y, 2)) for ob in image for v in ob.data.vertices if v.index % 2}
image = join("mirror", image, smooth=None)
bake([image], ground=False, rays=1)
for v, shade in zip(image.data.vertices, image.data.color_attributes[0].data):
    shade.color = (*linear("#2F5E70"), 0 if (round(v.co.x, 2), round(v.co.y, 2)) in outer else 1)
export_map("moored.glb", [*seen, image, *(hard for _, hard in merged)])
