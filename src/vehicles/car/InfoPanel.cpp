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
    fields.Add("speed", &InputFields::speed)
        .Add("steering", &InputFields::steering)
        .Add("axles", &InputFields::axles)
        .Add("weight", &InputFields::weight)
        .Add("lenght", &InputFields::lenght);
}

void InfoPanel::Units::Describe(Fields<Units>& fields)
{
    fields.Add("speed", &Units::speed).Add("weight", &Units::weight).Add("length", &Units::length);
}

void InfoPanel::VehicleInfo::Describe(Fields<VehicleInfo>& fields)
{
    fields.Add("gameMode", &VehicleInfo::gameMode)
        .Add("carType", &VehicleInfo::carType)
        .Add("speed", &VehicleInfo::speed)
        .Add("steering", &VehicleInfo::steering)
        .Add("length", &VehicleInfo::length)
        .Add("weight", &VehicleInfo::weight)
        .Add("axles", &VehicleInfo::axles);
}

void InfoPanel::Describe(Fields<InfoPanel>& fields)
{
    fields.Add("inputFields", &InfoPanel::inputFields)
        .Add("units", &InfoPanel::units)
        .Add("previewCarType", &InfoPanel::previewCarType)
        .Add("vehicleInfos", &InfoPanel::vehicleInfos);
}

void InfoPanel::LoadCarInfo(VehicleType type, GameDifficulty difficulty)
{
    previewCarType = type;
    const auto found = std::ranges::find_if(vehicleInfos, [=](const VehicleInfo& info) {
        return info.carType == type && info.gameMode == difficulty;
    });
    if (found == vehicleInfos.end())
        return Log().Info("INFO NOT FOUND");
    ApplyInfo(*found);
}

void InfoPanel::ApplyInfo(const VehicleInfo& info)
{
    inputFields.speed->SetText(ToText(info.speed) + units.speed);
    inputFields.steering->SetText(info.steering);
    inputFields.axles->SetText(ToText(info.axles));
    inputFields.weight->SetText(ToText(info.weight) + units.weight);
    inputFields.lenght->SetText(ToText(info.length) + units.length);
}
}
