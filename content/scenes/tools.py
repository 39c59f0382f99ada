"""Writes a mission with small tools over it: ./play tools. Docs: docs/tools.md."""
from scripts import write


def panel(name, x, y, **fields):
    return {"name": name, name: {"corner": [x, y], **fields}}


def words(name, place, size, turn=0):
    return {
        "name": name, "position": place, "rotation": [0, turn, 0],
        "TextSprite": {"font": "fonts/Lato-Bold", "size": size, "anchor": "MiddleCenter"},
    }


TREES = [f"./tree {i}" for i in range(5)]
write("templates/camera_tools.json", {"name": "camera tools", "children": [
    panel("TreeMultiplicator", 0, .12, lines=TREES) | {
        "children": [{"template": "models/lamp_post", "name": name[2:], "position": [4 * i - 8, -4, 25]} for i, name in enumerate(TREES)],
    },
    panel("GUICameraFarClipPlane", .26, .19),
    {"name": "ScreenShotMaker", "ScreenShotMaker": {"resWidth": 4096, "resHeight": 2048}},
]})
write("templates/vehicle_tools.json", {"name": "vehicle tools", "children": [
    {"name": "velocity", "position": [-.5, 1, -1.5], "ExposeRigidbodyVelocity": {}},
    {"name": "ShowVelocity", "ShowVelocity": {"font": "./words"}, "children": [words("words", [3.1, .5, 0], .25)]},
]})

# Beside the start, in the order in which the player passes them.
STREET = [
    {
        "template": "templates/crate", "name": "crate", "position": [-187, .6, 45], "MeshSizeDisplay": {}, "ShowMeshColors": {},
        "DrawBounds": {"size": [1, 1, 1], "drawOnPlay": True},
    },
    {"name": "FrameTest", "position": [-187, .05, 45], "FrameTest": {"frame": "templates/placement/frame"}},
    {"template": "templates/barrel", "name": "barrel", "position": [-179.5, .6, 47], "ExposeRendererBounds": {}},
    {"template": "templates/cone", "name": "cone", "position": [-179.5, .3, 37], "ExposeLightmapIndex": {}},
    {
        "template": "templates/barrel", "name": "light map", "position": [-191.5, .6, 42],
        "FontLightmapDebug": {"font": "./pivot/words", "fontPivot": "./pivot"},
        "children": [{"name": "pivot", "position": [0, 1.6, 0], "children": [words("words", [0, 0, 0], .8, turn=180)]}],
    },
    {
        "template": "vehicles/traffic/hatchback_olive", "name": "test car",
        "active": False, "position": [-183.5, .3, 46], "rotation": [0, 180, 0],
        "CarTest": {
            "corner": [.26, .5], "body": ".",
            "wheels": [f"./spring_{end}_{side}" for end in ("front", "rear") for side in ("left", "right")],
        },
    },
]
FLYING = {
    "name": "FlyThrough", "position": [-187, 2.5, 28],
    "Camera": {"viewport": [.79, .7, .2, .15], "order": 5, "farClip": 300, "layers": ["-GUI", "-GUIInvisible"]},
    "FlyThrough": {"lookSpeed": .4, "moveSpeed": .3},
    "children": [panel("RenderTimeInMs", .74, .3)],
}

write("scenes/tools.json", {"objects": [{
    "name": "tools",
    "MissionUnderTools": {"cameraTools": "templates/camera_tools", "vehicleTools": "templates/vehicle_tools"},
    "children": [
        panel("GUITimeScale", .37, .19), panel("GUIDisplayLevelSettings", .48, .19), panel("Starter", .59, .19),
        panel("TestHXNativeUtils", .69, .19), panel("MenuButtonDemo", .59, .4, scene="menu"), panel("GUIUnlockAll", .26, .61),
        panel("GarageUpgradesTest", .79, .4),
        panel("GUIObjectEnabler", .59, 0, gameObjects=["tools/crate", "tools/test car"]),
        {"name": "GUIDebugLabel", "GUIDebugLabel": {}},
        {"name": "TransformValueTest", "TransformValueTest": {}},
        FLYING, *STREET,
    ],
}]})
