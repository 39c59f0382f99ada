"""Writes templates/credits.json: who and what has made the game."""
from kit import *

CREDITS = {
    "Rescue station": {"Ida": "dispatch", "Vera": "captain", "Otto": "workshop", "Mia": "his granddaughter", "Emil": "rolls"},
    "Fonts": {"Lato": "Open Font License", "Noto Sans CJK": "Open Font License"},
    "Under the bonnet": {
        "OGRE": "MIT", "Bullet": "zlib", "SDL": "zlib", "OpenAL Soft": "LGPL", "libsndfile": "LGPL", "FreeType": "FreeType License",
        "curl": "curl License", "OpenSSL": "Apache 2.0", "pugixml": "MIT", "Dear ImGui": "MIT", "tinygltf": "MIT",
        "JSON for Modern C++": "MIT", "stb": "MIT"},
    "Music and sounds": {"Made for this game": "", "Fluid R3 instruments": "MIT"},
    "Thank you for playing!": {},
}

lines, y = [], -5
for title, rows in CREDITS.items():
    lines.append(text(title, -41, y, 4.4, YELLOW, bold=False))
    for name, of in rows.items():
        y -= 8.4
        lines.append(text(name, -41, y, 5.8))
        if of:
            lines.append(text(of, 43, y, 4.4, MIST, align="right", bold=False))
    y -= 13

write("templates/credits.json", thing("credits", children=[window("Credits", [
    fade(-106.7, 143.4),
    button("back", -96.5, 50, 14, 13, sign="back", commands={"MenuBackCommand": {}}), text("Credits", -85, 50.6, 9, bottom=SHADE),
    panel("panel", -53.9, -7.5, 99.2, 95, z=1),
    thing("roll", -53.9, -7.5, 0, [thing("lines", children=lines)], Credits={
        "parent": "./lines", "visibleArea": [99, 93], "hidingDistance": 12, "creditsSpeed": 7}),
], edge="Left")]))
