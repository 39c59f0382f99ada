#pragma once

#include <vector>

namespace Trevalo::Traffic
{
/// How many of too few cars each chain gets, by its number of free points; the longest chains come first.
std::vector<int> ShareCars(const std::vector<int>& pointCounts, int cars);

/// So many of a chain's points, far apart.
std::vector<int> SpreadOver(int pointCount, int cars);
}
