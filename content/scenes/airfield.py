"""Writes game_airfield.json: an island with a runway, and what an aircraft's mission needs there."""
from chains import chain, manager
from scripts import read_model, write

SEA = 30000  # metres from side to side, as the model has it
names = sorted(node["name"] for node in read_model("airfield")[0]["nodes"])
layers = {
    name: {"layer": "Road" if name == "ground_asphalt" else "IgnoreVehicleCollisions"}
    for name in names if name.startswith(("ground_", "collider_islands"))
}
sea = {
    part: {"MeshRenderer": {"materials": [f"materials/{material}"], "castsShadows": False}}
    for part, material in (("sea", "water"), ("shore", "water_shore"))
}
flight = {
    "name": "Flight",
    "FlightManager": {
        "wheelsLayer": ["Wheel", "Wheels"], "landingAreaLayer": ["Road"],
        "landingPlaceMarker": "./landing place", "explosion": "templates/explosion", "explosionSound": "./bang",
    },
    "children": [
        {"name": "landing place", "position": [0, 2, -180]},
        {"name": "bang", "AudioSource": {"clip": "sounds/crash-hard", "playOnCreate": False, "is3D": False}},
    ],
}
field = [
    {"name": "Sun", "rotation": [32, 40, 0], "Light": {}, "Haze": {"start": 260, "end": 1900, "most": 0.72}},
    {"template": "models/airfield", "parts": {**layers, **sea}},
    {
        "name": "water", "position": [0, -5, 0], "layer": "WaterSurface",
        "BoxCollider": {"size": [SEA, 10, SEA], "isTrigger": True},
        "WaterSurface": {},
    },
    {"name": "sea bed", "position": [0, -1.6, 0], "BoxCollider": {"size": [SEA, 1, SEA]}},
]
write("scenes/game_airfield.json", {"objects": [*field, flight]})

# For the level traffic02: two ways cross on the apron, where one car at a time may pass.
X, Z = 90, -10
crossroad = {
    "name": "crossroad", "layer": "Crossroad", "position": [X, 3.5, Z],
    "BoxCollider": {"size": [8, 3, 8], "isTrigger": True},
    "TrafficCrossroad": {}, "TrafficCrossroadCollider": {},
}
write("scenes/game_airfield_crossroad.json", {"objects": [
    *field,
    {
        "name": "traffic",
        **manager("hatchback_ivory_chains", "saloon_sand_chains"),
        "TrafficRaycastManager": {},
        "children": [chain(0, "east", [(X - 28, Z), (X + 28, Z)], 2), chain(1, "north", [(X, Z - 28), (X, Z + 28)], 2), crossroad],
    },
]})
