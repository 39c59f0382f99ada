"""What stands in the street: trees, lamps, signs, people."""
from .vehicle import *


def solid(ob, *boxes, soft=False):
    """Marks the boxes (size, centre) that a vehicle can't drive through; without any, all of the visible object.
    Copies keep them. Touching soft ones is no crash."""
    ob.data["soft"] = soft
    ob.data["boxes"] = [float(x) for size, at in boxes for x in (*size, *at)]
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
    lumps = []
    for i in range(4):
        a = i * math.pi / 2 + rnd.uniform(-.3, .3)
        lumps.append((
            (spread * .52 * math.cos(a), spread * .52 * math.sin(a), h + rnd.uniform(-.1, .35)),
            spread * rnd.uniform(.5, .62), colours[i % 2],
        ))
    lumps += [((.2, -.1, h + spread * .62), spread * .66, colours[0]), ((-.25, .35, h + spread * .98), spread * .42, colours[0])]
    if LOW:                                   # the same lumps with a quarter of the faces, which lie deeper
        parts = (
            [tube([(0, 0, 0), (0, 0, h)], .18, "bark", 3)]
            + [blob(at, radius * 1.1, colour, 1, rnd) for at, radius, colour in lumps]
        )
    else:
        parts = [
            tube([(0, 0, 0), (.05, .03, h * .5), (0, 0, h)], .13 + height * .008, "bark", 6),
            tube([(0, 0, h * .62), (.3, spread * .45, h * .98)], .07, "bark", 5),
            tube([(0, 0, h * .7), (-.2, -spread * .45, h)], .07, "bark", 5),
        ]
        parts += [blob(at, radius, colour, 2, rnd) for at, radius, colour in lumps]
    return solid(join(name, parts, smooth=75), ((.4, .4, 3), (0, 0, 1.5)))


def street_lamp(height=4.6, name="street_lamp"):
    h = height
    if LOW:
        return solid(
            join(name, [
                tube([(0, 0, 0), (0, 0, h)], .06, "iron", 3),
                tube([(0, 0, h), (.74, 0, h - .1)], .04, "iron", 3),
                lathe([(.05, .16), (.23, 0), (0, -.22)], ["iron", "pane_warm"], (.74, 0, h - .2), "u", 5),
            ]),
            ((.26, .26, h), (0, 0, h / 2)),
        )
    return solid(
        join(name, [
            lathe([(.15, 0), (.15, .25), (.08, .4), (.055, 1.1), (.045, h - .5), (0, h - .5)], "iron", steps=6, axis="u"),
            tube([(0, 0, h - .6), (.05, 0, h - .12), (.35, 0, h + .08), (.72, 0, h - .02)], .03, "iron", 5),
            lathe([(0, .22), (.07, .18), (.23, .0), (.21, -.02)], "iron", (.74, 0, h - .2), "u", 8),
            lathe([(.17, 0), (.13, -.2), (0, -.24)], "pane_warm", (.74, 0, h - .2), "u", 8),
        ]),
        ((.26, .26, h), (0, 0, h / 2)),
    )


def road_sign(kind="round", colour="rescue_blue", words="P", height=2.5, name="sign"):
    """kind: round, square, triangle or octagon plate on a post. "-" is a bar across it."""
    n = {"round": 16, "square": 4, "triangle": 3, "octagon": 8}[kind]
    a0, r = (
        {"round": 0, "square": math.pi / 4, "triangle": math.pi / 2, "octagon": math.pi / 8}[kind],
        .36 if kind != "square" else .44,
    )
    parts = [tube([(0, 0, 0), (0, 0, height)], .032, "steel", 6)]
    for f, k, c in ((.04, 1, "marking"), (.05, .88, colour)):
        parts.append(faces_object(
            "plate",
            [
                (f, r * k * math.cos(a0 + 2 * math.pi * i / n), height - .3 + r * k * math.sin(a0 + 2 * math.pi * i / n))
                for i in range(n)
            ],
            [tuple(range(n))], c, False,
        ))
    parts.append(faces_object(
        "back",
        [
            (.03, r * math.cos(a0 - 2 * math.pi * i / n), height - .3 + r * math.sin(a0 - 2 * math.pi * i / n))
            for i in range(n)
        ],
        [tuple(range(n))], "steel", False,
    ))
    bar = [(.056, l, height - .3 + u) for l, u in ((-.25, -.055), (.25, -.055), (.25, .055), (-.25, .055))]
    mark = (
        faces_object("bar", bar, [(0, 1, 2, 3)], "marking", False) if words == "-"
        else text(words, .36 if len(words) < 2 else .2, (.056, 0, height - .3), "marking", "f")
    )
    return solid(join(name, parts + [mark]), ((.08, .08, height), (0, 0, height / 2)))


