#pragma once

#include "engine/math/Vector2.h"
#include "mission/performance/ChangeParametersOnTargetPerformanceBaseClass.h"
#include "ui/layout/ScreenEdgePosition.h"

namespace Trevalo
{
/// Keeps a panel of the HUD at a fixed distance from an edge or corner of the screen, whatever the aspect ratio.
class PanelScaler : public Performance::ChangeParametersOnTargetPerformanceBaseClass
{
public:
    /// Overrides for one device model.
    struct QualityDeviceChange
    {
        Performance::iOSDeviceType deviceType{};
        float Scale = 1; ///< 0 or less: as it is
        engine::Vector2 Margin;

        static void Describe(engine::Fields<QualityDeviceChange>& fields);
    };
    ScreenEdgePosition HookPanelTo = ScreenEdgePosition::TopLeft;
    engine::Vector2 Margin; ///< from the panel's hit box to the edge, in world units
    bool SetLocalPosition = false;
    std::vector<QualityDeviceChange> DevicesClass;
    std::string deviceIndentifier; ///< only for the log
    std::string qualityParamName = "quality";

    static void Describe(engine::Fields<PanelScaler>& fields);

    void PinPanel();

protected:
    void OnStart() override;
    bool SetParameters(const Parameters& parameters) override { return SelectQuality(parameters, qualityParamName); }
    /// A panel doesn't change the quality level itself.
    void InitFunctionalityParams(Performance::PerformanceFunctionality) override {}

private:
    void ApplyDevice();
};
}
