#!/usr/bin/python3
"""Photographs vehicles that can still be won, for the game's own adverts: adverts/NAME.jpg fills a window,
adverts/NAME_strip.jpg the strip below.

Needs blender and python3-pil. With names only those are photographed anew.
"""
import math
import pathlib
import random
import subprocess
import sys

HERE = pathlib.Path(__file__).parent
PICTURES = HERE / "adverts"
WHOLE, STRIP = (1280, 720), (1456, 180)
BOATS = {"fire_boat": 0, "hovercraft": -.1, "patrol_boat": 0}  # and how deep each one lies


def sea(kit):
    """A sea surface, finer in front, with a long swell."""
    n = 150
    points = [(48 - 95 * (j / n) ** 1.4, -45 + 90 * i / n) for j in range(n + 1) for i in range(n + 1)]
    height = lambda x, y: .15 * (math.sin(x * .9 + y * .5) + .6 * math.sin(x * .37 - y * 1.3 + 1) + .4 * math.sin(x * 2.1 + y * .8))
    faces = [(a, a + 1, a + n + 2, a + n + 1) for j in range(n) for a in range(j * (n + 1), j * (n + 1) + n)]
    waves = kit.faces_object("waves", [(-y, x, height(x, -y)) for y, x in points], faces, "water", False)
    waves.data.polygons.foreach_set("use_smooth", [True] * len(waves.data.polygons))
    for i, (x, radius, height) in enumerate(((-30, 14, 5), (-8, 20, 7), (20, 16, 6), (38, 22, 9))):
        kit.stand(kit.hill(radius, height, ("hill_near", "hill_far")[i % 2], i), x, 46 + 4 * i, 0, -1)


def colour(kit):
    """Colours what was modelled here; finished models have their own colours."""
    for material in kit.bpy.data.materials:
        if material.name.startswith("c_") and not material.use_nodes:
            name = material.name[2:]
            material.use_nodes = True
            look = material.node_tree.nodes["Principled BSDF"].inputs
            look["Base Color"].default_value = (*kit.linear("#2F7F96" if name == "water" else kit.PALETTE[name][0]), 1)
            look["Roughness"].default_value = .12 if name == "water" else .85


def photograph(boats):
    """Runs inside Blender."""
    sys.path.insert(0, str(HERE.parent / "models"))
    import kit
    for boat in boats:
        for size, at, look, lens, x in (
            (WHOLE, (0, -25, 3.8), (0, 0, 2.6), 40, 4.2 if boat != "hovercraft" else 5),
            (STRIP, (0, -60, 2.6), (0, 0, 1.95), 48, 10.5),
        ):
            kit.new_scene()
            sea(kit)
            kit.guest(boat + ".glb", x, 0, 112 if size == STRIP else 130, BOATS[boat]).rotation_euler[1] = math.radians(3)
            kit.late_afternoon(azimuth=215, height=27, sun=4.2, sky=1, tint=(1, .78, .52), horizon="#F7DDB4")
            kit.haze(80, 260)
            colour(kit)
            kit.camera(at, look, lens)
            kit.render(f"advert_{boat}{'_strip' * (size == STRIP)}", 48, size)


if "--" in sys.argv:
    photograph(sys.argv[sys.argv.index("--") + 1:])
else:
    from PIL import Image
    asked = sys.argv[1:] or list(BOATS)
    subprocess.run(["blender", "-b", "-P", __file__, "--", *asked], check=True)
    PICTURES.mkdir(exist_ok=True)
    for name in [boat + end for boat in asked for end in ("", "_strip")]:
        Image.open(HERE.parent.parent / f"build/pictures/advert_{name}.png").convert("RGB").save(PICTURES / f"{name}.jpg", quality=88)
