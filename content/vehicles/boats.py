"""Writes the boats: vehicles/NAME.json, the template that a mission places, and the settings with cameras that see the water ahead.

A boat's box is its hull without the cabin; it floats with its origin, and so the model's, on the waterline. Motor, rudder and lean follow
from its mass, so that each turns and stops in proportion."""
from heard import heard_moving
from scripts import read_parts, write
from sirens import siren

# type: (model, mass, height of the hull, force for each kg, the rudder's degrees, how fast it turns by way alone (radians a second),
# how soon it obeys the helm (times a second), sound)
BOATS = {
    "RIB": ("inflatable", 2000, 1.1, 2.75, 9.5, .6, 3.5, "outboard"),
    "MotorBoat": ("dinghy", 700, .9, 3.6, 2.8, .7, 4, "dinghy"),
    "MarvossBoat": ("patrol_boat", 9000, 1.6, 2.6, 38, .32, 2.4, "marine"),
    "Hovercraft": ("hovercraft", 3000, 1.0, 2.6, 14, .6, 2, "hover"),
    "Predator": ("fire_boat", 12000, 1.6, 2.3, 46, .23, 1.8, "fireboat"),
    "Princes": ("rescue_boat", 8000, 1.6, 2.4, 44, .32, 2.2, "rescue"),
}
GLANCES = .05  # friction of a hull, which glides along a wall instead of turning its bow into it
ASTERN = -.25  # the motor's share: enough to back out of a berth
CREW = {"inflatable": (0, .42, -.75), "dinghy": (.25, .18, -1.35), "hovercraft": (.42, .75, .5)}
# Seats of the people whom it has taken along, in the order in which they come. Larger boats have room behind the cabin.
GUESTS = {
    "inflatable": [(.62, .62, 1.5)],
    "dinghy": [(0, .18, .5)],
    "hovercraft": [(side, .82, ahead) for ahead in (2.6, 1.2, -.2) for side in (1.35, -1.35)],
}
ROUND = 3


def rounded(*values):
    return [round(value, ROUND) for value in values]


def shown(material, **more):
    return {"MeshRenderer": {"materials": [f"materials/{material}"], "castsShadows": False}, **more}


def wake(model, width, long):
    """What it does to the water: foam and its dark image around the hull, and the ribbon that it leaves behind."""
    return [
        {
            "template": f"models/wake_{model}", "name": "foam",
            "parts": {"foam": shown("foam"), "mirror": shown("foam_mirror"), "trail": {"active": False}},
        },
        {"name": "wake", "position": rounded(0, 0, -long * .46), **shown("wake"), "WaveTrail": {
            "startWidth": round(width * .9, 2), "endWidth": round(width * 2 + 8, 1),
            "time": 5, "minDistance": 1, "fullSpeed": 9, "endColor": "#FFFFFF00",
        }},
        *(
            {
                "name": "spray", "position": rounded(side * width * .36, .1, long * .24), "rotation": [-38, side * 68, 0],
                "BowSpray": {},
                "ParticleSystem": {
                    "rate": 0, "minSize": .16, "maxSize": .42, "growth": 2.4, "minLifetime": .45, "maxLifetime": .8,
                    "startSpeed": 3.4, "spread": 22, "acceleration": [0, -8, 0],
                    "startColor": "#FFFFFFB0", "endColor": "#FFFFFF00", "maxSpin": 90,
                },
            }
            for side in (1, -1)
        ),
    ]


def dust(width, long):
    """From below the skirt, where the hovercraft glides over sand."""
    return [
        {
            "template": "templates/dust_sand", "name": "dust",
            "position": rounded(side * width * .42, .15, -long * back), "rotation": [-12, 180 - side * turn, 0],
            "BowSpray": {"isDust": True, "slowest": 1, "fastest": 9, "rate": 40},
            "ParticleSystem": {"rate": 0, "playsOnStart": True, "maxSize": .9, "startColor": "#FFF4DC80"},
        }
        for side in (1, -1) for back, turn in ((.1, 70), (.42, 30))
    ]


