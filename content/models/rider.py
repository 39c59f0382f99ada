"""Rescuer who rides: with helmet, elbows and knees. The origin is between the hips.  blender -b -P rider.py -- [samples]"""
import os, sys
sys.path.insert(0, os.path.dirname(os.path.abspath(__file__)))
from kit import *

COAT, BAND, DARK = "rescue_red", "rescue_yellow", "trim_black"
HIP, KNEE, ANKLE = (0, .10, 0), (0, .10, -.45), (0, .10, -.89)
SHOULDER, ELBOW, WRIST = (0, .23, .50), (0, .23, .19), (0, .23, -.10)
new_scene()


def bone(name, side, start, end, thick, thin, *extra):
    """Part of a limb that hangs down, with round ends, so that it bends without a gap."""
    at, long = (start[0], side * start[1], start[2]), start[2] - end[2]
    round_off = lambda r, up: [(r * math.cos(a), up * r * math.sin(a)) for a in (0, .5, 1.05, math.pi / 2)]
    profile = [(r, u) for r, u in round_off(thick, 1)[::-1]] + [(r, u - long) for r, u in round_off(thin, -1)]
    return join(name, [lathe(profile, COAT, at, "u", 10), *extra], at, smooth=60)


parts = []
trunk = lathe(
    [(0, -.12), (.13, -.10), (.17, 0), (.16, .14), (.185, .26), (.215, .34), (.22, .46), (.14, .56), (.06, .60)],
    [COAT, COAT, COAT, COAT, BAND, COAT, COAT, COAT],
    axis="u", steps=12,
)
trunk.data.transform(Matrix.Diagonal((1, .68, 1, 1)))
parts.append(join("body", [
    trunk,
    box((.10, .26, .30), (-.17, 0, .34), DARK, .035, 2),
    box((.012, .18, .05), (-.222, 0, .40), "rescue_white", 0),
], smooth=60))
helmet = lathe(
    [(.09, -.13), (.135, -.10), (.155, 0), (.145, .08), (.09, .145), (0, .165)],
    [BAND, BAND, BAND, BAND, COAT],
    (-.005, 0, .13), "u", 14,
)
visor = lathe([(.162, -.045), (.166, 0), (.160, .05)], DARK, (.004, 0, .135), "u", 14)
parts.append(join("Head", [
    helmet, visor,
    lathe([(.06, 0), (.06, .08)], "skin", (0, 0, -.04), "u", 8),
    box((.11, .20, .018), (.165, 0, .215), BAND, .006, turn=(0, -8, 0)),
], (0, 0, 0), smooth=50))
parts[-1].location = V(0, 0, .60)
for s, side in ((1, "left"), (-1, "right")):
    guard = box((.03, .10, .15), (.07, s * KNEE[1], KNEE[2]), DARK, .012)
    parts += [bone("arm_" + side, s, SHOULDER, ELBOW, .066, .052), bone("forearm_" + side, s, ELBOW, WRIST, .052, .042),
              bone("leg_" + side, s, HIP, KNEE, .094, .070), bone("shin_" + side, s, KNEE, ANKLE, .070, .055, guard)]
    hand = (WRIST[0], s * WRIST[1], WRIST[2])
    # the fist closes around a grip that runs from side to side through its middle
    parts.append(join("hand_" + side, [box((.09, .085, .075), hand, DARK, .025, 2)], hand, smooth=60))
    ankle = (ANKLE[0], s * ANKLE[1], ANKLE[2])
    parts.append(join("foot_" + side, [
        tube([(0, s * .10, -.74), (0, s * .10, -.90)], .066, DARK, 8),
        box((.29, .105, .10), (.055, s * .10, -.93), DARK, .03, 2),
    ], ankle, smooth=50))


def lift(height):
    for o in parts:
        o.location += V(0, 0, height)


lift(.98)  # the rider stands on the ground while the shade is painted
bake(parts, reach=.4, plain=True)
lift(-.98)
export("rider.glb", parts)
if SAMPLES:
    lift(.98)
    floor = Ground()
    floor.rectangle(-300, -300, 300, 300, "pavement")
    bake(list(floor.build().values()), ground=False, rays=4)
    photograph("rider", [((2.8, -2.8, 1.5), (0, 0, .95), 34)], SAMPLES)
