/*
 * Applies a setup text through a temporary setup component, which is added to the vehicle, loads
 * the text and is destroyed at once.
 */
#include "KeltoCarSettingsProcessor.h"

#include "CarDynamics.h"
#include "WheeledSetup.h"

using namespace engine;

namespace Trevalo
{
void KeltoCarSettingsProcessor::LoadSetting(std::string data, CarDynamics& carDynamics, const std::string& file)
{
    // setupName must name a type derived from WheeledSetup, since the reference cast throws for
    // any other component.
    WheeledSetup& setup = dynamic_cast<WheeledSetup&>(*carDynamics.Object().Add(*Type::Find(carDynamics.setupName)));
    setup.filePath = file;
    setup.LoadSetup(std::move(data));
    setup.DestroyNow();
}
}