def planter(name="planter", seed=1):
    rnd = random.Random(seed)
    return solid(
        join(name, [
            box((.6, 1.5, .5), (0, 0, .25), "stone", .04),
        ] + [
            blob((rnd.uniform(-.1, .1), -.55 + i * .28, .58), .2, ("leaf", "flower", "leaf_dark")[i % 3], 1, rnd)
            for i in range(5)
        ]),
        ((.6, 1.5, .5), (0, 0, .25)),
    )


def person(coat="shop_blue", trousers="trim_black", skin="skin", hair="hair", height=1.75, band=None, hat=None, lady=False):
    """Passer-by in [body, leg_left, leg_right, arm_left, arm_right]; limbs swing about their left-right axis.
    A lady is known from afar by her hair and dress."""
    k, limbs = height / 1.78, []
    for s, side in ((1, "left"), (-1, "right")):
        leg = [
            tube([(0, s * .09, .05), (.01, s * .10, .45), (0, s * .09, .88)], .06 if lady else .078, skin if lady else trousers, 6),
            box((.27, .11, .09), (.04, s * .10, .045), "seat", 0),
        ]
        if lady:
            leg.append(lathe([(0, .42), (.22, .40), (.14, .92)], coat, (0, s * .03, 0), "u", 12))
        hand = (.06, s * .28, .84)
        arm = [
            tube([(0, s * .20, 1.40), (.01, s * .27, 1.14), hand], .05, coat, 6),
            lathe([(0, -.06), (.045, 0), (0, .05)], skin, hand, "u", 6),
        ]
        limbs += [join("leg_" + side, leg, (0, s * .09, .88)), join("arm_" + side, arm, (0, s * .20, 1.40))]
    if LOW:
        torso = lathe(
            [(0, .80), (.165, .82), (.20, 1.20), (.205, 1.36), (.05, 1.50)],
            [trousers, coat, band or coat, coat],
            axis="u", steps=10,
        )
        head = [
            lathe([(.05, -.20), (.11, -.04), (0, .13)], skin, (.01, 0, 1.64), "u", 10),
            lathe([(0, -.10), (.125, .02), (0, .155)], hair, (-.026, 0, 1.64), "u", 9),
        ]
    else:
        torso = lathe(
            [(0, .80), (.15, .80), (.165, .92), (.175, 1.10), (.20, 1.20), (.205, 1.36), (.13, 1.46), (.05, 1.50)],
            [trousers, trousers, coat, coat, band or coat, coat, coat],
            axis="u", steps=10,
        )
        head = [
            lathe([(.05, -.20), (.05, -.12), (.095, -.08), (.115, .01), (.09, .10), (0, .13)], skin, (.01, 0, 1.64), "u", 10),
            lathe([(0, -.10), (.10, -.09), (.12, 0), (.125, .05), (.095, .125), (0, .155)], hair, (-.026, 0, 1.64), "u", 9),
            *[lathe([(0, -.012), (.012, 0), (0, .012)], "seam", (.118, s * .04, 1.66), "u", 5) for s in (1, -1)],
        ]
    torso.data.transform(Matrix.Diagonal((1, .68, 1, 1)))
    parts = [torso, *head]
    if lady:
        parts.append(lathe([(0, -.32), (.14, -.28), (.14, -.06), (.12, .08)], hair, (-.095, 0, 1.64), "u", 10))
    if hat:
        parts.append(lathe([(.19, 0), (.19, .015), (.125, .02), (.115, .12), (0, .135)], hat, (0, 0, 1.72), "u", 12))
    people = [join("body", parts, smooth=60), limbs[0], limbs[2], limbs[1], limbs[3]]
    for ob in people:
        ob.data.transform(Matrix.Scale(k, 4))
        ob.location *= k
    return people


