"""Writes the tips that are read while the game loads, Hints/."""
from scripts import write


def tips(whose, texts):
    write(f"Hints/{whose}Hints.xml.json", {"record": "String[]", "value": texts})


tips("default", [
    "Brake before the bend, not in it.",
    "The arrow points to the goal: up is straight ahead.",
    "Leave yourself room, and you needn't turn back time.",
    "Stars are lost with time. Short ways win more than full throttle.",
    "Turn the wheel before you move when there is little room.",
    "A tall vehicle leans in bends. Take them slowly.",
    "Boats have no brakes. Pull back early.",
    "Coins that you have found stay yours, even if the mission is lost.",
    "Too hard? Choose another difficulty in the mission list.",
    "Look around: the camera button leads through all views.",
    "Crashed? Turn back a few seconds and take another way.",
    "You can turn back as often as you like.",
    "The handbrake brings the rear round in tight corners.",
    "Hold the brake at a standstill to drive backwards.",
    "Drive through green, stop at yellow. Orange is there to be found.",
    "Crews work while you stand still, anywhere on the yellow spot.",
    "The map shows the whole way. A short look saves a long detour.",
    "Lights turn red for you, too. Other drivers don't expect a surprise.",
    "Long vehicles cut corners with their rear. Swing out first.",
    "Long way ahead? [T|The button with the dial|The button with the dial] keeps the speed for you. The brake ends it.",
    "Only the mouse at hand? Choose Mouse in the settings: one stick does it all.",
    "On sand and grass the wheels find less grip. Be gentle with the throttle.",
    "Wet roads need a longer way to stop.",
    "A motorbike leans into a bend by itself. Look where you want to go.",
    "Off the throttle before the ramp? Then you land on your nose.",
    "Waves push a boat about. Cross them at an angle.",
    "Come to the dock slowly: a boat goes on for a while.",
    "A new vehicle brings five new missions.",
    "Two stars in each mission are nearly enough for the next vehicle.",
    "Life rings let you drive on after a crash. The shop has more of them.",
    "The siren is only a noise. You still have to watch the road.",
])

# Flights, by the name of their vehicle settings.
FLYING = [
    "The green arrow beside your height points to the next ring: up or down.",
    "A ring counts as soon as you fly through it, anywhere inside.",
    "Too close to a ring to turn to it? Fly on a bit, and come back.",
    "Crashed? Turn back a few seconds and take another way.",
    "Look around: the camera button leads through all views.",
]
AIRPLANE = [
    "Full thrust, straight ahead, and pull once you are fast: so you take off.",
    "Bank to turn. Let go of the stick, and the aircraft levels itself.",
    "Gain some height before the first turn: wings are long.",
    "Who flies slowly sinks. Give thrust before you pull.",
    "Take the thrust back early: an aircraft needs a while to slow down.",
    "Fly low and straight towards the runway, and the landing is half done.",
    "Only the runway bears your wheels. Stay off the grass.",
]
tips("airplane", AIRPLANE + FLYING)
tips("jet", AIRPLANE + FLYING)
tips("helicopter", [
    "Rise first, then lean: a helicopter goes where it leans.",
    "Let go of everything, and the helicopter stays at its height.",
    "It glides on for a while. Lean back early to stop.",
    "Come down slowly, right above the place where you land.",
    *FLYING])
