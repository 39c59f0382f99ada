#pragma once

#include "core/game/GameTypes.h"
#include "engine/object/Event.h"

namespace Trevalo
{
/// The windows in which vehicles are bought. So far the store has none to sell, so none opens.
class CurrencyMenus
{
public:
    static inline engine::Event<> SpecificGarageVehicleBought;
    static void OpenCommon(VehicleType) {}
};
}
