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
/// How a part yields to a hit.
struct DentSettings
{
    float radius = 0.5f; ///< metres around the place that is hit
    float noise = 0.005f;
    float most = 0.5f; ///< metres from a vertex's original position; 0: no limit

    static void Describe(engine::Fields<DentSettings>& fields);
};

/// A random direction, the same for all points at one place: otherwise a surface would tear open along its edges.
engine::Vector3 Jitter(const engine::Vector3& place);

/// The original vertices of a mesh, which hits push in and repairs restore. All in the mesh's local space.
class Dents
{
public:
    Dents() = default;
    explicit Dents(std::vector<engine::Vector3> made) : made(std::move(made)) {}

    const std::vector<engine::Vector3>& Made() const { return made; }

    /// Pushes the vertices around a place, at its centre by all of `push`. Returns false if there are none.
    bool Push(std::vector<engine::Vector3>& points, const engine::Vector3& place, const engine::Vector3& push,
              const DentSettings& settings) const;
    /// Moves the vertices back by a fraction of the way. Returns true once all are nearly back.
    bool Restore(std::vector<engine::Vector3>& points, float share, float near) const;
    bool IsNear(const std::vector<engine::Vector3>& points, const engine::Vector3& place, float radius) const;

    /// The same on a renderer's mesh, with new normals where something moved. Each push creates a new mesh, so that a rewind can put back
    /// the previous one.
    bool Push(engine::MeshRenderer& shown, const engine::Vector3& place, const engine::Vector3& push, const DentSettings& settings) const;
    bool Restore(engine::MeshRenderer& shown, float share, float near) const;

private:
    static void Shape(engine::Mesh& mesh, const std::vector<engine::Vector3>& points);

    std::vector<engine::Vector3> made;
};
}
