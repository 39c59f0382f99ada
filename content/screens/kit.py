"""Parts of a screen, as the objects of a scene file. All measures are GUI units: 120 high, origin in the centre, y up.
Smaller z is nearer. Use no other colours than these."""

import json
import re

from scripts import CONTENT, FLEET, write

NIGHT, NAVY, SLATE, STEEL = "#0D1B29", "#14273A", "#1D3449", "#2B4A66"
WHITE, MIST, SHADE = "#F4F8FB", "#A9BDCF", "#C9D8E4"
YELLOW, RED, PALE_RED, BROWN, BLUE = "#FFC51F", "#E5352B", "#FF8A80", "#5A3B00", "#3FA9FF"
GREEN, ORANGE = "#00FF00", "#FF8A1E"  # what to drive through next, and what can be found
ATLAS = "atlases/ui"
PIXELS = {each["name"]: each["width"] for each in json.loads((CONTENT / "atlases/ui.json").read_text())["pictures"]}

VEHICLES = {each["type"]: (each["name"], each["model"]) for each in FLEET}  # the names are in English in texts.json


def thing(name, x=0, y=0, z=0, children=(), **parts):
    """An object; parts are its components by class, or a template."""
    made = {"name": name, "layer": "GUI", "position": [round(x, 2), round(y, 2), round(z, 2)]}
    made.update(parts)
    if children:
        made["children"] = list(children)
    return made


def panel(picture, x, y, w, h, z=0, name="panel", **more):
    return thing(name, x, y, z, Frame={"atlas": ATLAS, "picture": picture, "width": round(w * 10, 1), "height": round(h * 10, 1), **more})


def picture(sprite, x, y, w, h=None, z=-0.5, colour=None, name=None, pixels=None):
    """Pictures have 12 pixels a unit; `pixels` is the width of this one, if it is of another atlas."""
    scale = w * 12 / (pixels or PIXELS[sprite])
    more = {"color": colour} if colour else {}
    return thing(name or sprite, x, y, z, Sprite={"atlas": ATLAS, "picture": sprite, "scale": [round(scale, 3)] * 2, **more})


def vehicle(name, x, y, w, z=-.5, **more):
    """Its picture, w wide."""
    return thing(name, x, y, z, Sprite={"atlas": "atlases/vehicles", "picture": name, "scale": [round(w * 12 / 640, 3)] * 2, **more})


def english(words):
    """What an English player reads in their place."""
    lines = (CONTENT / "texts.json").read_text().splitlines()
    for line in lines:
        if line.strip().startswith(f'"{words}":'):
            return line.split('": "')[1].split('"')[0]
    raise KeyError(f"content/texts.json has no line for {words}")


def missions_of(name):
    """"16 to 20"."""
    first = list(VEHICLES).index(name) * 5 + 1
    return f"{first} to {first + 4}"


HIGH = 660  # as a window that is three times as high as wide


def sheet(colour, z, x=0, w=430, y=0, h=HIGH):
    """Covers the height of the screen, also of an upright one, and its width up to two screens side by side."""
    return thing("sheet", x, y, z, Sprite={"atlas": ATLAS, "picture": "white", "scale": [round(w * 1.5, 2), h * 1.5], "color": colour})


def fade(x, w, z=2):
    """Night at the left end x and beyond, nothing at the right one."""
    soft = {"mesh": "shapes/fade", "materials": ["materials/night"]}
    return thing("fade", 0, 0, z, [thing("soft", x + w / 2, scale=[w, HIGH, 1], MeshRenderer=soft), sheet(NIGHT + "F0", 0, x - 54, 108)])


def bar(name, x, y, w, h, sprite="bar-fill", **frame):
    """Its length is its x scale."""
    fill = panel(sprite, 0, 0, w, h, name="fill", anchor="MiddleLeft", **frame)
    fill["BarFill"] = {"width": w * 10}
    return thing(name, x - w / 2, y, 0, [fill])


def icon(sprite, x, y, size, colour=WHITE, z=-0.5, name=None):
    return picture("icon-" + sprite, x, y, size, z=z, colour=colour, name=name)


def text(words, x, y, size, top=WHITE, bottom=None, align="left", bold=True, z=-0.5, name=None, **more):
    """"{W}" is the key that has this place on an English keyboard: the player reads what is printed on theirs."""
    anchor = {"left": "MiddleLeft", "centre": "MiddleCenter", "right": "MiddleRight"}[align]
    keys = {"PrintedKeys": {}} if re.search(r"\{[A-Z]\}", words) else {}
    return thing(name or words or "text", x, y, z, TextSprite={
        "text": words, "font": "fonts/Lato-" + ("Black" if bold else "Bold"), "size": size, "anchor": anchor, "color": top,
        "bottomColor": bottom or top, **more}, **keys)


