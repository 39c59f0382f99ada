"""Photographs people and scenes for the story from the game's own models, into photographs/ beside this; portraits stand a folder higher.

blender -b -P content/Story/pictures.py -- [SAMPLES] [NAME...]
Without names everything is photographed anew. make.py then letters the comics.
"""
import os
import sys

ASKED = sys.argv[sys.argv.index("--") + 1:]
STORY = os.path.dirname(os.path.abspath(__file__))
sys.path.insert(0, os.path.join(STORY, "../models"))
from kit import *

PICTURES = os.path.join(STORY, "photographs")


# ---------------------------------------------------------------- people: those of people.py, with a face
HEAD = soft([(0, -.142), (.052, -.134), (.088, -.098), (.109, -.040), (.116, .02), (.107, .075), (.075, .122), (0, .142)], 6)
WIDTH = curve([(u, r) for r, u in HEAD if r > .01 or abs(u) > .1])
CHEST = curve([(.80, .145), (.92, .160), (1.10, .168), (1.22, .180), (1.33, .172), (1.415, .125), (1.455, .070)])
MOODS = {  # inner and outer end of the eyebrows above their middle, corners of the mouth above its middle, how far it is open
    "calm": (0, -.006, .008, 0), "glad": (.002, -.010, .020, .012), "worried": (.012, -.012, -.012, 0), "firm": (-.010, .004, -.002, 0),
    "telling": (.006, -.008, .004, .020), "calling": (.016, -.010, -.004, .034),
}
PEOPLE = {
    "chief": dict(coat="rescue_red", trousers="rescue_red", band="rescue_yellow", hat="helmet", style="bob", wears=("zip",)),
    "grandpa": dict(coat="shop_mustard", hair="hair_grey", height=1.70, hat="seat", wears=("moustache", "glasses", "braces")),
    "dispatcher": dict(coat="coral", trousers="shop_blue", skin="skin_dark", style="bun", wears=("headset", "card")),
    "child": dict(coat="flower", trousers="shop_blue", height=1.15, style="pigtails", large=1.5),
    "baker": dict(coat="frame_white", trousers="plastic_grey", skin="skin_dark", hat="toque"),
    "man": dict(coat="shop_green", trousers="seat"),
}
HANGING = [((-.03, .262, 1.10), (.06, .275, .86)), ((-.03, -.262, 1.10), (.06, -.275, .86))]
STANDING = [((.01, .10, .45), (0, .10, .08)), ((.01, -.10, .45), (0, -.10, .08))]


def on_face(l, u, out=0):
    return math.sqrt(max(1e-4, WIDTH(u) ** 2 - l * l)) + out, l, u


def on_chest(l, u, out=.003):
    return .72 * math.sqrt(max(0, CHEST(u) ** 2 - (l / 1.04) ** 2)) + out, l, u


def circle(n, place):
    return [place(math.cos(a), math.sin(a)) for a in (2 * math.pi * i / n for i in range(n))]


def face(skin, hair, mood):
    inner, outer, smile, wide = MOODS[mood]
    parts = [lathe(HEAD, skin, axis="u", steps=48), ball((.114, 0, -.018), (.019, .017, .022), skin, 16)]
    for s in (1, -1):
        f, l, u = on_face(s * .044, .018)
        parts += [
            ball((f - .004, l, u), (.009, .0135, .020), "seam", 16),
            ball((f + .004, l + .004, u + .007), (.003, .0035, .0045), "frame_white", 8),
            ball((0, s * .112, -.005), (.020, .014, .028), skin, 16),
        ]
        parts += limb(
            [on_face(s * l, .056 + d, .002) for l, d in ((.022, inner), (.044, .006), (.068, outer))],
            .0085 if hair == "hair_grey" else .0062, hair,
        )
    if wide:
        lips = circle(20, lambda x, y: on_face(.034 * x, -.064 + y * wide * (1 if y < 0 else .25) + smile * .7 * x * x, .0015))
        return parts + [
            faces_object(
                "mouth", [on_face(0, -.066 - wide * .3, .0025)] + lips,
                [(0, 1 + i, 1 + (i + 1) % 20) for i in range(20)], "shop_red",
            ),
            tube(lips, .0026, "seat", 6, True),
        ]
    return parts + [tube([on_face(l, -.066 + smile * (l / .036) ** 2) for l in (-.036, -.018, 0, .018, .036)], .0042, "seat", 8)]


