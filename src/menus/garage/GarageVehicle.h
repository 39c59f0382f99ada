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
/// A vehicle in the garage: rolls onto the stage, with the camera turning to it, and off again. Only here it has the colour that the player
/// has chosen.
class GarageVehicle : public engine::Component
{
public:
    VehicleType vehicleType = VehicleType::None;
    engine::Color defaultColor;                       ///< of its body
    float cameraZPos = 0;                             ///< of the garage's camera, if that has an animation
    engine::Handle<engine::SceneObject> cameraAnchor; ///< pose from which the camera looks at the vehicle; may be missing
    std::vector<engine::Handle<engine::SceneObject>> wheels;
    int wheelsAnimDir = 1;                                             ///< −1: they roll the other way
    float carHiddenZ = 0, carShownZ = 0, carHiddenX = 0, carShowX = 0; ///< local positions off and on the stage

    std::shared_ptr<GarageVehicleSerializableParameters> serializableParameters;

    static void Describe(engine::Fields<GarageVehicle>& fields);

    void Show();
    void Hide();

    /// 0: the vehicle's own colour, also if there is no record.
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
