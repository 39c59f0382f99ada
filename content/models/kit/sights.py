"""What makes one street unlike the next: on its houses, between them and on its lawns."""
from .buildings import *


def disc(l, u, r, n=12):
    return [(l + r * math.cos(2 * math.pi * i / n), u + r * math.sin(2 * math.pi * i / n)) for i in range(n)]


def wave(l0, l1, low, high, swing, waves, n=12):
    """Fields side by side below a line that rises and falls."""
    line = [(l0 + (l1 - l0) * i / n, high + swing * math.sin(2 * math.pi * waves * i / n)) for i in range(n + 1)]
    return [[(a[0], low), (b[0], low), b, a] for a, b in zip(line, line[1:])]


def mural(kind, width=9.4, top=6.2):
    """What is painted on a house's side, its middle at 0, for house(): (metres before the wall, colour, corners)."""
    w, got = width / 2, []

    def paint(layer, colour, *rings):
        got.extend((.05 + .006 * layer, colour, ring) for ring in rings)

    if kind == "balloon":
        paint(0, "plaster_blue", field(-w, w, 0, top))
        paint(
            1, "cloud",
            disc(-3.1, top - .9, .62, 8), disc(-3.8, top - 1.05, .45, 8),
            disc(3.3, top - 2.6, .6, 8), disc(3.9, top - 2.7, .4, 8),
        )
        paint(1, "leaf", *wave(-w, w, 0, 1.5, .45, 1))
        paint(2, "leaf_dark", *wave(-w, w, 0, .8, .35, 1.5))
        r, u = 1.8, top - 2
        edge = lambda x: [(x * r * math.cos(t), u + r * math.sin(t)) for t in (-.9, -.45, 0, .45, .9, 1.57)]
        for i, (a, b) in enumerate(((-1, -.7), (-.7, -.26), (-.26, .26), (.26, .7), (.7, 1))):
            left, right = edge(a), edge(b)
            paint(
                3, ("coral", "cream", "shop_mustard", "cream", "coral")[i],
                *[[p, q, q1, p1][:4 if p1 != q1 else 3] for p, q, p1, q1 in zip(left, right, left[1:], right[1:])],
            )
        paint(
            3, "bark",
            [(-.32, u - 2.5), (.32, u - 2.5), (.4, u - 2), (-.4, u - 2)],
            bar(-.36, u - 2, -1.05, u - 1.3, .06), bar(.36, u - 2, 1.05, u - 1.3, .06),
        )
    elif kind == "lighthouse":
        paint(0, "plaster_peach", field(-w, w, 0, top))
        paint(1, "shop_mustard", disc(3.2, top - 1.5, 1))
        paint(2, "shop_blue", *wave(-w, w, 0, 1.7, .16, 3))
        paint(3, "plaster_blue", *wave(-w, w, 0, 1.05, .16, 3.5))
        n = int((top - 2.2) / .78)
        for i in range(n):
            a, b, u = .5 + .09 * (n - i), .41 + .09 * (n - i), 1 + .78 * i
            paint(4, ("coral", "cream")[i % 2], [(-a, u), (a, u), (b, u + .78), (-b, u + .78)])
        u = 1 + .78 * n
        paint(4, "cream", field(-.38, .38, u, u + .5))
        paint(4, "coral", [(-.6, u + .5), (.6, u + .5), (0, u + 1.1)])
        paint(
            4, "cloud",
            [(-3.3, 1.35), (-1.9, 1.35), (-1.6, 1.8), (-3.6, 1.8)],
            [(-2.5, 1.95), (-1.7, 1.95), (-2.5, 3.3)],
            [(-3.5, 1.95), (-2.62, 1.95), (-2.62, 3)],
        )
    elif kind == "whale":
        paint(0, "cream", field(-w, w, 0, top))
        paint(1, "plaster_blue", *wave(-w, w, 0, 1.6, .2, 3))
        paint(
            2, "shop_blue",
            [(-2.7, 1.3), (1.6, 1.1), (2.9, 1.6), (3.1, 2.6), (2.2, 3.6), (.6, 3.9), (-1, 3.5), (-2.6, 2.3)],
            [(-2.6, 1.5), (-2.4, 2.4), (-3.5, 3.9), (-3.9, 3.7)],
            [(-3.7, 3.6), (-3.4, 3.9), (-2.5, 4.7), (-2.9, 3.9)],
            [(-3.9, 3.6), (-3.6, 3.9), (-4.1, 4.8), (-4.5, 4)],
        )
        paint(3, "plaster_white", [(-.8, 1.2), (1.6, 1.1), (2.9, 1.6), (3, 2), (1, 1.75)], disc(2.1, 2.75, .24, 8))
        paint(4, "iron", disc(2.15, 2.73, .12, 6))
        paint(3, "plaster_blue", bar(.7, 3.8, .7, top - .9, .3), disc(.2, top - .95, .5, 8), disc(1.2, top - .85, .55, 8))
        paint(3, "plaster_sage", *wave(-w, w, 0, .9, .2, 2.5))
    elif kind == "kites":
        paint(0, "plaster_blue", field(-w, w, 0, top))
        paint(1, "leaf", *wave(-w, w, 0, 1.2, .35, 1.2))
        for l, u, r, colours, hand in (
            (0, top - 1.3, 1.05, ("coral", "shop_mustard"), -1),
            (-3.9, top - 2.7, .75, ("shop_mustard", "cream"), -3),
            (3.9, top - 1.9, .8, ("shop_blue", "coral"), 3),
        ):
            paint(2, "cream", bar(hand, 1.7, l, u - 1.2 * r, .05))
            for s, colour in zip((-1, 1), colours):
                paint(3, colour, [(l, u - 1.5 * r), (l + s * r, u), (l, u + r)][::s])
                for k in (1, 2, 3):
                    paint(3, colour, [
                        (l + .25 * k, u - 1.5 * r - .42 * k),
                        (l + .25 * k + s * .24, u - 1.5 * r - .42 * k - .13),
                        (l + .25 * k + s * .24, u - 1.5 * r - .42 * k + .13),
                    ][::s])
        for l, colour in ((-3, "shop_red"), (-1, "shop_green"), (3, "shop_mustard")):
            paint(3, colour, [(l - .32, .7), (l + .32, .7), (l + .1, 1.7), (l - .1, 1.7)])
            paint(4, "skin", disc(l, 1.85, .22, 8))
    elif kind == "cat":
        paint(0, "plaster_peach", field(-w, w, 0, top))
        paint(1, "cream", disc(0, top - 1.9, 1.75, 14))
        paint(2, "bark", bar(-w, 2.75, w, 2.95, .34), bar(-w + .5, 0, -w + .5, top, .8), bar(2.2, 2.9, 4, 4.6, .2))
        paint(3, "leaf_dark", disc(-4, top - .8, .7, 8), disc(-3.1, top - .7, .55, 8), disc(4.1, 4.7, .5, 8))
        paint(3, "leaf", disc(-3.6, top - 1.6, .6, 8), disc(3.6, 3.3, .45, 8))
        paint(
            3, "iron",
            [(-.7, 3), (.7, 3), (.62, 3.9), (.3, 4.5), (-.3, 4.5), (-.62, 3.9)],
            bar(.55, 2.95, .95, 2.1, .2), bar(.95, 2.2, .75, 1.5, .2),
        )
        paint(4, "iron", disc(0, 4.75, .52, 10), [(-.5, 4.85), (-.08, 5.2), (-.42, 5.5)], [(.08, 5.2), (.5, 4.85), (.42, 5.5)])
        paint(5, "shop_mustard", disc(-.2, 4.8, .11, 6), disc(.2, 4.8, .11, 6))
    elif kind == "film":
        paint(0, "shop_blue", field(-w, w, 0, top))
        paint(1, "plaster_blue", [(-w, .9), (1, top - 3), (-1, top - 1), (-w, 1.6)])
        paint(2, "cream", disc(0, top - 2, 1.45, 16))
        for i in range(5):
            a = 2 * math.pi * i / 5
            at = lambda r, t: (r * math.sin(t), top - 2 + r * math.cos(t))
            paint(3, "coral", [at(0, 0), at(.5, a + .63), at(1.25, a), at(.5, a - .63)])
        paint(2, "iron", field(-w, w, .3, 1.25))
        paint(3, "cream", *(field(-w + .3 + 1.05 * i, -w + 1.1 + 1.05 * i, .5, 1.05) for i in range(int((width - .3) / 1.05))))
    else:
        paint(0, "plaster_sage", field(-w, w, 0, top))
        paint(1, "leaf_dark", *wave(-w, w, 0, .7, .2, 2.5))
        for l, u, r in ((0, top - 1.35, 1.1), (-3.9, 3.3, .8), (3.8, 3.7, .85), (-.95, 2.3, .55), (1, 2.6, .55)):
            paint(
                1, "leaf_dark",
                bar(l, .4, l, u, .15),
                [(l, u * .45), (l + .8, u * .45 + .5), (l + .2, u * .45 + .6)],
                [(l, u * .3), (l - .2, u * .3 + .6), (l - .8, u * .3 + .5)],
            )
            for i in range(9 * (not LOW)):
                t = 2 * math.pi * i / 9
                paint(
                    2, ("shop_mustard", "coin_field")[i % 2],
                    [
                        (l + k * r * math.cos(t + s), u + k * r * math.sin(t + s))
                        for k, s in ((.4, -.2), (.85, -.32), (1.1, 0), (.85, .32), (.4, .2))
                    ],
                )
            if LOW:
                paint(2, "shop_mustard", disc(l, u, r, 8))
            paint(3, "bark", disc(l, u, r * .52, 6 if LOW else 8))
    return got


