"""What lies on the ground at a place of a map, read from its models."""
from scripts import CONTENT, read_list, read_model

CELL = 4  # metres; triangles are looked up by it


class Floor:
    """floor.at(x, z) is (surface, how bright it is painted), or None where nothing lies."""

    def __init__(self, folder):
        self.cells = {}
        for path in sorted((CONTENT / "models" / folder).glob("ground_*.glb")):
            info, numbers = read_model(f"{folder}/{path.stem}")
            for node in info["nodes"]:
                if node["name"].startswith("ground_"):
                    for part in info["meshes"][node["mesh"]]["primitives"]:
                        self._add(node["name"][7:].split("_")[0], info, numbers, part)

    def _add(self, surface, info, numbers, part):
        # The models are turned round, and mirrored when loaded.
        places = [(x, -z) for x, _, z in read_list(info, numbers, part["attributes"]["POSITION"], "<3f")]
        greens = [green / 65535 for _, green, _, _ in read_list(info, numbers, part["attributes"]["COLOR_0"], "<4H")]
        corners = [i for i, in read_list(info, numbers, part["indices"], "<H")]
        for three in zip(corners[::3], corners[1::3], corners[2::3]):
            (ax, az), (bx, bz), (cx, cz) = triangle = [places[i] for i in three]
            if abs((bx - ax) * (cz - az) - (bz - az) * (cx - ax)) < 1e-5:  # a kerb's side
                continue
            entry = (*triangle, surface, max(greens[i] for i in three))
            for column in range(int(min(ax, bx, cx) // CELL), int(max(ax, bx, cx) // CELL) + 1):
                for row in range(int(min(az, bz, cz) // CELL), int(max(az, bz, cz) // CELL) + 1):
                    self.cells.setdefault((column, row), []).append(entry)

    def at(self, x, z):
        def side(a, b):
            return (b[0] - a[0]) * (z - a[1]) - (b[1] - a[1]) * (x - a[0])

        for a, b, c, surface, bright in self.cells.get((int(x // CELL), int(z // CELL)), []):
            sides = side(a, b), side(b, c), side(c, a)
            if min(sides) >= 0 or max(sides) <= 0:
                return surface, bright
        return None
