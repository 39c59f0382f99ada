"""Writes people/NAME.json, the pedestrians of the town, from their models: body, arms and legs that swing."""
from scripts import write

STRIDE = 1  # seconds for two steps,
PACE = 1.4  # at so many metres a second


def turning(part, *keys):
    """(seconds, degrees about the shoulder or hip, to the side)"""
    return {"path": part, "target": "Rotation", "keys": [{"time": time, "value": [pitch, side, 0, 0]} for time, pitch, side in keys]}


def clip(length, tracks, loop=False):
    still = [
        turning(part, (0, 0, 0))
        for part in ("body", "arm_left", "arm_right", "leg_left", "leg_right")
        if all(track["path"] != part for track in tracks)
    ]
    return {"length": length, "loop": loop, "tracks": tracks + still}


def swing(part, degrees):
    return turning(part, (0, degrees, 0), (STRIDE / 2, -degrees, 0), (STRIDE, degrees, 0))


WAVE = turning("arm_right", (0, 0, 0), (.4, -165, 25), (.7, -165, -25), (1, -165, 25), (1.3, -165, -25), (1.6, -165, 25), (2, 0, 0))
STEPS = [
    turning(part, *((time, degrees if i % 2 else -degrees, 0) for i, time in enumerate((0, .5, 1, 1.5, 2))))
    for part, degrees in (("leg_left", -26), ("leg_right", 26), ("arm_left", 22))
]

CONTROLLER = {
    "parameters": [
        {"name": "Move", "kind": "Bool"},
        {"name": "Pace", "kind": "Float", "value": 1},
        {"name": "Phone", "kind": "Trigger"},
        {"name": "LookAway", "kind": "Trigger"},
        {"name": "Wave", "kind": "Trigger"},
    ],
    "states": [
        {
            "name": "Idle",
            "clip": clip(4, [
                turning("arm_left", (0, 0, 0), (2, 4, 0), (4, 0, 0)),
                turning("arm_right", (0, 3, 0), (2, -2, 0), (4, 3, 0)),
            ], True),
        },
        {
            "name": "Walk", "speedParameter": "Pace",
            "clip": clip(STRIDE, [swing("leg_left", 26), swing("leg_right", -26), swing("arm_left", -22), swing("arm_right", 22)], True),
        },
        {
            "name": "Phoning",
            "clip": clip(6, [
                turning("arm_right", (0, 0, 0), (.8, -150, 0), (5.2, -146, 0), (6, 0, 0)),
                turning("body", (0, 0, 0), (2, 0, 12), (4, 0, -8), (6, 0, 0)),
            ]),
        },
        {"name": "Waving", "clip": clip(2, [WAVE])},
        {"name": "WavingWalk", "speedParameter": "Pace", "clip": clip(2, [WAVE, *STEPS])},
        {"name": "Looking", "clip": clip(3, [turning("body", (0, 0, 0), (.7, 0, 28), (1.4, 0, 28), (2.2, 0, -20), (3, 0, 0))])},
    ],
    "transitions": [
        {"to": "Walk", "from": "Idle", "conditions": [{"parameter": "Move"}]},
        {"to": "Idle", "from": "Walk", "conditions": [{"parameter": "Move", "comparison": "IfNot"}]},
        {"to": "Waving", "from": "Idle", "conditions": [{"parameter": "Wave"}]},
        {"to": "WavingWalk", "from": "Walk", "conditions": [{"parameter": "Wave"}]},
        {"to": "Idle", "from": "WavingWalk", "conditions": [{"parameter": "Move", "comparison": "IfNot"}]},
        {"to": "Walk", "from": "WavingWalk", "exitTime": 1},
        {"to": "Phoning", "from": "Idle", "conditions": [{"parameter": "Phone"}]},
        {"to": "Looking", "from": "Idle", "conditions": [{"parameter": "LookAway"}]},
        *[
            {"to": to, "from": state, **when}
            for state in ("Phoning", "Looking", "Waving")
            for to, when in (("Walk", {"conditions": [{"parameter": "Move"}]}), ("Idle", {"exitTime": 1}))
        ],
    ],
}

for name, height in {"man": 1.75, "woman": 1.75, "grandpa": 1.7, "child": 1.15, "baker": 1.8}.items():
    write(f"people/{name}.json", {"name": name, "PedestrianStateRecorder": {}, "children": [{
        "template": f"models/person_{name}", "name": name, "layer": "Person",
        "BoxCollider": {"center": [0, height / 2, 0], "size": [.5, height, .45], "isTrigger": True},
        "RigidBody": {"mass": 20 if height < 1.5 else 70, "angularDrag": 1},
        "Animator": {"controller": CONTROLLER},
        "PedestrianBehaviour": {
            "maxMoveSpeed": 1.2, "detectionRadius": .4, "detectionDistance": 2, "reach": .35,
            "waves": name in ("child", "grandpa"), "paceOfClip": PACE, "patience": 2, "foreseen": 2, "expected": 2,
            "urgent": 1.5, "hearing": 70, "haste": 2, "respect": .5, "harmless": .5, "hardestBlow": 4, "forgottenAfter": 3,
            "detectionLayers": ["Vehicle", "TrafficCar"], "otherCrashLayer": ["TrafficCar"], "playerCrashLayer": ["Vehicle"],
        },
        "parts": {"collider_body": {"layer": "Fallen", "MeshCollider": {"convex": True}}},
        "children": [{"name": "from afar", "MeshRenderer": {}, "FarWalker": {"distance": 24, "figure": f"models/person_{name}_low"}}],
    }]})


def passenger(kind, x, z, delay):
    """Stands there after getting off."""
    person = {
        "template": f"models/person_{kind}", "name": "person",
        "Animator": {"controller": CONTROLLER},
        "parts": {"collider_body": {"layer": "Fallen"}},
    }
    return {"name": kind, "position": [x, .13, z], "Passenger": {"person": "./person", "delay": delay}, "children": [person]}


# A bus stop where two get off, seen from behind.
write("Prefabs/PerLevel/Waypoint/HomeStop.json", {
    "name": "HomeStop", "layer": "Zone",
    "OvalCollider": {"center": [0, 1, 0], "size": [3.4, 2, 14], "isTrigger": True},
    "WaypointStateRecorder": {},
    "KeptFree": {"length": 14},
    "BusStop": {
        "waypointVisualPath": "templates/placement/spot",
        "beacon": "./beacon", "busOutsideCameraDistance": 11, "busOutsideCameraYaw": -32, "busOutsideCameraPich": 16,
    },
    "children": [
        {"name": "CamPos", "position": [1, 1.2, -3]},
        {"template": "templates/placement/arrow_down", "name": "beacon", "active": False},
        passenger("grandpa", 3.6, -4.5, 1), passenger("woman", 3.4, -2.6, 2.2),
    ],
})
