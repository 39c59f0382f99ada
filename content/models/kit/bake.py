"""Painted light, counting and writing of models."""
import json, re, struct
from .basics import *


def drop_hidden(ob, tree):
    """Removes faces that nobody can see: inside a closed body, or close against a wall."""
    mw, rot = ob.matrix_world, ob.matrix_world.to_3x3()

    def sunk(at, n):
        _, other, _, distance = tree.ray_cast(at + n * .002, n, 12)
        return other is not None and (other.dot(n) > .01 or distance < .07 and other.dot(n) < -.9)
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    gone = []
    for f in bm.faces:
        n, middle, rim = (rot @ f.normal).normalized(), f.calc_center_median(), [v.co for v in f.verts]
        rim += [a.lerp(b, .5) for a, b in zip(rim, rim[1:] + rim[:1])]
        steps = (.93, .6) if f.calc_area() < .3 else (.96, .8, .6, .4, .2)
        if max((mw @ p).z for p in rim) < -.2 or sunk(mw @ middle, n) and all(sunk(mw @ middle.lerp(p, t), n) for t in steps for p in rim):
            gone.append(f)
    bmesh.ops.delete(bm, geom=gone, context="FACES")
    bm.to_mesh(ob.data)
    bm.free()


def drop_averted(ob, low, high):
    """Removes faces whose front can't be seen from anywhere between these corners of the map."""
    eyes = [Vector([(low, high)[i >> k & 1][k] for k in range(3)]) for i in range(8)]
    mw, rot = ob.matrix_world, ob.matrix_world.to_3x3()
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.delete(
        bm,
        geom=[f for f in bm.faces if all((rot @ f.normal).dot(eye - mw @ f.verts[0].co) < 0 for eye in eyes)],
        context="FACES")
    bm.to_mesh(ob.data)
    bm.free()


