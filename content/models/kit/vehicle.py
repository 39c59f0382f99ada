"""Parts that vehicles have in common, and join(), which makes one object of many."""
from .surface import *


def wheel(radius, width, style="spokes", spokes=5, rim="chrome", steps=22, knobs=0):
    """Wheel around the origin, outer face to the left.  Make it once, then copy_to().  knobs: tread blocks around it."""
    r, w = radius, width / 2
    rr = r * {"classic": .60, "truck": .56}.get(style, .66)
    wall = "whitewall" if style == "classic" else "tyre"
    parts = [lathe(
        [
            (0, -w * .6), (rr * .97, -w * .8), (r * .93, -w), (r, -w * .7), (r, w * .7),
            (r * .93, w), (r * .86, w * 1.03), (rr * 1.08, w * 1.02), (rr, w * .86),
        ],
        ["underbody", "tyre", "tyre", "tyre", "tyre", "tyre", wall, "tyre"],
        steps=steps, least=13,
    )]
    for i in range(0 if LOW else 2 * knobs):
        a, side = math.pi * i / knobs, 1 if i % 2 else -1
        parts.append(box((r * .12, w * .82, r * 2.2 / knobs), (r * .985, side * w * .46, 0), "tyre", 0, turn=(0, 0, side * 12)))
        rotate_about_l(parts[-1], a, (0, 0))
    if style == "classic":   # full chrome cap with a coloured eye
        parts.append(lathe(
            [(rr, w * .84), (rr * .86, w * .98), (rr * .66, w * .86), (rr * .42, w * .94), (rr * .36, w * 1.16), (0, w * 1.26)],
            [rim, rim, "coral", rim, rim],
            steps=steps, least=13,
        ))
    elif style == "truck":
        parts.append(lathe(
            [(rr, w * .84), (rr * .9, w * .8), (rr * .8, w * .25), (rr * .45, w * .3), (rr * .4, w * .75), (0, w * .8)],
            [rim, rim, rim, "steel", "steel"],
            steps=steps, least=13,
        ))
        for i in range(6):
            a = math.pi * i / 3
            c, s, n = rr * .62 * math.cos(a), rr * .62 * math.sin(a), .028
            parts.append(faces_object(
                "nut",
                [(c + n, w * .36, s), (c, w * .36, s + n), (c - n, w * .36, s), (c, w * .36, s - n)],
                [(3, 2, 1, 0)], "underbody", False,
            ))
    else:
        parts.append(lathe(
            [(rr, w * .86), (rr * .9, w * .8), (rr * .86, w * .2), (0, w * .1)],
            [rim, "trim_black", "trim_black"],
            steps=steps, least=13,
        ))
        parts.append(lathe([(rr * .26, w * .3), (rr * .24, w * .8), (0, w * .84)], rim, steps=10))
        for i in range(spokes):
            a = 2 * math.pi * i / spokes
            parts.append(box((rr * .74, w * .3, rr * .2), (rr * .54 * math.cos(a), w * .62, rr * .54 * math.sin(a)), rim, 0))
            rotate_about_l(parts[-1], -a, (rr * .54 * math.cos(a), rr * .54 * math.sin(a)))
    return join("wheel", parts)


def rotate_about_l(ob, angle, centre):
    c = V(centre[0], 0, centre[1])
    ob.data.transform(Matrix.Translation(c) @ Matrix.Rotation(angle, 4, "X") @ Matrix.Translation(-c))


def copy_to(ob, name, at, flip=False):
    """Instance sharing the mesh (small file, one buffer); flip turns the outer face to the right."""
    c = bpy.data.objects.new(name, ob.data)
    bpy.context.scene.collection.objects.link(c)
    c.location = V(*at)
    c.rotation_euler[2] = math.pi if flip else 0
    return c


def round_lamp(at, radius, lens="lamp_white", ring="chrome", deep=.08, facing=1, steps=14):
    """Lamp with a chrome ring; facing 1 = forward, -1 = backward.  Returns (housing, lens)."""
    d, (f, l, u) = facing, at
    house = lathe(
        [(radius * 1.02, -deep * d), (radius * 1.22, 0), (radius * 1.1, .035 * d), (radius * .92, .012 * d)],
        ring, at, "f", steps,
    )
    glass = lathe([(radius * .95, .01 * d), (radius * .6, .035 * d), (0, .045 * d)], lens, at, "f", steps)
    return house, glass


def seat(at, width=.5, colour="seat"):
    f, l, u = at
    return [
        box((.5, width, .16), (f, l, u + .08), colour, .04, 2),
        box((.14, width, .55), (f - .27, l, u + .4), colour, .05, 2, (0, -12, 0)),
    ]


