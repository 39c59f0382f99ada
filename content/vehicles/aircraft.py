"""Writes the aircraft that a mission places, and how they are steered and seen."""
from heard import heard_moving
from scripts import read_parts, write

TYRE = .3
CAMERA = {
    "name": "Flight Camera", "tag": "MainCamera",
    "Camera": {"fieldOfView": 56, "farClip": 2400, "layers": ["-GUI", "-GUIInvisible", "-WaypointArrows"]},
    "AudioListener": {}, "InvertCamera": {},
    "FlightCamera": {"rotationDampening": 3.2, "offsetYonLand": 1.2},
}


def wheel(name, x, z):
    return {"name": name, "layer": "Wheel", "position": [x, TYRE, z], "SphereCollider": {"radius": TYRE}}


def hinged(parts, name, pivot, axis, most=24):
    return {
        name: {"ControlSurface": {"modelPivot": pivot, "ModelRotationAxis": axis, "MaxDeflectionDegrees": most}},
    } if name in parts else {}


def aircraft(model, wheels, boxes, sound, height, balance, **simulator):
    """balance: metres from its middle forward to its centre of mass, which must lie between the wheels, or it stands on its tail."""
    parts = read_parts(model)
    moving = (
        hinged(parts, "aileron_left", "PivotLAileron", [-1, 0, 0])
        | hinged(parts, "aileron_right", "PivotRAileron", [-1, 0, 0])
        | hinged(parts, "rudder", "PivotRudder", [0, 1, 0])
        | hinged(parts, "stabilator", "PivotStabilator", [-1, 0, 0])
    )
    for blur in ("propeller_blur", "rotor_blur"):
        if blur in parts:
            moving[blur] = {"MeshRenderer": {"materials": ["materials/blur"], "castsShadows": False}}
    if "propeller" in parts:
        moving["propeller"] = {"SpinsWithThrust": {"fastest": 1700}}
        moving["propeller_blur"]["SpinsWithThrust"] = {"shownFrom": .25}
    low, high = parts["body"][1:]
    body = {
        "name": model, "layer": "Vehicle",
        "RigidBody": {"mass": 8000, "drag": 1, "angularDrag": 4, "centerOfMass": [0, .6, balance], "isContinuous": True},
        "RigidbodyStateRecorder": {},
        "FlightSimulator": {
            "rayPoint": "./eye", "airplaneVisualModel": "./look",
            "altitudeCheckLayers": ["Road", "IgnoreVehicleCollisions", "Default", "WaterSurface"],
            "propellerSound": {"sound": "./engine"},
            "straightensOnLand": 4,
            # With the pro controls, it turns by banking onto a wing tip, and pulling.
            "maxRollRotationAngle": 130, "rollAxisSpeedPRO": 6, "pitchAxisSpeedPRO": 3,
            **simulator,
        },
        "children": [
            {"template": f"models/{model}", "name": "look", "parts": moving},
            {"name": "eye", "position": [0, 1.2, 0]},
            {"name": "engine", "AudioSource": {
                "clip": f"sounds/engine-{sound}", "loop": True, "minDistance": 14, "dopplerLevel": 0, "volume": .7,
            }},
            heard_moving("wind", 14, fastest=60, volume=.6),
            {"template": "templates/ground_shadow"},
            *(
                {"name": f"hull {i}", "layer": "Vehicle", "position": at, "BoxCollider": {"size": size}}
                for i, (size, at) in enumerate(boxes)
            ),
            *(wheel(f"wheel {i}", x, z) for i, (x, z) in enumerate(wheels)),
            *(
                {"name": f"sensor {side.lower()}", "position": place, "CarProximitySensor": {"relativePosition": side}}
                for side, place in {
                    "Center": [0, height, 0],
                    "Front": [0, height, round(high[2], 1)],
                    "Back": [0, height, round(low[2], 1)],
                    "Bonnet": [0, height, 1],
                }.items()
            ),
        ],
    }
    write(f"Prefabs/PerLevel/Aircraft/{model}/Car.json", {"name": "Car", "LevelElement": {}, "children": [body, CAMERA]})


