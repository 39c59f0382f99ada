"""Writes game_harbour.json: quay, beach and bay. Map places are (x east, z north) as in the models;
the water stands at 0, the quay 1.3 m above it."""
import math
from itertools import pairwise

from birds import birds, flock
from chains import chain, lights
from flags import flags
from hours import AFTERNOON, DAY, NIGHT, RAIN, hours, painted_shade
from scripts import BOATS, read_model, write
from wear import harbour_puddles, harbour_wear

SHORE = "IgnoreVehicleCollisions"  # touching it is no crash
MOLE = [(150, -4), (150, 60), (138, 96), (112, 118), (84, 124)]
PIERS = [(0, 42), (36, 34), (72, 42)]  # x, length
BAY = [(-190, 14), (-190, 140), (-158, 228), (-70, 254), (60, 235), (140, 200), (196, 162), (242, 140), (242, 4)]  # the buoys where it ends
END = [(-190, 9), *BAY[1:-1], (242, -1)]  # their line, from land to land


def parts_of(model):
    return [node["name"] for node in read_model(model)[0]["nodes"]]


def block(name, x, z, width, long, top, yaw=0, layer="Default", depth=3):
    """Something solid that stands in the water."""
    return {
        "name": name, "position": [round(x, 2), round((top - depth) / 2, 2), round(z, 2)], "rotation": [0, round(yaw, 1), 0],
        "layer": layer,
        "BoxCollider": {"size": [round(width, 2), round(top + depth, 2), round(long, 2)]},
    }


def along(line, width, top, name, **more):
    """Blocks below each stretch of a line."""
    for (x0, z0), (x1, z1) in zip(line, line[1:]):
        yield block(
            name, (x0 + x1) / 2, (z0 + z1) / 2, width, math.hypot(x1 - x0, z1 - z0) + width / 4, top,
            math.degrees(math.atan2(x1 - x0, z1 - z0)), **more,
        )


def walls():
    """Colliders for boats. They end just below the ground above them, or a car would touch them too."""
    made = [block("quay wall", -66, -.95, 28, 2, 1.2)]
    # On a very long box, the solver picks the wrong side of a hull's contact, and holds the boat there.
    # These meet behind piers, mole and buoys.
    made += [block("quay wall", (west + east) / 2, -.95, east - west, 2, 1.2) for west, east in pairwise((-40, 36, 72, 150, 242, 420))]
    made += along(MOLE, 6.9, 1.7, "mole")
    made += [block("mole end", 82, 124, 8, 14.1, 1.7, yaw) for yaw in (0, 60, 120)]
    made += [block("pier", x, long / 2, 3.5, long + .4, 1.1) for x, long in PIERS]
    return made


def shown(material):
    return {"MeshRenderer": {"materials": [f"materials/{material}"], "castsShadows": False}}


def steps(line, way):
    """Places along the line, this far apart."""
    rest = 0
    for (x0, z0), (x1, z1) in zip(line, line[1:]):
        long = math.hypot(x1 - x0, z1 - z0)
        while rest < long:
            yield x0 + (x1 - x0) * rest / long, z0 + (z1 - z0) * rest / long
            rest += way
        rest -= long


def coarse_from(distance, model, **change):
    """For a model with one visible part: from this distance on, its coarse version is shown. change: what the scene changes in that."""
    return {
        "DetailSwitch": {"near": f"./{model}", "far": "./far", "distance": distance},
        "children": [{"template": f"models/{model}_low", "name": "far", "active": False, **change}],
    }


def floating(kind, x, z, yaw=0):
    return {"template": f"templates/floating/{kind}", "position": [x, 0, z], "rotation": [0, yaw, 0]}


