"""Writes Ghosts/Ghost_TYPE.json: what drives a recorded run beside a player with that type of vehicle. It is only seen."""
from scripts import read_parts, write

MODELS = {"ClassicAmerican": "classic", "Marvoss": "van"}  # whoever drives the patrol car follows a van

for kind, model in MODELS.items():
    parts = read_parts(model)
    wheels = [f"wheel_{end}_{side}" for end in ("front", "rear") for side in ("left", "right")]
    hidden = {name: {"active": False} for name in parts if name.startswith(("collider_", "lamp_beacon"))}
    write(f"Ghosts/Ghost_{kind}.json", {
        "name": f"ghost {model}", "GhostPlayer": {"bodyTrans": ".", "wheelsTrans": [f"./model/{wheel}" for wheel in wheels]},
        "children": [{"template": f"models/{model}", "name": "model", "parts": hidden}]})
