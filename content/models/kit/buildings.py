"""Houses and the town's landmarks, facade on f = 0 looking forward."""
from .street import *


def _turn(parts, facing, at):
    m = Matrix.Translation(V(*at)) @ Matrix.Rotation(math.radians({"f": 0, "l": 90, "b": 180, "r": -90}[facing]), 4, "Z")
    for p in parts:
        p.data.transform(m)
    return parts


def fields(shapes, facing="f", at=(0, 0, 0)):
    """Painted fields on a wall: (metres before it, colour, corners (l, u) counter-clockwise)."""
    vs = [(out, l, u) for out, _, ring in shapes for l, u in ring]
    ends = [sum(len(ring) for *_, ring in shapes[:i]) for i in range(len(shapes) + 1)]
    return _turn([faces_object(
        "paint", vs,
        [tuple(range(a, b)) for a, b in zip(ends, ends[1:])],
        [colour for _, colour, _ in shapes], False)], facing, at)


def field(l0, l1, u0, u1):
    return [(l0, u0), (l1, u0), (l1, u1), (l0, u1)]


def bar(l0, u0, l1, u1, wide=.16):
    """A beam's front, from left to right or upwards."""
    n = Vector((u0 - u1, l1 - l0)).normalized() * wide / 2
    return [(l0 - n.x, u0 - n.y), (l1 - n.x, u1 - n.y), (l1 + n.x, u1 + n.y), (l0 + n.x, u0 + n.y)]


def window(at, w=1.05, h=1.55, facing="f", frame="frame_white", pane="pane", shutters=None, sill=True, bars=True, flat=LOW):
    """Frame standing 9 cm off the wall with a sunk pane; shutters: colour; flat: only painted on, for backs and far houses."""
    a, b, c, d = w / 2, h / 2, w / 2 + .11, h / 2 + .11
    if flat:
        flats = (
            [(.03, -c, c, -d, d, frame), (.045, -a, a, -b, b, pane)]
            + ([(.055, -.03, .03, -b, b, frame), (.055, -a, a, b * .28, b * .28 + .05, frame)] if bars and not LOW else [])
            + [(.05, s * (w * .74 + .1) - w * .24, s * (w * .74 + .1) + w * .24, -d, d, shutters) for s in (1, -1) if shutters]
        )
        return _turn([faces_object(
            "window",
            [(f, l, u) for f, l0, l1, u0, u1, _ in flats for l, u in ((l0, u0), (l1, u0), (l1, u1), (l0, u1))],
            [tuple(range(4 * i, 4 * i + 4)) for i in range(len(flats))],
            [f[5] for f in flats], False)], facing, at)
    vs = [
        (f, s * l, t * u)
        for f, l, u in ((0, c, d), (.09, c, d), (.09, a, b), (.02, a, b))
        for s, t in ((-1, -1), (1, -1), (1, 1), (-1, 1))
    ]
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
    w, out, low = width / 2, f + deep, u - drop
    vs, fs, cols = [], [], []
    for i in range(stripes):
        y0, y1, k = l - w + width * i / stripes, l - w + width * (i + 1) / stripes, len(vs)
        vs += [(f, y0, u), (f, y1, u), (out, y1, low), (out, y0, low), (out + .01, y1 - .03, low - .22), (out + .01, y0 + .03, low - .22)]
        fs += [(k, k + 3, k + 2, k + 1), (k + 3, k + 5, k + 4, k + 2)]
        cols += [colours[i % len(colours)]] * 2
    k = len(vs)
    vs += [
        (f, l - w, u - .015), (f, l + w, u - .015), (out, l + w, low - .015),
        (out, l - w, low - .015), (out - .005, l + w, low - .2), (out - .005, l - w, low - .2),
    ]
    return [faces_object("awning", vs, fs + [(k, k + 1, k + 2, k + 3), (k + 3, k + 2, k + 4, k + 5)], cols + [colours[0]] * 2, False)]


