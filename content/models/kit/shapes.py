"""Solid shapes: boxes, pulled outlines, turned profiles, tubes, sculpted bodies, cabins."""
from .basics import *


def bevel_edges(bm, width, segments=2, angle=30):
    if LOW:
        width, segments = (width if width >= .04 else 0), 1
    es = [e for e in bm.edges if len(e.link_faces) == 2 and e.calc_face_angle(0) > math.radians(angle)]
    if width and es:
        bmesh.ops.bevel(bm, geom=es, offset=width, segments=segments, profile=.5, affect="EDGES", clamp_overlap=True)


def extrude(outline, width, colour, bevel=.03, at=0, bow=(0, 0), lean=None, segments=2, name="part"):
    """Side outline [(f, u)...] pulled across the width, edges rounded.
    bow: how far front and rear corners are pulled back (curved nose);
    (x, None) or (None, x) bends a whole front or rear bumper.  lean(u): metres narrower per side."""
    mid = (min(p[0] for p in outline) + max(p[0] for p in outline)) / 2
    if None in bow:
        mid, bow = (-99, (bow[0], 0)) if bow[1] is None else (99, (0, bow[1]))
    ends = max(p[0] for p in outline) - mid
    pull = lambda f: 1 if abs(mid) == 99 else min(1, abs(f - mid) / ends) ** 4      # wheel arches stay round
    ts = (-1, -.82, -.45, 0, .45, .82, 1) if any(bow) else (-1, 1)
    bm, n, rings = bmesh.new(), len(outline), []
    for t in ts:
        rings.append([bm.verts.new(V(f - bow[0] * t * t * pull(f) * (f > mid) + bow[1] * t * t * pull(f) * (f <= mid),
                                     at + t * (width / 2 - (lean(u) if lean else 0)), u)) for f, u in outline])
    for a, b in zip(rings, rings[1:]):
        for i in range(n):
            bm.faces.new((a[i], b[i], b[(i + 1) % n], a[(i + 1) % n]))
    bm.faces.new(rings[0])
    bm.faces.new(rings[-1])
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    bevel_edges(bm, bevel, segments)
    return mesh_object(name, bm, colour)


def dark_below(ob, u, colour="underbody"):
    """Underside and wheel arches of an extruded body lose their paint."""
    ob.data.materials.append(colour_material(colour))
    fs = [-v.co.y for v in ob.data.vertices]
    for p in ob.data.polygons:
        if p.center.z < u and abs(p.normal.x) < .62 and min(fs) + .3 < -p.center.y < max(fs) - .5:
            p.material_index = len(ob.data.materials) - 1


def sheet(corners, colour, thick=.006, name="sheet"):
    """Thin field that is seen from both sides: cloth, plates, blades."""
    p = [Vector(c) for c in corners]
    n = (p[1] - p[0]).cross(p[2] - p[1]).normalized() * thick / 2
    k = len(p)
    return faces_object(name, [q + n for q in p] + [q - n for q in p], [tuple(range(k)), tuple(range(2 * k - 1, k - 1, -1))], colour, False)


def box(size, at, colour, bevel=.015, segments=1, turn=None, name="part"):
    """size and centre in (f, l, u); turn: Euler angles in degrees about f, l, u."""
    bm = bmesh.new()
    bmesh.ops.create_cube(bm, size=1)
    bmesh.ops.scale(bm, vec=(size[1], size[0], size[2]), verts=bm.verts)
    bevel_edges(bm, bevel, segments)
    if turn:
        m = (Matrix.Rotation(math.radians(turn[2]), 3, "Z") @ Matrix.Rotation(math.radians(turn[1]), 3, "X")
             @ Matrix.Rotation(math.radians(-turn[0]), 3, "Y"))
        bmesh.ops.rotate(bm, matrix=m, verts=bm.verts)
    bmesh.ops.translate(bm, vec=V(*at), verts=bm.verts)
    return mesh_object(name, bm, colour)


def arch(f, u, radius, sill, steps=9, top=9):
    """Wheel-arch points for the underside of an extrude() outline, from front to rear."""
    a0 = math.asin(max(-1, min(1, (sill - u) / radius)))
    return [(f + radius * math.cos(a), min(top, u + radius * math.sin(a)))
            for a in (a0 + (math.pi - 2 * a0) * i / (steps - 1) for i in range(steps))]