def float_template(kind, model, size, mass, middle=0):
    """Half of it looks out of the water. `middle`: how far its middle lies above the model's origin."""
    collider = next(name for name in parts_of(model) if name.startswith("collider_"))
    look = {
        "name": "look",
        "RidesSwell": {"length": size[2], "width": size[0]},
        "children": [
            {"template": f"models/{model}", "position": [0, -middle, 0], "parts": {collider: {"active": False}}, **coarse_from(40, model)},
        ],
    }
    solid = {
        "template": f"models/{model}", "name": "solid", "position": [0, -middle, 0], "layerBelow": SHORE,
        "parts": {name: {"MeshCollider": {"convex": True}} if name == collider else {"active": False} for name in parts_of(model)},
    }
    write(f"templates/floating/{kind}.json", {
        "name": kind, "layer": SHORE, "RigidbodyStateRecorder": {},
        "RigidBody": {"mass": mass, "angularDrag": 2.5, "centerOfMass": [0, round(-size[1] * .3, 2), 0]},
        "WaterPropPhysics": {"size": size, "volume": mass * 2, "drag": [mass * .0012, mass * .004, mass * .0012]},
        "children": [look, solid],
    })


float_template("barrel", "barrel", [.6, .9, .6], 30, .45)
float_template("crate", "crate", [1, 1, 1], 60, .5)
for colour in ("red", "green"):
    float_template(f"buoy_{colour}", f"buoy_{colour}", [1.3, .9, 1.3], 260)

QUAY = 1.3
EAST, WEST = -63.7, -59.3  # the lanes of the road behind the quay
# Out of the side street, along the houses and back before them.
ROUND = [
    (-178, EAST), (-64, EAST, 9), (-64, -23), (-34, -23), (-22, -36.4), (92, -36.4),
    (92, -27.6), (-20, -30), (-34, -18.6), (-68, -18.6), (-68, WEST, 5), (-178, WEST),
]


def traffic():
    """The missions choose which of these vehicles drive."""
    kinds = ["delivery_van", "hatchback_ivory", "hatchback_olive", "saloon_sand"]
    cars = [
        {
            "vehicleType": f"Car{i}",
            "vehiclePrefab": f"vehicles/traffic/{kind}_chains",
            "vehiclePool": [{"devicePerformance": "Slow", "vehiclePoolSize": 1}, {"devicePerformance": "Fast", "vehiclePoolSize": 2}],
        }
        for i, kind in enumerate(kinds)
    ]
    return {
        "name": "traffic",
        "Trevalo.Traffic.TrafficManager": {"vehicleData": cars},
        "TrafficRaycastManager": {},
        "children": [
            chain(0, "east", [(-178, EAST), (178, EAST)], QUAY),
            chain(1, "west", [(178, WEST), (-178, WEST)], QUAY),
            chain(2, "quay", ROUND, QUAY, radius=6),
            # Long vehicles turn from the east into the side street: there the posts stand farther off.
            lights("junction", -66, -61.5, QUAY, [(270, 7.5, 9), (0, 8, 14), (90, 11, 11)], path1time=9.0, path2time=7.0),
        ],
    }


grounds = [name for name in parts_of("harbour") if name.startswith("ground_")]
sea = {"name": "sea", "position": [0, -5, 208.5], "layer": "WaterSurface", "BoxCollider": {"size": [840, 10, 423], "isTrigger": True}}
buoys = [floating("buoy_red" if i % 2 else "buoy_green", round(x, 1), round(z, 1)) for i, (x, z) in enumerate(steps(BAY, 24))]
adrift = [
    floating("barrel", 134, 70), floating("barrel", 135.2, 71), floating("crate", -43, 51, 30),
    floating("crate", -41, 47, 10), floating("barrel", -40, 49), floating("barrel", 104, 49), floating("crate", 118, 40, 50),
]


def hung(name, seconds, *heights, loop=False):
    """How high the crane's load hangs above its place, in even steps."""
    times = [round(seconds * i / (len(heights) - 1), 2) for i in range(len(heights))]
    return {"name": name, "length": seconds, "loop": loop, "tracks": [
        {"path": "load", "target": "Position", "keys": [{"time": t, "value": [0, up, 7.2, 0]} for t, up in zip(times, heights)]},
        {
            "path": "rope", "target": "Scale",
            "keys": [{"time": t, "value": [1, round(1 - up / 8.5, 3), 1, 0]} for t, up in zip(times, heights)],
        },
    ]}