def gable_roof(width, depth, top, tiles="roof_tile", seed=1, eaves=.55):
    """Tiled roof, its ridge along the facade, over walls that end at height top."""
    e, t, back = eaves, .16, -depth
    rise = depth * .36
    sl = rise / (depth / 2)
    roof = extrude(
        [(e, top - e * sl + .04), (e, top - e * sl + t + .04), (back / 2, top + rise + t + .05),
         (back - e, top - e * sl + t + .04), (back - e, top - e * sl + .04), (back / 2, top + rise + .04)],
        width + .5, tiles, 0)
    if not LOW:
        dice(roof, ls=[-width / 2 + i * 2.4 for i in range(int(width / 2.4) + 1)], fs=[back * i / 4 for i in range(5)])
    return [mottle(roof, [tiles + "_dark"], .28, seed), box((.14, width + .2, .16), (e + .02, 0, top - e * sl + .06), "frame_white", 0)]


def dormer(l, top, depth, colour, tiles, wide=1.9):
    """A gabled window in the slope of a roof that rises from height top."""
    slope, f, w = .72, -.35, wide / 2
    low, eaves = top - f * slope + .2, top - f * slope + 1.5
    ridge, o = eaves + w * .8, .22
    back = lambda u: -(u - top - .2) / slope
    vs = [
        (f, l - w, low), (f, l + w, low), (f, l + w, eaves), (f, l, ridge), (f, l - w, eaves),
        (back(eaves), l - w, eaves), (back(eaves), l + w, eaves),
    ]
    e = eaves - o * .8
    vs += [
        (f + .3, l - w - o, e), (f + .3, l, ridge + .04), (back(ridge), l, ridge + .04), (back(e), l - w - o, e),
        (f + .3, l + w + o, e), (back(e), l + w + o, e),
    ]
    return [
        faces_object(
            "dormer", vs,
            [(0, 1, 2, 3, 4), (0, 4, 5), (1, 6, 2), (7, 8, 9, 10), (8, 11, 12, 9)],
            [colour] * 3 + [tiles] * 2, False),
        *window((f, l, low + .72), wide * .42, 1.05, flat=True, bars=False),
    ]


def chimney(at):
    f, l, u = at
    return (
        [box((.6, .9, 1.7), (f, l, u), "brick", 0), box((.72, 1.02, .12), (f, l, u + .87), "stone", 0)]
        + [lathe([(.11, 0), (.09, .32), (.0, .3)], "roof_tile", (f, l + x, u + .9), "u", 6) for x in (-.22, .22)]
    )


def plinth(width, depth):
    """Leans against the walls, so that no gap opens above it."""
    foot, top = [
        [(f, l, u) for f, l in (
            (out, -width / 2 - out), (out, width / 2 + out),
            (-depth - out, width / 2 + out), (-depth - out, -width / 2 - out),
        )]
        for out, u in ((.06, 0), (.002, .52))
    ]
    return faces_object("plinth", foot + top, [(i, (i + 1) % 4, 4 + (i + 1) % 4, 4 + i) for i in range(4)], "stone", False)


