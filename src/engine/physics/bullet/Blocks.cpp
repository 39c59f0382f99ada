#include "Blocks.h"

#include <algorithm>
#include <map>
#include <set>
#include <tuple>
#include <utility>

namespace engine
{
namespace
{
/// Union-find: the point that represents the whole block to which a point belongs.
int BlockOf(std::vector<int>& links, int point)
{
    while (links[point] != point)
        point = links[point] = links[links[point]];
    return point;
}

/// Every edge has a second triangle on its other side.
bool IsClosed(const std::vector<int>& corners)
{
    std::vector<std::pair<int, int>> edges, turned;
    for (std::size_t i = 0; i < corners.size(); ++i)
    {
        const int from = corners[i], to = corners[i % 3 == 2 ? i - 2 : i + 1];
        edges.emplace_back(from, to);
        turned.emplace_back(to, from);
    }
    std::sort(edges.begin(), edges.end());
    std::sort(turned.begin(), turned.end());
    return edges == turned;
}

/// No corner lies in front of any triangle, and some lie behind: a flat sheet with two sides has no inside.
bool IsConvex(const Triangles& mesh, const std::vector<int>& corners)
{
    constexpr float dent = 0.03f; // metres; smaller dents are ignored
    float deepest = 0;
    for (std::size_t i = 0; i < corners.size(); i += 3)
    {
        const Vector3 &a = mesh.points[corners[i]], &b = mesh.points[corners[i + 1]], &c = mesh.points[corners[i + 2]];
        const Vector3 front = Normalized(Cross(b - a, c - a));
        for (const int corner : corners)
        {
            const float height = Dot(front, mesh.points[corner] - a);
            if (height > dent)
                return false;
            deepest = std::min(deepest, height);
        }
    }
    return deepest < -dent;
}
}

Blocks TakeApart(Triangles mesh)
{
    // Merges vertices at the same position: a mesh has one per face that meets there.
    std::map<std::tuple<float, float, float>, int> places;
    std::vector<int> same, links;
    for (const Vector3& point : mesh.points)
    {
        const int next = int(links.size());
        same.push_back(places.try_emplace({point.x, point.y, point.z}, next).first->second);
        links.push_back(next);
    }
    for (std::size_t i = 0; i < mesh.corners.size(); ++i)
        links[BlockOf(links, same[mesh.corners[i]])] = BlockOf(links, same[mesh.corners[i - i % 3]]);
    std::map<int, std::vector<int>> blocks;
    for (const int corner : mesh.corners)
        blocks[BlockOf(links, same[corner])].push_back(same[corner]);

    Blocks made;
    for (const auto& [first, corners] : blocks)
        if (IsClosed(corners) && IsConvex(mesh, corners))
        {
            std::vector<Vector3>& solid = made.solids.emplace_back();
            for (const int corner : std::set<int>(corners.begin(), corners.end()))
                solid.push_back(mesh.points[corner]);
        }
        else
            made.skin.corners.insert(made.skin.corners.end(), corners.begin(), corners.end());
    made.skin.points = std::move(mesh.points);
    return made;
}
}
