"""Writes templates/consent.json: the window that asks for the player's consent. The form that the server sends has
its words; those here only show where they go."""
from kit import *

ROWS = {"Statistics": (0, "chart"), "Advertising": (3, "horn")}  # the kind of consent, and its sign


def answer(name, x, **switch):
    """No and Yes look the same, and the chosen one has a mark."""
    chosen = [panel("panel-selected", 0, 0, 26, 14), text(name, -2.6, 0, 5.4, align="centre"), icon("check", 7, 0, 5, YELLOW)]
    made = button(name, x, 0, 26, 14, name, centred=True, switch=True, **switch)
    made["children"][1]["children"] = chosen
    return made


def wrapped(made, width):
    """Breaks what the game fills in into lines of this width."""
    return made | {"Trevalo.exSpriteFontLayout": {"MaxWidth": width, "MaxHeight": 100}}


def row(i, name):
    return thing(name, 0, 13.5 - 24 * i, 0, [
        panel("panel-raised", 0, 0, 154, 22), icon(ROWS[name][1], -67, 0, 9, MIST), text(name, -57, 6, 5.4, name="name"),
        wrapped(text("What it is for", -57, -3.5, 3.8, MIST, bold=False, name="text"), 66),
        thing("answers", 0, 0, 0, [answer("No", 30, defaultState=True), answer("Yes", 59)], SwitchButtonGroup={})])


questions = [{"consentType": kind, "row": f"./Consent/{name}", "name": f"./Consent/{name}/name", "text": f"./Consent/{name}/text",
              "no": f"./Consent/{name}/answers/No", "yes": f"./Consent/{name}/answers/Yes"} for name, (kind, _) in ROWS.items()]
consent = window("Consent", [
    panel("panel", 0, 0, 168, 114, z=1), text("Your privacy", 0, 46, 9, bottom=SHADE, align="centre", name="title"),
    wrapped(text("What it is about", 0, 33.3, 4.4, MIST, align="centre", bold=False, name="text"), 150),
    *[row(i, name) for i, name in enumerate(ROWS)],
    wrapped(text("What accepting means", -77, -29.6, 3.6, MIST, bold=False, name="message"), 82),
    button("privacy", -57, -44, 40, 13, "Privacy", size=4.6, centred=True),
    button("terms", -15, -44, 40, 13, "Terms", size=4.6, centred=True),
    button("accept", 43.5, -42, 67, 17, "Accept", size=7, primary=True, centred=True),
], z=20, windowType="PopupWindow")
write("templates/consent.json", thing("consent", children=[consent], ConsentWindow={
    "window": "./Consent", "title": "./Consent/title", "text": "./Consent/text", "message": "./Consent/message", "questions": questions,
    **{name: f"./Consent/{name}" for name in ("accept", "privacy", "terms")}}))
