"""Writes templates/more_games.json: the window with the publisher's other games. It lays itself out when it opens."""
from kit import *

CHOSEN_BY_KEYS = {"buttonAnimationType": "None"}


def star(i):
    return picture("star-empty", 4.6 * i, 0, 4.6, z=0), picture("star-full", 4.6 * i - 2.3, 0, 4.6, z=-.1, name=f"full {i}")


stars = [star(i) for i in range(5)]
for _, full in stars:
    full["Sprite"]["anchor"] = "MiddleLeft"
name = text("Name", -1, 3.5, 4.7, name="name") | {"Trevalo.exSpriteFontLayout": {"SpriteFont": ".", "MaxWidth": 29, "MaxHeight": 12}}
has_app = thing("HasApp", -15.5, -9, -.55, [
    panel("white", 0, 0, 23, 5, color=NIGHT + "D8"), icon("check", -8.2, 0, 3.6, YELLOW, z=-.1), text("Installed", -5.4, .1, 3.5, z=-.1)])
tile = thing("tile", 0, 0, 0, [
    thing("frame", 0, 0, 0, [
        panel("panel-raised", 0, 0, 58, 28), thing("picture", -15.5, 0, -.5, Sprite={"atlas": ATLAS, "picture": "white"}),
        panel("frame", -15.5, 0, 23.2, 23.2, z=-.6, color=SLATE), name,
        thing("stars", 1.4, -7.5, -.5, [part for pair in stars for part in pair]), has_app]),
], HitBox={"size": [58, 28, 0]}, ObserverCollider={"cancelOnExitCollider": False}, Button=CHOSEN_BY_KEYS, **{"HX.MoreGames.AppIcon": {
    "appFrame": "./frame", "icon": "./frame/picture", "appName": "./frame/name",
    "stars": [f"./frame/stars/full {i}" for i in range(5)], "HasApp": "./frame/HasApp"}})
banner = thing("banner", 0, 0, -.5, [
    thing(which, x, 0, 0, Sprite={"atlas": ATLAS, "picture": "white"}) for which, x in (("now", 0), ("next", 178))
], HitBox={"size": [178, 22, 0]}, ObserverCollider={}, Button=CHOSEN_BY_KEYS, ClipArea={"width": 178},
    **{"HX.MoreGames.AppBanner": {"images": ["./now", "./next"]}})
games = window("MoreGames", [
    panel("panel", 0, 0, 190, 98, z=1),
    thing("head", 0, 0, 0, [
        text("More games", -89, 1, 9, bottom=SHADE),
        button("close", 82, 1, 14, 13, sign="cross", commands={"CloseMenuCommand": {"menuName": "MoreGames"}}),
    ]),
    banner,
    thing("list", 0, 0, -.5, [tile], HitBox={"size": [178, 52, 0]}, ObserverCollider={"cancelOnExitCollider": False},
          ClipArea={"width": 178, "height": 52}),
], z=20, windowType="PopupWindow")
write("templates/more_games.json", thing("more_games", children=[dimmer("dimmer", 30), games], **{
    "HX.MoreGames.NorvelMoreGamesWindowManager": {
        "window": "./MoreGames", "dimmer": "./dimmer", "panel": "./MoreGames/panel", "head": "./MoreGames/head",
        "banner": "./MoreGames/banner", "list": "./MoreGames/list", "tile": "./MoreGames/list/tile",
    }}))
