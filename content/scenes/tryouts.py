"""Writes small scenes to try things in: ./play helicopter, spaceship, sidescroller, cubecar."""
from scripts import read_model, write

SUN = {"name": "Sun", "rotation": [32, 40, 0], "Light": {}}


def camera(place, turn, **more):
    return {
        "name": "Main Camera", "tag": "MainCamera", "position": place, "rotation": turn,
        "Camera": {"fieldOfView": 54, "farClip": 2000, "layers": ["-GUI", "-GUIInvisible"]},
        "AudioListener": {}, **more,
    }


PAD = {
    "Throttle": "ControllerThrottle", "Brakes": "ControllerBrake", "Steer": "ControllerSteer",
    "CyclicLeftRight": "ControllerSteer", "CyclicUpDown": "ControllerPitch",
}


def hint(words, without=()):
    """Tells the keys, and adds a gamepad with all controls but these."""
    return [
        {"name": "gamepad", "children": [{"name": name, component: {}} for name, component in PAD.items() if name not in without]},
        {
            "name": "HUD Camera", "position": [0, 0, -100],
            "Camera": {"orthographic": True, "orthographicSize": 60, "farClip": 400, "order": 10, "clear": "Depth", "layers": ["GUI"]},
        },
        {
            "name": "keys", "layer": "GUI", "position": [0, -54, 0],
            "TextSprite": {"font": "fonts/Lato-Bold", "text": words, "size": 4.4, "anchor": "MiddleCenter"},
        },
    ]


def crates(spots):
    return [{"template": f"templates/{kind}", "position": [x, y, z]} for kind, x, y, z in spots]


# ---------------------------------------------------------------- helicopter over the airfield
island = {node["name"] for node in read_model("airfield")[0]["nodes"]}
blades = {"tail_rotor": {"active": False}, "rotor_blur": {"MeshRenderer": {"materials": ["materials/blur"], "castsShadows": False}}}


def weapon(name, x, sound, rocket=False):
    flash = {
        "emits": False, "playsOnStart": False,
        "minSize": .6 if rocket else .25, "maxSize": 1 if rocket else .4,
        "minLifetime": .1, "maxLifetime": .25 if rocket else .1,
        "startSpeed": 6, "startColor": "#FFD060FF", "endColor": "#FF802000",
    }
    return {
        "name": name, "position": [x, .9, 1.2 if rocket else 2.4],
        "AudioSource": {"clip": f"sounds/{sound}", "playOnCreate": False, "minDistance": 8},
        "children": [{"name": "flash", "ParticleSystem": flash}],
    }


helicopter = {
    "name": "Helicopter", "layer": "Vehicle", "position": [90, 2, -20],
    "RigidBody": {"mass": 100, "drag": .7, "angularDrag": 1.5, "centerOfMass": [0, .9, 0]},
    "BoxCollider": {"center": [0, 1.6, 0], "size": [1.9, 1.9, 4.6]},
    "HeliController": {},
    "children": [
        {"template": "models/helicopter", "name": "look", "parts": blades},
        {"name": "skids", "layer": "Vehicle", "position": [0, .15, 0], "BoxCollider": {"size": [2.1, .3, 3.4]}},
        {
            "name": "main rotor", "position": [0, 3.5, -.1],
            "BoxCollider": {"size": [8.6, .2, 8.6], "isTrigger": True},
            "HeliPropeller": {"HeliBlades": "../look/rotor", "BladesBlur": "../look/rotor_blur", "HitParticles": "./sparks"},
            "children": [{"name": "sparks", "ParticleSystem": {
                "emits": False, "playsOnStart": False, "minSize": .2, "maxSize": .5, "startSpeed": 9, "spread": 80,
                "minLifetime": .3, "maxLifetime": .6, "startColor": "#FFC060FF", "endColor": "#FF502000",
            }}],
        },
        {
            "name": "tail rotor", "position": [0, 2.3, -5.35],
            "BoxCollider": {"size": [.2, 1.5, 1.5], "isTrigger": True},
            "HeliPropeller": {"RotorType": "TailRotor", "otherModel": False, "HeliBlades": "../tail blades"},
        },
        {
            "name": "tail blades", "position": [.17, 2.35, -5.35], "rotation": [0, 90, 0],
            "children": [
                {"name": "blade", "scale": size, "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/blades"]}}
                for size in ([.13, 1.5, .03], [1.5, .13, .03])
            ],
        },
        {
            "name": "engine",
            "AudioSource": {"clip": "sounds/engine-helicopter", "loop": True, "minDistance": 12, "dopplerLevel": 0},
            "HeliSounds": {},
        },
        {
            "name": "weapons",
            "HeliWeapons": {"WeaponsPivot": ["./gun", "./rockets right", "./rockets left"]},
            "children": [
                weapon("gun", 0, "tick"),
                weapon("rockets right", 1.2, "blow-off", True),
                weapon("rockets left", -1.2, "blow-off", True),
            ],
        },
        {"template": "templates/ground_shadow"},
    ],
}
write("scenes/helicopter.json", {"objects": [
    SUN | {"Haze": {"start": 260, "end": 1900, "most": .72}},
    {"template": "models/airfield", "parts": {"sea": {"MeshRenderer": {"materials": ["materials/water"], "castsShadows": False}}}},
    {"name": "HeliPivot", "position": [90, 2, -20], "children": [camera([0, 6.4, -15], [12, 0, 0])]},
    helicopter,
    {"name": "parameters", "DemoScene": {}},
    *crates(
        [("crate", 96 + 1.05 * i, 2, 14) for i in range(5)]
        + [("crate", 96.5 + 1.05 * i, 3.02, 14) for i in range(4)]
        + [("barrel", 84 + .8 * i, 2, 18) for i in range(6)]
    ),
    *hint("W and S climb and sink · A and D turn · arrows tilt · Ctrl and Alt fire", without=["Throttle", "Brakes"]),
]})

