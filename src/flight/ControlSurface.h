/*
 * A flap takes its input from the flight manager's axes or the player's stick, eases it and turns
 * about one hinge axis.
 */
#pragma once

#include "engine/animation/KeyCurve.h"
#include "engine/object/Component.h"

namespace Trevalo
{
enum class ModelPivotType
{
    PivotLAileron = 0,
    PivotRAileron = 1,
    PivotRudder = 2,
    PivotStabilator = 3,
};
void Describe(engine::Names<ModelPivotType>& names);

/// A flap that deflects with the stick.
class ControlSurface : public engine::Component
{
public:
    float MaxDeflectionDegrees = 30;
    engine::Vector3 ModelRotationAxis{-1, 0, 0}; ///< hinge axis
    // Share of the full deflection by the size of the input, from 0 to 1.
    engine::KeyCurve InputCurve{{{0, 0}, {1, 1}}};
    ModelPivotType modelPivot = ModelPivotType::PivotLAileron;
    bool useFlightManager = true; ///< false: reads the player's input directly
    // Multiplied by the frame time: at 4, a frame of 0.02 s closes 8% of the gap to the stick.
    float sensitivity = 4;

    static void Describe(engine::Fields<ControlSurface>& fields);

protected:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    float Target() const;

    engine::Quaternion InitialModelRotation;
    float input = 0; ///< smoothed
};
}
