#pragma once

#include "PrefNames.h"

#include <string>

/// A preference's name and the store that keeps it, so that game code can't look in the wrong one.
class PrefKey
{
public:
    enum class Store
    {
        Player, ///< in the player's cloud save, if there is one
        Device, ///< only on this device
    };

    PrefKey(PrefNames value) : name(engine::NameOf(value)) {}
    PrefKey(PrefNamesInt value);
    PrefKey(std::string name, Store store = Store::Player) : name(std::move(name)), store(store) {}
    PrefKey(const char* name) : name(name) {}

    std::string name;
    Store store = Store::Player;
};
