"""Shapes softer than those of the game, for what comes close: people and animals in the story's pictures."""
from .vehicle import *


def soft(points, steps=5):
    """A smooth line through the points."""
    ps = [Vector(p) for p in (points[0], *points, points[-1])]
    line = [.5 * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t ** 3)
            for a, b, c, d in zip(ps, ps[1:], ps[2:], ps[3:]) for t in (i / steps for i in range(steps))]
    return line + [ps[-1]]


def turned(profile, colour, at=(0, 0, 0), steps=40, smooth=5):
    """A body turned about the vertical; profile: (radius, height)."""
    return lathe([(max(0, r), u) for r, u in soft(profile, smooth)], colour, at, "u", steps)


def ball(at, size, colour, steps=24):
    """size: half lengths (f, l, u), or a radius."""
    size = size if isinstance(size, tuple) else (size,) * 3
    bm = bmesh.new()
    bmesh.ops.create_uvsphere(bm, u_segments=steps, v_segments=steps * 2 // 3, radius=1)
    bmesh.ops.scale(bm, vec=(size[1], size[0], size[2]), verts=bm.verts)
    bmesh.ops.translate(bm, vec=V(*at), verts=bm.verts)
    return mesh_object("ball", bm, colour)


def limb(points, radius, colour):
    line = soft(points, 6)
    return [tube(line, radius, colour, 16), ball(line[0], radius, colour, 16), ball(line[-1], radius, colour, 16)]


def cloth(parts, colour):
    """One soft piece out of overlapping ones."""
    ob = join("cloth", parts, smooth=None)
    skin, even = ob.modifiers.new("skin", "REMESH"), ob.modifiers.new("even", "SMOOTH")
    skin.mode, skin.voxel_size, skin.use_smooth_shade, even.factor, even.iterations = "VOXEL", .009, True, .6, 9
    ob.data = bpy.data.meshes.new_from_object(ob.evaluated_get(bpy.context.evaluated_depsgraph_get()))
    ob.modifiers.clear()
    ob.data.materials.clear()
    ob.data.materials.append(colour_material(colour))
    return ob


def cat():
    parts = [
        ball((-.02, 0, .14), (.13, .10, .15), "leaf_gold"),
        ball((.04, 0, .22), (.085, .075, .13), "leaf_gold"),
        ball((.075, 0, .17), (.05, .05, .10), "cream"),
        ball((.07, 0, .40), (.085, .10, .082), "leaf_gold"),
        ball((.135, 0, .375), (.03, .045, .028), "cream", 12),
    ]
    for s in (1, -1):
        parts += [
            lathe([(.036, 0), (0, .075)], "leaf_gold", (.06, s * .062, .455), "u", 12),
            ball((.145, s * .042, .415), (.010, .014, .018), "seam", 10),
            tube([(.10, s * .04, .20), (.13, s * .045, .02)], .026, "cream", 8),
        ]
    return join("cat", parts + limb([(-.13, .02, .05), (-.20, .12, .06), (-.17, .22, .14), (-.19, .24, .26)], .022, "leaf_gold"), smooth=60)
