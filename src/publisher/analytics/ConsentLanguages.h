#pragma once

#include <string>
#include <vector>

/// Texts of the consent window for each country.
struct ConsentLanguages
{
    struct LangData
    {
        const char* lang; ///< the country's code
        const char* title;
        const char* message;
        const char* accept;
        const char* privacy; ///< the link to the privacy policy
        const char* tos;     ///< the link to the terms of service
    };

    static const std::vector<LangData> languages;

    /// Returns the first row for a country without its own.
    static const LangData& Of(const std::string& region);
};