def label(made, width=None):
    """A text that the game fills in, shrunk where it would be wider."""
    made["Label"] = {"scaleToArea": True, "limitBoxSize": [width, 20]} if width else {}
    return made


def button(name, x, y, w, h, label="", sign="", primary=False, size=None, z=-1, centred=False, commands=None, switch=False,
           note="", left=None, conditional=False, on="button-primary", **more):
    """A face for up, one for down, what stands on them, and what it does. `commands` are components by class; `left` is where sign and
    label begin; `conditional`: there are conditions among the commands; `on`: how a switch looks then."""
    begin = -w / 2 + 5.5 if left is None else left
    size = size or (8 if primary and note else 7 if primary else 5.4)
    kind = "primary" if primary else "secondary"

    def face(state, lower, look):
        colour = NIGHT if "primary" in look else WHITE
        inside = []
        left = begin
        signs = min(h * .56, 11)
        if sign:
            at = 0 if not label or centred else left + signs / 2 - 1
            inside.append(icon(sign, at, .6 - lower, signs, colour))
            left += signs + 2
        if label:
            middle = (2.6 if note else .1) - lower
            inside.append(text(label, 0 if centred else left, middle, size, colour, align="centre" if centred else "left", name="label"))
        if note:
            inside.append(text(note, left, -4.4 - lower, 3.6, BROWN if primary else MIST, bold=False, name="note"))
        return thing(state, 0, 0, 0, [panel(look, 0, 0, w, h, name="face")] + inside)

    widget = "SwitchButton" if switch else "ConditionalButton" if conditional else "Button"
    enter = {"EnterKey": {}} if primary else {}
    return thing(name, x, y, z, [face("up", 0, f"button-{kind}"), face("down", .5, f"button-{kind}-pressed" if not switch else on)],
                 HitBox={"size": [w, h, 0]}, ObserverCollider={},
                 **{widget: {
                     "buttonAnimationType": "StageObjectEnabling", "buttonStates": {"stateUp": "./up", "stateDown": "./down"}, **more}},
                 ButtonSound={}, **enter, **(commands or {}))


def give_up_button(x, y, w, words="Again to give up", size=5.4, key=None, commands=None, **more):
    """Asks before giving up, since a player who presses Escape most of all wants to pause. `key` is its cap."""
    made = button("give up", x, y, w, 14, "Give up", commands=commands, **more)
    at = -w / 2 + 3 if key else 0
    question = thing("question", 0, 0, -2, [
        panel("button-secondary", 0, 0, w, 14),
        text(words, at, .1, size, YELLOW, align="left" if key else "centre", name="question"),
    ]) | {"active": False}
    for each in (made, question) if key else ():
        each["children"].append(key)
    return made | {"EnterKey": [{"key": name, "question": "./question"} for name in ("Escape", "Menu")],
                   "children": made["children"] + [question]}


def for_controls(*controls):
    """Shows something only while the player uses "Keys", "Pad" or "Screen", which includes the mouse."""
    return {"ShowElementForControls": {"controls": list(controls)}}


ON_GROUND, IN_AIR = ("Car", "Boat", "Binoculars"), ("Airplane", "Jet", "Helicopter")


def for_steering(*setups):
    """Shows something only while the player's vehicle is steered so, by the names in controls.py. In the menu it is a car."""
    return {"ShowElementForSteering": {"setups": list(setups)}}


def ways_to_climb(pulling, pushing):
    """Two texts for pilots, of which one is shown, by how the stick climbs."""
    return [pulling | {"ShowElementWithInvertedStick": {"stateWithInvertedStick": False}}, pushing | {"ShowElementWithInvertedStick": {}}]


def drive_on_button(*place, **more):
    """The button to drive on, on which pilots read that they fly on."""
    made, flying = (
        button("drive on", *place, words, sign, primary=True, **more)
        for words, sign in (("Drive on", "steering-wheel"), ("Fly on", "flight-stick")))
    for face, other in zip(made["children"], flying["children"]):
        plate, *inside = face["children"]
        face["children"] = [plate, thing("on the ground", children=inside, **for_steering(*ON_GROUND)),
                            thing("in the air", children=other["children"][1:], **for_steering(*IN_AIR))]
    return made


def key_cap(name, x, y, w, controls="Keys"):
    """The key that presses the button it stands on, while keys are in use."""
    return thing("key", x, y, -1, [panel("key", 0, 0, w, 7.6), text(name, 0, .3, 3.8, NIGHT, align="centre")], **for_controls(controls))