def house(width=8, depth=9, storeys=3, bays=3, wall="plaster_cream", roof="gable", tiles="roof_tile", shop=None, sign="", cloth=None,
          shutters=None, balconies=(), seed=1, name="house", murals={}):
    """Town house from a short description, facade on f = 0 looking forward.
    shop: colour of the shop front; cloth: two awning colours; balconies: [(storey, bay)...];
    murals: paintings on its left (1) and right (-1) side, by sights.mural()."""
    g, s, back = (3.7 if shop else 3.2), 3.0, -depth
    top = g + s * (storeys - 1)
    rise = depth * .36 if roof == "gable" else 0
    if LOW:
        return far_house(
            width, depth, storeys, bays, wall, tiles, shop, cloth, shutters, name, seed, balconies,
            (gable_marks(width, depth, top, seed, shop, sign, murals) + dormers(width, depth, top, seed, wall, tiles)
             if rise else []))
    rnd, panes = random.Random(seed), lit_panes(storeys, bays, seed)
    line = (
        [(0, 0), (0, top), (back / 2, top + rise), (back, top), (back, 0)] if rise
        else [(0, 0), (0, top + .7), (back, top + .7), (back, 0)]
    )
    walls = dice(
        extrude(line, width, wall, 0),
        us=[.5, 1.6, g] + [g + s * i for i in range(1, storeys)],
        ls=(-width / 4, 0, width / 4), fs=(back / 2,))
    parts = [walls, plinth(width, depth), box((.16, width + .1, .20), (.03, 0, g), "stone", 0)]
    step = width / bays
    for k in range(1, storeys):
        u = g + s * (k - 1) + 1.58
        for b in range(bays):
            l = -width / 2 + step * (b + .5)
            if (k, b) in balconies:
                parts += window((0, l, u - .30), 1.25, 2.15, pane=panes[k][b], sill=False, shutters=shutters) + balcony(l, u, step, rnd)
            else:
                parts += window((0, l, u), pane=panes[k][b], shutters=shutters, flat=k > 1)
        parts += plain_sides(width, back, u, bays)
    if shop:
        parts += shop_front(width, g, shop, sign, cloth, rnd)
    else:
        parts += door((0, -width / 2 + step * .5, 0)) + [
            w
            for b in range(1, bays)
            for w in window((0, -width / 2 + step * (b + .5), 1.85), pane=panes[0][b], shutters=shutters)
        ]
    parts += plain_sides(width, back, 1.95, bays, not shop, True)
    if rise:
        parts += (
            gable_marks(width, depth, top, seed, shop, sign, murals)
            + dormers(width, depth, top, seed, wall, tiles)
            + gable_roof(width, depth, top, tiles, seed)
            + chimney((back * .62, chimney_side(width, seed), top + rise * .95))
        )
    else:
        parts += [
            box((.34, width + .3, .22), (.08, 0, top + .30), "stone", .04),
            box((depth + .2, width + .2, .14), (back / 2, 0, top + .74), "stone", .03),
        ]
    return solid(join(name, parts), ((depth + .1, width, top), (back / 2, 0, top / 2)))


def lit_panes(storeys, bays, seed):
    """Colours of the front windows of each storey: one in four is lit."""
    rnd = random.Random(23 * seed)
    return [[rnd.choice(("pane_warm", "pane", "pane", "pane")) for _ in range(bays)] for _ in range(storeys)]


def chimney_side(width, seed):
    return width * random.Random(19 * seed).choice((-.3, .3))


def balcony(l, u, step, rnd):
    """In front of the window with this centre, with flowers; from afar without its bars."""
    h, w = u - 1.43, step * .41
    parts = [box((1.0, step * .86, .14), (.5, l, u - 1.50), "stone", .02), box((.2, w * 1.2, .2), (.98, l, h + .86), "wood", 0)]
    parts += [
        tube([(.05, l - w, h + z), (.95, l - w, h + z), (.95, l + w, h + z), (.05, l + w, h + z)], .028, "iron", 4)
        for z in (.12, .98)
    ]
    for i in range(0 if LOW else 11):
        parts.append(faces_object(
            "bar",
            [(.95, l - w + 2 * w * i / 10 - .014, h), (.95, l - w + 2 * w * i / 10 + .014, h),
             (.95, l - w + 2 * w * i / 10 + .014, h + .98), (.95, l - w + 2 * w * i / 10 - .014, h + .98)],
            [(0, 1, 2, 3)], "iron", False))
    return parts + [blob((1.0, l + w * x, h + 1.02), .19, c, 1, rnd) for x, c in ((-.4, "leaf"), (0, "flower"), (.4, "leaf"))]


def plain_sides(width, back, u, bays, gables=True, door=False):
    """Painted windows on the gables and the back of a house, where a door leads to the garden."""
    got = []
    for f in (back * .3, back * .7) if gables else ():
        got += (
            window((f, width / 2, u), .95, 1.45, "l", flat=True, bars=False)
            + window((f, -width / 2, u), .95, 1.45, "r", flat=True, bars=False)
        )
    for b in range(bays):
        l = -width / 2 + width * (b + .5) / bays
        got += (
            window((back, l, 1.14), 1, 2.06, "b", "stone", "door_green", flat=True, bars=False) if door and b == 0
            else window((back, l, u), .95, 1.45, "b", flat=True, bars=False)
        )
    return got


