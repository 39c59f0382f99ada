"""Writes scenes/garage.json, which is there beside the menu: a hall with a turntable for every vehicle, and the window over it."""
import collections
import math
import struct

from kit import *
from scripts import read_model

PAINTS = ["#FFC51F", "#F26A1B", "#2FA05A", "#1F56A8"]  # beside each vehicle's own
FIELD = 40  # degrees, up and down
TOP = .3   # of the turntable


def numbers(model, accessor):
    info, data = model
    a = info["accessors"][accessor]
    view, kind = (
        info["bufferViews"][a["bufferView"]],
        {"SCALAR": 1, "VEC3": 3, "VEC4": 4}[a["type"]] * {5123: "H", 5125: "I", 5126: "f"}[a["componentType"]],
    )
    size, start = struct.calcsize(kind), view.get("byteOffset", 0) + a.get("byteOffset", 0)
    return [struct.unpack_from("<" + kind, data, start + i * view.get("byteStride", size)) for i in range(a["count"])]


def own_colour(name):
    """That of most of its bodywork, where it is lightest."""
    model = read_model(name)
    area, shades = collections.Counter(), collections.defaultdict(list)
    for part in (part for mesh in model[0]["meshes"] for part in mesh["primitives"]):
        if "material" not in part or model[0]["materials"][part["material"]]["name"] != "gloss":  # colliders have none
            continue
        places, colours = (numbers(model, part["attributes"][each]) for each in ("POSITION", "COLOR_0"))
        corners = [corner for corner, in numbers(model, part["indices"])]
        for a, b, c in zip(corners[::3], corners[1::3], corners[2::3]):
            red, green, blue, _ = colours[a]
            light = max(red, green, blue)
            if light > 9000:
                shade = round(red / light, 1), round(green / light, 1), round(blue / light, 1)
                to_b, to_c = ([q - p for p, q in zip(places[a], places[end])] for end in (b, c))
                area[shade] += math.hypot(*(to_b[i - 2] * to_c[i - 1] - to_b[i - 1] * to_c[i - 2] for i in range(3)))
                shades[shade].append((red, green, blue))
    most = sorted(shades[area.most_common(1)[0][0]], key=max)
    light = [c / 65535 for c in most[-max(1, len(most) // 20)]]
    return "#" + "".join(f"{round(255 * (c * 12.92 if c < .0031308 else 1.055 * c ** (1 / 2.4) - .055)):02X}" for c in light)


def look_at(model):
    """(low corner, high corner, the wheels) in the game's axes."""
    info, _ = read_model(model)
    low, high, wheels = [math.inf] * 3, [-math.inf] * 3, []
    for node in info["nodes"]:
        if node["name"].startswith("wheel_") or node["name"] == "wheel_front":
            wheels.append(node["name"])
        if node["name"].startswith("collider_"):
            continue
        x, y, z = node.get("translation", [0, 0, 0])
        for part in info["meshes"][node["mesh"]]["primitives"]:
            box = info["accessors"][part["attributes"]["POSITION"]]
            corners = [
                (-box["max"][0] - x, box["min"][1] + y, box["min"][2] + z),
                (-box["min"][0] - x, box["max"][1] + y, box["max"][2] + z),
            ]
            low, high = [min(a, b) for a, b in zip(low, corners[0])], [max(a, b) for a, b in zip(high, corners[1])]
    return low, high, wheels


lengths = {}


def box(x, y, z, w, h, d, material):
    return {"name": "box", "position": [x, y, z], "scale": [w, h, d],
            "MeshRenderer": {"mesh": "shapes/box", "materials": [f"materials/{material}"]}}


def exhibit(i, name, model):
    """The vehicle, and where the camera stands for it. Neighbours come from opposite sides."""
    low, high, wheels = look_at(model)
    length, width, height = high[2] - low[2], high[0] - low[0], high[1] - low[1]
    lengths[name] = round(length, 1)
    away = (.82 * length + .57 * width + .4 * height) / (.62 * 2 * math.tan(math.radians(FIELD / 2)) * 16 / 9)
    turn, tilt = math.radians(35), math.radians(13)
    aim = height * .42 - away * .045
    eye = [away * math.cos(tilt) * math.cos(turn), aim + away * math.sin(tilt), away * math.cos(tilt) * math.sin(turn)]
    side, afloat = 1 if i % 2 else -1, not wheels
    # The ground shadow would fall on the vehicle's own collider.
    parts = [{"template": f"models/{model}", "name": "model", "position": [0, round(-low[1], 2), 0],
              "parts": {"collider_body": {"active": False}}}]
    if afloat:  # it rests in a cradle
        parts += [box(0, .1, round(length * z, 2), round(width * .8, 2), .5, .3, "hall_pillar") for z in (-.22, .22)]
        parts[0]["position"][1] += .2
    parts.append({"template": "templates/ground_shadow", "BlobShadow": {"width": round(width * 1.2, 2), "length": round(length * 1.2, 2)}})
    vehicle = {"name": name, "position": [0, TOP, 0], "children": parts, "GarageVehicle": {
        "vehicleType": name, "defaultColor": own_colour(model), "cameraAnchor": f"stage/eyes/{name}",
        "wheels": [f"./model/{wheel}" for wheel in wheels], "wheelsAnimDir": side, "carHiddenZ": -side * 32}}
    return vehicle, {
        "name": name,
        "position": [round(v + (TOP if j == 1 else 0), 2) for j, v in enumerate(eye)],
        "rotation": [13, round(-90 - 35, 1), 0],
    }


exhibits = [exhibit(i, name, model) for i, (name, (_, model)) in enumerate(VEHICLES.items())]
BACK = -13
hall = [
    box(0, -.05, 0, 80, .1, 120, "hall_floor"),
    box(BACK - .6, 6, 0, .4, 12, 120, "hall_wall"),
    box(BACK, 9.2, 0, .8, .5, 120, "hall_pillar"),
]
hall += [box(BACK - .1, 6, z, .9, 12, .9, "hall_pillar") for z in range(-42, 43, 7)]
hall += [box(BACK - .36, y, 0, .1, .12, 120, "hall_pillar") for y in range(1, 9, 2)]


def scraps(colour, **more):
    """Of confetti, thrown up around the vehicle, more behind it than before the camera."""
    return {"name": "scraps", "ParticleSystem": {
        "materials": ["materials/confetti"], "playsOnStart": False, "looping": False, "duration": .7, "rate": 130,
        "boxSize": [5, 5, 1.8], "minSize": .07, "maxSize": .14, "growth": .6, "minLifetime": 2.2, "maxLifetime": 3.4,
        "startSpeed": 4.8, "spread": 13, "acceleration": [0, -3.6, 0], "maxSpin": 360, "startColor": colour, "endColor": colour,
    }, **more}


stage = {"name": "stage", "ShowElementOnMenu": {"menuNames": ["Garage"]}, "children": [
    {"name": "GarageCamera", "Camera": {
        "fieldOfView": FIELD, "layers": ["-GUI", "-GUIInvisible", "-Overlay"], "clear": "SolidColor", "background": NIGHT}},
    {"name": "lamp", "rotation": [48, -62, 0], "Light": {"color": "#EAF2FF", "intensity": 1.1}},
    {"name": "hall", "children": hall, "RuntimeBatching": {}},
    scraps(YELLOW, position=[-1.6, .6, -1.1], rotation=[-90, 0, 0], PurchaseConfetti={},
           children=[scraps(colour) for colour in (RED, BLUE, WHITE)]),
    {"name": "eyes", "children": [eye for _, eye in exhibits]},
    {"name": "platform", "children": [
        {"template": "models/turntable", "name": "turntable", "scale": [1.15, 1, 1.15]},
        {"name": "vehicles", "GarageVehiclesList": {}, "children": [vehicle for vehicle, _ in exhibits]}]},
]}


def card(i, name):
    """What the player has done with a vehicle, or that it is locked."""
    missions = text("0/5", -102, 0, 4.4, name="missions")
    stars = text("0 / 15", -64, 0, 4.4, name="stars") | {"StarCounter": {"vehicleType": name}}
    return thing(name, 0, 0, 0, [
        thing("open", 0, 0, 0, [
            missions, text("missions", -92.5, 0, 4.4, MIST, bold=False),
            picture("star-full-small", -68, 0, 5.4, pixels=72), stars,
        ]),
        thing("locked", 0, 0, 0, [
            icon("lock", -99.5, 0, 5, MIST), text(f"Missions {missions_of(name)}", -95, 0, 4.4, MIST, bold=False),
        ]),
    ], GarageVehicleTypeID={"vehicleType": name}, MissionCountForSpecifiedVehicle={
        "stateUnlocked": "./open", "stateLocked": "./locked", "spriteText": "./open/missions", "VehicleIndex": i})


DATA = {  # km/h at full throttle, how it steers, and axles; of boats, tons
    "ClassicAmerican": (180, "Soft", 2),
    "RIB": (55, "Lively", 0, 2),
    "Marvoss": (190, "Quick", 2),
    "Ambulance": (125, "Soft", 2),
    "MotorBoat": (50, "Nimble", 0, .7),
    "Quad": (125, "Nimble", 2),
    "MarvossBoat": (65, "Firm", 0, 9),
    "Six_Wheeler": (90, "Heavy", 3),
    "FireTruck": (90, "Heavy", 2),
    "Hovercraft": (55, "Slides", 0, 3),
    "CrossMotorbike": (160, "Leans", 2),
    "Quad_Stretchers": (110, "Gentle", 2),
    "BigFiretruck": (85, "Heavy", 3),
    "Predator": (60, "Heavy", 0, 12),
    "Princes": (60, "Steady", 0, 8),
}


def data(name, speed, steering, axles, tons=None):
    if tons is None:  # as its setup text has it
        text = (CONTENT / "vehicles" / f"{VEHICLES[name][1]}.txt").read_text()
        tons = round(float(next(line for line in text.splitlines() if line.startswith("weight=")).split("=")[1]) / 1000, 1)
    return {"carType": name, "speed": speed, "weight": tons, "length": lengths[name], "axles": axles, "steering": steering}


def info():
    """What a vehicle can do."""
    rows = (("speed", "Top speed"), ("weight", "Weight"), ("lenght", "Length"), ("steering", "Steering"), ("axles", "Axles"))
    lines = [text("", 19.5, 8.7 - 4.4 * i, 3.8, align="right", name=field) | {"children": [text(words, -39, 0, 3.6, MIST, bold=False, z=0)]}
             for i, (field, words) in enumerate(rows)]
    return thing("info", 80.5, 32, 0, [panel("panel-hud", 0, 0, 45, 23.6, z=1), *lines], GarageVehicleInfo={}, InfoPanel={
        "inputFields": {field: f"./{field}" for field, _ in rows}, "units": {"speed": " km/h", "weight": " t", "length": " m"},
        "vehicleInfos": [data(name, *DATA[name]) for name in VEHICLES]})


def swatch(i, colour):
    return thing(f"colour {i}", i * 12, 0, -1, [
        panel("panel-raised", 0, 0, 11, 11),
        thing("paint", 0, 0, -.5, Sprite={"atlas": ATLAS, "picture": "white", "scale": [9.6, 9.6], "color": colour}),
    ], HitBox={"size": [12, 13, 0]}, ObserverCollider={}, Button={"buttonAnimationType": "None"}, ButtonSound={},
        GarageColor={"sprite": "./paint"})


ring = thing("chosen", 0, 0, -2, [panel("focus-ring", 0, 0, 12, 12)])
# Only the one in the garage is painted.
on_duty = thing("on duty", 24, 9.5, 0, [
    panel("panel-hud", 0, 0, 59, 6.4), text("On duty it keeps its own colour", 0, 0, 3.6, MIST, align="centre", bold=False)])
colours = thing("colours", -16, -44, 0, [
    *(swatch(i, colour) for i, colour in enumerate(["#D8261C", *PAINTS])), ring, on_duty,
], GarageColorsList={"currentColorIndicator": "./chosen"})
name = text("", -102, -42, 9, bottom=SHADE, name="vehicle")
label(name, 52)["SetGarageVehicleName"] = {}
buy = price_button("buy", 73, -46, 59, 18, price={"DisplayIAPCurrencyCost": {}}, left=-21, commands={"OpenCurrencyCommonMenu": {}})
drive = thing("drive", 0, 0, 0, [
    button("go", 73, -46, 59, 18, "Drive", "steering-wheel", primary=True, left=-15,
           commands={"OpenMenuCommand": {"menuName": "Levels"}, "SetGameModeAndTryStartGameCommand": {}}),
    colours,
])
garage = window("Garage", [
    thing("swipe", 0, 0, -.5, HitBox={"size": [214, 120, 0]}, ObserverCollider={"cancelOnExitCollider": False}, GarageRotation={
        "rotableObject": "Platform", "platformParent": "stage/platform", "outsideCamera": "stage/GarageCamera"}),
    button("Back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}), text("Garage", -85, 50.6, 9, bottom=SHADE),
    advert_place("MenuSceneGarageMenu", -95, 30),
    button("previous", -96.5, 2, 14, 26, sign="chevron-left", commands={"EnterKey": {"key": "Left"}}),
    button("next", 96.5, 2, 14, 26, sign="chevron-right", commands={"EnterKey": {"key": "Right"}}),
    info(),
    panel("panel-hud", -76, -45.5, 58, 23, z=1), name,
    thing("cards", 0, -51.5, 0, [card(i, name) for i, name in enumerate(VEHICLES)], GarageVehiclePictures={}),
    *[panel("dot-off", (i - 7) * 4, -56, 2.6, 2.6, z=0) for i in range(15)],
    thing("place", 0, 0, 0, [
        thing(name, 0, 0, 0, [panel("segment-on", (i - 7) * 4, -56, 2.6, 2.6, z=-1)]) for i, name in enumerate(VEHICLES)
    ], GarageVehiclePictures={}),
    thing("choice", 0, 0, 0, [buy, drive], GarageVehicleSelectionButton={
        "buyButton": "./buy", "selectButton": "./drive", "buyCommand": "./buy", "priceLabels": ["./buy/up/price", "./buy/down/price"],
        "startCommand": "./drive/go"}),
])
manager = {"name": "GarageManager", "GarageManager": {
    "switchCarNextButton": "Garage/next", "switchCarPreviousButton": "Garage/previous", "colorPicker": True}}
write("scenes/garage.json", {"objects": [stage, garage, manager]})
