"""Writes templates/debug_mode.json: the testers' panel over a mission."""
from kit import *

edge = pinned("TopLeft", -58, 14, 89, 31)
edge["HitBox"]["size"] = [178, 62, 0]  # twice as large within the canvas
panels = thing("canvas", -58, 14, 0, [panel("panel", 0, 0, 178, 62, z=1),
    slider_row("Shadows", "quality", 19), slider_row("Sight", "camera", 3),
    button("shadows", -42, -17, 76, 14, "Shadows on, off", size=5, centred=True, commands={"DebugShadowCommand": {}}),
    button("frames", 42, -17, 76, 14, "Frame rate free", size=5, centred=True, commands={"DebugFrameRateCommand": {}})], **edge)
panels["scale"] = [.5, .5, 1]
write("templates/debug_mode.json", thing("debug mode", 0, 0, 70, [panels], DebugMode={
    "slider": "./canvas/Shadows", "cameraSlider": "./canvas/Sight", "debugCanvas": "./canvas"}))
