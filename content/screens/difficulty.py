"""Writes the window in which the player chooses how hard missions are: templates/difficulty_menu.json for the menu, and
templates/difficulty.json over a mission, which then starts anew."""
from kit import *

MEANING = {
    "Normal": ("×1", 7, "The target time as it is"), "Fun": ("×1¼", 7, "A quarter more time"), "Kids": ("×2", 7, "Twice the time"),
    "Baby": ("∞", 11.4, "No time limit, and no crash ends the mission"),
}


def row(i, difficulty):
    factor, size, words = MEANING[difficulty]
    return thing(difficulty, 0, 30.5 - i * 16.4, -1, [
        panel("panel-raised", 0, 0, 128, 14.6), text(factor, -51.5, 0, size, MIST, align="centre"),
        while_chosen(difficulty, thing("chosen", 0, 0, -.6, [
            panel("panel-selected", 0, 0, 128, 14.6), text(factor, -51.5, 0, size, YELLOW, align="centre"),
            icon("check", 55, 0, 7, YELLOW)])),
        text(DIFFICULTIES[difficulty], -38, 2.9, 5.4, z=-1.5), text(words, -38, -3.3, 4, MIST, bold=False, z=-1.5),
        thing("pressed", 0, 0, -2, [panel("panel-raised", 0, 0, 128, 14.6, color="#FFFFFF60")]),
    ], HitBox={"size": [128, 16.4, 0]}, ObserverCollider={}, SetGameDifficultyCommand={"gameDifficulty": difficulty}, ButtonSound={},
        Button={"buttonAnimationType": "StageObjectEnabling", "buttonStates": {"stateDown": "./pressed"}})


# Fade into each other where there are stars of several difficulties.
count = thing("stars", 0, 0, 0, [
    text("NORMAL", 36, 0, 3.6, MIST, align="right", name="title"),
    picture("star-full-small", 41, 0, 4.6, pixels=72),
    text("0/0", 46, 0, 4.4, name="count"),
], StarDisplay={"titleFont": "./title", "starCountFont": "./count"})
stars = thing("won", 0, -31.4, 0, [count], AnimatedStarDisplay={"starDisplay": "./stars"})


def difficulty_window(buttons, **settings):
    return thing("difficulty", children=[window("GameMode", [
        panel("panel", 0, 0, 142, 112, z=1), text("How hard should it be?", 0, 46, 9, bottom=SHADE, align="centre"),
        *[row(i, difficulty) for i, difficulty in enumerate(MEANING)],
        text("Each keeps its own stars.", -60, -31.4, 3.6, MIST, bold=False), stars, *buttons,
    ], **settings)])


write("templates/difficulty_menu.json", difficulty_window(
    [button("done", 0, -44, 84, 15, "Done", size=6.4, primary=True, centred=True, commands={"MenuBackCommand": {}})]))
# Without a start the choice is taken back.
away = {"CloseMenuCommand": {"menuName": "GameMode"}}
write("templates/difficulty.json", difficulty_window([
    button("back", -43.5, -44, 41, 15, "Back", centred=True, commands=away),
    button("again", 22, -44, 84, 15, "Try again", "retry", size=6.4, primary=True, left=-20,
           commands={"RetryLevelWithModeMenuCommand": {}, **away}),
], z=20, windowType="PopupWindow"))
