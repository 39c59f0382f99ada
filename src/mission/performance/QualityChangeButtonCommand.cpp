/*
 * Ties a switch to one performance class in both directions. ShowClass copies the current class
 * into the switch, and HandleButtonStateChange starts a routine that selects the switch's class.
 * The resulting PerformanceClassChanged event leads back to ShowClass, and the comparison with the
 * current class keeps this from going round in a loop.
 */
#include "QualityChangeButtonCommand.h"

#include "AndroidQualityChangeManager.h"
#include "DevicePerformance.h"
#include "ui/menus/DimmManager.h"
#include "ui/widgets/SwitchButton.h"

using Trevalo::DimmLayer;
using Trevalo::DimmManager;

namespace Performance
{
namespace
{
const engine::Registered<QualityChangeButtonCommand> registered;

/// Keeps the screen dark and blocks touches while it exists.
class Darkness
{
public:
    Darkness()
    {
        if (dimming)
            dimming->EnableDimm(true, DimmLayer::Everything);
    }
    ~Darkness()
    {
        if (dimming)
            dimming->DisableDimm(true, DimmLayer::Everything);
    }
    // A copy would call DisableDimm a second time.
    Darkness(const Darkness&) = delete;

private:
    const engine::Handle<DimmManager> dimming = DimmManager::Instance();
};
}

void QualityChangeButtonCommand::Describe(engine::Fields<QualityChangeButtonCommand>& fields)
{
    fields.Base<SwitchButtonCommand>().Add<&QualityChangeButtonCommand::setPerformanceTo>();
}

void QualityChangeButtonCommand::OnCreate()
{
    SwitchButtonCommand::OnCreate();
    On(DevicePerformance::Instance().PerformanceInitialized, &QualityChangeButtonCommand::ShowClass);
    On(DevicePerformance::Instance().PerformanceClassChanged, &QualityChangeButtonCommand::ShowClass);
    Once(button->Init, [this] {
        ShowClass();
        // Set last, so that state changes during the set-up don't count as a choice.
        initialized = true;
    });
}

void QualityChangeButtonCommand::ShowClass()
{
    button->defaultState = DevicePerformance::Instance().PerformanceClass() == setPerformanceTo;
    if (button->defaultState)
        button->SetState(true);
    else
        button->SetStateWithoutEvent(false);
}

void QualityChangeButtonCommand::HandleButtonStateChange(bool, Trevalo::SwitchButton&)
{
    if (initialized && DevicePerformance::Instance().PerformanceClass() != setPerformanceTo)
        StartRoutine(SetPerformanceClassHandler(), "SetPerformanceClass");
}

/// Changing everything takes a moment: the screen is dark meanwhile.
engine::Routine QualityChangeButtonCommand::SetPerformanceClassHandler()
{
    // Lives in the routine across the wait and lifts the dimming when the routine ends.
    const Darkness darkness;
    using namespace AndroidTools;
    AndroidQualityChangeManager::Instance().ChangeFirstRunState(FirstRunState::FirstRunDone); // stops the automatic rating
    co_await engine::RealSeconds(0.2f);
    DevicePerformance::Instance().SetPerformanceClass(setPerformanceTo);
}
}