# The crane lifts its load out of the way of vehicles that come along the quay.
crane = [
    {
        "template": "models/crane", "name": "DzwigAnim", "position": [100, 1.3, -7.8], "rotation": [0, 180, 0],
        "ClipPlayer": {
            "clips": [hung("idle", 4, 0, .06, 0, loop=True), hung("down", 2, 0, 7.6), hung("up", 3.4, 7.6, 0)],
            "playOnStart": hung("idle", 4, 0, .06, 0, loop=True),
        },
        "ClipPlayerStateRecorder": {},
    },
    {
        "name": "under the crane", "layer": "Zone", "position": [100, 2.8, -15],
        "BoxCollider": {"size": [44, 3, 8], "isTrigger": True},
        "BridgeTrigger": {},
    },
]


def swims(name, seconds, *steps):
    """(height, nose up) of the dolphin, in even steps; its tail beats twice."""
    times = [round(seconds * i / (len(steps) - 1), 2) for i in range(len(steps))]
    beats = [{"time": round(seconds * i / 8, 3), "value": [22 if i % 2 else -22, 0, 0, 0]} for i in range(9)]
    return {"name": name, "clip": {"length": seconds, "loop": True, "tracks": [
        {"path": "look", "target": "Position", "keys": [{"time": t, "value": [0, up, 0, 0]} for t, (up, _) in zip(times, steps)]},
        {"path": "look", "target": "Rotation", "keys": [{"time": t, "value": [-nose, 0, 0, 0]} for t, (_, nose) in zip(times, steps)]},
        {"path": "look/tail", "target": "Rotation", "keys": beats},
    ]}}


def change(to, **wanted):
    return {
        "to": to, "duration": .5,
        "conditions": [{"parameter": name, "comparison": "If" if value else "IfNot"} for name, value in wanted.items()],
    }


# The dolphin shows its back now and then, and leaps while somebody is near. Cars never come so far.
AFLOAT = [*BOATS, "MotorBoat_Towing", "MarvossBoat_Towing"]
dolphin = [
    {
        "name": "dolphin",
        "EnableObjectForVehicle": {"vehicles": AFLOAT},
        "position": [-42, 0, 58], "rotation": [0, 75, 0],
        "SphereCollider": {"radius": 22, "isTrigger": True},
        "layer": "Zone",
        "DolphinBehaviour": {
            "speed": 3.5, "targetPosition": "dolphin's turn", "splashParticle": "templates/floating/splash", "splashOffset": [0, 0, 1],
        },
        "ObjectSoundManager": {"clips": ["sounds/dolphin-1", "sounds/dolphin-2"]},
        "AudioSource": {"playOnCreate": False, "volume": .25, "minDistance": 8, "maxDistance": 60},
        "Animator": {"controller": {
            "parameters": [
                {"name": "isWaiting", "kind": "Bool"},
                {"name": "isCheering", "kind": "Bool"},
                {"name": "changeState", "kind": "Trigger"},
            ],
            "states": [
                swims("Swim", 4, (-.75, 0), (-.2, 12), (-.05, -4), (-.5, -14), (-.75, 0)),
                swims("Wait", 5, (-.6, 0), (-.15, 5), (-.6, 0)),
                swims("Cheer", 2.6, (-1.1, 30), (.5, 48), (1.25, 4), (.4, -46), (-1.1, -30), (-1.2, 0)),
            ],
            "transitions": [
                change("Cheer", isCheering=True),
                change("Wait", isCheering=False, isWaiting=True),
                change("Swim", isCheering=False, isWaiting=False),
            ],
        }},
        "children": [{"template": "models/dolphin", "name": "look"}],
    },
    {"name": "dolphin's turn", "position": [6, 0, 71]},
]
# It races against the dinghy.
race = (
    swims("Race", 3.6, (-.45, 8), (0, 26), (.8, 22), (1, -6), (.2, -34), (-.5, -16), (-.15, 6), (-.02, 4), (-.1, -4), (-.45, 8))["clip"]
    | {"name": "Race"}
)
write("Ghosts/Ghost_MotorBoat.json", {
    "name": "ghost dolphin",
    "GhostPlayer": {"bodyTrans": ".", "isAlive": True, "staysNear": True},
    "ClipPlayer": {"clips": [race], "playOnStart": race},
    "children": [{"template": "models/dolphin", "name": "look", "scale": [1.8, 1.8, 1.8]}],
})
write("templates/floating/splash.json", {"name": "splash", "rotation": [-90, 0, 0], "ParticleSystem": {
    "playsOnStart": False, "looping": False, "duration": .25, "rate": 180, "minSize": .08,
    "maxSize": .22, "growth": 1.5, "minLifetime": .5, "maxLifetime": .9, "startSpeed": 4, "spread": 40,
    "acceleration": [0, -9.8, 0], "startColor": "#FFFFFFD0", "endColor": "#FFFFFF20",
}})


