/*
 * Defines five ordered log levels, from LOW = 0 to HIGHEST = 4.
 */
#pragma once

#include "engine/object/EnumNames.h"

namespace TXSDK::Utils::Enums
{
enum class HXLogLevel
{
    LOW,
    NORMAL,
    HIGH,
    HIGHER,
    HIGHEST,
};

void Describe(engine::Names<HXLogLevel>& names);
}
