#pragma once

#include "PerformanceTypes.h"
#include "ui/widgets/SwitchCommands.h"

namespace Performance
{
/// Makes a switch select a performance class. The switch of the current class is on.
class QualityChangeButtonCommand : public Trevalo::SwitchButtonCommand
{
public:
    // The classes that menus offer.
    static constexpr DevicePerformanceClass slowPerformance = DevicePerformanceClass::Slow;
    static constexpr DevicePerformanceClass medPerformance = DevicePerformanceClass::Medium_Fast;
    static constexpr DevicePerformanceClass fastPerformance = DevicePerformanceClass::Fast;

    DevicePerformanceClass setPerformanceTo = fastPerformance;

    static void Describe(engine::Fields<QualityChangeButtonCommand>& fields);

protected:
    void OnCreate() override;
    void HandleButtonStateChange(bool state, Trevalo::SwitchButton& changed) override;

private:
    void ShowClass();
    engine::Routine SetPerformanceClassHandler();

    bool initialized = false;
};
}
