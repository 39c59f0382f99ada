"""What a mission is made of, read from its text."""
import functools
import json
import math
import re
import struct

from runs import record_run
from scripts import BOATS, CONTENT, FLEET, read_model, write
from streets import Road
from texts import coins

TOWN = json.loads((CONTENT / "models/town/placement.json").read_text())
DRIVES = [{"name": "Hospital drive", "width": 4.5, "closed": False, "line": [[-41, 68], [-41, 50]]}]
GATES = {"Hospital car park": "Hospital drive -41 52 south"}  # their entrances
STATION = -95 - 58j
ROADS = {entry["name"]: Road(entry) for entry in TOWN["roads"] + DRIVES}
COMPASS = {"north": 1j, "east": 1, "south": -1j, "west": -1}
# Metres per second; others 13.
CRUISE = {
    "Ambulance": 10.5, "Quad": 12, "Six_Wheeler": 10, "FireTruck": 10, "CrossMotorbike": 12,
    "Quad_Stretchers": 10, "BigFiretruck": 9, "Predator": 12, "Princes": 12,
}
# They get a smaller bay, and are beside it when two metres off.
SMALL = {"Quad", "Quad_Stretchers", "Quad_Stretchers_Loaded", "CrossMotorbike"}
BEACH = [(-12, 1.3), (-4, 1.15), (6, .35), (14, -.25), (30, -1.6)]  # (metres north of the quay's edge, height)
MOLE = Road({"name": "Mole", "width": 6.8, "closed": False, "line": [[150, -4], [150, 60], [138, 96], [112, 118], [84, 124]]})
# x, from z, to z, height
DECKS = [(0, 0, 42, 1.18), (36, 0, 34, 1.18), (72, 0, 42, 1.18), (-90, 150, 166, 1.2), (112, 0, 51, .61), (74.5, 119, 128, .61)]
SPEAKERS = {"Ida": ("Ida, dispatch", "dispatcher"), "Vera": ("Captain Vera", "chief"), "Otto": ("Grandpa Otto", "grandpa"),
            "Mia": ("Mia", "child"), "Emil": ("Emil, the baker", "baker")}
STOPS = {"Emergency/Call", "Emergency/Swimmer", "Emergency/Fire", "Waypoint/Checkpoint", "Waypoint/BusStop"}  # the others are passed
ADRIFT = {"Props/Barrel": "Props/DriftingBarrel", "Props/Crate": "Props/DriftingCrate"}  # what they are in a boat's mission
TOWED = {"MotorBoat_Towing": 10, "MarvossBoat_Towing": 13}  # metres by which a berth is longer for the boat in tow
CORNER = 9  # metres before and behind a crossing where a turn begins and ends
DRIVE_CORNER = 5.5  # into a narrow drive, between its posts
PARKED = 1.15  # metres from the kerb to the middle of a car that is parked there
LOW = .8  # height in metres of what has to stand in a stop: above it, a quad's stretcher reaches far out behind its wheels
STOP_AFLOAT = 14, 1, 22  # metres; any higher, its light would reach over a boat's deck
BERTH = 2.85  # metres between the centres of a parked car and of a vehicle that passes it
WIDE_CORNERS = {1: 11, -1: 14}  # of long vehicles, to the right and to the left


class Place:
    """Written as "x z [yaw]", as a lane: "Main Street 40 12 east" is its place near x 40 and z 12,
    or as a bay: "Hospital car park 8 [backwards]"."""

    def __init__(self, text):
        self.road = self.gate = None
        words = text.split()
        first = next(i for i, word in enumerate(words) if re.match(r"-?[\d.]", word))
        name = " ".join(words[:first])
        if name.endswith("car park"):
            bay = [bay for bay in TOWN["bays"] if bay["park"] == name][int(words[first]) - 1]
            self.point, self.yaw, self.gate = complex(bay["x"], bay["z"]), bay["yaw"] + 180 * words.count("backwards"), GATES.get(name)
            return
        numbers = [float(word) for word in words[first:first + 3] if re.match(r"-?[\d.]+$", word)]
        self.point, self.yaw = complex(numbers[0], numbers[1]), numbers[2] if len(numbers) > 2 else 0
        if first == 0:
            return
        if name not in ROADS:
            raise ValueError(f'there is no "{name}", but {", ".join(ROADS)}')
        self.road = ROADS[name]
        away, self.run = self.road.nearest(self.point)
        heading = self.road.at(self.run)[1]
        along = (heading * COMPASS.get(" ".join(words[first + 2:first + 3]), 0).conjugate()).real
        if away > 20:
            raise ValueError(f"{name} is {away:.0f} m away")
        if abs(along) < .2:
            raise ValueError(
                f"{name} leads {max(COMPASS, key=lambda each: (heading * COMPASS[each].conjugate()).real)} or back there: "
                "behind the place stands where one drives to"
            )
        self.way = 1 if along > 0 else -1
        self.point, heading = lane(self.road, self.run, self.way)
        self.yaw = math.degrees(math.atan2(heading.real, heading.imag))

    @property
    def kerb(self):
        """Metres to the kerb on the right."""
        if not self.road:
            raise ValueError("only a place in a street has a kerb")
        return self.road.width / 4

    @property
    def ahead(self):
        """One metre in its direction."""
        return complex(math.sin(math.radians(self.yaw)), math.cos(math.radians(self.yaw)))