def hairdo(style, hair):
    parts = [ball((-.026, 0, .030), (.112, .121, .122), hair, 32)]
    if style == "bun":
        parts += [
            ball((-.014, 0, .046), (.113, .121, .110), hair, 32),
            ball((-.075, 0, .150), (.056, .058, .052), hair),
            ball((-.055, 0, -.02), (.085, .112, .09), hair),
        ]
    elif style == "bob":
        parts += [ball((-.045, 0, -.035), (.098, .132, .125), hair, 32)]
    elif style == "pigtails":
        parts += [ball((-.012, 0, .048), (.113, .121, .110), hair, 32)]
        for s in (1, -1):
            parts += [
                ball((-.035, s * .150, .030), (.046, .050, .062), hair),
                ball((-.035, s * .118, .045), (.022, .016, .022), "rescue_yellow", 12),
            ]
    return parts


def headgear(hat):
    if hat == "helmet":
        return [
            turned([
                (.150, .048), (.176, .040), (.180, .046), (.136, .070), (.134, .10), (.118, .145), (.075, .178), (0, .190),
            ], "rescue_yellow", (-.012, 0, 0)),
            tube(soft([(.112, 0, .115), (.062, 0, .172), (-.012, 0, .197), (-.088, 0, .172), (-.135, 0, .112)]), .012, "rescue_yellow", 16),
            lathe([(.139, .072), (.139, .090)], "trim_black", (-.012, 0, 0), "u", 40),
            ball((.117, 0, .118), (.012, .030, .030), "rescue_red", 20),
            ball((.126, 0, .118), (.006, .016, .016), "rescue_yellow", 16),
        ]
    if hat == "toque":
        return [
            lathe([(.122, .055), (.122, .12), (.110, .125)], "frame_white", (-.014, 0, 0), "u", 40),
            ball((-.014, 0, .185), (.085, .085, .05), "frame_white"),
            *circle(6, lambda x, y: ball((-.014 + .062 * x, .066 * y, .165), (.066, .066, .055), "frame_white")),
        ]
    return [
        turned([
            (.126, .052), (.188, .058), (.192, .064), (.186, .068), (.128, .070), (.122, .11), (.112, .158), (.060, .172), (0, .165),
        ], hat, (-.012, 0, 0)),
        lathe([(.1275, .068), (.1275, .088)], "trim_black", (-.012, 0, 0), "u", 44),
    ] if hat else []


def worn_on_head(what, hair):
    if what == "moustache":
        return [
            p for s in (1, -1)
            for p in limb([on_face(s * .004, -.042, .008), on_face(s * .024, -.046, .010), on_face(s * .046, -.056, .002)], .0125, hair)
        ]
    if what == "glasses":
        parts = [tube([on_face(-.016, .020, .016), on_face(0, .024, .014), on_face(.016, .020, .016)], .003, "iron", 6)]
        for s in (1, -1):
            f, l, u = on_face(s * .044, .016, .012)
            parts += [
                tube(circle(24, lambda x, y: (f, l + .029 * x, u + .027 * y)), .003, "iron", 6, True),
                tube([(f, s * .073, u), (.03, s * .118, u + .004), (-.02, s * .118, u)], .003, "iron", 6),
            ]
        return parts
    if what == "headset":
        return [
            tube([
                (-.01, .131 * math.cos(a), .01 + .150 * math.sin(a))
                for a in (math.pi * i / 20 for i in range(21))
            ], .008, "trim_black", 8),
            *[
                ball((-.005, s * l, 0), size, colour)
                for s in (1, -1)
                for l, size, colour in ((.126, (.034, .018, .038), "trim_black"), (.140, (.022, .010, .025), "shop_mustard"))
            ],
            tube([(0, .135, -.02), (.05, .125, -.06), (.105, .07, -.085)], .0045, "trim_black", 6),
            ball((.110, .062, -.086), .012, "trim_black", 12),
        ]
    return []


