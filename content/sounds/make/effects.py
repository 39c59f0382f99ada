#!/usr/bin/python3
"""Everything on the road but the engines: tyres, wind, brakes, crashes, horns, signals and weather."""
import numpy as np

from synth import (RATE, add, balanced, band, buzz, click, decay, echo, filtered, high, low, modes, noise, save, seconds, slow,
                   turning)

LOOP = -21  # dB


def even(sound):
    return sound / sound.std()


def topped(sound):
    return sound / np.abs(sound).max()


def octaves(*levels):
    return {63 * 2 ** octave: level for octave, level in enumerate(levels)}


def grains(length, count, seed, spread=0.8):
    """Many small knocks at random times, a few of them much harder than the rest."""
    random = np.random.default_rng(seed)
    knocks = np.zeros(round(length * RATE))
    for time, strength in zip(random.uniform(0, length, count), random.lognormal(0, spread, count)):
        click(knocks, time, strength * random.choice([-1, 1]))
    return knocks


# Tyres and air

def skid_asphalt(length=8.0):
    """Rubber that sticks and slips: two howls that waver together, over a hiss."""
    howl = 0
    for seed, (pitch, strength) in enumerate([(655, 1), (838, 0.7), (1090, 0.3)]):
        waver = 1 + 0.016 * slow(length, 5, 1) + 0.012 * slow(length, 11, seed + 2) + 0.006 * slow(length, 60, seed + 5)
        swell = np.clip(0.75 + 0.3 * slow(length, 4, seed + 8) + 0.2 * slow(length, 30, seed + 11), 0.1, None)
        howl += strength * swell * buzz(turning(length, pitch * waver), [1, 0.45, 0.3, 0.16, 0.1, 0.06])
    hiss = even(filtered(noise(length, 3), band(2300, 3000), high(500))) * (1 + 0.3 * slow(length, 20, 4))
    rub = even(filtered(noise(length, 5), band(260, 250)))
    return np.tanh(even(howl) * 0.9) + 0.42 * hiss + 0.3 * rub


def rolling(length=11.0):
    tread = buzz(turning(length, 182 * (1 + 0.004 * slow(length, 3, 2))), [1, 0.4, 0.25])
    rough = noise(length, 1) * np.clip(1 + 0.18 * slow(length, 9, 3), 0.2, None)
    return balanced(even(filtered(rough, low(900, 1))) + 0.06 * even(tread), octaves(-6, -2, 0, -1, -1, -8, -17, -28))


def wind(length=5.0):
    low_gust, high_gust = slow(length, 0.5, 1), slow(length, 0.8, 2)
    body = balanced(noise(length, 3), octaves(-8, -2, 0, -5, -12, -20, -28, -38))
    whistle = even(filtered(noise(length, 4), band(760, 260))) * np.clip(0.5 + 0.5 * high_gust, 0, None)
    return filtered(even(body) * (1 + 0.2 * low_gust) + 0.3 * whistle, low(2200))


def brake(length=2.5):
    """Pads on a disc: a dry rub with a thin squeal that comes and goes."""
    squeal = (
        buzz(turning(length, 2140 * (1 + 0.004 * slow(length, 5, 1))), [1, 0.3, 0.12])
        * np.clip(0.55 + 0.5 * slow(length, 3, 2), 0.05, None)
    )
    rub = even(filtered(noise(length, 3), band(1250, 1300))) * np.clip(1 + 0.35 * slow(length, 16, 4), 0.2, None)
    return rub + 0.55 * even(squeal)


# Knocks

def thump(length, start, end, time):
    turns = np.cumsum(end + (start - end) * np.exp(-seconds(length) / 0.05)) / RATE
    return np.sin(2 * np.pi * turns) * decay(length, time)


