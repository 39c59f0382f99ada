"""What shows the way to a goal and how to stand there, in markers/. White: the game gives them their colour.
blender -b -P markers.py"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

new_scene()
EDGE = (.13, .06, .01)      # dark rim of the arrow on the HUD


def marker(name, objects):
    """objects: (object, paint); paint(point, middle of its face, its normal) gives red, green, blue and opacity, all in (f, l, u)."""
    flu = lambda v: (-v.y, v.x, v.z)
    for ob, paint in objects:
        bm = bmesh.new()
        bm.from_mesh(ob.data)
        bmesh.ops.split_edges(bm, edges=bm.edges)       # every face has its own corners
        bm.to_mesh(ob.data)
        bm.free()
        ob.data.materials.clear()
        ob.data.materials.append(finish_material("matte"))
        shades = [0] * 4 * len(ob.data.vertices)
        for face in ob.data.polygons:
            face.use_smooth, face.material_index = False, 0
            for i in face.vertices:
                shades[4 * i:4 * i + 4] = paint(flu(ob.data.vertices[i].co), flu(face.center), flu(face.normal))
        at = ob.data.color_attributes.new("Color", "FLOAT_COLOR", "POINT")
        at.data.foreach_set("color", shades)
        ob.data.color_attributes.active_color = at
    export(f"markers/{name}.glb", [join_plain(name, [ob for ob, _ in objects])])


def join_plain(name, objects):
    bpy.ops.object.select_all(action="DESELECT")
    for ob in objects:
        ob.select_set(True)
    bpy.context.view_layer.objects.active = objects[0]
    if len(objects) > 1:
        bpy.ops.object.join()
    objects[0].name = objects[0].data.name = name
    return objects[0]


def flat(outlines, u=0):
    """Fields [(f, l)...] on the ground."""
    verts = [(f, l, u) for outline in outlines for f, l in outline]
    faces, n = [], 0
    for outline in outlines:
        faces.append(tuple(range(n, n + len(outline))))
        n += len(outline)
    return faces_object("flat", verts, faces, "marking", False)


def walls(outline, height, u=0, rows=1):
    """Upright faces above a closed line [(f, l)...]."""
    ring = [[(f, l, u + height * r / rows) for f, l in outline] for r in range(rows + 1)]
    n = len(outline)
    faces = [(r * n + i, r * n + (i + 1) % n, (r + 1) * n + (i + 1) % n, (r + 1) * n + i) for r in range(rows) for i in range(n)]
    return faces_object("walls", sum(ring, []), faces, "marking", False)


def rectangle(f0, f1, l0, l1):
    return [(f0, l0), (f1, l0), (f1, l1), (f0, l1)]


def fine(ob):
    """Its long edges in ten parts, which follow the waves."""
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    for axis in (0, 1):
        bmesh.ops.subdivide_edges(
            bm,
            edges=[e for e in bm.edges if abs((e.verts[0].co - e.verts[1].co)[axis]) > .8],
            cuts=9, use_grid_fill=True,
        )
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def even(opacity):
    return lambda point, middle, normal: (1, 1, 1, opacity)


def rising(low, height, u=0):
    """Opaque at the foot, clear at the top."""
    return lambda point, middle, normal: (1, 1, 1, low * max(0, 1 - (point[2] - u) / height) ** 1.5)


# The arrow on the HUD: a ridge along its middle, and a rim of faces that are seen only from inside.
HALF = [(1, 0), (-.02, .80), (-.02, .34), (-.95, .34), (-.95, 0)]      # (f, l)


def arrow(out, roof, floor):
    """out: how far the outline is moved outwards."""
    shape = []
    for (f0, l0), (f, l), (f1, l1) in zip([(1, -.001)] + HALF, HALF, HALF[1:] + [(-.95, -.34)]):
        if l == 0 and f > 0:
            shape.append((f + out * 1.6, 0))
            continue
        a, b = Vector((f - f0, l - l0)).normalized(), Vector((f1 - f, l1 - l)).normalized()
        m = Vector((a.y + b.y, -a.x - b.x)).normalized()
        m *= out / max(.4, m.dot(Vector((a.y, -a.x))))
        shape.append((f + m.x, max(0, l + m.y)))
    top = lambda l: roof - .27 * abs(l)
    verts, n = [], len(shape)
    for s in (1, -1):
        verts += [(f, s * l, top(l)) for f, l in shape] + [(f, s * l, floor) for f, l in shape]
    faces = []
    for base in (0, 2 * n):
        faces += [tuple(base + i for i in range(n)), tuple(base + n + i for i in range(n))]
        faces += [(base + i, base + i + 1, base + n + i + 1, base + n + i) for i in range(n - 1)]
    ob = faces_object("arrow", verts, faces, "marking", False)
    weld(ob)
    bm = bmesh.new()
    bm.from_mesh(ob.data)
    bmesh.ops.recalc_face_normals(bm, faces=bm.faces)
    if out:
        bmesh.ops.reverse_faces(bm, faces=bm.faces)
    bm.to_mesh(ob.data)
    bm.free()
    return ob


def two_tone(point, middle, normal):
    shade = (1 if middle[1] > 0 else .66) if normal[2] > .5 else .3
    return (shade, shade, shade, 1)


marker("arrow", [(arrow(0, .42, 0), two_tone), (arrow(.1, .52, -.1), lambda *_: (*EDGE, 1))])

# The arrow that glides along a parking place: a broad one and two that follow it.
chevron = lambda f, w, t: [[(f, 0), (f - w, w), (f - w - t, w), (f - t, 0)], [(f, 0), (f - t, 0), (f - w - t, -w), (f - w, -w)]]
marker("pointer", [
    (flat(chevron(.75, .62, .42), .04), even(.95)),
    (flat(chevron(.1, .52, .28), .04), even(.6)),
    (flat(chevron(-.4, .42, .2), .04), even(.3)),
])

# A parking place: the corner in front on the right, and one metre of a side. Sides lie with their middle on the border.
T, ARM = .17, 1.1
o = ARM / 2 + T / 2
marker("frame_corner", [(flat([rectangle(o - T, o, -o, ARM - o), rectangle(o - ARM, o - T, -o, T - o)], .05), even(1))])
marker("frame_side", [(fine(flat([rectangle(-.5, .5, -.035, .035)], .05)), even(.85))])

# A place as a box of light, one metre in each direction: its floor and the glow around it.
box_ = rectangle(-.5, .5, -.5, .5)


def border(b):
    """Of a box that is one metre wide: it becomes broader with the place."""
    return [
        rectangle(.5 - b, .5, -.5, .5),
        rectangle(-.5, b - .5, -.5, .5),
        rectangle(b - .5, .5 - b, .5 - b, .5),
        rectangle(b - .5, .5 - b, -.5, b - .5),
    ]


def glow():
    """Low, so that what stands in the place keeps its colours. By the speck at its top the game measures how high the place is."""
    speck = faces_object("speck", [(0, 0, 1), (.001, 0, 1), (0, .001, 1)], [(0, 1, 2)], "marking", False)
    return join_plain("glow", [fine(walls(box_, .25)), speck])


low = rising(.5, .25)
marker("area", [(fine(flat([box_])), even(.04)), (fine(flat(border(.02), .004)), even(.9)), (glow(), low)])

# A place to halt at, one metre in each direction: a pool of light with a broken edge, into which nobody would try to fit. It is made for
# places twice as long as wide.
def oval(k, angle):
    """A point of its outline, made k times as large; the same as that of an OvalCollider, which is what counts."""
    c, s = math.cos(angle), math.sin(angle)
    return tuple(.5 * k * math.copysign(abs(v) ** (2 / 2.7), v) for v in (c, s))


def evenly(count):
    """Angles of so many points with the same way between them."""
    fine_ = [2 * math.pi * i / 4000 for i in range(4001)]
    at = [oval(1, a) for a in fine_]
    way = [0]
    for (f0, l0), (f, l) in zip(at, at[1:]):
        way.append(way[-1] + math.hypot(2 * (f - f0), l - l0))
    return [next(a for a, w in zip(fine_, way) if w >= way[-1] * i / count) for i in range(count)]


ROUND, DASHES = 72, 12
turns = evenly(ROUND)
rings = [0, .3, .6, .85, 1]
pool = faces_object(
    "pool",
    [(*oval(k, a), 0) for k in rings[1:] for a in turns] + [(0, 0, 0)],
    [(i, (i + 1) % ROUND, len(rings[1:]) * ROUND) for i in range(ROUND)]
    + [
        (r * ROUND + i, (r + 1) * ROUND + i, (r + 1) * ROUND + (i + 1) % ROUND, r * ROUND + (i + 1) % ROUND)
        for r in range(len(rings) - 2) for i in range(ROUND)
    ],
    "marking", False,
)


def lit(point, middle, normal):
    """Brightest in the middle."""
    out = sum(abs(2 * v) ** 2.7 for v in point[:2]) ** (1 / 2.7)
    return (1, 1, 1, .18 + .42 * max(0, 1 - out) ** .8)


def edge(a, b, wider=0):
    """A piece of it, about as broad on all sides of the place."""
    scaled = lambda angle, out: (oval(1 + out * .4, angle)[0], oval(1 + out, angle)[1])
    return [scaled(a, wider), scaled(b, wider), scaled(b, -.13 - wider), scaled(a, -.13 - wider)]


pieces = list(zip(turns, turns[1:] + turns[:1]))
dashes = [edge(*piece) for i, piece in enumerate(pieces) if i % (ROUND // DASHES) < 4]
track = [edge(*piece, .03) for piece in pieces]  # dark, so that they are seen on sand too
rim_glow = join_plain("rim", [
    walls([oval(1, a) for a in turns], .25),
    faces_object("speck", [(0, 0, 1), (.001, 0, 1), (0, .001, 1)], [(0, 1, 2)], "marking", False),
])
marker("spot", [(pool, lit), (flat(track, .003), lambda *_: (*EDGE, .3)), (flat(dashes, .006), even(.95)), (rim_glow, rising(.3, .25))])

# A place to reach, 7 by 9 metres: a border, and arrows along the way.
w, h, b = 3.5, 4.5, .26
band = [rectangle(h - b, h, -w, w), rectangle(-h, b - h, -w, w), rectangle(b - h, h - b, w - b, w), rectangle(b - h, h - b, -w, b - w)]
arrows = [field for f in (3.3, 1.0, -1.3) for field in chevron(f, 2.0, .85)]
marker("zone", [(flat([rectangle(b - h, h - b, b - w, w - b)]), even(.04)), (flat(band), even(1)), (flat(arrows), even(.4))])

# What stands on a route, one metre in each direction. The column is told its height as 0.895 of it, and lowered by a quarter of that.
pillar = [(.5 * math.cos(math.pi * i / 8), .5 * math.sin(math.pi * i / 8)) for i in range(16)]
rim = [[(f * r, l * r) for r, (f, l) in ((1, a), (1, b), (.92, b), (.92, a))] for a, b in zip(pillar, pillar[1:] + pillar[:1])]
marker("column", [
    (flat([pillar], .2238), even(.04)),
    (flat(rim, .2248), even(.9)),
    (walls(pillar, 1, .2238, rows=5), rising(.3, 1, .2238)),
])
marker("waypoint", [
    (fine(flat([box_])), even(.03)),
    (fine(flat(border(.02), .004)), even(.9)),
    (glow(), low),
    (flat(chevron(.45, .3, .13) + chevron(.215, .3, .13) + chevron(-.02, .3, .13), .01), even(.9)),
])

# A chemist's cross over the road, the same from in front and behind. It is flat, and looks cut from a block by its shaded edges.
def cross(arm, reach):
    corners = [(arm, reach), (arm, arm), (reach, arm), (reach, -arm), (arm, -arm), (arm, -reach)]
    return [(l, 2 + u) for l, u in corners + [(-l, -u) for l, u in corners]]


def upright(outlines):
    return faces_object("cross", [(0, l, u) for outline in outlines for l, u in outline], [tuple(range(12))] if len(outlines) == 1 else
                        [(i, (i + 1) % 12, 12 + (i + 1) % 12, 12 + i) for i in range(12)], "marking", False)


def edges(point, middle, normal):
    """Light from above."""
    shade = (
        .62 if middle[2] > 2.7 or abs(middle[1]) > .4 and middle[2] > 2.1
        else .2 if middle[2] < 1.3 or abs(middle[1]) > .4 and middle[2] < 1.9
        else .36
    )
    return (shade, shade, shade, .95)


# by these specks the game measures it
corners_ = faces_object(
    "corners",
    [(f, l, u) for s in (1, -1) for f, l, u in ((.5, s * 1.25, 2 + s * .8), (.499, s * 1.25, 2 + s * .8), (.5, s * 1.249, 2 + s * .8))]
    + [(-.5, 0, 2), (-.499, 0, 2), (-.5, .001, 2)],
    [(0, 1, 2), (3, 4, 5), (6, 7, 8)],
    "marking", False,
)
marker("medicine", [
    (upright([cross(.35, .87)]), lambda *_: (.03, .03, .03, .9)),
    (upright([cross(.3, .82), cross(.19, .71)]), edges),
    (upright([cross(.19, .71)]), even(.98)),
    (corners_, even(0)),
])

# Over somebody who calls for help: an exclamation mark, seen from all around, with a white rim of faces that are seen only from inside.
def exclamation(out):
    parts = [
        lathe(
            [(0, -.5 - out), (.15 + out, -.42 - out * .5), (.15 + out, -.24 + out * .5), (0, -.16 + out)],
            "marking", axis="u", steps=8,
        ),
        lathe([(0, -.06 - out), (.1 + out, -.06 - out), (.2 + out, .66 + out), (0, .74 + out)], "marking", axis="u", steps=8),
    ]
    ob = join_plain("exclamation", parts)
    if out:
        bm = bmesh.new()
        bm.from_mesh(ob.data)
        bmesh.ops.reverse_faces(bm, faces=bm.faces)
        bm.to_mesh(ob.data)
        bm.free()
    return ob


def red(point, middle, normal):
    shade = .72 + .28 * normal[2] + .14 * normal[1]
    return (.86 * shade, .035 * shade, .02 * shade, 1)


marker("call", [(exclamation(0), red), (exclamation(.055), lambda *_: (.92, .92, .88, 1))])

# Two buoys with light between them.
gate = []
for s in (1, -1):
    gate.append((
        lathe(
            [(0, 0), (.55, 0), (.65, .25), (.45, .5), (.2, .6), (.12, 2.1), (.3, 2.2), (.3, 2.6), (0, 2.7)],
            "marking", (0, s * 3.35, 0), "u", 12,
        ),
        lambda point, middle, normal: (*((.95, .78, .05) if middle[2] > .5 or normal[2] > .5 else (.9, .9, .85)), 1),
    ))
gate.append((fine(walls(rectangle(-.01, .01, -3.2, 3.2), 1.8, rows=3)), rising(.5, 1.8)))
marker("buoy_gate", gate)

# An arrow on the road, one of a row.
marker("road_arrow", [(flat(chevron(.85, 1.1, .66)), even(.95))])

# Far above a goal: a solid arrow down to it, and a beam that is seen over the roofs.
down = lathe([(0, 0), (.95, 1.15), (.45, 1.15), (.45, 2.2), (0, 2.2)], "rescue_yellow", axis="u", steps=10)
solid = join("arrow_down", [down], smooth=20)
bake([solid], ground=False, floor=.6)
export("markers/arrow_down.glb", [solid])
beam = walls([(math.cos(math.pi * i / 6), math.sin(math.pi * i / 6)) for i in range(12)], 30, rows=6)
for v in beam.data.vertices:      # thin near the ground, where the player may be close to it
    v.co.x, v.co.y = (c * (.2 + v.co.z / 30) for c in v.co.xy)
marker("beam", [(beam, rising(.62, 30))])
