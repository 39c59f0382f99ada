"""Writes the people who stand, sit, bathe or wave in missions, Prefabs/PerLevel/Props/Man.json and others.
"Mode" is what they do, by its place here."""
from scripts import read_parts, write


def turned(part, *keys):
    """(seconds, degrees about the shoulder or hip: forwards, aside); up is -180."""
    return {
        "path": f"figure/{part}", "target": "Rotation",
        "keys": [{"time": time, "value": [pitch, 0, roll, 0]} for time, pitch, roll in keys],
    }


def pose(hip, lean=0, at=None, down=0, bob=0, limbs=()):
    """lean: degrees backwards, then `at` is the height of the hips; down: into the water, in parts of the legs' length;
    bob: metres up and down there."""
    z, y = 0, -down * hip
    if at is not None:
        import math
        y, z = at - hip * math.cos(math.radians(lean)), hip * math.sin(math.radians(lean))
    limbs = dict(limbs)
    tracks = [
        {
            "path": "figure", "target": "Position",
            "keys": [{"time": t, "value": [0, round(y + up, 3), round(z, 3), 0]} for t, up in ((0, 0), (1, bob), (2, 0))],
        },
        {"path": "figure", "target": "Rotation", "keys": [{"time": 0, "value": [-lean, 0, 0, 0]}]},
    ]
    tracks += [turned(part, *limbs.get(part, [(0, 0, 0)])) for part in ("arm_left", "arm_right", "leg_left", "leg_right")]
    return {"length": 2, "loop": True, "tracks": tracks}


def both(limb, *keys):
    """The same on both sides, mirrored."""
    return [(f"{limb}_left", list(keys)), (f"{limb}_right", [(time, pitch, -roll) for time, pitch, roll in keys])]


def poses(hip):
    waving = both("arm", (0, -180, 12), (.5, -180, -38), (1, -180, 12), (1.5, -180, -38), (2, -180, 12))
    paddling = both("arm", (0, -70, -10), (1, -70, -50), (2, -70, -10))
    return {
        "T_Pose": pose(hip),
        "Sunbathing": pose(hip, lean=90, at=.14, limbs=both("arm", (0, 0, -25)) + both("leg", (0, 8, -7))),
        "Sunbathing_Chair": pose(hip, lean=38, at=.32, limbs=both("arm", (0, 25, -14)) + both("leg", (0, -48, -4))),
        "Sitting": pose(hip, lean=12, at=.14, limbs=both("arm", (0, 38, -16)) + both("leg", (0, -76, -8))),
        "In_Water_Close": pose(hip, down=1, bob=.05, limbs=paddling),
        "In_Water_Far": pose(hip, down=1.45, bob=.08, limbs=paddling),
        "Yoga": pose(hip, limbs=both("arm", (0, -180, 14), (1, -180, 8), (2, -180, 14)) + [("leg_right", [(0, -25, 52)])]),
        "Emergency_Water": pose(hip, down=1.35, bob=.14, limbs=waving),
        "Emergency_Land": pose(hip, limbs=waving),
    }


def leaping(hip):
    """In the leap aboard."""
    return pose(hip, lean=-22, limbs=both("arm", (0, -125, 18)) + [("leg_left", [(0, -62, -4)]), ("leg_right", [(0, 48, 4)])])


def running(hip):
    """To the vehicle's door."""
    swing = lambda part, pitch: (part, [(0, pitch, 0), (.25, -pitch, 0), (.5, pitch, 0)])
    return {
        **pose(hip, lean=-8, limbs=[swing("leg_left", 42), swing("leg_right", -42), swing("arm_left", -48), swing("arm_right", 48)]),
        "length": .5,
    }


def lying(hip):
    """On a stretcher, its head raised."""
    return pose(hip, lean=52, at=.13, limbs=both("arm", (0, -24, 14)) + both("leg", (0, -38, -4)))


def person(kind, mode=0):
    hip = read_parts(f"person_{kind}")["leg_left"][0][1]
    made = poses(hip) | {"Leaping": leaping(hip)}
    controller = {
        "parameters": [{"name": "Mode", "kind": "Int"}],
        "states": [{"name": name, "clip": clip} for name, clip in made.items()],
        "transitions": [
            {"to": name, "duration": 0, "conditions": [{"parameter": "Mode", "comparison": "Equals", "threshold": i}]}
            for i, name in enumerate(made)
        ],
    }
    return {
        "name": kind.capitalize(),
        "HumanAnimatorController": {"mode": list(made)[mode]},
        "Animator": {"controller": controller},
        "children": [{"template": f"models/person_{kind}", "name": "figure", "layerBelow": "Default"}],
    }


for each in ("man", "woman", "child", "rescuer"):
    write(f"Prefabs/PerLevel/Props/{each.capitalize()}.json", person(each) | {"AnimatorStateRecorder": {"recordTransform": True}})