def crumple(length, count, time, pitches, ring, seed):
    """Sheet metal that folds: blows that follow each other ever more weakly."""
    random = np.random.default_rng(seed)
    blows = np.zeros(round(length * RATE))
    for moment in np.append(0.002, random.exponential(time, count)):
        if moment < length * 0.7:
            add(blows, moment, random.standard_normal(90) * np.hanning(90) * np.exp(-moment / time) * random.uniform(0.3, 1))
    return filtered(blows, modes(pitches, ring, seed=seed), high(120))


def debris(length, count, start, time, seed):
    random = np.random.default_rng(seed)
    bits = np.zeros(round(length * RATE))
    for moment in start + random.exponential(time, count):
        if moment < length - 0.15:
            click(bits, moment, random.lognormal(0, 0.7) * np.exp(-(moment - start) / time / 1.5))
    return filtered(bits, modes(random.uniform(2600, 9500, 14), 0.018, seed=seed))


def faded(sound, time=0.05):
    left = np.arange(len(sound))[::-1] / RATE
    return sound * np.clip(left / time, 0, 1)


def crash_hard(length=1.7):
    metal = crumple(length, 90, 0.16, np.geomspace(170, 4200, 26) * np.random.default_rng(2).uniform(0.95, 1.05, 26), 0.07, 3)
    boom = thump(length, 130, 62, 0.12) + 0.5 * topped(filtered(noise(length, 4), low(420)) * decay(length, 0.06))
    tear = topped(filtered(noise(length, 5), band(1500, 2200)) * decay(length, 0.16) * np.clip(1 + 0.8 * slow(length, 45, 6), 0, None))
    glass = topped(debris(length, 90, 0.05, 0.22, 7))
    return faded(
        np.tanh(3 * topped(balanced(0.35 * boom + topped(metal) + 0.7 * tear + 0.4 * glass, octaves(-1, 0, 0, -1, -2, -4, -7, -12)))),
        0.25,
    )


def crash_soft(length=0.7):
    panel = crumple(length, 9, 0.03, [145, 230, 390, 610, 980, 1500, 2300], 0.022, 8)
    knock = 0.4 * thump(length, 170, 85, 0.05) + topped(panel) + 0.15 * topped(debris(length, 8, 0.04, 0.08, 9))
    return faded(np.tanh(3 * topped(balanced(knock, octaves(-3, 0, -1, -3, -7, -12, -17, -24)))), 0.2)


def twigs(length=0.8):
    """Leaves that rub along a car, and thin wood that snaps."""
    rustle = filtered(noise(length, 1), band(4200, 4500), high(900)) * np.clip(1 + 0.9 * slow(length, 40, 2), 0.1, None)
    snaps = filtered(grains(length, 22, 3, 0.9), modes([820, 1350, 2100, 3300], 0.006, seed=4))
    return faded((0.5 * topped(rustle) + topped(snaps)) * decay(length, 0.35, 0.02), 0.2)


def hull(length=1.5):
    """A hull that strikes: it booms like a barrel, cracks, and throws up water."""
    shell = topped(crumple(length, 16, 0.05, [96, 152, 228, 345, 540, 880, 1450, 2300], 0.05, 12))
    splash = (
        topped(filtered(noise(length, 13), band(1500, 2200)) * decay(length, 0.28, 0.07))
        + 0.5 * topped(bubbles(length, 900, 14) * decay(length, 0.4, 0.1))
    )
    return faded(np.tanh(2.5 * topped(0.5 * thump(length, 125, 54, 0.13) + shell + 0.3 * splash)), 0.3)


def scrape(length=2.4):
    pressure = np.clip(1 + 0.5 * slow(length, 9, 1) + 0.5 * slow(length, 60, 2), 0.05, None)
    metal = filtered(noise(length, 3) * pressure, modes([310, 540, 870, 1340, 1720, 2480, 3260, 4400, 5900], 0.012, seed=4), high(160))
    return (
        even(metal)
        + 0.5 * even(filtered(grains(length, 700, 5, 1.1), modes([700, 1900, 3700], 0.006)))
        + 0.3 * even(filtered(noise(length, 6), low(300)))
    )


