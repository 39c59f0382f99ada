"""Writes game_city.json, the scene of the town, from the map that its models come with."""
import functools
import json
import math

from birds import birds, flock
from chains import chain, manager
from flags import flags
from floors import Floor
from hours import AFTERNOON, DAY, NIGHT, RAIN, hours, painted_shade
from scripts import CONTENT, read_model, write
from streets import Road
from wear import puddles, street_wear


SUN = [32, 40, 0]  # by day: models/shade.py has its shadows


def parts_of(model):
    """The names of a model's parts."""
    return {node["name"] for node in read_model(model)[0]["nodes"]}


def ground(model):
    """Ground to drive on: touching it is no crash."""
    surfaces = sorted(name for name in parts_of(model) if name.startswith(("ground_", "collider_hedge")))
    return {"template": f"models/{model}", "parts": {name: {"layer": "IgnoreVehicleCollisions"} for name in surfaces}}


def tile(model):
    return {
        "name": model.split("/")[1],
        "DetailSwitch": {"near": "./near", "far": "./far", "distance": 50},
        "children": [
            {"template": f"models/{model}", "name": "near"},
            {"template": f"models/{model}_low", "name": "far", "active": False},
        ],
    }


def traffic(green):
    """Two of each small car, one of each big one; as many on the road as the player's machine can take."""
    kinds = ["hatchback_ivory", "hatchback_olive", "hatchback_plum", "saloon_sand", "saloon_slate", "delivery_van", "bus", "van"]
    sizes = [{"devicePerformance": "Slow"}, {"devicePerformance": "Medium"}, {"devicePerformance": "Fast"}]
    pools = [{"vehicleType": f"Car{i}", "vehiclePrefab": f"vehicles/traffic/{kind}_driver", "defaultVehiclePool": 1 if i > 5 else 3,
              "vehiclePool": [size | {"vehiclePoolSize": 1 if i > 5 else count} for size, count in zip(sizes, (2, 3, 4))]}
             for i, kind in enumerate(kinds)]
    return {"name": "Traffic", "Trevalo.Traffic_v2.TrafficManager": {
        "enabledNewTraffic": True, "spawnDistanceToOtherCars": 30, "vehicleData": pools,
        "carHorn": ["sounds/horn"], "greenLightTime": green, "yellowLightTime": 4, "allRedLightTime": 2,
    }}


def town_map():
    """Flat and far above everything, for the mini-map's camera."""
    return {"name": "map", "position": [0, 10000, 0], "rotation": [90, 0, 0], "scale": [460, 310, 1],
            "MeshRenderer": {"mesh": "shapes/square", "materials": ["materials/town_map"], "castsShadows": False}}


def people():
    """As many of each kind, fifteen to forty in all."""
    sizes = [
        {"devicePerformance": "Slow", "pedestrianPoolSize": 3},
        {"devicePerformance": "Medium", "pedestrianPoolSize": 5},
        {"devicePerformance": "Fast", "pedestrianPoolSize": 8},
    ]
    kinds = [
        {"pedestrianPrefab": f"people/{kind}", "defaultPedestrianPool": 3, "pedestrianPool": sizes}
        for kind in ("man", "woman", "grandpa", "child", "baker")
    ]
    return {"name": "People", "PedestrianManager": {
        "pedestrianData": kinds, "spawnFromDinstance": 70, "spawnRange": 90,
        "spawnDistanceToOthePedestrians": 4, "despawnDistance": 175, "seenAtStart": 60, "shareAtStart": .2,
    }}