def chapel(name="chapel"):
    """Its tower to the left."""
    nave = [(3.8, 0), (3.8, 4.8), (0, 9.4), (-3.8, 4.8), (-3.8, 0)]
    got = [
        dice(extrude(nave, 12, "plaster_white", 0), us=(.8, 3), fs=(0,)),
        extrude([(4.4, 4.2), (4.4, 4.5), (0, 9.85), (-4.4, 4.5), (-4.4, 4.2), (0, 9.5)], 12.5, "roof_slate", 0),
    ]
    got += [
        dice(extrude([(1.9, 0), (1.9, 12), (-1.9, 12), (-1.9, 0)], 3.8, "plaster_white", 0, at=7.2), us=(1, 6)),
        box((4.3, 4.3, .3), (0, 7.2, 12.05), "frame_white", 0),
        box((4, 4, .7), (0, 7.2, .35), "stone", 0),
    ]
    spire = lathe([(2.9, 12.2), (1.3, 14.4), (0, 20.5)], "roof_slate", axis="u", steps=4, least=4)
    spire.data.transform(Matrix.Translation(V(0, 7.2, 0)) @ Matrix.Rotation(math.radians(45), 4, "Z"))
    arch = lambda w, u0, u1, grow=0: [
        (-w - grow, u0 - grow), (w + grow, u0 - grow), (w + grow, u1), (.55 * w + .6 * grow, u1 + .75 * w + grow),
        (0, u1 + w + 1.3 * grow), (-.55 * w - .6 * grow, u1 + .75 * w + grow), (-w - grow, u1),
    ]
    pair = lambda colour, *size: [(.02, "stone", arch(*size, .14)), (.035, colour, arch(*size))][LOW:]
    got += fields(pair("door_green", .8, .25, 2.3) + pair("iron", .55, 9, 10.6) + [
        (.02, "stone", disc(0, 6, 1.05)),
        (.035, "pane_warm", disc(0, 6, .85)),
        (.045, "frame_white", bar(-.85, 6, .85, 6, .1)),
        (.045, "frame_white", bar(0, 5.15, 0, 6.85, .1)),
    ], "l", (0, 9.1, 0))
    for f, facing in ((1.9, "f"), (-1.9, "b")):
        got += fields(pair("iron", .55, 9, 10.6) + pair("pane", .4, 4, 5.6), facing, (f, 7.2, 0))
        for l in (-4, -1, 2):
            got += fields(pair("pane_warm", .5, 1.6, 3.4), facing, (2 * f, l, 0))
    got += [
        spire,
        lathe([(0, -.25), (.22, 0), (0, .25)], "shop_mustard", (0, 7.2, 20.6), "u", 6),
        box((.6, 2.2, .2), (0, 9.6, .1), "stone", 0),
    ]
    return solid(join(name, got), ((7.6, 12, 5), (0, 0, 2.5)), ((3.8, 3.8, 12), (0, 7.2, 6)))


