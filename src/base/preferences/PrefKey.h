#pragma once

#include "PrefNames.h"

#include <string>

/// A preference's name, and who keeps it: game code can't look in the wrong place.
class PrefKey
{
public:
    enum class Store
    {
        Player, ///< follows the player's cloud save, while there is one
        Device, ///< stays here
    };

    PrefKey(PrefNames value) : name(engine::NameOf(value)) {}
    PrefKey(PrefNamesInt value);
    PrefKey(std::string name, Store store = Store::Player) : name(std::move(name)), store(store) {}
    PrefKey(const char* name) : name(name) {}

    std::string name;
    Store store = Store::Player;
};
