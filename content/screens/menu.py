"""Writes the scene of the menus, scenes/menu.json: the yard with the main menu and the missions."""
from birds import flock
from flags import flags
from homecoming import ambulance, woman
from kit import *

DIM = "#7189A0"  # what can't be played


def balances():
    """The player's stars and coins, over all pages on which they count."""
    stars = text("0 / 0", 14.4, 0, 4.8, align="right", name="count")
    stars["StarCounter"] = {}
    coins = label(text("0", 11, 0, 4.8, align="right", name="coins won"))
    coins["Label"] = {"textFormat": "IntCommaSeparated", "scaleToArea": True, "limitBoxSize": [15.6, 20]}
    coins |= {"DisplayItemCount": {}, "DisplayCurrencyCount": {}}
    return thing("balances", 0, 0, 45, [
        thing("stars", 54.6, 50.6, 0, [panel("panel-raised", 0, 0, 36, 10), picture("star-full-small", -12, 0, 6.6, pixels=72), stars]),
        thing("coins", 88.5, 50.6, 0, [panel("panel-raised", 0, 0, 29, 10), picture("coin", -8.5, 0, 6.6), coins],
              HitBox={"size": [29, 13, 0]}, ObserverCollider={},
              Button={"buttonAnimationType": "None"}, ButtonSound={}, OpenMenuCommand={"menuName": "Shop"}),
    ], ShowElementOnMenu={"menuNames": ["Play", "Levels", "Garage"]})


# Main menu
play = button("Play", -66, 9.5, 62, 21, "Play", "play", primary=True, note="Mission", left=-27,
              commands={"SetGameModeCommand": {}, "ContinueCommand": {"notes": ["./up/note", "./down/note"], "offersVehicle": True}})
for face in play["children"]:
    face["children"][-1]["TextSprite"]["size"] = 4.2
    label(face["children"][-1], 42)

# In two looks: the second one shows when the server says so.
looks = [
    thing(f"look {i}", 0, 0, -2, [icon(sign, -22.6, .6, 7.84), text(words, -16.7, .1, 5.4)])
    for i, (sign, words) in enumerate((("flag", "Missions"), ("star", "All 75 missions")))]
looks[0]["children"].append(
    text("", 27, .1, 4.4, MIST, align="right", name="won") | {"MissionCountForCurrentGameMode": {"title": "."}})
looks[1]["active"] = False
missions = button("Missions", -66, -10.5, 62, 14, commands={
    "OpenMenuCommand": {"menuName": "Levels"}, "ChooseNextVehicleCommand": {"onlyIfLocked": True}})
missions["Variants"] = missions.pop("Button") | {"ButtonVariants": [f"./{look['name']}" for look in looks], "VariantType": "MISSIONS"}
missions["children"] += looks


def next_vehicle():
    """At the right end of the garage's button: what the player saves for, on yellow when there are coins enough."""
    def price(name, colour, *behind):
        cost = text("0", 22, -3.8, 3.9, colour, align="centre", z=-1, name="price") | {
            "Label": {"textFormat": "IntCommaSeparated"}, "DisplayIAPCurrencyCost": {}}
        return thing(name, 0, 0, 0, [*behind, cost])
    pictures = thing("pictures", 21, 1.9, -1, [
        thing(name, Sprite={"atlas": "atlases/vehicles_tiny", "picture": name, "scale": [.975, .975]}) for name in VEHICLES])
    return thing("next vehicle", 0, 0, -2, [
        pictures,
        price("saving", MIST, picture("coin", 13, -3.8, 4)),
        price("enough", NIGHT, panel("segment-on", 20, 0, 19, 12), icon("coin", 13, -3.8, 4, NIGHT, z=-1)),
    ])


garage = button("Garage", -66, -26.5, 62, 14, "Garage", "garage", commands={"OpenMenuCommand": {"menuName": "Garage"}, "NextVehicleOffer": {
    "offer": "./next vehicle", "pictures": "./next vehicle/pictures", "saving": "./next vehicle/saving", "enough": "./next vehicle/enough",
    "prices": [f"./next vehicle/{look}/price" for look in ("saving", "enough")]}})