def water_tower(name="water_tower"):
    """Seen above the roofs from all over the town."""
    got = [
        lathe(
            [(2.7, 0), (2.1, 15), (4.3, 17.6), (4.3, 19.2), (4.3, 20.6), (4.3, 22.4), (4.7, 22.4), (0, 26)],
            ["brick", "stone", "plaster_white", "shop_blue", "plaster_white", "frame_white", "roof_slate"],
            axis="u", steps=14, least=9,
        ),
        lathe([(.5, 25.6), (.5, 26.8), (.75, 26.8), (0, 27.8)], ["plaster_white", "frame_white", "roof_slate"], axis="u", steps=6),
    ]
    for a in range(4):
        got += [
            p for u in (4, 8.5, 13)
            for p in fields(
                [(.03, "stone", field(-.5, .5, u - .9, u + .9)), (.05, "pane", field(-.35, .35, u - .75, u + .75))][LOW:],
                "flbr"[a],
                [(2.72 - .04 * u, 0, 0), (0, 2.72 - .04 * u, 0), (.04 * u - 2.72, 0, 0), (0, .04 * u - 2.72, 0)][a],
            )
        ]
    return solid(join(name, got, smooth=50), ((5, 5, 15), (0, 0, 7.5)))


def round_bench(name="round_bench"):
    """Around a tree."""
    got = [
        lathe([(1.05, .36), (1.7, .36), (1.7, .44), (1.05, .44)], "wood", axis="u", steps=8, least=8),
        lathe([(1.02, .44), (.92, .95), (.84, .95)], "wood", axis="u", steps=8, least=8),
    ]
    got += [] if LOW else [
        box((.1, .5, .36), (1.35 * math.cos(a), 1.35 * math.sin(a), .18), "iron", 0, turn=(0, 0, math.degrees(a) + 90))
        for a in (math.pi * i / 4 + .39 for i in range(8))
    ]
    return solid(join(name, got), ((3.2, 3.2, .9), (0, 0, .45)))


