"""Scene, materials and bare meshes."""
import bpy, bmesh, math, os, random, sys
from mathutils import Vector, Matrix
from mathutils.bvhtree import BVHTree
from .palette import *

HERE = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))       # content/models
ARGUMENTS = sys.argv[sys.argv.index("--") + 1:] if "--" in sys.argv else []
AFAR = "afar" in ARGUMENTS     # version of a vehicle for more than 45 m: a third of the low one
LOW = AFAR or "low" in ARGUMENTS       # version for weak machines: no small bevels, half the steps on round parts
SAMPLES = next((int(a) for a in ARGUMENTS if a.isdigit()), 0)       # for a picture; 0: none is wanted


def V(f, l, u):
    return Vector((l, -f, u))


def new_scene():
    bpy.ops.wm.read_factory_settings(use_empty=True)


def colour_material(name):
    """Modelling material; bake() replaces it by the shared material of its finish."""
    return bpy.data.materials.get("c_" + name) or bpy.data.materials.new("c_" + name)


def finish_material(finish):
    m = bpy.data.materials.get(finish)
    if m:
        return m
    rough, metal, alpha, emit = FINISH[finish]
    m = bpy.data.materials.new(finish)
    m.use_nodes = True
    b = m.node_tree.nodes["Principled BSDF"]
    b.inputs["Roughness"].default_value, b.inputs["Metallic"].default_value = rough, metal
    b.inputs["Alpha"].default_value = alpha
    m.use_backface_culling = alpha == 1
    if alpha < 1:
        m.blend_method = "BLEND"
    col = m.node_tree.nodes.new("ShaderNodeVertexColor")
    col.layer_name = "Color"
    m.node_tree.links.new(col.outputs["Color"], b.inputs["Base Color"])
    if emit:
        first = next(h for h, f in PALETTE.values() if f == finish)
        b.inputs["Emission"].default_value = (*linear(first), 1)
        b.inputs["Emission Strength"].default_value = emit
    return m


def mesh_object(name, bm, colour=None):
    if colour:
        bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    me = bpy.data.meshes.new(name)
    bm.to_mesh(me)
    bm.free()
    ob = bpy.data.objects.new(name, me)
    bpy.context.scene.collection.objects.link(ob)
    if colour:
        me.materials.append(colour_material(colour))
    return ob


def faces_object(name, verts, faces, colours, fix_normals=True):
    """verts in (f, l, u); colours: one name, or one per face."""
    names = [colours] * len(faces) if isinstance(colours, str) else colours
    bm = bmesh.new()
    vs = [bm.verts.new(V(*v)) for v in verts]
    slots = sorted(set(names))
    for f, c in zip(faces, names):
        try:
            bm.faces.new([vs[i] for i in f]).material_index = slots.index(c)
        except ValueError:
            pass
    if fix_normals:
        bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    ob = mesh_object(name, bm)
    for c in slots:
        ob.data.materials.append(colour_material(c))
    return ob


def curve(points):
    """Smooth function through (x, y) points, without overshoot."""
    p = sorted(points)
    d = [(b[1] - a[1]) / (b[0] - a[0]) for a, b in zip(p, p[1:])]
    t = [d[0]] + [0 if a * b <= 0 else 2 * a * b / (a + b) for a, b in zip(d, d[1:])] + [d[-1]]

    def at(x):
        x = min(max(x, p[0][0]), p[-1][0])
        i = max(i for i in range(len(p) - 1) if p[i][0] <= x)
        h = p[i + 1][0] - p[i][0]
        s = (x - p[i][0]) / h
        return ((1 + 2 * s) * (1 - s) ** 2 * p[i][1] + s * (1 - s) ** 2 * h * t[i]
                + s * s * (3 - 2 * s) * p[i + 1][1] + s * s * (s - 1) * h * t[i + 1])
    return at
