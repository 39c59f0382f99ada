"""Writes Hubrex/NorvelBannerAll.json, the game's own adverts for vehicles that can still be won, and scenes/ads.json to try them."""
from kit import *

ADVERTS = {  # and their photographs, by atlases/adverts.py
    "Predator": "fire_boat",
    "Hovercraft": "hovercraft",
    "MarvossBoat": "patrol_boat",
}
SOFT = {"mesh": "shapes/fade", "materials": ["materials/night"]}


def photograph(file, size, w):
    path = "atlases/adverts/" + file
    write(path + ".json", {
        "texture": path,
        "pixelsPerUnit": 12,
        "pictures": [{"name": "all", "x": 0, "y": 0, "width": size[0], "height": size[1]}],
    })
    return thing("photograph", 0, 0, 1, Sprite={"atlas": path, "picture": "all", "scale": [round(w * 12 / size[0], 4)] * 2})


def shade(x, w, h):
    return thing("shade", x, 0, .5, MeshRenderer=SOFT) | {"scale": [w, h, 1]}


def advert(name, *children):
    return thing(name, children=children, VehicleAdvert={"vehicle": name})


def words(name):
    return f"The {english(VEHICLES[name][0]).lower()} is waiting", f"Missions {missions_of(name)} · in the garage"


def full_screen(name, file):
    title, line = words(name)
    return advert(
        name, photograph(file, (1280, 720), 213.34), shade(-16.7, 180, 120),
        text(title, -94, 33, 12, bottom=SHADE), text(line, -94, 21, 6.4, SHADE, bold=False))


def strip(name, file):
    title, line = words(name)
    return advert(
        name, photograph(file + "_strip", (1456, 180), 113.75), shade(-4.4, 105, 14.06),
        text(title, -53, 2.4, 5.4), text(line, -53, -3.3, 3.6, SHADE, bold=False))


def over_all(made):
    """On the layer of the overlay, with all that is in it."""
    return made | {"layer": "Overlay", "children": [over_all(child) for child in made.get("children", [])]}


def touched(made, w, h):
    return made | {"HitBox": {"size": [w, h, 0]}}


close = touched(thing("close", 96, 49, -5, [panel("hud-button", 0, 0, 15, 15), icon("cross", 0, 0, 8.6)]), 17, 17)
banner = over_all(thing("NorvelBannerAll", children=[
    thing("Advert Camera", z=-100, Camera={
        "orthographic": True, "orthographicSize": 60, "farClip": 300, "order": 100, "clear": "Depth", "layers": ["Overlay"]}),
    thing("background", 0, 0, 50, Sprite={"atlas": ATLAS, "picture": "white", "scale": [645, 255], "color": NIGHT}) | {"active": False},
    thing("lights", 0, 0, 90, Sprite={"atlas": ATLAS, "picture": "white", "scale": [645, 255], "color": [0, 0, 0, 0]}) | {"active": False},
    touched(thing("picture", 0, 0, 20, [*(full_screen(*one) for one in ADVERTS.items()), close]), 213.3, 120) | {"active": False},
    touched(thing("strip", 0, 0, 10, [strip(*one) for one in ADVERTS.items()]), 113.75, 14.06) | {"active": False},
], NorvelBanner={
    "NorvelCamera": "./Advert Camera", "NorvelScreen": "./background", "Lights": "./lights",
    "NorvelFullScreenBanner": "./picture", "NorvelCloseButton": "./picture/close", "NorvelSmallBanner": "./strip",
}))
banner["position"] = [0, 20000, 0]  # where no other camera looks
write("Hubrex/NorvelBannerAll.json", banner)

write("scenes/ads.json", {"objects": [
    {"name": "Main Camera", "tag": "MainCamera", "Camera": {"clear": "SolidColor", "background": NIGHT}},
    {"name": "Advert buttons", "NorvelBannerGUI": {}}]})