def chart():
    """The sea chart: flat and far above everything, for the mini-map's camera, with marks for mines and for where to go."""
    def mark(name, size, colour):
        return {"name": name, "rotation": [90, 0, 0], "scale": [size, size, 1], "MRRadarPointer": {"pointerRenderers": ["."]},
                "MeshRenderer": {"mesh": "shapes/disc", "materials": [f"materials/{colour}"], "castsShadows": False}}

    return [
        {
            "name": "map", "position": [20, 10000, 100], "rotation": [90, 0, 0], "scale": [480, 360, 1],
            "MeshRenderer": {"mesh": "shapes/square", "materials": ["materials/harbour_map"], "castsShadows": False},
        },
        {
            "name": "marks", "position": [0, 10002, 0],
            "children": [mark("mine", 11, "map_mine"), mark("goal", 15, "map_goal")],
            "MRMap": {"pointers": [{"objectType": "ENEMY", "pointer": "./mine"}, {"objectType": "TARGET", "pointer": "./goal"}]},
        },
    ]


def lighthouse():
    """Two beams sweep over the bay while it is dark."""
    def beam(yaw):
        return {"name": "beam", "rotation": [0, yaw, 0], "children": [
            {
                "name": "light", "position": [41, 0, 0], "rotation": [turn, 0, 0], "scale": [80, 9, 1],
                "MeshRenderer": {"mesh": "shapes/square", "materials": ["materials/beam"], "castsShadows": False},
            }
            for turn in (0, 90)
        ]}

    return {"name": "lighthouse", "position": [82, 14.8, 124], "NightOnly": {}, "children": [{
        "name": "lamp",
        "RotateObject": {"Axis": [0, .7, 0]},
        "children": [
            beam(0), beam(180),
            {
                "name": "glow", "scale": 1.5,
                "MeshRenderer": {"mesh": "shapes/sphere", "materials": ["materials/lit_amber"], "castsShadows": False},
            },
        ],
    }]}


# At night, a red and a green lamp on each side show the way through the rock.
rock_lamps = [
    {"name": f"{colour} lamps", "NightOnly": {}, "children": [
        {"name": "halos", "Lamplight": {"shape": "Halo", "places": [[x, 3.6, z] for x, z in places], "color": light, "size": 3.4}},
    ]}
    for colour, light, places in (
        ("red", "#FF5038FF", [(166, 133), (178.2, 111)]),
        ("green", "#48E070FF", [(184, 125), (160.2, 119)]),
    )
]

