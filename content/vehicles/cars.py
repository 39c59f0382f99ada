"""Writes what follows from the models of the player's cars and motorbike: vehicles/NAME.json with wheels and body in their
places, the template that a mission places, and the settings with cameras that fit. How it drives stands in its NAME.txt."""
import json
import math

from heard import heard_moving
from lamps import car_lights, lamps
from riders import at_the_wheel, biker, driver_hands, quad_rider
from scripts import CONTENT, read_model, read_parts as read, write
from windscreens import windscreen
from sirens import siren

DIESEL = {
    "engineThrottle": "sounds/engine-diesel-pull", "engineNoThrottle": "sounds/engine-diesel-coast",
    "engineStart": "sounds/engine-start-diesel", "engineStop": "sounds/engine-stop-diesel",
}
BEEPS = {"reverseSound": "sounds/reverse"}  # for vehicles without a view to the rear
BIG = DIESEL | BEEPS | {"pressure": "sounds/air-brake", "carHorn": "sounds/horn-truck"}
SMALL = {
    "engineThrottle": "sounds/engine-quad-pull", "engineNoThrottle": "sounds/engine-quad-coast",
    "engineStart": "sounds/engine-start-quad", "engineStop": "sounds/engine-stop-quad",
    "carHorn": "sounds/horn-small",
}
CROSS = {
    "engineThrottle": "sounds/engine-cross-pull", "engineNoThrottle": "sounds/engine-cross-coast",
    "engineStart": "sounds/engine-start-cross", "engineStop": "sounds/engine-stop-cross",
    "carHorn": "sounds/horn-small",
}
PETROL = {
    "engineThrottle": "sounds/engine-v8-pull", "engineNoThrottle": "sounds/engine-v8-coast",
    "engineStart": "Audio/Sound/Car/engine-start", "engineStop": "Audio/Sound/Car/engine-stop",
}


def with_engine(name, sounds):
    return sounds | {"engineThrottle": f"sounds/engine-{name}-pull", "engineNoThrottle": f"sounds/engine-{name}-coast"}


# type: (model, sounds, pitch of the engine)
CARS = {
    "Marvoss": ("patrol", with_engine("six", PETROL), 2.0),
    "Ambulance": ("ambulance", with_engine("van", DIESEL | BEEPS), 1.15),
    "Quad": ("quad", SMALL, 2.2),
    "Quad_Stretchers": ("quad_stretcher", with_engine("twin", SMALL), 2.0),
    "Quad_Stretchers_Loaded": ("quad_loaded", with_engine("twin", SMALL), 2.0),
    "FireTruck": ("fire_engine", BIG, 1.8),
    "BigFiretruck": ("ladder_truck", with_engine("heavy", BIG), 1.7),
    "Six_Wheeler": ("truck", with_engine("five", BIG), 1.9),
}
SPORT = {
    "maxPower": 1.35, "maxTorque": 1.35, "shiftTime": .7, "finalDriveRatio": 1, "steerTime": .8, "veloSteerTime": .8,
    "engineThrottlePitchFactor": 1.06, "sidewaysGripFactor": 1.1, "forwardGripFactor": 1.15, "brakeFrictionTorque": 1.15,
}
HITCH = -4.2  # metres before the truck's middle


def setting(model, section, key):
    """A value of its setup text."""
    text = (CONTENT / "vehicles" / f"{model}.txt").read_text()
    return float(next(line for line in text.split(f"[{section}]")[1].splitlines() if line.startswith(key + "=")).split("=")[1])


def placing(model, parts, wheels):
    """Where a wheel's object stands, so that the vehicle stands at its height."""
    travel, rate = setting(model, "suspensions-frontAxle", "suspensionTravel"), setting(model, "suspensions-frontAxle", "suspensionRate")
    up = travel - setting(model, "body", "weight") * 9.81 / wheels / rate

    def place(name):
        x, y, z = parts[name][0]
        return [round(x, 3), round(y + up, 3), round(z, 3)]
    return place


def car_json():
    """What all cars have, for vehicles that aren't quite cars."""
    return json.loads("\n".join(line for line in (CONTENT / "vehicles/car.json").read_text().splitlines() if not line.startswith("//")))


def engine_sounds(sounds, pitch, pushed=6):
    """Under load the loops are at full volume from half of the highest revs on,
    and when coasting from a sixth on: so idling is heard over the music."""
    return sounds | {
        "engineThrottleVolume": 1.5, "engineNoThrottleVolume": pushed,
        "engineThrottlePitchFactor": pitch, "engineNoThrottlePitchFactor": pitch,
    }


