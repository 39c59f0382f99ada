#!/usr/bin/python3
"""Makes all that advertises the publisher's other games, from the table below: pictures, lists and pages. Needs python3-pil.

worlds/ holds two photographs of each game, a wide one and a strip; docs/promotion.md says how a game is added."""
import json
import math
import random
import struct
import wave
from pathlib import Path

from PIL import Image, ImageDraw, ImageFilter, ImageFont, ImageOps

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent
SERVED = CONTENT / "server/promotion"
PACKED = CONTENT / "InteractiveIcons"
SERVER = "{server}/promotion"  # the test server puts its own address there

GAMES = [  # number, name, a sentence, rating
    (810200101, "Night Baker", "Six hundred rolls before sunrise", 4.8),
    (810200102, "Lighthouse Shift", "Keep the light on until dawn", 4.6),
    (810200103, "Cone Garden", "Water them, and they will grow", 4.4),
    (810200104, "Buoy Orchestra", "Every wave plays its own note", 4.7),
    (810200105, "Crate Ballet", "Handle with grace", 4.1),
    (810200106, "Grandpa's Hovercraft", "He knows the way. Mostly.", 5.0),
    (810200107, "Bus Number Nine", "It rains. They are waiting.", 4.3),
]
HERO = .32  # the hero's place in a photograph, as a fraction of its width

WHITE, NIGHT, YELLOW = "#F4F8FB", "#0D1B29", "#FFC51F"


def font(size, kind="Black"):
    return ImageFont.truetype(str(CONTENT / f"fonts/Lato-{kind}.ttf"), size)


def file_name(name):
    return name.lower().replace("'", "").replace(" ", "_")


# Pictures

def world(game, kind=""):
    return Image.open(HERE / f"worlds/{file_name(game[1])}{kind}.jpg").convert("RGB")


def square(art, part=1):
    """Around the hero, `part` of the height."""
    side, middle = art.height * part, art.width * HERO
    top = (art.height - side) * .4
    return art.crop((round(middle - side / 2), round(top), round(middle + side / 2), round(top + side)))


def cover(art, size):
    """Fills the size, with the hero where it was."""
    return ImageOps.fit(art, size, Image.LANCZOS, centering=(HERO, .4))


def shade(picture, box, strength, across=False, soft=.5):
    """Darkens the picture towards the right or the lower edge, so that a text can be read. `soft`: the part where it grows."""
    width, height = box[2] - box[0], box[3] - box[1]
    fade = Image.linear_gradient("L")  # black above
    fade = (fade.rotate(90) if across else fade).resize((width, height)).point(
        lambda v: int(255 * strength * (1 - math.cos(math.pi * min(v / 255 / soft, 1))) / 2)
    )
    picture.paste(Image.new("RGB", (width, height), NIGHT), box[:2], fade)


def write_text(picture, at, words, size, width, colour=WHITE, kind="Black", anchor="lm"):
    while font(size, kind).getlength(words) > width:
        size -= 1
    shadow = Image.new("L", picture.size)
    ImageDraw.Draw(shadow).text((at[0], at[1] + size / 16), words, 220, font(size, kind), anchor=anchor)
    picture.paste(NIGHT, mask=shadow.filter(ImageFilter.GaussianBlur(size / 9)))
    ImageDraw.Draw(picture).text(at, words, colour, font(size, kind), anchor=anchor)