garage["children"].append(next_vehicle())
main = window("Play", [
    fade(-106.7, 143.4),
    text("TREVALO", -97, 41, 17, bottom=SHADE),
    picture("chevrons", -90.6, 28.6, 12.8, pixels=1152), text("Rescue driving", -81.5, 28.6, 4.8, MIST, bold=False),
    play,
    missions,
    # Below the stars, which are fewer there.
    *[while_chosen(difficulty, thing(f"stars of {difficulty}", 54.6, 41.4, 0, [
        panel("panel-raised", 0, 0, 36, 6.4), text(f"on {DIFFICULTIES[difficulty]}", 0, 0, 3.9, MIST, align="centre", bold=False),
    ])) for difficulty in ("Fun", "Kids", "Baby")],
    garage,
    button("Settings", -81.75, -42.5, 30.5, 14, sign="settings", commands={"OpenMenuCommand": {"menuName": "Settings"}}),
    button("Quit", -50.25, -42.5, 30.5, 14, sign="exit", commands={"CloseGameCommand": {}}),
    thing("more games", 0, 0, 0, [button("More games", 71, -50.5, 62, 13, "More games", "star", commands={"ShowMoreGamesCommand": {}})],
          ShowElementWithMoreGamesAvailable={}),
    *[advert_place("MenuScenePlayMenu", 93.5 - 17 * i, -34, 15) for i in range(3)],
], edge="Left", isDefault=True)


# Missions: the button that is copied for each, a page of five for each vehicle, and a strip that leads to them.
def stars(count, sprite):
    return [picture(sprite, -6.72 + 6.72 * i, 0, 6, pixels=72, z=-.1 * i) for i in range(count)]


time = label(text("0:00", -24.5, -3, 3.6, MIST, bold=False, z=-1, name="time"))
time["children"] = [text("Best", -8, 0, 3.6, MIST, bold=False, z=0)]
distance = label(text("0.00", -50, -3, 3.6, MIST, bold=False, z=-1, name="distance"))
distance["children"] = [text("km", 8, 0, 3.6, MIST, bold=False, z=0)]
reward = label(text("0", 46, 0, 3.9, z=-1, name="reward"))
reward["children"] = [picture("coin", -3.5, 0, 5, z=0)]
mission = thing("mission", 0, 0, 0, [
    thing("open", 0, 0, 0, [
        panel("panel-raised", 0, 0, 138, 13.2), icon("play", 63, 0, 7, "#7FA0BF"),
        thing("empty", 29, 0, -.5, stars(3, "star-empty-small")),
    ]),
    thing("locked", 0, 0, 0, [
        panel("panel-locked", 0, 0, 138, 13.2), icon("lock", 63, 0, 7, DIM),
        panel("panel-locked", -4.7, 0, 127, 12, z=-3, color="#FFFFFF90"),
    ]),
    thing("next", 0, 0, -.2, [panel("panel-selected", 0, 0, 138, 13.2), icon("play", 63, 0, 7, YELLOW)], EnterKey={}),
    label(text("0", -59.5, 0, 7, align="centre", z=-1, name="number")),
    label(text("Task", -50, 2.5, 4.4, z=-1, name="task")),
    distance,
    time,
    *[thing(f"stars {i}", 29, 0, -1.2, stars(i, "star-full-small")) for i in (1, 2, 3)],
    reward,
    icon("check", 45, 0, 5.4, YELLOW, z=-1, name="tick"),
    text("Coming soon", -50, -3, 3.6, MIST, bold=False, z=-4, name="soon"),
    thing("pressed", 0, 0, -5, [panel("panel-raised", 0, 0, 138, 13.2, color="#FFFFFF60")]),
], HitBox={"size": [138, 13.2, 0]}, ExtendedObserverCollider={"movementDistanceClose": 3},
    BoundsObject={"boundsMode": "BoundsRelative", "boundsSize": [138, 13.2, 0]},
    MissionButton={
        "buttonAnimationType": "StageObjectEnabling", "buttonStates": {"stateDown": "./pressed"},
        "stars": ["./stars 1", "./stars 2", "./stars 3"], "stateParent": ["./locked", "./open", "./open"],
        "levelNumber": "./number", "levelTime": "./time", "description": "./task", "distance": "./distance", "reward": "./reward",
        "tick": "./tick", "nextMark": "./next", "comingSoon": "./soon",
    }, ButtonSound={})
mission["active"] = False