def garden_wall(length, colour="brick", name="garden_wall"):
    """Between two houses, with an arched gate."""
    a = length / 2
    got = (
        [box((.3, a - .8, 1.9), (0, s * (a + .8) / 2, .95), colour, 0) for s in (1, -1)]
        + [box((.42, a - .8, .12), (0, s * (a + .8) / 2, 1.94), "stone", 0) for s in (1, -1)]
    )
    got += [box((.5, .44, 2.6), (0, s * .98, 1.3), colour, 0) for s in (1, -1)] + [
        extrude([(0, 2.5), (.5, 2.5), (.5, 3), (0, 3)], 2.5, colour, 0),
        box((.62, 2.7, .14), (.25, 0, 3.05), "stone", 0),
        box((.1, 1.54, 2.3), (-.05, 0, 1.15), "door_green", 0),
    ]
    got[-3].data.transform(Matrix.Translation(V(-.25, 0, 0)))
    got[-2].data.transform(Matrix.Translation(V(-.25, 0, 0)))
    rnd = random.Random(round(length * 10))
    got += [
        blob((.12, l, 1.85), rnd.uniform(.4, .55), c, 1, rnd)
        for l, c in ((-a + .7, "leaf_dark"), (-a + 1.2, "flower"), (a - .8, "leaf"))[:3 - 2 * LOW]
    ]
    return solid(join(name, got), ((.4, length, 2), (0, 0, 1)))


