#pragma once

#include "WaypointVisual.h"
#include "engine/math/Bounds.h"

namespace engine
{
class Renderer;
}

namespace Trevalo
{
/// A target made of meshes that fade and change colour together.
class ParticleWaypointVisual : public WaypointVisual
{
public:
    std::vector<engine::Handle<engine::Renderer>> renderers; ///< those that fade; defaults to all below the object
    engine::Color defaultColor{0, 0, 0, 0};                  ///< defaults to that of the first material
    bool allowColorChanges = false;
    bool overrideDefaultMaterialColor = false;
    std::string materialColorPorperty = "_TintColor";

    static void Describe(engine::Fields<ParticleWaypointVisual>& fields);

    engine::Vector3 Size() const override;
    void SetSize(const engine::Vector3& value) override { StretchTo(value); }
    void SetPosition(const engine::Vector3& value) override;
    float Visibility() const override { return visibility; }
    void SetVisibility(float value) override;
    engine::Color Color() const override { return color; }
    void SetColor(const engine::Color& value) override;
    engine::Color DefaultColor() const override { return defaultColor; }

protected:
    void OnCreate() override;
    void InitMaterials();
    /// An axis without size keeps its scale.
    void StretchTo(const engine::Vector3& value);

    engine::Bounds startingBounds; ///< at scale 1

private:
    void Tint(std::size_t renderer, const engine::Color& rgb, float alpha);

    std::vector<engine::Color> defaultColors; ///< of each renderer
    engine::Color color{0, 0, 0, 0};
    float visibility = 1;
};
}
