"""Writes templates/driving_controls.json: the controls of each kind of vehicle, in an arrangement for each way to steer and
each hand. A control is a function of `side`: 1 for the right hand, -1 for the left, whose places are mirrored."""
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
    return thing(edge, x, -HALF_HEIGHT, 0, children,
                 HitBox={"size": [0, 0, 0]}, PanelScaler={"SetLocalPosition": True, "HookPanelTo": edge})


def control_button(name, sign, x, y, size=13, switch=False, **commands):
    """Without the sound of a button: it makes its own."""
    made = hud_button(name, sign, x, y, size, {**TOUCH, **commands}, switch, z=-1)
    del made["ButtonSound"]
    return made


def pedal(name, sprite, x, y, w, h, pixels):
    return thing(name, x, y, 0, [picture(sprite, 0, 0, w, pixels=pixels)], HitBox={"size": [w, h, 0]}, ObserverCollider={},
                 Pedal={"animationScale": .86, "increaseSpeed": 25}, TouchBrightness={})


def pedals(side):
    return thing("pedals", 75 * side, -38, 1, [
        pedal("Brakes", "pedal-brake", -13 * side, -6.5, 27.69, 24, 332), pedal("Throttle", "pedal-throttle", 15 * side, 0, 21.42, 37, 257),
    ], HitBox={"size": [56, 40, 0]}, **TOUCH, SeamlessControllGroup={"controlls": ["./Brakes", "./Throttle"]})


def siren(side):
    return control_button("siren", "siren", -45 * side, -35, switch=True, ToggleSirenCommand={})


def horn(side):
    return control_button("horn", "horn", -45 * side, -50.5, CarHornCommand={})


def sport(side):
    return control_button("sport", "sport", -30.5 * side, -35, switch=True, SportCommand={})


def cruise(side):
    return control_button("cruise", "cruise", -30.5 * side, -50.5, switch=True, SpeedControlCommand={})


KEYS = [
    ("siren", "R", "ToggleSirenCommand"),
    ("horn", "H", "CarHornCommand"),
    ("cruise", "T", "SpeedControlCommand"),
    ("sport", "F", "SportCommand"),
]


