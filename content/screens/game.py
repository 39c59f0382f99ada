"""Writes scenes/game.json: what every mission needs beside its scenery."""
from kit import *
from looking import binoculars
from scripts import CONTENT
from texts import read_missions


# Under everything else: a touch ends the swing of the camera after a mission.
end_animation = thing("EndGameAnimation", 0, 0, 290, HitBox={"size": [214, 120, 0]}, ObserverCollider={},
                      EndGameAnimation={}, LastPicture={})

# A drag beside all buttons looks around; through the binoculars it turns them.
SCREEN = {
    "HitBox": {"size": [430, 430, 0]},
    "ObserverCollider": {"multiColliderTouch": True, "isMultitouch": True, "cancelOnExitCollider": False},
}
look_around = thing("look around", 0, 0, 300, **SCREEN, CameraFreeMove={"wheelStep": .12}, ControllerFreeMoveCamWrapper={})

# Darkens the game under a menu, and keeps touches away from it, for screens that are no windows of their own.
background = thing("BackgroundMenu", 0, 0, 60, HitBox={}, ObserverCollider={}, MenuWindow={
    "guiZPosition": 60, "windowType": "PopupWindow", "defaultPlacementData": {"defaultOffscreenMargin": [0, 60]},
}, children=[
    # The picture of a story's end, when there is one.
    thing("picture", 0, 0, 20, MeshRenderer={
        "mesh": "shapes/square", "materials": ["materials/story_background"], "castsShadows": False,
    }) | {"scale": [284, 160, 1]},
])

# The arrow to the goal, on its plate of the HUD.
arrow = {"template": "templates/waypoint_arrow", "parts": {"plate": {
    **pinned("Top", -56.5, 50.5, 35, 14, center=(-56.5, 50.5)),
    "HideBehindMenus": {},
    "HideInRewind": {},
    "WaypointArrowPlate": {"back": "hud/panels/above/goal"},
}}}

# How far machines see. Flights and searches through binoculars have the full distance on all of them.
far = [path.name.split(".")[0] for path in sorted((CONTENT / "Levels/Marvoss").glob("*.json")) if '"Aircraft/' in path.read_text()]
for number, lines in read_missions().items():
    step = 0
    for word, _ in lines:
        step += word == "then"
        if word == "search":
            far.append(f"level{number:02}{' abc'[step]}".strip())
view = {
    "ChangeCameraParamsOnTargetPerformance": {"cameraClassParameters": [
        {"devicePerformance": "Slow", "distance": 150},
        {"devicePerformance": "Medium", "distance": 400},
        {"devicePerformance": "Fast", "distance": 700},
    ]},
    "SetDrawDistanceToFPS": {"levelDrawDistances": [
        {"levelModeData": {"levelName": name}, "drawDistance": 700, "forceDistanceOnAllQuality": True} for name in far]},
}

# The route over the town's streets: arrows on the road, and a ribbon that the mini-map's camera sees with the map.
guidance = {
    "name": "Guidance",
    "HideWhenBinocularsActive": {},
    "GuidanceStateRecorder": {},
    "TrafficGPS": {
        "useTrafficPoints": True, "closestPointSearchDistance": 30,
        "destinationTargets": ["hud/panels/beside/map/marks/goal", "map/MapMenu/surface/goal"],
        "arrival": 7, "departure": 60, "leftGoal": 15,  # metres from the target where the arrows end, and where they begin again
        "calledBackAfter": 8,  # metres beyond a missed corner
        "turning": 70,  # metres of a detour for which they don't turn round in the street
    },
    "GPSArrows": {
        "arrowPrefab": "templates/road_arrow", "gpsArrowPoosSize": 15, "distanceBetweenArrows": 4,
        "baseArrowColor": YELLOW, "highlightArrowColor": "#FFF6D8",
    },
    "children": [
        {"name": "ribbon", "MeshRenderer": {"materials": ["materials/route"], "castsShadows": False}, "GPSPath": {"halfWidth": 4}},
    ],
}

# The dark sheet behind each window.
DIMMED = {
    "PauseMenu": "Background",
    "MapMenu": "Background",
    "Settings": "Background",
    "CongratulationsMenu": "Popup",
    "GameMode": "Popup",
    "EndScreenCurrencyEnoughMenu": "Popup",
    "EndScreenCurrencyNotEnoughMenu": "Popup",
    "CrashCurrencyMenu": "Popup",
    "ContinueCurrencyMenu": "Popup",
    "CrashVideoAdMenu": "Popup",
    "ContinueVideoAdMenu": "Popup",
    "AutoAdPopup": "Popup",
    "RatePopup": "Popup",
    "StoryMenu": "Background",
    "MissionDescription": "Background",
    "Tutorial_1": "Background",
    "Tutorial_2": "Background",
}
SCREENS = [
    "hud",
    "driving_controls",
    "end_screen",
    "pause_menu",
    "time_rewind",
    "map_menu",
    "settings_menu",
    "difficulty",
    "store_in_game",
    "rate_popup",
    "story_menu",
    "mission_description",
    "comic",
    "tutorials",
    "loading_menu",
    "debug_mode",
]

