"""Paints the ground of a town from its map (see town/roads.json)."""
import json
from .ground import *

GUTTER = .35     # a darker strip along the kerb
RIM = 1.95       # metres from the kerb on which trees and lamps stand, paved in another colour
PLATE = 6        # metres along a pavement that look alike


class Road:
    def __init__(self, entry):
        self.name, self.width, self.pavement = entry["name"], entry["width"], entry.get("pavement", 3)
        self.closed = entry.get("closed", False)
        self.line = rounded([Vector(p) for p in entry["line"]], entry.get("bend", 0), self.closed)

    def distance(self, point):
        """(metres to the centre line, metres along it)"""
        best, run = (1e9, 0), 0
        for a, b in zip(self.line, self.line[1:]):
            d = b - a
            t = max(0, min(1, (point - a).dot(d) / d.length_squared))
            best = min(best, ((a + d * t - point).length, run + t * d.length))
            run += d.length
        return best

    def at(self, metres):
        """(point, direction) on the centre line."""
        if self.closed:
            metres %= line_length(self.line)
        a, b = along(self.line, max(0, min(metres, line_length(self.line) - .2)), .1)[:2]
        return a, (b - a).normalized()


def rounded(points, radius, closed):
    """Polyline whose corners are arcs."""
    n, got = len(points), []
    for i, p in enumerate(points):
        if not closed and i in (0, n - 1) or not radius:
            got.append(p)
            continue
        a, b = (points[i - 1] - p).normalized(), (points[(i + 1) % n] - p).normalized()
        half = a.angle(b) / 2
        centre = p + (a + b).normalized() * radius / math.sin(half)
        start, end = p + a * radius / math.tan(half) - centre, p + b * radius / math.tan(half) - centre
        turn = start.angle_signed(end)
        steps = max(2, math.ceil(abs(turn) * radius / 6))
        for k in range(steps + 1):
            c, s = math.cos(-turn * k / steps), math.sin(-turn * k / steps)
            got.append(centre + Vector((start.x * c - start.y * s, start.x * s + start.y * c)))
    return got + [got[0]] if closed else got


def junctions(roads):
    """[(point, [(road, direction away, metres along)...])...] wherever two roads meet."""
    got = []
    for i, a in enumerate(roads):
        for b in roads[i + 1:]:
            for p0, p1 in zip(a.line, a.line[1:]):
                for q0, q1 in zip(b.line, b.line[1:]):
                    d, e, w = p1 - p0, q1 - q0, q0 - p0
                    den = d.x * e.y - d.y * e.x
                    if abs(den) < 1e-6:
                        continue
                    t, u = (w.x * e.y - w.y * e.x) / den, (w.x * d.y - w.y * d.x) / den
                    if not (-8 / d.length < t < 1 + 8 / d.length and -8 / e.length < u < 1 + 8 / e.length):
                        continue
                    p = p0 + d * t
                    if a.distance(p)[0] > 8 or b.distance(p)[0] > 8 or any((p - g[0]).length < 10 for g in got):
                        continue
                    arms = []
                    for road, way in ((a, d.normalized()), (b, e.normalized())):
                        run, total = road.distance(p)[1], line_length(road.line)
                        arms += [(road, way * s, run) for s in (1, -1) if road.closed or (run < total - 10 if s > 0 else run > 10)]
                    got.append((p, arms))
    return got


def corner_fillets(ground, junction, radius, grow, *paint):
    """Rounds the corners of a junction; grow: metres beyond the road's edge."""
    p, arms = junction
    arms = sorted(arms, key=lambda a: math.atan2(a[1].y, a[1].x))
    for (ra, a, _), (rb, b, _) in zip(arms, arms[1:] + arms[:1]):
        angle = (math.atan2(b.y, b.x) - math.atan2(a.y, a.x)) % (2 * math.pi)
        if not .3 < angle < 2.9:
            continue
        na, nb = Vector((-a.y, a.x)), Vector((b.y, -b.x))
        pa, pb = p + na * (ra.width / 2 + grow), p + nb * (rb.width / 2 + grow)
        w, den = pb - pa, a.x * b.y - a.y * b.x
        corner = pa + a * ((w.x * b.y - w.y * b.x) / den)
        r = max(.3, radius - grow)
        reach = r / math.tan(angle / 2)
        centre = corner + (a + b).normalized() * r / math.sin(angle / 2)
        arc = [
            corner + a * reach,
            *[centre + ((corner + a * reach).lerp(corner + b * reach, k / 6) - centre).normalized() * r for k in range(1, 6)],
            corner + b * reach,
        ]
        for q0, q1 in zip(arc, arc[1:]):
            ground.paint([corner, q0, q1], *paint)


def pave(ground, roads, meets):
    """The rim with its trees, and slabs in two colours for pedestrians. Street corners stay plain."""
    for road in roads:
        for side in (1, -1):
            stops = []
            for p, arms in meets:
                run, way = road.distance(p)[1], road.at(road.distance(p)[1])[1]
                into = [r for r, to, _ in arms if r is not road and (way.x * to.y - way.y * to.x) * side > .2]
                if into and any(r is road for r, *_ in arms):
                    gap = max(r.width / 2 + r.pavement for r in into) + 4
                    stops.append((run - gap, run + gap))
            stops = sorted(stops) or [(0, 0)]
            if road.closed:
                stops.append(tuple(s + line_length(road.line) for s in stops[0]))
            for (_, a), (b, _) in zip(stops, stops[1:]):
                count = int((b - a) / PLATE) | 1          # begins and ends with the darker one
                kerb, edge, house = (side * (road.width / 2 + d) for d in (0, RIM, road.pavement))
                if b - a > 3 * PLATE:
                    ground.ribbon(around(road, a, b - a), kerb, edge, "pavement", "pavement_rim", KERB)
                    for i in range(0, count, 2):
                        ground.ribbon(
                            around(road, a + (b - a) * i / count, (b - a) / count),
                            edge, house, "pavement", "pavement_dark", KERB)


