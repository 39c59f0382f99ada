#pragma once

#include "GarageVehicle.h"

namespace Trevalo
{
class Button;
class MenuWindow;

/// The vehicles below its object, one of them on the stage.
class GarageVehiclesList : public engine::Component
{
public:
    /// None in a scene without a garage.
    static engine::Handle<GarageVehiclesList> Instance();

    engine::Handle<GarageVehicle> CurrentGarageVehicle() const;
    engine::Handle<GarageVehicle> GetGarageVehicleOfVehicleType(VehicleType type) const;
    bool IsSelectedFirst() const { return currentIndex == 0; }
    bool IsSelectedLast() const { return currentIndex + 1 == int(garageVehicles.size()); }

    /// False when there is none of this type.
    bool TryShowSpecificVehicle(VehicleType type);
    void ShowNext() { Show((currentIndex + 1) % int(garageVehicles.size())); }
    void ShowPrevious() { Show((currentIndex + int(garageVehicles.size()) - 1) % int(garageVehicles.size())); }

protected:
    void OnCreate() override;
    void OnStart() override;

private:
    void Show(int index);

    std::vector<engine::Handle<GarageVehicle>> garageVehicles;
    int currentIndex = 0;
};

/// The garage behind its menu: steps through the vehicles, and follows a choice made elsewhere. When the menu closes, the vehicle on the
/// stage becomes the chosen one.
class GarageManager : public engine::Component
{
public:
    static constexpr const char* menuName = "Garage";

    engine::Handle<engine::SceneObject> background; ///< hidden while the garage is open; defaults to the object called "Backgrounds"
    engine::Handle<Button> switchCarNextButton;
    engine::Handle<Button> switchCarPreviousButton;
    bool cyclicList = true; ///< after the last comes the first
    bool colorPicker = false;

    static inline engine::Event<> GarageManagerInitialized;
    engine::Event<GarageVehicle&> GarageVehicleChanged;

    static void Describe(engine::Fields<GarageManager>& fields);
    static engine::Handle<GarageManager> Instance();

protected:
    void OnStart() override;
    void OnQuit() override;

private:
    void Initialize();
    void KeepChoice();
    void HandleMenuOpen(MenuWindow& menu);
    void HandleMenuClose(MenuWindow& menu);
    void Step(bool forward);
    void ShowFromOutside(VehicleType type);
    void Announce(GarageVehicle& vehicle);
};
}
