#pragma once

#include "CameraType.h"
#include "RelativeCameraPosition.h"
#include "engine/object/Event.h"
#include "ui/input/ButtonCommand.h"

namespace Trevalo
{
/// The camera button: one view after another. After the player has dragged the camera it first comes back to the last one.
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
    void HandleVehicleLoaded();

    std::size_t counter = 0;
    bool cameraMoved = false;
};
}
