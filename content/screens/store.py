"""Writes the windows in which coins are spent: templates/store.json for the menu, templates/store_in_game.json for missions."""
from kit import *


def pictures(lines, x=0, y=0):
    """One child for each vehicle for sale; lines(type, English name) makes what it shows."""
    return thing("pictures", x, y, 0, [thing(name, 0, 0, 0, lines(name, english(words))) for name, (words, _) in VEHICLES.items()])


def close(menu):
    return {"CloseMenuCommand": {"menuName": menu}}


def balance(x, y, size):
    """The coins that the player has."""
    return text("0", x, y, size, name="coins") | {
        "Label": {"textFormat": "IntCommaSeparated"}, "DisplayItemCount": {"animate": False}, "DisplayCurrencyCount": {}}


def currency_menus(prefix, earn):
    """Enough coins for a vehicle, or too few. `earn` leads to where more can be won."""
    enough, few = prefix + "CurrencyEnoughMenu", prefix + "CurrencyNotEnoughMenu"
    buy = price_button("buy", 22.5, -32, 59, 17, price={"DisplayIAPCurrencyCost": {}}, left=-21, conditional=True,
                       commands={"CurrencyOnlyCondition": {}})
    sale = window(enough, [
        panel("panel", 0, 0, 116, 96, z=1),
        pictures(lambda name, words: [
            text(f"Buy the {words.lower()}?", 0, 37, 8, bottom=SHADE, align="centre"), vehicle(name, 0, 12, 58),
            text(f"Opens missions {missions_of(name)}", 0, -9.8, 4.4, MIST, align="centre", bold=False)]),
        text("You have", -1, -16.8, 4.4, MIST, align="right", bold=False), picture("coin", 4, -16.8, 5), balance(8, -16.8, 4.4),
        button("not now", -30.5, -32, 43, 17, "Not now", centred=True, commands=close(enough)), buy,
    ], z=20, windowType="PopupWindow")
    price = text("0", 54, -22, 5.4, align="right", name="price") | {
        "Label": {"textFormat": "IntCommaSeparated"}, "DisplayIAPCurrencyCost": {}}
    short = window(few, [
        panel("panel", 0, 0, 126, 104, z=1), label(text("", 0, 41, 9, bottom=SHADE, align="centre", name="title")),
        text("Each new star brings coins, on every difficulty", 0, 32.5, 4.4, MIST, align="centre", bold=False),
        pictures(lambda name, words: [vehicle(name, 0, 10, 62), text(words, 33, -22, 4.4, MIST, align="right", bold=False)]),
        panel("bar-track", 0, -14, 108, 5.4, z=.5), bar("bar", 0, -14, 108, 5.4),
        picture("coin", -51, -22, 6), balance(-46, -22, 5.4), price,
        button("not now", -34, -38, 40, 17, "Not now", centred=True, commands=close(few)),
        button("earn", 21.5, -38, 65, 17, "Earn coins", "flag", primary=True, size=6.4, left=-23, commands={**close(few), **earn}),
    ], z=20, windowType="PopupWindow", parts={"CoinsToGo": {"title": "./title", "bar": "./bar"}})
    faces = ("up", "down")
    prices = [f"./{enough}/buy/{face}/price" for face in faces]
    return thing(prefix + " currency menus", 0, 0, 0, [sale, short], CurrencyMenus={
        "EnoughCurrencyMenu": f"./{enough}", "NotEnoughCurrencyMenu": f"./{few}", "unlockCarCurrencyCondition": f"./{enough}/buy",
        "unlockCarDisplayIAPCurrencyCount": prices, "notEnoughCurrencyIAPCurrencyCount": f"./{few}/price",
        "imagesParents": [f"./{enough}/pictures", f"./{few}/pictures"]})


def rings(x, y, w):
    """A life ring, and how many the player has."""
    count = label(text("0", 0, 0, 4.8, NIGHT, align="centre", z=-1, name="count"))
    count |= {"DisplayItemCount": {"displayFormat": "× {0}"}, "DisplayGameItemCount": {}}
    return thing("rings", x, y, 0, [
        picture("life-ring", 0, 0, w, pixels=420),
        thing("tag", w * .42, -w * .36, -1, [panel("segment-on", 0, 0, 13, 8), count]),
    ])