def worn_on_chest(what):
    if what == "zip":
        return [
            tube([on_chest(0, .84 + .05 * i, .002) for i in range(13)], .006, "trim_black", 8),
            box((.012, .075, .045), on_chest(.085, 1.325, .001), "rescue_white", .004, 2, (0, -18, 22)),
            box((.012, .012, .03), on_chest(0, 1.43, .01), "steel", .003),
        ]
    if what == "braces":
        return [
            tube([
                (f, l + d, u)
                for f, l, u in (on_chest(s * (.062 + .02 * math.sin(i / 3)), .84 + .05 * i, .001) for i in range(13))
            ], .0085, "seat", 8)
            for s in (1, -1) for d in (-.010, 0, .010)
        ]
    if what == "card":
        f, l, u = on_chest(0, 1.115, .012)
        return [
            tube([
                on_chest(s * x, h)
                for x, h in ((.060, 1.435), (.050, 1.38), (.034, 1.30), (.016, 1.22), (.004, 1.165))
            ], .0055, "shop_blue", 8)
            for s in (1, -1)
        ] + [
            box((.008, .075, .100), (f, l, u), "frame_white", .006, 2),
            box((.004, .030, .036), (f + .005, .016, u + .018), "skin_dark", .002),
            *[box((.004, w, .008), (f + .005, 0, u - d), "shop_blue", 0) for w, d in ((.055, .014), (.042, .030))],
        ]
    return []


def figure(who, mood="calm", arms=HANGING, legs=STANDING, look=(0, 0), **other):
    """One of PEOPLE, looking forward.  arms, legs: elbow and hand, knee and foot (f, l, u), left first;
    look: head turned to the left and up, in degrees."""
    p = dict(
        trousers="trim_black", skin="skin", hair="hair", height=1.75, band=None, hat=None, style="short", wears=(), large=1.18,
    ) | PEOPLE[who] | other
    coat, skin, band = p["coat"], p["skin"], p["band"]
    torso = turned([
        (0, .80), (.145, .80), (.160, .92), (.168, 1.10), (.180, 1.22), (.172, 1.33), (.125, 1.415), (.070, 1.455), (0, 1.46),
    ], coat)
    torso.data.transform(Matrix.Diagonal((1.04, .72, 1, 1)))
    skins = [torso, tube(circle(24, lambda x, y: (.062 * x, .064 * y, 1.462 - .012 * x)), .020, coat, 10, True)]
    body = [lathe([(.052, 1.40), (.052, 1.60)], skin, axis="u", steps=24)]
    for s, (elbow, hand) in zip((1, -1), arms):
        skins += limb([(0, s * .150, 1.345), elbow, hand], .054, coat) + [ball((0, s * .150, 1.340), .066, coat, 16)]
        h = Vector(hand)
        way = (h - Vector(elbow)).normalized()
        body += [
            ball(h + way * .052, (.042, .042, .048), skin, 16),
            ball(h + way * .045 + Vector((.03, -s * .02, .02)), (.018, .016, .026), skin, 12),
        ]
        body += [tube((h - way * .080, h - way * .035), .0610, band, 24)] if band else []
    body += [cloth(skins, coat)]
    if band:
        belt = turned([(.150, 1.170), (.1845, 1.175), (.1875, 1.22), (.1850, 1.262), (.150, 1.267)], band, steps=48, smooth=3)
        belt.data.transform(Matrix.Diagonal((1.045, .735, 1, 1)))
        body += [belt]
    for s, leg in zip((1, -1), legs):
        f, l, u = leg[-1]
        body += limb([(0, s * .085, .84), *leg], .074, p["trousers"]) + [box((.27, .115, .10), (f + .045, l, u - .03), "seat", .03, 3)]
    head = face(skin, p["hair"], mood) + hairdo(p["style"], p["hair"]) + headgear(p["hat"])
    for what in p["wears"]:
        body, head = body + worn_on_chest(what), head + worn_on_head(what, p["hair"])
    body, head, k = join("body", body, smooth=50), join("head", head, smooth=50), p["height"] / 1.75
    body.scale = (k,) * 3
    head.data.transform(
        Matrix.Rotation(math.radians(look[0]), 4, "Z")
        @ Matrix.Rotation(math.radians(-look[1]), 4, "X")
        @ Matrix.Scale(p["large"] * k, 4)
    )
    head.location = V(.012 * k, 0, (1.50 + .142 * p["large"]) * k)
    root = bpy.data.objects.new("figure", None)
    bpy.context.scene.collection.objects.link(root)
    body.parent = head.parent = root
    return root


