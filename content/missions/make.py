"""Makes the missions from their texts: a level file each, and the ways that a driver takes through them, Missions/ways.json."""
from mission import Mission
from scripts import write
from texts import read_missions

made = [step for mission in (Mission(number, lines) for number, lines in read_missions().items()) for step in (mission, *mission.steps)]
for mission in made:
    mission.write()
write("Missions/ways.json", {mission.name: {"cruise": mission.cruise, "afloat": mission.afloat, "isLong": mission.is_long, "legs": mission.legs} for mission in made})
