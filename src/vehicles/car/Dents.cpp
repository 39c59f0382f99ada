/*
 * Moves vertices away from their undamaged places and back again. A Dents object keeps those
 * places in made and never changes them; the current points belong to the caller or to the shown
 * mesh. The versions of Push and Restore for a renderer wrap those for plain points and leave the
 * mesh and its normals to Shape.
 */
#include "Dents.h"

#include "engine/math/Approach.h"
#include "engine/render/Mesh.h"
#include "engine/render/MeshRenderer.h"

#include <bit>

using namespace engine;

namespace Trevalo
{
// Derives a direction from the place alone, so vertices that share a place, as at the seams of a
// mesh, move together and leave no gap.
Vector3 Jitter(const Vector3& place)
{
    std::uint32_t hash = 2166136261u;
    // Adding 0.0f turns -0 into +0; the two are equal but differ in their bits, and would give
    // different directions.
    for (int i = 0; i < 3; ++i)
        hash = (hash ^ std::bit_cast<std::uint32_t>(place[i] + 0.0f)) * 16777619u;
    const auto next = [&] {
        hash = hash * 1664525u + 1013904223u;
        // The upper 24 bits divided by 2^23 give 0 to just under 2, hence a number from -1 to just
        // under 1.
        return float(hash >> 8) / float(1 << 23) - 1;
    };
    return Normalized(Vector3{next(), next(), next()});
}

void DentSettings::Describe(Fields<DentSettings>& fields)
{
    fields.Add<&DentSettings::radius, &DentSettings::noise, &DentSettings::most>();
}

bool Dents::Push(std::vector<Vector3>& points, const Vector3& place, const Vector3& push, const DentSettings& settings) const
{
    bool moved = false;
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        const float distance = Distance(points[i], place);
        if (distance >= settings.radius)
            continue;
        // The push fades with distance: with a radius of 0.5, a point 0.1 away gets 80% of it. The
        // way is counted from the undamaged place, so the limit below holds for all hits together;
        // a limit of 0 or less means none.
        Vector3 way = points[i] + push * (1 - distance / settings.radius) + Jitter(made[i]) * settings.noise - made[i];
        if (const float length = Length(way); settings.most > 0 && length > settings.most)
            way = way * (settings.most / length);
        points[i] = made[i] + way;
        moved = true;
    }
    return moved;
}

bool Dents::Restore(std::vector<Vector3>& points, float share, float near) const
{
    bool isWhole = true;
    for (std::size_t i = 0; i < points.size(); ++i)
    {
        // Takes a share of what remains, so with small shares a point only creeps closer; near
        // decides when it counts as whole.
        points[i] = Lerp(points[i], made[i], share);
        isWhole &= Distance(points[i], made[i]) < near;
    }
    return isWhole;
}

bool Dents::IsNear(const std::vector<Vector3>& points, const Vector3& place, float radius) const
{
    return std::ranges::any_of(points, [&](const Vector3& point) { return SquaredLength(point - place) < radius * radius; });
}

void Dents::Shape(Mesh& mesh, const std::vector<Vector3>& points)
{
    std::vector<Vector3> normals = mesh.Normals();
    std::vector<char> moved(points.size());
    // Has to run before SetVertices, as it compares the new points with the mesh's old ones. Only
    // the normals of moved vertices are cleared and rebuilt; the others keep theirs.
    for (std::size_t i = 0; i < points.size(); ++i)
        if ((moved[i] = points[i] != mesh.Vertices()[i]) && !normals.empty())
            normals[i] = {};
    mesh.SetVertices(points);
    if (normals.empty())
        return;
    for (std::size_t part = 0; part < mesh.SubmeshCount(); ++part)
    {
        const Mesh::Indices& corners = mesh.Triangles(part);
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3)
        {
            const std::uint32_t a = corners[i], b = corners[i + 1], c = corners[i + 2];
            if (!moved[a] && !moved[b] && !moved[c])
                continue;
            // Left unnormalized: its length is twice the triangle's area, so large triangles weigh
            // more in the sum.
            const Vector3 facing = Cross(points[b] - points[a], points[c] - points[a]);
            for (const std::uint32_t corner : {a, b, c})
                if (moved[corner])
                    normals[corner] += facing;
        }
    }
    for (std::size_t i = 0; i < points.size(); ++i)
        if (moved[i])
            normals[i] = Normalized(normals[i]);
    mesh.SetNormals(normals);
}

bool Dents::Push(MeshRenderer& shown, const Vector3& place, const Vector3& push, const DentSettings& settings) const
{
    std::vector<Vector3> points = shown.SharedMesh()->Vertices();
    // A mesh with another number of vertices doesn't fit the stored places and is left alone.
    if (points.size() != made.size() || !Push(points, place, push, settings))
        return false;
    // A copy, so that other renderers sharing the mesh aren't dented along with this one.
    const std::shared_ptr<Mesh> dented = shown.SharedMesh()->Copy();
    Shape(*dented, points);
    shown.SetSharedMesh(dented);
    return true;
}

bool Dents::Restore(MeshRenderer& shown, float share, float near) const
{
    std::vector<Vector3> points = shown.SharedMesh()->Vertices();
    // Reports a mesh that doesn't fit as whole too; otherwise a repair waiting for it would never
    // end.
    if (points == made || points.size() != made.size())
        return true;
    const bool isWhole = Restore(points, share, near);
    Shape(shown.Mesh(), points);
    return isWhole;
}
}