def gear_shift(length=0.32):
    lever = np.zeros(round(length * RATE))
    for time, strength in [(0.004, 0.5), (0.062, 1), (0.071, 0.5)]:
        add(lever, time, np.random.default_rng(int(time * 1000)).standard_normal(60) * np.hanning(60) * strength)
    linkage = filtered(lever, modes([260, 480, 920, 1650, 2700, 3900], 0.009, seed=2), high(120))
    knock = np.zeros(len(lever))
    add(knock, 0.062, thump(0.2, 190, 95, 0.025))
    return faded(0.4 * even(linkage) + 1.1 * knock)


# Air

def blow_off(length=0.9):
    """The turbo's whistle falls, then the valve lets go with a flutter."""
    t = seconds(length)
    whistle = buzz(np.cumsum(6200 - 3600 * np.clip(t / 0.22, 0, 1)) / RATE, [1, 0.2]) * np.interp(t, [0, 0.05, 0.2, 0.26], [0, 1, 0.7, 0])
    flutter = 1 + 0.6 * np.sin(2 * np.pi * np.cumsum(np.interp(t, [0, length], [34, 19])) / RATE)
    rush = (
        even(filtered(noise(length, 1), band(2700, 2600)))
        * np.interp(t, [0, 0.1, 0.14, 0.3, length], [0, 0, 1, 0.45, 0]) ** 1.4
        * flutter
    )
    return faded(0.12 * whistle + 0.5 * rush)


def air_brake(length=0.9):
    t = seconds(length)
    rush = filtered(noise(length, 1), band(3800, 4500)) + 0.5 * filtered(noise(length, 2), band(900, 600))
    return faded(even(rush) * np.interp(t, [0, 0.008, 0.12, 0.5, length], [0, 1, 0.6, 0.2, 0]) + 0.6 * thump(length, 200, 90, 0.02))


def pops(length=0.5):
    """Three balloons, one after another."""
    bangs = np.zeros(round(length * RATE))
    for time, strength in [(0.002, 1), (0.07, 0.8), (0.115, 0.9)]:
        add(bangs, time, noise(0.03, int(time * 1000)) * decay(0.03, 0.004, 0.0002) * strength)
    return faded(np.tanh(2 * topped(filtered(bangs, band(1500, 2600), high(300), echo(0.013, 0.3), echo(0.031, 0.15)))), 0.2)


def fireworks(length=9.0):
    """Far over the town: a dull bang for each shell, and the crackle of what falls from it. Ends in silence, and so goes round."""
    random, sky = np.random.default_rng(4), np.zeros(round(length * RATE))
    for time in np.arange(0.05, length - 2, 0.62) + random.uniform(0, 0.4, 12):
        strength = random.uniform(0.45, 1)
        add(sky, time, strength * (thump(0.6, 105, 48, 0.09) + topped(filtered(noise(0.6, int(time * 100)), low(650)) * decay(0.6, 0.09))))
        add(sky, time + 0.45, 0.16 * strength * topped(
            filtered(grains(0.9, 70, int(time * 100), 1), modes([1300, 2400, 3700], 0.003), high(800)) * decay(0.9, 0.3)
        ))
    return np.tanh(1.6 * topped(filtered(sky, echo(0.19, 0.3), echo(0.43, 0.18))))


# Signals

def horn(pitches, length):
    """Two discs that snarl a little, through a short trumpet."""
    tone = sum(buzz(turning(length, pitch), 1 / np.arange(1, 22) ** 0.75) for pitch in pitches)
    sound = even(filtered(np.tanh(even(tone)), band(1300, 1700), high(250), echo(0.0021, 0.3)))
    t = seconds(length)
    return sound * np.clip(t / 0.018, 0, 1) * np.clip((length - t) / 0.07, 0, 1) ** 1.5


