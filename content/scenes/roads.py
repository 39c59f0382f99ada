"""Writes templates/roads/town.json and town_day.json, the lanes that traffic drives on, from the map that the town's models
come with. A map's streets need nothing but their centre lines: junctions, lanes, turns and names follow."""
import cmath
import json
import math

from scripts import CONTENT, write
from streets import Road

CLEAR = 3         # metres between the end of a lane and the edge of the cross street
SPACING = 9       # metres between the points of a lane, at least
SPEED = {"Main Street": 30, "Mill Lane": 30, "School Lane": 30, "Ring Road": 50}
# Streets with pedestrians; with more streets, fewer people would be in sight.
STROLLS = ["Main Street", "Market Street", "School Lane", "Station Street"]
TIGHT = {("Main Street", 1): 203, ("School Lane", 1): 110}  # where a shop stands out into the pavement, metres along the street
NARROW = {  # (from, to, distances of both lanes from the kerb)
    ("Station Street", 1): [(69, 87, 2.65, 2.85)],  # behind a bus stop,
    ("School Lane", -1): [(29, 73, 2.9, 3.5), (73, 79, 2.85, 2.85)],  # behind the hedges of a car park, and out past that of a house
}
# Of the fire station and the hospital, half as wide as they are: nobody walks where vehicles back in.
FORECOURTS = [("Station Street", 1, -95 - 58j, 10), ("Main Street", 1, -77 - 5j, 6)]
KERB = .13        # height of the pavements
POST = 1.15       # metres from the kerb to a sign: room for a truck's mirrors
CORNER = 7        # metres by which the kerb's corners are rounded
SOLID = [("Main Street", 122, 172), ("Main Street", -170, -116)]  # where the middle of a road that runs east has a double line
LIGHTS = [{"Main Street", "Station Street"}, {"Main Street", "Market Street"}, {"Main Street", "Ring Road"}]


class Junction:
    def __init__(self, point, roads, zebras):
        self.point, self.roads, self.arms = point, roads, []
        self.has_lights = {r.name for r in roads} in LIGHTS
        for road in roads:
            run = road.nearest(point)[1]
            for way in (1, -1):
                gap = max(r.width for r in roads if r is not road) / 2 + CLEAR
                if self.has_lights:  # they hold the cars before the zebra
                    gap = max([gap, *(
                        (zebra - run) * way + 3.2
                        for name, zebra in zebras if name == road.name and 0 < (zebra - run) * way < 16
                    )])
                if road.closed or (run + way * 12 < road.length if way > 0 else run > 12):
                    self.arms.append(Arm(self, road, run, way, gap))
        self.main = max(roads, key=lambda r: (r.width, r.name))
        first = min((a for a in self.arms if a.road is self.main), key=lambda a: abs(cmath.phase(a.out)))
        for arm in self.arms:  # the sides count on against the clock: bottom, right, top, left
            arm.side = (1 + round(cmath.phase(arm.out / first.out) / (math.pi / 2))) % 4


class Arm:
    """A street as it leaves a junction."""
    def __init__(self, junction, road, run, way, gap):
        self.junction, self.road, self.way = junction, road, way
        self.run, self.gap = run + way * gap, gap
        self.out = road.at(run + way * 8)[1] * way
        self.incoming = self.outgoing = None


def crossings(a, b):
    for p0, p1 in zip(a.line, a.line[1:]):
        for q0, q1 in zip(b.line, b.line[1:]):
            d, e, w = p1 - p0, q1 - q0, q0 - p0
            den = (d.conjugate() * e).imag
            if abs(den) < 1e-6:
                continue
            t, u = (w.conjugate() * e).imag / den, (w.conjugate() * d).imag / den
            if -8 / abs(d) < t < 1 + 8 / abs(d) and -8 / abs(e) < u < 1 + 8 / abs(e):
                p = p0 + d * t
                if a.nearest(p)[0] < 8 and b.nearest(p)[0] < 8:
                    yield p