def steering_wheel(at, radius=.2, tilt=25, colour="trim_black"):
    """Own object; turn it about its local forward axis (glTF node: local Z)."""
    ring = [(0, radius * math.cos(a), radius * math.sin(a)) for a in (2 * math.pi * i / 16 for i in range(16))]
    parts = [
        tube(ring, .015, colour, 4, True),
        box((.04, .09, .09), (.015, 0, 0), colour, .01),
        tube([(0, -radius, 0), (0.01, 0, 0), (0, radius, 0)], .011, "steel", 4),
        tube([(0.01, 0, 0), (0, 0, -radius)], .011, "steel", 4),
    ]
    ob = join("steering_wheel", parts)
    ob.location = V(*at)
    ob.rotation_euler[0] = math.radians(tilt)
    return ob


def handlebar(at, width=.8, tilt=62, grip="trim_black"):
    """Takes the place of a steering wheel; the column is its local forward axis."""
    w = width / 2
    parts = [
        tube(
            [(-.05, -w, -.09), (-.07, -w * .62, -.05), (-.02, -.1, 0), (-.02, .1, 0), (-.07, w * .62, -.05), (-.05, w, -.09)],
            .014, "steel", 6,
        ),
        tube([(0, 0, 0), (.5, 0, 0)], .024, "iron", 6),
        box((.05, .16, .09), (-.03, 0, 0), "trim_black", .015),
    ]
    for s in (1, -1):
        parts += [
            tube([(-.066, s * w * .70, -.058), (-.05, s * w, -.09)], .021, grip, 7),
            tube([(-.05, s * w * .62, .0), (-.03, s * w * .95, -.03)], .006, "steel", 3),
        ]
    ob = join("steering_wheel", parts)
    ob.location = V(*at)
    ob.rotation_euler[0] = math.radians(tilt)
    return ob


def fender(f, u, radius, width, at, colour, start=10, end=165, thick=.03, lift=0):
    """Curved mudguard over a wheel, from start to end degrees seen from the front."""
    n = 9
    arc = lambda r: [
        (
            f + r * math.cos(math.radians(start + (end - start) * i / n)),
            u + r * math.sin(math.radians(start + (end - start) * i / n)) + lift,
        )
        for i in range(n + 1)
    ]
    return extrude(arc(radius + thick) + arc(radius)[::-1], width, colour, .012, at=at, segments=1)


def shutter(f0, f1, u0, u1, s, l=1.235):
    """Roller shutter with ribs and a grab bar on side s, l metres from the middle."""
    got = [box((f1 - f0, .03, u1 - u0), ((f0 + f1) / 2, s * l, (u0 + u1) / 2), "steel", 0)]
    n = int((u1 - u0) / .13)
    for i in range(n):
        a, b = u0 + (i + .14) * (u1 - u0) / n, u0 + (i + .86) * (u1 - u0) / n
        q = [(f0 + .04, s * (l + .027), a), (f1 - .04, s * (l + .027), a), (f1 - .04, s * (l + .018), b), (f0 + .04, s * (l + .018), b)]
        got.append(faces_object("rib", q, [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], "shutter", False))
    got.append(tube([(f0 + .2, s * (l + .04), u0 + .09), (f1 - .2, s * (l + .04), u0 + .09)], .018, "trim_black", 4))
    return got


def life_ring(at, axis="u", radius=.30):
    """Red and white ring lying flat ('u') or hanging on a wall ('l', 'f')."""
    f, l, u = at
    place = {"u": lambda a, b: (f + a, l + b, u), "l": lambda a, b: (f + a, l, u + b), "f": lambda a, b: (f, l + a, u + b)}[axis]
    return [
        tube(
            [place(radius * math.cos(a), radius * math.sin(a)) for a in (math.pi * (k + i / 3) / 4 for i in range(4))],
            radius / 4, ("rescue_red", "rescue_white")[k % 2], 7,
        )
        for k in range(8)
    ]


def join(name, parts, pivot=(0, 0, 0), smooth=38):
    """One object with its origin at pivot, smooth shading with crisp edges.  smooth: None keeps the edges as they are."""
    parts = [p for p in parts if p]
    bm, slots = bmesh.new(), []
    for p in parts:
        me = p.data.copy()
        me.transform(p.matrix_basis)
        first = len(bm.faces)
        bm.from_mesh(me)
        bm.faces.ensure_lookup_table()
        names = [m.name for m in me.materials] or ["c_plastic_grey"]
        for m in names:
            if m not in slots:
                slots.append(m)
        for i in range(first, len(bm.faces)):
            bm.faces[i].material_index = slots.index(names[min(bm.faces[i].material_index, len(names) - 1)])
            bm.faces[i].smooth = True
        bpy.data.objects.remove(p)
    bmesh.ops.translate(bm, vec=-V(*pivot), verts=bm.verts)
    if smooth:
        for e in bm.edges:
            e.smooth = len(e.link_faces) == 2 and e.calc_face_angle(0) < math.radians(smooth)
    ob = mesh_object(name, bm)
    for m in slots:
        ob.data.materials.append(bpy.data.materials[m])
    ob.location = V(*pivot)
    ob.data.use_auto_smooth, ob.data.auto_smooth_angle = True, math.pi
    return ob