def lane(road, run, way):
    """(point in the right lane, direction of its traffic)"""
    point, heading = road.at(run)
    heading *= way
    return point - 1j * heading * road.width / 4, heading


def stretch(road, start, end, way):
    """The points along a lane."""
    if road.closed:
        end = start + way * ((end - start) * way % road.length)
    elif (end - start) * way < 0:
        raise ValueError(f"{road.name}: one can't turn round between {road.at(start)[0]} and {road.at(end)[0]}")
    count = max(1, round(abs(end - start) / 12))
    return [lane(road, start + (end - start) * i / count, way)[0] for i in range(count + 1)]


@functools.cache
def crossings(first, second):
    """(metres along the first, metres along the second), where they meet."""
    near = [(second.nearest(first.at(i)[0]), i) for i in range(int(first.length) + 1)]
    found = []
    for (away, run), i in near:
        if away < 1.2 and (not found or i - found[-1][0] > 20):
            found.append((i, run))
    return found


def ahead(road, start, end, way):
    """Metres in this direction; None when the end lies behind."""
    distance = (end - start) * way
    return distance % road.length if road.closed else distance if distance > CORNER else None


def turns_to(goal, road, run, way, left=3):
    """(metres, [(where the street is left, next street, where it is entered, direction there), …]) of the shortest way"""
    direct = ahead(road, run, goal.run, way) if road is goal.road and way == goal.way else None
    best = (direct, []) if direct is not None else (math.inf, [])
    for other in ROADS.values() if left else ():
        for leave, enter in crossings(road, other) if other is not road else ():
            metres = ahead(road, run, leave, way)
            for turned in (1, -1) if metres is not None else ():
                further, turns = turns_to(goal, other, enter, turned, left - 1)
                best = min(best, (metres + further, [(leave, other, enter, turned), *turns]), key=lambda each: each[0])
    return best


def corner(road, at, way, other, run, turned, size):
    """A curve round the corner."""
    first, before = lane(road, at - way * size, way)
    last, after = lane(other, run + turned * size, turned)
    across = (before.conjugate() * after).imag or 1e-9
    middle = first + before * (((last - first).conjugate() * after).imag / across)
    return [first * (1 - t) ** 2 + middle * 2 * t * (1 - t) + last * t * t for t in (0, .25, .5, .75, 1)]


def drive(a, b, is_long=False):
    """From one place to another: over the streets, or straight when one of them lies elsewhere."""
    if a.road and b.gate:
        gate = Place(b.gate)
        way = (b.point - gate.point) / b.ahead
        return drive(a, gate) + [
            gate.point + b.ahead * complex(way.real * deep, way.imag * aside)
            for deep, aside in ((.36, .35), (.54, .85), (.75, 1), (1, 1))
        ]
    if not a.road or not b.road:
        return [a.point, b.point]
    metres, turns = turns_to(b, a.road, a.run, a.way)
    if metres == math.inf:
        raise ValueError(f"{a.road.name} at {a.point} doesn't lead to {b.road.name} at {b.point}")
    points, road, run, way = [], a.road, a.run, a.way
    for leave, other, enter, turned in turns:
        left = (road.at(leave)[1].conjugate() * other.at(enter)[1]).imag * way * turned > 0
        size = DRIVE_CORNER if min(road.width, other.width) < 5 else WIDE_CORNERS[-1 if left else 1] if is_long else CORNER
        points += stretch(road, run, leave - way * size, way) + corner(road, leave, way, other, enter, turned, size)
        road, run, way = other, enter + turned * size, turned
    return points + stretch(road, run, b.run, way)


@functools.cache
def out_in_the_bay():
    """Corners of what stands and floats there, and of the sand banks."""
    info, data = read_model("places")
    found = []
    for node in info["nodes"]:
        if node["name"].startswith(("collider_", "ground_sand")):
            corners = info["accessors"][info["meshes"][node["mesh"]]["primitives"][0]["attributes"]["POSITION"]]
            start = info["bufferViews"][corners["bufferView"]]["byteOffset"]
            found += [complex(x, -z) for x, _, z in struct.iter_unpack("<3f", data[start:start + 12 * corners["count"]])]
    return found


def is_on_street(point):
    return any(ROADS[entry["name"]].nearest(point)[0] < entry["width"] / 2 for entry in TOWN["roads"])


def is_in_lane(point, move):
    """Whether the point is on the correct side of a street for this direction."""
    for entry in TOWN["roads"]:
        road = ROADS[entry["name"]]
        away, run = road.nearest(point)
        if away < entry["width"] / 2:
            middle, heading = road.at(run)
            way = 1 if (heading * move.conjugate()).real > 0 else -1
            return ((point - middle) * heading.conjugate()).imag * way < 0
    return False


