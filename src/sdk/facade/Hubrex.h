#pragma once

#include <string>

/// The publisher's SDK, as the game sees it.
class Hubrex
{
public:
    /// From the downloaded configuration; empty when it says nothing.
    static std::string GetRemoteParameter(const std::string&) { return {}; }
};
