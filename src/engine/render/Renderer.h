#pragma once

#include "Material.h"
#include "engine/math/Bounds.h"
#include "engine/object/Component.h"

#include <memory>
#include <vector>

namespace engine
{
class Mesh;

/// Base of everything that shows a mesh: models, sprites, texts, particles.
class Renderer : public Component
{
public:
    bool castsShadows = true;
    bool receivesShadows = true;
    int lightmapIndex = -1; ///< −1: none
    /// Values for this renderer alone, which override those of its materials.
    Properties perDraw;

    static void Describe(Fields<Renderer>& fields);

    /// One for each submesh; the last one also serves any further submeshes. A change to a material shows on all renderers that share it.
    const std::vector<std::shared_ptr<engine::Material>>& SharedMaterials() const { return materials; }
    void SetSharedMaterials(std::vector<std::shared_ptr<engine::Material>> value);
    /// The first one, or none.
    std::shared_ptr<engine::Material> SharedMaterial() const;
    void SetSharedMaterial(std::shared_ptr<engine::Material> value);
    /// The first one as a copy that only this renderer uses, made on first use.
    engine::Material& Material();

    /// The mesh to draw, in the space of DrawnPose(); null for nothing.
    virtual std::shared_ptr<engine::Mesh> DrawnMesh() const = 0;
    virtual Matrix4 DrawnPose() const { return Object().LocalToWorld(); }

    /// From the current pose and mesh, even while the renderer is disabled.
    Bounds WorldBounds() const;

    /// Whether a camera saw it in the last frame.
    bool IsVisible() const { return visible; }

private:
    friend class Visibility;

    std::vector<std::shared_ptr<engine::Material>> materials;
    bool ownMaterial = false;
    bool visible = false;
};
}
