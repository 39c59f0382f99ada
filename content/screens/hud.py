"""Writes templates/hud.json: what the player sees while driving, but for the arrow to the goal and the controls."""
from kit import *


def plate(name, edge, x, y, w, h, children, **parts):
    return thing(name, x, y, 0, [panel("panel-hud", 0, 0, w, h, z=1), *children], **pinned(edge, x, y, w, h), **parts)


def corner_button(name, sign, edge, x, y, commands):
    return hud_button(name, sign, x, y, commands={**pinned(edge, x, y, 14, 14), **commands})


def camera_switch(position):
    """Invisible switches: the camera goes by these, and the button in the corner turns them on one after another."""
    return thing(position, HitBox={"size": [0, 0, 0]}, ObserverCollider={}, SwitchButton={"defaultState": position == "Back"},
                 CameraPositionCommand={"cameraPosition": position})


def message_icon(sign):
    return thing(sign, 0, 0, 0, [icon(sign, -1.4, 0, 6.8, YELLOW)])


# The time, with the stars where they are lost.
left = text("0:00", -23.5, 2.3, 10.5, name="left")
left["RemainingTime"] = {
    "target": "../target", "caption": "../caption", "sign": "../sign", "bar": "../bar/fill",
    "urgentColor": PALE_RED, "urgentSignColor": RED,
}
time = plate("time", "Top", 0, 47.5, 72, 20, [
    icon("timer", -29, 3.7, 7, MIST, name="sign"), left,
    text("3 stars", 32, 6.1, 3.4, MIST, align="right", bold=False, name="caption"),
    text("0:00", 32, 1.7, 4.6, align="right", name="target"),
    panel("bar-track", 0, -5.3, 66, 3.6, z=.5), bar("bar", 0, -5.3, 66, 3.6),
    *[picture("star-full-small", -31.5 + 22 * i, -5.3, 6.6, z=-1, pixels=72, name=f"star {i + 1}") for i in range(3)],
], ProgressBar={"bar": "./bar", "stars": ["./star 3", "./star 2", "./star 1"]})

speed = plate("speed", "BottomRight", 86, -48, 36, 20, [
    picture("speed-dial", 0, 1.6, 28.34, pixels=351),
    picture("speed-needle", 0, -4.8, 28.3, z=-1, pixels=336, name="needle"),
    text("0", 0, -1.4, 8.4, align="centre", z=-1.5, name="value"),
    text("KM/H", 0, -7, 3.4, MIST, align="centre", bold=False, z=-1.5, name="unit"),
], ShownWithKeys={})
# Where the controls for the mouse take that corner. Between them it would lie over the vehicle's tail.
digits = plate("speed in digits", "Top", 45.5, 50.5, 13, 14, [
    text("0", 0, 1.4, 6.4, align="centre", name="value") | {"TextMirror": {"original": "../../../below/speed/value"}},
    text("KM/H", 0, -4, 3.4, MIST, align="centre", bold=False, name="unit"),
], ShownWithKeys={"shownWithKeys": False})

# For the forgiving aircraft, once it has landed.
wheel_brake = hud_button("BreakButton", "pedal-brake", 41, -28, 16, {
    **pinned("BottomRight", 41, -28, 16, 16), "BreakButton": {}, "EnterKey": [{"key": key} for key in ("Space", "S", "PadB")]})

# After a crash that was forgiven: for how long the next ones are, too. Above the map, as words may hang over the road beside the clock.
shield = thing("shield", 0, 0, 0, [
    panel("panel-hud", 0, 0, 35, 7, z=1), icon("shield", -13.6, 0, 5, YELLOW),
    text("Crashes don't count", 3.5, 1.4, 2.6, MIST, align="centre", bold=False, z=-1, name="caption"),
    panel("bar-track", 3.5, -1.6, 24, 2, z=.5), bar("time", 3.5, -1.6, 24, 2),
], StageObjectAnimation={"animationTime": .3, "animationData": [{}, {"isUsed": True, "ease": "EaseOutExpo", "scaleFrom": [1, 0, 1]}]})
shield["children"][-1] |= {
    "RoundProgress": {"stageObjectAnimation": "."},
    "StageObjectAnimation": {"timeMode": "GameTime", "animationData": [{}, {"isUsed": True, "ease": "Linear", "scaleTo": [0, 1, 1]}]},
}
protection = thing("protection", -86.5, 39.4, 0, [shield], **pinned("TopLeft", -86.5, 39.4, 35, 7),
                   CrashInvulnerabilityIndicator={"roundProgress": "./shield/time", "enablingAnimation": "./shield"})

