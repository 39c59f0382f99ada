#pragma once

#include "engine/object/Component.h"

namespace Trevalo
{
class ListElement;
class SlideList;
class SwitchButton;

/// A button for every page of the mission list. It opens the page, and is on while the page is shown.
class VehicleStrip : public engine::Component
{
public:
    struct Tab
    {
        engine::Handle<SwitchButton> button;
        engine::Handle<engine::SceneObject> shade; ///< over a vehicle that the player doesn't own, or that has no missions yet
        static void Describe(engine::Fields<Tab>& fields);
    };

    engine::Handle<SlideList> list;
    std::vector<Tab> tabs;

    static void Describe(engine::Fields<VehicleStrip>& fields);

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleFocusChange(ListElement& page);
    void ShowShades();
};
}
