"""Writes what is seen while the game loads: scenes/loading.json at the start of the program, and the window
"Loading" before a mission, templates/loading_menu.json."""
from kit import *

def drift():
    """Chevrons that go on to the right without an end: after 24 units they look the same."""
    move = {"isUsed": True, "ease": "Linear", "positionFrom": [54, 8, 8], "positionTo": [78, 8, 8]}
    return picture("chevrons", 54, 8, 240, z=8, pixels=1152, colour="#FFFFFF1A") | {
        "StageObjectAnimation": {"animationTime": 1.2, "wrapMode": "Loop", "actionOnAwake": "Play", "animationData": [move]}}


def background():
    return [sheet("#21405A", 10), fade(-106.7, 213.4, z=9), drift()]


def car(name=None):
    shown = {"atlas": f"atlases/vehicles/{name}"} if name else {}
    return thing("vehicle", 50, 8, 5, Sprite={"scale": [round(112 * 12 / 1040, 3)] * 2, **shown})


def title(name):
    return thing("title", 0, 0, 0, [
        car(name), text("TREVALO", -91, 18, 17, bottom=SHADE), text("Rescue driving", -90, 5, 6.4, MIST, bold=False)])


loading = window("Loading", [
    *background(),
    thing("details", 0, 0, 0, [
        car(), label(text("Mission", -91, 26, 13, bottom=SHADE, name="mission")), label(text("Task", -91, 11, 6.4, name="task")),
        icon("timer", -88.5, -1, 5.6, MIST), label(text("Target", -83.5, -1, 4.4, MIST, name="target")),
    ], MissionSummary={"mission": "./mission", "task": "./task", "target": "./target", "vehicle": "./vehicle"}),
    title("ClassicAmerican") | {"active": False},
    panel("bar-track", 0, -42, 182, 5, z=1),
    thing("bar", -91, -42, 0, [
        panel("bar-fill", 0, 0, 182, 5, name="fill", anchor="MiddleLeft") | {"BarFill": {"width": 1820}},
    ]) | {"scale": [0, 1, 1]},
    thing("tip", -93, -50, 0, [
        panel("panel-raised", 0, 0, 20, 8, name="bubble", anchor="MiddleLeft"),
        text("", 4, 0, 4.4, MIST, bold=False, name="words"),
    ], HintsBox={"border": "./bubble", "hintFont": "./words", "bubblePaddingSize": [80, 30]}),
    label(text("0 %", 91, -50, 4.4, align="right", name="percent")),
], z=5, windowType="IndependentWindow", parts={"LoadingScreen": {
    "details": "./details", "title": "./title", "bar": "./bar", "percent": "./percent"}})
write("templates/loading_menu.json", thing("loading_menu", children=[loading]))

start = [
    {"name": "ApplicationInitializer", "ApplicationInitialization": {}},
    *gui(*background(), title("ClassicAmerican")),
]
start = [o for o in start if o["name"] != "AudioManager"]  # the music begins in the menu
start[1]["tag"] = "MainCamera"
start[1]["Camera"] |= {"clear": "SolidColor", "background": NIGHT}
start[1]["AudioListener"] = {}
write("scenes/loading.json", {"objects": start})
