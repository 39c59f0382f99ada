#pragma once

#include "SetupText.h"

#include <set>
#include <vector>

namespace engine
{
struct Vector3;
}

namespace Trevalo
{
/// Moves values between a setup text and the objects that it configures. A vehicle's keys are listed once, as calls with a key and a
/// member; `way` decides whether these read or write. A value that doesn't fit throws a std::runtime_error that names it.
class SetupExchange
{
public:
    enum class Way
    {
        Read,
        Write,
    };

    SetupExchange(SetupText& text, Way way) : text(text), way(way) {}

    bool Reads() const { return way == Way::Read; }
    /// Sets the section of the keys that follow.
    SetupExchange& In(std::string section);

    SetupExchange& operator()(std::string_view key, float& value);
    SetupExchange& operator()(std::string_view key, int& value);
    SetupExchange& operator()(std::string_view key, bool& value);
    SetupExchange& operator()(std::string_view key, engine::Vector3& value);
    /// For values that have a getter and a setter.
    template <class V, class Set>
    SetupExchange& operator()(std::string_view key, V value, Set set)
    {
        (*this)(key, value);
        if (found)
            set(value);
        return *this;
    }

    /// The raw text of a value; empty if the key is missing. Only for reading.
    std::string Word(std::string_view key);
    void WriteWord(std::string_view key, std::string_view value) { text.SaveValue(key, value, section); }
    /// Keys in the text that nothing has asked for, usually misspelt ones.
    std::vector<std::string> Unread() const;

private:
    template <class V>
    SetupExchange& Exchange(std::string_view key, V& value);

    SetupText& text;
    Way way;
    std::string section;
    bool found = false; ///< whether the last key was read
    /// Starts with keys that are read line by line, or only written because the model determines them.
    std::set<std::string, std::less<>> asked{"torque-curve", "radius", "rimRadius"};
};
}