def lamps(standing, wet=False):
    """The light below the street lamps and before the shops, there in the dark. Wet roads mirror it."""
    def before(thing, way, height):
        turn = math.radians(thing["yaw"])
        return [round(thing["x"] + math.sin(turn) * way, 2), height, round(thing["z"] + math.cos(turn) * way, 2)]

    def light(name, what, way, height, **more):
        return {"name": name, "Lamplight": {"places": [before(each, way, height) for each in standing if each["what"] == what], **more}}

    rooms = light(
        "rooms", "shop", .1, .72, shape="Shop", color="#FFB45CB0", size=1.75,
        yaws=[each["yaw"] for each in standing if each["what"] == "shop"],
    )
    if wet:
        return {"name": "lamps", "children": [
            rooms,
            light("halos", "lamp", .74, 4.28, shape="Halo", color="#FFC97AA0", size=2),
            light("gleams", "lamp", .74, 4.28, shape="Gleam", color="#FFC07078", size=1),
            light("windows", "shop", .3, 1.7, shape="Gleam", color="#FFA85040", size=2),
        ]}
    return {"name": "lamps", "NightOnly": {}, "children": [
        rooms,
        light("pools", "lamp", .74, .15, color="#FFBE6A9C", size=6.5),
        light("halos", "lamp", .74, 4.28, shape="Halo", color="#FFC97AC0", size=2.2),
        light("windows", "shop", 1.9, .16, color="#FFB25C60", size=3.6),
    ]}


def banners(standing):
    """On every third shop, over the pavement; those of each part of the town rest while it isn't seen."""
    fronts = [(each["x"], 4.25, each["z"], 2, 62, each["yaw"]) for each in standing if each["what"] == "shop"][::3]
    parts = [front for front in fronts if front[0] < -45], [front for front in fronts if front[0] >= -45]
    return [flags(["#E8694A", "#FBEFD2", "#31587A", "#D69A2D"], *part, size=[1.5, .75], droop=78) for part in parts]


def trees(standing):
    """Trees that fade where they would hide the player's vehicle."""
    return {"name": "trees", "HidingTrees": {"places": [[each["x"], 0, each["z"]] for each in standing if each["what"] == "tree"]}}


def goals(standing):
    """Posts, and the net behind them, which a vehicle can't drive through."""
    parts = [
        *({"name": "post", "position": [side, 1.05, 0], "BoxCollider": {"size": [.14, 2.1, .14]}} for side in (-2.5, 2.5)),
        {"name": "net", "position": [0, 1.05, -.55], "rotation": [27.6, 0, 0], "BoxCollider": {"size": [5, 2.3, .1]}},
    ]
    return {"name": "goals", "children": [
        {"name": "goal", "position": [each["x"], 0, each["z"]], "rotation": [0, each["yaw"], 0], "children": parts}
        for each in standing if each["what"] == "goal"
    ]}


def ends():
    """A mission ends behind the last houses; there is a warning before."""
    def around(x, z, wide, **parts):
        return [
            {"position": [side * x, 5, 0], "layer": "Zone", "BoxCollider": {"size": [wide, 20, 2 * z + wide], "isTrigger": True}, **parts}
            for side in (-1, 1)
        ] + [
            {"position": [0, 5, side * z], "layer": "Zone", "BoxCollider": {"size": [2 * x + wide, 20, wide], "isTrigger": True}, **parts}
            for side in (-1, 1)
        ]

    return {"name": "ends", "children": (
        around(232, 176, 14, name="warning", EndGameWarningTrigger={})
        + around(262, 206, 40, name="end", EndGameTrigger={})
    )}


def pond():
    """In the park. Three boxes fill its oval."""
    return {"name": "pond", "position": [149, .4, 68], "children": [
        {
            "name": "water", "layer": "Zone",
            "BoxCollider": {"size": [wide, .8, long], "isTrigger": True},
            "EndGameTrigger": {"isWater": True, "waitTimeBeforeGameEnd": .3},
        }
        for wide, long in ((27, 8), (21, 15), (12, 19.5))
    ]}