def siren(length=4.8):
    """A long swoop up and down, then three short ones: no country's own."""
    t = seconds(length)
    points = [(0, 560), (1.3, 1180), (1.7, 1180), (2.7, 620), (3.0, 1080), (3.3, 700), (3.6, 1080), (3.9, 700), (4.2, 1080), (4.8, 560)]
    pitch = filtered(np.interp(t, *zip(*points)), lambda f: np.exp(-(f / 7) ** 2))
    tone = buzz(turning(length, pitch), [1, 0.5, 0.42, 0.2, 0.2, 0.1, 0.1, 0.05])
    return filtered(np.tanh(even(tone) * 0.9), band(1250, 1700), high(350), echo(0.031, 0.16), echo(0.083, 0.1))


def siren_horns(length=2.9):
    """Two pairs of compressed-air horns that take turns, as large vehicles have them."""
    sound = np.zeros(round(length * RATE))
    for i, pitches in enumerate([(372, 375), (466, 470.5)] * 2):
        t = seconds(length / 4)
        blow = np.clip(np.minimum(t / 0.022, (t[-1] - t) / 0.03), 0, 1)
        sag = 1 - 0.03 * np.exp(-t / 0.03)  # until the air has its pressure
        add(
            sound, i * length / 4,
            even(np.tanh(even(sum(buzz(np.cumsum(pitch * sag) / RATE, 1 / np.arange(1, 26) ** 0.6) for pitch in pitches)))) * blow,
        )
    return filtered(sound, band(1100, 1500), high(260), echo(0.031, 0.2), echo(0.083, 0.12))


def reverse_beeper(length=1.0):
    t = seconds(length)
    gate = np.clip(np.minimum(t - 0.02, 0.5 - t) / 0.012, 0, 1)
    return buzz(turning(length, 1180), [1, 0.1, 0.18]) * gate


def blinker(length=0.9):
    """The relay, as its lamp grows bright, and duller as it fades."""
    relay = np.zeros(round(length * RATE))
    for time, strength in [(0.1, 1), (0.7, 0.6)]:
        add(relay, time, np.random.default_rng(3).standard_normal(30) * np.hanning(30) * strength)
    return filtered(relay, modes([900, 1700, 2900, 4600], 0.005, seed=1))


def door(length=0.5):
    """It falls shut: the panel booms, and the lock snaps in."""
    lock = np.zeros(round(length * RATE))
    for time, strength in [(0.004, 1), (0.031, 0.5)]:
        add(lock, time, np.random.default_rng(4).standard_normal(120) * np.hanning(120) * strength)
    panel = topped(filtered(lock, modes([92, 148, 235, 410, 760, 1300, 2400], 0.02, seed=5)))
    return faded(np.tanh(2 * (panel + 0.7 * thump(length, 150, 70, 0.05))), 0.2)


def cries(seed, *voices):
    """People cry out, some way off. Each (when, Hz at its highest, seconds)."""
    random = np.random.default_rng(seed)
    heard = np.zeros(round((max(time + length for time, _, length in voices) + 0.6) * RATE))
    for i, (time, top, length) in enumerate(voices):
        t = seconds(length) / length
        pitch = top * np.interp(t, [0, 0.12, 0.55, 1], [0.6, 1, 0.94, 0.55]) * (1 + 0.008 * slow(length, 25, seed + i))
        # A scream's own.
        rough = 1 + 0.45 * np.sin(2 * np.pi * turning(length, random.uniform(60, 85))) * np.interp(t, [0, 0.2, 1], [0, 1, 0.6])
        throat = buzz(np.cumsum(pitch) / RATE, 1 / np.arange(1, int(16000 / top)) ** 0.8) * rough + 0.25 * noise(length, seed + i)
        mouth = random.uniform(0.92, 1.12)  # an open "ah", in heads of different size

        def formants(f):
            return sum(
                strength * band(centre * mouth, width)(f)
                for centre, width, strength in [(950, 180, 1), (1450, 220, 0.7), (2900, 350, 0.4), (3900, 500, 0.25)]
            )
        add(heard, time, even(filtered(throat, formants)) * np.interp(t, [0, 0.06, 0.7, 1], [0, 1, 0.8, 0]) * random.uniform(0.6, 1))
    return faded(filtered(heard, high(350), low(5500, 1), echo(0.047, 0.3), echo(0.113, 0.22), echo(0.207, 0.12)), 0.2)


