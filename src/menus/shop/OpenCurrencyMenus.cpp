#include "OpenCurrencyMenus.h"

#include "CurrencyMenus.h"
#include "scoring/GarageConfig.h"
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
    if (const auto next = TryGetNextVehicle(GarageConfigDataManager::Instance().Config().CurrentVehicleType()))
        CurrencyMenus::OpenEndScreen(*next);
}
}
