#!/usr/bin/python3
"""Engine sounds: each cylinder blows into its exhaust in firing order, and pipes, silencer and engine bay colour it."""
from dataclasses import dataclass, field

import numpy as np

from synth import (RATE, SOUNDS, add, balanced, band, bell, click, echo, filtered, high, low, modes, noise, pipe, save, seconds, slow)


@dataclass
class Engine:
    firing: list  # (crank angle of 720 degrees, exhaust) of each cylinder
    pipes: list  # (manifold, tail) of each exhaust: the time in seconds that a wave takes there and back
    silencer: float  # Hz above which it damps
    body: list  # (Hz, width) of the engine bay's resonances
    knock: float  # how hard the burning fuel knocks
    knock_modes: list  # Hz
    intake: float  # Hz of the air box
    rough: float  # how much one burn differs from the next
    octaves: list  # dB from 63 Hz to 8 kHz, at half load
    whine: list = field(default_factory=list)  # (Hz, strength) of turbo or gears at full load


# Two banks on a crossplane crank: each exhaust gets uneven beats, which is the burble.
V8 = Engine(
    firing=[(0, 0), (90, 1), (180, 1), (270, 0), (360, 1), (450, 0), (540, 0), (630, 1)],
    pipes=[(0.0033, 0.0072), (0.0058, 0.0125)],
    silencer=620, body=[(62, 25), (150, 60), (260, 110), (480, 240)],
    knock=0.05, knock_modes=[1300, 2100, 3400, 4700],
    intake=260, rough=0.1,
    octaves=[-8, -4, 0, 0, -3, -9, -16, -27],
)
DIESEL = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 120)], pipes=[(0.0052, 0.0190)],
    silencer=430, body=[(78, 40), (165, 80), (340, 180), (820, 400)],
    knock=0.34, knock_modes=[640, 1150, 1700, 2450, 3300],
    intake=190, rough=0.07,
    octaves=[-7, -1, -1, -1, -4, -9, -16, -28],
    whine=[(5200, 0.012), (2610, 0.008)],
)
# A van's four cylinders, which knock; a lorry's five, whose beats never quite pair; and two banks of four that share one wide pipe.
VAN = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 180)], pipes=[(0.0038, 0.0121)],
    silencer=560, body=[(96, 45), (210, 100), (430, 210), (980, 450)],
    knock=0.42, knock_modes=[780, 1380, 2050, 2900, 3900],
    intake=240, rough=0.09,
    octaves=[-9, -2, 0, -1, -3, -7, -14, -26],
    whine=[(4300, 0.01)],
)
FIVE = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 144)], pipes=[(0.0047, 0.0168)],
    silencer=480, body=[(70, 35), (140, 70), (300, 150), (700, 350)],
    knock=0.28, knock_modes=[600, 1050, 1600, 2300, 3100],
    intake=170, rough=0.1,
    octaves=[-5, 0, -1, -2, -5, -10, -17, -28],
    whine=[(3700, 0.016), (1850, 0.008)],
)
HEAVY = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 90)], pipes=[(0.0066, 0.0235)],
    silencer=380, body=[(55, 25), (118, 55), (250, 120), (610, 300)],
    knock=0.24, knock_modes=[520, 930, 1400, 2000, 2800],
    intake=150, rough=0.13,
    octaves=[-3, 0, -2, -3, -5, -10, -18, -29],
    whine=[(4600, 0.02), (2300, 0.01)],
)
# Six in a row: smooth, with a rasp from its one pipe.
SIX = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 120)], pipes=[(0.0029, 0.0088)],
    silencer=850, body=[(120, 60), (270, 120), (620, 300)],
    knock=0.05, knock_modes=[1500, 2400, 3700, 5000],
    intake=330, rough=0.08,
    octaves=[-11, -4, 0, 0, -2, -7, -13, -24],
)
# Two cylinders that fire at uneven times, as in a small tractor.
TWIN = Engine(
    firing=[(0, 0), (270, 0)], pipes=[(0.0027, 0.0064)],
    silencer=1000, body=[(150, 100), (330, 170), (900, 500)],
    knock=0.08, knock_modes=[1700, 2600, 3900, 5600],
    intake=360, rough=0.1,
    octaves=[-10, -2, 0, -1, -4, -9, -15, -26],
    whine=[(3100, 0.006)],
)
QUAD = Engine(
    firing=[(0, 0)], pipes=[(0.0021, 0.0049)],
    silencer=1300, body=[(180, 120), (390, 200), (1100, 700)],
    knock=0.06, knock_modes=[1900, 2900, 4300, 6100],
    intake=420, rough=0.09,
    octaves=[-14, -4, 0, -1, -3, -8, -14, -25],
    whine=[(3400, 0.006)],
)
OUTBOARD = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 180)], pipes=[(0.0026, 0.0061)],
    silencer=900, body=[(140, 80), (310, 160), (900, 500)],
    knock=0.05, knock_modes=[1700, 2600, 3900],
    intake=360, rough=0.08,
    octaves=[-12, -3, 0, -1, -4, -9, -15, -26],
    whine=[(2900, 0.01)],
)

