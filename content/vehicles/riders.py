"""The rescuer who rides, with a pose for each vehicle. Places are metres in the vehicle's axes: right, up, forward."""

STEP = .2  # seconds from one pose into the next


def pose(hip, pitch, left, right, roll=0):
    """Where the hips are, how far the trunk bends forward, and (ankle, toes down) of both feet, or several of them for steps."""
    feet = [steps if isinstance(steps, list) else [steps] for steps in (left, right)]
    tracks = [
        {"path": "hip", "target": "Position", "keys": [{"time": 0, "value": [*hip, 0]}]},
        {"path": "hip/rider", "target": "Rotation", "keys": [{"time": 0, "value": [pitch, 0, roll, 0]}]},
    ]
    for foot, steps in zip(("foot left", "foot right"), feet):
        times = [i / max(len(steps) - 1, 1) for i in range(len(steps))]
        tracks += [
            {"path": foot, "target": "Position", "keys": [{"time": t, "value": [*ankle, 0]} for t, (ankle, _) in zip(times, steps)]},
            {"path": foot, "target": "Rotation", "keys": [{"time": t, "value": [toes, 0, 0, 0]} for t, (_, toes) in zip(times, steps)]},
        ]
    return {"length": 1, "loop": True, "tracks": tracks}


def when(state, *conditions):
    """From every other state, as soon as all hold: "DRIVE", "!DRIVE", "VELO>3", "VELO<3"."""
    def condition(text):
        for sign, name in ((">", "Greater"), ("<", "Less")):
            if sign in text:
                parameter, threshold = text.split(sign)
                return {"parameter": parameter, "comparison": name, "threshold": float(threshold)}
        return {"parameter": text.lstrip("!"), "comparison": "IfNot" if text[0] == "!" else "If"}
    return {"to": state, "duration": STEP, "conditions": [condition(text) for text in conditions]}


def rider(grips, driver):
    """The rider's model, with limbs that reach for grips and feet, below the hip about which it sways."""
    limbs = {}
    for side, out in (("left", -1), ("right", 1)):
        limbs[f"{side}Foot"] = {"upper": f"./leg_{side}", "lower": f"./shin_{side}", "end": f"./foot_{side}"}
        limbs[f"{side}Hand"] = {
            "upper": f"./arm_{side}", "lower": f"./forearm_{side}", "end": f"./hand_{side}", "bend": [.6 * out, -.6, -.6],
        }
    targets = {
        "leftHandTarget": grips[0], "rightHandTarget": grips[1],
        "leftFootTarget": "../../foot left", "rightFootTarget": "../../foot right",
    }
    return {"name": "hip", "children": [{"template": "models/rider", "name": "rider", "Limbs": limbs, "BikeDriver": targets | driver}]}


def biker():
    """(grips, to be put on the fork; the rider, to be put on the motorbike's chassis)"""
    grips = [
        {"name": f"grip {side}", "position": [.34 * out, .145, -.135], "rotation": [0, 12 * out, 0]}
        for side, out in (("left", -1), ("right", 1))
    ]
    pegs = [([.2 * out, .46, -.18], 0) for out in (-1, 1)]
    ground = [([-.33, .16, -.1], 45), pegs[1]]
    walk = [[([.3 * out, .2, -.3], 50), ([.3 * out, .2, .1], 40), ([.3 * out, .3, -.1], 50), ([.3 * out, .2, -.3], 50)] for out in (-1, 1)]
    walk[1] = walk[1][1:3] + [walk[1][0], walk[1][1]]
    states = {
        "IDLE": pose([-.08, 1.03, -.2], 14, *ground, roll=4),
        "RIDE": pose([0, 1.08, -.2], 14, *pegs),
        "CROUCH": pose([0, 1.08, -.26], 27, *pegs),
        "STAND": pose([0, 1.27, -.26], 38, *pegs),
        "WHEELIE": pose([0, 1.08, -.27], 18, *pegs),
        "PUSH": pose([0, 1.04, -.2], 14, *walk),
    }
    sits = ["DRIVE", "!STANDUP", "!WHEELIE"]
    changes = [
        when("IDLE", "!DRIVE", "!REVERSE"),
        when("PUSH", "REVERSE"),
        when("STAND", "DRIVE", "STANDUP"),
        when("WHEELIE", "DRIVE", "!STANDUP", "WHEELIE"),
        when("CROUCH", *sits, "VELO>15"),
        when("RIDE", *sits, "VELO<13"),
    ]
    controller = {"states": [{"name": name, "clip": clip} for name, clip in states.items()], "transitions": changes}
    body = rider(
        [f"../../../fork/grip {side}" for side in ("left", "right")],
        {"driverBodyTilt": 8, "legsSpacing": 14, "zForceStrength": 150, "xForceStrength": 1},
    )
    return grips, {
        "name": "seat",
        "Animator": {"controller": controller},
        "BikeBiker": {},
        "children": [{"name": "foot left"}, {"name": "foot right"}, body],
    }