def find_junctions(roads, zebras):
    found = []
    for i, a in enumerate(roads):
        for b in roads[i + 1:]:
            for p in crossings(a, b):
                if all(abs(p - q) > 10 for q, _ in found):
                    found.append((p, [a, b]))
    junctions = [Junction(p, both, zebras) for p, both in found]
    for junction in junctions:  # "Main Street", or which one of several
        for road in junction.roads:
            other = next(r for r in junction.roads if r is not road)
            same = [j for j in junctions if road in j.roads and other in j.roads]
            middle = sum(j.point for j in same) / len(same)
            d = junction.point - middle
            where = (
                "" if len(same) == 1
                else " " + ("east" if d.real > 0 else "west" if d.real < 0 else "") if abs(d.real) > abs(d.imag)
                else " north" if d.imag > 0
                else " south"
            )
            junction.names = getattr(junction, "names", {}) | {road.name: other.name + where}
    return junctions


def sides(road, from_run, to_run, forward):
    """The points of a lane, on the right of the road's middle."""
    way = 1 if forward else -1
    span = (to_run - from_run) * way
    steps = max(1, int(span // SPACING))
    runs = [from_run + way * span * i / steps for i in range(steps + 1)]
    got = []
    for run in runs:
        point, direction = road.at(run)
        got.append(point + direction * way * -1j * road.width / 4)
    return got


def lanes(roads, junctions):
    got = []
    for road in roads:
        arms = sorted((a for j in junctions for a in j.arms if a.road is road), key=lambda a: a.run)
        starts = [a for a in arms if a.way > 0]
        for start in starts:
            ends = [a for a in arms if a.way < 0 and a.run > start.run]
            end = ends[0] if ends else next(a for a in arms if a.way < 0) if road.closed else None
            if end is None:
                continue
            far = end.run if end.run > start.run else end.run + road.length
            for a, b, runs, forward in ((start, end, (start.run, far), True), (end, start, (far, start.run), False)):
                lane = {"road": road, "from": a, "to": b, "points": sides(road, *runs, forward),
                        "stretch": f"{start.junction.names[road.name]} to {end.junction.names[road.name]}",
                        "GUID": f"{road.name}: {a.junction.names[road.name]} to {b.junction.names[road.name]}"}
                a.outgoing = b.incoming = lane
                got.append(lane)
    return got


def yaw(direction):
    return round(math.degrees(math.atan2(direction.real, direction.imag)), 1)


def turn(incoming, outgoing):
    return ["None", "Right", "Straight", "Left"][(outgoing - incoming) % 4]


def flat(point, y=0):
    return [round(point.real, 2), y, round(point.imag, 2)]


SIDES = ["Bottom", "Right", "Top", "Left"]


def connection(lane, arm):
    """From the end of a lane through the junction into a street."""
    target, end, start = arm.outgoing, lane["points"][-1], arm.outgoing["points"][0]
    d, e = lane["points"][-1] - lane["points"][-2], target["points"][1] - target["points"][0]
    way = turn(lane["to"].side, arm.side)
    made = {"group": path(target), "direction": way}
    den = (d.conjugate() * e).imag
    if way != "Straight" and abs(den) > 1e-6:
        control = end + d * ((start - end).conjugate() * e).imag / den
    elif abs(cmath.phase((start - end) / d)) > .03:
        control = (end + start) / 2 + (d / abs(d) - e / abs(e)) * abs(start - end) / 8
    else:
        return made
    return made | {"transitionType": "CurveBezier2", "curvePoint": flat(control - lane["points"][0])}


def path(lane):
    return f"roads/{lane['road'].name}/{lane['stretch']}/{lane['GUID'].split(': ')[1]}"


def must_stop(lane):
    junction = lane["to"].junction
    return lane["road"] is not junction.main and not junction.has_lights


def lane_object(lane):
    origin, points = lane["points"][0], lane["points"]
    junction = lane["to"].junction
    ways = [b - a for a, b in zip(points, points[1:])]
    ways.append(ways[-1])
    return {"name": lane["GUID"].split(": ")[1], "position": flat(origin), "TrafficLineGroup": {
        "GUID": lane["GUID"], "trafficLine": "Right" if lane["from"].way > 0 else "Left",
        "points": [{"position": flat(p - origin), "rotation": [0, yaw(w), 0]} for p, w in zip(points, ways)],
        "crossing": f"roads/crossings/{junction.name}", "stopSign": must_stop(lane),
        "incomingSide": SIDES[lane["to"].side], "outgoingSide": SIDES[lane["from"].side],
        "maxAllowedSpeed": SPEED.get(lane["road"].name, 40), "lineWidth": lane["road"].width / 2,
        "lineDistance": round(sum(map(abs, ways[:-1])), 1),
        "nextGroups": [connection(lane, arm) for arm in junction.arms if arm is not lane["to"]],
    }}


def crossing_object(junction):
    children, fields = [], {
        "allwaysGreen": not junction.has_lights,
        "pavementConnectionType": "FourSide" if junction.has_lights else "None",
    }
    for arm in junction.arms:
        side = SIDES[arm.side].lower()
        fields[f"{side}SideIncomming"], fields[f"{side}SideOutgoing"] = [path(arm.incoming)], [path(arm.outgoing)]
        if junction.has_lights:
            right = -arm.out * -1j  # for cars that drive in
            place = arm.incoming["points"][-1] + right * (arm.road.width / 4 + .7 + rounded_off(arm)) + arm.out * .6 - junction.point
            children.append({
                "template": "models/traffic_light", "name": f"{side}_lights",
                "position": flat(place), "rotation": [0, yaw(arm.out), 0],
            })
            fields[f"{side}Lights"] = f"./{side}_lights"
    size = min(r.width for r in junction.roads) + 9  # a car that stops at the line is outside, one that cuts the corner is noticed
    return {
        "name": junction.name, "position": flat(junction.point), "layer": "Crossroad",
        "BoxCollider": {"size": [size, 4, size], "center": [0, 2, 0], "isTrigger": True},
        "TrafficCrossing": fields, "children": children,
    }


def rounded_off(arm):
    """How far the kerb's corner lies beside the end of a lane, outside the line of the kerb."""
    to_corner = arm.gap - max(r.width for r in arm.junction.roads if r is not arm.road) / 2 + .6
    return CORNER - math.sqrt(CORNER ** 2 - max(0, CORNER - to_corner) ** 2)


def beside(lane, place, way):
    """At the kerb."""
    return place - way * 1j * (lane["road"].width / 4 + POST)


def sign_place(lane, place, way, onward, standing):
    """Beside a place in a lane, or a little further, where no tree or lamp hides it."""
    while any(abs(beside(lane, place, way) - thing) < 1.2 for thing in standing):
        place += onward / 2
    return place


def sign_line(name, component, width, behind, ahead):
    """The trigger that the player's vehicle crosses on its way past a sign, metres before and behind it."""
    return {"name": name, "layer": "Zone", component: {"triggerLayer": ["Vehicle"]}, "BoxCollider": {
        "size": [round(width, 2), 2, ahead - behind], "center": [0, 1, (behind + ahead) / 2], "isTrigger": True}}


def sign(kind, x, z, turn, **more):
    """On the pavement. A vehicle that drives into it bends it."""
    return {
        "template": f"models/sign_{kind}", "position": [round(x, 2), KERB, round(z, 2)], "rotation": [0, turn, 0], **more,
        "BendingPost": {}, "ReadableSign": {},
        "AudioSource": {"clip": "sounds/crash-soft", "playOnCreate": False, "pitch": 1.5, "minDistance": 10, "dopplerLevel": 0},
    }


# Too narrow for cars: from Main Street between the houses to the park.
ALLEY = {"name": "no entry, alley", "position": [160.2, 0, 23], "NoEntrySign": {}, "SignStateRecorder": {}, "children": [
    sign_line("start line", "SignStartLineTrigger", 5, -4, 3.4),
    sign_line("end line", "SignEndLineTrigger", 5, 3.4, 4.4),
    sign("no_entry", 3, 0, 180),
]}

# Signs for parking, and for the hospital.
PLACES = [("hospital", -64, 2.2, 90), ("parking", -99.8, -69, 180), ("parking", -50.5, 63.2, 270)]


def sign_objects(all_lanes, standing):
    """Speed limits at the beginning of a lane, and stop signs at its end."""
    made = [ALLEY, *(sign(*place, name=f"{place[0]} {place[1]}") for place in PLACES)]
    for lane in all_lanes:
        points = lane["points"]
        first, last = points[1] - points[0], points[-1] - points[-2]
        speed = SPEED.get(lane["road"].name, 40)
        if abs(points[-1] - points[0]) > 45:
            way = first / abs(first)
            place = beside(lane, sign_place(lane, points[0] + way * 9, way, way, standing), way)
            made.append(sign(speed, place.real, place.imag, yaw(-way), name=f"limit, {lane['GUID']}"))
        if must_stop(lane):
            way = last / abs(last)
            width = lane["road"].width / 2 - .4
            # Before the corner, which turning cars cut.
            post = sign_place(lane, points[-1] - way * (CORNER - CLEAR + 2), way, -way, standing)
            made.append({
                "name": f"stop, {lane['GUID']}", "position": flat(points[-1]), "rotation": [0, yaw(way), 0],
                "SignStop": {}, "SignStateRecorder": {},
                "children": [
                    sign_line("start line", "SignStartLineTrigger", width, -10, .6),
                    sign_line("end line", "SignEndLineTrigger", width, .6, 1.6),
                    sign("stop", lane["road"].width / 4 + POST, -abs(post - points[-1]), 180),
                ],
            })
    return made


def double_lines(roads):
    """Flush with the road: a wheel's ray meets them first, and the wheel feels nothing."""
    made = []
    for name, west, east in SOLID:
        road = next(r for r in roads if r.name == name)
        height = next(a.imag for a, b in zip(road.line, road.line[1:]) if a.real <= west and b.real >= east)
        made.append({
            "name": f"double line, {name} {west}", "position": flat(complex((west + east) / 2, height)), "rotation": [0, 90, 0],
            "layer": "LinesPassingNotAllowed",
            "BoxCollider": {"size": [.5, .2, east - west], "center": [0, -.098, 0]},
            "children": [{"template": "models/double_line", "position": [0, .02, 0], "scale": [1, 1, east - west]}],
        })
    return made


class Pavement:
    """A stretch of pavement to walk along in one direction. `out` points away from the road."""
    def __init__(self, road, side, a, b, forward):
        self.road, self.next, self.crossing = road, [], None
        near, far = (2.7, 3.35) if road.pavement > 3 else (2.05, 2.65)  # metres from the kerb, clear of lamps, trees, bus stops and walls
        lane = near if forward == (side > 0) else far
        steps = max(2, round(abs(b - a) / 6))
        runs = [a + (b - a) * i / steps for i in range(steps + 1)]
        self.points = [self.beside(run, side, lane) for run in (runs if forward else runs[::-1])]
        self.name = f"{road.name} {'left' if side > 0 else 'right'}, {runs[0]:.0f} to {runs[-1]:.0f}, {'on' if forward else 'back'}"

    def beside(self, run, side, lane):
        point, way = self.road.at(run)
        if (self.road.name, side) in TIGHT and abs(run - TIGHT[self.road.name, side]) < 12:
            lane -= .4
        for begin, end, near, far in NARROW.get((self.road.name, side), []):
            if begin < run < end:
                lane = near if lane < 2.3 else far
                break
        return point + way * 1j * side * (self.road.width / 2 + lane)


def walk_over(zebra, road, junction, pavements, objects):
    """For both directions: from a pavement to the kerb, where people wait for green, and over the street. They walk
    while the cars that drive alongside may."""
    point, way = road.at(zebra)
    alongside = next(arm for arm in junction.arms if arm.road is not road)
    crossed = next(arm for arm in junction.arms if arm.road is road and (zebra - road.nearest(junction.point)[1]) * arm.way > 0)
    for side in (1, -1):
        for lane in (1, -1):
            out = way * 1j * side
            at = lambda metres: point + out * (road.width / 2 + metres) + way * lane * .8
            over = lambda metres: point - out * (road.width / 2 + metres) + way * lane * .8
            names = [
                f"{road.name} {zebra:.0f} {'left' if side > 0 else 'right'} {'a' if lane > 0 else 'b'} {part}"
                for part in ("kerb", "walk")
            ]
            arrivals = [p for p in pavements if p.road is road and abs(p.points[0] - over(2.8)) < 2.5]
            for p in pavements:
                if p.road is road and abs(p.points[-1] - at(2.8)) < 2.5 and (((p.points[-1] - p.points[0]) / way).real > 0) == (lane > 0):
                    p.next.append(names[0])
            for name, points, following in (
                (names[0], [(at(1.4), KERB), (at(.45), KERB)], [names[1]]),
                (names[1], [(at(-.3), 0), (over(-.3), 0), (over(.5), KERB)], [p.name for p in arrivals]),
            ):
                objects.append(walk_object(
                    name, points, following, "PavementConnector", crossing=f"roads/crossings/{junction.name}",
                    incomingSide=SIDES[alongside.side], outgoingSide=SIDES[crossed.side],
                ))


def walk_object(name, points, following, kind, **more):
    origin, ways = points[0][0], [b[0] - a[0] for a, b in zip(points, points[1:])]
    return {"name": name, "position": flat(origin), "TrafficLineGroup": {
        "GUID": name, "pointType": kind, "lineWidth": 1,
        "points": [{"position": flat(p - origin, y), "rotation": [0, yaw(w), 0]} for (p, y), w in zip(points, [*ways, ways[-1]])],
        "nextGroups": [{"group": f"roads/pavements/{each}", "direction": "Straight"} for each in following], **more}}


def pavements(roads, junctions, zebras, driveways):
    """Along the streets of STROLLS, from corner to corner, but not over driveways: there people and cars would wait for each other for
    good. At a corner people go round it, or turn back."""
    got, objects = [], []
    lit = [
        (road, zebra, junction)
        for road in roads
        for name, zebra in zebras if name == road.name
        for junction in junctions
        if junction.has_lights and road in junction.roads and abs(zebra - road.nearest(junction.point)[1]) < 16
    ]
    for road in (r for r in roads if r.name in STROLLS):
        for side in (1, -1):
            cuts = []
            for junction in junctions:
                if road in junction.roads:
                    run = road.nearest(junction.point)[1]
                    beyond = [arm for arm in junction.arms if arm.road is not road and (arm.out / road.at(run)[1] / 1j).real * side > .5]
                    if beyond or run < 12 or run > road.length - 12:
                        cuts.append((run, max(r.width for r in junction.roads if r is not road) / 2 + 2.4))
            for begin, end in driveways:
                distance, run = road.nearest(begin)
                if distance < 1 and ((end - begin) / (road.at(run)[1] * 1j)).real * side > 0:
                    cuts.append((run, 5.5))
            cuts += [
                (road.nearest(middle)[1], half + 2)
                for name, beside, middle, half in FORECOURTS if (name, beside) == (road.name, side)
            ]
            cuts += [(end, 0) for end in (0, road.length) if all(abs(run - end) > 12 for run, _ in cuts)]
            cuts.sort()
            for (a, gap_a), (b, gap_b) in zip(cuts, cuts[1:]):
                ends = [a + gap_a, *sorted(zebra for r, zebra, _ in lit if r is road and a < zebra < b), b - gap_b]
                if b - a > 25:
                    for start, end in zip(ends, ends[1:]):
                        got += [Pavement(road, side, start, end, forward) for forward in (True, False)]
    for path in got:
        end, way = path.points[-1], path.points[-1] - path.points[-2]
        near = [p for p in got if p is not path and abs(p.points[0] - end) < 4.5]
        onward = [p for p in near if p.road is not path.road or ((p.points[1] - p.points[0]) / way).real > 0]
        path.next = [p.name for p in onward or near]
    for road, zebra, junction in lit:
        walk_over(zebra, road, junction, got, objects)
    return [walk_object(p.name, [(point, KERB) for point in p.points], p.next, "Pavement") for p in got] + objects


def build(folder, main_has_green=False):
    """main_has_green: a mission begins with green lights for the wider street of a crossing, not for the other one."""
    models = CONTENT / "models" / folder
    placement = json.loads((models / "placement.json").read_text())
    standing = [complex(each["x"], each["z"]) for each in placement["standing"]]
    plan = json.loads((models / "roads.json").read_text())
    roads = [Road(entry) for entry in placement["roads"]]
    for road in roads:
        road.pavement = next(entry.get("pavement", 3) for entry in plan["roads"] if entry["name"] == road.name)
    zebras = [
        (each["road"], next(r for r in roads if r.name == each["road"]).nearest(complex(*each["at"]))[1])
        for each in plan["crossings"]
    ]
    driveways = [[complex(*p) for p in way] for park in plan["car_parks"] for way in park["driveways"]]
    junctions = find_junctions(roads, zebras)
    for names in LIGHTS:
        if all({road.name for road in junction.roads} != names for junction in junctions):
            raise SystemExit(f"scenes/roads.py: LIGHTS: {' and '.join(sorted(names))} don't meet")
    for junction in junctions:
        junction.name = f"{junction.main.name}, {junction.names[junction.main.name]}"
        for arm in junction.arms if main_has_green else ():
            arm.side = (arm.side + 1) % 4  # bottom and top have green first
    all_lanes = lanes(roads, junctions)
    # Lanes of one direction that stand below the same object lie side by side.
    objects = [{"name": road.name, "children": [
        {"name": stretch, "children": [lane_object(lane) for lane in all_lanes if lane["road"] is road and lane["stretch"] == stretch]}
        for stretch in dict.fromkeys(lane["stretch"] for lane in all_lanes if lane["road"] is road)]} for road in roads]
    objects.append({"name": "pavements", "children": pavements(roads, junctions, zebras, driveways)})
    objects.append({"name": "crossings", "children": [crossing_object(junction) for junction in junctions]})
    objects.append({"name": "signs", "children": sign_objects(all_lanes, standing) + double_lines(roads)})
    return {"name": "roads", "children": objects}


def busy(roads):
    """A mission's traffic that may appear on every lane."""
    lanes_of = lambda road: [lane["TrafficLineGroup"] for stretch in road["children"] for lane in stretch["children"]]
    lanes = [lane for road in roads["children"][:-3] for lane in lanes_of(road)]
    ring = next(road for road in roads["children"] if road["name"] == "Ring Road")
    around = [lane["GUID"] for lane in lanes_of(ring) if lane["trafficLine"] == "Right"]
    # Too long for the corners of the town.
    bus = {
        "GroupsGUIDS": around, "RouteType": "Predefined", "RoadEndAction": "Loop",
        "SpawnPoints": [{"PointId": 3, "VehicleType": "Car6", "PreferedVehicle": "Defined"}],
    }
    routes = [bus] + [
        {
            "GroupsGUIDS": [lane["GUID"]],
            "SpawnPoints": [{"PointId": i, "SpawnType": "Optional"} for i in range(1, len(lane["points"]) - 1)],
        }
        for lane in lanes
    ]
    return {"name": "Busy", "TrafficRouteSerializer": {}, "TrafficRouteContainer": {"routes": routes}}


town = build("town")
write("Prefabs/PerLevel/Traffic/Busy.json", busy(town))
write("Prefabs/PerLevel/Traffic/MainStreetClosed.json", {
    "template": "Prefabs/PerLevel/Traffic/Busy",
    "TrafficRouteContainer": {"disabledGroups": [
        "Main Street: Station Street to Market Street", "Main Street: Market Street to Station Street",
        "School Lane: Station Street to Market Street",  # the way round: nobody turns into it before the player
    ]},
})
write("templates/roads/town.json", town)
write("templates/roads/town_day.json", build("town", main_has_green=True))
