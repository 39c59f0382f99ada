"""Roads, houses and what stands in the street."""
from .vehicle import *


def place(ob, x, y, heading=0):
    """Puts a piece on the map.  heading 0 faces -y, 90 faces +x (degrees, counter-clockwise)."""
    ob.location, ob.rotation_euler[2] = (x, y, ob.location.z), math.radians(heading)
    return ob


def mottle(ob, colours, chance=.35, seed=1):
    """Repaints some faces in sister colours: slabs, tiles, worn asphalt."""
    rnd = random.Random(seed)
    first = len(ob.data.materials)
    for c in colours:
        ob.data.materials.append(colour_material(c))
    for p in ob.data.polygons:
        if rnd.random() < chance:
            p.material_index = first + rnd.randrange(len(colours))
    return ob


def flat(points, z, colour, name="flat"):
    """Level polygon from map points [(x, y)...], facing up."""
    ob = faces_object(name, [(-y, x, z) for x, y in points], [tuple(range(len(points)))], colour, False)
    if ob.data.polygons[0].normal.z < 0:
        ob.data.flip_normals()
    return ob


def offset_line(line, d):
    """Line moved d metres to its left, corners mitred."""
    ps, got = [Vector(p) for p in line], []
    for i, p in enumerate(ps):
        a = (p - ps[i - 1]).normalized() if i else (ps[1] - p).normalized()
        b = (ps[i + 1] - p).normalized() if i < len(ps) - 1 else a
        na, nb = Vector((-a.y, a.x)), Vector((-b.y, b.x))
        got.append(p + (na + nb) / (1 + na.dot(nb)) * d)
    return got


def strip(line, d0, d1, z0, z1, colour, name="strip"):
    """Ribbon between two offsets of a centre line."""
    a, b = offset_line(line, d0), offset_line(line, d1)
    n = len(a)
    vs = [(-p.y, p.x, z0) for p in a] + [(-p.y, p.x, z1) for p in b]
    ob = faces_object(name, vs, [(i, i + 1, n + i + 1, n + i) if d1 < d0 else (n + i, n + i + 1, i + 1, i) for i in range(n - 1)], colour, False)
    if z0 == z1 and ob.data.polygons[0].normal.z < 0:
        ob.data.flip_normals()
    return ob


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


def road(line, width=7, centre="dash", edges=True, kerb=0, pavement=0, step=4):
    """Road strip from a centre line of map points; kerb: height, pavement: width on both sides.  Returns parts."""
    total = sum((Vector(b) - Vector(a)).length for a, b in zip(line, line[1:]))
    fine = [p for i in range(math.ceil(total / step)) for p in along(line, i * step, step)[:1]] + [Vector(line[-1])]
    w = width / 2
    parts = [mottle(strip(fine, w - i * width / 4, w - (i + 1) * width / 4, 0, 0, "asphalt"), ["asphalt_patch"], .2, i) for i in range(4)]
    if edges:
        parts += [strip(fine, s * (w - .22) + .06, s * (w - .22) - .06, .012, .012, "marking") for s in (1, -1)]
    if centre == "dash":
        parts += [strip(along(line, d, 2.4), .07, -.07, .012, .012, "marking") for d in range(2, int(total) - 2, 6)]
    for s in (1, -1):
        if kerb:
            a, b = (w, w + .16) if s > 0 else (-w - .16, -w)
            parts.append(strip(fine, b, a, kerb, kerb, "kerb"))
            parts.append(strip(fine, w, w - .02, kerb, 0, "kerb") if s > 0 else strip(fine, -w + .02, -w, 0, kerb, "kerb"))
        if pavement:
            a, b = (w + .16, w + .16 + pavement) if s > 0 else (-w - .16 - pavement, -w - .16)
            parts.append(strip(fine, b, a, kerb, kerb, "pavement"))
    return parts


