#!/usr/bin/env python3
"""Runs the scripts that write screens, scenes and other texts. The build does so whenever content has changed; by hand: content/scripts.py.

What they write goes to content/made/, which git ignores. The game reads it as if it stood in content/ itself."""
import json
import runpy
import struct
import sys
from pathlib import Path

CONTENT = Path(__file__).resolve().parent
MADE = CONTENT / "made"
FLEET = json.loads((CONTENT / "vehicles/fleet.json").read_text())  # the player's vehicles, in the order of their missions
BOATS = [each["type"] for each in FLEET if not (CONTENT / f"vehicles/{each['model']}.txt").exists()]  # all others have a setup text
FOLDERS = ["GameConfig", "missions", "scenes", "screens", "vehicles"]  # no script there reads what another one writes
written = set()


def write(file, value):
    """write("templates/hud.json", hud); texts are written as they are"""
    target = MADE / file
    text = value if isinstance(value, str) else json.dumps(value, ensure_ascii=False) + "\n"
    if target in written or (CONTENT / file).exists():
        raise FileExistsError(f"content/{file} has another source already")
    written.add(target)
    if not target.exists() or target.read_text() != text:
        target.parent.mkdir(parents=True, exist_ok=True)
        target.write_text(text)


def read_model(model):
    """(what the model's file says, its numbers)"""
    data = (CONTENT / "models" / f"{model}.glb").read_bytes()
    length = struct.unpack("<I", data[12:16])[0]
    return json.loads(data[20:20 + length]), data[28 + length:]


def read_list(info, numbers, accessor, kind):
    """One list of a model, entry by entry; kind: as struct has it."""
    accessor = info["accessors"][accessor]
    view = info["bufferViews"][accessor["bufferView"]]
    start = view.get("byteOffset", 0) + accessor.get("byteOffset", 0)
    return struct.iter_unpack(kind, numbers[start:start + accessor["count"] * struct.calcsize(kind)])


def read_parts(model):
    """{part of a model: (its place, low corner, high corner)}, in the game's axes."""
    info, _ = read_model(model)
    parts = {}
    for node in info["nodes"]:
        x, y, z = node.get("translation", [0, 0, 0])
        boxes = [info["accessors"][p["attributes"]["POSITION"]] for p in info["meshes"][node["mesh"]]["primitives"]]
        low, high = [min(b["min"][i] for b in boxes) for i in range(3)], [max(b["max"][i] for b in boxes) for i in range(3)]
        parts[node["name"]] = ((-x, y, z), (-high[0] - x, low[1] + y, low[2] + z), (-low[0] - x, high[1] + y, high[2] + z))
    return parts


def run_all():
    sys.dont_write_bytecode = True
    sys.path[:0] = [str(CONTENT / folder) for folder in FOLDERS]
    for folder in FOLDERS:
        for script in sorted((CONTENT / folder).glob("*.py")):
            runpy.run_path(str(script))
    for old in [path for path in MADE.rglob("*") if path.is_file() and path not in written]:
        old.unlink()


if __name__ == "__main__":
    import scripts  # as the scripts themselves see it
    scripts.run_all()