def quad_rider():
    """(grips, to be put on the handlebar; the rider, to be put on the quad)"""
    grips = [{"name": f"grip {side}", "position": [.33 * out, -.07, -.06]} for side, out in (("left", -1), ("right", 1))]
    rests = [([.4 * out, .45, .02], 0) for out in (-1, 1)]
    states = {
        "SIT": pose([0, .94, -.17], 10, *rests),
        "LEFT": pose([-.13, .93, -.15], 14, *rests, roll=9),
        "RIGHT": pose([.13, .93, -.15], 14, *rests, roll=-9),
        "BACK": pose([0, .95, -.2], 2, *rests),
    }
    # By smoothed values, so that the rider doesn't jerk with each tap of a key.
    changes = [
        when("BACK", "Throttle<-0.5"),
        when("LEFT", "Throttle>-0.5", "Steer<-0.3"),
        when("RIGHT", "Throttle>-0.5", "Steer>0.3"),
        when("SIT", "Throttle>-0.5", "Steer>-0.2", "Steer<0.2"),
    ]
    controller = {"states": [{"name": name, "clip": clip} for name, clip in states.items()], "transitions": changes}
    body = rider(
        [f"../../../model/steering_wheel/grip {side}" for side in ("left", "right")],
        {"driverBodyTilt": 8, "legsSpacing": 22, "zForceStrength": 120, "xForceStrength": 2},
    )
    return grips, {
        "name": "seat",
        "Animator": {"controller": controller},
        "SmoothInput": {"speed": 4},
        "children": [{"name": "foot left"}, {"name": "foot right"}, body],
    }


def driver_hands(wheel, tilt, eyes):
    """The arms of a driver whose eyes are there. The hands go along with the steering wheel for a while, then let it slide through."""
    right, up, ahead = eyes
    grips = [
        {"name": f"grip {side}", "position": [.19 * out, .03, -.01], "rotation": [0, 0, 90]}
        for side, out in (("left", -1), ("right", 1))
    ]
    names = {"Left": 38, "Right": -38}
    turn = lambda to: {"length": 1, "tracks": [
        {"path": "grips", "target": "Rotation", "keys": [{"time": 0, "value": [0, 0, 0, 0]}, {"time": 1, "value": [0, 0, to, 0]}]},
    ]}
    controller = {
        "parameters": [{"name": "Speed", "kind": "Float"}, *({"name": name, "kind": "Bool"} for name in names)],
        "states": [
            {"name": "Idle", "clip": turn(0)},
            *({"name": name, "clip": turn(to), "speedParameter": "Speed"} for name, to in names.items()),
        ],
        "transitions": [
            change for name in names for change in (
                {"from": "Idle", "to": name, "duration": 0, "conditions": [{"parameter": name}]},
                {"from": name, "to": "Idle", "duration": 0, "conditions": [{"parameter": name, "comparison": "IfNot"}]},
            )
        ],
    }
    hands = {
        "name": "hands", "position": wheel, "rotation": [tilt, 0, 0],
        "Animator": {"controller": controller},
        "CabinWheelAnimation": {"inverse": True, "forwardSpeed": 3, "backSpeed": -3.5},
        "children": [{"name": "grips", "children": grips}],
    }
    arms = rider(
        [f"../../hands/grips/grip {side}" for side in ("left", "right")],
        {"headMotion": False, "bodyMotions": False, "driverBodyTilt": 0},
    )
    model = arms["children"][0]
    model["BikeDriver"] = {key: value for key, value in model["BikeDriver"].items() if "Foot" not in key}
    model["parts"] = {
        part: {"active": False}
        for part in ("Head", "body", *(f"{part}_{side}" for part in ("leg", "shin", "foot") for side in ("left", "right")))
    }
    return [hands, arms | {"position": [right, round(up - .78, 2), round(ahead + .1, 2)]}]


def at_the_wheel(eyes, kind="rescuer"):
    """The person who is seen through the windows. Nothing below them is drawn."""
    right, up, ahead = eyes
    shown = {"body": 0, "arm_left": 14, "arm_right": -14}  # turned inwards
    parts = {part: {"MeshRenderer": {"castsShadows": False}, "rotation": [-62 if turn else 0, turn, 0]} for part, turn in shown.items()}
    return {
        "template": f"models/person_{kind}", "name": "driver",
        "position": [right, round(up - 1.64, 2), ahead],
        "parts": parts | {part: {"active": False} for part in ("collider_body", "leg_left", "leg_right")},
    }
