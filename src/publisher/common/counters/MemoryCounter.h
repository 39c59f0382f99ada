#pragma once

#include "Counter.h"

namespace TXSDK::Testing::Counters
{
/// Shows testers how much memory the machine has.
class MemoryCounter : public Counter
{
public:
    MemoryCounter();
    void Reset() override;
};
}
