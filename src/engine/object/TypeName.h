#pragma once

#include <algorithm>
#include <string>
#include <string_view>

namespace engine
{
/// A string literal that can be a template argument.
template <std::size_t size>
struct FixedText
{
    char letters[size];

    constexpr FixedText(const char (&text)[size]) { std::copy_n(text, size, letters); }
    constexpr operator std::string_view() const { return {letters, size - 1}; }
};

/// "Trevalo::Levels::Goal" of a class, as the compiler writes it.
template <class T>
constexpr std::string_view CompilerTypeName()
{
    constexpr std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::size_t begin = text.find("T = ") + 4;
    return text.substr(begin, text.rfind(']') - begin);
}

/// "mass" of `&Wheel::mass`, "Playing" of `GameState::Playing`.
template <auto value>
constexpr std::string_view CompilerValueName()
{
    constexpr std::string_view text = __PRETTY_FUNCTION__;
    constexpr std::size_t begin = text.rfind("::") + 2;
    return text.substr(begin, text.rfind(']') - begin);
}

/// "Trevalo.Levels.Goal"; anonymous namespaces are left out.
std::string DottedName(std::string_view compilerName);
}