def key_caps(key, pad, x, y, w):
    """The same, and the gamepad's button in its place while one is in use."""
    return [key_cap(key, x, y, w), key_cap(pad, x, y, 10, "Pad")]


def key_letter(key, x, y, controls="Keys"):
    """In the corner of a small button, while keys are in use, or a gamepad."""
    words = f"{{{key}}}" if controls == "Keys" else key
    return text(
        words, x - .5, y - .5, 3, align="centre", z=-1.2, name="letter of the key",
        outline=True,  # it is read on yellow, too
    ) | for_controls(controls)


# These keys of the throttle also press a button that lets the player drive, and are still held afterwards.
THROTTLE = [{"key": key, "isKeptDown": True} for key in ("Up", "W")]


def price_button(name, x, y, w, h, words="Buy", price=None, left=None, **more):
    """A yellow one with a coin before its price, which is a component by class."""
    made = button(name, x, y, w, h, words, primary=True, size=7, left=left if left is not None else -w / 2 + 9, **more)
    for lower, face in zip((0, .5), made["children"]):
        at = face["children"][-1]["position"][0] + 3.8 * len(words) + 9
        cost = text("0", at + 5, .1 - lower, 7, NIGHT, name="price") | {"Label": {"textFormat": "IntCommaSeparated"}} | (price or {})
        face["children"] += [icon("coin", at, .6 - lower, 7.6, NIGHT), cost]
    return made


def advert_place(variant, x, y, size=14):
    """Where the publisher may show an icon."""
    return thing("advert place", x, y, -1, DrawBounds={"size": [size, size, 0]}, AdvertIconPlacement={"iconVariant": variant})


DIFFICULTIES = {"Normal": "Normal", "Fun": "Fun", "Kids": "Easy", "Baby": "Invincible"}

# On every camera that shows the sky: the publisher's rules can take it from slow machines. Without a rule it stays.
SKY = {"DisableSkyboxOnDevices": {"disabledPerformanceClass": "None"}}


def while_chosen(difficulty, made):
    """Shown while missions are that hard."""
    return made | {"ShowElementWithDifficulty": {"stateWithDifficulty": True, "difficultiesActive": [difficulty]}}


def difficulty_button(x, y, w, h, left=None):
    """Names the chosen difficulty, and opens the window of all."""
    made = button("difficulty", x, y, w, h, "Normal", "timer", left=left, note="Difficulty",
                  commands={"OpenMenuCommand": {"menuName": "GameMode"}})
    for face in made["children"]:
        label = face["children"].pop(-2)
        label["position"][1] -= .6  # the button is low
        face["children"][-1]["position"][1] += 1
        for difficulty, words in DIFFICULTIES.items():
            size = min(label["TextSprite"]["size"], 1.28 * w / len(words))  # a long word is smaller
            shown = {"name": difficulty, "TextSprite": label["TextSprite"] | {"text": words, "size": size}}
            face["children"].append(while_chosen(difficulty, label | shown))
    return made


def hud_button(name, sign, x, y, size=14, commands=None, switch=False, z=0, **more):
    """A button over the street, yellow while it is pressed or on, also while another finger steers. `commands` are components by class."""
    def face(state, look, colour, lower=0):
        return thing(state, 0, 0, 0, [panel(look, 0, 0, size, size, name="face"), icon(sign, 0, -lower, size * .58, colour)])

    widget = {"buttonAnimationType": "StageObjectEnabling", "buttonStates": {"stateUp": "./up", "stateDown": "./down"}, **more}
    return thing(name, x, y, z, [face("up", "hud-button", WHITE), face("down", "hud-button-pressed", NIGHT, .5)], **{
        "HitBox": {"size": [size, size, 0]}, "ObserverCollider": {"multiColliderTouch": True},
        "SwitchButton" if switch else "Button": widget, "ButtonSound": {}, **(commands or {})})


def row(name, sign, y, children, **parts):
    return thing(name, 0, y, 0, [icon(sign, -79, 0, 8.5, MIST), text(name, -71, 0, 5.4), *children], **parts)


def slider_row(name, sign, y, **slider):
    """Ten segments between minus and plus. `slider` is the component that takes the value."""
    at = [-9 + 8 * i for i in range(10)]
    return row(name, sign, y, [
        button("less", -22, 0, 14, 13, sign="minus"), button("more", 76, 0, 14, 13, sign="plus"),
        *[panel("segment-off", x, 0, 6.8, 9) for x in at],
        *[panel("segment-on", x, 0, 6.8, 9, z=-.5, name=f"segment {i}") for i, x in enumerate(at)],
    ], ElementsBar={"elements": [f"./segment {i}" for i in range(10)]}, ElementsBarSlider={"buttons": ["./more", "./less"]}, **slider)