# One big cylinder that revs freely, through a short open pipe.
CROSS = Engine(
    firing=[(0, 0)], pipes=[(0.0016, 0.0037)],
    silencer=1900, body=[(210, 130), (520, 260), (1350, 800)],
    knock=0.09, knock_modes=[2200, 3300, 4800, 6500],
    intake=520, rough=0.12,
    octaves=[-16, -5, -1, 0, -1, -5, -11, -21],
)
# Four cylinders that lie opposite each other and breathe through short stubs, behind a propeller.
BOXER = Engine(
    firing=[(angle, 0) for angle in range(0, 720, 180)], pipes=[(0.0018, 0.0043)],
    silencer=1400, body=[(130, 70), (300, 150), (760, 380)],
    knock=0.07, knock_modes=[1300, 2200, 3300],
    intake=300, rough=0.12,
    octaves=[-8, -1, 0, -1, -4, -9, -15, -25],
)


def burns(engine, turns, rough, seed):
    """Time, exhaust and strength of every burn. `turns` is how many cycles of two revolutions the engine has done at each sample."""
    random = np.random.default_rng(seed)
    own = 1 + 0.1 * random.standard_normal(len(engine.firing))  # no two cylinders are alike
    for cycle in range(int(np.floor(turns[0])), int(np.ceil(turns[-1])) + 1):
        for (angle, exhaust), usual in zip(engine.firing, own):
            turn = cycle + angle / 720
            if turns[0] <= turn < turns[-1]:
                late = random.normal(0, 0.2 * rough / 60)
                strength = usual + rough * random.standard_normal()
                yield np.interp(turn + late, turns, np.arange(len(turns)) / RATE), exhaust, max(strength, 0.2)


