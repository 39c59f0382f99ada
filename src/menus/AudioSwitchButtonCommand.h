#pragma once

#include "mission/PrefCommands.h"

namespace Trevalo
{
/// Switches sounds or music on and off.
class AudioSwitchButtonCommand : public FloatPrefSwitchButtonCommand
{
public:
    float valueOn = 1; ///< the volume

    static void Describe(engine::Fields<AudioSwitchButtonCommand>& fields);

protected:
    void SetValue(bool value) override;
};
}
