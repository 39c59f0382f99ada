#!/usr/bin/python3
"""Makes all that advertises the publisher's other games, from the table below: pictures, lists and pages. Needs python3-pil.

worlds/ holds a photograph of each game; docs/promotion.md says how a game is added."""
import json
import math
import random
import struct
import wave
from pathlib import Path

from PIL import Image, ImageDraw, ImageFilter, ImageFont

HERE = Path(__file__).resolve().parent
CONTENT = HERE.parent
SERVED = CONTENT / "server/promotion"
PACKED = CONTENT / "InteractiveIcons"
SERVER = "{server}/promotion"  # the played server puts its own address there

GAMES = [  # number, name, a sentence, rating, where its strip's picture is cut (part of the height)
    (810200101, "Night Baker", "Six hundred rolls before sunrise", 4.8, .42),
    (810200102, "Lighthouse Shift", "Keep the light on until dawn", 4.6, .30),
    (810200103, "Cone Garden", "Water them, and they will grow", 4.4, .52),
    (810200104, "Buoy Orchestra", "Every wave plays its own note", 4.7, .55),
    (810200105, "Crate Ballet", "Handle with grace", 4.1, .38),
    (810200106, "Grandpa's Hovercraft", "He knows the way. Mostly.", 5.0, .45),
    (810200107, "Bus Number Nine", "It rains. They are waiting.", 4.3, .50),
]

WHITE, NIGHT, YELLOW = "#F4F8FB", "#0D1B29", "#FFC51F"


def font(size, kind="Black"):
    return ImageFont.truetype(str(CONTENT / f"fonts/Lato-{kind}.ttf"), size)


def file_name(name):
    return name.lower().replace("'", "").replace(" ", "_")


# Pictures

def world(game):
    return Image.open(HERE / f"worlds/{file_name(game[1])}.jpg").convert("RGB")


