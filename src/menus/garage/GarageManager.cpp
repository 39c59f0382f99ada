/*
 * Keeps one vehicle on the stage and tells the rest of the garage which one it is.
 * GarageVehiclesList holds the vehicles and the index of the shown one; GarageManager moves that
 * index for the two buttons and for type changes in the settings or the garage config. Its changes
 * end in Announce, which updates the buttons and raises GarageVehicleChanged. Stepping alone
 * doesn't touch the config: KeepChoice writes the shown type there when the garage menu closes, or
 * on quitting while it is open.
 */
#include "GarageManager.h"

#include "engine/data/Log.h"
#include "engine/object/World.h"
#include "mission/GameSettings.h"
#include "publisher/startup/ApplicationInitialization.h"
#include "ui/input/Button.h"
#include "ui/menus/MenuManager.h"
#include "ui/menus/MenuWindow.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<GarageVehiclesList, GarageManager> registered;
}

// The vehicles

Handle<GarageVehiclesList> GarageVehiclesList::Instance() { return World::Current().Find<GarageVehiclesList>(Including::Inactive); }

void GarageVehiclesList::OnCreate()
{
    for (const Handle<SceneObject>& child : Object().Children())
        if (const Handle<GarageVehicle> vehicle = child->Get<GarageVehicle>())
        {
            // The parameters must be in place before OnStart shows a vehicle, because
            // SetCurrentColorID does nothing without them.
            vehicle->serializableParameters = GarageConfigDataManager::Instance().Config().GetSerializableParameters(vehicle->vehicleType);
            garageVehicles.push_back(vehicle);
        }
    const VehicleType chosen = GarageConfigDataManager::Instance().Config().CurrentVehicleType();
    // If no vehicle has the chosen type, the lookup gives an empty handle, the search ends without
    // a match and the first vehicle is taken.
    const auto found = std::ranges::find(garageVehicles, GetGarageVehicleOfVehicleType(chosen));
    currentIndex = found == garageVehicles.end() ? 0 : int(found - garageVehicles.begin());
}

void GarageVehiclesList::OnStart()
{
    if (!garageVehicles.empty())
        Show(currentIndex);
}

Handle<GarageVehicle> GarageVehiclesList::CurrentGarageVehicle() const
{
    return garageVehicles.empty() ? Handle<GarageVehicle>() : garageVehicles[std::size_t(currentIndex)];
}

Handle<GarageVehicle> GarageVehiclesList::GetGarageVehicleOfVehicleType(VehicleType type) const
{
    // If two vehicles share a type, the first one wins.
    const auto found = std::ranges::find(garageVehicles, type, [](const auto& vehicle) { return vehicle->vehicleType; });
    return found == garageVehicles.end() ? Handle<GarageVehicle>() : *found;
}

bool GarageVehiclesList::TryShowSpecificVehicle(VehicleType type)
{
    const Handle<GarageVehicle> wanted = GetGarageVehicleOfVehicleType(type);
    if (wanted)
        Show(int(std::ranges::find(garageVehicles, wanted) - garageVehicles.begin()));
    return bool(wanted);
}

void GarageVehiclesList::Show(int index)
{
    // The old vehicle must be hidden while currentIndex still points to it. Going from 2 to 0
    // hides vehicle 2, sets the index and shows vehicle 0. With the same index, as at the start or
    // when stepping through a single vehicle, nothing is hidden.
    if (index != currentIndex)
        CurrentGarageVehicle()->Hide();
    currentIndex = index;
    CurrentGarageVehicle()->Show();
}

// The garage

void GarageManager::Describe(Fields<GarageManager>& fields)
{
    fields.Add<&GarageManager::background, &GarageManager::switchCarNextButton, &GarageManager::switchCarPreviousButton,
               &GarageManager::cyclicList, &GarageManager::colorPicker>();
}

Handle<GarageManager> GarageManager::Instance() { return World::Current().Find<GarageManager>(Including::Inactive); }

