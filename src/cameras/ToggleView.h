#pragma once

#include "engine/object/Event.h"
#include "ui/input/ButtonCommand.h"
#include "vehicles/CameraType.h"
#include "vehicles/RelativeCameraPosition.h"

namespace Trevalo
{
/// The camera button: one view after another, as far as the vehicle has them. After the player has dragged the camera it first
/// comes back to the last one.
class ToggleView : public ButtonCommand
{
public:
    struct ViewType
    {
        CameraType cameraType = CameraType::Outside;
        RelativeCameraPosition cameraPosition = RelativeCameraPosition::Back; ///< outside

        static void Describe(engine::Fields<ViewType>& fields);
    };

    CameraType defaultCamera = CameraType::Outside; ///< of every vehicle that is loaded
    std::vector<ViewType> views;

    engine::Event<CameraType> OnToggled;

    static void Describe(engine::Fields<ToggleView>& fields);

protected:
    void OnCreate() override;
    void HandlePressed(Button& pressed) override;

private:
    using Shown = std::pair<CameraType, RelativeCameraPosition>;
    static Shown ShownNow();
    void HandleVehicleLoaded();
    void Advance();

    std::size_t counter = 0;
    bool cameraMoved = false;
    Shown left{}; ///< as this button left it; the vehicle and the mission change it too
};
}