def scaffold(width, top, name="scaffold"):
    """Before a house that is being painted."""
    ls = [-width / 2 + .2 + (width - .4) * i / 3 for i in range(4)]
    got = [tube([(f, l, 0), (f, l, top + .9)], .05, "steel", 4) for f in (.35, 1.25) for l in (ls[::3] if LOW else ls)]
    for k, u in enumerate((2.1, 4.1, 6.1, 8.1)):
        if u < top + .4:
            got.append(box((.95, width, .07), (.8, 0, u), "wood", 0))
            got += [] if LOW else [
                tube([(1.27, ls[0], u + 1), (1.27, ls[-1], u + 1)], .035, "steel", 4),
                tube([(1.27, ls[k % 3], u - 2), (1.27, ls[k % 3 + 1], u)], .03, "steel", 3),
            ]
    got += [
        sheet([(1.31, ls[1], 4.1), (1.31, ls[2], 4.1), (1.31, ls[2], 6), (1.31, ls[1], 6)], "shop_mustard", .02),
        lathe([(.14, 0), (.17, .3), (0, .3)], ["coral", "cream"], (.7, ls[0] + .6, 2.14), "u", 7),
    ]
    return solid(join(name, got), ((1.1, width, top), (.8, 0, top / 2)))


def marquee(words, low=4.3, name="marquee"):
    """A cinema's sign across its front, letters one below the other, with lamps around them."""
    high = .8 * len(words) + .5
    got = [
        box((1.15, .34, high), (.75, 0, low + high / 2), "shop_red", 0),
        box((1.3, .44, .18), (.75, 0, low + high + .05), "shop_mustard", 0),
        box((1.3, .44, .18), (.75, 0, low - .05), "shop_mustard", 0),
    ]
    for s, facing in ((1, "l"), (-1, "r")):
        for i, letter in enumerate(words):
            got.append(text(letter, .56, (.75, s * .18, low + high - .62 - .8 * i), "cream", facing))
        if not LOW:
            got += fields([
                (.01, "pane_warm", field(x - .05, x + .05, u - .05, u + .05))
                for x in (-.48, .48) for u in (low + .25 + .42 * i for i in range(int(high / .42)))
            ], facing, (.75, s * .175, 0))
    return join(name, got)


def garages(colours, name="garages"):
    """In a row, their doors forward."""
    n = len(colours)
    w = 3.2 * n
    got = [
        dice(
            extrude([(0, 0), (0, 2.75), (-6, 2.45), (-6, 0)], w, "plaster_cream", 0),
            us=(.5,), ls=[-w / 2 + 3.2 * i for i in range(1, n)],
        ),
        extrude([(.3, 2.78), (.3, 2.98), (-6.2, 2.66), (-6.2, 2.46)], w + .4, "roof_slate", 0),
    ]
    for i, colour in enumerate(colours):
        l = -w / 2 + 3.2 * (i + .5)
        got += fields(
            [(.02, "frame_white", field(l - 1.32, l + 1.32, 0, 2.38)), (.035, colour, field(l - 1.2, l + 1.2, .04, 2.28))]
            + [(.045, "frame_white", field(l - 1.2, l + 1.2, u, u + .05)) for u in (() if LOW else (.6, 1.16, 1.72))]
        )
    return solid(join(name, got), ((6, w, 2.8), (-3, 0, 1.4)))


def playground(name="playground"):
    """Swing, slide and climbing house."""
    got = (
        [tube([(1, l, 0), (0, l * .9, 2.9), (-1, l, 0)], .08, "shop_mustard", 5) for l in (-8.4, -4.4)]
        + [tube([(0, -7.6, 2.88), (0, -4, 2.88)], .08, "shop_mustard", 5)]
    )
    for l in (-6.6, -5):
        got += (
            [box((.35, .5, .07), (0, l, .55), "coral", 0)]
            + [tube([(0, l + s, 2.88), (0, l + s, .58)], .025, "iron", 3) for s in ((.22, -.22) if not LOW else ())]
        )
    got += (
        [box((.16, .16, 3), (f, l, 1.5), "wood", 0) for f in (.9, -.9) for l in (-.9, .9)]
        + [box((2, 2, .14), (0, 0, 1.5), "wood", 0)]
    )
    roof = lathe([(1.75, 2.9), (0, 4.3)], "coral", axis="u", steps=4, least=4)
    roof.data.transform(Matrix.Rotation(math.radians(45), 4, "Z"))
    got += [roof, extrude([(0, 0), (0, .12), (3.6, .12), (3.6, 0)], .9, "shop_mustard", 0)]
    got[-1].data.transform(Matrix.Translation(V(.9, 0, 1.5)) @ Matrix.Rotation(math.radians(21), 4, "X"))
    got += [box((.06, 1.8, .7), (-.95, 0, 1.95), "shop_blue", 0), box((1.8, .06, .7), (0, .95, 1.95), "mint", 0)]
    return solid(join(name, got), ((2, 5, 2.9), (0, -6.4, 1.45)), ((5.2, 2, 3), (1.6, 0, 1.5)))