def gable_marks(width, depth, top, seed, shop, sign, murals):
    """What the years have left on the sides of a house: ivy between the windows, or a shop's name in faded paint."""
    rnd, got = random.Random(7 * seed), []
    for side, facing in ((1, "l"), (-1, "r")):
        kind = rnd.random()
        at, painted = (-depth / 2, side * width / 2, 0), murals.get(side)
        got += gable_dress(depth, top, random.Random(13 * seed + side), painted or kind < (.2 if shop else .45), facing, at)
        if painted:                           # around the windows
            got += fields(painted(depth - .1, top), facing, at) + _turn([
                w
                for l in (-.2 * depth, .2 * depth)
                for u in [1.95] + [top - 1.42 - 3 * k for k in range(round((top - 3.2) / 3))]
                for w in window((.08, l, u), .95, 1.45, flat=True, bars=False)
            ], facing, at)
            continue
        if kind < (.2 if shop else .45):
            high = rnd.uniform(.6, 1.05) * top
            rows = [
                (u * high, half * rnd.uniform(.8, 1.2), rnd.uniform(-.25, .25))
                for u, half in ((0, 2), (.17, 1.6), (.36, 1), (.55, 1.1), (.76, 1.2), (.92, .8), (1, .2))
            ]
            across = ((.06, -1), (.06, 1)) if LOW else ((.03, -1), (.3, 0), (.03, 1))
            lines, n = rows[::2] if LOW else rows, len(across)
            vs = [(out, l * half + aside, u) for u, half, aside in lines for out, l in across]
            fs = [(k + i, k + i + 1, k + i + n + 1, k + i + n) for k in range(0, n * (len(lines) - 1), n) for i in range(n - 1)]
            ivy = [faces_object("ivy", vs, fs, "leaf_dark", False)]
            for u, half, aside in [] if LOW else rows[1:-1]:          # younger leaves
                l, r = aside + rnd.uniform(-.6, .6) * half, rnd.uniform(.3, .6)
                ivy.append(faces_object(
                    "ivy",
                    [(.34, l + r * math.cos(a), u + r * math.sin(a)) for a in (math.pi * i / 3 + .4 for i in range(6))],
                    [tuple(range(6))], "leaf", False))
            got += _turn(ivy, facing, (-depth / 2, side * width / 2, 0))
        elif shop and sign and kind < .6:
            paint = [faces_object("paint", [(.03, -2.6, 0), (.03, 2.6, 0), (.03, 2.6, 1.5), (.03, -2.6, 1.5)], [(0, 1, 2, 3)], shop, False)]
            got += _turn(paint + [text(sign, .8, (.04, 0, .75), "cream", "f")], facing, (-depth / 2, side * width / 2, 1.5))
    return got


def dormers(width, depth, top, seed, wall, tiles):
    """Dormers in the roofs of two houses in five."""
    rnd = random.Random(17 * seed)
    many = rnd.choice((0, 0, 0, 1, 2))
    return [
        part
        for l in ((), (0,), (-width * .24, width * .24))[many]
        for part in dormer(l, top, depth, wall, tiles + "_dark", (0, 2.6, 1.8)[many])
    ]


