/*
 * Filters the framework's messages and passes them to outputs. Log::Write hands each message to
 * one shared Logger, which derives categories from the name of the calling function and asks Hears
 * for each output. The text is only built once an output wants it.
 */
#include "Log.h"

#include "engine/data/Log.h"
#include "engine/data/Text.h"

#include <algorithm>

namespace Velmora
{
namespace
{
bool Share(Severity a, Severity b) { return unsigned(a) & unsigned(b); }

// Drops template arguments, so "void A::B<int>::M()" becomes "void A::B::M()". A '>' outside
// brackets, as in "operator->", is kept.
std::string WithoutTemplates(std::string_view function)
{
    std::string plain;
    int depth = 0;
    for (const char c : function)
    {
        depth += c == '<';
        if (depth == 0)
            plain += c;
        depth -= c == '>' && depth > 0;
    }
    return engine::ReplaceAll(plain, "(anonymous namespace)::", "");
}

bool Hears(const LoggerOutputConfig& config, Severity severity, unsigned priority, const std::vector<std::string>& categories)
{
    if (!Share(config.TypeFilter, severity))
        return false;
    const auto found = std::ranges::find_if(config.Categories, [&](const CategoryConfig& wanted) {
        return std::ranges::find(categories, wanted.category) != categories.end();
    });
    // The first match is the most specific one, because Logger::Add has sorted the categories. Its
    // filter alone decides, even if a broader category would accept the message.
    return found == config.Categories.end() || (Share(found->logTypeFilter, severity) && found->minimumPriority <= priority);
}
}

std::vector<std::string> CategoriesOf(std::string_view function)
{
    const std::string plain = WithoutTemplates(function);
    std::string_view name = std::string_view(plain).substr(0, plain.find('('));
    // Cuts off the return type: "void A::B::M" becomes "A::B::M". Without a space, rfind gives
    // npos, and adding 1 wraps to 0, so nothing is removed.
    name.remove_prefix(name.rfind(' ') + 1);
    const std::string dotted = engine::ReplaceAll(name, "::", ".");
    std::vector<std::string> categories;
    for (std::size_t dot = dotted.find('.'); dot != dotted.npos; dot = dotted.find('.', dot + 1))
        categories.push_back(dotted.substr(0, dot));
    categories.push_back(dotted);
    return categories;
}

void KeltoOutput::Log(const std::string& message, unsigned, Severity severity)
{
    // Compares whole values, so a combined mask such as All writes nothing.
    if (severity == Severity::Info)
        engine::Log().Info(message);
    else if (severity == Severity::Warning)
        engine::Log().Warning(message);
    else if (severity == Severity::Error)
        engine::Log().Error(message);
}

void Logger::Add(LoggerOutputConfig config)
{
    const auto parts = [](const CategoryConfig& category) { return std::ranges::count(category.category, '.'); };
    // More dots means more specific: "A.B.M" with two comes before "A" with none. Sorting before
    // the comparison below also lets configs match that differ only in the order of such
    // categories.
    std::ranges::stable_sort(config.Categories, std::ranges::greater(), parts);
    if (std::ranges::find(outputs, config) != outputs.end())
        return Log::Warning("You are trying to load already loaded config.");
    outputs.push_back(std::move(config));
}

void Logger::Write(Severity severity, unsigned priority, const std::source_location& from, const Message& message)
{
    if (outputs.empty())
        return KeltoOutput().Log(message(), priority, severity);
    // Taking the function name apart is only worth it if some output has categories.
    const bool isSorted = std::ranges::any_of(outputs, [](const LoggerOutputConfig& config) { return !config.Categories.empty(); });
    const std::vector<std::string> categories = isSorted ? CategoriesOf(from.function_name()) : std::vector<std::string>();
    std::string text;
    for (const LoggerOutputConfig& config : outputs)
        if (Hears(config, severity, priority, categories))
            config.output->Log(text.empty() ? text = message() : text, priority, severity);
}

void Log::Write(Severity severity, const LogText& text, unsigned priority, const std::vector<std::string>* arguments)
{
    static Logger logger;
    // Without arguments the text isn't treated as a format, so braces in it stay as they are.
    logger.Write(severity, priority, text.from, [&] { return arguments ? engine::Format(text.text, *arguments) : std::string(text.text); });
}
}