# In the parking place: how well the vehicle stands, and from where on it is good enough.
required = icon("arrow", 0, 3, 4.6, name="required") | {"rotation": [0, 0, 180]}
parking = plate("parking", "TopRight", 77.5, 7, 53, 12, [
    icon("parking", -20, 0, 8, YELLOW), panel("bar-track", 5, -1.8, 36, 4.6, z=.5),
    panel("bar-fill", -13, -1.8, 36, 4.6, name="bar", anchor="MiddleLeft"), required,
], ParkingIndicator={
    "precisionBar": "./bar", "requiredPrecisionIndicator": "./required", "colorStart": "#FFFFFF", "colorFinish": "#60FFB0"})

# The display copies its label; the model itself is never seen.
label = thing("label", 0, 0, 0, [
    panel("panel-message", 0, 0, 20, 10, z=.5, name="plate"), message_icon("warning"), message_icon("star"), message_icon("flag"),
], TextSprite={"font": "fonts/Lato-Black", "size": 5.4}, Label={}, MessageLabel={
    "icons": ["./warning", "./star", "./flag"], "plate": "./plate", "place": "../place", "placeInRewind": "../place in rewind",
    "others": ["../../hint/border", *(f"../../panels/{panel}" for panel in (
        "beside/map", "beside/chart", "beside/radar",
        "above/fire/plate", "above/patience", "above/drift/slide", "above/coins found", "above/protection",
        "above/comfort/dashboard/indicator left", "above/comfort/dashboard/indicator right"))],
})
label["active"] = False
# Below the vehicle; between the controls for the mouse there is no room, then under the clock.
place = thing("place", 0, 31.5, 0, **pinned("Top", 0, 31.5, 66, 10), EdgeWithKeys={"edge": "Bottom", "margin": [0, 3]})
# Its bar takes the room below.
in_rewind = thing("place in rewind", 0, 34, 0, **pinned("Top", 0, 34, 66, 10))
messages = thing("messages", 0, 0, -20, [label, place, in_rewind],
                 MessageDisplayManager={"label": "./label"}, MessageManager={}, MissionHint={})

ROW = -6.5 # of buttons at the right edge, between the hint with the parking bar below it and the controls

# Offers a rewind, for a while.
rewind = hud_button("turn back", "rewind", 0, 0, commands={
    "StartRewindCommand": {},
    "RewindOnDemandAnimationController": {"stateWithRewindOnDemand": True},
    "StageObjectAnimation": {"animationTime": .3, "animationData": [
        {}, {"isUsed": True, "ease": "EaseOutBack", "scaleFrom": [.01, .01, 1]}]},
})
rewind = thing("rewind", 82, ROW, 0, [rewind], **pinned("Right", 82, ROW, 14, 14))

# While the vehicle stands in a checkpoint; above it, so that the way ahead stays in view.
counter = text("", 0, 26, 20, align="centre", z=-20, name="checkpoint", outline=True)
counter["CheckPointCounter"] = {}

# The round map. What lies beyond its rim sits on it.
MAP = 18


def mark(name, sprite, size, colour=WHITE, **marker):
    made = picture(sprite, 0, 0, size, z=-1, name=name, colour=colour)
    made["GPSMarker"] = {"minimapMarker": True, "modifier": MAP / 2, "minimapMaxDistance": 62, **marker}
    return made