def bake(objects, ground=True, rays=40, reach=1.1, floor=.30, plain=False, ground_shade=None, whole=False):
    """Vertex colour = paint x ambient occlusion.  floor: darkest occlusion left;
    plain: gloss and metal become matte, which saves draw calls where nobody looks closely;
    ground_shade: gives the occlusion of the ground's points, whose faces are too large for that of their corners;
    whole: keeps what seems to be hidden, which may be wrong for wide faces that cross."""
    objects = [o for o in objects if o.type == "MESH" and not o.name.startswith("collider_")]
    bpy.context.view_layer.update()
    verts, polys = [], []
    for o in objects:
        clear = {i for i, m in enumerate(o.data.materials) if m.name.startswith("c_") and PALETTE[m.name[2:]][1] == "glass"}
        base, mw = len(verts), o.matrix_world
        verts += [mw @ v.co for v in o.data.vertices]
        polys += [[base + i for i in p.vertices] for p in o.data.polygons if p.material_index not in clear]
    tree = BVHTree.FromPolygons(verts, polys)
    if plain and not ground and not whole:   # maps
        for o in objects:
            drop_hidden(o, tree)
    rnd, dirs = random.Random(4), []
    for i in range(rays):
        r, a = math.sqrt((i + .5) / rays), i * 2.39996
        dirs.append(Vector((r * math.cos(a), r * math.sin(a), math.sqrt(1 - r * r))))
    done = set()
    for o in objects:
        me = o.data
        if me.name in done:
            continue
        done.add(me.name)
        wn = o.modifiers.new("wn", "WEIGHTED_NORMAL")
        wn.keep_sharp = True
        dg = bpy.context.evaluated_depsgraph_get()
        new = bpy.data.meshes.new_from_object(o.evaluated_get(dg))
        o.modifiers.remove(wn)
        old_name = me.name
        me.name = old_name + "_old"
        for u in [x for x in bpy.data.objects if x.data == me]:
            u.data = new
        bpy.data.meshes.remove(me)
        new.name = me_name = old_name
        done.add(me_name)
        me = new
        me.calc_normals_split()
        mw, rot = o.matrix_world, o.matrix_world.to_3x3()
        cols = [linear(PALETTE[m.name[2:]][0]) for m in me.materials]
        fins = [PALETTE[m.name[2:]][1] for m in me.materials]
        marks = me.attributes.get("mark")
        cache, index, points, shades, normals, corners = {}, {}, [], [], [], []
        for p in me.polygons:
            mid, c, fin = mw @ p.center, cols[p.material_index], fins[p.material_index]
            for li in p.loop_indices:
                vi, n = me.loops[li].vertex_index, (rot @ me.loops[li].normal).normalized()
                key = (vi, round(n.x, 1), round(n.y, 1), round(n.z, 1))
                ao = cache.get(key)
                if ao is None:
                    if fin == "glass" or fin.startswith("lamp"):
                        ao = 1
                    elif ground_shade and o.name.startswith("ground_"):
                        ao = ground_shade((mw @ me.vertices[vi].co).xy) if n.z > .9 else .85
                    else:
                        co = mw @ me.vertices[vi].co
                        inward = mid - co
                        # a far house's wall is one face: its dark foot would dim all of it
                        within = 1.5 if LOW and plain and p.area > 8 and abs(n.z) < .5 else .03
                        # trims don't blacken whole walls
                        co = (
                            co
                            + inward * min(.3 if within > 1 else .15, within / max(inward.length, 1e-6))
                            + n * (.13 if plain and not ground and p.area > .8 else .024)
                        )
                        q, lost = n.to_track_quat("Z", "Y"), 0
                        for d in dirs:
                            w = q @ d
                            hit = tree.ray_cast(co, w, reach)[3]
                            k = (1 - hit / reach) ** .7 if hit is not None else 0
                            if ground and w.z < -.05:
                                k = max(k, .62 * max(0, 1 - co.z / -w.z / (2.5 * reach)))
                            lost += k
                        ao = floor + (1 - floor) * (1 - lost / rays) ** 1.15
                    cache[key] = ao
                k = metal_shade(n.z) if fin == "metal" else (1, 1, 1)
                ao = ao ** .5 if fin == "metal" else ao
                if fin == "pane":       # painted sky reflection: light above, dark below
                    k = (1.5, 1.45, 1.4) if me.vertices[vi].co.z > p.center.z else (.62, .66, .7)
                shade = tuple(round(c[i] * ao * k[i], 4) for i in range(3))
                no = me.loops[li].normal
                key = (vi, shade, round(no.x, 2), round(no.y, 2), round(no.z, 2))
                if key not in index:
                    index[key] = len(points)
                    points.append(me.vertices[vi].co.copy())
                    shades += [*shade, 1 - marks.data[vi].value / 255 if marks else 1]
                    normals.append(no.copy())
                corners.append(index[key])
        if plain:
            fins = ["matte" if f in ("gloss", "metal") or LOW and f in ("pane", "lamp_warm") else f for f in fins]
        # one slot per finish
        order = sorted(set(fins))
        idx = [order.index(fins[p.material_index]) for p in me.polygons]
        # Colours live on vertices, split where needed: Blender 3.4 exports colours stored per face corner wrongly.
        new = bpy.data.meshes.new("baked")
        new.from_pydata(points, [], [[corners[i] for i in p.loop_indices] for p in me.polygons])
        for f in order:
            new.materials.append(finish_material(f))
        new.polygons.foreach_set("material_index", idx)
        new.polygons.foreach_set("use_smooth", [True] * len(idx))
        new.use_auto_smooth, new.auto_smooth_angle = True, math.pi
        new.normals_split_custom_set_from_vertices(normals)
        at = new.color_attributes.new("Color", "BYTE_COLOR", "POINT")
        at.data.foreach_set("color", shades)
        new.color_attributes.active_color = at
        new.color_attributes.render_color_index = 0
        for u in [x for x in bpy.data.objects if x.data == me]:
            u.data = new
        bpy.data.meshes.remove(me)
        new.name = old_name
        done.add(new.name)