def before(way, entrance):
    """The last point before the route turns into a drive."""
    turn = min(range(len(way)), key=lambda i: abs(way[i] - entrance))
    return next(point for point in reversed(way[:turn]) if abs(point - entrance) > 4)


def from_lane(way, goal):
    """The part of the route from the streets to just before a goal that lies beside them, as x, z, x, z…"""
    if goal.road:
        return []
    end = min(range(len(way)), key=lambda i: abs(way[i] - goal.point))
    start = next((i for i in range(end) if is_on_street(way[i]) and not is_on_street(way[i + 1])), end)
    points = [b for a, b in zip(way[start:end], way[start + 1:end + 1]) if abs(a - b) > .5]
    if points:
        last = points[-1] - way[end - 1]
        points[-1] -= last / abs(last) * min(4, abs(last) / 2)
    return [value for point in points for value in numbers(point.real, point.imag)]


def round_parked(way, car):
    """The route, moved far enough from a parked car to get past it."""
    for i, (a, b) in enumerate(zip(way, way[1:])):
        ahead = (b - a) / (abs(b - a) or 1)
        along = ((car - a) * ahead.conjugate()).real
        beside = a + ahead * along
        if 0 <= along <= abs(b - a) and .01 < abs(beside - car) < BERTH:
            there = car + (beside - car) / abs(beside - car) * BERTH
            before, after = ([p for p in some if abs(p - beside) > 10 or p in (way[0], way[-1])] for some in (way[:i + 1], way[i + 1:]))
            return [*before, there - ahead * 5, there + ahead * 5, *after]
    return way


def height(harbour, point):
    """Height of the ground; 0 on water that is too deep to stand in."""
    if not harbour:
        return 0
    for x, near, far, top in DECKS:
        if abs(point.real - x) < 1.6 and near <= point.imag <= far:
            return top
    if MOLE.nearest(point)[0] < MOLE.width / 2:
        return 1.8
    if point.real > -80:
        return 1.3 if point.imag < 0 else 0
    for (a, low), (b, high) in zip(BEACH, BEACH[1:]):
        if a <= point.imag <= b:
            ground = round(low + (high - low) * (point.imag - a) / (b - a), 2)
            return ground if ground > -.7 else 0
    return 1.3 if point.imag < 0 else 0


def show_ways(step, harbour, afloat):
    """The routes for the HUD's arrow, since there may be a pier on the straight line."""
    for index, way in enumerate(step.shown):
        for car in step.parked:
            way = round_parked(way, car)
        places = [value for p in way for value in numbers(p.real, 0 if afloat else height(harbour, p), p.imag)]
        if len(way) > 1 and not step.is_unguided:
            step.elements.setdefault("Guidance/Path", []).append({"ElementParameters": {"index": index, "places": places}})


def rounded(line, times=4):
    """The line with rounded corners."""
    for _ in range(times):
        line = [line[0], *(a + (b - a) * t for a, b in zip(line, line[1:]) for t in (.25, .75)), line[-1]]
    return line


def numbers(*values):
    return [round(float(value), 2) for value in values]


class Step:
    """A level file."""

    def __init__(self, name, vehicle):
        self.name, self.vehicle, self.elements, self.legs = name, vehicle, {}, []
        self.hint, self.said, self.searches, self.run = "", [], False, None
        self.lead_way = None
        self.lead, self.is_off_road, self.is_unguided = None, False, False  # lead: the last place on a street, before the way leaves them
        self.here, self.way, self.index, self.stops, self.backwards = None, [], 0, True, False
        self.before, self.after = [], []
        self.parked = []
        # The route to the next stop; the routes that the arrow on the HUD shows, one to each stop and one to the goal.
        self.coming, self.shown = [], []

    def end_leg(self):
        self.legs.append({
            "way": [numbers(p.real, p.imag) for p in self.way],
            "until": self.index, "stops": self.stops, "backwards": self.backwards,
        })
        self.way = []

    def end(self):
        """Without a goal, the last task wins the mission."""
        if self.way:
            self.end_leg()
        for leg in self.legs:
            way = [complex(*point) for point in leg["way"]]
            for car in self.parked:
                way = round_parked(way, car)
            leg["way"] = [numbers(p.real, p.imag) for p in way]
        found = next((places for path, places in self.elements.items() if path.startswith("PointOfInterest/")), [])
        # The hint comes with the first find on the route, though others may be found before it;
        # finds without a model are in sight anyway.
        if len(found) > 1 and found[0]["ElementParameters"]["Model"]:
            self.said.append("Well found! Take the others in any order.")
            found[0]["ElementParameters"]["HintID"] = len(self.said)
        if any(path.startswith(("Finish/", "PointOfInterest/", "Search/")) for path in self.elements):
            return
        route = [
            place["ElementParameters"]
            for path, places in self.elements.items()
            for place in places if path.startswith(("Waypoint/", "Emergency/"))
        ]
        if not route:
            raise SystemExit(f"{self.name} has neither a goal nor anything to do")
        last = max(route, key=lambda place: place["index"])
        last.update({key: True for key in last if key.lower() == "isstepend"})


