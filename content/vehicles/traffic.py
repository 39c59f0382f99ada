"""Writes the templates of the traffic cars, from their models: vehicles/traffic/NAME.json is the look of a car and
its wheels, NAME_driver.json the same with a driver for the town's lanes, NAME_chains.json with one for a
chain of points. Both stand below an object that stays when the car is off the road."""
import struct

from heard import heard_moving
from scripts import read_model, write

CARS = {  # kilograms
    "hatchback_ivory": 1050, "hatchback_olive": 1050, "hatchback_plum": 1050, "saloon_sand": 1350, "saloon_slate": 1350,
    "delivery_van": 1900, "bus": 6500, "van": 2000,
}
WHEELS = ["front_left", "front_right", "rear_left", "rear_right"]


def read(model):
    """{part: (position, [vertices])}, in the game's axes."""
    info, binary = read_model(model)
    parts = {}
    for node in info["nodes"]:
        x, y, z = node.get("translation", [0, 0, 0])
        vertices = []
        for primitive in info["meshes"][node["mesh"]]["primitives"]:
            accessor = info["accessors"][primitive["attributes"]["POSITION"]]
            view = info["bufferViews"][accessor["bufferView"]]
            start, stride = view.get("byteOffset", 0) + accessor.get("byteOffset", 0), view.get("byteStride", 12)
            vertices += [struct.unpack_from("<3f", binary, start + i * stride) for i in range(accessor["count"])]
        parts[node["name"]] = ((-x, y, z), [(-a - x, b + y, c + z) for a, b, c in vertices])
    return parts


def lit(name, vertices, material):
    """Boxes that cover a lamp at the front and one at the back while it is lit."""
    boxes = []
    for end in (1, -1):
        for side in (1, -1):
            own = [v for v in vertices if v[2] * end > 0 and v[0] * side > 0]
            if own:
                low, high = [min(v[i] for v in own) for i in range(3)], [max(v[i] for v in own) for i in range(3)]
                boxes.append({
                    "name": "lamp",
                    "position": [round((a + b) / 2, 3) for a, b in zip(low, high)],
                    "scale": [round(b - a + .02, 3) for a, b in zip(low, high)],
                    "MeshRenderer": {"mesh": "shapes/box", "materials": [f"materials/{material}"], "castsShadows": False},
                })
    return {"name": name, "active": False, "children": boxes}


def passing(mass):
    """How a passing car sounds at the roadside: heavy ones louder, and deeper."""
    heavy = mass > 4000
    return heard_moving("rolling", 5 if heavy else 3.5, height=.5, doppler=1, pitch=.65 if heavy else .9 if mass > 1500 else 1.05)


def look(model, mass):
    parts = read(model)
    radius = round(max(v[1] for v in parts["wheel_front_left"][1]) - parts["wheel_front_left"][0][1], 3)
    load = mass * 9.81 / 4
    travel = .24
    wheels = []
    for name in WHEELS:
        x, y, z = parts[f"wheel_{name}"][0]
        # At rest the spring is half pressed in.
        wheels.append({
            "name": f"spring_{name}",
            "position": [round(x, 3), round(y + travel / 2, 3), round(z, 3)],
            "WheelCollider": {
                "radius": radius, "suspensionDistance": travel,
                "spring": round(load * 2 / travel), "damper": round(mass * 1.1), "grip": 1.1,
            },
        })
    tails = [v for name, (_, vertices) in parts.items() if name.startswith("lamp_tail") for v in vertices]
    indicators = {side: parts[f"lamp_indicator_{side}"][1] for side in ("left", "right")}
    beacons = {name: {"active": False} for name in parts if name.startswith("lamp_beacon")}
    return {
        "name": model, "layer": "TrafficCar",
        "RigidBody": {"mass": mass, "drag": .1, "angularDrag": .3},
        "AudioSource": {"clip": "sounds/horn", "playOnCreate": False, "minDistance": 8},
        "children": [
            {"template": f"models/{model}", "name": "model", "layerBelow": "TrafficCar",
             "parts": {"collider_body": {"MeshCollider": {"convex": True}}, **beacons}},
            *wheels, lit("left", indicators["left"], "lit_amber"), lit("right", indicators["right"], "lit_amber"),
            lit("stop", tails, "lit_red")],
    }


