"""Two-tone 1950s car with fins.  blender -b -P classic.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE, SILL = .36, 1.5, .24
deck = curve([(2.75, .80), (2.45, .91), (1.7, .985), (.95, 1.01), (-1.4, 1.02), (-2.1, 1.02), (-2.6, .985), (-2.95, .90)])
peak = curve([(2.75, .94), (2.3, .99), (1.5, .985), (.5, .955), (-.7, .965), (-1.5, 1.0), (-2.2, 1.07), (-2.95, 1.23)])
half = curve([(2.75, .85), (2.62, .915), (2.3, .965), (1.5, .99), (0, .98), (-1.5, 1.0), (-2.4, .97), (-2.95, .90)])
flank = curve([(.2, .92), (.36, .97), (.6, 1.0), (.8, .99), (.92, .965), (1.05, .95), (1.3, .945)])


def belly(f):
    low = SILL + .20 * max(0, abs(f) - 1.95)
    for axle, top in ((AXLE, 9), (-AXLE, .63)):   # rear wheels sit half behind the bodywork
        d = abs(f - axle)
        if d < .42:
            low = max(low, min(top, .36 + math.sqrt(.42 ** 2 - d * d)))
    return low


def section(f):
    w, d, p, b = half(f), deck(f), peak(f), belly(f)
    side = [p - .10, .82, max(.70, b + .006), max(.52, b + .004), max(.36, b + .002), b]
    rows = [(0, d), (.36, d - .006), (.62, d - .028), (.80, min(d - .035, p - .02)), (.875, p - .012), (.905, p), (.945, p - .03)]
    pts = [(l * w, u) for l, u in rows] + [(flank(u) * w, u) for u in side] + [(.66 * w, b), (0, b)]
    front = max(0, (f - 1.9) / .85) ** 2 * .24
    rear = max(0, (-f - 2.1) / .85) ** 2 * .12
    return [(f - front * l * l + rear * l * l, l, u) for l, u in pts]


def paint(f, row):
    if row >= 12:
        return "underbody"
    return None if row < 3 and -1.2 < f < .86 else "mint"


arcs = [.42 * math.cos(math.pi * i / 8) for i in range(9)]
stations = sorted(
    {
        2.75, 2.71, 2.6, 2.4, 2.15, 1.9205, 1.0795, .86, .55, .1, -.35, -.8,
        -1.0795, -1.9205, -2.15, -2.4, -2.65, -2.86, -2.93, -2.95, -1.2,
    }
    | {round(a + x, 4) for x in (AXLE, -AXLE) for a in arcs},
    reverse=True)

new_scene()
body = shell(stations, section, paint)
house = greenhouse(
    [(1.06, 0, 1.0, .44, 0, 1.44), (1.0, .45, .99, .42, .38, 1.435), (.80, .765, .962, .31, .62, 1.42),
     (.74, .80, .955, .27, .655, 1.41), (-.50, .82, .955, -.42, .67, 1.415), (-.56, .82, .955, -.47, .67, 1.415),
     (-1.02, .80, .97, -.88, .65, 1.41), (-1.28, .74, .985, -.99, .61, 1.41),
     (-1.52, .42, .99, -1.09, .38, 1.425), (-1.58, 0, .995, -1.12, 0, 1.43)],
    ["glass", "glass", "post", "door", "post", "glass", "post", "glass", "glass"],
    "cream", .075)

# side spear: cream field framed by chrome, rising into the fin
upper, lower = (
    [(2.35, .80), (.6, .80), (-.9, .83), (-2.0, .98), (-2.82, 1.12)],
    [(2.35, .79), (1.2, .785), (.6, .755), (-.9, .64), (-2.0, .66), (-2.82, .70)],
)
cu, cl = curve(upper), curve(lower)


def spear(a, b, s):
    fs = [a + (b - a) * i / 4 for i in range(5)]
    up, lo = [(f, cu(f)) for f in fs], [(f, cl(f)) for f in fs]
    return [
        band(body, s, up, lo, "cream", .17, lift=.011),
        side_trim(body, s, up, radius=.013, step=.3),
        side_trim(body, s, lo, radius=.013, step=.3),
    ]


doors, fixed = [], []
for s, side in ((1, "left"), (-1, "right")):
    on_door = spear(.82, -.52, s)
    fixed += spear(2.35, .84, s) + spear(-.54, -2.82, s)
    fixed.append(side_trim(body, s, [(1.02, .262), (-1.0, .262)], radius=.02, step=.7))
    fixed.append(tube(
        [(AXLE + .43 * math.cos(a), s * .975, .36 + .43 * math.sin(a)) for a in (math.pi * i / 8 for i in range(9))],
        .013, "chrome", 4))
    shut = cut_door(body, -.53, .83, .30, 2, s)
    handle = tube([(-.30, s * .985, .885), (-.34, s * 1.01, .89), (-.44, s * 1.01, .89), (-.47, s * .985, .885)], .011, "chrome", 4)
    mirror = [
        tube([(.62, s * .93, .94), (.60, s * 1.02, 1.04)], .009, "chrome", 4),
        lathe([(.0, .03), (.055, .015), (.06, -.02), (0, -.025)], "chrome", (.60, s * 1.05, 1.07), "f", 10),
    ]
    doors.append(join("door_" + side, [shut, house["door_" + side], handle] + mirror + on_door, (.83, s * .95, .6)))

chrome = []
# front: a wide grin with teeth, hooded round eyes, bumper with two bullets
brim, chin = lambda l: .675 + .125 * (l / .53) ** 4, lambda l: .48 + .31 * (abs(l) / .53) ** 2.6
smile = [(2.79 - .19 * l * l, l, brim(l)) for l in [-.53 + 1.06 * i / 12 for i in range(13)]]
low = [(2.785 - .19 * l * l, l, chin(l)) for l in [.49 - .98 * i / 10 for i in range(11)]]
mouth = smile + low
fixed.append(faces_object(
    "mouth",
    [(p[0] - .02, p[1], p[2]) for p in mouth] + [(2.765, 0, .60)],
    [(i, (i + 1) % len(mouth), len(mouth)) for i in range(len(mouth))],
    "seam", False))
if fixed[-1].data.polygons[3].normal.y > 0:
    fixed[-1].data.flip_normals()
chrome.append(tube(mouth, .024, "chrome", 6, True))
for i in range(-5, 6):
    l = i * .085
    chrome.append(tube([(2.80 - .19 * l * l, l, chin(l)), (2.80 - .19 * l * l, l, brim(l))], .014, "chrome", 4))
lamps = []
for s, side in ((1, "left"), (-1, "right")):
    fixed.append(lathe([(.10, -.35), (.155, -.2), (.168, .05), (.15, .075), (.13, .03)], "mint", (2.62, s * .735, .815), "f", 18))
    ring, lens = round_lamp((2.665, s * .735, .815), .118, steps=18)
    chrome.append(ring)
    lamps.append(join("lamp_head_" + side, [lens], (2.66, s * .735, .815)))
    lamps.append(join("lamp_indicator_" + side, [
        lathe([(.045, 0), (.035, .03), (0, .04)], "lamp_amber", (2.66, s * .74, .56), "f", 10),
    ], (2.66, s * .74, .56)))
    chrome.append(lathe([(.075, 0), (.075, .07), (.05, .16), (0, .20)], "chrome", (2.80, s * .40, .43), "f", 12))
    # eyelid
    chrome.append(tube([
        (2.688, s * .735 + .160 * math.cos(a), .815 + .160 * math.sin(a))
        for a in (math.pi * (.08 + .84 * i / 8) for i in range(9))
    ], .014, "chrome", 4))
    # tail: rocket lamps under the fins
    chrome.append(lathe([(.06, .25), (.088, .05), (.088, -.03), (.07, -.03)], "chrome", (-2.86, s * .80, .99), "f", 12))
    lamps.append(join("lamp_tail_" + side, [
        lathe([(.075, 0), (.06, -.07), (0, -.16)], "lamp_red", (-2.885, s * .80, .99), "f", 12),
    ], (-2.88, s * .80, .99)))
    chrome.append(lathe([(.055, .2), (.055, -.1), (.04, -.1), (.04, .1)], "chrome", (-3.0, s * .5, .28), "f", 10))
bumper = [(.06, .05), (.085, .0), (.06, -.05), (-.02, -.075), (-.02, .075)]
chrome.append(extrude([(2.76 + f, .43 + u) for f, u in bumper], 1.94, "chrome", .012, bow=(.24, None), segments=1))
chrome.append(extrude([(-2.98 - f, .43 + u) for f, u in bumper], 1.90, "chrome", .012, bow=(None, .16), segments=1))
# rocket on the bonnet, centre rib, boot handle
chrome += [
    lathe([(0, .2), (.022, .1), (.026, -.05), (.012, -.16)], "chrome", (2.25, 0, 1.0), "f", 8),
    box((.09, .2, .01), (2.18, 0, 1.0), "chrome", 0),
    tube([(2.62, 0, deck(2.62) + .004), (2.2, 0, deck(2.2) + .012), (1.1, 0, deck(1.1) + .006)], .012, "chrome", 4),
    tube([(-2.75, -.12, .87), (-2.79, 0, .88), (-2.75, .12, .87)], .015, "chrome", 4),
]
chrome.append(tube([(1.08, 0, 1.0), (1.02, .45, .995), (.86, .75, .97), (.71, .82, .958)], .014, "chrome", 4))
chrome.append(tube([(1.08, 0, 1.0), (1.02, -.45, .995), (.86, -.75, .97), (.71, -.82, .958)], .014, "chrome", 4))
# number plates
chrome.append(tube([(-2.965 + .12 * l * l, l, .80) for l in (-.70, -.4, 0, .4, .70)], .013, "chrome", 4))
fixed += [box((.015, .34, .16), (-2.99, 0, .62), "plate", .005), text("HOWDY 57", .058, (-3.0, 0, .62), "shop_blue", facing="b")]
# inside: floor, benches, dashboard, two furry dice
fixed += [box((2.1, 1.5, .05), (-.15, 0, .34), "seat", 0), box((.55, 1.45, .04), (-1.3, 0, .95), "cream", 0),
          box((.04, 1.5, .6), (.95, 0, .62), "underbody", 0), box((.04, 1.5, .6), (-1.18, 0, .65), "underbody", 0)]
for s in (1, -1):                         # linings beside the benches
    fixed.append(faces_object(
        "lining",
        [(-.50, s * .80, .34), (-1.2, s * .78, .34), (-1.2, s * .78, .98), (-.50, s * .80, .94)],
        [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], "coral", False))
fixed += seat((-.02, 0, .42), 1.34, "coral") + seat((-.86, 0, .42), 1.3, "coral")
# seen from outside; the driver sees classic_cabin.glb instead
inside = [
    box((.22, 1.56, .17), (.80, 0, .90), "mint", .04, 2),
    box((.02, .2, .05), (.40, 0, 1.31), "chrome", .005),
    box((.065, .065, .065), (.41, .035, 1.16), "cream", .01, turn=(20, 15, 30)),
    box((.065, .065, .065), (.41, -.04, 1.19), "cream", .01, turn=(-15, 20, 10)),
    tube([(.40, 0, 1.29), (.41, .035, 1.18)], .004, "cream", 3),
    tube([(.40, 0, 1.29), (.41, -.04, 1.2)], .004, "cream", 3),
]
fixed += [house[k] for k in ("glass", "post", "roof")]

car = join("body", [body] + fixed + chrome)
steer = steering_wheel((.46, .36, .90), .19, 28, "cream")
tyre = wheel(TYRE, .22, "classic", steps=24)
wheels = [
    copy_to(tyre, f"wheel_{n}_{sd}", (f, s * .84, TYRE), s < 0)
    for n, f in (("front", AXLE), ("rear", -AXLE))
    for s, sd in ((1, "left"), (-1, "right"))
]
bpy.data.objects.remove(tyre)
parts = [car, join("inside", inside), steer] + doors + lamps + wheels
finish_vehicle("classic", parts, at=(6.3, -7.0, 1.9), look=(-.1, -.25, .62), lens=58)