def washing(name="washing"):
    """On a line between two posts."""
    got = (
        [box((.14, .14, 2.2), (0, l, 1.1), "frame_white", 0) for l in (-3.2, 3.2)]
        + [box((1, .1, .1), (0, l, 2.15), "frame_white", 0) for l in (-3.2, 3.2)]
    )
    for f, cloths in (
        (.4, ((-2.5, 1.1, 1.4, "cream"), (-1.2, .9, 1.0, "coral"), (-.2, .8, .8, "shop_blue"), (1.4, 1.6, 1.4, "plaster_blue"))),
        (-.4, ((-2, 1.5, 1.4, "flower"), (.2, 1, .9, "cream"), (1.6, .7, 1.1, "shop_mustard"))),
    ):
        got += [tube([(f, -3.2, 2.15), (f, 0, 2.05), (f, 3.2, 2.15)], .02, "iron", 3)] + [
            sheet([(f, l - w / 2, 2.07 - h), (f + .08, l + w / 2, 2.07 - h), (f, l + w / 2, 2.07), (f, l - w / 2, 2.07)], c, .02)
            for l, w, h, c in cloths
        ]
    return solid(join(name, got, smooth=None), ((1, 6.6, 2.2), (0, 0, 1.1)), soft=True)


def shed(colour="shop_green", name="shed"):
    got = [
        dice(extrude([(0, 0), (0, 2.1), (-1.3, 2.9), (-2.6, 2.1), (-2.6, 0)], 3.2, colour, 0), us=(.4,)),
        extrude([(.3, 1.95), (.3, 2.08), (-1.3, 3.05), (-2.9, 2.08), (-2.9, 1.95), (-1.3, 2.92)], 3.6, "roof_tile", 0),
    ]
    got += fields([
        (.02, "frame_white", field(-.5, .5, .05, 1.95)),
        (.03, colour, field(-.42, .42, .1, 1.87)),
        (.02, "frame_white", field(.7, 1.4, 1, 1.7)),
        (.03, "pane", field(.77, 1.33, 1.07, 1.63)),
    ])
    return solid(join(name, got), ((2.6, 3.2, 2.6), (-1.3, 0, 1.3)))


def beach_hut(colour, name="beach_hut"):
    """To change in, striped."""
    got = [extrude([(0, .2), (0, 2.3), (-2.4, 2.3), (-2.4, .2)], 2.5, "cream", 0), box((2.9, 2.9, .2), (-1.1, 0, .1), "wood", 0)]
    for s in (1, -1):
        got.append(faces_object(
            "roof",
            [(.35, 0, 3.5), (.35, s * 1.55, 2.12), (-2.7, s * 1.55, 2.12), (-2.7, 0, 3.5)],
            [(0, 1, 2, 3)[::-s]], colour, False,
        ))
        got.append(faces_object(
            "roof",
            [(.35, 0, 3.38), (.35, s * 1.55, 2.0), (-2.7, s * 1.55, 2.0), (-2.7, 0, 3.38)],
            [(0, 1, 2, 3)[::s]], "frame_white", False,
        ))
    got += fields([
        (.01, "cream", [(-1.25, 2.3), (1.25, 2.3), (0, 3.4)]),
        *((.02, colour, field(l - .18, l + .18, .2, 2.3 + .9 * (1.25 - abs(l)) - .12)) for l in (-1.05, -.35, .35, 1.05)),
        (.035, "frame_white", field(-.5, .5, .2, 2.05)),
        (.045, colour, field(-.42, .42, .24, 1.97)),
    ])
    got += fields([(.01, "cream", [(-1.25, 2.3), (1.25, 2.3), (0, 3.4)])], "b", (-2.4, 0, 0))
    return solid(join(name, got, smooth=None), ((2.6, 2.6, 2.6), (-1.2, 0, 1.3)))


