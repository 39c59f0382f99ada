/*
 * Converts version numbers between text and four parts, where -1 marks a number that the text
 * leaves out.
 */
#include "VersionNumber.h"

#include "engine/data/Number.h"
#include "engine/data/Text.h"

std::optional<VersionNumber> VersionNumber::Parse(std::string_view text)
{
    const std::vector<std::string_view> words = engine::Split(text, '.');
    VersionNumber version;
    if (words.size() < 2 || words.size() > version.parts.size())
        return std::nullopt;
    for (std::size_t i = 0; i < words.size(); ++i)
    {
        const std::optional<int> part = engine::ParseInt(words[i]);
        if (!part || *part < 0)
            return std::nullopt;
        // Parts without a word stay -1: "2.89" becomes 2, 89, -1, -1 and is therefore lower than
        // "2.89.0".
        version.parts[i] = *part;
    }
    return version;
}

std::string VersionNumber::Text() const
{
    std::string text = std::to_string(parts[0]);
    for (std::size_t i = 1; i < parts.size() && parts[i] >= 0; ++i)
        text += "." + std::to_string(parts[i]);
    return text;
}