def run(engine, turns, load, seed=1, contrast=0.3):
    """The sound for the engine's turning. Load runs from 0 (carried along by the car) to 1 (full throttle), for each sample.
    The more contrast, the duller is an engine that is carried along, and the brighter one that pulls."""
    length = len(turns) / RATE
    load = np.broadcast_to(load, turns.shape)
    flow = [np.zeros(len(turns)) for _ in engine.pipes]
    air, knocks, ticks = np.zeros(len(turns)), np.zeros(len(turns)), np.zeros(len(turns))
    random = np.random.default_rng(seed + 100)
    for time, exhaust, strength in burns(engine, turns, engine.rough * (1.3 - 0.6 * load.mean()), seed):
        place = min(int(time * RATE), len(turns) - 2)
        cycle = 1 / max((turns[place + 1] - turns[place]) * RATE, 1)
        effort = load[place]
        # The valve opens: a burst of hot gas, sharper the harder the engine works, then what the piston pushes out.
        rise = min(0.0011, 0.02 * cycle) * (1.3 - 0.9 * effort)
        t = seconds(min(0.3 * cycle, 0.05))
        burst = (t / rise) * np.exp(1 - t / rise) * (0.3 + 0.7 * effort) + 0.22 * np.sin(np.pi * t / t[-1]) ** 2
        add(flow[exhaust], time, strength * burst)
        add(air, time + 0.45 * cycle, -np.sin(np.pi * t / t[-1]) ** 2 * (0.25 + 0.75 * effort))
        click(knocks, time - 0.12 * cycle, strength * (0.45 + 0.55 * effort) * random.uniform(0.6, 1.4))
        for valve in (0.24, 0.49):
            click(ticks, time + valve * cycle, random.uniform(0.5, 1.2))

    sound = np.zeros(len(turns))
    for number, (pulses, (manifold, tail)) in enumerate(zip(flow, engine.pipes)):
        hiss = filtered(noise(length, seed + number), band(1100, 1800)) * np.maximum(pulses, 0) ** 1.5 * (0.04 + 0.03 * load)
        out = filtered(pulses + hiss, pipe(manifold, 0.5, 2600), high(70, 1))
        sound += (
            0.4 ** number
            * filtered(np.tanh(out * 0.8), lambda f: low(engine.silencer)(f) + 0.05 * low(4500, 1)(f), pipe(tail, 0.35, 900))
        )
    sound /= sound.std()
    roar = filtered(air + 0.03 * air * noise(length, seed + 9), band(engine.intake, engine.intake * 0.7), high(90))
    sound += 0.45 * load * roar / roar.std()
    sound = filtered(sound, lambda f: 1 + sum(0.6 * band(*peak)(f) for peak in engine.body), echo(0.0013, 0.35))
    struck = filtered(knocks, modes(engine.knock_modes, 0.0035), high(350))
    valves = filtered(ticks, modes([2700, 3900, 5600, 7400], 0.0012), high(1800))
    sound += sound.std() * (engine.knock * struck / struck.std() + 0.028 * valves / valves.std())
    for pitch, strength in engine.whine:
        sing = filtered(noise(length, seed + 20), bell(pitch, 9))
        sound += sound.std() * strength * load * sing / sing.std()
    brighter = 1 + contrast * (0.5 - load.mean())
    return balanced(sound, {63 * 2 ** octave: level * brighter for octave, level in enumerate(engine.octaves)})


def steady(rpm, length, seed):
    """Whole cycles at one speed, wandering a little, so that the end meets the start."""
    cycles = round(length * rpm / 120)
    t = np.arange(round(cycles * 120 / rpm * RATE)) / RATE
    return t * rpm / 120 + 0.02 * slow(len(t) / RATE, 1.2, seed)


def changing(points):
    """Cycles done by an engine whose speed runs through (second, rpm)."""
    times, speeds = zip(*points)
    t = seconds(times[-1])
    return np.cumsum(np.interp(t, times, speeds)) / 120 / RATE


def loops(name, engine, rpm, coast=-28, pull=-21):
    """The engine pushed by the car, and pulling it. Both play at once: burn falls on burn, so that neither cancels the other."""
    for kind, load, level in (("coast", 0.05, coast), ("pull", 0.85, pull)):
        save(f"engine-{name}-{kind}", run(engine, steady(rpm, 5, seed=rpm), load, seed=rpm, contrast=0.8), level)


def cut_air(length, cuts, seed, sharpness, slap=0.0):
    """Blades that pass so many times a second, a whole number of times. The sharper, the shorter is each stroke; a slap is its thump."""
    random = np.random.default_rng(seed)
    count = round(cuts * length)
    swing, thumps = np.zeros(round(length * RATE)), np.zeros(round(length * RATE))
    stroke = np.hanning(round(RATE * length / count / sharpness))
    beat = seconds(0.09)
    for i in range(count):
        strength = random.uniform(0.8, 1.1)
        add(swing, i * length / count, strength * stroke)
        add(thumps, i * length / count, strength * np.sin(2 * np.pi * 62 * beat * np.exp(-beat * 6)) * np.exp(-beat / 0.025))
    return swing, slap * thumps


def mixed(*parts):
    """Adds up (strength, sound), each brought to the same power before."""
    return sum(strength * sound / sound.std() for strength, sound in parts)