def bench(name="bench"):
    return solid(
        join(
            name,
            [box((.13, 1.7, .05), (.17 - i * .16, 0, .46), "wood", .0) for i in range(3)]
            + [box((.04, 1.7, .13), (-.27, 0, .62 + i * .18), "wood", 0) for i in range(2)]
            + [box((.5, .06, .44), (0, s * .7, .22), "iron", 0) for s in (1, -1)]
            + [box((.05, .06, .5), (-.25, s * .7, .66), "iron", 0) for s in (1, -1)],
        ),
        ((.6, 1.7, .8), (-.05, 0, .4)),
    )


def hydrant(name="hydrant"):
    return solid(
        join(name, [
            lathe(
                [(.17, 0), (.17, .06), (.11, .08), (.11, .55), (.15, .57), (.15, .62), (.09, .74), (0, .78)],
                "rescue_red", axis="u", steps=10,
            ),
            lathe([(.06, -.19), (.06, .19)], "rescue_yellow", (0, 0, .42), "l", 8),
            lathe([(.05, .1), (.07, .18), (0, .18)], "rescue_yellow", (0, 0, .42), "f", 8),
        ]),
        ((.3, .3, .78), (0, 0, .39)),
    )


def fence(length=4, name="fence"):
    """Friendly white pickets between two posts."""
    n = round(length / .42)
    parts = (
        [box((.05, length, .09), (0, 0, u), "frame_white", 0) for u in (.32, .78)]
        + [box((.13, .13, 1.12), (0, -length / 2, .56), "frame_white", 0)]
    )
    for i in range(n):
        l = -length / 2 + (i + .5) * length / n
        parts.append(faces_object(
            "picket",
            [(f, l + x, u) for f in (.045, -.045) for x, u in ((-.08, .1), (.08, .1), (.08, .9), (0, 1.02), (-.08, .9))],
            [(0, 1, 2, 3, 4), (9, 8, 7, 6, 5)],
            "frame_white", False,
        ))
    return solid(join(name, parts), ((.12, length, 1.1), (0, 0, .55)))


def bush(seed=1, name="bush", colours=("leaf_dark", "leaf")):
    rnd = random.Random(seed)
    return join(name, [
        blob((rnd.uniform(-.3, .3), l, .38), rnd.uniform(.48, .62), colours[i % 2], 2 if i == 1 and not LOW else 1, rnd)
        for i, l in enumerate((-.55, 0, .55))
    ], smooth=75)


def flower_bed(length, seed=1, name="flower_bed"):
    """What grows along a wall, knee-high; from afar too low for a shadow."""
    rnd, n = random.Random(seed), max(1, round(length / (2 if LOW else .7)))
    vs, fs, cols = [], [], []
    blossoms = rnd.choice((("flower", "cream"), ("leaf_gold", "cream"), ("coral", "leaf_gold"), ("flower", "coral")))
    for i in range(n + 1):
        l, h = -length / 2 + length * i / n, .18 if LOW else .42 + rnd.uniform(-.12, .12)
        vs += [(.38, l, 0), (.2, l, h), (-.25, l, h)]
        if i:
            fs += [(3 * i - 3 + k, 3 * i + k, 3 * i + k + 1, 3 * i + k - 2) for k in range(2)]
            cols += ["leaf_dark", "leaf" if i % 3 == 0 else blossoms[i % 2]]
    return join(name, [faces_object(name, vs, fs + [(0, 1, 2), (3 * n, 3 * n + 1, 3 * n + 2)], cols + ["leaf_dark"] * 2)], smooth=None)


def hedge(length, colours=("leaf_dark", "leaf"), seed=1, name="hedge"):
    """Clipped hedge, 0.9 m high, lighter on top; from afar without its rounded edges."""
    rnd, n = random.Random(seed), max(1, round(length / 2.5))
    outline = (                               # aside, below the top
        [(.30, 1), (.25, .03), (-.25, .03), (-.30, 1)] if LOW
        else [(.30, 1), (.27, .1), (.16, 0), (-.16, 0), (-.27, .1), (-.30, 1)]
    )
    vs, fs, cols, k = [], [], [], len(outline)
    for i in range(n + 1):
        l, h = -length / 2 + length * i / n, .88 + rnd.uniform(-.06, .06)
        vs += [(f, l, max(0, h - below)) for f, below in outline]
        if i:
            fs += [(k * (i - 1) + j, k * i + j, k * i + j + 1, k * (i - 1) + j + 1) for j in range(k - 1)]
            cols += [colours[0], *[colours[1]] * (k - 3), colours[0]]
    ob = faces_object(name, vs, fs + [tuple(range(k)), tuple(range(k * n, k * n + k))], cols + [colours[0]] * 2)
    return solid(join(name, [ob], smooth=60), ((.5, length, .9), (0, 0, .45)), soft=True)