# ---------------------------------------------------------------- things that only pictures need
def radio(at):
    f, l, u = at
    return join("radio", [
        box((.045, .062, .15), at, "trim_black", .012, 3),
        tube([(f, l + .018, u + .07), (f, l + .018, u + .17)], .006, "trim_black", 8),
        box((.004, .04, .03), (f + .024, l, u + .035), "shop_mustard", .002),
    ])


def spanner(a, b):
    a, b = Vector(a), Vector(b)
    way = (b - a).normalized()
    side = way.cross(Vector((1, 0, 0))).normalized()
    jaw = [b + way * .03 + .034 * (side * math.cos(t) + way * math.sin(t)) for t in (math.radians(130 + 280 * i / 16) for i in range(17))]
    return join("spanner", [tube([a, b], .012, "steel", 10), tube(jaw, .013, "steel", 8)])


def kite():
    c = [(0, 0, .55), (0, .38, .12), (0, 0, -.62), (0, -.38, .12), (.03, 0, .12)]
    tail = [(.05 * math.sin(i), .10 * math.sin(i * .9), -.62 - .13 * i) for i in range(13)]
    bows = [
        sheet([(f, l, u), (f, l + s * .10, u + s * .06), (f, l + s * .10, u - s * .06)], ("shop_mustard", "coral")[i % 2], .008)
        for i, (f, l, u) in enumerate(tail) if i % 3 == 2 for s in (1, -1)
    ]
    return join(
        "kite",
        [sheet([c[i], c[(i + 1) % 4], c[4]], ("coral", "cream")[i % 2], .01) for i in range(4)]
        + [tube(tail, .008, "frame_white", 6)] + bows,
        smooth=None,
    )


def flame(size, seed):
    rnd, parts = random.Random(seed), []
    for i in range(5):
        l, h = rnd.uniform(-.5, .5), rnd.uniform(.7, 1.5) * (1.25 if i == 2 else 1)
        for q, colour, out in ((1, "lamp_amber", 0), (.62, "rescue_yellow", .07)):
            tongue = turned([
                (0, -.10), (.20 * q, .02), (.24 * q, .18 * q), (.15 * q, .5 * h * q), (.05 * q, .85 * h * q), (0, h * q),
            ], colour, steps=16)
            for v in tongue.data.vertices:
                t = max(0, v.co.z)
                v.co.x, v.co.y = v.co.x + l + .10 * math.sin(3 * t + i) * t, v.co.y - out - .2 * t * t
            parts.append(tongue)
    ob = join("flame", parts, smooth=60)
    ob.scale = (size,) * 3
    return ob


def smoke(puffs, seed=1):
    """puffs: (f, l, u, radius)."""
    rnd = random.Random(seed)
    return join("smoke", [
        blob((f + rnd.uniform(-.2, .2), l + rnd.uniform(-.3, .3), u), r, ("plastic_grey", "trim_black", "car_slate")[i % 3], 3, rnd, .85)
        for i, (f, l, u, r) in enumerate(puffs)
    ], smooth=180)


# ---------------------------------------------------------------- colours, light, camera
def plain(hexa, rough=.85, glow=0):
    """A colour outside the palette, for halls and for other games."""
    name = f"{hexa} {rough} {glow}"
    if name not in bpy.data.materials:
        m = bpy.data.materials.new(name)
        m.use_nodes = True
        b = m.node_tree.nodes["Principled BSDF"]
        b.inputs["Base Color"].default_value = b.inputs["Emission"].default_value = (*linear(hexa), 1)
        b.inputs["Roughness"].default_value, b.inputs["Emission Strength"].default_value = rough, glow
    return bpy.data.materials[name]


def paint(ob, material, at=None):
    ob.data.materials.clear()
    ob.data.materials.append(material)
    ob.data.polygons.foreach_set("material_index", [0] * len(ob.data.polygons))
    if at:
        ob.location = at
    return ob


def block(size, at, material):
    return paint(box(size, (0, 0, 0), "cream", 0), material, V(*at))


