#pragma once

#include "engine/object/Fields.h"

#include <vector>

namespace engine
{
class Mesh;
class MeshRenderer;
}

namespace Trevalo
{
/// How a part gives way to what hits it.
struct DentSettings
{
    float radius = 0.5f; ///< metres around the place that is hit
    float noise = 0.005f;
    float most = 0.5f; ///< from where a point was made; 0: any way

    static void Describe(engine::Fields<DentSettings>& fields);
};

/// The points of a mesh as it was made, and how they are pushed in and come back. All in the mesh's own space.
class Dents
{
public:
    Dents() = default;
    explicit Dents(std::vector<engine::Vector3> made) : made(std::move(made)) {}

    const std::vector<engine::Vector3>& Made() const { return made; }

    /// Pushes what lies around a place, its middle by all of `push`. False when nothing does.
    bool Push(std::vector<engine::Vector3>& points, const engine::Vector3& place, const engine::Vector3& push,
              const DentSettings& settings) const;
    /// By a share of the way. True when all are as good as back.
    bool Restore(std::vector<engine::Vector3>& points, float share, float near) const;
    bool IsNear(const std::vector<engine::Vector3>& points, const engine::Vector3& place, float radius) const;

    /// The same on a mesh, whose light follows where something moved. Each push makes a new one: who has kept the last can
    /// put it back.
    bool Push(engine::MeshRenderer& shown, const engine::Vector3& place, const engine::Vector3& push, const DentSettings& settings) const;
    bool Restore(engine::MeshRenderer& shown, float share, float near) const;

private:
    static void Shape(engine::Mesh& mesh, const std::vector<engine::Vector3>& points);

    std::vector<engine::Vector3> made;
};
}
