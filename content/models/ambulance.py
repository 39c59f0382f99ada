"""Modern box ambulance.  blender -b -P ambulance.py -- [low] [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

TYRE, AXLE, BELT = .37, 1.85, 1.27
new_scene()

# cab: low nose, raked screen; box: taller and wider, with a sloping forehead
cab = extrude(
    [(.50, BELT), (2.02, BELT), (2.50, 1.10), (2.74, .94), (2.80, .70), (2.78, .40), (2.62, .30)]
    + arch(AXLE, TYRE, .46, .30, 9)
    + [(.50, .30)],
    2.0, "rescue_white", .035, bow=(.26, 0),
    lean=lambda u: .03 + .05 * max(0, (u - .8)) + .05 * max(0, .5 - u))
top = greenhouse(
    [(2.06, 0, 1.255, 1.14, 0, 2.17), (1.97, .52, 1.25, 1.10, .50, 2.16),
     (1.62, .91, 1.255, .97, .77, 2.13), (1.42, .94, 1.26, .84, .80, 2.12),
     (.72, .945, 1.26, .66, .82, 2.13), (.52, .945, 1.26, .50, .82, 2.13), (.50, 0, 1.26, .48, 0, 2.17)],
    ["glass", "glass", "post", "door", "post", "post"],
    "rescue_white", .07)
module = extrude(
    [(.46, .52), (.46, 2.42), (.22, 2.72), (-3.18, 2.72), (-3.18, .52)] + arch(-AXLE, TYRE, .46, .52, 9)[::-1],
    2.16, "rescue_white", .06, segments=2)
dice(module, fs=(-2.6, -1.0, -.2), us=(.86, 1.45, 2.1))
dice(cab, fs=(1.2,), us=(.86,))
lid = take_inside(cab, .5, 2.03, BELT - .03)
dark_below(cab, .88)
dark_below(module, .90)

fixed, lamps, doors = [], [], []
for s, side in ((1, "left"), (-1, "right")):
    fixed.append(band(module, s, [(.38, 1.16), (-3.1, 1.16)], [(.38, .86), (-3.1, .86)], ["rescue_red", "rescue_yellow"], .29))
    fixed.append(band(module, s, [(.12, 2.54), (-3.1, 2.54)], [(.12, 2.44), (-3.1, 2.44)], "rescue_red", 1.2))
    fixed.append(text("AMBULANCE", .30, (-2.00, s * 1.092, 1.52), "rescue_red", facing="l" if s > 0 else "r"))
    fixed.append(box((.95, .02, .50), (-.32, s * 1.08, 1.94), "trim_black", .01))
    fixed.append(box((.87, .02, .42), (-.32, s * 1.086, 1.94), "pane", .0))
    fixed.append(box((1.6, .05, .10), (-.35, s * 1.05, .50), "trim_black", .02))          # side step
    fixed.append(tube([(-.86, s * 1.10, 1.25), (-.86, s * 1.13, 1.28), (-.86, s * 1.13, 1.62), (-.86, s * 1.10, 1.65)], .014, "steel", 4))
    cut_door(module, -.80, .16, .62, 2.34, s, take=False, gap=.014, min_l=.9)              # side door seam
    fixed.append(box((.34, .03, .22), (-2.85, s * 1.085, 2.30), "trim_black", .01))
    lamps.append(join(f"lamp_beacon_rear_{side}", [box((.28, .04, .16), (-2.85, s * 1.10, 2.30), "lamp_blue", .01)], (-2.85, s * 1.1, 2.3)))
    # cab door with its glass, mirror and stripe
    stripe_door = band(cab, s, [(1.285, 1.16), (.64, 1.16)], [(1.285, .86), (.64, .86)], ["rescue_red", "rescue_yellow"], .38)
    fixed.append(band(cab, s, [(2.36, 1.00), (1.35, 1.16)], [(2.36, .93), (1.35, .86)], "rescue_red", .2))
    shut = cut_door(cab, .60, 1.32, .36, 1.25, s)
    parts = [
        shut,
        top["door_" + side],
        stripe_door,
        box((.12, .03, .035), (.74, s * 1.0, 1.19), "trim_black", .008),
        tube([(1.40, s * .96, 1.32), (1.44, s * 1.12, 1.36)], .018, "trim_black", 4),
        box((.10, .17, .30), (1.45, s * 1.17, 1.48), "trim_black", .03, 2),
        box((.01, .13, .24), (1.395, s * 1.17, 1.48), "pane", 0),
    ]
    doors.append(join("door_" + side, parts, (1.33, s * .95, .8)))
    # lamps
    fixed.append(box((.16, .42, .25), (2.560, s * .72, .90), "trim_black", .04, 2, (0, -22, s * 20)))
    lamps.append(join("lamp_head_" + side, [
        box((.16, .35, .18), (2.580, s * .72, .905), "lamp_white", .035, 2, (0, -22, s * 20)),
    ], (2.58, s * .73, .9)))
    lamps.append(join("lamp_indicator_" + side, [
        box((.06, .16, .05), (2.605, s * .80, .68), "lamp_amber", .01, 1, (0, 0, s * 24)),
    ], (2.62, s * .8, .66)))
    lamps.append(join("lamp_grille_" + side, [box((.05, .16, .06), (2.80, s * .27, .885), "lamp_blue", .01)], (2.8, s * .27, .885)))
    fixed.append(box((.05, .17, .50), (-3.19, s * .95, .92), "trim_black", .015))
    lamps.append(join("lamp_tail_" + side, [box((.05, .13, .28), (-3.205, s * .95, .99), "lamp_red", .012)], (-3.2, s * .95, .99)))
    fixed.append(box((.05, .13, .12), (-3.205, s * .95, .76), "lamp_amber", .012))
    # rear doors
    d = [
        box((.05, .80, 1.72), (-3.20, s * .405, 1.48), "rescue_white", .015),
        box((.02, .54, .52), (-3.225, s * .41, 1.95), "trim_black", .01),
        box((.02, .48, .46), (-3.23, s * .41, 1.95), "pane", 0),
        tube([(-3.23, s * .09, 1.2), (-3.26, s * .09, 1.24), (-3.26, s * .09, 1.56), (-3.23, s * .09, 1.6)], .013, "steel", 4),
    ]
    for i in range(4):
        d.append(faces_object(
            "chevron",
            [(-3.232, s * (.03 + .19 * i), .70), (-3.232, s * (.03 + .19 * i + .1), .70),
             (-3.232, s * (.03 + .19 * i + .19), 1.12), (-3.232, s * (.03 + .19 * i + .09), 1.12)],
            [(0, 1, 2, 3) if s < 0 else (3, 2, 1, 0)], "rescue_red", False))
    doors.append(join("door_rear_" + side, d, (-3.2, s * .81, 1.4)))

# what shows when the rear doors stand open: painted interior with a stretcher
for l0, l1, u0, u1, c in (
    (-.78, .78, .66, 2.30, "plastic_grey"),
    (-.62, .62, .66, .78, "trim_black"),
    (-.70, -.44, 1.15, 2.2, "frame_white"),
    (.44, .70, 1.15, 2.2, "frame_white"),
    (-.30, .30, .92, 1.10, "shop_blue"),
    (-.34, .34, .84, .92, "frame_white"),
    (-.16, .16, 2.12, 2.2, "lamp_white"),
):
    d = -3.184 if c == "plastic_grey" else -3.186
    fixed.append(faces_object("inside", [(d, l1, u0), (d, l0, u0), (d, l0, u1), (d, l1, u1)], [(0, 1, 2, 3)], c, False))

# nose: grille, bumper, blue lights
fixed += [extrude([(2.74, .74), (2.83, .74), (2.79, .92), (2.70, .92)], 1.0, "trim_black", .015, bow=(.08, None), segments=1),
          extrude([(2.60, .30), (2.83, .34), (2.85, .58), (2.60, .60)], 1.86, "plastic_grey", .03, bow=(.27, None)),
          box((.03, .44, .11), (2.855, 0, .46), "plate", .005), text("RES 112", .085, (2.873, 0, .46), "seam", facing="f"),
          tube([(2.795, -.48, .83), (2.83, 0, .83), (2.795, .48, .83)], .016, "chrome", 4),
          text("AMBULANCE", .22, (.0, 0, 0), "rescue_red", facing="f")]
m = fixed[-1].data                                   # lies on the sloping forehead of the box
m.transform(Matrix.Translation(V(.365, 0, 2.565)) @ Matrix.Rotation(math.radians(-38), 4, "X"))
fixed += [box((.40, 1.66, .10), (.76, 0, 2.27), "trim_black", .03)]
for s, side in ((1, "left"), (-1, "right")):
    lamps.append(join("lamp_beacon_" + side, [box((.34, .62, .15), (.78, s * .50, 2.36), "lamp_blue", .045, 2)], (.78, s * .5, 2.36)))
    fixed.append(lathe([(.06, .0), (.06, .02), (0, .03)], "lamp_white", (.30, s * .9, 2.62), "f", 8))
fixed += [
    box((.30, .30, .13), (.78, 0, 2.36), "rescue_white", .03),
    box((.9, .7, .16), (-1.6, 0, 2.78), "plastic_grey", .05),
    tube([(-2.6, .6, 2.7), (-2.66, .6, 3.1)], .008, "trim_black", 3),
    box((.30, 2.0, .08), (-3.30, 0, .50), "plastic_grey", .02),
    box((3.4, 1.5, .22), (-1.3, 0, .42), "underbody", 0),
    box((1.9, 1.3, .2), (1.6, 0, .36), "underbody", 0),
]
# inside the cab
lid = join("inside", [lid, box((.05, 1.76, .95), (1.35, 0, .80), "trim_black", 0)])
fixed += [box((.86, 1.76, .05), (.95, 0, .40), "trim_black", 0)]
fixed += [box((.40, 1.72, .22), (1.72, 0, 1.18), "trim_black", .05, 2), box((.05, 1.7, 1.3), (.53, 0, 1.3), "plastic_grey", 0)]
fixed += seat((.92, .46, .76), .5, "shop_blue") + seat((.92, -.46, .76), .5, "shop_blue")
fixed += [top[k] for k in ("glass", "post", "roof")]

body = join("body", [cab, module] + fixed)
steer = steering_wheel((1.42, .46, 1.26), .2, 35)
w = wheel(TYRE, .24, "spokes", 6, "steel", 20)
wheels = [
    copy_to(w, f"wheel_{n}_{sd}", (f, s * l, TYRE), s < 0)
    for n, f, l in (("front", AXLE, .84), ("rear", -AXLE, .92))
    for s, sd in ((1, "left"), (-1, "right"))
]
bpy.data.objects.remove(w)
parts = [body, lid, steer] + doors + lamps + wheels
finish_vehicle("ambulance", parts, at=(7.4, -8.2, 2.3), look=(-.1, .1, 1.25), lens=52)
