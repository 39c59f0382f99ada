#pragma once

#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/math/Vector3.h"
#include "engine/object/Component.h"
#include "scoring/GarageConfig.h"

namespace engine
{
class Material;
}

namespace Trevalo
{
/// A vehicle of the garage: rolls onto the stage, with the camera turning to it, and off again. Only there it wears the
/// colour that the player has chosen.
class GarageVehicle : public engine::Component
{
public:
    VehicleType vehicleType = VehicleType::None;
    engine::Color defaultColor;                       ///< of its body
    float cameraZPos = 0;                             ///< of the garage's camera, where that has an animation
    engine::Handle<engine::SceneObject> cameraAnchor; ///< where the camera looks at it from; may be missing
    std::vector<engine::Handle<engine::SceneObject>> wheels;
    int wheelsAnimDir = 1;                                             ///< −1: they roll the other way
    float carHiddenZ = 0, carShownZ = 0, carHiddenX = 0, carShowX = 0; ///< its places, below its parent

    std::shared_ptr<GarageVehicleSerializableParameters> serializableParameters;

    static void Describe(engine::Fields<GarageVehicle>& fields);

    void Show();
    void Hide();

    /// 0: its own. Without a record it keeps that.
    int CurrentColorID() const { return serializableParameters ? serializableParameters->currentColorID : 0; }
    void SetCurrentColorID(int value);

protected:
    void OnCreate() override;
    void OnEnable() override;

private:
    void SetOff();
    engine::Routine Move(bool onStage);
    void Arrive();

    std::shared_ptr<engine::Material> bodyworkGarage;
    engine::Handle<engine::SceneObject> garageCamera;
    std::vector<engine::Quaternion> startRotations, shownRotations;
    engine::Vector3 hiddenPosition, shownPosition;
    bool isShown = false;
};
}
