/*
 * Works out how many cars each chain of points gets and at which of its points they start.
 */
#include "SpawnSpread.h"

#include <cmath>
#include <numeric>

namespace Trevalo::Traffic
{
std::vector<int> ShareCars(const std::vector<int>& pointCounts, int cars)
{
    const int all = std::accumulate(pointCounts.begin(), pointCounts.end(), 0);
    std::vector<int> shares(pointCounts.size());
    int rest = cars;
    // Rounds down, so some cars may be left over: 4 cars for {5, 3, 2} points give {2, 1, 0}.
    for (std::size_t i = 0; i < shares.size() && rest >= 1; ++i)
        rest -= shares[i] = int(float(pointCounts[i]) / float(all) * float(cars));
    // The cars left over go one each to the first chains, here {3, 1, 0}.
    for (std::size_t i = 0; i < shares.size() && int(i) < rest; ++i)
        ++shares[i];
    return shares;
}

std::vector<int> SpreadOver(int pointCount, int cars)
{
    std::vector<int> places;
    for (float at = 0; cars > 0; at += float(pointCount) / float(cars))
    {
        // Halves round to the even number by default: 4 cars on 10 points fall on 0, 2.5, 5 and
        // 7.5, so on points 0, 2, 5 and 8.
        const int place = int(std::nearbyint(at));
        if (place >= pointCount)
            break;
        // With more cars than points the steps are shorter than 1, and a point found twice is
        // taken once.
        if (places.empty() || place != places.back())
            places.push_back(place);
    }
    return places;
}
}