def pavement_block(x0, y0, x1, y1, corner=2.5, height=.13, slab=1.5, colour="pavement", seed=1):
    """Raised block with rounded corners, pale kerb and mottled slabs.  Everything in town stands on such blocks."""
    def ring(d):
        c, pts = corner - d, []
        for cx, cy, a0 in ((x1 - corner, y1 - corner, 0), (x0 + corner, y1 - corner, 90), (x0 + corner, y0 + corner, 180), (x1 - corner, y0 + corner, 270)):
            pts += [(cx + c * math.cos(math.radians(a0 + 15 * i)), cy + c * math.sin(math.radians(a0 + 15 * i))) for i in range(7)]
        return pts
    a, b, c = ring(0), ring(.025), ring(.18)
    n = len(a)
    vs = [(-y, x, z) for r, z in ((a, -.02), (a, height - .025), (b, height), (c, height)) for x, y in r]
    kerb = faces_object("kerb", vs, [(j * n + i, j * n + (i + 1) % n, (j + 1) * n + (i + 1) % n, (j + 1) * n + i) for j in range(3) for i in range(n)], "kerb", False)
    if kerb.data.polygons[-1].normal.z < 0:
        kerb.data.flip_normals()
    top = flat(c, height, colour, "slabs")
    dice(top, ls=[x0 + slab * i for i in range(1, int((x1 - x0) / slab) + 1)], fs=[-(y0 + slab * i) for i in range(1, int((y1 - y0) / slab) + 1)])
    mottle(top, [colour + "_dark"] if colour + "_dark" in PALETTE else [colour], .3, seed)
    return [kerb, top]


def zebra(x, y, length, width=3.2, across="y"):
    """Crossing centred on (x, y); length: from kerb to kerb."""
    parts, n = [], int(length / 1.0)
    for i in range(n):
        o = -length / 2 + (i + .5) * length / n
        a, b = (width / 2, .27) if across == "y" else (.27, width / 2)
        cx, cy = (x, y + o) if across == "y" else (x + o, y)
        parts.append(flat([(cx - a, cy - b), (cx + a, cy - b), (cx + a, cy + b), (cx - a, cy + b)], .014, "marking"))
    return parts


def _turn(parts, facing, at):
    m = Matrix.Translation(V(*at)) @ Matrix.Rotation(math.radians({"f": 0, "l": 90, "b": 180, "r": -90}[facing]), 4, "Z")
    for p in parts:
        p.data.transform(m)
    return parts


def window(at, w=1.05, h=1.55, facing="f", frame="frame_white", pane="pane", shutters=None, sill=True, bars=True):
    """Frame standing 9 cm off the wall with a sunk pane; shutters: colour."""
    a, b, c, d = w / 2, h / 2, w / 2 + .11, h / 2 + .11
    vs = [(f, s * l, t * u) for f, l, u in ((0, c, d), (.09, c, d), (.09, a, b), (.02, a, b)) for s, t in ((-1, -1), (1, -1), (1, 1), (-1, 1))]
    fs = [(j * 4 + i, j * 4 + (i + 1) % 4, j * 4 + 4 + (i + 1) % 4, j * 4 + 4 + i) for j in range(3) for i in range(4)] + [(12, 13, 14, 15)]
    cols = [frame] * 12 + [pane]
    if bars:
        for x0, x1, y0, y1 in ((-.03, .03, -b, b), (-a, a, b * .28, b * .28 + .05)):
            k = len(vs)
            vs += [(.045, x0, y0), (.045, x1, y0), (.045, x1, y1), (.045, x0, y1)]
            fs.append((k, k + 1, k + 2, k + 3))
            cols.append(frame)
    parts = [faces_object("window", vs, fs, cols, False)]
    if sill:
        parts.append(box((.22, w + .36, .08), (.09, 0, -d - .03), "stone", 0))
    if shutters:
        parts += [box((.06, w * .48, h + .1), (.05, s * (w * .74 + .10), 0), shutters, 0) for s in (1, -1)]
    return _turn(parts, facing, at)


def awning(at, width, colours, deep=1.3, drop=.6, stripes=10):
    """Striped cloth over a shop window, with a hanging edge."""
    f, l, u = at
    vs, fs, cols = [], [], []
    for i in range(stripes):
        y0, y1 = l - width / 2 + width * i / stripes, l - width / 2 + width * (i + 1) / stripes
        k = len(vs)
        vs += [(f, y0, u), (f, y1, u), (f + deep, y1, u - drop), (f + deep, y0, u - drop), (f + deep + .01, y1 - .03, u - drop - .22), (f + deep + .01, y0 + .03, u - drop - .22)]
        fs += [(k, k + 3, k + 2, k + 1), (k + 3, k + 5, k + 4, k + 2), (k + 1, k + 2, k + 3, k), (k + 2, k + 4, k + 5, k + 3)]
        cols += [colours[i % len(colours)]] * 4
    bm_ob = faces_object("awning", vs + [(a - .012, b, c - .012) for a, b, c in vs],
                         [f_ if i % 4 < 2 else tuple(x + len(vs) for x in f_) for i, f_ in enumerate(fs)], cols, False)
    return [bm_ob]


