"""Writes templates/pause_menu.json: the window over a paused mission."""
from kit import *

menu = window("PauseMenu", [
    panel("panel", 0, 0, 92, 102, z=1),
    text("Paused", 0, 42.5, 10, bottom=SHADE, align="centre"),
    label(text("Mission", 0, 33.8, 4.4, MIST, align="centre", bold=False, name="mission"), 80),
    label(text("Task", 0, 26.8, 4.8, align="centre", name="task"), 80),
    button("continue", 0, 12, 76, 17, "Continue", "play", primary=True, commands={"CloseMenuCommand": {"menuName": "PauseMenu"}}),
    button("restart", -19.6, -6.5, 36.8, 14, "Restart", "retry", left=-15, commands={"RetryLevelCommand": {}}),
    difficulty_button(19.6, -6.5, 36.8, 14, left=-15),
    button("settings", -19.6, -22.5, 36.8, 14, "Settings", "settings", left=-15, commands={"OpenMenuCommand": {"menuName": "Settings"}}),
    button("mirror", 19.6, -22.5, 36.8, 14, "Mirror", "steer-buttons", left=-15, commands={"InverseCameraCommand": {}}),
    button("leave", 0, -38.5, 76, 14, "Leave mission", "home", commands={"LoadLevelCommand": {"levelName": "menu"}}),
], parts={"MissionSummary": {"mission": "./mission", "task": "./task"}}) | {"PauseManager": {}}
write("templates/pause_menu.json", thing("pause menu", children=[menu]))
