"""Writes templates/end_screen.json: what a mission has brought, and where to go from there."""
from kit import *


def caption(words, x, y, align="left"):
    return text(words, x, y, 4.4, MIST, align=align, bold=False)


def figure(name, x, y, size=5.2, align="right", colour=WHITE):
    """The EndScreen fills it in."""
    return text("", x, y, size, colour, align=align, name=name)


def mirror(of, x, y, size, align="centre"):
    return text("", x, y, size, align=align, name=of) | {"TextMirror": {"original": BY_TIME + of}}


def star(name, x, y, size, angle):
    """Its place stays visible while the star is not won."""
    holder = thing(name, x, y, 0, [
        picture("star-empty", 0, 0, size, pixels=408),
        picture("star-full", 0, 0, size, z=-1, pixels=408, name="star"),
    ])
    return holder | {"rotation": [0, 0, angle]}


MENU = "end_screen/EndGameMenu/"
WON, LOST = MENU + "won/", MENU + "lost/"
BY_TIME = WON + "by time/"

# The component chooses which of the two groups is shown; it also writes the figures for points.
BY_POINTS = {"byTime": "./by time", "byPoints": "./by points", "target": "./by points/target", "best": "./by points/best"}

comment = text("", 0, 45.7, 9.6, bottom=SHADE, align="centre", name="comment")
comment |= {"Label": {}, "TotalComments": {}, "SetTotalComment": {}}

ROWS = [-3.8, -11.2, -18.6, -26]
reward = figure("reward", 55, ROWS[3], 6.4, colour=YELLOW)
reward |= {"Label": {"scaleToArea": True, "limitBoxSize": [23, 8]}, "ShowCurrencyRewardAtEndScreen": {"currencyLabel": "."}}

# Hidden as long as no video is shown that would pay for it.
double = button(
    "double reward", -14, -25.6, 36, 9, "Double", "coin", size=4.4, conditional=True, conditionFullfiledAction="Immediate",
    commands={"WatchVideoAdCondition": {"videosMenuName": "", "videoAdVariant": "CURRENCY_REWARD_DOUBLE"}}) | {"active": False}

won = thing("won", 0, 0, 0, [
    panel("panel-hud", 0, 0, 134, 117, z=2, name="back"),
    text("", 0, 54.5, 4.4, MIST, align="centre", bold=False, name="mission"),
    comment,
    star("star 1", -30, 20, 26, 10), star("star 2", 0, 22, 34, 0), star("star 3", 30, 20, 26, -10),
    panel("panel", 0, -17, 124, 39, z=1),
    thing("by time", 0, 0, 0, [
        caption("Your time", -55, ROWS[0]), figure("time", -55, -13.4, 12.5, align="left"),
        caption("Target", 8, ROWS[0]), figure("target", 55, ROWS[0]),
        caption("Best", 8, ROWS[1]), figure("best", 55, ROWS[1]),
        caption("Points", 8, ROWS[2]), figure("points", 55, ROWS[2])]),
    thing("by points", 0, 0, 0, [
        caption("Your points", -55, ROWS[0]), mirror("points", -55, -13.4, 12.5, align="left"),
        caption("For 3 stars", 8, ROWS[0]), figure("target", 55, ROWS[0]),
        caption("Best", 8, ROWS[1]), figure("best", 55, ROWS[1]),
        caption("Your time", 8, ROWS[2]), mirror("time", 55, ROWS[2], 5.2, align="right")]),
    thing("new best", -45, -25.6, 0, [panel("segment-on", 0, 0, 20, 6.6), text("New best", 0, 0, 3.6, NIGHT, align="centre")]),
    thing("coins", 0, 0, 0, [caption("Reward", 8, ROWS[3]), picture("coin", 28, ROWS[3], 5.6), reward], ShowElementWithReward={}), double,
    text("", 55, -32.8, 3.6, MIST, align="right", bold=False, name="reward note") | {"RewardNote": {}},
], ResultByPoints=BY_POINTS)
lost = thing("lost", 0, 0, 0, [
    panel("panel-hud", 0, 0, 134, 117, z=2, name="back"),
    thing("emblem", 0, 34, 0, [picture("fail-sign", 0, 0, 36, z=-1, pixels=432, name="sign")]), # the sign's own size is animated
    text("Mission failed", 0, 8, 11, bottom=SHADE, align="centre", name="cause"),
    text("", 0, -1, 4.4, MIST, align="centre", bold=False, name="way left"),
    panel("panel", 0, -20, 124, 24, z=1),
    thing("by time", 0, 0, 0, [
        part for x, words, of in ((-40, "Your time", "time"), (0, "Target", "target"), (40, "Best", "best"))
        for part in (caption(words, x, -15, align="centre"), mirror(of, x, -23, 7))]),
    thing("by points", 0, 0, 0, [
        part for x, words, name in ((-40, "Your points", "points"), (0, "For 3 stars", "target"), (40, "Best", "best"))
        for part in (caption(words, x, -15, align="centre"), figure(name, x, -23, 7, align="centre"))]),
], ResultByPoints=BY_POINTS | {"points": "./by points/points"}, FailureReport={"cause": "./cause", "distance": "./way left"})