def lamp(at, power, colour="#FFC98A", radius=.3, to=None, angle=45):
    """A bulb, or a spotlight when it is told where to shine."""
    light = bpy.data.lights.new("lamp", "SPOT" if to else "POINT")
    light.energy, light.color, light.shadow_soft_size = power, linear(colour), radius
    ob = bpy.data.objects.new("lamp", light)
    ob.location = at
    if to:
        light.spot_size, light.spot_blend = math.radians(angle), .6
        ob.rotation_euler = (Vector(to) - Vector(at)).to_track_quat("-Z", "Y").to_euler()
    bpy.context.scene.collection.objects.link(ob)


def beam(at, to, radius, colour="#DCEBFF", strength=.05):
    """A visible beam of light."""
    a, b = Vector(at), Vector(to)
    bm = bmesh.new()
    bmesh.ops.create_cone(bm, cap_ends=False, segments=64, radius1=radius, radius2=.12, depth=(b - a).length)
    ob = mesh_object("beam", bm)
    ob.data.polygons.foreach_set("use_smooth", [True] * len(ob.data.polygons))
    ob.location, ob.rotation_euler = (a + b) / 2, (a - b).to_track_quat("Z", "Y").to_euler()
    ob.visible_shadow = ob.visible_diffuse = ob.visible_glossy = False
    m = bpy.data.materials.new("beam")
    m.use_nodes = True
    nt = m.node_tree
    air, clear, both, rim, fade = (
        nt.nodes.new("ShaderNode" + n)
        for n in ("Emission", "BsdfTransparent", "AddShader", "LayerWeight", "Math")
    )
    fade.operation, fade.inputs[1].default_value, fade.inputs[2].default_value, air.inputs[0].default_value = (
        "MULTIPLY_ADD", -strength, strength, (*linear(colour), 1)
    )
    for a, b in (
        (rim.outputs["Facing"], fade.inputs[0]),
        (fade.outputs[0], air.inputs[1]),
        (air.outputs[0], both.inputs[0]),
        (clear.outputs[0], both.inputs[1]),
        (both.outputs[0], nt.nodes["Material Output"].inputs[0]),
    ):
        nt.links.new(a, b)
    ob.data.materials.append(m)


def sky(strength, horizon, middle=None, top=None):
    """Other colours than those of the late afternoon; a single one for the night."""
    if not bpy.context.scene.world:
        late_afternoon(sun=0)
    nt = bpy.context.scene.world.node_tree
    for element, colour in zip(
        next(n for n in nt.nodes if n.type == "VALTORGB").color_ramp.elements,
        (horizon, middle or horizon, top or horizon),
    ):
        element.color = (*linear(colour), 1)
    nt.nodes["Background"].inputs[1].default_value = strength


def afternoon(azimuth=235, far=(45, 420)):
    late_afternoon(azimuth=azimuth, height=27, sun=4.2, sky=1, tint=(1, .78, .52), horizon="#F7DDB4")
    haze(*far)


def town(x, y, reach=60):
    """The streets around a place, further ones coarser."""
    with open(os.path.join(HERE, "town/placement.json")) as plan:
        for tile in json.load(plan)["tiles"]:
            distance = math.dist((x, y), (tile["x"], tile["z"]))
            if distance < reach * 2.2 and tile["file"] != "scenery":
                guest(f"town/{tile['file']}{'_low' if distance > reach and tile['file'].startswith('tile') else ''}.glb", 0, 0)
    guest("town/scenery.glb", 0, 0)


def shoot(name, size, clear=False, samples=next((int(a) for a in ASKED if a.isdigit()), 300)):
    """Renders the picture. Everything modelled here gets its colour; finished models have theirs."""
    for m in bpy.data.materials:
        if m.name.startswith("c_") and not m.use_nodes:
            hexa, finish = PALETTE[m.name[2:]]
            rough, metal, _, glow = FINISH[finish]
            m.use_nodes = True
            b = m.node_tree.nodes["Principled BSDF"]
            b.inputs["Base Color"].default_value = b.inputs["Emission"].default_value = (*linear(hexa), 1)
            b.inputs["Roughness"].default_value, b.inputs["Metallic"].default_value, b.inputs["Emission Strength"].default_value = (
                max(rough, .55), metal, glow * (3 if finish == "lamp_amber" else 1)
            )
    scene = bpy.context.scene
    scene.render.film_transparent = clear
    scene.render.threads_mode, scene.render.threads = "FIXED", 3
    render("window", samples, size)
    kind = scene.render.image_settings
    kind.file_format, kind.color_mode, kind.quality = ("PNG", "RGBA", 100) if clear else ("JPEG", "RGB", 90)
    bpy.data.images["Render Result"].save_render(os.path.join(STORY, name + ".png") if clear else os.path.join(PICTURES, name + ".jpg"))
    kind.file_format = "PNG"


