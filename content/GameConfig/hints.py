"""Writes the tips that are read while the game loads, Hints/."""
from scripts import write

write("Hints/defaultHints.xml.json", {"record": "String[]", "value": [
    "Brake before the bend, not in it.",
    "The arrow points to the goal: up is straight ahead.",
    "Leave yourself room: a crash ends the mission.",
    "Stars are lost with time. Short ways win more than full throttle.",
    "Turn the wheel before you move when there is little room.",
    "A tall vehicle leans in bends. Take them slowly.",
    "Boats have no brakes. Pull back early.",
    "Coins that you have found stay yours, even if the mission is lost.",
    "Too hard? Choose another difficulty in the mission list.",
    "Look around: the camera button leads through all views.",
]})
