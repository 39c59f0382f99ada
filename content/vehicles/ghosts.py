"""Writes what drives a recorded run beside a player with that type of vehicle, and is only seen: Ghosts/Ghost_TYPE.json for runs of the
game's own, Ghosts/Own_TYPE.json for the player's best one."""
from riders import CREW, biker, quad_rider
from scripts import FLEET, read_parts, write

# Whoever drives the patrol car follows a van, and the patrol boat a red dinghy.
MODELS = {"ClassicAmerican": "classic", "Marvoss": "van", "MarvossBoat": "dinghy", "CrossMotorbike": "motorbike"}


def ghost(model, who):
    parts = read_parts(model)
    wheels = [name for name in ("wheel_front_left", "wheel_front_right", "wheel_rear_left", "wheel_rear_right") if name in parts]
    hidden = {name: {"active": False} for name in parts if name.startswith(("collider_", "lamp_beacon"))}
    shown = {"template": f"models/{model}", "name": "model", "parts": hidden}
    crew = []
    if model == "motorbike":
        hands, rider = biker()
        hidden["fork"] = {"children": hands}
        shown["children"] = [rider]
    if "quad" in model:
        hands, rider = quad_rider()
        hidden["steering_wheel"] = {"children": hands}
        crew = [rider]
    if model in CREW:
        crew = [{"template": f"models/person_{who}", "name": "crew", "position": list(CREW[model]), "parts": {"collider_body": {"active": False}}}]
    return {"name": f"ghost {model}", "GhostPlayer": {"bodyTrans": ".", "wheelsTrans": [f"./model/{wheel}" for wheel in wheels]}, "children": [shown, *crew]}


for kind, model in MODELS.items():
    made = ghost(model, "man")
    if model == "dinghy":
        made["children"][0]["BodyPaint"] = {"builtIn": "#FBEFD2", "paint": "#D8261C"}
    write(f"Ghosts/Ghost_{kind}.json", made)
for each in FLEET:
    write(f"Ghosts/Own_{each['type']}.json", ghost(each["model"], "rescuer"))
