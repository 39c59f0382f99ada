"""Writes the tips that are read while the game loads, Hints/."""
from scripts import BOATS, write


def tips(whose, texts):
    write(f"Hints/{whose}Hints.xml.json", {"record": "String[]", "value": texts})


ANYWHERE = [
    "The arrow points to the goal: up is straight ahead.",
    "Leave yourself room, and you won't need to turn back time.",
    "Stars are lost with time. A short route wins more than full throttle.",
    "Coins you find are yours to keep, even if you lose the mission.",
    "Too hard? Choose another difficulty in the mission list.",
    "Look around: the camera button goes through all views.",
    "Crashed? Turn back a few seconds and try another way.",
    "You can turn back time as often as you like.",
    "Drive through green, stop at yellow. Orange is there to be found.",
    "Crews work while you stand still, anywhere on the yellow spot.",
    "The map shows the whole way. A short look saves a long detour.",
    "Only got a mouse? Choose Mouse in the settings: one stick does it all.",
    "A new vehicle brings five new missions.",
    "Two stars in each mission are nearly enough for the next vehicle.",
    "Time is up? A life ring brings ten more seconds. The shop has more of them.",
]
tips("default", ANYWHERE + [
    "Brake before the bend, not in it.",
    "Turn the wheel before you move when there is little room.",
    "A tall vehicle leans in bends. Take them slowly.",
    "The handbrake brings the rear round in tight corners.",
    "Hold the brake at a standstill to drive backwards.",
    "Red lights are meant for you, too. Other drivers don't expect a surprise.",
    "Long vehicles cut corners with their rear. Swing out first.",
    "Long way ahead? [T|The button with the dial|The button with the dial] holds your speed. The brake ends it.",
    "On sand and grass the wheels find less grip. Be gentle with the throttle.",
    "It takes longer to stop on a wet road.",
    "A motorbike leans into a bend by itself. Look where you want to go.",
    "Off the throttle before the ramp? Then you land on your nose.",
    "The siren is only a noise. You still have to watch the road.",
])
for boat in [*BOATS, "MotorBoat_Towing", "MarvossBoat_Towing"]:
    tips(boat, ANYWHERE + [
        "Boats have no brakes. Pull back early.",
        "Waves push a boat about. Cross them at an angle.",
        "Come to the dock slowly: a boat glides on for a while.",
    ])

# Flights, by the name of their vehicle settings.
FLYING = [
    "The green arrow beside your height points to the next ring: up or down.",
    "A ring counts as soon as you fly through it, anywhere inside.",
    "Too close to a ring to turn to it? Fly on a bit, and come back.",
    "Crashed? Turn back a few seconds and try another way.",
    "Look around: the camera button goes through all views.",
]
AIRPLANE = [
    "To take off: full thrust, straight ahead, and pull once you are fast.",
    "Bank to turn. Let go of the stick, and the aircraft levels itself.",
    "Gain some height before the first turn: wings are long.",
    "Fly too slowly, and you sink. Give thrust before you pull.",
    "Cut the thrust early: an aircraft takes a while to slow down.",
    "Fly low and straight towards the runway, and the landing is half done.",
    "Only the runway can carry your wheels. Stay off the grass.",
]
tips("airplane", AIRPLANE + FLYING)
tips("jet", AIRPLANE + FLYING)
tips("helicopter", [
    "Rise first, then lean: a helicopter goes where it leans.",
    "Let go of everything, and the helicopter stays at its height.",
    "It glides on for a while. Lean back early to stop.",
    "Come down slowly, right above the place where you land.",
    *FLYING])