# The street lamps and shops of models/harbour.py, and small lamps in the bunting.
LAMPS = range(-30, 145, 25)
SHOPS = (-19.9, 1.3, 18.6, 40.2, 56.7, 75.9, 92, 111.6)
quay_lamps = {"name": "quay lamps", "NightOnly": {}, "children": [
    {"name": "halos", "Lamplight": {"shape": "Halo", "places": [[x, 5.58, -2.94] for x in LAMPS], "color": "#FFC97AC0", "size": 2.2}},
    {"name": "pools", "Lamplight": {"places": [[x, 1.45, -4.9] for x in LAMPS], "color": "#FFBE6A9C", "size": 4.6}},
    {"name": "rooms", "Lamplight": {
        "shape": "Shop", "places": [[x, 1.9, -40.1] for x in SHOPS], "yaws": [0] * len(SHOPS), "color": "#FFB45CB0", "size": 1.75,
    }},
    {"name": "windows", "Lamplight": {"places": [[x, 1.34, -38.3] for x in SHOPS], "color": "#FFB25C60", "size": 3.6}},
    {"name": "string", "Lamplight": {
        "shape": "Halo",
        "places": [[x + 2.5 * i, round(5.5 - 1.1 * (1 - (i / 5 - 1) ** 2), 2), -2.2] for x in LAMPS[:-1] for i in range(1, 10)],
        "color": "#FFB860E0", "size": .7,
    }},
]}

# The camera goes through below the rock, too, and not over it. It comes down while the boat still steers towards the rock:
# the zone begins well before it, and reaches from a boat that has left it to the camera behind her.
# On its way the camera keeps off the slanting walls.
below_rock = {
    "name": "below the rock", "layer": "Zone", "position": [176.2, 8, 131], "rotation": [0, 115, 0],
    "BoxCollider": {"size": [52, 20, 26], "isTrigger": True},
    "CameraSettingsCollider": {"pitchAngleMin": -2, "pitchAngleMax": 8, "distanceMax": 45, "glideTime": 1},
}
rock_walls = {
    "name": "walls below the rock", "position": [172, 0, 122], "rotation": [0, 115, 0],
    "children": [
        {
            "name": "wall", "layer": "Camera", "position": [0, 6.2, side * 8.3], "rotation": [-24 * side, 0, 0],
            "BoxCollider": {"size": [12.6, 9, 1]},
        }
        for side in (-1, 1)
    ],
}
# Boats land at the platform's side, on a deck with containers, and others pass below it.
landing = [
    {
        "name": "landing", "layer": "Default", "position": [14.24, 4.6, 175.66], "rotation": [0, 200, 0],
        "BoxCollider": {"size": [16, 2.6, 5]},
    },
    {
        "name": "below the landing", "layer": "Zone", "position": [16.6, 4, 182.2], "rotation": [0, 200, 0],
        "BoxCollider": {"size": [18, 12, 26], "isTrigger": True},
        "CameraSettingsCollider": {"pitchAngleMin": -2, "pitchAngleMax": 3, "distanceMax": 20},
    },
]


def under_way(model, x, z, radius, speed, ahead, length, width, foam=()):
    """A ship in wide rounds beyond the bay, with some water moving behind it.
    speed: metres per second, below 0 the other way round; ahead: degrees of its round at the start."""
    way = 1 if speed > 0 else -1
    hull = {
        "template": f"models/{model}", "name": "hull",
        "RidesSwell": {"length": length, "width": width},
        "parts": {
            name: {"MeshRenderer": {"castsShadows": False}} if name in ("body", "yacht") else {"active": False}
            for name in parts_of(model)
        },
    }
    if model == "yacht":
        hull |= coarse_from(70, model, parts={"yacht": {"MeshRenderer": {"castsShadows": False}}})
    return {
        "name": "under way", "position": [x, 0, z], "rotation": [0, ahead, 0],
        "RotateObject": {"Axis": [0, round(math.degrees(speed / radius) / 50, 3), 0]},
        "children": [
            {"name": model, "position": [radius, 0, 0], "rotation": [0, 90 + 90 * way, 0], "Moored": {}, "children": [hull, *foam]},
        ],
    }