shop = window("Shop", [
    sheet(NIGHT + "C7", 2), panel("panel", 0, 0, 158, 78, z=1), text("Shop", -72, 28, 9, bottom=SHADE),
    button("close", 65, 28.3, 14, 13, sign="cross", commands=close("Shop")),
    thing("life rings", 0, -7, 0, [
        panel("panel-raised", 0, 0, 144, 47, z=.5), rings(-50.5, 0, 35),
        text("Life rings", -27, 15, 7), text("Ten more seconds when time is up", -27, 6.5, 4.4, MIST, bold=False),
        button("less", -20, -11.5, 14, 14, sign="minus"), label(text("5", -4.5, -11, 9, align="centre", name="count")),
        button("more", 11, -11.5, 14, 14, sign="plus"),
        price_button("buy", 44.5, -11.5, 47, 16, left=-16), text("", 44.5, .6, 3.6, YELLOW, align="centre", name="to go"),
    ], BuyGameItems={
        "toGo": "./to go", "less": "./less", "more": "./more", "buy": "./buy", "countLabel": "./count",
        "priceLabels": ["./buy/up/price", "./buy/down/price"],
    }),
    thing("follow", 0, -49, 0, [
        panel("panel", 0, 0, 158, 17, z=1), icon("heart", -67, 0, 9, YELLOW), text("Follow us", -57, 0, 5.4),
        text("The first visit brings", -25, 0, 4.4, MIST, bold=False), picture("coin", 19.5, 0, 6),
        text("0", 23.5, 0, 5.4, name="reward") | {
            "Label": {}, "DisplayItemCount": {"animate": False}, "DisplayRemoteParamInt": {"paramName": "REWARD_TWITTER"}},
        button("go", 54, 0, 40, 13, "Follow", centred=True, commands={"TwitterFollowCommand": {}}),
    ], ShowElementWithTwitterFollowed={"stateWithTwitterFollowed": False}),
], z=20, windowType="PopupWindow")
# The garage, when it closes, chooses the vehicle that it shows: the next one is chosen after that.
to_next_mission = {"OpenMenuCommand": {"menuName": "Levels"}, "ChooseNextVehicleCommand": {}}
write("templates/store.json", thing("store", children=[currency_menus("Common", to_next_mission), shop]))


def carry_on(menu, title, lines):
    """After a crash, or when time is up: a life ring lets the player drive on."""
    answer = lambda result: {"FinishCrashHandlingCommand": {"result": result}, **close(menu)}
    return window(menu, [
        panel("panel", 50, 0, 92, 108, z=1), text(title, 50, 43, 11, bottom=SHADE, align="centre"), rings(50, 15.5, 28),
        *[text(line, 50, -4.5 - 6.4 * i, 4.4, align="centre", bold=False, name=f"line {i}") for i, line in enumerate(lines)],
        button("use", 50, -24, 80, 17, "Use a life ring", "life-ring", primary=True, size=6.4, left=-30,
               commands={"UseGameItemCommand": {}, **answer("Continue")}),
        give_up_button(50, -41.5, 80, centred=True, commands=answer("EndGame")),
    ], z=20, windowType="PopupWindow")


def drive_on(menu, title, line):
    """The same where it costs nothing but a video."""
    answer = lambda result: {"FinishCrashHandlingCommand": {"result": result}, **close(menu)}
    return window(menu, [
        panel("panel", 50, 0, 92, 80, z=1), text(title, 50, 27, 11, bottom=SHADE, align="centre"),
        text(line, 50, 13.5, 4.4, align="centre", bold=False),
        drive_on_button(50, -4.5, 80, 17, left=-20.5, conditional=True, commands={
            "WatchVideoAdCondition": {"videosMenuName": menu, "closeMenuWhenFinished": False}, **answer("Continue"),
        }, conditionFullfiledAction="Immediate"),
        give_up_button(50, -23, 80, centred=True, commands=answer("EndGame")),
    ], z=20, windowType="PopupWindow")


bought = window("CongratulationsCurrencyPurchase", [
    sheet("#1A3146", 3), fade(-106.7, 213.4, z=2), text("It's yours!", 0, 48, 13, bottom=SHADE, align="centre"),
    pictures(lambda name, words: [
        vehicle(name, 0, -4, 120),
        text(f"{words} · missions {missions_of(name)} are open", 0, 37, 5.4, align="centre", bold=False)]),
    button("menu", -36, -48, 46, 17, "Menu", "home", commands={"LoadLevelCommand": {"levelName": "menu"}}),
    button("drive", 25, -48, 72, 17, "Drive", "steering-wheel", primary=True, left=-20, commands={
        "SetGarageVehicleType": {}, "ContinueCommand": {"withChosenVehicle": True}, **close("CongratulationsCurrencyPurchase")}),
], z=15, windowType="PopupWindow", parts={"ShowCurrencyPopupAtEndScreen": {
    "CongratulationsCurrencyPurchase": ".",
    "CongratulationsCurrencyPurchaseImagesParent": "./pictures",
    "CongratulationsCurrencyPurchaseSetGarageVehicleType": "./drive",
}})
write("templates/store_in_game.json", thing("store", children=[
    currency_menus("EndScreen", {"ContinueCommand": {}}), bought,
    carry_on("CrashCurrencyMenu", "Crashed!", ["A life ring lets you go on,", "and protects you for a moment."]),
    carry_on("ContinueCurrencyMenu", "Time is up", ["A life ring brings", "ten more seconds."]),
    drive_on("CrashVideoAdMenu", "Crashed!", "Go on from here, safe for a moment."),
    drive_on("ContinueVideoAdMenu", "Time is up", "Go on, with ten more seconds."),
    window("AutoAdPopup", [
        panel("panel-message", 0, 0, 90, 40, z=1), text("A short break in", 0, 9, 5.4, align="centre"),
        text("5...", 0, -6, 12, align="centre", name="countdown") | {"Label": {}},
    ], edge="Bottom", z=20, windowType="PopupWindow")]))
