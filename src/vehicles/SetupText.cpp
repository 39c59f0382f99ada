/*
 * Looks up and edits values directly in the setup's text, without parsing it into a structure, so
 * that layout and comments survive. Both ways find the section header first and then the key after
 * it. Loading searches on to the end of the text, whereas saving stops at the next section, so
 * that it can't change another one's value.
 */
#include "SetupText.h"

#include "engine/data/Text.h"

#include <algorithm>

namespace Trevalo
{
namespace
{
constexpr std::size_t npos = std::string::npos;
}

std::string SetupText::LoadValue(std::string_view key, std::string_view section) const
{
    const std::size_t start = FindSection(section);
    if (start == npos)
        return {};
    const std::size_t at = engine::FindWord(text, key, start);
    if (at == npos)
        return {};
    std::string_view line = std::string_view(text).substr(at, text.find('\n', at) - at);
    line = line.substr(0, line.find('#'));
    const std::size_t before = at - std::min<std::size_t>(at, 2);
    const std::string_view lead = std::string_view(text).substr(before, at - before);
    // A "#" within the two characters before the key means that it is commented out, as in "#
    // grip=1".
    if (lead.find('#') != npos)
        return {};
    const std::size_t equals = line.find('=');
    return equals == npos ? std::string(lead) + std::string(line) : std::string(line.substr(equals + 1));
}

void SetupText::SaveValue(std::string_view key, std::string_view value, std::string_view section)
{
    const std::string line = "\n" + std::string(key) + "=";
    const std::size_t start = FindSection(section);
    if (start == npos)
    {
        text += (text.empty() ? "[" : "\n\n[") + std::string(section) + "]" + line + std::string(value);
        return;
    }
    std::size_t end = std::min(text.find('[', start + 1), text.size());
    if (end < text.size())
        end = text.find_last_not_of('\n', end - 1) + 1; // the empty line stays between the sections
    const std::size_t at = engine::FindWord(std::string_view(text).substr(0, end), key, start);
    if (at == npos)
    {
        text.insert(end, line + std::string(value));
        return;
    }
    const std::size_t lineEnd = std::min(text.find_first_of("\n#", at), end);
    const std::size_t equals = text.find('=', at);
    // An "=" behind lineEnd belongs to a comment or a later line. The key then has none of its own
    // and gets one.
    if (equals < lineEnd)
        text.replace(equals + 1, lineEnd - equals - 1, value);
    else
        text.insert(lineEnd, "=" + std::string(value));
}
}