def rival(reach):
    """Like the player's own mark, but red, and larger: it has to be seen behind that."""
    return mark("rival", "marker-player", 7.4, PALE_RED, minimapMaxDistance=reach, applyRotation=True)


town = thing("picture", 0, 0, .5, MeshRenderer={
    "mesh": "shapes/disc", "materials": ["materials/map_picture"]}) | {"scale": [2 * MAP, 2 * MAP, 1]}
marks = thing("marks", 0, 0, -.5, [
    mark("car", "marker-vehicle", 5, startShowFromDistance=62, applyRotation=True),
    mark("next", "marker-next", 5),
    mark("find", "marker-find", 4.4),
    mark("goal", "marker-goal", 7),
    rival(62),
], MapStops={"nextStop": "./next", "find": "./find"}, RivalMark={"mark": "./rival"})


def eye(reach):
    return {"name": "eye", "InvertCamera": {}, "GPSCameraPlayer": {"mapHeigth": 10050}, "DisableFogPerCamera": {}, "Camera": {
        "orthographic": True, "orthographicSize": reach, "nearClip": 10, "farClip": 60, "order": 5,
        "clear": "SolidColor", "background": NAVY, "layers": ["Default"]}}


mini_map = thing("map", -84.5, 16.5, 0, [
    eye(70), town, picture("map-rim", 0, 0, 2 * MAP + 1.6, z=0), marks, picture("marker-player", 0, 0, 6, z=-2),
], GPSMiniMap={"eye": "./eye", "picture": "./picture", "trafficCar": "./marks/car"}, **pinned("Left", -84.5, 16.5, 37.6, 37.6),
    ObserverCollider={"multiColliderTouch": True}, Button={}, ButtonSound={}, OpenMenuCommand={"menuName": "MapMenu"}, HideInRewind={})

# The same for the harbour, where the view is wider, and there are no streets to lead along.
stops = [
    mark("next", "marker-next", 5, minimapMaxDistance=98),
    mark("find", "marker-find", 4.4, minimapMaxDistance=98),
    mark("goal", "marker-goal", 7, minimapMaxDistance=98),
    rival(98),
]
chart = thing("chart", -84.5, 16.5, 0, [
    eye(110), town, picture("map-rim", 0, 0, 2 * MAP + 1.6, z=0),
    thing("marks", 0, 0, -.5, stops,
          MapStops={"nextStop": "./next", "find": "./find", "goal": "./goal"}, RivalMark={"mark": "./rival"}),
    picture("marker-player", 0, 0, 6, z=-2),
], SeaChart={"eye": "./eye", "picture": "./picture"}, **pinned("Left", -84.5, 16.5, 37.6, 37.6), HideInRewind={})

# In the place of the map while somebody is followed.
pointer = picture("radar-pointer", 0, 0, 7, z=-1, name="target")
pointer["MRRadarPointer"] = {"pointerRenderers": ["."]}
radar = thing("radar", -84.5, 16.5, 0, [
    picture("radar", 0, 0, 37.6, z=0), picture("marker-player", 0, 0, 6, z=-2),
    thing("dots", 0, 0, 0, [pointer], MRRadar={
        "pointers": [{"objectType": "TARGET", "pointer": "./target"}], "mapScale": 15, "radarDistance": 8, "face": ".."}),
], **pinned("Left", -84.5, 16.5, 37.6, 37.6))


def sign(name):
    """Between two of them the bar should end."""
    made = picture("white", 0, -5.3, 1, z=-1, name=name)
    made["Sprite"]["scale"] = [round(12 / PIXELS["white"], 3), round(6.4 * 12 / PIXELS["white"], 3)]
    return made


