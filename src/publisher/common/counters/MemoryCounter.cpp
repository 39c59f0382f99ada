/*
 * Shows the machine's memory in megabytes as one line of text, which is made on a reset and so
 * also whenever Show runs.
 */
#include "MemoryCounter.h"

#include "engine/data/Number.h"
#include "engine/data/SystemInfo.h"
#include "publisher/common/Params.h"

namespace TXSDK::Testing::Counters
{
MemoryCounter::MemoryCounter()
    : Counter({Params::RemoteParameterKeys::HX_MEM_COUNTER_SHOW, Params::RemoteParameterKeys::HX_MEM_COUNTER_POS,
               Utils::Enums::DisplayPositionEnum::BottomCenter, 1, 0.2f})
{
}

void MemoryCounter::Reset() { displayString = engine::ToText(engine::Machine().memoryMb) + " MB"; }
}
