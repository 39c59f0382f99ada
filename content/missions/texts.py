"""Reads the missions' texts: NN.txt beside this. docs/missions.md tells what stands in them."""
from pathlib import Path

from scripts import FLEET

HERE = Path(__file__).parent
# The prices of all vehicles but the first. A vehicle's missions pay for the next one.
PRICES = [vehicle["price"] for vehicle in FLEET[1:]]


def next_price(vehicle):
    """Coins that the missions of this vehicle, by its index, have to bring."""
    return max(PRICES[:vehicle + 1])


def coins(number):
    """The coins of a mission, by value. A vehicle's five missions hold a fifth of the next one's price, in coins of one kind."""
    vehicle, mission = divmod(number - 1, 5)
    worth = next_price(vehicle) // 5
    each = next(each for each in (200, 20, 5) if worth % each == 0 and worth >= 10 * each)
    count = worth // each
    return [each] * (count * (mission + 1) // 5 - count * mission // 5)


def read_missions():
    """{number: [(word, rest of its line), …]}"""
    missions = {}
    for path in sorted(HERE.glob("[0-9][0-9].txt")):
        lines = [line.split("#")[0].strip() for line in path.read_text().splitlines()]
        missions[int(path.stem)] = [(line.split()[0], line.partition(" ")[2].strip()) for line in lines if line]
    return missions
