"""Writes game_airfield.json: an island with a runway, and what an aircraft's mission needs there."""
from scripts import read_model, write

names = {node["name"] for node in read_model("airfield")[0]["nodes"]}
layers = {name: {"layer": "Road" if name == "ground_asphalt" else "IgnoreVehicleCollisions"} for name in names if name.startswith("ground_")}
sea = {"sea": {"MeshRenderer": {"materials": ["materials/water"], "castsShadows": False}}}
flight = {"name": "Flight", "FlightManager": {"wheelsLayer": ["Wheel", "Wheels"], "landingAreaLayer": ["Road"], "landingPlaceMarker": "./landing place", "explosion": "templates/explosion", "explosionSound": "./bang"},
          "children": [{"name": "landing place", "position": [0, 2, -180]},
                       {"name": "bang", "AudioSource": {"clip": "sounds/crash-hard", "playOnCreate": False, "is3D": False}}]}
write("scenes/game_airfield.json", {"objects": [
    {"name": "Sun", "rotation": [32, 40, 0], "Light": {}, "Haze": {"start": 260, "end": 1900, "most": 0.72}},
    {"template": "models/airfield", "parts": {**layers, **sea}},
    {"name": "water", "position": [0, -5, 0], "layer": "WaterSurface", "BoxCollider": {"size": [2400, 10, 2400], "isTrigger": True}, "WaterSurface": {}},
    {"name": "sea bed", "position": [0, -1.6, 0], "BoxCollider": {"size": [2400, 1, 2400]}},
    flight]})