def gable_dress(depth, top, rnd, has_ivy, facing, at):
    """Boards or tiles below the ridge with the attic's window; some walls have beams, or a chimney of their own."""
    w, rise, kind = depth / 2, depth * .36, rnd.random()
    shapes = [(
        .012, rnd.choice(("wood", "roof_tile_dark", "frame_white", "plaster_white", "stone")),
        [(-w, top), (w, top), (0, top + rise)],
    )]
    got = window((0, 0, top + 1.15), .8, 1.05, flat=True, bars=False)
    if not has_ivy and kind < .35:
        low = top - 2.7
        shapes += [
            (.02, "bark", each)
            for each in (
                bar(-w, low, w, low, .22),
                bar(-.05, low, -.05, top, .2),
                bar(-w + .1, low, -3.1 * w / 4.7, top, .2),
                bar(3.1 * w / 4.7, top, w - .1, low, .2),
                bar(-w, top, w, top, .22),
            )
        ]
    elif not has_ivy and kind < .52:
        high = rise + 1.1
        got = [box((.34, 1.3, top), (.17, 0, top / 2), "brick", 0), box((.8, .9, high), (-.06, 0, top + high / 2), "brick", 0)]
    return fields(shapes, facing, at) + _turn(got, facing, at)


def far_house(width, depth, storeys, bays, wall, tiles, shop, cloth, shutters, name, seed=1, balconies=(), more=()):
    """The same house from afar or for weak machines: flat windows, 200 triangles."""
    g, top, back = (3.7 if shop else 3.2), (3.7 if shop else 3.2) + 3 * (storeys - 1), -depth
    rise, w, step, e = depth * .36, width / 2, width / bays, .5
    panes = lit_panes(storeys, bays, seed)
    vs, fs, cols = [], [], []

    def sheet(corners, colour):
        fs.append(tuple(range(len(vs), len(vs) + len(corners))))
        vs.extend(corners)
        cols.append(colour)

    def panel(f, l0, l1, u0, u1, colour):
        sheet([(f, l0, u0), (f, l1, u0), (f, l1, u1), (f, l0, u1)], colour)
    panel(0, -w, w, 0, top, wall)
    panel(.11, -w, w, g - .1, g + .1, "stone")
    sheet([(back, w, 0), (back, -w, 0), (back, -w, top), (back, w, top)], wall)
    sheet([(0, w, 0), (back, w, 0), (back, w, top), (back / 2, w, top + rise), (0, w, top)], wall)
    sheet([(0, -w, top), (back / 2, -w, top + rise), (back, -w, top), (back, -w, 0), (0, -w, 0)], wall)
    drop, o = e * rise / (depth / 2), w + .25
    ridge = [(back / 2, o, top + rise + .2), (back / 2, -o, top + rise + .2)]
    for f, flip in ((e, 1), (back - e, -1)):
        eaves = [(f, -o, top - drop + .15), (f, o, top - drop + .15)]
        sheet((eaves + ridge)[::flip], tiles)
        sheet(([(f, -o, top - drop), (f, o, top - drop)] + eaves[::-1])[::flip], "frame_white")
        sheet([
            (f, o, top - drop), (f, -o, top - drop),
            (f * 0 if flip > 0 else back, -w, top), (f * 0 if flip > 0 else back, w, top),
        ][::flip], tiles + "_dark")
    for s in (1, -1):
        sheet([
            (e, s * o, top - drop), (back / 2, s * o, top + rise), (back - e, s * o, top - drop),
            (back - e, s * o, top - drop + .15), (back / 2, s * o, top + rise + .2), (e, s * o, top - drop + .15),
        ][::s], tiles)
    for k in range(0 if not shop else 1, storeys):
        u = 1.85 if k == 0 else g + 3 * (k - 1) + 1.58
        for b in range(bays):
            l = -w + step * (b + .5)
            if k == 0 and b == 0:
                panel(.04, l - .7, l + .7, 0, 2.6, "stone")
                panel(.06, l - .5, l + .5, .2, 2.4, "door_green")
                continue
            if shutters:
                panel(.03, l - 1.15, l + 1.15, u - .85, u + .85, shutters)
            panel(.05, l - .62, l + .62, u - .87, u + .87, "frame_white")
            panel(.07, l - .5, l + .5, u - .75, u + .75, panes[k][b])
    if shop:
        panel(.05, -w + .3, w - .3, 0, g - .1, shop)
        for s in (1, -1):
            panel(.07, s * (w + .4) / 2 - (w - 1.2) / 2, s * (w + .4) / 2 + (w - 1.2) / 2, .6, g - 1, "pane")
        panel(.07, -.45, .45, .5, 2.2, "pane")
    parts = [
        faces_object(name, vs, fs, cols, False),
        plinth(width, depth),
        *plain_sides(width, back, 1.95, bays, not shop, True),
        *[p for k in range(1, storeys) for p in plain_sides(width, back, g + 3 * (k - 1) + 1.58, bays)],
        box((.6, .9, 1.7), (back * .62, chimney_side(width, seed), top + rise * .95), "brick", 0),
    ]
    parts += more
    for k, b in balconies:
        parts += balcony(-w + step * (b + .5), g + 3 * (k - 1) + 1.58, step, random.Random(seed))
    if cloth:
        parts += awning((.1, 0, g - .82), width - .8, cloth)
    return solid(join(name, parts), ((depth + .1, width, top), (back / 2, 0, top / 2)))


