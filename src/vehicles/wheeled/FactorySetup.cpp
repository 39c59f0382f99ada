/*
 * Loads the setup text named by the component's file field when it starts, and has
 * KeltoCarSettingsProcessor apply it to the car on the same object.
 */
#include "FactorySetup.h"

#include "CarDynamics.h"
#include "KeltoCarSettingsProcessor.h"
#include "engine/data/ResourceStore.h"

using namespace engine;

namespace Trevalo
{
namespace
{
const Registered<FactorySetup> registered;
}

void FactorySetup::Describe(Fields<FactorySetup>& fields) { fields.Add<&FactorySetup::file>(); }

void FactorySetup::OnStart()
{
    const std::shared_ptr<std::string> text = Resources().Load<std::string>(file);
    // A text that couldn't be loaded is passed on as an empty one.
    KeltoCarSettingsProcessor::LoadSetting(text ? *text : std::string(), *Get<CarDynamics>(), file);
}
}
