/*
 * Draws large triangles into a coarse grid of cells and tells whether a box lies wholly behind
 * them. Begin stores the matrix and empties the grid, Add clips each triangle and hands it to
 * Fill, and Hides compares a box with the cells it covers. Begin has to come before Add, since the
 * grid has no cells until then. Depth is kept as nearness, so the larger value is the closer one.
 */
#include "Occlusion.h"

#include "Mesh.h"

#include <algorithm>
#include <cmath>

namespace engine
{
namespace
{
constexpr float smallestFace = 3;   ///< square metres
constexpr float shortestWay = 0.2f; ///< metres ahead; anything nearer is clipped
}

std::vector<Vector3> Occlusion::LargeFaces(const Mesh& mesh)
{
    std::vector<Vector3> faces;
    for (std::size_t i = 0; i < mesh.SubmeshCount(); ++i)
        for (auto corners = std::span(mesh.Triangles(i)); corners.size() >= 3; corners = corners.subspan(3))
        {
            const Vector3 &a = mesh.Vertices()[corners[0]], &b = mesh.Vertices()[corners[1]], &c = mesh.Vertices()[corners[2]];
            // The cross product gives the area of a parallelogram, hence the half. Corners are
            // measured as the mesh stores them, before any pose scales them.
            if (Length(Cross(b - a, c - a)) / 2 >= smallestFace)
                faces.insert(faces.end(), {a, b, c});
        }
    return faces;
}

void Occlusion::Begin(const Matrix4& worldToClip)
{
    toClip = worldToClip;
    nearest.assign(width * height, 0);
    isEmpty = true;
}

Occlusion::Corner Occlusion::Place(const Vector4& clip)
{
    // Needs a positive w, which both callers ensure with shortestWay. An x of -1 lands at 0 and 1
    // at 256.
    const float nearness = 1 / clip.w;
    return {(clip.x * nearness + 1) * (width / 2.0f), (clip.y * nearness + 1) * (height / 2.0f), nearness};
}

void Occlusion::Add(const Matrix4& pose, std::span<const Vector3> faces)
{
    const Matrix4 all = toClip * pose;
    for (; faces.size() >= 3; faces = faces.subspan(3))
    {
        const std::array<Vector4, 3> face{all * Vector4{faces[0].x, faces[0].y, faces[0].z, 1},
                                          all * Vector4{faces[1].x, faces[1].y, faces[1].z, 1},
                                          all * Vector4{faces[2].x, faces[2].y, faces[2].z, 1}};
        // Cutting a triangle with one plane leaves at most four corners, in their old order, so
        // the direction in which they run survives for Fill.
        std::array<Corner, 4> ahead;
        std::size_t count = 0;
        for (std::size_t i = 0; i < 3; ++i)
        {
            const Vector4 &from = face[i], &to = face[(i + 1) % 3];
            if (from.w >= shortestWay)
                ahead[count++] = Place(from);
            // The edge crosses the near limit, so the cut replaces the end that is too close. From
            // w 1.2 to -0.8 the factor is (0.2 - 1.2) / (-0.8 - 1.2) = 0.5, which gives w 0.2.
            if ((from.w >= shortestWay) != (to.w >= shortestWay))
                ahead[count++] = Place(from + (to - from) * ((shortestWay - from.w) / (to.w - from.w)));
        }
        for (std::size_t i = 2; i < count; ++i)
            Fill(ahead[0], ahead[i - 1], ahead[i]);
    }
}

void Occlusion::Fill(const Corner& a, const Corner& b, const Corner& c)
{
    // Front faces run clockwise; the others hide nothing.
    const float turn = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    // The value is twice the signed area in cells, so this also drops slivers below a quarter of a
    // cell and keeps the divisions by it well away from 0.
    if (turn > -0.5f)
        return;
    // Change of nearness for one cell to the right, and below for one cell up; both are constant
    // across a flat face.
    const float right = ((b.nearness - a.nearness) * (c.y - a.y) - (c.nearness - a.nearness) * (b.y - a.y)) / turn;
    const float up = ((c.nearness - a.nearness) * (b.x - a.x) - (b.nearness - a.nearness) * (c.x - a.x)) / turn;
    // Half a step of each slope is taken off, so a cell stores the least nearness the plane has
    // anywhere in it. Slopes of 0.01 and -0.02 take off 0.015.
    const float farthest = a.nearness - (std::abs(right) + std::abs(up)) / 2; // in a cell around the first corner
    const auto cell = [](float at, int end) {
        // For 2.5 this gives 2, for 2.6 it gives 3. Used for both start and excluded end, it lets
        // faces that share an edge meet without a gap or an overlap.
        return int(std::clamp(std::ceil(at - 0.5f), 0.0f, float(end)));
    }; // the first whose middle lies beyond
    const int top = cell(std::max({a.y, b.y, c.y}), height);
    for (int y = cell(std::min({a.y, b.y, c.y}), height); y < top; ++y)
    {
        const float middle = float(y) + 0.5f;
        float begin = INFINITY, end = -INFINITY;
        // Comparing both ends with the same <= skips level edges, which would divide by 0. If no
        // edge crosses the row, begin and end stay infinite and the loop below does nothing.
        for (const auto& [from, to] : {std::pair(&a, &b), {&b, &c}, {&c, &a}})
            if ((from->y <= middle) != (to->y <= middle))
            {
                const float x = from->x + (to->x - from->x) * ((middle - from->y) / (to->y - from->y));
                begin = std::min(begin, x);
                end = std::max(end, x);
            }
        const int last = cell(end, width);
        float* row = &nearest[std::size_t(y) * width];
        const float atLeft = farthest + (middle - a.y) * up + (0.5f - a.x) * right;
        for (int x = cell(begin, width); x < last; ++x)
            row[x] = std::max(row[x], atLeft + float(x) * right);
    }
    isEmpty = false;
}

bool Occlusion::Hides(const Bounds& box) const
{
    if (isEmpty)
        return false;
    float left = INFINITY, right = -INFINITY, bottom = INFINITY, top = -INFINITY, nearness = 0;
    for (const float x : {-1.0f, 1.0f})
        for (const float y : {-1.0f, 1.0f})
            for (const float z : {-1.0f, 1.0f})
            {
                const Vector3 at = box.center + Scale(box.extents, {x, y, z});
                const Vector4 clip = toClip * Vector4{at.x, at.y, at.z, 1};
                // A corner this close or behind the camera has no usable place in the picture, so
                // the box counts as visible.
                if (clip.w < shortestWay)
                    return false;
                const Corner corner = Place(clip);
                left = std::min(left, corner.x), right = std::max(right, corner.x);
                bottom = std::min(bottom, corner.y), top = std::max(top, corner.y);
                // The box is judged by its closest corner alone, as if all of it were that near.
                nearness = std::max(nearness, corner.nearness);
            }
    // One cell more on each side: a wall may end within the last one.
    const auto cell = [](float at, int end) { return std::size_t(std::clamp(at, 0.0f, float(end))); };
    const std::size_t begin = cell(left - 1, width), end = cell(right + 2, width), last = cell(top + 2, height);
    for (std::size_t y = cell(bottom - 1, height); y < last; ++y)
        for (std::size_t x = begin; x < end; ++x)
            if (nearest[y * width + x] <= nearness)
                return false;
    return true;
}
}
