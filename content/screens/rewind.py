"""Writes templates/time_rewind.json: the window in which the player rewinds, and the button that offers it while
driving. The street stays in view."""
from kit import *

LEFT, RIGHT, LOW = -65, 65, -47.5
AFTER_CRASH = {"ShowElementAfterCrash": {}}


def held(name, sign, x, direction, *keys, slider="../slider"):
    """Moves time while it is held, the faster the longer."""
    made = button(name, x, LOW, 17, 14, sign=sign, centred=True, commands={"MoveRecordingCommand": {
        "direction": direction, "moveSpeed": .15, "dragSlider": slider, "startsAfter": .6}})
    arrow = icon("arrow", 0, .3, 3.6, NIGHT) | {"rotation": [0, 0, 90 if direction == "Decreasing" else -90]}
    made["children"].append(thing("key", 6.2, 5, -1, [panel("key", 0, 0, 6, 6), arrow], **for_controls("Keys", "Pad")))
    return made | {"EnterKey": [{"key": key} for key in keys]}


def grows(seconds=.25, **more):
    return {"StageObjectAnimation": {"animationTime": seconds, "animationData": [
        {}, {"isUsed": True, "ease": "EaseOutBack", "scaleFrom": [.01, .01, 1]}], **more}}


# What the handle covers of the way is yellow. The star is where it went wrong.
handle = thing("handle", 0, 0, -2, [picture("lever-knob", 0, 0, 11.4, pixels=144), icon("steer-buttons", 0, .6, 8, NIGHT, z=-1)])
slider = thing("slider", 0, LOW, -1, [
    panel("bar-track", 0, 0, RIGHT - LEFT + 4, 5, z=.5, name="track"), bar("bar", 0, 0, RIGHT - LEFT + 4, 5),
    *[picture("white", LEFT + (RIGHT - LEFT) * i / 6, 0, .7, colour=STEEL, z=-.5, name="tick") | {"scale": [1, 3.4, 1]}
      for i in range(1, 6)],
    icon("crash", RIGHT - .5, 0, 8.6, RED, z=-1) | AFTER_CRASH, handle,
], HitBox={"size": [RIGHT - LEFT + 12, 16, 0]}, ObserverCollider={},
    DragSlider={"sliderHandle": "./handle", "currentValueBar": "./bar"}, GameRewindSliderBinding={"startsAfter": .6},
    BoundsObject={"boundsMode": "BoundsRelative", "boundsSize": [RIGHT - LEFT, 5, 0]})

why = label(text("Turn back time", -36, 52.2, 6.4), 58)
why["RewindReason"] = {}
rewound = text("0.0 s", 48, 49.6, 8.4, align="right", name="seconds")
rewound["RewoundTime"] = {}

def once_turned_back(name, made):
    """Shown after the first step back, since there is no way forward before."""
    return thing(name, 0, 0, 0, [thing("shown", 0, 0, 0, [made], **grows())],
                 RewindPanelAnimationController={"playButtonAnimation": "./shown"},
                 StageObjectAnimation={"animationTime": .25, "animationData": [{}]})


forward = held("forward", "forward", 79.5, "Increasing", "Right", "D", slider="../../../slider")
replay = button("replay", -71, -28.5, 38, 14, "Watch", "play", left=-14, commands={
    "MoveRecordingCommand": {"PlayWithDisableGUI": True, "dragSlider": "../../../slider"}})

go_on = drive_on_button(58, -27, 64, 17, note="in slow motion", left=-28, size=7.4, commands={
    "StopRewindCommand": {"stopMethod": "BulletTime", "timeToReact": 1}, **grows()})
go_on["EnterKey"] = [{}, *THROTTLE]
go_on["children"] += key_caps("Enter", "A", 23.2, .6, 13)
# Where a player who is still driving doesn't click.
give_up = give_up_button(0, 0, 36, "Again to\ngive up", 4.6, key_cap("Esc", 10.5, .6, 10), left=-15,
                         commands={"FinishCrashHandlingCommand": {"result": "EndGame"}, **AFTER_CRASH})

panels = thing("panels", 0, 0, 0, [
    thing("headline", 0, 0, 0, [
        panel("panel-hud", 0, 49.5, 104, 16, z=1), icon("rewind", -43.5, 49.5, 8.4, YELLOW),
        why, rewound, text("Hold left, or drag the bar back", -36, 46, 3.6, MIST, bold=False) | for_controls("Keys", "Pad"),
        text("Drag the bar, or hold the arrows", -36, 46, 3.6, MIST, bold=False) | for_controls("Screen"),
    ], **pinned("Top", 0, 49.5, 104, 16, center=(0, 49.5))),
    thing("timeline", 0, 0, 0, [
        panel("panel-hud", 0, LOW, 180, 19, z=1), slider, held("back", "rewind", -79.5, "Decreasing", "Left", "A"),
        once_turned_back("way forward", forward), once_turned_back("film", replay), go_on,
    ], **pinned("Bottom", 0, LOW, 180, 19, center=(0, LOW))),
    thing("end", -86, 49.5, 0, [give_up], **pinned("TopLeft", -86, 49.5, 36, 14)),
    hud_button("view", "camera", 97, 49.5, z=-2, commands={
        **pinned("TopRight", 97, 49.5, 14, 14),
        "ToggleView": {"views": [{"cameraPosition": side} for side in ("Back", "Right", "Center", "Left")]},
        "EnterKey": {"key": "V"},
    }),
], RewindPanelAnimationController={"playButtonAnimation": "./timeline/drive on"},
    StageObjectAnimation={"animationTime": .25, "animationData": [
        # From out of the picture, where the HUD is just going.
        {"isUsed": True, "ease": "EaseOutExpo", "positionFrom": [0, -120, 0]}]})

menu = window("TimeRewind", [panels], windowType="IndependentWindow", width=0)
# It is there at once; its panels come in. A touch beside them looks around.
del menu["HitBox"], menu["ObserverCollider"], menu["StageObjectAnimation"], menu["BoundsObject"]
write("templates/time_rewind.json", thing(
    "time rewind", children=[menu], RewindMenuController={}, TurnedTimeSound={},
    AudioSource={"clip": "sounds/winding", "loop": True, "playOnCreate": False, "is3D": False, "ignoreListenerPause": True}))
