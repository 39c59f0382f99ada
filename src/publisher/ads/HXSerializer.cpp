/*
 * Converts provider records to and from lines of comma-separated fields. Reading checks the header
 * line, splits each further line and hands its fields to Read, which takes five fixed fields, two
 * counted lists and a flag from the front. Writing produces the same order, so a change to one
 * side needs the same change in the other.
 */
#include "HXSerializer.h"

#include "base/util/TXLogger.h"
#include "engine/data/Number.h"
#include "engine/data/Text.h"

#include <span>

using TXSDK::Utils::TXLogger;

namespace
{
constexpr const char* listType = "System.Collections.Generic.List`1[HXProvider]";

/// Reads a count and that many texts from the front. False if there are fewer.
bool TakeTexts(std::span<const std::string_view>& fields, std::vector<std::string>& texts)
{
    // A line may end before a list; the list then stays empty and the line is still valid.
    if (fields.empty())
        return true;
    // A count that isn't a number is taken as 0, and its field is used up all the same.
    const int count = engine::ParseInt(fields[0]).value_or(0);
    fields = fields.subspan(1);
    if (count < 0 || std::size_t(count) > fields.size())
        return false;
    texts.assign(fields.begin(), fields.begin() + count);
    fields = fields.subspan(std::size_t(count));
    return true;
}

// Needs at least five fields, which the caller checks. In a line that ends with
// "ad,2,K1,K2,1,T2,0", the first TakeTexts takes 2,K1,K2, the second 1,T2, and the 0 is left for
// the flag.
std::optional<HXProvider> Read(std::span<const std::string_view> fields)
{
    const auto priority = engine::Parse<HXProviderPriority>(fields[3]);
    const auto type = engine::Parse<HXProviderType>(fields[4]);
    HXProvider provider{.tag = std::string(fields[0]), .providerName = std::string(fields[1]), .className = std::string(fields[2])};
    fields = fields.subspan(5);
    if (!priority || !type || !TakeTexts(fields, provider.keys) || !TakeTexts(fields, provider.alternativeTag))
        return std::nullopt;
    provider.priority = *priority;
    provider.type = *type;
    provider.useInMediation = !fields.empty() && fields[0] == "1";
    return provider;
}
}

void Describe(engine::Names<HXProviderPriority>& names)
{
    using enum HXProviderPriority;
    names.Add<on_start, on_idle, on_demand, never>();
}

void Describe(engine::Names<HXProviderType>& names) { names.Add<HXProviderType::utility, HXProviderType::ad, HXProviderType::mix>(); }

std::vector<HXProvider> HXSerializer::DeserializeHXProviderList(const std::string& text)
{
    const std::vector<std::string_view> lines = engine::Split(text, '\n');
    std::vector<HXProvider> list;
    if (engine::Trim(lines[0]) != listType)
    {
        TXLogger::Info("HXSerializer can't deserialize unknown type " + std::string(engine::Trim(lines[0])));
        return list;
    }
    for (const std::string_view line : std::span(lines).subspan(1))
    {
        const std::vector<std::string_view> fields = engine::Split(line, ',');
        // Short lines, such as an empty one at the end of the text, are skipped without a warning.
        if (fields.size() < 6)
            continue;
        if (std::optional<HXProvider> provider = Read(fields))
            list.push_back(std::move(*provider));
        else
            TXLogger::Warning("The provider list has a line that can't be read: " + std::string(line));
    }
    return list;
}

std::string HXSerializer::SerializeHXProviderList(const std::vector<HXProvider>& list)
{
    std::string text = std::string(listType) + "\n";
    // Writes the count before the items: A and B become ",2,A,B", an empty list ",0". Nothing is
    // escaped, so no text may contain a comma or a line break.
    const auto texts = [](const std::vector<std::string>& items) {
        std::string joined = "," + engine::ToText(items.size());
        for (const std::string& item : items)
            joined += "," + item;
        return joined;
    };
    for (const HXProvider& provider : list)
        text += provider.tag + "," + provider.providerName + "," + provider.className + "," + engine::NameOf(provider.priority) + "," +
                engine::NameOf(provider.type) + texts(provider.keys) + texts(provider.alternativeTag) +
                (provider.useInMediation ? ",1\n" : ",0\n");
    return text;
}