def cannon(parts):
    """The fire boat's, which works by itself at a fire."""
    jet = {
        "template": "templates/water_jet", "name": "jet", "position": [0, .58, 1.25], "rotation": [-14, 0, 0],
        "ParticleSystem": {"minSize": .22, "maxSize": .4, "growth": 4, "minLifetime": 1.3, "maxLifetime": 1.6, "startSpeed": 24},
    }
    return {"cannon_top": {
        "WaterCannon": {"particle": "./jet", "spray": "./spray", "rotationSpeed": 25},
        "children": [jet, {"template": "templates/water_spray"}],
    }} if "cannon_top" in parts else {}


def fend(model, width, long, solid):
    """Lower colliders: a hull is widest above a quay's edge, and would hang on it. Its outline once more, low enough to
    strike the wall. Boxes make it as full as it looks before the middle, so that a wall turns the bow away."""
    boxes = [
        {
            "name": "fender", "layer": "Vehicle",
            "position": rounded(0, .1, (ahead - .45) / 2 * long),
            "BoxCollider": {"size": rounded(width * wide, .8, (ahead + .45) * long)},
        }
        for wide, ahead in ((1, .13), (.62, .35))
    ]
    return [
        {
            "template": f"models/{model}", "name": "low hull", "position": [0, -.45, 0],
            "scale": [1, .5, 1], "layerBelow": "Vehicle", "parts": solid,
        },
        *boxes,
    ]


def boat(model, mass, height, force, rudder, turns, obeys, sound):
    parts = read_parts(model)
    _, low, high = parts["collider_body"]
    width, long = high[0] - low[0], high[2] - low[2]
    names = [name for name in parts if not name.startswith("collider_")]
    swinging = [f"./look/model/{name}" for name in names if name.startswith(("motor", "rudder"))]
    spinning = [f"./look/model/{name}" for name in names if name.startswith("propeller")]
    moving = []
    if "steering_wheel" in parts:
        moving.append({
            "visualObject": "./look/model/steering_wheel", "axis": "Z", "inputType": "Steer", "rotationSpeed": 6,
            "maxAngle": 110, "isClampedToMaxRotation": True, "invert": True, "useDefaultRotation": True,
        })
    if "radar" in parts:
        moving.append({"visualObject": "./look/model/radar", "axis": "Y", "inputType": "AlwaysAnimate", "rotationSpeed": 1, "maxAngle": 90})
    place = CREW.get(model) or [parts["steering_wheel"][0][0], 1, parts["steering_wheel"][0][2] - .65]  # in the cabin
    person = [
        {"template": "models/person_rescuer", "name": "crew", "position": rounded(*place), "parts": {"collider_body": {"active": False}}},
    ]
    seats = GUESTS.get(model) or [(side, .75, -.5 * long + 3.4 - back) for back in (0, 1, 2) for side in (1, -1)]
    guests = {
        "name": "guests", "GuestSeats": {}, "LeapAshore": {},
        "children": [{"name": "seat", "position": rounded(*seat), "rotation": [0, 180, 0]} for seat in seats],
    }
    slides = .007 if model == "hovercraft" else .016
    solid = {name: {"active": False} for name in names} | {"collider_body": {"MeshCollider": {"convex": True}}}
    dips = [
        {"name": "keel", "layer": "Vehicle", "position": [0, 0, 0], "BoxCollider": {"size": rounded(width * .7, .6, long * .8)}},
    ] if low[1] > -.2 else []
    fenders = [] if dips else fend(model, width, long, solid)
    return {
        "name": model, "layer": "Vehicle",
        "RigidBody": {"mass": mass, "friction": GLANCES},
        "RigidbodyStateRecorder": {},
        "AudioSource": {"minDistance": 18, "dopplerLevel": 0, "volume": .3},
        "BoatController": {
            "mass": mass, "size": rounded(width, height, long), "volume": 2 * mass,
            "centerOfMass": rounded(0, -.4 * height, 0), "angularDrag": obeys,
            "motorForce": force * mass,
            "drag": rounded(slides * mass, .003 * mass, .2),
            "rollForce": (.22 if mass < 2500 else .35) * mass,
            "rollSpeed": 2,
            "defaultUnderwaterPos": -.3,  # at -.5 she would lean only while she lies deeper than at rest
            "steerSensivity": round(rudder / .45, 1), "inputLimiter": [ASTERN, 1],
            "clampedMaxTorqueValue": round(mass * (width ** 2 + long ** 2) / 12 * obeys * turns),
            "engineSound": f"sounds/engine-{sound}",
        },
        "RuddersAndPropellersRotation": {"rudders": swinging, "maxRudderAngle": 28, "rudderRotationAngle": 70, "propellers": spinning},
        "BoatVisuals": {"boatVisuals": moving},
        "HullSound": {"source": "./strike"},
        "children": [
            {"template": f"models/{model}", "name": "hull", "layerBelow": "Vehicle", "parts": solid},
            *dips, *fenders,
            {
                "name": "look",
                "RidesSwell": {"length": round(long, 1), "width": round(width, 1), "glides": model == "hovercraft"},
                "children": [
                    {"template": f"models/{model}", "name": "model", "parts": {"collider_body": {"active": False}, **cannon(parts)}},
                    *person, guests,
                    *(dust(width, long) if model == "hovercraft" else []),
                ],
            },
            heard_moving("wash", 18, fastest=14, volume=.7),
            {"name": "strike", "AudioSource": {
                "clip": "sounds/hull", "playOnCreate": False, "minDistance": 18,
                "dopplerLevel": 0, "ignoreListenerPause": True, "ignoreListenerVolume": True,
            }},
            {"template": f"models/{model}_low", "name": "image", "WaterImage": {}, "parts": {"collider_body": {"active": False}}},
            *wake(model, width, long),
        ],
    }


