#pragma once

#include "engine/math/Color.h"
#include "engine/object/Component.h"

namespace engine
{
class Mesh;
class MeshRenderer;
}

namespace Trevalo
{
/// A mesh over the screen that darkens what is behind it.
class Dimmer : public engine::Component
{
public:
    float animationTime = 0.25f;
    std::vector<engine::Color> colorsDimm; ///< one for each vertex; the last serves the rest
    std::vector<engine::Color> colorsTransparent;

    engine::Event<Dimmer&> DimmerEnabled;  ///< it has become dark
    engine::Event<Dimmer&> DimmerDisabled; ///< it has faded out

    static void Describe(engine::Fields<Dimmer>& fields);

    void EnableDimm() { FadeTo(true); }
    void DisableDimm() { FadeTo(false); }
    /// Whether it is dark or fading in.
    bool IsDimming() const { return isOn; }

protected:
    void OnCreate() override;

private:
    void FadeTo(bool dark);
    engine::Routine Fade(bool dark);

    engine::Handle<engine::MeshRenderer> renderer;
    bool isOn = false;
};
}
