"""Writes game_yard.json: the yard of the rescue station as a scenery, a wide square to slide on."""
from flags import flags
from hours import painted_shade
from scripts import read_model, write
from wear import yard_wear

layers = {
    node["name"]: {"layer": "IgnoreVehicleCollisions"}
    for node in read_model("yard")[0]["nodes"] if node["name"].startswith("ground_")
}
# Vehicles that slide against the boards along the fence glide on along them.
boards = [
    {"name": "boards", "layer": "IgnoreVehicleCollisions", "position": [x, .4, z], "BoxCollider": {"size": [wide, .8, long]}}
    for x, z, wide, long in ((-32, -56.6, 48, .3), (-56.6, -8, .3, 96))
]
write("scenes/game_yard.json", {"objects": [
    *boards,
    {"name": "Sun", "rotation": [25, 40, 0], "Light": {}},
    {"template": "models/yard", "parts": layers},
    flags(["#D8321F"], (11, 0, 44, 8.8)),
    painted_shade("yard_shade", 0, .13),
    yard_wear(),
]})