def mission_boat(model, kind=""):
    """What a mission places: the boat with all that the player's vehicle needs."""
    parts = read_parts(model)
    _, low, high = parts["collider_body"]
    deck, top = min(high[1], 1.6), high[1]
    sensors = {
        "Center": (0, top + (1.6 if kind else .1), 0),
        "Front": (0, deck, high[2] - .2),
        "Back": (0, deck, low[2] + .2),
        "Left": (low[0], deck, 0),
        "Right": (high[0], deck, 0),
        "Bonnet": (0, top, high[2] * .35),
    }
    view = {"name": "view", "SteadyView": {}, "children": [
        {"name": f"sensor {side.lower()}", "position": rounded(*place), "CarProximitySensor": {"relativePosition": side}}
        for side, place in sensors.items()
    ]}
    return {"name": "Car", "LevelElement": {}, "children": [{
        "template": f"vehicles/{model}{kind}", "Boat": {},
        "VehicleAutomaticCamera": {"isByBrake": True},
        "children": [view, siren(parts)],
    }]}


def settings(model, tow=0):
    """From behind and well above: what floats ahead must not hide behind the cabin, nor behind a boat in tow.
    Astern, which is the view "Front", it rises, so that the water behind her is seen."""
    _, low, high = read_parts(model)["collider_body"]
    size = high[2] - low[2]
    away, above = round(size * 1.1 + high[1] + 4 + tow, 1), round(size * 2.4 + 16 + tow)
    views = [
        ("Back", 0, away, 22 if tow else 15, "SensorCenter"),
        ("Front", 0, round(away * 1.25 + 4, 1), 46, "SensorBack"),
        ("Right", -90, away, 20, "SensorCenter"),
        ("Left", 90, away, 20, "SensorCenter"),
        ("Center", 0, above, 88, "SensorCenter"),
        ("Bonnet", 0, round(size * .7, 1), 14, "SensorBonnet"),
    ]
    return {"record": "Trevalo.VehicleSettingsData", "value": {
        "SteeringSettings": {"SteeringSetup": "Boat", "ManualReverse": True, "SteerTimeDeviation": .3},
        "CameraSettings": {"UseMirrors": False, "OutsideMaxDistance": above + 8, "OutsideCameraPositions": [
            {"RelativePosition": p, "YawAngle": y, "Distance": d, "PitchAngle": t, "Target": s}
            for p, y, d, t, s in views
        ]},
    }}


