#pragma once

#include <string>
#include <string_view>

/// "DEU" in any case gives "DE"; countries that the SDK doesn't know give "US".
std::string ConvertISO3ToISO2(std::string_view iso3);
/// The code of a language by its English name; "en" for unknown ones.
std::string ConvertCountryToISOCode(std::string_view countryName);