def house(width=8, depth=9, storeys=3, bays=3, wall="plaster_cream", roof="gable", tiles="roof_tile", shop=None, sign="", cloth=None,
          shutters=None, balconies=(), seed=1, sides="lr", name="house"):
    """Town house from a short description, facade on f = 0 looking forward.
    shop: colour of the shop front; cloth: two awning colours; balconies: [(storey, bay)...]."""
    rnd = random.Random(seed)
    g, s, back = (3.7 if shop else 3.2), 3.0, -depth
    top = g + s * (storeys - 1)
    rise = depth * .36 if roof == "gable" else 0
    line = [(0, 0), (0, top), (back / 2, top + rise), (back, top), (back, 0)] if rise else [(0, 0), (0, top + .7), (back, top + .7), (back, 0)]
    walls = dice(extrude(line, width, wall, 0), us=[.5, 1.6, g] + [g + s * i for i in range(1, storeys)], ls=(-width / 4, 0, width / 4), fs=(back / 2,))
    parts = [walls, box((depth + .12, width + .12, .5), (back / 2, 0, .25), "stone", .03), box((.16, width + .1, .20), (.03, 0, g), "stone", .03)]
    pane = lambda: "pane_warm" if rnd.random() < .16 else "pane"
    step = width / bays
    for k in range(1, storeys):
        u = g + s * (k - 1) + 1.58
        for b in range(bays):
            l = -width / 2 + step * (b + .5)
            if (k, b) in balconies:
                parts += window((0, l, u - .30), 1.25, 2.15, pane=pane(), sill=False, shutters=shutters)
                parts.append(box((1.0, step * .86, .14), (.5, l, u - 1.50), "stone", .02))
                h, w = u - 1.43, step * .41
                for z in (.12, .98):
                    parts.append(tube([(.05, l - w, h + z), (.95, l - w, h + z), (.95, l + w, h + z), (.05, l + w, h + z)], .028, "iron", 4))
                for i in range(11):
                    parts.append(faces_object("bar", [(.95, l - w + 2 * w * i / 10 - .014, h), (.95, l - w + 2 * w * i / 10 + .014, h), (.95, l - w + 2 * w * i / 10 + .014, h + .98), (.95, l - w + 2 * w * i / 10 - .014, h + .98)], [(0, 1, 2, 3)], "iron", False))
                parts.append(box((.2, w * 1.2, .2), (.98, l, h + .86), "wood", 0))
                parts += [blob((1.0, l + w * x, h + 1.02), .19, c, 1, rnd) for x, c in ((-.4, "leaf"), (0, "flower"), (.4, "leaf"))]
            else:
                parts += window((0, l, u), pane=pane(), shutters=shutters)
        for side in sides:
            for f in (back * .28, back * .72):
                parts += window((f, width / 2 if side == "l" else -width / 2, u), .95, 1.45, side, pane=pane(), bars=True)
    if shop:
        parts += shop_front(width, g, shop, sign, cloth, rnd)
    else:
        parts += door((0, -width / 2 + step * .5, 0)) + [w for b in range(1, bays) for w in window((0, -width / 2 + step * (b + .5), 1.85), pane=pane(), shutters=shutters)]
    if rise:
        e, t, sl = .55, .16, rise / (depth / 2)
        rf = extrude([(e, top - e * sl + .04), (e, top - e * sl + t + .04), (back / 2, top + rise + t + .05), (back - e, top - e * sl + t + .04), (back - e, top - e * sl + .04), (back / 2, top + rise + .04)], width + .5, tiles, 0)
        dice(rf, ls=[-width / 2 + i * 1.3 for i in range(int(width / 1.3) + 1)], fs=[back * i / 10 for i in range(11)])
        parts += [mottle(rf, [tiles + "_dark"], .28, seed), box((.14, width + .2, .16), (e + .02, 0, top - e * sl + .06), "frame_white", .02)]
        l = width * rnd.choice((-.3, .3))
        parts += [box((.6, .9, 1.7), (back * .62, l, top + rise * .95), "brick", .03), box((.72, 1.02, .12), (back * .62, l, top + rise * .95 + .87), "stone", .0)]
        parts += [lathe([(.11, 0), (.09, .32), (.0, .3)], "roof_tile", (back * .62, l + x, top + rise * .95 + .9), "u", 6) for x in (-.22, .22)]
    else:
        parts += [box((.34, width + .3, .22), (.08, 0, top + .30), "stone", .04), box((depth + .2, width + .2, .14), (back / 2, 0, top + .74), "stone", .03)]
    return join(name, parts)


