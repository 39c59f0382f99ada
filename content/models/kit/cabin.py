"""What a driver sees of the vehicle's inside: flat fields, and round instruments."""
from .picture import *
from .world import *


def flat(points, colour, f):
    """Painted field that faces the driver; points (l, u)."""
    ob = faces_object("flat", [(f, l, u) for l, u in points], [tuple(range(len(points)))], colour, False)
    if ob.data.polygons[0].normal.y < 0:
        ob.data.flip_normals()
    return ob


def dial(name, f, l, u, r, marks, sweep, rest, now=.35, numbers=(), colours=("cream", "seam", "shop_red", "shop_blue", "coral", "chrome")):
    """Round instrument on the board at f, and its needle; rest: where that points at zero, degrees clockwise from the top; now: what it
    shows. Colours: face, marks, marks at the end, numbers, needle, rim."""
    face, mark, end, number, pointer, rim = colours
    at = lambda a, k: (l - r * k * math.sin(math.radians(a)), u + r * k * math.cos(math.radians(a)))
    made = [
        lathe([(r * 1.0, .01), (r * 1.16, -.004), (r * 1.12, -.018), (r, -.010), (r * .98, 0)], rim, (f, l, u), "f", 28),
        flat([at(360 * i / 28, .99) for i in range(28)], face, f - .002),
    ]
    for i in range(marks + 1):
        a, long = rest + sweep * i / marks, .20 if i % 2 == 0 else .11
        w = 1.6 if i % 2 == 0 else 1.0
        made.append(flat(
            [at(a - w, .93), at(a + w, .93), at(a + w * 1.3, .93 - long), at(a - w * 1.3, .93 - long)],
            end if i > marks * .82 else mark, f - .0035))
    for i, n in enumerate(numbers):
        a = rest + sweep * i / (len(numbers) - 1)
        made.append(text(n, r * .17, (f - .0035, *at(a, .57)), number, "b"))
    needle = flat(
        [(l - .03 * r, u - .2 * r), (l + .03 * r, u - .2 * r), (l + .012 * r, u + .82 * r), (l - .012 * r, u + .82 * r)],
        pointer, f - .007)
    needle = join("needle_" + name, [
        needle,
        lathe([(r * .10, 0), (r * .07, -.006), (0, -.007)], rim, (f - .006, l, u), "f", 10),
    ], (f - .007, l, u))
    needle.rotation_euler[1] = -math.radians(rest + sweep * now)
    return made, needle
