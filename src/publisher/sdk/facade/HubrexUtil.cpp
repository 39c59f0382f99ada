/*
 * Turns the text of a downloaded parameter into a bool, an int, a float or a list of ints. Each
 * typed reader fetches the text by the key's name and parses it. The int and float readers then
 * share one bounds check, which picks between the parsed number and the caller's default.
 */
#include "HubrexUtil.h"

#include "Hubrex.h"
#include "engine/data/Log.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

namespace
{
template <class T>
T Within(const HubrexUtil::Key& key, const std::string& text, std::optional<T> number, T least, T most, T otherwise)
{
    // The bounds themselves are allowed: with a least value of 1, "1" passes and "0" gives the
    // default.
    if (number && least <= *number && *number <= most)
        return *number;
    // Empty text gives the default without a warning.
    if (!text.empty())
        engine::Log().Warning("The configuration has \"" + text + "\" for " + key.name + ", which is refused");
    return otherwise;
}
}

std::string HubrexUtil::GetRemoteParameter(const Key& key) { return Hubrex::GetRemoteParameter(key.name); }

bool HubrexUtil::GetRemoteParamBool(const Key& key, bool defaultValue)
{
    const std::string text = GetRemoteParameter(key);
    return text.empty() ? defaultValue : engine::EqualIgnoringCase(text, "true");
}

int HubrexUtil::GetRemoteParameterInt(const Key& key, int defaultValue, int least)
{
    const std::string text = GetRemoteParameter(key);
    return Within(key, text, engine::ParseInt(text), least, std::numeric_limits<int>::max(), defaultValue);
}

float HubrexUtil::GetRemoteParameterFloat(const Key& key, float defaultValue, float least, float most)
{
    const std::string text = GetRemoteParameter(key);
    return Within(key, text, engine::ParseFloat(text), least, most, defaultValue);
}

std::optional<std::vector<int>> HubrexUtil::GetRemoteParamIntArray(const Key& key)
{
    const std::string text = GetRemoteParameter(key);
    if (text.empty())
        return std::nullopt;
    std::vector<int> numbers;
    // "3;x;7" gives 3 and 7. Text without a single number gives an empty list, not none.
    for (const std::string_view part : engine::Split(text, ';'))
        if (const std::optional<int> number = engine::ParseInt(part))
            numbers.push_back(*number);
    return numbers;
}
