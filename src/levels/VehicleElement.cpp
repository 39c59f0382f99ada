/*
 * Reads the optional withTrailer parameter, then switches the trailer on or off to match once the
 * base class has handled the loaded parameters.
 */
#include "VehicleElement.h"

using namespace engine;

namespace Trevalo::Levels
{
namespace
{
const Registered<VehicleElement> registered;
}

void VehicleElement::Describe(Fields<VehicleElement>& fields) { fields.Add<&VehicleElement::trailer>(); }

void VehicleElement::ExchangeParameters(ParameterExchange& exchange) { exchange.Optional("withTrailer", withTrailer); }

void VehicleElement::ElementParametersLoaded()
{
    LevelElement::ElementParametersLoaded();
    trailer->SetActive(withTrailer);
}
}