def card(i, name):
    """What stands beside a vehicle's missions: how many are won, or its price."""
    stars = text("0 / 15", 4, -19.5, 4.8, align="centre", name="stars")
    stars["StarCounter"] = {"vehicleType": name}
    stars["children"] = [picture("star-full-small", -12, 0, 6.4, z=0, pixels=72)]
    count = [text("0/5", -5, -26, 3.9, align="right", name="missions"), text("missions", -3.5, -26, 3.9, MIST, bold=False, name="of them")]
    price = []
    if i > 0:  # the first one is everybody's
        cost = text("0", -4, -20.5, 5.4, name="price") | {
            "Label": {"textFormat": "IntCommaSeparated"}, "DisplayIAPCurrencyCost": {"itemID": f"unlock_{name}"}}
        price = [picture("coin", -9, -20.5, 6.4), cost]
    return thing(f"card {name}", 0, 0, 0, [
        panel("panel", 0, 0, 64, 73), vehicle(name, 0, 13.5, 58),
        text(VEHICLES[name][0], 0, -10.5, 7.4, align="centre"), thing("open", 0, 0, 0, [stars, *count]), thing("locked", 0, 0, 0, price),
        text(f"Vehicle {i + 1} of {len(VEHICLES)}", 0, -32, 3.6, MIST, align="centre", bold=False),
    ], HitBox={"size": [64, 73, 0]}, ObserverCollider={}, BoundsObject={"boundsMode": "BoundsRelative", "boundsSize": [64, 73, 0]},
        MissionCountForSpecifiedVehicle={
            "stateUnlocked": "./open", "spriteText": "./open/missions", "stateLocked": "./locked",
            "vehicleType": name, "VehicleIndex": i})


def tab(i, name):
    face = lambda state, look: thing(state, 0, 0, 0, [panel(look, 0, 0, 12.6, 15), vehicle(name, 0, .5, 10.8)])
    locked = thing("shade", 0, 0, -2, [panel("panel-locked", 0, 0, 12, 14.4, color="#FFFFFF80"), icon("lock", 3.6, -4.6, 4, DIM, z=-.1)])
    return thing(f"tab {name}", (i - 7) * 13.85, 0, 0, [
        face("up", "panel-raised"), face("down", "panel-selected"), locked],
        HitBox={"size": [13.8, 15, 0]}, ObserverCollider={},
        SwitchButton={"buttonAnimationType": "StageObjectEnabling", "buttonStates": {"stateUp": "./up", "stateDown": "./down"}},
        ButtonSound={})