# How far away the followed vehicle is, in the place of the time, which takes that of the coins. Its bar is as long as the way
# there: the dark part grows from the right as the player gets closer.
closeness = thing("turned", 0, -5.3, 0, [
    panel("bar-track", -33, 0, 66, 3.6, z=-.5, name="closeness", anchor="MiddleLeft"),
]) | {"rotation": [0, 0, 180]}
follow = plate("follow", "Top", 0, 47.5, 72, 20, [
    icon("vehicle", -29, 3.7, 7.4, YELLOW, name="car"), icon("boat", -29, 3.7, 7.4, YELLOW, name="boat"),
    text("", -23.5, 2.3, 10.5, name="metres"),
    text("Keep to", 32, 6.1, 3.4, MIST, align="right", bold=False), text("", 32, 1.7, 4.6, align="right", name="wanted"),
    panel("bar-track", 0, -5.3, 66, 3.6, z=.5), panel("bar-fill", 0, -5.3, 66, 3.6, name="fill", color=PALE_RED),
    closeness, sign("far"), sign("near"),
], BarProgress={"bar": "./turned/closeness", "barSprite": "./fill", "colorZones": [
    {"changeValue": .2, "zoneIndicator": "./far", "color": "#FFFFFF"},
    {"changeValue": .6, "zoneIndicator": "./near", "color": PALE_RED},
]})


def clock_plate(clock, size=4.8):
    """In the place of the coins. Where time is limited, the bar grows shorter as it runs out."""
    remaining = thing("remaining", 0, -4.9, 0, [
        panel("bar-track", 0, 0, 17, 2.4, z=.5), bar("bar", 0, 0, 17, 2.4)], TimeProgressBar={"bar": "./bar"})
    return plate("clock", "TopRight", 77.22, 50.5, 20.57, 14, [
        icon("timer", -6.6, .9, 4.6, MIST), text("", 8.8, .9, size, align="right", name="left") | clock, remaining])


follow_clock = clock_plate({"TextMirror": {"original": "../../time/left"}})
patience = thing("patience", 0, 33, 0, [
    panel("panel-hud", 0, 0, 72, 6.4, z=1),
    thing("time", -33, 0, 0, [panel("bar-fill-danger", 0, 0, 66, 2.6, anchor="MiddleLeft")]),
], **pinned("Top", 0, 33, 72, 6.4), RoundProgress={"stageObjectAnimation": "./time"})
patience["children"][-1]["StageObjectAnimation"] = {
    "timeMode": "GameTime", "animationData": [{}, {"isUsed": True, "ease": "Linear", "scaleTo": [0, 1, 1]}]}
followed = picture("goal-arrow", 0, 0, 6.6, name="followed") | {"rotation": [0, 0, 180]}
followed = thing("followed", 0, 0, 0, [followed], TranslatePosition={"guiCamDepthOffset": 250})



def points_plate(name, sign, component, drawn, children=(), clock=False, **parts):
    """In the place of the time, which takes that of the coins: what a mission is scored by. `clock`: another component writes
    the time."""
    points = text("0", -23.5, 2.3, 10.5, name="points")
    next_star = text("", 32, 1.7, 4.6, align="right", name="next") | {
        "children": [text("Next star", 0, 4.4, 3.4, MIST, align="right", bold=False, z=0)]}
    middle = plate("plate", "Top", 0, 47.5, 72, 20, [
        icon(sign, -29, 3.7, 7.4, YELLOW), points, next_star,
        panel("bar-track", 0, -5.3, 66, 3.6, z=.5), bar("bar", 0, -5.3, 66, 3.6), *drawn])
    corner = clock_plate({"Label": {}}, 3.1) if clock else clock_plate({"TextMirror": {"original": "../../../time/left"}})
    settings = {"scores": "./plate/points", "bar": "./plate/bar", "nextStar": "./plate/next", "hidden": ["../time", "../coins"]}
    return thing(name, 0, 0, 0, [middle, corner, *children], **{component: settings | parts})


def small_star(i, share, full=False, y=-5.3):
    return picture("star-full-small" if full else "star-empty-small", -33 + 66 * share, y, 6.6, z=-1, pixels=72, name=f"star {i}")