def bunting(a, b, sag=.9, n=12):
    """Little flags on a line between two points (x, y, up)."""
    spots = [Vector(a).lerp(Vector(b), i / n) - Vector((0, 0, sag * 4 * (i / n) * (1 - i / n))) for i in range(n + 1)]
    at = lambda p: (-p.y, p.x, p.z)
    got = [tube([at(p) for p in spots], .012, "iron", 3)]
    for i, (p, q) in enumerate(zip(spots, spots[1:])):
        c, d = p.lerp(q, .15), p.lerp(q, .85)
        got.append(sheet(
            [at(c), at(d), at(c.lerp(d, .5) - Vector((0, 0, .42)))],
            ("coral", "cream", "shop_mustard", "shop_green", "cream", "mint")[i % 6],
        ))
    return join("bunting", got)


def bus_stop(name="bus_stop"):
    """Shelter with a bench, open to the front."""
    parts = [
        box((1.5, 3.6, .10), (-.7, 0, 2.45), "shop_green", 0),
        box((.05, 3.3, 1.5), (-1.35, 0, 1.35), "pane", 0),
        *[box((1.1, .05, 1.5), (-.8, s * 1.68, 1.35), "pane", 0) for s in (1, -1)],
        *[box((.08, .08, 2.4), (f, s * 1.68, 1.2), "iron", 0) for f in (-1.35, -.25) for s in (1, -1)],
        box((.4, 2.2, .06), (-1.0, 0, .48), "wood", 0),
        box((.06, 2.0, .4), (-1.0, 0, .24), "iron", 0),
        tube([(.2, 1.9, 0), (.2, 1.9, 2.7)], .035, "iron", 5),
        box((.04, .62, .5), (.2, 1.9, 2.55), "shop_mustard", 0),
    ]
    parts += [text("BUS", .24, (.225, 1.9, 2.55), "seam", "f"), text("BUS", .24, (.175, 1.9, 2.55), "seam", "b")]
    return solid(
        join(name, parts),
        ((.2, 3.5, 2.4), (-1.35, 0, 1.2)),
        ((1.1, .1, 2.4), (-.8, 1.68, 1.2)),
        ((1.1, .1, 2.4), (-.8, -1.68, 1.2)),
        ((.1, .1, 2.7), (.2, 1.9, 1.35)),
    )


def hill(radius, height, colour="hill_near", seed=1, rings=6, n=18, rough=.04):
    """Far hill, near ones with woods; the haze is already in its colours."""
    rnd = random.Random(seed)
    waves = [(k, rnd.uniform(0, 6), rnd.uniform(.05, .15)) for k in (2, 3, 5)]
    vs, fs, cols = [(0, 0, height)], [], []
    woods = {(r, i) for r in range(rings) for i in range(n) if colour == "hill_near" and rnd.random() < .16}
    for r in range(1, rings + 1):
        for i in range(n):
            a, t = 2 * math.pi * i / n, r / rings
            wide = radius * t * (1 + sum(w * math.cos(k * a + p) for k, p, w in waves))
            vs.append((
                wide * math.cos(a), wide * math.sin(a),
                height * math.cos(math.pi / 2 * t) ** 1.2 * rnd.uniform(1 - rough, 1 + rough),
            ))
            here, aside = 1 + n * (r - 1) + i, 1 + n * (r - 1) + (i + 1) % n
            new = [(0, here, aside)] if r == 1 else [(here - n, here, aside), (here - n, aside, aside - n)]
            fs += new
            cols += ["car_olive" if (r // 2, i // 2) in woods else colour] * len(new)
    return join("hill", [faces_object("hill", vs, fs, cols)], smooth=80)


def cloud(size=1, seed=1):
    rnd = random.Random(seed)
    return join("cloud", [
        blob((0, x * size, z * size), r * size, "cloud", 2, rnd, .6)
        for x, z, r in ((-26, 0, 11), (-11, 4, 16), (7, 6, 19), (24, 1, 13), (38, -1, 7))
    ], smooth=180)