def door(at, colour="door_green", w=1.05, h=2.25):
    f, l, u = at
    return [
        box((.16, w + .3, h + .18), (f + .02, l, u + h / 2 + .27), "stone", .02),
        box((.06, w, h), (f + .10, l, u + h / 2 + .2), colour, .01),
        box((.02, w * .6, h * .3), (f + .135, l, u + h * .78 + .1), "pane", 0),
        box((.55, w + .5, .18), (f + .25, l, u + .09), "stone", .02),
        box((.05, .05, .14), (f + .15, l + w * .36, u + h * .5 + .1), "chrome", 0),
    ]


def shop_front(width, g, colour, sign, cloth, rnd):
    w = width - .7
    parts = [
        box((.16, w, .55), (.10, 0, .28), colour, 0),
        box((.24, w + .2, .62), (.12, 0, g - .48), colour, 0),
        box((.34, w + .36, .10), (.15, 0, g - .13), "frame_white", 0),
        text(sign, .40, (.255, 0, g - .48), "cream", "f"),
    ]
    cells, dw = 4, 1.25
    posts = [-w / 2 + .1, -w / 2 + .1 + (w - dw) / 2, w / 2 - .1 - (w - dw) / 2, w / 2 - .1]
    parts += [box((.22, .2, g - .8), (.10, l, (g - .8) / 2), colour, 0) for l in posts]
    for a, b in ((posts[0], posts[1]), (posts[2], posts[3])):
        c, pw = (a + b) / 2, b - a - .2
        parts += [
            box((.03, pw, g - 1.35), (.03, c, g / 2 - .1), "pane", 0),
            box((.07, pw, .07), (.07, c, g - 1.35), colour, 0),
            box((.02, pw, .42), (.045, c, g - 1.06), "pane_warm", 0),
        ]
        for i in range(4):   # goods in the window
            h = rnd.uniform(.25, .55)
            parts.append(box(
                (.03, pw * .16, h), (.05, a + .1 + pw * (i + .5) / 4, .56 + h / 2),
                rnd.choice(["coral", "cream", "shop_mustard", "mint", "flower"]),
                0))
    parts += [
        box((.05, dw - .25, 2.25), (.04, 0, 1.15), colour, 0),
        box((.02, dw - .55, 1.4), (.075, 0, 1.45), "pane", 0),
        box((.04, .04, .5), (.10, dw * .28, 1.2), "chrome", 0),
    ]
    if cloth:
        parts += awning((.24, 0, g - .82), w - .1, cloth)
    return parts


