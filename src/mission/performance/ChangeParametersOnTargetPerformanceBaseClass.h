#pragma once

#include "DisabledFunctionalityParams.h"
#include "engine/object/Component.h"

namespace Performance
{
/// Base of components that adapt something to the device, by their own rules or by those of the remote configuration, which take
/// precedence. They do it once the device is known and whenever its class changes.
class ChangeParametersOnTargetPerformanceBaseClass : public engine::Component
{
public:
    using Parameters = std::map<std::string, std::string>;

    PerformanceFunctionality functionality = PerformanceFunctionality::NONE; ///< selects the remote configuration's rules

    void ChangeParameters(PerformanceFunctionality functionality);

protected:
    void OnCreate() override;
    virtual void HandlePerformanceClassChanged() { ChangeParameters(functionality); }
    /// False if the parameters contain nothing to apply.
    virtual bool SetParameters(const Parameters& parameters) = 0;
    /// Fills localParameters with the component's own rules.
    virtual void InitFunctionalityParams(PerformanceFunctionality functionality) = 0;

    /// For SetParameters: selects the quality level that this parameter names. True if there is such a parameter, even if the level is
    /// unknown.
    static bool SelectQuality(const Parameters& parameters, const std::string& paramName);

    DisabledFunctionalityParams localParameters;
};
}
