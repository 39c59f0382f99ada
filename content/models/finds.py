"""What is lost in the town: a bicycle and a bag of rubbish. Without colliders, they vanish when they are found.
blender -b -P finds.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()


def find(name, parts):
    made = join(name, parts, smooth=40)
    bake([made], reach=.8)
    export(name + ".glb", [made])
    bpy.data.objects.remove(made)


# bicycle: blue, with a basket in front
R, REAR, FRONT, CRANK = .34, (-.52, 0, .34), (.55, 0, .34), (-.08, 0, .3)
SADDLE, HEAD = (-.24, 0, .82), (.36, 0, .86)
parts = []
for hub in (REAR, FRONT):
    parts += [
        tube(
            [(hub[0] + R * math.cos(a), 0, hub[2] + R * math.sin(a)) for a in (math.pi * i / 10 for i in range(20))],
            .026, "tyre", 6, True),
        lathe([(0, -.04), (.03, -.04), (.03, .04), (0, .04)], "steel", hub, "l", 8),
    ]
    parts += [
        tube([hub, (hub[0] + R * math.cos(a), 0, hub[2] + R * math.sin(a))], .005, "chrome", 3)
        for a in (math.pi * i / 5 for i in range(10))
    ]
for a, b in ((REAR, CRANK), (CRANK, SADDLE), (REAR, SADDLE), (CRANK, HEAD), (SADDLE, HEAD), (HEAD, FRONT)):
    parts.append(tube([a, b], .022, "rescue_blue", 6))
bar = (.33, 0, 1.02)
parts += [
    tube([HEAD, bar], .016, "chrome", 6),
    tube([(.2, .3, 1.04), (.33, .2, 1.04), bar, (.33, -.2, 1.04), (.2, -.3, 1.04)], .015, "chrome", 6),
    tube([SADDLE, (-.26, 0, .92)], .014, "chrome", 6),
    box((.28, .16, .06), (-.27, 0, .95), "seat", .025, 2),
    box((.3, .36, .22), (.6, 0, .88), "shop_mustard", .02),
    box((.24, .3, .02), (.6, 0, .985), "seam", 0),
]
parts += [tube([(CRANK[0], s * .03, CRANK[2]), (CRANK[0] + s * .12, s * .1, CRANK[2] - s * .12)], .012, "steel", 4) for s in (1, -1)]
parts += [box((.1, .1, .025), (CRANK[0] + s * .12, s * .14, CRANK[2] - s * .12), "trim_black", 0) for s in (1, -1)]
find("bicycle", parts)

# two bags of rubbish, tied up
parts = []
for at, size, paint in (((0, .1, 0), 1, "shop_blue"), ((.35, -.35, 0), .8, "plastic_grey")):
    parts += [
        lathe([
            (r * size, u * size)
            for r, u in ((0, 0), (.3, .02), (.4, .2), (.36, .42), (.2, .58), (.06, .66), (.05, .7), (.14, .82), (0, .76))
        ], paint, at, "u", 11),
    ]
find("rubbish", parts)
