/*
 * Fills a panel's text fields with the data of one vehicle. LoadCarInfo looks up the entry for a
 * type and difficulty, and ApplyInfo writes it out with the units.
 */
#include "InfoPanel.h"

#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/sprite/TextSprite.h"

#include <algorithm>

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<InfoPanel> registered;
}

void InfoPanel::InputFields::Describe(Fields<InputFields>& fields)
{
    fields.Add<&InputFields::speed, &InputFields::steering, &InputFields::axles, &InputFields::weight, &InputFields::lenght>();
}

void InfoPanel::Units::Describe(Fields<Units>& fields) { fields.Add<&Units::speed, &Units::weight, &Units::length>(); }

void InfoPanel::VehicleInfo::Describe(Fields<VehicleInfo>& fields)
{
    fields.Add<&VehicleInfo::gameMode, &VehicleInfo::carType, &VehicleInfo::speed, &VehicleInfo::steering, &VehicleInfo::length,
               &VehicleInfo::weight, &VehicleInfo::axles>();
}

void InfoPanel::Describe(Fields<InfoPanel>& fields)
{
    fields.Add<&InfoPanel::inputFields, &InfoPanel::units, &InfoPanel::previewCarType, &InfoPanel::vehicleInfos>();
}

void InfoPanel::LoadCarInfo(VehicleType type, GameDifficulty difficulty)
{
    // Stored before the search, so it changes even when no entry is found.
    previewCarType = type;
    // Both type and difficulty must match; of duplicates, the first one wins.
    const auto found =
        std::ranges::find_if(vehicleInfos, [=](const VehicleInfo& info) { return info.carType == type && info.gameMode == difficulty; });
    // The panel then keeps the texts it had before.
    if (found == vehicleInfos.end())
        return Log().Info("INFO NOT FOUND");
    ApplyInfo(*found);
}

void InfoPanel::ApplyInfo(const VehicleInfo& info)
{
    // All five text fields must be set, as none is checked. Units follow the number without a
    // space, so one that needs a space must contain it.
    inputFields.speed->SetText(ToText(info.speed) + units.speed);
    inputFields.steering->SetText(info.steering);
    inputFields.axles->SetText(ToText(info.axles));
    inputFields.axles->Object().SetActive(info.axles > 0); // boats have none
    inputFields.weight->SetText(ToText(info.weight) + units.weight);
    inputFields.lenght->SetText(ToText(info.length) + units.length);
}
}