def fire_station(gates=4, name="fire_station"):
    """Hall with red gates, an office beside it and a hose tower.  The gates are 4.2 m wide and face forward."""
    w, d, h = gates * 5 + 1, 14, 5.6
    parts = [
        dice(
            extrude([(0, 0), (0, h), (-d / 2, h + d * .36), (-d, h), (-d, 0)], w, "plaster_cream", 0),
            us=(1.2, 4.4),
            ls=[-w / 2 + .5 + 5 * i for i in range(gates + 1)],
            fs=(-d / 2,)),
        plinth(w, d),
        box((.16, w + .1, .16), (.03, 0, 4.62), "stone", .02),
    ]
    parts += gable_roof(w, d, h, seed=4, eaves=.9)
    for i in range(gates):
        l = -w / 2 + 3 + 5 * i
        parts += [box((.24, 4.7, 4.5), (.02, l, 2.25), "frame_white", .03), box((.08, 4.2, 4.2), (.13, l, 2.1), "rescue_red", 0)]
        parts += [box((.02, 4.2, .05), (.175, l, u), "shop_red", 0) for u in (.84, 1.68, 3.36)]
        parts += [box((.02, .74, .52), (.175, l - 1.53 + k * 1.02, 2.52), "pane", 0) for k in range(4)]
        parts += [
            text(str(gates - i), .62, (.18, l, 3.8), "marking", "f"),
            lathe([(0, .24), (.08, .2), (.26, 0), (.22, 0)], "iron", (.5, l, 4.86), "u", 8),
            lathe([(.18, 0), (0, -.1)], "pane_warm", (.5, l, 4.86), "u", 8),
            tube([(.04, l, 5.1), (.5, l, 5.16)], .03, "iron", 4),
        ]
    # dormer with the name
    parts += [
        extrude([(.3, 5.3), (.3, 7.0), (-3.6, 7.0), (-3.6, 5.3)], 10.4, "plaster_white", 0),
        box((.16, 10.8, .2), (.34, 0, 7.08), "frame_white", .02),
        box((4.3, 10.9, .1), (-1.7, 0, 7.12), "roof_tile", 0),
        text("FIRE STATION", .92, (.33, 0, 6.2), "rescue_red", "f"),
    ]
    # hose tower
    o = w / 2 + 2.6
    parts += [
        dice(extrude([(-1, 0), (-1, 14.5), (-6, 14.5), (-6, 0)], 5, "brick", 0, at=o), us=(5, 10)),
        box((5.5, 5.5, .35), (-3.5, o, 14.6), "frame_white", .04),
        lathe([(0, 0), (4.3, 0), (0, 3.8)], "roof_tile", (-3.5, o, 14.75), "u", 4),
    ]
    turn = math.radians(45)
    m = Matrix.Translation(V(-3.5, o, 0)) @ Matrix.Rotation(turn, 4, "Z") @ Matrix.Translation(-V(-3.5, o, 0))
    parts[-1].data.transform(m)
    for u in (4.6, 8.2, 11.8):
        parts += window((-1, o, u), 1.1, 1.7) + window((-3.5, o + 2.5, u), 1.1, 1.7, "l")
    parts += door((-1, o, 0), "rescue_red") + [
        lathe([(1.0, 0), (1.0, .1), (.86, .1), (0, .11)], ["iron", "iron", "frame_white"], (-1, o, 13.5), "f", 16),
        box((.04, .09, .7), (-.86, o, 13.75), "iron", 0),
        box((.04, .5, .09), (-.86, o + .2, 13.5), "iron", 0),
    ]
    # office
    office = house(9, 11, 2, 3, "plaster_peach", seed=6, shutters="door_green")
    office.location = V(-1.2, -w / 2 - 4.5, 0)
    parts.append(office)
    return solid(
        join(name, parts),
        ((d, w, h + 2), (-d / 2, 0, h / 2 + 1)),
        ((5, 5, 15), (-3.5, o, 7.5)),
        ((11, 9, 6.2), (-6.7, -w / 2 - 4.5, 3.1)))


