#pragma once

#include "RemoteParamName.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

/// The downloaded configuration as typed values. A missing or invalid value gives the default; local settings are ignored.
class HubrexUtil
{
public:
    /// A parameter's name, as text or as one of those that the game knows.
    struct Key
    {
        Key(RemoteParamName value) : name(engine::NameOf(value)) {}
        Key(std::string name) : name(std::move(name)) {}
        Key(const char* name) : name(name) {}

        std::string name;
    };

    static std::string GetRemoteParameter(const Key& key);
    /// "true" in any case is true, every other text false.
    static bool GetRemoteParamBool(const Key& key, bool defaultValue = false);
    /// Values outside the bounds are refused, with a warning in the log.
    static int GetRemoteParameterInt(const Key& key, int defaultValue, int least = std::numeric_limits<int>::min());
    static float GetRemoteParameterFloat(const Key& key, float defaultValue, float least = std::numeric_limits<float>::lowest(),
                                         float most = std::numeric_limits<float>::max());
    /// Reads a list like "3; 5;7" and skips everything that is no number. None if the parameter is empty.
    static std::optional<std::vector<int>> GetRemoteParamIntArray(const Key& key);
    /// Reads nothing yet: always returns a single default value.
    template <class T>
    static std::vector<T> GetRemoteStructures()
    {
        return std::vector<T>(1);
    }
};
