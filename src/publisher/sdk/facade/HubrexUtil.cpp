#include "HubrexUtil.h"

#include "Hubrex.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

std::string HubrexUtil::GetRemoteParameter(const Key& key) { return Hubrex::GetRemoteParameter(key.name); }

bool HubrexUtil::GetRemoteParamBool(const Key& key, bool defaultValue)
{
    const std::string text = GetRemoteParameter(key);
    return text.empty() ? defaultValue : engine::EqualIgnoringCase(text, "true");
}

int HubrexUtil::GetRemoteParameterInt(const Key& key, int defaultValue)
{
    return engine::ParseInt(GetRemoteParameter(key)).value_or(defaultValue);
}

float HubrexUtil::GetRemoteParameterFloat(const Key& key, float defaultValue)
{
    return engine::ParseFloat(GetRemoteParameter(key)).value_or(defaultValue);
}

std::optional<std::vector<int>> HubrexUtil::GetRemoteParamIntArray(const Key& key)
{
    const std::string text = GetRemoteParameter(key);
    if (text.empty())
        return std::nullopt;
    std::vector<int> numbers;
    for (const std::string_view part : engine::Split(text, ';'))
        if (const std::optional<int> number = engine::ParseInt(part))
            numbers.push_back(*number);
    return numbers;
}
