"""Writes templates/settings_menu.json: the window for sound, picture and steering, in the menu and over a mission."""
from kit import *


def choice(name, sign, y, options, command, room=112):
    """Of its options, (label, picture, left, value), the chosen one is yellow. `command` is the class that takes the value, and its
    field."""
    width = (room - 2 * (len(options) - 1)) / len(options)
    kind, field = command
    return row(name, sign, y, [
        button(label, -29 + width / 2 + i * (width + 2), 0, width, 14, label, picture, size=4.6, switch=True, centred=not picture,
               left=left, commands={kind: {field: value}})
        for i, (label, picture, left, value) in enumerate(options)
    ], SwitchButtonGroup={})


def rows(top, step):
    return [
        *(slider_row(name, name.lower(), top - i * step, AudioSlider={"pref": name}) for i, name in enumerate(["Sound", "Music"])),
        choice("Graphics", "quality", top - 2 * step,
               [("Low", "", None, "Slow"), ("Medium", "", None, "Medium_Fast"), ("High", "", None, "Fast")],
               ("QualityChangeButtonCommand", "setPerformanceTo")),
    ]


def lit_switch(name, label, x, y, width, **parts):
    """A switch whose look is changed by the component that gets its touches."""
    made = button(name, x, y, width, 14, label, size=4.6, switch=True, centred=True, commands=parts)
    del made["SwitchButton"]
    return made | {"Button": {"buttonAnimationType": "None"}}


def on_or_off(words, switch):
    """Puts the switch's name before it, and "On" or "Off" on it: its row has another choice, too."""
    switch["children"][0]["children"][-1]["TextSprite"]["text"] = "Off"
    switch["children"].append(text(words, -13.5, 0, 5.4, align="right"))
    return switch


def ways_to_fly():
    return row("Flying", "flight-stick", -15, [
        lit_switch("easy", "Easy: just bank", -1.5, 0, 55), lit_switch("pro", "Pro: bank and pull", 55.5, 0, 55),
    ], SteeringModeSwitch={
        "ocCas2": "./easy", "casual_2_ModeON": "./easy/down", "casual_2_ModeOFF": "./easy/up",
        "ocPro": "./pro", "proModeON": "./pro/down", "proModeOFF": "./pro/up",
    })


def body():
    steering = choice("Steering", "steering-wheel", -15,
                      [(label, "", None, i) for label, i in (("Wheel", 0), ("Buttons", 1), ("Mouse", 4), ("Keys", 2))],
                      ("SetSteeringLayoutTypeCommand", "typeValue"))
    sensitivity = slider_row("Sensitivity", "sport", -30, WheelSensitivitySlider={"pref": "SteeringSensitivity"})
    hand = choice("Hand", "hand", -45, [("Left", "", None, "Left"), ("Right", "", None, "Right")],
                  ("SetSteeringLayoutHandCommand", "handValue"), 50)
    # Off: the brake, held at a standstill, drives backwards.
    gear_stick = on_or_off("Gear lever", button(
        "gear stick", 72.5, -45, 21, 14, "On", size=4.6, switch=True, centred=True,
        commands={"GearshiftButtonCommand": {"pref": "ManualGearBox"}}))
    gear_stick["SwitchButton"]["defaultState"] = True
    up_climbs = on_or_off("Up climbs", lit_switch(
        "up climbs", "On", 72.5, -45, 21, InvertJoystickButton={"visON": "./down", "visOFF": "./up"}))
    return [
        panel("panel", 0, -7.5, 178, 95, z=1),
        *rows(30, 15),
        ways_to_fly() | {"ShowElementWithWaysToFly": {}},
        steering | {"ShowElementWithWaysToFly": {"stateWithWaysToFly": False}},
        sensitivity,
        hand,
        up_climbs | for_steering(*AIRPLANE),
        gear_stick | for_steering(*CAR, *BOAT, *HELICOPTER),
    ]


def line(words, y):
    """Lines that tell how to climb exist twice, and a pilot reads one of them."""
    shown, pushing = (
        text(each, -36, y, 3.4, MIST, bold=False)
        for each in (words, words.replace("down climbs, up dives", "up climbs, down dives")))
    return [shown] if pushing == shown else ways_to_climb(shown, pushing)


def explained(name, sign, lines):
    """The lines by how the player's vehicle is steered."""
    return thing(name, 39.5, 50, 0, [panel("panel-hud", 0, 0, 99, 16, z=1), icon(sign, -43, 0, 7, MIST), *[
        thing(setups[0], children=[part for words, y in zip(each, (4.5, 0, -4.5)) for part in line(words, y)], **for_steering(*setups))
        for setups, each in lines.items()]])


CAR, BOAT, AIRPLANE, HELICOPTER = ("Car", "Binoculars"), ("Boat",), ("Airplane", "Jet"), ("Helicopter",)
ANYWHERE = "{V}: view, Escape: pause, F11: full screen"
KEYS = {
    CAR: [
        "Drive: arrow keys or {W} {A} {S} {D}, space: handbrake",
        "{R}: siren, {H}: horn, {T}: keep this speed, {F}: more power",
        ANYWHERE,
    ],
    BOAT: ["Drive: arrow keys or {W} {A} {S} {D}, {R}: siren", "No brakes: down, or {S}, pulls back", ANYWHERE],
    AIRPLANE: ["Fly: arrow keys, down climbs, up dives", "{W}: thrust, {S}: brake on the runway", ANYWHERE],
    HELICOPTER: ["Fly: arrow keys, it goes where it leans", "{W}: climb, {S}: sink, {A} and {D}: turn", ANYWHERE],
}
LOOK = "Drag anywhere else: look around"
MOUSE = {
    CAR: ["Hold and drag the stick, the wheel and the pedals", "Steering \"Mouse\": one stick drives, steers and brakes", LOOK],
    BOAT: ["Hold and drag the wheel and the lever", "Steering \"Mouse\": one stick drives and steers", LOOK],
    AIRPLANE: ["Hold and drag the stick: down climbs, up dives", "The lever gives thrust", LOOK],
    HELICOPTER: ["Hold and drag the sticks", "One climbs and turns, the other one tilts", LOOK],
}
menu = window("Settings", [
    button("back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}),
    text("Settings", -85, 50, 9, bottom=SHADE),
    explained("keys", "keyboard", KEYS) | for_controls("Keys", "Pad"),
    explained("mouse", "hand", MOUSE) | for_controls("Screen"),
    thing("in the menu", 0, 0, 0, [
        thing("smaller", 0, 5, 0, body()) | {"scale": [.87, .87, 1]}, # for the buttons below
        button("credits", -52, -51, 50, 13, "Credits", "info", commands={"OpenMenuCommand": {"menuName": "Credits"}}),
        # Where the law asks for consent, the answer can be changed.
        button("privacy", 52, -51, 50, 13, "Privacy", "shield",
               commands={"RodoCommandButton": {}, "ShowWithInternetReady": {"showWithInternetReady": True}}),
    ], ShowElementOnScene={"sceneName": "menu", "stateOnScene": True}),
    thing("in a mission", 0, 0, 0, body(), ShowElementOnScene={"sceneName": "menu"}),
]) | {"GameplayPausingMenu": {}}
write("templates/settings_menu.json", thing("settings menu", children=[menu]))
