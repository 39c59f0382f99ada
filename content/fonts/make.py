#!/usr/bin/python3
"""Takes the game's fonts from Debian's fonts-lato and fonts-noto-cjk, and cuts the Chinese one down to simplified characters.

Needs python3-fonttools. Lato stays as it is: its name is reserved for unchanged copies.
"""
import pathlib
import shutil
import sys

from fontTools import subset
from fontTools.ttLib import TTFont

HERE = pathlib.Path(__file__).parent
LATO = pathlib.Path("/usr/share/fonts/truetype/lato")
NOTO = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc"
SIMPLIFIED_FACE = 2  # the collection holds one face a region

ACCENTED = "ĄĆĘŁŃÓŚŹŻąćęłńóśźż" "ÆØÅæøå" "ÄÖŠŽäöšž"  # Polish, Danish, Finnish
SIGNS = "–—‘’“”„…·•×°€←↑→↓"


def gb2312():
    """Every character of GB 2312: punctuation in rows 1 to 3, the characters of simplified Chinese in rows 16 to 87."""
    for row in [*range(0xA1, 0xA4), *range(0xB0, 0xF8)]:
        for cell in range(0xA1, 0xFF):
            yield bytes([row, cell]).decode("gb2312", "ignore")


def check(path, text):
    characters = TTFont(path).getBestCmap()
    missing = [c for c in text if ord(c) not in characters]
    if missing:
        sys.exit(f"{path.name} lacks {''.join(missing)}")


ascii_text = "".join(map(chr, range(0x20, 0x7F)))
for name in ["Lato-Black.ttf", "Lato-Bold.ttf"]:
    shutil.copyfile(LATO / name, HERE / name)
    check(HERE / name, ascii_text + ACCENTED + SIGNS)

options = subset.Options(layout_features=[], hinting=False, name_languages=[0x409], desubroutinize=False)
font = subset.load_font(NOTO, subset.Options(font_number=SIMPLIFIED_FACE))
chinese = "".join(gb2312())
subsetter = subset.Subsetter(options)
subsetter.populate(text=ascii_text + SIGNS + chinese)
subsetter.subset(font)
target = HERE / "fallback.otf"
subset.save_font(font, target, options)
check(target, ascii_text + chinese)
