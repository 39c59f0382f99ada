#pragma once

#include <utility>

namespace engine
{
class Component;

/// Writes the error that is being handled to the log, as one of this component's.
void LogCurrentError(const Component& component);

/// Runs game code. An error in it is logged; the frame goes on.
template <class Code>
void Guard(const Component& component, Code&& code)
{
    try
    {
        std::forward<Code>(code)();
    }
    catch (...)
    {
        LogCurrentError(component);
    }
}
}
