"""What lies on or is cut into a surface: shading cuts, doors, stripes, trims, lettering."""
from .shapes import *


def split_big(bm):
    """Outlines with wheel arches are hollow-cornered; only their triangles can be cut safely."""
    bmesh.ops.triangulate(bm, faces=[f for f in bm.faces if len(f.verts) > 8], ngon_method="EAR_CLIP")


def dice(ob, fs=(), us=(), ls=()):
    """Cut along planes, so that baked shade has points to live on."""
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    split_big(bm)
    for vals, no, mk in (
        (fs, (0, 1, 0), lambda x: V(x, 0, 0)),
        (us, (0, 0, 1), lambda x: V(0, 0, x)),
        (ls, (1, 0, 0), lambda x: V(0, x, 0)),
    ):
        for x in vals:
            bmesh.ops.bisect_plane(bm, geom=bm.verts[:] + bm.edges[:] + bm.faces[:], dist=.0005, plane_co=mk(x), plane_no=no)
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def cut_door(body, f0, f1, u0, u1, side, gap=.011, depth=.05, inner="trim_black", take=True, min_l=.5):
    """Cuts a panel out of one side of a body, leaving a dark seam.  take=False draws the seam only."""
    bm = bmesh.new()
    bm.from_mesh(body.data)
    split_big(bm)

    def hit(fc, g=0):
        c = fc.calc_center_median()
        f, l, u = -c.y, c.x * side, c.z
        return f0 + g < f < f1 - g and u0 + g < u < u1 - g and l > min_l and abs(fc.normal.x) > .35
    for g in (0, gap):
        for x, no in ((f0 + g, (0, 1, 0)), (f1 - g, (0, 1, 0)), (u0 + g, (0, 0, 1)), (u1 - g, (0, 0, 1))):
            fs = [f for f in bm.faces if f.calc_center_median().x * side > min_l - .2 and abs(f.normal.x) > .35]
            geom = list({v for f in fs for v in f.verts}) + list({e for f in fs for e in f.edges}) + fs
            bmesh.ops.bisect_plane(bm, geom=geom, dist=.0005, plane_no=no,
                                   plane_co=V(x, 0, 0) if no[1] else V(0, 0, x))
    inside = [f for f in bm.faces if hit(f, gap)]
    ring = [f for f in bm.faces if hit(f) and f not in set(inside)]
    seam = body.data.materials.find("c_seam")
    if seam < 0:
        body.data.materials.append(colour_material("seam"))
        seam = len(body.data.materials) - 1
    for f in ring:
        f.material_index = seam
    door = None
    if take:
        door = bpy.data.objects.new("door", body.data.copy())
        bpy.context.scene.collection.objects.link(door)
        keep = {f.index for f in inside}
        bm.faces.index_update()
        keep = {f.index for f in inside}
        d = bm.copy()
        d.faces.ensure_lookup_table()
        bmesh.ops.delete(d, geom=[f for f in d.faces if f.index not in keep], context="FACES")
        d.normal_update()
        bmesh.ops.solidify(d, geom=d.faces[:], thickness=depth)
        d.to_mesh(door.data)
        d.free()
        bmesh.ops.delete(bm, geom=inside, context="FACES")
    bm.to_mesh(body.data)
    bm.free()
    return door


def dark_inside(ob, f0, f1, u):
    """The flat top of a body under its cabin glass becomes a dark interior."""
    ob.data.materials.append(colour_material("trim_black"))
    for p in ob.data.polygons:
        if p.normal.z > .9 and p.center.z > u and f0 < -p.center.y < f1:
            p.material_index = len(ob.data.materials) - 1


def take_inside(ob, f0, f1, u):
    """The same as a part of its own: the driver, who sits below it, doesn't see it."""
    dark_inside(ob, f0, f1, u)
    lid = bpy.data.objects.new("inside", ob.data.copy())
    bpy.context.scene.collection.objects.link(lid)
    dark = len(ob.data.materials) - 1
    for each, takes in ((ob, False), (lid, True)):
        bm = bmesh.new()
        bm.from_mesh(each.data)
        bmesh.ops.delete(bm, geom=[f for f in bm.faces if (f.material_index == dark) != takes], context="FACES")
        bm.to_mesh(each.data)
        bm.free()
    return lid


def _onto(body):
    bm = bmesh.new()
    bm.from_mesh(body.data)
    tree = BVHTree.FromBMesh(bm)
    bm.free()

    def at(f, u, side, lift):
        hit = tree.ray_cast(V(f, side * 5, u), Vector((-side, 0, 0)))[0]
        return (f, (hit.x if hit else 0) + side * lift, u)
    return at


def band(body, side, upper, lower, colours, step=.25, lift=.007, name="band"):
    """Painted strip lying on a body side between two lines [(f, u)...]; several colours alternate."""
    on, up, lo = _onto(body), curve(upper), curve(lower)
    f0, f1 = upper[0][0], upper[-1][0]
    n = max(1, round(abs(f1 - f0) / step))
    fs = [f0 + (f1 - f0) * i / n for i in range(n + 1)]
    verts = [on(f, g(f), side, lift) for f in fs for g in (up, lambda x: (up(x) + lo(x)) / 2, lo)]
    faces = [(3 * i + r, 3 * i + r + 1, 3 * i + r + 4, 3 * i + r + 3) for i in range(n) for r in (0, 1)]
    colours = [colours] if isinstance(colours, str) else colours
    cols = [colours[(i + r) % len(colours)] for i in range(n) for r in (0, 1)]
    ob = faces_object(name, verts, faces, cols, False)
    if ob.data.polygons[0].normal.x * side < 0:
        ob.data.flip_normals()
    return ob


