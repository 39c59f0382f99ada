/*
 * Button commands that name a vehicle to CurrencyMenus, which opens the fitting window: either a
 * vehicle set in the scene, or one worked out when the button is pressed.
 */
#include "OpenCurrencyMenus.h"

#include "CurrencyMenus.h"
#include "scoring/GarageConfig.h"
#include "scoring/NextMission.h"
#include "scoring/VehicleOrder.h"

namespace Trevalo
{
namespace
{
const engine::Registered<OpenCurrencyCommonMenu, OpenCurrencyEndScreenMenu> registered;
}

void OpenCurrencyCommonMenu::Describe(engine::Fields<OpenCurrencyCommonMenu>& fields)
{
    fields.Base<ButtonCommand>().Add<&OpenCurrencyCommonMenu::vehicleType>();
}

void OpenCurrencyCommonMenu::HandlePressed(Button&) { CurrencyMenus::OpenCommon(vehicleType); }

void OpenCurrencyEndScreenMenu::HandlePressed(Button&)
{
    std::optional<VehicleType> next = VehicleForNewMissions(); // after an old mission the player may already own the next vehicle
    // The fallback counts from the garage's current vehicle. If none follows it, the press does
    // nothing.
    if (!next)
        next = TryGetNextVehicle(GarageConfigDataManager::Instance().Config().CurrentVehicleType());
    if (next)
        CurrencyMenus::OpenEndScreen(*next);
}
}
