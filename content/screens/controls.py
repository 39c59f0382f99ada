#!/usr/bin/env python3
"""Writes content/templates/driving_controls.json: wheel, pedals and buttons, in an arrangement for each way to steer and
each hand. Places are those of the right hand; the left one's are mirrored."""
import json
from pathlib import Path

from kit import *

HALF_WIDTH, HALF_HEIGHT = 106.67, 60
# While one finger steers, others press what they want, and may slide off it.
TOUCH = {"ObserverCollider": {"multiColliderTouch": True, "cancelOnExitCollider": False}}


def corner(edge, *children):
    """Keeps its children's distance from a lower corner of the screen, whatever its shape. They are placed from the middle."""
    x = -HALF_WIDTH if edge == "BottomLeft" else HALF_WIDTH
    for child in children:
        child["position"][0] = round(child["position"][0] - x, 2)
        child["position"][1] = round(child["position"][1] + HALF_HEIGHT, 2)
    return thing(edge, x, -HALF_HEIGHT, 0, children, HitBox={"size": [0, 0, 0]}, PanelScaler={"HookPanelTo": edge})


def control_button(name, sign, x, y, size=13, switch=False, **commands):
    """Without the sound of a button: it makes its own."""
    made = hud_button(name, sign, x, y, size, {**TOUCH, **commands}, switch, z=-1)
    del made["ButtonSound"]
    return made


def pedal(name, sprite, x, y, w, h, pixels):
    return thing(name, x, y, 0, [picture(sprite, 0, 0, w, pixels=pixels)], HitBox={"size": [w, h, 0]}, ObserverCollider={},
                 Pedal={"animationScale": .86, "increaseSpeed": 25}, TouchBrightness={})


def gear_stick(x, y):
    """The letter on the knob is dark, the other one pale."""
    def letters(state, r, d):
        return thing(state, 0, 0, -1, [icon("gear-r", 0, -7.8, 6, r), icon("gear-d", 0, 7.8, 6, d)])
    return thing("gear stick", x, y, 0, [
        panel("hud-button", 0, 0, 13, 29, name="slot"), picture("lever-knob", 0, 7.5, 11.73, pixels=144, name="knob"),
        letters("reverse", NIGHT, MIST), letters("forward", MIST, NIGHT),
    ], HitBox={"size": [13, 29, 0]}, **TOUCH,
        GearStick={"stickModel": "./knob", "backgroundModel": "./slot", "defaultState": 1, "rendererSizeNultiplier": .84, "turnsCamera": False},
        GearIndicator={"gearStick": ".", "states": ["./reverse", "./forward"]})


def wheel(side):
    return thing("wheel", -80 * side, -33, 0, [picture("wheel", 0, 0, 46, pixels=552)], HitBox={"size": [46, 46, 0]}, **TOUCH,
                 SteeringWheelGUI={"name": "Steer", "maximumAngle": 270, "rotationSpeed": 20}, TouchBrightness={})


def arrows(side):
    """Two buttons under one touch area, so that a finger may slide from one to the other."""
    return thing("arrows", -78 * side, -45.5, 0, [
        control_button("left", "chevron-left", -12.5, 0, 23), control_button("right", "chevron-right", 12.5, 0, 23),
    ], HitBox={"size": [50, 25, 0]}, **TOUCH, SeamlessButtonGroup={"controlls": ["./left", "./right"]},
                 ButtonSteer={"name": "Steer", "buttons": {"buttonLeft": "./left", "buttonRight": "./right"}})


def arrangement(name, side, steering):
    """side is 1 for the right hand, -1 for the left."""
    pedals = thing("pedals", 75 * side, -38, 1, [
        pedal("Brakes", "pedal-brake", -13 * side, -6.5, 27.69, 24, 332), pedal("Throttle", "pedal-throttle", 15 * side, 0, 21.42, 37, 257),
    ], HitBox={"size": [56, 40, 0]}, **TOUCH, SeamlessControllGroup={"controlls": ["./Brakes", "./Throttle"]})
    near, far = ("BottomLeft", "BottomRight") if side > 0 else ("BottomRight", "BottomLeft")
    made = thing(name, 0, 0, 0, [
        corner(near, steering(side), control_button("siren", "siren", -45 * side, -35, switch=True, ToggleSirenCommand={}),
               control_button("horn", "horn", -45 * side, -50.5, CarHornCommand={})),
        corner(far, pedals, gear_stick(39 * side, -42.5), control_button("HandBrake", "handbrake", 62 * side, -23, HandBrake={})),
    ])
    made["active"] = False
    return made


def keys():
    """Nothing to press; the gear stands beside the speed."""
    def letter(name, sign):
        return thing(name, 0, 0, 0, [icon(sign, 0, 0, 7.6)])
    made = thing("keys", 0, 0, 0, [corner("BottomRight", thing("gear", 61, -51, 0, [
        panel("panel-hud", 0, 0, 12, 14), letter("reverse", "gear-r"), letter("forward", "gear-d"),
    ], HitBox={"size": [0, 0, 0]}, ObserverCollider={}, GearStick={"defaultState": 1, "turnsCamera": False}, AutomaticReverse={"gearStick": "."},
        GearIndicator={"gearStick": ".", "states": ["./reverse", "./forward"]}))])
    made["active"] = False
    return made


def both(name):
    return {"right": f"./shown/{name} right", "left": f"./shown/{name} left"}


shown = thing("shown", 0, 0, 0, [
    *[arrangement(f"{name} {hand}", side, steering) for name, steering in (("wheel", wheel), ("arrows", arrows))
      for hand, side in (("right", 1), ("left", -1))], keys(),
], HideBehindMenus={}, HUDElementAnimationController={}, StageObjectAnimation={"animationTime": .4, "animationData": [
    {"isUsed": True, "ease": "EaseInExpo", "positionTo": [0, -60, 0]}]})
with_keys = {"right": "./shown/keys", "left": "./shown/keys"}
controls = thing("driving controls", 0, 0, 150, [shown],
                 SteeringOptionsManager={"steeringSetups": [{"setupName": "Car", "steeringTypes": [both("wheel"), both("arrows"), with_keys, with_keys]}]},
                 SteeringButtonsControll={}, KeysAndPad={})
target = Path(__file__).parent.parent / "templates/driving_controls.json"
target.write_text(json.dumps(controls, ensure_ascii=False) + "\n")
