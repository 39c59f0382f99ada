"""Flat ground painted like a map: what is painted later covers what lies below, so nothing flickers.

Map points are (x, y): east and north in metres.
"""
from mathutils.geometry import delaunay_2d_cdt
from .surface import *

KERB = .13       # height of pavements and lawns above the road
SHADE = .9       # metres around a house in which the ground is darker
CELL = 20        # larger faces would show the haze of their far corners up close


class Ground:
    def __init__(self):
        self.shapes = []       # (points, surface, colour, height)
        self.walls = []        # outlines of what throws shade on the ground
        self._counted, self._near = 0, {}

    def paint(self, points, surface, colour=None, height=0):
        """A convex polygon. surface: which ground_ object it belongs to, None for a hole;
        colour: of the palette, else the surface's own name."""
        ring = []
        for p in map(Vector, points):          # points that nearly coincide would let the colour leak out
            if all((p - q).length > .02 for q in ring):
                ring.append(p)
        middle = sum(ring, Vector((0, 0))) / len(ring)
        ring.sort(key=lambda p: math.atan2(p.y - middle.y, p.x - middle.x))
        if area(ring) > .001:
            self.shapes.append((ring, surface, colour or surface, height))

    def rectangle(self, x0, y0, x1, y1, surface, colour=None, height=0):
        self.paint([(x0, y0), (x1, y0), (x1, y1), (x0, y1)], surface, colour, height)

    def cells(self, x0, y0, x1, y1, size, surface, colours, height=0, seed=1):
        """Rectangle of square cells, most in the first colour: worn asphalt, slabs, patchy grass."""
        rnd = random.Random(seed)
        nx, ny = max(1, round((x1 - x0) / size)), max(1, round((y1 - y0) / size))
        for i in range(nx):
            for j in range(ny):
                colour = colours[0] if rnd.random() < .72 else rnd.choice(colours)
                self.rectangle(
                    x0 + (x1 - x0) * i / nx, y0 + (y1 - y0) * j / ny,
                    x0 + (x1 - x0) * (i + 1) / nx, y0 + (y1 - y0) * (j + 1) / ny,
                    surface, colour, height)

    def disc(self, x, y, radius, surface, colour=None, height=0, steps=24):
        self.paint(
            [(x + radius * math.cos(a), y + radius * math.sin(a)) for a in (2 * math.pi * i / steps for i in range(steps))],
            surface, colour, height)

    def ribbon(self, line, left, right, surface, colour=None, height=0):
        """Between two distances to the left of a line; negative ones lie to its right."""
        a, b = offset_line(line, left), offset_line(line, right)
        for i in range(len(a) - 1):
            self.paint([a[i], b[i], b[i + 1], a[i + 1]], surface, colour, height)

    def dashes(self, line, surface, length=2.4, gap=3.6, width=.14, start=2, at=0):
        total = line_length(line)
        while start + length < total:
            self.ribbon(along(line, start, length), at + width / 2, at - width / 2, surface, "marking")
            start += length + gap

    def zebra(self, a, b, width=3.2, surface="asphalt"):
        """Crossing from kerb point a to kerb point b."""
        a, b = Vector(a), Vector(b)
        n = int((b - a).length)
        for i in range(n):
            self.ribbon([a.lerp(b, (i + .23) / n), a.lerp(b, (i + .77) / n)], width / 2, -width / 2, surface, "marking")

    def arrow(self, x, y, yaw, surface="asphalt", length=2.5):
        d = Vector((math.sin(math.radians(yaw)), math.cos(math.radians(yaw))))
        n, p = Vector((-d.y, d.x)), Vector((x, y))
        self.ribbon([p - d * length / 2, p + d * length * .15], .08, -.08, surface, "marking")
        self.paint([p + d * length * .15 + n * .34, p + d * length * .15 - n * .34, p + d * length / 2], surface, "marking")

    def words(self, letters, x, y, yaw, size=1.6, surface="asphalt"):
        """Lettering to be read when looking along yaw."""
        ob = text(letters, size, (0, 0, 0), "marking", "f")
        c, s = math.cos(math.radians(yaw)), math.sin(math.radians(yaw))
        for p in ob.data.polygons:
            flat_points = [(ob.data.vertices[i].co.x, ob.data.vertices[i].co.z) for i in p.vertices]
            self.paint([(x + a * c + b * s, y - a * s + b * c) for a, b in flat_points], surface, "marking")
        bpy.data.objects.remove(ob)

    def stand_on(self, things):
        """The ground gets darker towards the foot of houses."""
        bpy.context.view_layer.update()
        for ob in things:
            n = ob.data.get("boxes", [])
            for i in range(0, len(n), 6):
                (f, l, u), (x, y, z) = n[i:i + 3], n[i + 3:i + 6]
                if min(f, l, u) > 1.5 and z - u / 2 < .5:
                    ring = [(ob.matrix_world @ V(x + a * f / 2, y + b * l / 2, 0)).xy for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
                    self.walls.append(ring if area(ring) > 0 else ring[::-1])

    def shade(self, p):
        """How much light is left there."""
        way = min((outside(ring, p) for ring in self._walls_near(p)), default=SHADE)
        return .55 + .45 * min(1, max(0, way) / SHADE)

    def _walls_near(self, p, cell=10):
        """The walls whose shade may reach a point."""
        if self._counted != len(self.walls):
            self._counted, self._near = len(self.walls), {}
            for ring in self.walls:
                xs, ys = [p.x for p in ring], [p.y for p in ring]
                for i in range(math.floor((min(xs) - 1) / cell), math.floor((max(xs) + 1) / cell) + 1):
                    for j in range(math.floor((min(ys) - 1) / cell), math.floor((max(ys) + 1) / cell) + 1):
                        self._near.setdefault((i, j), []).append(ring)
        return self._near.get((math.floor(p.x / cell), math.floor(p.y / cell)), [])

    def _finder(self, cell=10):
        """Function that gives the number of the topmost shape at a point."""
        near = {}
        for n, (ring, *_) in enumerate(self.shapes):
            xs, ys = [p.x for p in ring], [p.y for p in ring]
            for i in range(math.floor(min(xs) / cell), math.floor(max(xs) / cell) + 1):
                for j in range(math.floor(min(ys) / cell), math.floor(max(ys) / cell) + 1):
                    near.setdefault((i, j), []).append(n)

        def at(p):
            for n in reversed(near.get((math.floor(p.x / cell), math.floor(p.y / cell)), [])):
                ring = self.shapes[n][0]
                if all((b.x - a.x) * (p.y - a.y) - (b.y - a.y) * (p.x - a.x) > -1e-5 for a, b in zip(ring, ring[1:] + ring[:1])):
                    return n
        return at

    def build(self, tile=None, cell=None):
        """The meshes {(column, row, surface): object}; tile: their size, else all is one tile (0, 0); cell: that of the largest faces.
        Where heights meet, a kerb closes the step."""
        cell = cell or tile and CELL
        points, faces, edges = [], [], []
        for ring in [shape[0] for shape in self.shapes] + self.walls + [grown(ring, SHADE) for ring in self.walls]:
            faces.append(list(range(len(points), len(points) + len(ring))))
            points += ring
        if cell:
            xs, ys = [p.x for p in points], [p.y for p in points]
            for i in range(math.ceil(min(xs) / cell), math.floor(max(xs) / cell) + 1):
                edges.append((len(points), len(points) + 1))
                points += [Vector((i * cell, min(ys))), Vector((i * cell, max(ys)))]
            for i in range(math.ceil(min(ys) / cell), math.floor(max(ys) / cell) + 1):
                edges.append((len(points), len(points) + 1))
                points += [Vector((min(xs), i * cell)), Vector((max(xs), i * cell))]
        spots, _, parts, *_ = delaunay_2d_cdt(points, edges, faces, 0, .001, False)
        top_at = self._finder()
        bm = bmesh.new()
        tag, kind = bm.faces.layers.int.new("top"), bm.faces.layers.int.new("kind")
        verts, kinds = [bm.verts.new((p.x, p.y, 0)) for p in spots], {}
        for part in parts:
            middle = sum((spots[i] for i in part), Vector((0, 0))) / len(part)
            top = top_at(middle)
            if top is not None and self.shapes[top][1]:
                face = bm.faces.new([verts[i] for i in part])
                look = (*self.shapes[top][1:], (math.floor(middle.x / cell), math.floor(middle.y / cell)) if cell else 0,
                        sum((outside(ring, middle) < 0) + (outside(ring, middle) < SHADE) for ring in self._walls_near(middle)))
                face[tag], face[kind] = top, kinds.setdefault(look, len(kinds))
        for e in bm.edges:
            e.seam = len(e.link_faces) < 2 or e.link_faces[0][kind] != e.link_faces[1][kind]
        bmesh.ops.dissolve_limit(bm, angle_limit=.002, verts=bm.verts, edges=bm.edges, delimit={"SEAM"})
        lists = {}

        def add(face, key, corners, colour):
            vs, fs, cs = lists.setdefault(key, ([], [], []))
            fs.append(tuple(range(len(vs), len(vs) + len(corners))))
            vs.extend((-p[1], p[0], p[2]) for p in corners)
            cs.append(colour)

        def key_of(face, surface):
            c = face.calc_center_median()
            return (math.floor(c.x / tile), math.floor(c.y / tile), surface) if tile else (0, 0, surface)

        for face in bm.faces:
            _, surface, colour, height = self.shapes[face[tag]]
            corners = [(v.co.x, v.co.y, height) for v in face.verts]
            add(face, key_of(face, surface), corners if face.normal.z > 0 else corners[::-1], colour)
            for loop in face.loops:
                other = loop.link_loop_radial_next.face
                low = self.shapes[other[tag]][3]
                if low < height - .001:
                    a, b = (loop.vert.co, loop.link_loop_next.vert.co) if face.normal.z > 0 else (loop.link_loop_next.vert.co, loop.vert.co)
                    add(face, key_of(face, surface), [(a.x, a.y, height), (a.x, a.y, low), (b.x, b.y, low), (b.x, b.y, height)], "kerb")
        bm.free()
        got = {}
        for key, (vs, fs, cs) in lists.items():
            got[key] = ob = faces_object("ground_" + key[2], vs, fs, cs, False)
            weld(ob, .0005)
            ob.data.use_auto_smooth, ob.data.auto_smooth_angle = True, math.radians(30)
        return got


def area(ring):
    """Square metres, positive when the ring runs counter-clockwise."""
    return sum(a.x * b.y - b.x * a.y for a, b in zip(ring, ring[1:] + ring[:1])) / 2


def outside(ring, p):
    """Metres from a convex outline that runs counter-clockwise, about; negative inside."""
    return max(((b.y - a.y) * (p.x - a.x) - (b.x - a.x) * (p.y - a.y)) / (b - a).length for a, b in zip(ring, ring[1:] + ring[:1]))


def grown(ring, d):
    """A convex outline, d metres larger on every side."""
    return offset_line(ring + ring[:2], -d)[1:-1]


def line_length(line):
    return sum((Vector(b) - Vector(a)).length for a, b in zip(line, line[1:]))


def offset_line(line, d):
    """Line moved d metres to its left, corners mitred."""
    ps, got = [Vector(p) for p in line], []
    for i, p in enumerate(ps):
        a = (p - ps[i - 1]).normalized() if i else (ps[1] - p).normalized()
        b = (ps[i + 1] - p).normalized() if i < len(ps) - 1 else a
        na, nb = Vector((-a.y, a.x)), Vector((-b.y, b.x))
        got.append(p + (na + nb) / (1 + na.dot(nb)) * d)
    return got


def along(line, start, length):
    """Piece of a line, measured in metres."""
    got, run = [], 0
    for a, b in zip(map(Vector, line), map(Vector, line[1:])):
        d = (b - a).length
        lo, hi = max(start - run, 0), min(start + length - run, d)
        if lo < hi:
            got += [a + (b - a) * lo / d] * (not got) + [a + (b - a) * hi / d]
        run += d
    return got