# People who need help: they wave, unless they are hurt, and sit or lie once aboard. A life vest is seen from afar, in the dark too.
for name, each, high, waits in (
    ("man", "man", 1.75, "Emergency_Land"),
    ("sick", "man", 1.75, "Sitting"),
    ("woman", "woman", 1.75, "Emergency_Land"),
    ("hurt_woman", "woman", 1.75, "Sitting"),
    ("child", "child", 1.15, "Emergency_Land"),
    ("grandpa", "grandpa", 1.7, "Emergency_Land"),
    ("hurt_grandpa", "grandpa", 1.7, "Sitting"),
    ("baker", "baker", 1.8, "Emergency_Land"),
    ("hurt_baker", "baker", 1.8, "Hurt_Finger"),
):
    hip = read_parts(f"person_{each}")["leg_left"][0][1]
    made = poses(hip) | {
        "Hurt_Finger": pose(hip, limbs=[("arm_right", [(0, -172, 8), (1, -172, -4), (2, -172, 8)]), ("arm_left", [(0, -62, 30)])]),
    }
    vest = {"name": "vest", "position": [0, round(.7 * high, 2), 0], "scale": [round(part * high, 2) for part in (.235, .19, .19)],
            "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/vest"], "castsShadows": False}}
    when = lambda parameter, comparison="If": [{"parameter": parameter, "comparison": comparison}]
    write(f"templates/in_need/{name}.json", {
        "name": name,
        "Animator": {"controller": {
            "parameters": [{"name": parameter, "kind": "Bool"} for parameter in ("isRunning", "isLeaping", "isAboard", "isLying")],
            "states": [
                {"name": "Waiting", "clip": made[waits]},
                {"name": "Running", "clip": running(hip)},
                {"name": "Leaping", "clip": leaping(hip)},
                {"name": "Sitting", "clip": made["Sitting"]},
                {"name": "Lying", "clip": lying(hip)},
            ],
            "transitions": [
                {"to": "Running", "duration": .12, "conditions": when("isRunning")},
                {"to": "Leaping", "duration": .12, "conditions": when("isLeaping")},
                {"to": "Sitting", "duration": .2, "conditions": when("isAboard")},
                {"to": "Lying", "duration": .2, "conditions": when("isLying")},
                {"to": "Waiting", "duration": .3, "conditions": [
                    no for parameter in ("isRunning", "isLeaping", "isAboard", "isLying")
                    for no in when(parameter, "IfNot")
                ]},
            ],
        }},
        "children": [{
            "template": f"models/person_{each}", "name": "figure",
            "parts": {"collider_body": {"active": False}, "body": {"children": [vest]}},
        }],
    })
bather = person("man", 4)
# Otherwise the player would see the bather too late.
bather["children"].append({"template": "models/swim_ring", "name": "ring", "position": [0, .12, 0]})
write("Prefabs/PerLevel/Props/Swimmer.json", bather | {"name": "Swimmer"})

# A kite on its line, which shines in the dark too.
KITE = {"name": "kite", "position": [.25, 1.3, 0], "children": [
    {
        "name": "line", "position": [0, .6, 0], "scale": [.02, 1.2, .02],
        "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/barrier"]},
    },
    {
        "name": "sail", "position": [0, 1.75, 0], "rotation": [0, 0, 45], "scale": [.95, .95, .03],
        "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/lit_red"]},
    },
    {
        "name": "stripe", "position": [0, 1.75, 0], "scale": [.12, 1.3, .05],
        "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/lit_amber"]},
    },
]}
# A lantern's shine, by which they are seen at night.
SHINE = {"name": "shine", "position": [0, .7, 0], "ParticleSystem": {
    "rate": 3, "minSize": 2.4, "maxSize": 3, "growth": 1, "minLifetime": 1, "maxLifetime": 1.4,
    "startColor": "#FFC05A48", "endColor": "#FFC05A00", "followsObject": True,
}}
SWAY = {
    "path": "kite", "target": "Rotation",
    "keys": [{"time": time, "value": [0, 0, roll, 0]} for time, roll in ((0, -24), (1, -38), (2, -24))],
}

# People to find through binoculars. The box around them takes the tap, and is generous: they are far away.
for name, each, mode, taken in (("Man", "man", 8, []), ("Child", "child", 8, [KITE]), ("Swimmer", "man", 7, [])):
    lost = person(each)
    del lost["HumanAnimatorController"]
    controller = lost["Animator"]["controller"]
    controller["parameters"][0]["value"] = mode
    controller["states"][8]["clip"]["tracks"] += [SWAY] if taken else []
    lost["children"] += [SHINE, *taken]
    write(f"Prefabs/PerLevel/Search/{name}.json", lost | {
        "name": "Lost", "tag": "FinishTrigger",
        "HitBox": {"center": [0, 1, 0], "size": [3, 3, 3]},
        "ClickableTarget": {}, "OnObjectAnimationPlayer": {},
    })