def pinned(edge, x, y, w, h, center=(0, 0)):
    """Keeps a panel of the HUD at its distance from an edge, whatever the screen's shape. The place is that at 16:9, the
    center counts from its object."""
    return {"HitBox": {"center": [*center, 0], "size": [w, h, 0]}, "PanelScaler": {
        "SetLocalPosition": True, "HookPanelTo": edge, "Margin": [round(320 / 3 - abs(x) - w / 2, 2), round(60 - abs(y) - h / 2, 2)]}}


def slide(edge):
    """Comes in from beyond an edge of the screen to where it stands, and leaves to the same side. There it counts as larger than
    any screen, which it would still touch otherwise, and take the clicks at its edge."""
    return {"StageObjectAnimation": {"animationTime": .35, "boundsObject": ".", "animationData": [{
        "isUsed": True, "ease": "EaseOutExpo", "positionFromType": "ScreenEdgeOutside", "positionFromEdge": edge}]},
        "BoundsObject": {"boundsMode": "BoundsRelative", "boundsSize": [430, 430, 0]}}


def window(name, children, edge="Right", z=50, parts=None, **settings):
    """A menu window. Elements for the whole screen are placed around its middle; where that is narrower than `width`, all is smaller."""
    return thing(name, 0, 0, z, children, HitBox={}, ObserverCollider={},
                 MenuWindow={"guiZPosition": z, "width": 208, **settings}, **slide(edge), **(parts or {}))


def fades_in_rewind():
    """Hides it during a rewind, when only the street is seen. Quickly: the rewind's own panels take these places."""
    gone = {"isUsed": True, "ease": "Linear", "alphaFromType": "CurrentAlpha", "alphaTo": 0,
            "fontAlphaFromType": "CurrentAlpha", "fontAlphaToTop": 0, "fontAlphaToBot": 0}
    return {"MakeSpriteTransparentWithGameRecorderState": {"stateTransparent": "Rewinding"},
            "StageObjectAnimation": {"animationTime": .06, "animationData": [{}, {}, {}, {}, gone, {}, gone]}}


def dimmer(name, z, alpha="C7"):
    """A dark sheet over all that stands behind z."""
    made = thing(name, 0, 0, z, MeshRenderer={"mesh": "shapes/square", "materials": ["materials/dimmer"]},
                 Dimmer={"colorsDimm": [NIGHT + alpha], "colorsTransparent": [NIGHT + "00"]})
    made["scale"] = [430, HIGH, 1]
    return made


def dimming(**menus):
    """Dark sheets behind the pages, behind popups and over everything, and the manager that shows them. menus: the sheet behind
    each window."""
    places = {"Background": (65, "C7"), "Popup": (30, "C7"), "Everything": (5, "C7"), "TotalBlack": (4, "FF")}
    return [
        *(dimmer(f"dimmer {layer}", *place) for layer, place in places.items()),
        {"name": "DimmManager", "DimmRateMe": {}, "DimmManager": {
            "dimmMenus": [{"menuName": name, "dimmerLayer": layer} for name, layer in menus.items()],
            "dimmers": [{"dimmLayer": layer, "dimmer": f"dimmer {layer}"} for layer in places],
        }},
    ]


def gui(*children):
    """The GUI's camera, the observer that hands touches on, and the manager that plays music and the GUI's sounds."""
    camera = {"name": "GUI Camera", "position": [0, 0, -100],
              "Camera": {"orthographic": True, "orthographicSize": 60, "farClip": 500, "order": 10, "clear": "Depth", "layers": ["GUI"]},
              "ScreenChangeHandler": {}, "LeastScreenWidth": {}}
    observer = {"name": "DragObserver", "DragObserver": {"Cam": "GUI Camera", "LayerMask": ["GUI"], "RayDepth": 450}, "MouseHover": {}}
    # Around the button that keys or a gamepad have chosen.
    highlight = panel("focus-ring", 0, 0, 10, 10, name="highlight")
    highlight["ButtonHighlightController"] = {
        "boarderScaleFactor": 20, "addScaleFactor": 20, "speed": 8, "highlightSwitchSound": "Proximity"}
    # The first source plays the music; the others take turns with the sounds, so their number must be odd.
    audio = {"name": "AudioManager", "AudioSource": [{"playOnCreate": False, "is3D": False}] * 6, "AudioManager": {}}
    return [camera, observer, audio, highlight, *children]
