"""What single missions put into the town: cat, bus_stop, garland, stall.  blender -b -P town_props.py -- [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
shown = []


def prop(name, parts, *boxes, reach=.8, ground=True):
    """boxes: (size, centre) of the solid parts"""
    bake(parts, reach=reach, ground=ground)
    colliders = [box_collider(name + (str(i + 1) if i else ""), size, at) for i, (size, at) in enumerate(boxes)]
    export(name + ".glb", parts + colliders)
    for ob in colliders:
        bpy.data.objects.remove(ob)
    for ob in parts:                                      # aside, so that the next one's shade stays clean
        ob.location.x += 100 + 12 * len(shown)
    shown.append(parts)


# The cat of the comics, with fewer faces, and the branch that she sits on: it begins 3 m to her right, at its tree.
tom = cat()
fewer = tom.modifiers.new("fewer", "DECIMATE")
fewer.ratio = .14
tom.data = bpy.data.meshes.new_from_object(tom.evaluated_get(bpy.context.evaluated_depsgraph_get()))
tom.modifiers.clear()
# she would hardly be seen from the street
tom.data.transform(Matrix.Scale(2.1, 4))
# nor in the shade of the leaves
tom.data.materials[[m.name for m in tom.data.materials].index(colour_material("leaf_gold").name)] = colour_material("coin_field")
tom.name = "cat"
twigs = [
    tube([(0, -3, -.75), (.05, -1.9, -.32), (0, -.9, -.11), (0, .5, -.06)], .085, "bark", 6),
    tube([(.02, -1.5, -.22), (.35, -1.1, .05), (.5, -.75, .1)], .04, "bark", 5),
]
branch = join("branch", twigs + [
    blob(at, size, colour, 1, random.Random(i))
    for i, (at, size, colour) in enumerate(
        (((0, -2.5, -.2), .62, "leaf"), ((.5, -1.2, .12), .4, "leaf_dark"), ((0, .8, -.05), .34, "leaf"))
    )
], smooth=60)
prop("cat", [tom, branch], ground=False)

prop(
    "bus_stop",
    [bus_stop()],
    ((.2, 3.5, 2.4), (-1.35, 0, 1.2)),
    ((1.1, .1, 2.4), (-.8, 1.68, 1.2)),
    ((1.1, .1, 2.4), (-.8, -1.68, 1.2)),
    ((.1, .1, 2.7), (.2, 1.9, 1.35)),
)

# Across a street, from pole to pole.
poles = [
    part for s in (1, -1)
    for part in (
        tube([(0, s * 6, 0), (0, s * 6, 5.3)], .07, "frame_white", 8),
        lathe([(0, 0), (.12, .04), (.12, .1), (0, .16)], "shop_mustard", (0, s * 6, 5.3), "u", 8),
    )
]
prop(
    "garland",
    [join("garland", poles), join("flags", [bunting((6, 0, 5.2), (-6, 0, 5.2), .6, 12)], (0, 6, 5.2))],
    *[((.2, .2, 5), (0, s * 6, 2.5)) for s in (1, -1)],
    ground=False,
)

# A market stall that is being put up: its cloth still lies on the table.
frame = (
    [tube([(f, l, 0), (f, l, 2.3 + (f < 0) * .4)], .04, "frame_white", 4) for f in (.9, -.7) for l in (-1.3, 1.3)]
    + [tube([(f, -1.3, u), (f, 1.3, u)], .03, "frame_white", 4) for f, u in ((.9, 2.3), (-.7, 2.7))]
)
prop(
    "stall",
    [join("stall", [
        box((1, 2.6, .9), (0, 0, .45), "wood", 0),
        *frame,
        lathe(
            [(0, -1.15), (.17, -1.15), (.17, -.4), (.17, .4), (.17, 1.15), (0, 1.15)],
            ["cream", "coral", "cream", "coral", "cream"],
            (.1, 0, 1.07), "l", 10,
        ),
    ])],
    ((1.1, 2.7, 2.3), (0, 0, 1.15)),
)

if SAMPLES:
    for parts, (x, y, z, yaw) in zip(shown, ((0, -3, 3, 200), (-5, 2, 0, 170), (1, 8, 0, 0), (4, 1, 0, 200))):
        for ob in parts:
            stand(ob, x, y, yaw, z)
    floor = Ground()
    floor.rectangle(-300, -300, 300, 300, "asphalt")
    bake(list(floor.build().values()), ground=False, rays=4)
    photograph("town_props", [((0, -12, 4), (0, 3, 2.4), 26), ((.6, -6.5, 4.2), (0, -3, 3.2), 40)], SAMPLES)
