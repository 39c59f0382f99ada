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
/// Moves values between a setup text and the things that it sets up. What a vehicle's text holds is listed once, as calls
/// with a key and a member; whether that reads or writes, the exchange knows. A value that doesn't fit throws a
/// std::runtime_error that says which.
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
    /// For the keys that follow.
    SetupExchange& In(std::string section);

    SetupExchange& operator()(std::string_view key, float& value);
    SetupExchange& operator()(std::string_view key, int& value);
    SetupExchange& operator()(std::string_view key, bool& value);
    SetupExchange& operator()(std::string_view key, engine::Vector3& value);
    /// For what has operations to read and to write it.
    template <class V, class Set>
    SetupExchange& operator()(std::string_view key, V value, Set set)
    {
        (*this)(key, value);
        if (found)
            set(value);
        return *this;
    }

    /// The raw word, empty when there is none. Only while it reads.
    std::string Word(std::string_view key);
    void WriteWord(std::string_view key, std::string_view value) { text.SaveValue(key, value, section); }
    /// What the text has though nobody has asked for it: misspelt, mostly.
    std::vector<std::string> Unread() const;

private:
    template <class V>
    SetupExchange& Exchange(std::string_view key, V& value);

    SetupText& text;
    Way way;
    std::string section;
    bool found = false; ///< the last key was read
    /// Begins with what is read line by line, and what is only written because it follows from the model.
    std::set<std::string, std::less<>> asked{"torque-curve", "radius", "rimRadius"};
};
}
