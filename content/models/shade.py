#!/usr/bin/python3
"""The painted shadows on the ground, for the levels of quality without real ones: what stands on a map, projected along the
sun's rays. Run it after the map's own script. Writes town/shade.glb, harbour_shade.glb and yard_shade.glb.

Needs python3-shapely, python3-mapbox-earcut and python3-numpy.
"""
import json
import math
import pathlib
import struct

import mapbox_earcut
import numpy as np
from shapely.affinity import affine_transform
from shapely.geometry import MultiPolygon, Polygon, box
from shapely.ops import unary_union

HERE = pathlib.Path(__file__).parent
CELL = 320     # metres; each is drawn by itself
COARSE = .25   # metres that an outline may be off


def triangles(path, wanted):
    """Those of the parts that are wanted, corner by corner, in the game's axes."""
    data = path.read_bytes()
    length = struct.unpack("<I", data[12:16])[0]
    info, numbers = json.loads(data[20:20 + length]), data[28 + length:]

    def read(accessor, kind, width):
        accessor = info["accessors"][accessor]
        start = info["bufferViews"][accessor["bufferView"]].get("byteOffset", 0) + accessor.get("byteOffset", 0)
        return np.frombuffer(numbers, kind, accessor["count"] * width, start).reshape(-1, width)

    for node in info["nodes"]:
        if not wanted(node["name"]):
            continue
        turned = node.get("rotation", [0, 0, 0, 1])[1] ** 2 > .5  # by half a turn, or not at all
        for part in info["meshes"][node["mesh"]]["primitives"]:
            places = (
                read(part["attributes"]["POSITION"], "<f4", 3)
                + np.array(node.get("translation", [0, 0, 0])) * ([-1, 1, -1] if turned else 1)
            )
            kind = {5123: "<u2", 5125: "<u4"}[info["accessors"][part["indices"]]["componentType"]]
            yield (places * ([1, 1, -1] if turned else [-1, 1, 1]))[read(part["indices"], kind, 1).reshape(-1, 3)]


def joined(flat):
    """One outline around triangles on a plane."""
    a, b, c = flat[:, 0], flat[:, 1], flat[:, 2]
    area = (b[:, 0] - a[:, 0]) * (c[:, 1] - a[:, 1]) - (b[:, 1] - a[:, 1]) * (c[:, 0] - a[:, 0])
    return unary_union([Polygon(three) for three in flat[np.abs(area) > 1e-3]]).buffer(.01, join_style=2)


def placed(parts, place, yaw):
    """The parts, placed as in a scene."""
    turn = math.radians(yaw)
    around = np.array([[math.cos(turn), 0, -math.sin(turn)], [0, 1, 0], [math.sin(turn), 0, math.cos(turn)]])
    return [part @ around + np.array(place) for part in parts]


def outline(cast):
    """Without the gaps between a fence's pickets. The smaller a thing, the finer: a bush isn't square."""
    dark = unary_union(cast).buffer(.3).buffer(-.3)
    return unary_union([piece.simplify(min(COARSE, .03 * math.sqrt(piece.area))) for piece in getattr(dark, "geoms", [dark])])


def shade(things, ground, sun, floors):
    """(plane, outline) for each of the ground's floors and slopes; a plane is its height at 0, and how it rises with x and z.
    The sun: how high it stands, and where its light goes, in degrees."""
    height, way = map(math.radians, sun)
    long = np.array([math.sin(way), math.cos(way)]) / math.tan(height)
    above = Polygon()
    for floor in sorted(floors, reverse=True):
        level = joined(np.concatenate([part[np.all(np.abs(part[..., 1] - floor) < .012, axis=1)][..., [0, 2]] for part in ground]))
        cast = []
        for part in things:
            up = np.maximum(part[..., 1:2] - floor, 0)
            cast.append(joined((part[..., [0, 2]] + up * long)[part[..., 1].max(axis=1) > floor + .2]))
        yield (floor, 0, 0), outline(cast).intersection(level.difference(above).simplify(.05)).simplify(.05)
        above = above.union(level)  # shade below it would shine through

    slopes = [
        corners for part in ground for corners in part
        if np.ptp(corners[:, 1]) > .1 and corners[:, 1].max() > 0 and Polygon(corners[:, [0, 2]]).area > 4
    ]
    # where its light would meet 0
    dark = outline([joined(part[..., [0, 2]] + part[..., 1:2] * long) for part in things]) if slopes else None
    for corners in slopes:
        plane = np.linalg.solve(np.column_stack([np.ones(3), corners[:, [0, 2]]]), corners[:, 1])
        back = np.linalg.inv(np.eye(2) + np.outer(long, plane[1:]))
        yield plane, affine_transform(
            dark.intersection(Polygon(corners[:, [0, 2]] + corners[:, 1:2] * long)),
            [*back.flat, *(back @ long * -plane[0])],
        )