def spoken(line):
    """"Ida: There is smoke." as who says it, and what."""
    who, _, words = line.partition(":")
    return SPEAKERS[who], words.strip().replace("\\n", "\n")


def tell(step, is_home):
    """Writes the dialogues. At the end the speakers stay where the vehicle has stopped;
    at home the captain stands before the fire station, in sunshine."""
    stories = {}
    for key, said in (("dialogStartData", step.before), ("dialogData", step.after)):
        if len({who for who, _ in said}) > 3:
            raise SystemExit(f"{step.name}: the screen has room for three people")
        if said:
            stories[key] = {"record": "Trevalo.Story.StoryData", "value": {
                "dialogText": [{"characterName": name, "lines": [words]} for (name, _), words in said],
                "avatars": [
                    {"characterName": name, "avatarTexturePath": f"Story/{picture}"}
                    for name, picture in sorted({who for who, _ in said})
                ],
                "backgroundTexturePath": (
                    "Story/station" if key == "dialogData" and is_home and SPEAKERS["Vera"] in (who for who, _ in said)
                    else ""
                ),
            }}
    if stories:
        step.elements["Story/Story"] = [{"ElementParameters": stories}]


class Mission:
    def __init__(self, number, lines):
        self.number, self.name = number, f"level{number:02}"
        self.vehicle = FLEET[(number - 1) // 5]["type"]
        self.where, self.task, self.time, self.races = "", "", 0, False
        self.cruise, self.is_careful = CRUISE.get(self.vehicle, 13), False
        self.afloat = self.vehicle in BOATS
        self.is_long = self.vehicle in ("Six_Wheeler", "FireTruck", "BigFiretruck")
        self.step = Step(self.name, self.vehicle)
        self.steps = [self.step]
        for word, rest in lines:
            wrong = f"missions/{number:02}.txt: {word} {rest}: "
            if not hasattr(self, "read_" + word):
                raise SystemExit(f"{wrong}there is no line \"{word}\", see docs/missions.md")
            try:
                getattr(self, "read_" + word)(rest)
            except KeyError as error:
                raise SystemExit(f"{wrong}{error} is unknown")
            except (IndexError, StopIteration):
                raise SystemExit(f"{wrong}a part of it is missing")
            except ValueError as error:
                raise SystemExit(f"{wrong}{error}")
        for step in self.steps:
            step.end()
            tell(step, self.where in ("town", "town by day") and abs(step.here.point - STATION) < 58)
            show_ways(step, self.harbour, self.afloat)
        self.scatter_coins()

    @property
    def harbour(self):
        if not self.where:
            raise ValueError("no line \"where\" stands above it")
        return self.where.startswith("harbour")

    def put(self, path, point, yaw=0, lift=0, wide=1, **parameters):
        ground = height(self.harbour, point)
        if self.afloat:  # people in deep water swim
            ground = max(0, ground)
        place = {
            "PositionValue": numbers(point.real, ground + lift, point.imag),
            "RotationValue": numbers(0, yaw, 0),
            **({"ScaleValue": numbers(wide, wide, wide)} if wide != 1 else {}),
        }
        self.step.elements.setdefault(path, []).append({
            "TransformValue": place,
            **({"ElementParameters": parameters} if parameters else {}),
        })

    def lay(self, path, point, yaw):
        """Puts the element on the slope of the ground, and just above it."""
        ahead = 4 * complex(math.sin(math.radians(yaw)), math.cos(math.radians(yaw)))
        rise = lambda way: math.degrees(math.atan2(height(self.harbour, point + way) - height(self.harbour, point - way), 8))
        self.put(path, point, yaw, .12)
        self.step.elements[path][-1]["TransformValue"]["RotationValue"] = numbers(-rise(ahead), yaw, rise(-1j * ahead))

    def go(self, place):
        way, came = self.step.way, self.step.here
        if not came:
            raise ValueError("no start stands above it")
        new = drive(came, place, self.is_long)
        way += [p for p in new if not way or abs(p - way[-1]) > .5]
        self.step.coming += [p for p in new if not self.step.coming or abs(p - self.step.coming[-1]) > .5]
        self.step.here = place
        if not place.road and not place.gate:
            # Not if the route began in a yard.
            leaves = not self.step.is_off_road and not is_on_street(place.point) and is_on_street(came.point)
            self.step.is_off_road = self.step.is_off_road or leaves
            if not self.step.is_off_road and is_in_lane(place.point, place.point - came.point):
                self.step.lead, self.step.lead_way = place.point, (place.point - came.point) / abs(place.point - came.point)
            elif leaves and self.step.lead and self.step.lead_way: # leads on to the turn-off
                ahead = self.step.lead_way
                self.step.lead += ahead * min(max(((place.point - self.step.lead) * ahead.conjugate()).real, 0), 12)
        elif not self.step.is_off_road:
            self.step.lead_way = None
            self.step.lead = before(way, Place(place.gate).road.at(0)[0]) if place.gate else place.point

    def guide(self, path, **parameters):
        """Arrows on the road and the map's line lead to the latest stop, as far as there are streets."""
        self.step.shown.append(self.step.coming)
        self.step.coming = []
        self.lead_to(path, **parameters)

    def lead_to(self, path, **parameters):
        step = self.step
        if step.lead and self.where.startswith("town") and not step.is_unguided and not step.backwards:
            way = from_lane(step.way, step.here)
            self.put("Guidance/" + path, step.lead, **parameters, **({"fromLane": way} if way else {}))
        step.lead = None

    # Commands of the texts
    def read_where(self, rest):
        if not re.fullmatch("(town|harbour|yard)( by day| at night| in the rain)?", rest):
            raise ValueError("it is town, harbour or yard, and by day, at night or in the rain")
        self.where = rest

    def read_task(self, rest):
        self.task = rest

    def read_hint(self, rest):
        self.step.hint = rest

    def read_time(self, rest):
        """time 45; time ghost: three stars are for arriving before the rival."""
        self.races = rest == "ghost"
        self.time = 0 if self.races else float(rest)

    def read_vehicle(self, rest):
        self.vehicle = self.step.vehicle = rest

    def read_cruise(self, rest):
        self.cruise = float(rest)

    def read_careful(self, _):
        self.is_careful = True

    def read_then(self, _):
        """Everything below it belongs to the next step."""
        self.step = Step(f"{self.name}{' abc'[len(self.steps)]}", self.vehicle)
        self.steps.append(self.step)

    def read_comic(self, rest):
        self.read_element(f'Story/Comic {{"comicAtlasPath": "2D/Comics/{rest}"}}')

    def read_start(self, rest):
        place = self.step.here = Place(rest)
        self.put("Vehicles/Car", place.point, place.yaw, 0 if self.afloat else .1)

    def read_trailer(self, _):
        self.step.elements["Vehicles/Car"][0]["ElementParameters"] = {"withTrailer": True}

    def read_tutorial(self, rest):
        place = self.step.here
        self.put("Hint/Tutorial", place.point, place.yaw, index=int(rest), repeat=False)

    def read_words(self, rest):
        """words PLACE: Keep to the right, over the road, from 30 to 12 metres before it, above the roofs of cars:
        nearer or lower it would hide oncoming traffic."""
        where, _, text = rest.partition(":")
        place = Place(where)

        def transform(ahead, up, size):
            at = place.point + 1j * place.ahead * 2.5 + place.ahead * ahead
            return {"record": "TransformValue", "value": {
                "PositionValue": numbers(at.real, up, at.imag), "RotationValue": numbers(0, place.yaw, 0), "ScaleValue": size,
            }}
        self.step.elements.setdefault("Hint/RoadText", []).append({"ElementParameters": {
            "text": text.strip(),
            "fontTransform": transform(0, 2.7, [1, 1, 1]),
            "triggerTransform": transform(-21, 2, [14, 4, 18]),
        }})

    def read_say(self, rest):
        """say PLACE: Keep to the right, typed like the hint at the start."""
        where, _, text = rest.partition(":")
        self.step.said.append(text.strip())
        self.put("Hint/Trigger", Place(where).point, hintNumber=len(self.step.said), triggerRadius=7)

    def read_next(self, rest):
        """next To the hospital!, typed as soon as the stop above it is done."""
        if not self.step.index:
            raise ValueError("no place of the route stands above it")
        self.step.said.append(rest)
        self.read_element("Hint/AfterStop " + json.dumps({"index": self.step.index - 1, "hintNumber": len(self.step.said)}))

    def read_ghost(self, rest):
        """ghost 8.5 PLACE, PLACE, …: a ghost vehicle drives there, at this speed in metres per second."""
        speed, _, where = rest.partition(" ")
        places = [Place(each) for each in where.split(",")]
        line = [point for a, b in zip(places, places[1:]) for point in drive(a, b)]
        line = rounded(line) if self.afloat else [a for a, b in zip(line, line[1:] + [line[0]]) if abs(a - b) > .01]
        for car in self.step.parked:
            line = round_parked(line, car)
        self.step.run = record_run(line, float(speed), (float(speed) / 8.5) ** 2)
        if self.races:
            self.time = round(self.step.run["value"]["Time"])
        leads = {"leadsBy": 14} if self.step.is_unguided and not self.races else {}  # nothing else shows the way
        self.read_element("Ghosts/Run " + json.dumps(leads if "Ghosts/Trigger" in self.step.elements else {"delayStart": .1, **leads}))

    def read_unguided(self, _):
        """The player gets no guidance."""
        self.step.is_unguided = True

    def read_over(self, rest):
        for each in rest.split(","):
            self.go(Place(each))

    def read_back(self, rest):
        """The vehicle stops, and reverses along these places to the end. The arrows on the road lead to where it stops."""
        on = self.step.coming[1:]
        if self.where.startswith("town"):
            self.put(
                "Guidance/TargetAfterRoute" if self.step.index else "Guidance/Target",
                self.step.here.point,
                **({"fromLane": [value for point in on for value in numbers(point.real, point.imag)]} if on else {}),
            )
        if self.step.way:
            self.step.end_leg()
        self.step.backwards = True
        self.read_over(rest)

    def read_pass(self, rest):
        """pass Ring PLACE: the next waypoint; at some kinds the vehicle has to stop.
        Parameters stand behind, as JSON; "size" is a factor, "up" metres above the ground."""
        rest, brace, parameters = rest.partition("{")
        kind, _, where = rest.partition(" ")
        place, path = Place(where), "Waypoint/" + kind
        self.go(place)
        more = {
            "Checkpoint": {"checkpointTime": 2.0, "requiredPrecision": 0.5, "isStepEnd": False},
            "BusStop": {"time": 20},
            "HomeStop": {"time": self.time},
            "Labeled": {"message": self.step.index},
        }.get(kind, {}) | json.loads(brace + parameters or "{}")
        size, up = more.pop("size", 1.6 if self.afloat else 1), more.pop("up", 0)
        self.put(path, place.point, place.yaw, up, wide=size, index=self.step.index, **more)
        self.arrive(path)

    def arrive(self, path):
        self.guide("Stop", index=self.step.index)
        self.step.index += 1
        if path in STOPS:
            self.step.end_leg()

    def work(self, path, rest, seconds, size):
        """PLACE at x y z [size] [as man child]: the vehicle stops at the place, and the crew works at what is there."""
        rest, _, people = rest.partition(" as ")
        where, _, there = rest.partition(" at ")
        place = Place(where)
        words = there.split()
        if words[0] == "house":  # from a window above the door of the nearest house on the right
            there = place.point + place.ahead * 3 - 1j * place.ahead * 7
            house = min(
                (each for each in TOWN["standing"] if each["what"] in ("house", "shop")),
                key=lambda each: abs(complex(each["x"], each["z"]) - there),
            )
            turn = math.radians(house["yaw"])
            x, y, z = house["x"] + .7 * math.sin(turn), 4.5, house["z"] + .7 * math.cos(turn)
        elif words[0] == "kerb":  # on the right, some way ahead
            # A long vehicle would hide them.
            there = place.point + place.ahead * (7 if self.is_long else 3) - 1j * place.ahead * (place.kerb + 1.5)
            x, y, z = there.real, .13, there.imag
        else:
            x, y, z = map(float, words[:3])
        self.go(place)
        # A burning house has to be seen from the end of the street.
        grown = float(words[3]) if words[3:] else 1.7 if path == "Emergency/Fire" and y >= 3 else 1.0
        self.put(
            path, place.point, place.yaw, .3 if self.afloat else 0,
            index=self.step.index, MaxReqiuredVelocity=1.5, ActionSpeed=round(10 / seconds, 2), IsStepEnd=False,
            TriggerSize=numbers(*size), TriggerOffset=numbers(0, size[1] / 2, 0),
            EmObjectPosition=numbers(x, y, z),
            EmObjectRotation=numbers(0, math.degrees(math.atan2(place.point.real - x, place.point.imag - z)), 0),
            EmObjectLocalScale=[grown] * 3,
            **({"People": people} if people else {}),
            **({"IsByBoat": True} if self.afloat and path != "Emergency/Fire" else {}),
        )
        self.arrive(path)

    def read_call(self, rest):
        height = rest.partition(" as ")[0].partition(" at ")[2].split()[1:2]
        self.work(
            "Emergency/Swimmer" if height and float(height[0]) < 0 else "Emergency/Call",
            rest, 4, STOP_AFLOAT if self.afloat else (4.4, LOW, 7),
        )

    def read_fire(self, rest):
        self.work("Emergency/Fire", rest, 5, STOP_AFLOAT if self.afloat else (5, LOW, 12))

    def read_find(self, rest):
        model, _, where = rest.partition(" ")
        place = Place(where)
        self.go(place)
        path = "PointOfInterest/Point"
        number = len(self.step.elements.get(path, []))
        if place.road:  # also when the way comes back to the streets
            self.step.lead = place.point
        self.lead_to("Find", index=number)
        aside = -1.2j * place.ahead if place.road else 0  # somebody left it at the roadside
        self.put(
            path, place.point + aside, place.yaw + (70 * number if int(model) else 0),
            boxCenter=numbers(0, 1, 0), boxSize=numbers(*((5, 3, 5) if self.afloat else (3.5, 2, 3.5))),
            timeBonus=8.0, Model=int(model),
        )

    def read_search(self, rest):
        """search Swimmer X Y Z from X Y Z YAW: the person to find through binoculars, and where these look at first."""
        who, *places = rest.replace(" from", "").split()
        x, y, z, *stand = map(float, places)
        self.step.searches = True
        if self.vehicle == "ClassicAmerican":
            self.step.vehicle = "Binoculars"
        elif not self.afloat:  # other vehicles have no driver standing there; the end shows this one, the binoculars don't
            place = Place(f"{stand[0]} {stand[2]} {stand[3]}")
            self.put("Props/Rescuer", place.point - 1.2 * place.ahead, place.yaw)
        self.step.elements["Search/Binoculars"] = [{
            # Afloat, at the horizon and at people drifting before it.
            "TransformValue": {"PositionValue": stand[:3], "RotationValue": [1.5 if self.afloat else 0.0, stand[3], 0.0]},
            "ElementParameters": {"maxXAngle": 15.0, "maxYAngle": 90.0, "rotationDampening": 4.0},
        }]
        turn = math.degrees(math.atan2(stand[0] - x, stand[2] - z))
        self.step.elements["Search/" + who] = [{"TransformValue": {"PositionValue": [x, y, z], "RotationValue": numbers(0, turn, 0)}}]

    def read_goal(self, rest):
        """goal zone PLACE; goal follow 10 35 PLACE: less than 10 metres between both is too near, more than 35 too far;
        {"up": 1} lifts a berth over sand, {"long": 9} is its length, if not 16"""
        rest, brace, parameters = rest.partition("{")
        kind, _, where = rest.partition(" ")
        if kind == "follow":
            nearest, farthest, where = where.split(" ", 2)
        place = Place(where)
        self.go(place)
        if kind == "zone":  # a line to drive through
            self.step.way.append(place.point + place.ahead * 12)
            self.step.stops = False
        if kind != "follow":
            self.guide("TargetAfterRoute" if self.step.index else "Target")
        if kind == "follow":  # the level's ghost, who may go on from there
            if not self.step.run:
                raise ValueError("no ghost stands above it")
            run = self.step.run["value"]
            there = min(run["Data"], key=lambda record: abs(complex(record["BodyPosition_x"], record["BodyPosition_z"]) - place.point))
            if run["Time"] - there["FrameTime"] > 2:
                run["Time"] = there["FrameTime"]
            self.time = math.ceil(self.step.run["value"]["Time"]) + 1
            near, far = int(nearest), int(farthest)
            return self.put(
                "Finish/Follow", place.point, trafficGroupID=0, lostVisibilityTimer=10,
                minDistance=near - 7, minDistanceWarning=near + 3, maxDistance=far + 10, maxDistanceWarning=far + 3,
                warningZoneTimer=5, gameFinishType=1,
            )
        if kind not in ("dock", "berth"):
            if kind == "zone" and self.harbour:
                return self.lay("Finish/EnterZone", place.point, place.yaw)
            in_lane = min(1, place.road.width / 14) if kind == "zone" and place.road else 1 # it doesn't reach over the middle of the street
            # Squares are as high as pavements.
            lift = .13 if kind == "zone" and self.where.startswith("town") and not is_on_street(place.point) else 0
            tows = "ElementParameters" in self.step.elements["Vehicles/Car"][0]
            return self.put({
                "zone": "Finish/EnterZone",
                "bay": "Finish/SmallBay" if self.step.vehicle in SMALL else "Finish/Bay",
                "spot": "Finish/PreciseParkingTowing" if tows else "Finish/PreciseParking",
                "alarm": "Finish/Alarm",
            }[kind], place.point, place.yaw, lift, wide=in_lane)
        given = json.loads(brace + parameters or "{}")
        towed = TOWED.get(self.vehicle, 0)
        self.put(
            "Finish/Dock", place.point - place.ahead * towed / 2, place.yaw, 3.15 + given.get("up", 0),
            hasNextStep=False, triggerSize=[9, 6, given.get("long", 16) + towed],
        )
        if kind == "berth":  # between walls or boats, which show where it is
            return None
        for side, colour in ((1, "Green"), (-1, "Red")):
            for end in (9, -9):
                self.put("Props/Buoy" + colour, place.point + place.ahead * end - 1j * place.ahead * 7 * side)

    def read_put(self, rest):
        """put Props/Cone PLACE, or several: put Props/Cone 3 every 4 PLACE, in a row ahead of it. "at kerb" parks it there.
        Parameters stand behind, as JSON; "size" is a factor, "up" metres above the ground."""
        rest, brace, parameters = rest.partition("{")
        words = rest.split()
        count, way = (int(words[1]), float(words[3])) if "every" in words else (1, 0)
        place = Place(" ".join(words[4 if count > 1 else 1:]))
        if "kerb" in words:
            place.point -= 1j * place.ahead * (place.kerb - PARKED)
            self.step.parked.append(place.point)
        given = json.loads(brace + parameters or "{}")
        size, up = given.pop("size", 1), given.pop("up", 0)
        for i in range(count):
            self.put(
                ADRIFT.get(words[0], words[0]) if self.afloat else words[0],
                place.point + place.ahead * way * i, place.yaw, up, wide=size, **given,
            )

    def read_gate(self, rest):
        """gate Props/Crate 5 PLACE: one on each side, so many metres apart, and the way leads between them."""
        rest, brace, parameters = rest.partition("{")
        path, wide, where = rest.split(" ", 2)
        place = Place(where)
        for side in (1, -1):
            self.put(path, place.point + 1j * place.ahead * side * float(wide) / 2, place.yaw, **json.loads(brace + parameters or "{}"))
        self.go(place)

    def read_slalom(self, rest):
        """slalom Props/Cone 6 every 14 x z yaw: in a row, and the way winds between them."""
        words = rest.split()
        count, far, place = int(words[1]), float(words[3]), Place(" ".join(words[4:]))
        wide = 6 if self.afloat else 3.2
        for i in range(count):
            at = place.point + place.ahead * far * i
            self.put(words[0], at)
            aside = at - 1j * place.ahead * (wide if i % 2 else -wide)
            self.go(Place(f"{aside.real} {aside.imag}"))

    def read_element(self, rest):
        """element Hazard/Flood {"IsTsunami": true}, as the level file has it."""
        path, _, parameters = rest.partition(" ")
        self.step.elements.setdefault(path, []).append({"ElementParameters": json.loads(parameters)} if parameters else {})

    def read_before(self, rest):
        self.step.before.append(spoken(rest))

    def read_after(self, rest):
        self.step.after.append(spoken(rest))

    def scatter_coins(self):
        """Puts coins beside the route, from its first metres to the last ones; between boats that lie close, in the middle."""
        line = [(step, a, b) for step in self.steps for leg in step.legs for a, b in zip(leg["way"], leg["way"][1:])]
        lengths = [math.dist(a, b) for _, a, b in line]
        kinds = coins(self.number)
        for i, kind in enumerate(kinds):
            left, at = sum(lengths) * (.15 + .65 * i / len(kinds)), 0
            while left > lengths[at]:
                left, at = left - lengths[at], at + 1
            self.step, a, b = line[at][0], complex(*line[at][1]), complex(*line[at][2])
            ahead = (b - a) / abs(b - a)
            # On a street, clear of its middle.
            sides = (5j, -5j, 0) if self.afloat else (.5j,) if is_on_street(a) and is_on_street(b) else (2.2j, -2.2j)
            beside = [a + ahead * (left + aside + way) for way in (0, 3, -3, 6, -6) for aside in sides]
            if self.step.is_unguided and not self.afloat and not (is_on_street(a) and is_on_street(b)):
                beside = [a + ahead * left] # where they show the way
            # A coin hides what stands behind it.
            self.put(
                f"Pickups/Coin{kind}",
                max(beside, key=lambda at: min(self.free(at + ahead * far) for far in (0, 5, 10))),
                GUID=f"{self.name}-{i + 1}",
            )

    def free(self, point):
        """Metres to the nearest obstacle; more than a few don't matter."""
        things = [
            place["TransformValue"]["PositionValue"]
            for path, places in self.step.elements.items() if path.startswith(("Props/", "Hazard/"))
            for place in places if "TransformValue" in place
        ]
        corners = out_in_the_bay() if self.afloat else []
        for gate in self.step.elements.get("Waypoint/Buoys", []):
            (x, _, z), yaw = gate["TransformValue"]["PositionValue"], math.radians(gate["TransformValue"]["RotationValue"][1])
            half = 3.5 * gate["TransformValue"].get("ScaleValue", [1])[0] * complex(math.cos(yaw), -math.sin(yaw))
            corners = [*corners, complex(x, z) + half, complex(x, z) - half]
        return min([
            7 if self.afloat else 4,
            *(abs(complex(x, z) - point) for x, _, z in things),
            *(abs(corner - point) for corner in corners),
        ])

    def kilometres(self):
        return round(sum(math.dist(a, b) for step in self.steps for leg in step.legs for a, b in zip(leg["way"], leg["way"][1:])) / 1000, 2)

    def write(self):
        more = {"LevelSteps": {str(i): step.name for i, step in enumerate(self.steps) if i}} if self.steps[1:] else {}
        for i, step in enumerate(self.steps):
            minds = any(path in step.elements for path in ("Rules/Comfort", "Rules/Patient"))  # then there is no time limit
            settings = {
                "LevelName": step.name,
                "TargetTime": -self.time if minds else self.time,
                **({} if i else more),
                "VehicleType": step.vehicle,
            }
            write(f"Levels/{'steps' if i else 'Marvoss'}/{step.name}.binary.json", {
                "record": "Trevalo.Levels.LevelData",
                "value": {"Settings": settings, "Elements": step.elements},
            })
            if step.run:
                write(f"Ghosts/GhostsFiles/ghost_Normal_Marvoss_{step.vehicle}_{step.name}.binary.json", step.run)

    def ways(self):
        """The routes for a scripted driver, by step. In a drifting mission a route isn't enough."""
        if "Rules/Drift" in self.steps[0].elements:
            return {}
        return {
            step.name: {
                "cruise": self.cruise, "afloat": self.afloat,
                "isLong": self.is_long, "isCareful": self.is_careful, "legs": step.legs,
            }
            for step in self.steps
        }