def metal_shade(up):
    """Painted reflection: bright sky above, dark horizon line, warm ground below."""
    stops = [
        (-1, (.60, .50, .42)), (-.62, (.62, .55, .48)), (-.34, (.17, .18, .21)),
        (-.10, (.88, .91, .95)), (.35, (1, 1, 1)), (1, (.82, .92, 1)),
    ]
    for (a, p), (b, q) in zip(stops, stops[1:]):
        if up <= b:
            t = (up - a) / (b - a)
            return [x + (y - x) * t for x, y in zip(p, q)]
    return stops[-1][1]


def triangles(objects):
    return sum(len(p.vertices) - 2 for o in objects if o.type == "MESH" for p in o.data.polygons)


def collider(name, points, pivot=(0, 0, 0)):
    """Convex body around (f, l, u) points for the physics; never drawn."""
    bm = bmesh.new()
    for p in points:
        bm.verts.new(V(*p) - V(*pivot))
    hull = bmesh.ops.convex_hull(bm, input=bm.verts)
    bmesh.ops.delete(
        bm,
        geom=list({v for v in hull["geom_interior"] + hull["geom_unused"] if isinstance(v, bmesh.types.BMVert)}),
        context="VERTS")
    bmesh.ops.dissolve_limit(bm, angle_limit=.01, verts=bm.verts, edges=bm.edges)
    ob = mesh_object("collider_" + name, bm)
    ob.location = V(*pivot)
    return ob


def box_collider(name, size, at):
    """size and centre in (f, l, u)."""
    return collider(name, [
        [at[i] + s[i] * size[i] / 2 for i in range(3)]
        for s in ((a, b, c) for a in (-1, 1) for b in (-1, 1) for c in (-1, 1))
    ])


def hull_of(name, ob, axles=(), top=99, belly=.12):
    """Coarse convex collider around the large faces of an object: aerials, handles and what is higher than top don't count,
    nor what hangs lower than the belly.
    Before the first and behind the last axle it rises, so that a car gets onto a ramp of 12 degrees."""
    points = [ob.matrix_world @ ob.data.vertices[i].co for p in ob.data.polygons if p.area > .02 for i in p.vertices]
    points = [(-p.y, p.x, p.z) for p in points if p.z < top]
    if axles:
        points = [(f, l, max(u, belly + .22 * max(0, f - max(axles), min(axles) - f))) for f, l, u in points]
    ways = [Vector((a, b, c)) for a in (-2, -1, 0, 1, 2) for b in (-1, 0, 1) for c in (-1, 0, 1) if a or b or c]
    return collider(name, [points[i] for i in {max(range(len(points)), key=lambda i: Vector(points[i]).dot(w)) for w in ways}])


def tidy(path):
    """Takes the numbers off names that Blender keeps unique: several parts may be called alike."""
    with open(path, "rb") as f:
        data = f.read()
    size = struct.unpack_from("<I", data, 12)[0]
    tree = json.loads(data[20:20 + size])
    for item in tree["nodes"] + tree["meshes"]:
        item["name"] = re.sub(r"\.\d+$", "", item["name"])
    text = json.dumps(tree, separators=(",", ":")).encode()
    text += b" " * (-len(text) % 4)
    with open(path, "wb") as f:
        f.write(struct.pack("<4s4I", b"glTF", 2, 20 + len(text) + len(data) - 20 - size, len(text), 0x4E4F534A) + text + data[20 + size:])


def export(path, objects):
    """Writes a .glb, its path given from content/models on."""
    path = os.path.join(HERE, path)
    os.makedirs(os.path.dirname(path), exist_ok=True)
    bpy.ops.object.select_all(action="DESELECT")
    for o in objects:
        o.select_set(True)
    bpy.ops.export_scene.gltf(filepath=path, use_selection=True, export_apply=False, export_colors=True,
                              export_normals=True, export_texcoords=False, export_yup=True)
    tidy(path)
    seen = [o for o in objects if not o.name.startswith("collider_")]
    print("exported", os.path.relpath(path, HERE), "triangles", triangles(seen), "objects", len(seen), "bytes", os.path.getsize(path))
