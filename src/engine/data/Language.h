#pragma once

#include <string>
#include <string_view>

namespace engine
{
/// The English name for a code such as "pl" or "pl_PL.UTF-8"; "Unknown" when there is none.
std::string LanguageName(std::string_view code);
/// The English name of the language that the player's system is set to.
std::string SystemLanguage();
}