def whine(length, pitches, seed, width=7):
    """Turbines and gears: tones that waver by a few Hz."""
    return mixed(*((strength, filtered(noise(length, seed + i), bell(pitch, width))) for i, (pitch, strength) in enumerate(pitches)))


def propeller_plane(length=5.0):
    """Two blades at 2400 turns a minute, whose tips snarl. The game plays it at four fifths of its speed, at most."""
    swing, _ = cut_air(length, 100, 1, 2.2)
    rush = filtered(noise(length, 2), band(700, 900)) * (0.25 + swing) * (1 + 0.12 * slow(length, 2, 3))
    engine = run(BOXER, steady(3000, length, 5), 0.8, seed=5)
    return balanced(
        mixed((1, engine), (0.8, filtered(swing, high(60))), (0.55, rush)),
        {63: -9, 125: -1, 250: 0, 500: -2, 1000: -5, 2000: -9, 4000: -15, 8000: -24},
    )


def jet(length=6.0):
    """The roar behind, and the compressor's whine before it."""
    rumble = filtered(noise(length, 1), band(170, 260)) * (1 + 0.2 * slow(length, 7, 2))
    tear = filtered(noise(length, 3), band(900, 1500)) * (1 + 0.25 * slow(length, 18, 4))
    sing = whine(length, [(2950, 1), (4420, 0.45), (5900, 0.3)], 5)
    return balanced(mixed((1, rumble), (0.7, tear), (0.5, sing)), {
        63: -5, 125: -1, 250: 0, 500: -2, 1000: -4, 2000: -7, 4000: -10, 8000: -20,
    })


def helicopter(length=4.0):
    """Two wide blades that slap the air, a small rotor's buzz, and a turbine above both.
    The game plays it a tenth faster when it climbs, and slower when it hovers."""
    swing, slaps = cut_air(length, 14, 1, 3.6, slap=1)
    wash = (
        filtered(noise(length, 2), band(420, 700)) * (0.12 + swing)
        + 0.3 * filtered(noise(length, 3), band(1900, 2500)) * (0.05 + swing ** 2)
    )
    tail, _ = cut_air(length, 145, 4, 2)
    sing = whine(length, [(5200, 1), (7300, 0.5), (2600, 0.35)], 5)
    return balanced(mixed((1, slaps), (0.9, wash), (0.28, filtered(tail, high(120), low(1500))), (0.2, sing)),
                    {63: -3, 125: 0, 250: -1, 500: -2, 1000: -5, 2000: -9, 4000: -13, 8000: -21})


def hovercraft(length=5.0):
    """Two large fans that beat against each other, the air that they blow, and the motor somewhere below."""
    fans = [cut_air(length, cuts, seed, 1.7)[0] for seed, cuts in enumerate([176, 181.2])]
    draught = (
        filtered(noise(length, 3), band(520, 800)) * (0.5 + 0.4 * fans[0])
        + 0.55 * filtered(noise(length, 4), band(2100, 2600)) * (1 + 0.15 * slow(length, 9, 5))
    )
    engine = run(V8, steady(3840, length, 6), 0.7, seed=6)
    return balanced(
        mixed((1, draught), (0.6, filtered(fans[0] + fans[1], high(90))), (0.5, engine)),
        {63: -10, 125: -3, 250: 0, 500: -1, 1000: -3, 2000: -6, 4000: -10, 8000: -18},
    )


def starter(length, compressions, pitch, seed=3):
    """The starter motor: a geared whine that gives way at each compression."""
    t = seconds(length)
    beat = np.sin(2 * np.pi * round(compressions * length) / length * t)
    turned = 2 * np.pi * round(pitch * length) / length * t + 1.1 * beat
    whine = sum(np.sin(order * turned + order) * strength for order, strength in enumerate([1, 0.5, 0.8, 0.3, 0.35, 0.15, 0.2], 1))
    grind = filtered(noise(length, seed), band(1900, 1500))
    thump = filtered(np.maximum(-beat, 0) ** 6, high(50), low(260))
    sound = whine * (1 - 0.35 * beat) + 1.4 * grind / grind.std() * (1 - 0.5 * beat) + 2.5 * thump / thump.std()
    return filtered(sound, band(700, 900), low(5000, 1))