# ---------------------------------------------------------------- spaceship, in the yard


def thruster(name, kind, place, turn, force):
    return {"name": name, "position": place, "rotation": turn, "Thruster": {"type": kind, "maxForce": force}}


ship = {
    "name": "spaceship", "layer": "Vehicle", "position": [0, 1.2, -40],
    "RigidBody": {"mass": 1000, "drag": .6, "angularDrag": 2, "usesGravity": False},
    "BoxCollider": {"center": [0, 1.2, 0], "size": [5.8, 1.9, 5.8]},
    "Spaceship": {"centerOfMass": "./middle"},
    "TouchSpaceshipController": {},
    "children": [
        {"template": "models/spaceship", "name": "look"},
        {"name": "middle", "position": [0, 1.2, 0]},
        thruster("main", "Forward", [0, 1.2, -2.5], [0, 180, 0], 14000),
        thruster("bow", "Brakes", [0, 1.2, 3.2], [0, 0, 0], 9000),
        thruster("side", "Horizontal", [0, 1.2, 0], [0, 0, 0], 9000),
        camera([0, 5.2, -13], [14, 0, 0]),
        {"template": "templates/ground_shadow"},
    ],
}
write("scenes/spaceship.json", {"objects": [SUN, {"template": "models/yard"}, ship, *hint("Up and down push · left and right turn")]})

# ---------------------------------------------------------------- somebody who walks
SWING = {"arm_left": 34, "arm_right": -34, "leg_left": -34, "leg_right": 34}


def clip(name, length, share):
    tracks = [
        {"path": part, "target": "Rotation", "keys": [
            {"time": length * t, "value": [a * share * way, 0, 0, 0]}
            for t, way in ((0, 0), (.25, 1), (.5, 0), (.75, -1), (1, 0))
        ]}
        for part, a in SWING.items()
    ]
    return {"name": name, "length": length, "loop": True, "tracks": tracks}


walker = {
    "name": "walker", "position": [0, 0, -30],
    "SideScrollerController": {"movementSpeed": 5},
    "DynamicDpad": {},
    "CharacterMover": {"radius": .35, "height": .8, "obstacles": ["Default"]},
    "children": [{
        "template": "models/person_rescuer", "name": "look",
        "ClipPlayer": {"clips": [clip("idle", 2, .05), clip("run", .6, 1)]},
        "parts": {"collider_body": {"active": False}},
    }],
}


def finger(name, sprite, scale, z):
    return {
        "name": name, "layer": "GUI", "position": [0, 0, z], "active": False,
        "Sprite": {"atlas": "atlases/ui", "picture": sprite, "scale": [scale] * 2},
    }


dpad = [
    finger("ring", "stick-ring", .34, 0), finger("knob", "stick-knob", .34, -1),
    {"name": "dpad", "ExampleDpadRendering": {"dynamicDpad": "walker", "dpad": "ring", "dpadKnob": "knob"}},
]
write("scenes/sidescroller.json", {"objects": [
    SUN,
    {"template": "models/yard"},
    walker,
    camera([0, 7, -40], [35, 0, 0], SideScrollerCamera={"target": "walker", "distance": 9, "height": 5}),
    *crates([("crate", 3, 0, -26), ("crate", 4.2, 0, -27), ("crate", -4, 0, -31)]),
    *dpad, *hint("Arrow keys walk, too"),
]})

# ---------------------------------------------------------------- the simplest car
cube = {
    "name": "cube", "position": [0, .5, -36],
    "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/lit_red"]},
    "BoxCollider": {},
    "RigidBody": {"mass": 5, "drag": 1.2},
    "CubeCar": {}, "CubeCarController": {},
    "children": [camera([0, 3.4, -7], [18, 0, 0])],
}
write("scenes/cubecar.json", {"objects": [
    SUN,
    {"template": "models/yard"},
    cube,
    *crates([("cone", x, 0, -20 + 3 * (x % 2)) for x in range(-4, 5, 2)]),
    *hint("Up and down push · left and right turn"),
]})