def side_trim(body, side, line, colour="chrome", radius=.012, step=.2, lift=.006):
    """Chrome strip following a body side along [(f, u)...]."""
    on, g = _onto(body), curve(line)
    f0, f1 = line[0][0], line[-1][0]
    n = max(2, round(abs(f1 - f0) / step))
    return tube([on(f0 + (f1 - f0) * i / n, g(f0 + (f1 - f0) * i / n), side, lift) for i in range(n + 1)], radius, colour, 4)


LETTERS = {k: v.split(",") for k, v in dict(
    A="00 03 14 23 20,02 22", B="02 12 23 14 04 00 10 21 12", C="23 14 03 01 10 21", D="00 04 14 23 21 10 00", E="24 04 00 20,02 12",
    F="24 04 00,02 12", G="23 14 03 01 10 21 22 12", H="00 04,20 24,02 22", I="00 04", J="24 21 10 01", K="00 04,24 02 20", L="04 00 20",
    M="00 04 12 24 20", N="00 04 20 24", O="03 14 23 21 10 01 03", P="00 04 24 22 02", Q="03 14 23 21 10 01 03,11 20",
    R="00 04 24 22 02,12 20", S="24 04 02 22 20 00", T="04 24,14 10", U="04 01 10 21 24", V="04 10 24", W="04 00 12 20 24",
    X="00 24,04 20", Y="04 12 24,12 10", Z="04 24 00 20").items()}
LETTERS.update({
    k: v.split(",") for k, v in {
        "0": "03 14 23 21 10 01 03", "1": "03 14 10", "2": "03 14 23 00 20", "3": "04 24 12 21 10 01",
        "4": "20 24 01 21", "5": "24 04 02 12 21 10 00", "6": "24 02 01 10 21 12 02", "7": "04 24 10",
        "8": "12 03 14 23 12 01 10 21 12", "9": "00 22 23 14 03 12 22", "-": "02 22", "+": "02 22,11 13",
    }.items()
})


def text(words, size, at, colour, facing="l", name="text", bold=.8):
    """Bold block lettering, about ten triangles a letter.  facing: 'l' left, 'r' right, 'f' front, 'b' back."""
    verts, faces, x, lift = [], [], 0, 0
    for ch in words.upper():
        for stroke in LETTERS.get(ch, []):
            p = [Vector((int(q[0]) * 1.15, int(q[1]))) for q in stroke.split()]
            runs = [[p[0], p[1]]]
            for a, b, c in zip(p, p[1:], p[2:]):      # a new ribbon at every sharp corner
                if (b - a).normalized().dot((c - b).normalized()) < -.1:
                    runs.append([b])
                runs[-1].append(c)
            for run in runs:
                lift += .0006
                n, closed = len(run), run[0] == run[-1]
                for i, q in enumerate(run):
                    a = q - run[i - 1] if i else (q - run[-2] if closed else run[1] - q)
                    b = run[i + 1] - q if i < n - 1 else (run[1] - q if closed else a)
                    na, nb = Vector((-a.y, a.x)).normalized(), Vector((-b.y, b.x)).normalized()
                    m = (na + nb) / (1 + na.dot(nb)) * bold / 2
                    e = Vector((0, 0)) if closed or 0 < i < n - 1 else a.normalized() * bold * (.5 if i else -.5)
                    verts += [(x + q.x + e.x + m.x, q.y + e.y + m.y, lift), (x + q.x + e.x - m.x, q.y + e.y - m.y, lift)]
                    if i:
                        k = len(verts)
                        faces.append((k - 4, k - 3, k - 1, k - 2))
        x += (0 if ch == "I" else 2.3) + bold + .55 if ch != " " else 2.4
    k = size / (4 + bold)
    vs = [(vz, (vx - (x - .55 - bold) / 2) * k, (vy - 2) * k) for vx, vy, vz in verts]
    ob = faces_object(name, vs, faces, colour, False)
    spin = {"l": 90, "r": -90, "f": 0, "b": 180}[facing]
    ob.data.transform(Matrix.Translation(V(*at)) @ Matrix.Rotation(math.radians(spin), 4, "Z"))
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    out = Matrix.Rotation(math.radians(spin), 3, "Z") @ Vector((0, -1, 0))
    bm.normal_update()
    bmesh.ops.reverse_faces(bm, faces=[f for f in bm.faces if f.normal.dot(out) < 0])
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def painted_text(body, side, words, size, f, u, colour, lift=.008):
    """Lettering that follows a curved side of a body."""
    on = _onto(body)
    ob = text(words, size, (f, 0, u), colour, "l" if side > 0 else "r")
    for v in ob.data.vertices:
        v.co = V(*on(-v.co.y, v.co.z, side, lift + abs(v.co.x)))
    return ob


def patch(body, side, corners, colour, lift=.008):
    """Painted field on a curved side between corners [(f, u)...]."""
    on = _onto(body)
    ob = faces_object("patch", [on(f, u, side, lift) for f, u in corners], [tuple(range(len(corners)))], colour, False)
    if ob.data.polygons[0].normal.x * side < 0:
        ob.data.flip_normals()
    return ob