def once(engine, speeds, loads):
    """A sound that plays once, from (second, rpm) and (second, load). It fades out over its last third of a second."""
    turns = changing(speeds)
    t = seconds(len(turns) / RATE)[:len(turns)]
    sound = run(engine, turns, np.interp(t, *zip(*loads)))
    return sound / sound.std() * np.minimum(t / 0.01, 1) * np.clip((t[-1] - t) / 0.35, 0, 1) ** 1.5


def start(engine, idle, compressions, pitch):
    """The engine catches, revs up, and hands over to its loops."""
    caught = 0.75  # seconds
    sound = once(
        engine,
        [(0, 200), (caught, 230), (caught + 0.25, idle * 1.7), (caught + 0.8, idle * 1.15), (caught + 1.5, idle), (caught + 2.2, idle)],
        [(0, 0), (caught, 0), (caught + 0.05, 1), (caught + 0.3, 0.5), (caught + 0.7, 0.2)],
    )
    t = seconds(len(sound) / RATE)[:len(sound)]
    crank = np.zeros(len(sound))
    motor = starter(caught + 0.08, compressions, pitch)
    crank[:len(motor)] = (
        motor
        / motor.std()
        * np.clip((caught + 0.08 - t[:len(motor)]) / 0.08, 0, 1)
        * np.minimum(t[:len(motor)] / 0.015, 1)
    )
    swell = np.interp(t, [0, caught, caught + 0.06, caught + 0.4, caught + 1.1, caught + 2.2], [0.25, 0.3, 1, 0.8, 0.3, 0.12])
    return sound * swell + 0.55 * crank


def stop(engine, idle):
    return once(engine, [(0, idle), (0.12, idle), (0.5, idle * 0.3), (0.62, 60), (0.9, 1)], [(0, 0.2), (0.1, 0)])


def main():
    # The game turns no loop slower than half its speed, so engines are heard to idle faster than they do.
    for name, engine, rpm, idle, compressions, pitch, coast in [
        ("v8", V8, 1450, 1230, 14, 330, -28),
        ("diesel", DIESEL, 950, 925, 9, 240, -28),
        ("quad", QUAD, 2600, 2300, 7, 460, -30),
        ("cross", CROSS, 3000, 2600, 8, 520, -10),  # the game turns a bike at rest down to a tenth
    ]:
        loops(name, engine, rpm, coast)
        ending = "" if name == "v8" else f"-{name}"
        save(f"engine-start{ending}", start(engine, idle, compressions, pitch), peak=0.75)
        save(f"engine-stop{ending}", stop(engine, idle), peak=0.55)
    # The camera stands far behind the truck and the ladder, and close behind a quad.
    for name, engine, rpm, *levels in [
        ("van", VAN, 1250, -26.5),
        ("five", FIVE, 1000, -24, -19),
        ("heavy", HEAVY, 850, -27.5, -20),
        ("six", SIX, 1500),
        ("twin", TWIN, 2300, -32),
    ]:
        loops(name, engine, rpm, *levels)
    # A boat's single loop is heard slower, down to a third: it is recorded at full revs.
    for name, engine, rpm in [("outboard", OUTBOARD, 4600), ("marine", DIESEL, 2300),
                              ("dinghy", TWIN, 4900), ("fireboat", HEAVY, 2000), ("rescue", FIVE, 2600)]:
        save(f"engine-{name}", run(engine, steady(rpm, 5, seed=rpm), 0.75, seed=rpm), -19)
    for name, sound in [("hover", hovercraft()), ("airplane", propeller_plane()), ("jet", jet()), ("helicopter", helicopter())]:
        save(f"engine-{name}", sound, -19)
    save("starter", starter(1.5, 12, 310), level=-21)
    save("vroom", once(V8, [(0, 900), (0.1, 1000), (0.5, 4700), (0.75, 4900), (1.5, 1700), (2.1, 850)],
                       [(0, 0.2), (0.08, 1), (0.7, 1), (0.8, 0), (2, 0.2)]), peak=0.5)


if __name__ == "__main__":
    main()