wake = {
    "template": "models/wake_patrol_boat", "name": "wake",
    "parts": {"foam": shown("foam"), "trail": shown("foam"), "mirror": {"active": False}},
}
sails = [
    under_way("yacht", *way, 10, 3.5)
    for way in ((-292, 150, 22, 2.2, 20), (-124, 290, 16, -1.6, 60), (140, 275, 40, -2.6, 100), (278, 80, 28, -2.4, 200))
]
sails.append(under_way("patrol_boat_low", -236, 95, 38, 7, 330, 11, 4, [wake]))
yacht = under_way("yacht", 0, 0, 12, 2.6, 0, 10, 3.5, [wake | {"template": "models/wake_dinghy"}])
yacht["children"][0] |= {"RigidBody": {"isKinematic": True}, "layerBelow": "Default"}
yacht["children"][0]["children"][0]["parts"] |= {
    name: {"MeshCollider": {"convex": True}}
    for name in parts_of("yacht") if name.startswith("collider_")
}
write("Prefabs/PerLevel/Props/YachtUnderWay.json", yacht | {"LevelElement": {}})  # in the bay, where others sail: a solid one
ferry = under_way("ferry", -124, 290, 45, 4, 60, 28, 8, [  # not in a storm: mission 74 looks for her
    wake | {"scale": [2, 1, 2.4], "parts": wake["parts"] | {"trail": {"active": False}}},
    {
        "name": "trail", "position": [0, 0, -12], **shown("wake"),
        "WaveTrail": {"startWidth": 7, "endWidth": 22, "time": 14, "minDistance": 2, "startColor": "#FFFFFFB0", "endColor": "#FFFFFF00"},
    },
])