# ---------------------------------------------------------------- pictures
def portrait(who, things=(), up=0, **pose):
    person = figure(who, **pose)
    for thing in things:
        thing.parent = person
    stand(person, 0, 0, 180, up)
    late_afternoon(azimuth=205, height=38, sun=2.5, sky=.85, tint=(1, .90, .78))
    lamp((-1.5, 1.5, 2.2), 45, "#BFE0FF", .6)
    camera((0, -4.2, 1.46), (0, 0, 1.385), 130)
    shoot(who, (600, 660), clear=True)


def portraits():
    portrait(
        "chief", [radio((.185, -.095, 1.33))], mood="calm", look=(-12, 2),
        arms=[((-.03, .275, 1.10), (.10, .20, .93)), ((.04, -.265, 1.08), (.16, -.125, 1.235))],
    )
    new_scene()
    portrait(
        "grandpa", [spanner((.18, .20, 1.16), (.20, .30, 1.52))], mood="calm", look=(4, 0),
        arms=[((0, .285, 1.09), (.17, .235, 1.22)), ((-.03, -.28, 1.10), (.10, -.20, .93))],
    )
    new_scene()
    portrait("dispatcher", mood="telling", look=(8, 2), arms=[((0, .31, 1.13), (.06, .215, 1.40)), ((.05, -.29, 1.10), (.27, -.30, 1.19))])
    new_scene()
    portrait("baker", mood="telling", look=(-8, 0), arms=[((0, .30, 1.12), (.12, .20, 1.36)), ((.02, -.28, 1.10), (.14, -.18, 1.02))])
    new_scene()
    portrait("child", up=.5, mood="telling", look=(6, 4), arms=[((.03, .26, 1.16), (.08, .30, 1.44)), HANGING[1]])


TILE = (744, 1128)


def nearby(eye, head, lens):
    """A face that fills the picture, before a town out of focus."""
    eye, head = Vector(eye), Vector(head)
    camera(eye, head + Vector((.14, -.10, .15)), lens)
    focus = bpy.context.scene.camera.data.dof
    focus.use_dof, focus.focus_distance, focus.aperture_fstop = True, (head - eye).length - .12, 1.1


def night(azimuth, far=(30, 300)):
    """Moonlight, and lit windows."""
    late_afternoon(azimuth=azimuth, height=38, sun=1.1, tint=(.55, .70, 1))
    sky(.5, "#5A6AA8", "#2A3A74", "#141F48")
    for name in ("lamp_warm", "pane_warm"):
        if name in bpy.data.materials and bpy.data.materials[name].use_nodes:
            bpy.data.materials[name].node_tree.nodes["Principled BSDF"].inputs["Emission Strength"].default_value = 2.6
    haze(*far, "#4A5890", .7)


def comic_1():
    """The mission seems to be over when grandpa comes running."""
    town(50, 30)
    guest("classic.glb", 48.9, 16.9, 254)
    stand(figure(
        "grandpa", "calling", look=(6, -4),
        arms=[((.02, .33, 1.42), (.06, .40, 1.70)), ((.05, -.33, 1.40), (.10, -.42, 1.66))],
        legs=[((.26, .10, .55), (.20, .10, .16)), ((-.10, -.10, .48), (-.38, -.10, .30))],
    ), 46.15, 18.9, 198, .13)
    afternoon()
    camera((43.7, 13.4, .95), (47.45, 18.9, 2.5), 25)
    shoot("comic-1", TILE)


def comic_2():
    town(50, 30)
    stand(figure(
        "grandpa", "calling", look=(4, 0),
        arms=[((.06, .30, 1.12), (.24, .20, 1.30)), ((.06, -.30, 1.12), (.24, -.20, 1.28))],
    ), 47, 22, 215, .13)
    afternoon(205, (30, 200))
    nearby((46.30, 20.62, 1.62), (47, 22, 1.74), 41)
    shoot("comic-2", TILE)


