#pragma once

#include <optional>
#include <string>
#include <vector>

/// The options on the command line.
struct Options
{
    std::string scene = "loading";
    std::string level; ///< starts the game scene; empty: as the player chose last
    int frames = 0;    ///< 0: until the window is closed
    std::string picture;
    int width = 1280;
    int height = 720;

    /// Returns none, and prints the reason, if an option isn't understood.
    static std::optional<Options> Read(const std::vector<std::string>& words);
};
