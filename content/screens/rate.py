"""Writes templates/rate_popup.json: after some won missions the player is asked for a rating."""
from kit import *

close = {"CloseMenuCommand": {"menuName": "RatePopup"}}
write("templates/rate_popup.json", thing("rate popup", children=[window("RatePopup", [
    panel("panel", 0, 0, 112, 66, z=1),
    text("Enjoying the game?", 0, 20, 8, bottom=SHADE, align="centre"),
    text("A rating helps others find the game.", 0, 8, 4.4, MIST, align="centre", bold=False),
    *[icon("star", -18 + 9 * i, -3, 7, YELLOW) for i in range(5)],
    button("later", -26, -20, 44, 14, "Not now", centred=True, commands=close),
    button("rate", 26, -20, 44, 14, "Rate", centred=True, primary=True, size=6.4, commands={"OpenAppStorePageCommand": {}, **close}),
], edge="Bottom", z=20, windowType="PopupWindow")]))
