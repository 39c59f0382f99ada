#pragma once

#include "FloatingBox.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// A scenery's open water. The top of its collider is the water level; three waves sway whatever floats.
class WaterSurface : public engine::Component
{
public:
    float waveFreq1 = 0;
    float waveXMotion1 = 0.08f;
    float waveYMotion1 = 0.015f;
    float waveFreq2 = 1.3f;
    float waveXMotion2 = 0.025f;
    float waveYMotion2 = 0.1f;
    float waveFreq3 = 0.3f;
    float waveXMotion3 = 0.125f;
    float waveYMotion3 = 0.03f;
    float swell = 1;         ///< height of the visible waves, relative to a calm day
    int waterDragFactor = 8; ///< drag relative to air

    static void Describe(engine::Fields<WaterSurface>& fields);
    /// Null on dry land.
    static engine::Handle<WaterSurface> Instance();

    float Level() const;
    /// Raises the water and its visible surface by `metres` above their original level.
    void Rise(float metres);
    /// How far the waves shift the point of lift; `time` in seconds.
    engine::Vector3 Sway(float time) const;
    /// Applies one physics step of the floating `box` to its `body`.
    void Carry(FloatingBox& box, engine::RigidBody& body) const;

    void UpdateQuality();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    float risen = 0;
};

/// Height of the visible swell above the water level, up to 0.12 m on a calm day; the sea is drawn with the same formula. Boats and
/// floating objects are shown on the swell, while the physics uses still water.
float SwellHeight(float x, float z, float time);
/// Height of sand banks above the sea at `place`, in metres; 0 on the water. Boats pass through them.
float SandHeight(const engine::Vector3& place);
}