# Weather and fire

def rain(length=8.0):
    """All around, so each ear has its own: a hiss of small drops, plinks from puddles, and fat ones that drum on the car's roof."""
    def side(seed):
        gust = 1 + 0.12 * slow(length, 0.7, 1)
        fall = (
            even(filtered(grains(length, 26000, seed), modes([1500, 2600, 3900, 5600, 8000], 0.0016, seed=seed)))
            + even(noise(length, seed + 10))
        )
        roof = even(filtered(grains(length, 260, seed + 20, 0.6), modes([230, 390, 640, 1050, 1700], 0.004, seed=7)))
        return balanced(
            fall * gust + 0.55 * even(bubbles(length, 1500, seed + 30, 1200, 6000)) + 0.35 * roof,
            octaves(-24, -16, -10, -7, -5, -4, -4, -6),
        )
    return np.array([side(1), side(2)])


def rain_drop(length=0.14):
    t = seconds(length)
    drop = np.sin(2 * np.pi * np.cumsum(1500 + 1500 * t / 0.03) / RATE) * decay(length, 0.012, 0.001)
    return faded(drop + 0.5 * even(filtered(noise(length, 2), band(4200, 4000))) * decay(length, 0.003, 0.0004), 0.02)


def bubbles(length, count, seed, lowest=350, highest=4200):
    """Each rings for a moment while it rises: small ones high and short, as water damps them."""
    random = np.random.default_rng(seed)
    heard = np.zeros(round(length * RATE))
    for time, pitch in zip(random.uniform(0, length, count), np.geomspace(lowest, highest, count)):
        radius = 3 / pitch  # metres
        damping = 0.13 / radius + 0.0072 * radius ** -1.5
        t = seconds(min(5 / damping, 0.15))
        add(heard, time, random.lognormal(-0.6, 0.7) * (pitch / 1000) ** 0.35 * np.exp(-damping * t) * np.sin(
            2 * np.pi * pitch * (t + random.uniform(0, 0.08) * damping * t * t)
        ))
    return heard


def waves(length=16):
    """They lap at a quay: each swells, breaks, and runs off with a hiss that gets thinner."""
    random = np.random.default_rng(6)
    # Hz, width, rise, fall, strength
    bands = [(110, 90, 0.34, 0.55, 0.9), (420, 420, 0.3, 0.7, 1), (1250, 1300, 0.22, 0.95, 0.7), (4200, 4000, 0.3, 1.5, 0.35)]
    layers = [even(filtered(noise(length, 10 + i), band(*each[:2]))) for i, each in enumerate(bands)] + [even(bubbles(length, 5200, 20))]
    swells = [np.full(round(length * RATE), 0.05) for _ in layers]
    for time, strength in [(0.3, 1), (3.3, 0.55), (5.2, 0.85), (8.4, 0.5), (10.1, 0.95), (13.3, 0.65)]:
        t = seconds(7)
        for i, (_, _, rise, fall, share) in enumerate([*bands, (0, 0, 0.4, 1.1, 0.75)]):
            fall *= random.uniform(0.8, 1.25)
            add(swells[i], time + 0.09 * i, strength * share * np.minimum(t / rise, 1) ** 2 * np.exp(-np.maximum(t - rise, 0) / fall))
    return sum(layer * swell for layer, swell in zip(layers, swells))


def wash(length=5.0):
    """Water along a hull under way: it rushes, slaps now and then, and bubbles."""
    random = np.random.default_rng(3)
    slaps = np.zeros(round(length * RATE))
    for time in np.arange(0, length, 0.29):
        add(slaps, time + random.uniform(0, 0.2), random.lognormal(-0.4, 0.5) * decay(0.35, 0.07, 0.012))
    chop = np.clip(1 + 0.2 * slow(length, 5, 4) + 0.12 * slow(length, 17, 5), 0.2, None)
    return balanced(even(filtered(noise(length, 6), band(800, 1100))) * chop + 0.7 * even(bubbles(length, 4200, 7)) * chop
                    + 0.9 * filtered(noise(length, 8), band(240, 260)) * slaps, octaves(-16, -8, -3, -1, 0, -3, -8, -15))


