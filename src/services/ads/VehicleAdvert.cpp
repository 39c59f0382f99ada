/*
 * Judges an advert by asking the store on each call whether its vehicle is owned.
 */
#include "VehicleAdvert.h"

#include "scoring/StoreManager.h"

namespace Trevalo
{
namespace
{
const engine::Registered<VehicleAdvert> registered;
}

bool VehicleAdvert::IsWorthShowing() const { return !Scoring::StoreManager::Instance().IsOwned(vehicle); }
}
