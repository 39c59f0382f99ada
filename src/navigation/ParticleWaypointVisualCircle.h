/*
 * Declares a waypoint visual of fixed size that shows its state by swapping particle systems
 * instead of tinting a material. Position goes straight to the object, while colour works as a
 * switch between the rings.
 */
#pragma once

#include "ParticleWaypointVisual.h"

namespace engine
{
class ParticleSystem;
}

namespace Trevalo
{
/// A ring that always faces the camera: green if it is the next one, else yellow.
class ParticleWaypointVisualCircle : public WaypointVisual
{
public:
    std::vector<engine::Handle<engine::ParticleSystem>> particles; ///< the yellow rings, then the green ones
    engine::Color defaultColor{1, 0.92156863f, 0.015686275f, 1};
    bool allowColorChanges = false;

    static void Describe(engine::Fields<ParticleWaypointVisualCircle>& fields);

    engine::Vector3 Size() const override { return engine::Vector3::One(); }
    // The requested size is ignored and the scale put back to 1, so callers can't stretch the
    // ring; its width is set by SetRingWidth.
    void SetSize(const engine::Vector3&) override { Object().SetLocalScale(engine::Vector3::One()); }
    void SetPosition(const engine::Vector3& value) override { Object().SetPosition(value); }
    float Visibility() const override { return visibility; }
    void SetVisibility(float value) override;
    engine::Color Color() const override { return color; }
    void SetColor(const engine::Color& value) override;
    engine::Color DefaultColor() const override { return defaultColor; }
    void Show(bool shown) override;

    void SetRingWidth(float metres);

protected:
    void OnCreate() override;

private:
    void SetReached(bool reached);

    // The last colour set, even if it matched neither ring.
    engine::Color color;
    float visibility = 1;
};
}