def driver(model, mass, road="RouteWrapperTraffic_v2"):
    parts = read(model)
    nose = max(v[2] for v in parts["collider_body"][1])
    heavy = mass > 4000
    car = {
        "template": f"vehicles/traffic/{model}", "name": model,
        "parts": {"model/body": {"TrafficCarBody": {}}}, "children": [passing(mass)],
        road: {},
        "Trevalo.Traffic_v2.TrafficCarBehaviour": {
            "unitScale": .5, "frontStopOffset": round(nose + 1.2, 2), "maxVelocityRange": [7, 8] if heavy else [9, 12],
            "motorTorque": mass * .62, "brakeTorque": mass * 1.6, "brakingCurve": {"keys": [[1.6, 0], [6, 5], [14, 9], [30, 14]]},
            "stopDistance": 1.25, "maxLookPathDistance": round(nose + 14, 2), "maxSteeringPathDistance": 4.5 if heavy else 2.8,
            "signStopTime": .5, "foreseen": 1.5, "patience": 4, "longestBlocking": 10, "patienceBehind": 6, "beforeCrossing": 18,
            "evasions": [1, 1.5, 2.5, 5], "overtaking": [3.5, 4.2, 4.2, 5], "freeToOvertake": 45, "backOnRoad": True,
            "centerOfMassOffset": [0, -.25, .1], "crashLayer": ["Default", "Vehicle", "TrafficCar", "Person", "Fallen"],
            "wheelColliders": [f"./spring_{name}" for name in WHEELS]},
        "TrafficCarVisualUpdate": {"leftLight": "./left", "rightLight": "./right", "stopLights": "./stop",
                                   "wheelTransforms": [f"./model/wheel_{name}" for name in WHEELS], "blinkTime": .5},
        "TrafficCarAntiRollBar": {"antiRoll": mass * 4},
    }
    return {"name": model, "NewTrafficCarStateRecorder": {}, "children": [car]}


def chain_driver(model, mass):
    """Its origin lies between its middle and its rear axle, about which it turns."""
    rear = -round(read(model)["wheel_rear_left"][0][2] / 2, 2)
    moved = {
        child["name"]: {"position": [x, y, round(z + rear, 3)]}
        for child in look(model, mass)["children"] for x, y, z in [child.get("position", [0, 0, 0])]
    }
    for wheel in WHEELS:
        moved[f"spring_{wheel}"]["WheelCollider"] = {"brakeTorque": mass}  # they carry it only after a crash
    car = {
        "template": f"vehicles/traffic/{model}", "name": model, "RigidBody": {"isKinematic": True},
        "parts": moved | {"model/body": {"RendererVisibleCheck": {"car": "../.."}}}, "children": [passing(mass)],
        "Trevalo.Traffic.TrafficCarBehaviour": {
            "unitScale": .5, "modelTransform": "./model", "allWheelsTransform": [f"./model/wheel_{name}" for name in WHEELS],
            "maxSpeed": 8, "cornersSpeed": 4, "carAcceleration": .005, "suspensionSoftnes": .4, "waypointDistanceTrigger": [1, 6],
            "raycastHeight": .8, "defaultRayLength": 12, "wheelRotationFactor": 170,
            "maxWheelAngle": 60, "minBrakingDuration": .5, "lampOn": .2, "lampOff": .33,
            "blinkerL": "./left", "blinkerR": "./right", "stopLight": "./stop"}}
    return {"name": model, "TrafficCarStateRecorder": {}, "children": [car]}


for model, mass in CARS.items():
    for name, made in (
        (model, look(model, mass)),
        (f"{model}_driver", driver(model, mass)),
        (f"{model}_chains", chain_driver(model, mass)),
    ):
        write(f"vehicles/traffic/{name}.json", made)
write("vehicles/traffic/newer_on_chains.json", driver("saloon_slate", CARS["saloon_slate"], "RouteWrapperTrafficOld"))
