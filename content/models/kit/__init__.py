"""Small Blender kit for vehicles and town pieces.

Vehicles are described in metres as (f, l, u): forward, left, up, ground at u = 0.
In the exported glTF that is front +Z, left +X, up +Y.  World pieces are built facing
"forward" at the origin and put on a map (x east, y north) with stand(obj, x, y, yaw).
Colours are names from PALETTE; bake() writes colour x occlusion into vertex colours and
leaves only a handful of materials (gloss, matte, metal, glass, lamp_*), so few draw calls.
"""
from .picture import *
from .world import *
from .roads import *
from .boat import *
from .cabin import *
from .figures import *
from .sights import *
