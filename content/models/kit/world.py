"""Puts pieces on a map and writes it as few large objects."""
from .buildings import *
from .ground import *
from .picture import *

BEACH = curve([(-12, 1.3), (-4, 1.15), (6, .35), (14, -.25), (30, -1.6), (60, -5)])
BY_THE_QUAY = curve([(-12, 1.3), (-4, .5), (6, -.9), (14, -1.7), (30, -3), (60, -5)])


def stand(ob, x, y, yaw=0, z=0):
    """yaw: degrees, 0 looks north (+y), 90 east."""
    ob.location, ob.rotation_euler[2] = (x, y, z), math.radians(180 - yaw)
    return ob


def copies(ob, spots, z=0):
    """One piece at many places [(x, y, yaw)...]."""
    got = []
    for x, y, yaw in spots:
        got.append(stand(copy_to(ob, ob.name, (0, 0, 0)), x, y, yaw, z))
    bpy.data.objects.remove(ob)
    return got


def mark_tree(ob):
    """Gives each of its points its direction from the trunk, in sixteenths of a circle from east by north:
    by it, the game knows which points belong to a tree that it hides."""
    ob.data = ob.data.copy()
    turned = ob.matrix_world.to_3x3()
    ways = [turned @ v.co for v in ob.data.vertices]
    ob.data.attributes.new("mark", "FLOAT", "POINT").data.foreach_set(
        "value", [1 + round(math.atan2(w.y, w.x) / math.tau * 16) % 16 for w in ways],
    )


def merge(things, tile=40, name="still"):
    """{(column, row): [seen object, its colliders]}: everything on a tile in one object."""
    bpy.context.view_layer.update()
    tiles = {}
    for ob in things:
        tiles.setdefault((math.floor(ob.location.x / tile), math.floor(ob.location.y / tile)), []).append(ob)
    got = {}
    for key, parts in tiles.items():
        hard, soft = bmesh.new(), bmesh.new()
        for ob in parts:
            if ob.name.startswith("tree"):
                mark_tree(ob)
            n = ob.data.get("boxes", [])
            if "boxes" in ob.data and not len(n):  # as solid as it looks
                seen = ob.data.copy()
                seen.transform(ob.matrix_world)
                hard.from_mesh(seen)
            for i in range(0, len(n), 6):
                size, at = n[i:i + 3], n[i + 3:i + 6]
                shape = Matrix.Translation(V(*at)) @ Matrix.Diagonal((size[1], size[0], size[2], 1))
                bmesh.ops.create_cube(soft if ob.data["soft"] else hard, size=1, matrix=ob.matrix_world @ shape)
        colliders = {"collider_" + name: hard, f"collider_hedge_{key[0]}_{key[1]}": soft}
        got[key] = [join(name, parts, smooth=None)] + [mesh_object(each, bm) for each, bm in colliders.items() if bm.verts]
    return got


def export_map(path, objects):
    """Writes pieces of a map so that the game finds map east on +x and north on +z."""
    half = Matrix.Rotation(math.pi, 4, "Z")
    for o in objects:
        o.matrix_world = half @ o.matrix_world
    bpy.context.view_layer.update()
    export(path, objects)
    for o in objects:
        o.matrix_world = half @ o.matrix_world
    bpy.context.view_layer.update()


def guest(path, x, y, yaw=0, z=0):
    """A finished model, loaded for a picture."""
    import numpy
    numpy.bool = bool          # Blender 3.4's importer still asks for this old name
    old = set(bpy.data.objects)
    bpy.ops.import_scene.gltf(filepath=os.path.join(HERE, path))
    new = set(bpy.data.objects) - old
    root = bpy.data.objects.new("guest", None)
    bpy.context.scene.collection.objects.link(root)
    for o in new:
        if o.type == "MESH" and o.name.startswith("collider_"):
            o.hide_render = True
        elif o.type == "MESH":
            o.data.color_attributes[0].name = "Color"
            for i, m in enumerate(o.data.materials):
                o.data.materials[i] = finish_material(m.name.split(".")[0])
        if not o.parent:
            o.parent = root
    return stand(root, x, y, yaw, z)


def photograph(name, views, samples, hidden=()):
    """Pictures of a map from [(eye, target, lens)...] in map places (x, y, up)."""
    for o in hidden:
        o.hide_render = True
    late_afternoon(azimuth=230, height=25, sun=4.2, sky=1.0, tint=(1, .78, .52), horizon="#F7DDB4")
    haze(45, 420)
    for i, (eye, target, lens) in enumerate(views):
        camera(eye, target, lens)
        render(f"{name}_{i}", samples, (960, 540))


def beach(x, y):
    """How high its sand lies. Towards the quay it falls away, so that the water's edge runs round to the wall in a curve."""
    near = max(0, min(1, (x + 100) / 20))
    near *= near * (3 - 2 * near)
    return (1 - near) * BEACH(y) + near * BY_THE_QUAY(y)


def under_water(depth):
    """How much light reaches the sand."""
    return max(.3, min(1, 1 - .67 * depth))


def sand_banks():
    """Before the beach. They are fine enough for the water's edge to run round them in a curve."""
    return join("ground_sand", [
        stand(hill(r, 1.4, "sand", seed, 10, 40, .01), x, z, 0, -.6)
        for x, z, r, seed in ((-128, 66, 17, 31), (-104, 92, 13, 32), (-140, 98, 12, 33))
    ], smooth=60)
