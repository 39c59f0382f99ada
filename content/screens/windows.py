"""A scene to try the GUI in: ./play windows. Writes scenes/windows.json."""
from kit import *

first = window("First", [
    panel("panel", 0, -7, 100, 106, z=2),
    text("Dispatch", 0, 34, 10, bottom=SHADE, align="centre"),
    button("Next", 0, 14, 80, 17, "Next window", "next", primary=True, commands={"OpenMenuCommand": {"menuName": "Second"}}),
    button("Ask", 0, -5, 80, 14, "Open a popup", "warning", commands={"OpenMenuCommand": {"menuName": "Popup"}}),
    thing("sound", 0, -26, 0, [
        icon("sound", -34, 0, 8.5, MIST), text("Siren", -26, 0, 5.4),
        button("on", 7, 0, 22, 14, "On", size=4.6, centred=True, switch=True, defaultState=True),
        button("off", 31, 0, 22, 14, "Off", size=4.6, centred=True, switch=True),
    ], SwitchButtonGroup={}),
    button("More", 0, -52, 80, 12, "What no screen needs yet", centred=True, size=4.4, commands={"OpenMenuCommand": {"menuName": "Third"}}),
], isDefault=True)

second = window("Second", [
    panel("panel", 0, 0, 130, 80, z=2),
    text("Vehicles", 0, 31, 10, bottom=SHADE, align="centre"),
    *[thing(f"card {i}", -42 + 42 * i, -1, 0, [
        panel("panel-raised", 0, 0, 38, 40, z=1),
        icon(sign, 0, 5, 16, YELLOW if i == 1 else WHITE), text(words, 0, -12, 4.4, align="centre"),
    ], MenuElement={}, StageObjectAnimation={"animationTime": .3, "startDelay": .06 * i, "animationData": [
        {}, {"isUsed": True, "ease": "EaseOutBack", "scaleFrom": [.01, .01, 1], "scaleToType": "CurrentScale"}]})
      for i, (sign, words) in enumerate([("siren", "Ambulance"), ("star", "Patrol car"), ("boat", "Rescue boat")])],
    button("Back", -42, -31, 40, 13, "Back", "back", commands={"MenuBackCommand": {}}),
], edge="Right", animationMode="ChildrenSequentialOnlyEnable")

lamp = {state: thing(state, 0, 0, 0, [icon("siren", 0, 0, 12, colour)]) for state, colour in (("dark", STEEL), ("lit", YELLOW))}
third = window("Third", [
    panel("panel", 0, 0, 190, 84, z=2),
    thing("wheel", 0, 16, -1, HitBox={"size": [180, 34, 0]}, ObserverCollider={}, SlideList={
        "visibleArea": [180, 34], "createBlockingColliders": False, "slideMode": "Wheel", "movementBounds": "Rotation", "scale": True,
        "elementMargin": 2,
    }, ListElementClipping={}),
    thing("vehicles", 0, 16, -1, [
        thing(name, 0, 0, 0, [vehicle(name, 0, 0, 38)],
              BoundsObject={"boundsMode": "BoundsRelative", "boundsSize": [40, 30, 0]}, ListElement={})
        for name in VEHICLES
    ], ListManager={"list": "../wheel"}),
    thing("pulse", -70, -20, 0, [icon("star", 0, 0, 12, YELLOW)], Poping={"CanPoping": True}),
    thing("lamps", -40, -20, 0, list(lamp.values()), DeluxeLightAnim={"lightOff": "./dark", "lightOn": "./lit"}),
    thing("sign", 12, -20, 0, [panel("panel-message", 0, 0, 56, 14), text("Road closed", 0, 0, 5.4, align="centre")],
          GuiTranslateObject={"useLocalPos": True, "hideOrDeltaPos": [0, -80, 0], "delta": True, "showAnimAtAwake": True}),
    thing("level", -58, -36, -1, [
        panel("bar-track", 0, 0, 44, 5, z=.5), picture("lever-knob", 0, 0, 9, pixels=144, name="knob"),
        text("0", 26, 0, 4.4, name="value") | {"SliderText": {}},
    ], HitBox={"size": [52, 12, 0]}, ObserverCollider={}, DragSlider={"sliderHandle": "./knob"},
        BoundsObject={"boundsMode": "BoundsRelative", "boundsSize": [40, 5, 0]}),
    button("Speak", 18, -36, 40, 12, "Speak", centred=True, commands={
        "SpeakCommand": {"bubble": "bubble", "text": "The bridge is open again."},
        "AnchorToOtherObject": {"anchorTag": "Speaker"},
        "InGameButton": {},
    }),
    button("Unlock", 70, -35, 40, 13, "Unlock", "lock", commands={"OpenMenuCommand": {"menuName": "UnlockLevel"}}),
    button("Back", 70, -20, 40, 13, "Back", "back", commands={"MenuBackCommand": {}}),
])
around = thing("around", 0, 0, 90, Frame={"atlas": ATLAS, "picture": "focus-ring", "width": 100, "height": 100},
               StretchBorderToScreen={"margin": [2, 2]})

