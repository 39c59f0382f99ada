"""Who sings over a scenery while it isn't dark."""


def birds(kind, near, *places):
    """One at each (x, height, z), loud up to so many metres away. They begin one after another."""
    return {"name": f"{kind}s", "NightOnly": {"byDay": True}, "children": [
        {"name": kind, "position": list(place), "AudioRandomPlay": {"audioTimer": 1.7 * i},
         "AudioSource": {"clip": f"sounds/{kind}-{i % 2 + 1}", "playOnCreate": False, "volume": .5, "pitch": 1 + .05 * (i % 3), "minDistance": near}}
        for i, place in enumerate(places)]}
