/*
 * Formats lists, splits texts, picks XML children and reports an empty queue. Both list formats go
 * through Detailed, and SplitWithoutEmpty filters the result of the general Split. The functions
 * keep no state between calls.
 */
#include "NorvelExtension.h"

namespace NorvelExtension
{
namespace
{
template <class Items, class ToText>
std::string Detailed(const Items& items, ToText toText)
{
    // The address tells the first item from an equal later one, so {1,1} gives "[1,1]"; an empty
    // list gives "[]" without reaching front().
    std::string text;
    for (const auto& item : items)
        text += (&item == &items.front() ? "" : ",") + toText(item);
    return "[" + text + "]";
}
}

std::string ArrayExtensions::ToDetailedString(std::span<const int> array)
{
    return Detailed(array, [](int item) { return std::to_string(item); });
}

std::string ArrayExtensions::ToDetailedString(std::span<const std::string> array)
{
    return Detailed(array, [](const std::string& item) { return item; });
}

std::vector<std::string> StringExtensions::Split(std::string_view text, std::string_view separator)
{
    std::vector<std::string> parts;
    std::size_t begin = 0;
    // An empty separator would be found at `begin` forever, so the loop is skipped and the whole
    // text is the one part. "a,,b" gives "a", "" and "b".
    for (std::size_t end; !separator.empty() && (end = text.find(separator, begin)) != text.npos; begin = end + separator.size())
        parts.emplace_back(text.substr(begin, end - begin));
    parts.emplace_back(text.substr(begin));
    return parts;
}

std::vector<std::string> StringExtensions::SplitWithoutEmpty(std::string_view text, char separator)
{
    std::vector<std::string> parts = Split(text, std::string_view(&separator, 1));
    std::erase(parts, "");
    return parts;
}

std::vector<std::string> StringExtensions::Split(std::string_view text, char separator, int count)
{
    if (count < 0)
        throw std::invalid_argument("Count cannot be less than zero.");
    std::vector<std::string> parts;
    // With a count of 2, "a,b,c" gives "a" and "b,c": the loop stops at count - 1 parts. A count
    // of 0 returns no part.
    for (std::size_t end; int(parts.size()) < count - 1 && (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1))
        parts.emplace_back(text.substr(0, end));
    if (count > 0)
        parts.emplace_back(text);
    return parts;
}

std::vector<const engine::XmlNode*> XmlExtensions::GetChildsWithName(const engine::XmlNode& node, std::string_view child)
{
    // The pointers lead into node.children and are valid only while that list stays unchanged.
    std::vector<const engine::XmlNode*> found;
    for (const engine::XmlNode& each : node.children)
        if (each.name == child)
            found.push_back(&each);
    return found;
}

void ListExtensions::ThrowEmpty(const std::type_info& item)
{
    const std::string name = engine::ClassName(item);
    // Without a dot rfind returns npos, and npos + 1 is 0, so the whole name is kept.
    throw std::logic_error("The Queue<" + name.substr(name.rfind('.') + 1) + "> is empty.");
}
}
