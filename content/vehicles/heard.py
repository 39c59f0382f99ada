"""What is heard of something that moves."""


def heard_moving(clip, near, height=.3, doppler=0, **speed):
    """A loop that swells with its speed, as loud as it gets up to so many metres away."""
    return {"name": "audio", "position": [0, height, 0], "SpeedSound": speed,
            "AudioSource": {"clip": f"sounds/{clip}", "playOnCreate": False, "loop": True, "minDistance": near, "dopplerLevel": doppler}}