def comic_3():
    """The kite hangs on the clock tower, and the child stands below."""
    town(50, 40, 70)
    stand(figure("child", "worried", look=(0, 28), arms=[((.05, .24, 1.20), (.14, .26, 1.50)), HANGING[1]]), 45.9, 34.9, 40, .13)
    stand(street_lamp(), 44.2, 37.2, 120, .13)
    lost = stand(kite(), 51.35, 42.75, 215, 10.6)
    lost.rotation_euler, lost.scale = (math.radians(10), math.radians(24), math.radians(-35)), (2.3,) * 3
    afternoon()
    camera((42.3, 29.2, 1.25), (48.4, 40.5, 5.5), 24)
    shoot("comic-3", TILE)


HOLDING_A_FINGER = [((.06, .30, 1.14), (.20, .16, 1.34)), ((.06, -.30, 1.12), (.22, -.06, 1.16))]


def bandage(at):
    """Round a raised finger."""
    f, l, u = at
    return join("bandage", [
        *limb([(f, l, u), (f, l, u + .11)], .018, "skin_dark"),
        tube([(f, l, u + .05), (f, l, u + .115)], .026, "frame_white", 12),
        ball((f + .018, l, u + .10), .014, "shop_red", 10),
    ])


def baker_hurt(yaw, x, y, mood):
    person = figure("baker", mood, look=(4, 0), arms=HOLDING_A_FINGER)
    bandage((.235, .135, 1.42)).parent = person
    stand(person, x, y, yaw, .13)


def rolls_1():
    """The ambulance comes to the bakery."""
    town(70, 10)
    guest("ambulance.glb", 70.0, 11.4, 90)
    baker_hurt(20, 73.0, 7.7, "calling")
    afternoon(318)
    camera((75.9, 15.2, 1.1), (71.9, 6.6, 2.7), 25)
    shoot("rolls-1", TILE)


def rolls_2():
    town(70, 10)
    baker_hurt(20, 73.0, 7.7, "worried")
    afternoon(318, (30, 200))
    nearby((73.62, 9.12, 1.62), (73.0, 7.7, 1.74), 41)
    shoot("rolls-2", TILE)


def rolls_3():
    """He is driven away, and grandpa is left with the oven."""
    town(65, 10)
    guest("ambulance.glb", 61, 15.4, 275)
    stand(figure(
        "grandpa", "worried", look=(-6, 4),
        arms=[((.02, .33, 1.30), (.14, .30, 1.56)), ((.02, -.33, 1.30), (.14, -.30, 1.56))],
    ), 75.2, 8.4, 80, .13)
    stand(smoke([(.1 * i, .06 * i, .5 + .5 * i, .26 + .09 * i) for i in range(7)]), 71.0, 5.7, 0, 1.4)
    afternoon(318)
    camera((80.0, 8.6, 1.2), (72.0, 8.7, 2.9), 25)
    shoot("rolls-3", TILE)


def rockets_1():
    """Two fires are out."""
    town(-20, 5)
    guest("ladder_truck.glb", -24.6, 3.2, 70.9)
    stand(figure(
        "chief", "glad", look=(6, 0),
        arms=[((.02, .33, 1.42), (.06, .40, 1.70)), ((-.03, -.28, 1.10), (.10, -.22, .93))],
    ), -17.6, 1.6, 50, .13)
    stand(smoke([(.1 * i, .12 * i, .8 + .9 * i, .35 + .15 * i) for i in range(8)]), -22.3, -6.4, 0, 7.6)
    night(330)
    lamp((-14.5, 5.5, 4.5), 260, radius=.3)
    camera((-12.6, 6.4, 1.1), (-19.0, 1.8, 2.7), 25)
    shoot("rockets-1", TILE)


def rocket(points):
    """A rocket that flies along these points and leaves sparks behind."""
    line, rnd = soft(points, 8), random.Random(2)
    way = (line[-1] - line[-2]).normalized()
    parts = [
        tube([line[-1], line[-1] + way * .9], .16, "shop_red", 16),
        tube([line[-1] + way * .9, line[-1] + way * 1.25], .08, "rescue_yellow", 12),
        tube([line[-1] - way * 1.3, line[-1]], .03, "cream", 6),
    ]
    sparks = [
        ball(p + Vector([rnd.uniform(-.12, .12) for _ in range(3)]), .07 + .2 * i / len(line), ("lamp_amber", "rescue_yellow")[i % 2], 8)
        for i, p in enumerate(line[:-1])
    ]
    return join("rocket", parts + sparks, smooth=60)


