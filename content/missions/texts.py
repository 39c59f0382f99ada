"""Reads the missions' texts: NN.txt beside this. docs/missions.md tells what stands in them."""
from pathlib import Path

from scripts import FLEET

HERE = Path(__file__).parent
# Coins that all vehicles but the first cost. A vehicle's missions bring the next one.
PRICES = [vehicle["price"] for vehicle in FLEET[1:]]


def next_price(vehicle):
    """What the missions of this vehicle, by its place, are to bring."""
    return max(PRICES[:vehicle + 1])


def coins(number):
    """What each one in a mission is worth: a vehicle's five missions hold a fifth of the next one's price, in coins that are all the same."""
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
