/*
 * Finds the English name for a locale code by searching a constant table from front to back.
 * SystemLanguage takes its code from the environment and leaves the rest to LanguageName.
 */
#include "Language.h"

#include <cstdlib>

namespace engine
{
namespace
{
struct Language
{
    std::string_view code;
    const char* name;
};
constexpr Language languages[] = {
    {"af", "Afrikaans"},  {"ar", "Arabic"},     {"eu", "Basque"},     {"be", "Belarusian"}, {"bg", "Bulgarian"}, {"ca", "Catalan"},
    {"zh", "Chinese"},    {"cs", "Czech"},      {"da", "Danish"},     {"nl", "Dutch"},      {"en", "English"},   {"et", "Estonian"},
    {"fo", "Faroese"},    {"fi", "Finnish"},    {"fr", "French"},     {"de", "German"},     {"el", "Greek"},     {"he", "Hebrew"},
    {"hu", "Hungarian"},  {"is", "Icelandic"},  {"id", "Indonesian"}, {"it", "Italian"},    {"ja", "Japanese"},  {"ko", "Korean"},
    {"lv", "Latvian"},    {"lt", "Lithuanian"}, {"nb", "Norwegian"},  {"nn", "Norwegian"},  {"no", "Norwegian"}, {"pl", "Polish"},
    {"pt", "Portuguese"}, {"ro", "Romanian"},   {"ru", "Russian"},    {"sr", "Serbian"},    {"hr", "Croatian"},  {"sk", "Slovak"},
    {"sl", "Slovenian"},  {"es", "Spanish"},    {"sv", "Swedish"},    {"th", "Thai"},       {"tr", "Turkish"},   {"uk", "Ukrainian"},
    {"vi", "Vietnamese"},
};
}

std::string LanguageName(std::string_view code)
{
    // These locales stand for no particular language and have no entry in the table. "C.UTF-8" is
    // covered by the prefix test.
    if (code == "C" || code.starts_with("C.") || code == "POSIX")
        return "English";
    // Only the part before the first separator is compared: "pt_BR.UTF-8" becomes "pt". The colon
    // matters for LANGUAGE, which may hold a list: "de:en" counts as "de". The comparison is
    // exact, so "DE" finds nothing.
    for (const Language& language : languages)
        if (code.substr(0, code.find_first_of("_-.@:")) == language.code)
            return language.name;
    return "Unknown";
}

std::string SystemLanguage()
{
    // An empty variable counts as unset. One with an unknown code ends the search too and gives
    // "Unknown".
    for (const char* variable : {"LANGUAGE", "LC_ALL", "LC_MESSAGES", "LANG"}) // the first that is set counts
        if (const char* value = std::getenv(variable); value && *value)
            return LanguageName(value);
    return "English";
}
}