# Where the water laps: at the quay, the mole and the beach.
surf = [
    {
        "name": "surf", "position": [x, 0, z],
        "AudioSource": {"clip": "sounds/waves", "loop": True, "volume": .5, "pitch": pitch, "minDistance": 9},
    }
    for x, z, pitch in ((20, 0, 1), (110, 0, .93), (150, 60, 1.06), (-110, 12, .96), (-170, 12, 1.03))
]
# Alone in the bay, where a storm would fill them.
AT_ANCHOR = {"boats_0": [-40.1, 0, 149.8], "boats_7": [86.3, 0, 212.6], "boats_8": [100.1, 0, 206.2]}
riding = {name: {"RidesSwell": {"length": 6, "width": 6, "middle": middle}} for name, middle in AT_ANCHOR.items()}
moored = {"name": "moored", "Moored": {}, "children": [
    {"template": "models/moored", "name": "near", "parts": {"mirror": shown("foam_mirror"), **riding}},
    {"template": "models/moored_low", "name": "far", "parts": riding},
    *(
        {"name": name, "DetailSwitch": {"near": f"../near/{name}", "far": f"../far/{name}", "distance": 55}}
        for name in parts_of("moored_low")
    ),
]}
# Out in the bay and behind the mole: models/places.py, which has the windmills' towers, by the same list.
# Sand stops every boat but the hovercraft.
TURBINES = [(-172, 80), (-150, 114), (-172, 146), (-146, 178)]
BANKS = [(-128, 66, 11), (-104, 92, 8.5), (-140, 98, 8)]  # x, z, radius
places = [
    {"template": "models/places", "parts": {
        "moored": {"Moored": {}},
        "collider_moored": {"Moored": {}},
        "ground_sand": {"layer": "SandBank"},
    }},
    *(
        {
            "template": "models/rotor", "name": "rotor",
            "position": [round(x + 1.2, 2), 17.6, round(z - 2.1, 2)], "rotation": [0, 150, 0], "scale": .7,
            "RotateObject": {"Axis": [0, 0, .25 + .03 * i]},
        }
        for i, (x, z) in enumerate(TURBINES)
    ),
    {
        "name": "sand banks",
        "EnableObjectForVehicle": {"vehicles": [name for name in AFLOAT if name != "Hovercraft"]},
        "children": [
            {"name": "sand", "position": [x, 0, z], "layer": "Default", "CapsuleCollider": {"radius": r, "height": 4 * r}}
            for x, z, r in BANKS
        ] + [
            # The beach, low enough for the camera.
            {"name": "sand", "position": [(west + east) / 2, 0, 8], "layer": "Default", "BoxCollider": {"size": [east - west, 2.4, 6]}}
            for west, east in pairwise((-420, -190, -80))
        ] + [
            # The island, as low.
            {"name": "sand", "position": [-90, 0, 190], "rotation": [0, yaw, 0], "layer": "Default", "BoxCollider": {"size": [14, 2.4, 52]}}
            for yaw in range(0, 180, 30)
        ],
    },
]
bay = [
    *crane, *dolphin, *sails, *surf, lighthouse(), *rock_lamps, quay_lamps, below_rock, rock_walls, *landing, *chart(),
    flock((-20, 11, 16), (60, 13, 26), (108, 12, 66), (-120, 12, 8), (-56, 13, 62), (-130, 13, 112)),
    birds("gull", 10, (-30, 14, 20), (60, 18, 34), (110, 20, 112), (20, 22, 96), (-120, 16, 10), (70, 16, -20)),
    {"template": "models/harbour", "parts": {
        "water": {"active": False},
        "drift": shown("drift"),
        **{name: {"layer": SHORE} for name in grounds},
        "scenery": {"layer": SHORE, "MeshCollider": {"material": "surfaces/grass"}},  # the hills behind the last houses
    }},
    {"template": "models/quay"},
    moored, *places,
    {"template": "models/moored_low", "name": "image", "WaterImage": {}, "Moored": {}},
    {
        "template": "models/harbour_low", "name": "image",
        "WaterImage": {"northOf": 5},
        "parts": {name: {"active": False} for name in parts_of("harbour_low") if name.startswith(("collider_", "ground_"))},
    },
    {"name": "calm water", "ChangeShadersOnTargetPerformance": {"shaderQualityChange": [
        {"baseShader": shader, "shaderQualityPair": [
            {"devicePerformance": "Slow", "changeToShader": plain},
            {"devicePerformance": "Fast", "changeToShader": shader},
        ]}
        for shader, plain in (("Water", "Water Plain"), ("Water Storm", "Water Plain"), ("Water Shore", "Water Shore Plain"))
    ]}},
    {"name": "walls", "children": walls()},
    *buoys,
    {
        "name": "end of the bay",
        "EnableObjectForVehicle": {"vehicles": AFLOAT},  # a car drives on along the beach
        "children": [
            stretch | {"BuoyLine": {}}
            for stretch in along(END, 1, 5, "boom", layer=SHORE)
        ] + [
            near | {"BoxCollider": near["BoxCollider"] | {"isTrigger": True}, "EndGameWarningTrigger": {}}
            for near in along(END, 10, 5, "warning", layer="Zone")
        ],
    },
    {"name": "island", "position": [-90, 0, 190], "layer": SHORE, "CapsuleCollider": {"radius": 25, "height": 80}},
    {"name": "adrift", "children": adrift},
    # Vehicles wade at the beach; one that falls off the quay would soon be out of sight.
    *(
        {
            "name": "deep water", "position": [x, top - 2, 208], "layer": "Zone",
            "BoxCollider": {"size": [wide, 4, 414], "isTrigger": True},
            "EndGameTrigger": {"isWater": True},
            "EndGameTriggerSwitcher": {"steeringToTrigger": "Car", "changeTriggerTimeTo": .1},
        }
        for x, wide, top in ((-250, 340, -.6), (170, 500, 0))
    ),
    {
        "template": "models/fountain", "position": [-8, 1.3, -24],
        "parts": {"pool": {
            "MeshRenderer": {"materials": ["materials/water"], "castsShadows": False},
            "PoolWater": {"TextureLayers": [{"LeftRight": [0, .06], "ForwardBack": [0, .04]}]},
        }},
        "children": [{"name": "jet", "position": [0, 2.35, 0], "rotation": [-90, 0, 0], "ParticleSystem": {
            "rate": 40, "minSize": .1, "maxSize": .22, "growth": 1.6, "minLifetime": .7, "maxLifetime": .9,
            "startSpeed": 3.6, "spread": 14, "acceleration": [0, -9.8, 0],
            "startColor": "#FFFFFFC0", "endColor": "#FFFFFF30",
        }}],
    },
]
# Vehicles that drive into the sea at the beach stand on its bed, as far as that can be seen.
bay.append({
    "name": "sea bed",
    "EnableObjectForVehicle": {"vehicles": AFLOAT, "disableForSelected": True},
    "children": [
        {"name": "sand", "position": [-250, -2.18, 30.95], "rotation": [4.82, 0, 0], "layer": SHORE, "BoxCollider": {"size": [340, 1, 34]}},
    ],
})
# A mission ends behind the last houses, and where the beach goes on for ever; there is a warning before.
ends = [
    {
        "name": "warning", "layer": "Zone", "position": [x, 5, z],
        "BoxCollider": {"size": [wide, 20, deep], "isTrigger": True},
        "EndGameWarningTrigger": {},
    }
    for x, z, wide, deep in ((-234, -60, 10, 150), (212, -62, 14, 124), (0, -118, 460, 14))
]
ends += [
    {
        "name": "end", "layer": "Zone", "position": [x, 5, z],
        "BoxCollider": {"size": [wide, 20, deep], "isTrigger": True},
        "EndGameTrigger": {},
    }
    for x, z, wide, deep in ((-274, -60, 60, 170), (252, -62, 60, 124), (0, -158, 520, 60))
]
bay += [end for end in ends if end["position"][0] <= 0]
bay.append({
    "name": "ends beside the canal",
    "EnableObjectForVehicle": {"vehicles": AFLOAT, "disableForSelected": True},  # a boat may glance along its wall
    "children": [end for end in ends if end["position"][0] > 0],
})
ROAD = (-180, 180, -66, -57)  # west, east, south, north
# On the lamps of the quay, and on the lifeguard's hut.
bay += [
    flags(["#1F55B5", "#F4F1E8", "#E8694A"], *((x, 5.6, -2.2, 2.4) for x in range(-30, 121, 50)), wind=[.9, 0, -.4]),
    flags(["#F7D21E"], (-130, 4.6, -2, 2.6), size=[1.3, .9]),
]
# As models/harbour.py has planted them.
bay.append(harbour_wear(
    QUAY,
    [(x, -70) for x in range(-170, 175, 23)] + [(-92, -30), (-110, -44), (-136, -28), (-158, -46)],
    [(-88 - 11 * i, -15 - 3 * (i % 3)) for i in range(9)],
    ROAD,
))
shade = painted_shade("harbour_shade", 1.3)  # models/shade.py has its sun


def water(floods):
    return {"template": "models/water", "parts": {
        "water": shown("water_storm" if floods else "water"),
        "shore": shown("water_shore"), "foam": shown("foam"), "bed": shown("sand"),
        "planks": shown("sunken") if floods else {"active": False},
    }}


for name, sun, swell, weather in (
    ("", [25, 135, 0], 1, [shade, hours(DAY, AFTERNOON)]),
    ("_night", [35, 300, 0], 1, [hours(NIGHT)]),
    ("_rain", [60, 300, 0], 8, [hours(RAIN), {"template": "templates/rain"}, harbour_puddles(QUAY, ROAD)]),
):
    write(f"scenes/game_harbour{name}.json", {"objects": [
        {"name": "Sun", "rotation": sun, "Light": {}},
        sea | {"WaterSurface": {"swell": swell}},
        *bay, *([] if swell > 1 else [ferry]), water(swell > 1), traffic(), *weather,
    ]})
