#pragma once

#include "engine/object/Component.h"

#include <array>
#include <memory>

namespace engine
{
class Camera;
class Material;
class Mesh;
class MeshRenderer;
}

namespace Trevalo
{
enum class CabinMirror
{
    Left = 0,
    Right = 1,
    Middle = 2,
};
void Describe(engine::Names<CabinMirror>& names);

/// The glass of a cabin mirror: shows its camera's picture, flipped left to right. The mirrors take turns, one per frame. Where rendering
/// to a texture is too slow, they stay painted.
class MirrorGlass : public engine::Component
{
public:
    CabinMirror mirror = CabinMirror::Middle;
    float width = 0.236f, height = 0.054f; ///< metres
    int pixels = 320;
    float corners = 6; ///< 2: round, 6: a rectangle with soft corners

    static void Describe(engine::Fields<MirrorGlass>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    std::shared_ptr<engine::Mesh> Shape() const;

    std::array<std::shared_ptr<engine::Material>, 2> pictures;
    engine::Handle<engine::Camera> camera;
    engine::Handle<engine::MeshRenderer> glass;
    int drawn = 0;
};
}
