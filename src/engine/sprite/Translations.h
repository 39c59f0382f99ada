#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine
{
/// Replacements for texts that are Chinese or abbreviated, from content/texts.json. "#" stands for a number there.
class Translations
{
public:
    Translations();
    static Translations& Current();

    /// The text that the player reads: the same if the file has no replacement, or if both it and the player's system are Chinese.
    std::string Shown(const std::string& text) const;
    /// Key: the original text, with "#" for its numbers.
    const std::map<std::string, std::string, std::less<>>& All() const { return english; }

private:
    std::map<std::string, std::string, std::less<>> english;
};
}