def water_jet(length=4.0):
    """Water under pressure: a hiss at the nozzle, the stream's roar, and the patter where it comes down."""
    force = np.clip(1 + 0.1 * slow(length, 3, 1) + 0.12 * slow(length, 28, 2), 0.2, None)
    patter = even(filtered(grains(length, 9000, 3), modes([420, 760, 1300, 2300, 3900], 0.0025, seed=3)))
    return balanced(
        even(filtered(noise(length, 4), band(1500, 2400))) * force
        + 0.6 * patter * (1 + 0.2 * slow(length, 6, 5)) + 0.4 * even(bubbles(length, 2500, 6, 500)),
        octaves(-22, -13, -7, -3, -1, -1, -3, -7),
    )


def winding(length=4.2):
    """Time that is turned back, as a tape that is wound: notes swell and break off, over a hiss that flutters."""
    random = np.random.default_rng(2)
    notes = np.zeros(round(length * RATE))
    for time in np.arange(0, length, 0.075):
        swell = decay(0.24, 0.07, 0.004)[::-1]
        add(notes, time, random.uniform(0.4, 1) * swell * buzz(random.choice([523, 698, 880, 1047, 1397]) * seconds(0.24), [1, 0.2, 0.15]))
    flutter = 1 + 0.7 * np.sin(2 * np.pi * turning(length, 13 + 2 * slow(length, 2, 3)))
    return even(notes) + 0.3 * even(filtered(noise(length, 4), band(2300, 1800))) * flutter


