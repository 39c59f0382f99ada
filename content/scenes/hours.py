"""The light of a scenery: by the player's clock, at night, in the rain."""
DAY = {"grad1": "#ADCCEA", "grad2": "#90A4B1", "grad3": "#959186", "fogCol": "#C9DCE6", "lightColor": "#FFE4BE"}
AFTERNOON = DAY | {
    "grad1": "#A9C0E2", "fogCol": "#E2D8CC", "lightColor": "#FFD09A", "skybox": "materials/sky_evening", "skyboxExposure": 1.3,
}
NIGHT = {
    "grad1": "#3A4E78", "grad2": "#32436A", "grad3": "#242A3C", "fogCol": "#1B2740", "lightColor": "#4D5B79",
    "skybox": "materials/sky_night", "skyboxExposure": 6, "windows": "#FFA84D", "isDark": True,
}
RAIN = {
    "grad1": "#8296AE", "grad2": "#66768A", "grad3": "#565C66", "fogCol": "#8A97A5", "lightColor": "#5E6672",
    "skybox": "materials/sky_rain", "skyboxExposure": 1.6, "hazeEnd": 240, "hazeMost": .85, "windows": "#E69442", "wet": .9,
}


def hours(*lights):
    """Day, afternoon and night by the player's clock; the last one stands for those that are missing."""
    names = ["Day", "Afternoon", "Night"]
    lights = [*lights, *[lights[-1]] * (3 - len(lights))]
    return {
        "name": "hours",
        "RealTimeManager": {name: f"./{name}" for name in names},
        "children": [{"name": name, "TimeProperties": {"timeName": name} | light} for name, light in zip(names, lights)],
    }


def painted_shade(model, *floors):
    """Painted shadows, for machines without real ones, unless a rule of the publisher's removes them. models/shade.py makes them. They lie
    above the sand that the wind has blown onto a lawn."""
    return {
        "template": f"models/{model}", "position": [0, .03, 0],
        "PaintedShade": {"floors": floors},
        "DestroyOnSpecifiedDevices": {"functionalityType": "LIGHTMAPS", "performanceClass": "None"},
    }
