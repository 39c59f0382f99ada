#pragma once

#include "engine/object/Component.h"

namespace engine
{
class Camera;
}

namespace Trevalo
{
/// Reduces its camera's view distance while the frame rate is low, and extends it again when it is high.
class ChangeCameraDistanceRealtime : public engine::Component
{
public:
    float MinFPSThreshold = 45;
    float MaxFPSThreshold = 55;
    float MinDistance = 90;
    float MaxDistance = 500;
    float SpeedFactor = 1;          ///< metres of change per frame
    bool biasChangeEnabled = false; ///< also adapts the level of detail
    float MinLODBias = 0.8f;
    float MaxLODBias = 2;
    float BiasStep = 0.005f;

    static void Describe(engine::Fields<ChangeCameraDistanceRealtime>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Begin();
    engine::Routine SetInit();

    engine::Handle<engine::Camera> camera;
    bool notInitialized = true; ///< the frame rate doesn't count yet
};
}
