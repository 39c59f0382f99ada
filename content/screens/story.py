"""Writes the windows of the story: the dialogue before and after a mission, templates/story_menu.json; the description of a mission,
mission_description.json; the comic between two steps, comic.json and comic_tile.json."""
from kit import *


def rising(seconds, height, z):
    """From below the screen."""
    return {"StageObjectAnimation": {"animationTime": seconds, "animationData": [
        {"isUsed": True, "ease": "EaseOutExpo", "positionFrom": [0, -height, z], "positionTo": [0, 0, z]}]}}


def speaker(number, x):
    """One of three people, and the plate on which the words of all of them appear."""
    below = [panel("panel", 0, -39.5, 200, 35, z=-1.5)] if number == 1 else []  # nobody is cut off at the waist before anything is said
    person = thing("person", 0, 0, 3, [
        *below,
        thing("avatar", x, 10, 0, MeshRenderer={
            "mesh": "shapes/square", "materials": ["materials/portrait"], "castsShadows": False,
        }) | {"scale": [68, 75, 1], "active": False},
    ], **rising(.45, HIGH / 2 + 50, 3))
    words = thing("words", 0, -39.5, 0, [
        panel("panel", 0, 0, 200, 35, z=.5),
        panel("segment-on", x, 17.5, 44, 9, z=0), text("", x, 17.5, 4.8, NIGHT, align="centre", name="name"),
        text("", -92, 1, 6.4, name="line"),
        text("Go on", 68, -12, 3.6, MIST, align="right", bold=False) | for_controls("Keys", "Pad"), *key_caps("Enter", "A", 77, -12, 14),
        text("Go on", 85, -12, 3.6, MIST, align="right", bold=False) | for_controls("Screen"),
        icon("chevron-right", 90, -12, 6, YELLOW) | {"rotation": [0, 0, -90]},
    ], StageObjectAnimation={"animationTime": .12, "animationData": [{}, {"isUsed": True, "ease": "EaseOutExpo", "scaleFrom": [1, 0, 1]}]})
    return thing(f"speaker {number}", 0, 0, 0, [person, words], StoryLineWindow={
        "avatar": "./person/avatar", "linesFont": "./words/line", "nameFont": "./words/name",
        "showAnimation": "./person", "linesBoxAnimation": "./words"})


# Has a key of its own. The arrows can't choose it: a player who still holds the throttle would choose it, and then skip everything
# with Enter.
skip = button("skip", 79, 50, 47, 13, "Skip", "forward", left=-19, commands={"StorySkipButtonCommand": {}, "EnterKey": {"key": "Delete"}})
skip["children"] += key_caps("Del", "X", 15.5, .6, 10)
speakers = [speaker(1, -64), speaker(2, 0), speaker(3, 64)]
further = thing("next line", 0, 0, -.3, HitBox={"size": [430, 430, 0]}, ObserverCollider={}, Button={}, EnterKey={})
story = window("StoryMenu", [
    further, *speakers, skip,
], parts={"StoryManager": {
    "backgroundMaterial": "materials/story_background", "lineWindows": [f"./speaker {i}" for i in (1, 2, 3)],
    "skipLineButton": "./next line", "endScreenWaitTime": 2, "worldsPerSecond": 1.4, "minimumLineTime": 4}})
write("templates/story_menu.json", thing("story menu", children=[story]))

target = label(text("", 16.5, -18, 4.4, name="target"))
reward = label(text("", 65.5, -18, 6.4, name="reward"), 24)
reward["MissionReward"] = {}
drive_off = button("drive off", 48, -38.5, 86, 17, "Drive off", "play", primary=True, centred=False, left=-28,
                   commands={"CloseMenuMissionDescription": {"menuName": "MissionDescription"}})
drive_off["EnterKey"] = [{}, *THROTTLE]
description = window("MissionDescription", [
    panel("panel", 0, 0, 198, 106, z=2), panel("panel-raised", -49, 0, 88, 94, z=1.5),
    thing("vehicle", -49, 0, 0, Sprite={"scale": [round(92 * 12 / 1040, 3)] * 2}),
    label(text("Mission", 5, 36, 4.4, MIST, bold=False, name="mission")), label(text("Task", 5, 25, 8.6, bottom=SHADE, name="task"), 85),
    icon("flag", 9, 8, 6.4, YELLOW), text("Follow the arrow", 16, 8, 5.4, bold=False),
    panel("panel-raised", 25.5, -18, 41, 16, z=1), icon("timer", 10.5, -18, 6.4, MIST), target,
    thing("coins", children=[
        panel("panel-raised", 70.5, -18, 41, 16, z=1), picture("coin", 58.5, -18, 8), reward,
    ], ShowElementWithReward={}),
    drive_off,
], parts={
    "StoryMissionDecription": {},
    "MissionSummary": {"mission": "./mission", "task": "./task", "target": "./target", "vehicle": "./vehicle"},
})
write("templates/mission_description.json", thing("mission description", children=[description]))

tile = thing("tile", 0, 0, 0, [
    panel("white", 0, 0, 63.4, 95.4, z=.5, name="rim"), thing("picture", 0, 0, 0, Sprite={}),
], StageObjectAnimation={"animationTime": 1.4, "animationData": [
    {"isUsed": True, "ease": "EaseOutExpo", "positionFrom": [230, 8.5, -1], "positionTo": [0, 8.5, -1]}]})
write("templates/comic_tile.json", {"objects": [tile]})


def of_comic(made, command):
    """Is a button of its own class, which follows the comic."""
    made[command] = made.pop("Button")
    return made


go_on = of_comic(button("go on", 68, -50, 56, 14, "Go on", "play", primary=True, left=-20), "EndAnimationButton")
go_on["children"] += key_caps("Enter", "A", 19.2, .6, 13)
comic = window("Comic", [
    sheet(NIGHT, 6),
    thing("fade", 0, 0, 5, MeshRenderer={"mesh": "shapes/fade", "materials": ["materials/night"]}) | {"scale": [430, HIGH, 1]},
    of_comic(button("skip", -80.75, -50, 31, 14, "Skip", "forward"), "SkipAnimationButton") | {"EnterKey": {}}, go_on,
], z=20, parts={"AnimationManager": {"animationTileTemplate": "templates/comic_tile", "stripWidth": 195, "tileSound": "sounds/card"}})
write("templates/comic.json", thing("comic", children=[comic]))