aircraft(
    "airplane", [(-1.15, .35), (1.15, .35), (0, 2.5)],
    [([1.5, 1.5, 7.6], [0, 1.6, -.6]), ([10.8, .2, 1.3], [0, 2.75, .1])],
    "airplane", 1.9, .9, speedMultiplier=1, bankOnLand=20,
)
aircraft(
    "jet", [(-1.5, -1.2), (1.5, -1.2), (0, 3.6)],
    [([1.6, 1.5, 11], [0, 1.7, .4]), ([9, .2, 2.4], [0, 1.5, -1.4])],
    "jet", 2.2, 0, speedMultiplier=1.9, bankOnLand=12, yawRotationSpeed=1.3, maxLandingSpeed=.7,
)

# The forgiving aircraft, beside a plain vehicle that takes it through the mission.
glider = {
    "name": "glider", "layer": "Vehicle",
    "RigidBody": {"mass": 8000, "drag": 1, "angularDrag": 1.2, "isContinuous": True},
    "Vehicle": {}, "RigidbodyStateRecorder": {},
    "FlyScript": {
        "look": "./look", "centerOfMass": "./middle", "shownSpeed": 5,
        "landingSpeed": 236, "speedMultiple": 550000, "trailHeight": 20, "trailSpeed": 45,
    },
    "children": [
        {"name": "look", "children": [  # disappears in a crash
            {"template": "models/airplane", "parts": {
                "propeller": {"Propeller": {"SlowPropeller": ".", "FastPropeller1": "../propeller_blur"}},
                "propeller_blur": {"MeshRenderer": {"materials": ["materials/blur"], "castsShadows": False}},
            }},
            {"name": "engine", "AudioSource": {
                "clip": "sounds/engine-airplane", "loop": True, "minDistance": 14, "dopplerLevel": 0, "volume": .6, "pitch": .8,
            }},
        ]},
        {
            "name": "exhaust", "position": [.6, .8, 1.7], "rotation": [0, 180, 0],
            "ConcordeEngineSmog": {"startEngine": "./puff", "smog": "./trail"},
            "children": [
                {"name": "puff", "ParticleSystem": {
                    "playsOnStart": False, "looping": False, "duration": .4, "rate": 60,
                    "minSize": .4, "maxSize": .8, "growth": 3, "minLifetime": .9, "maxLifetime": 1.6,
                    "startSpeed": 4, "spread": 25, "startColor": "#E8E6E2C0", "endColor": "#F2F0EC00",
                }},
                {"name": "trail", "ParticleSystem": {
                    "playsOnStart": False, "rate": 150, "boxSize": [.1, .1, 1], "growth": 9, "minLifetime": .4,
                    "maxLifetime": .7, "spread": 4, "startColor": "#ECEAE6A0", "endColor": "#F4F2EE00",
                }},
            ],
        },
        {"name": "wing tips", "activateTrails": {}, "children": [
            {
                "name": f"trail {side}", "position": [5.4 * out, 2.75, -.4], "rotation": [0, 180, 0],
                "ParticleSystem": {
                    "emits": False, "rate": 60, "minSize": .2, "maxSize": .25, "growth": 1.5, "minLifetime": .7, "maxLifetime": .9,
                    "startSpeed": 6, "spread": 0, "stretch": .5, "startColor": "#FFFFFFA0", "endColor": "#FFFFFF00",
                },
            }
            for side, out in (("left", -1), ("right", 1))
        ]},
        {"name": "middle", "position": [0, .6, 0]},
        {"template": "templates/ground_shadow"},
        {
            "name": "hull", "layer": "Vehicle", "position": [0, 1.6, -.6],
            "BoxCollider": {"size": [1.5, 1.5, 7.6]},
            "AirPlaneDestroyCollider": {"colliderType": "airPlane"},
        },
        *(wheel(f"wheel {i}", x, z) | {"AirPlaneDestroyCollider": {}} for i, (x, z) in enumerate([(-1.15, .35), (1.15, .35), (0, 2.5)])),
        *(
            {"name": f"sensor {side.lower()}", "position": place, "CarProximitySensor": {"relativePosition": side}}
            for side, place in {"Center": [0, 1.9, 0], "Front": [0, 1.9, 3], "Back": [0, 1.9, -4], "Bonnet": [0, 1.9, 1]}.items()
        ),
    ],
}
write("Prefabs/PerLevel/Aircraft/glider/Car.json", {"name": "Car", "LevelElement": {}, "children": [glider, CAMERA]})

