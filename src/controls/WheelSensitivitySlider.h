#pragma once

#include "ui/widgets/PrefSlider.h"

namespace Trevalo
{
/// Sets how quickly the steering answers, for each setup its own. In the middle a vehicle keeps what it came with.
class WheelSensitivitySlider : public PrefSlider
{
public:
    std::string PrefName() const override;

protected:
    void OnCreate() override;
    void UpdatePrefValue(float value) override;
};
}
