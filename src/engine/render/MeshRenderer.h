#pragma once

#include "Renderer.h"

namespace engine
{
/// Shows a mesh where its object stands.
class MeshRenderer : public Renderer
{
public:
    static void Describe(Fields<MeshRenderer>& fields);

    const std::shared_ptr<engine::Mesh>& SharedMesh() const { return mesh; }
    void SetSharedMesh(std::shared_ptr<engine::Mesh> value);
    /// A copy that only this renderer uses, made on first use: denting one car leaves the others whole.
    engine::Mesh& Mesh();

    std::shared_ptr<engine::Mesh> DrawnMesh() const override { return mesh; }

private:
    std::shared_ptr<engine::Mesh> mesh;
    bool ownMesh = false;
};
}
