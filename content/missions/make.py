"""Makes the missions from their texts: their level files, and the routes for a scripted driver, Missions/ways.json."""
from mission import Mission
from scripts import write
from texts import read_missions

made = [Mission(number, lines) for number, lines in read_missions().items()]
for mission in made:
    mission.write()
write("Missions/ways.json", {step: way for mission in made for step, way in mission.ways().items()})