def lathe(profile, colours, at=(0, 0, 0), axis="l", steps=20, name="part", least=5):
    """profile: [(radius, along axis)...]; colours: one, or one per profile segment; least: steps kept in the low version."""
    names = [colours] * (len(profile) - 1) if isinstance(colours, str) else colours
    steps = min(steps, max(least, steps * 5 // 9)) if LOW else steps
    verts, faces, cols = [], [], []
    for r, s in profile:
        for i in range(steps):
            a = 2 * math.pi * i / steps
            x, y = r * math.cos(a), r * math.sin(a)
            p = {"l": (x, s, y), "f": (s, x, y), "u": (x, y, s)}[axis]
            verts.append([p[k] + at[k] for k in range(3)])
    for j, c in enumerate(names):
        for i in range(steps):
            k = (i + 1) % steps
            faces.append((j * steps + i, j * steps + k, (j + 1) * steps + k, (j + 1) * steps + i))
            cols.append(c)
    ob = faces_object(name, verts, faces, cols, False)
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.remove_doubles(bm, verts=bm.verts, dist=.0005)
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def tube(points, radius, colour, sides=5, closed=False, name="part"):
    """Bar, rail or chrome strip along (f, l, u) points."""
    ps = [Vector(p) for p in points]
    if LOW and radius > .1:
        sides = max(6, sides * 2 // 3)
    elif LOW:
        sides, ps = 3 if radius < .02 else min(4, sides), ps if len(ps) < 5 else ps[::2] + ([] if closed or len(ps) % 2 else [ps[-1]])
    n, verts, faces = len(ps), [], []
    for i, p in enumerate(ps):
        d = (ps[(i + 1) % n] - ps[i - 1]) if closed else ps[min(i + 1, n - 1)] - ps[max(i - 1, 0)]
        d.normalize()
        if i:                              # carried along, so that the tube doesn't twist in bends
            a = (a - d * a.dot(d)).normalized()
        else:
            a = d.cross(Vector((0, 0, 1)) if abs(d.z) < .9 else Vector((1, 0, 0))).normalized()
        b = d.cross(a)
        for k in range(sides):
            t = 2 * math.pi * (k + .5) / sides
            verts.append(p + radius * (a * math.cos(t) + b * math.sin(t)))
    for i in range(n if closed else n - 1):
        for k in range(sides):
            j, m = (i + 1) % n, (k + 1) % sides
            faces.append((i * sides + k, i * sides + m, j * sides + m, j * sides + k))
    if not closed:
        faces += [tuple(range(sides)), tuple((n - 1) * sides + k for k in range(sides))]
    return faces_object(name, verts, faces, colour)


def shell(stations, section, colour, name="body", top_rows=7):
    """Sculpted body: section(f) gives half a cross-section [(f, l, u)...] from top centre to bottom centre.
    colour(f, row) names the colour of a face, or None to leave a hole; the first top_rows rows are seen from above."""
    verts, faces, cols, rows = [], [], [], len(section(stations[0]))
    for f in stations:
        half = section(f)
        verts += half + [(p[0], -p[1], p[2]) for p in half]
    w = 2 * rows
    for i in range(len(stations) - 1):
        for r in range(rows - 1):
            c = colour((stations[i] + stations[i + 1]) / 2, r)
            for o in (0, rows):
                if c:
                    a = i * w + o + r
                    faces.append((a, a + 1, a + 1 + w, a + w))
                    cols.append(c)
    for e in (0, len(stations) - 1):          # closed ends: columns from the top rows down to the belly
        half, low = section(stations[e]), section(stations[e])[-1][2]
        for side in (1, -1):
            base = len(verts)
            for r in range(top_rows):
                f, l, u = half[r]
                verts += [(f, side * l, u), (f, side * l, (u + low) / 2), (f, side * l, low)]
            for r in range(top_rows - 1):
                a = base + 3 * r
                faces += [(a, a + 1, a + 4, a + 3), (a + 1, a + 2, a + 5, a + 4)]
                cols += [colour(stations[e], 3)] * 2
            a, edge = base + 3 * (top_rows - 1), e * w + (0 if side > 0 else rows)
            faces.append((a, a + 1, a + 2) + tuple(edge + r for r in range(rows - 2, top_rows - 1, -1)))
            cols.append(colour(stations[e], 3))
    ob = faces_object(name, verts, faces, cols)
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.remove_doubles(bm, verts=bm.verts, dist=.0008)
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def greenhouse(posts, kinds, colour, crown=.06, roof_colour=None, thick=.035):
    """Cabin top.  posts: half ring from front centre to rear centre, each (base f, l, u, top f, l, u);
    kinds: between posts, 'glass', 'post' or 'door' (glass that belongs to the door).
    Returns {'glass', 'post', 'roof', 'door_left', 'door_right'}."""
    got, out = {}, {}
    for side in (1, -1):
        for (a, b), k in zip(zip(posts, posts[1:]), kinds):
            key = k if k != "door" else ("door_left" if side > 0 else "door_right")
            quad = [(p[0], side * p[1], p[2]) for p in (a, b)] + [(p[3], side * p[4], p[5]) for p in (b, a)]
            got.setdefault(key, []).append(quad if side > 0 else quad[::-1])
    for key, quads in got.items():
        vs = [v for q in quads for v in q]
        ob = faces_object(key, vs, [tuple(range(i, i + 4)) for i in range(0, len(vs), 4)],
                          colour if key == "post" else "glass", False)
        weld(ob)
        if key == "post":
            thicken(ob, thick)
        out[key] = ob
    ring = [p[3:] for p in posts] + [(p[3], -p[4], p[5]) for p in posts[-2:0:-1]]
    cf, n = (posts[0][3] + posts[-1][3]) / 2, len(ring)
    verts = []
    for s, up in ((1.0, -.012), (1.025, .012), (.985, .035), (.86, .035 + crown * .45), (.5, .035 + crown * .9)):
        verts += [(cf + (f - cf) * s, l * s, u + up) for f, l, u in ring]
    verts.append((cf, 0, sum(p[2] for p in ring) / n + .035 + crown))
    faces = [(j * n + i, j * n + (i + 1) % n, (j + 1) * n + (i + 1) % n, (j + 1) * n + i) for j in range(4) for i in range(n)]
    faces += [(4 * n + i, 4 * n + (i + 1) % n, 5 * n) for i in range(n)]
    faces += [tuple(range(n))]
    out["roof"] = faces_object("roof", verts, faces, roof_colour or colour)
    return out


def weld(ob, dist=.001):
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.remove_doubles(bm, verts=bm.verts, dist=dist)
    bm.to_mesh(ob.data)
    bm.free()


def thicken(ob, depth):
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    bmesh.ops.solidify(bm, geom=bm.faces[:], thickness=depth)
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    bm.to_mesh(ob.data)
    bm.free()