def filling_station():
    """In Harbour Lane. Its roof would hide the car from a camera that looks down;
    from a near one, the pumps would be out of the picture."""
    station = ground("filling_station")
    station["parts"]["collider_island"] = station["parts"]["ground_asphalt"]  # a kerb
    station["parts"]["collider_roof"] = station["parts"]["ground_asphalt"]    # no truck is as high, but its camera would stay in it
    roof = {
        "name": "under the roof", "layer": "Zone", "position": [0, 2.2, -5.2],
        "BoxCollider": {"size": [14.4, 4, 8.6], "isTrigger": True},
        "CameraSettingsCollider": {"pitchAngleMin": -2, "pitchAngleMax": 9, "distanceMax": 10, "aimMax": 2},
    }
    return station | {"name": "filling station", "position": [120, 0, -14], "rotation": [0, 180, 0], "children": [roof]}


def mill():
    """Beside the market, its yard open towards it."""
    rotor = {
        "template": "models/mill_sails", "name": "rotor", "position": [6.35, 10.05, -5.75], "rotation": [0, 315, 0],
        "RotateObject": {"Axis": [0, 0, .3]},
    }
    return ground("mill") | {"name": "mill", "position": [78, 0, 51], "rotation": [0, 270, 0], "children": [rotor]}


@functools.cache
def worn(folder):
    placement = json.loads((CONTENT / "models" / folder / "placement.json").read_text())
    return street_wear([Road(each) for each in placement["roads"]], placement["bays"], Floor(folder))


def scene(folder, sun, *lights, weather=(), lanes="town", green=10):
    models = CONTENT / "models" / folder
    placement = json.loads((models / "placement.json").read_text())
    tiles = placement["tiles"]
    tiles = [each for each in tiles if each["file"].startswith("tile_")]
    country = ground(f"{folder}/scenery")
    # The hills behind the last houses.
    country["parts"]["scenery"] = {"layer": "IgnoreVehicleCollisions", "MeshCollider": {"material": "surfaces/grass"}}
    objects = [{"name": "Sun", "rotation": sun, "Light": {}}, country]
    objects += [ground(f"{folder}/{path.stem}") for path in sorted(models.glob("ground_*.glb"))]
    objects += [tile(f"{folder}/{each['file']}") for each in tiles]
    objects += [
        town_map(), traffic(green), people(), {"template": f"templates/roads/{lanes}"},
        filling_station(), pond(), mill(),
        hours(*lights), lamps(placement["standing"], lights == (RAIN,)),
        trees(placement["standing"]), goals(placement["standing"]), *banners(placement["standing"]),
        ends(), *weather,
    ]
    if sun == SUN:
        objects.append(painted_shade(f"{folder}/shade", 0, .13, .158))  # street, pavement, yards
    roads = [Road(each) for each in placement["roads"]]
    objects.append({"name": "wear", "children": [*worn(folder), *([puddles(roads)] if lights == (RAIN,) else [])]})
    sung_in = [each for each in placement["standing"] if each["what"] == "tree"][::9]
    if not weather:
        objects.append(flock((-150, 13, 0), (-62, 14, 22), (38, 16, 44), (118, 13, 8), (0, 14, -70), (-98, 14, 84)))
    objects.append(birds("songbird", 5, *((each["x"], 4, each["z"]) for each in sung_in)))
    return {"objects": objects}


write("scenes/game_city.json", scene("town", SUN, DAY, AFTERNOON, NIGHT))
# A player who drives down Main Street for the first time has green there, however slowly.
write("scenes/game_city_day.json", scene("town", SUN, DAY, lanes="town_day", green=40))
write("scenes/game_city_night.json", scene("town", [35, 300, 0], NIGHT))
write("scenes/game_city_rain.json", scene("town", [60, 300, 0], RAIN, weather=[{"template": "templates/rain"}]))

# For the level traffic01: one of the town's cars follows a chain along Harbour Lane, from each point to the one before it.
lane = chain(0, "lane", [(170, -21.88), (76, -21.88)], 0, drivingDirection="Inversed")
for point in lane["children"]:
    point["rotation"] = [0, 90, 0]
write("scenes/game_city_chain.json", scene("town", SUN, DAY, weather=[
    {"name": "chain", **manager("newer_on_chains", useNewTrafficCars=True), "children": [lane]},
]))
