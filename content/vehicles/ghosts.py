"""Writes Ghosts/Ghost_TYPE.json: what drives a recorded run beside a player with that type of vehicle.
Only vehicles that are followed have colliders."""
from riders import at_the_wheel, biker
from scripts import read_parts, write

# The patrol car follows a van, and the patrol boat a red dinghy; the motorbike has a rival.
CREW = {
    "van": [at_the_wheel((-.44, 1.54, .66), "man"), at_the_wheel((.44, 1.54, .66), "woman")],
    "dinghy": [
        {"template": "models/person_man", "name": "crew", "position": [.25, .18, -1.35], "parts": {"collider_body": {"active": False}}},
    ],
}
MODELS = {"ClassicAmerican": "classic", "Marvoss": "van", "MarvossBoat": "dinghy", "CrossMotorbike": "motorbike"}

for kind, model in MODELS.items():
    parts = read_parts(model)
    wheels = [name for name in ("wheel_front_left", "wheel_front_right", "wheel_rear_left", "wheel_rear_right") if name in parts]
    hidden = {name: {"active": False} for name in parts if name.startswith(("collider_", "lamp_beacon"))}
    shown = {"template": f"models/{model}", "name": "model", "parts": hidden}
    if model == "motorbike":
        hands, rider = biker()
        hidden["fork"] = {"children": hands}
        shown["children"] = [rider]
    if model == "dinghy":
        shown["BodyPaint"] = {"builtIn": "#FBEFD2", "paint": "#D8261C"}
    solid = {}
    if model in ("van", "dinghy"):
        hidden["collider_body"] = {"layer": "TrafficCar", "MeshCollider": {"convex": True}}
        solid = {"RigidBody": {"isKinematic": True}}
    write(f"Ghosts/Ghost_{kind}.json", {
        "name": f"ghost {model}", **solid,
        "GhostPlayer": {
            "bodyTrans": ".",
            "wheelsTrans": [f"./model/{wheel}" for wheel in wheels],
            **({"staysNear": True} if model == "motorbike" else {}),
        },
        "children": [shown, *CREW.get(model, [])],
    })
