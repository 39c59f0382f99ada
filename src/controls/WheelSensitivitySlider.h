#pragma once

#include "ui/widgets/PrefSlider.h"

namespace Trevalo
{
/// Sets how quickly the steering responds, separately for each setup. In the middle, a vehicle keeps its own value.
class WheelSensitivitySlider : public PrefSlider
{
public:
    std::string PrefName() const override;

protected:
    void OnCreate() override;
    void UpdatePrefValue(float value) override;
};
}
