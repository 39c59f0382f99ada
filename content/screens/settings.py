"""Writes templates/settings_menu.json: the window for sound, picture and steering, in the menu and over a mission."""
from kit import *


def row(name, sign, y, children, **parts):
    return thing(name, 0, y, 0, [icon(sign, -79, 0, 8.5, MIST), text(name, -71, 0, 5.4), *children], **parts)


def volume(name, sign, y):
    """Ten segments between minus and plus."""
    at = [-9 + 8 * i for i in range(10)]
    return row(name, sign, y, [
        button("less", -22, 0, 14, 13, sign="minus"), button("more", 76, 0, 14, 13, sign="plus"),
        *[panel("segment-off", x, 0, 6.8, 9) for x in at],
        *[panel("segment-on", x, 0, 6.8, 9, z=-.5, name=f"segment {i}") for i, x in enumerate(at)],
    ], ElementsBar={"elements": [f"./segment {i}" for i in range(10)]}, ElementsBarSlider={"buttons": ["./more", "./less"]}, AudioSlider={"pref": name})


def choice(name, sign, y, options, command):
    """Of its options, (label, picture, left, value), the chosen one is yellow. `command` is the class that takes the value, and its field."""
    width = (112 - 2 * (len(options) - 1)) / len(options)
    kind, field = command
    return row(name, sign, y, [
        button(label, -29 + width / 2 + i * (width + 2), 0, width, 14, label, picture, size=4.6, switch=True, centred=not picture, left=left,
               commands={kind: {field: value}})
        for i, (label, picture, left, value) in enumerate(options)], SwitchButtonGroup={})


def rows(top, step):
    return [volume("Sound", "sound", top), volume("Music", "music", top - step),
            choice("Graphics", "quality", top - 2 * step, [("Low", "", None, "Slow"), ("Medium", "", None, "Medium_Fast"), ("High", "", None, "Fast")],
                   ("QualityChangeButtonCommand", "setPerformanceTo"))]


steering = choice("Steering", "steering-wheel", -26, [("Wheel", "steering-wheel", -12, 0), ("Buttons", "steer-buttons", -14, 1), ("Keys", "keyboard", -11, 2)],
                  ("SetSteeringLayoutTypeCommand", "typeValue"))
hand = choice("Hand", "hand", -43.5, [("Left", "", None, "Left"), ("Right", "", None, "Right")], ("SetSteeringLayoutHandCommand", "handValue"))

menu = window("SettingsMenu", [
    button("back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}),
    text("Settings", -85, 50, 9, bottom=SHADE),
    # The controls are there only while a mission is played.
    thing("in the menu", 0, 0, 0, [
        panel("panel", 0, -4, 178, 64, z=1), *rows(16, 20),
        button("credits", 0, -46, 50, 13, "Credits", "info", commands={"OpenMenuCommand": {"menuName": "Credits"}})], ShowElementOnScene={"sceneName": "menu", "stateOnScene": True}),
    thing("in a mission", 0, 0, 0, [panel("panel", 0, -8.5, 178, 95, z=1), *rows(26.5, 17.5), steering, hand],
          ShowElementOnScene={"sceneName": "menu"}),
]) | {"GameplayPausingMenu": {}}
write("templates/settings_menu.json", thing("settings menu", children=[menu]))