# The helicopter, in a mission. Its own scene, ./play helicopter, has no mission, and weapons.
blades = {"tail_rotor": {"active": False}, "rotor_blur": {"MeshRenderer": {"materials": ["materials/blur"], "castsShadows": False}}}
helicopter = {
    "name": "helicopter", "layer": "Vehicle",
    "RigidBody": {"mass": 100, "drag": .7, "angularDrag": 1.5, "centerOfMass": [0, .9, 0]},
    "Vehicle": {}, "HeliController": {}, "RigidbodyStateRecorder": {},
    "BoxCollider": {"center": [0, 1.6, 0], "size": [1.9, 1.9, 4.6]},
    "children": [
        {"template": "models/helicopter", "name": "look", "parts": blades},
        # So high that no fall takes them through the ground.
        {"name": "skids", "layer": "Vehicle", "position": [0, .75, 0], "BoxCollider": {"size": [2.1, 1.5, 3.4]}},
        {
            "name": "main rotor", "position": [0, 3.5, -.1],
            "HeliPropeller": {"HeliBlades": "../look/rotor", "BladesBlur": "../look/rotor_blur"},
        },
        {"name": "tail rotor", "HeliPropeller": {"RotorType": "TailRotor", "HeliBlades": "../tail blades"}},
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
        {"template": "templates/ground_shadow"},
        {
            "name": "view",
            "SteadyView": {"share": .15},
            "children": [
                {"name": f"sensor {side.lower()}", "position": place, "CarProximitySensor": {"relativePosition": side}}
                for side, place in {"Center": [0, 2, 0], "Front": [0, 2, 2], "Back": [0, 2, -5], "Bonnet": [0, 2, 1]}.items()
            ],
        },
    ],
}
write("Prefabs/PerLevel/Aircraft/helicopter/Car.json", {"name": "Car", "LevelElement": {}, "children": [helicopter]})

for model, away in (("airplane", 15), ("jet", 19), ("helicopter", 14)):
    views = [
        ("Back", 0, away, 9, "SensorCenter"),
        ("Front", 180, away, 8, "SensorCenter"),
        ("Right", -90, away, 10, "SensorCenter"),
        ("Left", 90, away, 10, "SensorCenter"),
        ("Center", 0, away + 12, 60, "SensorCenter"),
        ("Bonnet", 0, 3, 4, "SensorBonnet"),
    ]
    write(f"VehicleSettings/{model}_Normal_VehicleSettings.xml.json", {"record": "Trevalo.VehicleSettingsData", "value": {
        # An airplane answers to the eighth power of what the player chooses.
        "SteeringSettings": {
            "SteeringSetup": {"airplane": "Airplane", "jet": "Jet", "helicopter": "Helicopter"}[model],
            "ManualReverse": True, "SteerTimeDeviation": .05,
        },
        "CameraSettings": {
            "UseMirrors": False, "OutsideMinDistance": 3, "OutsideMaxDistance": away + 20,
            "OutsideCameraPositions": [
                {"RelativePosition": p, "YawAngle": y, "Distance": d, "PitchAngle": t, "Target": s}
                for p, y, d, t, s in views
            ],
        },
    }})
