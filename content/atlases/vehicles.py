#!/usr/bin/python3
"""Photographs the player's vehicles on clear ground, for the menus: vehicles/NAME.png large, and all of them small in vehicles.png
and as small as icons in vehicles_tiny.png, for what must be there at once.

Needs blender and python3-pil. With names of vehicles only those are photographed anew.
"""
import json
import pathlib
import subprocess
import sys

HERE = pathlib.Path(__file__).parent
PICTURES = HERE / "vehicles"
LARGE, SMALL, TINY, COLUMNS, GAP = (1040, 650), (640, 400), (160, 100), 3, 8
FLEET = {each["type"]: each["model"] for each in json.loads((HERE.parent / "vehicles/fleet.json").read_text())}
MODELS = FLEET | {aircraft: aircraft for aircraft in ("airplane", "jet", "helicopter")}  # aircraft are only shown while their mission loads


def photograph(vehicles):
    """Runs inside Blender."""
    sys.path.insert(0, str(HERE.parent / "models"))
    from kit import bpy, camera, guest, late_afternoon, new_scene, render, Vector
    for vehicle in vehicles:
        new_scene()
        guest(MODELS[vehicle] + ".glb", 0, 0)
        for blur in bpy.data.objects:
            blur.hide_render |= blur.name.endswith("_blur")  # no motion blur of propellers and rotors
        late_afternoon(azimuth=65, height=42, sun=2.7, sky=1.0, tint=(1, .93, .82))
        bpy.context.view_layer.update()
        seen = [o for o in bpy.data.objects if o.type == "MESH" and not o.hide_render]
        corners = [value for o in seen for corner in o.bound_box for value in o.matrix_world @ Vector(corner)]
        camera((5.6, 7, 3.7), (0, 0, .8), 85)
        scene = bpy.context.scene
        scene.render.film_transparent = True
        scene.render.resolution_x, scene.render.resolution_y = LARGE
        place, _ = scene.camera.camera_fit_coords(bpy.context.evaluated_depsgraph_get(), corners)
        scene.camera.location = place
        render("menu_" + vehicle, 32, LARGE)


def write_atlas(path, texture, pictures):
    lines = ",\n".join("  " + json.dumps(picture) for picture in pictures)
    path.write_text(f'{{"texture": "{texture}", "pixelsPerUnit": 12, "pictures": [\n{lines}\n]}}\n')


def pack(vehicles):
    from PIL import Image
    for vehicle in vehicles:
        Image.open(HERE.parent.parent / f"build/pictures/menu_{vehicle}.png").save(PICTURES / f"{vehicle}.png", optimize=True)
        write_atlas(PICTURES / f"{vehicle}.json", f"atlases/vehicles/{vehicle}", [
            {"name": vehicle, "x": 0, "y": 0, "width": LARGE[0], "height": LARGE[1]},
        ])
    join("vehicles", SMALL, (2048, 2048))
    join("vehicles_tiny", TINY, (COLUMNS * (TINY[0] + GAP), -(-len(FLEET) // COLUMNS) * (TINY[1] + GAP)))


def join(name, each, whole):
    from PIL import Image
    atlas, places = Image.new("RGBA", whole), []
    for i, vehicle in enumerate(FLEET):
        x, y = i % COLUMNS * (each[0] + GAP), i // COLUMNS * (each[1] + GAP)
        atlas.paste(Image.open(PICTURES / f"{vehicle}.png").resize(each, Image.LANCZOS), (x, y))
        places.append({"name": vehicle, "x": x, "y": y, "width": each[0], "height": each[1]})
    atlas.save(HERE / f"{name}.png", optimize=True)
    write_atlas(HERE / f"{name}.json", f"atlases/{name}", places)


if "--" in sys.argv:
    photograph(sys.argv[sys.argv.index("--") + 1:])
else:
    wanted = sys.argv[1:] or list(MODELS)
    subprocess.run(["blender", "-b", "-P", str(HERE / "vehicles.py"), "--", *wanted], check=True, stdout=subprocess.DEVNULL)
    pack(wanted)