def door(at, colour="door_green", w=1.05, h=2.25):
    f, l, u = at
    return [box((.16, w + .3, h + .18), (f + .02, l, u + h / 2 + .27), "stone", .02), box((.06, w, h), (f + .10, l, u + h / 2 + .2), colour, .01),
            box((.02, w * .6, h * .3), (f + .135, l, u + h * .78 + .1), "pane", 0), box((.55, w + .5, .18), (f + .25, l, u + .09), "stone", .02),
            box((.05, .05, .14), (f + .15, l + w * .36, u + h * .5 + .1), "chrome", 0)]


def shop_front(width, g, colour, sign, cloth, rnd):
    w = width - .7
    parts = [box((.16, w, .55), (.10, 0, .28), colour, .02), box((.24, w + .2, .62), (.12, 0, g - .48), colour, .03), box((.34, w + .36, .10), (.15, 0, g - .13), "frame_white", .02),
             text(sign, .40, (.255, 0, g - .48), "cream", "f")]
    cells, dw = 4, 1.25
    posts = [-w / 2 + .1, -w / 2 + .1 + (w - dw) / 2, w / 2 - .1 - (w - dw) / 2, w / 2 - .1]
    parts += [box((.22, .2, g - .8), (.10, l, (g - .8) / 2), colour, .02) for l in posts]
    for a, b in ((posts[0], posts[1]), (posts[2], posts[3])):
        c, pw = (a + b) / 2, b - a - .2
        parts += [box((.03, pw, g - 1.35), (.03, c, g / 2 - .1), "pane", 0), box((.07, pw, .07), (.07, c, g - 1.35), colour, 0), box((.02, pw, .42), (.045, c, g - 1.06), "pane_warm", 0)]
        for i in range(4):   # goods in the window
            h = rnd.uniform(.25, .55)
            parts.append(box((.03, pw * .16, h), (.05, a + .1 + pw * (i + .5) / 4, .56 + h / 2), rnd.choice(["coral", "cream", "shop_mustard", "mint", "flower"]), 0))
    parts += [box((.05, dw - .25, 2.25), (.04, 0, 1.15), colour, .01), box((.02, dw - .55, 1.4), (.075, 0, 1.45), "pane", 0), box((.04, .04, .5), (.10, dw * .28, 1.2), "chrome", 0)]
    if cloth:
        parts += awning((.24, 0, g - .82), w - .1, cloth)
    return parts


def blob(at, radius, colour, detail=2, rnd=random, squash=.85):
    bm = bmesh.new()
    bmesh.ops.create_icosphere(bm, subdivisions=detail, radius=radius)
    for v in bm.verts:
        v.co *= rnd.uniform(.88, 1.12)
        v.co.z *= squash
        v.co += V(*at)
    return mesh_object("blob", bm, colour)


def tree(height=6.5, spread=2.1, colours=("leaf", "leaf_dark"), seed=1, name="tree"):
    """Trunk and a crown of overlapping lumps; light colours on top, dark below."""
    rnd = random.Random(seed)
    h = height - spread * 1.15
    parts = [tube([(0, 0, 0), (.05, .03, h * .5), (0, 0, h)], .13 + height * .008, "bark", 6), tube([(0, 0, h * .62), (.3, spread * .45, h * .98)], .07, "bark", 5), tube([(0, 0, h * .7), (-.2, -spread * .45, h)], .07, "bark", 5)]
    for i in range(5):
        a = i * 2 * math.pi / 5 + rnd.uniform(-.3, .3)
        parts.append(blob((spread * .52 * math.cos(a), spread * .52 * math.sin(a), h + rnd.uniform(-.1, .35)), spread * rnd.uniform(.5, .62), colours[1 if i % 2 else 0], 2, rnd))
    parts += [blob((.2, -.1, h + spread * .62), spread * .66, colours[0], 2, rnd), blob((-.25, .35, h + spread * .98), spread * .42, colours[0], 2, rnd)]
    return join(name, parts, smooth=75)


