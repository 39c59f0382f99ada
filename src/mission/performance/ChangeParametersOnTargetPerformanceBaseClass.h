#pragma once

#include "DisabledFunctionalityParams.h"
#include "engine/object/Component.h"

namespace Performance
{
/// Base of components that change something by the device, as their own rules say, or in their place the configuration's.
/// They do it once the device is known and whenever its class changes.
class ChangeParametersOnTargetPerformanceBaseClass : public engine::Component
{
public:
    using Parameters = std::map<std::string, std::string>;

    PerformanceFunctionality functionality = PerformanceFunctionality::NONE; ///< whose rules of the configuration count

    void ChangeParameters(PerformanceFunctionality functionality);

protected:
    void OnCreate() override;
    virtual void HandlePerformanceClassChanged() { ChangeParameters(functionality); }
    /// False when there was nothing in them to apply.
    virtual bool SetParameters(const Parameters& parameters) = 0;
    /// Makes the component's own rules.
    virtual void InitFunctionalityParams(PerformanceFunctionality functionality) = 0;

    /// For SetParameters: selects the quality level that stands under this name. True when one was named, known or not.
    static bool SelectQuality(const Parameters& parameters, const std::string& paramName);

    DisabledFunctionalityParams localParameters;
};
}