DOES = {"home": {"LoadLevelCommand": {"levelName": "menu"}}, "retry": {"RetryLevelCommand": {}}, "next": {"LoadNextLevelCommand": {}},
        "timer": {"OpenMenuCommand": {"menuName": "GameMode"}}, "garage": {"OpenCurrencyEndScreenMenu": {}}}


NAMES = {"home": "Menu", "retry": "Again", "next": "Next", "timer": "Easier"}


def named(sign, x):
    """A button with its name below the sign."""
    made = button(sign, x, -48, 20, 17, sign=sign, commands=DOES[sign])
    for lower, face in zip((0, .5), made["children"]):
        face["children"][-1]["position"][1] += 1.8
        face["children"].append(text(NAMES[sign], 0, -5.4 - lower, 3.4, MIST, align="centre", bold=False))
    return made


def choices(others, words, sign, failed=False):
    """The one next step, in yellow, and before it what else can be done."""
    begin = -62 + 22.5 * len(others)
    return thing("after failure" if failed else "after success", 0, 0, 0, [
        *[named(other, -52 + 22.5 * i) for i, other in enumerate(others)],
        button(sign, (begin + 62) / 2, -48, 62 - begin, 17, words, sign, primary=True, left=-4.75 - 1.7 * len(words), commands=DOES[sign]),
    ], ShowForResult={"isForFailure": failed})


def after_success(*variants):
    """Each variant with the component that decides whether it is shown."""
    return thing("after success", 0, 0, 0, [
        {k: v for k, v in made.items() if k != "ShowForResult"} | {"name": name} | shown
        for name, made, shown in variants
    ], ShowForResult={"isForFailure": False})


next_unlocked = thing("next unlocked", 0, 0, 0, [after_success(
    ("go on", choices(["home", "retry"], "Next mission", "next"), {"ShowWithVehicleForNewMissions": {"stateWithVehicle": False}}),
    ("all are won", choices(["home", "retry"], "Next vehicle", "garage"), {"ShowWithVehicleForNewMissions": {}}),
), choices(["home", "next", "timer"], "Try again", "retry", failed=True)])
next_locked = thing("next locked", 0, 0, 0, [after_success(
    ("for sale", choices(["home", "retry"], "Next vehicle", "garage"), {"ShowWithNextVehicleForSale": {}}),
    ("nothing for sale", choices(["retry"], "Main menu", "home"), {"ShowWithNextVehicleForSale": {"isForSale": False}}),
), choices(["home", "timer"], "Try again", "retry", failed=True)])


def closer(group, made):
    """Where an element stands while the lowest 14 units belong to a strip."""
    name, (x, y, z) = made["name"], made["position"]
    if name.startswith("star "):
        x, y, size = x * .9, y + 8, .83
    else:  # the panel and all on it rise together
        y, size = {
            "mission": (56, 1), "comment": (48, .9), "emblem": (40.5, .78), "cause": (19, 1), "way left": (10.5, 1),
        }.get(name, (y + 12, 1))
    return {"element": f"./{group}/{name}", "position": [round(x, 2), y, z], "scale": [size, size, 1]}


room = [closer(group["name"], made) for group in (won, lost) for made in group["children"]]
room += [{"element": f"./{group['name']}", "position": [0, 13.2, 0]} for group in (next_unlocked, next_locked)]
menu = thing("EndGameMenu", 0, 0, 50, [won, lost, next_unlocked, next_locked, advert_place("GameSceneEndGameMenu", -78, 48)],
             HitBox={}, ObserverCollider={}, MenuWindow={"guiZPosition": 50}, ResultAside={}, RoomForBanner={"elements": room})

# After the last mission: all that was driven, and the stars.
fleet = [vehicle(name, 32 * (i % 5 - 2), 17 - 17.5 * (i // 5), 28) for i, name in enumerate(VEHICLES)]
all_stars = thing("stars", 0, -33, 0, [
    picture("star-full-small", -18, 0, 9, pixels=72), text("0 / 0", -9, 0, 7.4, name="count") | {"StarCounter": {}}])
congratulations = window("CongratulationsMenu", [
    sheet("#1A3146", 3), fade(-106.7, 213.4, z=2),
    text("Congratulations!", 0, 47, 13, bottom=SHADE, align="centre"),
    text("You have finished the last mission. The town can count on you.", 0, 35.5, 5.4, MIST, align="centre", bold=False),
    *fleet, all_stars,
    button("close", 0, -48, 62, 15, "Thank you", centred=True, primary=True,
           commands={"CloseMenuCommand": {"menuName": "CongratulationsMenu"}}),
], z=20, windowType="PopupWindow")

end_screen = thing("end_screen", 0, 0, 0, [menu, congratulations], EndScreen={
    "enableObjectDefaultTime": .55,  # three stars have come before the points are counted up: then a last chime closes the fanfare
    "timeFont": BY_TIME + "time", "timeScoreFont": BY_TIME + "points", "targetTime": BY_TIME + "target", "personalBest": BY_TIME + "best",
    "levelName": WON + "mission", "particleEmiter": WON + "new best",
    "stars": {f"star{i}": f"{WON}star {i}/star" for i in (1, 2, 3)},
    "failSign": LOST + "emblem/sign", "buttonsSuccess": MENU + "next unlocked", "buttonsFailure": MENU + "next locked",
    "elementsSuccess": WON[:-1], "elementsFailure": LOST[:-1]})
write("templates/end_screen.json", end_screen)