def write(path, floors):
    nodes, meshes, accessors, views, numbers = [], [], [], [], b""

    def add(values, kind, **more):
        nonlocal numbers
        views.append({"buffer": 0, "byteOffset": len(numbers), "byteLength": values.nbytes})
        accessors.append({"bufferView": len(views) - 1, "componentType": kind, "count": len(values), **more})
        numbers += values.tobytes() + b"\0" * (-values.nbytes % 4)
        return len(accessors) - 1

    floors = list(floors)
    west, south, east, north = unary_union([dark for _, dark in floors]).bounds
    for x in np.arange(west, east, CELL):
        for z in np.arange(south, north, CELL):
            corners, order = [], []
            for plane, dark in floors:
                cut = dark.intersection(box(x, z, x + CELL, z + CELL))
                for piece in getattr(cut, "geoms", [cut]):
                    if piece.geom_type != "Polygon" or piece.area < .05:
                        continue
                    rings = [np.array(ring.coords)[:-1] for ring in (piece.exterior, *piece.interiors)]
                    flat = np.concatenate(rings)
                    order.append(mapbox_earcut.triangulate_float64(flat, np.cumsum([len(ring) for ring in rings])) + sum(map(len, corners)))
                    corners.append(np.column_stack([-flat[:, 0], plane[0] + flat @ plane[1:] + .01, flat[:, 1]]))
            if corners:
                places, order = np.concatenate(corners).astype("<f4"), np.concatenate(order).astype("<u2")
                position = add(places, 5126, type="VEC3", min=places.min(0).tolist(), max=places.max(0).tolist())
                meshes.append({"primitives": [{"attributes": {"POSITION": position}, "indices": add(order, 5123, type="SCALAR")}]})
                nodes.append({"name": f"shade_{len(nodes)}", "mesh": len(meshes) - 1})
                print(path.name, int(x), int(z), len(places), "corners,", len(order) // 3, "triangles")
    info = json.dumps({
        "asset": {"version": "2.0"},
        "scene": 0,
        "scenes": [{"nodes": list(range(len(nodes)))}],
        "nodes": nodes, "meshes": meshes, "accessors": accessors, "bufferViews": views,
        "buffers": [{"byteLength": len(numbers)}],
    }, separators=(",", ":")).encode()
    info += b" " * (-len(info) % 4)
    path.write_bytes(struct.pack("<III", 0x46546C67, 2, 28 + len(info) + len(numbers)) + struct.pack("<II", len(info), 0x4E4F534A) + info
                     + struct.pack("<II", len(numbers), 0x004E4942) + numbers)


def is_ground(name):
    return name.startswith("ground_")


town = HERE / "town"
tiles = [part for path in sorted(town.glob("tile_*_low.glb")) for part in triangles(path, lambda name: name == "still")]
floor = [part for path in sorted(town.glob("ground_*.glb")) for part in triangles(path, is_ground)]
for name, *where in (("mill", [78, 0, 51], 270), ("filling_station", [120, 0, -14], 180)):  # as content/scenes/town.py
    tiles += placed(triangles(HERE / f"{name}.glb", lambda part: not part.startswith(("collider_", "ground_"))), *where)
    floor += placed(triangles(HERE / f"{name}.glb", is_ground), *where)
write(town / "shade.glb", shade(tiles, floor, (32, 40), (0, .13, .155)))  # the last one: yards that lie on the grass

things = [part for name in ("harbour_low", "quay", "places") for part in triangles(HERE / f"{name}.glb", lambda name: name == "still")]
write(HERE / "harbour_shade.glb", shade(things, list(triangles(HERE / "harbour_low.glb", is_ground)), (25, 135), (1.3,)))

things = triangles(HERE / "yard_low.glb", lambda name: name == "still")
write(HERE / "yard_shade.glb", shade(list(things), list(triangles(HERE / "yard_low.glb", is_ground)), (25, 40), (0, .13)))
