#pragma once

#include "Renderer.h"

namespace engine
{
/// Shows a mesh whose vertices follow bones: scene objects that code or clips move.
class SkinnedMeshRenderer : public Renderer
{
public:
    std::shared_ptr<engine::Mesh> mesh; ///< with weights and bind poses
    std::vector<Handle<SceneObject>> bones;

    static void Describe(Fields<SkinnedMeshRenderer>& fields);

    /// The mesh in the bones' present pose, in world space.
    std::shared_ptr<engine::Mesh> DrawnMesh() const override;
    Matrix4 DrawnPose() const override { return {}; }

private:
    bool IsPosed() const;

    mutable std::shared_ptr<engine::Mesh> posed;
    mutable std::vector<unsigned> poseVersions; ///< of the mesh and the bones, when `posed` was made
};
}
