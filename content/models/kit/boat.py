"""Parts of boats.  The water lies at u = 0."""
from .street import solid
from .vehicle import *


def boat_hull(stern, bow, beam, sheer, side, strake, bottom="underbody", deck="cream", well=None, draft=.4, rake=.5, boot=None, afar=False):
    """sheer: height of the deck's edge [(f, u)...]; well: open cockpit (from, to, half width, floor), its floor and walls included.
    afar: only what can be made out from far away."""
    long = bow - stern
    half = curve([
        (stern + long * t, beam * w)
        for t, w in ((0, .455), (.3, .5), (.58, .49), (.78, .385), (.91, .20), (.975, .075), (1, 0))
    ])
    edge = curve(sheer)
    well = None if afar else well
    stations = sorted(
        {
            stern + long * t
            for t in ((0, .3, .6, .85, 1) if afar else (0, .12, .25, .38, .5, .6, .7, .78, .85, .91, .955, .985, 1))
        }
        | ({well[0], well[1]} if well else set()))
    verts, faces, cols = [], [], []

    def add(corners, colour, flip=False):
        faces.append(tuple(range(len(verts), len(verts) + len(corners)))[::1 if flip else -1])
        verts.extend(corners)
        cols.append(colour)

    def section(f):
        w, s, g = half(f), edge(f), max(0, (f - stern) / long - .45) / .55
        rows = [
            (w, s), (w * .995, s - .11), (w * (.95 - .12 * g), s * .5), (w * (.91 - .28 * g), .10),
            (w * (.88 - .34 * g), .02), (w * (.80 - .40 * g), -.10), (0, -draft * (1 - .8 * g * g)),
        ]
        return [(f - rake * g * g * (1 - (u + draft) / (s + draft)), l, u) for l, u in (rows[:2] + rows[5:] if afar else rows)]

    def inside(f):
        """Half width of the well's floor: it must not pierce the hull."""
        rows = section(f)[:-1]
        near = next(
            (
                b[1] + (a[1] - b[1]) * (well[3] - b[2]) / (a[2] - b[2])
                for a, b in zip(rows, rows[1:])
                if b[2] <= well[3] <= a[2]
            ),
            rows[-1][1])
        return min(well[2], half(f) - .08, near - .07)
    names = ["trim_black" if afar else strake, side, side, boot or side, bottom, bottom]  # the rail hides it
    for a, b in zip(stations, stations[1:]):
        p, q = section(a), section(b)
        for s in (1, -1):
            m = lambda v: (v[0], s * v[1], v[2])
            for r in range(len(p) - 1):
                add([m(p[r]), m(p[r + 1]), m(q[r + 1]), m(q[r])], names[r], s < 0)
            open_here = well and well[0] <= (a + b) / 2 <= well[1]
            inner = min(well[2], half(a) - .08, half(b) - .08) if open_here else 0
            crown = 0 if open_here else .05 * beam / 2
            add([(a, s * inner, edge(a) + crown), m(p[0]), m(q[0]), (b, s * inner, edge(b) + crown)], deck, s < 0)
            if open_here:
                add([
                    (a, s * inner, edge(a)),
                    (b, s * inner, edge(b)),
                    (b, s * inside(b), well[3]),
                    (a, s * inside(a), well[3]),
                ], deck, s < 0)
                add([(a, 0, well[3]), (a, s * inside(a), well[3]), (b, s * inside(b), well[3]), (b, 0, well[3])], "wood", s < 0)
    last = section(stern)
    add([(f, -l, u) for f, l, u in last[:-1]] + [last[-1]] + last[:-1][::-1], side)
    if well:
        for f, flip in ((well[0], True), (well[1], False)):
            w = min(well[2], half(f) - .08)
            add([(f, -inside(f), well[3]), (f, inside(f), well[3]), (f, w, edge(f) + .03), (f, -w, edge(f) + .03)], deck, flip)
    hull = faces_object("hull", verts, faces, cols, False)
    weld(hull, .003)
    if afar:
        return hull, [], half, edge
    rail = [(f, half(f) + .015, edge(f) - .05) for f in stations]
    return hull, [tube([(f, s * l, u) for f, l, u in rail], .05, "trim_black", 6) for s in (1, -1)], half, edge