# It speaks where the speaker stands.
speaker = thing("speaker", 0, 50, 5) | {"tag": "Speaker"}
slides = {"animationTime": .4, "actionOnAwake": "Rewind", "animationData": [
    {}, {"isUsed": True, "ease": "EaseOutBack", "scaleFrom": [.01, .01, 1]}]}
sways = {"animationTime": 1, "wrapMode": "PingPong", "animationData": [
    {"isUsed": True, "positionFrom": [0, -.6, 0], "positionTo": [0, .6, 0]}]}
bubble = thing("bubble", 0, 0, 5, [
    thing("sway", 0, 0, 0, [
        panel("panel-message", 0, 0, 40, 14, name="border"), text("", 0, 0, 5.4, align="centre", name="words"),
    ], StageObjectAnimation=sways),
], StageObjectAnimation=slides, MessageBubble={
    "border": "./sway/border", "font": "./sway/words", "offscreenAnimation": ".", "idleAnimation": "./sway", "margin": [100, 70]})

popup = window("Popup", [
    panel("panel-message", 0, 0, 90, 50, z=2),
    text("A call from the harbour", 0, 14, 6.4, align="centre"),
    text("Two people are on the breakwater.", 0, 4, 4.4, MIST, align="centre", bold=False),
    button("Later", -21, -13, 38, 13, "Later", centred=True, commands={"CloseMenuCommand": {"menuName": "Popup"}}),
    button("Go", 21, -13, 38, 13, "Go", size=5.4, centred=True, primary=True, commands={"CloseMenuCommand": {"menuName": "Popup"}}),
], edge="Bottom", z=10, windowType="PopupWindow")



def video(menu, words, component):
    """Asks for a video before it opens a level."""
    return window(menu, [
        panel("panel", 0, 0, 100, 60, z=1), text(words, 0, 16, 6.4, align="centre", name="title"),
        text("a short video", 0, 7, 4.4, MIST, align="centre", bold=False),
        button("not now", -22, -15, 40, 14, "Not now", centred=True, commands={"CloseMenuCommand": {"menuName": menu}}),
        button("watch", 22, -15, 40, 14, "Watch", "play", primary=True, size=5.4),
    ], z=20, windowType="PopupWindow", parts={
        component: {"videoButton": "./watch"} | ({"missionName": "./title"} if component == "UnlockLevel" else {})})


def note(menu, words):
    return window(menu, [
        panel("panel-message", 0, 0, 100, 44, z=1), text(words, 0, 8, 5.4, align="centre"),
        button("fine", 0, -9, 40, 14, "All right", centred=True, commands={"CloseMenuCommand": {"menuName": menu}}),
    ], z=10, windowType="PopupWindow")


videos = [
    video("UnlockLevel", "UNLOCK MISSION", "UnlockLevel"),
    video("SkipLevel", "Skip this mission for", "SkipLevel"),
    note("VideoAdNotAvailableMenu", "There is no video just now"),
    note("VideoAdCanceledMenu", "The video was not watched to its end"),
]

scene = [
    {"name": "Main Camera", "tag": "MainCamera", "position": [-2, 2.6, -8], "rotation": [4, 12, 0],
     "Camera": {"fieldOfView": 52, "layers": ["-GUI", "-GUIInvisible"]}, "AudioListener": {}},
    {"name": "Sun", "rotation": [25, 40, 0], "Light": {}},
    {"template": "models/yard"}, {"template": "models/van", "rotation": [0, 150, 0]},
    *gui(dimmer("dimmer", 20), first, second, third, around, speaker, bubble, popup, *videos),
    {"name": "DimmManager", "DimmManager": {
        "dimmMenus": [{"menuName": "Popup", "dimmerLayer": "Popup"}], "dimmers": [{"dimmLayer": "Popup", "dimmer": "dimmer"}]}},
    {"name": "frame rate", "FrameRateBox": {}},
]
write("scenes/windows.json", {"objects": scene})
