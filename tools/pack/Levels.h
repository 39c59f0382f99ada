#pragma once

#include <cstddef>
#include <span>
#include <string>

/// Whether the game could play the level: all its elements exist and accept their parameters, there is a vehicle, and it can be won. Prints
/// faults to standard error.
bool CheckLevel(const std::string& file, std::span<const std::byte> level);
