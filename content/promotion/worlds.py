"""Photographs the publisher's other games, each in a world of its own, from the game's models into worlds/ beside this.

blender -b -P content/promotion/worlds.py -- [SAMPLES] [NAME...]
Without names everything is photographed anew. The hero stands left of the middle, so that there is room for words; games.py cuts
icons, posters and strips out of it.
"""
import os
import sys

PROMOTION = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(PROMOTION, "../Story"))
import pictures
from pictures import *

pictures.PICTURES = os.path.join(PROMOTION, "worlds")
SIZE, STRIP = (1280, 640), (1092, 135)
HERO = .32  # its place as a fraction of the picture's width


def photograph(name, at, look, lens, face):
    """`lens`: as for the square around the hero. `face`: its height there, from the top; it looks out of the strip."""
    camera(at, look, lens * SIZE[1] / SIZE[0])
    view = bpy.context.scene.camera.data
    view.shift_x = .5 - HERO
    shoot(name, SIZE)
    width = 1 / 1.9 * STRIP[0] / STRIP[1]  # in squares
    view.lens, view.shift_x, view.shift_y = lens / width, .36, (.5 - face) / width
    shoot(name + "_strip", STRIP)


def night_baker():
    stand(figure(
        "baker", "glad", look=(6, 0), large=1.45,
        arms=[((.10, .32, 1.10), (.30, .16, 1.17)), ((.10, -.32, 1.10), (.30, -.16, 1.17))],
    ), 0, 0, 180)
    for l, u, turn in ((-.15, 1.27, 10), (0, 1.29, -6), (.15, 1.27, 8), (-.07, 1.36, 0), (.08, 1.36, 14)):
        paint(ball((0, 0, 0), (.055, .075, .05), "bark"), plain("#E39A45", .6), V(.33, l, u)).rotation_euler[2] = math.radians(turn + 90)
    box((.34, .62, .02), (.33, 0, 1.215), "steel", .01, 2)
    paint(ball((0, 0, 0), .52, "cream", 32), plain("#FFE9B0", .9, 1.3), (1.15, 6, 2.9))
    for i, (x, height, width) in enumerate((
        (-2.6, 2.6, 1.3), (-1.3, 3.0, 1.2), (0, 2.1, 1.1), (1.3, 2.2, 1.2), (2.5, 2.5, 1.4),
        (3.9, 1.9, 1.3), (5.2, 2.3, 1.2), (6.6, 2.7, 1.3), (8, 2.0, 1.3), (9.3, 2.5, 1.2), (10.7, 2.2, 1.4),
    )):
        block((1, width, height), (-5, x, height / 2), plain(("#2B3B78", "#35468A")[i % 2]))
        for k in range(3):
            block((.05, .22, .30), (-4.49, x - .25 + .5 * (k % 2), height - .5 - .5 * (k // 2)), plain("#FFC35A", .9, 1.6))
    sky(1, "#1C2C6E")
    lamp((.8, -1.7, 1.5), 95, "#FFB874", .2)
    lamp((-1.5, -1.4, 2.2), 70, "#9FBCFF")
    photograph("night_baker", (0, -2.9, 1.66), (0, 0, 1.555), 80, .36)


def crate_ballet():
    block((400, 400, .1), (0, 0, -.05), plain("#8C2F5E", .25))
    for i in range(46):
        paint(lathe([(.34, 0), (.34, 8)], "cream", (0, 0, 0), "u", 16), plain("#C2386F", .8), V(-3.2, -6.5 + .52 * i, 0))
    for x, up, size, tilt, yaw in ((0, .62, 1, 10, 32), (-1.5, 0, .62, -14, -20), (1.5, 0, .62, 14, 50)):
        place = Vector((x, 0 if up else .6, .52 + up))
        crate = guest("crate.glb", 0, 0)
        skirt = [lathe([(.50, .46 - .05 * k), (1.02 - .08 * k, .36 - .10 * k)], "cream", axis="u", steps=64) for k in range(3)]
        for k, frill in enumerate(skirt):
            for v in frill.data.vertices:
                v.co.z += .06 * math.sin(12 * math.atan2(v.co.y, v.co.x) + k) * (v.co.xy.length > .7)
        legs = [
            p for k in (-1, 1)
            for p in (
                limb([(0, .14 * k, .1), (.02, .16 * k, -.30), (0, (.10 if up else .2) * k, -.62)], .05, "cream")
                + [ball((.02, .10 * k if up else .2 * k, -.66), (.07, .05, .09), "cream", 12)]
            )
        ]
        for ob, turn in (
            (crate, yaw),
            (paint(join("tutu", skirt, smooth=80), plain("#FFC9DC")), 0),
            (paint(join("legs", legs), plain("#FF8FB5", .4)), None),
        ):
            ob.location, ob.scale = place, (size,) * 3
            ob.rotation_euler = (0, 0, 0) if turn is None else [math.radians(a) for a in (8, tilt, turn)]
    sky(.8, "#5A1E48")
    lamp((-3, -6, 6), 2600, "#FFF2F6", .5, (0, 0, 1), 40)
    lamp((3, -7, 3), 2200, "#FFD9C0", .5, (0, 0, 1), 45)
    beam((-1.2, .6, 8), (0, 0, 0), 1.7, "#FFD9EA", .05)
    photograph("crate_ballet", (0, -7.2, 1.2), (0, 0, 1.02), 84, .32)


def buoy_orchestra():
    block((300, 300, .1), (0, 0, -.05), plain("#1F8C97", .12))
    for x, y, colour, tilt in (
        (-1.7, 2.4, "green", -9), (0, 3.2, "red", 6), (1.8, 2.3, "green", 11), (-3.1, 4.6, "red", -5), (3.3, 4.7, "red", 8),
    ):
        guest(f"buoy_{colour}.glb", x, y).rotation_euler[1] = math.radians(tilt)
    conductor = figure(
        "man", "glad", coat="trim_black", trousers="trim_black", hair="hair_grey", look=(0, 6), large=1.3,
        arms=[((.10, .36, 1.30), (.22, .48, 1.58)), ((.10, -.36, 1.30), (.22, -.50, 1.52))],
    )
    tube([(.24, -.52, 1.60), (.34, -.62, 1.98)], .012, "frame_white", 8).parent = conductor
    stand(conductor, 0, -.6, 0, -.55)
    late_afternoon(azimuth=0, height=7, sun=2.6, tint=(1, .62, .35))
    sky(1, "#FFB15C", "#F57E6A", "#6A4C9C")
    paint(ball((0, 0, 0), 6, "cream", 48), plain("#FFE08A", 1, 3), (2.5, 60, 7.5))
    lamp((2.5, -4, 3.5), 420, "#FFC9A0", .8)
    lamp((-2.5, -4, 3), 260, "#FF9AB0", .8)
    photograph("buoy_orchestra", (0, -5, 1.6), (0, 2, 1.5), 50, .46)


def grandpas_hovercraft():
    block((400, 400, .1), (0, 0, -.05), plain("#E8B24A", .95))
    craft = guest("hovercraft.glb", -.3, 0, 212, .35)
    craft.rotation_euler[1] = math.radians(-7)
    stand(figure("grandpa", "glad", large=2.9, look=(-6, 4), arms=[((.1, .42, 1.35), (.14, .62, 1.70)), HANGING[1]]), -.5, .1, 196, 1.45)
    for i in range(26):
        rnd = random.Random(i)
        a, far, radius = rnd.uniform(0, 6.28), rnd.uniform(2.3, 4.6), rnd.uniform(.3, .75)
        paint(blob((0, 0, 0), radius, "sand", 2, rnd, .8), plain("#F5D08A", 1), (far * math.cos(a), far * math.sin(a) * .9, .15))
    for x, y, s in ((-14, 34, 5), (10, 40, 7), (24, 38, 4), (44, 44, 6), (74, 46, 9)):
        paint(lathe([(s, 0), (s * .85, s * .9), (s * .9, s), (0, s)], "sand", (0, 0, 0), "u", 14), plain("#C9683C", 1), (x, y, 0))
    late_afternoon(azimuth=140, height=38, sun=3.6, tint=(1, .92, .75))
    sky(1, "#BFF0DA", "#5CC9C0", "#1E8FA8")
    photograph("grandpas_hovercraft", (-.6, -10.5, 2.6), (-.55, 0, 2.3), 66, .42)


def tower(x, storeys):
    """A lighthouse in the night, its light at the height it returns."""
    top = 1.6 * storeys
    for i in range(16):
        rnd = random.Random(i)
        paint(
            blob((0, 0, 0), rnd.uniform(.9, 1.7), "stone", 1, rnd, .7),
            plain("#3D2C73"),
            (x + rnd.uniform(-3.6, 3.6), rnd.uniform(-1.5, 2), rnd.uniform(-.2, .3)),
        )
    walls = lathe(
        [(1.5 - .15 * i, 1.6 * i) for i in range(storeys + 1)],
        [("coral", "cream")[i % 2] for i in range(storeys)],
        axis="u", steps=32,
    )
    gallery = lathe([(0, top - .05), (1.3, top - .05), (1.3, top + .1), (.7, top + .1)], "cream", axis="u", steps=32)
    join("tower", [walls, gallery, lathe([(1, top + 1.2), (0, top + 2.1)], "coral", axis="u", steps=32)], smooth=50).location = (x, 0, .4)
    paint(lathe([(.62, top + .1), (.62, top + 1.2)], "cream", axis="u", steps=24), plain("#FFE9A0", 1, 6), (x, 0, .4))
    block((300, 300, .1), (0, 0, -.05), plain("#2A1B5C", .15))
    sky(.55, "#4A2C9A")
    return top + 1.05


def stars():
    for i in range(260):
        rnd = random.Random(i + 50)
        paint(ball((0, 0, 0), .12, "cream", 6), plain("#FFFFFF", 1, 2), (rnd.uniform(-40, 180), 50, rnd.uniform(5, 42)))


def lighthouse_shift():
    light = tower(0, 4)
    beam((0, 0, light), (-14, -3, light + 2.7), 2.6, "#FFE9A0", .9)
    beam((0, 0, light), (160, 20, light - 20), 17, "#FFE9A0", .35)
    stars()
    paint(ball((0, 0, 0), 3.4, "cream", 32), plain("#F2C9FF", 1, .9), (-14, 48, 25))
    lamp((-8, -14, 12), 6000, "#C9A0FF", 2, (0, 0, 4), 40)
    lamp((10, -10, 3), 2500, "#FF9A7A", 2, (0, 0, 3), 40)
    photograph("lighthouse_shift", (0, -17, 2.6), (0, 0, 5.2), 46, .38)


def cone_garden():
    block((400, 400, .1), (0, 0, -.05), plain("#6CC24A", .95))
    leaf = plain("#2F8F3A", .6)
    for i, (x, y, s, tilt) in enumerate((
        (0, 0, 2.3, 0), (-1.25, .9, 1.7, -8), (1.3, .8, 1.8, 9), (-2.2, 2.6, 1.5, -4), (2.4, 2.5, 1.5, 6), (.4, 2.9, 1.5, 0),
    )):
        cone = guest("cone.glb", x, y, 20 * i, .42 * s)
        cone.scale, cone.rotation_euler[1] = (s,) * 3, math.radians(tilt)
        paint(blob((0, 0, 0), .42 * s, "earth", 2, random.Random(i), .45), plain("#7A4A2A", .95), (x, y, .05))
        paint(tube([(0, 0, 0), (0, 0, .5 * s)], .05 * s, "leaf", 10), leaf, (x, y, 0))
        for k in range(4):
            ob = paint(ball((.30, 0, 0), (.32, .13, .03), "leaf", 16), leaf, (x, y, .22 * s))
            ob.scale, ob.rotation_euler = (s,) * 3, (math.radians(24), 0, math.radians(90 * k + 40 + 20 * i))
        if i < 3:
            for side in (-1, 1):
                ball((0, 0, 0), (.012, .035, .05), "seam", 14).location = (x + side * .075 * s, y - .155 * s, .78 * s)
            smile = tube([(0, l, -6 * (.07 ** 2 - l * l)) for l in (-.07, -.035, 0, .035, .07)], .011, "seam", 8)
            smile.location, smile.scale = (x, y - .185 * s, .69 * s), (s,) * 3
    can = join("can", [
        lathe([(.28, 0), (.30, .5), (.22, .55)], "shop_blue", axis="u", steps=28),
        tube([(0, -.26, .12), (0, -.55, .42), (0, -.72, .62)], .05, "shop_blue", 12),
        lathe([(.05, 0), (.13, .08)], "shop_blue", (0, -.74, .64), "u", 20),
    ])
    can.location, can.scale, can.rotation_euler[2] = (-1.75, -1, 0), (1.25,) * 3, math.radians(200)
    late_afternoon(azimuth=205, height=50, sun=3.6, tint=(1, .95, .8))
    sky(1.05, "#FFF3B0", "#9BE3F0", "#3FA9E0")
    photograph("cone_garden", (0, -6.4, 2.1), (0, .6, 1.42), 62, .42)


def bus_number_nine():
    block((400, 400, .1), (0, 0, -.05), plain("#2E4C6E", .12))
    guest("bus.glb", 0, 2, 193)
    paint(lathe([(0, 0), (.95, 0), (.95, .12), (0, .12)], "cream", axis="f", steps=40), plain("#FFD23A", .5, .25), (1.45, -3, 3.05))
    text("9", 1.25, (0, 0, 0), "seam", "f").location = (1.45, -3.16, 3.05)
    for i in range(800):
        rnd = random.Random(i)
        drop = block((.012, .012, rnd.uniform(.25, .5)), (0, 0, 0), plain("#BFE4FF", 1, .5))
        drop.location, drop.rotation_euler[1] = (rnd.uniform(-5, 20), rnd.uniform(-5, 4), rnd.uniform(0, 6)), math.radians(12)
    for i, (x, height) in enumerate((
        (-7, 7), (-3.5, 9), (5, 8), (8.5, 6.5), (13, 7.5), (16.5, 5.5), (21, 8), (25.5, 6), (31, 9), (36, 7), (43, 8), (49, 6), (56, 9),
    )):
        block((2, 3.2, height), (-16, x, height / 2), plain(("#3E6C94", "#4A7CA6")[i % 2]))
    late_afternoon(azimuth=200, height=40, sun=1.4, tint=(.85, .93, 1))
    sky(.75, "#BFE0EC", "#6FA9C9", "#3A6C98")
    lamp((-1.2, -6, 1.2), 160, "#FFE0A0", .4)
    lamp((1.6, -6, 2), 110, "#FFE0A0", .4)
    photograph("bus_number_nine", (-.5, -10.2, 1.45), (.05, 0, 1.8), 60, .52)


ALL = {
    world.__name__: world
    for world in (night_baker, crate_ballet, buoy_orchestra, grandpas_hovercraft, lighthouse_shift, cone_garden, bus_number_nine)
}
for name in [a for a in ASKED if a in ALL] or ALL:
    new_scene()
    ALL[name]()