names = list(VEHICLES)
levels = window("Levels", [
    sheet("#1A3146", 20), fade(-106.7, 213.4, z=19),
    button("Back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}),
    text("Missions", -85, 50.6, 9, bottom=SHADE), difficulty_button(7, 50, 46, 13), advert_place("CommonSceneLevelsMenu", -30, 50.5, 12),
    thing("list", 34, 5, -1, HitBox={"size": [147, 75.2, 0]}, ObserverCollider={}, SlideList={
        "visibleArea": [240, 75.2], "matchColliderToVisibleArea": False, "createBlockingColliders": False, "softBoundsLimit": 1.02},
          SlideListElementHider={}),
    thing("missions", 34, 5, -1, [mission, *[card(i, name) for i, name in enumerate(names)]], MissionListManager={
        "list": "../list", "elementMargin": [0, 1.8], "listElement": "./mission", "images": [f"./card {name}" for name in names]}),
    thing("vehicles", 0, -47, -1, [tab(i, name) for i, name in enumerate(names)], SwitchButtonGroup={}, VehicleStrip={
        "list": "../list", "tabs": [{"button": f"./tab {name}", "shade": f"./tab {name}/shade"} for name in names]}),
])


def standing(model, x, z, yaw):
    return {"template": f"models/{model}", "position": [x, 0, z], "rotation": [0, yaw, 0],
            "children": [{"template": "templates/ground_shadow"}]}


def swings(part, seconds, *turns):
    """In even steps."""
    return {"path": f"who/{part}", "target": "Rotation", "keys": [
        {"time": round(seconds * i / (len(turns) - 1), 3), "value": list(turn) + [0]} for i, turn in enumerate(turns)]}


def alive(who, x, z, yaw, length, *tracks):
    clip = {"name": "idle", "length": length, "loop": True, "tracks": list(tracks)}
    return {"name": who, "position": [x, 0, z], "rotation": [0, yaw, 0], "ClipPlayer": {"clips": [clip], "playOnStart": clip},
            "children": [{"template": f"models/person_{who}", "name": "who"}]}


def walks(who, x, z, way, seconds):
    """To and fro between two places, `way` metres east of each other."""
    turn, steps = .6, int(seconds / .5)
    swing = lambda side: [((28 if i % 2 else -28) * side if 0 < i < steps else 0, 0, 0) for i in range(steps + 1)] * 2
    track = lambda target, *keys: {"path": "who", "target": target, "keys": [{"time": t, "value": [*value, 0]} for t, value in keys]}
    return alive(
        who, x, z, 0, 2 * seconds,
        track("Position", (0, (0, 0, 0)), (seconds, (way, 0, 0)), (2 * seconds, (0, 0, 0))),
        track("Rotation", (0, (0, 90, 0)), (seconds - turn, (0, 90, 0)), (seconds, (0, 180, 0)),
              (seconds + turn, (0, 270, 0)), (2 * seconds - turn, (0, 270, 0)), (2 * seconds, (0, 90, 0))),
        *[swings(part, 2 * seconds, *swing(side))
          for part, side in (("leg_left", 1), ("leg_right", -1), ("arm_left", -1), ("arm_right", 1))])


yard = [
    {"name": "Main Camera", "tag": "MainCamera", "position": [-9.4, 1.5, 18], "rotation": [-3, 12.5, 0],
     "Camera": {"fieldOfView": 44, "layers": ["-GUI", "-GUIInvisible", "-Overlay"]}, **SKY, "CoveredCamera": {"menus": ["Levels"]}},
    {"name": "Sun", "rotation": [25, 40, 0], "Light": {}},
    {"template": "models/yard"},
    standing("classic", -5.2, 26.2, 238), standing("fire_engine", 1.5, 37, 186), ambulance(), woman(),
    # Somebody waves, others go to and fro, gulls pass.
    alive("rescuer", -1.3, 28.6, 205, 2.4, swings("arm_left", 2.4, (0, 0, 150), (0, 0, 168), (0, 0, 140), (0, 0, 168), (0, 0, 150))),
    walks("man", -9, 35.5, 8.5, 8), flags(["#D8321F"], (11, 0, 44, 8.8)), flock((2, 9, 52), (-4, 13, 66)),
    # Of stone until the last mission is open.
    {"template": "models/trophy", "position": [3.3, 0, 31.8], "rotation": [0, 215, 0],
     "parts": {"cup": {
         "MeshRenderer": {"materials": ["materials/cup_stone"]},
         "ShowElementWithCarrerCompleted": {"normalMaterial": "materials/cup_gold", "dissabledMaterial": "materials/cup_stone"},
     }},
     "children": [{"template": "templates/ground_shadow", "BlobShadow": {"width": 1.1, "length": 1.1}}]},
    {"name": "cast", "ShowElementOnMenu": {"menuNames": ["Credits"]}, "children": [
        {"template": f"models/person_{who}", "position": [x, 0, z], "rotation": [0, yaw, 0]}
        for who, x, z, yaw in (
            ("rescuer", 0, 30, 205), ("woman", .8, 29.8, 205), ("grandpa", 1.5, 30, 210), ("child", 2, 29.2, 215), ("man", 2.5, 30.2, 215),
        )]},
]
# The dark sheet behind each window.
DIMMED = {
    "Settings": "Background",
    "CommonCurrencyEnoughMenu": "Popup",
    "CommonCurrencyNotEnoughMenu": "Popup",
    "Consent": "Popup",
}
SCREENS = [
    "settings_menu",
    "loading_menu",
    "difficulty_menu",
    "consent",
    "credits",
    "store",
    "more_games",
]
scene = [
    {"name": "Backgrounds", "children": yard}, # away while the garage is seen
    {"name": "ears", "AudioListener": {}},
    {"name": "experiments", "VariantsManager": {"ExperimentsTable": ["Play/Missions"], "type": "menu"}},
    *gui(*dimming(**DIMMED), main, levels, balances(), *({"template": "templates/" + name} for name in SCREENS)),
]
next(o for o in scene if o.get("name") == "GUI Camera")["LeastScreenWidth"] = {"width": 212}  # all of it has to be seen
write("scenes/menu.json", {"objects": scene})
