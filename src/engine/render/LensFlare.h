/*
 * Declares a renderer that makes its own mesh from a few values.
 */
#pragma once

#include "Renderer.h"

namespace engine
{
/// The glow around a lamp.
class LensFlare : public Renderer
{
public:
    float brightness = 1;
    float size = 1.5f; ///< metres
    engine::Color color;

    static void Describe(Fields<LensFlare>& fields);
    std::shared_ptr<engine::Mesh> DrawnMesh() const override;

protected:
    void OnStart() override;

private:
    // These are mutable because DrawnMesh is const, yet builds the mesh and notes its values.
    mutable std::shared_ptr<engine::Mesh> mesh;
    mutable engine::Color drawnColor;
    mutable float drawnSize = 0;
};
}