def key_button(name, sign, edge, x, y, key, command, switch=True, pad=None):
    """With its key in the corner, or the button of a gamepad, where a mission can't do without."""
    keys = [{"key": key}] + ([{"key": f"Pad{pad}"}] if pad else [])
    made = hud_button(name, sign, x, y, 13, {**pinned(edge, x, y, 13, 13), **command, "EnterKey": keys}, switch)
    made["children"].append(key_letter(key, 4.6, 4.4))
    if pad in ("Up", "Down"):
        made["children"].append(
            picture("dpad", 4, 3.8, 5.4, z=-1.2) | {"rotation": [0, 0, 180 if pad == "Down" else 0]} | for_controls("Pad"))
    elif pad:
        made["children"].append(key_letter(pad, 5.4 - .8 * len(pad), 4.4, "Pad"))
    return made


def beside_keys(i):
    """While the buttons with their keys stand in a row, this one stands behind them."""
    return {"EdgeWithKeys": {"edge": "BottomLeft", "margin": [55 + 13.5 * i, 2.5]}}


# Patients want to be driven with care: what the rules ask for has its buttons.
doors = key_button("ChangeDoorButton", "doors", "Right", 67, ROW, "O", {"ChangeDoorCommand": {}}, switch=False, pad="X") | {"active": False}
belt = key_button("seatbelt", "seatbelt", "Right", 97, ROW, "B", {
    "SeatbeltCommand": {}, "AudioSource": {"clip": "sounds/lock", "playOnCreate": False, "is3D": False}}, pad="Back")
del belt["ButtonSound"]  # the buckle has a sound of its own
# A gamepad has the indicators where a lever beside the wheel has them: down for left.
comfort = points_plate("comfort", "heart", "ComfortBar", [small_star(i + 1, share) for i, share in enumerate((.03, .5, .8))], [
    key_button("indicator left", "blinker-left", "BottomLeft", -45, -19.5, "Z",
               {"BlinkersCommand": {"left": True}, **beside_keys(0)}, pad="Down"),
    key_button("indicator right", "blinker-right", "BottomLeft", -30.5, -19.5, "C",
               {"BlinkersCommand": {}, **beside_keys(1)}, pad="Up"),
    belt, doors,
], stars=[f"./plate/star {i}" for i in (1, 2, 3)], objectsToDisableOnCutScene=["../../below/speed"])

# Where it rains. The command turns its sign over, but not the key.
wipers = thing("wipers", 97, ROW, 0, [
    hud_button("button", "wipers", 0, 0, 13, {"WipersCommand": {}, "EnterKey": {"key": "X"}}), key_letter("X", 4.6, 4.4),
], **pinned("Right", 97, ROW, 13, 13), ShowInRain={})

# Slides: the stars so far, and the slide that goes on.
EDGES = (.03, .5, .97)
beat = {"animationTime": .8, "animationData": [{}, {"isUsed": True, "ease": "Linear", "scaleFrom": [1, .8, 1], "scaleTo": [1, 1.2, 1]}]}
won = [
    thing(f"won {n}", 0, -5.3, -1, [
        thing("on", children=[small_star(i + 1, EDGES[i], True, 0) for i in range(n)]) | {"active": False},
    ], StageObjectAnimation=beat)
    for n in (1, 2, 3)]
won = thing("won", children=won, StarsBar={
    "elapsedTime": "../../clock/left", "stars": [{"starAnimation": f"./won {n}", "starOn": f"./won {n}/on"} for n in (1, 2, 3)]})
readout = thing("readout", 0, 0, 0, [
    panel("panel-hud", 0, 0, 63, 15, z=1),
    text("0", 0, 2.4, 8, align="centre", name="points"),
    text("", 0, -4.4, 3.4, YELLOW, align="centre", name="multiplier"),
], GuiTranslateObject={"useLocalPos": True, "delta": True, "hideOrDeltaPos": [0, 50, 0], "hideAtAwake": True, "speed": 4})
slide = thing("slide", 0, 28, 0, [readout], **pinned("Top", 0, 28, 63, 15))
drift = points_plate(
    "drift", "drift", "DriftReadout", [small_star(i + 1, share) for i, share in enumerate(EDGES)] + [won], [slide], clock=True,
    currentPointValueTxt="./slide/readout/points", currentMultiplierTxt="./slide/readout/multiplier", txtObject="./slide/readout",
    greenCol=YELLOW, redCol=PALE_RED, whiteCol=WHITE)

