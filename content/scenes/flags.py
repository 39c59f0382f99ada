"""Cloth that moves in the wind."""


def flags(colours, *stands, **more):
    """Each (x, height, z, length of the pole), and, where it leans, degrees and to which side."""
    stands = [(*stand, 0, 0)[:6] for stand in stands]
    return {"name": "flags", "Flags": {
        "places": [[round(v, 2) for v in s[:3]] for s in stands],
        "poles": [list(s[3:]) for s in stands], "colors": colours, **more,
    }}
