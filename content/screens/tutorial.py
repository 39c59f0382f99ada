"""Writes templates/tutorials.json: how to drive, and how to steer a boat. Each names the keys, the gamepad or the stick for the mouse,
whichever is in use."""
from kit import *

TURNS = {"up": 0, "left": 90, "down": 180, "right": -90}
PULLED = {"up": (0, 3), "left": (-3, 0), "down": (0, -3), "right": (3, 0)}


def key(name, x, y):
    w = 34 if name == "Space" else 12.4
    sign = (
        icon("arrow", x, y + .7, 7.4, NIGHT) | {"rotation": [0, 0, TURNS[name]]} if name in TURNS else
        text(name if name == "Space" else f"{{{name}}}", x, y + .3, 6.4, NIGHT, align="centre"))
    return [panel("key", x, y, w, 13), sign]


def stick(way, x, y):
    """The stick, pulled this way."""
    right, up = PULLED[way]
    return [picture("stick-ring", x, y, 13), picture("stick-knob", x + right, y + up, 6, z=-.6)]


def row(number, rows, what, more, arrows, letters, by=key):
    """All rows together fill the same room."""
    high = 62.4 / rows
    y = 37.8 - (number + .5) * high
    made = [panel("panel-raised", 0, y, 138, high - .8, z=.5), text(what, -63, y + (2.6 if more else 0), 6.4)]
    if more:
        made.append(text(more, -63, y - 3.6, 3.6, MIST, bold=False))
    if arrows and letters:
        made.append(text("or", 31.5, y, 4.4, MIST, align="centre", bold=False))
    for x, keys in ((13, arrows), (50, letters)):
        for k, name in enumerate(keys):
            made += by(name, x + (k - (len(keys) - 1) / 2) * 13.4, y)
    return made


def told(what, where, side, y, reach):
    """A part of the gamepad, by a line."""
    align = "right" if side < 0 else "left"
    line = thing("line", side * (reach + 40.5) / 2, y, .2, Sprite={
        "atlas": ATLAS, "picture": "white", "scale": [round((40.5 - reach) * 12 / PIXELS["white"], 3), .7 * 12 / PIXELS["white"]],
        "color": STEEL})
    return [line, text(what, side * 42.5, y + .2, 5.8, align=align), text(where, side * 42.5, y - 6, 3.6, MIST, align=align, bold=False)]


def last(words):
    return text(words, 0, -29, 4.4, MIST, align="centre", bold=False)


def tutorial(number, title, sign, start, rows, by_mouse, parts, by_pad):
    name = f"Tutorial_{number}"
    pulled = [(what, more, "", arrows, stick) for what, more, arrows, _ in rows if arrows[0] in PULLED]

    def go(x, w, left):
        made = button("drive", x, -43, w, 17, start, sign, primary=True, left=left, commands={"CloseMenuCommand": {"menuName": name}})
        return made | {"EnterKey": [{}, *THROTTLE]}

    choice = [
        go(-26, 86, -16),
        button("mouse", 45, -43, 48, 17, "By mouse", "mouse", switch=True,
               on="button-secondary",  # Enter presses the yellow one
               commands={"SetSteeringLayoutTypeCommand": {"typeValue": 4, "forAllVehicles": True}, "CloseMenuCommand": {"menuName": name}}),
    ]
    keys = thing("keys", 0, 0, 0, [
        *(part for i, each in enumerate(rows) for part in row(i, len(rows), *each)), last(by_mouse), *choice])
    pad = thing("pad", 0, 0, 0, [
        picture("gamepad", 0, 3, 75, z=0), *(part for each in parts for part in told(*each)), last(by_pad), *choice])
    mouse = thing("stick", 0, 0, 0, [
        *(part for i, each in enumerate(pulled) for part in row(i, len(pulled), *each)),
        last("Pull the stick with the mouse. The keys work, too."), go(0, 138, -16)])
    return window(name, [panel("panel", 0, 0, 150, 112, z=1), text(title, 0, 45.5, 9, bottom=SHADE, align="centre"), keys, pad, mouse],
                  parts={"TutorialWindow": {"keys": "./keys", "pad": "./pad", "stick": "./stick"}})


car = tutorial(
    1, "How to drive", "steering-wheel", "Drive",
    [("Steer", "", ("left", "right"), "AD"),
     ("Drive", "", ("up",), "W"),
     ("Brake", "Hold it to reverse", ("down",), "S"),
     ("Handbrake", "", ("Space",), "")],
    "No keys? With the mouse alone, one stick steers, drives and brakes.",
    [("Brake", "Left trigger", -1, 24.6, 24.4),
     ("Steer", "Left stick", -1, 8, 28),
     ("Drive", "Right trigger", 1, 24.6, 24.4),
     ("Handbrake", "B", 1, 8, 29.6)],
    "Hold the brake at a standstill to reverse")
boat = tutorial(
    2, "How to steer a boat", "anchor", "Cast off",
    [("Steer", "", ("left", "right"), "AD"),
     ("Drive", "", ("up",), "W"),
     ("Slow down", "No brakes: the motor pulls back", ("down",), "S")],
    "No keys? With the mouse alone, one stick does it all.",
    [("Slow down", "Left trigger", -1, 24.6, 24.4),
     ("Steer", "Left stick", -1, 8, 28),
     ("Drive", "Right trigger", 1, 24.6, 24.4)],
    "There are no brakes: the motor pulls back")
write("templates/tutorials.json", thing("tutorials", children=[car, boat]))