void GarageManager::OnStart()
{
    if (switchCarNextButton)
        On(switchCarNextButton->ButtonUp, [this] { Step(true); });
    if (switchCarPreviousButton)
        On(switchCarPreviousButton->ButtonDown, [this] { Step(false); });
    On(MenuManager::Instance().MenuOpen, &GarageManager::HandleMenuOpen);
    On(MenuManager::Instance().MenuClose, &GarageManager::HandleMenuClose);
    On(Settings::Chosen().VehicleTypeChanged, [this](VehicleType type) {
        const Handle<GarageVehicle> shown = GarageVehiclesList::Instance()->CurrentGarageVehicle();
        if (shown && shown->vehicleType != type)
            ShowFromOutside(type);
    });
    On(GarageConfigDataManager::Instance().Config().CurrentGarageVehicleTypeChanged, &GarageManager::ShowFromOutside);
    NowOrOnce(ApplicationInitialization::IsInitialized(), ApplicationInitialization::InitializedEvent, [this] { Initialize(); });
}

// Catches up with what was there before the handlers were attached: a menu that is already open
// and the vehicle already on the stage. GarageManagerInitialized goes out before the first
// Announce, so a listener that subscribes on it still gets that vehicle.
void GarageManager::Initialize()
{
    if (!background)
        background = World::Current().Find("Backgrounds");
    if (const Handle<MenuWindow> menu = MenuManager::Instance().CurrentMenu())
        HandleMenuOpen(*menu);
    GarageManagerInitialized.Raise();
    if (const Handle<GarageVehicle> vehicle = GarageVehiclesList::Instance()->CurrentGarageVehicle())
        Announce(*vehicle);
}

void GarageManager::HandleMenuOpen(MenuWindow& menu)
{
    const bool isGarage = menu.Object().Name() == menuName;
    // The garage hides the background and a normal window brings it back. Windows of other types
    // leave it as it is, so one that opens over the garage doesn't uncover it.
    if (background && (isGarage || menu.windowType == MenuWindowType::NormalWindow))
        background->SetActive(!isGarage);
}

void GarageManager::HandleMenuClose(MenuWindow& menu)
{
    if (menu.Object().Name() == menuName)
        KeepChoice();
}

void GarageManager::OnQuit()
{
    // On quitting, the choice is kept here too, without waiting for a close event from the menu.
    const Handle<MenuWindow> menu = MenuManager::Instance().GetMenu(menuName);
    if (menu && menu->IsOpenOrOpening())
        KeepChoice();
}

void GarageManager::KeepChoice()
{
    // With no vehicles the config keeps its earlier choice and nothing is saved.
    const Handle<GarageVehicle> shown = GarageVehiclesList::Instance()->CurrentGarageVehicle();
    if (!shown)
        return;
    GarageConfigDataManager& garage = GarageConfigDataManager::Instance();
    garage.Config().SetCurrentVehicleType(shown->vehicleType);
    garage.SaveGarageConfig();
}

void GarageManager::Step(bool forward)
{
    GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    // With three vehicles, stepping forward from index 2 stops here, or goes to (2 + 1) % 3 = 0 in
    // a cyclic list. Backward from 0 it is (0 + 3 - 1) % 3 = 2.
    if (!cyclicList && (forward ? vehicles.IsSelectedLast() : vehicles.IsSelectedFirst()))
        return;
    forward ? vehicles.ShowNext() : vehicles.ShowPrevious();
    Announce(*vehicles.CurrentGarageVehicle());
}

void GarageManager::ShowFromOutside(VehicleType type)
{
    GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    const Handle<GarageVehicle> shown = vehicles.CurrentGarageVehicle();
    // TryShowSpecificVehicle runs only if another type is on the stage. Either way the wanted
    // vehicle is then the current one, and it is announced even if it was there before. An unknown
    // type leaves the stage unchanged and is only logged.
    if ((shown && shown->vehicleType == type) || vehicles.TryShowSpecificVehicle(type))
        return Announce(*vehicles.CurrentGarageVehicle());
    Log().Warning("GarageManager: VehicleType was changed outside to \"" + NameOf(type) +
                  "\" - which is not present in GarageVehiclesList");
}

void GarageManager::Announce(GarageVehicle& vehicle)
{
    const GarageVehiclesList& vehicles = *GarageVehiclesList::Instance();
    // Without wrapping, the button that would lead past an end is hidden. This needs both buttons;
    // if one is missing, the other stays as it is.
    if (!cyclicList && switchCarNextButton && switchCarPreviousButton)
    {
        switchCarPreviousButton->Object().SetActive(!vehicles.IsSelectedFirst());
        switchCarNextButton->Object().SetActive(!vehicles.IsSelectedLast());
    }
    GarageVehicleChanged.Raise(vehicle);
}
}