def kiosk(words, name="kiosk"):
    """Eight-sided, open to the front, with a striped roof."""
    got = [
        lathe(
            [(1.7, 0), (1.7, 1.05), (1.85, 1.05), (1.85, 1.15), (1.5, 1.15)],
            ["coral", "frame_white", "frame_white", "frame_white"],
            axis="u", steps=8, least=8,
        ),
        lathe([(1.3, 1.1), (1.3, 2.5)], "pane_warm", axis="u", steps=8, least=8),
    ]
    got += [
        box((.14, .14, 1.5), (1.5 * math.cos(a), 1.5 * math.sin(a), 1.85), "frame_white", 0)
        for a in (math.pi / 4 * i for i in range(8))
    ]
    roof = lathe([(2.35, 2.5), (2.35, 2.75), (0, 4.1)], "cream", axis="u", steps=16, least=16)
    roof.data.materials.append(colour_material("coral"))
    for p in roof.data.polygons:
        p.material_index = int(8 * math.atan2(p.center.x, p.center.y) / math.pi + 32) % 2
    cone = [
        lathe([(0, 4), (.42, 5.1), (0, 5.12)], "shop_mustard", axis="u", steps=7),
        blob((0, 0, 5.25), .48, "flower", 1, random.Random(2)),
        blob((0, 0, 5.75), .36, "cream", 1, random.Random(3)),
    ]
    board = [box((.1, 3.1, .62), (2.3, 0, 2.85), "shop_blue", 0), text(words, .38, (2.36, 0, 2.85), "cream", "f")]
    return solid(join(name, got + [roof] + cone + board), ((3.2, 3.2, 3), (0, 0, 1.5)))


def container(colour, name="container"):
    """For goods; its doors forward."""
    got = [dice(extrude([(0, .1), (0, 2.6), (-6, 2.6), (-6, .1)], 2.45, colour, 0), fs=(-2, -4))]
    for s, facing in ((1, "l"), (-1, "r")):
        got += fields([
            (.02, "cobbles_dark", field(l - .04, l + .04, .25, 2.45))
            for l in ((-2.4, -.8, .8, 2.4) if LOW else [-2.75 + .5 * i for i in range(12)])
        ], facing, (-3, s * 1.225, 0))
    got += fields([(.02, "frame_white", field(l, l + .05, .2, 2.5)) for l in (-.6, -.02, .55)])
    return solid(join(name, got, smooth=None), ((6, 2.45, 2.5), (-3, 0, 1.3)))


def grandstand(width, name="grandstand"):
    """Four rows below a striped roof, with some spectators."""
    rnd, got = random.Random(8), []
    for i in range(4):
        got += [
            box((.95, width, .5 + .5 * i), (-.6 - .95 * i, 0, .25 + .25 * i), "stone", 0),
            box((.4, width - .4, .1), (-.7 - .95 * i, 0, .8 + .5 * i), ("shop_blue", "shop_mustard")[i % 2], 0),
        ]
        for k in range(5):
            l, colour = (
                -width / 2 + .9 + (width - 1.8) * (k + rnd.uniform(0, .8)) / 5,
                rnd.choice(("coral", "cream", "shop_green", "shop_mustard", "shop_blue")),
            )
            head = rnd.choice(("skin", "skin_dark"))
            if LOW:
                got.append(lathe([(.23, 0), (.13, .62), (0, .86)], [colour, head], (-.75 - .95 * i, l, .85 + .5 * i), "u", 3, least=3))
            else:
                got += [
                    lathe([(.23, 0), (.13, .62)], colour, (-.75 - .95 * i, l, .85 + .5 * i), "u", 4),
                    lathe([(.13, 0), (0, .24)], head, (-.75 - .95 * i, l, 1.47 + .5 * i), "u", 4),
                ]
    got += [box((.14, .14, 4.9), (f, s * (width / 2 - .1), 2.45), "frame_white", 0) for f in (-.2, -4.2) for s in (1, -1)]
    got += awning((-4.6, 0, 5.3), width + .6, ("coral", "cream"), 5, .5, 12)
    return solid(join(name, got), ((4, width, 2.4), (-2.1, 0, 1.2)))
