"""Every colour of the game's world and how its surface shines."""

PALETTE = {  # name: (sRGB hex, finish)
    # rescue colours: only for vehicles and things the player must find
    "rescue_red": ("#D8321F", "gloss"), "rescue_white": ("#F4F1E8", "gloss"),
    "rescue_yellow": ("#F7D21E", "gloss"), "rescue_blue": ("#1F55B5", "gloss"),
    "coin": ("#FFC51F", "gloss"), "coin_edge": ("#B87400", "gloss"), "coin_field": ("#F0A800", "gloss"), "coin_mark": ("#FFE38A", "gloss"),
    # classic car
    "mint": ("#63CFC4", "gloss"), "cream": ("#FBEFD2", "gloss"), "coral": ("#E8694A", "gloss"),
    # everyday traffic: calm colours
    "car_olive": ("#8A9A5B", "gloss"), "car_sand": ("#CDB78F", "gloss"), "car_plum": ("#8C5B76", "gloss"),
    "car_slate": ("#6F8596", "gloss"), "car_rust": ("#B5683F", "gloss"), "car_ivory": ("#E9E1CC", "gloss"),
    "chrome": ("#EEF0F2", "metal"), "steel": ("#A9AFB4", "metal"), "shutter": ("#C6CBCF", "gloss"),
    "tyre": ("#26262A", "matte"), "whitewall": ("#EFEBDD", "matte"), "seam": ("#1B1C20", "matte"),
    "underbody": ("#202126", "matte"), "trim_black": ("#2B2D33", "matte"), "seat": ("#6B4A3A", "matte"),
    "plastic_grey": ("#5A5F68", "matte"), "plate": ("#F2EDD8", "matte"),
    "glass": ("#1D2E38", "glass"), "pane": ("#587A8E", "pane"), "pane_warm": ("#DDB579", "lamp_warm"),
    "lamp_white": ("#FFF3CF", "lamp_white"), "lamp_red": ("#D3201A", "lamp_red"),
    "lamp_amber": ("#F78F1C", "lamp_amber"), "lamp_blue": ("#2C6BFF", "lamp_blue"), "lamp_green": ("#2FBF5A", "lamp_green"),
    # ground
    "asphalt": ("#85837F", "matte"), "asphalt_patch": ("#7D7B78", "matte"), "marking": ("#F1EDE0", "matte"),
    "kerb": ("#EAE2D2", "matte"), "pavement": ("#DCCFB8", "matte"),
    "pavement_dark": ("#CEC0A8", "matte"), "pavement_rim": ("#DEC6A8", "matte"),
    "grass": ("#7FA04C", "matte"), "grass_dark": ("#779847", "matte"), "sand": ("#DDBF86", "matte"), "sand_dark": ("#D2B278", "matte"),
    "cobbles": ("#A89C8B", "matte"), "cobbles_dark": ("#978B7B", "matte"), "cobbles_light": ("#B8AC9A", "matte"),
    "ice": ("#A9CBD8", "wet"), "ice_light": ("#C3DEE6", "wet"),
    "water": ("#5C93A6", "wet"), "water_shallow": ("#86BDBE", "wet"), "water_deep": ("#4B7F97", "wet"),
    "earth": ("#8A6C4C", "matte"),
    # houses
    "plaster_cream": ("#EBD9B4", "matte"), "plaster_peach": ("#E3AE86", "matte"),
    "plaster_sage": ("#AFBE9A", "matte"), "plaster_blue": ("#9DB7C4", "matte"),
    "plaster_white": ("#EFEAE0", "matte"), "brick": ("#B4694C", "matte"),
    "roof_tile": ("#A9654C", "matte"), "roof_slate": ("#5F6672", "matte"),
    "roof_tile_dark": ("#9C5B44", "matte"), "roof_slate_dark": ("#525964", "matte"), "frame_white": ("#F5F0E4", "matte"),
    "stone": ("#C2B49C", "matte"), "door_green": ("#3F6B57", "gloss"), "wood": ("#8C5B3A", "matte"),
    "shop_green": ("#2F6B5A", "matte"), "shop_red": ("#8E4338", "matte"), "shop_blue": ("#31587A", "matte"),
    "shop_mustard": ("#D69A2D", "matte"), "iron": ("#33383D", "matte"),
    "leaf": ("#7C9E3F", "matte"), "leaf_dark": ("#5F8838", "matte"), "leaf_gold": ("#C9A03A", "matte"),
    "bark": ("#6E5140", "matte"), "hill_near": ("#93A77E", "matte"), "hill_far": ("#A9B9A6", "matte"),
    "flower": ("#E0567A", "matte"), "cloud": ("#FFF8EC", "matte"),
    "skin": ("#E2B08C", "matte"), "skin_dark": ("#8E5E42", "matte"), "hair": ("#4A3326", "matte"), "hair_grey": ("#B9B4AC", "matte"),
}
FINISH = {  # roughness, metallic, alpha, emission strength
    "gloss": (.22, 0, 1, 0), "matte": (.85, 0, 1, 0), "metal": (.12, .55, 1, 0), "glass": (.04, 0, .55, 0),
    "pane": (.10, 0, 1, 0), "wet": (.08, 0, 1, 0), "lamp_warm": (.3, 0, 1, .28), "lamp_white": (.15, 0, 1, .7),
    "lamp_red": (.2, 0, 1, .35), "lamp_amber": (.2, 0, 1, .35), "lamp_blue": (.15, 0, 1, .9), "lamp_green": (.2, 0, 1, .35),
}


def linear(hexa):
    c = [int(hexa[i:i + 2], 16) / 255 for i in (1, 3, 5)]
    return [x / 12.92 if x <= .04045 else ((x + .055) / 1.055) ** 2.4 for x in c]