def cannon(nozzle):
    return {
        "WaterCannon": {"particle": "./water", "spray": "./spray", "rotationSpeed": 30},
        "children": [
            {"template": "templates/water_jet", "name": "water", "position": nozzle},
            {"template": "templates/water_spray"},
        ],
    }


def vehicle(model, sounds, pitch):
    parts = read(model)
    names = ["wheel_front", "wheel_rear"] if "wheel_front_left" in parts else ["wheel_1", "wheel_2", "wheel_3"]
    place = placing(model, parts, 2 * len(names))

    made = {"template": "vehicles/car", "name": model, "FactorySetup": {"file": f"vehicles/{model}"},
            "SoundController": engine_sounds(sounds, pitch),
            "BrakeLights": {"brakeLights": "materials/lamp_brake", "startValue": .04}}
    if "[arcader]" in (CONTENT / "vehicles" / f"{model}.txt").read_text():
        made["Arcader"] = {}
    if len(names) == 3:
        made["Drivetrain"] = {"transmission": "XWD"}
        made["Axles"] = {
            "rearAxle": {"powered": True},
            "otherAxles": [{"leftWheel": "./wheel3L", "rightWheel": "./wheel3R", "powered": True}],
        }
    shown = {
        "collider_body": {"MeshCollider": {"convex": True}},
        "steering_wheel": {"SteeringWheel": {"maxSteeringAngle": 35} if "quad" in model else {}},
    }
    for part in parts:
        for lamp, material in (
            ("lamp_tail", "lamp_brake"),
            ("lamp_indicator_left", "lamp_indicator_left"),
            ("lamp_indicator_right", "lamp_indicator_right"),
        ):
            if part.startswith(lamp):
                shown[part] = {"MeshRenderer": {"materials": [f"materials/{material}"]}}
    if "cannon" in parts:
        shown["cannon"] = cannon([0, .5, .9])
    if "ladder_top" in parts:  # at its tip
        joint, _, tip = parts["ladder_top"]
        pipe = {
            "name": "pipe", "position": [0, 0, .2], "scale": [.14, .14, .8],
            "MeshRenderer": {"mesh": "shapes/box", "materials": ["materials/barrier"], "castsShadows": False},
        }
        made_cannon = cannon([0, 0, .6])
        shown["ladder_base"] = {"TurntableLadder": {"ladder": "../ladder", "top": "../ladder_top"}, "LadderStateRecorder": {}}
        shown["ladder_top"] = {"children": [made_cannon | {
            "name": "cannon",
            "position": [0, round(tip[1] - joint[1], 2), round(tip[2] - joint[2] - .3, 2)],
            "children": [pipe, *made_cannon["children"]],
        }]}
    made["children"] = [{"template": f"models/{model}", "name": "model", "layerBelow": "Vehicle", "parts": shown}]
    if "quad" in model:
        shown["steering_wheel"]["children"], rider = quad_rider()
        made["children"].append(rider)
        if model == "quad":  # its water comes from the box behind the seat
            made["children"].append(cannon([0, 0, .2]) | {"name": "cannon", "position": [0, 1.25, -.8]})
        made |= {
            "QuadAnimationController": {"driverAnimator": "./seat"},
            "CarAirAlignUp": {"strength": 3000, "damping": 14},
            "StaysDown": {},
        }
    made["children"] += [
        {
            "name": f"wheel3{side[0].upper()}", "layer": "Wheels", "position": place(f"wheel_3_{side}"),
            "Wheel": {"model": f"../model/wheel_3_{side}"},
        }
        for side in ("left", "right") if len(names) == 3
    ]
    # Light vehicles roll to a stop soon; with more friction, a quad is hard to steer for players who react late.
    braked = .015 if "quad" in model else .035
    friction = (
        {} if len(names) == 3 or model in ("fire_engine", "ladder_truck", "patrol", "quad_loaded")
        else {"wheelFrictionTorque": round(setting(model, "body", "weight") * braked)}
    )
    made["parts"] = {
        f"wheel{end}{side[0].upper()}": {
            "position": place(f"{name}_{side}"),
            "Wheel": {"model": f"../model/{name}_{side}"} | friction,
        }
        for end, name in zip("FR", names) for side in ("left", "right")
    }
    return made


