#pragma once

#include <cstddef>
#include <span>
#include <string>

/// Whether the game could play it: all that it places exists and takes its parameters, one vehicle starts, and there is a
/// way to win. Says on standard error what is wrong.
bool CheckLevel(const std::string& file, std::span<const std::byte> level);
