#pragma once

#include <map>
#include <string>
#include <string_view>

namespace engine
{
/// What the player reads in place of texts in Chinese or in short, from content/texts.json. "#" stands for a number there.
class Translations
{
public:
    Translations();
    static Translations& Current();

    /// What the player reads: the text itself where the file has none for it, or where it is Chinese, as his system.
    std::string Shown(const std::string& text) const;
    /// By the text, with "#" for its numbers.
    const std::map<std::string, std::string, std::less<>>& All() const { return english; }

private:
    std::map<std::string, std::string, std::less<>> english;
};
}
