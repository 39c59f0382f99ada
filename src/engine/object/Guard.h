#pragma once

#include <utility>

namespace engine
{
class Component;

/// Logs the exception that is being handled as an error of this component.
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
