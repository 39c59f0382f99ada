#pragma once

#include <string_view>

/// So far there is no remote configuration.
struct HubrexUtil
{
    static bool GetRemoteParamBool(std::string_view, bool defaultValue) { return defaultValue; }
};
