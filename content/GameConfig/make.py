"""Writes GameConfig.binary.json: the rules of the game, and its 75 missions, five for each vehicle in their order."""
from mission import Mission
from scripts import write
from texts import next_price, read_missions

VEHICLES = ["ClassicAmerican", "RIB", "Marvoss", "Ambulance", "MotorBoat", "Quad", "MarvossBoat", "Six_Wheeler", "FireTruck",
            "Hovercraft", "CrossMotorbike", "Quad_Stretchers", "BigFiretruck", "Predator", "Princes"]
AFLOAT = {"RIB", "MotorBoat", "MarvossBoat", "Hovercraft", "Predator", "Princes"}
OWN_PLACES = {14: "yard", 15: "town at night", 19: "town in the rain", 26: "harbour"}  # of missions whose level files are written by hand
TASKS = [  # what the player reads, five a vehicle
    "Drive down Main Street", "Stop in a bay at the hospital", "Park between the cones", "Across the town in one go", "Park between the cars",
    "Moor at the pier", "Through the rings", "A swimmer needs a rest", "Collect the lost crates", "Past the old mines",
    "First patrol", "Fill up before the shift", "Follow the grey van", "Slide around the barrels", "Night patrol",
    "Drive up to the hospital", "Fetch the baker", "Take the patients home", "Rain on Main Street", "Three calls in one night",
    "Out with the dinghy", "Fish for rubbish", "Tow the boat without a motor", "Rings around the bay", "Home before the storm",
    "Over the beach", "Lunch for the lifeguard", "Find the stolen bicycles", "Run from the flood", "Put out the campfire",
    "Harbour patrol", "Three messages for the lighthouse", "Three swimmers are tired", "The yacht is sinking", "Tow her home at night",
    "Big wheels, small town", "Supplies for the market", "Park truck and trailer", "Load under the crane", "Road closed, find a way",
    "First alarm", "Fire at the bakery", "A cat in the tree", "Two fires, one engine", "Smoke on the quay",
    "It floats, it slides", "Slowly past the bathers", "Slalom between the buoys", "Sandbags for the piers", "Out in the storm",
    "Where no car gets through", "Over the ramps", "Medicine for three doors", "Through town on two wheels", "Rush hour",
    "Stretcher to the football pitch", "Carry him gently", "Sunstroke on the beach", "Market day", "Through the gardens at night",
    "The long way round", "Park behind the fire station", "Fire behind the cinema", "Save the fireworks", "The night of three fires",
    "Big boat, narrow berth", "A yacht on fire", "Clear water between the mines", "High water at the piers", "Burning and sinking",
    "The big rescue boat", "Three boats call at once", "Search by moonlight", "The last ferry", "Everybody home",
]
DISTANCES = [.16, .11, .08, .43, .06]  # kilometres, where the level file is written by hand

MADE = {number: dict(lines) for number, lines in read_missions().items()}
LENGTHS = {number: Mission(number, lines).kilometres() for number, lines in read_missions().items()}
SHARES = [.24, .28, .32, .36, .40]


def reward(vehicle, mission):
    """Stars pay in quarters, so it divides by four."""
    return round(next_price(vehicle) * SHARES[mission] / 4) * 4


def scenery(number, afloat):
    where = MADE.get(number, {}).get("where", OWN_PLACES.get(number, "harbour" if afloat else "town"))
    light = "_night" if where.endswith("night") else "_rain" if where.endswith("rain") else ""
    return {"town": "city"}.get(where.split()[0], where.split()[0]) + light


levels = {}
for number in range(75):
    vehicle, mission = VEHICLES[number // 5], number % 5
    levels[f"level{number + 1:02}"] = {
        "SceneryName": scenery(number + 1, vehicle in AFLOAT),
        "VehicleType": MADE.get(number + 1, {}).get("vehicle", vehicle),
        "CustomViewParameters": {
            "description": TASKS[number],
            "distance": LENGTHS.get(number + 1, DISTANCES[mission]),
            "reward": reward(number // 5, mission),
        },
    }

# Steps of missions that are searches through binoculars.
levels["level05a"] = {"SceneryName": "city", "VehicleType": "Binoculars", "isSubLevel": True}

# To look at and to try, not on the list: "./play game --level ways".
for name in ("ways", "parking"):
    levels[name] = {"SceneryName": "city", "VehicleType": "ClassicAmerican", "isSubLevel": True}

# To try out; they stand in no list.
for number, settings in enumerate(["airplane", "airplane", "jet", "airplane", "helicopter"], 1):
    levels[f"flight{number:02}"] = {"SceneryName": "airfield", "isSubLevel": True, "CustomParameters": {"vehicleSettings": settings}, "CustomViewParameters": {"description": "Fly through the rings, and land", "distance": 3.0, "reward": 0}}

for number, vehicle in enumerate(["MotorBoat_Towing", "MarvossBoat_Towing"], 1):
    levels[f"towing{number:02}"] = {"SceneryName": "harbour", "VehicleType": vehicle, "isSubLevel": True, "CustomViewParameters": {"description": "Tow the boat to the buoys", "distance": .12, "reward": 0}}

config = {"record": "Trevalo.GameConfiguration.GameConfig", "value": {
    "EndGameAtCrash": True,
    "ScoringMode": "DefaultTime",
    "TimeSettings": {"TimeoutBehaviour": "EndGame", "TimeFlow": "Decrease", "TimeLimitMultiplier": 3.0, "ContinueTimeIncrease": 10.0},
    "GameModeOrder": ["Marvoss"],
    "ModeConfigs": {"Marvoss": {"CustomViewParameters": {"levelUnlockInterval": 5}, "LevelsConfig": levels}},
}}
write("GameConfig/GameConfig.binary.json", config)

# What is typed over the road at the start, with the sign of its kind.
KINDS = {"Fire": ("fire", "smoke", "flame"), "Search": ("find", "search"), "HurryUp": ("race", "flood", "storm", "sinking"), "Patrol": ("patrol", "follow"),
         "Hospital": ("hospital", "patient", "stretcher"), "Rescue": ("rescue", "tow", "swimmer")}

# In later steps of a mission.
STEP_HINTS = {5: ["Search the roofs for Mia, and tap her."]}
HINTS = {14: "Handbrake (Space) to slide.", 18: "Fasten your belt first (B)."}


def kind(task):
    return next((name for name, words in KINDS.items() if set(words) & set(task.lower().split())), "Info")


write("LevelHints/Assets/Marvoss_Hints.json", {"levelHints": [
    {"levelName": f"level{number + 1:02}", "stepHints": [{"hint_text": HINTS.get(number + 1, task + "."), "hint_id": -2, "hintType": kind(task)}] + [
        {"hint_text": words, "hint_id": -2, "hintType": kind(words), "step_number": step} for step, words in enumerate(STEP_HINTS.get(number + 1, []), 1)]} for number, task in enumerate(TASKS)]})
