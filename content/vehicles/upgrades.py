"""Writes the garage's upgrades: KeltoCarSettingsUpgrades/TYPE/upgradeLevel01 to 03, each a text that changes the vehicle's own setup."""
import re

from scripts import BOATS, CONTENT, FLEET, write

TYPES = {each["type"]: each["model"] for each in FLEET if each["type"] not in BOATS} | {"Quad_Stretchers_Loaded": "quad_loaded"}
# What one level changes, as a share of the vehicle's own value.
CAR = {
    "maxPower": .14, "maxTorque": .14, "shiftTime": -.18, "weight": -.04, "brakeFrictionTorque": .07,
    "forwardGripFactor": .05, "sidewaysGripFactor": .05, "steerTime": -.1, "steerReleaseTime": -.1,
}
TRAILER = {"weight": -.08, "brakeFrictionTorque": .12, "sidewaysGripFactor": .05}


def upgraded(model, steps, level):
    """The lines of the setup text that change, below their sections."""
    made, section = [], ""
    for line in (CONTENT / "vehicles" / f"{model}.txt").read_text().splitlines():
        if line.startswith("["):
            section = line
        elif (found := re.match(r"(\w+)=([\d.]+)", line)) and found[1] in steps and float(found[2]):
            if section:
                made, section = made + ["", section], ""
            made.append(f"{found[1]}={float(found[2]) * (1 + steps[found[1]] * level):.6g}")
    return "\n".join(made).strip() + "\n"


for kind, model in TYPES.items():
    for level in (1, 2, 3):
        write(f"KeltoCarSettingsUpgrades/{kind}/upgradeLevel{level:02}.txt", upgraded(model, CAR, level))
        if model == "truck":
            write(f"KeltoCarSettingsUpgrades/{kind}/upgradeLevel{level:02}_trailer.txt", upgraded("trailer", TRAILER, level))
