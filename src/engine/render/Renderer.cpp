/*
 * Manages a renderer's material list and computes its bounds in the world. Materials are shared
 * until Material() is called, which puts a private copy in first place; ownMaterial remembers
 * that, and both setters reset it.
 */
#include "Renderer.h"

#include "Mesh.h"

namespace engine
{
void Renderer::Describe(Fields<Renderer>& fields)
{
    // Going through the setter, unlike the plain fields below, also resets ownMaterial.
    fields.Add("materials", &Renderer::SharedMaterials, &Renderer::SetSharedMaterials)
        .Add<&Renderer::castsShadows, &Renderer::receivesShadows, &Renderer::lightmapIndex>();
}

void Renderer::SetSharedMaterials(std::vector<std::shared_ptr<engine::Material>> value)
{
    materials = std::move(value);
    ownMaterial = false;
}

std::shared_ptr<engine::Material> Renderer::SharedMaterial() const { return materials.empty() ? nullptr : materials.front(); }

void Renderer::SetSharedMaterial(std::shared_ptr<engine::Material> value)
{
    // Makes room for a first material in an empty list and leaves further ones alone.
    materials.resize(std::max<std::size_t>(materials.size(), 1));
    materials.front() = std::move(value);
    ownMaterial = false;
}

engine::Material& Renderer::Material()
{
    if (!ownMaterial)
    {
        const std::shared_ptr<engine::Material> shared = SharedMaterial();
        SetSharedMaterial(shared ? shared->Copy() : std::make_shared<engine::Material>("Standard"));
        // Must follow SetSharedMaterial, which clears the flag; otherwise each call would copy
        // again.
        ownMaterial = true;
    }
    return *materials.front();
}

Bounds Renderer::WorldBounds() const
{
    const std::shared_ptr<Mesh> mesh = DrawnMesh();
    // Without a mesh, the bounds hold just the renderer's position.
    return mesh ? DrawnPose().Box(mesh->LocalBounds()) : Bounds{Position(), {}};
}
}