# Seats of people who are fetched, as they are seen from behind: (aside, up, forward).
# The first one on a quad lies, the next one sits on its mudguard.
GUESTS = {
    "quad_stretcher": [(0, 1.12, -1.4), (.5, .72, -.64)],
    "ambulance": [(side, .72, -back) for back in (.6, 1.4, 2.2) for side in (.5, -.5)],
    "ladder_truck": [(side, 1.62, 1.9) for side in (.7, 0, -.7)],
}
DOORS = {"ambulance": [0, 0, -4.3], "ladder_truck": [2, 0, 3.2]}  # where they get in


def guest_seats(model):
    seats = [{"name": f"seat {i}", "position": list(seat), "rotation": [0, 180, 0]} for i, seat in enumerate(GUESTS[model])]
    if model not in DOORS:
        return [{"name": "guests", "GuestSeats": {"stretcher": "./seat 0"}, "children": seats}]
    return [
        {"name": "guests", "GuestSeats": {"door": "../step"}, "LeapAshore": {}, "children": seats},
        {"name": "step", "position": DOORS[model]},
    ]


def trailer():
    """Two wheels that follow the truck's hitch."""
    parts = read("trailer")
    place = placing("trailer", parts, 2)
    return {
        "name": "trailer", "layer": "Vehicle",
        "RigidBody": {"angularDrag": .1},
        "TrailerAxles": {"rearAxle": {"leftWheel": "./wheel left", "rightWheel": "./wheel right"}},
        "CarDynamics": {"controller": "external", "physicMaterials": car_json()["CarDynamics"]["physicMaterials"]},
        "FactorySetup": {"file": "vehicles/trailer"},
        "Trailer": {}, "KeltoCarStateRecorder": {},
        "children": [
            {
                "template": "models/trailer", "name": "model", "layerBelow": "Vehicle",
                "parts": {"collider_body": {"MeshCollider": {"convex": True}}},
            },
            *(
                {
                    "name": f"wheel {side}", "layer": "Wheels", "position": place(f"wheel_rear_{side}"),
                    "Wheel": {"model": f"../model/wheel_rear_{side}"},
                }
                for side in ("left", "right")
            ),
            {"template": "templates/ground_shadow", "BlobShadow": {"width": 2.8, "length": 5}},
        ],
    }


def motorbike(model, sounds, pitch):
    """Two wheels in a row below a chassis that leans, and a rider. Grounds and noises are those of cars."""
    car = car_json()
    parts = read(model)
    place = placing(model, parts, 2)
    chassis = {"template": f"models/{model}", "name": "chassis", "layerBelow": "Vehicle", "parts": {
        "collider_body": {"MeshCollider": {"convex": True}},
        "lamp_tail_left": {"MeshRenderer": {"materials": ["materials/lamp_brake"]}},
    }}
    hands, rider = biker()
    chassis["parts"]["fork"] = {"children": hands}
    chassis["children"] = [rider]
    front = {"model": "../chassis/wheel_front", "steeringBar": "../chassis/fork", "fenderModel": "../chassis/fender_front"}
    rear = {
        "model": "../chassis/wheel_rear", "fenderModel": "../chassis/fender_rear",
        "rearFenderRotation": True, "rearFenderRotationPosition": [0, .07, .46],
    }
    # Its box reaches back to the rear wheel, which would else climb the bonnet of a car; the inertia is set independently of it.
    front_box = {"name": "front", "layer": "Vehicle", "position": [0, .79, .24], "BoxCollider": {"size": [.3, .6, 1.6]}}
    return {
        "name": model, "layer": "Vehicle",
        "RigidBody": {"angularDrag": .5, "drag": .04, "inertiaTensor": [255.3, 250.1, 21.3]},
        "BikeAxles": {"frontAxle": {"leftWheel": "./wheel front"}, "rearAxle": {"leftWheel": "./wheel rear"}},
        "BikeDynamics": {"chassis": "./chassis", "skidmarks": "./skidmarks", "physicMaterials": car["CarDynamics"]["physicMaterials"]},
        "BikeDrivetrain": {}, "TouchScreenCarController": {}, "KeltoBikeStateRecorder": {},
        "BikeAirAlignUp": {"strength": 120},
        "StaysDown": {},
        "FactorySetup": {"file": f"vehicles/{model}"},
        "BikeSoundController": car["SoundController"] | engine_sounds(sounds, pitch, .25),
        "BrakeLights": {"brakeLights": "materials/lamp_brake", "startValue": .04},
        "children": [
            chassis,
            {"name": "wheel front", "layer": "Wheels", "position": place("wheel_front"), "BikeWheel": front},
            {"template": "templates/rear_wheel", "name": "wheel rear", "position": place("wheel_rear"), "BikeWheel": rear},
            front_box,
            {"template": "templates/skidmarks"},
        ],
    }


