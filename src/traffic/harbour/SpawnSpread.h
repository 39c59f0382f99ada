#pragma once

#include <vector>

namespace Trevalo::Traffic
{
/// Shares cars among the chains if there are fewer cars than points, in proportion to each chain's points. The longest chains have to come
/// first.
std::vector<int> ShareCars(const std::vector<int>& pointCounts, int cars);

/// Indices of `cars` points of a chain, far apart.
std::vector<int> SpreadOver(int pointCount, int cars);
}
