#pragma once

#include "engine/object/Event.h"
#include "ui/input/ButtonCommand.h"
#include "vehicles/CameraType.h"
#include "vehicles/RelativeCameraPosition.h"

namespace Trevalo
{
/// The camera button: cycles through the views that the vehicle has. After the player has dragged the camera, it first returns to the last
/// view.
class ToggleView : public ButtonCommand
{
public:
    struct ViewType
    {
        CameraType cameraType = CameraType::Outside;
        RelativeCameraPosition cameraPosition = RelativeCameraPosition::Back; ///< only for the outside camera

        static void Describe(engine::Fields<ViewType>& fields);
    };

    CameraType defaultCamera = CameraType::Outside; ///< for every vehicle that is loaded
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
    Shown left{}; ///< the view after the last press; the vehicle and the mission can change it, too
};
}
