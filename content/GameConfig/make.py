"""Writes GameConfig.binary.json: the rules of the game, and its 75 missions, five for each vehicle in their order."""
from scripts import write

VEHICLES = ["ClassicAmerican", "RIB", "Marvoss", "Ambulance", "MotorBoat", "Quad", "MarvossBoat", "Six_Wheeler", "FireTruck",
            "Hovercraft", "CrossMotorbike", "Quad_Stretchers", "BigFiretruck", "Predator", "Princes"]
AFLOAT = {"RIB", "MotorBoat", "MarvossBoat", "Hovercraft", "Predator", "Princes"}
BEACH = 26  # the quad's first one
ON_LAND = ["Reach the zone", "Stop in the bay", "Park on the spot", "Against the clock", "Park between cars"]
ON_WATER = ["Reach the buoys", "Moor at the pier", "Berth on the spot", "Against the clock", "Berth between boats"]
OWN = {13: "Follow the van", 26: "Ride along the beach", 28: "Find the bicycles", 37: "Three stops", 38: "Park with the trailer", 51: "Over the ramp"}  # what sets a mission apart
DISTANCES = [.16, .11, .08, .43, .06]  # kilometres

# Coins that the vehicles cost, in their order. A vehicle's missions bring the next one: with two stars in four of them and three
# in the fifth there are enough.
PRICES = [500, 800, 2800, 4000, 5200, 8700, 15000, 25000, 30000, 25000, 30000, 46000, 57000, 75000]
SHARES = [.24, .28, .32, .36, .40]


def reward(vehicle, mission):
    """Stars pay in quarters, so it divides by four."""
    next_price = max(PRICES[:vehicle + 1])
    return round(next_price * SHARES[mission] / 4) * 4


levels = {}
for number in range(75):
    vehicle, mission = VEHICLES[number // 5], number % 5
    afloat = vehicle in AFLOAT
    levels[f"level{number + 1:02}"] = {
        "SceneryName": "harbour" if afloat or number + 1 == BEACH else "city",
        "VehicleType": vehicle,
        "CustomViewParameters": {
            "description": OWN.get(number + 1, (ON_WATER if afloat else ON_LAND)[mission]),
            "distance": DISTANCES[mission],
            "reward": reward(number // 5, mission),
        },
    }

# To look at, not on the list: "./play game --level ways".
levels["ways"] = {"SceneryName": "city", "VehicleType": "ClassicAmerican", "isSubLevel": True}

config = {"record": "Trevalo.GameConfiguration.GameConfig", "value": {
    "EndGameAtCrash": True,
    "ScoringMode": "DefaultTime",
    "TimeSettings": {"TimeoutBehaviour": "EndGame", "TimeFlow": "Decrease", "TimeLimitMultiplier": 3.0, "ContinueTimeIncrease": 10.0},
    "GameModeOrder": ["Marvoss"],
    "ModeConfigs": {"Marvoss": {"CustomViewParameters": {"levelUnlockInterval": 5}, "LevelsConfig": levels}},
}}
write("GameConfig/GameConfig.binary.json", config)