def hospital(name="hospital"):
    """Pale and long, with a red-edged roof over the entrance; 22 m wide."""
    rnd, w, d, f = random.Random(5), 22, 13, 3.5
    parts = [
        dice(
            extrude([(0, 0), (0, 3 * f + .7), (-d, 3 * f + .7), (-d, 0)], w, "plaster_white", 0),
            us=(.6, f, 2 * f, 3 * f), ls=(-8, -4, 0, 4, 8)),
        box((d + .15, w + .15, .6), (-d / 2, 0, .3), "stone", 0),
        box((d + .5, w + .5, .22), (-d / 2, 0, 3 * f + .75), "frame_white", .04),
    ]
    for k in range(3):
        for i in range(8):
            l = -w / 2 + 1.7 + i * (w - 3.4) / 7
            if k or abs(l - 5) > 4.6:
                parts += window((0, l, f * k + 1.95), 2.0, 1.6, sill=False)
                drop = rnd.choice((.3, .5, .9))
                parts.append(box((.01, 2.0, drop), (.05, l, f * k + 2.75 - drop / 2), "cream", 0))
        for x in (-2.2, -5.2, -8.2, -11):
            parts += (
                window((x, w / 2, f * k + 1.95), 1.7, 1.6, "l", sill=False)
                + window((x, -w / 2, f * k + 1.95), 1.7, 1.6, "r", sill=False)
            )
        parts.append(box((.10, w + .06, .16), (.04, 0, f * k + f - .18), "shop_blue" if k == 0 else "stone", 0))
    c = 5
    parts += [box((4.2, 8.4, .42), (2.1, c, 3.45), "frame_white", .06, 2), box((4.26, 8.46, .16), (2.1, c, 3.40), "rescue_red", 0)]
    parts += [lathe([(.16, 0), (.16, 3.3)], "frame_white", (3.8, c + s * 3.9, 0), "u", 10) for s in (1, -1)]
    parts += (
        [box((.06, 5.6, 2.9), (.05, c, 1.5), "pane_warm", 0)]
        + [box((.10, .12, 2.9), (.08, c - 2.8 + i * 1.4, 1.5), "trim_black", 0) for i in range(5)]
        + [box((.1, 5.7, .14), (.08, c, 2.2), "trim_black", 0)]
    )
    parts += [text("HOSPITAL", .95, (3.3, c, 4.25), "rescue_red", "f"), box((.06, 7.0, .07), (3.26, c, 3.74), "steel", 0)]
    parts += [box((.25, 1.7, 1.7), (-.4, 9.2, 3 * f + 1.7), "rescue_blue", .06), text("H", 1.15, (-.265, 9.2, 3 * f + 1.7), "marking", "f")]
    return solid(join(name, parts), ((d, w, 11), (-d / 2, 0, 5.5)), *[((.4, .4, 3.3), (3.8, c + s * 3.9, 1.65)) for s in (1, -1)])


def clock_tower(name="clock_tower"):
    parts = [
        dice(extrude([(-2.3, 0), (-2.3, 17), (2.3, 17), (2.3, 0)], 4.6, "stone", .05), us=(6, 12)),
        box((5.1, 5.1, .4), (0, 0, 17), "frame_white", .05),
        lathe([(0, 0), (3.9, 0), (0, 7.5)], "roof_slate", (0, 0, 17.2), "u", 4),
    ]
    parts[-1].data.transform(Matrix.Rotation(math.radians(45), 4, "Z"))
    parts += [box((.7, .7, 16.9), (f, l, 8.45), "plaster_cream", 0) for f in (-2.05, 2.05) for l in (-2.05, 2.05)]
    parts += [box((4.9, 4.9, .3), (0, 0, u), "frame_white", 0) for u in (3.4, 11.9)]
    for k, side in enumerate("flbr"):
        parts += _turn(
            [w for u in (5.6, 9.2) for w in window((0, 0, u), .8, 1.9, flat=True, bars=False)],
            side,
            [(2.3, 0, 0), (0, 2.3, 0), (-2.3, 0, 0), (0, -2.3, 0)][k])
        clock = [
            lathe([(1.35, 0), (1.35, .12), (1.15, .12), (0, .13)], ["iron", "iron", "frame_white"], (0, 0, 0), "f", 16),
            box((.05, .12, .95), (.17, 0, .4), "iron", 0),
            box((.05, .7, .12), (.17, .3, 0), "iron", 0),
        ]
        at = [(2.3, 0, 14.2), (0, 2.3, 14.2), (-2.3, 0, 14.2), (0, -2.3, 14.2)][k]
        parts += _turn(clock, side, at)
    return solid(join(name, parts + door((2.3, 0, 0))), ((4.6, 4.6, 17), (0, 0, 8.5)))
