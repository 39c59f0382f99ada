"""Reads the missions' texts: NN.txt beside this. docs/missions.md tells what stands in them."""
from pathlib import Path

HERE = Path(__file__).parent


def read_missions():
    """{number: [(word, rest of its line), …]}"""
    missions = {}
    for path in sorted(HERE.glob("[0-9][0-9].txt")):
        lines = [line.split("#")[0].strip() for line in path.read_text().splitlines()]
        missions[int(path.stem)] = [(line.split()[0], line.partition(" ")[2].strip()) for line in lines if line]
    return missions
