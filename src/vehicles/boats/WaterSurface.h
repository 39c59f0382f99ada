#pragma once

#include "FloatingBox.h"
#include "engine/object/Component.h"

namespace engine
{
class RigidBody;
}

namespace Trevalo
{
/// A scenery's open water. Its collider's top is where it stands; three waves sway what floats.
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
    float swell = 1;         ///< how many times higher than on a calm day are the waves that are seen
    int waterDragFactor = 8; ///< how many times stronger it holds back than air

    static void Describe(engine::Fields<WaterSurface>& fields);
    /// None on dry land.
    static engine::Handle<WaterSurface> Instance();

    float Level() const;
    /// Lifts it so many metres above where its scenery has it, and what is seen of it.
    void Rise(float metres);
    /// How far the waves shift lift at this time; `time` in seconds.
    engine::Vector3 Sway(float time) const;
    /// One physics step of the box that this body is.
    void Carry(FloatingBox& box, engine::RigidBody& body) const;

    void UpdateQuality();

protected:
    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    float risen = 0;
};

/// How high the swell that is seen stands above the water's level, up to 0.12 m on a calm day; the sea is drawn by the same rule. Boats and
/// floating things are shown on it, while the physics works with still water.
float SwellHeight(float x, float z, float time);
/// How high sand banks look out of the sea there, in metres; 0 on the water. Whatever sails over them passes through.
float SandHeight(const engine::Vector3& place);
}