reward = text("", -3.6, -2, 4.4, name="reward") | {"Label": {"scaleToArea": True, "limitBoxSize": [12.6, 20]}}
reward["MissionReward"] = {}

# The car shows Back or Front by itself, as it drives: the way on from both is Bonnet, and the last press leads to Back.
sides = ["Back", "Bonnet", "Center", "Left", "Right"]
views = [{"cameraPosition": side} for side in sides]
views.insert(1, {"cameraType": "Cabin"})


def leaving(name, way, children, aside=0):
    """What goes out of view while the camera swings around the vehicle at the end."""
    return thing(name, 0, 0, 0, children, HUDElementAnimationController={}, StageObjectAnimation={"animationTime": .4, "animationData": [
        {"isUsed": True, "ease": "EaseInExpo", "positionTo": [aside, way, 0]}]})


# These leave to the nearest edge, not with what stands above.
comfort["children"][2:] = [leaving("dashboard", -114, comfort["children"][2:4]), leaving("for passengers", 0, comfort["children"][4:], 50)]
wipers = leaving("in the rain", 0, [wipers], 24)
parking = leaving("in the bay", 20, [parking])

# While the crew works: how much of the fire is left, or how far somebody is helped. It opens in height.
# The controls for the mouse leave the vehicle in view.
rise = {"animationTime": .25, "animationData": [{}, {"isUsed": True, "ease": "EaseOutExpo", "scaleFrom": [1, 0, 1]}]}
fire = thing("fire", 0, 32, 0, [thing("plate", 0, 0, 0, [
    panel("panel-hud", 0, 0, 66, 11, z=1), panel("bar-track", 6, 0, 44, 5, z=.5),
    thing("fire", 0, 0, 0, [icon("flame", -25, 0, 8.4, YELLOW), bar("left", 6, 0, 44, 5)]),
    thing("help", 0, 0, 0, [icon("life-ring", -25, 0, 8, GREEN), bar("done", 6, 0, 44, 5, color=GREEN)]),
], StageObjectAnimation=rise)], **pinned("Top", 0, 32, 66, 11), EdgeWithKeys={"edge": "Bottom", "margin": [0, 3]}, FireBar={
    "bar": "./plate/fire/left", "done": "./plate/help/done", "graphicsAnimation": "./plate",
    "fireSign": "./plate/fire", "helpSign": "./plate/help"})
# In place of the stars' bar: the water comes.
def same_as_time(part, *look, **more):
    return text("", *look, **more, name=part) | {"TextMirror": {"original": f"../../time/{part}"}}


flood = plate("flood", "Top", 0, 47.5, 72, 20, [
    icon("flood", -29, 3.7, 7.4, YELLOW), same_as_time("left", -23.5, 2.3, 10.5),
    same_as_time("caption", 32, 6.1, 3.4, MIST, align="right", bold=False), same_as_time("target", 32, 1.7, 4.6, align="right"),
    panel("bar-track", 0, -5.3, 66, 3.6, z=.5), bar("bar", 0, -5.3, 66, 3.6, "bar-fill-danger"),
], TsunamiBar={
    "bar": "./bar", "timeValue": "../time", "amoutOfScreamsPerLevel": 1.4,
    "audioSource": ".", "screamSounds": [f"sounds/cries-{i}" for i in (1, 2, 3)],
}, AudioSource={"playOnCreate": False, "is3D": False, "volume": .6})