def dolphin(*whistles):
    """Each (from Hz, to Hz, seconds), and a rattle of clicks after them."""
    parts = []
    for start, end, length in whistles:
        t = seconds(length) / length
        tone = np.sin(2 * np.pi * turning(length, start + (end - start) * t + 250 * np.sin(9 * t)))
        parts += [tone * np.sin(np.pi * t) ** 0.5, np.zeros(RATE // 25)]
    rattle = np.zeros(round(0.45 * RATE))
    for i in range(26):
        click(rattle, 0.012 * i + 0.0002 * i * i, 1 - i / 40)
    return faded(np.concatenate([*parts, 0.8 * topped(filtered(rattle, modes([2100, 3400], 0.002, seed=1)))]), 0.02)


def gull(*cries):
    """Each (Hz at its highest, seconds): up quickly, down slowly, and hoarse at the end."""
    parts = []
    for i, (top, length) in enumerate(cries):
        t = seconds(length) / length
        pitch = top * np.interp(t, [0, 0.18, 0.4, 1], [0.62, 1, 0.93, 0.58])
        throat = 1 + 0.35 * np.sin(2 * np.pi * turning(length, 62)) * t
        tone = (
            buzz(np.cumsum(pitch) / RATE, [0.7, 1, 0.75, 0.5, 0.3, 0.2, 0.1]) * throat
            + 0.4 * even(filtered(noise(length, i), band(top * 2, 900))) * t
        )
        parts += [tone * np.interp(t, [0, 0.08, 0.6, 1], [0, 1, 0.8, 0]) * (1 - i / len(cries) / 2), np.zeros(RATE // 14)]
    return faded(filtered(np.concatenate([*parts, np.zeros(RATE // 2)]), high(500), echo(0.071, 0.18), echo(0.163, 0.1)), 0.1)


def songbird(seed, *notes):
    """Each (from Hz, to Hz, seconds), fluted, with a breath between."""
    random = np.random.default_rng(seed)
    parts = []
    for start, end, length in notes:
        t = seconds(length) / length
        bend = 90 * np.sin(2 * np.pi * 26 * t * length + random.uniform(0, 6))
        tone = buzz(np.cumsum(start + (end - start) * t ** 1.5 + bend) / RATE, [1, 0.12, 0.04])
        parts += [tone * np.sin(np.pi * t) ** 0.7 * random.uniform(0.6, 1), np.zeros(round(random.uniform(0.02, 0.07) * RATE))]
    return faded(filtered(np.concatenate([*parts, np.zeros(RATE // 3)]), echo(0.053, 0.15), echo(0.117, 0.08)), 0.1)


def fire(length, crackles, roar, seed):
    crackle = even(filtered(grains(length, crackles, seed, 1.3), modes([900, 1700, 2800, 4500], 0.0022, seed=seed), high(500)))
    breath = even(filtered(noise(length, seed + 1), low(330, 1), high(45))) * np.clip(1 + 0.2 * slow(length, 5, seed + 2), 0.3, None)
    return 0.6 * np.tanh(crackle / 3) * 3 + roar * breath


# Tyres are turned down by the game, to a third where they slide at 10 m/s.
LOUDER = {"waves": -4, "winding": -3, "skid-asphalt": 8, "reverse": -5, "rain": -13, "siren": 4, "siren-horns": 5}  # dB
for name, loop in {
    "skid-asphalt": skid_asphalt(), "rolling": rolling(), "wind": wind(), "brake-squeal": brake(), "scrape": scrape(),
    "siren": siren(), "siren-horns": siren_horns(), "reverse": reverse_beeper(), "waves": waves(),
    "winding": winding(), "wash": wash(), "water-jet": water_jet(), "rain": rain(),
    "fire-small": fire(4, 60, 0.35, 1), "fire-medium": fire(4, 130, 0.8, 4), "fire-big": fire(4, 220, 1.6, 7),
}.items():
    save(name, loop, level=LOOP + LOUDER.get(name, 0))

PEAKS = {"hull": 0.5, "rain-drop": 0.2, "horn": 0.55, "horn-small": 0.55, "horn-truck": 0.55, "blinker": 0.6, "door": 0.35, "twigs": 0.6}
for name, sound in {
    "crash-hard": crash_hard(), "crash-soft": crash_soft(), "twigs": twigs(),
    "hull": hull(), "gear-shift": gear_shift(), "blow-off": blow_off(),
    "air-brake": air_brake(), "horn": horn([415, 523], 0.75), "horn-small": horn([590], 0.45),
    "horn-truck": filtered(np.tanh(1.3 * horn([196, 247, 294], 1.1)), high(70)),
    "pops": pops(), "fireworks": fireworks(), "rain-drop": rain_drop(), "blinker": blinker(), "door": door(),
    "cries-1": cries(1, (0, 820, 0.9), (0.25, 560, 0.8)),
    "cries-2": cries(5, (0, 610, 0.7), (0.18, 930, 1.1), (0.5, 700, 0.7)),
    "cries-3": cries(9, (0, 420, 0.8), (0.35, 760, 1)),
    "dolphin-1": dolphin((2200, 4600, 0.28), (4400, 2600, 0.22)),
    "dolphin-2": dolphin((3000, 5200, 0.16), (2600, 5000, 0.16), (4800, 2300, 0.3)),
    "gull-1": gull((1050, 0.5), (1120, 0.34), (1120, 0.3), (1080, 0.3), (1000, 0.36)),
    "gull-2": gull((980, 0.75), (1010, 0.6)),
    "songbird-1": songbird(
        1, (1900, 2300, 0.18), (2500, 2100, 0.14), (2100, 2900, 0.22), (3900, 3300, 0.07), (4300, 3500, 0.07), (4100, 3200, 0.08),
    ),
    "songbird-2": songbird(2, (2600, 2000, 0.24), (1800, 1900, 0.16), (2300, 2700, 0.12), (2300, 2700, 0.12), (3000, 2200, 0.26)),
}.items():
    save(name, sound, peak=PEAKS.get(name, 0.89))
