#pragma once

#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

namespace Trevalo
{
/// Draws one page of the marks, in world coordinates wherever its object is.
class SkidmarksPage : public engine::Renderer
{
public:
    bool updated = false; ///< its sections have changed since they were drawn

    engine::Mesh& Marks() { return *mesh; }
    std::shared_ptr<engine::Mesh> DrawnMesh() const override { return mesh; }
    engine::Matrix4 DrawnPose() const override { return {}; }

private:
    const std::shared_ptr<engine::Mesh> mesh = std::make_shared<engine::Mesh>();
};
}