def button(picture, at, size):
    words = "Play now"
    width, height = round(size * 5.6), round(size * 2.1)
    box = (at[0] - width // 2, at[1] - height // 2, at[0] + width // 2, at[1] + height // 2)
    draw = ImageDraw.Draw(picture)
    draw.rounded_rectangle((box[0], box[1] + size // 5, box[2], box[3] + size // 5), size // 2, "#B8860B")
    draw.rounded_rectangle(box, size // 2, YELLOW)
    draw.text(at, words, NIGHT, font(size), anchor="mm")


def poster(game, size):
    """Words and button below the photograph, in a wide picture beside it."""
    width, height = size
    is_wide = width > height
    unit = min(width, height) / 100
    if is_wide:
        picture = cover(world(game), size)
        shade(picture, (width * 2 // 5, 0, width, height), .6, True)
    else:
        picture = Image.new("RGB", size, NIGHT)
        picture.paste(square(world(game)).resize((width, width), Image.LANCZOS))
        shade(picture, (0, width * (3 if height > width else 2) // 5, width, width), 1, soft=1)
    middle, room = (round(width * .78), width * .4) if is_wide else (width // 2, width * .9)
    name = game[1].replace(" ", "\n") if is_wide else game[1]
    rows = name.split("\n")
    up = 58 + 11 * (len(rows) - 1) / 2 if is_wide else 31
    for row in rows:
        write_text(picture, (middle, height - round(unit * up)), row, round(unit * 11), room, anchor="mm")
        up -= 11
    write_text(picture, (middle, height - round(unit * (up + 2.5))), game[2], round(unit * 5), room, "#DCE6EE", "Bold", "mm")
    button(picture, (middle, height - round(unit * (up - 11 if is_wide else 10))), round(unit * 5))
    return picture


def strip(game, size):
    """The hero on the left, the words beside it."""
    width, height = size
    is_flat = width > 6 * height
    picture = cover(world(game, "_strip" if is_flat else ""), size)
    left = round(width * (.31 if is_flat else .5))
    shade(picture, (left - height, 0, width, height), .72, True, .3)
    scale = height if is_flat else height * .55
    write_text(picture, (left, round(height / 2 - scale * .15)), game[1], round(scale * .42), width * .95 - left)
    write_text(picture, (left, round(height / 2 + scale * .25)), game[2], round(scale * .27), width * .95 - left, "#DCE6EE", "Bold")
    return picture


def close_button():
    """Drawn large and scaled down, so that its edges are smooth."""
    picture = Image.new("RGBA", (384, 384))
    draw = ImageDraw.Draw(picture)
    draw.ellipse((8, 8, 376, 376), WHITE)
    draw.ellipse((32, 32, 352, 352), NIGHT)
    for a, b in (((136, 136), (248, 248)), ((136, 248), (248, 136))):
        draw.line((a, b), WHITE, 40)
        for x, y in (a, b):
            draw.ellipse((x - 20, y - 20, x + 20, y + 20), WHITE)
    target = CONTENT / "Hubrex/CrossPromo"
    target.mkdir(exist_ok=True)
    rimmed = Image.new("RGBA", (768, 768))
    rimmed.paste(picture, (192, 192))
    rimmed.resize((256, 256), Image.LANCZOS).save(target / "close.png")


def cards():
    """Their strips for the end screen, packed with the game."""
    size, gap = (728, 90), 4
    sheet = Image.new("RGB", (size[0], len(GAMES) * (size[1] + gap)))
    pictures = []
    for i, game in enumerate(GAMES):
        sheet.paste(strip(game, size), (0, i * (size[1] + gap)))
        pictures.append({"name": str(game[0]), "x": 0, "y": i * (size[1] + gap), "width": size[0], "height": size[1]})
    sheet.save(CONTENT / "atlases/promotion.jpg", quality=88)
    rows = ",\n".join("  " + json.dumps(picture) for picture in pictures)
    (CONTENT / "atlases/promotion.json").write_text(f'{{"texture": "atlases/promotion", "pixelsPerUnit": 12, "pictures": [\n{rows}\n]}}\n')


def save(picture, folder, name):
    folder.mkdir(parents=True, exist_ok=True)
    picture.save(folder / f"{name}.jpg", quality=86)
    return f"{name}.jpg"


# Songs: eight bars of a music box

def song(name, seed, beat):
    rate, dice = 22050, random.Random(seed)
    scale = [261.6, 293.7, 329.6, 392.0, 440.0, 523.3, 587.3, 659.3]
    samples = [0.0] * int(rate * beat * 33)
    step = 3
    for note in range(32):
        step = min(max(step + dice.choice((-2, -1, 1, 2)), 0), 7)
        for pitch, loudness in (
            (scale[step], .22),
            (scale[step] * 2, .06),
            (scale[(0, 3, 4, 1)[note // 8]] / 2, .16 if note % 4 == 0 else 0),
        ):
            for i in range(int(rate * beat * (2.5 if loudness else 0))):
                at = int(note * rate * beat) + i
                if at < len(samples):
                    samples[at] += loudness * math.sin(2 * math.pi * pitch * i / rate) * math.exp(-4 * i / rate)
    with wave.open(str(SERVED / f"{name}.wav"), "wb") as file:
        file.setparams((1, 2, rate, 0, "NONE", ""))
        file.writeframes(b"".join(struct.pack("<h", int(max(-1, min(1, s)) * 30000)) for s in samples))


# Lists

def creatives(number):
    """[chance, pictures in the sizes that they exist in, kind and, of one beside the game, its place, height and side]"""
    def picture(name, width, height, *, ratio=True):
        return [round(height / width, 4) if ratio else 0, width, height, f"/{number}_{name}.jpg"]
    return [
        [100, [picture("box_wide", 960, 640), picture("box_high", 640, 960), picture("box", 720, 720)], 2],
        [100, [picture("full", 1280, 720)], 1],
        [100, [picture("strip", 1092, 135)], 3],
        [100, [picture("box_high", 640, 960, ratio=False)], 4, 0, 0, 80, 3],
    ]


def campaigns():
    films = {"videoURL": "", "chance": 100, "videoDuration": 15, "videoExitTime": 5, "loop": "false"}
    applications = []
    for number, *_ in GAMES:
        film = films | {"videoURL": f"{SERVER}/{number}_film.jpg"}
        applications.append([
            str(number), creatives(number), 0, 1, "2020-01-01 00:00:00", 1, f"{number}", "", "",
            {"videoAds": {"videos": [film]}, "interstitialVideoAds": {"videos": [film]}},
        ])
    tracks = [
        {
            "title": title, "artist": "The Cones", "album": "Evening traffic",
            "trackUrl": f"{SERVER}/{file}.wav", "bannerUrl": f"{SERVER}/{GAMES[2][0]}_strip.jpg", "additionalLinks": {},
        }
        for title, file in (("Green wave", "green_wave"), ("Roundabout", "roundabout"))
    ]
    return {
        "domain": SERVER, "tracker": "{server}/tapped/", "radioTracks": tracks,
        "campaigns": [{"name": "DEFAULT", "applications": applications}],
    }


# Games of priority 9 or less come first again in every menu. Most menus have a single place, where the others would never be shown.
FIRST_PRIORITY = 10


def icon_list():
    rows = []
    for place, (number, name, sentence, rating) in enumerate(GAMES, FIRST_PRIORITY):
        small, large = (f"{SERVER}/{number}_icon{size}.jpg" for size in ("", "_large"))
        rows.append((number, small, large, 1, place, f'"{name}"', f'"{sentence}"', rating))
    for number in (GAMES[0][0], GAMES[3][0]):
        rows.append((number, f"{SERVER}/{number}_close.jpg", f"{SERVER}/{number}_close_large.jpg", 1))
    for place in (1, 3, 5):
        number, _, _, rating = GAMES[place]
        rows.append((number, f"{SERVER}/{number}_banner.jpg", f"{SERVER}/{number}_banner_high.jpg", place, "b", rating))
    return rows


def lines(rows):
    return "".join(",".join(map(str, row)) + ",\n" for row in rows)


PAGES = """<!DOCTYPE html>
<meta charset="utf-8">
<title>More games</title>
<style>
body { margin: 0; background: #14273A; color: #F4F8FB; font: 22px Lato, sans-serif; text-align: center }
section { display: none; padding: 6vh 0 }
section:target { display: block }
img { width: min(80vw, 60vh); border-radius: 18px }
h1 { margin: .6em 0 .2em }
p { color: #A9BDCF }
</style>
"""


def pages():
    return PAGES + "".join(
        f'<section id="{number}"><img src="promotion/{number}_icon_large.jpg" alt=""><h1>{name}</h1><p>{sentence}</p>'
        "<p>Soon on this street.</p></section>\n"
        for number, name, sentence, *_ in GAMES
    )


def make():
    for game in GAMES:
        number, art = game[0], square(world(game))
        close = square(world(game), .6)
        for name, picture in {
            "icon": art.resize((128, 128), Image.LANCZOS),
            "icon_large": art.resize((256, 256), Image.LANCZOS),
            "box_wide": poster(game, (960, 640)),
            "box_high": poster(game, (640, 960)),
            "box": poster(game, (720, 720)),
            "full": poster(game, (1280, 720)),
            "film": cover(world(game), (1280, 720)),
            "strip": strip(game, (1092, 135)),
        }.items():
            save(picture, SERVED, f"{number}_{name}")
        if game in (GAMES[0], GAMES[3]):
            save(close.resize((128, 128), Image.LANCZOS), SERVED, f"{number}_close")
            save(close.resize((256, 256), Image.LANCZOS), SERVED, f"{number}_close_large")
        if game in (GAMES[1], GAMES[3], GAMES[5]):
            save(strip(game, (1068, 132)), SERVED, f"{number}_banner")
            save(strip(game, (900, 240)), SERVED, f"{number}_banner_high")
        save(art.resize((96, 96), Image.LANCZOS), PACKED, str(number))
    close_button()
    cards()
    song("green_wave", 4, .28)
    song("roundabout", 9, .22)
    (SERVED / "icons.csv").write_text(lines(icon_list()))
    (SERVED / "campaigns.json").write_text(json.dumps(campaigns(), indent=1, ensure_ascii=False) + "\n")
    (CONTENT / "server/games.html").write_text(pages())
    packed = [
        (number, f"InteractiveIcons/{number}", f"InteractiveIcons/{number}", 0, place, f'"{name}"', f'"{sentence}"', rating)
        for place, (number, name, sentence, rating) in enumerate(GAMES, FIRST_PRIORITY)
    ]
    (PACKED / "InteractiveIcons.txt").write_text(lines(packed))


if __name__ == "__main__":
    make()
