#pragma once

#include "engine/object/EnumNames.h"

namespace TXSDK::Utils
{
namespace Enums
{
enum class VibrationLevel
{
    Lowest,
    Low,
    Medium,
    High,
    Highest,
};
void Describe(engine::Names<VibrationLevel>& names);
}

namespace Device
{
/// Whether and how strongly the device should vibrate. The platform would have to do it; a desktop can't.
class Vibration
{
public:
    static inline bool VibrationEnabled = true;
    static inline Enums::VibrationLevel selectedLevel = Enums::VibrationLevel::Low; ///< of the last vibration

    static void EnableVibration() { VibrationEnabled = true; }
    static void DisableVibration() { VibrationEnabled = false; }
    static void Vibrate(Enums::VibrationLevel level);
};
}
}
