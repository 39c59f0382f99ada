"""Writes game_city.json, the scene of the town, from the map that its models come with."""
import json

from scripts import CONTENT, read_model, write


def parts_of(model):
    """The names of a model's parts."""
    return {node["name"] for node in read_model(model)[0]["nodes"]}


def ground(model):
    """What one drives on: touching it is no crash."""
    surfaces = sorted(name for name in parts_of(model) if name.startswith(("ground_", "collider_hedge")))
    return {"template": f"models/{model}", "parts": {name: {"layer": "IgnoreVehicleCollisions"} for name in surfaces}}


def tile(model):
    return {"name": model.split("/")[1], "DetailSwitch": {"near": "./near", "far": "./far"}, "children": [
        {"template": f"models/{model}", "name": "near"}, {"template": f"models/{model}_low", "name": "far", "active": False}]}


def traffic():
    """Two of each small car, one of each big one; as many on the road as the player's machine can take."""
    kinds = ["hatchback_ivory", "hatchback_olive", "hatchback_plum", "saloon_sand", "saloon_slate", "delivery_van", "bus", "van"]
    sizes = [{"devicePerformance": "Slow"}, {"devicePerformance": "Medium"}, {"devicePerformance": "Fast"}]
    pools = [{"vehicleType": f"Car{i}", "vehiclePrefab": f"vehicles/traffic/{kind}_driver", "defaultVehiclePool": 1 if i > 5 else 3,
              "vehiclePool": [size | {"vehiclePoolSize": 1 if i > 5 else count} for size, count in zip(sizes, (2, 3, 4))]}
             for i, kind in enumerate(kinds)]
    return {"name": "Traffic", "TrafficManager": {"enabledNewTraffic": True, "spawnDistanceToOtherCars": 30, "vehicleData": pools, "carHorn": ["sounds/horn"]}}


def town_map():
    """Flat and far above everything, for the eye of the mini-map."""
    return {"name": "map", "position": [0, 10000, 0], "rotation": [90, 0, 0], "scale": [460, 310, 1],
            "MeshRenderer": {"mesh": "shapes/square", "materials": ["materials/town_map"], "castsShadows": False}}


def marked():
    """Marks over the map, a metre above it, for vehicles that the player follows."""
    target = {"name": "target", "rotation": [90, 0, 0], "Sprite": {"atlas": "atlases/ui", "picture": "marker-vehicle", "scale": [1.5, 1.5]}, "MRRadarPointer": {"pointerRenderers": ["."]}}
    return {"name": "marks", "position": [0, 10001, 0], "MRMap": {"pointers": [{"objectType": "TARGET", "pointer": "./target"}]}, "children": [target]}


def people():
    """As many of each kind, fifteen to forty in all."""
    sizes = [{"devicePerformance": "Slow", "pedestrianPoolSize": 3}, {"devicePerformance": "Medium", "pedestrianPoolSize": 5}, {"devicePerformance": "Fast", "pedestrianPoolSize": 8}]
    kinds = [{"pedestrianPrefab": f"people/{kind}", "defaultPedestrianPool": 3, "pedestrianPool": sizes} for kind in ("man", "woman", "grandpa", "child", "baker")]
    return {"name": "People", "PedestrianManager": {"pedestrianData": kinds, "spawnFromDinstance": 70, "spawnRange": 90, "spawnDistanceToOthePedestrians": 4,
                                                   "despawnDistance": 175}}


def scene(folder, sun):
    models = CONTENT / "models" / folder
    tiles = json.loads((models / "placement.json").read_text())["tiles"]
    tiles = [each for each in tiles if each["file"].startswith("tile_")]
    objects = [{"name": "Sun", "rotation": sun, "Light": {}}, ground(f"{folder}/scenery")]
    objects += [ground(f"{folder}/{path.stem}") for path in sorted(models.glob("ground_*.glb"))]
    objects += [tile(f"{folder}/{each['file']}") for each in tiles]
    objects += [town_map(), marked(), traffic(), people(), {"template": f"templates/roads/{folder}"}]
    return {"objects": objects}


write("scenes/game_city.json", scene("town", [32, 40, 0]))