def outboard(at, size=1, colour="trim_black", name="motor"):
    """Motor on the stern: [motor, propeller].  The motor steers about its upright axis, the propeller turns about its length."""
    f, l, u = at
    k = size
    parts = [
        extrude(
            [(f - .42 * k, u + .12 * k), (f - .44 * k, u + .46 * k), (f - .36 * k, u + .62 * k),
             (f + .06 * k, u + .58 * k), (f + .12 * k, u + .40 * k), (f + .10 * k, u + .12 * k)],
            .36 * k, colour, .06 * k, at=l),
        box((.50 * k, .30 * k, .10 * k), (f - .16 * k, l, u + .10 * k), "iron", .02),
        box((.20 * k, .12 * k, .80 * k), (f - .18 * k, l, u - .34 * k), "iron", .03),
        box((.46 * k, .24 * k, .02), (f - .22 * k, l, u - .56 * k), "iron", 0),
        lathe(
            [(0, .22 * k), (.05 * k, .14 * k), (.06 * k, -.14 * k), (.045 * k, -.2 * k)],
            "iron", (f - .20 * k, l, u - .74 * k), "f", 8),
        box((.16 * k, .03, .22 * k), (f - .18 * k, l, u - .86 * k), "iron", 0),
        box((.06, .20 * k, .26 * k), (f + .12 * k, l, u), "steel", .01),
        box((.30 * k, .364 * k, .05 * k), (f - .16 * k, l, u + .34 * k), "rescue_red", 0),
    ]
    blades = [lathe(
        [(0, .03 * k), (.045 * k, .02 * k), (.03 * k, -.08 * k), (0, -.10 * k)],
        "steel", (f - .43 * k, l, u - .74 * k), "f", 8)]
    for i in range(3):
        a = 2 * math.pi * i / 3
        c, s = math.cos(a), math.sin(a)
        quad = [(x, r * c - w * s, r * s + w * c) for x, r, w in ((.03, .03, -.03), (.05, .15, -.07), (.0, .17, .04), (-.03, .05, .04))]
        quad = [(f - .43 * k + x * k, l + y * k, u - .74 * k + z * k) for x, y, z in quad]
        blades.append(sheet(quad, "steel"))
    return [join(name, parts, (f + .1 * k, l, u)), join(name.replace("motor", "propeller"), blades, (f - .43 * k, l, u - .74 * k))]


def navigation_lights(f, l, u):
    """Red to the left, green to the right."""
    return [
        join("lamp_side_" + side, [box((.12, .05, .08), (f, s * l, u), colour, .015)], (f, s * l, u))
        for s, side, colour in ((1, "left", "lamp_red"), (-1, "right", "lamp_green"))
    ]


def railing(points, height=.6, colour="steel", posts=None):
    """Steel rail above points [(f, l, u)...] with a post at each."""
    got = [tube([(f, l, u + h) for f, l, u in points], .018, colour, 5) for h in (height, height * .5)]
    return got + [tube([(f, l, u), (f, l, u + height)], .016, colour, 4) for f, l, u in points]


def sailing_boat(paint, stripe, long=6.4, sail=None):
    """Small yacht; the sail is furled on its boom, or set in this colour. The low version is for far away: the same outline."""
    bow, stern, beam = long / 2, -long / 2, long * .34
    hull, rails, half, edge = boat_hull(
        stern, bow, beam,
        [(stern, .78), (0, .72), (bow, 1.08)],
        paint, stripe, "shop_red", "wood", (stern + .35, -.1 * long, beam / 2 - .3, .32), .6, .5, afar=LOW)
    mast, high = .12 * long, long * 1.25
    got = [
        hull,
        *rails,
        extrude(
            [(-.08 * long, .72), (-.05 * long, 1.18), (.2 * long, 1.1), (.3 * long, .85)],
            beam * .56, "cream", 0 if LOW else .06),
    ]
    got += [box((.5, .02, .16), (.08 * long, s * beam * .27, 1.0), "pane", 0) for s in (1, -1)]
    got += [
        tube([(mast, 0, .7), (mast, 0, high)], .045, "frame_white", 6),
        tube([(mast, 0, 1.75), (stern + .5, 0, 1.75)], .035, "frame_white", 5),
    ]
    got += [
        tube([(mast, 0, high - .1), p], .016, "frame_white", 3)
        for p in ((bow - .1, 0, 1.05), (stern + .1, 0, .8), (mast - .2, beam * .46, .75), (mast - .2, -beam * .46, .75))
    ]
    got.append(tube([(mast - .25, 0, 1.88), ((mast + stern) / 2, 0, 1.92), (stern + .8, 0, 1.86)], .12, "shop_blue", 6) if not sail else
               sheet([(mast - .07, 0, 1.9), (mast - .07, 0, high - .3), (stern + .6, .5, 1.95)], sail))
    if sail:
        got.append(sheet([(mast + .15, .1, high * .86), (bow - .2, 0, 1.2), (mast + .25, .55, 1.5)], sail))
    got.append(sheet([(mast, 0, high + .3), (mast - .5, .05, high + .2), (mast, 0, high + .08)], "coral"))
    return solid(join("yacht", got), ((long, beam, 1.2), (0, 0, .3)))