# The driver's eyes and mirrors: (forward, aside, up), metres. The classic's have round glasses, and one in the middle.
CABINS = {
    "classic": ((-.14, .36, 1.2), (.566, 1.05, 1.07), (.104, .104, 2)),
    "patrol": ((-.04, .42, 1.56), (.807, 1.08, 1.32), (.155, .125, 6)),
    "ambulance": ((.66, .46, 1.68), (1.38, 1.17, 1.48), (.125, .235, 6)),
    "truck": ((2.34, .62, 2.34), (3.307, 1.38, 2.34), (.165, .345, 6)),
    "fire_engine": ((2.06, .62, 2.10), (3.087, 1.36, 2.28), (.155, .365, 6)),
    "ladder_truck": ((3.06, .62, 2.10), (4.087, 1.36, 2.28), (.155, .365, 6)),
}


def cabin(model):
    """The inside that the driver sees, in place of the one that is seen through the windows."""
    def glass(mirror, width, height, corners):
        return {"children": [{
            "name": "glass", "position": [0, 0, -.002],
            "MeshRenderer": {"castsShadows": False},
            "EnableInCabView": {},
            "DestroyOnSpecifiedDevices": {"functionalityType": "MIRRORS", "performanceClass": "None"},
            "MirrorGlass": {
                "mirror": mirror, "width": width, "height": height, "corners": corners,
                "pixels": 320 if mirror == "Middle" else 128,
            },
        }]}

    (forward, aside, up), _, (wide, high, corners) = CABINS[model]
    wheel = next(node for node in read_model(f"{model}_cabin")[0]["nodes"] if node["name"] == "steering_wheel")
    x, y, z = wheel["translation"]
    hands = driver_hands(
        [round(v, 3) for v in (-x, y, z)],
        round(math.degrees(2 * math.asin(wheel["rotation"][0])), 1),
        (-aside, up, forward),
    )
    parts = {"steering_wheel": {"CabinWheel": {"maxAngle": 120, "smooth": .15}}, "needle_speed": {"SpeedNeedle": {}},
             "mirror_left": glass("Left", wide, high, corners), "mirror_right": glass("Right", wide, high, corners)}
    if model == "classic":
        parts["mirror_middle"] = glass("Middle", .236, .054, 7)
    return {
        "template": f"models/{model}_cabin", "name": "cabin",
        "ShowElementWithCameraType": {"cameraType": "Cabin", "stateWithCamera": True},
        "parts": parts, "children": hands,
    }


def seat(model):
    """Its camera settings."""
    if model not in CABINS:  # the rider's eyes, far enough back to see the handlebar
        return {"UseMirrors": False, "CabCameraPlacement": {"CabSensorOffset": {
            "PositionValue": [0, 1.6, -.08] if model == "motorbike" else [0, 1.52, -.32],
            "RotationValue": [18, 0, 0],
        }}}
    (forward, aside, up), (mirror, out, height), _ = CABINS[model]
    return {"UseMirrors": True, "UseMiddleMirror": model == "classic", "CabCameraPlacement": {
        "CabSensorOffset": {
            "PositionValue": [-aside, up, forward],
            "RotationValue": [5 if model == "classic" else 12, {"classic": 2, "ambulance": -4}.get(model, 4), 0],
        },
        "MirrorPlacement": {"PositionValue": [round(out + .1, 2), height, round(mirror - .3, 2)], "RotationValue": [3, 173, 0]},
        "MirrorPlacementMiddle": {"PositionValue": [0, 1.315, .19], "RotationValue": [1, 180, 0]},
    }}


def unseen(seat):
    """Hides the rider in the rider's own view: all but hands and legs."""
    return {
        f"{seat}/hip/rider/{part}": {"DisableInCabin": {}}
        for part in ("Head", "body", "arm_left", "arm_right", "forearm_left", "forearm_right")
    }


