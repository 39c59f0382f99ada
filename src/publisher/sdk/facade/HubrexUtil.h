#pragma once

#include "RemoteParamName.h"

#include <limits>
#include <optional>
#include <string>
#include <vector>

/// The downloaded configuration as typed values. What is missing or can't be read gives the default; local settings don't
/// count here.
class HubrexUtil
{
public:
    /// A parameter's name, or one of those that the game knows.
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
    /// What lies outside the bounds is refused, and the log tells it.
    static int GetRemoteParameterInt(const Key& key, int defaultValue, int least = std::numeric_limits<int>::min());
    static float GetRemoteParameterFloat(const Key& key, float defaultValue, float least = std::numeric_limits<float>::lowest(),
                                         float most = std::numeric_limits<float>::max());
    /// "3; 5;7". What is no number is left out; none when the parameter is empty.
    static std::optional<std::vector<int>> GetRemoteParamIntArray(const Key& key);
    /// Nothing is read for them yet: one, as it is made.
    template <class T>
    static std::vector<T> GetRemoteStructures()
    {
        return std::vector<T>(1);
    }
};
