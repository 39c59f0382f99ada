"""Writes a mission with small tools over it: ./play tools. Docs: docs/tools.md."""
from scripts import write


def panel(name, x, y, **fields):
    return {"name": name, name: {"corner": [x, y], **fields}}


TREES = [f"./tree {i}" for i in range(5)]
write("templates/camera_tools.json", {"name": "camera tools", "children": [
    panel("TreeMultiplicator", 0, .12, lines=TREES) | {"children": [{"template": "models/lamp_post", "name": name[2:], "position": [4 * i - 8, -4, 25]} for i, name in enumerate(TREES)]}, panel("GUICameraFarClipPlane", .26, 0), {"name": "ScreenShotMaker", "ScreenShotMaker": {"resWidth": 4096, "resHeight": 2048}}]})
write("templates/vehicle_tools.json", {"name": "vehicle tools", "position": [0, 2, 0], "ExposeRigidbodyVelocity": {}})
write("scenes/tools.json", {"objects": [{"name": "tools", "MissionUnderTools": {"cameraTools": "templates/camera_tools", "vehicleTools": "templates/vehicle_tools"}, "children": [
    panel("GUITimeScale", .37, 0), panel("GUIDisplayLevelSettings", .48, 0), panel("Starter", .59, 0), panel("GUIUnlockAll", .7, 0),
    panel("GarageUpgradesTest", .79, .3), panel("GUIObjectEnabler", .79, .3, gameObjects=["tools/crate"]), {"name": "GUIDebugLabel", "GUIDebugLabel": {}},
    {"template": "templates/crate", "name": "crate", "position": [-187, .6, 45], "MeshSizeDisplay": {}, "DrawBounds": {"size": [1, 1, 1], "drawOnPlay": True}}]}]})