def is_truck(model):
    """Longer than 7 m. It would hide what stands before its bumper, so the camera aims near its front,
    not at its middle, and sees it from higher."""
    _, low, high = read(model)["collider_body"]
    return high[2] - low[2] > 7


def mission_car(model):
    """What a mission places: the vehicle with all that the player's needs."""
    parts = read(model)
    _, low, high = parts["collider_body"]
    height, middle, small = high[1], (low[2] + high[2]) / 2, high[0] < .7
    sensors = {
        "Center": (0, height + (1.35 if model == "motorbike" else .3), middle),
        "Front": (0, height + 1.6, high[2] - (4 if model == "truck" else 1.8)) if is_truck(model) else (0, .9, high[2] - .2),
        "Back": (0, 4, low[2] - 1) if model == "truck" else (0, .9, low[2] + (high[2] - low[2]) / 2 - 1.9),
        "Left": (low[0], .9, middle),
        "Right": (high[0], .9, middle),
        "Bonnet": (0, height * .9, high[2] * .35),
    }
    alarm, lit = siren(parts), lamps(parts)
    sides = (-1, 1) if model == "classic" else (1,)
    pipes = [{"template": "templates/exhaust", "position": [round(high[0] * .5 * side, 2), .3, round(low[2] + .1, 2)]} for side in sides]
    for pipe in pipes if small else []:
        pipe["ParticleSystem"] = {"minSize": .05, "maxSize": .09, "startColor": "#C9C8C610"}
    sparks = [{"template": "templates/sparks", "name": f"sparks {i}"} for i in range(3)]
    relay = {"name": "relay", "AudioSource": {"clip": "sounds/blinker", "playOnCreate": False, "minDistance": 10, "dopplerLevel": 0}}
    children = [
        relay,
        heard_moving("rolling", 10, fastest=28, volume=.5),
        {"template": "templates/ground_shadow", "BlobShadow": {
            "width": round(max(high[0] - low[0], .6) * 1.2, 2),
            "length": round(max(high[2] - low[2], 2.1) * 1.2, 2),
        }},
        {
            "name": "effects",
            "VehicleEffectsManager": {"vehicle": "..", "collisionEffect": [f"./{each['name']}" for each in sparks]},
            "children": sparks,
        },
        {"template": "templates/leaves"},
    ]
    inner = {part: {"DisableInCabin": {}} for part in ("inside", "steering_wheel") if part in parts} if model in CABINS else {}
    if inner:
        forward, aside, up = CABINS[model][0]
        children += [cabin(model), at_the_wheel((-aside, up, forward)) | {"DisableInCabin": {}}]
    children += guest_seats(model) if model in GUESTS else []
    children += [
        {"name": f"sensor {side.lower()}", "position": [round(v, 2) for v in place], "CarProximitySensor": {"relativePosition": side}}
        for side, place in sensors.items()
    ]
    placed = {
        "template": f"vehicles/{model}",
        "VehicleAutomaticCamera": {"switchBuffer": 1.1},
        "CarSportMode": SPORT,
        "CarLights": car_lights(lit, "./chassis" if model == "motorbike" else ".") | {"relay": "./relay"},
        "DamageStateRecorder": {},
        "TornLeaves": {"hedge": "surfaces/hedge", "leaves": "./leaves", "twigs": "./leaves"},
        "children": children,
    }
    doors = [part for part in parts if part.startswith("door")]
    if "door_rear_left" in parts:
        placed["PassengerDoors"] = {
            "left": "./model/door_rear_left", "right": "./model/door_rear_right",
            "sound": "./rear doors", "latch": "sounds/lock", "slam": "sounds/door",
        }
        children.append({
            "name": "rear doors", "position": [0, 1.2, round(low[2], 2)],
            "AudioSource": {"playOnCreate": False, "minDistance": 10, "dopplerLevel": 0},
        })
    if doors:
        loose = {"deformable": False, "detachable": True}
        placed["CarDamageBones"] = {
            "dents": {"radius": 1.4},
            "impacts": {"multiplier": .18},
            "deformableParts": [{"meshFilter": "./model/body", "hitPoints": 1, "critical": True}] + [
                {"meshFilter": f"./model/{part}", "hitPoints": .25, "detachable": True}
                for part in doors
            ] + [
                {"meshFilter": f"./model/{part}", "hitPoints": .1, **loose}
                for part in parts if part.startswith(("lamp_head", "lamp_indicator", "lamp_tail", "lamp_high"))
            ],
        }
    else:
        placed["CarDamage"] = {
            "dents": {"radius": .8},
            "impacts": {"multiplier": .18},
            "meshFilters": ["./chassis/body", "./chassis/fork"] if model == "motorbike" else ["./model/body"],
        }
    glass = windscreen(model)
    children += glass
    if model == "motorbike":  # what leans belongs to the chassis
        placed |= {"Bike": {}, "parts": {"chassis": {"children": [alarm, lit, *pipes]}, **unseen("chassis/seat")}}
    else:
        placed["Car"] = {"outsideWipers": "./wipers"} if glass else {}
        if inner:
            placed["parts"] = {f"model/{part}": more for part, more in inner.items()}
        elif "quad" in model:
            placed["parts"] = unseen("seat")
        children += [alarm, lit, *pipes]
    for pipe in pipes:
        pipe["ExhaustParticleController"] = {"drivetrain": "../.." if model == "motorbike" else ".."}
    if model != "truck":
        return {"name": "Car", "LevelElement": {}, "children": [placed]}
    behind = {
        "template": "vehicles/trailer", "active": False, "position": [0, 0, HITCH - 3.3],
        "ConfigurableJoint": {
            "anchor": [0, .8, 3.3], "connectedBody": "../truck",
            "turnX": {"low": -25, "high": 25},
            "turnY": {"low": -80, "high": 80},
            "turnZ": {"low": -20, "high": 20},
        },
    }
    return {"name": "Car", "VehicleElement": {"trailer": "./trailer"}, "children": [placed, behind]}