def spread(art, size, at, height, cut=.5):
    """The photograph, `height` high around `at`, whose edges run into its own blurred colours."""
    scale = max(size[0] / art.width, size[1] / art.height)
    ground = art.resize((round(art.width * scale), round(art.height * scale)), Image.LANCZOS)
    top = round((ground.height - size[1]) * cut)
    ground = ground.crop((0, top, size[0], top + size[1])).filter(ImageFilter.GaussianBlur(size[0] / 28))
    art = art.resize((height, height), Image.LANCZOS)
    soft = height // 7
    edge = Image.new("L", art.size, 0)
    ImageDraw.Draw(edge).rectangle((soft, -height if height >= size[1] else soft, height - soft, 2 * height if height >= size[1] else height - soft), fill=255)
    edge = edge.filter(ImageFilter.GaussianBlur(soft / 2))
    ground.paste(art, (at[0] - height // 2, at[1] - round(height * (cut if height > size[1] else .5))), edge)
    return ground


def shade(picture, box, strength, across):
    """Darkens the picture towards one side, so that a text can be read."""
    width, height = box[2] - box[0], box[3] - box[1]
    fade = Image.linear_gradient("L")  # black above, or on the left
    fade = (fade.rotate(90) if across else fade).resize((width, height)).point(lambda v: int(v * strength))
    picture.paste(Image.new("RGB", (width, height), NIGHT), box[:2], fade)


def write_text(picture, at, words, size, width, colour=WHITE, kind="Black", anchor="lm"):
    while font(size, kind).getlength(words) > width:
        size -= 1
    ImageDraw.Draw(picture).text(at, words, colour, font(size, kind), anchor=anchor)


def button(picture, at, size):
    words = "Play now"
    width, height = round(size * 5.6), round(size * 2.1)
    box = (at[0] - width // 2, at[1] - height // 2, at[0] + width // 2, at[1] + height // 2)
    draw = ImageDraw.Draw(picture)
    draw.rounded_rectangle((box[0], box[1] + size // 5, box[2], box[3] + size // 5), size // 2, "#B8860B")
    draw.rounded_rectangle(box, size // 2, YELLOW)
    draw.text(at, words, NIGHT, font(size), anchor="mm")


def poster(game, size, has_button=True):
    """Words and button below the photograph, in a wide picture beside it."""
    width, height = size
    is_wide = width > height
    unit = min(width, height) / 100
    picture = spread(world(game), size, (round(width * .34), height // 2) if is_wide else (width // 2, round(height * .42)), min(size))
    shade(picture, (width // 3, 0, width, height) if is_wide else (0, height // 2, width, height), .75 if is_wide else .92, is_wide)
    middle, room = (round(width * .78), width * .4) if is_wide else (width // 2, width * .9)
    name = game[1].replace(" ", "\n") if is_wide else game[1]
    rows = name.split("\n")
    up = (58 if has_button else 50) + 11 * (len(rows) - 1) / 2 if is_wide else 31 if has_button else 16
    for row in rows:
        write_text(picture, (middle, height - round(unit * up)), row, round(unit * 11), room, anchor="mm")
        up -= 11
    write_text(picture, (middle, height - round(unit * (up + 2.5))), game[2], round(unit * 5), room, "#DCE6EE", "Bold", "mm")
    if has_button:
        button(picture, (middle, height - round(unit * (up - 11 if is_wide else 10))), round(unit * 5))
    return picture


def strip(game, size):
    """The photograph on the right, the words on the left."""
    width, height = size
    picture = spread(world(game), size, (round(width * .76), height // 2), round(height * 2.3) if width > 4 * height else height, game[4])
    picture = picture.transpose(Image.FLIP_LEFT_RIGHT)
    shade(picture, (round(width * .25), 0, width, height), .85, True)
    picture = picture.transpose(Image.FLIP_LEFT_RIGHT)
    left = round(height * .3)
    write_text(picture, (left, round(height * .36)), game[1], round(height * .36), width * .55)
    write_text(picture, (left, round(height * .72)), game[2], round(height * .21), width * .55, "#DCE6EE", "Bold")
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
    picture.resize((96, 96), Image.LANCZOS).save(target / "close.png")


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
        for pitch, loudness in ((scale[step], .22), (scale[step] * 2, .06), (scale[(0, 3, 4, 1)[note // 8]] / 2, .16 if note % 4 == 0 else 0)):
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
        applications.append([str(number), creatives(number), 0, 1, "2020-01-01 00:00:00", 1, f"{number}", "", "", {"videoAds": {"videos": [film]}, "interstitialVideoAds": {"videos": [film]}}])
    tracks = [{"title": title, "artist": "The Cones", "album": "Evening traffic", "trackUrl": f"{SERVER}/{file}.wav", "bannerUrl": f"{SERVER}/{GAMES[2][0]}_strip.jpg", "additionalLinks": {}}
              for title, file in (("Green wave", "green_wave"), ("Roundabout", "roundabout"))]
    return {"domain": SERVER, "tracker": "{server}/tapped/", "radioTracks": tracks, "campaigns": [{"name": "DEFAULT", "applications": applications}]}


# A game of priority 3 or less comes back into its icon at once, and the menus have three places: then the others never had a turn.
FIRST_PRIORITY = 4


def icon_list():
    rows = []
    for place, (number, name, sentence, rating, _) in enumerate(GAMES, FIRST_PRIORITY):
        small, large = (f"{SERVER}/{number}_icon{size}.jpg" for size in ("", "_large"))
        rows.append((number, small, large, 1, place, f'"{name}"', f'"{sentence}"', rating))
    for number in (GAMES[0][0], GAMES[3][0]):
        rows.append((number, f"{SERVER}/{number}_close.jpg", f"{SERVER}/{number}_close_large.jpg", 1))
    for place in (1, 3, 5):
        number, _, _, rating, _ = GAMES[place]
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
    return PAGES + "".join(f'<section id="{number}"><img src="promotion/{number}_icon_large.jpg" alt=""><h1>{name}</h1><p>{sentence}</p><p>Soon on this street.</p></section>\n'
                           for number, name, sentence, *_ in GAMES)


def make():
    for game in GAMES:
        number, art = game[0], world(game)
        close = art.crop((art.width // 5, art.height // 8, art.width * 4 // 5, art.height // 8 + art.width * 3 // 5))
        for name, picture in {"icon": art.resize((128, 128), Image.LANCZOS), "icon_large": art.resize((256, 256), Image.LANCZOS), "box_wide": poster(game, (960, 640)),
                              "box_high": poster(game, (640, 960)), "box": poster(game, (720, 720)), "full": poster(game, (1280, 720)), "film": poster(game, (1280, 720), False),
                              "strip": strip(game, (1092, 135))}.items():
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
    packed = [(number, f"InteractiveIcons/{number}", f"InteractiveIcons/{number}", 0, place, f'"{name}"', f'"{sentence}"', rating) for place, (number, name, sentence, rating, _) in enumerate(GAMES, FIRST_PRIORITY)]
    (PACKED / "InteractiveIcons.txt").write_text(lines(packed))


if __name__ == "__main__":
    make()
