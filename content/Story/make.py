#!/usr/bin/python3
"""Letters the photographs of pictures.py into comics, 2D/Comics/, and makes the small forms of the large pictures. Needs python3-pil."""
import json
from pathlib import Path

from PIL import Image, ImageDraw, ImageFont

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent
NIGHT, WHITE = "#0D1B29", "#F4F8FB"
TILE = 744, 1128

# For each tile of a comic: the photograph, its text, the centre of the plate and the place of its tail, as fractions of the tile.
COMICS = {
    "kite": [
        ("comic-1", ["Wait!", "Please, wait!"], (.62, .13), .40),
        ("comic-2", ["Mia is gone!", "She ran after", "her kite …"], (.63, .165), .53),
        ("comic-3", ["She wants to climb up!"], (.5, .07), None),
    ],
    "rolls": [
        ("rolls-1", ["My finger!"], (.66, .17), .52),
        ("rolls-2", ["And my rolls", "are in the oven …"], (.5, .13), .53),
        ("rolls-3", ["Otto looks after them."], (.5, .07), None),
    ],
    "rockets": [
        ("rockets-1", ["That was", "the second", "one."], (.74, .17), .54),
        ("rockets-2", ["But what", "is that?"], (.5, .14), .62),
        ("rockets-3", ["One more rocket."], (.5, .07), None),
    ],
}


def letter(tile, lines, middle, tail):
    """Writes the lines in a speech balloon, or on a dark plate without a tail."""
    draw = ImageDraw.Draw(tile)
    font = ImageFont.truetype(str(CONTENT / "fonts/Lato-Black.ttf"), 62 if tail else 54)
    step = 76
    width = max(draw.textlength(line, font) for line in lines) + (96 if tail else 80)
    height = len(lines) * step + (60 if tail else 40)
    x, y = middle[0] * TILE[0], middle[1] * TILE[1]
    x = min(max(x, width / 2 + 24), TILE[0] - width / 2 - 24)
    box = (x - width / 2, y - height / 2, x + width / 2, y + height / 2)
    draw.rounded_rectangle(box, 36, fill=WHITE if tail else NIGHT, outline=NIGHT, width=5)
    if tail:
        at, low = tail * TILE[0], box[3]
        draw.polygon([(at, low - 7), (at + 52, low - 7), (at + 8, low + 84)], fill=NIGHT)
        draw.polygon([(at + 8, low - 9), (at + 43, low - 9), (at + 11, low + 64)], fill=WHITE)
    for i, line in enumerate(lines):
        draw.text((x, y + (i - (len(lines) - 1) / 2) * step), line, NIGHT if tail else WHITE, font, "mm")


for name, tiles in COMICS.items():
    sheet = Image.new("RGB", (len(tiles) * TILE[0], TILE[1]))
    for i, (photograph, *words) in enumerate(tiles):
        tile = Image.open(HERE / f"photographs/{photograph}.jpg").resize(TILE)
        letter(tile, *words)
        sheet.paste(tile, (i * TILE[0], 0))
    sheet.save(CONTENT / f"2D/Comics/{name}.jpg", quality=88)
    pictures = [{"name": str(i + 1), "x": i * TILE[0], "y": 0, "width": TILE[0], "height": TILE[1]} for i in range(len(tiles))]
    (CONTENT / f"2D/Comics/{name}.json").write_text(
        json.dumps({"texture": f"2D/Comics/{name}", "pixelsPerUnit": 12, "pictures": pictures}) + "\n"
    )

for picture in HERE.glob("*.jpg"):
    if not picture.stem.endswith("_LQ"):
        small = Image.open(picture)
        small.resize((small.width // 2, small.height // 2)).save(picture.with_stem(picture.stem + "_LQ"), quality=85)