def buttons(side, keys=KEYS):
    """For the hand that has left the stick for a moment."""
    return thing("buttons", 97.5 * side, -35, 0, [
        control_button(sign, sign, -14.5 * side * (i // 2), -15.5 * (i % 2), switch=sign != "horn", **{command: {}})
        for i, (sign, key, command) in enumerate(keys)])


def boat_buttons(side):
    return buttons(side, KEYS[:1])


def boat_keys(side):
    return car_keys(side, KEYS[:1])


def car_keys(side, keys=KEYS):
    """Buttons for what has no pedal, with their keys."""
    made = []
    for i, (sign, key, command) in enumerate(keys):
        made.append(control_button(sign, sign, -21 + 13 * i, 0, 12, switch=sign != "horn", **{command: {}}, EnterKey={"key": key}))
        made[-1]["children"].append(key_letter(key, 4.4, 4.2))
    return thing("keys", -77, -51, 0, made)


def hand_brake(side):
    return control_button("HandBrake", "handbrake", 62 * side, -23, HandBrake={})


def gear_stick(side):
    """The letter on the knob is dark, the other one pale."""
    def letters(state, r, d):
        return thing(state, 0, 0, -1, [icon("gear-r", 0, -7.8, 6, r), icon("gear-d", 0, 7.8, 6, d)])
    return thing("gear stick", 39 * side, -42.5, 0, [
        panel("hud-button", 0, 0, 13, 29, name="slot"), picture("lever-knob", 0, 7.5, 11.73, pixels=144, name="knob"),
        letters("reverse", NIGHT, MIST), letters("forward", MIST, NIGHT),
    ], HitBox={"size": [13, 29, 0]}, **TOUCH, GearStick={
        "stickModel": "./knob", "backgroundModel": "./slot", "defaultState": 1, "rendererSizeNultiplier": .84, "turnsCamera": False,
    }, GearIndicator={"gearStick": ".", "states": ["./reverse", "./forward"]})


def wheel(side):
    return thing("wheel", -80 * side, -33, 0, [picture("wheel", 0, 0, 46, pixels=552) | {"SteeringPicture": {}}],
                 HitBox={"size": [46, 46, 0]}, **TOUCH,
                 SteeringWheelGUI={"name": "Steer", "maximumAngle": 270, "rotationSpeed": 20}, TouchBrightness={})


def arrows(side):
    """Two buttons under one touch area, so that a finger may slide from one to the other."""
    return thing("arrows", -78 * side, -45.5, 0, [
        control_button("left", "chevron-left", -12.5, 0, 23), control_button("right", "chevron-right", 12.5, 0, 23),
    ], HitBox={"size": [50, 25, 0]}, **TOUCH, SeamlessButtonGroup={"controlls": ["./left", "./right"]},
                 ButtonSteer={"name": "Steer", "buttons": {"buttonLeft": "./left", "buttonRight": "./right"}})


def gamepad(*controls):
    """What a gamepad drives with: unseen, but as much a control as a pedal."""
    made = [thing(name, **{component: {}}) for name, component in controls]
    return lambda side: thing("gamepad", children=made)


drives = gamepad(("Throttle", "ControllerThrottle"), ("Brakes", "ControllerBrake"),
                 ("Steer", "ControllerSteer"), ("HandBrake", "ControllerHandBrake"))
sails = gamepad(("Throttle", "ControllerThrottle"), ("Brakes", "ControllerBrake"), ("Steer", "ControllerHelm"))
flies = gamepad(("Throttle", "ControllerThrottle"), ("Brakes", "ControllerBrake"),
                ("CyclicLeftRight", "ControllerSteer"), ("CyclicUpDown", "ControllerPitch"))
hovers = gamepad(("CyclicLeftRight", "ControllerSteer"), ("CyclicUpDown", "ControllerPitch"))


def gear(side):
    """Beside the speed, for players who have no gear stick to press."""
    def letter(name, sign):
        return thing(name, 0, 0, 0, [icon(sign, 0, 0, 7.6)])
    return thing("gear", 61, -51, 0, [
        panel("panel-hud", 0, 0, 12, 14), letter("reverse", "gear-r"), letter("forward", "gear-d"),
    ], HitBox={"size": [0, 0, 0]}, ObserverCollider={},
        GearStick={"defaultState": 1, "turnsCamera": False},
        AutomaticReverse={"gearStick": "."},
        ControllerGearShiftWrapper={"gearStick": "."},
        GearIndicator={"gearStick": ".", "states": ["./reverse", "./forward"]})


def gear_beside(side):
    made = gear(side)
    made["position"][0] = 66 * side
    return made


def helm(side):
    look = picture("helm", 0, 0, 48, pixels=576, name="rim")
    return thing("wheel", -80 * side, -33, 0, [look], HitBox={"size": [46, 46, 0]}, **TOUCH,
                 SteeringWheelGUI={"name": "Steer", "maximumAngle": 200, "rotationSpeed": 20}, TouchBrightness={})


def upright(x, y, w, h, colour, z=-.2):
    """A plain bar."""
    return thing("bar", x, y, z, Sprite={"atlas": ATLAS, "picture": "white", "scale": [w * 1.5, h * 1.5], "color": colour})


def lever(side):
    """Ahead above its middle, astern below; the long marks are neutral."""
    way = 17.5
    marks = [upright(x, y * way, 2 if y else 3.4, .7, WHITE + ("80" if y else "E6")) for y in (-1, -.5, 0, .5, 1) for x in (-5.6, 5.6)]
    return thing("lever", 90 * side, -29.5, 0, [
        panel("hud-button", 0, 0, 19, 54, name="slot"), panel("bar-track", 0, 0, 4.4, 2 * way + 5, z=-.1, name="track"),
        thing("ahead", children=[upright(0, way / 2, 3, way, YELLOW)]),
        thing("astern", children=[upright(0, -way / 2, 3, way, PALE_RED)]),
        *marks, icon("gear-r", 0, -24, 4.4, MIST),
        picture("lever-knob", 0, 0, 15.2, pixels=144, z=-1, name="knob"), thing("full", 0, way, -1),
    ], HitBox={"size": [22, 56, 0]}, **TOUCH, AnalogBarController={
        "leverTrans": "./knob", "leverTrans_MAX": "./full", "barRedParent": "./astern", "barGreenParent": "./ahead", "sensitivity": 9})


def stick(side):
    """Comes under the finger within its corner of the screen."""
    ring = picture("stick-ring", 0, 0, 46, pixels=480, z=1, name="ring")
    return thing("stick", -80 * side, -33, 0, [
        thing("all", 0, 0, 0, [ring, picture("stick-knob", 0, 0, 18, pixels=192, z=-1, name="knob")]),
    ], HitBox={"size": [58, 58, 0]}, **TOUCH, FlightJoystick={
        "joystickPad": "./all/knob", "joystickOuterRing": "./all/ring", "joystickTotal": "./all", "joystickRange": 18,
    }, TouchBrightness={"idleAlpha": .55})


def words(ahead, back):
    return thing("words", children=[text(ahead, 0, 13, 3.6, align="centre"), text(back, 0, -13, 3.6, align="centre")])


def telling(*told):
    """A stick's ring says what it does there."""
    return picture("stick-ring", 0, 0, 46, pixels=480, z=1, name="ring") | {"children": told}


def told_stick(side, *told):
    made = stick(side)
    made["children"][0]["children"][0] = telling(*told)
    return made


def flight_stick(side):
    return told_stick(side, *ways_to_climb(words("DIVE", "CLIMB"), words("CLIMB", "DIVE")))


def one_hand(side, back="BRAKE"):
    """Ahead drives, back brakes, aside steers. It stays in its place, so that a press on a word does what the word says."""
    made = told_stick(side, words("DRIVE", back)) | {"name": "one hand"}
    made["DrivingStick"] = made.pop("FlightJoystick") | {"lockJoy": True}
    made["TouchBrightness"] = {}
    return made


def one_hand_at_sea(side):
    """Boats have no brakes."""
    return one_hand(side, "REVERSE")


def throttle(side):
    """From idle to full, where it is left."""
    way = 35
    return thing("throttle", 90 * side, -29.5, 0, [
        panel("hud-button", 0, 0, 19, 54, name="slot"), panel("bar-track", 0, 0, 4.4, way + 5, z=-.1, name="track"),
        thing("speed", 0, -way / 2, 0, [upright(0, way / 2, 3, way, YELLOW)]),
        picture("lever-knob", 0, -way / 2, 15.2, pixels=144, z=-1, name="knob"), thing("full", 0, way / 2, -1),
    ], HitBox={"size": [22, 56, 0]}, **TOUCH, ThrottleController={
        "leverTrans": "./knob", "leverTrans_MAX": "./full", "barGreenParent": "./speed"})


def pad(name, side, left, controller, ahead, back):
    """A direction pad anywhere in a lower corner of the screen; the ring shows where."""
    x = -80 if left else 80
    return thing(name, x * side, -33, 0, [
        telling(words(ahead, back)), picture("stick-knob", 0, 0, 16, pixels=192, name="knob"),
    ], DynamicDpad={
        "inputScreenRect": [0, 0, 380, 400], "leftHanded": left != (side > 0), "usePrecision": True, "radiusPixels": 90,
        "allowDraggingCentre": False,
    }, **{controller: {"turnSpeed": 0, "knob": "./knob"}})


def lift(side):
    return pad("lift", side, True, "ThrottleTailController", "CLIMB", "SINK")


def tilt(side):
    return pad("tilt", side, False, "CyclicController", "AHEAD", "BACK")


def altitude(side):
    value = text("0", 4, 1.4, 8.4, align="centre", z=-1, name="value")
    return thing("altitude", 36.5 if side > 0 else -36.5, -48, 0, [
        panel("panel-hud", 0, 0, 34, 20), icon("altitude", -10, 0, 8, GREEN, name="arrow"),
        value, text("M", 4, -7, 3.4, MIST, align="centre", bold=False, name="unit"),
    ], AltitudeMeter={"value": "./value", "arrow": "./arrow"})


def altitude_above_speed(side):
    """The speed stands in the corner, and beside it the messages."""
    return altitude(side) | {"position": [87, -27, 0]}


def binoculars(side):
    """The whole screen turns them: there is nothing to press."""
    return thing("nothing")


# By the name that a vehicle's settings ask for: one or two ways to steer, what else the steering hand reaches, what the other one has,
# what is there with keys or a pad, left and right, and the stick for one hand with what is there beside it, if there is one.
LAYOUTS = {
    "Car": ([wheel, arrows], [siren, horn, sport, cruise], [pedals, gear_stick, hand_brake],
            [car_keys, drives], [gear], one_hand, [buttons, gear_beside]),
    "Boat": ([helm, arrows], [siren], [lever], [boat_keys, sails], [], one_hand_at_sea, [boat_buttons]),
    "Airplane": ([flight_stick], [], [throttle, altitude], [flies], [altitude_above_speed]),
    "Jet": ([flight_stick], [], [throttle, altitude], [flies], [altitude_above_speed]),
    "Helicopter": ([lift], [], [tilt, altitude], [hovers], [altitude_above_speed]),
    "Binoculars": ([binoculars], [], [], [], []),
}


def arrangement(name, side, near, far):
    edges = ("BottomLeft", "BottomRight") if side > 0 else ("BottomRight", "BottomLeft")
    corners = [corner(edge, *(make(side) for make in controls)) for edge, controls in zip(edges, (near, far)) if controls]
    return thing(name, children=corners) | {"active": False}


def layout(name, steering, near, far, near_keys, far_keys, stick=None, beside_stick=()):
    """The arrangements under one object, and where to find them."""
    made, types = [], []

    def add(way, near, far, right=1):
        made.extend(arrangement(f"{way.__name__} {hand}", side, [way, *near], far) for hand, side in (("right", right), ("left", -right)))
        types.append({hand: f"./shown/{name}/{way.__name__} {hand}" for hand in ("right", "left")})

    for way in steering:
        add(way, near, far)
    types *= 2 // len(types)
    made.append(arrangement("keys", 1, near_keys, far_keys))
    types += [{hand: f"./shown/{name}/keys" for hand in ("right", "left")}] * 2  # chosen, and while a pad is there
    if stick:
        add(stick, [], beside_stick, right=-1)  # that hand has the stick
    return thing(name, children=made), {"setupName": name, "steeringTypes": types}


arrangements, setups = zip(*(layout(name, *row) for name, row in LAYOUTS.items()))
shown = thing("shown", 0, 0, 0, arrangements, HideBehindMenus={}, HUDElementAnimationController={}, StageObjectAnimation={
    "animationTime": .4, "animationData": [{"isUsed": True, "ease": "EaseInExpo", "positionTo": [0, -60, 0]}]})
write("templates/driving_controls.json", thing("driving controls", 0, 0, 150, [shown], SteeringOptionsManager={"steeringSetups": setups},
                                               SteeringButtonsControll={}, **fades_in_rewind()))

# ./play pads: what the gamepads report, and all of these controls to try, with what they say.


def sideways(side):
    """A lever that steers."""
    way = 17.5
    return thing("rudder", 0, 0, 0, [
        panel("hud-button", 0, 0, 54, 19, name="slot"), panel("bar-track", 0, 0, 2 * way + 5, 4.4, z=-.1, name="track"),
        thing("right", children=[upright(way / 2, 0, way, 3, YELLOW)]), thing("left", children=[upright(-way / 2, 0, way, 3, PALE_RED)]),
        picture("lever-knob", 0, 0, 15.2, pixels=144, z=-1, name="knob"), thing("full", way, 0, -1),
    ], HitBox={"size": [56, 22, 0]}, **TOUCH, AnalogBarController={
        "type": "horizontal", "leverTrans": "./knob", "leverTrans_MAX": "./full", "barRedParent": "./left", "barGreenParent": "./right"})


def collective(side):
    made = lever(side) | {"name": "collective"}
    made["AnalogBarController"]["type"] = "heli"
    return made


def inverted(side):
    """For players who want the nose to rise when the stick goes up."""
    faces = [panel("hud-button", 0, 0, 13, 13, name="off"), panel("button-primary", 0, 0, 13, 13, name="on")]
    return thing("invert", 0, 0, 0, [*faces, text("Y", 0, 0, 6, align="centre", z=-1)], HitBox={"size": [13, 13, 0]}, **TOUCH,
                 InvertJoystickButton={"visON": "./on", "visOFF": "./off"})


def tried():
    """Below and beside what the pads report. Direction pads say where a touch may begin, in pixels of a screen 768 high."""
    places = {
        lever: (-96, -24), throttle: (-76, -24), collective: (-56, -24), sideways: (-18, -41), inverted: (-18, -18),
        lift: (33, -27), stick: (82, -27), tilt: (82, 27),
    }
    begins = {lift: [745, 64, 300, 300], tilt: [10, 410, 300, 300]}
    yield sheet(NIGHT, 60)
    for make, (x, y) in places.items():
        made = make(1)
        made["position"][:2] = x, y
        if make in (lift, stick, tilt, sideways):
            made["scale"] = [.86, .86, 1]
        if make in begins:
            made["DynamicDpad"]["inputScreenRect"] = begins[make]
        yield made
        if make is not inverted:
            yield thing(make.__name__, x, -55.5 if y < 0 else -.5, -2,
                        TextSprite={"font": "fonts/Lato-Bold", "size": 3.6, "anchor": "MiddleCenter", "color": MIST},
                        ControlReadout={"control": f"../{made['name']}"})


write("scenes/pads.json", {"objects": [*gui(), thing("pads", 0, 0, 100, tried(), PadController={})]})