def street_lamp(height=4.6, name="street_lamp"):
    h = height
    return join(name, [lathe([(.15, 0), (.15, .25), (.08, .4), (.055, 1.1), (.045, h - .5), (0, h - .5)], "iron", steps=8, axis="u"),
                       tube([(0, 0, h - .6), (.05, 0, h - .12), (.35, 0, h + .08), (.72, 0, h - .02)], .03, "iron", 5),
                       lathe([(0, .22), (.07, .18), (.23, .0), (.21, -.02)], "iron", (.74, 0, h - .2), "u", 8), lathe([(.17, 0), (.13, -.2), (0, -.24)], "pane_warm", (.74, 0, h - .2), "u", 8)])


def road_sign(kind="round", colour="rescue_blue", words="P", height=2.5, name="sign"):
    """kind: round, square or triangle plate on a post."""
    n = {"round": 16, "square": 4, "triangle": 3}[kind]
    a0, r = {"round": 0, "square": math.pi / 4, "triangle": math.pi / 2}[kind], .36 if kind != "square" else .44
    parts = [tube([(0, 0, 0), (0, 0, height)], .032, "steel", 6)]
    for f, k, c in ((.04, 1, "marking"), (.05, .88, colour)):
        parts.append(faces_object("plate", [(f, r * k * math.cos(a0 + 2 * math.pi * i / n), height - .3 + r * k * math.sin(a0 + 2 * math.pi * i / n)) for i in range(n)], [tuple(range(n))], c, False))
    parts.append(faces_object("back", [(.03, r * math.cos(a0 - 2 * math.pi * i / n), height - .3 + r * math.sin(a0 - 2 * math.pi * i / n)) for i in range(n)], [tuple(range(n))], "steel", False))
    return join(name, parts + [text(words, .36 if len(words) < 2 else .2, (.056, 0, height - .3), "marking", "f")])


def planter(name="planter", seed=1):
    rnd = random.Random(seed)
    return join(name, [box((.6, 1.5, .5), (0, 0, .25), "stone", .04)] + [blob((rnd.uniform(-.1, .1), -.55 + i * .28, .58), .2, ("leaf", "flower", "leaf_dark")[i % 3], 1, rnd) for i in range(5)])


def person(coat="shop_blue", trousers="trim_black", skin="skin", hair="hair", height=1.75, band=None, wave=False, name="person"):
    """Simple passer-by of about 300 triangles, standing, looking forward."""
    parts = []
    for s in (1, -1):
        parts += [tube([(0, s * .09, .05), (.01, s * .10, .45), (0, s * .09, .88)], .078, trousers, 6), box((.27, .11, .09), (.04, s * .10, .045), "seat", 0)]
        up = wave and s > 0
        arm = [(0, s * .19, 1.40), (.04, s * .30, 1.50 if up else 1.14), (.10, s * (.36 if up else .26), 1.80 if up else .90)]
        parts += [tube(arm, .05, coat, 6), lathe([(0, -.05), (.045, 0), (0, .05)], skin, arm[2], "u", 6)]
    torso = lathe([(.15, .80), (.165, .92), (.175, 1.10), (.20, 1.20), (.205, 1.36), (.13, 1.46), (.05, 1.50)], [coat, coat, band or coat, coat, coat, coat], axis="u", steps=10)
    torso.data.transform(Matrix.Diagonal((1, .68, 1, 1)))
    parts += [torso, lathe([(.05, -.20), (.05, -.12), (.095, -.08), (.115, .01), (.09, .10), (0, .13)], skin, (.01, 0, 1.64), "u", 10),
              lathe([(0, -.10), (.10, -.09), (.12, .0), (.125, .05), (.095, .125), (0, .155)], hair, (-.026, 0, 1.64), "u", 9)]
    ob = join(name, parts, smooth=60)
    ob.data.transform(Matrix.Scale(height / 1.78, 4))
    return ob


def bench(name="bench"):
    return join(name, [box((.13, 1.7, .05), (.17 - i * .16, 0, .46), "wood", .0) for i in range(3)] + [box((.04, 1.7, .13), (-.27, 0, .62 + i * .18), "wood", 0) for i in range(2)]
                + [box((.5, .06, .44), (0, s * .7, .22), "iron", 0) for s in (1, -1)] + [box((.05, .06, .5), (-.25, s * .7, .66), "iron", 0) for s in (1, -1)])