def around(road, start, length):
    """Piece of a road's centre line, which may lead over its end."""
    total = line_length(road.line)
    start %= total
    return along(road.line, start, length) + (along(road.line, 0, start + length - total)[1:] if start + length > total + .01 else [])


def wear(ground, roads, meets):
    """Drains, and arrows before the crossroads."""
    def free(p, gap):
        return all((p - m[0]).length > gap for m in meets)

    for road in roads:
        for run in range(19, int(line_length(road.line)) - 8, 33):
            p, way = road.at(run)
            for side in (-1, 1) if free(p, 13) else ():
                at = p + Vector((-way.y, way.x)) * side * (road.width / 2 - .19)
                ground.ribbon([at - way * .3, at + way * .3], .15, -.15, "asphalt", "iron")
    for p, arms in meets:
        for road, way, _ in arms:
            at = p + way * 19 + Vector((-way.y, way.x)) * road.width / 4
            if road.distance(at)[0] < road.width / 3 and free(at, 15):
                ground.arrow(at.x, at.y, math.degrees(math.atan2(-way.x, -way.y)), length=3)


def paint_town(ground, plan):
    """Pavements, kerbs, asphalt and markings.  Returns (roads, junctions, bays)."""
    roads = [Road(r) for r in plan["roads"]]
    meets = junctions(roads)
    parks = plan["car_parks"]
    drives = [([Vector(a), Vector(b)], 7) for park in parks for a, b in park["driveways"]]

    for grow, surface, colour, height in (
        (None, "pavement", "pavement", KERB),
        (.2, "pavement", "kerb", KERB),
        (0, "asphalt", "asphalt_patch", 0),
        (-GUTTER, "asphalt", "asphalt", 0),
    ):
        for road in roads:
            w = road.width / 2 + (road.pavement if grow is None else grow)
            ground.ribbon(road.line, w, -w, surface, colour, height)
        for junction in meets:
            g = min(a[0].pavement for a in junction[1]) if grow is None else grow
            corner_fillets(ground, junction, 7, g, surface, colour, height)
        for park in parks:
            x0, y0, x1, y1 = park["area"]
            g = 1.2 if grow is None else grow
            ground.rectangle(x0 - g, y0 - g, x1 + g, y1 + g, surface, colour, height)
        for line, width in drives:
            if grow != None:
                ground.ribbon(line, width / 2 + grow, -width / 2 - grow, surface, colour, height)
        if grow is None:
            pave(ground, roads, meets)
    wear(ground, roads, meets)

    for road in roads:                       # centre dashes between junctions, stop lines before them
        total = line_length(road.line)
        stops = sorted(
            (a[2], max(r[0].width for r in arms if r[0] is not road) / 2 + 6)
            for _, arms in meets
            for a in arms[:]
            if a[0] is road
        )
        stops += [(road.distance(Vector(c["at"]))[1], 3) for c in plan["crossings"] if c["road"] == road.name]
        stops = sorted(set(stops))
        cuts = [0 if road.closed else -9] + [x for s, gap in stops for x in (s - gap, s + gap)] + [total]
        for a, b in zip(cuts[::2], cuts[1::2]):
            if b - a > 5:
                ground.dashes(along(road.line, max(a, 0), b - max(a, 0)), "asphalt", start=.8)
    for p, arms in meets:                    # the narrower road waits
        main = max((a[0] for a in arms), key=lambda r: (r.width, r.name))
        for road, way, _ in arms:
            if road is not main:
                side, edge = Vector((-way.y, way.x)), p + way * (main.width / 2 + 3.4)
                ground.ribbon([edge, edge + way * .4], road.width / 2 - .3, .1, "asphalt", "marking")
    for c in plan["crossings"]:
        road = next(r for r in roads if r.name == c["road"])
        q, way = road.at(road.distance(Vector(c["at"]))[1])
        n = Vector((-way.y, way.x)) * (road.width / 2 - .2)
        ground.zebra(q + n, q - n)

    bays = []
    for park in parks:
        w, length = park["bay"]
        for x, y, count, yaw in park["rows"]:
            for i in range(count + 1):
                ground.rectangle(x + i * w - .06, y, x + i * w + .06, y + length, "asphalt", "marking")
            edge = y + length if yaw == 0 else y
            ground.rectangle(x - .06, edge - .06, x + count * w + .06, edge + .06, "asphalt", "marking")
            lane = y + length + 1.8 if yaw == 180 else y - 1.8
            for i in range(4, count - 2, 6):
                ground.arrow(x + i * w, lane, 90 if yaw else 270)
            bays += [dict(park=park["name"], x=x + (i + .5) * w, z=y + length / 2, yaw=yaw, width=w, length=length) for i in range(count)]
        for x0, y0, x1, y1 in park["beds"]:
            ground.rectangle(x0, y0, x1, y1, "pavement", "kerb", KERB)
            ground.rectangle(x0 + .2, y0 + .2, x1 - .2, y1 - .2, "grass", "grass", KERB)
    return roads, meets, bays
