#pragma once

#include "ui/widgets/PrefSlider.h"

namespace Trevalo
{
/// Sets the volume of sounds or music.
class AudioSlider : public PrefSlider
{
public:
    // The volumes at both ends.
    float minSensitivity = 0;
    float maxSensitivity = 1;

    static void Describe(engine::Fields<AudioSlider>& fields);

protected:
    void OnStart() override;
    void UpdatePrefValue(float value) override;
};
}