def rockets_2():
    """The chief sees something in the sky."""
    town(-20, 5)
    stand(figure("chief", "worried", look=(8, 12), arms=HANGING), -17.6, 1.6, 50, .13)
    night(330, (30, 200))
    lamp((-15.6, 4.8, 3.2), 90, "#FFB870", .4)
    nearby((-16.38, 2.62, 1.62), (-17.6, 1.6, 1.74), 41)
    shoot("rockets-2", TILE)


def rockets_3():
    """A rocket comes down on a roof."""
    town(108, 67)
    stand(flame(1.5, 3), 104.8, 65.6, 90, 8.7)
    stand(flame(1.1, 5), 104.8, 68.6, 90, 8.5)
    stand(smoke([(.1 * i, .15 * i, 1.4 + 1.1 * i, .45 + .2 * i) for i in range(7)]), 103.6, 66.6, 0, 9.2)
    stand(rocket([(0, 15, 8), (0, 11, 14), (0, 7.5, 15.6), (0, 4.8, 13.4)]), 104, 67, 90)
    night(60)
    lamp((107.5, 67, 8.5), 900, "#FF9A50", .6)
    camera((117.5, 58.5, 1.3), (105.5, 67.5, 7.0), 24)
    shoot("rockets-3", TILE)


def fire():
    """Before a mission: what there is to do."""
    x, y = 73.38, 4.95                       # the bakery beside the market
    town(x, 12)
    guest("fire_engine.glb", 67.9, 9.9, 40)
    for size, east, north, up, seed in ((1.15, 2, .12, 4.55, 3), (.9, .6, -1.6, 7.9, 5), (1.25, 2.3, -2.2, 8.2, 8)):
        stand(flame(size, seed), x + east, y + north, 0, up)
    stand(smoke([(.3 + .12 * i, .1 * i, 1.2 + 1.05 * i, .42 + .17 * i) for i in range(9)]), x + 2, y + .2, 0, 5.6)
    stand(smoke([(.1, .22 * i, .9 + 1.2 * i, .55 + .2 * i) for i in range(8)], 4), x + 1.3, y - 2.4, 0, 8.9)
    stand(figure(
        "baker", "calling", look=(8, -12),
        arms=[((.18, .34, 1.40), (.26, .46, 1.70)), ((.20, -.34, 1.40), (.28, -.46, 1.68))],
        legs=[((-.2, .1, .8), (-.4, .1, .8)), ((-.2, -.1, .8), (-.4, -.1, .8))],
    ), x - 1.95, y, -6, 3.95)
    stand(cat(), x - .9, y + .34, -10, 3.72)
    stand(figure(
        "chief", "firm", look=(20, 14),
        arms=[((0, .33, 1.36), (.16, .52, 1.66)), ((-.03, -.28, 1.10), (.10, -.22, .93))],
    ), 72.5, 9.7, 165)
    afternoon(318)
    camera((74.7, 17.6, 1.5), (71.65, 5, 4.75), 30)
    shoot("fire", (880, 940))


def lost():
    """Shown after a lost mission with any vehicle."""
    guest("yard.glb", 0, 0)
    stand(figure(
        "chief", "worried", look=(14, -2),
        arms=[((-.04, .36, 1.12), (.08, .23, .97)), ((.02, -.34, 1.40), (-.02, -.20, 1.72))],
    ), -5.6, 23.2, 200)
    afternoon(235)
    camera((-7.3, 18.9, 1.45), (-5.0, 23.2, 1.5), 34)
    shoot("../fail_universal", (1280, 720))


ALL = {"portraits": portraits, "comic-1": comic_1, "comic-2": comic_2, "comic-3": comic_3, "fire": fire, "lost": lost,
       "rolls-1": rolls_1, "rolls-2": rolls_2, "rolls-3": rolls_3, "rockets-1": rockets_1, "rockets-2": rockets_2, "rockets-3": rockets_3}
if __name__ == "__main__":
    for name in [a for a in ASKED if a in ALL] or ALL:
        new_scene()
        ALL[name]()