def settings(model, **steering):
    _, low, high = read(model)["collider_body"]
    size = max(high[2] - low[2], 3.2)
    away, above = round(size * 1.25 + high[1] * 1.3, 1), round(size * 3 + 4)
    pitch = round(14 + high[1] * 2.5) + (3 if model == "motorbike" else 0)  # over the rider's shoulders
    # Backwards the camera stays behind and rises: left stays left, and the ground behind is seen. It is so far away that vehicle
    # and bay are between the plates of the HUD.
    behind = (round(away + size / 2 + 2.6, 1), 26, "SensorFront") if is_truck(model) else (away + 1, pitch, "SensorCenter")
    views = [("Back", 0, *behind), ("Front", 0, round(away * 1.25 + 4, 1), 46, "SensorBack"),
             ("Right", -90, away, 20, "SensorCenter"), ("Left", 90, away, 20, "SensorCenter"),
             ("Center", 0, above, 88, "SensorCenter"), ("Bonnet", 0, round(size * .95, 1), 17, "SensorBonnet")]
    return {"record": "Trevalo.VehicleSettingsData", "value": {
        **({"SteeringSettings": steering} if steering else {}),
        "CameraSettings": {**seat(model), "OutsideMaxDistance": max(30, above + 6), "OutsideCameraPositions": [
            {"RelativePosition": p, "YawAngle": y, "Distance": d, "PitchAngle": t, "Target": s}
            for p, y, d, t, s in views
        ]},
    }}


write("vehicles/trailer.json", trailer())
write("vehicles/motorbike.json", motorbike("motorbike", CROSS, 2.4))
for kind, (model, sounds, pitch) in CARS.items():
    write(f"vehicles/{model}.json", vehicle(model, sounds, pitch))
for kind, model in {"ClassicAmerican": "classic", "CrossMotorbike": "motorbike", **{kind: car[0] for kind, car in CARS.items()}}.items():
    write(f"Prefabs/PerLevel/Vehicles/{kind}/Normal/Car.json", mission_car(model))
    write(f"VehicleSettings/{kind}_Normal_VehicleSettings.xml.json", settings(model))

# In a search through binoculars the classic car is parked, and the player stands where the binoculars do.
parked = mission_car("classic")
inside = parked["children"][0]["children"]
inside.remove(next(child for child in inside if child.get("name") == "driver"))
parked["children"].append({
    "template": "models/person_rescuer", "name": "rescuer", "MoveToBinoculars": {},
    "parts": {
        "collider_body": {"active": False},
        **{f"arm_{side}": {"rotation": [-128, turn, 0]} for side, turn in (("left", 24), ("right", -24))},
    },
})
write("Prefabs/PerLevel/Vehicles/Binoculars/Normal/Car.json", parked)
write("VehicleSettings/Binoculars_Normal_VehicleSettings.xml.json", settings("classic", SteeringSetup="Binoculars"))
