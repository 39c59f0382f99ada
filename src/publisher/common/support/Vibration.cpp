/*
 * Keeps and logs the strength of the last requested vibration; Describe registers the level names.
 */
#include "Vibration.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"

namespace TXSDK::Utils
{
void Enums::Describe(engine::Names<VibrationLevel>& names)
{
    using enum VibrationLevel;
    names.Add<Lowest, Low, Medium, High, Highest>();
}

void Device::Vibration::Vibrate(Enums::VibrationLevel level)
{
    // While vibration is disabled, selectedLevel keeps the level of the last accepted call.
    if (!VibrationEnabled)
        return;
    selectedLevel = level;
    TXLogger::Info("Vibration level: " + engine::NameOf(level) + " (" + engine::ToText(int(level)) + ")");
}
}