def in_tow(aground=False):
    """A small yacht adrift, with somebody aboard who waves. `aground`: it lies on the sand until it is pulled off."""
    size, mass, height = .6, 900, 1.1
    low, high = [[size * at for at in corner] for corner in read_parts("yacht")["collider_body"][1:]]
    width, long = high[0] - low[0], high[2] - low[2]
    sailor = {"template": "templates/in_need/woman", "name": "sailor", "position": [.45, .33, -1.1], "rotation": [0, 180, 0]}
    lamp = {
        "name": "anchor light", "NightOnly": {},
        "children": [{"name": "halo", "Lamplight": {"shape": "Halo", "places": [[0, 2.7, .7]], "color": "#FFE2A8E0", "size": 1.1}}],
    }
    lies = {"position": [0, .3, 0], "rotation": [-3, 0, 20], "Aground": {"sailor": "./sailor"}} if aground else {}
    look = {"template": "models/yacht", "name": "yacht", "scale": size, "parts": {"collider_body": {"active": False}}}
    return {
        "name": "TowedBoat", "layer": "Assembled",
        "RigidBody": {"mass": mass, "angularDrag": 1.2, "centerOfMass": rounded(0, -.4 * height, 0)},
        "RigidbodyStateRecorder": {},
        "WaterPropPhysics": {
            "size": rounded(width, height, long), "volume": 2 * mass,
            "drag": rounded(.008 * mass, .003 * mass, .0004 * mass),
        },
        "TowableBoat": {"connectionAnchor": "./bow", "collisionMask": ["Default"]},
        "children": [
            {
                "template": "models/yacht", "name": "hull", "scale": size, "layerBelow": "Assembled",
                "parts": {"yacht": {"active": False}, "collider_body": {"MeshCollider": {"convex": True}}},
            },
            {
                "name": "look",
                "RidesSwell": {"length": round(long, 1), "width": round(width, 1)},
                "children": [{"name": "deck", **lies, "children": [look, sailor, lamp]}],
            },
            *(part for part in wake("inflatable", width, long) if part["name"] != "spray"),
            {"name": "bow", "position": rounded(0, .35, high[2])},
        ],
    }


def towing(made, long):
    """The other boat follows at a rope's length, and its bow looks where it is pulled."""
    free = {"low": 1, "high": -1}
    rope = {"low": -round(long / 2 + 5, 1), "high": round(long / 2 + 5, 1)}
    made["ConfigurableJoint"] = {"moveX": {"low": -2, "high": 2}, "moveY": free, "moveZ": rope, "turnX": free, "turnY": free, "turnZ": free}
    made["BoatTowing"] = {"leastDistance": round(long / 2 + 1, 1), "rope": "templates/tow_rope", "ropeConnectors": ["./cleat"]}
    made["children"].append({"name": "cleat", "position": rounded(0, .7, -long / 2)})
    return made


for kind, (model, *rest) in BOATS.items():
    write(f"vehicles/{model}.json", boat(model, *rest))
    write(f"Prefabs/PerLevel/Vehicles/{kind}/Normal/Car.json", mission_boat(model))
    write(f"VehicleSettings/{kind}_Normal_VehicleSettings.xml.json", settings(model))

    if kind in ("MotorBoat", "MarvossBoat"):
        _, low, high = read_parts(model)["collider_body"]
        write(f"vehicles/{model}_towing.json", towing(boat(model, *rest), high[2] - low[2]))
        write(f"Prefabs/PerLevel/Vehicles/{kind}_Towing/Normal/Car.json", mission_boat(model, "_towing"))
        write(f"VehicleSettings/{kind}_Towing_Normal_VehicleSettings.xml.json", settings(model, 21))
write("Prefabs/PerLevel/Props/TowedBoat.json", in_tow())
write("Prefabs/PerLevel/Props/StrandedBoat.json", in_tow(aground=True))