# How the outside camera follows the vehicle; from where it does, the settings of each vehicle say.
FOLLOWS = {
    "CarCameras": {"rotationDampening": 4, "targetPositionDampening": 5, "distanceDamping": 5},
    # Backwards it shows the way up to the next wall, and stays before that.
    "ViewBehind": {"farthest": 15, "foresight": 2, "pace": .4, "beforeWall": 1.6, "overlooked": 1.5},
    # It rises where a wall leaves it no room, and where a truck hides what stands before it.
    "CameraRise": {"squeezed": .5, "staysUp": 1, "fromAbove": 72, "fromStraightAbove": 86, "seenBehind": 2.5, "drivingOn": 1.1,
                   "overRoof": 40, "truck": 3.5, "slow": 5, "beforeBumper": 3.5, "foresight": .3},
    # It turns to a crash, to people who are helped and to fires.
    "CameraAttention": {"standing": .4, "settled": .4, "leaving": .8,
                        "crashLooks": [[65, 24], [90, 24], [115, 24], [65, 40], [90, 40], [115, 40], [140, 30], [40, 55], [90, 65],
                                       [160, 30], [20, 45], [160, 50], [20, 70]],
                        "personLooks": [[60, 20], [85, 20], [35, 24], [110, 24], [60, 40], [0, 45]],
                        "fireLooks": [[25, 18], [10, 16], [40, 18], [60, 20], [0, 35], [40, 35]]},
    # What stands between it and the vehicle becomes transparent.
    "KeptInSight": {"beside": .5, "overPeople": 2},
    # Wherever it looks from, it keeps before walls.
    "ObstaclesCheck": {"patience": .5, "distanceDampeningSpeed": 10, "collisionLayerMask": ["Default", "Camera"],
                       "cameraColliders": ["./behind", "./left", "./right"]}}

# The driver's view, the mirrors, and the camera at the roadside.
SEES = {"farClip": 700, "layers": ["-GUI", "-GUIInvisible", "-WaypointArrows", "-Overlay"]}
mirror = lambda name, angle: {"name": name, **SKY, "Camera": {
    "fieldOfView": angle, "nearClip": .1, "farClip": 75, "order": -5,
    "layers": ["-GUI", "-GUIInvisible", "-WaypointArrows", "-Overlay"]}}
cabin = {
    "name": "Cabin",
    "CabinCamera": {
        "cabCam": "./eyes", "mirrorCameras": {"leftMirror": "./left", "rightMirror": "./right", "middleMirror": "./middle"}},
    "children": [
        {"name": "eyes", "tag": "MainCamera", "Camera": {"fieldOfView": 62, "nearClip": .05, **SEES}, **SKY, "InvertCamera": {}, **view},
        mirror("left", 30), mirror("right", 30), mirror("middle", 13),
    ],
}
roadside = {"name": "Roadside Camera", "tag": "MainCamera", "Camera": {"fieldOfView": 38, **SEES}, **SKY,
            "InvertCamera": {}, "ActionCameraController": {}}

scene = [
    {"name": "Main Camera", "tag": "MainCamera", "Camera": {"fieldOfView": 52, **SEES}, **SKY,
     "AudioListener": {}, **FOLLOWS, "InvertCamera": {}, **view,
     "children": [
         {"name": "behind", "position": [0, 0, -1]},
         {"name": "left", "position": [-1, 0, 0]},
         {"name": "right", "position": [1, 0, 0]},
     ]},
    {"name": "GameManager",
     "MissionRun": {"unitToKm": 3.6, "bulletTimeDuration": 1},
     "PenaltyStateRecorder": {}, "CrashHandling": {}, "StuckVehicle": {},
     "AddCurrencyRewardAtEndOfGame": {"doubleRewardButton": "end_screen/EndGameMenu/won/double reward"},
     "SettingsLoader": {}},
    {"name": "GameStateRecorder", "GameStateRecorder": {}},
    {"name": "GhostManager", "GhostManager": {"recordOnStart": True, "saveOnGameFinish": True}, "ServerConnect": {}},
    {"name": "AutoAdvertMenu", "AutoAdvertMenu": {"timeUntilAdLabel": "store/AutoAdPopup/countdown"}},
    {"name": "MineManager", "MineManager": {}},
    {"name": "WaypointManager", "WaypointManager": {}, "PointsOfInterestManager": {"allowGameFinishOnLastPoint": True}},
    {"name": "Growth", "Growth": {}},
    cabin, roadside, *gui(end_animation, look_around, binoculars, background, *dimming(**DIMMED)), arrow, guidance,
    *({"template": "templates/" + name} for name in SCREENS),
]
cards = json.loads((CONTENT / "atlases/promotion.json").read_text())["pictures"]
scene.append(thing("promotion", 0, 0, 40, [
    thing(card["name"], 0, -52.97, 0, Sprite={"atlas": "atlases/promotion", "picture": card["name"], "scale": [1.875, 1.875]},
          HitBox={"size": [113.75, 14.06, 0]}, ObserverCollider={}) for card in cards],
    ShowInMode={"objects": [{"appID": card["name"], "collider": f"./{card['name']}"} for card in cards]}))
write("scenes/game.json", {"objects": scene})