# What there is to do, typed letter by letter.
KINDS = {
    "Info": "info", "Search": "search", "Patrol": "siren", "Accident": "crash", "Drowning": "swimmer", "Fire": "flame",
    "SinkingBoat": "sinking-boat", "Emergency": "warning", "Rescue": "life-ring", "Hospital": "hospital", "Finish": "flag",
    "HurryUp": "timer",
}
signs = [icon(sign, -21.5, 0, 6.6, NIGHT, z=-1, name=kind) for kind, sign in KINDS.items()]
# Below the map, over the road that the vehicle has passed; what lies ahead stays in view.
# Where the controls for the mouse take that room, it stands beside the road.
hint = thing("hint", 76.67, 24, -15, [thing("border", 0, 0, 0, [
    panel("panel-message", 0, 0, 56, 20, z=1), panel("segment-on", -21.5, 0, 9.6, 9.6),
    *signs, text("", -15.2, -.6, 3.6, name="words"),
], StageObjectAnimation=rise)], **pinned("TopRight", 76.67, 24, 56, 20), EdgeWithKeys={"edge": "BottomLeft", "margin": [3.37, 34.5]},
    AudioSource={"playOnCreate": False, "is3D": False, "volume": .5},
    HintsManager={
        "hintBorder": "./border", "hintBorderText": "./border/words", "sounds": ["sounds/message"], "maxNumOfLettersInLine": 19,
        "icons": [{"hintType": kind, "icon": f"./border/{kind}"} for kind in KINDS],
    })

found = text("0", 9, 0, 4.6, YELLOW, align="right", name="count") | {
    "Label": {"scaleToArea": True, "limitBoxSize": [10.7, 20]}, "DisplayItemCount": {"displayFormat": "+{0}"}}

panels = thing("panels", 0, 0, 0, [
    leaving("above", 46, [
        corner_button("pause", "pause", "TopLeft", -97, 50.5, {
            "OpenMenuCommand": {"menuName": "PauseMenu"}, "HideInRewind": {"atOnce": True}}),
        plate("goal", "Top", -56.5, 50.5, 35, 14, []), # the arrow and the distance come with the arrows themselves
        time,
        thing("coins", children=[plate("plate", "TopRight", 77.22, 50.5, 20.57, 14, [
            picture("coin", -6.4, -2, 5), text("Reward", 0, 3.6, 3.4, MIST, align="centre", bold=False), reward,
        ], ShowElementWithReward={})]),
        corner_button("camera", "camera", "TopRight", 97, 50.5, {"ToggleView": {"views": views}, "EnterKey": {"key": "V"}}),
        # Only where the server allows it.
        hud_button("hide all", "cross", 97, 38.5, 8.4, {**pinned("TopRight", 97, 38.5, 8.4, 8.4), "DisableGuiCameraButton": {}}),
        thing("coins found", 77.22, 39, 0, [panel("panel-hud", 0, 0, 20.57, 8, z=1), picture("coin", -7.3, 0, 5), found],
              **pinned("TopRight", 77.22, 39, 20.57, 8), CollectedCoinsDisplay={"displayCount": "./count"}),
        digits, flood, fire, parking, protection, rewind, follow, follow_clock, patience, comfort, drift, wipers,
    ]),
    leaving("below", -26, [speed, wheel_brake]) | {"SpeedMeter": {"diskArrow": "./speed/needle", "speedValue": "./speed/value"}},
    leaving("beside", 0, [mini_map, chart, radar], -45),
    followed,
], HideBehindMenus={}, **fades_in_rewind(), FollowIndicator={
    "barProgress": "./above/follow", "metres": "./above/follow/metres", "wanted": "./above/follow/wanted",
    "roundProgressDistance": "./above/patience",
    "carIndicator": "./followed", "carSign": "./above/follow/car", "boatSign": "./above/follow/boat",
    "shown": ["./above/follow", "./above/clock", "./followed"], "hidden": ["./above/time", "./above/coins"],
})
cameras = thing("cameras", 0, 200, 0, [camera_switch(position) for position in [*sides, "Front"]], SwitchButtonGroup={})

hud = thing("hud", 0, 0, 100, [panels, cameras, counter, messages, hint])
write("templates/hud.json", hud)
