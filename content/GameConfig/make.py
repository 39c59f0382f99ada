"""Writes GameConfig.binary.json: the rules of the game, and its 75 missions, five for each vehicle in their order."""
import re

from mission import Mission
from scripts import write
from texts import next_price, read_missions

MISSIONS = [Mission(number, lines) for number, lines in read_missions().items()]
SHARES = [.36, .38, .40, .42, .44]  # shares of the next vehicle's price: two stars in each of the five missions pay for it


def reward(vehicle, mission):
    """A multiple of four, since stars pay in quarters of it.
    One star in each of the first vehicle's missions pays for the next vehicle, which costs 500."""
    return round(max(next_price(vehicle), 1000) * SHARES[mission] / 20) * 20


def scenery(where):
    """"town in the rain": the scene's name"""
    light = next((f"_{light}" for light in ("day", "night", "rain") if where.endswith(light)), "")
    return {"town": "city"}.get(where.split()[0], where.split()[0]) + light


levels = {}
for mission in MISSIONS:
    for step in mission.steps:
        levels[step.name] = {
            "SceneryName": scenery(mission.where),
            "VehicleType": step.vehicle,
            "isSubLevel": step is not mission.steps[0],
            # Searches beside the classic car use the vehicle type Binoculars; with other vehicles they only use its settings.
            "CustomParameters": {"vehicleSettings": "Binoculars"} if step.searches and step.vehicle != "Binoculars" else {},
            "CustomViewParameters": {
                "description": mission.task, "distance": mission.kilometres(),
                "reward": reward(*divmod(mission.number - 1, 5)),
            },
        }

levels = dict(sorted(levels.items(), key=lambda level: level[1]["isSubLevel"]))  # the list of missions shows the first ones

# To look at and to try, not on the list: "./play game --level ways".
for name in ("ways", "parking", "town"):
    levels[name] = {"SceneryName": "city", "VehicleType": "ClassicAmerican", "isSubLevel": True}

# To try out; they stand in no list.
for number, settings in enumerate(["airplane", "airplane", "jet", "airplane", "helicopter"], 1):
    levels[f"flight{number:02}"] = {
        "SceneryName": "airfield", "isSubLevel": True,
        "CustomParameters": {"vehicleSettings": settings},
        "CustomViewParameters": {"description": "Fly through the rings, and land", "distance": 3.0, "reward": 0},
    }

for number, vehicle in enumerate(["MotorBoat_Towing", "MarvossBoat_Towing"], 1):
    levels[f"towing{number:02}"] = {
        "SceneryName": "harbour", "VehicleType": vehicle, "isSubLevel": True,
        "CustomViewParameters": {"description": "Tow the boat to the buoys", "distance": .12, "reward": 0},
    }

for name, where in (("traffic01", "city_chain"), ("traffic02", "airfield_crossroad")):
    levels[name] = {"SceneryName": where, "VehicleType": "ClassicAmerican", "isSubLevel": True}

config = {"record": "Trevalo.GameConfiguration.GameConfig", "value": {
    "EndGameAtCrash": True,
    "ScoringMode": "DefaultTime",
    "TimeSettings": {"TimeoutBehaviour": "EndGame", "TimeFlow": "Decrease", "TimeLimitMultiplier": 3.0, "ContinueTimeIncrease": 10.0},
    "GameModeOrder": ["Marvoss"],
    "ModeConfigs": {"Marvoss": {"CustomViewParameters": {"levelUnlockInterval": 5}, "LevelsConfig": levels}},
}}
write("GameConfig/GameConfig.binary.json", config)

# The icon of the hint at the start, by words in its text.
KINDS = {
    "Fire": ("fire", "fires", "smoke", "flame", "alarm"),
    "Search": ("find", "search"),
    "HurryUp": ("race", "flood", "storm", "sinking"),
    "Patrol": ("patrol", "follow"),
    "Hospital": ("hospital", "ambulance", "patient", "stretcher", "medicine"),
    "Rescue": ("rescue", "tow", "swimmer"),
    "Emergency": ("rush", "help"),
}
# The icon if no word selects one, by what the step has.
SIGNS = {
    "Emergency/Fire": "Fire", "Search/Binoculars": "Search", "Finish/Follow": "Patrol",
    "Hazard/HighWater": "HurryUp", "Hazard/SinkingFerry": "HurryUp",
}


def kind(task, usual="Info"):
    said = set(re.findall(r"[\w']+", task.lower().replace("fire station", "station")))
    return next((name for name, words in KINDS.items() if set(words) & said), usual)


def hints(mission):
    """A hint on the way keeps the icon of the one before, unless its words select another: otherwise the siren would fall silent."""
    for number, step in enumerate(mission.steps):
        usual = next((sign for path, sign in SIGNS.items() if path in step.elements), "Info")
        sign = kind(step.hint if number else mission.task, usual)
        for i, words in [(-2, step.hint or mission.task + "."), *enumerate(step.said, 1)]:
            sign = sign if i == -2 else kind(words, sign)
            yield {"hint_text": words, "hint_id": i, "hintType": sign, **({"step_number": number} if number else {})}


write("LevelHints/Assets/Marvoss_Hints.json", {
    "levelHints": [{"levelName": mission.name, "stepHints": list(hints(mission))} for mission in MISSIONS],
})
